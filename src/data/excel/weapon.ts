/** Weapons of the player. Rates are over 10000. */
import { i32, list, string, table, u8, u16, u32 } from '../table';
import { PROPERTIES } from './columns';

export class CDPlayerWeapon extends table('PlayerWeapon', {
  id: u32, // E_WeaponType
  name: string,
  attackDistance: u16,
  attackSpeed: u32,
  mp: u16, // energy that the active skill needs
  PropertyType: list(u32),
  PropertyNum: list(u32),
  hitBulletNum: u8, // targets of one bullet
  activeCondition: u8, // E_WeaponUnlockType
  param: list(u32), // number of ads, or the E_JumpType to where the weapon is won
  text: string,
  score: u8, // E_WeaponRating
}) {}

/** Levels of each weapon, from 1; ids rise with the level, more than two costs mark a break. */
export class CDWeaponLevel extends table('WeaponLevel', {
  id: u32,
  level: u16,
  weaponId: u32,
  weaponName: string,
  expendId: list(u32), // what the step up to this level costs
  expendNum: list(u32),
  ...PROPERTIES,
}) {}

/** Star steps; ids follow the order of star and small star. */
export class CDWeaponTopped extends table('WeaponTopped', {
  id: u32,
  name: string,
  weaponId: u32,
  attackDistance: u16,
  topperd: u16, // star
  subTopperd: u16, // small star, from 0
  expendId: list(u32), // the weapon's pieces first
  expendNum: list(u32),
  PropertyType: list(u32),
  PropertyNum: list(u32),
}) {}

/** Levels of the groups of weapons that strengthen each other. */
export class CDWeaponResonance extends table('WeaponResonance', {
  id: u32,
  type: u16, // group
  name: string,
  weaponId: list(u32),
  resonanceLevel: u16,
  needLevel: u32, // level and star that each weapon of the group needs
  needStar: u16,
  ...PROPERTIES,
}) {}

/** Effects of a weapon by star. */
export class CDWeaponSkill extends table('WeaponSkill', {
  id: u32, // the last digit says which value of the weapon is set
  name: string,
  weaponId: u32,
  star: u32,
  type: u16, // 1: the weapon's own skill, shown by skillName
  attackEffect: string,
  param: list(i32),
  text: string,
  skillName: string,
}) {}
