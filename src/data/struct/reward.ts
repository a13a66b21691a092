/** Rewards: bags that client and server fill, and single entries. */
import { stateRecord } from '../StateRecord';
import { Long, map, Uint8, Uint16, Uint32 } from '../stateFields';

/** Counts by id, one map for each kind of reward. A hero's count is the star that he comes with. */
export class GameReward extends stateRecord('GameReward', {
  res: [0, map(Uint32, Uint32)],
  hero: [1, map(Uint32, Uint32)],
  customer: [2, map(Uint32, Uint32)],
  unlockCustomer: [3, map(Uint32, Uint32)],
  weapon: [4, map(Uint32, Uint32)],
  avatarFrame: [5, map(Uint32, Uint32)],
  title: [6, map(Uint32, Uint32)],
  heroEquip: [7, map(Uint32, Uint32)],
  playerSkin: [8, map(Uint32, Uint32)],
  mansionSkin: [9, map(Uint32, Uint32)],
}) {}
export const E_GameReward = GameReward.index;

/** An attachment of a mail, or what a balloon holds. */
export class Reward extends stateRecord('Reward', {
  id: [0, Uint32],
  type: [1, Uint8], // E_RewardType
  num: [2, Long],
  rate: [3, Uint16], // multiplies the amount
  quality: [4, Uint8],
}) {}
