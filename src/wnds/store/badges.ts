// Badges of the pass, and free goods of the day.

import { CDEveryDayGoods } from '../../data/excel';
import { E_ServerActivityType, E_RedPointType as K } from '../../shared/enums';
import { CEPermitLevel } from '../../shared/excel_extend/pass';
import { dueOfSeasonPass, isAnyDue } from '../../shared/server_data/passes';
import { addRedPointRules, isFreeThere } from '../utils/red_point/rules';

addRedPointRules({
  // One level with anything due is enough; the levels are those of the pass the player holds now.
  [K.PassportCanReceiveReward]: (player) =>
    CEPermitLevel.getShowValues(player.passportMgr.id).some((row) => isAnyDue(dueOfSeasonPass(player, row))),
  [K.WelfareCanReceiveFreeDailyGoodsGift](player) {
    // Without a running activity the id is undefined. If no row is found, `!!` below turns the
    // undefined result into a plain false.
    const today = CDEveryDayGoods.getData(player.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id);
    return !!today?.goodsId.some((id) => isFreeThere(player, id));
  },
});
