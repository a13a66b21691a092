// The activities of the hub: when each is offered, where it leads, and what its badge tells.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { CDPlayerSkin } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { BingoActivity, DailyPayAmountActivity, E_ShopMgr, ShopMgr } from '../../data/struct';
import { E_CardPoolType, E_GameFeature, E_RedPointType, E_ResId, E_ServerActivityType } from '../../shared/enums';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { WndDrawPartyMain } from '../draw_card/WndDrawPartyMain';
import { WndLuckyTurntable } from '../draw_card/WndLuckyTurntable';
import type { Source } from '../kit/follow';
import { MansionSkinUtils } from '../mansion_skin/MansionSkinUtils';
import { PlayerSkinUtils } from '../player/skin/PlayerSkinUtils';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { pages } from '../utils/pages';
import type { RedPointCondition } from '../utils/red_point/rules';
import { WndGameBingo } from './bingo/WndGameBingo';
import { WndPermanentGift } from './gifts/WndPermanentGift';
import { WndLotteryMain } from './lottery/WndLotteryMain';
import { WndLotteryResult } from './lottery/WndLotteryResult';
import { WndAccumulatedRecharge } from './recharge/WndAccumulatedRecharge';
import { WndRelicGoodsMain } from './relic/WndRelicGoodsMain';
import { WndTimeTreasureMain } from './treasure/WndTimeTreasureMain';
import { WndLimitTask } from './WndLimitTask';

const S = E_ServerActivityType;
const R = E_RedPointType;
const { FeastHero, FeastWeapon, LuckyWheel } = E_CardPoolType;

/**
 * What the hub has to know about one button. The changing parts are functions, so an entry can be
 * kept while the state of the player moves on.
 */
export interface HubEntry {
  readonly node: string;
  /** Has to be there, and tells the time that is left unless `endTime` does. */
  readonly activity?: E_ServerActivityType;
  /**
   * For an entry whose time doesn't come from a single activity, such as btn_recharge.
   */
  readonly endTime?: () => number;
  readonly isShown: () => boolean;
  /** What may change that while the hub is open. */
  readonly on?: readonly Source[];
  /** `isOver`: the season had ended when the entry appeared. Whoever looks on while it ends can still get in. */
  readonly open: (isOver: boolean) => unknown;
  /**
   * A list of conditions for the red point, each a rule followed by its arguments.
   */
  readonly badge: readonly RedPointCondition[];
  readonly feature?: E_GameFeature;
  /** The player's place is shown, too. */
  readonly pool?: typeof FeastHero | typeof FeastWeapon;
}

/**
 * Reads the player at each call. Through it canDraw() switches from its count to Infinity as soon
 * as the activity is no longer valid, and no number of coupons reaches that.
 */
const isRunning = (activity: E_ServerActivityType): boolean => SDActivity.isValid(MyServer.sdPlayer, activity);

/** Coupons come before the activity, and outlast it: nobody can draw while the results are shown. */
export const canDraw = (activity: E_ServerActivityType, resId: E_ResId, count: number, feature?: E_GameFeature): RedPointCondition => [
  R.reachedRes,
  { resId, needNum: () => (isRunning(activity) ? count : Infinity) },
  feature,
];

/**
 * Hero and weapon party differ in node, activity, pool and coupon alone. Their badge for draws
 * needs 10 coupons, whereas the treasure and the turntable are content with 1.
 */
const party = (node: string, activity: E_ServerActivityType, pool: typeof FeastHero | typeof FeastWeapon, coupon: E_ResId): HubEntry => ({
  node,
  activity,
  pool,
  isShown: () => ButtonActiveUtils.drawPartyState(pool),
  // The pool tells the shared window which of the two parties to show.
  open: () => WndDrawPartyMain.open(pool),
  badge: [[R.DrawPartyActiveTask, pool], [R.DrawPartyActivityTask, pool], canDraw(activity, coupon, 10)],
});

/**
 * Leads to one of three places: the lottery itself while the season runs, a tip while it is being
 * settled, and the results after that.
 */
function openLottery(isOver: boolean): unknown {
  if (!isOver) return WndLotteryMain.open();
  const season = MyServer.sdPlayer.activityMgr.getActivityInfo(S.LuckyFish);
  // Settling lasts from settlementTime until isSettlement is set. If the season is over but that
  // time has not come, or there is no season at all, the results are asked for instead.
  const isSettling = !!season && ITimer.getServerTime() >= season.settlementTime && !season.isSettlement;
  return isSettling ? SuspendTip.add('结算中，稍等几分钟再来看结果吧。') : WndLotteryResult.reqToOpen();
}

/**
 * A function, so each call builds a new list; calling it twice gives equal but not identical
 * entries.
 */
