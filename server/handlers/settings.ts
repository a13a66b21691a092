// How the player appears to others, and codes that bring gifts.
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDHeardUnlock, CDPlayerSkin } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_AvatarUnlockType, E_MsgCode, E_ResId, E_ServerActivityType, E_SkinGetWay } from '../../src/shared/enums';
import { CERandName } from '../../src/shared/excel_extend/common';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { grantItems, spend } from '../goods';
import type { LocalServer } from '../LocalServer';
import { everybody } from '../others';
import { runSeasons } from '../seasons';
import { serve } from '../serve';

/**
 * Requests that change the player's name, avatar, frame, title or skins are checked here before
 * they are written to his info, so a refused one leaves the old look in place. Names also cost
 * diamonds and must not be in use. Gift codes leave a mark in the role's storage. Avatars and
 * association skins are unlocked by going through the config tables and storing the time, and the
 * avatar request later reads that time as permission.
 */
const NAME_LENGTH = 12;
const NAME_TRIES = 100;
/**
 * It is both the avatar that needs no unlocking and the one entry given to the skin sales, so a
 * change affects both.
 */
const FIRST = 1;
const SALE_DAYS = 6;

/** Once for each player. */
const GIFT_CODES: Readonly<Record<string, readonly (readonly [item: E_ResId, count: number])[]>> = {
  WUGUAN666: [
    [E_ResId.Diamond, 500],
    [E_ResId.DrawCoupon, 10],
  ],
  HELLO: [[E_ResId.Coin, 5000]],
};

/**
 * Names are compared exactly, so "Ann" and "ann" are two different names.
 */
const isNameUsed = (server: LocalServer, name: string): boolean => everybody(server).some(({ playerInfo }) => playerInfo.nickname === name);

/** For one that somebody has chosen, without the blanks around it. */
export function refusalOfName(server: LocalServer, name: string): E_MsgCode {
  // Twelve is still allowed, thirteen is not. `length` counts UTF-16 units, so an emoji usually
  // takes two or more.
  if (!name || name.length > NAME_LENGTH) return E_MsgCode.NameInvalid;
  return isNameUsed(server, name) ? E_MsgCode.NameUsed : E_MsgCode.Success;
}

/** For a player who has not chosen a name. */
export function freeName(server: LocalServer): string {
  // The limit ends the search even if the generator gives nothing but used names. After that the
  // number of roles makes the name: with 7 of them it is 馆长8.
  for (let tries = 0; tries < NAME_TRIES; tries++) {
    const name = CERandName.randomNickName();
    if (!isNameUsed(server, name)) return name;
  }
  return `馆长${server.roles.all.length + 1}`;
}

serve('settings/UpdateNickName', (player, request, { server }) => {
  const { playerInfo } = player;
  const name = request.name.trim();
  // The name is judged before anything is spent, so an invalid or used one costs no diamonds. A
  // failed payment in turn leaves the name as it was.
  const code = refusalOfName(server, name) || spend(player, [E_ResId.Diamond], [SDPlayer.modifyNamePrice(player)]);
  if (code) return code;
  assign(playerInfo, { nickname: name, setNameCount: playerInfo.setNameCount + 1, lastSetNameTime: ITimer.getServerTime() });
  return E_MsgCode.Success;
});

serve('settings/UpdateAvatar', (player, { avatarId }) => {
  // An unlocked avatar has the time of its unlocking here, which is above 0.
  if (avatarId !== FIRST && player.settingsMgt.getAvatarUnlock(avatarId) <= 0) return E_MsgCode.ConditionNotMet;
  player.playerInfo.headIcon = avatarId;
  return E_MsgCode.Success;
});

serve('settings/UpdateAvatarFrame', (player, { avatarFrameId }) => {
  if (!SDPlayer.isValidAvatarFrame(player, avatarFrameId)) return E_MsgCode.ConditionNotMet;
  player.playerInfo.avatarFrame = avatarFrameId;
  return E_MsgCode.Success;
});

