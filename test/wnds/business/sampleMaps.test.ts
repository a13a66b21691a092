/*
 * Checks the walk map of each listed venue against the data tables: a path must lead from the
 * entrance to each place that the tables name there. The places are gathered as flat number lists,
 * cut into row and column pairs and handed to the path finder one by one.
 */
import { readFileSync } from 'node:fs';
import { beforeAll, expect, test } from 'vitest';
import { CDBlockBuilding, CDCoinArea, CDDevice, CDDeviceType, CDVenue } from '../../../src/data/excel';
import { SBIZFindPath, type VenueActor } from '../../../src/data/struct_business';
import { E_BIZVenueType } from '../../../src/shared/enums';
import { BIZPathFind } from '../../../src/wnds/business/data/BIZPathFind';
import { MapWalkPrefix } from '../../../src/wnds/business/data/constants';
import { loadTables } from '../../support/tables';

beforeAll(() => loadTables());

/**
 * Cuts a flat list into row and column pairs: [3, 4, 7, 8] becomes [[3, 4], [7, 8]]. An odd number
 * at the end is dropped, as Array.from rounds the length down.
 */
const pairs = (cells: readonly number[]): [number, number][] =>
  Array.from({ length: cells.length / 2 }, (_, i) => [cells[2 * i], cells[2 * i + 1]]);

test.each([1, 2, 3, 4, 5, E_BIZVenueType.Street])('every place that the tables name in venue %i can be walked to', (type) => {
  const pfInstance = SBIZFindPath.create();
  BIZPathFind.init(pfInstance, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${type}.json`, 'utf8')));
  // The path finder gets a bare object that holds nothing but the map it has just been given.
  const venue = { venue: { pfInstance } } as VenueActor;
  const { enterPos = [], queenPos = [], exitPos = [] } = CDVenue.getData(type) ?? {};
  const devices = CDDevice.dataMap.getValues().filter((device) => device.venueId === type);
  const used = devices.filter((device) => CDDeviceType.getData(device.deviceType)?.maxUseNum);
  const areas = [...new Set(devices.map((device) => device.coinAreaId))];
  const shops = type === E_BIZVenueType.Street ? CDBlockBuilding.dataMap.getValues() : [];
  const places = [
    queenPos,
    exitPos,
    ...used.map((device) => device.usePos),
    ...areas.map((area) => CDCoinArea.getData(area)?.coinPos ?? []),
    ...shops.flatMap((shop) => [shop.waitPos, shop.watchPos, shop.exitPos, shop.rewardPos, shop.centerPos]),
  ].flatMap(pairs);
  const from = BIZPathFind.getPosByRowCol(venue, enterPos[0], enterPos[1]);
  const lost = places.filter(([row, col]) => !BIZPathFind.findPath(venue, from, BIZPathFind.getPosByRowCol(venue, row, col)));
  // Without this an empty list of places would leave nothing lost, and the test would pass without
  // looking at anything.
  expect(places.length).toBeGreaterThan(10);
  expect(lost).toEqual([]);
});
