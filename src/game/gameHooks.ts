// What the road into the game needs of features that stand above it. They fill it in when the program loads.

import type { Wnd } from '../api/nodes/wnd/Wnd';
import type { Player } from '../data/struct';
import type { E_BIZVenueType } from '../shared/enums';

type TakeVenueFile = ((venue: E_BIZVenueType, json: unknown) => void) | null;

export const gameHooks = {
  /** Loads what is behind the login screen, once. */
  loadFeatures: async (): Promise<unknown> => null,

  /** Ends the login, however far it has got, and leads back to the login screen. */
  reLogin(): void {},
  /** The same, for another server with the same account. */
  changeServer(): void {},
  isAtLogin: (): boolean => false,

  /** The player's switches for music, effects and vibration. */
  loadSettings(): void {},
  /** New players are led by the hand; developers can do without. */
  switchGuideOff(): void {},

  /** Where people can walk in a venue, and what stands there. Without a taker the files are not loaded. */
  takePathGrid: null as TakeVenueFile,
  takeDevices: null as TakeVenueFile,
  /** Loads the order in which the street is drawn. */
  loadStreetOrder(): void {},

  /** Begins to load the mansion, unseen, below the loading screen. */
  loadMansion(_below: Wnd): void {},
  /** Adds the layouts that this player's mansion needs. */
  addMansionPrefabs(_paths: string[], _player: Player): void {},
  /** Closes what lies over the home screen once that can be seen. */
  uncoverHome(cover: { close(): void }): void {
    cover.close();
  },
};
