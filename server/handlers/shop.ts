// Goods, for resources or for money.
import { MathUtils } from '../../src/api/math/MathUtils';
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
  E_ResId,
  E_RewardType,
  E_ServerActivityType,
  E_TaskType,
  E_UpdateType,
} from '../../src/shared/enums';
import { GoodsUtils } from '../../src/shared/server_data/GoodsUtils';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDShop } from '../../src/shared/server_data/SDShop';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, grantItems, MOST_PIECES, spend } from '../goods';
import { Kept } from '../kept';
import type { LocalServer } from '../LocalServer';
import type { Role } from '../Roles';
import { serve } from '../serve';

type Answer = boolean | E_MsgCode.TimeOver | E_MsgCode.MaxLevel | E_MsgCode.AlreadyDone;

/**
 * Who may not have some goods yet, or no longer, and what goods do besides handing over their contents. Features add theirs.
 * `AlreadyDone` and `MaxLevel`: he has what they are bought for.
 */
export const saleRules: ((player: Player, goods: CDShopGoods) => Answer)[] = [
  (player, { beforeGoods }) => !beforeGoods || SDShop.hasBuyGoods(player, beforeGoods),
  (player, goods) => !SDShop.isSoldOtherwise(player, goods),
  (player, { id }) => !SDShop.isOwned(player, id) || E_MsgCode.AlreadyDone,
];
export const saleEffects: ((player: Player, goods: CDShopGoods, count: number) => void)[] = [];
/** What happens when money was paid, in yuan. */
export const payments: ((player: Player, yuan: number) => void)[] = [
  ({ shopMgr }, yuan) => (shopMgr.totalPay += yuan),
  (player, yuan) => countDeed(player, E_TaskType.GetResCount, yuan, [E_GoodsBuyMethod.Cash]),
];

type Content = readonly [kind: number, id: number, count: number];

/** What was ordered for money. It may be paid when the server that took the order, or the day, has long ended. */
interface Order {
  readonly goodsId: number;
  readonly contents: readonly Content[];
  readonly count: number;
  /** Of one piece, in yuan. */
  readonly price: number;
  readonly time: number;
  paidTime?: number;
  /** So many pieces have come as diamonds: no season counts them. */
  changed?: number;
}

/** By their numbers: the last ones that were paid, and the last ones that were not. */
const orders = new Kept<Record<string, Order>>('orders');
const KNOWN_ORDERS = 50;

function takeOrder(player: Player, order: Order): string {
  const number = `${player.playerId}-${crypto.randomUUID()}`;
  const all = [...Object.entries(orders.get(player) ?? {}), [number, order] as const];
  const last = (isPaid: boolean): typeof all => all.filter(([, { paidTime }]) => !!paidTime === isPaid).slice(-KNOWN_ORDERS);
  orders.set(player, Object.fromEntries([...last(true), ...last(false)]));
  return number;
}

/** How to pay them, by their numbers. A payment is refused when it could not be saved. */
export const ordersOf = (role: Role, server: LocalServer): [number: string, { readonly pay: () => boolean }][] =>
  Object.entries(orders.get(role.player) ?? {}).map(([number, order]) => [number, { pay: () => settle(role, server, number, order) }]);

const ordersPaidSince = (player: Player, time: number): Order[] =>
  Object.values(orders.get(player) ?? {}).filter(({ paidTime }) => paidTime && paidTime >= time);

/** How many pieces of some goods were paid for since then. */
export const paidSince = (player: Player, goods: number, time: number): number =>
  ordersPaidSince(player, time).reduce((sum, { goodsId, count, changed = 0 }) => sum + (goodsId === goods ? count - changed : 0), 0);

/** How many of an item came with payments since then. */
export const itemsPaidSince = (player: Player, item: number, time: number): number =>
  ordersPaidSince(player, time).reduce(
    (sum, { contents, count, changed = 0 }) => sum + amountIn(player, contents, item) * (count - changed),
    0,
  );

/**
 * What is sold so often in a season is there again when the next one begins. Pieces that were paid since `end`, when the old season was
 * over, are for the new one.
 */
