/** What a player has of resources and items, what time items are worth, and which shortage a refusal tells of. */
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { CDFreeSelect, CDGiftBag, CDHeroBase, CDItemType, type CDResourceNotEnough, CDShopGoods } from '../../data/excel';
import { CustomerType, Hero, HeroEquip, type Player, Weapon } from '../../data/struct';
import { E_ItemType, E_MsgCode, E_RewardType, E_UnRecruitCustomerType, type RewardKind } from '../enums';
import { CEResourceNotEnough } from '../excel_extend/economy';
import { CEShopGoods } from '../excel_extend/shop';
import { GoodsUtils, type ResolvedReward } from './GoodsUtils';
import { SDCustomer } from './SDCustomer';
import { SDHero } from './SDHero';
import { SDWeapon } from './SDWeapon';

export class SDRes {
  static getResNum(player: Player, resId: number): number {
    return player.getRes(resId);
  }

  /** Grants a reward at once. The server does this for players who are signed in, the client where it plays alone. */
  static addComRes(player: Player, kind: E_RewardType, id: number, count: number): void {
    GRANTS[kind]?.(player, id, count);
  }

  /** What one item is worth in the resource that its first parameter names, at the present speed of earning; not rounded. */
  static transTimeResToNumByItem(player: Player, itemId: number): number {
    const [resId, minutes = 0] = CDItemType.getData(itemId)?.param ?? [];
    return player.business.getEarnSpeed(resId) * minutes;
  }

  /** Replaces the items that are used at once by the resources that they bring. Other ids stay, whatever they are. */
  static transTimeResToNumAutoUse(player: Player, counts: HashMap<number, number>): void {
    const ids = counts.getKeys();
    for (let i = ids.length - 1; i >= 0; i--) {
      const item = CDItemType.getData(ids[i]);
      if (!isUsedAtOnce(item)) continue;
      const [resId] = item.param;
      const amount = counts.getValues()[i] * SDRes.transTimeResToNumByItem(player, item.id);
      counts.removeAtIndex(i);
      const left = ids.length;
      HashMap.addV(counts, resId, amount);
      // A resource that is new and stands before the item has moved the ids that are still to be seen.
      if (ids.length > left && resId < item.id) i++;
    }
  }

  static transRewardToMap(player: Player, kinds: readonly number[], ids: readonly number[], counts: readonly number[]): ResolvedReward {
    return GoodsUtils.resolving(kinds, ids, counts, player);
  }

  /** Kind, id and count of each entry, in the order in which they are shown. */
  static transRewardMapToList({ rewardType, rewardItem, rewardNum }: ResolvedReward): number[] {
    return rewardType.flatMap((kind, i) => [kind, rewardItem[i], rewardNum[i]]);
  }

  /** The resource or item that a refused request lacked; 0 for any other refusal. */
  static errCodeToResId(code: number): number {
    return code > E_MsgCode.ResNotEnough && code < E_MsgCode.PropertyNotEnough ? code - E_MsgCode.ResNotEnough : 0;
  }

  /** The player's property (`E_PlayerPropertyId`) that a refused request lacked; 0 for any other refusal. */
  static errCodeToPropertyId(code: number): number {
    return Math.max(code - E_MsgCode.PropertyNotEnough, 0);
  }

  /** The first offer for a resource that can still be bought. */
  static getCurrentResNotEnoughGoods(player: Player, resId: number): CDResourceNotEnough | null {
    const offers = CEResourceNotEnough.resNotEnoughGoods.get(resId)?.getValues() ?? [];
    return (
      offers.find(({ goodsId }) => {
        const goods = CDShopGoods.getData(goodsId);
        return goods && !CEShopGoods.isSoldOut(player, goods);
      }) ?? null
    );
  }
}

type Grant = (player: Player, id: number, count: number) => void;

const GRANTS: Partial<Record<E_RewardType, Grant>> = {
  [E_RewardType.Res](player, id, count) {
    const item = CDItemType.getData(id);
    if (!isUsedAtOnce(item)) HashMap.addV(player.res, id, count);
    else HashMap.addV(player.res, item.param[0], Math.floor(count * SDRes.transTimeResToNumByItem(player, id)));
  },
  /** Who is owned already comes as pieces; weapons alike. */
  [E_RewardType.Hero](player, id, count) {
    const { heroMgr } = player;
    const { startLevel = 1 } = CDHeroBase.getData(id) ?? {};
    const isNew = !heroMgr.getHero(id);
    if (isNew) heroMgr.putHero(id, Hero.create({ configId: id, level: 1, starLevel: startLevel }));
    const pieces = (isNew ? count - 1 : count) * SDHero.getHeroToPieceCount(startLevel);
    if (pieces) HashMap.addV(player.res, SDHero.getHeroPieceId(id), pieces);
  },
  [E_RewardType.Weapon](player, id, count) {
    const { weaponMgr } = player;
    const isNew = !weaponMgr.getWeapon(id);
    if (isNew) weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped: 1 }));
    const pieces = (isNew ? count - 1 : count) * SDWeapon.getDuplicatePieceCount(id);
    if (pieces) HashMap.addV(player.res, SDWeapon.getWeaponPieceId(id), pieces);
  },
  [E_RewardType.UnlockCustomer]({ business: { customerMgr } }, id) {
    if (!customerMgr.getTypeInfo(id)) customerMgr.putTypeInfo(id, CustomerType.create({ id }));
  },
  [E_RewardType.RecruitmentCustomer]: (player, id, count) => SDCustomer.addComing(player, E_UnRecruitCustomerType.DrawCard, id, count),
  [E_RewardType.Gift]: (player, id, count) => grantContents(player, CDGiftBag.getData(id), count),
  [E_RewardType.SelectGiftPackage]: (player, id, count) => grantContents(player, CDFreeSelect.getData(id), count),
  [E_RewardType.HeroEquipment]({ heroMgr: { heroEquipMgr } }, configId, count) {
    for (let left = count; left > 0; left--) {
      const id = (heroEquipMgr.getHeroEquipKeys().at(-1) ?? 0) + 1;
      heroEquipMgr.putHeroEquip(id, HeroEquip.create({ id, configId, level: 1, quenchLevel: 1 }));
    }
  },
  [E_RewardType.AvatarFrame]: ({ settingsMgt }, id) => void settingsMgt.putAvatarFrameUnlock(id, ITimer.getServerTime()),
  [E_RewardType.Title]: ({ settingsMgt }, id) => void settingsMgt.putTitleUnlock(id, ITimer.getServerTime()),
  [E_RewardType.PlayerSkin]: ({ settingsMgt }, id) => void settingsMgt.putPlayerSkinUnlock(id, ITimer.getServerTime()),
  [E_RewardType.MansionSkin]: ({ settingsMgt }, id) => void settingsMgt.putMansionSkinUnlock(id, ITimer.getServerTime()),
} satisfies Record<RewardKind, Grant>;

function grantContents(player: Player, bag: CDGiftBag | CDFreeSelect | null, count: number): void {
  for (const [i, kind] of (bag?.itemType ?? []).entries())
    SDRes.addComRes(player, kind, bag?.rewardItem[i] ?? 0, (bag?.rewardNum[i] ?? 0) * count);
}

function isUsedAtOnce(item: CDItemType | null): item is CDItemType {
  return !!item?.isAutoUse && item.type === E_ItemType.BIZOfflineReward;
}
