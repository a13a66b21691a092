// Badges of quests, passes, sign-ins, and of everything that money buys or that comes for free.
import type { HashMap } from '../../../api/struct/HashMap';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import {
  CDBusinessBookQuest,
  CDDayQuest,
  CDEveryDayGoods,
  CDFistPayActivity,
  CDFistPayActivityBase,
  CDMainQuest,
  CDNewHappyReward,
  CDOnlineReward,
  CDPermitQuest,
  CDSevenDayQuest,
  CDSevenDayReward,
  CDShopGoods,
  CDVipLevel,
} from '../../../data/excel';
import type { Player, TaskInfo } from '../../../data/struct';
import {
  E_ActivityId,
  E_BuyItemType,
  E_FirstPaySection,
  E_FreeGoodsId,
  E_FundType,
  E_LoginActivityType,
  E_MsgCode,
  E_PassportType,
  E_ResBuyMethod,
  E_ResId,
  E_ServerActivityType,
  E_ShopId,
  E_ShopSubType,
  E_TaskCategory,
  E_TaskType,
  E_VipType,
  E_RedPointType as K,
} from '../../../shared/enums';
import {
  CEDayAmountActivityReward,
  CELoginActivityReward,
  CEPayAmountActivityReward,
  CEPayDayActivityReward,
  CESignProcessReward,
  CESignReward,
} from '../../../shared/excel_extend/activity';
import { CEPermitLevel } from '../../../shared/excel_extend/pass';
import { CEFistPayActivity, CEFundBasic, CEFundReward, CEShopGoods } from '../../../shared/excel_extend/shop';
import { CEAchievementQuest } from '../../../shared/excel_extend/task';
import { CEVipLevel } from '../../../shared/excel_extend/vip';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { SDFeature } from '../../../shared/server_data/SDFeature';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDShop } from '../../../shared/server_data/SDShop';
import { SDTask } from '../../../shared/server_data/SDTask';
import { ButtonActiveUtils, FUND_FEATURES } from '../ButtonActiveUtils';
import { FeatureUnLockUtils } from '../FeatureUnLockUtils';
import { GameParamUtils } from '../GameParamUtils';
import { seenMarks } from '../seenMarks';
import { addRedPointRules, loggedCount, oneOrAny } from './rules';

/** Nobody is asked to share, or to watch advertisements, where that cannot be done. */
export function canDo(questType: number): boolean {
  if (questType === E_TaskType.ShareCount) return GameParamUtils.isSupportShare();
  // Any type other than sharing and advertisements passes without a question to the platform.
  return questType !== E_TaskType.AdCount || GameParamUtils.isSupportAd();
}

type FreeWay = E_ResBuyMethod.Share | E_ResBuyMethod.AD;
/**
 * The ways that ClickGoldCanShare tries in turn; one that works is enough.
 */
const FREE_WAYS: readonly FreeWay[] = [E_ResBuyMethod.Share, E_ResBuyMethod.AD];

/** Whether an action can still be had for sharing, or for an advertisement. */
export function canPay(player: Player, item: E_BuyItemType, way: FreeWay, subId = 0): boolean {
  // Support comes before the cost check, so an action that the player could pay for still gives
  // false where the platform offers no such way.
  const isSupported = way === E_ResBuyMethod.Share ? GameParamUtils.isSupportShare() : GameParamUtils.isSupportAd();
  return isSupported && SDExpendItem.check(player, item, way, subId).code === E_MsgCode.Success;
}

// ---- quests ----

/** Some task is done and not rewarded. */
const anyDone = (tasks: readonly TaskInfo[], progress: (id: number) => number, target: (id: number) => number | undefined): boolean =>
  tasks.some(({ taskId, recvTime }) => recvTime <= 0 && progress(taskId) >= (target(taskId) ?? Infinity));

/**
 * One test for each category that has a badge. A category without an entry here makes
 * taskCanReceiveReward log an error and answer false, so a new category needs its test in this
 * table.
 */
