/** How long the automatic battles of the time-space relics take. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDTimeSpaceBasic } from '../../data/excel';
import type { Player, TimeSpaceRelicsChangeLog } from '../../data/struct';
import { CETimeSpaceBasic } from '../excel_extend/battleMode';
import { SDManagePrivilege } from './SDManagePrivilege';

type Level = CDTimeSpaceBasic | number;

export class SDTimeSpaceRelics {
  /** Milliseconds for so many rounds. */
  static getAFKTime(level: Level, count: number): number {
    // An unknown level takes the first row, and a missing or zero time counts as one second, which
    // keeps the divisor in `getAFKDoneCount` from being 0.
    const { maxPassTime } = rowOf(level) ?? CDTimeSpaceBasic.dataMap.getValues()[0] ?? {};
    return (maxPassTime || 1) * E_Timer.Second * count;
  }

  /**
   * In milliseconds. 0 also stands for a battle not started, an unknown level or the privilege to
   * skip, and `getAFKDoneCount` then takes all rounds as over.
   */
  static getAFKLeftTime(player: Player, level: Level): number {
    const row = rowOf(level);
    const log = row && player.battleMgr.timeSpaceRelics.getChannelLog(row.level);
    if (!row || !log?.afkStartTime || SDManagePrivilege.isCanSkipTimeSpaceRelics(player)) return 0;
    return Math.max(log.afkStartTime + SDTimeSpaceRelics.getAFKTime(row, log.afkCount) - ITimer.getServerTime(), 0);
  }

  /** Rounds of an automatic battle that are over. */
  static getAFKDoneCount(player: Player, { level, afkCount }: TimeSpaceRelicsChangeLog): number {
    const left = SDTimeSpaceRelics.getAFKLeftTime(player, level);
    // Rounding up leaves out the round still running: with 10 rounds of 60 seconds and 150 seconds
    // left, 2.5 becomes 3 and 7 are done.
    return Math.max(0, afkCount - Math.ceil(left / SDTimeSpaceRelics.getAFKTime(level, 1)));
  }
}

const rowOf = (level: Level): CDTimeSpaceBasic | null => (typeof level === 'number' ? CETimeSpaceBasic.levelConfig.get(level) : level);