export function restock(player: Player, goodsIds: readonly number[], end = Number.POSITIVE_INFINITY): void {
  for (const bought of player.shopMgr.getGoodsValues()) {
    if (!goodsIds.includes(bought.id)) continue;
    const buyGoodsCount = paidSince(player, bought.id, end);
    assign(bought, { buyTime: buyGoodsCount ? bought.buyTime : 0, buyGoodsCount });
  }
}

/** Under this name the player keeps what a payment has brought: it outlives the server. */
const proofOf = (order: string): string => `paid_${order}`;

serve('shop/BuyGoods', (player, { goodsId, currencyType, buyCount, param }) => {
  const goods = CDShopGoods.getData(goodsId);
  const price = goods ? priceNow(player, goods, currencyType) : undefined;
  if (!goods || price === undefined || buyCount < 1 || buyCount > MOST_PIECES) return E_MsgCode.ParamError;
  const contents = contentsOf(goods, param);
  if (!contents) return E_MsgCode.ParamError;
  if (goods.stock && SDShop.getGoodsStock(player, goodsId) < buyCount) return E_MsgCode.ExpendItemLimit;
  const refusal = saleRules.map((allows) => allows(player, goods)).find((answer) => answer !== true);
  if (refusal !== undefined) return Number(refusal) || E_MsgCode.ConditionNotMet;
  const time = ITimer.getServerTime();
  if (price && currencyType === E_GoodsBuyMethod.Cash) {
    const order = takeOrder(player, { goodsId, contents, count: buyCount, price, time });
    return { order, amount: price * buyCount, count: buyCount, name: goods.name };
  }
  const code = spend(player, [currencyType], [price * buyCount]);
  return code || hand(player, goods, contents, buyCount, time);
});

function settle(role: Role, server: LocalServer, number: string, order: Order): boolean {
  const { player, storage } = role;
  if (storage[proofOf(number)]) return true;
  if (!server.roles.write(role)) return false;
  storage[proofOf(number)] = JSON.stringify(deliver(player, order));
  order.paidTime = ITimer.getServerTime();
  for (const paid of payments) paid(player, order.price * order.count);
  server.roles.write();
  server.sessionOf(player.playerId)?.push(E_Command.PaySuccess, { orderId: number });
  return true;
}

const DIAMONDS_PER_YUAN = 10;
const OWNED: readonly Answer[] = [E_MsgCode.AlreadyDone, E_MsgCode.MaxLevel];

/** How many pieces are left for an order of that time. Its day, week or month may be over, and the count of what was sold then. */
function stockFor(player: Player, goods: CDShopGoods, time: number): number {
  const { id, stock } = goods;
  const isOver = isRenewed(goods, time, ITimer.getServerTime());
  const ofThen = ordersPaidSince(player, 1).filter((one) => !isRenewed(goods, one.time, time) && !isRenewed(goods, time, one.time));
  const soldThen = (goodsId: number): number =>
    ofThen.reduce((sum, one) => sum + (one.goodsId === goodsId ? one.count - (one.changed ?? 0) : 0), 0);
  const isOwned = saleRules.some((allows) => OWNED.includes(allows(player, goods)));
  if (isOwned || SDShop.isSoldOtherwise(player, goods, isOver ? soldThen : undefined)) return 0;
  if (!stock) return Number.POSITIVE_INFINITY;
  return isOver ? stock - soldThen(id) : SDShop.getGoodsStock(player, id);
}

/** Whoever has bought the same meanwhile, or has it already, gets the diamonds that he could have bought in its place. */
function deliver(player: Player, order: Order): ReturnType<typeof grant> {
  const { goodsId, contents, count, price, time } = order;
  const goods = CDShopGoods.getData(goodsId);
  const wanted = goods ? MathUtils.clamp(stockFor(player, goods, time), 0, count) : 0;
  const diamonds = price * DIAMONDS_PER_YUAN * (count - wanted);
  if (diamonds) order.changed = count - wanted;
  if (!goods || !wanted) return grantItems(player, [E_ResId.Diamond], [diamonds]);
  return hand(player, goods, contents, wanted, time, diamonds ? [[E_RewardType.Res, E_ResId.Diamond, diamonds]] : []);
}