const QUESTS: Partial<Record<E_TaskCategory, (player: Player) => boolean>> = {
  [E_TaskCategory.Achievement]: (player) =>
    CEAchievementQuest.achievementQuestMap.getValues().some((ladder) => {
      // A ladder offers one quest at a time: getAchievementId picks its id from the ladder's keys,
      // and the other steps are not looked at. Progress is asked for by achievementId, which is
      // the ladder's and not the single step's.
      const quest = ladder.get(SDTask.getAchievementId(player, ladder.getKeys()));
      return !!quest && canDo(quest.questType) && SDTask.getAchievementTaskProcess(player, quest.achievementId) >= quest.target;
    }),
  /** The quest to do them all counts the others. */
  [E_TaskCategory.Daily](player) {
    const tasks = player.taskMgr.getDailyTaskValues();
    const target = (id: number): number | undefined => {
      const quest = CDDayQuest.getData(id);
      // That quest is itself in the list, hence the minus one: with 6 tasks it needs 5. A quest
      // missing from the table gives undefined, which anyDone turns into Infinity, so it never
      // counts as done.
      return quest?.questType === E_TaskType.AllDailyTask ? tasks.length - 1 : quest?.target;
    };
    return anyDone(tasks, (id) => SDTask.getDailyTaskProcess(player, id), target);
  },
  // Unlike achievements and daily quests, these need neither canDo nor a special target; the row's
  // own target is the measure.
  [E_TaskCategory.Main]: (player) =>
    anyDone(
      player.taskMgr.getMainTaskValues(),
      (id) => SDTask.getMainTaskProcess(player, id),
      (id) => CDMainQuest.getData(id)?.target,
    ),
  [E_TaskCategory.Passport]: (player) =>
    anyDone(
      player.taskMgr.getPassportTaskValues(),
      (id) => SDTask.getPassportTaskProcess(player, id),
      (id) => CDPermitQuest.getData(id)?.target,
    ),
  [E_TaskCategory.BusinessBook](player) {
    // Only the tasks of the current level count. The level goes into both the list and the
    // progress, so the two have to use the same one; a level without tasks gives an empty list and
    // no badge.
    const { businessBookLevel } = player.taskMgr;
    return anyDone(
      player.taskMgr.getBusinessBookTask(businessBookLevel)?.getTaskValues() ?? [],
      (id) => SDTask.getBusinessBookTaskProcess(player, businessBookLevel, id),
      (id) => CDBusinessBookQuest.getData(id)?.target,
    );
  },
};

/**
 * Both weekly rules reach the activity through here, so they go dark together when the weekly
 * state is off. Callers must expect null.
 */
const carnival = ({ activityMgr }: Player) =>
  ButtonActiveUtils.weeklyTaskState() ? activityMgr.getActivity(E_ActivityId.SevenDay_NZ) : null;

// ---- goods ----

const isFreeThere = (player: Player, goods: CDShopGoods | null): boolean =>
  !!goods && !goods.buyPrice[0] && SDShop.getGoodsStock(player, goods.id) > 0;
/**
 * A time of exactly 0 still counts as open; only a negative one closes it.
 */
const isNewHappyOpen = (player: Player): boolean => ButtonActiveUtils.weeklyTaskState() && SDActivity.getNewServerBuyTime(player) >= 0;

/** Gift k of a first charge comes on day k; the day of the purchase is 1. */
function canTakeFirstCharge(player: Player, giftId: number): boolean {
  // A gift that is not active is turned away before its days are counted, whatever its bags hold.
  if (!SDActivity.isActiveOfFirstPayActivity(player, giftId)) return false;
  const days = SDActivity.getFirstPayActivityPastDay(player, giftId);
  const bags = CDFistPayActivity.getData(giftId)?.giftIdArr ?? [];
  // On day 2 the first two bags are looked at, so one that was missed on day 1 still lights the
  // badge. Past the last bag, slice simply stops at the end. The number of days must not be
  // negative, since slice would then count from the end of the list.
  return bags.slice(0, days).some((bag) => player.activityMgr.firstPayActivity.getRecvLog(bag) <= 0);
}

/**
 * A rank that is not in the table, or a fund whose feature is locked, is never due.
 */
function isFundDue(player: Player, type: E_FundType, rank: number): boolean {
  const tier = CEFundBasic.basicMap.get(type)?.get(rank);
  if (!tier || !FeatureUnLockUtils.isFeatureUnlock(player, FUND_FEATURES[type])) return false;
  const { taskMgr } = player;
  const isBought = SDActivity.isActiveOfFund(player, tier.id);
  // Each reward has a free half and a bought half with separate logs. With the target reached and
  // the free half taken, the badge is off for a player who has not bought the fund; when he buys
  // it, the same reward lights again until the bought half is taken.
  return (CEFundReward.fundRewardMap.get(tier.id) ?? []).some(
    ({ id, target }) =>
      SDTask.getFundTaskProcess(player, id) >= target &&
      (taskMgr.getFreeFundTaskRewardLog(id) <= 0 || (isBought && taskMgr.getFundTaskRewardLog(id) <= 0)),
  );
}

