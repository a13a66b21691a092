/** Skills picked in a battle, the levels that raise the picks, and the heroes’ special skills. Rates are over 10000. */
import { i32, list, string, table, u8, u16, u32 } from '../table';

/**
 * Skills that a player picks during a battle. An id is the family, a multiple of 10000, and the level in it; levels
 * above the fifth are special rows.
 */
export class CDBattleSkill extends table('BattleSkill', {
  id: u32,
  skillName: string,
  prevSkill: list(u32), // needed families, each at the level of this id; two or more make a combination
  prevHero: u32, // belongs to this hero; a row that names one adds nothing to its chance
  promoteRate: u32, // added to the chance of an offer
  param: list(i32), // each family reads its own
  exclusiveHero: u32, // offered only while this hero fights
  effectType: u8, // E_BattleSkillEffectType
  prevWeapon: u32, // offered only with this weapon
  skillDesc: string,
}) {}

/** Skill families that the campaign opens, row after row. */
export class CDBattleSkillUnlock extends table('BattleSkillUnlock', {
  id: u16,
  needChapterId: u32, // small level after which they are offered
  unlockSkill: list(u32),
}) {}

/** Levels within a battle, each bringing a pick. The weights multiply the chances of active and passive skills. */
export class CDBattleLevelup extends table('BattleLevelup', {
  level: u16,
  exp: u32, // energy that completes the level
  activeWeight: u32,
  passivityWeight: u32,
}) {}

/** Orbs of energy, by rising worth. */
export class CDBattleEnergy extends table('BattleEnergy', {
  type: u8,
  exp: u32,
}) {}

/** How orbs appear on the field; a battle starts with the first row. */
export class CDExpCreate extends table('ExpCreate', {
  id: u8,
  time: u16, // ms between two waves, 0 for 5000
  expNum: u16,
  warLevel: u8, // highest level within the battle that the row serves
  exp1Prob: u16,
  exp2Prob: u16,
  exp3Prob: u16,
}) {}

/** Special skills of the heroes: six rows a hero, its levels in the order of the ids. */
export class CDHeroSkill extends table('HeroSkill', {
  id: u32,
  name: string,
  heroId: u32,
  skillName: string,
  effectDesc: string,
  param: list(u32), // each hero reads his own
  skillTag: list(u8), // ends at a 0
  skillDescription: string, // s1, s2 … stand for the parameters
  propertyType: u32,
}) {}

export class CDBattleBuff extends table('BattleBuff', {
  battleType: u16,
  randWeapon: u8,
  randHero: u8,
  weaponOpen: list(u16),
  weaponOpenTime: list(u16),
  heroOpen: list(u16),
  heroOpenTime: list(u16),
}) {}

/** Weekly bonuses of the arena, for heroes and for the player. */
export class CDHeroRandPro extends table('HeroRandPro', {
  id: u16,
  addHeroPro: u32,
  addHeroNum: u32,
  weight: u16,
}) {}

export class CDRandPlayerPro extends table('RandPlayerPro', {
  id: u16,
  addPlayerPro: u32,
  addPlayerNum: u32,
  weight: u16,
}) {}
