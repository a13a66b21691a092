/*
 * Feeds small hand-written tables to the lookup classes and checks what they derive from them. A
 * test first replaces the rows with setRows, then calls init() on the class that indexes them, and
 * asks its questions last; swapping the first two steps would leave the lookups on the old rows.
 * The mining table is the exception, as its lookup is asked straight after setRows. Times come
 * from the running server clock, so expectations about days are relative to now and not to a fixed
 * date.
 */
import { expect, test } from 'vitest';
import { ITimer } from '../../../src/api/timer/ITimer';
import { TimerUtils } from '../../../src/api/timer/TimerUtils';
import {
  CDBbqIngredient,
  CDGuildLevel,
  CDGuildQuest,
  CDMainPlot,
  CDMainQuest,
  CDMiningGame,
  CDMiniWorldBoard,
  CDMiniWorldLimitAct,
} from '../../../src/data/excel';
import { Player } from '../../../src/data/struct';
import { E_ActivateType, E_TaskType } from '../../../src/shared/enums';
import {
  CEBbqIngredient,
  CEGuildLevel,
  CEGuildQuest,
  CEMainQuest,
  CEMiningGame,
  CEMiniWorldBoard,
  CEMiniWorldLimitAct,
} from '../../../src/shared/excel_extend';
import { SDServer } from '../../../src/shared/server_data/SDServer';
import { setRows } from '../../support/tables';

test('the main line goes by its chain, not by its numbers', () => {
  setRows(CDMainQuest, [
    { questId: 1, nextQuestId: 900 },
    { questId: 5, nextQuestId: 1 }, // leads back to the start
    { questId: 900, nextQuestId: 5, questType: E_TaskType.ServiceXCustomerCount, param: [1012] },
    { questId: 7 }, // outside the chain
  ]);
  setRows(CDMainPlot, [
    { startPlotId: 20, customer: 1012, produceType: E_ActivateType.ClickCustomerProject, produceVenue: 1 },
    { startPlotId: 30, customer: 1012, produceType: E_ActivateType.ClickDialogue },
  ]);
  CEMainQuest.init();

  // The positions follow nextQuestId from quest 1: 1, then 900, then 5. The link from 5 back to 1
  // must not restart the walk or give quest 1 a second position, and quest 7, which no row leads
  // to, gets null.
  expect([1, 900, 5, 7].map((id) => CEMainQuest.sortTaskMap.get(id))).toEqual([1, 2, 3, null]);
  // The result is positive when the first quest comes earlier in the chain: 900 is second and 5
  // third, so 3 - 2 = 1, while against quest 1 it is 1 - 2 = -1. Sorting with it directly
  // therefore puts later quests first.
  expect([CEMainQuest.taskSortCompareNum(900, 5), CEMainQuest.taskSortCompareNum(900, 1)]).toEqual([1, -1]);
  expect(CEMainQuest.taskSortCompareNum(5, 7)).toBeGreaterThan(0);
  // Quest 900 asks for customer 1012, who has two plots; the one with ClickCustomerProject and a
  // venue is chosen, not the dialogue. Quest 5 has no such task and finds nothing.
  expect([900, 5].map((id) => CEMainQuest.get13001VenueId(id)?.startPlotId)).toEqual([20, undefined]);
});

test('the guild has the highest level that its experience reaches', () => {
  setRows(
    CDGuildLevel,
    [0, 100, 300].map((exp, i) => ({ level: i + 1, exp })),
  );
  CEGuildLevel.init();
  const levels = (exp?: number) =>
    [CEGuildLevel.getPreConfig(exp), CEGuildLevel.getConfig(exp), CEGuildLevel.getNextConfig(exp)].map((row) => row?.level);
  // Each row lists the previous, current and next level. A threshold counts as reached when it is
  // met exactly, so 99 is still level 1 and 100 is level 2. Missing experience is treated like the
  // lowest level, and beyond 300 the last level stays with no next one.
  expect([undefined, 99, 100, 9999].map(levels)).toEqual([
    [undefined, 1, 2],
    [undefined, 1, 2],
    [1, 2, 3],
    [2, 3, undefined],
  ]);
});

