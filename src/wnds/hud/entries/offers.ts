// Entries to what lasts only a while: each counts down to its end.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { type CDLimitRankBasic, CDMansionSkin } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { ActivityMgr, E_ActivityMgr, FirstPayActivity, type LimitRankActivity, ShopMgr } from '../../../data/struct';
import { type SceneNode, TextLabel } from '../../../engine';
import { E_FirstPaySection, E_GameFeature, E_PushGoodsOperateType, E_RedPointType, E_ServerActivityType } from '../../../shared/enums';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { chooseSprint } from '../../activity/sprint/sprints';
import { everySecond, preciseTime } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { follow, onChange } from '../../kit/follow';
import { isSaleTime } from '../../kit/Poster';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { offerSources } from '../../utils/offerSources';
import { pages } from '../../utils/pages';
import { type Entry, quiet, tweenMansionBtnLight } from '../entry';
import { captionOf, showFlyButton } from '../flyIn';

const F = E_GameFeature;
const R = E_RedPointType;

/** Hours may be more than a day; without them whole days are left out. */
const allHours = (ms: number): string => TimerUtils.getTimeDesc(ms, 5);
const inDay = (ms: number): string => TimerUtils.getTimeDesc(ms, 1);

const LimitGiftPermanent: Entry = { node: 'btn_limit_gift_b', isSale: true, open: () => pages.limitGift.open(), more: showGifts };

const MansionUIBtn_Charge: Entry = {
  node: 'first_charge',
  feature: F.FirstRechargePopup,
  isSale: true,
  open: () => pages.firstCharge.open(),
  arrival: quiet,
  badge: [[R.FirstChargeRewardCanReceive]],
  more: showFirstCharge,
};

const MansionUIBtn_PiggyBankBtn: Entry = {
  node: 'btn_piggy_bank',
  feature: F.PiggyBank,
  isSale: true,
  open: () => pages.piggyBank.open(),
  arrival: quiet,
  more: showPiggyBank,
  badge: [[R.PiggyBankCanReceiveReward], [R.PiggyBankDayOnce]],
  badgeOn: 'icon',
};

const MansionUIBtn_ChallengeTop: Entry = {
  node: 'challenge_top',
  feature: F.ChallengeTop,
  isSale: true,
  open: () => pages.challengeTop.open(chooseSprint()),
  isBadgeGated: true,
  badge: [[R.ChallengeTopFreeGift], [R.ChallengeTopLastHalfHour]],
  more: showSprint,
  // Without a sprint there is nothing to present, so the button does not fly in.
  arrival(button) {
    if (chooseSprint()) showFlyButton(button, captionOf(F.ChallengeTop, '冲榜'), undefined, NodeUtils.need(button, 'btn_cb_2'));
  },
};

const MansionUIBtn_MansionSkinBtn: Entry = {
  node: 'btn_mansion_skin',
  // The entry has no `open`, because the node is only a template: each copy gets its own tap in
  // `showSkins`.
  more: (template) =>
    showSkins(template, {
      skins: () => offerSources.getMansionSkins(),
      activity: E_ServerActivityType.MansionSkin,
      picture: (id) => `images/uis/business/mansion_skin/${id}/main_btn`,
      nameOf: (id) => CDMansionSkin.getData(id)?.name,
      open: (id) => pages.mansionSkinSale.open(id),
      offer: (id) => offerSources.offerMansionSkin(id),
    }),
};

const MansionUIBtn_PlayerSkinBtn: Entry = {
  node: 'btn_player_skin',
  more: (template) =>
    showSkins(template, {
      // An empty list keeps `showSkins` from making copies in the auditing version. Without
      // `nameOf` and `offer` the copies get no name and the sale never opens by itself.
      skins: () => (GameParamUtils.isAuditingVersion ? [] : offerSources.getPlayerSkins()),
      activity: E_ServerActivityType.PlayerSkin,
      picture: GameIconUtils.getPlayerSkinPackUrl,
      open: (id) => pages.playerSkinSale.open(id),
    }),
};

export const offerEntries: readonly Entry[] = [
  LimitGiftPermanent,
  MansionUIBtn_Charge,
  MansionUIBtn_PiggyBankBtn,
  MansionUIBtn_ChallengeTop,
  MansionUIBtn_MansionSkinBtn,
  MansionUIBtn_PlayerSkinBtn,
];

