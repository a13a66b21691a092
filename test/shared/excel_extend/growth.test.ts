/*
 * Checks the running totals kept for growth tables: heroes, agents, equipment, weapons and
 * talents. Small rows go in, init adds them up level by level, and the lookups then read a total,
 * subtract two totals or search for the level that a sum reaches. Much of it concerns the edges:
 * values below the first and above the last level, gaps, duplicates and lists of unequal length.
 * Maps are turned into plain objects for comparison.
 */
import { expect, test, vi } from 'vitest';
import {
  CDAgentLevel,
  CDEquipLevel,
  CDHeroAdvance,
  CDHeroLevelup,
  CDHeroRoster,
  CDTalentLevel,
  CDTalentSkill,
  CDWeaponLevel,
  CDWeaponResonance,
  CDWeaponTopped,
} from '../../../src/data/excel';
import { E_PlayerPropertyId } from '../../../src/shared/enums';
import {
  CEAgentLevel,
  CEEquipLevel,
  CEHeroAdvance,
  CEHeroLevel,
  CEHeroRoster,
  CETalentLevel,
  CETalentSkill,
  CEWeaponLevel,
  CEWeaponResonance,
  CEWeaponTopped,
} from '../../../src/shared/excel_extend';
import { gapless } from '../../../tools/tables/rows';
import { plain } from '../../support/maps';
import { setRows } from '../../support/tables';

/**
 * The ids fall from iron to gem on purpose: results ordered by id then differ visibly from the
 * order in the rows.
 */
const [iron, gold, gem] = [7, 5, 3];
const { Attack, Health } = E_PlayerPropertyId;

test('heroes: each level keeps totals of its own, breaks are found from any level, speeds hold at both ends', () => {
  // A third item marks the level that follows a break. The condition holds for 31 and 61 alone: 1
  // and 91 also leave a remainder of 1 but are ruled out. Levels 1 and 2 alone add move speed.
  setRows(
    CDHeroLevelup,
    gapless(100, (level) => ({
      level,
      item: level % 30 === 1 && level > 1 && level < 90 ? [iron, gold, gem] : [iron, gold],
      itemNum: level % 30 === 1 && level > 1 && level < 90 ? [10, 1, 2] : [10, 1],
      addAttr: [Attack],
      addNum: [level],
      moveSpeedVenue: level < 3 ? 500 : 0,
    })),
  );
  CEHeroLevel.init();
  const { heroLevelTotalRes, heroAttrTotalAdd } = CEHeroLevel;
  // Totals include the level itself: 31 levels of 10 iron make 310, and the gems of level 31 are
  // in. Had the levels shared one map, level 1 would show the final sums.
  expect([1, 2, 31].map((level) => plain(heroLevelTotalRes.get(level)))).toEqual([
    { [iron]: 10, [gold]: 1 },
    { [iron]: 20, [gold]: 2 },
    { [iron]: 310, [gold]: 31, [gem]: 2 },
  ]);
  expect(plain(heroAttrTotalAdd.get(4))).toEqual({ [Attack]: 10 });
  expect(CEHeroLevel.getHeroMaxLevel()).toBe(100);
  // The break is the level just before the one that needs a third item. Level 30 is its own break,
  // and from 70 none is left, shown as 0. The methods are handed to map bare, so they must work
  // without a this from the call.
  expect([10, 30, 31, 70].map(CEHeroLevel.getNextBreakLv)).toEqual([30, 30, 60, 0]);
  // From 10 to 30 there are 20 levels to pay: 20 gold and 200 iron, in order of item id. On the
  // break itself nothing is left to pay; without a further break the list is empty.
  expect([10, 30, 70].map(CEHeroLevel.getNextBreakLvTotalResNum)).toEqual([[20, 200], [0, 0], []]);
  // The target comes first, the present level second. The result is the difference of two totals,
  // which covers levels 30 and 31.
  expect(plain(CEHeroLevel.getReachLevelTotalResNum(31, 29))).toEqual({ [iron]: 20, [gold]: 2, [gem]: 2 });
  // Speeds add up and are divided by 10000: 500 gives 0.05, 1000 gives 0.1. A level beyond the
  // table keeps the last total, and level 0 has none.
  expect([0, 1, 2, 500].map(CEHeroLevel.getMoveSpeed)).toEqual([0, 0.05, 0.1, 0.1]);
});