/** Bags opened. */
function amountIn(player: Player, contents: readonly Content[], item: number): number {
  const [kinds, ids, counts] = ([0, 1, 2] as const).map((part) => contents.map((content) => content[part]));
  const { rewardType, rewardItem, rewardNum } = GoodsUtils.resolving(kinds, ids, counts, player);
  return rewardNum[rewardItem.findIndex((id, i) => id === item && rewardType[i] === E_RewardType.Res)] ?? 0;
}

/** Undefined for a currency that buys nothing here. */
function priceNow(player: Player, { id, currencyType, buyPrice, discount }: CDShopGoods, currency: number): number | undefined {
  const offer = CDFistPayActivityBase.dataMap.getValues().find(({ goodsId }) => goodsId === id);
  const isReduced = offer && ITimer.getServerTime() < SDActivity.getCheapStoreDiscountEnd(player, offer.section);
  const price = buyPrice[currencyType.indexOf(currency)];
  return price && isReduced ? discount : price;
}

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

/** `time`: of the order. Its day, week or month is the one for which it counts. */
function hand(
  player: Player,
  goods: CDShopGoods,
  contents: readonly Content[],
  count: number,
  time: number,
  extra: readonly Content[] = [],
): ReturnType<typeof grant> {
  const { id } = goods;
  const now = ITimer.getServerTime();
  const bought = player.shopMgr.getGoods(id) ?? Goods.create({ id });
  if (isRenewed(goods, time, now)) bought.buyTime ||= time;
  else {
    // Just after midnight, before the client has asked for the new day.
    if (isRenewed(goods, bought.buyTime, now)) bought.buyGoodsCount = 0;
    bought.buyTime = now;
    bought.buyGoodsCount += count;
  }
  player.shopMgr.putGoods(id, bought);
  for (const effect of saleEffects) effect(player, goods, count);
  // A bag is opened once for each entry.
  const each = (part: 0 | 1 | 2): number[] => [
    ...contents.flatMap((content) => Array<number>(count).fill(content[part])),
    ...extra.map((content) => content[part]),
  ];
  return grant(player, each(0), each(1), each(2));
}

/** What could be bought so often a day, a week or a month can be bought again. */
function isRenewed({ updateType }: CDShopGoods, boughtAt: number, now: number): boolean {
  if (updateType === E_UpdateType.Day) return boughtAt < TimerUtils.getDayZeroTime(now);
  if (updateType === E_UpdateType.Week) return boughtAt < TimerUtils.getWeekZeroTime(now);
  return updateType === E_UpdateType.Month && TimerUtils.getNextMonthTime(boughtAt) <= now;
}

eachDay((player, now) => {
  const today = TimerUtils.getDayZeroTime(now);
  for (const bought of player.shopMgr.getGoodsValues()) {
    const goods = CDShopGoods.getData(bought.id);
    if (goods && isRenewed(goods, bought.buyTime, now)) bought.buyGoodsCount = 0;
  }
  const { activityMgr } = player;
  const type = E_ServerActivityType.EveryDayGoods;
  const id = CDEveryDayGoods.getData(activityMgr.getActivityInfo(type)?.id)?.nextId ?? CDEveryDayGoods.dataMap.getKeys()[0];
  activityMgr.putActivityInfo(type, Activity.create({ type, id, startTime: today, endTime: today + E_Timer.Day }));
});

/** Without a channel nobody takes the money: developers say themselves that they have paid. */
serve('shop/PaySuccess', (_player, { order }, { server, role }) => {
  const open = role && new Map(ordersOf(role, server)).get(order);
  if (!open) return role?.storage[proofOf(order)] ? E_MsgCode.Success : E_MsgCode.DataNotFound;
  return open.pay() ? E_MsgCode.Success : E_MsgCode.NotSaved;
});

serve('shop/OrderStatus', (player, { order }, { role }) => {
  const proof = role?.storage[proofOf(order)];
  if (proof) return JSON.parse(proof) as ReturnType<typeof grant>;
  return Object.hasOwn(orders.get(player) ?? {}, order) ? E_MsgCode.ConditionNotMet : E_MsgCode.DataNotFound;
});
