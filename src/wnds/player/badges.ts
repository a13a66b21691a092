// Badges of the player's weapons, talents and clothes.
import { CDPlayerWeapon, CDTalentSkill, CDWeaponTask } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_ActivityId, E_GameFeature, E_ResId, E_WeaponUnlockType, E_RedPointType as K } from '../../shared/enums';
import { CETalentLevel, CETalentSkill } from '../../shared/excel_extend/talent';
import { CEWeaponLevel, CEWeaponResonance, CEWeaponTopped } from '../../shared/excel_extend/weapon';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDTask } from '../../shared/server_data/SDTask';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, affordable, hasNewLook, isUntaken, oneOrAny } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

/** A weapon, or the one in use. */
const weapon =
  (test: (player: Player, weaponId: number) => boolean) =>
  (player: Player, weaponId: number | null): boolean =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.WeaponFeature) && test(player, weaponId || player.weaponMgr.useWeaponId);

function canBreakThrough(player: Player): boolean {
  const skill = CDTalentSkill.getData(CETalentSkill.getLockTalentSkillList(player)[0]);
  if (!skill) return false;
  const { level } = player.talentMgr;
  const levels = CETalentLevel.talentLevel.get(CETalentLevel.talentIdArr[0]);
  const step = levels?.get(level + 1) ?? levels?.getValues().at(-1);
  const cost = level >= skill.level ? skill.itemNum[0] : step?.expendNum;
  return cost !== undefined && player.getRes(E_ResId.BreakthroughKey) >= cost;
}

addRedPointRules({
  [K.weaponCanUpgrade]: weapon((player, weaponId) => {
    const had = player.weaponMgr.getWeapon(weaponId);
    const next = had && CEWeaponLevel.weaponLevel.get(weaponId)?.get(had.level + 1);
    return weaponId === player.weaponMgr.useWeaponId && !!next && affordable(player, next.expendId, next.expendNum);
  }),
  [K.weaponCanStrengthen]: weapon((player, weaponId) => {
    const had = player.weaponMgr.getWeapon(weaponId);
    const next = had && CEWeaponTopped.getNextLevelConfig(weaponId, had.topped, had.subTopped);
    return !!next && affordable(player, next.expendId, next.expendNum);
  }),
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
  const tasks = player.activityMgr.getActivity(Weapon_HJQB)?.getTaskValues() ?? [];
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
    if (row?.activeCondition !== E_WeaponUnlockType.AdUnlock || weaponMgr.getWeapon(weaponId)) return false;
    return weaponMgr.getAdUnlock(weaponId) >= row.param[0];
  },
);
