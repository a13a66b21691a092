// What the board asks of features beside it. They fill it in when the program loads.

import type { SceneNode } from '../../engine';

export const boardHooks = {
  /** Celebrates a new board level over the whole screen, then calls back. */
  celebrateLevel(done: () => void): void {
    done();
  },
  /** Shows the main quest and the wishes in "main_task_info" and "wish_task_info" of the HUD, as over the business. */
  showQuests(_hud: SceneNode): void {},
  /** Starts a score game for the happy fund. */
  playForFund(_game: 'basketball' | 'stickPin'): void {},
};
