/** Goods with what they hold: `goods(E_ShopId.GiftShop, [{ id: 4011, name: '新人礼包', yuan: 6, gives: items(E_ResId.Diamond, 60) }])`. */
import { CDGiftBag, CDItemType, CDShopGoods } from '../../src/data/excel';
import type { Row } from '../../src/data/table';
import { E_GoodsBuyMethod, E_ResId, E_RewardType } from '../../src/shared/enums';
import { rows, type TableData } from '../../tools/tables/rows';
import { type Reward, rewardsAs } from './rewards';

/**
 * Any other column of CDShopGoods may be set here too; it is spread last into the row and so
 * replaces a derived value such as rank or originalPrice.
 */
export interface Goods extends Partial<Row<typeof CDShopGoods.columns>> {
  readonly id: number;
  readonly name: string;
  /** Comes as a gift bag with the number of the goods. */
  readonly gives?: readonly Reward[];
  /** The price; without any the goods are free. */
  readonly yuan?: number;
  /**
   * Counts only without a price; 0 is taken as not set, so yuan decides then.
   */
  readonly diamonds?: number;
  readonly price?: readonly [resource: number, amount: number];
}

/**
 * The place in the list gives the rank, so reordering moves goods. Goods with gives also get a
 * CDGiftBag row under the same id, whose quality follows yuan alone: 6 gives 3, 30 gives 4, 100
 * gives 5.
 */
export function goods(shopId: number, list: readonly Goods[]): TableData[] {
  return [
    rows(
      CDShopGoods,
      list.map(({ gives, yuan = 0, diamonds, price, ...row }, i) => {
        // With yuan 6 alone this is Cash and 6; with no price at all, Cash and 0.
        const [currency, amount] = price ?? (diamonds ? [E_ResId.Diamond, diamonds] : [E_GoodsBuyMethod.Cash, yuan]);
        // An amount of 60 with showRebate 80 shows 75 as the original price; 0 skips the division.
        const { showRebate = 0 } = row;
        return {
          shopId,
          rank: i + 1,
          nameBackstage: row.name,
          ...(gives && { itemType: E_RewardType.Gift, rewardItem: row.id, rewardNum: 1 }),
          currencyType: [currency],
          buyPrice: [amount],
          originalPrice: showRebate && Math.round((amount * 100) / showRebate),
          ...row,
        };
      }),
      {
        rewards: [['itemType', 'rewardItem', 'rewardNum']],
        refers: { beforeGoods: CDShopGoods, currencyType: CDItemType },
        parallel: [['currencyType', 'buyPrice']],
      },
    ),
    rows(
      CDGiftBag,
      list.flatMap(({ id, name, gives, yuan = 0 }) =>
        gives
          ? {
              id,
              giftName: name,
              giftQuality: yuan < 30 ? 3 : yuan < 100 ? 4 : 5,
              ...rewardsAs('itemType', 'rewardItem', 'rewardNum', gives),
            }
          : [],
      ),
      { rewards: [['itemType', 'rewardItem', 'rewardNum']] },
    ),
  ];
}
