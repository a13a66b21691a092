import type { Player } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samplePlayer';
import { loadTables } from './tables';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** A Wednesday, 12:00 in UTC+8. */
export const NOW = Date.UTC(2024, 0, 10, 4);

let now = NOW;
/** Sets the clock that the rules see. */
export function setTime(ms: number): void {
  now = ms;
}

/** The player of the rule tests, anew at each call, with the sample tables loaded and the clock at `NOW`. */
export function fixturePlayer(): Player {
  loadTables();
  platform.now = () => now;
  setTime(NOW);
  return samplePlayer(NOW);
}

/** For comparisons: what is 0 may as well be missing. */
export const stateOf = (player: Player): unknown =>
  JSON.parse(JSON.stringify(player.stringify(false), (_key, value) => value || undefined));
