/** The dice board: boards and their cells, events, daily quests, the limited activity and the fund. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES, REWARDS } from './columns';

/** Boards (`E_MGChessboardType`); the hall boards are also the board levels. */
export class CDMiniWorldBasic extends table('MiniWorldBasic', {
  id: u16,
  cellCount: u16,
  maxDef: u8, // most shields
  diceNum: u8, // dice in a roll
  eventType: list(u16), // E_MiniWorldEventType
  eventWeight: list(u16),
  needPopularity: u32, // for this level, as needVenue
  needVenue: list(u16),
  ...REWARDS,
  addDiceMax: u8, // added to the number up to which dice recover
  newCells: list(u16), // kinds of cells that appear first at this level
  actPoint: u8,
}) {}

export class CDMiniWorldBoard extends table('MiniWorldBoard', {
  id: u16,
  worldId: u16,
  cellNum: u16, // from 1 on, in the order of play
  cellType: u16, // E_MiniWorldCellType
  cellParam: list(u32), // a device area, a street building or a resource
}) {}

export class CDMiniWorldCellType extends table('MiniWorldCellType', {
  id: u16, // E_MiniWorldCellType
  cellType: string, // name
  param: list(u32),
  param2: list(u32),
  tips: string,
}) {}

/** Constants of the board; `E_MiniWorldConstant` names some. */
export class CDMiniWorldConst extends table('MiniWorldConst', {
  id: u16,
  name: string,
  param: u32, // the value of a constant with one; 0 stands for the default
  paramArr: list(u32), // the values of one with several
  str: string,
}) {}

export class CDMiniWorldEvent extends table('MiniWorldEvent', {
  id: u16,
  weight: u16,
  eventType: u16, // E_MiniWorldEventType
  duration: u32, // minutes
  param1: list(u32),
  param2: list(u32),
  param3: list(u32),
  title: string,
  text: string, // "&&" stands for the reward
  text2: string,
  text3: string,
  picture: u8,
}) {}

/** Cycles of the limited activity, in which some kinds of cells bring points. */
export class CDMiniWorldLimitActBasic extends table('MiniWorldLimitActBasic', {
  id: u8,
  startTime: u16,
  duration: u32, // minutes, as cdTime
  cdTime: u32,
  point: u8, // for each stop on such a cell
  type: list(u16), // E_MiniWorldCellType
  nextId: u8,
  goodsId: u32, // opens the paid track
  finalRewardId: u32,
}) {}

/** Tiers of a cycle, with a free and a paid track. */
export class CDMiniWorldLimitAct extends table('MiniWorldLimitAct', {
  id: u16,
  cycle: u8,
  giftLevel: u8,
  point: u16, // from which the tier can be claimed
  ...REWARDS,
  advanceRewardType: list(u32),
  advanceReward: list(u32),
  advanceRewardNum: list(u32),
}) {}

/** Rewards of a week for the points of the daily quests. */
export class CDMiniWorldQuestReward extends table('MiniWorldQuestReward', {
  id: u8,
  point: u16,
  itemType: list(u32), // E_RewardType
  ...RESOURCES,
}) {}

export class CDMiniWorldQuest extends table('MiniWorldQuest', {
  questId: u32,
  randPool: u8,
  countType: u8, // E_TaskCountType
  preQuestType: u16, // what has to be done before the quest can be drawn, as the next two
  preQuestParam: list(u32),
  preQuestTarget: u32,
  ...CONDITION,
  questTypeTxt: string,
  ...RESOURCES,
  rewardPoint: u32,
  skip: u16, // E_JumpType
  needNimiLevel: u8, // board level
}) {}

/** Shares of the fund by place. */
export class CDMiniWorldFunny extends table('MiniWorldFunny', {
  id: u32,
  rank: u16, // last place of the band
  rewardNum: list(u32), // share of the fund over 10000
}) {}
