// What the games of the halls have in common: steps that refill and are paid with, and customers who come because of the game.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDGameConfig } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { VenueGame } from '../../../data/struct';
import { animate, stopMotions, TextLabel } from '../../../engine';
import { type E_BIZVenueType, E_SubscribeId, E_WeChatShareType } from '../../../shared/enums';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { platformOffers } from '../../utils/platformOffers';
import { nextOpenDay } from './openDays';
import { SmallGameUtils } from './SmallGameUtils';
import { StepTrace } from './traces';

type StepText = (held: number, most: number) => string;

export abstract class VenueGameWnd extends PrefabUIWnd {
  override fullScreen = true;
  /** Why the player shares when he wants more steps. */
  protected readonly shareType: E_WeChatShareType = E_WeChatShareType.None;
  private readonly trace: StepTrace;

  constructor(
    protected readonly hall: E_BIZVenueType,
    traceName: string,
  ) {
    super();
    this.trace = new StepTrace(traceName);
  }

  get game(): VenueGame | null {
    return MyServer.sdPlayer.business.getVenue(this.hall)?.venueGame ?? null;
  }

  protected get stepResId(): number {
    return CDGameConfig.getData(this.hall)?.stepResId ?? 0;
  }

  protected get steps(): number {
    return SDRes.getResNum(MyServer.sdPlayer, this.stepResId);
  }

  /** Keeps labels true to the steps. The one that is named last shows the time until the next step, and only while there is one to come. */
  protected followSteps(texts: Readonly<Record<string, StepText>>, waiting: string, intro = '下次恢复：'): void {
    const labels = Object.entries(texts).map(([name, text]) => [this.need(name, TextLabel), text] as const);
    const countDown = this.need(waiting, TextLabel);
    const show = (): void => {
      const { sdPlayer } = MyServer;
      const most = SmallGameUtils.getStepResMaxCount(sdPlayer, this.hall);
      for (const [label, text] of labels) label.text = text(this.steps, most);
      countDown.node.active = this.steps < most;
      const { period = 0 } = SDGeneralCount.getCountRecoverConfig(sdPlayer, this.stepResId) ?? {};
      const passed = ITimer.getServerTime() - SmallGameUtils.getStepUpdateTime(sdPlayer, this.hall);
      countDown.text = intro + TimerUtils.getTimeDesc(Math.max(period - passed, 0), 1);
    };
    ITimer.frameLoop(1, countDown.node, show);
    show();
  }

  /** At midnight the game may close while it is played. */
  protected isOpen(): boolean {
    if (SDVenue.isGameOpen(MyServer.sdPlayer, this.hall)) return true;
    SuspendTip.add(`今天不开放，${nextOpenDay(CDGameConfig.getData(this.hall)?.startWeekday ?? [])}再来吧`);
    return false;
  }

  /** Whether a step is left; without one the player is offered more. */
  protected hasStep(): boolean {
    if (!this.isOpen()) return false;
    if (this.steps > 0) return true;
    if (!platformOffers.subscription(E_SubscribeId.MiniGame)) this.buySteps();
    return false;
  }

  protected readonly buySteps = (): void => void WndBuyResDialog.open(this.stepResId, this.shareType);

  /** A step was used. */
  protected traceStep(): void {
    this.trace.add();
  }

  protected announceCustomers(count: number): void {
    const banner = this.need('announce_guest');
    this.need('announce_guest/text', TextLabel).text = `馆里来了${count}位顾客`;
    stopMotions(banner);
    banner.active = true;
    animate(banner, [
      { set: { opacity: 0, scale: 0 } },
      { to: { opacity: 255, scale: 1.2 }, in: 0.2 },
      1.2,
      { to: { opacity: 0, scale: 0 }, in: 0.2 },
      () => {
        banner.active = false;
      },
    ]);
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) this.trace.report();
    return done;
  }
}
