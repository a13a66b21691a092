/**
 * States of the heroes' special skills: of those who strike and shoot themselves, and of those who support their side. All such
 * states start with the time of the running release, 0 for none. Lengths are world units, times ms of world time, `…Rate` a
 * fraction. Fields keep their numbers, also those that nobody needs any more.
 */
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

type Give = () => number;
/** A bonus that is to be taken back. */
type Ending = { end(): void };

/** Strikes with a staff that grows from release to release. */
export class SBDSunWuKong extends battleRecord('SBDSunWuKong', {
  releaseTime: num,
  gjqjNum: num, // strikes of a fan
  gjqjPower: layered,
  range: layered,
  addRangeMaxCount: num, // releases that lengthen the staff; later ones strengthen the hero
  releaseCount: num,
  costHpRate: layered,
  gjqj: ownedMap<SBDSunWuKongGjqj, number>(),
  gjqjToCircle: flag, // one strike all around instead of the fan
  hitHeight: num, // breadth of the staff
}) {}

export class SBDSunWuKongGjqj extends battleRecord('SBDSunWuKongGjqj', {
  createTime: num,
  sender: ref<SBDActor>(),
  senderId: num,
  receiver: ref<SBDActor>(), // whom the strike follows until shortly before it falls
  receiverId: num,
  receiveAngleOffset: num, // in radians, from him
  zone: own(() => SBDWarnZone),
  hitDone: flag,
  createIndex: num, // within the fan
}) {}

/** An iron fist on the ground, with a wave around it. */
export class SBDCaoCao extends battleRecord('SBDCaoCao', {
  releaseTime: num,
  tieQuanPower: layered,
  tieQuanDistance: layered,
  canReleaseZhenDangBo: flag, // the wave
  zhenDangBoPower: layered,
  zhenDangBoDistance: layered,
  excess: flag, // strikes without MP while the player is low on HP
  excessCd: layered,
  unExcessTime: num, // since the last such strike
  excessHpRate: num,
  releaseExcess: flag, // the running release is one
  tieQuan: ownedMap<SBDCCTieQuan, number>(),
}) {}

/** One that is about to land. */
export class SBDCCTieQuan extends battleRecord('SBDCCTieQuan', {
  createTime: num,
  tieQuanZone: own(() => SBDWarnZone),
  zhenDangBoZone: own(() => SBDWarnZone),
  zhenDangBoPlayTime: num, // when the views show the wave, 0 once they do
}) {}

/** Whirls through his enemies, the wider and faster the more HP he has lost. */
export class SBDLvBu extends battleRecord('SBDLvBu', {
  releaseTime: num,
  rotate360: num,
  rotateRadius: num,
  rotateDuration: num,
  powerRate: num,
  rotateMoveSpeed: num, // the hero's own while he whirls
  rotateRadiusInit: num,
  rotateSpeedInit: num,
  rotateRadiusAddMax: num,
  costPlayerHpRate: num, // loss that lets the whirl grow a step
  radiusExtendRate: num,
  speedExtendRate: num,
  addPlayerHpRate: num,
  addPlayerHpCd: num,
  rotateSpeedAddRate: num,
  ignoreMpRate: num, // below this share of HP he needs no MP
  ignoreCD: num,
  ignoreDuration: num, // of the time in which a release leaves the MP
  ignoreStartTime: num,
  lastIgnoreStartTime: num,
  rotateStartTime: num, // 0 when he does not whirl
  zone: slot<SBDWarnZone>(),
  nextCleanRotateTargetTime: num,
  rotateTarget: numMap<number>(), // last hit, by enemy
  nextAddPlayerHpTime: num,
}) {}

export class SBDPanGu extends battleRecord('SBDPanGu', {
  releaseTime: num,
  cutWidth: num, // along the cut
  cutHeight: num,
  powerRate: num,
  cutCount: num, // that follow the first one
  cutInterval: num,
  attack: ownedMap<SBDPanGuAttack, number>(), // those to come
}) {}

export class SBDPanGuAttack extends battleRecord('SBDPanGuAttack', {
  createTime: num,
  zone: own(() => SBDWarnZone),
}) {}

/** Grows for a while. */
export class SBDWuSong extends battleRecord('SBDWuSong', {
  releaseTime: num,
  bodyScale: num,
  attackDistance: num,
  powerRate: num,
  attackCD: num,
  continueTime: num,
  bulletPowerRate: num, // of the fists that he throws then
  bulletDuration: num,
  bulletSpeed: num,
  stopTime: num, // 0 when he is as tall as always
  attackDistanceCallback: ref<Ending>(),
  attackCDCallback: ref<Ending>(),
  attackPowerCallback: ref<Ending>(),
}) {}

/** Stores bullets whenever another hero releases his skill, and fires all of them at once. */
export class SBDDaErWen extends battleRecord('SBDDaErWen', {
  releaseTime: num,
  storageOnce: num,
  storageBullet: num,
  fireInterval: layered,
  fireNumOnce: num,
  powerRate: layered,
  bulletMoveSpeed: layered,
  initBulletNum: num,
  maxBulletNum: num,
  boomPowerRate: layered,
  boomWidth: num, // along the bullet's flight; 0 without explosions
  boomHeight: num,
  addMpDuration: layered,
  addMpCount: num,
  unAddMpTime: num,
  fireCount: num, // of the running volley
  fireNum: num, // of them fired
  unFireTime: num,
  fireTarget: numMap<number>(),
  boom: ownedMap<SBDWarnZone, number>(), // explosions to come
  bulletAttackCount: num,
  moreTargetRate: num, // for everybody whom the volley has hit before
  turnTarget: refMap<SBDActor, number>(), // those
}) {}

