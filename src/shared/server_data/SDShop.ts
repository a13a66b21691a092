/** What a player has bought, and what is left of it. */
import { CDShopGoods } from '../../data/excel';
import type { Player } from '../../data/struct';

export class SDShop {
  static hasBuyGoods({ shopMgr }: Player, goodsId: number): boolean {
    return (shopMgr.getGoods(goodsId)?.buyTime ?? 0) > 0;
  }

  static getGoodsStock({ shopMgr }: Player, goodsId: number): number {
    return Math.max((CDShopGoods.getData(goodsId)?.stock ?? 0) - (shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0), 0);
  }
}
