/*
 * Checks the tables that shape a player: levels, dimensions, VIP, passive skills, random
 * attributes and suits. Most tests set rows, run init and read lookups; passive skills are read
 * straight from their table without an init. Levels are found by experience that is total in some
 * tables and per level in others, so the numbers are chosen to tell the two apart. Bonuses are
 * running sums, kept per level.
 */
import { expect, test, vi } from 'vitest';
import {
  CDEquipBasic,
  CDEquipRandomSkill,
  CDPlayerExp,
  CDPlayerLevel,
  CDRecastRate,
  CDVicePro,
  CDVipLevel,
  CDVipLevelPrivilege,
} from '../../../src/data/excel';
import { E_BIZVenueType, E_PlayerPropertyId, E_VipPrivilegeType } from '../../../src/shared/enums';
import {
  CEEquipBasic,
  CEEquipRandomSkill,
  CEPlayerExp,
  CEPlayerLevel,
  CERecastRate,
  CESuitPro,
  CEVicePro,
  CEVipLevel,
  CEVipLevelPrivilege,
} from '../../../src/shared/excel_extend';
import { plain } from '../../support/maps';
import { setRows } from '../../support/tables';

const { Charm, Iq, Attack } = E_PlayerPropertyId;

test('the player has the level that the experience reaches, and its neighbours', () => {
  setRows(CDPlayerLevel, [
    { level: 1, exp: 10, propertyType: [Attack], propertyNum: [5] },
    { level: 2, exp: 100, propertyType: [Attack], propertyNum: [] },
    { level: 3, exp: 300, propertyType: [Attack], propertyNum: [7] },
  ]);
  CEPlayerLevel.init();
  const around = (exp: number) =>
    [CEPlayerLevel.getPreConfig(exp), CEPlayerLevel.getConfig(exp), CEPlayerLevel.getNextConfig(exp)].map((row) => row?.level);
  // Here exp is a total, not a need per level: 100 gives level 2, where a sum would ask for 110.
  // Experience 0 is below the first row and still counts as level 1, with level 2 next.
  expect([0, 99, 100, 5000].map(around)).toEqual([
    [undefined, 1, 2],
    [undefined, 1, 2],
    [1, 2, 3],
    [2, 3, undefined],
  ]);
  // Lists that don't fit together leave their level empty, not the next one.
  expect(CEPlayerLevel.addAttrNumMap.getValues().map(plain)).toEqual([{ [Attack]: 5 }, {}, { [Attack]: 12 }]);
});

