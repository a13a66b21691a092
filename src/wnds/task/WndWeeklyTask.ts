// The carnival of a new server: a list of tasks opens with each of its seven days, and their points fill the bar at the top.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDSevenDayQuest, type CDSevenDayReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityInfo, E_ActivityInfo, Player, type TaskInfo } from '../../data/struct';
import { animate, FillBar, type SceneNode } from '../../engine';
import { E_ActivityId, E_RedPointType } from '../../shared/enums';
import { CESevenDayReward } from '../../shared/excel_extend/activity';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDTask } from '../../shared/server_data/SDTask';
import { showPieceScore } from '../com/itemInfoContent';
import { claimState, shareReached, showClaim } from '../kit/claims';
import { countDown } from '../kit/countDown';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { byState, jump, knownTask, progressText, showTask, type Task } from '../kit/tasks';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';

const activityId = E_ActivityId.SevenDay_NZ;
const DAYS = [1, 2, 3, 4, 5, 6, 7];
const BAR_SECONDS = 0.1;
/** Pieces of heroes who belong to a camp. */
const isHeroPiece = (id: number): boolean => id > 11_000 && id < 12_000;

/**
 * Looked up afresh on each call and null when the player has no such activity. The callers then
 * fall back to 0 points and to no tasks.
 */
const infoOf = (): ActivityInfo | null => MyServer.sdPlayer.activityMgr.getActivity(activityId);

export class WndWeeklyTask extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/task/weekly_task');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    // The countdown wants the moment of the end, while getNewServerHappyTime gives the time that
    // is left, so the server's present time is added. When it runs out the window closes itself.
    countDown(this.need('time_tips'), ITimer.getServerTime() + SDActivity.getNewServerHappyTime(MyServer.sdPlayer), {
      text: (ms) => `活动限时：${TimerUtils.getTimeDesc(ms)}`,
      over: '活动已结束',
      done: () => this.close(),
    });
    this.showScore();
    for (const day of DAYS) this.showDay(day);
    // What opens while the player looks on is there the next time.
    const opened = [...(infoOf()?.getTaskMapKeys() ?? [])];
    // Tabs learns from the answer whether the day may be entered. The list of opened days is
    // copied once, just as showDay draws each lock once, so lock and answer agree for as long as
    // the window lives.
    const enter = (day: number): boolean => {
      if (!opened.includes(day)) SuspendTip.add('未到达点击天数');
      return opened.includes(day);
    };
    // Called in two steps: the day is fixed while the tabs are listed, and the page comes from
    // Tabs when it builds that day.
    const build = (day: number) => (page: SceneNode) => this.showTasks(page, day);
    new Tabs(
      this,
      DAYS.map((day) => ({ key: day, button: `day_${day}`, page: `list_${day}`, enter: () => enter(day), build: build(day) })),
    );
    // No day is passed here, so the first rule looks through all opened days. The tabs in showDay
    // pass their own day to the same rule.
    RedPointUtils.setRedPoint(this.need('button_1'), [
      [E_RedPointType.WeeklyTaskCanReceiveReward],
      [E_RedPointType.WeeklyPointCanReceiveReward],
    ]);
  }

  // ---- points ----

  private showScore(): void {
    const steps = CESevenDayReward.sevenDayReward.get(activityId)?.getValues() ?? [];
    const goals = steps.map(({ needExp }) => needExp);
    const bar = this.need('progress_box', FillBar);
    const shareOf = (): number => shareReached(goals, infoOf()?.taskExp ?? 0);
    // Set directly so that the bar opens at its place. The animation in draw then only has a way
    // to go when the points change later.
    bar.value = shareOf();
    const draw = (): void => {
      fill(this, { progress_num: infoOf()?.taskExp ?? 0 });
      animate(bar, [{ to: { value: shareOf() }, in: BAR_SECONDS }]);
      // Every box is drawn again, since new points can make several of them ready at once. Its
      // node is found by level: level 3 belongs to reach_3.
      for (const step of steps) showStep(this.need(`reach_${step.level}`), step);
    };
    // Two fields are followed because points move the bar and make boxes ready, while the reward
    // log turns a ready box into a claimed one.
    follow(bar.node, draw, [ActivityInfo, E_ActivityInfo.TASK_EXP, E_ActivityInfo.TASK_EXP_REWARD_LOG]);
  }

  // ---- tasks ----

  private showDay(day: number): void {
    const tab = this.need(`day_${day}`);
    // A day counts as open once the activity holds a task map for it. Without one the tab keeps
    // its lock and gets neither hint nor red point.
    const isOpen = !!infoOf()?.getTaskMap(day);
    const text = `第${StringUtils.numberToChinese(day)}天`;
    fill(tab, { lock: !isOpen, hint: false, 'clicked/tab_label': text, 'unclicked/tab_label': text });
    if (!isOpen) return;
    const hint = NodeUtils.need(tab, 'hint');
    // Once the hint is on it stays on for the life of the window: ||= keeps a true value and
    // doesn't ask isFinishDayTask again.
    follow(hint, () => (hint.active ||= SDTask.isFinishDayTask(MyServer.sdPlayer, activityId, day)), Player);
    RedPointUtils.setRedPoint(tab, [[E_RedPointType.WeeklyTaskCanReceiveReward, day]]);
  }

  private showTasks(page: SceneNode, day: number): void {
    // taskOf gives an empty list for a task that knownTask turns down, and flatMap drops it, so
    // draw only meets usable tasks. taskOf is declared below but is set by the time rows calls
    // this.
    const tasks = (): Task[] => (infoOf()?.getTaskMap(day)?.getTaskValues() ?? []).flatMap(taskOf).sort(byState);
    const taskOf = (task: TaskInfo): Task | [] => {
      const progress = SDTask.getSevenDayTaskProcess(MyServer.sdPlayer, activityId, day, task.taskId);
      return knownTask(task, CDSevenDayQuest.getData(task.taskId), progress);
    };
    // The defaults let a cell be drawn without a config row: the text is empty, there are no
    // rewards and skip is 0.
    const draw = (cell: SceneNode, task: Task): void => {
      const { questText = '', rewardItem = [], rewardNum = [], skip = 0 } = CDSevenDayQuest.getData(task.id) ?? {};
      fill(cell, { task_title: `${questText}（${progressText(task)}）` });
      showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.62 });
      // A claim names activity, day and task, since the tasks are kept by day. Jumping away hands
      // over a callback that closes this window.
      showTask(cell, task, {
        claim: () => claim('activity/RecvSevenDayTaskReward', { activityId, day, taskId: task.id }),
        go: () => jump(skip, [], () => this.close()),
      });
    };
    const options = { on: [[ActivityInfo, E_ActivityInfo.TASK_MAP]], paddingTop: 10, cellDy: 10, panel: 'bottom_box' } as const;
    rows(this, page.name, 'task_box', tasks, draw, options);
  }
}

