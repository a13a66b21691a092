import type { CDLimitRankBasic } from '../../data/excel';

/** What other features know of their offers. They bring it. */
export const offerSources = {
  /** The player's place in a sprint; 0 while that is not known. */
  getSprintRank: (_sprint: CDLimitRankBasic): number => 0,
  /** Looks of the mansion and of the player that are on sale. */
  getMansionSkins: (): readonly number[] => [],
  getPlayerSkins: (): readonly number[] => [],
  /** Opens the sale by itself, once a day. */
  offerMansionSkin(_skinId: number): void {},
};
