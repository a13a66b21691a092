// One of the player's customers: how close he is, what he can do, what he thanks for, and what he would like to get.

import { IAsync } from '../../api/event/IAsync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDCustomer, CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CustomerType, E_CustomerType } from '../../data/struct';
import { animate, type SceneNode, stopMotions } from '../../engine';
import { E_AsyncEvent, E_RedPointType } from '../../shared/enums';
import { CECustomerLevel } from '../../shared/excel_extend/customer';
import { SDCustomer } from '../../shared/server_data/SDCustomer';
import { SDRes } from '../../shared/server_data/SDRes';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { copies } from '../kit/copies';
import { showFigure } from '../kit/figure';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask, claim } from '../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../kit/rewards';
import { Tabs } from '../kit/Tabs';
import { singly } from '../kit/unhurried';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { guideFacts } from '../new_guide/lessonHooks';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { CUSTOMER_TASKS, customerSkills, favorOf, levelAt, showCloseness, showCustomer, showSkill } from './closeness';
import { GiftCount } from './GiftCount';
import { WndGetRewardIntimate } from './WndGetRewardIntimate';

/**
 * The keys tell the Tabs callback which page was opened; Gifts is the page shown first although
 * its number is higher.
 */
enum E_Page {
  Rewards = 1,
  Gifts = 2,
}

const { FAVORABILITY, RECEIVED_LEVEL_MAP } = E_CustomerType;

/**
 * Two tabs work on one customer: the gift tab raises favorability, the reward tab claims what the
 * reached levels grant. Drawings hang on follow rather than on the replies, so give and receive
 * don't redraw the boxes themselves.
 */
export class WndCustomerInformation extends PrefabUIWnd {
  private customerId = 0;
  /**
   * Runs in destroy and is dropped there, so the opener hears once whether a reward was claimed.
   */
  private cb: ((isReceived: boolean) => unknown) | null = null;
  private isReceived = false;
  /** Place among the levels with a reward. */
  private rewardIndex = 0;
  private gift = 0;
  /**
   * Counters by gift id, made when a gift is first selected. They are hidden rather than dropped,
   * so coming back to a gift finds its old counter.
   */
  private readonly useNumInitMap = new Map<number, GiftCount>();

  override init(customerId: number, cb: ((isReceived: boolean) => unknown) | null = null): void {
    this.customerId = customerId;
    this.cb = cb;
    this.loadUIPrefab('ui/customer/customer_information');
  }

  override initPrefabUI(): void {
    const { customerId } = this;
    const row = CDCustomer.getData(customerId);
    if (!row) {
      this.close();
      return;
    }
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    this.click('btn_close', () => this.close());
    showCustomer(this.need('main_box'), row);
    fill(this, { pet_phrase: row.petPhrase });
    showFigure(this.need('figure'), GameIconUtils.getCustomerSkeletonUrl(customerId), { action: '00_Idle' });
    follow(this.need('favor_box'), () => showCloseness(this.need('favor_box'), customerId), [CustomerType, FAVORABILITY]);
    follow(this.need('skill_box'), () => this.drawSkills(), [CustomerType, FAVORABILITY]);
    const release = (): void => this.drawSkills();
    Button.addDefaultListener(this.need('btn_preview'), null, 'scale', () => this.preview(), undefined, release, release);
    guideNode('guide_customer_show_skill_zone', this.need('skill_box'));

    const toldTab = guideNode('sel_receive_customer_gift_reward', this.need('tab_receive'));
    new Tabs(
      this,
      [
        { key: E_Page.Gifts, button: 'tab_send', page: 'gift_box', build: () => this.initGiftsBox(row.giftItem) },
        { key: E_Page.Rewards, button: 'tab_receive', page: 'reward_box', build: () => this.initRewardBox() },
      ],
      E_Page.Gifts,
      (key) => key === E_Page.Rewards && toldTab(),
    );
    RedPointUtils.setRedPoint(this.need('tab_receive'), [[E_RedPointType.CustomerCanReceiveIncreaseReward, customerId]]);
  }

  /**
   * Draws the skills as they will stand at the start of the next level, by passing that level's
   * exp as the favorability. Nothing is stored; release draws the real state again.
   */
  private preview(): void {
    const now = CECustomerLevel.getCustomerLevel(this.customerId, favorOf(this.customerId));
    const next = now && CECustomerLevel.getNext(now);
    if (next) this.drawSkills(next.exp);
    else SuspendTip.add('当前顾客好感度已达最高等级');
  }

