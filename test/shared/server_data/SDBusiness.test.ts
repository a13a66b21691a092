/*
 * Checks the income of halls, shops and devices, the work of heroes in the shops and the
 * conditions for the next business rank. Before each test a new fixture player gets steady
 * incomes, and the tests then write levels, heroes and times straight into it. Income is built up
 * in stages, from a device over its place and the street to the total per minute, and the rounding
 * between these stages is part of what is pinned. Several methods take a map to fill, and they
 * differ in whether they add to it or start afresh.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDConstant, type CDDeviceLevel } from '../../../src/data/excel';
import { type Building, Device, type Player } from '../../../src/data/struct';
import {
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_ConstantParam,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
} from '../../../src/shared/enums';
import { CEDeviceLevel } from '../../../src/shared/excel_extend/device';
import { SDAd } from '../../../src/shared/server_data/SDAd';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { plain } from '../../support/maps';
import { DAY, fixturePlayer, HOUR, MINUTE, NOW, setTime, steadyIncomes } from '../../support/player';

const { FightHall, AbilityChamber } = E_BIZVenueType;
const { EquipmentStore, Barbecue, TattooStore } = E_BIZStreetBuilding;
const { Coin, Book, EnergyShards, Diamond, StarSoul } = E_ResId;
const hero = E_HeroConfigId;

let player: Player;
let store: Building;
beforeEach(() => {
  player = fixturePlayer();
  steadyIncomes(player);
  // Taken from the new player each time; a store kept from an earlier test would belong to a
  // player that the methods under test no longer see.
  store = player.business.streetMgr.getBuilding(EquipmentStore) as Building;
});

test('a device earns by its levels, with all steps of those that are left behind', () => {
  const ring = E_BIZDeviceType.BoxingRing * 100 + 1;
  const levels = CEDeviceLevel.deviceLevelMap.get(ring)?.getValues() as CDDeviceLevel[];
  // The rows belong to the shared table and are changed in place below, so copies are kept to
  // write the old values back at the end.
  const before = levels.slice(0, 3).map((row) => ({ ...row }));
  // The first level has steps, but no income of its own.
  assign(levels[0], { addCoinPerMin: 0, addBookPerMin: 0, subLevelAddCoin: 9 });
  assign(levels[1], { addCoinPerMin: 100, addBookPerMin: 0, subLevelAddCoin: 5, subLevelNum: 10 });
  assign(levels[2], { addCoinPerMin: 120, addBookPerMin: 2, subLevelAddCoin: 7 });
  const hall = player.business.getVenue(FightHall);
  // Without this the other devices of the hall would add to the sum.
  hall?.clearDeviceMap();
  hall?.putDevice(ring, Device.create({ id: ring, subLevel: 4, unlockTime: { 1: NOW, 2: NOW, 3: NOW } }));
  // Level 2 is complete and gives 100 + 10 * 5 = 150; level 3 has four steps and gives 120 + 4 * 7
  // = 148, together 298. The steps of level 1 are worth nothing, because that level has no income
  // of its own.
  expect(plain(SDBusiness.getIndependentVenueIncomePerMin(player, FightHall, undefined, true))).toEqual({ [Coin]: 298, [Book]: 2 });
  for (const [i, row] of before.entries()) Object.assign(levels[i], row);
});

test('each place is rounded down, then the sum', () => {
  const { heroMgr, business } = player;
  const halls = () => plain(SDBusiness.getFightMansionIncome(player));
  const without = [SDBusiness.getIndependentVenueIncomePerMin, SDBusiness.getIndependentBuildingIncomePerMin];
  expect(without.map((income, i) => plain(income(player, [FightHall, EquipmentStore][i], undefined, true)))).toEqual([
    { [Coin]: 310, [Book]: 28 },
    { [Coin]: 240, [Book]: 9, [EnergyShards]: 0 },
  ]);
  // The game of the gravity chamber adds 1600 coins and 10 books.
  expect(halls()).toEqual({ [Coin]: Math.floor(310 * 1.05) + 1600, [Book]: Math.floor(28 * 1.05) + 10 });

  // Cao Cao brings 15 % to the hall, Sun Wukong 10 % and 5 books; Van Gogh brings 20 % to the shop.
  assign(heroMgr.getHero(hero.CaoCao), { starLevel: 6 });
  business.getVenue(FightHall)?.accreditMgr.putAccreditHero(1, hero.SunWuKong);
  store.accreditMgr.putAccreditHero(0, hero.FanGao);
  // The rates of both heroes are added, not multiplied: 1 + 0.15 + 0.10 = 1.25, so 387.5 coins
  // become 387. The five books are added after the rate and before rounding, 35 + 5 = 40.
  const fightHall = [Math.floor(310 * 1.25), Math.floor(28 * 1.25 + 5)];
  expect(halls()).toEqual({ [Coin]: fightHall[0] + 1600, [Book]: fightHall[1] + 10 });
  // 240 * 1.2 gives 288 coins, and 9 * 1.2 = 10.8 books are cut to 10 before the 160 coins and 3
  // books of the rest of the street are added.
  expect(plain(SDBusiness.getStreetIncome(player))).toEqual({ [Coin]: 288 + 160, [Book]: 10 + 3, [EnergyShards]: 0 });

  // The player's attributes add 1124 coins, 191.8 books and 95.9 batteries; the third rank of the business 10 % of all.
  const [coins, books] = [fightHall[0] + 1600 + 288 + 160 + 1124, fightHall[1] + 10 + 13 + 191.8];
  const output = SDBusiness.getIncomePerMin(player);
  expect(plain(output)).toEqual({
    [Coin]: Math.floor(coins * 1.1),
    [Book]: Math.floor(books * 1.1),
    [EnergyShards]: Math.floor(95.9 * 1.1),
  });
  // The filled output map is passed back in, and nothing of its old figures may show up in the
  // result. The last argument leaves out what heroes add: the hall counts with 310 again and the
  // shop with 240.
  expect(plain(SDBusiness.getIncomePerMin(player, output, true))).toEqual({
    [Coin]: Math.floor((310 + 1600 + 240 + 160 + 165) * 1.1),
    [Book]: Math.floor((28 + 10 + 12) * 1.1),
    [EnergyShards]: 0,
  });
  for (const [income, closed] of [
    [SDBusiness.getIndependentVenueIncomePerMin, AbilityChamber],
    [SDBusiness.getIndependentBuildingIncomePerMin, 10],
  ] as const)
    expect(income(player, closed, output).size()).toBe(0);
  // This figure is also without the hero's 20 %, although he is still in the shop.
  expect(plain(SDBusiness.getStreetBuildingIncome(player, EquipmentStore))).toEqual({ [Coin]: 240, [EnergyShards]: 0 });
});

test('areas of devices earn by the levels that were reached, or by all up to one', () => {
  const [ring, dummy] = [E_BIZDeviceType.BoxingRing, E_BIZDeviceType.WoodenDummy].map((type) => type * 100 + 1);
  const perMin = (...levels: number[]) =>
    levels.reduce((sum, id) => {
      // A level id is the device id times 100 plus the level, so dividing by 100 leads back to the
      // device.
      const row = CEDeviceLevel.deviceLevelIdMap.get(Math.floor(id / 100))?.get(id);
      return sum + (row?.addCoinPerMin ?? 0);
    }, 0);
  for (const id of [ring * 100 + 1, ring * 100 + 2, dummy * 100 + 1]) player.business.putAllDeviceLevel(id, NOW);
  const reached = SDBusiness.getDeviceAreaIncome(player, 11);
  expect(reached.get(Coin)).toBe(perMin(ring * 100 + 1, ring * 100 + 2, dummy * 100 + 1));
  // Unlike the total income, this method adds to the map it is given, hence twice the sum.
  expect(SDBusiness.getDeviceAreaIncome(player, 11, reached).get(Coin)).toBe(2 * perMin(ring * 100 + 1, ring * 100 + 2, dummy * 100 + 1));
  // Here the level comes from the argument and not from the player: the dummy counts with level 2,
  // which was never reached.
  expect(SDBusiness.getDeviceAreaIncomeByExactLevel(player, 11, 2).get(Coin)).toBe(
    perMin(ring * 100 + 1, ring * 100 + 2, dummy * 100 + 1, dummy * 100 + 2),
  );
  expect(SDBusiness.getDeviceAreaIncome(player, 0).size()).toBe(0);
});

test('each dimension brings a rate to one hall, by its level', () => {
  const rates = SDBusiness.getVenueIncomeBonus(player, FightHall);
  expect(plain(rates)).toEqual({ [Coin]: 400 });
  player.putProperty(E_PlayerPropertyId.Courage, 0); // the first level
  // Courage is the attribute behind the rate of this hall: without its change the second result
  // could be 400 again or 800, but not 500.
  expect(plain(SDBusiness.getVenueIncomeBonus(player, FightHall, rates))).toEqual({ [Coin]: 500 });
  expect(SDBusiness.getVenueIncomeBonus(player, E_BIZVenueType.Mansion).size()).toBe(0);
});

// Robbed time is taken off and the result never falls below zero. A whole day is cut to 11 hours,
// the cap for this player.
test.each([
  [HOUR, 0, HOUR],
  [DAY, 0, 11 * HOUR],
  [HOUR, HOUR, 0],
  [HOUR, 2 * HOUR, 0],
])('of %i ms, with %i robbed, %i can be collected', (time, robbed, expected) => {
  assign(player.business, { offlineIncomeTime: time, robbedFflineIncomeTime: robbed });
  expect(SDBusiness.getOfflineIncomeTime(player)).toBe(expected);
});

test('an advertisement doubles the offline income and adds a fixed amount', () => {
  // 10.5 * 2 + 100 = 121, so the half is not rounded away before doubling. Without the two
  // constants the income comes back unchanged.
  expect(SDAd.getOfflineIncome(10.5)).toBe(121);
  for (const id of [E_ConstantParam.AdvertAddOfflineRatio, E_ConstantParam.AdvertAddOfflineFixed]) CDConstant.dataMap.remove(id);
  expect(SDAd.getOfflineIncome(10.5)).toBe(10.5);
});

test('the work in a shop takes its time and brings what was confirmed, and what the skills of its heroes earn', () => {
  const times = () => [EquipmentStore, Barbecue, TattooStore].map((id) => SDBusiness.getWorkTime(player, id));
  expect(times()).toEqual([HOUR, 4 * HOUR, 0]);
  store.workMgr.jobTime = 30 * MINUTE;
  // Stored job time is added to the running time: one hour plus 30 minutes.
  expect(SDBusiness.getWorkTime(player, EquipmentStore)).toBe(1.5 * HOUR);
  setTime(NOW + DAY);
  // However long the work goes on, this shop counts at most five hours.
  expect(SDBusiness.getWorkTime(player, EquipmentStore)).toBe(5 * HOUR);
  setTime(NOW - 2 * HOUR);
  // The clock now stands before the start of the work. The running time is minus one hour, the
  // stored 30 minutes do not make up for it, and the result is held at 0.
  expect(SDBusiness.getWorkTime(player, EquipmentStore)).toBe(0);

  setTime(NOW + 30_000);
  store.workMgr.putConfirmCalcIncome(Coin, 100);
  const income = (id = EquipmentStore) => plain(SDBusiness.calcBuildingAccreditIncome(player, id));
  expect([income(), income(TattooStore)]).toEqual([{ [Coin]: 100 }, {}]);
  store.workMgr.putWorkHero(1, hero.SunWuKong); // 5 books a minute
  // The work has lasted 60 + 30 + 0.5 = 90.5 minutes, so the skill earns 452.5 books, rounded down
  // to 452. The confirmed 100 coins stay as they were: calculating only reads them and books
  // nothing, so it can be repeated.
  expect([income(), store.workMgr.getConfirmCalcIncome(Coin)]).toEqual([{ [Coin]: 100, [Book]: Math.floor(90.5 * 5) }, 100]);

  const [log, error] = [vi.spyOn(console, 'log'), vi.spyOn(console, 'error')].map((spy) => spy.mockImplementation(() => {}));
  store.level = 99;
  // A level without configuration gives no work time and one log line instead of an exception.
  // Both console methods are muted meanwhile and restored afterwards, so that later tests can
  // print again.
  expect([SDBusiness.getWorkTime(player, EquipmentStore), log.mock.calls]).toEqual([0, [['error getBuildingLevelConfig: buildingId = 4']]]);
  log.mockRestore();
  error.mockRestore();
});

test('the work in all shops pays diamonds and star souls by its grades', () => {
  const total = () => plain(SDBusiness.getWorkTotalIncome(player));
  // Without heroes both resources are still listed, with 0.
  expect(total()).toEqual({ [Diamond]: 0, [StarSoul]: 0 });
  for (const [slot, id] of [hero.SunWuKong, hero.CaoCao, hero.YaDianNa, hero.PanGu].entries()) store.workMgr.putWorkHero(slot, id);
  player.business.streetMgr.getBuilding(Barbecue)?.workMgr.putWorkHero(0, hero.PanGu);
  // 72 in the weakest attribute are a B-, alone he reaches a C.
  expect(total()).toEqual({ [Diamond]: 0, [StarSoul]: 1 });
});

test('the rank of the business rises with popularity, level and badges', () => {
  const can = () => SDBusiness.isCanLevelUp(player);
  expect(can()).toBe(true); // to the fourth: 225, 6 and 2
  // Each pair takes away one condition and then restores it, which shows that each is needed by
  // itself. The usual popularity of 225 and the 2 badges are exactly the limits, so reaching them
  // is enough.
  for (const [lacking, usual] of [
    [() => player.putProperty(E_PlayerPropertyId.Popularity, 224), () => player.putProperty(E_PlayerPropertyId.Popularity, 225)],
    [() => player.putRes(E_ResId.Experience, 0), () => player.putRes(E_ResId.Experience, 5300)],
    [() => player.putRes(E_ResId.BusinessBadge, 1), () => player.putRes(E_ResId.BusinessBadge, 2)],
  ]) {
    lacking();
    expect(can()).toBe(false);
    usual();
    expect(can()).toBe(true);
  }
  player.business.level = 6;
  // From rank 6 the same values no longer allow a step up.
  expect(can()).toBe(false);
});
