// A customer's case: whom the player sends, and how well they are going to do.

import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDCustomer, type CDEventBase, CDLableId } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type Event, EventMgr } from '../../data/struct';
import { E_AsyncEvent, E_BIZEventType, E_TaskType } from '../../shared/enums';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { endOf, rewardsFor } from './cases';
import { WndEventsSelectHero } from './WndEventsSelectHero';

/** The last seat is for somebody with a bond to the customer, or for the only one who can solve the case. */
const BOND = 2;
/**
 * The quest whose weak hints lead first to a seat and then to the send button.
 */
const TASKS = [E_TaskType.DealEventTotalCount];

/**
 * Until the heroes are sent, the choice lives only in this window: the selection window reports a
 * hero through UpdateEventsHero, and draw() shows the outcome to be expected. Once sent, the
 * server's record replaces the choice.
 */
export class WndEventsHandlePage extends PrefabUIWnd {
  private type = E_BIZEventType.Normal;
  private eventsIndex = 0;
  private customerId = 0;
  private eventBaseConfig: CDEventBase | null = null;
  /**
   * Hero ids by seat, 0 for an empty one: the first two are ordinary seats, the third is BOND. The
   * array is changed in place and never replaced.
   */
  private readonly seats = [0, 0, 0];

  /**
   * The case is stored before the prefab is loaded, because initPrefabUI and draw read it from
   * these fields.
   */
  override init(type: E_BIZEventType, index: number, customerId: number, row: CDEventBase): void {
    this.type = type;
    this.eventsIndex = index;
    this.customerId = customerId;
    this.eventBaseConfig = row;
    this.loadUIPrefab('ui/events/events_handle_page');
  }

  override initPrefabUI(): void {
    const { eventBaseConfig: row, customerId } = this;
    if (!row) return;
    closable(this, 'quality_page');
    fill(this, {
      quality_page: GameIconUtils.getEventCardQuality(row.grade, 2),
      customer_spr: GameIconUtils.getCustomerImgUrl(customerId),
      dialogue_text: row.eventText1,
      customer_name: CDCustomer.getData(customerId)?.name ?? '',
      hint: this.hint(row),
      func_tip_box: false,
    });
    const tip = this.need('func_tip_box');
    this.click('btn_more_infor', () => (tip.active = !tip.active));
    // The button counts as inside as well; otherwise one tap on it would both close the tip and
    // toggle it.
    NodeUtils.touchNodesOutside([tip, this.need('btn_more_infor')], tip, () => void (tip.active = false));
    const send = this.need('button_send');
    const sent = guideNode('event_send_hero', send);
    // The hint waits until somebody sits in a seat; before that, draw() gives it to the first
    // seat.
    weakNode(send, TASKS, { test: () => this.seats.some((id) => id > 0) });
    this.click('button_send', async () => {
      await this.send();
      sent();
    });
    IAsync.on(E_AsyncEvent.UpdateEventsHero, this, (seat, heroId) => {
      // Nobody can be in two places.
      for (const i of this.seats.keys()) if (this.seats[i] === heroId) this.seats[i] = 0;
      // This has to follow the clearing, which would otherwise empty the new seat too: with hero 5
      // in seat 0, choosing him for seat 2 turns [5, 0, 0] into [0, 0, 5].
      this.seats[seat] = heroId;
      this.draw();
    });
    follow(this.need('quality_page'), () => this.draw(), EventMgr);
    guideNode('event_customer', this.need('customer_spr'));
    guideNode('event_customer_talk_info', this.need('dialogue_text'));
  }

  /**
   * Looked up on each use, so draw() sees the current record, or null when the place holds no
   * case.
   */
  private get event(): Event | null {
    return MyServer.sdPlayer.eventMgr.getEvent(this.eventsIndex);
  }

  private get isNormal(): boolean {
    return this.type === E_BIZEventType.Normal;
  }

  /**
   * An ordinary case names the label it asks for; a special one only says that a single hero fits.
   */
  private hint({ needLabel }: CDEventBase): string {
    const label = CDLableId.getData(needLabel)?.label ?? '';
    return this.isNormal
      ? `<color=#512811>顾客需要拥有<size=28><color=#e9653c>${label}</c></size>特质的格斗家</color>`
      : '<color=#512811>这件事只有一位格斗家能够完美解决</color>';
  }

