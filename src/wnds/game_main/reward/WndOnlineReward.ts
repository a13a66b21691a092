// Rewards for the time that the player spends in the game today.
import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDOnlineReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ActivityMgr, E_ActivityMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_JumpType, E_PlayAdType, E_ResBuyMethod, E_VipType, E_WeChatShareType } from '../../../shared/enums';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { claimState } from '../../kit/claims';
import { closable } from '../../kit/closable';
import { countDown, stopCountDown } from '../../kit/countDown';
import { earnExtra, extraWay } from '../../kit/extras';
import { fill } from '../../kit/fill';
import { NEW_DAY } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { JumpPageUtils } from '../../utils/JumpPageUtils';

/** When today's time online reaches so many minutes, as long as the player stays. */
function dueTime(minutes: number): number {
  // For a tier of 30 minutes and 10 minutes already counted today, the result is login time + 30 -
  // 10, so 20 minutes after login. When the earlier time alone is enough, it lies before the
  // login. `todayGameTime` has to be in the unit of `E_Timer.Minute`.
  const { loginTime, todayGameTime } = MyServer.sdPlayer.playerInfo;
  return loginTime + minutes * E_Timer.Minute - todayGameTime;
}

export class WndOnlineReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/game_main/online_reward');
  }

  override initPrefabUI(): void {
    closable(this);
    // Both logs decide what a cell offers, and a new day changes what counts as today's time.
    const on = [[ActivityMgr, E_ActivityMgr.RECV_ONLINE_REWARD_LOG, E_ActivityMgr.RECV_ONLINE_REWARD_EXTRA_LOG], NEW_DAY] as const;
    const tiers = CDOnlineReward.dataMap.getValues();
    // The arrow names `list` before it exists. That works because it reads the variable when
    // called, so the redraw must not run before `rows` has returned.
    const draw = (cell: SceneNode, tier: CDOnlineReward): void => this.showTier(cell, tier, () => list.show());
    const list: ItemCells<CDOnlineReward> = rows(this, 'scroll_view_root', 'reward_box', () => tiers, draw, { on, cellDy: 10 });
    this.need('privilege_tip').active = !SDManagePrivilege.isCanSkipAd(MyServer.sdPlayer);
    // The window closes if the jump succeeds, otherwise it stays open.
    this.click('go_privilege', () =>
      JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, E_VipType.LifetimeVip, (ok) => ok && this.close()),
    );
  }

  /**
   * A tier goes from locked to ready to taken, and once taken it may offer an extra. All of this
   * is worked out anew from the logs and the clock at each drawing.
   */
  private showTier(cell: SceneNode, { id, onlineTime, rewardItem, rewardNum, extraType }: CDOnlineReward, redraw: () => unknown): void {
    const { activityMgr } = MyServer.sdPlayer;
    const due = dueTime(onlineTime);
    // Measured by the server's time, not the device's clock.
    const state = claimState(ITimer.getServerTime() >= due, activityMgr.getRecvOnlineRewardLog(id) > 0);
    // The extra comes after the normal reward, for tiers with an `extraType` above 0, and has a
    // log of its own.
    const hasExtra = state === 'taken' && extraType > 0 && activityMgr.getRecvOnlineRewardExtraLog(id) <= 0;
    const way = hasExtra ? extraWay() : '';
    // An empty `way` gives AD here as well, but then neither of the buttons that run `more` is on.
    const buyMethod = way === 'share' ? E_ResBuyMethod.Share : E_ResBuyMethod.AD;
    const more = (): void =>
      earnExtra(this, E_PlayAdType.OnlineReward, E_WeChatShareType.OnlineReward, () =>
        claim('activity/RecvOnlineReward', { id, buyMethod }),
      );
    // For a taken tier with its extra still open and `way` 'ad', `btn_ad` is on and `received` is
    // off. After the extra is claimed `way` is empty and `received` comes on.
    fill(cell, {
      title: `在线${onlineTime}分钟`,
      btn_receive: [state === 'ready', () => claim('activity/RecvOnlineReward', { id })],
      btn_cannot: state === 'locked',
      btn_ad: [way === 'ad', more],
      btn_share: [way === 'share', more],
      received: state === 'taken' && !way,
      count_down: state === 'locked',
    });
    const label = NodeUtils.need(cell, 'count_down');
    // When the count ends, the whole list is drawn again and this tier finds itself ready. In
    // other states a count left from an earlier drawing has to be stopped.
    if (state === 'locked') countDown(label, due, { done: redraw });
    else stopCountDown(label);
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.7 });
  }
}