export const hubEntries = (): HubEntry[] => [
  party('btn_hero_party', S.FeastHeroCardPool, FeastHero, E_ResId.FeastHeroCoupon),
  party('btn_weapon_party', S.FeastWeaponCardPool, FeastWeapon, E_ResId.FeastWeaponCoupon),
  {
    node: 'btn_lucky',
    activity: S.LuckyFish,
    isShown: () => ButtonActiveUtils.lotteryState(),
    open: openLottery,
    badge: [[R.LotteryOpenReward], [R.LotteryLuckyMan], [R.LotteryGetNewPoem], [R.LotteryOpenShow]],
  },
  {
    node: 'btn_recharge',
    isShown: () => ButtonActiveUtils.rechargeState(),
    on: [DailyPayAmountActivity],
    feature: E_GameFeature.AccumulatedRecharge,
    // This entry names no activity, as three of them share it, so it has to work out its end by
    // itself.
    endTime: () => {
      const { payAmountActivity, payDayActivity, dailyPayAmountActivity } = MyServer.sdPlayer.activityMgr;
      // The running season decides alone, even if one of the other two ends later. Otherwise the
      // later of both counts: with ends at 500 and 800 the entry lasts until 800.
      if (isRunning(S.PayAmount)) return payAmountActivity.endTime;
      // Between two seasons today's payments count alone.
      return Math.max(payDayActivity.endTime, dailyPayAmountActivity.endTime);
    },
    // The lock is checked on the tap, so a player who sees the button too early gets a tip instead
    // of the window.
    open: () => (isUnlocked(E_GameFeature.AccumulatedRecharge) ? WndAccumulatedRecharge.open() : SuspendTip.add('暂未解锁')),
    badge: [[R.AccumulatedRecharge_Amount], [R.AccumulatedRecharge_Day], [R.AccumulatedRecharge_DayEach]],
  },
  {
    node: 'btn_relic_goods',
    activity: S.Relic,
    isShown: () => ButtonActiveUtils.RelicGoodsState(),
    open: () => WndRelicGoodsMain.open(),
    feature: E_GameFeature.RelicGoods,
    badge: [[R.RelicGoodsDailyClick], [R.RelicGoodsTaskReward], [R.RelicGoodsPassportReward], [R.RelicGoodsFreeGift]],
  },
  {
    node: 'btn_time_treasure',
    activity: S.HeroEquipDraw,
    isShown: () => ButtonActiveUtils.TimeTreasureState(),
    open: () => WndTimeTreasureMain.open(),
    badge: [
      [R.TimeTreasureAchieveReward],
      [R.TimeTreasureDailyRed],
      [R.TimeTreasureTaskReward],
      canDraw(S.HeroEquipDraw, E_ResId.HeroEquipCoupon, 1),
    ],
  },
  {
    node: 'btn_permanent_gift',
    // Neither activity nor endTime is given, so this entry has no time to count down; it follows
    // the goods of the shop instead.
    isShown: () => ButtonActiveUtils.permanentGiftState(),
    on: [[ShopMgr, E_ShopMgr.GOODS]],
    open: () => WndPermanentGift.open(),
    badge: [[R.PermanentLimitGiftFree]],
  },
  {
    node: 'btn_limit_task',
    activity: S.LimitTimeTask,
    isShown: () => isRunning(S.LimitTimeTask),
    open: () => WndLimitTask.open(),
    badge: [[R.LimitTimeTaskReceive]],
  },
  {
    node: 'btn_game_bingo',
    activity: S.Bingo,
    on: [BingoActivity.TOTAL_EVENT_ID],
    // Needs both the unlocked feature and a valid season; either of them alone keeps the button
    // away.
    isShown: () => isUnlocked(E_GameFeature.GameBingo) && isRunning(S.Bingo),
    open: () => WndGameBingo.open(),
    badge: [[R.GameBingoReward], [R.GameBingoTask]],
  },
  {
    node: 'btn_turntable',
    activity: S.LuckyWheel,
    isShown: () => isRunning(S.LuckyWheel),
    open: () => WndLuckyTurntable.open(),
    badge: [canDraw(S.LuckyWheel, E_ResId.LuckyWheelCoupon, 1), [R.DrawPointStoreCanExchange, LuckyWheel]],
  },
];

/** Looks on sale have an entry each, copied from their template. */
export const skinEntries = [
  {
    node: 'btn_mansion_skin',
    activity: S.MansionSkin,
    // Wrapped in a function, so the list is read when the hub asks for it and not when this module
    // is loaded.
    ids: () => MansionSkinUtils.MANSION_SKIN_ACTIVITY_LIST,
    open: (id: number) => pages.mansionSkinSale.open(id),
    look: (id: number) => ({ banner: GameIconUtils.getMansionBannerIconUrl(id) }),
    // A mansion has a banner but no figure; null keeps the shape the same as for the player's
    // looks.
    figure: () => null,
  },
  {
    node: 'btn_player_skin',
    activity: S.PlayerSkin,
    ids: () => PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST,
    open: (id: number) => pages.playerSkinSale.open(id),
    // An id without a row falls back to {}, and the defaults then give colour 1 and empty texts,
    // so the entry can still be drawn.
    look(id: number) {
      const { color = 1, name = '', text = '' } = CDPlayerSkin.getData(id) ?? {};
      // The name is set upright, one character to a line: "ABC" becomes A, B and C below each
      // other. Spreading the string keeps characters made of two code units whole, which split('')
      // would tear apart.
      return { quality: GameIconUtils.getPlayerSkinQualityDescUrl(color), skin_name: [...name].join('\n'), tip_word: text };
    },
    // Gives the address of the skeleton only; loading it is left to whoever draws the entry.
    figure: (id: number) => GameIconUtils.getPlayerSkeletonUrl(id),
  },
] as const;