export class SBDMoZhaTe extends battleRecord('SBDMoZhaTe', {
  releaseTime: num,
  ballCount: num,
  ballSpeed: num,
  boomWidth: num,
  boomHeight: num,
  powerRate: num,
  boomFrostTime: num,
}) {}

/** Sends volleys of lights that pass through everybody. */
export class SBDShangYang extends battleRecord('SBDShangYang', {
  releaseTime: num,
  swordLightNum: num, // in a volley
  lightWidth: num, // along the flight
  lightHeight: num,
  lightPowerRate: num,
  moveSpeed: num,
  fireInterval: num,
  fireNum: num, // volleys of the running release
  maxFireCount: num,
  unFireTime: num,
  smallLightCount: num, // beside each light
  smallLightSizeRate: num,
  smallLightPowerRate: num,
  target: numMap<number>(),
}) {}

/** Looses a volley of arrows that burst into fire. For some time after a release he needs no MP. */
export class SBDHouYi extends battleRecord('SBDHouYi', {
  releaseTime: num,
  arrowCount: num,
  powerRate: num,
  fireCount: num,
  firePowerRate: num,
  moveSpeed: num,
  fireMoveDistance: num,
  notFirstTimePowerRate: num, // for everybody whom the volley has hit before
  unCostMpDuration: num,
  unCostMpCD: num,
  lastUnCostMpTime: num, // start of the last free time that is over
  unCostMpStartTime: num, // of the present one, 0 for none
  idxInfo: ownedMap<SBDHouYiIdxInfo, number>(), // by release
}) {}

/** A volley. */
export class SBDHouYiIdxInfo extends battleRecord('SBDHouYiIdxInfo', {
  createTime: num,
  bullet: refMap<SBDActor, number>(),
  target: refMap<SBDActor, number>(), // those that it has hit
}) {}

/** A fire on the ground; his arrows leave none at present. */
export class SBDHouYiFire extends battleRecord('SBDHouYiFire', {
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
  dx: num,
  dy: num,
  endTime: num,
}) {}

/** Heals, and strengthens her side in several ways. */
export class SBDYaDianNa extends battleRecord('SBDYaDianNa', {
  releaseTime: num,
  recoverHpRate: layered,
  haveAddPower: flag,
  addCampPowerRate: layered, // share of her attack that everybody else gets
  addCampPower: layered,
  killRecoverHpRate: layered,
  haveHalo: flag,
  haloRange: layered,
  haloAddAttackSpeed: layered,
  haloZone: own(() => SBDWarnZone),
  addPowerSender: ref<Give>(),
  addPowerReceiver: ref<Give>(),
  receivePower: refMap<SBDActor, number>(),
  addPowerNextCheckTime: num,
  addSpeedSender: ref<Give>(),
  haloIn: ownedMap<SBDYaDianNaHaloIn, number>(),
  haloInNextCheckTime: num,
  sgjl: slot<SBDSkillSgjl>(),
}) {}

/** Somebody whom a halo has met. */
export class SBDYaDianNaHaloIn extends battleRecord('SBDYaDianNaHaloIn', {
  actorId: num,
  actor: ref<SBDActor>(),
  lastIn: flag, // he is in it
  speedAddDone: flag,
}) {}

/** The holy light around her heals friends and hurts foes, by a share of their own HP. */
export class SBDSkillSgjl extends battleRecord('SBDSkillSgjl', {
  haloCD: layered,
  haloRange: layered,
  healing: layered,
  hit: layered,
  haloZone: own(() => SBDWarnZone),
  target: ownedMap<SBDSkillSgjlTarget, number>(),
  nextCheckTime: num,
}) {}

export class SBDSkillSgjlTarget extends battleRecord('SBDSkillSgjlTarget', {
  actorId: num,
  actor: ref<SBDActor>(),
  lastTime: num, // when it last had an effect
  inTime: num,
}) {}

/** Plays music for everybody on his side, and has a halo for those near him. */
export class SBDBeiDuoFen extends battleRecord('SBDBeiDuoFen', {
  releaseTime: num,
  musicNativeTime: num, // end of the music, 0 for none
  powerRate: layered,
  attackSpeed: layered,
  existTime: layered,
  musicIn: refMap<SBDActor, number>(), // listeners
  senderFunc: refMap<Give>(),
  haloZone: slot<SBDWarnZone>(),
  haloRadius: layered,
  haloAttackSpeed: layered,
  haloHpInterval: layered,
  haloHpRate: layered,
  haloMpInterval: layered,
  haloMp: layered,
  haloActor: ownedMap<SBDBeiDuoFenHaloIn, number>(),
  nextCheckTime: num,
}) {}

export class SBDBeiDuoFenHaloIn extends battleRecord('SBDBeiDuoFenHaloIn', {
  actorId: num,
  actor: ref<SBDActor>(),
  lastAddHpTime: num,
  lastAddMpTime: num,
  lastIn: flag,
  speedAddDone: flag,
}) {}
