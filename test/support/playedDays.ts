// Plays days as the playtest's player does, as a program of its own.
import { session } from '../../tools/playtest/habits';
import { born, clock, HOUR, me, openSkipped } from '../../tools/playtest/player';

/** The first day takes its time, the others are short. */
const FIRST_DAY = [
  [8, 3],
  [12.5, 15],
  [20, 15],
] as const;
const ANY_DAY = [[20, 6]] as const;
let played = 0;

/** The player on the morning after so many days, and the time. */
export async function playTo(day: number): Promise<{ player: object; now: number }> {
  while (played < day) {
    for (const [hour, minutes] of played ? ANY_DAY : FIRST_DAY) {
      clock.advance(Math.max(0, born + (played * 24 + hour) * HOUR - clock.now));
      await session(minutes);
    }
    played++;
  }
  openSkipped();
  return { player: me.stringify(false), now: born + (day * 24 + 8) * HOUR };
}
