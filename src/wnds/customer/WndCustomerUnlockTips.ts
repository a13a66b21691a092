// A customer comes for the first time. His card waits until nothing else is going on.

import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { CDCustomer } from '../../data/excel';
import { fill } from '../kit/fill';
import { GuideMain } from '../new_guide/GuideMain';
import { pages } from '../utils/pages';
import { WndUtils } from '../utils/WndUtils';
import { WndCustomerUnlockCard } from './WndCustomerUnlockCard';

/** Since when, by customer, in the order of their coming. */
const waiting = new Map<number, number>();
const REWARD_MS = 400;
/** Where customers are. Nobody presents himself in the middle of a battle. */
const PLACES = [pages.mansion, pages.venue, pages.street];

export class WndCustomerUnlockTips extends WndCustomerUnlockCard {
  private isPreview = false;

  override init(customerId: number, isPreview = false): void {
    this.isPreview = isPreview;
    super.init(customerId);
  }

  /** He is there, whatever the record says by now. */
  protected override draw(row: CDCustomer): void {
    super.draw(row, true);
    if (!this.isPreview) fill(this, { title: '新顾客来了' });
  }

  static checkToOpen(customerId: number): void {
    if (!waiting.has(customerId)) waiting.set(customerId, ITimer.getFrameTime());
  }

  /** Once per login. */
  static startCheck(): void {
    waiting.clear();
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      const [next] = waiting;
      // The reward that he came with opens first.
      if (!next || ITimer.getFrameTime() - next[1] < REWARD_MS) return;
      if (GuideMain.isInGuideOrWaitToGuide() || !WndUtils.mayOpen || !PLACES.some((place) => place.isOnTop())) return;
      waiting.delete(next[0]);
      WndCustomerUnlockTips.open(next[0]);
    });
  }
}
