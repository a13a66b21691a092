import type { ValueOf } from '../../api/net/kinds';
import type { CDMansionSkin, CDPlayerSkin } from '../../data/excel';
import type { GameReward } from '../../data/struct';
import type { E_BIZVenueType, E_RewardType } from '../../shared/enums';
import type { PlayerSummary } from '../../shared/protocols/gameServer/common';
import { Page } from './Page';

export type OtherPlayer = ValueOf<typeof PlayerSummary>;

/** Windows that cells and tips lead to. */
export const pages = {
  // Where the player lives; features unlock before his eyes there.
  mansion: new Page<[]>(),
  venue: new Page<never[]>(),
  board: new Page<never[]>(),
  /** WndPlayerMain, the player's own page. */
  playerMain: new Page<never[]>(),
  /** The training of a hall's customers on its special devices. */
  specialTraining: new Page<[venue: E_BIZVenueType]>(),
  /** WndAccreditExtraPage, the heroes at work in a hall: tab, and whom to begin with. */
  accreditExtra: new Page<[venue: E_BIZVenueType, tab: number, heroId: number, buildingId: number]>(),
  /** What the idle battle has earned. */
  afkReward: new Page<[earned: GameReward]>(),
  /** WndHeroUpgradeMain: the hero, the heroes to leaf through, the tab, and whether it is only a look. */
  hero: new Page<[heroId: number, heroIds: number[], tab: number, isPreview: boolean]>(),
  /** WndMainTask, for when nobody leads the player through the main quests. */
  mainTask: new Page<[]>(),
  /** WndHeroShareMain */
  heroShare: new Page<[]>(),
  /** WndBattleGif, the demonstration fight of a weapon. */
  weapon: new Page<[weaponId: number, heroId: number]>(),
  /** WndGuideTrailWeapon, the card of a weapon that was just won. */
  newWeapon: new Page<[weaponId: number]>(),
  /** WndCustomerUnlockTips */
  customer: new Page<[customerId: number, isPreview: boolean]>(),
  /** WndItemShowInfo */
  choicePack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  /** WndItemRandomInfo */
  randomPack: new Page<[itemId: number, count: number, kind: E_RewardType]>(),
  /** WndPlayerSkinUnlock */
  playerSkin: new Page<[row: CDPlayerSkin]>(),
  /** WndMansionSkinUnlockTip */
  mansionSkin: new Page<[row: CDMansionSkin, isPreview: boolean]>(),
  /** WndPlayerInfo */
  player: new Page<[player: OtherPlayer]>(),
  /** WndStreet */
  street: new Page<[]>(),
  /** WndStreetBuildingBuild */
  streetBuild: new Page<[buildingId: number]>(),
};