serve('settings/UpdateTitle', (player, { titleId }) => {
  if (!SDPlayer.isValidTitle(player, titleId)) return E_MsgCode.ConditionNotMet;
  player.playerInfo.title = titleId;
  return E_MsgCode.Success;
});

serve('settings/UseGiftCode', (player, request, { role }) => {
  // Codes are mostly pasted, with the blanks around them.
  const code = request.code.trim().toUpperCase();
  const gift = GIFT_CODES[code];
  // Without a role there is no storage to keep the mark in, so the code is refused as well.
  if (!gift || !role) return E_MsgCode.GiftCodeInvalid;
  // The key is built from the trimmed upper-case code, so " hello " and "HELLO" share one mark and
  // cannot both be used.
  const key = `gift_code_${code}`;
  if (role.storage[key]) return E_MsgCode.AlreadyReceived;
  role.storage[key] = '1';
  // The pairs are split into parallel lists: WUGUAN666 gives the items Diamond and DrawCoupon with
  // the counts 500 and 10.
  return grantItems(
    player,
    gift.map(([item]) => item),
    gift.map(([, count]) => count),
  );
});

/**
 * A type without an entry here unlocks nothing, since the optional call in `unlockAvatars` then
 * gives undefined.
 */
const OWNED: Partial<Record<E_AvatarUnlockType, (player: Player, id: number) => boolean>> = {
  [E_AvatarUnlockType.HeroUnlock]: ({ heroMgr }, id) => !!heroMgr.getHero(id),
  [E_AvatarUnlockType.CustomerUnlock]: ({ business }, id) => !!business.customerMgr.getTypeInfo(id),
  [E_AvatarUnlockType.PlayerSkinUnlock]: ({ settingsMgt }, id) => settingsMgt.getPlayerSkinUnlock(id) > 0,
};

/** The looks that come with a level of the association. */
function unlockSkins({ settingsMgt, vipMgr }: Player): void {
  // For these rows `windowParam` is the level needed: 3 opens the skin at level 3 and above. Skins
  // he already has are passed over, so their first time stays.
  for (const { id, getWay, windowParam } of CDPlayerSkin.dataMap.getValues())
    if (getWay === E_SkinGetWay.Vip && vipMgr.vipLevel >= windowParam && !settingsMgt.getPlayerSkinUnlock(id))
      settingsMgt.putPlayerSkinUnlock(id, ITimer.getServerTime());
}

/** Whoever and whatever the player has can be his avatar; looks come first. */
export function unlockAvatars(player: Player): void {
  const { settingsMgt } = player;
  // Skins have to come first, because avatars of the type PlayerSkinUnlock look for them. The
  // other way round, such an avatar would have to wait for the next call.
  unlockSkins(player);
  for (const { id, needType, unlockParam } of CDHeardUnlock.dataMap.getValues())
    if (!settingsMgt.getAvatarUnlock(id) && OWNED[needType as E_AvatarUnlockType]?.(player, unlockParam))
      settingsMgt.putAvatarUnlock(id, ITimer.getServerTime());
}

for (const sale of [E_ServerActivityType.PlayerSkin, E_ServerActivityType.MansionSkin]) runSeasons(sale, SALE_DAYS, () => [FIRST]);

serve('settings/UseMansionSkin', (player, { skinId }) => {
  if (!SDPlayer.isValidMansionSkin(player, skinId)) return E_MsgCode.ConditionNotMet;
  player.playerInfo.mansionSkin = skinId;
  return E_MsgCode.Success;
});

serve('settings/UsePlayerSkin', (player, { skinId }) => {
  if (!SDPlayer.isValidPlayerSkin(player, skinId)) return E_MsgCode.ConditionNotMet;
  player.playerInfo.playerSkin = skinId;
  return E_MsgCode.Success;
});
