// The day's set of offers, and the plate that sells all of it at once.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDEveryDayGoods, CDGiftBag, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityMgr, E_ActivityMgr, E_ShopMgr, ShopMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RedPointType, E_ServerActivityType } from '../../shared/enums';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { isSoldOut } from '../kit/goods';
import { buy } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { discountText, showPrice, showPriceDiscount } from '../utils/itemPrices';
import { RedPointUtils } from '../utils/RedPointUtils';

/**
 * Goods without a purchase record count as bought 0 times.
 */
const boughtOf = (goodsId: number): number => MyServer.sdPlayer.shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0;
/**
 * An empty price list counts as free, just like a price of 0.
 */
const isFree = ({ buyPrice }: CDShopGoods): boolean => (buyPrice[0] ?? 0) <= 0;

/**
 * Null when there is no row for the running activity, so callers have to test it.
 */
export function daySet(): CDEveryDayGoods | null {
  return CDEveryDayGoods.getData(MyServer.sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id);
}

/** Each day has its own set. */
export const DAY_SET = [
  [ShopMgr, E_ShopMgr.GOODS],
  [ActivityMgr, E_ActivityMgr.ACTIVITY_INFO],
] as const;

/**
 * Ids without a goods row drop out: flatMap flattens their empty array away. No set gives an empty
 * list.
 */
const goodsOf = (set: CDEveryDayGoods | null): CDShopGoods[] => set?.goodsId.flatMap((id) => CDShopGoods.getData(id) ?? []) ?? [];

/** Over when everything is sold out, or when the free goods are taken and the rest was bought at once. */
export function getDailyGoodsShowState(): boolean {
  const set = daySet();
  if (!set) return false;
  const goods = goodsOf(set);
  const all = CDShopGoods.getData(set.fastGoodsId);
  const isFreeTaken = goods.some((one) => isFree(one) && isSoldOut(one));
  // Say the set has one free and three paid goods, and the bundle was bought. While the free one
  // waits, the set stays on show; once it is taken, the set is over, although the three never sold
  // out singly. An empty list counts as over too, since `every` is true for it.
  return !goods.every(isSoldOut) && !(isFreeTaken && !!all && isSoldOut(all));
}

/** Nobody buys a part of the set and then all of it. */
export const isPlateOffered = (set: CDEveryDayGoods): boolean => !goodsOf(set).some((one) => !isFree(one) && boughtOf(one.id) > 0);

export function initPlateAllBuy(plate: SceneNode, set: CDEveryDayGoods): void {
  const all = CDShopGoods.getData(set.fastGoodsId);
  if (!all) return;
  // `rebate` is in hundredths of a percent: 12000 reads "120%". The two buttons have opposite
  // conditions, so one of them shows at a time.
  fill(plate, { rebate: `${set.rebate / 100}%返利`, btn_buy_all: [!isSoldOut(all), () => buy(all)], btn_bought: isSoldOut(all) });
  showPriceDiscount(NodeUtils.need(plate, 'btn_buy_all'), all);
  // The plate has room for one extra reward, so the first is taken.
  const [extra] = rewardsOf(set.fastExtraRewardItem, set.fastExtraRewardNum, set.fastExtraRewardType);
  showRewards(NodeUtils.need(plate, 'extra_reward'), [extra]);
  NodeUtils.need(plate, 'btn_bought').gray = true;
}

export function initDailyGoodsView(page: SceneNode): void {
  // The set is looked up at every redraw, so a change of activity brings in the new goods.
  const goods = (): CDShopGoods[] => goodsOf(daySet());
  const draw = (cell: SceneNode, one: CDShopGoods): void => showDayGoods(cell, one, daySet()?.fastGoodsId);
  rows(page, 'scroll_view_root', 'day_goods', goods, draw, { on: DAY_SET, cellDy: 12 });
}

function showDayGoods(cell: SceneNode, goods: CDShopGoods, fastGoodsId = 0): void {
  // Buying the bundle also uses up the paid goods, though their own counts don't show it. The free
  // one still has to be taken by itself.
  const isGone = isSoldOut(goods) || (!isFree(goods) && boughtOf(fastGoodsId) > 0);
  const bag = CDGiftBag.getData(goods.rewardItem);
  const set = daySet();
  fill(cell, {
    goods_name: goods.name,
    tag_off: goods.showRebate > 0,
    discount: discountText(goods),
    sold_out: isGone,
    '': () => {
      // The warning comes just before the first single purchase of paid goods, because that one
      // withdraws the plate. Later ones find the plate gone and buy directly.
      if (isGone) SuspendTip.add('已售罄');
      else if (isFree(goods) || !set || !isPlateOffered(set)) buy(goods);
      else WndConfirmDialog.open('提示', '单独购买后一键购买优惠将消失，确认购买吗？', (answer) => answer && buy(goods));
    },
  });
  showPrice(NodeUtils.need(cell, 'price'), NodeUtils.need(cell, 'original_price'), goods, isGone);
  if (bag) showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(bag.rewardItem, bag.rewardNum, bag.itemType), { scale: 0.7 });
  // A cell can still carry the badge of an earlier draw. Removing it first keeps paid goods from
  // showing the badge of free ones.
  RedPointUtils.getBadge(cell)?.destroy();
  if (isFree(goods)) RedPointUtils.setRedPoint(cell, [[E_RedPointType.WelfareCanReceiveFreeDailyGoodsGift]]);
}

/** Calls back once, as soon as the set is no longer offered. */
export function whenDaySetEnds(owner: SceneNode, ended: () => unknown): void {
  let wasOffered = getDailyGoodsShowState();
  const look = (): void => {
    // `wasOffered` works as a latch: it goes from true to false once, so `ended` can't run twice,
    // and a set that was over from the start never triggers it.
    if (!wasOffered || getDailyGoodsShowState()) return;
    wasOffered = false;
    ended();
  };
  onChange(owner, look, [ShopMgr, E_ShopMgr.GOODS]);
}
