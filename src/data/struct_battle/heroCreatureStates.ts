/** States of the heroes' special skills: of those who call creatures or machines, and of these. See heroSkillStates.ts. */

import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { SBDActor, SummonedActor } from './actor';
import { type SBDBezierMove, SBDWarnZone } from './zone';

/** Rabbits. */
export class SBDChangE extends battleRecord('SBDChangE', {
  releaseTime: num,
  maxHpRate: layered,
  powerRate: layered,
  eachTimeNum: num,
  deadBoom: flag, // they explode when they die
  boomRadius: layered,
  boomPowerRate: layered,
}) {}

export class SBDGeDouTu extends battleRecord('SBDGeDouTu', {
  canBoom: flag,
  deadTime: num, // when it began to die
  boomZone: slot<SBDWarnZone>(), // of the explosion to come
}) {}

/** Mermaids. Big ones call small ones for what all of them kill. */
export class SBDBoSaiDong extends battleRecord('SBDBoSaiDong', {
  releaseTime: num,
  mermaidCount: num, // at the same time
  maxHpRate: layered,
  powerRate: layered,
  countAddAttackSpeed: layered, // for each mermaid
  smallOnceNum: layered,
  smallCreateAttackCount: layered, // kills for so many small ones
  smallAttributeRate: layered, // their strength, of that of a big one
  noCallKillEnemyCount: num,
}) {}

export class SBDMeiRenYu extends battleRecord('SBDMeiRenYu', {
  bigOne: ref<SBDActor>(), // who called a small one
  bigId: num,
  killCount: num, // of a big one and those that it called
}) {}

/** Soldiers who strengthen their side with their coming and their death. */
export class SBDHuaMuLan extends battleRecord('SBDHuaMuLan', {
  releaseTime: num,
  soliderCount: num,
  soliderHpRate: num,
  soliderPowerRate: num,
  addSummonedPowerCount: num, // soldiers for one bonus
  addSummonedPowerRate: num,
  addSummonedPowerDuration: num,
  countAddPowerRate: numMap<number>(), // bonuses by the time at which they end
  addPowerUpdate: ref<() => void>(),
  healFunc: ref<() => void>(),
  addMpFunc: ref<() => void>(),
  addPowerRate: num,
  unAddPowerSoliderCount: num, // soldiers that have not brought a bonus yet
}) {}

export class SBDHuaMuLanSummoned extends battleRecord('SBDHuaMuLanSummoned', { huaMuLan: ref<SBDActor>() }) {}

/** A reference to a soldier; nothing keeps any at present. */
export class SBDHuaMuLanSolider extends battleRecord('SBDHuaMuLanSolider', { soliderActor: ref<SBDActor>() }) {}

/** Soldiers who explode when they die. */
export class SBDLiuBei extends battleRecord('SBDLiuBei', {
  releaseTime: num,
  soldierCount: num,
  maxHpRate: num,
  powerRate: num,
  boomRadius: num,
  boomPowerRate: num,
  slowRate: num, // of the trail that they leave
  trailDuration: num,
  trail: ownedMap<SBDLiuBeiSlowDownZone, number>(),
  slowed: numMap<number>(), // until when, by enemy
}) {}

export class SBDLiuBeiSoldier extends battleRecord('SBDLiuBeiSoldier', {
  trailX: num, // where it last left something
  trailY: num,
  boomZone: slot<SBDWarnZone>(),
}) {}

export class SBDLiuBeiSlowDownZone extends battleRecord('SBDLiuBeiSlowDownZone', {
  belong: ref<SBDActor>(),
  createTime: num,
  zone: own(() => SBDWarnZone),
  nextCheckTime: num,
  slowDownTarget: refMap<SBDActor, number>(),
}) {}

/** Swordsmen who charge, and shadows of himself. */
export class SBDLiBai extends battleRecord('SBDLiBai', {
  releaseTime: num,
  soldierCount: num,
  soldierPowerRate: num,
  soliderSpeed: num,
  soliderWidth: num,
  soliderHeight: num,
  shadowCount: num,
  shadowCanAttack: num,
  shadowPowerRate: num,
  maxShadowCount: num,
  soldierCrit: flag,
  shadow: refMap<SummonedActor, number>(),
}) {}

/** Ghosts of himself; he fights as fast as they do. */
export class SBDAiDiSheng extends battleRecord('SBDAiDiSheng', {
  releaseTime: num,
  ghostDuration: num,
  ghostAttackCD: num,
  ghostCreateNum: num,
  normalAttackBulletCount: num,
  ghostAddCrit: num, // for his side while there is one
  lastGhostNum: num,
  ghost: refMap<SummonedActor, number>(),
  addCritTarget: refMap<SBDActor, number>(),
}) {}

export class SBDAiDiShengGhost extends battleRecord('SBDAiDiShengGhost', { createTime: num, ads: ref<SBDActor>() }) {}

/** Batteries that shoot by themselves. */
export class SBDDiaoChan extends battleRecord('SBDDiaoChan', {
  releaseTime: num,
  batteryCrateRadius: num, // how far from her they stand
  batteryCount: num,
  batteryFightRadius: num,
  bulletCount: num,
  powerRate: num,
  batteryDuration: num,
  batteryAttackCount: num, // shots in its life
  battery: refMap<SummonedActor, number>(),
}) {}

export class SBDDiaoChanBattery extends battleRecord('SBDDiaoChanBattery', {
  createTime: num,
  lastFireTime: num,
  diaoChan: ref<SBDActor>(),
}) {}

/** War machines around her, which at last fly at the enemies. */
export class SBDWuZeTian extends battleRecord('SBDWuZeTian', {
  releaseTime: num,
  machineCount: num,
  machineOffsetX: num, // from her
  attackRange: num,
  attackSpeed: num, // between two shots
  powerRate: num,
  lifeDuration: num,
  moveSpeed: num, // of the bullets
  addCritRate: num,
  boomRadius: num, // 0 without explosion
  boomRate: num,
  boomMoveSpeed: num,
  machine: ownedMap<SBDWuZeTianMachine, number>(),
}) {}

export class SBDWuZeTianMachine extends battleRecord('SBDWuZeTianMachine', {
  destroyTime: num,
  nextFireTime: num,
  posIndex: num, // one of four places
  flyHeight: num,
  dx: num,
  dy: num,
  zone: own(() => SBDWarnZone),
  flyToBoom: flag,
  boomZone: slot<SBDWarnZone>(),
  boomMove: slot<SBDBezierMove>(),
  posZ: num,
  show: ref<unknown>(), // its view
}) {}

/** A bomb on legs: goes off when somebody touches its owner, and when it dies. */
export class SBDZhaDanRen extends battleRecord('SBDZhaDanRen', {
  boomDone: flag,
  boomZone: slot<SBDWarnZone>(),
  mgr: ref<{ readonly boomRadius: number; readonly powerRate: number }>(), // the skill that made it
  nextCheckTime: num,
  belong: ref<SBDActor>(),
}) {}