/** A row whose amount is reached and that was not taken. Only a day has a present for those who pay nothing. */
const anyPaid = (
  rows: readonly { readonly id: number; readonly payNum: number }[] | undefined | null,
  paid: number,
  { rewardLog }: { readonly rewardLog: HashMap<number, number> },
  least = 1,
): boolean => !!rows?.some(({ id, payNum }) => payNum >= least && payNum <= paid && (rewardLog.get(id) ?? 0) <= 0);

addRedPointRules({
  [K.taskCanReceiveReward](player, { taskType }) {
    // A category without a test is reported and then counts as not done, so that a wrong parameter
    // does not throw while badges are being evaluated.
    const isDone = QUESTS[taskType];
    if (!isDone) console.error('没有此任务！！！');
    return !!isDone?.(player);
  },
  [K.DailyLoginTip]: () => !seenMarks.dailyTask.isResting,
  [K.WeeklyTaskCanReceiveReward]: oneOrAny(
    (player) => carnival(player)?.getTaskMapKeys() ?? [],
    (player, day) =>
      anyDone(
        carnival(player)?.getTaskMap(day)?.getTaskValues() ?? [],
        (id) => SDTask.getSevenDayTaskProcess(player, E_ActivityId.SevenDay_NZ, day, id),
        (id) => CDSevenDayQuest.getData(id)?.target,
      ),
  ),
  [K.WeeklyPointCanReceiveReward](player) {
    const activity = carnival(player);
    const rows = CDSevenDayReward.dataMap.getValues();
    // Points equal to needExp are enough. Rewards are logged by level, not by points, and without
    // the activity no row is looked at.
    return !!activity && rows.some(({ level, needExp }) => needExp <= activity.taskExp && activity.getTaskExpRewardLog(level) <= 0);
  },
  [K.NewHappyCanReceiveFreeReward]: (player) => isNewHappyOpen(player) && SDShop.getGoodsStock(player, E_FreeGoodsId.NewHappyFree) > 0,
  // Holding the needed amount of the row's item is what counts, and an amount equal to needNum
  // will do. Each row is done once its log is above 0.
  [K.NewHappyCanReceiveReward]: (player) =>
    isNewHappyOpen(player) &&
    CDNewHappyReward.dataMap
      .getValues()
      .some(({ id, needItem, needNum }) => player.activityMgr.getNewHappyRewardLog(id) <= 0 && player.getRes(needItem) >= needNum),

  [K.PassportCanReceiveReward]({ passportMgr }) {
    // Experience that matches no level gives 0, so rows from level 1 on stay closed.
    const reached = CEPermitLevel.getConfig(passportMgr.id, passportMgr.exp)?.level ?? 0;
    // The free half of a level is open to everybody, the paid half only when the type is not Free.
    // At level 5 with a paid pass, a level 5 row whose free half was taken keeps the badge lit
    // until the paid half is taken too.
    const isOpen = ({ id, level }: { id: number; level: number }): boolean =>
      level <= reached &&
      (passportMgr.getRecvFreeRewardLog(id) <= 0 || (passportMgr.type !== E_PassportType.Free && passportMgr.getRecvPayRewardLog(id) <= 0));
    return CEPermitLevel.getShowValues(passportMgr.id).some(isOpen);
  },
  [K.DailySignCanReceiveReward]({ activityMgr: { signActivity } }) {
    const { period, day, signLog } = signActivity;
    // Counts entries above 0 rather than keys, because removed keys stay in the log with 0 and
    // would bring the boxes too early.
    const signed = loggedCount(signLog);
    const days = CESignReward.signRewardMap.get(period)?.size() ?? 0;
    const boxes = CESignProcessReward.signProcessRewardMap.get(period)?.getKeys() ?? [];
    const isOpen = (box: number): boolean => signActivity.getProcessRewardLog(box) <= 0;
    // Three things light it: the current day is not signed, the whole period is signed and box 0
    // is open, or a box on the way is reached. With 7 days signed, box 7 counts and box 14 does
    // not. Box 0 in the log stands for the whole period, so it is measured against the number of
    // days and not against its own number.
    return signActivity.getSignLog(day) <= 0 || (signed >= days && isOpen(0)) || boxes.some((box) => box <= signed && isOpen(box));
  },
  [K.SevenDayLoginCanReceiveReward]({ activityMgr }) {
    const login = activityMgr.getLoginActivity(E_LoginActivityType.SevenDay);
    const days = CELoginActivityReward.rewardMap.get(E_LoginActivityType.SevenDay)?.getKeys() ?? [];
    // The check for null is kept in this constant, and TypeScript carries it over to the next line
    // as long as both `login` and `isOpen` stay const.
    const isOpen = !!login && ButtonActiveUtils.sevenDayLoginState();
    // Earlier days remain open: after 3 login days, an untaken reward of day 1 still lights the
    // badge.
    return isOpen && days.some((day) => day <= login.loginDays && login.getRecvRewardLog(day) <= 0);
  },

  [K.FirstChargeCanReceiveExtra]: oneOrAny(
    () => CDFistPayActivityBase.dataMap.getKeys(),
    (player, section) => {
      // An unknown section costs Infinity, so it can never be reached.
      const needed = CDFistPayActivityBase.getData(section)?.needPrice ?? Infinity;
      // The second section needs an opening time as well; for the others the total that was paid
      // decides alone.
      const isOpen = section !== E_FirstPaySection.SecondSection || SDActivity.getFirstPayOpenTime(player, section) > 0;
      return isOpen && player.shopMgr.totalPay >= needed && player.activityMgr.firstPayActivity.getPayTotalRewardRecvLog(section) <= 0;
    },
  ),
  // Asks about each gift of one section, and a section without gifts gives false. The rule below
  // applies the same test to a single gift or to the whole table.
  [K.FirstChargeSectionRewardCanReceive]: (player, section) =>
    !!CEFistPayActivity.firstPayActivity
      .get(section)
      ?.getKeys()
      .some((giftId) => canTakeFirstCharge(player, giftId)),
  [K.FirstChargeRewardCanReceive]: oneOrAny(() => CDFistPayActivity.dataMap.getKeys(), canTakeFirstCharge),

  [K.VipLevelReward](player) {
    // Packages of all levels up to the reached one count, so with level 3 an untaken package of
    // level 1 is enough. Level 0, which also stands for no match, has no package here.
    const reached = CEVipLevel.getLevelByExp(player.getRes(E_ResId.VipExp))?.level ?? 0;
    return CDVipLevel.dataMap.getKeys().some((level) => level > 0 && level <= reached && player.vipMgr.getRecvVipPackage(level) <= 0);
  },
  // Despite its name, recvTodayExp is used as a time: the badge returns when that time is no
  // longer in the current day.
  [K.VipDailyGift]: ({ vipMgr }) => !TimerUtils.isSameDay(vipMgr.recvTodayExp),
  [K.PrivilegeCanReceiveDailyCard]: oneOrAny(
    () => [E_VipType.WeekVip, E_VipType.MonthVip, E_VipType.LifetimeVip, E_VipType.FreeVip],
    (player, card) => {
      // A card without a log, or with nothing but zeros in it, was not taken from yet. A single
      // entry above 0 turns this card's badge off.
      const taken = player.vipMgr.getVip(card)?.recvReward;
      return SDManagePrivilege.vipIsValid(player, card) && (!taken || loggedCount(taken) === 0);
    },
  ),
  // Needs the free card to be invalid, while the rule above needs it valid, so for that card only
  // one of the two can be lit.
  [K.FreeVipCanShare]: (player) => !SDManagePrivilege.vipIsValid(player, E_VipType.FreeVip) && GameParamUtils.isSupportShare(),
  /** The book fund has no badge. */
  [K.FundCanReceiveReward](player, fund) {
    if (fund) return isFundDue(player, fund.index, fund.rank);
    const funds = [E_FundType.BreakStone, E_FundType.PowerRes, E_FundType.Exercise, E_FundType.Diamond];
    // Only one rank of each type is asked about, the one that getFundRewardRank gives. To test
    // another rank, the caller has to name it.
    return funds.some((type) => isFundDue(player, type, SDActivity.getFundRewardRank(player, type)));
  },

  [K.PermanentLimitGiftFree](player) {
    const { GiftLimitShop } = E_ShopId;
    const { PermanentLimitGift } = E_ShopSubType;
    // When the list is sold out, the answer is given before the list is built.
    if (CEShopGoods.isLimitGiftAllSoldOut(player, GiftLimitShop, PermanentLimitGift)) return false;
    return CEShopGoods.getLimitGiftShop(player, GiftLimitShop, PermanentLimitGift, true).some((goods) => isFreeThere(player, goods));
  },
  /** A list that holds nothing but the free gift is not worth a badge. */
  [K.CanReceiveFreeGift]: (player, goodsId) =>
    SDShop.getGoodsStock(player, goodsId) > 0 && CEShopGoods.getGiftShopList(player, E_ShopId.GiftShop).some(({ id }) => id !== goodsId),
  [K.WelfareCanReceiveFreeDailyGoodsGift](player) {
    // The activity's id selects the row of the day. If either the activity or its row is missing,
    // there is no free gift.
    const today = CDEveryDayGoods.getData(player.activityMgr.getActivityInfo(E_ServerActivityType.EveryDayGoods)?.id);
    return !!today?.goodsId.some((id) => isFreeThere(player, CDShopGoods.getData(id)));
  },
  [K.WelfareCanReceiveFreeLimitGift](player, goodsId) {
    // Here 0 is treated like null and leads on to the whole shop.
    if (goodsId) return isFreeThere(player, CDShopGoods.getData(goodsId));
    const goods = CEShopGoods.shopGoods.get(E_ShopId.GiftLimitShop)?.getValues() ?? [];
    // Permanent gifts are left out because PermanentLimitGiftFree has a badge for them; otherwise
    // one gift would light both.
    return goods.some((one) => one.shopSon !== E_ShopSubType.PermanentLimitGift && isFreeThere(player, one));
  },
  // A cost of 0 means that a free turn is left. When the check gives no cost, it is taken as 1, so
  // that a missing answer does not look free.
  [K.ClickGoldHasFreeTimes]: (player) =>
    [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards].some(
      (resId) => (SDExpendItem.check(player, E_BuyItemType.GoldClick, E_ResBuyMethod.OtherRes, resId).resNum ?? 1) <= 0,
    ),
  /** Behind the first coins, which are free, the second ones can be had without diamonds. */
  [K.ClickGoldCanShare](player) {
    // The count has to be exactly 1: at 0 the free coins are still to come, and at 2 the second
    // ones are gone. A missing entry gives undefined and also fails.
    const isSecond = SDExpendItem.getExpendItem(player, E_BuyItemType.GoldClick, E_ResId.Coin)?.buyCountByRes === 1;
    return isSecond && FREE_WAYS.some((way) => canPay(player, E_BuyItemType.GoldClick, way, E_ResId.Coin));
  },

  [K.AccumulatedRecharge_Amount](player) {
    const { payAmountActivity } = player.activityMgr;
    const rows = CEPayAmountActivityReward.rewardMap.get(payAmountActivity.id);
    // Rows belong to the id of the running activity, and the activity must be valid, since amounts
    // and logs alone would not show that it has ended.
    return SDActivity.isValid(player, E_ServerActivityType.PayAmount) && anyPaid(rows, payAmountActivity.payAmount, payAmountActivity);
  },
  [K.AccumulatedRecharge_DayEach]({ activityMgr: { dailyPayAmountActivity: today } }) {
    // The 0 lets in rows that need no payment: one with payNum 0 is reached at an amount of 0 and
    // stays lit until it is logged. The other two rules keep the default of 1, which skips such
    // rows.
    return anyPaid(CEDayAmountActivityReward.rewardMap.get(today.id)?.getValues(), today.payAmount, today, 0);
  },
  // payNum is a number of days here, not an amount: with payDay 3, rows for 1 to 3 are reached.
  [K.AccumulatedRecharge_Day]: ({ activityMgr: { payDayActivity } }) =>
    anyPaid(CEPayDayActivityReward.rewardMap.get(payDayActivity.id), payDayActivity.payDay, payDayActivity),
  // Lights from one day before finishTime until the bank is received. The test for above 0 is
  // needed because an unset time of 0 would otherwise look long past.
  [K.PiggyBankCanReceiveReward]: ({ activityMgr: { piggyBank } }) =>
    piggyBank.finishTime > 0 && !piggyBank.isRecv && ITimer.getServerTime() >= piggyBank.finishTime - E_Timer.Day,
  // A visit turns it off for the day, whether or not there is anything to receive.
  [K.PiggyBankDayOnce]: () => !seenMarks.piggyBank.isVisitedToday,
  [K.OnlineRewardCanReceive](player) {
    const minutes = SDPlayer.getTodayOnlineTime(player);
    const rows = CDOnlineReward.dataMap.getValues();
    // onlineTime and the player's time must be in the same unit. With rows at 10 and 30, a time of
    // 30 reaches both, and either one left untaken lights the badge.
    return rows.some(({ id, onlineTime }) => onlineTime <= minutes && player.activityMgr.getRecvOnlineRewardLog(id) <= 0);
  },

  // Only the feature that the preview shows at the moment is asked about, and without one the
  // badge is off. Either of the two tests for an open feature is enough.
  [K.FunctionPreviewCanReceive](player) {
    const next = FeatureUnLockUtils.getShowFunctionPreview(player);
    if (!next) return false;
    return SDFeature.isOpen(player, next.id) || FeatureUnLockUtils.isFeatureUnlock(player, next.id);
  },
  // Lit as long as the mark holds no text; whatever is written there turns it off.
  [K.StrategyShow]: () => !seenMarks.strategy.text,
});
