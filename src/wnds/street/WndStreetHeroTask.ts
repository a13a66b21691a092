// What a hero asks of the player in a shop, until the day is over.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDBlockBuilding, CDCustomer, CDHeroBase, CDHeroQuest, CDHeroQuestGroup } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ExpendItem, HeroTask, TaskInfo } from '../../data/struct';
import { E_BuyItemType, E_TaskCategory, E_TaskType } from '../../shared/enums';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { SDTask } from '../../shared/server_data/SDTask';
import { copies } from '../kit/copies';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { jump } from '../kit/tasks';
import { deliberate } from '../kit/unhurried';
import { guideNode } from '../new_guide/guideNodes';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';

/**
 * Shows the task that a hero has set in one shop, with its quests, state, reward and refresh
 * price. `init` keeps only the building id, and the `task` getter finds the current task under it
 * in the player's data on each read. `initPrefabUI` wires the buttons and starts the countdown,
 * then hands `draw` to `follow`, so server replies reach the page through the changed data and not
 * through the button handlers. Accepting and refreshing leave the window open, while a claimed
 * reward or a jump to a quest closes it.
 */
const { RefreshHeroTask } = E_BuyItemType;

export class WndStreetHeroTask extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * Set in `init` before the prefab is loaded, since `initPrefabUI`, the `task` getter and
   * `receive` all look things up by it.
   */
  private buildingId = 0;

  /** The task is that of the shop, which a new one may replace. */
  override init(_task: HeroTask | null, buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/street/build_inside/street_hero_task');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    // The guide's callback is kept here and called only after `close`, so a guide step that waits
    // for this button moves on when the window has been told to go.
    const told = guideNode('leave_hero_task_wnd', this.need('btn_back'));
    this.click('btn_back', () => {
      this.close();
      told();
    });
    guideNode('show_hero_task', this.need('task_list'));
    guideNode('show_hero_task_reward', this.need('reward_list'));
    const level = MyServer.sdPlayer.business.streetMgr.getBuilding(buildingId)?.level ?? 0;
    fill(this, {
      banner: GameIconUtils.getBuildingBackground(buildingId),
      building_name: CDBlockBuilding.getData(buildingId)?.name ?? '',
      building_level: `Lv.${level}`,
    });
    this.countToMidnight();
    this.click('btn_get', () => ask('business/building/AcceptHeroTask', { buildingId }));
    // The first ones may be free, and the next are not.
    const once = deliberate();
    this.click(
      'btn_refresh',
      once(() => ask('business/building/RefreshHeroTask', { buildingId })),
    );
    this.click('btn_receive', () => this.receive());
    // Nothing else calls `draw`, so all that the page shows of the task depends on this
    // subscription. `ExpendItem` is followed as well because the refresh price and the number of
    // refreshes left come from it.
    follow(this.need('task_page'), () => this.draw(), HeroTask, TaskInfo, ExpendItem);
  }

  private countToMidnight(): void {
    // The end is the start of the server's current day plus one day, so the player's own clock
    // does not move it.
    const end = TimerUtils.getDayZeroTime(ITimer.getServerTime()) + E_Timer.Day;
    countDown(this.need('count_down'), end, {
      text: (ms) => `${TimerUtils.getTimeDesc(ms, 1)}后消失`,
      // At the end the count starts anew, and since the server time is read again it then runs to
      // the following midnight.
      done: () => this.countToMidnight(),
    });
  }

  private get task(): HeroTask | null {
    // Null when the shop is not in the player's data or has no task. Holding the task in a field
    // instead would leave the page on the old one after a refresh.
    return MyServer.sdPlayer.business.streetMgr.getBuilding(this.buildingId)?.heroTask ?? null;
  }

  private draw(): void {
    const { task, buildingId } = this;
    const group = CDHeroQuestGroup.getData(task?.taskGroupId ?? 0);
    // Without a task, or without a table row for its group, the page stays as it was last drawn.
    if (!task || !group) return;
    const { sdPlayer } = MyServer;
    // Progress is looked up for this building and quest id, so the same quest in another shop is
    // asked for separately.
    const progress = (id: number): number => SDTask.getHeroTaskProcess(sdPlayer, buildingId, id);
    // Quest ids with no table row are dropped here, which is why the lengths are compared in the
    // next step.
    const quests = group.questArr.flatMap((id) => CDHeroQuest.getData(id) ?? []);
    // If the group names three quests and only two have rows, 2 is not 3 and the task is not done,
    // even with both targets reached. Progress equal to the target is enough.
    const isDone = quests.length === group.questArr.length && quests.every(({ questId, target }) => progress(questId) >= target);
    const shops = SDStreet.getOpenedBuildingList(sdPlayer);
    // An `acceptTime` of 0 means not accepted yet. The three state nodes build on it: accept
    // before, "doing" while targets are open, receive once all are reached and `recvTime` is still
    // 0. After the reward none of the three is shown.
    const isAccepted = task.acceptTime > 0;
    // `leftCount` decides first and `resNum` second. With 0 left the text says used up, whatever
    // the price; with 3 left and a price of 20 it is "x20"; with 3 left and no price it says free,
    // 3 times. Refreshing is hidden only when an accepted task is done, so that a finished task is
    // not thrown away.
    const { leftCount = 0, resNum } = SDExpendItem.next(sdPlayer, RefreshHeroTask, buildingId);
    fill(this, {
      head: GameIconUtils.getHeroIcon(task.heroId),
      sender_name: CDHeroBase.getData(task.heroId)?.name ?? '',
      content: `<color=#512811>${group.heroText}</color>`,
      quality: `images/uis/street/street_building_inside/rw_${group.color}`,
      limit_tip: `每日格斗家任务限额（${shops.filter(({ heroTask }) => !heroTask.recvTime).length}/${shops.length}）`,
      quality_type: GameDescUtils.getHeroTaskQualityText(group.color),
      btn_get: !isAccepted,
      state_doing: isAccepted && !isDone,
      btn_receive: isAccepted && isDone && !task.recvTime,
      btn_refresh: !isDone || !isAccepted,
      'price/icon?': !!resNum,
      'price/num': !leftCount ? '已用完' : resNum ? `x${resNum}` : `免费:${leftCount}次`,
    });
    // `gray` follows the same count as the "used up" text, so the two change together.
    this.need('btn_refresh').gray = !leftCount;
    copies(this.need('task_list'), this.need('task_title'), quests, (row, quest) => {
      const { questId, questTypeTxt, target } = quest;
      // Capped for display, so 7 of 5 reads as (5/5). The jump button needs an accepted task and
      // an open target, while the tick needs only the target.
      const done = Math.min(progress(questId), target);
      fill(row, {
        task_desc: `${questTypeTxt} (${done}/${target})`,
        btn_jump: [isAccepted && done < target, () => this.goTo(quest)],
        complete: done >= target,
      });
    });
    // Only the first quest of a customer group feeds the customer list. For other groups null is
    // passed, which hides the block and empties the list.
    this.drawCustomers(group.isCustomer ? quests[0] : null, task);
    showRewards(this.need('reward_list'), rewardsOf(group.rewardItem, group.rewardNum), { scale: 0.8 });
  }

  /** Who is to be found, and who was. */
  private drawCustomers(quest: CDHeroQuest | null, task: HeroTask): void {
    // With no quest the lookup is made with id 0. A missing info or a missing customer counts as 0
    // below, so nobody is marked as found.
    const info = task.getTaskInfo(quest?.questId ?? 0);
    fill(this, { type_customer: !!quest });
    // For a customer quest `param` is the list of customer ids. A customer is marked as found once
    // his value is above 0, and masked while the player has no type info for him.
    copies(this.need('customer_list'), this.need('customer_item'), quest?.param ?? [], (cell, id) =>
      fill(cell, {
        customer: GameIconUtils.getCustomerHeadUrl(id),
        customer_name: CDCustomer.getData(id)?.name ?? '',
        customer_get: (info?.getValueMap(id) ?? 0) > 0,
        lock_mask: !MyServer.sdPlayer.business.customerMgr.getTypeInfo(id),
      }),
    );
  }

  private goTo({ questType, skip, param }: CDHeroQuest): void {
    // The hall then shows how to take a photo.
    if (questType === E_TaskType.PhotoDevice) JumpPageUtils.photoDevice = param[1];
    // Closing is left to the callback given to `jump`, and it takes the street page along with
    // this window.
    jump(skip, [], () => {
      this.close();
      pages.street.close();
    });
  }

  private async receive(): Promise<void> {
    const { HeroTask: taskCategory } = E_TaskCategory;
    // The reward is claimed by the group id and not by a quest id, and `param` tells the server
    // which shop's task is meant. Without a task the id sent is 0.
    const request = { taskCategory, taskId: this.task?.taskGroupId ?? 0, param: this.buildingId };
    // After a failed claim the window stays open, so the player can try again.
    if (await claim('task/RecvTaskReward', request)) this.close();
  }
}
