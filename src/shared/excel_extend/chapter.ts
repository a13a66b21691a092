/** Views of the campaign and of the waves of monsters. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { HashMap } from '../../api/struct/HashMap';
import {
  CDBossReward,
  CDChapterAuto,
  CDChapterBoss,
  CDChapterPassReward,
  CDChapterProp,
  CDEnergyChapter,
  CDExerciseChapter,
  CDOutboardChapter,
  CDRunChapter,
  CDSmallBossChapter,
  CDTimeSpaceRelics,
} from '../../data/excel';
import { extension, groupSum, rowBy, rowsBy } from './grouping';

export class CEChapterAuto extends extension({
  /** Chapter → boss level → small level. A boss level stands there even when none of its small levels has monsters. */
  chapters: rowBy(
    CDChapterAuto,
    ['chapterId', 'level', (row) => ((row.monster1 && row.num1) || (row.monster2 && row.num2) ? row.smallLevel : null)],
    { where: (row) => row.smallLevel > 0 },
  ),
}) {
  /** Groups of monsters in a row, here and in the table of invasions. */
  static readonly MONSTER_COUNT = 2;
  static firstBossChapter: CDChapterAuto | null = null;

  static override init(): void {
    super.init();
    const rows = CDChapterAuto.dataMap.getValues();
    CEChapterAuto.firstBossChapter = rows.find((row) => row.smallLevel > 0 && row.gotoBossType === 2) ?? null;
  }

  static getConfig(chapterId: number, level: number, smallLevel: number): CDChapterAuto | null {
    return CEChapterAuto.chapters.get(chapterId)?.get(level)?.get(smallLevel) ?? null;
  }

  static getBossLevelLastSmallLevel(chapterId: number, level: number): CDChapterAuto | null {
    return CEChapterAuto.chapters.get(chapterId)?.get(level)?.getValues().at(-1) ?? null;
  }

  static getChapterLastSmallLevel(chapterId: number): CDChapterAuto | null {
    return CEChapterAuto.chapters.get(chapterId)?.getValues().at(-1)?.getValues().at(-1) ?? null;
  }

  static getNextAutoLevel(chapterId: number, level: number, smallLevel: number): CDChapterAuto | null {
    const { getConfig } = CEChapterAuto;
    return getConfig(chapterId, level, smallLevel + 1) ?? getConfig(chapterId, level + 1, 1) ?? getConfig(chapterId + 1, 1, 1);
  }

  /** First small level of the next boss level; an empty one is passed over for the next chapter. */
  static getNextBossLevelConfig(chapterId: number, level: number): CDChapterAuto | null {
    const { chapters } = CEChapterAuto;
    const levels = chapters.get(chapterId);
    if (!levels) return null;
    return behind(levels, level)?.getValues()[0] ?? behind(chapters, chapterId)?.getValues()[0]?.getValues()[0] ?? null;
  }
}

/** The value that follows the key; the first one when the map does not have it. */
const behind = <V>(map: HashMap<number, V>, key: number): V | undefined =>
  map.getValues()[BinarySearch.getIndexNumberString(map.getKeys(), key) + 1];

const BOSS_LEVEL = ['chapterId', 'bossLevel'] as const;

/** Waves of monsters, for all tables that hold some. */
function waves(source: Pick<typeof CDChapterBoss, 'table' | 'dataMap'>) {
  return class Waves extends extension({
    /** Chapter → boss level → place in the sequence. */
    chapters: rowBy(source, [...BOSS_LEVEL, 'bornIndex']),
    /** Chapter → boss level → ms until all waves are there. */
    chapterTotalTime: groupSum(source, BOSS_LEVEL, (row) => row.bornInterval * 1000),
    /** Chapter → boss level → number of monsters. */
    monsterCountMap: groupSum(source, BOSS_LEVEL, (row) => row.num1 + row.num2 + row.num3 + row.num4),
  }) {
    /** Row → ms from the start of the battle to its wave. Beyond 32 bits in the idle battle. */
    static readonly chapterDelay = new HashMap<number, number>();

    static override init(): void {
      super.init();
      for (const levels of Waves.chapters.getValues()) {
        for (const rows of levels.getValues()) {
          let due = 0;
          for (const row of rows.getValues()) Waves.chapterDelay.put(row.id, (due += row.bornInterval * 1000));
        }
      }
    }
  };
}

