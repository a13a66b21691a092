/** Heroes, their growth, the roster and the starting team. Rates are over 10000. */
import { i16, i32, list, string, table, u8, u16, u32 } from '../table';
import { PROPERTIES } from './columns';

/** A `…Growing` column is added for each level of the hero. */
export class CDHeroBase extends table('HeroBase', {
  id: u32,
  name: string,
  startLevel: u8, // stars that the hero comes with
  desc: string,
  followDistance: u16,
  moveSpeed: i16,
  attackDistance: u16,
  attackSpeed: u16, // ms between two attacks
  attackType: string, // 挥棍 挥枪 持枪 挥剑 挥刀 打拳 投掷 射击 发射 or 吟唱
  hitBulletNum: u8, // targets of one shot; for 吟唱 the number of chants
  mp: u16, // what the special skill needs
  advance: u32,
  advanceNum: u8,
  crit: u16,
  critAtt: u16,
  attackBase: u32,
  attackGrowing: u32,
  hpBase: u32,
  hpGrowing: u32,
  typeTars: list(u8),
  camp: u8, // E_HeroCamp
  agentLabel: list(u32), // rows of CDLableId
  attSpeedAuto: u32, // bonus in the cover mode of the automatic battle
  playerProType: list(u32), // E_PlayerPropertyId, given while the hero is in the battle team
  playerProNum: list(u32),
  playerProGrowing: list(u32),
  score: u8, // E_HeroRating
  activity5d: u8,
  activity5dNum: u8,
  roleHpAddition: u32, // rate given to the player in battle; the other role… columns alike
  roleHpGrowing: u32,
  roleAttackAddition: u32, // flat
  roleAttackGrowing: u32,
  roleInjuryFreeAddition: u32, // rate
  roleInjuryFreeGrowing: u32,
  roleAttackDistance: u32, // flat, its growth is a rate
  roleAttackDistanceGrowing: u32,
  roleMoveSpeed: u32, // flat, its growth is a rate
  roleMoveSpeedGrowing: u32,
  moveSpeed2: u32, // rate in the venues, as disposeSpeed
  moveSpeed2Growing: u32,
  disposeSpeed: u32,
  disposeSpeedGrowing: u32,
}) {}

/** Star steps. Those of a hero are ordered by star, then by small star. */
export class CDHeroAdvance extends table('HeroAdvance', {
  id: u16,
  heroId: u32,
  name: string,
  heroSkill: list(u32),
  star: u8,
  minStar: u16, // from 0 in each star
  expendMyself: u16, // pieces of the hero
  expendCamp: u16, // pieces of the hero's camp
  expendCommon: u16, // common camp pieces
  expendAll: u16, // pieces of any camp or hero
  ...PROPERTIES,
  dimensionType: list(u8),
  dimensionNum: list(u8),
}) {}

export class CDHeroGenre extends table('HeroGenre', {
  id: u8,
  name: string,
  text: string,
  hero: list(u32),
  heroStar: list(u8),
  heroText: list(string),
  textType: list(u8),
}) {}

/** Work attributes of a hero at the start. */
export class CDHeroJob extends table('HeroJob', {
  id: u32,
  name: string,
  job: list(i32), // value of the attribute 101 + position
}) {}

/** Hero levels; more than two costs mark a break. */
export class CDHeroLevelup extends table('HeroLevelup', {
  level: u16,
  item: list(u32), // what the step up to this level costs
  itemNum: list(u32),
  addAttr: list(u32), // E_HeroAttrType
  addNum: list(u32),
  needPlayerLevel: u16,
  moveSpeedVenue: u16, // rate in the venues that the level adds, as disposeSpeedVenue
  disposeSpeedVenue: u16,
}) {}

/** Attributes of heroes (`E_HeroAttrType`). */
export class CDHeroProType extends table('HeroProType', {
  id: u16,
  proType: string,
  numType: u16, // 2: a rate, shown in per cent
  fightCoeff: u16, // weight in the hero's power
}) {}

/** Levels of the roster. */
export class CDHeroRoster extends table('HeroRoster', {
  rosterLeave: u8,
  leavePoint: u16, // points beyond the level before
  leaveAward: list(u16), // chests
  awardNum: list(u32),
}) {}

/** Points for the roster by the stars of a hero. */
export class CDHeroRosterPoint extends table('HeroRosterPoint', {
  heroStar: u8,
  starPoint: u8,
}) {}

/** Levels of the starting team; the top level has no next row. */
export class CDChiefPower extends table('ChiefPower', {
  leavel: u8,
  expendId: list(u32), // what the step up to this level costs
  consumeNum: list(u32),
  shareLeavelMax: u16, // cap of the level that the team's heroes share
  att: u32,
  blood: u32,
  crit: u32,
  critDamage: u32,
  ...PROPERTIES,
}) {}

/** Profiles of the heroes. */
export class CDAgentRecord extends table('AgentRecord', {
  heroId: u16,
  heroName: string,
  label: list(u32),
  birthday: string,
  petPhrase: string,
  interest: string,
  borning: string,
  information: string,
}) {}

export class CDAgentLevel extends table('AgentLevel', {
  agentLevel: u16,
  agentExp: u32, // experience beyond the level before
  agentLevelReward: list(u32),
  reward: list(u32),
}) {}

/** Traits of heroes. */
export class CDLableId extends table('LableId', {
  id: u16,
  label: string,
}) {}