// ---- gifts for the moment ----

const { HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter } = E_PushGoodsOperateType;

function showGifts(button: SceneNode): void {
  if (GameParamUtils.isAuditingVersion) return;
  const ends: number[] = [];
  const find = (): void => {
    ButtonActiveUtils.getCustomerShopState(ends, 0);
    // Place 0 is left to the shop state, hence `i + 1`: the four kinds fill places 1 to 4. A kind
    // without a gift gets 0.
    for (const [i, kind] of [HeroStartUp, WeaponStartUp, PlayerLevelUp, PassChapter].entries())
      ends[i + 1] = SDActivity.getLimitGiftCanShow(MyServer.sdPlayer, kind)[0]?.minFinishTime ?? 0;
  };
  // The nearest end that exists: of 0, 500 and 300 it is 300. With none left, `Math.min` without
  // arguments gives Infinity.
  const first = (): number => Math.min(...ends.filter((end) => end > 0));
  const show = (): void => {
    const now = ITimer.getServerTime();
    // A new search is made only when the nearest end has passed. Infinity never passes, so then
    // only a shop event starts one.
    if (first() <= now) find();
    const end = first();
    fill(button, { '': Number.isFinite(end), count_down: inDay(end - now) });
  };
  onChange(button, find, ShopMgr.TOTAL_EVENT_ID);
  // `ends` must be filled before `show` relies on it: an empty list gives Infinity, and `show`
  // alone would never start a search.
  find();
  everySecond(button, show);
}

// ---- the first purchase ----

function showFirstCharge(button: SceneNode): void {
  const { SecondSection } = E_FirstPaySection;
  const label = NodeUtils.need(button, 'count_down');
  const text = NodeUtils.need(button, 'count_down', TextLabel);
  const isRunning = (): boolean => !SDActivity.isFirstChargeExtraRewardAllReceived(MyServer.sdPlayer) && isUnlocked(F.FirstRechargePopup);
  // The offer begins with the first look at it.
  let end = -1;
  const count = (): void => {
    // Below 0 the end is not known yet. It is asked for only while the offer runs; until then the
    // loop goes on, so a later unlock is noticed.
    if (end < 0 && isRunning()) end = GameParamUtils.getFirstChargeCountDown();
    const left = end - ITimer.getServerTime();
    // With an end of 10000 and a server time of 4000, 6000 are left and shown. At 10000 nothing is
    // left, the label goes and the loop is cleared, as the end is known.
    label.active = left > 0 && isRunning();
    if (label.active) text.text = preciseTime(left);
    else if (end >= 0) ITimer.clear(label, count);
  };
  // The loop is registered before `count` is called directly, so that this first call can already
  // clear it.
  ITimer.frameLoop(1, label, count);
  count();
  const show = (): void => {
    const { sdPlayer } = MyServer;
    const isAdvanced =
      SDActivity.getFirstPayOpenTime(sdPlayer, SecondSection) > 0 && !SDActivity.isFirstChargeAllReceiveInSection(sdPlayer, SecondSection);
    fill(button, { btn_advance: isAdvanced, btn_shouchong: !isAdvanced });
    // The two looks are switched in either case, but in the auditing version `active` is left as
    // it is.
    if (!GameParamUtils.isAuditingVersion) button.active = ButtonActiveUtils.firstChargeState();
  };
  follow(button, show, ShopMgr, FirstPayActivity.TOTAL_EVENT_ID);
}

// ---- savings ----

function showPiggyBank(button: SceneNode): void {
  if (GameParamUtils.isAuditingVersion) return;
  const label = NodeUtils.need(button, 'left_time');
  everySecond(label, () => {
    const { sdPlayer } = MyServer;
    const { finishTime, isRecv } = sdPlayer.activityMgr.piggyBank;
    button.active = isUnlocked(F.PiggyBank) && SDPlayer.getCreateDays(sdPlayer) < CommonConstant.piggyBankTotalDays;
    const toEnd = finishTime - ITimer.getServerTime();
    // The last day before the end is for claiming. With 30 hours to the end the label counts 6
    // hours to the claim; with 20 it counts those 20 to the clearing, and only while the reward
    // has not been received. A `finishTime` of 0 hides the label.
    const toClaim = toEnd - E_Timer.Day;
    fill(label, { '': [finishTime > 0 && (toClaim > 0 || !isRecv), toClaim > 0 ? `${allHours(toClaim)}可领` : `${allHours(toEnd)}清零`] });
  });
}