  /** Somebody whom the customer likes, if the player has him; special cases always have that seat. */
  private get hasBond(): boolean {
    // In an ordinary case one owned hero from the customer's list is enough.
    const { heroMgr } = MyServer.sdPlayer;
    return !this.isNormal || !!CDCustomer.getData(this.customerId)?.needHeroId.some((id) => heroMgr.getHero(id));
  }

  private draw(): void {
    const { event, eventBaseConfig: row, seats, isNormal } = this;
    if (!row) return;
    // A deal time above 0 means that the heroes are on their way or back already.
    const isSent = !!event && event.dealTime > 0;
    if (isSent) {
      const sent = event.getDeployNormalHeroValues();
      // The sent heroes take the place of any local choice, with 0 for seats the record leaves
      // out.
      seats.splice(0, seats.length, sent[0] ?? 0, sent[1] ?? 0, event.deployExclusiveHero);
    }
    // Seat numbers are fixed before the filter, since the position in the list can differ: a
    // special case shows seat 2 alone, at position 0. An ordinary one shows seats 0 and 1, and
    // seat 2 only with a bond.
    const shown = seats.map((heroId, seat) => ({ heroId, seat })).filter(({ seat }) => (seat === BOND ? this.hasBond : isNormal));
    copies(this.need('seat_list'), this.need('seat'), shown, (cell, { heroId, seat }, i) => {
      // Ordinary seats and the bond seat each know only their own heroes: with [4, 0, 9], seat 1
      // hands over [4] and seat 2 hands over [9].
      const taken = (seat === BOND ? seats.slice(BOND) : seats.slice(0, BOND)).filter((id) => id > 0);
      // draw() runs again after each choice, so names from an earlier draw come off before the
      // first cell gets one.
      unname(cell);
      const told = !i && !isSent ? guideNode('event_free_seat', cell) : null;
      fill(cell, {
        bond: seat === BOND,
        'bond/text': isNormal ? '羁绊位' : '专属位',
        plus: !heroId && !isSent,
        hero_head: heroId > 0,
        '': () => {
          // After sending, a tap no longer opens the selection, so the team can't be changed.
          if (!isSent) WndEventsSelectHero.open(seat, taken);
          told?.();
        },
      });
      // Only while all seats are empty; from the first hero on, the hint belongs to the send
      // button.
      if (!i && !isSent && !seats.some((id) => id > 0)) weakNode(cell, TASKS);
      if (heroId) GameItemUtils.showHeroHead(NodeUtils.need(cell, 'hero_head'), heroId);
    });
    // Worked out here from the seats as they stand, so rank and rewards below change with each
    // hero chosen.
    const result = SDEvent.getEventLevel(row, seats.slice(0, BOND), seats[BOND], this.customerId);
    fill(this, {
      rank: SDEvent.eventLevelToStr(result),
      choice_tip: !isSent,
      button_send: !isSent,
      time_box: isSent,
      btn_more_infor: isNormal && this.hasBond,
    });
    showRewards(this.need('reward_list'), rewardsFor(row, result), { scale: 0.72 });
    if (!isSent) return;
    // Reached only for a sent case, because the end is of use only once the heroes have left.
    countDown(this.need('count_down'), endOf(event), {
      text: (ms) => TimerUtils.getTimeDesc(ms, 1),
      over: '已完成',
      // The window stays open at the end; only the text about the work in progress goes.
      done: () => fill(this, { handling_text: false }),
    });
  }

  /**
   * Empty seats are dropped, so [0, 7] is sent as [7]. The bond seat travels separately and is 0
   * when empty.
   */
  private async send(): Promise<void> {
    const { seats, eventsIndex: siteNum } = this;
    GuideWeak.mayBeComplete(this.need('button_send'));
    const heroIdArr = seats.slice(0, BOND).filter((id) => id > 0);
    // One hero in any seat will do. The message about the departure appears only if the request
    // succeeds.
    if (!heroIdArr.length && !seats[BOND]) SuspendTip.add('请先选择格斗家');
    else if (await ask('event/DealEvent', { siteNum, heroIdArr, exclusiveHeroId: seats[BOND] })) SuspendTip.add('格斗家已出发');
  }
}
