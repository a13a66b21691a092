// A customer comes for the first time. His card waits until nothing else is going on.

import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { CDCustomer } from '../../data/excel';
import { GuideMain } from '../new_guide/GuideMain';
import { WndUtils } from '../utils/WndUtils';
import { WndCustomerUnlockCard } from './WndCustomerUnlockCard';

const waiting: number[] = [];

export class WndCustomerUnlockTips extends WndCustomerUnlockCard {
  override init(customerId: number, _isPreview = false): void {
    super.init(customerId);
  }

  /** He is there, whatever the record says by now. */
  protected override draw(row: CDCustomer): void {
    super.draw(row, true);
  }

  static checkToOpen(customerId: number): void {
    if (!waiting.includes(customerId)) waiting.push(customerId);
  }

  /** Once per login. */
  static startCheck(): void {
    waiting.length = 0;
    ITimer.loop(E_Timer.Second, WndMgr.gameRunNode, () => {
      if (!waiting.length || GuideMain.isInGuideOrWaitToGuide() || WndUtils.isHaveWndOrNodeInStack()) return;
      if (!WndMgr.isWindowsInStack(WndCustomerUnlockTips)) WndCustomerUnlockTips.open(waiting.shift() ?? 0);
    });
  }
}
