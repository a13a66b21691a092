// Tasks that this release doesn't know: the server has removed them, or has added them since the page was loaded.
import { afterEach, expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import { type Player, TaskInfo } from '../../../src/data/struct';
import { TextLabel } from '../../../src/engine';
import { E_ActivityId, E_RedPointType, E_TaskCategory } from '../../../src/shared/enums';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { WndWeaponActivity } from '../../../src/wnds/activity/WndWeaponActivity';
import { towardsDay } from '../../../src/wnds/new_guide/earnings';
import { WndPassportMain } from '../../../src/wnds/store/WndPassportMain';
import { WndBusinessBook } from '../../../src/wnds/task/WndBusinessBook';
import { WndMainTask } from '../../../src/wnds/task/WndMainTask';
import { WndMixTask } from '../../../src/wnds/task/WndMixTask';
import { WndWeeklyTask } from '../../../src/wnds/task/WndWeeklyTask';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { signedIn } from '../../support/signedIn';

const { t, change } = await signedIn();
/**
 * The checks rest on no table having a task of this number. Should one get it, the task would be
 * known and the tests would no longer cover what they are for.
 */
const UNKNOWN = 250;
const { SevenDay_NZ, Weapon_HJQB } = E_ActivityId;
// Clears the windows even when a test fails halfway, so that the next one does not start beneath a
// leftover window.
afterEach(() => WndMgr.clear());

/** But for what runs down. */
const words = (wnd: PrefabUIWnd): string[] =>
  NodeUtils.getComponentBFS(wnd, TextLabel).flatMap(({ node, text }) =>
    node.activeInHierarchy && text && !/\d:\d\d/.test(text) ? text : [],
  );

// Each case names a window, the way to open it and the list it draws its tasks from. The lists
// differ in type but share put, which is all the test needs.
test.each<[string, () => PrefabUIWnd, (player: Player) => { put(id: number, task: TaskInfo): unknown } | undefined]>([
  ['main quests', () => WndMainTask.open(), ({ taskMgr }) => taskMgr.mainTask],
  ['tasks of the day', () => WndMixTask.open(), ({ taskMgr }) => taskMgr.dailyTask],
  ['pass', () => WndPassportMain.open(2), ({ taskMgr }) => taskMgr.passportTask],
  ['business book', () => WndBusinessBook.open(), ({ taskMgr }) => taskMgr.getBusinessBookTask(1)?.task],
  ['carnival', () => WndWeeklyTask.open(), ({ activityMgr }) => activityMgr.getActivity(SevenDay_NZ)?.getTaskMap(1)?.task],
  ['limited weapon', () => WndWeaponActivity.open(), ({ activityMgr }) => activityMgr.getActivity(Weapon_HJQB)?.task],
])('the %s: neither shown nor counted', async (_, open, listOf) => {
  // Opens the window afresh for each look and clears it afterwards, so both looks go through the
  // same opening. The height is compared along with the words because a blank row would add no
  // words but could still stretch the window.
  const look = async (): Promise<unknown[]> => {
    const wnd = open();
    await t.run(1500);
    const all = [...words(wnd), wnd.prefabUINode?.height];
    WndMgr.clear();
    return all;
  };
  // This look has to come before the unknown task is put in, as it is the measure for the second
  // one.
  const usual = await look();
  await change((player) => listOf(player)?.put(UNKNOWN, TaskInfo.create({ taskId: UNKNOWN })));
  expect(await look()).toEqual(usual);
});

test('the day and the carnival are complete without them', async () => {
  // Marks tasks as claimed by giving them a recvTime other than 0. The unknown task is passed over
  // and so stays unclaimed, which must not keep the day from being complete; number 100 is passed
  // over too and is dealt with further down.
  await change(({ taskMgr, activityMgr }) => {
    for (const day of [taskMgr.getDailyTaskValues(), activityMgr.getActivity(SevenDay_NZ)?.getTaskMap(1)?.getTaskValues() ?? []])
      for (const task of day) if (task.taskId !== UNKNOWN && task.taskId !== 100) task.recvTime = 1;
  });
  const { sdPlayer } = MyServer;
  expect(SDTask.isFinishDayTask(sdPlayer, SevenDay_NZ, 1)).toBe(true);
  // The carnival day counts as finished, yet the red point of the daily tasks is still on at this
  // stage.
  expect(RedPointUtils.isShow([[E_RedPointType.taskCanReceiveReward, { taskType: E_TaskCategory.Daily }]])).toBe(true);
  // Only after the first daily task is claimed as well does the guide tell the player to come back
  // tomorrow.
  await change(({ taskMgr }) => (taskMgr.getDailyTaskValues()[0].recvTime = 1));
  expect(towardsDay(sdPlayer, '')).toContain('明天再来');
});
