/** States of the battle skills that act by themselves, and of what they set free. Lengths are world units, times ms of world time. */
import type { CDBattleSkill } from '../excel';
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

/** Heals the player from time to time. */
export class SBDBattleSkill10000 extends battleRecord('SBDBattleSkill10000', {
  skillLevel: num,
  healingRate: num, // of the player's maximum HP
  releaseCD: num,
  unReleaseTime: num,
}) {}

/** A circle around the player. */
export class SBDBattleSkill80000 extends battleRecord('SBDBattleSkill80000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num, // between two hits of the same enemy
  powerRate: num,
  radius: layered,
  zone: ownedMap<SBDBattleSkill80000Zone, number>(), // by the actor that it follows
}) {}

export class SBDBattleSkill80000Zone extends battleRecord('SBDBattleSkill80000Zone', {
  belong: ref<SBDActor>(),
  hitMonster: numMap<number>(),
  zone: own(() => SBDWarnZone),
  nextCheckTime: num,
}) {}

/** Fire behind whoever walks. */
export class SBDBattleSkill90000 extends battleRecord('SBDBattleSkill90000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  powerRatio: num,
  duration: num,
  lastReleasePos: ownedMap<SBDWarnZone, number>(), // by actor
  fire: ownedMap<SBDBattleSkill90000Fire, number>(),
  hitMonster: numMap<number>(), // the whole trail hits an enemy once in a while
}) {}

export class SBDBattleSkill90000Fire extends battleRecord('SBDBattleSkill90000Fire', {
  belong: ref<SBDActor>(),
  belongId: num,
  power: num,
  zone: own(() => SBDWarnZone),
  nextCheckTime: num,
}) {}

/** A hammer that whirls about the field, later with bolts around it. */
export class SBDBattleSkill100000 extends battleRecord('SBDBattleSkill100000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  powerRate: num,
  bulletWidth: layered,
  bulletHeight: layered,
  speed: layered, // a step
  hitTargetTime: numMap<number>(),
  zone: own(() => SBDWarnZone), // as it is drawn, around its middle
  hitZone: own(() => SBDWarnZone), // the same from its end on
  dx: num, // where to, both 0 before its start
  dy: num,
  lightOpen: flag,
  lightCd: num,
  lightCount: num,
  lightPowerRate: num,
  smallDistance: num,
  smallTime: num,
  smallRadius: num,
  unReleaseLightTime: num,
  nextCheckTime: num,
  light: ownedMap<SBDBattleSkill100000Bullet, number>(),
}) {}

export class SBDBattleSkill100000Bullet extends battleRecord('SBDBattleSkill100000Bullet', {
  destroyTime: num,
  zone: own(() => SBDWarnZone),
  dx: num, // way of one step
  dy: num,
}) {}

/** Lighters that set the ground on fire. */
export class SBDBattleSkill110000 extends battleRecord('SBDBattleSkill110000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  releaseCD: num,
  unReleaseTime: num,
  powerRate: num,
  radius: num,
  lighterContinue: num,
  lighterCount: num,
  offsetAngle: num, // of all sectors, in degrees
  useAngle: numMap<number>(), // sectors that burn, by the time of the throw
  fly: ownedMap<SBDBattleSkill110000Fly, number>(),
  lighter: ownedMap<SBDBattleSkill110000Lighter, number>(),
}) {}

export class SBDBattleSkill110000Fly extends battleRecord('SBDBattleSkill110000Fly', {
  srcX: num,
  srcY: num,
  dstX: num,
  dstY: num,
  zone: own(() => SBDWarnZone),
  dRadian: num, // turn of one step
  distance: num,
  flyTime: num,
  maxFlyTime: num,
  updateFunc: ref<(fly: SBDBattleSkill110000Fly, args: unknown) => void>(), // of the view, after every move
  updateArgs: ref<unknown>(),
}) {}

export class SBDBattleSkill110000Lighter extends battleRecord('SBDBattleSkill110000Lighter', {
  zone: own(() => SBDWarnZone),
  nextCheckTime: num,
  hitMonster: numMap<number>(),
}) {}

