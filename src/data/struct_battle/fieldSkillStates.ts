/** States of the battle skills that strike enemies in the field. Lengths are world units, times ms of world time. */
import type { CDBattleSkill } from '../excel';
import { battleRecord, flag, list, num, numMap, own, ownedList, ownedMap, ref, refMap } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

/** Boxing gloves. */
export class SBDBattleSkill30000 extends battleRecord('SBDBattleSkill30000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  powerRate: num,
  count: num,
  speed: num,
  distance: num,
  canBoom: flag, // at the end of the flight
  boomWidth: num,
  boomHeight: num,
}) {}

/** Weights that fall from the sky. */
export class SBDBattleSkill40000 extends battleRecord('SBDBattleSkill40000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  powerRate: num,
  bulletCount: num,
  bulletWidth: num,
  bulletHeight: num,
  bullet: ownedMap<SBDBattleSkill40000Bullet, number>(),
}) {}

export class SBDBattleSkill40000Bullet extends battleRecord('SBDBattleSkill40000Bullet', {
  zone: own(() => SBDWarnZone), // where it lands
  maxFlyTime: num,
}) {}

/** Rays of ice. */
export class SBDBattleSkill50000 extends battleRecord('SBDBattleSkill50000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  powerRate: num,
  count: num,
  speed: num,
  iceTime: num,
}) {}

/** Crossed slashes. */
export class SBDBattleSkill60000 extends battleRecord('SBDBattleSkill60000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  powerRate: num,
  bulletWidth: num,
  bulletHeight: num,
  circleRadius: num, // of the burst in the middle, 0 for none
  bullet: ownedMap<SBDBattleSkill60000XInfo, number>(),
}) {}

/** One cross: its burst, if it has one, then its two slashes. */
export class SBDBattleSkill60000XInfo extends battleRecord('SBDBattleSkill60000XInfo', {
  belong: ref<SBDActor>(), // whose nearest enemy it strikes
  createTime: num,
  bullet: ownedList<SBDBattleSkill60000Bullet>(),
}) {}

export class SBDBattleSkill60000Bullet extends battleRecord('SBDBattleSkill60000Bullet', {
  zone: own(() => SBDWarnZone),
  done: flag, // it has struck
}) {}

/** Lightning from enemy to enemy. */
export class SBDBattleSkill70000 extends battleRecord('SBDBattleSkill70000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  fireCount: num,
  powerRatio: num,
  maxLinkCount: num,
  bullet: ownedMap<SBDBattleSkill70000Bullet, number>(),
}) {}

export class SBDBattleSkill70000Bullet extends battleRecord('SBDBattleSkill70000Bullet', {
  linkPos: ownedMap<SBDWarnZone, number>(), // from the player on; they stay with the linked actors
  link: list<SBDActor>(),
  linkId: list<number>(),
  nextLinkTime: num,
  endTime: num, // 0 while it still grows
  showNode: refMap<unknown, number>(), // the view's, by segment
}) {}

/** Blades that circle the player. */
export class SBDBattleSkill260000 extends battleRecord('SBDBattleSkill260000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  createDuration: num,
  createRadius: num,
  createNum: num,
  bulletRadius: num,
  bulletContinueTime: num,
  bulletRadianSpeed: num, // a step
  powerRate: num,
  zoneRadianSpeed: num,
  lastCreateTime: num,
  info: ownedMap<SBDBattleSkill260000Info, number>(), // by the actor; only those with blades
}) {}

export class SBDBattleSkill260000Info extends battleRecord('SBDBattleSkill260000Info', {
  belong: ref<SBDActor>(),
  bullet: ownedMap<SBDBattleSkill260000Bullet, number>(),
}) {}

export class SBDBattleSkill260000Bullet extends battleRecord('SBDBattleSkill260000Bullet', {
  createTime: num,
  radian: num, // around the actor
  clockwise: flag,
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

/** Laser lines between points that the player leaves behind. */
export class SBDBattleSkill270000 extends battleRecord('SBDBattleSkill270000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  createDuration: num, // from point to point
  createNum: num, // of points
  continueTime: num, // of the whole once it is complete
  hitDuration: num,
  powerRate: num,
  width: num,
  info: ownedMap<SBDBattleSkill270000Info, number>(),
}) {}

export class SBDBattleSkill270000Info extends battleRecord('SBDBattleSkill270000Info', {
  belong: ref<SBDActor>(),
  lastCreateTime: num,
  point: ownedMap<SBDWarnZone, number>(),
  target: numMap<number>(), // last hit, by enemy
  line: ownedMap<SBDBattleSkill270000Line, number>(), // from each point to the next one, from the last one to the actor
  complete: flag,
}) {}

export class SBDBattleSkill270000Line extends battleRecord('SBDBattleSkill270000Line', {
  zone: own(() => SBDWarnZone),
  nextCheckTime: num,
}) {}

/** A statue that throws stones when it is hit. */
export class SBDBattleSkill290000 extends battleRecord('SBDBattleSkill290000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  continueTime: num,
  stoneCount: num,
  stoneSpeed: num, // a step
  powerRate: num,
  stone: ownedMap<SBDBattleSkill290000Stone, number>(),
}) {}

export class SBDBattleSkill290000Statue extends battleRecord('SBDBattleSkill290000Statue', {
  createTime: num,
  lastCreateStoneTime: num,
}) {}

export class SBDBattleSkill290000Stone extends battleRecord('SBDBattleSkill290000Stone', {
  zone: own(() => SBDWarnZone),
  dx: num, // way of one step
  dy: num,
  power: num,
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

/** Bombs on legs beside the player and his heroes. */
export class SBDBattleSkill300000 extends battleRecord('SBDBattleSkill300000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  createDuration: num, // from batch to batch
  createNum: num, // waves in a batch
  powerRate: num,
  boomRadius: num,
  interval: num, // from wave to wave
  lastCreateTime: num,
  reach6: flag, // the views mark such bombs
  unCreateNum: num,
  lastIntervalTime: num,
}) {}
