/** Views of the ladders' tables. A reward is for a band of ranks and stands under the last one. */
import type { HashMap } from '../../api/struct/HashMap';
import {
  CDBattleKingGameReward,
  CDBattleKingLevel,
  CDBattleKingRankReward,
  CDCycleReward,
  CDDayReward,
  CDRankSuccessReward,
} from '../../data/excel';
import { atOrAbove, extension, reachedRow, rowBy } from './grouping';

export class CEBattleKingLevel extends extension({
  map: rowBy(CDBattleKingLevel, ['mapId']),
}) {
  static getLevelByScore(score: number): CDBattleKingLevel | null {
    // With thresholds 0, 100 and 300, a score of 250 gets the row of 100; a score below the first
    // threshold gets null.
    return reachedRow(CDBattleKingLevel.dataMap.getValues(), 'score', score);
  }

  static getLevelName({ level, name }: CDBattleKingLevel, separator = ' '): string {
    return `竞技场${level}${separator}${name}竞技场`;
  }
}

export class CEBattleKingGameReward extends extension({
  /** Level → placing. */
  gameReward: rowBy(CDBattleKingGameReward, ['bigLevel', 'rank']),
}) {
  static getRewardConfig(score: number, rank: number): CDBattleKingGameReward | null {
    // The score picks the level, then the placing must match a row exactly: no bands apply here,
    // and a score without a level or a placing without a row gives null.
    return CEBattleKingGameReward.gameReward.get(CEBattleKingLevel.getLevelByScore(score)?.level)?.get(rank) ?? null;
  }
}

export class CEBattleKingRankReward extends extension({
  rankReward: rowBy(CDBattleKingRankReward, ['rank']),
}) {
  /** Null beyond the last band. */
  static getReward(rank: number): CDBattleKingRankReward | null {
    return atOrAbove(CEBattleKingRankReward.rankReward, rank);
  }

  /** The same for every level. */
  static getLevelRewardMap(): HashMap<number, CDBattleKingRankReward> {
    // This is the view that getReward reads, not a copy, so a change to it would change later
    // rewards.
    return CEBattleKingRankReward.rankReward;
  }
}

/**
 * Each call makes a class with a placeRankReward of its own, so day and cycle rewards stay apart
 * although they share the code.
 */
function placeRewards(source: Pick<typeof CDDayReward, 'table' | 'dataMap'>) {
  return class PlaceRewards extends extension({
    /** Division → rank. */
    placeRankReward: rowBy(source, ['warPlace', 'rank']),
  }) {
    /** The last band has no end. */
    static getReward(warPlace: number, rank: number): CDDayReward | null {
      const rewards = PlaceRewards.placeRankReward.get(warPlace);
      // With bands under 1, 10 and 50, rank 7 gets the row of 10, and rank 80 gets the row of 50,
      // where CEBattleKingRankReward would give null.
      return rewards && (atOrAbove(rewards, rank) ?? rewards.getValues().at(-1) ?? null);
    }
  };
}

export class CEDayReward extends placeRewards(CDDayReward) {}
export class CECycleReward extends placeRewards(CDCycleReward) {}

export class CERankSuccessReward extends extension({
  rankSuccessMap: rowBy(CDRankSuccessReward, ['rankType', 'id']),
}) {}
