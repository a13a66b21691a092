// Rewards for coming back, for paying, and for saving: sign-ins, recharges, the piggy bank, timed tasks, the first purchase.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import {
  CDConstant,
  CDDayAmountActivityReward,
  CDFistPayActivity,
  CDFistPayActivityBase,
  CDGiftBag,
  CDLimitTimeActQuest,
  CDPayAmountActivityReward,
  CDPayDayActivityReward,
  CDSignBase,
} from '../../src/data/excel';
import { LoginActivity, type Player } from '../../src/data/struct';
import { E_LoginActivityType, E_MsgCode, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { CELimitTimeActQuest, CELoginActivityReward, CESignProcessReward, CESignReward } from '../../src/shared/excel_extend/activity';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, each, eachDay } from '../days';
import { openTasks } from '../deeds';
import { grant, grantItems, grantPrize, spend, spendings } from '../goods';
import { runSeasons } from '../seasons';
import { serve } from '../serve';
import { matchTasks, taskLists } from '../taskLists';
import { payments, saleRules } from './shop';
import { counting, finish } from './tasks';

const { PayAmount, LimitTimeTask } = E_ServerActivityType;

// ---- coming back ----

/** Periods follow each other from the player's first day on, each as long as its card. */
eachDay((player, now) => {
  const { signActivity } = player.activityMgr;
  // A period is one sign-in card, and its length is the number of day rows in the reward table, 0
  // when a card has none.
  const periods = CDSignBase.dataMap.getKeys().map((id) => ({ id, days: CESignReward.signRewardMap.get(id)?.size() ?? 0 }));
  // The remainder wraps the player's days around all cards, so the first card follows the last.
  // With cards of 7 and 30 days, day count 40 gives 40 % 37 = 3.
  let day = SDPlayer.getCreateDays(player) % periods.reduce((sum, { days }) => sum + days, 0);
  // The search also changes `day`: each card passed over takes its length off, and what is left is
  // the index in the card found, from 0. With 7 and 30 days, 10 becomes 3 in the second card,
  // stored below as day 4.
  const period = periods.find(({ days }) => {
    if (day < days) return true;
    day -= days;
    return false;
  });
  const start = TimerUtils.getDayZeroTime(now) - day * E_Timer.Day;
  // No sign-in since this card began means that the log still belongs to an earlier round. This
  // relies on the log holding login times: a sign-in just after midnight that still counts for the
  // old card must not look like one of the new.
  if (!signActivity.signLog.getValues().some((time) => time >= start)) {
    const chests = CESignProcessReward.signProcessRewardMap.get(signActivity.period)?.getKeys() ?? [];
    // Claims go through the handler below, which reads the period and the log, so this has to come
    // before the log is cleared and the new period is set. The 0 stands for the prize of the full
    // card.
    claimLeft(player, 'activity/RecvDailySignInProcessReward', each('days', [0, ...chests]));
    signActivity.clearSignLogMap();
    signActivity.clearProcessRewardLogMap();
    signActivity.supplementSign = 0;
  }
  assign(signActivity, { period: period?.id ?? 1, day: day + 1 });
});

/** So long after midnight the client may not have heard yet that the day has changed. */
const LATE_MS = 5 * E_Timer.Second;

/** Of the days that were missed one can be made up for free. */
serve('activity/DailySignIn', (player, { day }) => {
  const { signActivity } = player.activityMgr;
  const row = CESignReward.signRewardMap.get(signActivity.period)?.get(day);
  // Refuses days that the card does not have and days still to come.
  if (!row || day > signActivity.day) return E_MsgCode.ParamError;
  if (signActivity.getSignLog(day) > 0) return E_MsgCode.DataNotFound;
  const now = ITimer.getServerTime();
  // At three seconds past midnight with day 5 begun, a sign-in for day 4 is taken as punctual: it
  // costs nothing and does not use up the free one.
  const isJustOver = day === signActivity.day - 1 && now - TimerUtils.getDayZeroTime(now) < LATE_MS;
  if (day < signActivity.day && !isJustOver) {
    // The counter is 0 until a missed day of this card has been made up, so the first is free and
    // later ones cost the row's diamonds. A refused payment returns before anything is logged or
    // counted.
    const code = signActivity.supplementSign ? spend(player, [E_ResId.Diamond], [row.remedyExpend]) : E_MsgCode.Success;
    if (code) return code;
    signActivity.supplementSign++;
  }
  // Before the client has asked for the new day, this is still the old one, maybe the last of its card.
  signActivity.putSignLog(day, player.playerInfo.loginTime);
  return grant(player, [row.rewardType], [row.rewardItem], [row.rewardNum]);
});

