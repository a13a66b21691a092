/*
 * Builds small config tables for halls, customers, shops and skills, and checks what the lookup
 * indexes over them answer. Each test puts rows into CD tables with setRows, runs init on the CE
 * classes that index them, then compares lookups with results worked out by hand. Tables and
 * indexes are reached through the classes themselves, so a lookup depends on the rows and the init
 * calls that came before it. Where a player matters, one is created in the test and changed
 * between two lookups.
 */
import { expect, test, vi } from 'vitest';
import { MathUtils } from '../../../src/api/math/MathUtils';
import {
  CDBlockBuilding,
  CDBlockBuildingLevel,
  CDBlockProfit,
  CDCustomer,
  CDCustomerHandbook,
  CDCustomerLevel,
  CDCustomerRoster,
  CDDevice,
  CDDeviceLevel,
  CDDeviceTrashArea,
  CDDeviceType,
  CDDeviceVisit,
  CDEventHouseLevel,
  CDHeroQuestGroup,
  CDInteractEvent,
  CDReputationLevelup,
  CDStarBusinessSkill,
  CDTrainLevel,
  CDVenue,
  CDVenueVisit,
} from '../../../src/data/excel';
import { Building, CustomerType, Player } from '../../../src/data/struct';
import { E_BIZPropertyId } from '../../../src/shared/enums';
import {
  CEBlockBuildingLevel,
  CEBlockProfit,
  CECustomer,
  CECustomerHandbook,
  CECustomerLevel,
  CECustomerRoster,
  CEDeviceLevel,
  CEDeviceTrashArea,
  CEDeviceVisit,
  CEEventHouseLevel,
  CEHeroQuestGroup,
  CEInteractEvent,
  CEReputationLevelup,
  CEStarBusinessSkill,
  CETrainLevel,
  CEVenue,
  CEVenueVisit,
} from '../../../src/shared/excel_extend';
import { setRows } from '../../support/tables';

test('a hall knows the types that customers use first and choose from, and what its levels raise', () => {
  // Device type ids. Type 99 gets no CDDeviceType row below, so device 5 has a type that can't be
  // resolved.
  const [ring, sofa, exit, lost] = [21, 17, 26, 99];
  setRows(CDVenue, [
    { id: 1, exitDevId: exit },
    { id: 2, exitDevId: exit },
  ]);
  setRows(CDDeviceType, [
    { id: ring, isPrimary: 1 },
    { id: sofa, isVisitor: 1 },
    { id: exit, isVisitor: 1 },
  ]);
  setRows(CDDevice, [
    { id: 1, venueId: 1, deviceType: ring },
    { id: 2, venueId: 1, deviceType: ring },
    { id: 3, venueId: 1, deviceType: exit },
    { id: 4, venueId: 1, deviceType: sofa },
    { id: 5, venueId: 1, deviceType: lost },
    { id: 6, venueId: 2, deviceType: exit },
  ]);
  setRows(CDDeviceLevel, [
    { id: 10, deviceId: 1, level: 1, name: 'a' },
    { id: 11, deviceId: 1, level: 2, addPop: 3 },
    { id: 20, deviceId: 2, level: 2 },
    { id: 90, deviceId: 90, level: 2, addPop: 1 },
  ]);
  setRows(CDDeviceTrashArea, [
    { id: 1, venueId: 1, deviceIdArr: [1, 2] },
    { id: 2, venueId: 1, deviceIdArr: [2] },
  ]);
  for (const index of [CEVenue, CEDeviceLevel, CEDeviceTrashArea]) index.init();

  // Device 5 is still listed in its hall; an unknown type costs it a place in the type lists
  // alone.
  expect(CEVenue.venues.get(1)?.getKeys()).toEqual([1, 2, 3, 4, 5]);
  // Keys come in ascending order: 17, 21, 26. Type 99 drops out, and the two rings count once.
  expect(CEVenue.venueType.get(1)?.getKeys()).toEqual([sofa, ring, exit]);
  // The exit has isVisitor set too, but a hall's exitDevId is taken out of canVisit. Hall 2 has
  // nothing but its exit and so gets an empty list, while hall 3, which has no rows, gives null.
  expect([CEVenue.primary.get(1), CEVenue.canVisit.get(1), CEVenue.canVisit.get(2), CEVenue.canVisit.get(3)]).toEqual([
    [ring],
    [sofa],
    [],
    null,
  ]);

  // The map's keys are column numbers, not names, so they are compared with the table's own index.
  // The id column is split off because it differs in every row and is no upgrade. The name, set at
  // level 1 alone, is not among the expected columns.
  const { id, ...raised } = CDDeviceLevel.index;
  expect(id).toBe(0);
  expect(CEDeviceLevel.updatePropertyMap.get(1)?.getKeys()).toEqual([raised.deviceId, raised.level, raised.addPop]);
  // Hall and level lead to the level rows of all its devices: 11 comes from device 1 and 20 from
  // device 2.
  expect(CEDeviceLevel.venueLevelMap.get(1)?.get(2)?.getKeys()).toEqual([11, 20]);
  // Device 90 has no CDDevice row and thus no hall, yet its levels can still be found by device.
  expect(CEDeviceLevel.deviceLevelMap.get(90)?.size()).toBe(1);
  // Device 2 stands in both areas, but the map yields two rows and not three.
  expect(CEDeviceTrashArea.deviceTrashMap.getValues().map((row) => row.id)).toEqual([1, 2]);
});

