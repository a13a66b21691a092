/** The guild: levels, flag and tags, tasks, red packets, wishes and the travelling merchant. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, REWARDS } from './columns';

export class CDGuildConst extends table('GuildConst', {
  id: u16,
  name: string,
  param: u32, // the value of a constant with one; 0 stands for the default
  paramArr: list(u32), // the values of one with several
  str: string,
}) {}

/** Pieces of the flags. */
export class CDGuildFlag extends table('GuildFlag', {
  id: u16,
  type: u32, // E_GuildFlagType
  icon: string,
}) {}

/** Rewards of a fulfilled wish, by the grade of the hero. */
export class CDGuildHelp extends table('GuildHelp', {
  id: u16,
  rewardNum: u16, // pieces of the hero
  extraRewardItem: list(u32),
  extraRewardNum: list(u32),
}) {}

/** Tags that a guild describes itself with. */
export class CDGuildLabel extends table('GuildLabel', {
  id: u16,
  text: string,
  color: string, // RRGGBB
  type: u8,
}) {}

export class CDGuildLevel extends table('GuildLevel', {
  level: u16,
  exp: u32, // total experience from which the level holds
  maxPlayer: u16,
  vicePresident: u16, // posts, as officer
  officer: u16,
}) {}

export class CDGuildLog extends table('GuildLog', {
  id: u16, // E_GuildLog
  text: string, // "&0&" stands for the first parameter
}) {}

export class CDGuildMerchant extends table('GuildMerchant', {
  id: u16,
  ...REWARDS,
  highPrice: u16,
  lowPrice: u16,
  cutPrice: list(u16), // what the bargains take off, one after the other
  guildLevel: u16,
}) {}

/** Rewards for the task points of the guild. */
export class CDGuildProcessReward extends table('GuildProcessReward', {
  id: u16,
  needPoint: u16,
  ...REWARDS,
}) {}

export class CDGuildQuest extends table('GuildQuest', {
  id: u16,
  poolType: u8, // 1 daily, 2 weekly
  randPool: u8, // each pool gives one task a day, pool 0 all of its own
  ...CONDITION,
  ...REWARDS,
  questTypeTxt: string,
  skip: u16, // E_JumpType
  addPoint: u16, // for the guild, as addGuildExp
  addGuildExp: u16,
  startDay: u8, // first day of the server on which it is drawn
}) {}

/** Red packets that members earn by a task and send to the guild. */
export class CDGuildRedPacket extends table('GuildRedPacket', {
  id: u16,
  cycle: u8, // E_UpdateType
  ...CONDITION,
  rewardDiamond: u32,
  questTypeTxt: string,
  skip: u16, // E_JumpType
  name: string,
  group: u8, // of which one after the other is offered
}) {}