// ---- ranking sprints ----

const runningOf = (sprint: CDLimitRankBasic | null): LimitRankActivity | null =>
  sprint && MyServer.sdPlayer.activityMgr.getLimitRankActivity(sprint.serverRankType);

function showSprint(button: SceneNode): void {
  if (GameParamUtils.isAuditingVersion) return;
  GameItemUtils.showBtnLightOut(NodeUtils.need(button, 'btn_cb_2'));
  let sprint = chooseSprint();
  const show = (): void => {
    const now = ITimer.getServerTime();
    // The choice is kept between ticks and made again once its end has passed. A sprint without an
    // activity counts as ended, since its end is taken as 0.
    if ((runningOf(sprint)?.endTime ?? 0) <= now) sprint = chooseSprint();
    const running = runningOf(sprint);
    const end = running?.endTime ?? 0;
    // `showTime` decides and not the end: with an end at 100 and a `showTime` of 200, a sprint
    // that is still chosen at 150 stays on view as ended.
    const isShown = isUnlocked(F.ChallengeTop) && !!sprint && (running?.showTime ?? 0) > now;
    fill(button, {
      '': isShown,
      top_word: sprint?.rankName,
      timeout_word: end > now ? allHours(end - now) : '已结束',
      rank_word: `排名：${(sprint && offerSources.getSprintRank(sprint)) || '-'}`,
    });
  };
  onChange(button, () => void (sprint = chooseSprint()), [ActivityMgr, E_ActivityMgr.LIMIT_RANK_ACTIVITY]);
  everySecond(button, show);
}

// ---- looks on sale ----

interface SkinSale {
  /**
   * Asked again every second. The first id is the one that may open by itself.
   */
  readonly skins: () => readonly number[];
  readonly activity: E_ServerActivityType;
  readonly picture: (skinId: number) => string;
  /** Tells apart what is on sale at the same time. */
  readonly nameOf?: (skinId: number) => string | undefined;
  readonly open: (skinId: number) => void;
  readonly offer?: (skinId: number) => void;
}

/** The sale may open by itself once the player has come home so often. */
const VISITS = 3;

/** One copy of the template for each. */
function showSkins(template: SceneNode, { skins, activity, picture, nameOf, open, offer }: SkinSale): void {
  const { parent: column, zIndex } = template;
  const buttons = new Map<number, SceneNode>();
  template.active = false;
  let visits = 0;
  // A column already in sight counts as home, so the first look is not taken for a return.
  let isHome = !!column?.activeInHierarchy;
  everySecond(template, () => {
    const ids = skins();
    for (const [id, button] of buttons)
      if (!ids.includes(id)) {
        button.destroy();
        buttons.delete(id);
      }
    for (const id of ids) {
      // A copy is made once and kept; its picture and name are not filled again, only its time.
      if (buttons.has(id)) continue;
      const button = NodeUtils.instantiate(template);
      buttons.set(id, button);
      column?.addChild(button, zIndex + 0.5);
      button.x = 0;
      tweenMansionBtnLight(button);
      fill(button, { '': [true, () => open(id)], btn_skin_pack: picture(id), ...(nameOf && { text: nameOf(id) }) });
    }
    // Without an activity the end counts as 0 and the difference falls below zero, which the next
    // line holds at 0.
    const left = (MyServer.sdPlayer.activityMgr.getActivityInfo(activity)?.endTime ?? 0) - ITimer.getServerTime();
    for (const button of buttons.values()) fill(button, { timeout_word: allHours(Math.max(left, 0)) });
    const isSeen = !!column?.activeInHierarchy;
    // Without skins the count goes back to 0, while minus infinity stays, being smaller. A count
    // that low also ends the tick below, before `ids[0]` could be read from an empty list.
    if (!ids.length) visits = Math.min(visits, 0);
    else if (isSeen && !isHome) visits++;
    isHome = isSeen;
    // Visits grow only when the column turns from hidden to seen. After the third the count is
    // kept, and the sale opens at the first tick that is sale time.
    if (!offer || visits < VISITS || !isSaleTime()) return;
    offer(ids[0]);
    // Adding 1 to minus infinity changes nothing, so the sale opens by itself at most once for
    // this template.
    visits = Number.NEGATIVE_INFINITY;
  });
}
