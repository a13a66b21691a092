// What the board asks of features beside it. They fill it in when the program loads.

import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import type { SBDWorld } from '../../data/struct_battle';
import type { SceneNode } from '../../engine';

export interface Raid {
  /** As long as the raid lasts. */
  readonly opponent: Player;
  /** A shield protects him: he and his heroes have more HP. */
  readonly hasDefend: boolean;
  /** Opens the curtain before the fight. */
  readonly lift: () => void;
  /** Whoever leaves the fight has lost. */
  readonly end: (isWin: boolean, world: SBDWorld | null) => void;
}

export const boardHooks = {
  /** Celebrates a new board level over the whole screen, then calls back. */
  celebrateLevel(done: () => void): void {
    done();
  },
  /** Shows the main quest and the wishes in "main_task_info" and "wish_task_info" of the HUD, as over the business. */
  showQuests(_hud: SceneNode): void {},
  /** Opens the fight of a raid. Where there is none, the stronger side has won. */
  fight({ opponent, lift, end }: Raid): void {
    lift();
    end(MyServer.sdPlayer.playerInfo.power >= opponent.playerInfo.power, null);
  },
  /** Closes it again. */
  endFight(): void {},
  /** Starts a score game for the happy fund. */
  playForFund(_game: 'basketball' | 'stickPin'): void {},
};
