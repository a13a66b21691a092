// The street's management: the paper and the chat hint at the shops that are in demand, and the player bets on them.

import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDHeroBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_StreetManage, GameReward, StreetManage, type TipInfo } from '../../data/struct';
import { Layout, PageView, type SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { SDKMain } from '../../sdk/SDKMain';
import { SystemUtils } from '../../sdk/SystemUtils';
import { E_BuryingType, E_HeroConfigId, E_PlayAdType, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { SDReward } from '../../shared/server_data/SDReward';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { WndGetReward } from '../com/WndGetReward';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow, onNewValue } from '../kit/follow';
import { growStage } from '../kit/growStage';
import { float } from '../kit/motions';
import { ask, lookUp } from '../kit/requests';
import { GuideWeak } from '../new_guide/GuideWeak';
import { unname, weakNode } from '../new_guide/guideNodes';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { updateTabBtn } from '../utils/screenStates';
import {
  chatOf,
  effectTime,
  getShowBuildingAndHero,
  listed,
  manageOf,
  nameOf,
  namesOf,
  newsOf,
  pickedShops,
  rightPicks,
  rightShops,
} from './management';
import { hasAds } from './shopWork';
import { WndExtraProfit } from './WndExtraProfit';

const VERDICT_MS = 3000;
/** The gift makes room for the time below it. */
const CHEST_DY = 14;
/** So many shops have large cards side by side; of more there are small ones in lines. */
const WIDE_CARDS = 3;
const SMALL_CARDS = 5;
const SMALL_CARD = 0.62;
const ROOM_FOR_BUTTON = 136;
/**
 * The number of colours also sets how many lines of visitors the paper has.
 */
const FLOW_COLOURS = ['#87fa4e', '#3ce1eb', '#f0a53a'];
const MOST_LINES = 4;
const { ReSelectStreetMgr } = E_PlayAdType;
const TURN_SECONDS = 1;
/**
 * Followed by the player's id it makes the key under which report remembers that it has tracked
 * him.
 */
const TRACED = 'trace_street_SetMgrStrategy';

/**
 * The taps change a draft in buildingIdArray, and confirm sends it to the server. What is right,
 * picked and earning is read from the shared street data each time. A confirmed choice closes the
 * cards until an advertisement opens them again, and draw derives the whole state from these
 * parts.
 */
export class WndStreetBusiness extends PrefabUIWnd {
  override fullScreen = true;
  /** In the order of their choice; what was found right stays. */
  private buildingIdArray: number[] = [];
  /** When the choice was made that an advertisement has opened again. It stays open until another one is made. */
  private static reopened = 0;

  override init(): void {
    this.loadUIPrefab('ui/street/street_business');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    growStage(this.need('stage'), this.need('top_information_box'));
    // The number of right shops is also the number the player has to pick. With none there is
    // nothing to bet on, so the window explains this and leaves out the rest, while the back
    // button already works.
    const wanted = rightShops().length;
    if (!wanted) {
      console.log('街区经营数据结构错误，提示正确建筑数组为空，取不到对应值');
      fill(this, {
        btn_confirm_choice: false,
        btn_re_choose: false,
        street_news: false,
        tip_text: false,
        dialogue_text: '店铺开业后即可经营街区',
      });
      return;
    }
    // Starts from the choice the server knows, so a window opened again shows the same shops as
    // picked.
    this.buildingIdArray = pickedShops();
    this.click('btn_confirm_choice', () => this.confirm());
    this.click('btn_re_choose', () => this.reopen());
    // The hand moves on to this button once a shop is picked. Before that draw points it at the
    // first card.
    weakNode(this.need('btn_confirm_choice'), [E_TaskType.StreetStrategy], { test: () => this.buildingIdArray.length > 0 });
    this.buildRewardBox();
    follow(this.need('street_store_select'), () => this.draw(), StreetManage);
    // The news of yesterday would mislead him.
    onNewValue(
      this,
      () => manageOf().nextUpdateTime,
      () => this.reload(),
      [StreetManage, E_StreetManage.NEXT_UPDATE_TIME],
    );
    this.buildPages();
  }

  /** What stands on it would come to lie beneath the new one. */
  private reload(): void {
    WndMgr.popTo(this);
    // Paper, chat and picks are read while the window is built, so a new window is simpler to keep
    // right than refreshing each part.
    this.close();
    WndStreetBusiness.open();
  }

  /** The paper and, as soon as the keepers have something to say, their chat. */
  private buildPages(): void {
    const chats = manageOf().getChatValues().slice(0, MOST_LINES);
    const view = this.need('page_view_root', PageView);
    const buttons = [this.need('page_switch_1'), this.need('page_switch_2')];
    initStreetNews(this.need('news_content'));
    initChatContent(this.need('chat_content'), chats);
    // An empty chat page must not be reached by swiping either, so this goes together with the
    // lock on its button.
    view.swipe = chats.length > 0;
    // Page 0 is the paper and is never locked. Page 1 gets the lock in place of the handler when
    // there is no chat.
    for (const [page, button] of buttons.entries())
      if (page && !view.swipe) FeatureUnLockUtils.lock(button, null, 8, -12);
      else fill(button, { '': () => view.scrollToPage(page, TURN_SECONDS) });
    const mark = (): void => {
      for (const [page, button] of buttons.entries()) updateTabBtn(button, page === view.page);
    };
    view.events.push(mark);
    // Called once by hand, because the first page is shown without a turn that would send an
    // event.
    mark();
  }

  // ---- the choice ----

  private get isReopened(): boolean {
    // The mark lapses by itself: if it was set at a setting time of 500 and a new choice moves
    // that time to 900, the two differ and the cards close. The test for more than 0 keeps the
    // starting value from matching a setting time of 0. Being static, it outlives the window.
    return WndStreetBusiness.reopened > 0 && WndStreetBusiness.reopened === manageOf().settingTime;
  }

  private get isOpen(): boolean {
    // Open as long as nothing has been picked on the server, or after an advertisement has opened
    // it again.
    return this.isReopened || !pickedShops().length;
  }

  private draw(): void {
    const found = rightPicks();
    const wanted = rightShops().length;
    const { isOpen } = this;
    const shops = SDStreet.getOpenedBuildingList(MyServer.sdPlayer);
    copies(this.need('store_btn_list'), this.need('store_btn'), shops, (cell, { id }, i) => {
      unname(cell);
      // Above three shops the cards are drawn small. fitCards uses the same limit, and both have
      // to agree or the list would not fit its cards.
      cell.scale = shops.length > WIDE_CARDS ? SMALL_CARD : 1;
      const isFound = found.includes(id);
      // A shop found right counts as picked even if the draft does not hold it, and its card no
      // longer answers to taps.
      const isPicked = isFound || this.buildingIdArray.includes(id);
      fill(cell, {
        store_icon: GameIconUtils.getBuildingSpr(id, 'icon'),
        store_name: nameOf(id),
        clicked: isPicked,
        store_selected: isFound,
        upgrade_anime: isFound,
        addition_text: isFound || (isOpen && isPicked) ? [`${manageOf().rightIncome}%`, true] : null,
        '': () => isOpen && !isFound && this.toggle(id),
      });
      // An arrow bobs for as long as the window lives.
      if (isFound) cell.bag.bobbing ??= float(NodeUtils.need(cell, 'upgrade_anime'), 5, 0.5);
      // Only the first card can carry the hand, and only while the draft is empty.
      if (!i) weakNode(cell, [E_TaskType.StreetStrategy], { test: () => !this.buildingIdArray.length });
    });
    this.fitCards(shops.length);
    // Choosing again is offered when the choice is closed, advertisements are to be had and at
    // least one right shop is still missing. While reopened, the hint about paper and chat returns
    // in place of the praise.
    fill(this, {
      click_mask: !isOpen,
      btn_confirm_choice: isOpen,
      btn_re_choose: !isOpen && hasAds() && found.length < wanted,
      tip_text: (!found.length || this.isReopened) && [`选${wanted}家店铺，早报和闲聊里有线索`, true],
      dialogue_text: found.length && !this.isReopened ? `${listed(namesOf(found))}的收入大幅度提高了` : '正确选择店铺，获取巨额收益',
    });
  }

  /** The panel is as high as its cards, which stand in its middle. */
  private fitCards(count: number): void {
    const [panel, list] = ['street_store_select', 'store_btn_list'].map((name) => this.need(name));
    const grid = this.need('store_btn_list', Layout);
    const { width, height } = this.need('store_btn');
    // Seven shops give small cards, five to a line, in two lines. Two shops give large cards in
    // one line that is just two cards wide.
    const [scale, perLine] = count > WIDE_CARDS ? [SMALL_CARD, SMALL_CARDS] : [1, WIDE_CARDS];
    // The gaps keep their size while the cards shrink: five cards of 200 with gaps of 10 take 200
    // * 0.62 * 5 + 10 * 4 = 660.
    const side = (size: number, cards: number, gap: number): number => size * scale * cards + gap * (cards - 1);
    grid.perLine = perLine;
    list.width = side(width, Math.min(count, perLine), grid.gapX);
    list.height = side(height, Math.ceil(count / perLine), grid.gapY);
    panel.height = list.height + ROOM_FOR_BUTTON;
    // The nodes are aligned to a size that has just changed, so the panel goes first and its
    // children after it.
    for (const node of [panel, ...panel.children]) NodeUtils.updateAlignment2(node);
  }

  private toggle(id: number): void {
    const found = rightPicks();
    if (this.buildingIdArray.includes(id)) this.buildingIdArray = this.buildingIdArray.filter((one) => one !== id);
    else {
      // The array is in the order of choice, so the first one not yet found right is the oldest
      // that may go.
      const oldest = this.buildingIdArray.find((one) => !found.includes(one));
      // A full choice gives up its oldest to make room: with two wanted, [3, 5] and a tap on 8
      // become [5, 8]. If 3 was found right, 5 goes instead and [3, 8] remains.
      if (this.buildingIdArray.length >= rightShops().length) this.buildingIdArray = this.buildingIdArray.filter((one) => one !== oldest);
      this.buildingIdArray.push(id);
    }
    this.draw();
  }

  private async confirm(): Promise<void> {
    GuideWeak.mayBeComplete(this.need('btn_confirm_choice'));
    const wanted = rightShops().length;
    // Too few picks are not sent. The message differs between none at all and some still missing.
    if (this.buildingIdArray.length < wanted) {
      SuspendTip.add(this.buildingIdArray.length ? `选中商店按钮不足${wanted}个` : '请先选择店铺');
      return;
    }
    // Sorted as a copy, since toggle needs the draft in the order of choice.
    const buildingIdList = [...this.buildingIdArray].sort((a, b) => a - b);
    // The server pays with the new choice what the former one has earned.
    const isEarning = effectTime() !== null || manageOf().getReward(E_ResId.Coin) > 0;
    // Asked before the new choice is sent, as the amount has to be known before that request pays
    // it out. If this look-up fails, the choice is not sent, so that no earnings arrive without
    // being shown.
    const earned = isEarning ? await lookUp('business/street_manager/SearchStreetMgrReward', {}) : null;
    if ((isEarning && !earned) || !(await ask('business/street_manager/SetMgrStrategy', { buildingIdList }))) return;
    if (earned) WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res: earned });
    // Read after the server has accepted. None right, some right and all right each get their own
    // verdict, and the middle one suggests another try only if advertisements are to be had.
    const right = buildingIdList.filter((id) => rightShops().includes(id));
    const names = namesOf(right).join('、');
    const verdict = !right.length
      ? '店铺选择好像不太理想，再从早报或闲聊中找找线索吧。'
      : right.length < wanted
        ? `选择已经开始生效，一大批顾客已经在赶来${names}的路上。${hasAds() ? '但好像还可以更好，试试重新选择吧。' : ''}`
        : `太棒了，完美的选择，一大批顾客正前往${names}`;
    SuspendTip.add(verdict, VERDICT_MS);
    report();
    // The verdict and the report are due even if the player has left during the request, but the
    // nodes are gone then.
    if (!this.destroyed) this.draw();
  }

  private reopen(): void {
    // Without a choice in effect there is none to replace, so no advertisement is played.
    if (effectTime() === null) return;
    // Ties the opening to the present setting time and cuts the draft down to the right shops.
    // With [3, 5] picked and only 3 right, the player goes on from [3].
    const reset = (): void => {
      WndStreetBusiness.reopened = manageOf().settingTime;
      this.buildingIdArray = rightPicks();
      if (!this.destroyed) this.draw();
    };
    SystemUtils.playAd(ReSelectStreetMgr, async () => {
      // Whoever has watched may choose, whatever there is to collect.
      reset();
      // The report on the advertisement is sent only if there was something to collect.
      if (await searchReward()) SDKMain.buryingAd(ReSelectStreetMgr, 'AD_operation', '', '点击重新选择经营策略');
    });
  }

  // ---- what it has brought ----

  private buildRewardBox(): void {
    const label = this.need('time_label');
    const draw = (): void => {
      // null means that no choice is in effect, which hides the label and lowers the chest to 0. A
      // time of 0 is a valid value and still shows the label.
      const time = effectTime();
      const text = `<outline color=#573016 width=2><color=#ffffff>已生效</c><color=#59e91a>${TimerUtils.getTimeDesc(time ?? 0, 1)}</color></outline>`;
      fill(label, { '': time === null ? null : [text, true] });
      this.need('chest').y = time === null ? 0 : CHEST_DY;
    };
    // The time grows without any change of data, so a loop redraws it each second. The follow
    // below covers a new choice in between.
    ITimer.loop(E_Timer.Second, this.need('reward_box'), draw);
    follow(this.need('reward_box'), draw, StreetManage);
    this.click('reward_box', searchReward);
    RedPointUtils.setRedPoint(this.need('reward_box'), [[E_RedPointType.streetBusinessAfter30min]]);
  }
}

