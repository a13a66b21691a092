// The card on which the player signs each day.

import { MathUtils } from '../../../api/math/MathUtils';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDSignBase, type CDSignProccessReward, type CDSignReward } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { SignActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDKMain } from '../../../sdk/SDKMain';
import {
  E_ConfirmWndType,
  E_GameFeature,
  E_LoginActivityType,
  E_MutualExclusionWnd,
  E_PlayAdType,
  E_ResBuyMethod,
  E_WeChatShareType,
} from '../../../shared/enums';
import { CESignProcessReward, CESignReward } from '../../../shared/excel_extend/activity';
import { ItemInfo } from '../../com/ItemInfo';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { claimState, showClaim } from '../../kit/claims';
import { copies } from '../../kit/copies';
import { earnExtra, extraWay } from '../../kit/extras';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { holdTaps, onTurn } from '../../kit/Poster';
import { claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';
import { WndSevenDayLogin } from './WndSevenDayLogin';

/** Its box would lie on the end of the bar. */
const LAST_DAY = 28;

/**
 * A function, so that each call reads the player's present data and not what stood there when the
 * module loaded.
 */
const sign = (): SignActivity => MyServer.sdPlayer.activityMgr.signActivity;
/**
 * A period of 0 reads as the first, so that the reward tables are asked for a period that counts
 * from 1.
 */
const periodOf = (): number => sign().period || 1;
/** Days of the last period stay in the log without a time. */
const isSigned = (day: number): boolean => sign().getSignLog(day) > 0;
/**
 * Uses the same test as isSigned: a log with the times 5000, 0 and 7000 counts as 2 days.
 */
export const signedDays = (): number =>
  sign()
    .signLog.getValues()
    .filter((time) => time > 0).length;

/**
 * The start of the day in server time. Two equal values mean the same day, which is all the
 * reminder compares.
 */
const today = (): number => TimerUtils.getDayZeroTime(ITimer.getServerTime());

/**
 * A grid of days to sign, with a bar of boxes and a grand prize for the number of signatures. Taps
 * only send requests; the day list and showProgress both follow SignActivity, so the card changes
 * when that data does.
 */
export class WndDailySign extends PrefabUIWnd {
  /** On which the player has seen it, or was reminded otherwise. */
  private static lastDay = 0;
  /** The days that the player has made up for here: one after the other, since each may change the price of the next. */
  private madeUp: Promise<unknown> = Promise.resolve();

  /** Once a day the player is reminded, of the gifts for his first seven days before the card. */
  static startCheck(): void {
    // Starts both windows as unseen; from then on each sets its own mark when it opens.
    WndDailySign.lastDay = WndSevenDayLogin.lastDay = 0;
    const isDue = (): boolean =>
      WndDailySign.lastDay !== today() &&
      isUnlocked(E_GameFeature.Sign) &&
      pages.mansion.isOnTop() &&
      !GuideWeak.inGuide &&
      !GuideMain.isInGuideOrWaitToGuide();
    onTurn(E_MutualExclusionWnd.SevenDayLogin, isDue, () => {
      // Set before either window opens, so the day counts as reminded even if the gifts come up
      // instead of the card, or if nothing is due. At most one of the two opens this way.
      WndDailySign.lastDay = today();
      // Their button has shown them already when it was new today.
      if (hasLoginReward() && WndSevenDayLogin.lastDay !== today()) WndSevenDayLogin.open();
      else if (!isSigned(sign().day)) WndDailySign.open();
    });
  }

  override init(byButton = false): void {
    // Taps are held only when the card comes up by itself, as from startCheck.
    if (!byButton) holdTaps();
    // Opening the card by hand counts too, so the reminder does not follow later on the same day.
    WndDailySign.lastDay = today();
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/activity/daily_sign');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    const bubble = this.need('box_reward_show');
    // The callback hides the bubble instead of closing it, since preview shows the same node
    // again.
    NodeUtils.touchNodesOutside([bubble], bubble, () => {
      bubble.active = false;
    });
    const days = CESignReward.signRewardMap.get(periodOf())?.getValues() ?? [];
    const view = this.need('sign_view');
    // The number of rows goes along as the count of signatures the grand prize asks for.
    follow(this.need('main_box'), () => this.showProgress(days.length), SignActivity);
    rows(
      this,
      'sign_view',
      'sign_item',
      () => days,
      (cell, row) => this.showDay(cell, row),
      { on: [SignActivity], cellDx: 10, cellDy: 10, paddingTop: 4 },
    );
    // Days count from 1 and items from 0, so day 9 scrolls to item 8. The list has to be set up
    // first.
    ScrollViewUtils.scrollItemInVisible(view, sign().day - 1, 600, 1000, true);
  }

  private showProgress(length: number): void {
    const signed = signedDays();
    fill(this, { sign_count: `本期累计签到：${signed}天` });

    const grand = CDSignBase.getData(periodOf());
    const [item] = grand?.rewardItem ?? [];
    // The grand prize is logged under 0, apart from the boxes, which use their own number of days.
    // It asks for as many signatures as the period has days.
    const state = claimState(signed >= length, sign().getProcessRewardLog(0) > 0);
    const take = (cell: SceneNode): void => {
      if (state === 'ready') claim('activity/RecvDailySignInProcessReward', { days: 0 });
      else {
        ItemInfo.add(cell, item);
        SuspendTip.add('未达成条件');
      }
    };
    const cell = this.need('top_banner/reward_item');
    showRewards(cell, rewardsOf(grand?.rewardItem.slice(0, 1) ?? [], grand?.rewardNum ?? [], grand?.rewardType), {
      tap: () => take(cell),
      dress: (one) => showClaim(one, state),
    });

    const boxes = CESignProcessReward.signProcessRewardMap.get(periodOf())?.getValues() ?? [];
    // Without boxes this is 1, so that the divisions below still have a divisor.
    const last = boxes.at(-1)?.days ?? 1;
    const bar = this.need('sign_progress');
    const share = Math.min(signed / last, 1);
    // A share of 0 stays 0 instead of falling below it; any other loses a hundredth: 14 of 28 days
    // give 0.5 and then 0.49.
    fill(this, { sign_progress: share && share - 0.01 });
    copies(this.need('sign_boxes'), this.need('sign_box'), boxes, (box, row) => {
      // Places the box along the bar, measured from its middle. With the bar at x 0, a width of
      // 560 and 28 as the last day, box 7 lies at 140 - 280 = -140 and box 28 at 280 - 20 = 260.
      box.x = bar.x + (bar.width * row.days) / last - bar.width / 2 - (row.days === LAST_DAY ? 20 : 0);
      this.showBox(box, row, signed);
    });
  }

  private showBox(box: SceneNode, { days, addReward, addRewardNum }: CDSignProccessReward, signed: number): void {
    // days is a number of signatures, not a date: seven signatures open box 7 even when days were
    // missed in between.
    const state = claimState(days <= signed, sign().getProcessRewardLog(days) > 0);
    const picture = { locked: 1, ready: 2, taken: 3 }[state];
    const open = (): void => {
      if (state === 'ready') claim('activity/RecvDailySignInProcessReward', { days });
      else if (state === 'taken') SuspendTip.add('奖励已领取');
      else this.preview(box.x, addReward, addRewardNum);
    };
    fill(box, { pic: `images/common/embellish/box_${picture}`, days, '': open });
    const area = NodeUtils.need(box, 'star_area');
    // The same box is drawn again after each change, so timers from the last drawing go first.
    // This also ends the blinking of a box that has just been taken.
    ITimer.clearAll(area);
    if (state === 'ready') GameItemUtils.showBlinkStar(this.need('star'), area);
  }

  private preview(x: number, ids: readonly number[], counts: readonly number[]): void {
    const bubble = this.need('box_reward_show');
    bubble.active = true;
    // Keeps the bubble from following a box to the edge: a box at 260 gets its bubble at 180.
    bubble.x = MathUtils.clamp(x, -180, 180);
    showRewards(NodeUtils.need(bubble, 'reward_list'), rewardsOf(ids, counts));
  }

  // ---- days ----

  private showDay(cell: SceneNode, row: CDSignReward): void {
    const { signDay, rewardType, rewardItem, rewardNum } = row;
    const { day, supplementSign } = sign();
    const isDone = isSigned(signDay);
    // On day 9 an unsigned day 4 is missed, an unsigned day 9 is today's, and day 10 is neither.
    const isMissed = signDay < day && !isDone;
    const isToday = signDay === day;
    // After the first make-up no extra way is offered, and missed days show the plain mark. Before
    // that the mark follows extraWay, so at most one of the three shows.
    const way = supplementSign ? '' : extraWay();
    fill(cell, {
      '': [`images/uis/daily_sign/day_${isToday && !isDone ? 'today' : 'normal'}`, () => this.sign(row)],
      day: `${signDay}`.padStart(2, '0'),
      num: `x${rewardNum}`,
      take: isToday && !isDone,
      received: isDone,
      received_mark: isDone,
      re_sign: isMissed && !way,
      re_sign_2: isMissed && way === 'share',
      re_sign_3: isMissed && way === 'ad',
    });
    const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'item'));
    GameItemUtils.showRewardTypeItemHideQuality = true;
    GameItemUtils.showAllForRewardType(item, rewardItem, null, rewardType, true);
    const area = NodeUtils.need(cell, 'star_area');
    ITimer.clearAll(area);
    if (isToday && !isDone) GameItemUtils.showBlinkStar(this.need('star'), area, 400);
  }

  /** Missed days are made up for: once for a video or for sharing, or for nothing where there is neither, then for diamonds. */
  private sign(row: CDSignReward): void {
    const { signDay, remedyExpend } = row;
    // The price as it stands at the tap. isAsAsked reads supplementSign afresh and compares it
    // with this one when the request's turn comes.
    const { day, supplementSign } = sign();
    // The default also takes the place of an undefined buyMethod, so signing today, a video and a
    // confirmed dialog all send AD.
    const send = (buyMethod = E_ResBuyMethod.AD): Promise<unknown> => claim('activity/DailySignIn', { day: signDay, buyMethod });
    // Each ! turns the count into used or unused, so going from 0 to 1 changes the answer and
    // going from 1 to 2 does not.
    const isAsAsked = (): boolean => !isSigned(signDay) && !sign().supplementSign === !supplementSign;
    const makeUp = (buyMethod?: E_ResBuyMethod): Promise<unknown> => {
      // Requests wait for the one before. If two missed days are tapped while the first make-up is
      // open, the second finds it used up and goes back through sign, which asks for diamonds
      // instead of sending under the old terms.
      this.madeUp = this.madeUp.then(() => (isAsAsked() ? send(buyMethod) : this.sign(row)));
      return this.madeUp;
    };
    // The tests below run in order: later days, signed days, today. What passes them all is a
    // missed day.
    const way = extraWay();
    if (signDay > day) SuspendTip.add('未达到指定天数，无法签到');
    else if (isSigned(signDay)) SuspendTip.add('已完成签到');
    else if (signDay === day) send();
    else if (!supplementSign && way)
      earnExtra(this, E_PlayAdType.DailyReSign, E_WeChatShareType.DailyReSign, async () => {
        // A share is reported only after the make-up has gone through; a video passes no method
        // and takes the default.
        const isShare = way === 'share';
        if ((await makeUp(isShare ? E_ResBuyMethod.Share : undefined)) && isShare) SDKMain.buryingShare(E_WeChatShareType.DailyReSign);
      });
    else {
      // Reached in two cases: the first make-up is used and diamonds are asked for, or it is open
      // but there is neither a video nor sharing, and it is free.
      const [question, kind] = supplementSign
        ? [`消耗${remedyExpend}钻石补签？`, E_ConfirmWndType.PurchasePassLevel]
        : ['首次补签免费，现在补签？', E_ConfirmWndType.ConfirmCancel];
      // A refusal sends nothing, as makeUp runs only on a truthy answer.
      WndConfirmDialog.open('签到补签', question, (answer) => answer && makeUp(), kind);
    }
  }
}

/** Of the first seven days, as far as the player has come. */
function hasLoginReward(): boolean {
  const login = MyServer.sdPlayer.activityMgr.getLoginActivity(E_LoginActivityType.SevenDay);
  // Without a login entry this is 0 and nothing is due; a count of 30 is cut to the seven days
  // that have gifts.
  const days = Math.min(login?.loginDays ?? 0, 7);
  // Array.from fills the places with undefined, which some visits; it would skip the holes of new
  // Array(days). Index 0 stands for day 1.
  return Array.from({ length: days }).some((_, i) => (login?.getRecvRewardLog(i + 1) ?? 0) <= 0);
}