/** Each monster of each wave, as rows of their own. */
const monsters = {
  table: CDChapterBoss.table,
  dataMap: {
    getValues: () =>
      CDChapterBoss.dataMap
        .getValues()
        .flatMap(({ chapterId, bossLevel, monster1, monster2, monster3, monster4 }) =>
          [monster1, monster2, monster3, monster4].map((monster) => ({ chapterId, bossLevel, monster })),
        ),
  },
};
const monstersOf = rowsBy(monsters, BOSS_LEVEL, { where: (row) => row.monster > 0, value: (row) => row.monster, distinct: true });

export class CEChapterBoss extends waves(CDChapterBoss) {
  /** Chapter → boss level → its monsters. */
  static readonly chapterMonsterMap = monstersOf.made;

  static override init(): void {
    super.init();
    monstersOf.fill(monstersOf.made);
  }

  static getBossCount(): number {
    return 1;
  }
}

export class CEExerciseChapter extends waves(CDExerciseChapter) {
  static getBossCount(): number {
    return 1;
  }
}

export class CERunChapter extends waves(CDRunChapter) {}
export class CEEnergyChapter extends waves(CDEnergyChapter) {}
export class CETimeSpaceRelics extends waves(CDTimeSpaceRelics) {}

export class CEOutboardChapter extends waves(CDOutboardChapter) {
  /** Without an interval a wave of the idle battle comes only once the field is clear: its time is never reached. */
  static override init(): void {
    for (const row of CDOutboardChapter.dataMap.getValues()) row.bornInterval ||= 3_600_000;
    super.init();
  }
}

export class CESmallBossChapter extends extension({
  /** Small level → step. */
  chapter: rowBy(CDSmallBossChapter, ['autoChapterId', 'goIndex']),
}) {}

export class CEBossReward extends extension({
  chapters: rowBy(CDBossReward, BOSS_LEVEL),
  /** Level of the player → the boss levels that it opens. */
  playerLevelMap: rowBy(CDBossReward, ['needPlayerLevel', 'id']),
}) {}

export class CEChapterPassReward extends extension({
  chapters: rowBy(CDChapterPassReward, BOSS_LEVEL),
  /** By the key of the player's log of taken rewards. */
  getRewardMap: rowBy(CDChapterPassReward, ['getRewardKey']),
  /** By the key of the player's log of passed levels. */
  passMap: rowBy(CDChapterPassReward, ['passKey']),
}) {
  /** A boss level counts as passed with its last small level; without any it never does. */
  static override init(): void {
    for (const row of CDChapterPassReward.dataMap.getValues()) {
      row.getRewardKey = `${row.chapterId}-${row.bossLevel}`;
      row.passKey = `${row.getRewardKey}-${CEChapterAuto.getBossLevelLastSmallLevel(row.chapterId, row.bossLevel)?.smallLevel ?? ''}`;
    }
    super.init();
  }
}

const propsOf = (chapterType: number) => rowBy(CDChapterProp, BOSS_LEVEL, { where: (row) => row.chapterType === chapterType });

/** Chapter → boss level, apart for the play types that have props of their own. */
export class CEChapterProp extends extension({
  chapterMap: propsOf(1),
  towerChapterMap: propsOf(2),
  timeExtremeChapterMap: propsOf(3),
  dominatorChapterMap: propsOf(4),
  battleKingChapterMap: propsOf(5),
}) {
  static override init(): void {
    super.init();
    for (const { chapterType } of CDChapterProp.dataMap.getValues())
      if (chapterType < 1 || chapterType > 5) console.error(`未知的战斗掉落地图类型：${chapterType}`);
  }
}
