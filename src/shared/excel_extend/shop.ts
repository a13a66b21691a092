/** Views of the goods and offers. */
import { BinarySearch } from '../../api/math/BinarySearch';
import type { HashMap } from '../../api/struct/HashMap';
import {
  CDChestPoint,
  CDFistPayActivity,
  CDFistPayActivityBase,
  CDFundBasic,
  CDFundReward,
  CDGiftBag,
  CDPushGoods,
  CDShopGoods,
} from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_RewardType, E_ShopId, E_ShopSubType } from '../enums';
import { SDShop } from '../server_data/SDShop';
import { extension, rowBy, rowsBy } from './grouping';
import { sumBy } from './levels';

/** Rank → goods id → goods. Of the goods of one rank only one is offered at a time. */
export type RankedGoods = HashMap<number, HashMap<number, CDShopGoods>>;

const isFree = (goods: CDShopGoods): boolean => !goods.buyPrice[0];

export class CEShopGoods extends extension({
  /** Shop → listed goods. */
  shopGoods: rowBy(CDShopGoods, ['shopId', 'id'], { where: (row) => !row.hide }),
  ranked: rowBy(CDShopGoods, ['shopId', 'rank', 'id'], { where: (row) => !row.hide }),
  /** Shop → section → rank, with the goods that are not listed. */
  sections: rowBy(CDShopGoods, ['shopId', 'shopSon', 'rank', 'id']),
}) {
  static getSortedList(shopId: number): RankedGoods | null {
    return CEShopGoods.ranked.get(shopId);
  }

  static getLimitSortedList(shopId: number, shopSon: number): RankedGoods | null {
    return CEShopGoods.sections.get(shopId)?.get(shopSon) ?? null;
  }

  static isSoldOut(player: Player, goods: CDShopGoods): boolean {
    return (goods.stock > 0 && !SDShop.getGoodsStock(player, goods.id)) || SDShop.isOwned(player, goods.id);
  }

  /** What a section offers for money, or for free. A sold-out rank shows its last goods, in the permanent section none. */
  static getLimitGiftShop(player: Player, shopId: number, shopSon: number, free = false): CDShopGoods[] {
    const ranks = CEShopGoods.getLimitSortedList(shopId, shopSon);
    return CEShopGoods.offered(player, ranks, shopSon !== E_ShopSubType.PermanentLimitGift, (goods) => isFree(goods) === free);
  }

  static isLimitGiftAllSoldOut(player: Player, shopId: number, shopSon: number): boolean {
    if (shopSon === E_ShopSubType.PermanentLimitGift) return !CEShopGoods.getLimitGiftShop(player, shopId, shopSon).length;
    const ranks = CEShopGoods.getLimitSortedList(shopId, shopSon)?.getValues() ?? [];
    return ranks.every((rank) => CEShopGoods.isSoldOut(player, rank.getValues()[rank.size() - 1]));
  }

  /** The value gifts that are left, or one goods for each rank of a section of the limited gifts. */
  static getGiftShopList(player: Player, shopId: number, shopSon: number = E_ShopSubType.DailyLimitGift): CDShopGoods[] {
    const limited = shopId !== E_ShopId.GiftShop;
    const ranks = limited ? CEShopGoods.getLimitSortedList(shopId, shopSon) : CEShopGoods.getSortedList(shopId);
    return CEShopGoods.offered(player, ranks, limited);
  }

  private static offered(
    player: Player,
    ranks: RankedGoods | null,
    keepLast: boolean,
    where: (goods: CDShopGoods) => boolean = () => true,
  ): CDShopGoods[] {
    return (ranks?.getValues() ?? []).flatMap((rank) => {
      const goods = rank.getValues().filter(where);
      return goods.find((one) => !CEShopGoods.isSoldOut(player, one)) ?? (keepLast ? goods.slice(-1) : []);
    });
  }
}

/** The first hero in the gift bag of the goods. */
function heroIn({ itemType, rewardItem }: CDShopGoods): number | undefined {
  const bag = itemType === E_RewardType.Gift ? CDGiftBag.getData(rewardItem) : null;
  return bag?.rewardItem[bag.itemType.indexOf(E_RewardType.Hero)];
}

export class CEHeroShopGoods extends extension({
  /** Hero → the goods that bring him. */
  heroGoodsMap: rowsBy(CDShopGoods, [heroIn]),
}) {}

export class CEPushGoods extends extension({
  /** What happened → to what → the gifts for it. */
  operateMap: rowsBy(CDPushGoods, ['operateType', 'operateParam']),
}) {}

export class CEFistPayActivity extends extension({
  /** Section → gift. */
  firstPayActivity: rowBy(CDFistPayActivity, ['section', 'id']),
}) {}

export class CEFistPayActivityBase extends extension({
  /** Goods → the section whose gifts they buy at once. */
  fastGoodsMap: rowBy(CDFistPayActivityBase, ['fastGoodsId']),
}) {}

export class CEFundBasic extends extension({
  /** Kind of fund → tier. */
  basicMap: rowBy(CDFundBasic, ['type', 'rank']),
}) {}

export class CEFundReward extends extension({
  fundRewardMap: rowsBy(CDFundReward, ['fundId']),
}) {}

export class CEChestPoint extends extension({
  needPoint: sumBy(CDChestPoint, ['id'], (row) => row.expendPoint),
}) {
  /** The next reward for a player who has used so many points; the last one repeats. */
  static getConfigByPoint(usedPoint: number): CDChestPoint | null {
    const sums = CEChestPoint.needPoint.getValues();
    const at = BinarySearch.getInsertIndexNumberString(sums, usedPoint);
    return CDChestPoint.dataMap.getValues()[Math.min(BinarySearch.findEqualWhenInsert ? at + 1 : at, sums.length - 1)] ?? null;
  }
}
