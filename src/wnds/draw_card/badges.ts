// Badges of draws, and what goes with them.
import { CDDrawBasic } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_CardPoolType, E_RedPointType as K } from '../../shared/enums';
import { CEDrawTask } from '../../shared/excel_extend/draw';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { SDShop } from '../../shared/server_data/SDShop';
import { SDTask } from '../../shared/server_data/SDTask';
import { isOffered } from '../kit/tasks';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { addRedPointRules, isUntaken } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

const { FeastHero, FeastWeapon } = E_CardPoolType;

/**
 * Takes one view of the tasks and gives a check for a player and a pool. One quest is enough:
 * offered, reward not yet taken, and progress at the target or above, so 10 of 10 counts and 9 of
 * 10 does not. A pool the player does not have yields no quests and thus false.
 */
const drawTask =
  (view: typeof CEDrawTask.activeTask) =>
  (player: Player, pool: E_CardPoolType): boolean => {
    const info = player.luckDrawMgr.getLuckDrawInfo(pool);
    const quests = (info && view.get(info.cardPoolId)?.getValues()) ?? [];
    return quests.some(
      ({ questId, questType, target }) =>
        isOffered(questType) && !!info && isUntaken(info.getTask(questId)) && SDTask.getLuckDrawTaskProcess(player, questId) >= target,
    );
  };
/**
 * Does not ask whether the party is open. The rules below do that first.
 */
export const isActiveTaskDone = drawTask(CEDrawTask.activeTask);
const isActivityTaskDone = drawTask(CEDrawTask.activityTask);

function canExchange(player: Player, pool: E_CardPoolType | null): boolean {
  // The two feasts share one seen mark, and all other pools share the other. While the mark rests,
  // there is no badge, whatever the player could buy.
  const isParty = pool === FeastHero || pool === FeastWeapon;
  const info = pool && player.luckDrawMgr.getLuckDrawInfo(pool);
  if (!info || (isParty ? seenMarks.drawPartyStore : seenMarks.drawPointStore).isResting) return false;
  // A pool without a point shop has no goods here, which means no badge.
  const goods = CEShopGoods.shopGoods.get(CDDrawBasic.getData(info.cardPoolId)?.pointShopId)?.getValues() ?? [];
  // One thing in stock that the player can pay for is enough. Only the first currency and its
  // price are compared.
  return goods.some(
    ({ id, buyPrice, currencyType }) => SDShop.getGoodsStock(player, id) > 0 && player.getRes(currencyType[0]) >= buyPrice[0],
  );
}

addRedPointRules({
  [K.DrawPartyActiveTask]: (player, pool) => ButtonActiveUtils.drawPartyState(pool) && isActiveTaskDone(player, pool),
  [K.DrawPartyActivityTask]: (player, pool) => ButtonActiveUtils.drawPartyState(pool) && isActivityTaskDone(player, pool),
  [K.DrawPointStoreCanExchange]: canExchange,
  [K.DrawCardFreeCount]: ({ luckDrawMgr }, pool) => (luckDrawMgr.getLuckDrawInfo(pool)?.freeDrawCount ?? 0) > 0,
  // Takes no pool, since these points are counted for the player as a whole.
  [K.DrawCardSubSelectReach]: ({ luckDrawMgr }) => luckDrawMgr.heroDrawIntegral >= CommonConstant.HeroDrawIntegralExchange,
});