  private drawSkills(favor = favorOf(this.customerId)): void {
    copies(this.need('skill_list'), this.need('skill'), customerSkills(this.customerId, favor), (cell, skill) => showSkill(cell, skill));
  }

  // ---- rewards ----

  private get rewardRows() {
    // Rewards are listed per star level, so customers of equal stars share one list. A missing row
    // counts as one star, and an unknown star level gives an empty list.
    const { starLevel = 1 } = CDCustomer.getData(this.customerId) ?? {};
    return CECustomerLevel.rewardLevelMap.get(starLevel)?.getValues() ?? [];
  }

  private isTaken(level: number): boolean {
    return (MyServer.sdPlayer.business.customerMgr.getTypeInfo(this.customerId)?.getReceivedLevelMap(level) ?? 0) > 0;
  }

  /** The highest one that waits, or else the first. */
  getRecentReceivableIndex(rows = this.rewardRows): number {
    // With reward levels 2, 4 and 6, the customer at level 5 and level 2 taken, this gives index
    // 1. When nothing waits, findLastIndex gives -1 and the lower bound makes it 0.
    return Math.max(
      rows.findLastIndex(({ level }) => level <= levelAt(this.customerId) && !this.isTaken(level)),
      0,
    );
  }

  private initRewardBox(): void {
    this.rewardIndex = this.getRecentReceivableIndex();
    const turn = (step: number): void => {
      const count = this.rewardRows.length;
      // Adding count keeps the sum from going below zero, so both ends wrap: of 5 rewards, 0
      // turned by -1 gives 4, and 4 turned by 1 gives 0.
      this.rewardIndex = (this.rewardIndex + step + count) % count;
      this.drawReward();
    };
    this.click('btn_left', () => turn(-1));
    this.click('btn_right', () => turn(1));
    const told = guideNode('receive_customer_gift_reward', this.need('btn_receive'));
    this.click('btn_receive', async () => {
      await this.receive();
      told();
    });
    // RECEIVED_LEVEL_MAP is watched too, so the button changes to its taken state after a claim
    // without a call from receive.
    follow(this.need('reward_box'), () => this.drawReward(), [CustomerType, FAVORABILITY, RECEIVED_LEVEL_MAP]);
  }

  private drawReward(): void {
    const row = this.rewardRows[this.rewardIndex];
    if (!row) return;
    const isTaken = this.isTaken(row.level);
    const isReady = !isTaken && levelAt(this.customerId) >= row.level;
    fill(this, {
      reward_tip: `<color=#4a5984>达到 <color=#e9653c>${row.qualityDesc}</c> 可领取以下奖励</color>`,
      'btn_receive/text': isTaken ? '已领取' : '领 取',
      'btn_receive/hint': isReady,
    });
    this.need('btn_receive').gray = !isReady;
    copies(this.need('dot_list'), this.need('dot'), this.rewardRows, (dot, _, i) => fill(dot, { on: i === this.rewardIndex }));
    showRewards(this.need('reward_list'), rewardsOf(row.rewardItem, row.rewardNum));
  }

  private async receive(): Promise<void> {
    // Both conditions are checked again here, so a tap on a reward that isn't ready ends in a tip
    // and sends no request.
    const { level } = this.rewardRows[this.rewardIndex];
    if (levelAt(this.customerId) < level) SuspendTip.add('未达成');
    else if (this.isTaken(level)) SuspendTip.add('已领取该奖励');
    else if (await claim('business/customer/RecvCustomerLevelReward', { customerId: this.customerId, recvLevel: level }))
      this.isReceived = true;
  }

  // ---- gifts ----

