// What begins anew with each day.
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import type { Player } from '../src/data/struct';

type Work = (player: Player, now: number) => void;
const works: Work[] = [];

/** Features add what they do at a player's first sign of life in a day. */
export const eachDay = (work: Work): number => works.push(work);

/** `since`: when the player was last here. */
export function beginDay(player: Player, since: number, now: number): void {
  const today = TimerUtils.getDayZeroTime(now);
  if (since >= today) return;
  const { playerInfo } = player;
  playerInfo.loginDays++;
  playerInfo.consecutiveLoginDays = since >= today - E_Timer.Day ? playerInfo.consecutiveLoginDays + 1 : 1;
  for (const work of works) work(player, now);
  playerInfo.todayGameTime = 0;
}
