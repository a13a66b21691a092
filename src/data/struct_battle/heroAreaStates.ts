/**
 * States of the heroes' special skills: of those who act on a place or an enemy for a while, and of what they leave there. See
 * heroSkillStates.ts.
 */
import { battleRecord, flag, layered, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { RvoSimulator } from '../rvo/RvoSimulator';
import type { SBDActor } from './actor';
import { SBDWarnZone } from './zone';

type Give = () => number;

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
  zone: own(() => SBDWarnZone),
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
  zone: own(() => SBDWarnZone),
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
  zone: own(() => SBDWarnZone),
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
  zone: own(() => SBDWarnZone),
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
  zone: own(() => SBDWarnZone),
  lineZone: own(() => SBDWarnZone),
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
