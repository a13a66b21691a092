// Badges of free gifts.
import { E_ShopId, E_ShopSubType, E_RedPointType as K } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { SDShop } from '../../../shared/server_data/SDShop';
import { addRedPointRules, isFreeThere } from '../../utils/red_point/rules';

addRedPointRules({
  [K.PermanentLimitGiftFree](player) {
    const { GiftLimitShop } = E_ShopId;
    const { PermanentLimitGift } = E_ShopSubType;
    if (CEShopGoods.isLimitGiftAllSoldOut(player, GiftLimitShop, PermanentLimitGift)) return false;
    return CEShopGoods.getLimitGiftShop(player, GiftLimitShop, PermanentLimitGift, true).some((goods) => isFreeThere(player, goods.id));
  },
  /** A list that holds nothing but the free gift is not worth a badge. */
  [K.CanReceiveFreeGift]: (player, goodsId) =>
    SDShop.getGoodsStock(player, goodsId) > 0 && CEShopGoods.getGiftShopList(player, E_ShopId.GiftShop).some(({ id }) => id !== goodsId),
});
