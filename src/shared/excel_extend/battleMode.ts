/** Views of the tables of tower, online royale and relics. */
import { CDExerciseBasic, CDRunBasic, CDRunReward, CDRunStarLevel, CDTimeSpaceBasic } from '../../data/excel';
import { extension, reachedRow, rowBy, rowsBy } from './grouping';

export class CEExerciseBasic extends extension({
  /** Floor → level. */
  exerciseMap: rowBy(CDExerciseBasic, ['chapterId', 'id']),
}) {}

export class CERunBasic extends extension({
  bigLevel: rowBy(CDRunBasic, ['bigLevel']),
  rankLevelMap: rowsBy(CDRunBasic, ['bigLevel']),
}) {}

export interface ScoreZone {
  minV: number;
  maxV: number;
}

export class CERunStarLevel extends extension({
  /** Big level → rank. */
  starLevelMap: rowBy(CDRunStarLevel, ['bigLevel', 'rank']),
  starNameMap: rowBy(CDRunStarLevel, ['bigLevel'], { value: (row) => row.name, first: true }),
  /** Only the ranks with a reward. */
  starRankMap: rowBy(CDRunStarLevel, ['bigLevel', 'rank'], { where: (row) => row.sectionLabel > 0 }),
}) {
  /** All ranks, by rising score. */
  private static ranks: CDRunStarLevel[] = [];

  static override init(): void {
    super.init();
    CERunStarLevel.ranks = CERunStarLevel.starLevelMap.getValues().flatMap((ranks) => ranks.getValues());
  }

  static getConfig(score: number): CDRunStarLevel | null {
    return reachedRow(CERunStarLevel.ranks, 'exp', score);
  }

  /** The big level. */
  static getRankLevel(score: number): number {
    return CERunStarLevel.getConfig(score)?.bigLevel ?? 1;
  }

  static getStartLevel(score: number): number {
    return CERunStarLevel.getConfig(score)?.rank ?? 0;
  }

  /** Where the score's big level begins and ends; the highest one ends with its last rank. */
  static getScoreZone(score: number, zone: ScoreZone = { minV: 0, maxV: 0 }): ScoreZone {
    const { starLevelMap, getRankLevel } = CERunStarLevel;
    const level = getRankLevel(score);
    const ranks = starLevelMap.get(level)?.getValues();
    zone.minV = ranks?.[0].exp ?? 0;
    zone.maxV = (starLevelMap.get(level + 1)?.getValues()[0] ?? ranks?.at(-1))?.exp ?? 0;
    return zone;
  }
}

export class CERunReward extends extension({
  /** Big level → placing. */
  rewardMap: rowBy(CDRunReward, ['bigLevel', 'rank']),
}) {
  static getRewardConfig(score: number, place: number): CDRunReward | null {
    return CERunReward.rewardMap.get(CERunStarLevel.getRankLevel(score))?.get(place) ?? null;
  }
}

export class CETimeSpaceBasic extends extension({
  levelConfig: rowBy(CDTimeSpaceBasic, ['level']),
}) {}
