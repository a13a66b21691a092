/** The shops of the street, the work that heroes do there and their skills for the business. */
import { i32, list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES } from './columns';

/** Shops. The four preferences are read by position. */
export class CDBlockBuilding extends table('BlockBuilding', {
  id: u8, // E_BIZStreetBuilding
  name: string,
  needPlayerLevel: u16,
  unlockProperty: list(u16),
  unlockNum: list(u16),
  jobRequirement: list(u8), // E_BIZBlockAttribute
  develop5dNum: u16,
  experience5dNum: u16,
  preferWeather: list(u32),
  preferDate: list(u32),
  preferTime: list(u32),
  preferMood: list(u32),
  watchPos: list(i32),
  waitPos: list(i32),
  exitPos: list(i32),
  centerPos: list(i32),
  rewardPos: list(i32),
  dropRate: list(u16),
}) {}

/** Levels of the shops, with what a visit pays. */
export class CDBlockBuildingLevel extends table('BlockBuildingLevel', {
  id: u16,
  buildingId: u8,
  level: u16,
  bigLevel: u8,
  name: string,
  needCoin: u32,
  needVisitorNum: u32,
  needCustomerLabel: u8,
  needCustomerLevel: u8,
  needCustomerCount: u8,
  unlockTime: u32, // seconds of construction
  coin: u32,
  martial: u32,
  energy: u32,
  starSoul: u32,
  dropProb: u16,
  dropItem: u32,
  dropNum: u32,
  maxStarSoul: u32, // a day
  heroWorkNum: u8,
  workTime: u16, // hours
}) {}

/** Grades of the heroes' work in a shop: what each attribute needs, and what it pays. */
export class CDBlockProfit extends table('BlockProfit', {
  id: u16,
  buildId: u8,
  level: string, // a letter with + or -
  levelId: u8,
  sensibility: u32,
  wise: u32,
  power: u32,
  enthusiasm: u32,
  affinity: u32,
  coin: u32,
  martial: u32,
  starSoul: u32,
  energyFragments: u32,
  reward: list(u32), // what the shop's work pays at all; read from its lowest grade
  diamond: u16,
}) {}

export class CDReputationLevelup extends table('ReputationLevelup', {
  level: u16,
  reputation: u32, // from here on
  customerInRate: u32, // over 10000, for customers who leave the mansion
  incomeAddtion: u16,
}) {}

/** Tasks that heroes bring to the shops. */
export class CDHeroQuestGroup extends table('HeroQuestGroup', {
  id: u16,
  questArr: list(u32),
  ...RESOURCES,
  shopId: u8, // 0 for every shop
  hero: list(u16),
  isCustomer: u8, // customers are to be found
  weight: u32,
  heroText: string,
  start: u16,
  color: u8,
  needDevice: list(u16),
  unlockId: u16,
  gameId: u16,
}) {}

export class CDHeroQuest extends table('HeroQuest', {
  questId: u32,
  questType: u32, // E_TaskType
  param: list(u32),
  target: u32,
  questTypeTxt: string,
  skip: u32, // E_JumpType
}) {}

/** Skills that heroes have for the business. */
export class CDJobSkill extends table('JobSkill', {
  id: u32,
  effectType: u8, // E_BIZJobSkillType
  param: list(u32), // each effect reads its own
  skillEffect: string, // &0& stands for the first parameter, grown with the level
  skillIcon: string,
  readType: u8, // how the parameters grow in the text
  validVenue: list(u16), // halls or shops, empty for all
  venueSon: list(u16),
}) {}

/** What a hero's stars bring: a row for each star, ids rising with the stars. */
export class CDStarBusinessSkill extends table('StarBusinessSkill', {
  id: u32,
  hero: u32,
  star: u8,
  businessSkill: u32,
  skillLevel: u8,
  skillName: string,
  skillText: string,
  bigIcon: string,
}) {}

/** Levels of a hero's stationing. */
export class CDJobSkillLevel extends table('JobSkillLevel', {
  id: u32,
  heroId: u32,
  name: string,
  jobSkill: list(i32),
  skillLevel: u16,
  expendItem: list(i32),
  itemNum: list(i32), // of this level
}) {}
