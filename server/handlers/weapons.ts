// The player's weapons.
import { CDPlayerWeapon } from '../../src/data/excel';
import { Resonance } from '../../src/data/struct';
import { E_MsgCode, E_RewardType, E_TaskType, E_WeaponUnlockType } from '../../src/shared/enums';
import { CEWeaponLevel, CEWeaponTopped } from '../../src/shared/excel_extend/weapon';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { SDWeapon } from '../../src/shared/server_data/SDWeapon';
import { priceOfWeaponLevel, priceOfWeaponStar } from '../../src/shared/server_data/terms';
import { countDeed } from '../deeds';
import { noteReturned, pay } from '../goods';
import { serve } from '../serve';

serve('player/weapon/ResetWeapon', (player, { weaponId }) => {
  const weapon = player.weaponMgr.getWeapon(weaponId);
  if (!weapon) return E_MsgCode.DataNotFound;
  if (weapon.level <= 1) return E_MsgCode.ConditionNotMet;
  // The table holds the total for the current level, so it must be read before the level is set
  // back to 1.
  const refund = CEWeaponLevel.weaponLevelTotalRes.get(weaponId)?.get(weapon.level);
  for (const id of refund?.getKeys() ?? []) {
    const count = refund?.get(id) ?? 0;
    // putRes takes the new balance, not a difference: with 50 in hand and 30 refunded it writes
    // 80.
    player.putRes(id, SDRes.getResNum(player, id) + count);
    noteReturned(player, id, count);
  }
  weapon.level = 1;
  return E_MsgCode.Success;
});

serve('player/weapon/WeaponEvolve', (player, { weaponId }) => {
  const weapon = player.weaponMgr.getWeapon(weaponId);
  const next = weapon && CEWeaponTopped.getNextLevelConfig(weaponId, weapon.topped, weapon.subTopped);
  const code = pay(player, priceOfWeaponStar(player, weaponId));
  if (!next || code) return code;
  // The comparison needs the old value, so it stands before the assignments below. Going from
  // topped 1 to 2 counts as evolving; when only subTopped moves, it counts as forging.
  countDeed(player, next.topperd > weapon.topped ? E_TaskType.WeaponEvolveCount : E_TaskType.WeaponForgingCount);
  weapon.topped = next.topperd;
  weapon.subTopped = next.subTopperd;
  return E_MsgCode.Success;
});

/** Activates a resonance, or raises it. */
serve('player/weapon/WeaponResonance', (player, { resonanceTypeId: type }) => {
  if (!SDWeapon.canResonate(player, type)) return E_MsgCode.ConditionNotMet;
  const had = player.weaponMgr.getResonance(type);
  // Raising the level in place relies on getResonance handing out the stored object; only a first
  // resonance has to be put.
  if (had) had.level++;
  else player.weaponMgr.putResonance(type, Resonance.create({ id: type, level: 1 }));
  return E_MsgCode.Success;
});

serve('player/weapon/UseWeapon', (player, { weaponId }) => {
  if (!player.weaponMgr.getWeapon(weaponId)) return E_MsgCode.DataNotFound;
  player.weaponMgr.useWeaponId = weaponId;
  return E_MsgCode.Success;
});

serve('player/weapon/WeaponLevelUp', (player, { weaponId }) => {
  const weapon = player.weaponMgr.getWeapon(weaponId);
  // The code from pay doubles as the reply, and the level rises only when it is falsy.
  const code = pay(player, priceOfWeaponLevel(player, weaponId));
  if (weapon && !code) weapon.level++;
  return code;
});

serve('player/weapon/AdUnlockWeapon', (player, { weaponId }) => {
  const { weaponMgr } = player;
  const row = CDPlayerWeapon.getData(weaponId);
  // The checks go from the table to the player: a weapon of another unlock type is refused first,
  // then one already owned.
  if (row?.activeCondition !== E_WeaponUnlockType.AdUnlock) return E_MsgCode.ParamError;
  if (weaponMgr.getWeapon(weaponId)) return E_MsgCode.AlreadyDone;
  // With a param of 3, a count of 2 is refused and 3 is enough. The count itself is not changed
  // here.
  if (weaponMgr.getAdUnlock(weaponId) < row.param[0]) return E_MsgCode.ConditionNotMet;
  SDRes.addComRes(player, E_RewardType.Weapon, weaponId, 1);
  return E_MsgCode.Success;
});