test('dimensions keep their ladders, rates and fixed amounts apart', () => {
  const coin = 1025;
  // One row brings both a rate of 100 and a fixed amount of 2. The street copy replaces the place
  // alone.
  const hall = { addVenueGains: E_BIZVenueType.FightHall, addGainsType: coin, addGainsNum: 100, addSeverFixed: 2 };
  const street = { ...hall, addVenueGains: E_BIZVenueType.Street };
  setRows(CDPlayerExp, [
    { id: 1, type5d: Charm, level: 1, exp: 0, addProType: Attack, addProNum: 10, ...hall },
    { id: 2, type5d: Iq, level: 1, exp: 5, ...hall },
    { id: 3, type5d: Charm, level: 2, exp: 100, ...street },
    { id: 4, type5d: Charm, level: 3, exp: 150, addProType: Attack, addProNum: 20, ...hall },
  ]);
  CEPlayerExp.init();
  // Within a dimension exp is a need per level: Charm reaches level 3 at 0 + 100 + 150 = 250.
  expect([99, 100, 249, 250].map((value) => CEPlayerExp.getConfig(Charm, value)?.id)).toEqual([1, 3, 3, 4]);
  expect([CEPlayerExp.getPreConfig(Charm, 250)?.id, CEPlayerExp.getPreConfig(Charm, 0), CEPlayerExp.getNextConfig(Iq, 9)]).toEqual([
    3,
    null,
    null,
  ]);
  expect(CEPlayerExp.getConfig(Attack, 1)).toBeNull();
  // Level 2 adds no attribute, but the sum runs on over it: 10 + 20 = 30.
  expect(CEPlayerExp.addAttrNumMap.get(Charm)?.get(3)?.get(Attack)).toBe(30);

  const rates = CEPlayerExp.addIncomeNumMap.get(E_BIZVenueType.FightHall)?.get(Charm);
  const fixed = CEPlayerExp.addIncomeFixedNumMap.get(E_BIZVenueType.FightHall)?.get(Charm);
  // Level 2 belongs to the street, so the hall has entries at levels 1 and 3. These still add up:
  // 100 + 100 for the rate, 2 + 2 for the fixed amount.
  expect([rates?.getKeys(), rates?.get(3)?.get(coin), fixed?.get(3)?.get(coin)]).toEqual([[1, 3], 200, 4]);
  const income = (level: number) => {
    const map = CEPlayerExp.getVenueIncomeMap(Charm, level);
    return Object.fromEntries(map.getKeys().map((venue) => [venue, map.get(venue)?.get(coin)]));
  };
  // Halls read the rate and the street the fixed amount. A level without an entry takes the
  // nearest one below, so level 2 keeps the hall's 100, and level 9 the values of the ladder's
  // end. Level 0 has no income.
  expect([income(0), income(2), income(9)]).toEqual([
    {},
    { [E_BIZVenueType.FightHall]: 100, [E_BIZVenueType.Street]: 2 },
    { [E_BIZVenueType.FightHall]: 200, [E_BIZVenueType.Street]: 2 },
  ]);
});

test('VIP levels by experience, and the privileges of each level alone', () => {
  setRows(
    CDVipLevel,
    [0, 10, 100].map((exp, level) => ({ level, exp, everydayExp: 5, continuousExtraExp: 2, expMax: 12 })),
  );
  const { JustGetRes, SkipAd, GameStart, OfflineIncome } = E_VipPrivilegeType;
  const grants = [
    [0, [SkipAd, GameStart]],
    [2, [JustGetRes, OfflineIncome]],
    [4, [SkipAd, OfflineIncome]],
    [8, [OfflineIncome]],
    [13, [OfflineIncome]],
  ] as const;
  setRows(
    CDVipLevelPrivilege,
    grants.flatMap(([levelId, types]) => types.map((privilegeType, i) => ({ id: 1000 - levelId * 10 + i, levelId, privilegeType }))),
  );
  CEVipLevel.init();
  CEVipLevelPrivilege.init();
  expect([0, 10, 99, 100, 999].map((exp) => CEVipLevel.getLevelByExp(exp)?.level)).toEqual([0, 1, 1, 2, 2]);
  expect([CEVipLevel.getPreLevelByExp(0), CEVipLevel.getNextLevelByExp(100)]).toEqual([null, null]);
  // 5 a day plus 2 for each day after the first: three days give 5 + 2 * 2 = 9. Day 0 counts like
  // day 1, and expMax stops the sum at 12.
  expect([0, 1, 3, 99].map((days) => CEVipLevel.getContinuousLoginExp(1, days))).toEqual([5, 5, 9, 12]);
  // A VIP level without a row earns nothing instead of failing.
  expect(CEVipLevel.getContinuousLoginExp(7, 1)).toBe(0);

  expect(plain(CEVipLevelPrivilege.minLevel)).toEqual({ [JustGetRes]: 2, [SkipAd]: 4, [GameStart]: 0, [OfflineIncome]: 2 });
  // Level 2 grants JustGetRes as well, but that one isn't shown.
  expect(CEVipLevelPrivilege.getShowPrivilegeList(2).map((row) => row.privilegeType)).toEqual([OfflineIncome]);
  // A level appears from one level before it: 8 is hidden at 6 and shown at 7, 13 is shown at 12.
  expect([6, 7, 12].map(CEVipLevelPrivilege.getShowLevel)).toEqual([
    [0, 2, 4],
    [0, 2, 4, 8],
    [0, 2, 4, 8, 13],
  ]);
});

