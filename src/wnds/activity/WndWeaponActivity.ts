// Three tasks, and a weapon for whoever has done them all.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDWeaponTask } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ActivityInfo, type TaskInfo, TaskMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_ActivityId, E_WeaponType } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { jump, progressText, taskState } from '../kit/tasks';
import { guideNode } from '../new_guide/guideNodes';
import { pages } from '../utils/pages';

/**
 * The lookup in show(), the progress in showRow() and both claim requests share this id, so all of
 * them speak of the same activity.
 */
const activityId = E_ActivityId.Weapon_HJQB;
const LIGHTS = ['light_green_1', 'light_green_2', 'light_green_3'];

export class WndWeaponActivity extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/weapon_activity');
  }

  /**
   * show() is called through follow() alone. It reads everything from MyServer again, so it can
   * run any number of times and keeps nothing between two calls.
   */
  override initPrefabUI(root: SceneNode): void {
    follow(this.need('main_box'), () => this.show(), ActivityInfo, TaskMgr);
    guideNode('show_weapon_active', this.need('bg_weapon_1'));
    NodeUtils.touchNodesOutside(root.children, this);
  }

  private show(): void {
    const info = MyServer.sdPlayer.activityMgr.getActivity(activityId);
    if (!info) return;
    // Records whose id has no row in CDWeaponTask are dropped, so they count neither as taken nor
    // towards the total.
    const tasks = info.getTaskValues().filter(({ taskId }) => CDWeaponTask.getData(taskId));
    const taken = tasks.filter(({ recvTime }) => recvTime > 0).length;
    const isComplete = taken === tasks.length;
    fill(this, { process_label: `任务进度：${taken}/${tasks.length}`, bg_weapon_1: !isComplete, complete: isComplete });
    // Lights go by how many rewards were taken, not by which: with 2 taken, indexes 0 and 1 pass
    // and the third gets false.
    for (const [i, light] of LIGHTS.entries()) fill(this, { [`${light}?`]: i < taken });
    // Until the end each child of bg_weapon_1 is paired with the task of the same index. A child
    // beyond the last task gets undefined, and showRow() greys it.
    if (isComplete) this.showWeapon(info.recvReward > 0);
    else for (const [i, row] of this.need('bg_weapon_1').children.entries()) this.showRow(row, tasks[i]);
  }

  private showWeapon(isTaken: boolean): void {
    const button = this.need('btn_get');
    button.gray = isTaken;
    // The handler checks isTaken itself, so a weapon that was received already is not asked for
    // again.
    fill(button, { get_word: isTaken ? '已领取' : '领 取', '': () => !isTaken && this.takeWeapon() });
  }

  private async takeWeapon(): Promise<void> {
    // Without a truthy reply there is neither the sound nor the window of the new weapon.
    if (!(await ask('activity/RecvWeaponActivityReward', { activityId }))) return;
    AudioMgr.playEffect('unlock_weapon');
    pages.newWeapon.open(E_WeaponType.HeiJingQuanBi);
  }

  private showRow(row: SceneNode, info: TaskInfo | undefined): void {
    const quest = CDWeaponTask.getData(info?.taskId);
    // Set before the early return and in both directions, so a row that gets its quest on a later
    // call loses the gray again.
    row.gray = !quest;
    if (!info || !quest) return;
    const { id, questText, target, rewardItem, rewardNum, skip, param } = quest;
    const task = { id, progress: SDTask.getWeaponTaskProcess(MyServer.sdPlayer, activityId, id), target, isTaken: info.recvTime > 0 };
    const state = taskState(task);
    fill(row, {
      task_content: `${questText}(${progressText(task)})`,
      mark_complete: state === 'taken',
      btn_go: [state === 'locked', () => jump(skip, param, () => this.close())],
      reward_list: state === 'ready',
    });
    // The reward serves as the claim button: reward_list gets true in the state 'ready' alone.
    const tap = (): unknown => claim('activity/RecvWeaponActivityTaskReward', { activityId, taskId: id });
    showRewards(NodeUtils.need(row, 'reward_list'), rewardsOf(rewardItem, rewardNum), { tap });
  }
}