  private initGiftsBox(gifts: readonly number[]): void {
    const draw = (): void => {
      // Counts stand in the order of gifts, so an index found here fits there too. With nothing in
      // stock findIndex gives -1, guided is undefined and no cell gets the guide's name.
      const held = gifts.map((id) => SDRes.getResNum(MyServer.sdPlayer, id));
      // Lessons and the hand lead to the first gift that the player has.
      const guided = gifts[held.findIndex((count) => count > 0)];
      const dress = (cell: SceneNode, [, id]: Reward): void => {
        // The first gift in stock can change between draws, so an old guide name goes before the
        // guided cell gets one.
        unname(cell);
        const told = id === guided ? guideNode('guide_customer_send_gift', cell, undefined, id === this.gift) : null;
        // The hand points here while none of the selected gift is held; once some is, the opposite
        // test on btn_send takes over.
        if (id === guided) weakNode(cell, CUSTOMER_TASKS, { test: () => !this.held });
        const select = (): void => {
          this.gift = id;
          draw();
          told?.();
        };
        fill(cell, { outline: id === this.gift, '': select });
      };
      showRewards(this.need('gift_list'), rewardsOf(gifts, held), { tap: () => {}, dress });
      for (const [id, count] of this.useNumInitMap) count.box.active = id === this.gift;
      const box = this.useNumInitMap.get(this.gift) ?? this.addCount(this.gift);
      this.drawGain(box.count);
    };
    this.gift = gifts[0] ?? 0;
    follow(this.need('gift_list'), draw, E_AsyncEvent.PlayerResUpdate);
    const tellSent = guideNode('send_gift_to_customer', this.need('btn_send'));
    weakNode(this.need('btn_send'), CUSTOMER_TASKS, { test: () => this.held > 0 });
    const isSingle = singly();
    this.click('btn_send', async () => {
      // Stands first, so a refused tap neither advances the guide nor sends a gift.
      if (!isSingle()) return;
      tellSent();
      GuideWeak.mayBeComplete(this.need('btn_send'));
      await this.send();
    });
  }

  private get held(): number {
    return SDRes.getResNum(MyServer.sdPlayer, this.gift);
  }

  private addCount(gift: number): GiftCount {
    const box = NodeUtils.instantiate(this.need('count_box'));
    this.need('count_place').addChild(box);
    box.active = true;
    // A counter whose gift isn't selected must not overwrite the gain tip of the one that is.
    const made = new GiftCount(box, gift, (count) => gift === this.gift && this.drawGain(count));
    this.useNumInitMap.set(gift, made);
    return made;
  }

  /** How much closer one of the selected gifts brings him. */
  private get worth(): number {
    return CDItemType.getData(this.gift)?.param[0] ?? 0;
  }

  private drawGain(count: number): void {
    // A count of 0 is shown as one gift: at a worth of 10, counts of 0 and 1 both give 10, and 3
    // gives 30.
    fill(this, { gain_tip: `当前选择的物品可增加好感度: ${this.worth * Math.max(count, 1)}` });
  }

  private async send(): Promise<void> {
    // Gift and number are held fast here, so a yes in the dialog sends exactly what the question
    // was about.
    const { customerId, gift } = this;
    const resNum = this.useNumInitMap.get(gift)?.count ?? 0;
    if (!resNum) {
      // Some in stock means the counter stands at 0; none in stock is a real shortage.
      SuspendTip.add(this.held ? '使用个数已达最小值' : '资源不足');
      // The ways to get some follow.
      if (!this.held) IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, gift, 0);
      return;
    }
    // Gifts needed to fill what is left, rounded up: 95 left at 10 each needs 10, so sending 12
    // asks about 2 too many, while 10 go without a question.
    const needed = Math.ceil(SDCustomer.getFavorLeft(MyServer.sdPlayer, customerId) / this.worth);
    const question = `好感度满级后，多出的${resNum - needed}份礼物不会再提升等级，确定要赠送吗？`;
    if (resNum > needed) WndConfirmDialog.open('赠送礼物', question, (yes) => yes && this.give(gift, resNum));
    else await this.give(gift, resNum);
  }

  private async give(gift: number, resNum: number): Promise<void> {
    const { customerId } = this;
    const reply = await ask('business/customer/SendGiftToCustomer', { customerId, resId: gift, resNum });
    if (!reply) return;
    if (GuideMain.GUIDE_ENABLE) guideFacts.sendCustomerGiftDone = true;
    const { addFavorability = 0 } = reply;
    // Read after the reply, since the comparison below counts on the record holding the gain
    // already. At 120 after a gain of 30 it compares the levels at 120 and at 90, and a step
    // between them opens the bigger window.
    const now = favorOf(customerId);
    if (levelAt(customerId, now - addFavorability) !== levelAt(customerId, now))
      WndGetRewardIntimate.open(customerId, addFavorability, now);
    else if (!this.destroyed) this.showGain(addFavorability);
  }

  private showGain(gain: number): void {
    const label = this.need('add_num');
    // A second gift can come while the last number still fades; without this both motions would
    // work on one label.
    stopMotions(label);
    fill(label, { '': [`+${gain}`, true] });
    animate(label, [{ set: { opacity: 255 } }, 1, { to: { opacity: 0 }, in: 1 }]);
  }

  override destroy(): boolean {
    const { cb } = this;
    // Cleared before the call, so that a second destroy, even one from within the callback,
    // doesn't report again.
    this.cb = null;
    cb?.(this.isReceived);
    return super.destroy();
  }
}
