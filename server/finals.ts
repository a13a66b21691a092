// What a season has come to depends on others, and they go on while somebody stays away. Whoever is the first to come after a midnight
// still finds everybody as he was: the seasons that have ended are taken down then, and wait for those who come later.
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import type { Player } from '../src/data/struct';
import { E_ServerActivityType } from '../src/shared/enums';
import { Kept } from './kept';
import type { LocalServer } from './LocalServer';
import { asOf } from './others';

type Read<T> = (player: Player, server: LocalServer) => T;

interface Final {
  readonly endTime: number;
  readonly result: unknown;
}
type Finals = Partial<Record<E_ServerActivityType, Final>>;

const reads = new Map<E_ServerActivityType, Read<unknown>>();
/** The last one of each kind, as long as it is shown or not paid yet. */
const finals = new Kept<Finals>('finals');
const SHOWN_MS = E_Timer.Day;

/** The arena and the tower have the calendar's weeks, all others begin with a player's day. */
const WEEKLY = [E_ServerActivityType.Challenge, E_ServerActivityType.PVP];
const endOf = ({ activityMgr }: Player, kind: E_ServerActivityType, since: number): number =>
  WEEKLY.includes(kind) ? TimerUtils.getWeekZeroTime(since) + E_Timer.Week : (activityMgr.getActivityInfo(kind)?.endTime ?? 0);

/**
 * `read` tells in plain data how a player's season stands. What comes back tells the same, and after its end how it has ended. `since`:
 * when the player was last here.
 */
export function untilEnd<T>(kind: E_ServerActivityType, read: Read<T>) {
  reads.set(kind, read);
  return (player: Player, server: LocalServer, since = player.playerInfo.loginTime): T => {
    const final = finals.get(player)?.[kind];
    return final?.endTime === endOf(player, kind, since) ? (final.result as T) : read(player, server);
  };
}

/** To be called before anything of a new day begins for anybody. */
export function takeDown(server: LocalServer, now: number): void {
  const due: { readonly endTime: number; readonly take: () => unknown }[] = [];
  for (const { player } of server.roles.all) {
    const { loginTime } = player.playerInfo;
    const all: Finals = Object.fromEntries(
      Object.entries(finals.get(player) ?? {}).filter(([, { endTime }]) => loginTime < endTime + SHOWN_MS),
    );
    finals.set(player, all);
    for (const [kind, read] of reads) {
      const endTime = endOf(player, kind, loginTime);
      const isDue = loginTime > 0 && loginTime < endTime && endTime <= now;
      if (isDue && all[kind]?.endTime !== endTime)
        due.push({ endTime, take: () => (all[kind] = { endTime, result: read(player, server) }) });
    }
  }
  // Players whom nobody plays go on by the clock. In this order they go back once for each end.
  for (const { endTime, take } of due.sort((a, b) => a.endTime - b.endTime)) asOf(endTime, take);
}
