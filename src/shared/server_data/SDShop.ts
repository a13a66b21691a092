/** What a player has bought, and what is left of it. */
import { CDEveryDayGoods, CDRelicBasic, CDShopGoods } from '../../data/excel';
import type { Player } from '../../data/struct';

export class SDShop {
  static hasBuyGoods({ shopMgr }: Player, goodsId: number): boolean {
    return (shopMgr.getGoods(goodsId)?.buyTime ?? 0) > 0;
  }

  static getGoodsStock({ shopMgr }: Player, goodsId: number): number {
    return Math.max((CDShopGoods.getData(goodsId)?.stock ?? 0) - (shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0), 0);
  }

  /** The sets of a day are paid for piece by piece or at once, never both ways. */
  static isSoldOtherwise({ shopMgr }: Player, { id, buyPrice }: CDShopGoods): boolean {
    const isPaid = (goodsId: number): boolean => !!CDShopGoods.getData(goodsId)?.buyPrice[0] && !!shopMgr.getGoods(goodsId)?.buyGoodsCount;
    const sets = [
      ...CDEveryDayGoods.dataMap.getValues().map(({ goodsId, fastGoodsId }) => [goodsId, fastGoodsId] as const),
      ...CDRelicBasic.dataMap.getValues().map(({ everyDayGoodsId, everyDayGoodsPack }) => [everyDayGoodsId, everyDayGoodsPack] as const),
    ];
    return sets.some(([pieces, all]) => (id === all ? pieces.some(isPaid) : pieces.includes(id) && buyPrice[0] > 0 && isPaid(all)));
  }
}
