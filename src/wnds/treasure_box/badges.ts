// Badges of chests.
import { CDChestBasic } from '../../data/excel';
import { E_ResId, E_RedPointType as K } from '../../shared/enums';
import { CEChestPoint } from '../../shared/excel_extend/shop';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';

/**
 * The kinds that are checked when the badge is asked for without a particular chest.
 */
const CHESTS = [E_ResId.Chest1, E_ResId.Chest2, E_ResId.Chest3, E_ResId.Chest4, E_ResId.Chest5];

// A chest needs at least one piece and as many as its row demands; without a row the demand is
// infinite, so no badge appears.
addRedPointRules({
  [K.chestCanOpen]: oneOrAny(
    () => CHESTS,
    (player, chest) => player.getRes(chest) > 0 && player.getRes(chest) >= (CDChestBasic.getData(chest)?.showRedNum ?? Infinity),
  ),
  [K.chestCanReceivePointReward]({ luckDrawMgr: { chestIntegral, usedChestIntegral } }) {
    // Looked up by the points already used, just as the window does for its price. Without a row
    // there is no badge.
    const next = CEChestPoint.getConfigByPoint(usedChestIntegral);
    return !!next && chestIntegral >= next.expendPoint;
  },
});
