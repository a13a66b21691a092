// Badges of the battle king and the time extreme.
import { CDBattleKingCupReward } from '../../../data/excel';
import { E_ResId, E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { addRedPointRules } from '../../utils/red_point/rules';
import { ShowBattleKingUtils } from '../battle_king/ShowBattleKingUtils';

addRedPointRules({
  [K.BattleKingCanRecvReward]({ pvpMgr }) {
    const { score } = ShowBattleKingUtils;
    const rows = CDBattleKingCupReward.dataMap.getValues();
    // Relies on rows in rising order of score. With rows at 100, 200 and 300, a score of 200 gives
    // end = 2, so the first two count as reached.
    const end = rows.findIndex((row) => row.score > score);
    // -1 means that every row is reached; used as it is, slice would drop the last one.
    return rows.slice(0, end < 0 ? rows.length : end).some(({ id }) => !pvpMgr.getPvpBattleKingScoreReward(id));
  },
  [K.BattleKingCanFight]: (player) =>
    SDActivity.isValid(player, E_ServerActivityType.BattleKing) && player.getRes(E_ResId.BattleKingMatch) > 0,
  // Needs a running activity, a ticket and the right phase of its opening time, all at once.
  [K.TimeExtremeCanBattle]: (player) =>
    SDActivity.isValid(player, E_ServerActivityType.PVPChicken) &&
    player.getRes(E_ResId.ChickenPVPMatch) > 0 &&
    ButtonActiveUtils.getPVPChickenActiveTime().textType === 2,
});
