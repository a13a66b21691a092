// The experience that the player has just got for logging in, and what he gets tomorrow.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { E_ResId } from '../../shared/enums';
import { CEVipLevel } from '../../shared/excel_extend/vip';
import { SDRes } from '../../shared/server_data/SDRes';
import { fill } from '../kit/fill';
import { follow, NEW_DAY } from '../kit/follow';

export class WndVipDailyReward extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/vip/vip_daily_reward', () => {
      NodeUtils.touchNodesOutside([this.need('main_box')], this);
      // Nothing else calls show, so the texts depend on this subscription, which also covers a
      // window left open past midnight.
      follow(this, () => this.show(), NEW_DAY);
    });
  }

  private show(): void {
    const player = MyServer.sdPlayer;
    const days = player.playerInfo.consecutiveLoginDays;
    // Without a matching row the level counts as 0 and the description stays empty.
    const row = CEVipLevel.getLevelByExp(SDRes.getResNum(player, E_ResId.VipExp));
    const level = row?.level ?? 0;
    // Both amounts use the present level; only the day count differs. After 3 days in a row,
    // today's amount is the one for day 3 and tomorrow's the one for day 4.
    fill(this, {
      vip_desc: row?.text ?? '',
      login_days: `已连续登录：${days}天`,
      today_exp: `+${CEVipLevel.getContinuousLoginExp(level, days)}`,
      tomorrow_exp: `+${CEVipLevel.getContinuousLoginExp(level, days + 1)}`,
    });
  }
}
