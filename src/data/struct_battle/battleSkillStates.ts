/** States of the battle skills that the player has picked, by family. Times are ms of world time. */
import type { CDBattleSkill } from '../excel';
import { battleRecord, layered, num, numMap, ref } from '../runtimeRecord';

/** Heroes earn free releases of their special skills. */
export class SBDBattleSkill20000 extends battleRecord('SBDBattleSkill20000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(), // of the highest normal level
  releaseTime: numMap<number>(), // releases since the last reward, by hero
  releaseAdd: numMap<number>(), // free ones that a hero holds
}) {}

// Skills that raise a number hold by how much, as the reached level has it.

export class SBDBattleSkill130000 extends battleRecord('SBDBattleSkill130000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  maxHp: layered,
}) {}
export class SBDBattleSkill140000 extends battleRecord('SBDBattleSkill140000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  moveSpeedRatio: layered,
}) {}
export class SBDBattleSkill150000 extends battleRecord('SBDBattleSkill150000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  attackSpeedRatio: layered,
}) {}
export class SBDBattleSkill160000 extends battleRecord('SBDBattleSkill160000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  attackPowerRatio: layered,
}) {}
export class SBDBattleSkill170000 extends battleRecord('SBDBattleSkill170000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  delHitRate: num,
}) {}
export class SBDBattleSkill180000 extends battleRecord('SBDBattleSkill180000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  addExpRate: num,
}) {}
export class SBDBattleSkill190000 extends battleRecord('SBDBattleSkill190000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  critRate: num,
}) {}
export class SBDBattleSkill200000 extends battleRecord('SBDBattleSkill200000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  critPowerRate: num,
}) {}
export class SBDBattleSkill210000 extends battleRecord('SBDBattleSkill210000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  attackSpeed: num,
}) {}

/** Heroes gain MP from time to time. */
export class SBDBattleSkill220000 extends battleRecord('SBDBattleSkill220000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  addDuration: num,
  addMp: num,
  lastAddTime: numMap<number>(), // by hero
}) {}
