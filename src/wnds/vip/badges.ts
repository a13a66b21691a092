// Badges of the player's rank in the association.
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDVipLevel } from '../../data/excel';
import { E_ResId, E_RedPointType as K } from '../../shared/enums';
import { CEVipLevel } from '../../shared/excel_extend/vip';
import { addRedPointRules } from '../utils/red_point/rules';

addRedPointRules({
  // On while any reached level above 0 has an untaken package. It reads the player handed in, but
  // must agree with the window's own test for its level cells.
  [K.VipLevelReward](player) {
    const reached = CEVipLevel.getLevelByExp(player.getRes(E_ResId.VipExp))?.level ?? 0;
    return CDVipLevel.dataMap.getKeys().some((level) => level > 0 && level <= reached && player.vipMgr.getRecvVipPackage(level) <= 0);
  },
  // The same day test decides whether the window offers the daily gift.
  [K.VipDailyGift]: ({ vipMgr }) => !TimerUtils.isSameDay(vipMgr.recvTodayExp),
});
