// The book of all customers and special guests, and of what they bring to the business.

import { IAsync } from '../../api/event/IAsync';
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDCustomer, CDNpc } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CustomerType, E_CustomerType, type Player } from '../../data/struct';
import { Color, type SceneNode, ScrollView } from '../../engine';
import { E_PlayerPropertyId, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { CECustomer, CECustomerHandbook } from '../../shared/excel_extend/customer';
import { SDCustomer } from '../../shared/server_data/SDCustomer';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDRes } from '../../shared/server_data/SDRes';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { revealForLesson, revealForQuest } from '../kit/reveal';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { CUSTOMER_TASKS, levelAt, showCloseness, showCustomer } from './closeness';
import { WndCustomerInformation } from './WndCustomerInformation';
import { WndCustomerIntervalInfo } from './WndCustomerIntervalInfo';
import { WndNPCInformation } from './WndNPCInformation';

export const EVENT_Play_Action = 'EVENT_Play_Action';

declare module '../../api/event/events' {
  interface GameEvents {
    /** A customer has thanked the player, who is back in the book. */
    [EVENT_Play_Action]: [];
  }
}

enum E_Page {
  Customers = 1,
  Npcs = 2,
}

const { CoinPerMin, BookPerMin, BatteryPerMin } = E_PlayerPropertyId;
const { CustomerCanReceiveIncreaseReward, CustomerCanSendGift, CustomerIntervalRewardCanReceive } = E_RedPointType;
const GRID = { rowColSize: 3, cellDx: 20, cellDy: 20, paddingTop: 10 };
const [GROUND, MARKS] = [new Color(0x7f, 0xb2, 0x6b), new Color(0x4f, 0x86, 0x45)];
const LESSON = 'guide_customer_to_click_customer';
/**
 * Quests that ask for a level. For these a customer who has already reached the quest's target is
 * of no use, which `weakTarget` checks.
 */
const LEVEL_TASKS: readonly number[] = [E_TaskType.AnyCustomerFavorLevel, E_TaskType.CustomerFavorLevel];
/** Units a second to a customer with a reward. */
const SCROLL_SPEED = 100;

/**
 * Two tabs share one head and one locate button. The customer page is built on
 * `CECustomer.sortList`, a list shared beyond this window and sorted in place when the page is
 * built. Row numbers in the scroll view, `locateStart` and the places for lessons and quests are
 * all indexes into that list, so sorting it again while the page is open would make them point at
 * other customers.
 */
export class WndCustomerCollection extends PrefabUIWnd {
  override fullScreen = true;
  /**
   * Null until the customer page is built. Up to then `isWaiting` takes every customer with a
   * reward to be out of view.
   */
  private book: ItemCells<CDCustomer> | null = null;
  /**
   * Index in the sorted list from which the next press of the locate button searches.
   */
  private locateStart = 0;

  override init(): void {
    this.loadUIPrefab('ui/customer/customer_collection');
  }

  override initPrefabUI(): void {
    const { sdPlayer } = MyServer;
    GameItemUtils.initBg(this.need('bg_node'), null, GROUND, MARKS, 100);
    this.click('btn_back', () => this.close());
    this.click('btn_locate', () => this.locate());
    const tabs = new Tabs(
      this,
      [
        { key: E_Page.Customers, button: 'tab_1', page: 'customer_page', build: (page) => this.buildCustomers(page) },
        { key: E_Page.Npcs, button: 'tab_2', page: 'npc_page', build: buildNpcs },
      ],
      E_Page.Customers,
      (key) => this.drawHead(key === E_Page.Customers),
    );
    RedPointUtils.setRedPoint(this.need('tab_1'), [[CustomerCanReceiveIncreaseReward]]);
    // The hint points at this tab only while another one is open; on the customer page it would
    // lead nowhere new.
    weakNode(this.need('tab_1'), CUSTOMER_TASKS, { test: () => tabs.key !== E_Page.Customers });
    const income = SDPlayer.getBizAttrByCustomer(sdPlayer);
    // The order of the three ids decides which of `bonus_1` to `bonus_3` shows which income. An
    // income that no customer adds to is shown as +0.
    for (const [i, id] of [CoinPerMin, BookPerMin, BatteryPerMin].entries())
      fill(this.need(`bonus_${i + 1}`), {
        icon: GameIconUtils.getPlayerAttrUrl(id),
        num: `+${StringUtils.getBigNumberShow(income.get(id) ?? 0)}`,
      });
    this.click('count_box', () => {
      // Looked up at the click, not when the window is built, so the level fits the experience the
      // player has by then. Without a matching entry, level 1 is opened.
      const book = CECustomerHandbook.getLevelConfig(SDRes.getResNum(sdPlayer, E_ResId.CustomerHandbookExp));
      WndCustomerIntervalInfo.open(book?.level ?? 1);
    });
    RedPointUtils.setRedPoint(this.need('count_box'), [[CustomerIntervalRewardCanReceive]]);
  }

