// Rewards for money that was paid: in all, on how many days, and today.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { assign } from '../../../api/utils/assign';
import { CDDayAmountActivityReward, CDPayAmountActivityReward, CDPayDayActivityReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { DailyPayAmountActivity, PayAmountActivity, PayDayActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_JumpType, E_RedPointType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { rewardsIn, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';

/**
 * The numbers are also parts of node names, tab_0 to tab_2 and page_0 to page_2, so a changed
 * value needs the same change in the prefab.
 */
export enum E_RechargeTab {
  Total_Accumulated = 0,
  Day_Accumulated = 1,
  Day_Each = 2,
}

const { AccumulatedRecharge_Amount, AccumulatedRecharge_Day, AccumulatedRecharge_DayEach } = E_RedPointType;

/**
 * The columns that the three reward tables share. `payNum` is an amount of money or a number of
 * days, depending on the kind; 0 or less marks the free reward.
 */
interface Row {
  readonly id: number;
  readonly payNum: number;
  readonly rewardType: readonly number[];
  readonly rewardItem: readonly number[];
  readonly rewardNum: readonly number[];
}
/**
 * What differs between the three tabs, so that the window and `showRow` need no branches by tab.
 * `log`, `reached` and `rows` are functions because progress has to be read at the time of
 * drawing, not when the table is made.
 */
interface Kind {
  readonly title: string;
  readonly unit: 'yuan' | 'tian';
  readonly record: { readonly TOTAL_EVENT_ID: string };
  readonly badge: typeof AccumulatedRecharge_Amount | typeof AccumulatedRecharge_Day | typeof AccumulatedRecharge_DayEach;
  log(): { readonly id: number; readonly endTime: number; getRewardLog(id: number): number };
  reached(): number;
  rows(activityId: number): readonly Row[];
  readonly claim: 'activity/RecvPayAmountReward' | 'activity/RecvPayDayReward' | 'activity/RecvPayDayAmountReward';
}

/**
 * Asked for at each use, so that the table below holds no player object of its own.
 */
const activities = () => MyServer.sdPlayer.activityMgr;

const KINDS: Readonly<Record<E_RechargeTab, Kind>> = {
  [E_RechargeTab.Total_Accumulated]: {
    title: '累计充值',
    unit: 'yuan',
    record: PayAmountActivity,
    badge: AccumulatedRecharge_Amount,
    claim: 'activity/RecvPayAmountReward',
    log: () => activities().payAmountActivity,
    reached: () => activities().payAmountActivity.payAmount,
    rows: (id) => CDPayAmountActivityReward.dataMap.getValues().filter(({ activityId }) => activityId === id),
  },
  [E_RechargeTab.Day_Accumulated]: {
    title: '累计充值',
    unit: 'tian',
    record: PayDayActivity,
    badge: AccumulatedRecharge_Day,
    claim: 'activity/RecvPayDayReward',
    log: () => activities().payDayActivity,
    // Days are counted here, not money, so `payNum` of these rows is a number of days.
    reached: () => activities().payDayActivity.payDay,
    rows: (id) => CDPayDayActivityReward.dataMap.getValues().filter(({ activityId }) => activityId === id),
  },
  [E_RechargeTab.Day_Each]: {
    title: '今日充值',
    unit: 'yuan',
    record: DailyPayAmountActivity,
    badge: AccumulatedRecharge_DayEach,
    claim: 'activity/RecvPayDayAmountReward',
    log: () => activities().dailyPayAmountActivity,
    reached: () => activities().dailyPayAmountActivity.payAmount,
    // This table is matched by its `day` column where the other two use `activityId`; the id of
    // the daily record therefore has to be a value of `day`.
    rows: (id) => CDDayAmountActivityReward.dataMap.getValues().filter(({ day }) => day === id),
  },
};

/** Room that the free reward takes where there is one. */
const FREE_ROW = 140;

const isTaken = (kind: Kind, { id }: Row): boolean => kind.log().getRewardLog(id) > 0;
const isReached = (kind: Kind, { payNum }: Row): boolean => kind.reached() >= payNum;

/** The last paid row of the table is the top prize; the list shows the others, those that wait to be taken first. */
export function rechargeRows(tab: E_RechargeTab): { top: Row | null; free: Row | null; list: Row[] } {
  const kind = KINDS[tab];
  // The id in the player's record decides which rows apply, so another id brings another set of
  // rewards.
  const all = kind.rows(kind.log().id);
  const paid = all.filter(({ payNum }) => payNum > 0);
  // Sorts by three keys, each used when the one before is equal: not taken before taken, reached
  // before not reached, then the smaller id. If 1 is taken, 2 and 4 are reached and 3 is not, the
  // order is 2, 4, 3, 1.
  const order = (a: Row, b: Row): number =>
    Number(isTaken(kind, a)) - Number(isTaken(kind, b)) || Number(isReached(kind, b)) - Number(isReached(kind, a)) || a.id - b.id;
  // The top prize depends on the table's order, so it is read from `paid` itself, and `slice`
  // makes the copy that gets sorted. With a single paid row the list is empty; with none, `top` is
  // null as well.
  return { top: paid.at(-1) ?? null, free: all.find(({ payNum }) => payNum <= 0) ?? null, list: paid.slice(0, -1).sort(order) };
}

export class WndAccumulatedRecharge extends PrefabUIWnd {
  /**
   * Keeps the tab asked for in `init` until `initPrefabUI` hands it to Tabs.
   */
  private toIdx = E_RechargeTab.Day_Each;

  override init(tab = E_RechargeTab.Day_Each): void {
    this.toIdx = tab;
    this.loadUIPrefab('ui/activity/wnd_accumulated_recharge');
  }

  override initPrefabUI(): void {
    closable(this);
    const tabs = [E_RechargeTab.Total_Accumulated, E_RechargeTab.Day_Accumulated, E_RechargeTab.Day_Each].map((key) => {
      // Set here and not in `build`, so that a tab's badge does not depend on its page having been
      // built.
      RedPointUtils.setRedPoint(this.need(`tab_${key}`), [[KINDS[key].badge]]);
      return { key, button: `tab_${key}`, page: `page_${key}`, build: (page: SceneNode) => this.build(page, key) };
    });
    new Tabs(this, tabs, this.toIdx);
  }

  private build(page: SceneNode, tab: E_RechargeTab): void {
    const kind = KINDS[tab];
    const on = [kind.record.TOTAL_EVENT_ID];
    const label = NodeUtils.need(page, 'left_time');
    // The countdown is started again whenever the record changes, because `endTime` may have
    // changed with it.
    follow(label, () => countDown(label, kind.log().endTime, { over: '活动已结束' }), ...on);
    // Which rows are the top and the free one is settled when the page is built; later changes
    // redraw their cells but do not pick other rows. The list asks `rechargeRows` anew, since
    // taking a reward changes its order.
    const { top, free } = rechargeRows(tab);
    const view = NodeUtils.need(page, 'scroll_view_root');
    // Without a free reward the list takes over its room: 140 more in height and 70 off `y`. With
    // the anchor in the middle, one edge stays in place and the other moves by the full 140. This
    // comes before `rows`, so that the list is set up with its final size.
    if (!free) assign(view, { height: view.height + FREE_ROW, y: view.y - FREE_ROW / 2 });
    rows(
      page,
      'scroll_view_root',
      'pay_row',
      () => rechargeRows(tab).list,
      (cell, row) => showRow(cell, row, kind),
      { on, cellDy: 10, panel: 'main_box' },
    );
    for (const [name, row] of [
      ['max', top],
      ['free', free],
    ] as const) {
      const cell = NodeUtils.need(page, name);
      // A cell without a row is hidden and follows nothing.
      cell.active = !!row;
      if (row) follow(cell, () => showRow(cell, row, kind), ...on);
    }
  }
}

/**
 * Draws the list's cells as well as the top and the free one. The jump button stands while the
 * goal is not reached, and btn_get takes its place afterwards; a free row has btn_free.
 */
function showRow(cell: SceneNode, row: Row, kind: Kind): void {
  const { payNum, id } = row;
  const isFree = payNum <= 0;
  const isOpen = isReached(kind, row);
  const taken = isTaken(kind, row);
  const take = (): unknown => claim(kind.claim, { rewardId: id });
  // The bar and the word stop at the goal: 30 of 60 fills half, while 90 of 60 gives a full bar
  // and "60/60". For a free row the bar's value is set to 1 without dividing, as `payNum` may be 0
  // there.
  fill(cell, {
    title: kind.title,
    title_word: isFree ? '福利' : payNum,
    tian: !isFree && kind.unit === 'tian',
    yuan: !isFree && kind.unit === 'yuan',
    bar: [!isFree, isFree ? 1 : Math.min(kind.reached() / payNum, 1)],
    word: `${Math.min(kind.reached(), payNum)}/${payNum}`,
    light: isOpen && !taken,
    btn_jump: [!isOpen, () => JumpPageUtils.storePage(E_JumpType.WelfareLimit)],
    btn_free: [isFree, take],
    btn_get: [isOpen && !isFree, take],
  });
  // A taken reward keeps its button, grayed and with another text. Both buttons are set on each
  // drawing, whichever of them is visible, so a cell that is used again keeps nothing from its
  // last row.
  for (const [name, text] of [
    ['btn_free', '免费领取'],
    ['btn_get', '领 取'],
  ]) {
    NodeUtils.need(cell, name).gray = taken;
    fill(cell, { [`${name}/text`]: taken ? '已领取' : text });
  }
  showRewards(NodeUtils.need(cell, 'reward_list'), rewardsIn(row), { scale: 0.65 });
}
