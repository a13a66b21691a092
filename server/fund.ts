// The happy fund: what players lose to it in a week is shared out among the best of the week's score games.
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { Activity, type Player } from '../src/data/struct';
import { E_ServerActivityType } from '../src/shared/enums';
import { MiniWorldConstant } from '../src/shared/server_data/SDConstant';
import { others } from './others';

interface Season {
  readonly startTime: number;
  /** The best run of each player. */
  readonly scores: Map<Player, number>;
  total: number;
  readonly paid: Set<Player>;
}

let current: Season | null = null;
let previous: Season | null = null;

/** Rivals come one after the other, in another order and with other scores each week. */
function admitRivals({ startTime, scores }: Season): void {
  const week = Math.floor(startTime / E_Timer.Week);
  const passed = (ITimer.getServerTime() - startTime) / E_Timer.Week;
  for (const [i, rival] of others().entries())
    if (!scores.has(rival) && ((i * 7 + week * 3) % others().length) / others().length <= passed)
      scores.set(rival, 30 + ((i * 47 + week * 61) % 170));
}

/** 0 for the running season, -1 for the one before, if there was any. */
export function seasonOf(seq: number): Season | null {
  const startTime = TimerUtils.getWeekZeroTime(ITimer.getServerTime());
  if (current) admitRivals(current);
  if (current?.startTime !== startTime) {
    previous = current;
    current = { startTime, scores: new Map(), total: MiniWorldConstant.MiniGameDefaultBonus, paid: new Set() };
    admitRivals(current);
  }
  return seq === 0 ? current : previous;
}

/** 0 for one who has not played. */
export function placeIn(season: Season | null, player: Player): number {
  const own = season?.scores.get(player);
  return season && own !== undefined ? 1 + [...season.scores.values()].filter((score) => score > own).length : 0;
}

export function addToFund(amount: number): void {
  const season = seasonOf(0);
  if (season) season.total += amount;
}

/** Tells the player which season runs. */
export function announceSeason({ activityMgr, playerInfo }: Player): void {
  const type = E_ServerActivityType.MiniWorldMiniGame;
  const startTime = seasonOf(0)?.startTime ?? 0;
  const seq = 1 + Math.max(Math.floor((startTime - TimerUtils.getWeekZeroTime(playerInfo.serverOpenTime)) / E_Timer.Week), 0);
  if (activityMgr.getActivityInfo(type)?.startTime !== startTime)
    activityMgr.putActivityInfo(type, Activity.create({ type, id: type, seq, startTime, endTime: startTime + E_Timer.Week }));
}