  private drawHead(isCustomers: boolean): void {
    const { customerMgr, npcMgr } = MyServer.sdPlayer.business;
    const [met, all] = isCustomers
      ? [customerMgr.getTypeInfoKeys().length, CDCustomer.dataMap.size()]
      : [npcMgr.getNpcInfoKeys().length, CDNpc.dataMap.size()];
    fill(this, {
      title: isCustomers ? '顾客图鉴' : 'NPC图鉴',
      tip_box: isCustomers,
      count_text: isCustomers ? '顾客收集:' : 'NPC收集:',
      count_num: `${met}/${all}`,
    });
    // The button depends on the page that is showing, so a change of tab has to check it again.
    this.showLocate();
  }

  private buildCustomers(page: SceneNode): void {
    // Sorting has to come before the rows are made and before any index is looked up. It happens
    // once per build, so a customer met later keeps the old place until the page is built again.
    WndCustomerCollection.reSortCustomerList(MyServer.sdPlayer);
    const { sortList } = CECustomer;
    // Fixed for as long as the page lives; 0 means that nobody fits.
    const target = this.weakTarget();
    const draw = (cell: SceneNode, customer: CDCustomer): void => {
      // A cell can be drawn more than once, so the guide names of the last drawing come off before
      // new ones are given.
      unname(cell);
      const told = guideNode(LESSON, cell, undefined, customer.id);
      const open = (): void => {
        told(customer.id);
        // The event that a customer has thanked the player goes out only if a reward was really
        // received in the other window; simply closing it sends nothing.
        WndCustomerInformation.open(customer.id, (isReceived) => isReceived && IAsync.dispatch(EVENT_Play_Action));
      };
      drawCustomer(cell, customer, open);
      if (customer.id === target) weakNode(cell, CUSTOMER_TASKS);
    };
    // Growing favour can earn a reward, so the same change redraws the rows and checks the locate
    // button.
    const on = [[CustomerType, E_CustomerType.FAVORABILITY]] as const;
    this.book = rows(page, 'scroll_view_root', 'customer_card', () => sortList, draw, { ...GRID, on });
    onChange(page, () => this.showLocate(), ...on);
    // Once a reward is taken, the old search position may be past others that still wait, so the
    // search starts again at the first customer with a reward.
    onChange(page, () => this.resetLocate(), [CustomerType, E_CustomerType.RECEIVED_LEVEL_MAP]);
    // Scrolling changes which rows have a cell, and with it whether any reward is out of view.
    this.need('scroll_view_root', ScrollView).events.push(() => this.showLocate());
    const placeOf = (customerId: unknown): number => sortList.findIndex(({ id }) => id === customerId);
    revealForLesson(this.need('scroll_view_root'), LESSON, placeOf);
    revealForQuest(this.need('scroll_view_root'), CUSTOMER_TASKS, placeOf(target));
  }

  /** Whom the player can bring closer, for the quest that he asks about. */
  private weakTarget(): number {
    const { sdPlayer } = MyServer;
    const { quest } = GuideWeak;
    if (!quest || !CUSTOMER_TASKS.includes(quest.questType)) return 0;
    // Quests of the other kinds accept any customer; level quests need one still below the target.
    // With a target of 3, a customer at level 3 is passed over and one at level 2 will do.
    const canGrow = (id: number): boolean => !LEVEL_TASKS.includes(quest.questType) || levelAt(id) < quest.target;
    const hasGift = (id: number): boolean => !!CDCustomer.getData(id)?.giftItem.some((item) => SDRes.getResNum(sdPlayer, item) > 0);
    // Searches the customers already met, in the order of their keys and not in that of the book,
    // and takes the first for whom the player holds at least one suitable gift.
    return sdPlayer.business.customerMgr.getTypeInfoKeys().find((id) => hasGift(id) && canGrow(id)) ?? 0;
  }

  // ---- the way to customers with a reward who are out of view ----

  private isWaiting(index: number): boolean {
    const { id } = CECustomer.sortList[index];
    // A row without a cell is taken to be out of view, so a reward counts as waiting only while
    // its row has none.
    return SDCustomer.isRewardCanReceive(MyServer.sdPlayer, id) && !this.book?.cells.getCell(1, index);
  }

