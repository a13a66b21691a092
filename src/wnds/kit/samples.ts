// What windows are put together from, side by side.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDDayQuest, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ShopMgr, type TaskInfo, TaskMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { sample } from '../../samples';
import { E_AsyncEvent, E_ResId, E_RewardType, E_TaskCategory } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { showCost } from './amounts';
import { countDown } from './countDown';
import { fill } from './fill';
import { follow } from './follow';
import { byStock, showGoods } from './goods';
import { showTrack } from './passes';
import { claim } from './requests';
import { type Reward, rewardsOf, showRewards } from './rewards';
import { rows } from './rows';
import { Tabs } from './Tabs';
import { byState, jump, showTask, type Task } from './tasks';

/**
 * A sample window with three tabs, each pairing a button and a page node with the function that
 * fills the page. `start` is the key of the tab to begin with.
 */
class WndKit extends PrefabUIWnd {
  override init(start: number): void {
    this.loadUIPrefab('samples/kit', () => {
      this.click('btn_close', () => this.close());
      const tabs = [
        { key: 1, button: 'tab_1', page: 'tasks', build: showTasks },
        { key: 2, button: 'tab_2', page: 'shop', build: showShop },
        { key: 3, button: 'tab_3', page: 'pass', build: showPass },
      ];
      new Tabs(this, tabs, start);
    });
  }
}

/**
 * Joins the server's record with its table row. A record without a row stays in the list with a
 * target of 1, so the division by the target stays finite.
 */
function taskOf({ taskId, recvTime }: TaskInfo): Task {
  const target = CDDayQuest.getData(taskId)?.target ?? 1;
  return { id: taskId, progress: SDTask.getDailyTaskProcess(MyServer.sdPlayer, taskId), target, isTaken: recvTime > 0 };
}

function showTasks(page: SceneNode): void {
  const draw = (cell: SceneNode, task: Task): void => {
    const { questTypeTxt = '', rewardItem = [], rewardNum = [], skip = 0 } = CDDayQuest.getData(task.id) ?? {};
    fill(cell, { task_title: questTypeTxt });
    // A scale of 0.4 is below the 0.6 of `showRewards`: unless the box brings its own cell, the
    // amount stands beside the thing.
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.4 });
    const request = { taskCategory: E_TaskCategory.Daily, taskId: task.id };
    showTask(cell, task, { claim: () => claim('task/RecvTaskReward', request), go: () => jump(skip, []) });
  };
  // Runs anew at each change. `map` gives a new array, so sorting leaves the player's records in
  // their order.
  const tasks = (): Task[] => MyServer.sdPlayer.taskMgr.getDailyTaskValues().map(taskOf).sort(byState);
  rows(page, 'scroll_view_root', 'task_item', tasks, draw, { on: [TaskMgr], cellDy: 10 });
}

function showShop(page: SceneNode): void {
  // Takes the first 30 rows of the table and only then sorts them, so goods further down don't
  // appear however well stocked they are. `slice` also keeps the sort off the array it was given.
  const goods = (): CDShopGoods[] => CDShopGoods.dataMap.getValues().slice(0, 30).sort(byStock);
  rows(page, 'scroll_view_root', 'goods_item', goods, (cell, one) => showGoods(cell, one), { on: [ShopMgr], cellDy: 10 });
}

const REACHED = 3;
/**
 * The paid track shows both rewards, the free one only what follows the first: the coins.
 */
const REWARDS: readonly Reward[] = [
  [E_RewardType.Res, E_ResId.Diamond, 50],
  [E_RewardType.Res, E_ResId.Coin, 10_000],
];

function showPass(page: SceneNode): void {
  countDown(NodeUtils.need(page, 'left_time'), ITimer.getServerTime() + E_Timer.Day, {
    // Whole hours, rounded down: 90 minutes read as 1, and the last hour reads as 0.
    text: (ms) => `剩余${Math.floor(ms / E_Timer.Hour)}小时`,
  });
  follow(page, () => showCost(NodeUtils.need(page, 'cost'), E_ResId.Diamond, 5000), E_AsyncEvent.PlayerResUpdate);
  const levels = Array.from({ length: 200 }, (_, i) => i + 1);
  const draw = (cell: SceneNode, level: number): void => {
    fill(cell, { level });
    const track = { isOpen: true, isTaken: level === 1, claim: () => claim('passport/RecvPassportReward', { level }) };
    showTrack(NodeUtils.need(cell, 'free_list'), level <= REACHED, { ...track, rewards: REWARDS.slice(1) });
    // `isTaken` comes after the spread and overrides it: at level 1 the free track is taken while
    // the paid one is not.
    showTrack(NodeUtils.need(cell, 'paid_list'), level <= REACHED, { ...track, isTaken: false, rewards: REWARDS });
  };
  rows(page, 'scroll_view_root', 'level_item', () => levels, draw, { cellDy: 10 });
}

// Tab keys start at 1 and the index at 0: "kit/goods" has index 1 and opens tab 2, the shop.
for (const [i, name] of ['tasks', 'goods', 'pass'].entries()) sample(`kit/${name}`, () => WndKit.open(i + 1));