// `days` names a chest by the sign-ins it needs; 0 asks for the prize of the whole card.
serve('activity/RecvDailySignInProcessReward', (player, { days }) => {
  const { signActivity } = player.activityMgr;
  const { period } = signActivity;
  const box = CESignProcessReward.signProcessRewardMap.get(period)?.get(days);
  const grand = days ? null : CDSignBase.getData(period);
  // A chest for 7 needs seven logged days, not necessarily in a row. For 0 the whole length of the
  // card is needed, and an unknown card gives Infinity, which nobody reaches.
  const needed = days || (CESignReward.signRewardMap.get(period)?.size() ?? Infinity);
  if ((!box && !grand) || signActivity.getProcessRewardLog(days) > 0) return E_MsgCode.DataNotFound;
  if (signActivity.signLog.getValues().filter((time) => time > 0).length < needed) return E_MsgCode.ConditionNotMet;
  signActivity.putProcessRewardLog(days, ITimer.getServerTime());
  if (grand) return grantPrize(player, grand);
  return grantItems(player, box?.addReward ?? [], box?.addRewardNum ?? []);
});

eachDay(({ activityMgr }) => {
  const type = E_LoginActivityType.SevenDay;
  if (!activityMgr.getLoginActivity(type)) activityMgr.putLoginActivity(type, LoginActivity.create({ type }));
  const login = activityMgr.getLoginActivity(type);
  // Goes up by one with each daily run and is not reset here, so days need not follow each other
  // to open the next reward.
  if (login) login.loginDays++;
});

serve('activity/RecvLoginReward', (player, { type, day }) => {
  const login = player.activityMgr.getLoginActivity(type);
  const row = CELoginActivityReward.rewardMap.get(type)?.get(day);
  if (!login || !row || login.getRecvRewardLog(day) > 0) return E_MsgCode.DataNotFound;
  if (day > login.loginDays) return E_MsgCode.TimeNotReached;
  login.putRecvRewardLog(day, ITimer.getServerTime());
  return grantPrize(player, row);
});

// ---- timed tasks ----

const questsIn = (season: number): number[] =>
  (CELimitTimeActQuest.taskCategoryMap.get(season)?.getValues() ?? []).flatMap((page) => page.getKeys());

runSeasons(
  LimitTimeTask,
  7,
  () => CELimitTimeActQuest.taskCategoryMap.getKeys(),
  (player, { id }) => {
    const { activityMgr } = player;
    // The rewards of finished tasks are claimed while the old tasks are still there; after the
    // clearing below the handler would find none of them.
    claimLeft(player, 'activity/RecvLimitTimeTaskReward', each('taskId', activityMgr.limitTimeTaskActivity.getTaskKeys()));
    activityMgr.limitTimeTaskActivity.id = id;
    activityMgr.limitTimeTaskActivity.clearTaskMap(true);
    matchTasks([activityMgr.limitTimeTaskActivity.task, questsIn(id)]);
  },
);
taskLists.push((player) => {
  const { id, task } = player.activityMgr.limitTimeTaskActivity;
  // Outside a running season no list is offered for matching, though the tasks themselves stay
  // with the player.
  return SDActivity.isValid(player, LimitTimeTask) ? [[task, questsIn(id)]] : [];
});
openTasks.push(({ activityMgr }) => counting(activityMgr.limitTimeTaskActivity.getTaskValues(), (id) => CDLimitTimeActQuest.getData(id)));

serve('activity/RecvLimitTimeTaskReward', (player, { taskId }) => {
  const quest = CDLimitTimeActQuest.getData(taskId);
  const task = player.activityMgr.limitTimeTaskActivity.getTask(taskId);
  // A code other than Success is falsy-checked below as a refusal, so the prize is granted only
  // when `finish` has accepted the task.
  const code = finish(task, SDTask.getLimitTimeTaskProcess(player, taskId), quest?.target);
  return code || !quest ? code : grantPrize(player, quest);
});

// ---- saving ----

const { Coin, Book, EnergyShards } = E_ResId;
/** In the order of the capacities. */
const SAVED = [Coin, Book, EnergyShards];

