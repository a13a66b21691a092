/** Activities that are played: the poems of the lucky fish, the balloons of the bingo, the relics. */
import { list, string, table, u8, u16, u32 } from '../table';
import { CONDITION, RESOURCES, REWARDS } from './columns';

/** Prizes of a lottery by the level of the winning line. */
export class CDLuckyFishBasic extends table('LuckyFishBasic', {
  id: u32,
  cycle: u16,
  level: u8,
  goodsId: u32, // whose purchase brings a line of this level
  ...REWARDS,
  prizeNum: u16, // winners
}) {}

/** What only one of all players wins. */
export class CDLuckyFishCycle extends table('LuckyFishCycle', {
  cycle: u16,
  ...REWARDS,
}) {}

/** Lines of poems; those of one name make a poem. */
export class CDLuckyFishLexicon extends table('LuckyFishLexicon', {
  id: u32,
  level: u8,
  name: string,
  text: string,
}) {}

/** Lines of the board: 1 a row, 2 a column, 3 a diagonal, each by its number. */
export class CDBingoConnect extends table('BingoConnect', {
  id: u8,
  siteType: u8,
  siteId: u8,
  rewardType: u32, // E_RewardType
  rewardItem: u32,
  rewardNum: u32,
}) {}

/** Rewards for the number of complete lines. */
export class CDBingoProgress extends table('BingoProgress', {
  id: u8,
  cycle: u16,
  round: u8,
  progress: u8,
  ...REWARDS,
}) {}

export class CDBingoQuest extends table('BingoQuest', {
  questId: u32,
  catalogue: u8, // 1 activity, 2 diamonds, 3 payments
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questTitle: string,
  ...RESOURCES,
  skip: u16, // E_JumpType
}) {}

/** Periods of the relics. The passport's advanced track is a goods of its own. */
export class CDRelicBasic extends table('RelicBasic', {
  id: u16,
  passportGoodsId: u32,
  passportFinalRewardType: u32, // E_RewardType
  passportFinalRewardItem: u32,
  passportFinalRewardNum: u32,
  passportFinalNumber: u16, // claimed tasks that it takes
  everyDayGoodsId: list(u32),
  everyDayGoodsPack: u32, // sells these at once
  relicShop: u16,
  passportExtraExp: u32,
}) {}

/** Chapters of tasks. The id is 100 times the period and the chapter's number. */
export class CDRelicQuestChapter extends table('RelicQuestChapter', {
  id: u32,
  relicId: u16,
  ...REWARDS,
}) {}

export class CDRelicQuest extends table('RelicQuest', {
  id: u32,
  chapter: u32,
  countType: u8, // E_TaskCountType
  ...CONDITION,
  questText: string,
  ...REWARDS,
  skip: u16, // E_JumpType
}) {}

/** Levels of the relic passport, with a free and an advanced track. */
export class CDRelicPassportReward extends table('RelicPassportReward', {
  id: u32,
  relicId: u16,
  needCompleteTaskCount: u16,
  ...REWARDS,
  advanceRewardType: list(u32),
  advanceReward: list(u32),
  advanceRewardNum: list(u32),
}) {}