test('star steps lead through the small stars to the next star', () => {
  const step = (id: number, star: number, minStar: number, expendMyself: number, expendCommon = 0) => ({
    id,
    heroId: 1001,
    star,
    minStar,
    expendMyself,
    expendCommon,
  });
  setRows(CDHeroAdvance, [step(1, 1, 0, 10), step(2, 1, 1, 5), step(3, 1, 2, 5, 3), step(4, 2, 0, 20)]);
  CEHeroAdvance.init();
  const next = (star: number, minStar: number) => CEHeroAdvance.getNextLevelConfig(1001, star, minStar)?.id;
  // The next step is a small star if there is one, else the next star: (1, 2) leads to row 4, star
  // 2. The last step and an unknown star have no successor.
  expect([next(1, 1), next(1, 2), next(2, 0), next(3, 0)]).toEqual([3, 4, undefined, undefined]);
  // Star 2 comes to 30 pieces, not to the 40 that all four steps make together.
  expect(plain(CEHeroAdvance.needHeroPieceTotal.get(1001))).toEqual({ 1: 10, 2: 30 });
  const { expendMyself, expendCommon } = CDHeroAdvance.index;
  // The result lists the columns that hold a cost, as column numbers; row 3 uses both.
  expect(CEHeroAdvance.getShowPieceArr(CDHeroAdvance.getData(3) as CDHeroAdvance)).toEqual([expendMyself, expendCommon]);
});

test('levels are found by what they take in all, also below the first and above the last', () => {
  setRows(
    CDHeroRoster,
    [10, 20, 30].map((leavePoint, i) => ({ rosterLeave: i + 1, leavePoint })),
  );
  setRows(
    CDAgentLevel,
    [50, 100, 0].map((agentExp, i) => ({ agentLevel: i + 1, agentExp })),
  );
  CEHeroRoster.init();
  CEAgentLevel.init();
  // The points are needs per level, with sums 10, 30 and 60: 29 is still level 1, 30 is level 2.
  // Even 5, below the first sum, gives level 1.
  expect([5, 29, 30, 75].map((points) => CEHeroRoster.getConfig(points)?.rosterLeave)).toEqual([1, 1, 2, 3]);
  // Two levels for the same experience: the last one counts.
  expect([10, 149, 150, 9999].map(CEAgentLevel.getLevelByExp)).toEqual([1, 1, 3, 3]);
});

test('equipment: each quality climbs a ladder of its own, and a gap starts it anew', () => {
  const level = (color: number, level: number, addNum: number, ...expendNum: number[]) => ({
    id: color * 100 + level,
    color,
    level,
    addNum,
    expendItem: [iron, gold].slice(0, expendNum.length),
    expendNum,
  });
  setRows(CDEquipLevel, [level(1, 1, 1000, 50, 1), level(1, 2, 500, 100), level(2, 1, 7, 5), level(1, 4, 300, 1)]);
  CEEquipLevel.init();
  // Level 3 is missing in quality 1, so level 4 starts over with its own 300 instead of reaching
  // 1800. The row of quality 2 in between disturbs neither ladder.
  expect(plain(CEEquipLevel.equipLevelAttrAdd.get(1))).toEqual({ 1: 1000, 2: 1500, 4: 300 });
  // Level 2 costs no gold but still carries the 1 from level 1. After the gap the costs start
  // anew, too.
  expect(CEEquipLevel.needRes.get(1)?.getValues().map(plain)).toEqual([
    { [iron]: 50, [gold]: 1 },
    { [iron]: 150, [gold]: 1 },
    { [iron]: 1 },
  ]);
});

