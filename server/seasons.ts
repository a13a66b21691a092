// Activities come again and again on this server: each begins with a player's day, runs for some days and is shown for one more.
// Those that begin together, on his first day or when he comes back, don't end together: some run a little longer this once.
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { Activity, type Player } from '../src/data/struct';
import type { E_ServerActivityType } from '../src/shared/enums';
import { eachDay } from './days';

/** Shorter ones come so often that they mix by themselves. */
const WEEK_DAYS = 7;
/** Over so many nights the others are spread. */
const NIGHTS = 4;

/**
 * `ids`: the rows of its seasons, one after the other. `begun` makes ready what a new season needs; `isInstead`: it takes the place of
 * one whose row a release has removed, and what was bought for that counts for it.
 */
export function runSeasons(
  type: E_ServerActivityType,
  days: number,
  ids: () => readonly number[],
  begun: (player: Player, season: Activity, isInstead: boolean) => unknown = () => {},
): void {
  eachDay((player, now) => {
    const last = player.activityMgr.getActivityInfo(type);
    const rows = ids();
    const isGone = !!last && !rows.includes(last.id);
    const isInstead = isGone && !last.isSettlement;
    if (last) last.isSettlement = last.endTime <= now;
    if (last && last.showTime > now && !isGone) return;
    const id = rows.find((row) => row > (last?.id ?? 0)) ?? rows[0];
    const startTime = TimerUtils.getDayZeroTime(now);
    const isNextInTurn = last?.showTime === startTime;
    const extra = days < WEEK_DAYS || isNextInTurn ? 0 : type % NIGHTS;
    const endTime = startTime + (days + extra) * E_Timer.Day;
    const times = { startTime, endTime, settlementTime: endTime, showTime: endTime + E_Timer.Day };
    // Money that was paid towards the wheel's next turn goes on counting.
    const season = Activity.create({ type, id, seq: (last?.seq ?? 0) + 1, ...times, value1: last?.value1 });
    // What is left of the old one can still be claimed for him.
    begun(player, season, isInstead);
    player.activityMgr.putActivityInfo(type, season);
  });
}
