// Tasks and gifts that bring coupons for a pool. The feasts and the time treasure have them.
import { CDDrawTask } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_LuckDrawInfo, E_ShopMgr, LuckDrawInfo, ShopMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { type E_CardPoolType, E_PlayAdType, E_TaskType } from '../../shared/enums';
import { CEDrawTask } from '../../shared/excel_extend/draw';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { ONLINE_MINUTE } from '../kit/follow';
import { byStock, showGoods } from '../kit/goods';
import { claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { byState, isOffered, jump, progressText, shareForTask, showTask, type Task, type TaskActions, watchForTask } from '../kit/tasks';
import { resIcon } from '../utils/GameIconUtils';
import { whenShared } from '../utils/sharing';
import { partyOf } from './parties';
import { drawInfo, poolRow } from './pools';

const taskOf = (pool: E_CardPoolType, { questId, target }: CDDrawTask): Task => ({
  id: questId,
  progress: SDTask.getLuckDrawTaskProcess(MyServer.sdPlayer, questId),
  target,
  isTaken: (drawInfo(pool).getTask(questId)?.recvTime ?? 0) > 0,
});

/** `page` holds "scroll_view_root" and the template "task_item". */
function listTasks(
  page: SceneNode,
  pool: E_CardPoolType,
  view: typeof CEDrawTask.activeTask,
  draw: (cell: SceneNode, task: Task, row: CDDrawTask) => unknown,
): void {
  const quests = (view.get(drawInfo(pool).cardPoolId)?.getValues() ?? []).filter(({ questType }) => isOffered(questType));
  const tasks = (): Task[] => quests.map((row) => taskOf(pool, row)).sort(byState);
  const show = (cell: SceneNode, task: Task): void => {
    const row = CDDrawTask.getData(task.id);
    if (!row) return;
    const { rewardItem, rewardNum, questTitle } = row;
    fill(cell, { icon: resIcon(rewardItem[0]), num: `x${rewardNum[0]}`, task_desc: questTitle });
    draw(cell, task, row);
  };
  rows(page, 'scroll_view_root', 'task_item', tasks, show, {
    on: [[LuckDrawInfo, E_LuckDrawInfo.TASK], ONLINE_MINUTE],
    cellDy: 10,
    panel: 'main_box',
  });
}

const take = (taskId: number): unknown => claim('luck_draw/RecvLuckDrawTaskReward', { taskId });

/** Tasks of the day. `left` comes when the player has gone to do one. */
export function showActiveTasks(page: SceneNode, pool: E_CardPoolType, left: () => unknown): void {
  const { share } = partyOf(pool);
  listTasks(page, pool, CEDrawTask.activeTask, (cell, task, { questType, skip }) => {
    const ways: Partial<Record<number, Partial<TaskActions>>> = {
      [E_TaskType.ShareCount]: { share: () => shareForTask(share) },
      [E_TaskType.AdCount]: { ad: () => watchForTask(E_PlayAdType.DrawPartyTaskAd, share) },
    };
    showTask(cell, task, { claim: () => take(task.id), go: () => jump(skip, [], left), ...ways[questType] });
  });
}

/** Tasks of the whole activity, done by drawing. Those for sharing reward each share at once. */
export function showActivityTasks(page: SceneNode, pool: E_CardPoolType, back: () => unknown): void {
  listTasks(page, pool, CEDrawTask.activityTask, (cell, task, { questType }) => {
    const isShare = questType === E_TaskType.ShareCount;
    // The page waits for the share: its cells show other tasks as soon as the server has counted it.
    const share = (): unknown => whenShared(page, partyOf(pool).share, () => take(task.id));
    showTask(cell, isShare ? { ...task, progress: 0 } : task, { claim: () => take(task.id), go: back, share: isShare ? share : undefined });
    fill(cell, { task_progress: Math.min(task.progress / task.target, 1), progress_num: progressText(task) });
  });
}

/** `page` holds "scroll_view_root" and the template "goods_item". */
export function showPoolGifts(page: SceneNode, pool: E_CardPoolType): void {
  const goods = CEShopGoods.shopGoods.get(poolRow(pool).goodsShopId)?.getValues() ?? [];
  const sorted = () => [...goods].sort(byStock);
  rows(page, 'scroll_view_root', 'goods_item', sorted, (cell, one) => showGoods(cell, one, { asksAnyway: true }), {
    on: [[ShopMgr, E_ShopMgr.GOODS]],
    cellDy: 10,
    panel: 'main_box',
  });
}
