/** States of the player's weapons. Lengths are world units, times ms of world time. */
import { battleRecord, flag, num, numMap, own, ownedMap, refMap, slot, text } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

export class SBDWeaponSkillPoDao extends battleRecord('SBDWeaponSkillPoDao', {
  fightAngle: num, // opening of a swing, in degrees
  width: num, // of a blade: how far it reaches
  height: num,
  powerRate: num,
  killTime: num, // how long each swing sends a blade
  killZone: ownedMap<SBDWarnZone, number>(),
}) {}

/** The fists shoot. Their skill turns with each shot. */
export class SBDWeaponSkillHeiJingQuanBi extends battleRecord('SBDWeaponSkillHeiJingQuanBi', {
  bulletWidth: num,
  bulletHeight: num,
  bulletMoveSpeed: num,
  fireDuration: num, // from big shot to big shot
  fireAngle: num, // from each to the next, in degrees
  fireMaxCount: num,
  firePowerRate: num,
  fireMoveSpeed: num, // 0 for that of other shots
  unFireCount: num, // big shots still to come
  nextFireTime: num,
  nextFireAngle: num,
  healFightMaxCount: num, // shots that have hit, for each healing
  healRate: num,
  healFightCount: num,
}) {}

/** Bubbles that burst. */
export class SBDWeaponSkillPaoPaoQiang extends battleRecord('SBDWeaponSkillPaoPaoQiang', {
  bulletRadius: num, // side of a bubble's square
  boomRadius: num,
  boomPowerRate: num,
  bulletMoveSpeed: num,
  bigRate: num, // how much larger the big ones are
  bigRadius: num,
  bigPowerRate: num,
  bigBulletTurnCount: num,
  bigBulletDuration: num, // from turn to turn
  bigBulletEachCount: num,
  bigBulletAngle: num, // between two of a turn, in degrees
  unFireCount: num, // turns still to come
  nextFireTime: num,
  addMpFightMaxCount: num, // kills for each gift of MP
  addMpFightCount: num,
  addMpNum: num,
  zoneTime: num,
  zoneDuration: num, // between two hits of the same enemy
  zonePowerRate: num,
  smallCount: num,
  smallDistance: num,
  smallPowerRate: num,
  smallRadiusRate: num,
  showZone: ownedMap<SBDWarnZone, number>(), // bursts, as long as the views need them
  zone: ownedMap<SBDWarnZone, number>(), // what they leave behind
  nextZoneCheckTime: num,
  zoneTarget: numMap<number>(),
}) {}

/** Holes that hold enemies. */
export class SBDWeaponSkillHeiDongMoDaoShu extends battleRecord('SBDWeaponSkillHeiDongMoDaoShu', {
  holeCreateRadius: num,
  holeContinueTime: num,
  holeRadius: num,
  holeHitDuration: num,
  holePowerRate: num,
  pullSpeed: num, // a step
  bigHoleCreateRadius: num,
  bigHoleRadius: num,
  bigHoleCount: num,
  bigHoleContinueTime: num,
  bigHolePowerRate: num,
  activeSkillAddTime: num,
  rebornSuperTime: num,
  rebornCount: num, // still left
  rebornHpRate: num, // against other players
  rebornSuperEndTime: num, // 0 while the player can be hurt
  hole: ownedMap<SBDWeaponSkillHeiDongMoDaoShuHole, number>(),
  target: refMap<SBDWeaponSkillHeiDongMoDaoShuHole, number>(), // in this step: the hole that works each actor
}) {}

export class SBDWeaponSkillHeiDongMoDaoShuHole extends battleRecord('SBDWeaponSkillHeiDongMoDaoShuHole', {
  isBig: flag,
  endTime: num,
  holdKey: text, // keeps those from moving whom it has caught
  zone: own(() => SBDWarnZone),
  target: refMap<SBDActor, number>(), // whom it has caught
  hitTime: numMap<number>(),
}) {}

/** A sword that spins around the player. */
export class SBDWeaponSkillBingShuangZhiJian extends battleRecord('SBDWeaponSkillBingShuangZhiJian', {
  continueTime: num,
  oneTime: num, // of one turn, and from volley to volley
  radius: num, // side of the blade's square
  powerRate: num,
  hitCd: num,
  bigContinueTime: num,
  bigRadius: num,
  bigPowerRate: num,
  bulletCount: num,
  bulletPowerRate: num,
  bulletMoveSpeed: num,
  bulletBoomRadius: num,
  bulletBoomPowerRate: num,
  iceTime: num, // 0: the bullets don't burst
  zone: slot<SBDWarnZone>(), // the sword, if there is one
  isBig: flag,
  nextFireTime: num,
  target: numMap<number>(), // last hit of this sword, by enemy
}) {}

/** Notes all around, and waves. */
export class SBDWeaponSkillMoYinQin extends battleRecord('SBDWeaponSkillMoYinQin', {
  bulletCount: num,
  bulletPowerRate: num,
  bulletMoveSpeed: num,
  waveSpeed: num, // growth in the first step
  waveMaxRadius: num, // farther out a wave hits nobody
  wavePowerRate: num,
  waveWidth: num,
  releaseWaveMaxCount: num,
  sleepRate: num,
  sleepTime: num,
  forceSleepBulletCount: num, // attacks from one forced sleep to the next
  forceSleepRadius: num,
  forceSleepTime: num,
  releaseBulletCount: num,
  unReleaseWaveCount: num, // waves still to come
  waveCurrentSpeed: num,
  waveZone: slot<SBDWarnZone>(),
  waveTarget: numMap<number>(),
}) {}

// The battle skills that belong to the weapons. Three of them repeat each attack: `add…` says how often and after how many ms.

export class SBDBattleSkill1100000 extends battleRecord('SBDBattleSkill1100000', {
  skillLevel: num,
  extendRate: num, // of the bullets' area
  addBulletCount: num,
  addBulletDuration: num,
  lastBulletTime: num,
  releaseBulletCount: num,
}) {}
export class SBDBattleSkill1200000 extends battleRecord('SBDBattleSkill1200000', {
  skillLevel: num,
  powerRate: num,
  extendRate: num,
  sideCount: num, // bubbles beside each one
  sideAngle: num, // between them, in degrees
  addBulletCount: num,
  addBulletDuration: num,
  lastBulletTime: num,
  releaseBulletCount: num,
  firstAngle: num, // of the last attack
}) {}
export class SBDBattleSkill1300000 extends battleRecord('SBDBattleSkill1300000', {
  skillLevel: num,
  powerRate: num,
  addBulletCount: num,
  addBulletDuration: num,
  lastBulletTime: num,
  releaseBulletCount: num,
}) {}
export class SBDBattleSkill1400000 extends battleRecord('SBDBattleSkill1400000', {
  skillLevel: num,
  radiusRate: num, // of the common sword
  time: num, // by which swords last longer
  powerRate: num,
}) {}
export class SBDBattleSkill1500000 extends battleRecord('SBDBattleSkill1500000', {
  skillLevel: num,
  powerRate: num,
  bulletCount: num,
  attackNum: num, // further enemies for each note
}) {}
