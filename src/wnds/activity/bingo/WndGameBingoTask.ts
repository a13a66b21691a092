// Tasks that bring arrows for the balloons.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDBingoQuest } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { BingoActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_PlayAdType, E_RedPointType, E_TaskType, E_WeChatShareType } from '../../../shared/enums';
import { CEBingoQuest } from '../../../shared/excel_extend/activity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { ONLINE_MINUTE } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { isOffered, jump, shareForTask, showTask, type Task, type TaskActions, watchForTask } from '../../kit/tasks';
import { showTaskTabs } from '../taskTabs';
import { board } from './rounds';

/**
 * Keyed by the catalogue of a quest, which is also the page number its badge goes by.
 */
const LABELS: Readonly<Record<number, string>> = { 1: '活动任务', 2: '钻石任务', 3: '充值任务' };

/**
 * Joins the row of the table, the progress worked out by SDTask and the record on the board. A
 * quest without a record counts as not taken.
 */
const taskOf = ({ questId, target }: CDBingoQuest): Task => {
  const progress = SDTask.getBingoTaskProcess(MyServer.sdPlayer, questId);
  return { id: questId, progress, target, isTaken: (board().getTask(questId)?.recvTime ?? 0) > 0 };
};

/**
 * Additional actions by type of quest. Types not listed here give undefined, and spreading that
 * into the actions adds nothing.
 */
const WAYS: Partial<Record<number, Partial<TaskActions>>> = {
  [E_TaskType.ShareCount]: { share: () => shareForTask(E_WeChatShareType.GameBingo) },
  [E_TaskType.AdCount]: { ad: () => watchForTask(E_PlayAdType.GameBingo, E_WeChatShareType.GameBingo) },
};

/**
 * Each catalogue becomes a tab with its own label, badge and tasks; showTaskTabs() gets them all
 * and calls showTask() for the cells.
 */
export class WndGameBingoTask extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/game_bingo_task');
  }

  override initPrefabUI(): void {
    closable(this);
    const pages = CEBingoQuest.catalogueTaskMap.getKeys().map((catalogue) => {
      // Chosen once, when the window is built. Quests that are not offered are left out here, and
      // the badge skips them by the same test.
      const quests = (CEBingoQuest.catalogueTaskMap.get(catalogue)?.getValues() ?? []).filter(({ questType }) => isOffered(questType));
      // tasks is a function, so progress and taken marks are worked out anew at each call, while
      // the choice of quests stays.
      return { label: LABELS[catalogue], badge: [E_RedPointType.GameBingoTask, catalogue] as const, tasks: () => quests.map(taskOf) };
    });
    // Besides changes of the activity the minute of time online is followed, since progress can
    // grow without any request.
    showTaskTabs(this, pages, [BingoActivity.TOTAL_EVENT_ID, ONLINE_MINUTE], (cell, task) => this.showTask(cell, task));
  }

  private showTask(cell: SceneNode, task: Task): void {
    const quest = CDBingoQuest.getData(task.id);
    // Left before anything is filled in, as title, rewards and actions all come from the row of
    // the table.
    if (!quest) return;
    const { questTitle, questType, rewardItem, rewardNum, skip } = quest;
    fill(cell, { task_title: questTitle });
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsOf(rewardItem, rewardNum), { scale: 0.72 });
    // The bare name means the imported function, not this method. It gets claim and go for every
    // quest, and share or ad where WAYS has them.
    showTask(cell, task, {
      claim: () => claim('activity/bingo/BingoRecvTaskReward', { taskId: task.id }),
      // The window hands over its own close(), so jump() can clear the way to the target.
      go: () => jump(skip, [], () => this.close()),
      ...WAYS[questType],
    });
  }
}
