// Goods, for resources or for money.
import { isDev } from '../../src/api/net/settings';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDEveryDayGoods, CDFistPayActivityBase, CDShopGoods } from '../../src/data/excel';
import { Activity, Goods, type Player } from '../../src/data/struct';
import { E_Command, E_GoodsBuyMethod, E_MsgCode, E_ServerActivityType, E_UpdateType } from '../../src/shared/enums';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDShop } from '../../src/shared/server_data/SDShop';
import { eachDay } from '../days';
import { grant, spend } from '../goods';
import { serve } from '../serve';

/** Who may not have some goods yet, and what goods do besides handing over their contents. Features add theirs. */
export const saleRules: ((player: Player, goods: CDShopGoods) => boolean)[] = [
  (player, { beforeGoods }) => !beforeGoods || SDShop.hasBuyGoods(player, beforeGoods),
];
export const saleEffects: ((player: Player, goods: CDShopGoods, count: number) => void)[] = [];
/** What happens when money was paid, in yuan. */
export const payments: ((player: Player, yuan: number) => void)[] = [({ shopMgr }, yuan) => (shopMgr.totalPay += yuan)];

serve('shop/BuyGoods', (player, { goodsId, currencyType, buyCount }, { server }) => {
  const goods = CDShopGoods.getData(goodsId);
  const price = goods ? priceNow(player, goods, currencyType) : undefined;
  if (!goods || price === undefined || buyCount < 1) return E_MsgCode.ParamError;
  if (goods.stock && SDShop.getGoodsStock(player, goodsId) < buyCount) return E_MsgCode.ExpendItemLimit;
  if (!saleRules.every((allows) => allows(player, goods))) return E_MsgCode.ConditionNotMet;
  const deliver = () => hand(player, goods, buyCount);
  if (price && currencyType === E_GoodsBuyMethod.Cash) {
    const order = `${player.playerId}-${server.orders.size + 1}`;
    const pay = (): void => {
      const entry = server.orders.get(order);
      if (!entry || entry.reply) return;
      entry.reply = deliver();
      for (const paid of payments) paid(player, price * buyCount);
      server.sessionOf(player.playerId)?.push(E_Command.PaySuccess, { orderId: order });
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

function hand(player: Player, goods: CDShopGoods, count: number): ReturnType<typeof grant> {
  const { id, itemType, rewardItem, rewardNum } = goods;
  const bought = player.shopMgr.getGoods(id) ?? Goods.create({ id });
  bought.buyTime = ITimer.getServerTime();
  bought.buyGoodsCount += count;
  player.shopMgr.putGoods(id, bought);
  for (const effect of saleEffects) effect(player, goods, count);
  // A bag is opened once for each entry.
  const each = <T>(one: T): T[] => Array<T>(count).fill(one);
  return grant(player, each(itemType), each(rewardItem), each(rewardNum));
}

/** What could be bought so often a day, a week or a month can be bought again. */
eachDay((player, now) => {
  const today = TimerUtils.getDayZeroTime(now);
  const began: Partial<Record<E_UpdateType, number>> = {
    [E_UpdateType.Day]: today,
    [E_UpdateType.Week]: TimerUtils.getWeekZeroTime(now),
    [E_UpdateType.Month]: TimerUtils.getNextMonthTime(today - 31 * E_Timer.Day),
  };
  for (const bought of player.shopMgr.getGoodsValues())
    if (bought.buyTime < (began[CDShopGoods.getData(bought.id)?.updateType as E_UpdateType] ?? 0)) bought.buyGoodsCount = 0;
  const { activityMgr } = player;
  const type = E_ServerActivityType.EveryDayGoods;
  const id = CDEveryDayGoods.getData(activityMgr.getActivityInfo(type)?.id)?.nextId ?? CDEveryDayGoods.dataMap.getKeys()[0];
  activityMgr.putActivityInfo(type, Activity.create({ type, id, startTime: today, endTime: today + E_Timer.Day }));
});

/** Without a channel nobody takes the money: developers say themselves that they have paid. */
serve('shop/PaySuccess', (player, { order }, { server }) => {
  if (!isDev()) return E_MsgCode.NoPermission;
  const entry = server.orders.get(order);
  if (entry?.player !== player) return E_MsgCode.DataNotFound;
  entry.pay();
  return E_MsgCode.Success;
});

serve('shop/OrderStatus', (player, { order }, { server }) => {
  const entry = server.orders.get(order);
  if (entry?.player !== player) return E_MsgCode.DataNotFound;
  return entry.reply ?? E_MsgCode.ConditionNotMet;
});
