// The cases that customers have brought to the event house.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { CDEventBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_EventMgr, type Event, EventMgr, ExpendItem } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import {
  E_AsyncEvent,
  E_BIZCustomerType,
  E_BIZEventGrade,
  E_BIZEventResult,
  E_BIZEventStatus,
  E_BIZEventType,
  E_BuyItemType,
  E_JumpType,
  E_RedPointType,
  E_ResId,
  E_TaskType,
  E_VipType,
} from '../../shared/enums';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { SDRes } from '../../shared/server_data/SDRes';
import { ItemInfo } from '../com/ItemInfo';
import { MyGameMood, neededArrivals } from '../env/MyGameMood';
import { copies } from '../kit/copies';
import { countDown, stopCountDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { revealForLesson, revealForQuest } from '../kit/reveal';
import { rows } from '../kit/rows';
import { deliberate } from '../kit/unhurried';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { caseOf, endOf, houseRow, rewardsFor } from './cases';
import { WndEventsFile } from './WndEventsFile';
import { WndEventsHandlePage } from './WndEventsHandlePage';
import { WndEventsRewardReceive } from './WndEventsRewardReceive';

const { NotDeal, DealComplete } = E_BIZEventStatus;
const { Diamond, EventPoint } = E_ResId;
const { LifetimeVip } = E_VipType;
/**
 * Tints for the picture of the place, by grade; a grade not listed here gets WHITE.
 */
const COLOURS: Readonly<Record<number, Color>> = {
  [E_BIZEventGrade.Blue]: new Color(0x55, 0x8a, 0xc1),
  [E_BIZEventGrade.Purple]: new Color(0xaa, 0x67, 0xb3),
  [E_BIZEventGrade.Orange]: new Color(0xce, 0x7b, 0x5a),
  [E_BIZEventGrade.Red]: new Color(0xda, 0x72, 0x73),
};
const WHITE = new Color(255, 255, 255);
/** The tutorial leads to this one. */
const GUIDED_CASE = 1042;
const TASKS = [E_TaskType.DealEventTotalCount];

/**
 * Deal time 0 means that nobody has been sent. For the empty place this compares undefined with 0
 * and gives false, so it never counts as waiting.
 */
const isWaiting = (event: Event | null): boolean => event?.dealTime === 0;
/**
 * Both must match: the same case brought by another customer doesn't take part in the lesson.
 */
const isGuidedCase = (event: Event | null): boolean => event?.eventId === GUIDED_CASE && event.customerId === E_BIZCustomerType.Wanglun;

/**
 * A row of case cards ends with one card for the place still free. Cards are redrawn when the
 * event record changes and also when a countdown runs out. A tap leads to the page for sending
 * heroes or, once the time is over, to the reward.
 */
export class WndEventMain extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/events/events_main');
  }

  override initPrefabUI(root: SceneNode): void {
    const { sdPlayer } = MyServer;
    this.click('button_back', () => this.close());
    this.click('button_files', () => WndEventsFile.open());
    const { eventsRoomCanUpgrade, eventsAgentCanReceiveReward } = E_RedPointType;
    RedPointUtils.setRedPoint(this.need('button_files'), [[eventsRoomCanUpgrade], [eventsAgentCanReceiveReward]]);
    for (const [name, id] of [
      ['diamond_num', Diamond],
      ['likes_num', EventPoint],
    ] as const) {
      // The whole box around the number takes the tap; without a parent the number itself does.
      const box = this.need(name).parent ?? this.need(name);
      follow(box, () => fill(this, { [name]: SDRes.getResNum(sdPlayer, id) }), E_AsyncEvent.PlayerResUpdate);
      fill(box, { '': () => ItemInfo.add(box, id) });
    }
    // Behind the cases stands the place for the next one.
    const cases = (): (Event | null)[] => [...SDEvent.getEventsList(sdPlayer), null];
    // Whether a case is over depends on the clock as well as on the record, so a countdown that
    // ends calls this to read the cases again.
    const changed = (): void => {
      list.show(cases());
      this.drawRefresh();
    };
    const list = rows(
      root,
      'scroll_view_root',
      'event_card',
      cases,
      (cell, event) => {
        // A cell may have carried a lesson's name for another case, so names come off before it is
        // filled.
        unname(cell);
        fill(cell, { event_card_box: !!event, event_none: !event });
        if (event) this.drawCase(cell, event, changed);
        else drawPlace(cell);
        // Only the first waiting case gets the hint, even when several wait.
        if (event && event === cases().find(isWaiting)) weakNode(cell, TASKS);
      },
      { vertical: false, cellDx: 30, paddingLeft: 20, on: [[EventMgr, E_EventMgr.EVENT]] },
    );
    const view = this.need('scroll_view_root');
    // This position is worked out once, at opening; the two lessons below get functions and so can
    // ask for the position at their time.
    revealForQuest(view, TASKS, cases().findIndex(isWaiting));
    // The free place is last: three cases make a list of four, and it stands at index 3.
    revealForLesson(view, 'show_create_event_customer_num', () => cases().length - 1);
    revealForLesson(view, 'enter_show_hero_work', () => cases().findIndex(isGuidedCase));
    follow(this.need('event_tip'), () => this.drawGuarantee(), EventMgr);
    // The first one may be free, and the next is not.
    const once = deliberate();
    this.click(
      'button_refresh',
      once(() => this.refresh()),
    );
    // The label needs both: uses and price come from ExpendItem, and whether a case can still be
    // exchanged from EventMgr.
    follow(this.need('button_refresh'), () => this.drawRefresh(), ExpendItem, EventMgr);
    // The offer is left out in the auditing version and for players whose lifetime privilege is
    // valid.
    fill(this, {
      vip_tip: !GameParamUtils.isAuditingVersion && !SDManagePrivilege.vipIsValid(sdPlayer, LifetimeVip),
      btn_go: () => JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, LifetimeVip),
    });
  }

  /**
   * Fills one card from the case's row and its state. A case without a row leaves the card as it
   * was.
   */
  private drawCase(cell: SceneNode, event: Event, changed: () => unknown): void {
    const row = caseOf(event);
    if (!row) return;
    const { sdPlayer } = MyServer;
    const { index, customerId, dealTime, dealResultLevel } = event;
    const status = SDEvent.getEventStatus(event, sdPlayer);
    const isDone = status === DealComplete;
    // Any status but NotDeal counts as sent, finished cases included, so "under way" is sent and
    // not done.
    const isSent = status !== NotDeal;
    fill(cell, {
      event_card_box: GameIconUtils.getEventCardQuality(row.grade, 1),
      event_name: row.eventName,
      event_bg: GameIconUtils.getEventBuildingSpr(row.triggerPlace),
      customer_node: GameIconUtils.getCustomerImgUrl(customerId),
      event_complete: isSent,
      event_dealing: isSent && !isDone,
      handling: isSent && !isDone,
      complete: isDone,
    });
    NodeUtils.need(cell, 'event_bg').color = COLOURS[row.grade] ?? WHITE;
    showCaseHeroes(cell, event, row, isSent);
    // A finished case shows what it really earned. A waiting one shows the best rewards it could
    // bring, and one under way those of the lowest result until the outcome is known.
    const result = isDone ? dealResultLevel : isSent ? E_BIZEventResult.CLevel : E_BIZEventResult.SLevel;
    const list = showCaseRewards(cell, row, result);
    const end = endOf(event);
    // A case that nobody takes is gone only after its last moment.
    countDown(NodeUtils.need(cell, 'event_count_down'), isDone ? 0 : isSent ? end : end + 1, {
      text: (ms) => TimerUtils.getTimeDesc(ms, 1),
      over: isDone ? '已完成' : '00:00:00',
      // A finished case counts down to 0 and is over from the start. Without this check, its end
      // would redraw the list, and the redraw would start the same countdown again.
      done: () => !isDone && changed(),
    });
    const isGuided = isGuidedCase(event);
    // Other cases get an empty function, so open() can call it without asking.
    const told = isGuided ? guideNode('enter_back_event_card', cell) : () => {};
    if (isGuided) {
      guideNode('enter_show_hero_work', cell);
      guideNode('show_event_complete_reward', list);
    }
    const open = (): void => {
      // The clock is asked at the tap, not at the last draw, so a case that has just ended opens
      // its reward. A waiting case goes to the other page whatever the time.
      if (dealTime > 0 && ITimer.getServerTime() >= endOf(event)) WndEventsRewardReceive.open(index, customerId);
      else WndEventsHandlePage.open(row.eventType, index, customerId, row);
      // Tells the lesson whether the tapped case had already been sent.
      told(dealTime > 0);
    };
    fill(cell, { event_card_box: open });
  }

  private drawGuarantee(): void {
    // With 10 needed and 7 created, 3 are left. With 12 created the difference would be -2, and
    // the text still says 1; so it does without a house row.
    const left = Math.max((houseRow()?.expertEventNeednum ?? 0) - MyServer.sdPlayer.eventMgr.createCount, 1);
    const text = `再生成<size=36><color=#f8bb28> ${left} </c></size>个事件必出橙色以上事件`;
    fill(this, { event_tip: `<b><color=#f8e6cd>${text}</color></b>` });
  }

  // ---- other cases in place of these ----

  private drawRefresh(): void {
    // No entry for a next use counts as none left.
    const { leftCount = 0, resNum } = SDExpendItem.next(MyServer.sdPlayer, E_BuyItemType.TemporalReset);
    // A use that costs nothing shows how many are left: 2 left without a price give 免费:2次, while a
    // price of 50 gives x50.
    const price = resNum ? `x${resNum}` : `免费:${leftCount}次`;
    const isOpen = leftCount > 0 && SDEvent.getUntakenEvents(MyServer.sdPlayer).length > 0;
    // The currency icon appears only with a price. If nothing can be exchanged, the text gives the
    // reason, and having no uses left comes before having no waiting case.
    fill(this, { refresh_item: isOpen && !!resNum, refresh_num: isOpen ? price : leftCount ? '暂无可换事件' : '暂无刷新次数' });
  }

  private async refresh(): Promise<void> {
    // The button can be tapped even when the label says no, so both conditions are tested again
    // here. The cases come first: with neither a case nor a use left, the player reads about the
    // missing cases.
    if (!SDEvent.getUntakenEvents(MyServer.sdPlayer).length) SuspendTip.add('没有待处理的事件可以刷新');
    else if (SDExpendItem.next(MyServer.sdPlayer, E_BuyItemType.TemporalReset).leftCount) await ask('event/ResetEvent', {});
    else SuspendTip.add('当前使用次数已达上限');
  }
}

