/** Views of the guild's tables, and how its tasks are drawn. */
import { MathUtils } from '../../api/math/MathUtils';
import { CDGuildFlag, CDGuildLevel, CDGuildMerchant, CDGuildQuest, CDGuildRedPacket } from '../../data/excel';
import { SDServer } from '../server_data/SDServer';
import { extension, reached, rowBy, rowsBy } from './grouping';
import { beside } from './levels';

/**
 * Declares lookup maps over the guild tables, filled by init, and builds two kinds of question on
 * them. Experience is turned into a level, from which the current, previous or next row is found.
 * Task draws first drop what has not begun by the server's day, then pick at random.
 */
export class CEGuildFlag extends extension({
  flagTypeMap: rowBy(CDGuildFlag, ['type', 'id']),
}) {}

export class CEGuildLevel extends extension({
  levelNeedExp: rowBy(CDGuildLevel, ['level'], { value: (row) => row.exp }),
}) {
  static getLevelNeedExp(level: number): number | null {
    return CEGuildLevel.levelNeedExp.get(level);
  }

  static getConfig(exp?: number | null): CDGuildLevel | null {
    return CDGuildLevel.getData(CEGuildLevel.levelOf(exp) ?? 0);
  }

  /**
   * Goes by position in the table, not by level minus one, so gaps in the levels do no harm; null
   * at the first level.
   */
  static getPreConfig(exp?: number | null): CDGuildLevel | null {
    return beside(CDGuildLevel.dataMap, CEGuildLevel.levelOf(exp), -1);
  }

  static getNextConfig(exp?: number | null): CDGuildLevel | null {
    return beside(CDGuildLevel.dataMap, CEGuildLevel.levelOf(exp), 1);
  }

  /**
   * Missing experience counts as 0. With levels 1, 2 and 3 at 0, 100 and 300, an experience of 250
   * gives 2 and exactly 300 gives 3.
   */
  private static levelOf(exp?: number | null): number | null {
    return reached(CEGuildLevel.levelNeedExp, exp ?? 0);
  }
}

export class CEGuildMerchant extends extension({
  levelGoodsMap: rowBy(CDGuildMerchant, ['guildLevel', 'id']),
}) {}

export class CEGuildQuest extends extension({
  /** Pool → task. */
  dailyQuest: rowBy(CDGuildQuest, ['randPool', 'id'], { where: (row) => row.poolType === 1 }),
  weeklyQuest: rowBy(CDGuildQuest, ['id'], { where: (row) => row.poolType === 2 }),
}) {
  /** All tasks of pool 0 and one of each other pool. */
  static randomDailyQuest(serverOpenTime: number): number[] {
    const { dailyQuest } = CEGuildQuest;
    // Keys and values of the map share their order, so the index finds the pool's tasks. A pool
    // with nothing to draw adds no id.
    return dailyQuest.getKeys().flatMap((pool, i) => {
      const tasks = CEGuildQuest.begun(dailyQuest.getValues()[i].getValues(), serverOpenTime);
      return pool === 0 ? tasks : (MathUtils.getRandomList(tasks, 1) ?? []);
    });
  }

  /** A task, or 0. */
  static randomWeeklyQuest(serverOpenTime: number): number {
    const tasks = CEGuildQuest.begun(CEGuildQuest.weeklyQuest.getValues(), serverOpenTime);
    return MathUtils.getRandomList(tasks, 1)?.[0] ?? 0;
  }

  /**
   * The start day itself counts: a task with startDay 3 is left out on day 2 and can be drawn from
   * day 3 on.
   */
  private static begun(tasks: CDGuildQuest[], serverOpenTime: number): number[] {
    const day = SDServer.getServerOpenDaysByOpenTime(serverOpenTime);
    return tasks.filter((row) => row.startDay <= day).map((row) => row.id);
  }
}

export class CEGuildRedPacket extends extension({
  taskMap: rowsBy(CDGuildRedPacket, ['questType']),
  updateMap: rowsBy(CDGuildRedPacket, ['cycle']),
  redPacketMap: rowBy(CDGuildRedPacket, ['group', 'id']),
}) {}