test('levels are found by what was reached, and their bonuses add up', () => {
  // One ladder for several tables, so that a single list of expectations fits all the finders
  // below.
  const exp = [50, 120, 300];
  setRows(CDCustomer, [
    { id: 1, starLevel: 1 },
    { id: 4, starLevel: 4 },
  ]);
  setRows(
    CDCustomerLevel,
    exp.map((exp, i) => ({ id: i + 1, quality: 1, level: i + 1, exp })),
  );
  setRows(
    CDCustomerHandbook,
    exp.map((needExp, i) => ({ level: i + 1, needExp, addProperty1: [5, 0, 7][i] })),
  );
  // These needs are per level. Their running sums 50, 120 and 300 give the same ladder as exp.
  setRows(
    CDCustomerRoster,
    [50, 70, 180].map((leavePoint, i) => ({ rosterLeave: i + 1, leavePoint })),
  );
  setRows(
    CDReputationLevelup,
    exp.map((reputation, i) => ({ level: i + 1, reputation })),
  );
  setRows(
    CDTrainLevel,
    exp.map((exp, i) => ({ level: i + 1, exp })),
  );
  setRows(
    CDEventHouseLevel,
    [100, 200, 300].map((eventHouseExp, i) => ({ id: i + 1, eventHouseLevel: i + 1, eventHouseExp })),
  );
  for (const index of [CECustomerLevel, CECustomerHandbook, CECustomerRoster, CEReputationLevelup, CETrainLevel, CEEventHouseLevel])
    index.init();

  const finders = {
    // Customer 4 has star 4, but the level rows exist for quality 1 alone; the lookup must fall
    // back to those instead of failing.
    friendship: (n: number) => CECustomerLevel.getCustomerLevel(1, n)?.level,
    'friendship of a star without levels': (n: number) => CECustomerLevel.getCustomerLevel(4, n)?.level,
    handbook: (n: number) => CECustomerHandbook.getLevelConfig(n)?.level,
    roster: (n: number) => CECustomerRoster.getConfig(n)?.rosterLeave,
    reputation: (n: number) => CEReputationLevelup.getLevel(n),
    training: (n: number) => CETrainLevel.getLevel(n)?.level,
  };
  // A value below the first bound, even -1, still gives level 1. A bound counts as reached when
  // met exactly: 119 is level 1, 120 is level 2. Values past the end stay at level 3.
  for (const [what, find] of Object.entries(finders)) expect([-1, 50, 119, 120, 9999].map(find), what).toEqual([1, 1, 1, 2, 3]);
  expect(CECustomerLevel.getCustomerLevel(9, 50)).toBeNull();
  // The needs add up to 100, 300 and 600 here, and a sum must be exceeded, not just met: 100 is
  // still level 0 and 101 is level 1.
  expect([100, 101, 301, 601].map((n) => CEEventHouseLevel.getLevelByExp(n))).toEqual([0, 1, 2, 3]);
  // With 0 the current level is already 1, so the next one is 2. At the top there is no next row.
  expect([0, 120, 300].map((n) => CEReputationLevelup.getNextConfig(n)?.level)).toEqual([2, 3, undefined]);
  // Every level holds the sum up to itself: 5, then 5 + 0, then 5 + 7 = 12.
  expect(CECustomerHandbook.bizProperty.getValues().map((sums) => sums.get(E_BIZPropertyId.CoinPerMinute))).toEqual([5, 5, 12]);
});