/** False when there is nothing to collect. */
async function searchReward(): Promise<boolean> {
  // A failed request also ends in false, without the message that there is nothing to collect.
  const reply = await lookUp('business/street_manager/SearchStreetMgrReward', {});
  if (!reply) return false;
  const found = GameReward.create();
  SDReward.loadFromNet(found, reply);
  const hasAny = found.getResKeys().length > 0;
  if (hasAny) WndExtraProfit.open(found);
  else SuspendTip.add('暂无奖励可以领取');
  found.destroy();
  return hasAny;
}

function report(): void {
  // This one is sent for each confirmed choice, the one below once per player on this device, as
  // remembered in local storage.
  SDK_UMeng.buryingPoint(E_BuryingType.Strategy, 'Strategy', 'Strategy', 'Strategy', '设置1次经营策略');
  const key = `${TRACED}${MyServer.sdPlayer.playerId}`;
  // Without the second service the key is not written either, so the first choice made while it is
  // in use is still tracked.
  if (!SDK_Brisal.inUse || Loader.getLocalStorage(key)) return;
  SDK_Brisal.track('Strategy', {});
  Loader.setLocalStorage(key, '1');
}

// ---- the morning paper ----

function initStreetNews(page: SceneNode): void {
  const { luckInfo, newsInfo, topFlow } = manageOf();
  const luck = newsOf(luckInfo, '#279adc');
  const news = newsOf(newsInfo, '#87fa4e');
  fill(page, {
    lucky_info_text: [`<color=#503212>${luck.title}：${luck.content}</color>`, false],
    click_show_info: () => fill(page, { click_show_info: false, lucky_info_text: true }),
    box_title_name: news.title,
    important_info_text: `<color=#0e3d4e>${news.content}</color>`,
  });
  // Shops without visitors are left out here, but may come back as fillers with 0.
  const shops = topFlow.getKeys().filter((id) => topFlow.get(id));
  const others = MyServer.sdPlayer.business.streetMgr.getBuildingKeys().filter((id) => !shops.includes(id));
  // Fills up to three lines with shops drawn at random. The splice takes each out of the rest, so
  // none comes twice, and the loop also ends when no shop is left. One shop with visitors and four
  // others give that one and two fillers.
  while (shops.length < FLOW_COLOURS.length && others.length) shops.push(...others.splice(MathUtils.random(0, others.length - 1), 1));
  for (const [i, colour] of FLOW_COLOURS.entries()) {
    const id = shops[i];
    // With fewer than three shops the remaining lines get null instead of a text.
    fill(page, { [`flow_${i + 1}`]: id === undefined ? null : `<color=${colour}>${nameOf(id)}</c> 人流量：${topFlow.get(id) ?? 0}` });
  }
}

