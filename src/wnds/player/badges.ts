// Badges of the player's weapons, talents and clothes.

import { CDPlayerWeapon, CDWeaponTask } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_ActivityId, E_GameFeature, E_WeaponUnlockType, E_RedPointType as K } from '../../shared/enums';
import { CEWeaponResonance } from '../../shared/excel_extend/weapon';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDTalent } from '../../shared/server_data/SDTalent';
import { SDTask } from '../../shared/server_data/SDTask';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { isOpenTo, priceOfWeaponLevel, priceOfWeaponStar } from '../../shared/server_data/terms';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, affordable, hasNewLook, isUntaken, oneOrAny } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

/** A weapon, or the one in use. */
const weapon =
  (test: (player: Player, weaponId: number) => boolean) =>
  (player: Player, weaponId: number | null): boolean =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.WeaponFeature) && test(player, weaponId ?? player.weaponMgr.useWeaponId);

/**
 * Both must exist: a next skill and a price for the next step. If either is missing there is no
 * badge, whatever the player owns. `itemId` and `itemNum` are handed on whole, as lists that
 * belong together.
 */
function canBreakThrough(player: Player): boolean {
  const cost = SDTalent.getNextSkill(player) && SDTalent.getCost(player);
  return !!cost && affordable(player, cost.itemId, cost.itemNum);
}

// Ties badge types to their tests; the windows name just the type. `weapon` puts the weapon in use
// in place of a null id and answers false while the feature is locked. Upgrading is reported for
// the weapon in use alone, so asking about another id gives false even if the price could be paid.
// Strengthening has no such limit.
addRedPointRules({
  [K.weaponCanUpgrade]: weapon(
    (player, weaponId) => weaponId === player.weaponMgr.useWeaponId && isOpenTo(player, priceOfWeaponLevel(player, weaponId)),
  ),
  [K.weaponCanStrengthen]: weapon((player, weaponId) => isOpenTo(player, priceOfWeaponStar(player, weaponId))),
  [K.weaponCanActivateResonance]: oneOrAny(() => CEWeaponResonance.weaponResonance.getKeys(), SDWeapon.canResonate),
  [K.BreakthroughKeyCanBreakthrough]: canBreakThrough,
  [K.PlayerSkinCanReplace]: hasNewLook(
    ({ settingsMgt }) => settingsMgt.playerSkinUnlock,
    seenMarks.playerSkins,
    SDPlayer.isValidPlayerSkin,
  ),
});

/** The weapon activity has a reward to give. */
export function isWeaponTaskCanReceive(player: Player): boolean {
  const { Weapon_HJQB } = E_ActivityId;
  // A player without this activity has an empty list here, and so no reward.
  const tasks = player.activityMgr.getActivity(Weapon_HJQB)?.getTaskValues() ?? [];
  // One task is enough. It must be untaken and its progress must reach the target: 5 of 5 counts,
  // 4 of 5 does not. A task without a row gets Infinity as its target and can't be reached.
  return tasks.some(
    (task) =>
      isUntaken(task) &&
      SDTask.getWeaponTaskProcess(player, Weapon_HJQB, task.taskId) >= (CDWeaponTask.getData(task.taskId)?.target ?? Infinity),
  );
}

/** So many advertisements were watched that the weapon can be taken. */
export const isAdUnlockWeaponCanGet = oneOrAny(
  () => CDPlayerWeapon.dataMap.getKeys(),
  ({ weaponMgr }, weaponId) => {
    const row = CDPlayerWeapon.getData(weaponId);
    // A weapon with another way of unlocking, or one the player already owns, is out before the
    // count is looked at.
    if (row?.activeCondition !== E_WeaponUnlockType.AdUnlock || weaponMgr.getWeapon(weaponId)) return false;
    // The first parameter of the row is the number needed, and reaching it exactly is enough.
    return weaponMgr.getAdUnlock(weaponId) >= row.param[0];
  },
);