test('customers draw their visits; missing halls and stars take the row below', () => {
  setRows(CDDeviceVisit, [
    { id: 1, customerStar: 2, visitNum: 1, visitRate: 2000 },
    { id: 2, customerStar: 2, visitNum: 2, visitRate: 5000 },
    { id: 3, customerStar: 2, visitNum: 3, visitRate: 3000 },
    { id: 4, customerStar: 3, visitNum: 8, visitRate: 2000 },
    { id: 5, customerStar: 3, visitNum: 9, visitRate: 2000 },
  ]);
  setRows(
    CDVenueVisit,
    [
      [1, 1],
      [1, 3],
      [3, 2],
      [5, 1],
    ].map(([unlockNum, customerStar]) => ({ id: unlockNum * 10 + customerStar, unlockNum, customerStar })),
  );
  CEDeviceVisit.init();
  CEVenueVisit.init();

  // Fixes the random number, so that the bounds between the weighted rows can be tested exactly.
  const draw = (star: number, drawn: number) => {
    vi.spyOn(MathUtils.comRandom, 'random').mockReturnValue(drawn);
    return CEDeviceVisit.getVisitCount(star);
  };
  // Rows are tried by rising rate, not in table order: 2000 for one visit, then 3000 for three,
  // then 5000 for two. The bounds are therefore 2000, 5000 and 10000, and a draw has to stay below
  // its bound. A draw of 10000 passes them all and gives one visit.
  expect([0, 1999, 2000, 4999, 5000, 9999, 10000].map((drawn) => draw(2, drawn))).toEqual([1, 1, 3, 3, 2, 2, 1]);
  // Star 7 has no rows and uses those of star 3. Their rates end at 4000, and the draw beyond
  // gives 1, a count that neither row holds.
  expect([1999, 3999, 4000].map((drawn) => draw(7, drawn))).toEqual([8, 9, 1]);
  // Each id is unlockNum * 10 + customerStar. Four halls use the rows for three, giving 32. With 0
  // halls the lowest rows serve, and star 2, missing there, falls to star 1, giving 11.
  expect(
    [
      [4, 2],
      [0, 2],
      [9, 9],
      [1, 5],
    ].map(([venues, star]) => CEVenueVisit.getConfig(venues, star)?.id),
  ).toEqual([32, 11, 51, 13]);
});

test('shops order their grades, offer their tasks and know the level of the player', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  setRows(CDBlockBuilding, [{ id: 1 }, { id: 2 }]);
  setRows(CDBlockBuildingLevel, [
    { id: 1, buildingId: 1, level: 1 },
    { id: 2, buildingId: 1, level: 2 },
  ]);
  setRows(
    CDBlockProfit,
    ['A', 'B+', 'S', 'B-', 'B', 'A-', 'B'].map((level, i) => ({ id: i, buildId: 1, level, wise: i })),
  );
  setRows(CDHeroQuestGroup, [{ id: 1 }, { id: 2, shopId: 2 }, { id: 3, shopId: 9 }]);
  for (const index of [CEBlockBuildingLevel, CEBlockProfit, CEHeroQuestGroup]) index.init();

  // Grades rank by letter and then by sign: minus, plain, plus. Plain string order would put A
  // before B. The two B rows tie and keep their table order, 4 before 6.
  expect(CEBlockProfit.buildLevel.get(1)?.map((row) => row.level + row.id)).toEqual(['B-3', 'B4', 'B6', 'B+1', 'A-5', 'A0', 'S2']);
  // Two rows share grade B; the lookup by grade keeps the later one.
  expect(CEBlockProfit.getBuildingProfitConfig(1, 'B')?.id).toBe(6);
  expect(CEBlockProfit.buildAttr.get(1)?.get('A-')?.get(2)).toBe(5);
  const [none, equal] = [CEBlockProfit.cmpLevelString('', 'D-'), CEBlockProfit.cmpLevelString('B', 'B')];
  expect([none, equal]).toEqual([-1, 0]);
  // A group without a shopId is offered by both buildings, group 2 by building 2 alone. Group 3
  // names shop 9, which has no building row, and appears nowhere.
  expect(CEHeroQuestGroup.heroTaskMap.getValues().map((tasks) => tasks.getKeys())).toEqual([[1], [1, 2]]);

  const player = Player.create();
  // Building 1 is in the table but the player doesn't own it. That is a normal state: null, and
  // nothing logged.
  expect(CEBlockBuildingLevel.getBuildingLevelConfig(1, player)).toBeNull();
  expect(error).not.toHaveBeenCalled();
  player.business.streetMgr.putBuilding(1, Building.create({ id: 1, level: 2 }));
  expect(CEBlockBuildingLevel.getBuildingLevelConfig(1, player)?.id).toBe(2);
  // Building 7 is missing from the table itself, which is a config error, so null comes with a
  // message.
  expect(CEBlockBuildingLevel.getBuildingLevelConfig(7, player)).toBeNull();
  expect(error).toHaveBeenCalledWith('can not find building config with id = 7.');
});

