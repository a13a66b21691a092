// Badges of the pass, and free goods of the day.
import { CDEveryDayGoods } from '../../data/excel';
import { E_PassportType, E_ServerActivityType, E_RedPointType as K } from '../../shared/enums';
import { CEPermitLevel } from '../../shared/excel_extend/pass';
import { addRedPointRules, isFreeThere } from '../utils/red_point/rules';

addRedPointRules({
  [K.PassportCanReceiveReward]({ passportMgr }) {
    const reached = CEPermitLevel.getConfig(passportMgr.id, passportMgr.exp)?.level ?? 0;
    const isOpen = ({ id, level }: { id: number; level: number }): boolean =>
      level <= reached &&
      (passportMgr.getRecvFreeRewardLog(id) <= 0 || (passportMgr.type !== E_PassportType.Free && passportMgr.getRecvPayRewardLog(id) <= 0));
    return CEPermitLevel.getShowValues(passportMgr.id).some(isOpen);
  },
  [K.WelfareCanReceiveFreeDailyGoodsGift](player) {
    const today = CDEveryDayGoods.getData(player.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id);
    return !!today?.goodsId.some((id) => isFreeThere(player, id));
  },
});
