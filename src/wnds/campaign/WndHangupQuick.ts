// Some hours of the idle battle at once: a few times a day for nothing, then for a price, a video or sharing the game.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { CDConstant } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ExpendItem } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BuyItemType, E_ConstantParam, E_PlayAdType, E_ResBuyMethod, E_TaskType, E_WeChatShareType } from '../../shared/enums';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { type ExpendCheck, SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { earnExtra, extraWay } from '../kit/extras';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { resIcon } from '../utils/GameIconUtils';
import { showHangUpTime } from './hangUpTime';

const { Free, OtherRes, AD, Share } = E_ResBuyMethod;

/**
 * Asks how often and at what price one way can still be used; the button, the counters and the
 * guide's test all read from here.
 */
const check = (method: E_ResBuyMethod): ExpendCheck => SDExpendItem.check(MyServer.sdPlayer, E_BuyItemType.SpeedUpAfk, method);
const take = (buyMethod: E_ResBuyMethod) => claim('battle/RecvQuickAfkReward', { buyMethod });
const leftToday = (count: number): string => `今日剩余：${count}次`;

export class WndHangupQuick extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/reward/hangup_quick');
  }

  override initPrefabUI(root: SceneNode): void {
    NodeUtils.touchNodesOutside([root], this);
    // The config counts in minutes: 120 is shown as 2 hours and goes to `calcAfkReward` multiplied
    // by `E_Timer.Minute`. Without a config row it is 0.
    const minutes = CDConstant.getData(E_ConstantParam.QuickAfkTime)?.param ?? 0;
    const reward = SDBattleLevel.calcAfkReward(MyServer.sdPlayer, minutes * E_Timer.Minute);
    fill(root, { hours: `立即获得${minutes / 60}小时挂机收益` });
    showRewards(this.need('scroll_view_root'), rewardsOf(reward.getKeys(), reward.getValues()), { scale: 0.8 });
    showHangUpTime(this.need('time_bg'));
    // The hint shows on this button just while a free turn is left, so the guide does not lead
    // anybody into paying.
    weakNode(this.need('btn_receive'), [E_TaskType.FastAutoBattle], { test: () => !!check(Free).leftCount });
    follow(root, () => this.showWays(), ExpendItem.TOTAL_EVENT_ID);
  }

  /** Whoever was led here is done: the day's later hours cost diamonds. */
  private async takeFree(): Promise<void> {
    // Noted before the wait, so that whatever happens to the guide during the request does not
    // change the decision. A claim that fails leaves the window open.
    const isLed = GuideWeak.quest?.questType === E_TaskType.FastAutoBattle;
    if ((await take(Free)) && isLed) this.close();
  }

  private showWays(): void {
    // Free turns go first. With 2 free and 3 paid ones left the label says 5, the price is hidden
    // and the tap takes a free one; once `free` is 0 the same button shows the price and takes
    // `OtherRes`.
    const free = check(Free).leftCount ?? 0;
    const paid = check(OtherRes);
    const way = extraWay();
    // `AD` is also chosen when there is no extra way at all, which does no harm: `extra` is then 0
    // and both extra buttons stay hidden.
    const method = way === 'share' ? Share : AD;
    const extra = way ? (check(method).leftCount ?? 0) : 0;
    fill(this, {
      free: free > 0,
      price: !free,
      need_res: !!paid.leftCount && [resIcon(paid.resId ?? 0), true],
      need_num: paid.leftCount ? `${paid.resNum ?? 0}` : '已用完',
      left_num_res: leftToday(free + (paid.leftCount ?? 0)),
      btn_receive: [`images/common/btn/${free || paid.leftCount ? 'yellow' : 'gray'}`, () => (free ? this.takeFree() : take(OtherRes))],
      left_num_ad: [!!way, leftToday(extra)],
      btn_share: way === 'share' && extra > 0,
      btn_ad: way === 'ad' && extra > 0,
    });
    // Made anew with each redraw, so that it claims by the method that was chosen in the same pass
    // as the counter.
    const earn = (): void => earnExtra(this, E_PlayAdType.HangupQuick, E_WeChatShareType.HangupQuick, () => take(method));
    // The call above decides which of the two buttons is visible; both get the same tap, as
    // `earnExtra` is told about the video and the sharing alike.
    fill(this, { btn_share: earn, btn_ad: earn });
  }
}
