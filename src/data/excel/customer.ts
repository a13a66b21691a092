/** Customers, how close they are to the player, and what they write. Rates are over 10000. */
import { list, string, table, u8, u16, u32 } from '../table';
import { RESOURCES } from './columns';

/** The skills are read by position, a group of three columns each. */
export class CDCustomer extends table('Customer', {
  id: u16, // E_BIZCustomerType
  name: string,
  starLevel: u8,
  label: list(u8),
  petPhrase: string,
  giftItem: list(u32),
  condition: u8, // E_BIZCustomerUnlockCondition
  conditionArg: list(u32),
  needHeroId: list(u32),
  addAttr: list(u16),
  addNum: list(u32),
  s1: u8, // E_BIZCustomerSkillType
  p1: list(u32),
  s1Desc: string,
  s2: u8,
  p2: list(u32),
  s2Desc: string,
  s3: u8,
  p3: list(u32),
  s3Desc: string,
  weight: u32, // of the draw among the player's customers
}) {}

/** What depends on a customer's star. */
export class CDCustomerStar extends table('CustomerStar', {
  star: u8,
  trainProb: u16, // chance of a training
  projectAdd: u16,
  project1Num: u16, // weights of asking for one service and for two
  project2Num: u16,
}) {}

/** Levels of closeness, for each star. */
export class CDCustomerLevel extends table('CustomerLevel', {
  id: u32,
  quality: u8, // star
  level: u8,
  exp: u32, // from here on
  friend: u8,
  qualityDesc: string,
  ...RESOURCES,
  projectAdd: u32,
}) {}

/** Levels of the handbook; the bonuses of all levels add up. */
export class CDCustomerHandbook extends table('CustomerHandbook', {
  level: u16,
  needExp: u16, // from here on
  rewardItem: u16,
  rewardNum: u16,
  addProperty1: u16, // coins a minute
  addProperty2: u16, // rate on offline income
}) {}

export class CDCustomerSkill extends table('CustomerSkill', {
  id: u32, // E_BIZCustomerSkillType
  name: string,
  skillIcon: string,
}) {}

export class CDCustomerLabel extends table('CustomerLabel', {
  id: u8,
  text: string,
}) {}

export class CDCustomerRoster extends table('CustomerRoster', {
  rosterLeave: u8,
  leavePoint: u16, // for the step to this level
  leaveAward: list(u32),
  awardNum: list(u32),
}) {}

export class CDCustomerRosterPoint extends table('CustomerRosterPoint', {
  customerStar: u8,
  starPoint: u8,
}) {}

/** Lines of the messages that customers send. A conversation starts with its lowest id. */
export class CDCustomerMassage extends table('CustomerMassage', {
  id: u32,
  type: u16,
  customerId: u32,
  sectionId: u32,
  endMark: u8, // the last line
  senderId: string, // 0 or less for the player
  name: string,
  text: string,
  optionA: string,
  optionASkip: u32, // next line after the first answer
  optionB: string,
  optionBSkip: u32,
  natureSkip: u32, // next line without a choice
}) {}

/** The same for heroes. */
export class CDHeroMassage extends table('HeroMassage', {
  id: u32,
  type: u16,
  heroId: u32,
  sectionId: u32,
  endMark: u8,
  senderId: string,
  name: string,
  text: string,
  optionA: string,
  optionASkip: u32,
  optionB: string,
  optionBSkip: u32,
  natureSkip: u32,
}) {}

/** Rewards of a finished conversation. */
export class CDMassageType extends table('MassageType', {
  type: u16,
  sendChance: string,
  rewardItem: u16,
  rewardNum: u16,
}) {}

export class CDCheerOn extends table('CheerOn', {
  id: u16,
  day: string,
  outline: string,
  actor1: u16,
  actor2: u16,
  group1: string,
  group2: string,
  text1: string,
  text2: string,
  optionText1: string,
  optionText2: string,
  transpond: list(u32),
  ticketId: u32,
  winReward: list(u32),
  winNum: list(u32),
  lostReward: list(u32),
  lostNum: list(u32),
}) {}
