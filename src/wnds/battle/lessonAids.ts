// What lessons need of the battles.
import type { Stage } from '../new_guide/lessons';
import { isOnTop } from '../new_guide/moments';
import { BDWorld } from './data/BDWorld';
import { battleWindows } from './data/slots';

/** The player is at the idle battle. */
export const isIdling = (): boolean => isOnTop(battleWindows.WndBgHangupBattle);

/** Holds the battle that runs; `free` lets it go on, and belongs into the `end` of the lesson. */
export const battlePause = (key: string): { hold(): void; free(): void } => ({
  hold: () => void BDWorld.runningWorld?.putPauseGame(key, 1),
  free: () => void BDWorld.runningWorld?.removePauseGame(key),
});

/**
 * Gives the screen back to the player until the test holds. A lesson whose battle is over has nothing to wait for: it would keep all
 * others, and the hand, from him.
 */
export function fightUntil(s: Stage, test: () => boolean, then: () => unknown): void {
  s.when(() => !BDWorld.bossWorld, s.leave).until(test, then);
}
