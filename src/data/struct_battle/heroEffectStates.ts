/**
 * States of the heroes' special skills: of those who send out something that goes on by itself, and of what they send. See
 * heroSkillStates.ts.
 */
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot, text } from '../runtimeRecord';
import type { SBDActor } from './actor';
import { SBDRandomMove, SBDWarnZone } from './zone';

type Give = () => number;

export class SBDNeZha extends battleRecord('SBDNeZha', {
  releaseTime: num,
  tornadoNum: num,
  tornadoWidth: num,
  tornadoHeight: num,
  moveSpeed: layered,
  powerRate: layered,
  burnHeight: num, // breadth of a burning strip
  hitInterval: layered, // between two burns of the same enemy
  burnPowerRate: layered,
  burnExistTime: layered, // how long a strip outlives its tornado
  tornado: ownedMap<SBDNeZhaTornado, number>(),
  burnTarget: numMap<number>(), // last burn, by enemy
  clearBurnTargetTime: num,
}) {}

/** A column that runs in one direction, and the burning strip behind it. */
export class SBDNeZhaTornado extends battleRecord('SBDNeZhaTornado', {
  outScreenTime: num,
  zone: slot<SBDWarnZone>(), // none once it has left the view
  burnZone: own(() => SBDWarnZone),
  target: numMap<number>(), // those that it has hit, by time
  dx: num,
  dy: num,
  zoneNextCheckTime: num,
  burnNextCheckTime: num,
}) {}

/** Sends waves, and every so many releases puts a cover on the player. */
export class SBDNvWa extends battleRecord('SBDNvWa', {
  releaseTime: num,
  waterNum: num,
  waterWidth: num,
  waterHeight: num,
  moveSpeed: num, // way of one step
  moveDistance: num,
  powerRate: num,
  slowDownRate: num,
  coverCreateWaterCount: num, // releases for one cover, 0 for none
  coverRadius: num,
  coverReceiveHitMxCount: num,
  coverLifeTime: num,
  releaseWaterCount: num,
  coverReceiveHitNum: num, // hits that the present one has taken
  coverCreateTime: num, // 0 without a cover
  coverZone: slot<SBDWarnZone>(),
  water: ownedMap<SBDNvWaWater, number>(),
  waterHit: refMap<SBDActor, number>(), // those that are slow for good
  nextCleanWaterHitTime: num,
  slowFunc: ref<Give>(),
  pushTarget: ownedMap<SBDNvWaPush, number>(),
  pushKey: text, // holds whom a cover pushes away
}) {}

export class SBDNvWaWater extends battleRecord('SBDNvWaWater', {
  outScreenTime: num,
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
  dx: num,
  dy: num,
  startX: num,
  startY: num,
  nextCheckTime: num,
}) {}

export class SBDNvWaPush extends battleRecord('SBDNvWaPush', {
  sx: num, // from here
  sy: num,
  tx: num, // to here
  ty: num,
  pushTime: num,
  actorId: num,
  actor: ref<SBDActor>(),
}) {}

/** Balls that wander around him: the more critical hits his side has, the more balls. */
export class SBDAiYinSiTan extends battleRecord('SBDAiYinSiTan', {
  releaseTime: num,
  moveRadius: num, // how far they go, to each side
  radius: num,
  moveSpeed: num, // way of one step
  duration: num,
  powerRate: num,
  maxAddPowerCritRate: num, // the most that critical rates add to it
  addBallCrit: numMap<number>(), // further balls, by the critical rate that they need
  hitAddCritPowerOnce: num, // critical power for his side, for each attack since the last release
  hitAddCritPowerMax: num,
  hitCount: num,
  ball: ownedMap<SBDAiYinSiTanBall, number>(),
}) {}

export class SBDAiYinSiTanBall extends battleRecord('SBDAiYinSiTanBall', {
  destroyTime: num,
  zone: slot<SBDWarnZone>(),
  target: numMap<number>(),
  randomMove: own(() => SBDRandomMove),
  nextCheckTime: num,
}) {}

