/** Halls, extensions and ranks of the business, and those who walk through the mansion. */
import { i16, i32, list, string, table, u8, u16, u32 } from '../table';
import { REWARDS } from './columns';

/** The mansion, the halls and the street. Places are rows and columns of the walk grid. */
export class CDVenue extends table('Venue', {
  id: u8, // E_BIZVenueType
  name: string,
  needPlayerLevel: u16,
  capacity: u16,
  enterWeight: u16, // how strongly it draws customers
  unlockTime: u32, // seconds
  waitingInLine: u32, // ms added to a customer's patience
  dispatchHeroNum: u8,
  enterDevId: u16, // device types at the entrance and the exit
  exitDevId: u16,
  maxQueueNumInside: u8,
  maxQueueNumOutsite: u8,
  queenPos: list(i32),
  enterPos: list(i32),
  exitPos: list(i32),
}) {}

/** Extensions of the business. */
export class CDExtendBuilding extends table('ExtendBuilding', {
  extendType: u16, // E_ExtendBuilding
  typeName: string,
  need5d: list(u16), // an attribute of the owner and its level
  needPopularity: u16,
  expendItem: u32,
  expendNum: u32,
  rewardPop: u16,
  needPlayerLevel: u16,
  rank: u16,
  mainQuestId: u32, // quest after which the player is told, 0 for at once
}) {}

/** Ranks of the business. A row holds what rising to it needs and gives; rates are over 10000. */
export class CDVenueLevel extends table('VenueLevel', {
  level: u32,
  name: string,
  lvUpNeedPop: u16,
  lvUpNeedLevel: u16,
  lvUpNeedItem: u16,
  ...REWARDS,
  addEnergy: u16, // to the cap of the vitality
  addEarnSpeed: u32, // rate on all income
  reviveTime: u16,
  heroSpeedBus: u32,
  afkTime: u32, // ms added to the longest idle income
  fightTime: u32, // ms added to the longest idle battle
  signDx: i16, // place of the sign at the mansion
  signDy: i16,
}) {}

/** How many halls a new customer means to visit. */
export class CDVenueVisit extends table('VenueVisit', {
  id: u32,
  customerStar: u8,
  unlockNum: u8, // halls of the player
  visitRate: list(u32), // over 10000, for 1 hall, 2 halls …
}) {}

/** Passers-by who bring customers when tapped. The first row is the usual one. */
export class CDVisitor extends table('Visitor', {
  id: u32,
  name: string,
  needClickCount: u16,
  customerCount: u16,
  speed: u16,
  isClickStop: u8,
  generateArg: list(u32), // [n, chance over 10000]: every nth visitor may be of this kind
  unlockPopularity: u16,
}) {}

/** Characters with an effect on the business. */
export class CDNpc extends table('Npc', {
  id: u32, // E_BIZNpcType
  name: string,
  title: string,
  effect: string,
  information: string,
  speed: u16,
  generateArg: list(u32), // [visitors or ms from one visit to the next, ms from the login if not as many]
  effectArg: list(u32),
  needClickCount: u16,
  isClickStop: u8,
  stopDuration: u32, // ms
  npcBubble: string,
  addPlayerProType: list(u16),
  addPlayerProValue: list(u32),
}) {}

export class CDNpcInfo extends table('NpcInfo', {
  id: u32,
  nickname: string,
  avatar: u32,
}) {}