test('the guild draws all tasks of pool 0 and one of each other pool, once their day has come', () => {
  const task = (id: number, poolType: number, randPool: number, startDay: number) => ({ id, poolType, randPool, startDay });
  setRows(CDGuildQuest, [
    task(1, 1, 0, 1),
    task(2, 1, 0, 1),
    task(3, 1, 0, 3),
    task(11, 1, 1, 1),
    task(12, 1, 1, 3),
    task(21, 1, 2, 3),
    task(31, 2, 0, 3),
  ]);
  CEGuildQuest.init();
  const today = ITimer.getServerTime();
  const longAgo = 0;
  // A server opened today is on its first day, so the tasks with startDay 3 are left out. Task 11
  // is then the only candidate of pool 1, and with no weekly task open the weekly draw gives 0
  // instead of undefined.
  expect([CEGuildQuest.randomDailyQuest(today), CEGuildQuest.randomWeeklyQuest(today)]).toEqual([[1, 2, 11], 0]);
  // With an opening time of 0 all start days have passed. Pool 1 now has two candidates, so either
  // 11 or 12 may be drawn, and the check must accept both.
  expect(CEGuildQuest.randomDailyQuest(longAgo)).toEqual([1, 2, 3, expect.toSatisfy((id) => id === 11 || id === 12), 21]);
  expect(CEGuildQuest.randomWeeklyQuest(longAgo)).toBe(31);
});

test('of two rows for one cell of the board the later one holds, whatever its kind', () => {
  setRows(CDMiniWorldBoard, [
    { id: 1, worldId: 1, cellNum: 4, cellType: 6 },
    { id: 2, worldId: 1, cellNum: 4, cellType: 7 },
  ]);
  CEMiniWorldBoard.init();
  expect([CEMiniWorldBoard.getCell(1, 4)?.id, CEMiniWorldBoard.getCell(9, 4)]).toEqual([2, null]);
  // The type index has to forget the replaced row too: type 6 had only row 1, so its key must be
  // gone and not left with an empty entry.
  expect(CEMiniWorldBoard.cellTypeMap.get(1)?.getKeys()).toEqual([7]);
});

test('tiers of the board passport are counted by their own marks', () => {
  setRows(
    CDMiniWorldLimitAct,
    [1, 2, 3].map((id) => ({ id, cycle: 8 })),
  );
  CEMiniWorldLimitAct.init();
  const marks = (ids: number[]) => Object.fromEntries(ids.map((id) => [id, id > 0]));
  const claimed = (free: number[], paid: number[]) => {
    const player = Player.create({
      miniWorldMgr: { limitActivity: { activityId: 8, passportFreeRewardLog: marks(free), passportAdvanceRewardLog: marks(paid) } },
    });
    return [
      CEMiniWorldLimitAct.getConfig(player)?.id,
      CEMiniWorldLimitAct.getNextConfig(player)?.id,
      CEMiniWorldLimitAct.isAllRewardReceived(player),
    ];
  };
  expect(claimed([], [])).toEqual([undefined, 1, false]);
  // A mark on either track moves the tier on: tier 2 has only a paid mark here, yet it is the
  // current one.
  expect(claimed([1], [2])).toEqual([2, 3, false]);
  // Both logs hold three marks, but full completion needs the ids of this cycle's rows in each of
  // them, not just the right number of entries.
  expect(claimed([1, 2, 3], [91, 92, 93])).toEqual([3, undefined, false]); // the others belong to an earlier cycle
  expect(claimed([1, 2, 3], [1, 2, 3])).toEqual([3, undefined, true]);
});

test('a server is a day older from midnight on', () => {
  const now = ITimer.getServerTime();
  const midnight = TimerUtils.getDayZeroTime(now);
  // One millisecond before midnight already makes the server two days old, and an opening time in
  // the future still gives day 1, never zero or less. The method is handed to map unbound, so it
  // must not rely on this.
  expect([now, midnight, midnight - 1, now + 1e9].map(SDServer.getServerOpenDaysByOpenTime)).toEqual([1, 1, 2, 1]);
});

test('what the small games read of their tables', () => {
  setRows(CDMiningGame, [
    { levelId: 1, depthRange: [0, 10] },
    { levelId: 2, depthRange: [10, 30] },
  ]);
  // A range includes its lower end and excludes its upper one, so depth 10 belongs to level 2.
  // Below the first range there is no level, while any depth past the last range keeps the last
  // level.
  expect([-1, 0, 9, 10, 500].map((depth) => CEMiningGame.getConfigByDepthNum(depth)?.levelId)).toEqual([undefined, 1, 1, 2, 2]);

  setRows(CDBbqIngredient, [
    { id: 9, beef: 1, yogurt: 2 },
    { id: 10, mushroom: 4 },
  ]);
  CEBbqIngredient.init();
  // Each maximum is taken over several rows and columns: beef 1 and mushroom 4 give 4 for food,
  // and yogurt 2 counts among the others.
  expect([CEBbqIngredient.FOOD_MAX, CEBbqIngredient.OTHER_MAX]).toEqual([4, 2]);
});