eachDay((player) => {
  const { piggyBank } = player.activityMgr;
  const season = SDActivity.getPiggyBankSeason(player);
  // Seasons are weeks counted from midnight of the day the player was created: season 0 ends 7
  // days after it, season 2 ends 21 days after it.
  const finishTime = TimerUtils.getDayZeroTime(player.playerInfo.createTime) + (season + 1) * E_Timer.Week;
  // The end time identifies the season. While it is unchanged the bank keeps its content; a new
  // one starts empty, and whatever was not taken is dropped.
  if (piggyBank.finishTime === finishTime) return;
  assign(piggyBank, { finishTime, isRecv: false });
  piggyBank.clearResMapMap();
});

spendings.push((player, resId, count) => {
  const { piggyBank } = player.activityMgr;
  // Each season has its own row of capacities, 4802 for season 2. A resource that is not saved has
  // index -1, which yields undefined and ends the call below.
  const capacity = CDConstant.getData(4800 + SDActivity.getPiggyBankSeason(player))?.paramArr[SAVED.indexOf(resId)];
  if (!capacity || piggyBank.isRecv) return;
  // `count` leaves out what a reset had given back, see `pay`. Rounding down happens at each
  // spending: at a rate of 0.1, spending 25 adds 2 and spending 9 adds nothing.
  const saved = piggyBank.getResMap(resId) + Math.floor(count * CommonConstant.saveInPiggyBankRate);
  piggyBank.putResMap(resId, Math.min(saved, capacity));
});

serve('activity/RecvPiggyBankReward', (player) => {
  const { piggyBank } = player.activityMgr;
  const left = piggyBank.finishTime - ITimer.getServerTime();
  if (piggyBank.isRecv) return E_MsgCode.DataNotFound;
  // The bank opens only for the last 24 hours before its end, and closes at the end itself.
  if (left > E_Timer.Day || left <= 0) return E_MsgCode.TimeNotReached;
  // Keys and values are copied into arrays before the map is cleared, so that the grant still has
  // them.
  const saved = [[...piggyBank.resMap.getKeys()], [...piggyBank.resMap.getValues()]] as const;
  // Also stops further saving until the next season, as the spending listener checks it.
  piggyBank.isRecv = true;
  piggyBank.clearResMapMap();
  return grantItems(player, ...saved);
});

// ---- paying ----

const RECHARGE_DAYS = 7;
runSeasons(
  PayAmount,
  RECHARGE_DAYS,
  () => [1],
  (player, { id, endTime }) => {
    const { payAmountActivity, payDayActivity } = player.activityMgr;
    // Both claims compare with the sums and logs of the season that ends, so they have to come
    // before these are reset.
    claimLeft(player, 'activity/RecvPayAmountReward', each('rewardId', CDPayAmountActivityReward.dataMap.getKeys()));
    claimLeft(player, 'activity/RecvPayDayReward', each('rewardId', CDPayDayActivityReward.dataMap.getKeys()));
    assign(payAmountActivity, { id, payAmount: 0, endTime });
    assign(payDayActivity, { id, payDay: 0, endTime });
    payAmountActivity.clearRewardLogMap();
    payDayActivity.clearRewardLogMap();
  },
);
eachDay((player, now) => {
  const { dailyPayAmountActivity } = player.activityMgr;
  // One of them is for everybody who comes.
  const bought = CDDayAmountActivityReward.dataMap.getValues().flatMap(({ id, payNum }) => (payNum ? id : []));
  // Yesterday's paid rewards are claimed before the sum goes back to 0. The row without a price is
  // left out and lapses if the player did not take it himself.
  claimLeft(player, 'activity/RecvPayDayAmountReward', each('rewardId', bought));
  assign(dailyPayAmountActivity, { id: 1, payAmount: 0, endTime: TimerUtils.getDayZeroTime(now) + E_Timer.Day });
  dailyPayAmountActivity.clearRewardLogMap();
});
payments.push(({ activityMgr: { payAmountActivity, payDayActivity, dailyPayAmountActivity } }, yuan) => {
  // A sum of 0 marks the first payment of the day, so this has to be checked before the amount is
  // added. Payments of 6 and 30 on one day raise `payDay` by 1 and both sums by 36.
  if (!dailyPayAmountActivity.payAmount) payDayActivity.payDay++;
  payAmountActivity.payAmount += yuan;
  dailyPayAmountActivity.payAmount += yuan;
});

/**
 * What the three tables of payment rewards have in common. `payNum` is the threshold: a sum for
 * two of them, a number of days for the other.
 */
