/**
 * States of the heroes' special skills: of those who send out something that goes on by itself, and of what they send. See
 * heroSkillStates.ts.
 */
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot, text } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { RvoSimulator } from '../rvo/RvoSimulator';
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
  burnZone: own<SBDWarnZone>((): unknown => SBDWarnZone),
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
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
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

/** Paints areas that slow and hurt. */
export class SBDFanGao extends battleRecord('SBDFanGao', {
  releaseTime: num,
  zoneCount: num,
  zoneWidth: layered,
  zoneHeight: layered,
  speedSlowRate: layered,
  hitInterval: layered,
  powerRate: layered,
  duration: layered,
  createRadius: num, // from the hero
  zoneCrit: flag, // any hit on somebody in an area may be critical
  zone: ownedMap<SBDFanGaoZone, number>(),
  curTarget: refMap<SBDActor, number>(), // whom the present search finds
  hitTarget: numMap<number>(),
  slowTarget: refMap<SBDActor, number>(), // those who were in an area
  slowFunc: ref<Give>(),
  checkCritFunc: ref<Give>(),
  nextCheckTime: num,
}) {}

export class SBDFanGaoZone extends battleRecord('SBDFanGaoZone', {
  createTime: num,
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
}) {}

/** Fields of gravity that slow and hurt. */
export class SBDNiuDun extends battleRecord('SBDNiuDun', {
  releaseTime: num,
  radius: num,
  speedRate: num, // share of the speed that a field takes
  powerRate: num,
  lifeTime: num,
  critRate: num, // for friends in a field
  canCrit: flag,
  zone: ownedMap<SBDNiuDunZone, number>(),
  slowDownFunc: ref<Give>(),
  addCritFunc: ref<Give>(),
  addCritTarget: refMap<SBDActor, number>(),
  targetTime: numMap<number>(), // last hit, by enemy
  lastTarget: refMap<SBDActor, number>(),
  curTarget: refMap<SBDActor, number>(),
}) {}

export class SBDNiuDunZone extends battleRecord('SBDNiuDunZone', {
  createTime: num,
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
}) {}

/** A dream where he stood; who enters it falls asleep. */
export class SBDAnTuSheng extends battleRecord('SBDAnTuSheng', {
  releaseTime: num,
  radius: num,
  duration: num,
  powerRate: num,
  sleepTime: num,
  halo: ownedMap<SBDAnTuShengHalo, number>(),
  curTarget: refMap<SBDActor, number>(),
  lastTarget: refMap<SBDActor, number>(),
  hitTarget: numMap<number>(),
}) {}

export class SBDAnTuShengHalo extends battleRecord('SBDAnTuShengHalo', {
  createTime: num,
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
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
  randomMove: own<SBDRandomMove>((): unknown => SBDRandomMove),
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
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  randomMove: own<SBDRandomMove>((): unknown => SBDRandomMove),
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
  randomMove: own<SBDRandomMove>((): unknown => SBDRandomMove),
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
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  target: numMap<number>(),
  nextCheckTime: num,
}) {}

/** Pays HP for areas of lightning. */
export class SBDZhouSi extends battleRecord('SBDZhouSi', {
  releaseTime: num,
  costHpRate: num,
  createRadius: num,
  zoneRadius: num,
  powerRate: num,
  coverHpRate: num, // HP for each monster that an area kills
  duration: num,
  findMonsterSpeed: num, // way of one step towards a monster; 0: they stay
  unCostHpRate: num, // loss that brings free areas
  unCostZoneCount: num,
  zone: ownedMap<SBDZhouSiZone, number>(),
  unCostHp: num,
}) {}

export class SBDZhouSiZone extends battleRecord('SBDZhouSiZone', {
  destroyTime: num,
  zone: slot<SBDWarnZone>(),
  target: numMap<number>(),
  followActorId: num,
  followActor: ref<SBDActor>(),
  nextDirTime: num, // when it looks again where its monster is
  dx: num,
  dy: num,
  nextCheckTime: num,
}) {}

/** Thunder clouds that go to the enemies by themselves. */
export class SBDSuoEr extends battleRecord('SBDSuoEr', {
  releaseTime: num,
  cloudNum: num,
  createRadius: layered, // three times the distance of a new cloud
  cloudWidth: layered,
  cloudHeight: layered,
  hitInterval: layered,
  lightningNum: num, // strikes that a release gives
  powerRate: layered,
  sameTargetRate: num, // for everybody whom a cloud has struck before
  extendLightningIndex: num, // every so many strikes, a storm follows; 0 for never
  extendLightningCount: num, // its bolts
  extendPowerRate: num,
  followMoveSpeed: num,
  releaseCount: num,
  extendReleaseCount: num,
  extendReleaseTime: num, // of the storm to come, 0 for none
  cloudRvo: slot<RvoSimulator>(),
  cloud: ownedMap<SBDSuoErCloud, number>(), // the oldest first
}) {}

export class SBDSuoErCloud extends battleRecord('SBDSuoErCloud', {
  belongHero: ref<SBDActor>(),
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  releaseNum: num, // strikes left
  unReleaseTime: num,
  releaseCompleteTime: num, // since it has none left
  agent: slot<RvoAgent>(),
  findTargetTime: num,
  targetId: num,
  target: ref<SBDActor>(),
  inFollow: flag, // on its way back to the player
  attackTarget: refMap<boolean, number>(), // struck since the last release
}) {}

/** Magnifiers that burn a line across the field. */
export class SBDFuErMoSi extends battleRecord('SBDFuErMoSi', {
  releaseTime: num,
  magnifierCount: num,
  lineLength: num,
  lineBreadth: num,
  slowRate: num,
  slowTime: num,
  powerRate: num,
  magnifier: ownedMap<SBDFuErMoSiMagnifier, number>(),
  slowed: numMap<number>(), // until when, by enemy
}) {}

export class SBDFuErMoSiMagnifier extends battleRecord('SBDFuErMoSiMagnifier', {
  createTime: num,
  destroyTime: num,
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  lineZone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  lineHitDone: flag,
}) {}

/** One enemy that is slow; nothing keeps any at present. */
export class SBDFuErMoSiSlow extends battleRecord('SBDFuErMoSiSlow', {
  destroyTime: num,
  target: ref<SBDActor>(),
}) {}

/** Encloses enemies. */
export class SBDDaJi extends battleRecord('SBDDaJi', {
  releaseTime: num,
  parcloseTime: num,
  parcloseRate: num, // chance of each enemy
  releaseAddMp: num, // for the other heroes
  addHeroPowerRate: num, // while somebody is enclosed
  vertigoRadius: num, // of the burst at the end
  vertigoTime: num,
  addFunc: ref<() => void>(), // after a change of their number
  parclose: ownedMap<SBDDaJiParclose, number>(),
}) {}

export class SBDDaJiParclose extends battleRecord('SBDDaJiParclose', {
  destroyTime: num,
  target: ref<SBDActor>(),
  targetId: num,
}) {}
