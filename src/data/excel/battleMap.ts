/** The field of a battle and what lives on it beside players and heroes. Rates are over 10000, times in ms. */
import { i16, i32, list, string, table, u8, u16, u32 } from '../table';

/** Battle maps. The first row stands in for a missing one. */
export class CDMapTerrain extends table('MapTerrain', {
  mapId: u32,
  canRemoveEyes: u8, // whether the camera moves sideways
  mapScope: list(u32), // width and height, 0 for an open side
  mapTypeId: u32, // 0 for 1
  mapSurfaceType: u32, // E_MapSurfaceType
  onlookers: string, // an edited layout, its number behind the first _; when empty, a fence closes around the boss
}) {}

/** Railings at the border of a map. */
export class CDMapTypeInfo extends table('MapTypeInfo', {
  mapId: u32,
  mapArt: u32,
  railingRight: list(u16), // width at the second place
  railingUp: list(u16), // height at the third place
  railingDown: list(u16), // height at the third place
}) {}

/** Effects of a whole map. */
export class CDMapEffect extends table('MapEffect', {
  id: u32, // E_MapEffectType
  name: string,
  desc: string,
  param: list(i32), // each kind reads its own, unless the battle brings some
}) {}

/** Things that lie on the field. Some are looked up with their kind as id. */
export class CDMapProp extends table('MapProp', {
  id: u32,
  skillType: u32, // E_MapPropType
  name: string,
  desc: string,
  param: list(i32), // each kind reads its own
  hp: u32, // power that breaks it open; 0: picked up by touch
}) {}

/** When monsters release a kind of skill. */
export class CDMonsterSkillType extends table('MonsterSkillType', {
  id: u32,
  notVerifyDist: u8, // the distance does not matter
  unwantedTarget: u8, // without a target, the monster itself is it
  justBoss: u8,
  isInitiative: u8, // 0: passive, released once at birth
}) {}

export class CDMonsterSkill extends table('MonsterSkill', {
  id: u32,
  type: u32,
  castDist: u16, // 0 for any distance
  pa: list(i32), // each kind reads its own
  desc: string,
}) {}

/** Creatures that heroes summon. The client adds rows of its own from 3000 on and rewrites them at each summoning. */
export class CDSummoned extends table('Summoned', {
  id: u32, // E_SummonedConfigId
  name: string,
  desc: string,
  followDistance: u16,
  moveSpeed: i16,
  attackDistance: u16,
  attackSpeed: u16, // ms between two attacks
  attackType: string,
  hitBulletNum: u8, // further targets of one bullet
  lifeTime: u32, // 0 for no limit
  collisionR: u16,
}) {}

/**
 * Monsters; their health and attack stand in the rows that let them appear. Cooldowns and skills are read by position:
 * as many of the one as of the other, and dropType right behind them.
 */
export class CDMonster extends table('Monster', {
  id: u32,
  name: string,
  type: u8, // E_MonsterType
  scale: u32, // 0 for 10000
  attackDistance: u16,
  moveSpeed: u16,
  speedAuto: u16, // moveSpeed of the idle battle behind a cover
  weight: u32, // mass in a crowd
  collisionWidth: u16,
  collisionHeight: u16,
  attack1Speed: u32,
  attack2Speed: u32,
  attack3Speed: u32,
  attack4Speed: u32,
  attack5Speed: u32,
  attack6Speed: u32,
  skill1: u32,
  skill2: u32,
  skill3: u32,
  skill4: u32,
  skill5: u32,
  skill6: u32,
  dropType: u8, // orb, 0 for none
  dropRate: u16,
  dropProp: list(u32),
  dropOdds: list(u16),
}) {}
