// The day's tasks, and the reward for doing all of them.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDDayQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_TaskMgr, Player, type TaskInfo, TaskMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_PlayAdType, E_TaskCategory, E_TaskType, E_WeChatShareType } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { countDown } from '../kit/countDown';
import { earnExtra, extraWay } from '../kit/extras';
import { fill } from '../kit/fill';
import { follow, ONLINE_MINUTE } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { jump, shareForTask, showTask, type Task, taskState, watchForTask } from '../kit/tasks';
import { unname, weakNode } from '../new_guide/guideNodes';

/**
 * Null for a task that the config doesn't list; the helpers below then treat it as an ordinary
 * task that is never done.
 */
const questOf = ({ taskId }: TaskInfo): CDDayQuest | null => CDDayQuest.getData(taskId);
const isForAll = (task: TaskInfo): boolean => questOf(task)?.questType === E_TaskType.AllDailyTask;
/**
 * recvTime is the moment of the reward and stays at 0 or below until then.
 */
const isOpen = ({ recvTime }: TaskInfo): boolean => recvTime <= 0;
/** By what the server has counted, so the task to be online may stand low although it is done. */
const isDone = (task: TaskInfo): boolean => task.value >= (questOf(task)?.target ?? Infinity);

/** By what the client knows, like the button. */
const isReady = (task: TaskInfo): boolean =>
  isOpen(task) && SDTask.getDailyTaskProcess(MyServer.sdPlayer, task.taskId) >= (questOf(task)?.target ?? Infinity);

/** Open ones before rewarded ones, done ones first. The server may name some that this release doesn't know. */
const getDailyTaskList = (): TaskInfo[] =>
  MyServer.sdPlayer.taskMgr
    .getDailyTaskValues()
    .filter((task) => questOf(task) && !isForAll(task))
    .sort((a, b) => Number(isOpen(b)) - Number(isOpen(a)) || Number(isDone(b)) - Number(isDone(a)) || a.taskId - b.taskId);

export function showDailyTasks(page: SceneNode): void {
  const { taskMgr } = MyServer.sdPlayer;
  // ONLINE_MINUTE is followed beside Player because time spent online grows without any change to
  // the player's data.
  rows(page, 'scroll_view_root', 'task_item', getDailyTaskList, showDailyTask, {
    on: [Player, ONLINE_MINUTE],
    cellDy: 12,
    panel: 'main_box',
  });
  const box = NodeUtils.need(page, 'all_finish_reward');
  // The list leaves out the task for doing all the others, so it is drawn here, in a box of its
  // own, by the same showDailyTask. The box hides when the server names no such task.
  follow(
    box,
    () => {
      const task = taskMgr.getDailyTaskValues().find(isForAll);
      box.active = !!task;
      if (task) showDailyTask(box, task);
    },
    Player,
  );
  const showTime = (): void =>
    countDown(NodeUtils.need(page, 'time'), taskMgr.dailyEndTime, { text: (ms) => `任务更新：${TimerUtils.getTimeDesc(ms, 1)}` });
  // countDown is given the end time as a plain number, so a new end time needs a new countdown.
  follow(page, showTime, [TaskMgr, E_TaskMgr.DAILY_END_TIME]);
}

function showDailyTask(cell: SceneNode, { taskId, recvTime }: TaskInfo): void {
  const quest = CDDayQuest.getData(taskId);
  // Both callers have already found a config row, so this mainly settles the type for the lines
  // below.
  if (!quest) return;
  const player = MyServer.sdPlayer;
  const { questType, questTypeTxt, rewardItem, rewardNum, advertReward, skip, param } = quest;
  const task: Task = {
    id: taskId,
    progress: SDTask.getDailyTaskProcess(player, taskId),
    target: SDTask.getDailyTaskTarget(player, taskId),
    isTaken: recvTime > 0,
  };
  // Calling take only prepares the listener. take() sends no param, the plain claim, while take(1)
  // sends 1, the claim with the extra reward.
  const take = (more?: 1) => () => claim('task/RecvTaskReward', { taskCategory: E_TaskCategory.Daily, taskId, param: more });
  // The same cell is drawn many times and may come to hold another task, so its earlier name goes
  // before a new one is given.
  unname(cell);
  // Whoever lacks what the day's tasks bring is led here: in the list to the upper-most, since the last may lie below its edge.
  const isNext = (): boolean => questType === E_TaskType.AllDailyTask || getDailyTaskList().find(isReady)?.taskId === taskId;
  // The test is passed as a function, so the uppermost ready task is looked up when the guide asks
  // and not when the cell was drawn. The box for all tasks always passes.
  weakNode(NodeUtils.need(cell, 'btn_receive'), [E_TaskType.RecvDayTaskReward], { test: isNext });
  fill(cell, { 'task_desc?': questTypeTxt });
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.45 });
  // The task for doing all others has no page to go to, so go stays undefined. Sharing and
  // watching are offered only to the types that count them.
  showTask(cell, task, {
    claim: take(),
    go: questType === E_TaskType.AllDailyTask ? undefined : () => jump(skip, param, () => WndMgr.getNodeWnd(cell)?.close()),
    share: questType === E_TaskType.ShareCount ? () => shareForTask(E_WeChatShareType.PlayerAction) : undefined,
    ad: questType === E_TaskType.AdCount ? () => watchForTask(E_PlayAdType.GetDoubleReward, E_WeChatShareType.PlayerAction) : undefined,
  });
  // Filled only when the reward is ready and the quest has an advertReward. If it stays empty the
  // extra button is hidden.
  const way = taskState(task) === 'ready' && advertReward.length ? extraWay() : '';
  // earnExtra receives take(1) as the step that claims. Its owner is the window around the cell,
  // or the cell itself if no window is found.
  fill(cell, {
    'btn_more?': [
      way !== '',
      () => earnExtra(WndMgr.getNodeWnd(cell) ?? cell, E_PlayAdType.GetDoubleReward, E_WeChatShareType.PlayerAction, take(1)),
    ],
    'more_word?': way === 'share' ? '分享多领' : '看广告多领',
  });
}