test('bubbles stand by their moment, skills by the star that brings them, customers by their labels', () => {
  setRows(
    CDInteractEvent,
    [1, 2, 305, 412, 5021, 1000, 700].map((enumId, id) => ({ id, enumId })),
  );
  const stars: [star: number, skill: number, level: number][] = [
    [5, 7, 1],
    [6, 8, 1],
    [7, 7, 2],
  ];
  setRows(
    CDStarBusinessSkill,
    stars.map(([star, businessSkill, skillLevel], id) => ({ id, hero: 1001, star, businessSkill, skillLevel })),
  );
  setRows(
    CDCustomer,
    [1, 2, 3, 4].map((id) => ({ id, starLevel: id + 1, label: id % 2 ? [1, 5] : [5] })),
  );
  for (const index of [CEInteractEvent, CEStarBusinessSkill, CECustomer]) index.init();

  const { afterRecruit, beforeLeaveMansion, afterEnterVenue, visitStreetBuilding, useDeviceMap } = CEInteractEvent;
  expect([afterRecruit, beforeLeaveMansion].map((rows) => rows.map((row) => row.id))).toEqual([[0], [1]]);
  // The rest of enumId is the key: 305 gives 5, 412 gives 12 and 5021 gives 21. The rows with 1000
  // and 700 land in none of these collections.
  expect([afterEnterVenue, visitStreetBuilding, useDeviceMap].map((map) => map.getKeys())).toEqual([[5], [12], [21]]);

  const held = CEStarBusinessSkill.starAllBusinessSkill
    .get(1001)
    ?.getValues()
    .map((skills) => [skills.getKeys(), skills.getValues()]);
  // Each star needs a map of its own that carries on the one before. Star 7 raises skill 7 to
  // level 2 and keeps skill 8; with one shared map the first two stars would show that level 2 as
  // well.
  expect(held).toEqual([
    [[7], [1]],
    [
      [7, 8],
      [1, 1],
    ],
    [
      [7, 8],
      [2, 1],
    ],
  ]);
  expect(CEStarBusinessSkill.businessSkill.get(1001)).toEqual([7, 8]);
  // The given star must have a row itself: 4 finds nothing, although star 5 comes right after it.
  expect([4, 5, 7].map((star) => CEStarBusinessSkill.getNextStarConfig(1001, star)?.star)).toEqual([undefined, 6, undefined]);

  const player = Player.create();
  const { customerMgr } = player.business;
  customerMgr.putTypeInfo(3, CustomerType.create({ id: 3, favorability: 20 }));
  customerMgr.putTypeInfo(4, CustomerType.create({ id: 4 }));
  // Customers the player has information on come first, the higher favorability leading; 1 and 2,
  // without any, follow in id order.
  expect(CECustomer.getSortCustomerList(player, 5)).toEqual([3, 4, 1, 2]);
  expect(CECustomer.customerTagMap.get(1)).toEqual([1, 3]);
  // Star 4 counts the customers of stars 2, 3 and 4. Star 5 has no entry, although customer 4 has
  // that star.
  expect([1, 2, 4, 5].map((star) => CECustomer.underLevelMap.get(star)?.length)).toEqual([undefined, 1, 3, undefined]);
});
