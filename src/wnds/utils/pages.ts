import type { ValueOf } from '../../api/net/kinds';
import type { CDMansionSkin, CDPlayerSkin } from '../../data/excel';
import type { E_RewardType } from '../../shared/enums';
import type { PlayerSummary } from '../../shared/protocols/gameServer/common';
import { Page } from './Page';

export type OtherPlayer = ValueOf<typeof PlayerSummary>;

/** Windows that cells and tips lead to. */
export const pages = {
  // Where the player lives; features unlock before his eyes there.
  mansion: new Page<[]>(),
  venue: new Page<never[]>(),
  board: new Page<never[]>(),
  /** The player's own page. */
  playerMain: new Page<never[]>(),
  /** The hero, the heroes to leaf through, the tab, and whether it is only a look. */
  hero: new Page<[heroId: number, heroIds: number[], tab: number, isPreview: boolean]>(),
  heroShare: new Page<[]>(),
  /** The demonstration fight of a weapon. */
  weapon: new Page<[weaponId: number, heroId: number]>(),
  customer: new Page<[customerId: number, isPreview: boolean]>(),
  choicePack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  randomPack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  playerSkin: new Page<[row: CDPlayerSkin]>(),
  mansionSkin: new Page<[row: CDMansionSkin, isPreview: boolean]>(),
  player: new Page<[player: OtherPlayer]>(),
  street: new Page<[]>(),
  streetBuild: new Page<[buildingId: number]>(),
};
