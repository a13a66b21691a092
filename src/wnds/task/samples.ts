/*
 * Registers named samples that open task windows with a known state. Where a sample needs data it
 * writes them straight into the local player first and opens the window last, because the window
 * reads them while it is built. No request is sent for this.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { ActivityInfo, TaskInfo, TaskMap } from '../../data/struct';
import { sample } from '../../samples';
import { E_ActivityId, E_TaskType } from '../../shared/enums';
import { WndWeaponActivity } from '../activity/WndWeaponActivity';
import { WndOnlineReward } from '../game_main/reward/WndOnlineReward';
import { WndBusinessBook } from './WndBusinessBook';
import { WndMainTask } from './WndMainTask';
import { WndMixTask } from './WndMixTask';
import { WndWeeklyTask } from './WndWeeklyTask';

sample('task/daily', () => WndMixTask.open());
sample('task/achievements', () => WndMixTask.open(2));
sample('task/main', () => {
  const { taskMgr } = MyServer.sdPlayer;
  for (const taskId of [6, 12]) taskMgr.putMainTask(taskId, TaskInfo.create({ taskId }));
  WndMainTask.open();
});
sample('task/carnival', () => {
  const { activityMgr, playerInfo } = MyServer.sdPlayer;
  // Created two days ago, the player is on the third day, which fits the three days of tasks
  // below. Days 4 to 7 get no task map and so show their lock.
  playerInfo.createTime = ITimer.getServerTime() - 2 * E_Timer.Day;
  // The ids follow from day and place: day 2 gets 201, 202 and 203. The first of each day is
  // already rewarded, the other two are open.
  const dayOf = (day: number): object => ({
    task: Object.fromEntries([1, 2, 3].map((i) => [day * 100 + i, { taskId: day * 100 + i, recvTime: i === 1 ? 1 : 0 }])),
  });
  const taskMap = Object.fromEntries([1, 2, 3].map((day) => [day, dayOf(day)]));
  const id = E_ActivityId.SevenDay_NZ;
  // The log has level 1 as claimed, so with 60 points the bar can show a taken box beside others.
  activityMgr.putActivity(id, ActivityInfo.create({ id, taskExp: 60, taskExpRewardLog: { 1: 1 }, taskMap }));
  WndWeeklyTask.open();
});
sample('task/handbook', () => {
  const { taskMgr } = MyServer.sdPlayer;
  // Here i counts from 0, so the rewarded one is the second, 102.
  const task = Object.fromEntries([101, 102, 103].map((taskId, i) => [taskId, { taskId, recvTime: i === 1 ? 1 : 0 }]));
  taskMgr.putBusinessBookTask(1, TaskMap.create({ task }));
  WndBusinessBook.open();
});
sample('task/online', () => {
  const { playerInfo, activityMgr } = MyServer.sdPlayer;
  playerInfo.todayGameTime = 0;
  // With no earlier play today the time online comes to 29 minutes, one short of the half hour.
  playerInfo.loginTime = ITimer.getServerTime() - 29 * E_Timer.Minute;
  activityMgr.putRecvOnlineRewardLog(1, 1);
  WndOnlineReward.open();
});
sample('task/weapon', () => showWeaponTasks(2));
sample('task/weapon done', () => showWeaponTasks(3));

function showWeaponTasks(taken: number): void {
  const id = E_ActivityId.Weapon_HJQB;
  // Tasks up to the number taken are rewarded: 2 leaves the third open, 3 leaves none.
  const task = Object.fromEntries([1, 2, 3].map((taskId) => [taskId, { taskId, recvTime: taskId <= taken ? 1 : 0 }]));
  const { activityMgr, taskMgr } = MyServer.sdPlayer;
  activityMgr.putActivity(id, ActivityInfo.create({ id, task }));
  taskMgr.getTaskHistoryStatistics(0)?.putCount(E_TaskType.HeroLevelUpCount, 5);
  WndWeaponActivity.open();
}
