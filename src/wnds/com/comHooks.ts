// What follows after the common windows; the features that it concerns fill it in.
import type { WndClass } from '../../api/nodes/wnd/Wnd';
import type { GameReward } from '../../data/struct';

/** While one of these shows what was won, nothing new is presented. */
export const celebrations: WndClass[] = [];

export const comHooks = {
  /** The player has seen what he won: its looks wait for an entrance of their own. */
  newLooks(_reward: GameReward): void {},
  /** He has seen what his new level brings. */
  levelSeen(): void {},
};
