// Goods, for resources or for money.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { CDEveryDayGoods, CDFistPayActivityBase, CDFreeSelect, CDShopGoods } from '../../src/data/excel';
import { Activity, Goods, type Player } from '../../src/data/struct';
import {
  E_Command,
  E_GoodsBuyMethod,
  E_MsgCode,
  E_RewardType,
  E_ServerActivityType,
  E_TaskType,
  E_UpdateType,
} from '../../src/shared/enums';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDShop } from '../../src/shared/server_data/SDShop';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, MOST_PIECES, spend } from '../goods';
import { serve } from '../serve';

/** Who may not have some goods yet, or no longer, and what goods do besides handing over their contents. Features add theirs. */
export const saleRules: ((player: Player, goods: CDShopGoods) => boolean | E_MsgCode.TimeOver)[] = [
  (player, { beforeGoods }) => !beforeGoods || SDShop.hasBuyGoods(player, beforeGoods),
  (player, goods) => !SDShop.isSoldOtherwise(player, goods),
];
export const saleEffects: ((player: Player, goods: CDShopGoods, count: number) => void)[] = [];
/** What happens when money was paid, in yuan. */
export const payments: ((player: Player, yuan: number) => void)[] = [
  ({ shopMgr }, yuan) => (shopMgr.totalPay += yuan),
  (player, yuan) => countDeed(player, E_TaskType.GetResCount, yuan, [E_GoodsBuyMethod.Cash]),
];

/** What is sold so often in a season is there again when the next one begins. */
export function restock({ shopMgr }: Player, goodsIds: readonly number[]): void {
  for (const bought of shopMgr.getGoodsValues()) if (goodsIds.includes(bought.id)) assign(bought, { buyTime: 0, buyGoodsCount: 0 });
}

/** Under this name the player keeps what a payment has brought: it outlives the server. */
const proofOf = (order: string): string => `paid_${order}`;

serve('shop/BuyGoods', (player, { goodsId, currencyType, buyCount, param }, { server, role }) => {
  const goods = CDShopGoods.getData(goodsId);
  const price = goods ? priceNow(player, goods, currencyType) : undefined;
  if (!goods || price === undefined || buyCount < 1 || buyCount > MOST_PIECES) return E_MsgCode.ParamError;
  const contents = contentsOf(goods, param);
  if (!contents) return E_MsgCode.ParamError;
  if (goods.stock && SDShop.getGoodsStock(player, goodsId) < buyCount) return E_MsgCode.ExpendItemLimit;
  const refusal = saleRules.map((allows) => allows(player, goods)).find((answer) => answer !== true);
  if (refusal !== undefined) return refusal || E_MsgCode.ConditionNotMet;
  const deliver = () => hand(player, goods, contents, buyCount);
  if (price && currencyType === E_GoodsBuyMethod.Cash) {
    const order = `${player.playerId}-${crypto.randomUUID()}`;
    const pay = (): boolean => {
      if (!role || role.storage[proofOf(order)]) return !!role;
      if (!server.roles.write(role)) return false;
      role.storage[proofOf(order)] = JSON.stringify(deliver());
      for (const paid of payments) paid(player, price * buyCount);
      server.roles.write();
      server.sessionOf(player.playerId)?.push(E_Command.PaySuccess, { orderId: order });
      return true;
    };
    server.orders.set(order, { player, pay });
    return { order, amount: price * buyCount, count: buyCount, name: goods.name };
  }
  const code = spend(player, [currencyType], [price * buyCount]);
  return code || deliver();
});

/** Undefined for a currency that buys nothing here. */
function priceNow(player: Player, { id, currencyType, buyPrice, discount }: CDShopGoods, currency: number): number | undefined {
  const offer = CDFistPayActivityBase.dataMap.getValues().find(({ goodsId }) => goodsId === id);
  const isReduced = offer && ITimer.getServerTime() < SDActivity.getCheapStoreDiscountEnd(player, offer.section);
  const price = buyPrice[currencyType.indexOf(currency)];
  return price && isReduced ? discount : price;
}

type Content = readonly [kind: number, id: number, count: number];

/** With the entry that was chosen, and what comes on top of the day's whole set. Null for a free choice that was not made. */
function contentsOf({ id, itemType, rewardItem, rewardNum }: CDShopGoods, choice = -1): Content[] | null {
  const own: Content = [itemType, rewardItem, rewardNum];
  if (itemType === E_RewardType.SelectGiftPackage) {
    const pack = CDFreeSelect.getData(rewardItem);
    return pack?.selectItem[choice] ? [own, [pack.selectType[choice], pack.selectItem[choice], pack.selectNum[choice]]] : null;
  }
  const set = CDEveryDayGoods.dataMap.getValues().find(({ fastGoodsId }) => fastGoodsId === id);
  return [
    own,
    ...(set?.fastExtraRewardItem.map((item, i): Content => [set.fastExtraRewardType[i], item, set.fastExtraRewardNum[i]]) ?? []),
  ];
}

function hand(player: Player, goods: CDShopGoods, contents: readonly Content[], count: number): ReturnType<typeof grant> {
  const { id } = goods;
  const bought = player.shopMgr.getGoods(id) ?? Goods.create({ id });
  bought.buyTime = ITimer.getServerTime();
  bought.buyGoodsCount += count;
  player.shopMgr.putGoods(id, bought);
  for (const effect of saleEffects) effect(player, goods, count);
  // A bag is opened once for each entry.
  const each = (part: 0 | 1 | 2): number[] => contents.flatMap((content) => Array<number>(count).fill(content[part]));
  return grant(player, each(0), each(1), each(2));
}

/** What could be bought so often a day, a week or a month can be bought again. */
eachDay((player, now) => {
  const today = TimerUtils.getDayZeroTime(now);
  const isPast: Partial<Record<E_UpdateType, (buyTime: number) => boolean>> = {
    [E_UpdateType.Day]: (buyTime) => buyTime < today,
    [E_UpdateType.Week]: (buyTime) => buyTime < TimerUtils.getWeekZeroTime(now),
    [E_UpdateType.Month]: (buyTime) => TimerUtils.getNextMonthTime(buyTime) <= now,
  };
  for (const bought of player.shopMgr.getGoodsValues())
    if (isPast[CDShopGoods.getData(bought.id)?.updateType as E_UpdateType]?.(bought.buyTime)) bought.buyGoodsCount = 0;
  const { activityMgr } = player;
  const type = E_ServerActivityType.EveryDayGoods;
  const id = CDEveryDayGoods.getData(activityMgr.getActivityInfo(type)?.id)?.nextId ?? CDEveryDayGoods.dataMap.getKeys()[0];
  activityMgr.putActivityInfo(type, Activity.create({ type, id, startTime: today, endTime: today + E_Timer.Day }));
});

/** Without a channel nobody takes the money: developers say themselves that they have paid. */
serve('shop/PaySuccess', (player, { order }, { server, role }) => {
  if (role?.storage[proofOf(order)]) return E_MsgCode.Success;
  const entry = server.orders.get(order);
  if (entry?.player !== player) return E_MsgCode.DataNotFound;
  return entry.pay() ? E_MsgCode.Success : E_MsgCode.NotSaved;
});

serve('shop/OrderStatus', (player, { order }, { server, role }) => {
  const proof = role?.storage[proofOf(order)];
  if (proof) return JSON.parse(proof) as ReturnType<typeof grant>;
  return server.orders.get(order)?.player === player ? E_MsgCode.ConditionNotMet : E_MsgCode.DataNotFound;
});
