import { assign } from '../../src/api/utils/assign';
import { CDBlockBuildingLevel, CDBlockProfit, CDConstant } from '../../src/data/excel';
import { Device, type Player } from '../../src/data/struct';
import { platform } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { E_BIZDeviceType, E_BIZStreetBuilding, E_BIZVenueType, E_ConstantParam } from '../../src/shared/enums';
import { CEDeviceLevel } from '../../src/shared/excel_extend/device';
import { loadTables } from './tables';

export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
/** A Wednesday, 12:00 in UTC+8. */
export const NOW = Date.UTC(2024, 0, 10, 4);

let now = NOW;
/** Sets the clock that the rules see. */
export function setTime(ms: number): void {
  now = ms;
}

/** The player of the rule tests, anew at each call, with the sample tables loaded and the clock at `NOW`. */
export function fixturePlayer(): Player {
  loadTables();
  platform.now = () => now;
  setTime(NOW);
  return samplePlayer(NOW);
}

/** For comparisons: what is 0 may as well be missing. */
export const stateOf = (player: Player): unknown =>
  JSON.parse(JSON.stringify(player.stringify(false), (_key, value) => value || undefined));

/**
 * Incomes and grades that stay when the economy is tuned: the fighting hall earns 310 coins and 28 books, the gravity chamber
 * nothing, the equipment store 240 and 9, the barbecue 160 and 3.
 */
export function steadyIncomes({ business }: Player): void {
  const ring = E_BIZDeviceType.BoxingRing * 100 + 1;
  for (const hall of business.getVenueValues()) hall.clearDeviceMap();
  business.getVenue(E_BIZVenueType.FightHall)?.putDevice(ring, Device.create({ id: ring, unlockTime: { 1: NOW - DAY } }));
  const [first] = CEDeviceLevel.deviceLevelMap.get(ring)?.getValues() ?? [];
  assign(first, { addCoinPerMin: 310, addBookPerMin: 28, subLevelAddCoin: 0 });
  for (const [shop, coin, martial] of [
    [E_BIZStreetBuilding.EquipmentStore, 240, 9],
    [E_BIZStreetBuilding.Barbecue, 160, 3],
  ])
    for (const row of CDBlockBuildingLevel.dataMap.getValues())
      if (row.buildingId === shop) assign(row, { coin, martial, energy: 0, starSoul: 0 });
  for (const row of CDBlockProfit.dataMap.getValues()) {
    const need = [0, 40, 80, 140, 220, 320, 450, 650][row.levelId - 1];
    assign(row, { sensibility: need, wise: need, power: need, enthusiasm: need, affinity: need });
  }
  for (const [id, param] of [
    [E_ConstantParam.OperationChangeCoin, 10_000],
    [E_ConstantParam.OperationChangeMartial, 2000],
    [E_ConstantParam.OperationChangeEnergy, 1000],
  ])
    assign(CDConstant.getData(id), { param });
}
