// Tasks that are there for a while, by kind.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDLimitTimeActQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RedPointType, E_ServerActivityType } from '../../shared/enums';
import { CELimitTimeActQuest } from '../../shared/excel_extend/activity';
import { SDTask } from '../../shared/server_data/SDTask';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';
import { countSeason } from '../kit/season';
import { isOffered, jump, showTask, type Task } from '../kit/tasks';
import { pages } from '../utils/pages';
import { showTaskTabs, type TaskPage } from './taskTabs';

/**
 * Joins the config of a quest with the player's state. The reward counts as taken once recvTime is
 * above 0; a task the player has no record of counts as not taken.
 */
const taskOf = ({ questId, target }: CDLimitTimeActQuest): Task => ({
  id: questId,
  progress: SDTask.getLimitTimeTaskProcess(MyServer.sdPlayer, questId),
  target,
  isTaken: (MyServer.sdPlayer.activityMgr.limitTimeTaskActivity.getTask(questId)?.recvTime ?? 0) > 0,
});

export class WndLimitTask extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/limit_task');
  }

  override initPrefabUI(): void {
    closable(this);
    const season = MyServer.sdPlayer.activityMgr.getActivityInfo(E_ServerActivityType.LimitTimeTask);
    countSeason(this, E_ServerActivityType.LimitTimeTask, { over: '活动已结束' });
    // With no season the lookup uses id 0, and a missing result leads to an empty list of tabs.
    const categories = CELimitTimeActQuest.taskCategoryMap.get(season?.id ?? 0);
    const tabs = (categories?.getKeys() ?? []).map((category): TaskPage => {
      // Takes all quests of the category, because the label comes from the first of them, even if
      // that one is filtered out on the next line.
      const quests = categories?.get(category)?.getValues() ?? [];
      const offered = quests.filter(({ questType }) => isOffered(questType));
      return {
        label: quests[0]?.labelText,
        badge: [E_RedPointType.LimitTimeTaskReceive, category],
        // A function, so that progress and taken rewards are read afresh at each call. Which
        // quests are offered was settled when the window was built.
        tasks: () => offered.map(taskOf),
      };
    });
    // The event id is passed along so that the tabs can follow changes in the activity data.
    showTaskTabs(this, tabs, [ActivityMgr.TOTAL_EVENT_ID], (cell, task) => this.showTask(cell, task));
  }

  private showTask(cell: SceneNode, task: Task): void {
    const quest = CDLimitTimeActQuest.getData(task.id);
    // A task without config leaves its cell untouched.
    if (!quest) return;
    const { questTitle, skip, windowParam } = quest;
    // Closes the hub as well as this window; it is handed to jump and not called here.
    const left = (): void => {
      this.close();
      pages.activities.close();
    };
    fill(cell, { task_title: questTitle });
    showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(quest), { scale: 0.72 });
    showTask(cell, task, {
      // Sends only the quest's id; the rewards shown above are for display and are not part of the
      // request.
      claim: () => claim('activity/RecvLimitTimeTaskReward', { taskId: task.id }),
      go: () => jump(skip, [windowParam], left),
    });
  }
}
