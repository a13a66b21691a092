// Signing in, the player himself and his weapons.
import { flag, json, optional, secret, text, uint } from '../../../api/net/kinds';
import { call, claim, PlayerSummary } from './common';

export const player = {
  'player/LoginGame': call(
    {
      token: secret(text),
      serverId: text,
      inviterPlayerId: optional(text),
      nickName: optional(text),
      /** From a game that has only lost its line: for so many ms of that login it stood still in the background. */
      slept: optional(uint),
    },
    { player: json, isNew: optional(flag), knowsDeeds: optional(flag) },
  ),
  'player/GetPlayer': call({}, { player: json }),
  'player/GetPlayerInfo': call({ playerId: text }, { player: PlayerSummary }),
  'player/ScheduledUpdate': call({}, {}),
  'player/talent/TalentLevelUp': call({}, {}),
  'player/weapon/UseWeapon': call({ weaponId: uint }, {}),
  'player/weapon/WeaponLevelUp': call({ weaponId: uint }, {}),
  'player/weapon/AdUnlockWeapon': call({ weaponId: uint }, {}),
  'player/weapon/ResetWeapon': call({ weaponId: uint }, {}),
  'player/weapon/WeaponEvolve': call({ weaponId: uint }, {}),
  'player/weapon/WeaponResonance': call({ resonanceTypeId: uint }, {}),

  'settings/UpdateNickName': call({ name: text }, {}),
  'settings/UpdateAvatar': call({ avatarId: uint }, {}),
  'settings/UpdateAvatarFrame': call({ avatarFrameId: uint }, {}),
  'settings/UpdateTitle': call({ titleId: uint }, {}),
  'settings/UseMansionSkin': call({ skinId: uint }, {}),
  'settings/UsePlayerSkin': call({ skinId: uint }, {}),
  'settings/UseGiftCode': claim({ code: text }),
};