/** A box on the way of the bar. It tells what it holds until it can be claimed. */
function showStep(box: SceneNode, { level, needExp, itemType, rewardItem, rewardNum }: CDSevenDayReward): void {
  const info = infoOf();
  // Reached means at least needExp, so 60 points are enough for a box at 60. A log entry above 0
  // for its level means that the reward was already taken.
  const state = claimState((info?.taskExp ?? 0) >= needExp, (info?.getTaskExpRewardLog(level) ?? 0) > 0);
  const tap = state === 'ready' ? () => claim('activity/RecvSevenDayReward', { activityId, level }) : null;
  // Only the first reward is drawn, and the score and the camp below likewise go by the first
  // item.
  const [reward] = rewardsOf(rewardItem, rewardNum, itemType);
  showRewards(NodeUtils.need(box, 'reward_list'), [reward], { tap, dress: (cell) => showClaim(cell, state) });
  showPieceScore(NodeUtils.need(box, 'score_spr'), rewardItem[0]);
  // The id of a piece is that of its hero plus 10000, so piece 11025 asks for the camp of hero
  // 1025. The bounds of isHeroPiece are exclusive: 11000 and 12000 give null and no camp.
  fill(box, {
    score: needExp,
    'camp?': orHide(isHeroPiece(rewardItem[0]) ? GameIconUtils.getHeroCamp(rewardItem[0] - 10_000, 'mark') : null),
  });
}
