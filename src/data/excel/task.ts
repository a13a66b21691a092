/** Quests that run all the time: the main line, the day's, the ladders of achievements, and the time online. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES } from './columns';

/** The main line is a chain from the row with the smallest id. */
export class CDMainQuest extends table('MainQuest', {
  questId: u32,
  nextQuestId: u32, // 0 at the end
  questTitle: string,
  questTxt: string,
  countType: u8, // E_TaskCountType
  ...CONDITION,
  ...RESOURCES,
  skip: u16, // E_JumpType; the first parameter of the condition goes with it
}) {}

export class CDDayQuest extends table('DayQuest', {
  questId: u32,
  randPool: u8, // each pool gives one task a day, pool 0 all of its own
  countType: u8, // E_TaskCountType
  preQuestType: u16, // what has to be done before the quest can be drawn, as the next two
  preQuestParam: list(u32),
  preQuestTarget: u32,
  ...CONDITION,
  questTypeTxt: string,
  ...RESOURCES,
  skip: u16, // E_JumpType
  advertReward: list(u32), // more after an advertisement or for sharing
  advertRewardNum: list(u32),
}) {}

/** Steps of the achievements, which are ladders of ascending ids with one condition. */
export class CDAchievementQuest extends table('AchievementQuest', {
  questId: u32,
  achievementId: u32, // the ladder
  questLevel: u16,
  ...CONDITION,
  questTypeTxt: string,
  questTxt: string,
  ...RESOURCES,
  advertReward: list(u32), // more after an advertisement or for sharing
  advertRewardNum: list(u32),
}) {}

export class CDOnlineReward extends table('OnlineReward', {
  id: u32,
  onlineTime: u16, // minutes of today
  ...RESOURCES,
  extraType: u8, // how it is claimed once more (E_ResBuyMethod), 0: not at all
}) {}
