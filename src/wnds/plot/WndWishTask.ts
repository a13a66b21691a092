// What somebody wishes for in a plot, and how far the player has come with it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { CDCustomer, CDHeroBase, CDMainPlot } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_ActivateType, E_BIZCustomerType, E_PlotState, E_RewardType, E_TaskType } from '../../shared/enums';
import { CEPlotQuest } from '../../shared/excel_extend/plot';
import { addCopy } from '../kit/copies';
import { fill } from '../kit/fill';
import { GuideWeak } from '../new_guide/GuideWeak';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PlotActivateUtils } from '../utils/PlotActivateUtils';
import { showProject } from './wishProject';
import { showWishTasks } from './wishTasks';

/** Customers who are won by a wish: there is nothing more to point at. */
export const WISHERS: readonly number[] = [E_BIZCustomerType.Yuantiangang, E_BIZCustomerType.Zhuliye];
/**
 * Milliseconds for which taps outside are ignored when the window follows a dialogue.
 */
const CLOSE_TIP_MS = 1000;
/**
 * Milliseconds between two looks at whether the plot has finished.
 */
const LOOK_MS = 200;
const PROJECT_HEIGHT = 965;
const TASKS_HEIGHT = 740;
/**
 * The same step as ROW in wishTasks.ts, which sets the rows apart. Change both together, or the
 * box no longer fits its rows.
 */
const TASK_HEIGHT = 70;

export class WndWishTask extends PrefabUIWnd {
  /** `first`: right after the dialogue, so that a tap meant for that does not close it. */
  override init(plotId: number, first = false): void {
    // The plot is looked up after the load, and an unknown id closes the window again.
    this.loadUIPrefab('ui/task/wish_task_main', () => {
      const plot = CDMainPlot.getData(plotId);
      if (plot) this.show(plot, first);
      else this.close();
    });
  }

  private show(plot: CDMainPlot, first: boolean): void {
    const root = this.need('main_box');
    const tip = this.need('close_tip');
    // The tip's active flag is also the switch for the tap handler below: as long as the tip is
    // hidden, a tap outside does nothing.
    tip.active = !first;
    if (first) ITimer.once(CLOSE_TIP_MS, tip, () => (tip.active = true));
    NodeUtils.touchNodesOutside([root], this, () => tip.active && this.close());
    const { quest } = GuideWeak;
    // Here param[0] is compared as the id of the customer the guide is after. A guide with another
    // aim goes on.
    if (quest?.questType === E_TaskType.UnlockCustomer && WISHERS.includes(quest.param[0])) GuideWeak.giveUp();

    const isProject = plot.produceType === E_ActivateType.ClickCustomerProject;
    const tasks = CEPlotQuest.plotTask.get(plot.startPlotId)?.getValues() ?? [];
    // TASKS_HEIGHT already holds one row, so just the further ones are added: three tasks give 740
    // + 70 * 2 = 880.
    root.height = isProject ? PROJECT_HEIGHT : TASKS_HEIGHT + TASK_HEIGHT * (tasks.length - 1);
    // The alignment is worked out again because the height has just changed.
    NodeUtils.updateAlignment(root);
    fill(this, { project_list: isProject, task_list: !isProject, dialogue: `<color=#512811>${plot.text}</color>` });
    this.showWisher(plot);
    this.showRewards(plot);
    // Once it has come true, its thanks and its reward leave nothing to read here.
    const { plotStateMap } = PlotActivateUtils;
    // The state is tested once before the loop starts, so a plot that had already finished can
    // still be opened and read. Without this test the first look, 200 ms later, would close it.
    if (plotStateMap.get(plot.startPlotId) !== E_PlotState.FinishPlot)
      ITimer.loop(LOOK_MS, this, () => plotStateMap.get(plot.startPlotId) === E_PlotState.FinishPlot && this.close());
    // A service plot passes on its first task alone, since its page lists what the hall lacks;
    // other plots list their tasks as rows.
    if (isProject) showProject(this, this.need('project_list'), plot, tasks[0]);
    else showWishTasks(this, this.need('task_list'), tasks);
  }

  /**
   * A customer id of 0 means that a hero makes the wish. One of the two heads is shown and the
   * name comes from the matching table, or stays empty if the id is unknown there.
   */
  private showWisher({ customer, hero }: CDMainPlot): void {
    fill(this, {
      customer_node: customer > 0,
      'wisher/hero_head': !customer,
      wisher_name: (customer ? CDCustomer.getData(customer) : CDHeroBase.getData(hero))?.name ?? '',
    });
    if (customer) GameItemUtils.showCustomerHead(this.need('customer_node'), customer);
    else GameItemUtils.showHeroHead(this.need('wisher/hero_head'), hero);
  }

  /**
   * The three arrays run side by side: entry i of each describes the same reward.
   */
  private showRewards({ rewardType, rewardItem, rewardNum }: CDMainPlot): void {
    const list = this.need('reward_list');
    // The copy is made when a branch below calls this, so a reward of another kind leaves no empty
    // cell in the list.
    const add = (template: string): SceneNode => addCopy(list, this.need(template));
    for (const [i, kind] of rewardType.entries()) {
      const id = rewardItem[i];
      if (kind === E_RewardType.Res) GameItemUtils.showRes(add('reward_item'), id, rewardNum[i]);
      else if (kind === E_RewardType.UnlockCustomer) GameItemUtils.showCustomerHead(add('customer_item'), id);
      else if (kind === E_RewardType.Hero) GameItemUtils.showHeroHead(add('hero_head'), id);
    }
  }
}
