// Goods as shops show them.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_GoodsBuyMethod } from '../../shared/enums';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { GoodsUtils } from '../../shared/server_data/GoodsUtils';
import { resIcon } from '../utils/GameIconUtils';
import { discountText } from '../utils/itemPrices';
import { fill } from './fill';
import { buy } from './requests';
import { type Reward, rewardsIn, showRewards } from './rewards';

export const isSoldOut = (goods: CDShopGoods): boolean => CEShopGoods.isSoldOut(MyServer.sdPlayer, goods);

type Order = (a: CDShopGoods, b: CDShopGoods) => number;
const byId: Order = (a, b) => a.id - b.id;
/** What is left to buy comes first. */
export const byStock: Order = (a, b) => Number(isSoldOut(a)) - Number(isSoldOut(b)) || byId(a, b);

/**
 * The same for a shop in which the player taps one button again and again: what sells out while he looks on keeps its place, or his
 * next tap would buy the neighbour.
 */
export function stockOrder(otherwise = byId): Order {
  const offered = new Set<number>();
  const isLast = (goods: CDShopGoods): boolean => {
    if (!isSoldOut(goods)) offered.add(goods.id);
    return !offered.has(goods.id);
  };
  return (a, b) => Number(isLast(a)) - Number(isLast(b)) || otherwise(a, b);
}

/** What the player gets, packs opened. */
export function contentsOf({ itemType, rewardItem, rewardNum }: CDShopGoods): Reward[] {
  const all = GoodsUtils.resolving([itemType], [rewardItem], [rewardNum], MyServer.sdPlayer);
  return rewardsIn(all);
}

/** "限购3次(1/3)", nothing without a limit. */
function stockText({ id, stock }: CDShopGoods): string {
  const bought = MyServer.sdPlayer.shopMgr.getGoods(id)?.buyGoodsCount ?? 0;
  return stock > 0 ? `限购${stock}次(${bought}/${stock})` : '';
}

/** Price, former price ("original_price"), resource ("res") and discount ("tag_off") of a button, as far as its layout has them. */
export function showGoodsPrice(button: SceneNode, goods: CDShopGoods): void {
  const { currencyType, buyPrice, originalPrice, showRebate } = goods;
  const [price = 0] = buyPrice;
  const isGone = isSoldOut(goods);
  const isCash = currencyType[0] === E_GoodsBuyMethod.Cash;
  const text = price <= 0 ? '免费领取' : isCash ? `￥${price}` : StringUtils.getBigNumberShow(price);
  const tag = !isGone && showRebate > 0;
  fill(button, {
    price: isGone ? '已售罄' : text,
    'res?': !isGone && !isCash && price > 0 && [resIcon(currencyType[0]), true],
    'original_price?': !isGone && isCash && price > 0 && originalPrice > 0 && [`￥${originalPrice}`, true],
    'tag_off?': tag,
    'discount?': tag ? discountText(goods) : '',
  });
  button.gray = isGone;
}

export interface GoodsOptions {
  scale?: number;
  /** What the button does instead of buying one at once. */
  tap?: () => unknown;
  /** The button works for what is sold out, too: the server has the last word. */
  asksAnyway?: boolean;
}

/** Tells the publisher of goods that the player has seen, each once. */
export function exposures(): (goodsId: number) => void {
  const seen = new Set<number>();
  return (goodsId) => {
    if (!seen.has(goodsId)) SDK_Brisal.trackGoods(goodsId);
    seen.add(goodsId);
  };
}

/** The usual cell of a shop: "goods_name", "stock_text", "reward_layout" and "btn_buy". */
export function showGoods(
  cell: SceneNode,
  goods: CDShopGoods,
  { scale = 0.7, tap = () => buy(goods), asksAnyway }: GoodsOptions = {},
): void {
  const button = NodeUtils.need(cell, 'btn_buy');
  fill(cell, { 'goods_name?': goods.name, 'stock_text?': stockText(goods), 'hot?': goods.isHot > 0 });
  fill(button, { '': () => (isSoldOut(goods) && !asksAnyway ? SuspendTip.add('已售罄') : tap()) });
  const contents = NodeUtils.getChildByName(cell, 'reward_layout');
  if (contents) showRewards(contents, contentsOf(goods), { scale });
  showGoodsPrice(button, goods);
}
