// Prices of shop goods, in the forms that buttons have room for.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDShopGoods } from '../../data/excel';
import { type SceneNode, TextLabel } from '../../engine';
import { E_GoodsBuyMethod } from '../../shared/enums';

type Goods = Pick<CDShopGoods, 'buyPrice' | 'originalPrice' | 'currencyType' | 'showRebate'>;

const write = (node: SceneNode | null, text: string): void => {
  const label = node?.get(TextLabel);
  if (label) label.text = text;
};

/** The price in money, and beside it the one that it was once. */
export function showPrice(label: SceneNode, original: SceneNode | null, { buyPrice, originalPrice }: Goods, isSoldOut = false): void {
  const price = buyPrice[0] ?? 0;
  const isPaid = !isSoldOut && price > 0;
  write(label, isPaid ? `￥${price}` : isSoldOut ? '已售罄' : '免 费');
  if (original) original.active = isPaid && originalPrice > 0;
  write(original, `￥${originalPrice}`);
}

/** The same with a tag that tells the discount. */
export function showPriceDiscount(box: SceneNode, goods: Goods): void {
  showPrice(NodeUtils.need(box, 'price'), NodeUtils.getChildByName(box, 'original_price'), goods);
  const tag = NodeUtils.need(box, 'tag_off');
  tag.active = goods.showRebate > 0;
  if (tag.active) write(NodeUtils.need(tag, 'discount'), discountText(goods));
}

export const discountText = ({ showRebate }: Pick<Goods, 'showRebate'>): string =>
  `${StringUtils.toFixedWithoutEndZero(showRebate / 10)}折`;

/** The price in money, or in a resource whose icon stands beside it. */
export function showPriceOnTop(box: SceneNode, { buyPrice, originalPrice, currencyType }: Goods): void {
  const isCash = currencyType[0] === E_GoodsBuyMethod.Cash;
  write(NodeUtils.need(box, 'price'), `${isCash ? '￥' : ''}${buyPrice[0]}`);
  const [icon, tag] = ['icon', 'tag_off'].map((name) => NodeUtils.getChildByName(box, name));
  if (icon) icon.active = false;
  if (tag) tag.active = false;
  if (isCash && !originalPrice) return;
  const shown = isCash ? tag : icon;
  if (shown) shown.active = true;
  else if (DEVELOPMENT) console.warn(isCash ? '没有找到显示原价的节点!' : '没有找到对应花费资源的图标节点!');
  if (isCash) write(NodeUtils.getChildByName(box, 'original_price'), `￥${originalPrice}`);
}