test('weapons: costs, breaks and properties by level, pieces across the stars', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const weapon = (id: number, level: number, more = {}) => ({
    id,
    weaponId: 1000,
    level,
    expendId: [iron, gold],
    expendNum: [level, 10],
    propertyType: [Attack, Health],
    propertyNum: [level, 0],
    ...more,
  });
  setRows(CDWeaponLevel, [
    weapon(1, 1),
    weapon(2, 2),
    weapon(3, 3, { propertyNum: [9] }),
    weapon(4, 4, { expendId: [iron, gold, gem], expendNum: [4, 10, 1] }),
    weapon(5, 5, { propertyNum: [0] }),
    weapon(6, 5),
  ]);
  CEWeaponLevel.init();
  // Compares the whole list of calls, so the rows whose lists don't fit must not log anything.
  expect(errors.mock.calls).toEqual([['Weapon Level config duplicate. id = 1000, level = 5']]);
  expect(CEWeaponLevel.weaponLevel.get(1000)?.get(5)?.id).toBe(6);
  // Lists that don't fit together add nothing, and the totals before them hold.
  expect([2, 3, 4].map((level) => plain(CEWeaponLevel.addAttrNumMap.get(1000)?.get(level)))).toEqual([
    { [Attack]: 3, [Health]: 0 },
    { [Attack]: 3, [Health]: 0 },
    { [Attack]: 7, [Health]: 0 },
  ]);
  // This sum starts at level 2 and goes by position. Unlike the map above it does count the 9 of
  // level 3: 2 + 9 + 4 = 15 at level 4.
  expect([1, 2, 4].map((level) => CEWeaponLevel.getTotalAdd(1000, level))).toEqual([[], [2, 0], [15, 0]]);
  // Level 4 is the first to need a third item, so the break is at 3, and none follows.
  expect([1, 4].map((level) => CEWeaponLevel.getNextBreakLv(level, 1000))).toEqual([3, 0]);
  // Amounts are in order of item id, so the first pair is gold 10 + 10 and iron 2 + 3. From level
  // 4 the list has three places: gem, gold, iron.
  expect([1, 4].map((level) => CEWeaponLevel.getNextBreakLvTotalResNum(level, 1000))).toEqual([
    [20, 5],
    [0, 20, 10],
  ]);
  // Pays for levels 2, 3 and 4, not for the level already held: iron 2 + 3 + 4 = 9.
  expect(plain(CEWeaponLevel.getLevelTotalResNum(4, 1, 1000))).toEqual({ [iron]: 9, [gold]: 30, [gem]: 1 });
  expect([CEWeaponLevel.getTotalAdd(9, 1), CEWeaponLevel.getNextBreakLv(1, 9), CEWeaponLevel.getNextBreakLvTotalResNum(1, 9)]).toEqual([
    [],
    0,
    [],
  ]);

  const step = (id: number, topperd: number, subTopperd: number, pieces: number) => ({
    id,
    weaponId: 1000,
    topperd,
    subTopperd,
    expendNum: [pieces],
    PropertyType: [Attack],
    PropertyNum: [pieces],
  });
  setRows(CDWeaponTopped, [step(1, 1, 0, 10), step(2, 1, 1, 20), step(3, 2, 0, 40)]);
  CEWeaponTopped.init();
  const pieces = CEWeaponTopped.needWeaponPieceTotal.get(1000);
  // Pieces add up across stars as well: star 2 goes on from the 30 of star 1 and reaches 70.
  expect([pieces?.get(1)?.getValues(), pieces?.get(2)?.getValues()]).toEqual([[10, 30], [70]]);
  expect(plain(CEWeaponTopped.addAttrNumMap.get(1000)?.get(2)?.get(0))).toEqual({ [Attack]: 70 });

  setRows(CDWeaponResonance, [{ id: 11, type: 1, resonanceLevel: 1, weaponId: [1000, 1001] }]);
  CEWeaponResonance.init();
  // One resonance names several weapons and is found from each of them by its row id.
  expect(CEWeaponResonance.weaponBelongResonance.get(1001)?.getKeys()).toEqual([11]);
});

test('talents: totals by talent, and the steps that are still to come', () => {
  setRows(
    CDTalentLevel,
    [10, 20, 30].map((propertyNum, i) => ({ id: i + 1, level: i + 1, propertyType: Attack, propertyNum })),
  );
  setRows(
    CDTalentSkill,
    [1, 2, 4, 7].map((id) => ({ id })),
  );
  CETalentLevel.init();
  CETalentSkill.init();
  expect(CETalentLevel.addAttrNumMap.get(Attack)?.getValues().map(plain)).toEqual([{ [Attack]: 10 }, { [Attack]: 30 }, { [Attack]: 60 }]);
  const left = (activeProcessId: number) => CETalentSkill.getLockTalentSkillList({ talentMgr: { activeProcessId } });
  // Steps with an id above the active one are still to come. The active id needs no row: 3 is
  // missing, and 4 and 7 remain.
  expect([left(0), left(3), left(7)]).toEqual([[1, 2, 4, 7], [4, 7], []]);
});
