// Where a difficulty of the relics stands, and how far its automatic fight has come.

import { TimerUtils } from '../../api/timer/TimerUtils';
import type { CDTimeSpaceBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TimeSpaceRelics, TimeSpaceRelicsChangeLog } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDTimeSpaceRelics } from '../../shared/server_data/SDTimeSpaceRelics';
import { fill } from '../kit/fill';

export enum E_TimeSpaceRelicsCellState {
  UnOpen,
  GetReward,
  Fight,
  AutoFight,
  WaitAutoFight,
}

/**
 * Zero or less means that the run is over or that there is none; the callers only test for more
 * than 0.
 */
const timeLeft = (level: number): number => SDTimeSpaceRelics.getAFKLeftTime(MyServer.sdPlayer, level);

export class TimeSpaceRelicsUtils {
  static get record(): TimeSpaceRelics {
    return MyServer.sdPlayer.battleMgr.timeSpaceRelics;
  }

  static getState({ level }: CDTimeSpaceBasic): E_TimeSpaceRelicsCellState {
    const { record } = TimeSpaceRelicsUtils;
    const { UnOpen, GetReward, Fight, AutoFight, WaitAutoFight } = E_TimeSpaceRelicsCellState;
    // record.level is the highest difficulty beaten. If it is 4, then 5 can be fought, 6 is not
    // open, and 4 and below go on to the automatic fight.
    if (level > record.level) return level === record.level + 1 ? Fight : UnOpen;
    const log = record.getChannelLog(level);
    // Without a log, without a start, or with the reward already taken, the difficulty is free for
    // a new run.
    if (!log?.afkStartTime || log.recvRewardTime > 0) return AutoFight;
    // From here on a run was started and not yet rewarded, so only the clock decides between
    // waiting and claiming.
    return timeLeft(level) > 0 ? WaitAutoFight : GetReward;
  }

  /** At most one runs at a time. */
  static getDoingChangeLog(): TimeSpaceRelicsChangeLog | null {
    // A run whose time is up no longer counts, even if its reward still waits.
    return TimeSpaceRelicsUtils.record.getChannelLogValues().find(({ level }) => timeLeft(level) > 0) ?? null;
  }

  /** False when its time is over: the labels stay as they are then. */
  static updateTimeAndProgress(
    log: TimeSpaceRelicsChangeLog,
    time: SceneNode,
    progress: SceneNode,
    word = (rounds: string) => rounds,
  ): boolean {
    const left = timeLeft(log.level);
    if (left <= 0) return false;
    fill(time, { '': TimerUtils.getTimeDesc(left, 5) });
    // Shows rounds done of rounds ordered, such as 3/10; word lets the caller put text around it.
    fill(progress, { '': word(`${SDTimeSpaceRelics.getAFKDoneCount(MyServer.sdPlayer, log)}/${log.afkCount}`) });
    return true;
  }
}
