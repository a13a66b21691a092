/** States of the monsters' skills, by type. Lengths are world units, times ms of world time. */
import type { CDMonsterSkill } from '../excel';
import { battleRecord, flag, layered, list, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { BulletActor, SBDActor } from './actor';
import { SBDWarnZone } from './zone';

/** Bursts of speed. */
export class SBDMonsterSkill105 extends battleRecord('SBDMonsterSkill105', {
  inActive: flag,
  monsterActor: ref<SBDActor>(),
  moveSpeed: layered, // during a burst
  cd: layered, // between the starts of two bursts
  cdTime: num,
  maxActiveTime: layered,
  activeTime: num,
}) {}

/** A run straight across the screen. */
export class SBDMonsterSkill106 extends battleRecord('SBDMonsterSkill106', {
  inViewTime: num, // all in all
  notInViewTime: num, // since it was last in view
  dirToPlayer: flag, // it has its direction
}) {}

/** The swamp that a dead monster leaves. */
export class SBDMonsterSkill107 extends battleRecord('SBDMonsterSkill107', {
  zone: slot<SBDWarnZone>(),
  powerRate: layered,
  cd: layered, // between two hits on the same target
  cdTime: num,
  maxActiveTime: layered,
  activeTime: num,
  power: num, // of the monster
}) {}

/** The blast that follows a monster's death. */
export class SBDMonsterSkill119 extends battleRecord('SBDMonsterSkill119', {
  activeTime: num, // when it comes
  zone: own(() => SBDWarnZone),
  power: num,
}) {}

/** A charge that bounces off the edge of the arena. */
export class SBDMonsterSkill109 extends battleRecord('SBDMonsterSkill109', {
  maxHitCount: num, // contacts with the edge that end it
  speed: num,
  hitDuration: num, // between two hits of the same target
  powerRate: num,
  spread: num, // of a bounce, in degrees
  zone: slot<SBDWarnZone>(), // while it charges
  hitCount: num,
  hitTime: numMap<number>(),
  lastDirTime: num, // of the last bounce, 0 once it is back inside
}) {}

/** Cuts in front of the monster. */
export class SBDMonsterSkill110 extends battleRecord('SBDMonsterSkill110', {
  span: num, // in degrees
  radius: num,
  powerRate: num,
  cd: num, // from cut to cut
  maxHitCount: num,
  zone: slot<SBDWarnZone>(), // while it cuts
  hitCount: num,
  nextHitTime: num, // of the next announcement
  landTime: num, // of the announced cut, 0 without one
}) {}

/** Meteors on the player's place. */
export class SBDMonsterSkill111 extends battleRecord('SBDMonsterSkill111', {
  count: num,
  interval: num,
  radius: num,
  flyTime: num,
  stayTime: num,
  powerRate: num,
  unFireCount: num,
  nextFireTime: num,
  bullet: ownedMap<SBDMonsterSkill111Bullet, number>(),
}) {}

export class SBDMonsterSkill111Bullet extends battleRecord('SBDMonsterSkill111Bullet', {
  zone: own(() => SBDWarnZone),
  stopTime: num,
  height: num,
  flyTime: num,
  updateFunc: ref<(meteor: SBDMonsterSkill111Bullet, args: unknown) => void>(), // of the view, after every change of the height
  updateArgs: ref<unknown>(),
}) {}

/** Bullets that rebound. */
export class SBDMonsterSkill112 extends battleRecord('SBDMonsterSkill112', {
  count: num,
  spacing: num, // of the fan, in degrees
  speed: num,
  powerRate: num,
  maxRebound: num,
  lifeTime: num, // 0: until they have left
}) {}

export class SBDMonsterSkill112Bullet extends battleRecord('SBDMonsterSkill112Bullet', {
  actor: ref<BulletActor>(),
  actorId: num,
  rebound: num,
  maxRebound: num,
}) {}

/** Flasks whose contents burn. */
export class SBDMonsterSkill113 extends battleRecord('SBDMonsterSkill113', {
  createInterval: num,
  count: num,
  radius: num,
  duration: num, // of a pool
  powerRate: num,
  hitInterval: num,
  createCount: num, // still to come
  nextCreateTime: num,
  fly: ownedMap<SBDMonsterSkill113Fly, number>(),
  bullet: ownedMap<SBDMonsterSkill113Bullet, number>(),
  hitTarget: numMap<number>(), // last burn by any pool
}) {}

export class SBDMonsterSkill113Fly extends battleRecord('SBDMonsterSkill113Fly', {
  srcX: num,
  srcY: num,
  dstX: num,
  dstY: num,
  zone: own(() => SBDWarnZone),
  flyTime: num,
  updateFunc: ref<(flask: SBDMonsterSkill113Fly, args: unknown) => void>(),
  updateArgs: ref<unknown>(),
}) {}

export class SBDMonsterSkill113Bullet extends battleRecord('SBDMonsterSkill113Bullet', {
  zone: own(() => SBDWarnZone),
}) {}

/** Jumps onto the player. */
export class SBDMonsterSkill116 extends battleRecord('SBDMonsterSkill116', {
  warnRadius: num,
  standDuration: num, // before each jump
  lockDuration: num, // the circle follows the player for so long
  flyDuration: num,
  powerRate: num,
  jumpCount: num,
  jumpIndex: num, // jumps still to come
  jumpX: num,
  jumpY: num,
  zone: slot<SBDWarnZone>(), // where it will land
  phaseTime: num, // start of the pause, of the lock or of the jump
  isFlying: flag,
}) {}

/** Boomerangs. */
export class SBDMonsterSkill117 extends battleRecord('SBDMonsterSkill117', {
  count: num,
  radius: num,
  angle: num, // between two of them, in degrees
  powerRate: num,
  flyDistance: num,
  speed: num, // a step
  stayTime: num, // far out
  bullet: ownedMap<SBDMonsterSkill117Bullet, number>(),
}) {}

export class SBDMonsterSkill117Bullet extends battleRecord('SBDMonsterSkill117Bullet', {
  tx: num, // the far point
  ty: num,
  turnTime: num, // when it starts back, 0 on the way out
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

/** Calls other monsters. */
export class SBDMonsterSkill118 extends battleRecord('SBDMonsterSkill118', {
  createCount: num,
  createDuration: num,
  monsterId: num,
  hpRate: num,
  powerRate: num,
  inCreate: flag,
  createDone: num, // in this release
  lastCreateTime: num,
}) {}

/** Volleys of missiles. */
export class SBDMonsterSkill121 extends battleRecord('SBDMonsterSkill121', {
  count: num,
  angle: num, // between two missiles, in degrees
  fireCount: num, // further volleys
  fireDuration: num,
  boomRadius: num,
  powerRate: num,
  flyDistance: num,
  flySpeed: num,
  nextFireIndex: num, // volleys fired in this release
  nextFireTime: num,
}) {}

export class SBDMonsterSkill121Boom extends battleRecord('SBDMonsterSkill121Boom', {
  zone: own(() => SBDWarnZone),
  power: num,
  senderActorId: num,
  config: ref<CDMonsterSkill>(),
}) {}

/** Lines of thorns. */
export class SBDMonsterSkill122 extends battleRecord('SBDMonsterSkill122', {
  count: num,
  delay: num, // from the warning on
  width: num,
  height: num,
  duration: num, // from thorn to thorn
  powerRate: num,
  hitCd: num,
  zoneCount: num, // thorns of a line
  lifeTime: num,
  hitRect: ownedMap<SBDMonsterSkill122HitRect, number>(),
  target: numMap<number>(),
}) {}

export class SBDMonsterSkill122HitRect extends battleRecord('SBDMonsterSkill122HitRect', {
  warnZone: slot<SBDWarnZone>(), // until the first thorn
  x: num,
  y: num,
  radian: num,
  nextCreateTime: num,
  createZoneCount: num,
  skillZone: ownedMap<SBDWarnZone, number>(),
}) {}

/** Blades that turn one way and back. */
export class SBDMonsterSkill123 extends battleRecord('SBDMonsterSkill123', {
  count: num,
  width: num,
  height: num,
  rotateSpeed: num, // radians a step
  clockwiseCount: num,
  anticlockwiseCount: num,
  powerRate: num,
  hitCd: num,
  bossDr: num, // from the monster to the blades
  clockwiseStand: num, // between the two ways
  startRadian: num,
  radian: num, // from there on
  inClockwise: flag,
  clockwiseRadian: num, // where each way ends
  anticlockwiseRadian: num,
  nextStartRotateTime: num,
  checkHitIdx: num,
  zone: ownedMap<SBDMonsterSkill123Zone, number>(),
}) {}

export class SBDMonsterSkill123Zone extends battleRecord('SBDMonsterSkill123Zone', {
  zone: own(() => SBDWarnZone),
  radian: num,
  target: numMap<number>(),
}) {}

/** Streams of bullets that sweep towards the player. */
export class SBDMonsterSkill124 extends battleRecord('SBDMonsterSkill124', {
  count: num, // bullets of a volley
  fireCount: num,
  fireDuration: num,
  fireAngle: num, // from volley to volley, in degrees
  powerRate: num,
  bulletSpeed: num,
  hitMaxCount: num,
  fireIndex: num,
  bulletIndex: num,
  nextFireTime: num,
  nextFireAngle: num,
}) {}

/** Lightning everywhere but under the covers. */
export class SBDMonsterSkill125 extends battleRecord('SBDMonsterSkill125', {
  radius: num,
  count: num,
  delay: num, // from the warning to the strike
  duration: num, // from strike to strike
  powerRate: num,
  skillTime: num,
  coverTime: num,
  coverRadius: num,
  fireIndex: num, // strikes still to come
  nextFireTime: num,
  stopTime: num,
  hitTime: num, // of the announced strike, 0 without one
  hitZone: slot<SBDWarnZone>(),
  cover: ownedMap<SBDWarnZone, number>(),
}) {}

/** Zones that catch. */
export class SBDMonsterSkill126 extends battleRecord('SBDMonsterSkill126', {
  radius: num,
  delay: num,
  lifeTime: num,
  releaseCount: num,
  hitCd: num,
  powerRate: num,
  unReleaseCount: num,
  nextReleaseTime: num,
  catchZone: ownedMap<SBDMonsterSkill126CatchZone, number>(),
}) {}

export class SBDMonsterSkill126CatchZone extends battleRecord('SBDMonsterSkill126CatchZone', {
  warn: slot<SBDWarnZone>(), // until it catches
  zone: own(() => SBDWarnZone),
  nextHitTime: num,
  catchTarget: refMap<SBDActor, number>(),
}) {}

/** Wheels around the monster. */
export class SBDMonsterSkill127 extends battleRecord('SBDMonsterSkill127', {
  count: num,
  bulletRadius: num,
  flyRadius: num,
  flyRadian: num, // a step
  powerRate: num,
  lifeTime: num,
  destroyTime: num, // of all of them, 0 without any
  checkHitIdx: num,
  bullet: ownedMap<SBDMonsterSkill127Bullet, number>(),
}) {}

export class SBDMonsterSkill127Bullet extends battleRecord('SBDMonsterSkill127Bullet', {
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
}) {}

/** Nothing hurts the monster while its copies stand. */
export class SBDMonsterSkill128 extends battleRecord('SBDMonsterSkill128', {
  count: num,
  bodyScale: num,
  unSuperCount: num, // copies that have to fall
  inSuper: flag,
  destroyCount: num,
  createIndex: num, // of the present set
  copy: refMap<SBDActor, number>(), // they belong to the world
}) {}

/** The body itself hurts. */
export class SBDMonsterSkill129 extends battleRecord('SBDMonsterSkill129', {
  lifeTime: num,
  powerRate: num,
  hitCd: num,
  destroyTime: num, // 0 while calm
  zone: slot<SBDWarnZone>(),
  target: numMap<number>(),
}) {}

/** A flight above a rain of drops. */
export class SBDMonsterSkill130 extends battleRecord('SBDMonsterSkill130', {
  flyTime: num, // up, and down again
  rainCount: num,
  rainDt: num,
  rowCount: num,
  rowDy: num,
  colCount: num,
  colDx: num,
  powerRate: num,
  rainSpeed: num,
  randomOffset: num,
  flyDy: num,
  standInSkyTime: num,
  startFlyTime: num, // 0 on the ground
  rainIndex: num, // waves still to come
  nextFireTime: num,
  posWarnZone: slot<SBDWarnZone>(), // where it will land
}) {}

/** A dash: its path is shown, then the monster runs. */
export class SBDStorageDash extends battleRecord('SBDStorageDash', {
  zone: own(() => SBDWarnZone),
  speed: num, // a step
  power: num,
  skillId: num,
  startTime: num, // of the run
  endTime: num,
  told: flag,
  target: list<number>(), // whom it has hit
}) {}
