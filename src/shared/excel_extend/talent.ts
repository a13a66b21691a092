/** Views of the player's talents. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { CDTalentLevel, CDTalentSkill } from '../../data/excel';
import { E_PlayerPropertyId } from '../enums';
import { extension, rowBy } from './grouping';
import { totalsBy } from './levels';

export class CETalentLevel extends extension({
  talentLevel: rowBy(CDTalentLevel, ['propertyType', 'level'], {
    duplicate: (row) => `talent Level config duplicate. id = ${row.propertyType}, level = ${row.level}`,
  }),
  /** Talent → level → the talent's property → what all levels so far add. */
  addAttrNumMap: totalsBy(CDTalentLevel, ['propertyType', 'level'], 'propertyType', 'propertyNum'),
}) {
  /** The talents in the order in which they are shown. */
  static readonly talentIdArr: readonly number[] = [
    E_PlayerPropertyId.Attack,
    E_PlayerPropertyId.Health,
    E_PlayerPropertyId.CriticalDamage,
    E_PlayerPropertyId.DamageReductionValue,
    E_PlayerPropertyId.CriticalHitValue,
  ];
}

export class CETalentSkill extends extension({
  /** Kind → level → step that gives it. */
  talentSkill: rowBy(CDTalentSkill, ['smallType', 'skillLevel']),
}) {
  /** The steps that are still to be activated, next one first. */
  static getLockTalentSkillList(player: { readonly talentMgr: { readonly activeProcessId: number } }): number[] {
    const steps = CDTalentSkill.dataMap.getKeys();
    return steps.slice(BinarySearch.getInsertIndexNumberString(steps, player.talentMgr.activeProcessId + 1));
  }
}