/** A fan of arrows. */
export class SBDBattleSkill120000 extends battleRecord('SBDBattleSkill120000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  powerRate: num, // of the player's power
  flySpeed: num,
  distance: num,
  bulletCount: num,
  releaseCD: num,
  unReleaseTime: num,
}) {}

/** Normal attacks make their targets bleed. */
export class SBDBattleSkill230000 extends battleRecord('SBDBattleSkill230000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  buffRate: num,
  continueTime: num, // after an attacker's last hit
  hitDuration: num,
  powerRate: num,
  target: ownedMap<SBDBattleSkill230000Target, number>(),
}) {}

export class SBDBattleSkill230000Target extends battleRecord('SBDBattleSkill230000Target', {
  actor: ref<SBDActor>(),
  actorId: num,
  nextTime: num, // of the next loss
  hitPower: num, // power of the latest attacker, for when none of them is left
  sender: numMap<number>(), // last hit of each attacker
}) {}

/** Normal attacks freeze their targets. */
export class SBDBattleSkill240000 extends battleRecord('SBDBattleSkill240000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  buffRate: num,
  continueTime: num,
  target: numMap<number>(), // end of the frost, by actor
}) {}

/** Pots that pull enemies in and burst. */
export class SBDBattleSkill250000 extends battleRecord('SBDBattleSkill250000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  createDuration: num,
  createRadius: num, // greatest distance from the player
  potNum: num,
  potRadius: num,
  pullRadius: num,
  pullTime: num, // until it bursts
  powerRate: num,
  pullSpeed: num, // a step
  pullRange: num, // enemies stop at up to this distance from the middle
  smallFireCount: num,
  smallFireBoomRadius: num,
  smallFirePowerRate: num,
  smallFireMoveSpeed: num,
  lastCreateTime: num,
  pot: ownedMap<SBDBattleSkill250000Pot, number>(),
  boom: ownedMap<SBDWarnZone, number>(), // where small fires are about to burst
}) {}

export class SBDBattleSkill250000Pot extends battleRecord('SBDBattleSkill250000Pot', {
  createTime: num,
  potZone: own(() => SBDWarnZone),
  pullZone: own(() => SBDWarnZone),
  target: refMap<SBDActor, number>(), // whom it holds
  targetRange: numMap<number>(), // square of the distance at which each one stops
  nextCheckTime: num,
}) {}

/** Balls that bounce from enemy to enemy. */
export class SBDBattleSkill280000 extends battleRecord('SBDBattleSkill280000', {
  skillLevel: num,
  config: ref<CDBattleSkill>(),
  createDuration: num,
  createNum: num,
  catapultRadius: num, // how far off the next enemy may stand
  delSpeedRate: num,
  delSpeedTime: num,
  powerRate: num, // of the player's power
  bulletSpeed: num, // a step
  continueTime: num,
  sameTargetRate: num, // of the power, for an enemy that the ball has hit before
  lastCreateTime: num,
  bullet: ownedMap<SBDBattleSkill280000Bullet, number>(),
  delSpeedActor: numMap<number>(), // end of the slowness, by actor
}) {}

export class SBDBattleSkill280000Bullet extends battleRecord('SBDBattleSkill280000Bullet', {
  createTime: num,
  curTarget: ref<SBDActor>(),
  curId: num,
  srcPosX: num,
  srcPosY: num,
  dstPosX: num,
  dstPosY: num,
  flyDistance: num, // on the leg to this target
  pathDistance: num,
  ctrlPosR: num, // the leg's arc bends here: ground distance and height
  ctrlPosZ: num,
  ctrlRadian: num,
  zone: own(() => SBDWarnZone),
  target: numMap<number>(), // whom it has hit, by time
  updateFunc: ref<(bullet: SBDBattleSkill280000Bullet, args: unknown) => void>(), // of the view, after every move
  updateArgs: ref<unknown>(),
}) {}
