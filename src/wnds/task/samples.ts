import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { ActivityInfo, TaskInfo } from '../../data/struct';
import { sample } from '../../samples';
import { E_ActivityId } from '../../shared/enums';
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
  playerInfo.createTime = ITimer.getServerTime() - 2 * E_Timer.Day;
  const dayOf = (day: number): object => ({
    task: Object.fromEntries([1, 2, 3].map((i) => [day * 100 + i, { taskId: day * 100 + i, recvTime: i === 1 ? 1 : 0 }])),
  });
  const taskMap = Object.fromEntries([1, 2, 3].map((day) => [day, dayOf(day)]));
  const id = E_ActivityId.SevenDay_NZ;
  activityMgr.putActivity(id, ActivityInfo.create({ id, taskExp: 60, taskExpRewardLog: { 1: 1 }, taskMap }));
  WndWeeklyTask.open();
});