// ---- the keepers' chat ----

function initChatContent(page: SceneNode, chats: readonly TipInfo[]): void {
  const senders = getShowBuildingAndHero(chats.length);
  copies(NodeUtils.need(page, 'chat_list'), NodeUtils.need(page, 'chat_dialogue_box'), chats, (cell, chat, i) => {
    // The senders take turns when there are fewer of them than messages: with three, the fourth
    // message comes from the first again. An empty list falls to the default pair, and the
    // negative hero then selects the fixed keeper below.
    const [building, hero] = senders[i % senders.length] ?? [0, -1];
    const key = GameDescUtils.getLocalStorageKey(`${chat.contentId}_`);
    // The time until which this message stays revealed. A missing or unreadable entry counts as 0
    // and so as not revealed.
    const until = Number(Loader.getLocalStorage(key)) || 0;
    // Entries that have run out are removed, or they would pile up with each new message id.
    if (until && until <= ITimer.getServerTime()) Loader.clearLocalStorage(key);
    const show = (isShown: boolean): void => fill(cell, { btn_show_tip: !isShown, store_tip_box: isShown });
    // Stores the next change of the news as the limit, so a message opened once stays open until
    // then, even in a new window.
    const reveal = (): void => {
      show(true);
      Loader.setLocalStorage(key, `${manageOf().nextUpdateTime}`);
    };
    fill(cell, {
      store_name: nameOf(building),
      keeper_name: hero > 0 ? (CDHeroBase.getData(hero)?.name ?? '') : '爱迪生',
      store_shopkeeper: GameIconUtils.getHeroIcon(hero > 0 ? hero : E_HeroConfigId.AiDiSheng),
      store_tip_text: `<color=#503212>${chatOf(chat)}</color>`,
      btn_show_tip: reveal,
      chat_sender_box: reveal,
    });
    // Restores the state from the stored time: open while the limit lies ahead, otherwise the
    // button to reveal it.
    show(until > ITimer.getServerTime());
  });
}
