/** When the tasks of a guild's member start anew. */
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { Player } from '../../data/struct';

export class SDGuild {
  static isNeedUpdateDailyTask({ guildMgr }: Player): boolean {
    return !!guildMgr.guildId && isOver(TimerUtils.getDayZeroTime, guildMgr.dailyTaskUpdateTime);
  }

  static isNeedUpdateWeeklyTask({ guildMgr }: Player): boolean {
    return !!guildMgr.guildId && isOver(TimerUtils.getWeekZeroTime, guildMgr.weeklyTaskUpdateTime);
  }
}

const isOver = (beginning: (ms: number) => number, time: number): boolean => beginning(ITimer.getServerTime()) > beginning(time);
