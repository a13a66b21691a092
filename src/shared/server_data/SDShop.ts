/** What a player has bought, and what is left of it. */
import { CDEveryDayGoods, CDGiftBag, CDRelicBasic, CDShopGoods } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_RewardType } from '../enums';
import { CEWeaponTopped } from '../excel_extend/weapon';
import { SDWeapon } from './SDWeapon';

/** Of what is good for something only once. */
const HAS: Partial<Record<number, (player: Player, id: number) => boolean>> = {
  [E_RewardType.UnlockCustomer]: ({ business }, id) => !!business.customerMgr.getTypeInfo(id),
  [E_RewardType.PlayerSkin]: ({ settingsMgt }, id) => settingsMgt.getPlayerSkinUnlock(id) > 0,
  [E_RewardType.MansionSkin]: ({ settingsMgt }, id) => settingsMgt.getMansionSkinUnlock(id) > 0,
  /** Pieces of a weapon that has its last star. Those of heroes raise others, too. */
  [E_RewardType.Res]({ weaponMgr }, id) {
    const weapon = weaponMgr.getWeapon(SDWeapon.getWeaponId(id));
    return !!weapon && !CEWeaponTopped.getNextLevelConfig(weapon.id, weapon.topped, weapon.subTopped);
  },
};

export class SDShop {
  /** `end`: of the season in which it counts. */
  static hasBuyGoods({ shopMgr }: Player, goodsId: number, end = 0): boolean {
    const { buyTime = 0 } = shopMgr.getGoods(goodsId) ?? {};
    return buyTime > 0 && (!end || buyTime < end);
  }

  /** Whether the player has what the goods are bought for, wherever it came from. */
  static isOwned(player: Player, goodsId: number): boolean {
    const { itemType = 0, rewardItem = 0 } = CDShopGoods.getData(goodsId) ?? {};
    const bag = itemType === E_RewardType.Gift ? CDGiftBag.getData(rewardItem) : { itemType: [itemType], rewardItem: [rewardItem] };
    return !!bag?.itemType.some((kind, i) => HAS[kind]?.(player, bag.rewardItem[i]));
  }

  static getGoodsStock({ shopMgr }: Player, goodsId: number): number {
    return Math.max((CDShopGoods.getData(goodsId)?.stock ?? 0) - (shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0), 0);
  }

  /** The sets of a day are paid for piece by piece or at once, never both ways. `countOf`: how much was sold on another day. */
  static isSoldOtherwise(
    { shopMgr }: Player,
    { id, buyPrice }: CDShopGoods,
    countOf = (goodsId: number): number => shopMgr.getGoods(goodsId)?.buyGoodsCount ?? 0,
  ): boolean {
    const isPaid = (goodsId: number): boolean => !!CDShopGoods.getData(goodsId)?.buyPrice[0] && countOf(goodsId) > 0;
    const sets = [
      ...CDEveryDayGoods.dataMap.getValues().map(({ goodsId, fastGoodsId }) => [goodsId, fastGoodsId] as const),
      ...CDRelicBasic.dataMap.getValues().map(({ everyDayGoodsId, everyDayGoodsPack }) => [everyDayGoodsId, everyDayGoodsPack] as const),
    ];
    return sets.some(([pieces, all]) => (id === all ? pieces.some(isPaid) : pieces.includes(id) && buyPrice[0] > 0 && isPaid(all)));
  }
}
