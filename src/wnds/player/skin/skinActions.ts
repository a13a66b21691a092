// What the player can do with a look at the moment.

import type { CDPlayerSkin } from '../../../data/excel';
import { CDShopGoods } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ResId, E_SkinGetWay } from '../../../shared/enums';
import { CEVipLevel, CEVipLevelPrivilege } from '../../../shared/excel_extend/vip';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';

/** Names of the nodes that stand for it; a VIP level may be too far off to be shown to the player. */
export type SkinAction = 'in_use' | 'btn_use' | 'btn_buy' | 'btn_vip' | 'btn_vip_later';
export const SKIN_ACTIONS: readonly SkinAction[] = ['in_use', 'btn_use', 'btn_buy', 'btn_vip', 'btn_vip_later'];

export function skinAction(player: Player, { id, getWay, windowParam, goodsId }: CDPlayerSkin): SkinAction | null {
  if (id === SDPlayer.getUsePlayerSkin(player)) return 'in_use';
  if (SDPlayer.isValidPlayerSkin(player, id)) return 'btn_use';
  if (getWay === E_SkinGetWay.Vip) {
    const level = CEVipLevel.getLevelByExp(player.getRes(E_ResId.VipExp))?.level ?? 0;
    return CEVipLevelPrivilege.getShowLevel(level).includes(windowParam) ? 'btn_vip' : 'btn_vip_later';
  }
  return CDShopGoods.getData(goodsId) ? 'btn_buy' : null;
}
