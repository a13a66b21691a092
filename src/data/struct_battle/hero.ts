/** Heroes in battle, their normal attacks and their camps. */
import type { CDHeroBase } from '../excel';
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, layered, link, list, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { RvoSimulator } from '../rvo/RvoSimulator';
import type { HeroActor, SBDActor } from './actor';
import type { ActorFilter, BulletHit } from './functions';
import type { SBDNeZha } from './heroSkillStates';
import { SBDWarnZone } from './zone';

export class SBDHero extends battleRecord('SBDHero', {
  config: link<CDHeroBase>(),
  followDistance: layered, // from the player, beyond it the hero walks back
  mp: num,
  maxMp: layered,
  skillLevel: num, // of the special skill
  updateFunc: ref<(hero: HeroActor, index: number) => void>(),
  updateFuncCallTime: numMap(), // by skill: the release whose effect was made
  attackTarget: ref<SBDActor>(),
  attackTargetId: num, // 0 for no target
  attackTargetDone: flag,
  attackTargetInDistance: flag,
  skillReleaseCount: num,
  killEnemyCount: num,
  killEnemyTipIndex: num,
  use20000AddTime: num,
  releaseNoCostMp: flag,
  attackType: num, // E_NormalAttackType
  attackSubType: num,
  normalAttack: ownedMap<SBDNormalAttack, number>(),
  agent: slot<RvoAgent>(),
  agentMassBase: num,
  showListenerInitComplete: flag,
  normalAttackStopAddMp: flag,
  posIndex: num, // creation slot, from 1
  findTargetTime: num, // 0 asks for a search
  followPlayer: flag,
  followFormation: flag,
  formationPos: ref<{ x: number; y: number }>(), // from the player; in formation defence a place on the map
  formationMinAngle: num,
  formationMaxAngle: num, // above 360 when the sector crosses 0
  campIndex: num,
  stopAgentMove: flag,
  deadTime: num, // above 0 the hero is down
  rebornTime: num,
  splashMove: flag, // to be at the player's side at once
  circleAddDone: flag,
  clickReleaseSkillTime: num,
  lossHp: num,
  deadUpdate: ref<(hero: HeroActor) => void>(), // each step while the hero is down
  // Special skills: the state of the hero's own one.
  sunWuKong: slot<SBDBase>(),
  caoCao: slot<SBDBase>(),
  yaDianNa: slot<SBDBase>(),
  changE: slot<SBDBase>(),
  boSaiDong: slot<SBDBase>(),
  beiDuoFen: slot<SBDBase>(),
  daErWen: slot<SBDBase>(),
  moZhaTe: slot<SBDBase>(),
  shangYang: slot<SBDBase>(),
  suoEr: slot<SBDBase>(),
  neZha: slot<SBDNeZha>(),
  fanGao: slot<SBDBase>(),
  panGu: slot<SBDBase>(),
  nvWa: slot<SBDBase>(),
  fuXi: slot<SBDBase>(),
  houYi: slot<SBDBase>(),
  aiDiSheng: slot<SBDBase>(),
  lvBu: slot<SBDBase>(),
  diaoChan: slot<SBDBase>(),
  wuZeTian: slot<SBDBase>(),
  anTuSheng: slot<SBDBase>(),
  baoZheng: slot<SBDBase>(),
  wuSong: slot<SBDBase>(),
  liuBei: slot<SBDBase>(),
  liBai: slot<SBDBase>(),
  niuDun: slot<SBDBase>(),
  zhuGeLiang: slot<SBDBase>(),
  guanYu: slot<SBDBase>(),
  zhouSi: slot<SBDBase>(),
  aiYinSiTan: slot<SBDBase>(),
  qinShiHuang: slot<SBDBase>(),
  fuErMoSi: slot<SBDBase>(),
  huaMuLan: slot<SBDBase>(),
  daJi: slot<SBDBase>(),
}) {}

/** A normal attack between its start and its effect. */
export class SBDNormalAttack extends battleRecord('SBDNormalAttack', {
  attackType: num,
  attackSubType: num,
  releaseIndex: num, // the owner's action
  targetActor: ref<SBDActor>(),
  targetActorId: num,
  attackPower: num,
  bulletMoveSpeed: num, // 0 for that of the kind
  skillType: num,
  skillId: num,
  filterTargetFunc: link<ActorFilter>(),
  bulletHitTargetFunc: link<BulletHit>(),
  zone: own<SBDWarnZone>((): unknown => SBDWarnZone),
  activeDelay: num,
  activeIdle: num,
  attackMaxCount: num,
  chantCount: num,
  removeByStop: flag,
  fireBulletDy: num,
}) {}

/** What equipment passives have gathered so far, on a hero or on the player. */
export class SBDHeroEquipSkillPs extends battleRecord('SBDHeroEquipSkillPs', {
  skill1: num,
  skill3: num,
  skill8: list<number>(), // one entry for each passive
  skill10: list<number>(),
  skill10CritRate: num,
}) {}

export class SBDHeroMgr extends battleRecord('SBDHeroMgr', {
  heroOnTime: numMap(),
  heroHoldTheLine: flag, // heroes keep places around the player
  skillReleaseType: num, // E_BDHeroSkillReleaseType
}) {}

/** The heroes of one side. */
export class CampHeroMgr extends battleRecord('CampHeroMgr', {
  campIndex: num,
  heroRvo: slot<RvoSimulator>(), // the crowd of heroes, summoned units and the player
  campHero: refMap<HeroActor, number>(), // by hero
}) {}
