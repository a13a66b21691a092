/*
 * Plays the task, carnival and chest windows through one signed-in headless session. Each test
 * changes the player through change, opens a window, lets game time run and then reads labels,
 * nodes or the player's data; taps go to the same nodes a player would touch. The session is
 * shared and this code does not reset the player between tests, so a later test can meet what an
 * earlier one changed. Windows are therefore closed by the test that opened them.
 */
import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type ActivityInfo, TaskHistoryStatistics, TaskInfo } from '../../../src/data/struct';
import { FillBar, type SceneNode, TextLabel } from '../../../src/engine';
import { E_ActivityId, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { isInSight } from '../../../src/wnds/new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { WndMainTask } from '../../../src/wnds/task/WndMainTask';
import { WndMixTask } from '../../../src/wnds/task/WndMixTask';
import { WndWeeklyTask } from '../../../src/wnds/task/WndWeeklyTask';
import { WndTreasureBoxMain } from '../../../src/wnds/treasure_box/WndTreasureBoxMain';
import { signedIn } from '../../support/signedIn';

const { t, change } = await signedIn();

/**
 * Picks labels by the name of their node, not by their text, and leaves out hidden or empty ones.
 * The order is that of the breadth-first walk, so an index in the result tells where a row stands
 * in its list.
 */
const openRows = (wnd: PrefabUIWnd, text: string): string[] =>
  NodeUtils.getComponentBFS(wnd, TextLabel)
    .filter(({ node, text: written }) => node.activeInHierarchy && written && node.name === text)
    .map(({ text: written }) => written);
/**
 * The second tap comes before any game time has passed, as with an impatient finger. The answer
 * tells whether the reward window is in the stack after the run, and it is read before the window
 * is closed here.
 */
async function claimed(button: SceneNode): Promise<boolean> {
  t.tap(button);
  t.tap(button);
  await t.run(600);
  const isShown = WndMgr.isWindowsInStack(WndGetReward);
  WndMgr.close(WndGetReward);
  return isShown;
}

test('the day has its tasks; a done one rises, is rewarded once and sinks', async () => {
  const wnd = WndMixTask.open();
  await t.run(600);
  const before = openRows(wnd, 'task_desc');
  // With more than five rows, a change of place can be told from standing still.
  expect(before.length).toBeGreaterThan(5);
  // Five minutes online are done, but the server has counted nothing for it: the task stays in its place.
  const online = before.indexOf('在线5分钟');
  await change(({ playerInfo }) => (playerInfo.todayGameTime = 5 * E_Timer.Minute));
  expect(openRows(wnd, 'task_desc').indexOf('在线5分钟')).toBe(online);
  // The label is only the caption; what is tapped is its parent. Labels of hidden rows carry the
  // same caption, hence the check that the node is active in the hierarchy.
  const button = NodeUtils.getComponentBFS(wnd, TextLabel).find(({ node, text }) => text === '领 取' && node.activeInHierarchy);
  // The weak guide must know the same button: among its nodes in sight that serve the claiming of
  // a daily reward, one has to be the parent of that caption.
  const ledTo = [...weakNodes].filter(({ node, questTypes }) => isInSight(node) && questTypes.includes(E_TaskType.RecvDayTaskReward));
  expect(ledTo.map(({ node }) => node)).toContain(button?.node.parent);
  expect(await claimed(button?.node.parent as SceneNode)).toBe(true);
  // Once claimed, the row is the last of the list.
  expect(openRows(wnd, 'task_desc').at(-1)).toBe('在线5分钟');
  wnd.close();
});

test('the next main quest follows the one that is claimed, and the window its number', async () => {
  // Clearing first makes task 6 the only main quest, so the names and the height below do not
  // depend on what the signed-in player had.
  await change(({ taskMgr }) => {
    taskMgr.clearMainTaskMap(true);
    taskMgr.putMainTask(6, TaskInfo.create({ taskId: 6 }));
  });
  const wnd = WndMainTask.open();
  await t.run(400);
  // The height belongs to a window with a single quest, which is why it is compared together with
  // the list of names.
  expect([openRows(wnd, 'name'), wnd.prefabUINode?.height]).toEqual([['招揽5位顾客'], 432]);
  expect([wnd.need('btn_receive').active, wnd.need('btn_jump').active]).toEqual([false, true]);
  // The history counts 7 customers while the task's own value is 1. The label still reads 5/5, so
  // progress does not rest on that value alone and is capped at the target of 5.
  await change(({ taskMgr }) => {
    taskMgr.putTaskHistoryStatistics(0, TaskHistoryStatistics.create({ count: { [E_TaskType.RecruitCustomer]: 7 } }));
    taskMgr.getMainTaskValues()[0].value = 1;
  });
  expect(openRows(wnd, 'progress_num')).toEqual(['5/5']);
  expect(await claimed(wnd.need('btn_receive'))).toBe(true);
  // Checks both sides: the player's data now hold quest 7 in place of 6, and the open window has
  // drawn its name without being opened again.
  expect([MyServer.sdPlayer.taskMgr.getMainTaskKeys(), openRows(wnd, 'name')]).toEqual([[7], ['建造沙袋']]);
  wnd.close();
});

test('the carnival opens a day at a time, and its points bring rewards', async () => {
  const wnd = WndWeeklyTask.open();
  await t.run(400);
  t.tap(wnd.need('day_2'));
  await t.run(50);
  // A day that has not come yet answers with a tip, and the list of the first day stays up.
  expect([SuspendTip.allTips.at(-1)?.html, wnd.need('list_1').active]).toEqual(['未到达点击天数', true]);
  await change(({ activityMgr }) => ((activityMgr.getActivity(E_ActivityId.SevenDay_NZ) as ActivityInfo).taskExp = 20));
  // The first of seven boxes, which stand in the middle of their parts, whatever the others ask for.
  expect(wnd.need('progress_box', FillBar).value).toBeCloseTo(0.5 / 7);
  // The claim must also leave its mark in the player's data, which the next check reads from the
  // log of the first reward.
  expect(await claimed(wnd.need('reach_1/reward_list').children[1])).toBe(true);
  expect(MyServer.sdPlayer.activityMgr.getActivity(E_ActivityId.SevenDay_NZ)?.getTaskExpRewardLog(1)).toBeGreaterThan(0);
  wnd.close();
});

// Covers switching between kinds of chest, a kind the player has none of, and the moment at which
// the points are redrawn.
test('chests open all at once, and their points move when the player is back', async () => {
  await change((one) => one.putRes(E_ResId.Chest3, 4));
  const wnd = WndTreasureBoxMain.open();
  await t.run(400);
  expect([openRows(wnd, 'box_name'), openRows(wnd, 'score')]).toEqual([['白银宝箱'], ['积分：0/100']]);
  t.tap(wnd.need('switch_left'));
  t.tap(wnd.need('switch_left'));
  t.tap(wnd.need('switch_left'));
  await t.run(50);
  expect(openRows(wnd, 'box_name')).toEqual(['钻石宝箱']);
  // The diamond chest is selected now and there is none, so opening only brings a tip.
  t.tap(wnd.need('btn_open'));
  expect(SuspendTip.allTips.at(-1)?.html).toBe('暂无宝箱，可以通过挂机收益获得宝箱');
  t.tap(wnd.need('bx_3'));
  t.tap(wnd.need('btn_open'));
  await t.run(2000);
  // While the reward window is up the old score stays. It becomes 120 only after that window is
  // closed, and it is not cut at the 100 asked for.
  expect([WndMgr.isWindowsInStack(WndGetReward), openRows(wnd, 'score')]).toEqual([true, ['积分：0/100']]);
  WndMgr.close(WndGetReward);
  await t.run(200);
  expect(openRows(wnd, 'score')).toEqual(['积分：120/100']);
  wnd.close();
});

test('of many rewards of the day the hand points at the first, not at one below the edge of the list', async () => {
  await change(({ taskMgr }) => {
    // Sets every daily task but the last to a high value and unclaimed, which also undoes claims
    // made earlier in the session.
    for (const task of taskMgr.getDailyTaskValues().slice(0, -1)) assign(task, { value: 99, recvTime: 0 });
  });
  const wnd = WndMixTask.open();
  await t.run(600);
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.RecvDayTaskReward });
  // Several nodes can serve the quest at once; the last one in sight is taken as the one the hand
  // points at.
  const ledTo = [...weakNodes].filter((entry) => isInSight(entry.node) && servesQuest(entry, quest)).at(-1)?.node;
  const ready = NodeUtils.getComponentBFS(wnd, TextLabel).filter(({ node, text }) => text === '领 取' && node.activeInHierarchy);
  const heights = ready.map(({ node }) => node.toWorld({ x: 0, y: 0 }).y);
  expect(heights.length).toBeGreaterThan(5);
  // World y grows upwards, so the largest height is the topmost button. A precision of -1 allows a
  // difference of under 5 units, since a caption and the node pointed at need not share the same
  // origin.
  expect(ledTo?.toWorld({ x: 0, y: 0 }).y).toBeCloseTo(Math.max(...heights), -1);
  wnd.close();
});
