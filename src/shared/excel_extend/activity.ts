/** Views of the activities' tables. */
import {
  CDBingoProgress,
  CDBingoQuest,
  CDDayAmountActivityReward,
  CDLimitRankBasic,
  CDLimitRankGift,
  CDLimitRankReward,
  CDLimitRankTarget,
  CDLimitTimeActQuest,
  CDLoginActivityReward,
  CDLuckyFishBasic,
  CDLuckyFishLexicon,
  CDMeetingStar,
  CDNewHappyMall,
  CDPayAmountActivityReward,
  CDPayDayActivityReward,
  CDRelicPassportReward,
  CDRelicQuest,
  CDRelicQuestChapter,
  CDSevenDayQuest,
  CDSevenDayReward,
  CDSignProccessReward,
  CDSignReward,
  CDWeaponTask,
} from '../../data/excel';
import { atOrAbove, extension, rowBy, rowsBy } from './grouping';

/**
 * rowsBy ends in a list, so tasks that share a questType stay together, while rowBy, used further
 * down, ends in one row for each path of keys.
 */
export class CEWeaponTask extends extension({
  taskTypeMap: rowsBy(CDWeaponTask, ['questType']),
}) {}

export class CESevenDayQuest extends extension({
  /** Activity → day → quest. */
  dayMap: rowBy(CDSevenDayQuest, ['activityId', 'day', 'id']),
}) {}

export class CESevenDayReward extends extension({
  /** Activity → level. */
  sevenDayReward: rowBy(CDSevenDayReward, ['activityId', 'level']),
}) {}

export class CENewHappyMall extends extension({
  goodsMap: rowsBy(CDNewHappyMall, ['group']),
}) {}

/**
 * The outer key is the row's type, not an activityId as in the seven-day tables.
 */
export class CELoginActivityReward extends extension({
  /** Activity → day. */
  rewardMap: rowBy(CDLoginActivityReward, ['type', 'day']),
}) {}

export class CESignReward extends extension({
  /** Period → day. */
  signRewardMap: rowBy(CDSignReward, ['periods', 'signDay']),
}) {}

export class CESignProcessReward extends extension({
  /** Period → signed days. */
  signProcessRewardMap: rowBy(CDSignProccessReward, ['num', 'days']),
}) {}

export class CEPayAmountActivityReward extends extension({
  rewardMap: rowsBy(CDPayAmountActivityReward, ['activityId']),
}) {}

export class CEPayDayActivityReward extends extension({
  rewardMap: rowsBy(CDPayDayActivityReward, ['activityId']),
}) {}

/**
 * There is no activity level here, unlike in the two classes above: the outer key is the day, and
 * the id keeps several rewards of one day apart.
 */
export class CEDayAmountActivityReward extends extension({
  rewardMap: rowBy(CDDayAmountActivityReward, ['day', 'id']),
}) {}

export class CELimitTimeActQuest extends extension({
  /** Set → tab → quest. */
  taskCategoryMap: rowBy(CDLimitTimeActQuest, ['cycle', 'catalogue', 'questId']),
}) {}

export class CEMeetingStar extends extension({
  /** Hero → the meetings with him. */
  starMap: rowsBy(CDMeetingStar, ['starId']),
}) {}

export class CELuckyFishBasic extends extension({
  /** Cycle → level. */
  levelMap: rowBy(CDLuckyFishBasic, ['cycle', 'level']),
}) {}

export class CELuckyFishLexicon extends extension({
  /** Name of a poem → its lines. */
  poemMap: rowsBy(CDLuckyFishLexicon, ['name']),
}) {}

export class CEBingoProgress extends extension({
  /** Cycle → round → reward. */
  rewardMap: rowBy(CDBingoProgress, ['cycle', 'round', 'id']),
}) {}

/**
 * Both views read the same table, once by catalogue and once by questType; questId as the last key
 * keeps the quests of one group apart.
 */
export class CEBingoQuest extends extension({
  catalogueTaskMap: rowBy(CDBingoQuest, ['catalogue', 'questId']),
  taskTypeMap: rowBy(CDBingoQuest, ['questType', 'questId']),
}) {}

export class CERelicQuestChapter extends extension({
  chapter: rowsBy(CDRelicQuestChapter, ['relicId']),
}) {}

/**
 * Grouped by chapter alone: quests of different relics that carry the same chapter value would
 * share one list.
 */
export class CERelicQuest extends extension({
  task: rowsBy(CDRelicQuest, ['chapter']),
}) {}

export class CERelicPassportReward extends extension({
  levelReward: rowsBy(CDRelicPassportReward, ['relicId']),
}) {}

export class CELimitRankBasic extends extension({
  typeMap: rowsBy(CDLimitRankBasic, ['rankType']),
}) {
  static getServerRankTypeByRankType(rankType: number): number {
    // Several rows may share a rankType, and the first one answers for all of them; a rankType
    // without rows gives 0.
    return CELimitRankBasic.typeMap.get(rankType)?.[0].serverRankType ?? 0;
  }
}

/**
 * Despite the same field name, the key is a basicId here and in CELimitRankGift, whereas
 * CELimitRankBasic.typeMap goes by rankType.
 */
export class CELimitRankTarget extends extension({
  typeMap: rowsBy(CDLimitRankTarget, ['basicId']),
}) {}

export class CELimitRankGift extends extension({
  typeMap: rowsBy(CDLimitRankGift, ['basicId']),
}) {}

export class CELimitRankReward extends extension({
  /** Season → last place of the band. */
  rewardMap: rowBy(CDLimitRankReward, ['basicId', 'rank']),
}) {
  /** Nothing for a place behind the last band, or ahead of the first listed one. */
  static getRewardConfig(basicId: number, rank: number): CDLimitRankReward | null {
    const bands = CELimitRankReward.rewardMap.get(basicId);
    // With bands under 3, 10 and 50, place 7 gets the row of 10 and place 51 gets null. Place 2
    // lies before the first key, and without the comparison atOrAbove would hand it the row of 3.
    // An unknown basicId gives null too.
    return bands && rank >= bands.getKeys()[0] ? atOrAbove(bands, rank) : null;
  }
}
