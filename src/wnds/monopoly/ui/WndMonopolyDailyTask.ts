// The board's tasks of the day, and what their points bring in a week.
import type { ItemCells } from '../../../api/nodes/list/ItemCells';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDItemType, CDMiniWorldQuest, CDMiniWorldQuestReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { MiniWorldDailyTask, type TaskInfo } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ItemType, E_RedPointType, E_ResId } from '../../../shared/enums';
import type { GameRequest } from '../../../shared/protocols/serviceProto_gameServer';
import { SDTask } from '../../../shared/server_data/SDTask';
import { ItemInfo } from '../../com/ItemInfo';
import { blink, claimState, shareReached } from '../../kit/claims';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { resIcon } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';

const big = StringUtils.getBigNumberShow;

/**
 * One row of the list, worked out afresh from the player's data by dailyTasks.
 */
interface Task {
  readonly slot: number;
  readonly quest: CDMiniWorldQuest;
  readonly progress: number;
  readonly isTaken: boolean;
  /** The tasks before it have to be done first. */
  readonly isLocked: boolean;
}

/** The second and the third task open when all before them are done, whether their rewards were taken or not. */
export function dailyTasks(): Task[] {
  const { sdPlayer } = MyServer;
  const { dailyTask } = sdPlayer.miniWorldMgr;
  // Stays true only as long as every task so far has reached its target.
  let isOpen = true;
  return dailyTask.getDailyTaskKeys().flatMap((slot, place) => {
    const { taskId = 0, recvTime = 0 }: Partial<TaskInfo> = dailyTask.getDailyTask(slot) ?? {};
    const quest = CDMiniWorldQuest.getData(taskId);
    // A slot whose quest is not in the config is left out and does not block those after it.
    if (!quest) return [];
    // Capped at the target, so that the row shows 10/10 and not 13/10.
    const progress = Math.min(SDTask.getMiniWorldDailyTaskProcess(sdPlayer, taskId), quest.target);
    // With the first task done and the second not, the second is open and the third locked. From
    // the fourth on, place is 3 or more and nothing is locked.
    const isLocked = !isOpen && place < 3;
    // Updated after isLocked is worked out, so a task is not held back by its own progress.
    isOpen &&= progress >= quest.target;
    return [{ slot, quest, progress, isTaken: recvTime > 0, isLocked }];
  });
}

/**
 * Joins two views of the same record: the task rows and the weekly prizes both follow
 * MiniWorldDailyTask, so a claim in either needs no redraw by hand. The window also remembers
 * whether dice were won, and tells its opener on closing.
 */
export class WndMonopolyDailyTask extends PrefabUIWnd {
  private closed: (isDiceWon: boolean) => unknown = () => {};
  /**
   * Once true it stays true, so a later claim without dice does not undo it.
   */
  private getDice = false;
  /** The slot whose rewards are listed; 0 for none. */
  private listed = 0;
  /**
   * Null until the prefab has loaded; listRewards redraws through it.
   */
  private tasks: ItemCells<Task> | null = null;

  override init(closed: (isDiceWon: boolean) => unknown = () => {}): void {
    this.closed = closed;
    this.loadUIPrefab('ui/monopoly/monopoly_daily_task', (root) => {
      closable(this);
      this.tasks = rows(root, 'scroll_view_root', 'task_item', dailyTasks, (cell, task) => this.showTask(cell, task), {
        on: [MiniWorldDailyTask],
        cellDy: 20,
        paddingTop: 10,
      });
      this.showWeek();
      this.showTimes();
    });
  }

  /**
   * Runs for a row at each redraw, so it sets both the shown and the hidden state of its nodes. A
   * locked task shows its lock and nothing more is filled.
   */
  private showTask(cell: SceneNode, { slot, quest, progress, isTaken, isLocked }: Task): void {
    const state = claimState(progress >= quest.target, isTaken);
    fill(cell, { lock_state: isLocked, open_state: !isLocked });
    if (isLocked) return;
    fill(cell, {
      task_title: quest.questTypeTxt,
      task_progress: progress / quest.target,
      progress_num: `${big(progress)}/${big(quest.target)}`,
      complete: state === 'taken',
      btn_doing: state === 'locked',
      btn_receive: [state === 'ready', () => this.take('mini_world/MWRecvDailyTaskReward', { taskId: quest.questId })],
      // A click on the chest opens its reward list, or closes it when it is the one open.
      treasure: () => this.listRewards(this.listed === slot ? 0 : slot),
    });
    RedPointUtils.setRedPoint(NodeUtils.need(cell, 'btn_receive'), [[E_RedPointType.MonopolyDailyTaskReward, slot]]);
    const list = NodeUtils.need(cell, 'reward_layout');
    // A single slot number is kept for the whole window, so at most one row has its list open.
    list.active = this.listed === slot;
    if (!list.active) return;
    showRewards(list, rewardsOf(quest.rewardItem, quest.rewardNum), { scale: 0.6 });
    // Its own chest closes it with the click, which would else open it again.
    NodeUtils.touchNodesOutside([list, NodeUtils.need(cell, 'treasure')], cell, () => {
      // Another row's chest may already have put its own slot here; only the list that is still
      // the current one may reset it.
      if (this.listed === slot) this.listed = 0;
      list.active = false;
    });
  }