/** Blades that wander around him. */
export class SBDBaoZheng extends battleRecord('SBDBaoZheng', {
  releaseTime: num,
  flyRadius: num,
  radius: num,
  moveSpeed: num, // way of one step
  lifeDuration: num,
  hitInterval: num,
  powerRate: num,
  time: numMap<number>(), // when a blade last cut an enemy
  bulletCrit: flag, // who was cut suffers critical hits by his attacks
  moonBlade: ownedMap<SBDBaoZhengMoonBlade, number>(),
  bladeCount: num,
  markTime: num, // how long a cut counts
}) {}

export class SBDBaoZhengMoonBlade extends battleRecord('SBDBaoZhengMoonBlade', {
  createTime: num,
  target: numMap<number>(),
  zone: own(() => SBDWarnZone),
  randomMove: own(() => SBDRandomMove),
  nextCheckTime: num,
}) {}

/** Swords that first circle him and then wander. */
export class SBDQinShiHuang extends battleRecord('SBDQinShiHuang', {
  releaseTime: num,
  createRadius: num,
  swordCount: num,
  standTime: num,
  flyRadius: num,
  flyTime: num,
  powerRate: num,
  hitCd: num,
  flySpeed: num, // way of one step
  circleRadian: num, // of one step
  haveBloodEffect: flag,
  bloodCd: num,
  bloodRate: num,
  bloodDuration: num,
  bleedFunc: ref<(actor: SBDActor) => void>(), // the same for all, so that bleeding is renewed
  sword: ownedMap<SBDQinShiHuangSword, number>(),
}) {}

export class SBDQinShiHuangSword extends battleRecord('SBDQinShiHuangSword', {
  standRadian: num,
  createTime: num, // 0 once it flies
  destroyTime: num,
  zone: slot<SBDWarnZone>(),
  target: numMap<number>(),
  randomMove: own(() => SBDRandomMove),
  nextCheckTime: num,
}) {}

/** Fans that fly out, wait and come back. */
export class SBDZhuGeLiang extends battleRecord('SBDZhuGeLiang', {
  releaseTime: num,
  fanCount: num,
  fanRadius: num,
  flyDistance: num,
  stayTime: num,
  powerRateOut: num,
  speedOut: num,
  powerRateIn: num,
  speedIn: num,
  attackSpeed: num, // for a while after each release
  attackSpeedDuration: num,
  fan: ownedMap<SBDZhuGeLiangFan, number>(),
  addAttackSpeedStopTime: num,
  addAttackSpeedFunc: ref<Give>(),
}) {}

export class SBDZhuGeLiangFan extends battleRecord('SBDZhuGeLiangFan', {
  state: num,
  stateTime: num,
  tx: num, // where it turns back
  ty: num,
  zone: slot<SBDWarnZone>(),
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

export class SBDGuanYu extends battleRecord('SBDGuanYu', {
  releaseTime: num,
  dragonCount: num,
  powerRate: num,
  duration: num,
  moveSpeed: num, // way of one step
  dragonRadius: num,
  dragon: ownedMap<SBDGuanYuDragon, number>(),
}) {}

export class SBDGuanYuDragon extends battleRecord('SBDGuanYuDragon', {
  destroyTime: num,
  zone: slot<SBDWarnZone>(), // of the head
  dx: num,
  dy: num,
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

/** A bend of a dragon's way; the dragons fly straight at present. */
export class SBDGuanYuDragonCorner extends battleRecord('SBDGuanYuDragonCorner', {
  angle: num,
  x: num,
  y: num,
  dx: num,
  dy: num,
  distance: num,
}) {}

export class SBDFuXi extends battleRecord('SBDFuXi', {
  releaseTime: num,
  bulletRadius: num,
  flyRadius: num,
  flyCircleCount: num,
  powerRate: num,
  flySpeed: num, // a second
  vertigoTime: num,
  normalAttackVertigo: num,
  buffAddHit: num, // discs beside the first one
  baGua: ownedMap<SBDFuXiBaGua, number>(),
}) {}

/** A disc that circles the hero. */
export class SBDFuXiBaGua extends battleRecord('SBDFuXiBaGua', {
  createTime: num,
  destroyTime: num,
  radianSpeed: num, // of one step
  radian: num,
  zone: own(() => SBDWarnZone),
  target: numMap<number>(),
  nextCheckTime: num,
}) {}