interface PayReward {
  readonly payNum: number;
  readonly rewardType: number[];
  readonly rewardItem: number[];
  readonly rewardNum: number[];
}
interface PayLog {
  getRewardLog(id: number): number;
  putRewardLog(id: number, time: number): unknown;
}
/**
 * Shared by the three handlers below: `reached` is the progress to hold against the row's
 * threshold. The claim is logged before the grant, and a second one is refused.
 */
function payReward(player: Player, row: PayReward | null, id: number, log: PayLog, reached: number): E_MsgCode | ReturnType<typeof grant> {
  if (!row || log.getRewardLog(id) > 0) return E_MsgCode.DataNotFound;
  if (reached < row.payNum) return E_MsgCode.ConditionNotMet;
  log.putRewardLog(id, ITimer.getServerTime());
  return grantPrize(player, row);
}
serve('activity/RecvPayAmountReward', (player, { rewardId }) => {
  const log = player.activityMgr.payAmountActivity;
  return payReward(player, CDPayAmountActivityReward.getData(rewardId), rewardId, log, log.payAmount);
});
serve('activity/RecvPayDayReward', (player, { rewardId }) => {
  const log = player.activityMgr.payDayActivity;
  return payReward(player, CDPayDayActivityReward.getData(rewardId), rewardId, log, log.payDay);
});
serve('activity/RecvPayDayAmountReward', (player, { rewardId }) => {
  const log = player.activityMgr.dailyPayAmountActivity;
  return payReward(player, CDDayAmountActivityReward.getData(rewardId), rewardId, log, log.payAmount);
});

/** The bundle goes with the first gift; a customer has to be earned by payments, and in time. */
saleRules.push((player, { id }) => {
  const offer = CDFistPayActivityBase.dataMap.getValues().find(({ goodsId, fastGoodsId }) => id === goodsId || id === fastGoodsId);
  // Goods that belong to no section of the first purchase are no concern of this rule.
  if (!offer) return true;
  const { section, fastGoodsId, needPrice } = offer;
  if (SDActivity.getFirstPayOpenTime(player, section) <= 0) return false;
  // The bundle is sold only while nothing in its section is active. The customer needs a high
  // enough total of payments and a deadline not yet passed.
  return id === fastGoodsId
    ? !SDActivity.isActiveOfFirstPayInSection(player, section)
    : player.shopMgr.totalPay >= needPrice && !SDActivity.isCheapStoreOutTime(player, section);
});

/** Nobody pays for a gift that came with the bundle. */
saleRules.push((player, { id }) => {
  const gift = CDFistPayActivity.dataMap.getValues().find(({ goodsId }) => goodsId === id);
  // True lets the sale go on; for a gift that is already active the answer is the code that tells
  // why not.
  return !gift || !SDActivity.isActiveOfFirstPayActivity(player, gift.id) || E_MsgCode.AlreadyDone;
});

/** A gift of the first purchase brings a pack on each of its days. */
serve('activity/RecvFirstPayReward', (player, { giftId, day }) => {
  const { firstPayActivity } = player.activityMgr;
  // Days count from 1, so day 1 is the pack at index 0.
  const bagId = CDFistPayActivity.getData(giftId)?.giftIdArr[day - 1];
  const bag = CDGiftBag.getData(bagId);
  // The log goes by pack and not by day, so a pack with the same id is handed out once.
  if (!bag || firstPayActivity.getRecvLog(bag.id) > 0) return E_MsgCode.DataNotFound;
  if (day > SDActivity.getFirstPayActivityPastDay(player, giftId)) return E_MsgCode.TimeNotReached;
  firstPayActivity.putRecvLog(bag.id, ITimer.getServerTime());
  return grant(player, bag.itemType, bag.rewardItem, bag.rewardNum);
});

serve('activity/RecvFirstPaySectionReward', (player, { section }) => {
  const { firstPayActivity } = player.activityMgr;
  const row = CDFistPayActivityBase.getData(section);
  if (!row || firstPayActivity.getPayTotalRewardRecvLog(section) > 0) return E_MsgCode.DataNotFound;
  // The total is only compared and not used up, so one sum of payments can open several sections.
  if (player.shopMgr.totalPay < row.needPrice) return E_MsgCode.ConditionNotMet;
  firstPayActivity.putPayTotalRewardRecvLog(section, ITimer.getServerTime());
  return grant(player, [row.rewardType], [row.rewardItem], [row.rewardNum]);
});
