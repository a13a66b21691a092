/** Skills picked during a battle, by the family that they belong to. */
import type { CDBattleSkill, CDHeroBase } from '../excel';
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, list, num, numMap, ownedMap, ref, refMap } from '../runtimeRecord';

export class SBDBattleSkill extends battleRecord('SBDBattleSkill', {
  level: numMap<number>(),
  time: numMap<number>(), // above 0: this row was taken
  selectOrder: numMap<number>(), // family by number of the pick
  selectTime: numMap<number>(),
  skill: ownedMap<SBDBase, number>(), // state of the family
  activeCount: num,
  passiveCount: num,
  turnIndex: num, // offers made so far
  turn: numMap<number>(),
  nativeSkillNeed: numMap<number>(), // offer from which on a row becomes more likely
  existSelectHero: refMap<boolean, number>(), // heroes that were offered
  waitToSelectSkill: list<number>(), // E_BattleSkillSelType of the picks still owed
}) {}

/** One card of a pick: a skill, a hero or, with neither, something to eat. */
export class SBDBattleSelectSkill extends battleRecord('SBDBattleSelectSkill', {
  skill: ref<CDBattleSkill>(),
  hero: ref<CDHeroBase>(),
  chickenLeg: flag,
}) {}

/** A skill that the player has; nothing keeps any at present. */
export class SBDPlayerSkill extends battleRecord('SBDPlayerSkill', { skillConfig: ref<CDBattleSkill>() }) {}