test('passive skills grow by their kind, on a copy', () => {
  // The kind decides which number grows and by which step: kind 1 turns 100 into 100 + 3 * 20 =
  // 160, kind 13 turns 5 into 5 + 4 * 2 = 13. Kind 8 has a cap in its last place: 100 + 3 * 50
  // would be 250 and stops at 200, and a start of 300 is cut even at level 0. An unknown kind
  // stays as it is.
  const cases: [skillType: number, param: number[], level: number, grown: number[]][] = [
    [1, [7, 100, 20], 3, [7, 160, 20]],
    [4, [100, 10], 2, [120, 10]],
    [8, [0, 100, 50, 200], 3, [0, 200, 50, 200]],
    [8, [0, 300, 50, 200], 0, [0, 200, 50, 200]],
    [9, [0, 10, 0, 5], 2, [0, 20, 0, 5]],
    [13, [5, 0, 2], 4, [13, 0, 2]],
    [99, [1, 2], 4, [1, 2]],
  ];
  setRows(
    CDEquipRandomSkill,
    cases.map(([skillType, param], i) => ({ id: i + 1, skillType, param })),
  );
  expect(cases.map(([, , level], i) => CEEquipRandomSkill.getHeroEquipParam(i + 1, level))).toEqual(cases.map(([, , , grown]) => grown));
  // The parameters in the table must be untouched, or each call would grow them further.
  expect(CDEquipRandomSkill.getData(1)?.param).toEqual([7, 100, 20]);
  // An id without a row gives an empty list, not null.
  expect(CEEquipRandomSkill.getHeroEquipParam(50, 1)).toEqual([]);
});

test('random attributes have the grade of their share, at its bound exactly', () => {
  // The bounds are in parts of 10000. The labels carry stray spaces and capitals on purpose.
  setRows(CDRecastRate, [
    { level: 1, proNum: 3000, label: ' C ' },
    { level: 2, proNum: 5700, label: 'B' },
    { level: 3, proNum: 9000, label: 'A ' },
  ]);
  setRows(CDVicePro, [
    { id: 1, part: 1, addType: 2, proType: 201, proNum: 50 },
    { id: 2, part: 1, addType: 2, proType: 201, proNum: 100 },
  ]);
  CEVicePro.init();
  CERecastRate.init();
  const tag = (value: number, part = 1) => CEVicePro.getTag(part, 2, 201, value);
  // The limit is 100, the larger of the two rows; against 50, a value of 20 would already earn c.
  // 57 is exactly the 5700 of grade b and must not slip below it in the division. Under the first
  // bound the grade is a fixed D, which is not in the table.
  expect([20, 30, 56, 57, 95, 100, 150].map((value) => tag(value))).toEqual(['D', 'c', 'c', 'b', 'a', 'a', 'a']);
  // Without a limit the top grade, but not for nothing.
  expect([tag(1, 9), tag(0, 9)]).toEqual(['a', 'D']);
  // The label is trimmed and lower-cased in the table row itself, so other readers of the row see
  // it that way too.
  expect(CDRecastRate.getData(1)?.label).toBe('c');
});

test('a suit without a row is reported once, and its pieces are filed all the same', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // No CDSuitPro rows are set here, so suit 5 leads nowhere. Piece 3 belongs to no suit.
  setRows(CDEquipBasic, [{ id: 1, suit: 5 }, { id: 2, suit: 5 }, { id: 3 }]);
  CEEquipBasic.init();
  CESuitPro.init();
  // Two pieces name the missing suit, yet there is a single message.
  expect(errors.mock.calls).toEqual([['CDSuitPro找不到配置：5']]);
  // Piece 3 adds no key to the suits but is filed by quality: without a value of its own, each of
  // the three counts as quality 0.
  expect([CEEquipBasic.suit.getKeys(), CESuitPro.suitMap.get(5)?.length, CEEquipBasic.quality.get(0)?.size()]).toEqual([[5], 2, 3]);
});
