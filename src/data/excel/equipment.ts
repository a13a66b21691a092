/** Equipment of heroes: levels, quenching, suits, random attributes, recast and synthesis. Rates are over 10000. */
import { list, string, table, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

export class CDEquipBasic extends table('EquipBasic', {
  id: u32,
  color: u8, // E_HeroEquipQuality
  name: string,
  part: u8, // E_HeroEquipPart
  proType: u8, // E_AttrAddType
  proId: u32, // E_PlayerPropertyId or E_HeroAttrType, by proType
  proNum: u32,
  suit: u32, // 0: none
  camp: u8, // 0: any
  wordsNum: u8, // random attributes
  skillNum: u8, // random passive skills
  icon: u32,
  text: string,
}) {}

export class CDEquipQuality extends table('EquipQuality', {
  id: u32,
  name: string,
}) {}

/** Suits; each position of the lists is a bonus. */
export class CDSuitPro extends table('SuitPro', {
  id: u32,
  name: string,
  equipNum: list(u32), // pieces that must be worn
  addType: list(u8), // E_AttrAddType
  proId: list(u32),
  proNum: list(u32),
}) {}

/** Levels by quality; ids rise with the level. */
export class CDEquipLevel extends table('EquipLevel', {
  id: u32,
  level: u16,
  expendItem: list(u32), // what the step up to this level costs
  expendNum: list(u32),
  addNum: u32, // rate that the level adds to the main attribute
  color: u8,
}) {}

/** Levels of the passive skills of all equipment. */
export class CDEquipQuench extends table('EquipQuench', {
  level: u16,
  expendItem: list(u32), // what a try at this level costs
  expendNum: list(u32),
  successRate: u32,
}) {}

export class CDEquipRandomSkill extends table('EquipRandomSkill', {
  id: u16,
  part: u8,
  skillType: u16, // decides how param grows with the quench level
  param: list(u32),
  weight: u16,
  name: string,
  text: string,
  skillNum: u8,
  color: u8,
}) {}

/** Rewards for equipment draws of the whole server; points rise with the id. */
export class CDEquipPoint extends table('EquipPoint', {
  id: u8,
  point: u16,
  ...REWARDS,
  pointGrowHour: u8,
}) {}

/** Highest values of the random attributes. */
export class CDVicePro extends table('VicePro', {
  id: u16,
  part: u8,
  addType: u32, // E_AttrAddType
  proType: u32,
  proNum: u32,
  weight: u16,
}) {}

/** Grades of a random attribute. */
export class CDRecastRate extends table('RecastRate', {
  level: u16,
  proNum: u32, // lowest share of the highest value
  weight: u16,
  label: string, // lower case once the index stands
}) {}

/** Cost of a recast by the number of attributes that stay. */
export class CDRecastExpend extends table('RecastExpend', {
  lockNum: u8,
  expendItem: list(u32),
  expendNum: list(u32),
}) {}

/** By the quality that is made, from equipment of the one below. */
export class CDSynthesis extends table('Synthesis', {
  color: u8,
  expendNum: u8, // pieces that go in
  preview1: u32,
  preview2: u32,
  preview3: u32,
  preview4: u32,
  successRate: u32,
  failDestroyNum: u8, // pieces that a failure costs
  failAddRate: u32, // what a failure adds to the player's chance
}) {}
