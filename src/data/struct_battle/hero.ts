/** Heroes in battle, their normal attacks and their camps. */
import type { CDHeroBase } from '../excel';
import { battleRecord, flag, layered, link, list, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { RvoSimulator } from '../rvo/RvoSimulator';
import type { HeroActor, SBDActor } from './actor';
import type { ActorFilter, BulletHit } from './functions';
import type { SBDAnTuSheng, SBDDaJi, SBDFanGao, SBDFuErMoSi, SBDNiuDun, SBDSuoEr, SBDZhouSi } from './heroAreaStates';
import type {
  SBDAiDiSheng,
  SBDBoSaiDong,
  SBDChangE,
  SBDDiaoChan,
  SBDHuaMuLan,
  SBDLiBai,
  SBDLiuBei,
  SBDWuZeTian,
} from './heroCreatureStates';
import type { SBDAiYinSiTan, SBDBaoZheng, SBDFuXi, SBDGuanYu, SBDNeZha, SBDNvWa, SBDQinShiHuang, SBDZhuGeLiang } from './heroEffectStates';
import type {
  SBDBeiDuoFen,
  SBDCaoCao,
  SBDDaErWen,
  SBDHouYi,
  SBDLvBu,
  SBDMoZhaTe,
  SBDPanGu,
  SBDShangYang,
  SBDSunWuKong,
  SBDWuSong,
  SBDYaDianNa,
} from './heroSkillStates';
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
  sunWuKong: slot<SBDSunWuKong>(),
  caoCao: slot<SBDCaoCao>(),
  yaDianNa: slot<SBDYaDianNa>(),
  changE: slot<SBDChangE>(),
  boSaiDong: slot<SBDBoSaiDong>(),
  beiDuoFen: slot<SBDBeiDuoFen>(),
  daErWen: slot<SBDDaErWen>(),
  moZhaTe: slot<SBDMoZhaTe>(),
  shangYang: slot<SBDShangYang>(),
  suoEr: slot<SBDSuoEr>(),
  neZha: slot<SBDNeZha>(),
  fanGao: slot<SBDFanGao>(),
  panGu: slot<SBDPanGu>(),
  nvWa: slot<SBDNvWa>(),
  fuXi: slot<SBDFuXi>(),
  houYi: slot<SBDHouYi>(),
  aiDiSheng: slot<SBDAiDiSheng>(),
  lvBu: slot<SBDLvBu>(),
  diaoChan: slot<SBDDiaoChan>(),
  wuZeTian: slot<SBDWuZeTian>(),
  anTuSheng: slot<SBDAnTuSheng>(),
  baoZheng: slot<SBDBaoZheng>(),
  wuSong: slot<SBDWuSong>(),
  liuBei: slot<SBDLiuBei>(),
  liBai: slot<SBDLiBai>(),
  niuDun: slot<SBDNiuDun>(),
  zhuGeLiang: slot<SBDZhuGeLiang>(),
  guanYu: slot<SBDGuanYu>(),
  zhouSi: slot<SBDZhouSi>(),
  aiYinSiTan: slot<SBDAiYinSiTan>(),
  qinShiHuang: slot<SBDQinShiHuang>(),
  fuErMoSi: slot<SBDFuErMoSi>(),
  huaMuLan: slot<SBDHuaMuLan>(),
  daJi: slot<SBDDaJi>(),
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
  zone: own(() => SBDWarnZone),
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
  skill5: num,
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