  /**
   * Gives the first customer with a reward in list order, whether in view or not and however far
   * from the current scroll position; -1 if there is none.
   */
  getNearestRedShowIdx(): number {
    return CECustomer.sortList.findIndex(({ id }) => SDCustomer.isRewardCanReceive(MyServer.sdPlayer, id));
  }

  private resetLocate(): void {
    this.locateStart = Math.max(this.getNearestRedShowIdx(), 0);
    this.showLocate();
  }

  private showLocate(): void {
    // The tab is checked as well, since the rewards of customers would otherwise bring up the
    // button on the NPC page.
    fill(this, { btn_locate: this.need('customer_page').active && CECustomer.sortList.some((_, i) => this.isWaiting(i)) });
  }

  /** From the last find on; behind the last one it goes back to the top. */
  private locate(): void {
    // Say rewards are at 4, in view, and at 20, out of view, with the start at 0. The first press
    // finds 20 and scrolls there. Now row 20 has a cell and no longer counts, nothing waits behind
    // it, and the next press gets -1, which becomes 0 and leads to the top. The search may begin
    // at the last find itself, because a row that is in view is skipped.
    const found = CECustomer.sortList.findIndex((_, i) => i >= this.locateStart && this.isWaiting(i));
    this.locateStart = Math.max(found, 0);
    ScrollViewUtils.scrollItemInVisible(this.need('scroll_view_root'), this.locateStart, SCROLL_SPEED, 1000, true);
  }

  /** Whom the player knows comes first, then who is of a higher grade. */
  static reSortCustomerList({ business: { customerMgr } }: Player): void {
    const isMet = ({ id }: CDCustomer): number => +!!customerMgr.getTypeInfo(id);
    // A known customer of grade 3 stands before an unknown one of grade 5. The id settles ties, so
    // equal customers keep the same order each time. The shared array itself is sorted, which is
    // why other holders of the list see the new order too.
    CECustomer.sortList.sort((a, b) => isMet(b) - isMet(a) || b.starLevel - a.starLevel || a.id - b.id);
  }
}

function drawCustomer(cell: SceneNode, customer: CDCustomer, open: () => void): void {
  const { id, starLevel } = customer;
  const isMet = !!MyServer.sdPlayer.business.customerMgr.getTypeInfo(id);
  showCustomer(cell, customer);
  // Each part is set for both cases, known and unknown, so a cell that is drawn again keeps
  // nothing from before. An unknown customer shows a description of the grade in place of the
  // name, along with the condition for unlocking, and a tap gives a toast instead of opening the
  // details.
  fill(cell, {
    '': [GameIconUtils.getCustomerQualitySpr(starLevel, 3), isMet ? open : () => SuspendTip.add('该顾客暂未解锁')],
    image: isMet ? [GameIconUtils.getCustomerImgUrl(id), true] : null,
    lock: !isMet,
    favor_box: isMet,
    tag_list: isMet,
    name: isMet ? customer.name : GameDescUtils.getCustomerLevelDesc(starLevel),
    condition: isMet ? null : [GameDescUtils.getCustomerUnlockCondition(customer) ?? '等待有缘相遇', true],
  });
  // Closeness exists only for customers already met; for others the box was hidden just above.
  if (isMet) showCloseness(NodeUtils.need(cell, 'favor_box'), id);
  // Both marks are tied to this customer's id, whereas the mark on the tab uses the reward type
  // without an id.
  RedPointUtils.setRedPoint(cell, [
    [CustomerCanReceiveIncreaseReward, id],
    [CustomerCanSendGift, id],
  ]);
}

function buildNpcs(page: SceneNode): void {
  // The weak hints lead to customers, so a running one is dropped when this page is built.
  if (GuideWeak.inGuide) GuideWeak.giveUp();
  // Read once for the whole page: an NPC met later stays locked here until the page is built
  // again. Unlike customers, NPCs show their name even while locked.
  const met = MyServer.sdPlayer.business.npcMgr.getNpcInfoKeys();
  const draw = (cell: SceneNode, { id, name }: CDNpc): void => {
    const isMet = met.includes(id);
    fill(cell, {
      image: isMet ? [GameIconUtils.getNpcImage(id, true), true] : null,
      lock: !isMet,
      name,
      '': isMet ? () => WndNPCInformation.open(id) : () => SuspendTip.add('此NPC暂未解锁'),
    });
  };
  rows(page, 'npc_list', 'npc_card', () => CDNpc.dataMap.getValues(), draw, GRID);
}
