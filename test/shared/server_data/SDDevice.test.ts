/*
 * Runs the rules for devices against a player whose fight hall is changed step by step: levels,
 * the best device of a type, complete themes, the state of the next level, and services. Devices
 * live in the venue, while demands come from table rows. Some tests alter both, so within a test
 * the order of the steps matters. The rows are the very objects that the tested code reads, hence
 * the places where they are put back.
 */
import { beforeEach, expect, test } from 'vitest';
import { CDDevice, CDDeviceProject, CDDeviceProjectLevel } from '../../../src/data/excel';
import { Device, type Player, type Venue } from '../../../src/data/struct';
import { E_BIZDeviceType, E_BIZVenueType, E_ExtendState, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { CEDevice } from '../../../src/shared/excel_extend/device';
import { SDDevice } from '../../../src/shared/server_data/SDDevice';
import { fixturePlayer, NOW } from '../../support/player';

const type = E_BIZDeviceType;
/**
 * A device id is its type times 100 plus a number, so type 7 would give 701 as its first device.
 */
const of = (device: E_BIZDeviceType) => device * 100 + 1;
let player: Player;
let hall: Venue;
beforeEach(() => {
  player = fixturePlayer();
  hall = player.business.getVenue(E_BIZVenueType.FightHall) as Venue;
});
/** A device with all levels up to this one. */
const built = (id: number, level: number, showLevel = level) =>
  Device.create({ id, showLevel, subLevel: 10, unlockTime: Object.fromEntries(Array.from({ length: level }, (_, i) => [i + 1, NOW])) });

test('levels of devices and of areas', () => {
  // The sofa for VIPs isn't built, so there is no level row and the result is undefined.
  const levels = [type.BoxingRing, type.Sandbag, type.VIPSofa].map((one) => SDDevice.getCurrentDeviceLevel(player, of(one))?.level);
  expect(levels).toEqual([4, 2, undefined]);
  // A missing device counts as level 0, while an unknown id gives null.
  expect([SDDevice.getMaxLevel(null), SDDevice.getCurrentDeviceLevel(player, 1)]).toEqual([0, null]);
  // Ring and dummy, desk and sandbag, …, then drinks machine and snacks, which are still to be built.
  expect([11, 12, 15, 99].map((area) => SDDevice.getDeviceAreaLevel(player, area))).toEqual([3, 2, 0, 0]);
  expect([type.Sandbag, type.VIPSofa].map((one) => SDDevice.isUnlockByType(player, one))).toEqual([true, false]);
  expect(SDDevice.getAllVenueUnlockDeviceCount(player)).toBe(14);
  // A hall shows its floor before the player has one: under level 0.
  hall.putDevice(of(type.Floor), Device.create({ id: of(type.Floor), showLevel: 1, unlockTime: { 0: NOW } }));
  // The count falls from 14 to 13 because the floor counted before, and an unlock time under level
  // 0 alone doesn't make a device unlocked.
  expect(SDDevice.getAllVenueUnlockDeviceCount(player)).toBe(13);
  expect(SDDevice.isUnlockByType(player, type.Floor)).toBe(false);
});

test('the best device of a type: of equal ones the last in the table', () => {
  const rows = CEDevice.deviceTypeMap.get(type.Sandbag) as CDDevice[];
  const [first] = rows;
  // The array comes straight from the map, so the two copies of the first row become visible to
  // the tested code as further devices of this type.
  rows.push(...[1, 2].map((i) => Object.assign(new CDDevice(), first, { id: first.id + i })));
  const best = () => SDDevice.getMaxLevelDevice(player, type.Sandbag)?.id;
  expect(best()).toBe(first.id);
  // Both have level 2 now, and the later row wins the tie.
  hall.putDevice(first.id + 1, built(first.id + 1, 2));
  expect(best()).toBe(first.id + 1);
  // A later row with a lower level must not win: level 1 stands against 2.
  hall.putDevice(first.id + 2, built(first.id + 2, 1));
  expect(best()).toBe(first.id + 1);
  // Cuts the added rows off again, since the array is shared.
  rows.length = 1;
  // In a locked hall not even a built device is found.
  hall.unlockTime = 0;
  expect([best(), SDDevice.getMaxLevelDevice(null, type.Sandbag), SDDevice.getMaxLevelDevice(player, 99)]).toEqual([undefined, null, null]);
});

test('a theme is complete when all devices that have its level have reached it', () => {
  const { FightHall, GravityChamber, Mansion } = E_BIZVenueType;
  const rows = CEDevice.deviceMap.get(FightHall) as CDDevice[];
  expect([SDDevice.getCurrentSuitLevel(hall), SDDevice.getIsAllDeviceUnLuck(player, [FightHall])]).toEqual([0, false]);
  for (const { id } of rows) hall.putDevice(id, built(id, 2));
  expect([SDDevice.getCurrentSuitLevel(hall), SDDevice.getCurrentSuitShowLevel(hall)]).toEqual([2, 2]);
  // With several venues all must be complete: the gravity chamber spoils the result of the
  // finished hall.
  expect([[FightHall], [FightHall, GravityChamber], [Mansion]].map((ids) => SDDevice.getIsAllDeviceUnLuck(player, ids))).toEqual([
    true,
    false,
    false,
  ]);
  const [{ id }] = rows;
  // One device ahead of the others doesn't raise the theme: it stays at 2, though one device
  // already counts for level 3.
  hall.putDevice(id, built(id, 3));
  expect([SDDevice.getCurrentSuitLevel(hall), SDDevice.getVenueUnlockLevelDeviceCount(hall, 3)]).toEqual([2, 1]);
  expect(SDDevice.getCurrentSuitShowLevel(hall)).toBe(0); // a mixture
  // One device that falls behind pulls the whole theme down to its level.
  hall.putDevice(id, built(id, 1));
  expect(SDDevice.getCurrentSuitLevel(hall)).toBe(1);
});

test('the next level of a device asks for coins, an attribute and popularity, a new device also for the right level', () => {
  // The reverse lookup in the enum turns the number into a name, so a failure can be read.
  const state = (one: E_BIZDeviceType, level: number) => E_ExtendState[SDDevice.getDeviceUnlockState(player, of(one), level)];
  // Only the step right after the present level can be ready. The drinks machine isn't built, so
  // its level 1 is ready and level 2 too early; level 1 of the sofa is already there.
  expect([state(type.DrinksMachine, 1), state(type.DrinksMachine, 2), state(type.Sofa, 1), state(type.ClothChange, 1)]).toEqual([
    'Ready',
    'None',
    'None',
    'None',
  ]);
  expect(state(type.Sofa, 2)).toBe('None'); // 3 of 10 steps
  const sofa = hall.getDevice(of(type.Sofa)) as Device;
  // The steps within the level must be full before the next level opens.
  sofa.subLevel = 10;
  expect(state(type.Sofa, 2)).toBe('Ready');
  player.putProperty(E_PlayerPropertyId.Popularity, 0);
  expect(state(type.Sofa, 2)).toBe('NeedPopularity');
  // Popularity is still 0 here, so NeedRes shows that missing coins are reported before missing
  // popularity.
  player.putRes(E_ResId.Coin, 0);
  expect(state(type.Sofa, 2)).toBe('NeedRes');
  player.putRes(E_ResId.Experience, 0);
  // For the new machine the level comes even before the coins, which are gone as well. The sofa is
  // only raised, so the level isn't asked.
  expect([state(type.Sofa, 2), state(type.DrinksMachine, 1)]).toEqual(['NeedRes', 'NeedLevel']);
  // The method takes a row as well as an id; a level without a row gives -1.
  expect(SDDevice.getDeviceUnlockState(player, CDDevice.getData(of(type.Sofa)) as CDDevice, 9)).toBe(-1);
});

test('a service is researched with its book, and raised by what the row of its level asks for', () => {
  const [project, book] = [1002, 61002]; // the ring at level 2, a popularity of 150
  const can = () => SDDevice.isDeviceProjectCanUnlock(player, project);
  expect([can(), SDDevice.getDeviceProjectId(book), SDDevice.getDeviceProjectId(book + 100)]).toEqual([false, project, 0]);
  player.putRes(book, 1);
  expect(can()).toBe(true);
  const row = CDDeviceProject.getData(project) as CDDeviceProject;
  row.unlockDeviceId.push(of(type.VIPSofa)); // without a level: 1
  expect(can()).toBe(false);
  hall.putDevice(of(type.VIPSofa), built(of(type.VIPSofa), 1));
  expect(can()).toBe(true);
  // Once researched, a service can't be unlocked again, though book and devices are still there.
  player.business.putDeviceProject(project, 1);
  expect(can()).toBe(false);

  // Level 3 asks for 150 popularity, mats of level 2, player level 9 and 15 of an item; level 4 for more than he has.
  const raises = () => SDDevice.isDeviceProjectCanLevelup(player, 1000);
  // The row id is the project times 100 plus the level: 1000 at level 3 gives 100003.
  const needs = [3, 4].map((level) => CDDeviceProjectLevel.getData(1000 * 100 + level) as CDDeviceProjectLevel);
  // Raising from level 3 reads the row of level 3. Were the row of level 4 read, 9999 would make
  // the next check fail.
  needs[1].needPop = 9999;
  expect([raises(), SDDevice.isDeviceProjectCanLevelup(player, 1006)]).toEqual([true, false]);
  for (const [column, most] of [
    ['needPop', 900],
    ['needPlayerLevel', 15],
    ['needDeviceLevel', 3],
  ] as const) {
    const usual = needs[0][column];
    // The largest demand that the player meets must pass and one more must fail, so the limits are
    // inclusive: 900 popularity is enough for 900, not for 901.
    needs[0][column] = most;
    expect(raises(), column).toBe(true);
    needs[0][column] = most + 1;
    expect(raises(), column).toBe(false);
    // Puts the demand back so that the next column is tested alone.
    needs[0][column] = usual;
  }
  // One item short of the 15.
  player.putRes(E_ResId.DeviceProjectLevelUp, 14);
  expect(raises()).toBe(false);
  // Plenty of items, so that only the last star can be the reason for the refusal.
  player.putRes(E_ResId.DeviceProjectLevelUp, 500);
  player.business.putDeviceProject(1000, 10); // the last star
  expect(raises()).toBe(false);
});
