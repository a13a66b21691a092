/*
 * Shows the business bonuses of one customer handbook level together with the handbook reward that
 * comes next. The level is handed in at opening and stays fixed, while the reward is drawn again
 * when recvHandbookLevel changes. A tap on the reward claims it if the level is high enough and
 * otherwise gives a tip.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDCustomerHandbook } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CustomerMgr, E_CustomerMgr } from '../../data/struct';
import { E_BIZPropertyId, E_RedPointType } from '../../shared/enums';
import { CECustomerHandbook } from '../../shared/excel_extend/customer';
import { closable } from '../kit/closable';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { RedPointUtils } from '../utils/RedPointUtils';

export class WndCustomerIntervalInfo extends PrefabUIWnd {
  private level = 0;

  override init(level: number): void {
    this.level = level;
    this.loadUIPrefab('ui/customer/customer_interval_info');
  }

  override initPrefabUI(): void {
    closable(this);
    const bonus = CECustomerHandbook.bizProperty.get(this.level);
    const line = (name: string, value: string): string => `<color=#512811>${name}</c> <color=#419c14>+${value}</c>`;
    // Kept in hundredths of a percent: 250 reads as 2.5 %. At 0 the offline text is hidden.
    const offline = bonus?.get(E_BIZPropertyId.OfflineReward) ?? 0;
    fill(this, {
      level: `Lv.${this.level}`,
      bonus_1: line('每分钟收益', `${bonus?.get(E_BIZPropertyId.CoinPerMinute) ?? 0}`),
      bonus_2: orHide(offline ? line('离线收益', `${offline / 100} %`) : null),
      line: offline > 0,
    });
    RedPointUtils.setRedPoint(this.need('reward_box'), [[E_RedPointType.CustomerIntervalRewardCanReceive]]);
    follow(this.need('reward_box'), () => this.drawReward(), [CustomerMgr, E_CustomerMgr.RECV_HANDBOOK_LEVEL]);
  }

  private drawReward(): void {
    // Rewards are claimed in order, one above the last claimed level: after 3 comes row 4, even if
    // the window is open at level 7. Past the last row next is missing, and the text says that all
    // are claimed.
    const next = CDCustomerHandbook.getData(MyServer.sdPlayer.business.customerMgr.recvHandbookLevel + 1);
    const isReached = !!next && this.level >= next.level;
    fill(this, { reward_text: next ? `Lv.${next.level}奖励` : '已领取完所有奖励' });
    const tap = (): unknown => (isReached ? claim('business/customer/RecvCustomerHandbookReward', {}) : SuspendTip.add('未达到指定等级'));
    const shown = next ?? CDCustomerHandbook.dataMap.getValues().at(-1);
    if (shown) showRewards(this.need('reward_list'), rewardsOf([shown.rewardItem], [shown.rewardNum]), { tap });
    this.need('reward_list').gray = !isReached;
  }
}
