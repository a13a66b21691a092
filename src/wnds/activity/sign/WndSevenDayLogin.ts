// Gifts for the first seven days.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { CDLoginActivityReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { LoginActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_LoginActivityType } from '../../../shared/enums';
import { CELoginActivityReward } from '../../../shared/excel_extend/activity';
import { claimState, showClaim } from '../../kit/claims';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { WndUtils } from '../../utils/WndUtils';

const type = E_LoginActivityType.SevenDay;

/**
 * One cell for each day's gift, drawn from the player's login entry. A tap claims the gift or
 * tells why it can't be had, and the cells follow LoginActivity for their next drawing.
 */
export class WndSevenDayLogin extends PrefabUIWnd {
  /** On which the player has seen it. */
  static lastDay = 0;

  override init(): void {
    // WndDailySign.startCheck compares this with the present day, so a player who has opened the
    // window himself is not shown it again by the reminder.
    WndSevenDayLogin.lastDay = TimerUtils.getDayZeroTime(ITimer.getServerTime());
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/activity/seven_day_login');
  }

  override initPrefabUI(): void {
    closable(this);
    // The prefab needs a node named day_ and the number for each row here, since need looks it up
    // by that name.
    const days = CELoginActivityReward.rewardMap.get(type)?.getValues() ?? [];
    const draw = (): void => {
      for (const row of days) showDay(this.need(`day_${row.day}`), row);
    };
    // draw goes over all the cells again, so a claimed gift changes its look once LoginActivity
    // has changed.
    follow(this.need('main_box'), draw, LoginActivity);
  }
}

function showDay(cell: SceneNode, { day, rewardItem, rewardNum, rewardType }: CDLoginActivityReward): void {
  // Read at each drawing. Without an entry the login days count as 0, which leaves each gift
  // locked.
  const login = MyServer.sdPlayer.activityMgr.getLoginActivity(type);
  // With 3 login days and the first gift taken, day 1 is taken, days 2 and 3 are ready and day 4
  // is locked.
  const state = claimState(day <= (login?.loginDays ?? 0), (login?.getRecvRewardLog(day) ?? 0) > 0);
  // Works with the state of this drawing; the next one hands the cell a new take.
  const take = (): unknown => {
    if (state === 'ready') return claim('activity/RecvLoginReward', { type, day });
    return SuspendTip.add(state === 'taken' ? '奖励已领取' : `登录第${day}天可领取`);
  };
  fill(cell, { day_word: `第${day}天`, '': take });
  showClaim(cell, state);
  // The rewards get the same tap as the cell, so touching an item claims the gift too.
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType), { tap: take });
}
