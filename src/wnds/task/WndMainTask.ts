// The main quests, for when nobody leads the player through them.
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDItemType, CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_TaskMgr, TaskMgr } from '../../data/struct';
import { PressButton, type SceneNode } from '../../engine';
import { E_TaskCategory } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { asReceived } from '../kit/rewards';
import { showTask, taskState } from '../kit/tasks';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';

/**
 * The height of the window by number of quests, 274 more for each row after the first.
 */
const HEIGHTS: Readonly<Record<number, number>> = { 1: 432, 2: 706, 3: 980 };
const PRESSED_ROW = 0.99;

export class WndMainTask extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/task/main_task');
  }

  override initPrefabUI(root: SceneNode): void {
    // Shown again whenever the main tasks change, so show and showQuest must cope with rows that
    // are already filled.
    follow(this.need('task_list_box'), () => this.show(root), [TaskMgr, E_TaskMgr.MAIN_TASK]);
    NodeUtils.touchNodesOutside([root], this);
  }

  private show(root: SceneNode): void {
    // Quests without a table entry are dropped first, so they neither take up a row nor add to the
    // height.
    const ids = MyServer.sdPlayer.taskMgr.getMainTaskKeys().filter((id) => CDMainQuest.getData(id));
    // With no quests, or more than three, the window keeps the height it has.
    root.height = HEIGHTS[ids.length] ?? root.height;
    NodeUtils.updateAlignment(root);
    // The rows belong to the prefab and are reused: with two quests the third row finds no id and
    // is hidden.
    for (const [i, row] of this.need('task_list_box').children.entries()) {
      const quest = CDMainQuest.getData(ids[i]);
      row.active = !!quest;
      if (quest) this.showQuest(row, quest);
    }
  }

  private showQuest(row: SceneNode, quest: CDMainQuest): void {
    const { questId, questTitle, questTxt, target, rewardItem, rewardNum, skip, param } = quest;
    // Main quests in this list are passed on as not yet taken, so the state comes from progress
    // and target.
    const task = { id: questId, progress: SDTask.getMainTaskProcess(MyServer.sdPlayer, questId), target, isTaken: false };
    const isDone = taskState(task) === 'ready';
    const take = (): unknown => claim('task/RecvTaskReward', { taskCategory: E_TaskCategory.Main, taskId: questId });
    fill(row, {
      name: questTitle,
      task_desc: questTxt,
      task_icon: GameIconUtils.getItemQualityBg(CDItemType.getData(rewardItem[0])?.quality ?? 1),
      'task_icon/icon': resIcon(rewardItem[0]),
    });
    showTask(row, task, { claim: take, go: () => JumpPageUtils.storePage(skip, param[0] ?? 0, () => this.close()) });
    // Comes after showTask so that it has the last word: a quest with target 0 shows no progress.
    fill(row, { task_progress: target > 0 });

    const rewards = NodeUtils.need(row, 'reward_list');
    // Without this the rewards of the last refresh would stay and the new ones be added behind
    // them.
    rewards.clearChildren();
    for (const [, id, count] of asReceived(rewardItem, rewardNum)) {
      const reward = NodeUtils.instantiate(NodeUtils.need(row, 'reward'));
      rewards.addChild(reward);
      fill(reward, { '': true, res_icon: resIcon(id), res_num: `x${StringUtils.getBigNumberShow(count)}` });
    }

    // A finished quest can be claimed by tapping anywhere on its row. For others the listener is
    // set to null, since the row may have shown a finished quest before.
    Button.setDefaultListener(row, isDone ? take : null, isDone ? 'scale' : 'none');
    const press = row.get(PressButton);
    // A row shrinks by just one percent when pressed.
    if (press) press.zoom = PRESSED_ROW;
  }
}
