// How far a shop of the street is.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDBlockBuilding } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Building } from '../../data/struct';
import { CEBlockBuildingLevel } from '../../shared/excel_extend/street';
import { SDStreet } from '../../shared/server_data/SDStreet';

/** For a player who comes too early. */
export const STILL_BUILDING = '施工队正在赶工，完工后再来吧';

export enum E_ShopStage {
  /** Nobody has built there yet. */
  Lot = 0,
  UnderConstruction = 1,
  /** Finished, but the player has not opened it. */
  Ready = 2,
  Open = 3,
}

export const recordOf = (shop: number): Building | null => MyServer.sdPlayer.business.streetMgr.getBuilding(shop);

export function finishTime(shop: number): number {
  const seconds = CEBlockBuildingLevel.getBuildingLevelConfig(shop, MyServer.sdPlayer)?.unlockTime ?? 0;
  return (recordOf(shop)?.buildingTime ?? 0) + seconds * E_Timer.Second;
}

export function stageOf(shop: number): E_ShopStage {
  const { unlockTime = 0, buildingTime = 0 } = recordOf(shop) ?? {};
  if (unlockTime > 0) return E_ShopStage.Open;
  if (buildingTime <= 0) return E_ShopStage.Lot;
  return finishTime(shop) <= ITimer.getServerTime() ? E_ShopStage.Ready : E_ShopStage.UnderConstruction;
}

export const isOpen = (shop: number): boolean => stageOf(shop) === E_ShopStage.Open;

/**
 * For quests that name no shop and want so many: one that waits to be opened; the lot that asks least of the player, as long as more
 * are wanted and he can build there; else what is being built.
 */
export function nextShop(wanted = 0): number {
  const shops = CDBlockBuilding.dataMap.getValues().toSorted((a, b) => a.needPlayerLevel - b.needPlayerLevel);
  const first = (stage: E_ShopStage): number | undefined => shops.find(({ id }) => stageOf(id) === stage)?.id;
  const lot = first(E_ShopStage.Lot) ?? 0;
  const begun = shops.filter(({ id }) => stageOf(id) > E_ShopStage.Lot).length;
  const isLotNext = begun < wanted && SDStreet.isBuildingCanBuild(MyServer.sdPlayer, lot);
  return first(E_ShopStage.Ready) ?? (isLotNext ? lot : (first(E_ShopStage.UnderConstruction) ?? lot));
}