/** Customers who come bring the next cases, as long as there is room for them. */
function drawPlace(cell: SceneNode): void {
  const box = NodeUtils.need(cell, 'event_none');
  // The cell may have shown a case before, whose countdown would otherwise run on under the free
  // place.
  stopCountDown(NodeUtils.need(cell, 'event_count_down'));
  const draw = (): void => {
    // A full house shows the lock in place of the arrivals, which MyGameMood doesn't count during
    // that time either.
    const isFull = SDEvent.isReachedMaxEventCount(MyServer.sdPlayer);
    fill(box, {
      no_event: !isFull,
      icon_more_guest: !isFull,
      event_lock: isFull,
      need_num: isFull ? null : [`${MyGameMood.customerNum}/${neededArrivals()}`, true],
    });
  };
  // Followed on its own, because an arrival changes the count without touching the list of cases.
  follow(cell, draw, E_AsyncEvent.UpdateCustomerNum);
  guideNode('show_create_event_customer_num', NodeUtils.need(box, 'need_num'));
}

/**
 * Ordinary heroes go before the one in the bond seat, who is shown only when there are none: [4,
 * 0] with 9 in the bond seat shows 4 alone. A special case looks at that seat only.
 */
function showCaseHeroes(cell: SceneNode, event: Event, row: CDEventBase, isSent: boolean): void {
  const normal = row.eventType === E_BIZEventType.Normal ? event.getDeployNormalHeroValues().filter((id) => id > 0) : [];
  const heroes = normal.length ? normal : [event.deployExclusiveHero].filter((id) => id > 0);
  // An empty list for a case not yet sent also clears heads left from the cell's earlier use.
  copies(NodeUtils.need(cell, 'event_hero'), NodeUtils.need(cell, 'hero_item'), isSent ? heroes : [], (head, id) =>
    GameItemUtils.showHeroHead(head, id),
  );
}

/** Gives the list, to which a lesson points. */
function showCaseRewards(cell: SceneNode, row: CDEventBase, result: E_BIZEventResult): SceneNode {
  const list = NodeUtils.need(cell, 'event_reward_list');
  // A count of 0 leaves the number blank instead of showing x0.
  copies(list, NodeUtils.need(cell, 'event_reward'), rewardsFor(row, result), (box, [, id, count]) =>
    fill(box, { reward_icon: resIcon(id), reward_num: count ? `x${count}` : '' }),
  );
  return list;
}