  /**
   * Redraws all rows, which closes the list opened before and opens the new one.
   */
  private listRewards(slot: number): void {
    this.listed = slot;
    this.tasks?.show();
  }

  /**
   * Both kinds of claim go through here, so dice are noticed whether they come from a task or from
   * the week's points.
   */
  private async take<K extends 'mini_world/MWRecvDailyTaskReward' | 'mini_world/MWRecvDailyTaskProcessReward'>(
    name: K,
    request: GameRequest<K>,
  ): Promise<void> {
    const reply = await claim(name, request);
    // A failed claim or a reply without resources leaves the flag as it was.
    this.getDice ||= !!reply?.reward?.res?.idArr?.includes(E_ResId.Dice);
  }

  /**
   * The prizes come from the config, and each needs a node named after its id in the box. They are
   * read once; only the points are read again when the task record changes.
   */
  private showWeek(): void {
    const box = this.need('weekly_progress_box');
    const { dailyTask } = MyServer.sdPlayer.miniWorldMgr;
    const prizes = CDMiniWorldQuestReward.dataMap.getValues();
    const goals = prizes.map(({ point }) => point);
    const show = (): void => {
      const points = dailyTask.taskIntegral;
      // The bar is filled by the goals reached and not simply by points over the highest goal.
      fill(box, { first_item: points, progress: shareReached(goals, points) });
      for (const prize of prizes) this.showPrize(NodeUtils.need(box, `item_${prize.id}`), prize, points);
    };
    follow(box, show, MiniWorldDailyTask);
  }

  /**
   * A click claims the prize when it is ready. Before that and afterwards it explains the reward
   * instead: a pack to choose from opens its own window, any other item shows its info at the
   * slot.
   */
  private showPrize(slot: SceneNode, { id, point, itemType, rewardItem, rewardNum }: CDMiniWorldQuestReward, points: number): void {
    // A log value above 0 marks the prize as already taken.
    const state = claimState(points >= point, MyServer.sdPlayer.miniWorldMgr.dailyTask.getRecvIntegralLog(id) > 0);
    // Only the first reward item is shown and explained, along with the first number.
    const [resId] = rewardItem;
    const explain = (): void => {
      if (CDItemType.getData(resId)?.type === E_ItemType.SelectGiftPackage) pages.choicePack.open(resId, rewardNum[0], itemType[0]);
      else ItemInfo.add(slot, resId);
    };
    fill(slot, {
      '': state === 'ready' ? () => this.take('mini_world/MWRecvDailyTaskProcessReward', { rewardId: id }) : explain,
      icon: resIcon(resId),
      num: big(rewardNum[0]),
      need_point: point,
      complete_mask: state === 'taken',
      hint_complete: state === 'taken',
    });
    // Called in every state, so that the blinking also ends once the prize is taken.
    blink(NodeUtils.need(slot, 'outline'), state === 'ready');
  }

  private showTimes(): void {
    const show = (): void => {
      const now = ITimer.getServerTime();
      // Start of this week plus a week, less the present time, leaves what remains until the
      // points' week is over.
      const week = TimerUtils.getWeekZeroTime(now) + E_Timer.Week - now;
      const days = Math.floor(week / E_Timer.Day);
      // With 2 days and 5 hours left it shows 2 days; below a full day it changes to the finer
      // time text.
      const left = days ? ` ${days} </c>天` : ` ${TimerUtils.getTimeDesc(week, 1)} `;
      fill(this, {
        cd: TimerUtils.getTimeDesc(TimerUtils.getDayZeroTime(now) + E_Timer.Day - now, 1),
        day_left: `<outline color=#291405 width=2><color=#ffffea>还剩<color=#d373ff>${left}</color>`,
      });
    };
    // Counts by the server's time and computes both values anew each second, so they pass into the
    // next day or week by themselves.
    ITimer.loop(E_Timer.Second, this, show);
    // Fills the texts at once rather than leaving them blank until the first tick.
    show();
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Told only after a real destroy, so the opener hears once, with the outcome of all claims
    // answered by then.
    if (done) this.closed(this.getDice);
    return done;
  }
}
