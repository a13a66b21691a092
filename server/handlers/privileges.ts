// What players get for money beyond goods: the season's pass, privilege cards, funds, and a rank in the fighters' association.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { CDConstant, CDFundReward, CDGiftBag, CDPermitBasic, CDPermitQuest, CDVipCard } from '../../src/data/excel';
import { ExpendItem, Goods, type Player, TaskInfo, Vip } from '../../src/data/struct';
import {
  E_BuyItemType,
  E_ConstantParam,
  E_MsgCode,
  E_PassportType,
  E_ResBuyMethod,
  E_ResId,
  E_ShopId,
  E_SpecialGoodsId,
  E_TaskCategory,
  E_UpdateType,
  E_VipPrivilegeType,
  E_VipType,
} from '../../src/shared/enums';
import { CEPermitLevel, CEPermitQuest } from '../../src/shared/excel_extend/pass';
import { CEShopGoods } from '../../src/shared/excel_extend/shop';
import { CEVipLevel, CEVipPrivilege } from '../../src/shared/excel_extend/vip';
import { dueOfFund, dueOfSeasonPass } from '../../src/shared/server_data/passes';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDExpendItem } from '../../src/shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { claimLeft, each, eachDay, owe } from '../days';
import { grant, grantItems, spend } from '../goods';
import { Kept } from '../kept';
import { serve } from '../serve';
import { matchTasks, taskLists } from '../taskLists';
import { useExpendItem } from './counters';
import { paidSince, payments, restock, saleEffects, saleRules } from './shop';
import { claimTasks } from './tasks';

// ---- the pass ----

/** The tasks of a day and of a week begin anew with it; what was done is claimed before. */
function renewTasks(player: Player, now: number, since: number): void {
  const { taskMgr } = player;
  // The start of the running day and week, by kind of task. A kind without an entry gets 0 below
  // and is never over.
  const begins: Readonly<Record<number, number>> = {
    [E_UpdateType.Day]: TimerUtils.getDayZeroTime(now),
    [E_UpdateType.Week]: TimerUtils.getWeekZeroTime(now),
  };
  // A task is over if the player was last here before its period began: seen yesterday evening, a
  // daily task is over today, but a weekly one only if a week has begun in between.
  const isOver = (taskId: number): boolean => since < (begins[CDPermitQuest.getData(taskId)?.updateType ?? 0] ?? 0);
  const over = taskMgr.getPassportTaskKeys().filter((slot) => isOver(taskMgr.getPassportTask(slot)?.taskId ?? 0));
  const tasks = over.flatMap((slot) => taskMgr.getPassportTask(slot) ?? []);
  // The claim needs the old progress, which the next line replaces with fresh tasks. `over` and
  // `tasks` belong together by index, so each new task goes back into its own slot.
  claimTasks(player, E_TaskCategory.Passport, tasks);
  for (const [i, { taskId }] of tasks.entries()) taskMgr.putPassportTask(over[i], TaskInfo.create({ taskId }));
}

const questsIn = (season: number): number[] => CEPermitQuest.passportTask.get(season)?.getKeys() ?? [];
// The list is offered only while the season runs; after its end the pass tasks stop being matched.
taskLists.push(({ passportMgr: { id, finishTime }, taskMgr }) =>
  finishTime > ITimer.getServerTime() ? [[taskMgr.passportTask, questsIn(id), true]] : [],
);

/** A season follows the other. */
eachDay((player, now, since) => {
  const { passportMgr, taskMgr } = player;
  const isRunning = passportMgr.finishTime > now;
  // A season still running may have lost its row in the tables. It then goes on below to be
  // replaced like a finished one.
  if (isRunning && CDPermitBasic.getData(passportMgr.id)) {
    renewTasks(player, now, since);
    return;
  }
  // Only a season cut short hands its paid kind on; one that ran to its end starts the next as
  // free.
  const paid = isRunning ? passportMgr.type : E_PassportType.Free;
  // Tasks come first, then the levels, and both before the reset: they depend on the old season's
  // id, kind, experience and logs.
  claimTasks(player, E_TaskCategory.Passport, taskMgr.getPassportTaskValues());
  claimLeft(player, 'passport/RecvPassportReward', each('level', CEPermitLevel.levelAllConfig.get(passportMgr.id)?.getKeys() ?? []));
  // The successor named by the old row is taken. Without one, or if the old row is gone, the first
  // season in the table begins.
  const season = CDPermitBasic.getData(CDPermitBasic.getData(passportMgr.id)?.nextId) ?? CDPermitBasic.dataMap.getValues()[0];
  if (!season) return;
  // The old end is needed below to find passes paid after it, and `assign` is about to overwrite
  // it.
  const end = passportMgr.finishTime;
  // Counted from midnight, so a season of 30 days that begins at noon today ends at the midnight
  // 30 days after today's.
  const finishTime = TimerUtils.getDayZeroTime(now) + season.duration * E_Timer.Day;
  assign(passportMgr, { id: season.id, type: E_PassportType.Free, exp: 0, finishTime });
  passportMgr.clearRecvFreeRewardLogMap();
  passportMgr.clearRecvPayRewardLogMap();
  const shop = CEShopGoods.shopGoods.get(E_ShopId.PassportShop)?.getKeys() ?? [];
  restock(player, shop);
  // A pass bought between the old end and now belongs to this season. It can be applied only after
  // `assign`, since upgradePass does nothing while the finish time is past.
  for (const [goodsId, type] of PASSES) {
    restock(player, [goodsId], end);
    if (paidSince(player, goodsId, end)) upgradePass(player, type);
  }
  taskMgr.clearPassportTaskMap(true);
  matchTasks([taskMgr.passportTask, questsIn(season.id), true]);
  // In place of a season that a release has removed, this one is open to whoever has paid for that.
  if (paid <= E_PassportType.Free) return;
  const id = paid === E_PassportType.Advance ? E_SpecialGoodsId.PassPortAdvance : E_SpecialGoodsId.PassPortNormal;
  // The pass is entered as bought once, as if it had been paid for in this season. This follows
  // the restocking above, which would otherwise come after it.
  player.shopMgr.putGoods(id, Goods.create({ id, buyTime: now, buyGoodsCount: 1 }));
  upgradePass(player, paid);
});

serve('passport/RecvPassportReward', (player, { level }) => {
  const { passportMgr } = player;
  const row = CEPermitLevel.levelAllConfig.get(passportMgr.id)?.get(level);
  if (!row || level < 1) return E_MsgCode.ParamError;
  const { isReached, free, paid } = dueOfSeasonPass(player, row);
  if (!isReached) return E_MsgCode.ConditionNotMet;
  const now = ITimer.getServerTime();
  // Each track holds kinds, ids and counts as three lists of matching order. Free and paid rewards
  // that are both due are granted in one go.
  const tracks: [kinds: number[], ids: number[], counts: number[]][] = [];
  if (free) {
    passportMgr.putRecvFreeRewardLog(row.id, now);
    tracks.push([row.rewardType, row.rewardItem, row.rewardNum]);
  }
  if (paid) {
    // Each track has a log of its own, so whoever buys the pass later can still claim the paid
    // half of a level whose free half he has had.
    passportMgr.putRecvPayRewardLog(row.id, now);
    tracks.push([row.supperRewardType, row.supperReward, row.supperRewardNum]);
  }
  if (!tracks.length) return E_MsgCode.DataNotFound;
  // Joins the same part of each track. As the order of the tracks is the same for kinds, ids and
  // counts, entries stay aligned.
  const all = (part: 0 | 1 | 2): number[] => tracks.flatMap((track) => track[part]);
  return grant(player, all(0), all(1), all(2));
});

/**
 * Which kind of pass each article gives; used both when a sale takes effect and when a new season
 * looks for early purchases.
 */
const PASSES = [
  [E_SpecialGoodsId.PassPortNormal, E_PassportType.Normal],
  [E_SpecialGoodsId.PassPortAdvance, E_PassportType.Advance],
] as const;

/** The dearer pass holds the common one, and has levels to give. */
saleRules.push(({ passportMgr }, { id }) => {
  // A rule answers true or a code of refusal. With no level left to rise to, the dearer pass is
  // refused.
  if (id === E_SpecialGoodsId.PassPortAdvance && !CEPermitLevel.getNextConfig(passportMgr.id, passportMgr.exp)) return E_MsgCode.MaxLevel;
  // The common pass is sold only to a player on the free one; other goods pass this rule.
  return id !== E_SpecialGoodsId.PassPortNormal || passportMgr.type === E_PassportType.Free || E_MsgCode.AlreadyDone;
});

serve('passport/BuyPassportLevel', (player) => {
  const { passportMgr } = player;
  const next = CEPermitLevel.getNextConfig(passportMgr.id, passportMgr.exp);
  if (!next) return E_MsgCode.ConditionNotMet;
  const code = spend(player, [E_ResId.Diamond], [next.buyExpPrice]);
  // `spend` answers with a falsy code on success, and only then is the level given.
  if (!code) rise(player, 1);
  return code;
});

/** What was earned towards the next level is kept. */
function rise({ passportMgr }: Player, levels: number): void {
  const { id, exp } = passportMgr;
  const needed = CEPermitLevel.levelNeedExp.get(id);
  const level = CEPermitLevel.getConfig(id, exp)?.level ?? 0;
  const last = needed?.getValues().at(-1) ?? 0;
  // Adds the distance between two thresholds instead of jumping to the new one. With level 3 at
  // 300 and level 4 at 450, 340 becomes 490, and the 40 above the threshold remain. Beyond the top
  // the last threshold is used, and the result never falls.
  passportMgr.exp += Math.max((needed?.get(level + levels) ?? last) - (needed?.get(level) ?? 0), 0);
}

/** One that is paid after the end of a season is for the next one. */
function upgradePass(player: Player, type: E_PassportType): void {
  const { passportMgr } = player;
  // Nothing is lost by returning: the daily renewal looks for purchases made since the old end and
  // calls this again for the new season.
  if (passportMgr.finishTime <= ITimer.getServerTime()) return;
  // Taking the higher kind keeps a later, cheaper pass from lowering a better one.
  passportMgr.type = Math.max(passportMgr.type, type);
  if (type === E_PassportType.Advance) rise(player, CDPermitBasic.getData(passportMgr.id)?.addLevel ?? 0);
}

// ---- cards ----

const FREE_CARD_DAYS = 1;
/** Cards without a length last for ever. */
const FOR_EVER = 100 * 365;

/** Since when he has had each card. It may have been paid for while he was away. */
const starts = new Kept<Record<number, number>>('cards');

function extendCard(player: Player, card: E_VipType, days: number): void {
  const { vipMgr } = player;
  const now = ITimer.getServerTime();
  const record = vipMgr.getVip(card) ?? Vip.create({ vipType: card });
  // Only a card that is new or has run out gets a new start; extending a valid one keeps the old.
  // This must be tested before the end time moves.
  if (record.endTime <= now) starts.set(player, { ...starts.get(player), [card]: now });
  // Days are added to what is left: 3 days remaining and 7 bought make 10. A card that has run out
  // counts from now, not from its old end.
  record.endTime = Math.max(record.endTime, now) + days * E_Timer.Day;
  vipMgr.putVip(card, record);
}
function sellCard(player: Player, card: E_VipType, count: number): void {
  // A missing length and one of 0 both mean for ever, hence `||`.
  extendCard(player, card, (CDVipCard.getData(card)?.durations || FOR_EVER) * count);
}

const special = E_SpecialGoodsId;
/**
 * What each card article does on sale. The double month is simply two months of the same card, so
 * buying 3 of them adds six lengths.
 */
const EFFECTS: Partial<Record<number, (player: Player, count: number) => void>> = {
  [special.VipWeek]: (player, count) => sellCard(player, E_VipType.WeekVip, count),
  [special.VipMonth]: (player, count) => sellCard(player, E_VipType.MonthVip, count),
  [special.VipLifetime]: (player, count) => sellCard(player, E_VipType.LifetimeVip, count),
  [special.DoubleVipMonth]: (player, count) => sellCard(player, E_VipType.MonthVip, 2 * count),
};
// Each sale passes through here; goods that are neither a pass nor a card have no effect.
saleEffects.push((player, { id }, count) => {
  for (const [goodsId, type] of PASSES) if (goodsId === id) upgradePass(player, type);
  EFFECTS[id]?.(player, count);
});

serve('vip/RecvFreeVip', (player, { buyMethod }) => {
  if (buyMethod !== E_ResBuyMethod.Share && buyMethod !== E_ResBuyMethod.AD) return E_MsgCode.ParamError;
  // A free card can be had again only after the last one has run out, so free days cannot be piled
  // up.
  if (SDManagePrivilege.vipIsValid(player, E_VipType.FreeVip)) return E_MsgCode.ConditionNotMet;
  extendCard(player, E_VipType.FreeVip, FREE_CARD_DAYS);
  return E_MsgCode.Success;
});

/**
 * The log is emptied at each new day, so any time in it means that today's reward has been had.
 */
const isTaken = (card: Vip): boolean => card.getRecvRewardValues().some((time) => time > 0);

/**
 * Each privilege row holds the resource first and its daily amount second. Several missed days
 * come as one grant: 50 a day for 3 days make 150.
 */
function grantDaily(player: Player, { vipType }: Vip, days = 1): ReturnType<typeof grantItems> {
  const daily = CEVipPrivilege.privilegeType.get(vipType)?.get(E_VipPrivilegeType.DailyGetRes)?.getValues() ?? [];
  return grantItems(
    player,
    daily.map(({ param }) => param[0]),
    daily.map(({ param }) => param[1] * days),
  );
}

/** The day's reward of a card, or with 0 what all three cards give together. */
serve('vip/RecvVipReward', (player, { vipType }) => {
  const { vipMgr } = player;
  const isValid = (card: E_VipType): boolean => SDManagePrivilege.vipIsValid(player, card);
  if (!vipType) {
    const bag = CDGiftBag.getData(CommonConstant.VipFinalRewardId);
    // All three cards must be valid at the same moment; having owned each of them at some time is
    // not enough.
    if (![E_VipType.WeekVip, E_VipType.MonthVip, E_VipType.LifetimeVip].every(isValid)) return E_MsgCode.ConditionNotMet;
    if (!bag || vipMgr.recvFinalReward > 0) return E_MsgCode.DataNotFound;
    // Marked before the grant, and tested above, so the common reward is refused while this mark
    // stands.
    vipMgr.recvFinalReward = ITimer.getServerTime();
    return grant(player, bag.itemType, bag.rewardItem, bag.rewardNum);
  }
  const record = vipMgr.getVip(vipType);
  if (!record || !isValid(vipType)) return E_MsgCode.ConditionNotMet;
  if (isTaken(record)) return E_MsgCode.DataNotFound;
  // Any positive entry makes isTaken true until the day's renewal clears it.
  record.putRecvReward(1, ITimer.getServerTime());
  return grantDaily(player, record);
});

/** From the day on which he was last here up to yesterday. A card that never ends pays for one day only. */
function daysOf({ vipType, endTime }: Vip, since: number, now: number): number {
  const first = TimerUtils.getDayZeroTime(since);
  // The lifetime card is treated as if it ended one day after the first, which holds its arrears
  // to a single day however long the absence was.
  const last = vipType === E_VipType.LifetimeVip ? first + E_Timer.Day : endTime;
  // Today is left out, because its reward can still be claimed by hand.
  const end = Math.min(last, TimerUtils.getDayZeroTime(now));
  // A day begun counts whole. Last here on Monday, with a card ending Tuesday noon and today
  // Thursday, 1.5 days round up to 2. If he was here earlier today the result is 0.
  return Math.max(Math.ceil((end - first) / E_Timer.Day), 0);
}

/** Each day on which a card was valid and he has taken nothing. */
eachDay((player, now, since) => {
  for (const card of player.vipMgr.getVipValues()) {
    // Days before the card began do not count. One day is taken off if the log shows a reward,
    // since that belongs to the day he was last here: 3 days with one taken leave 2.
    const days = daysOf(card, Math.max(since, starts.get(player)?.[card.vipType] ?? 0), now) - Number(isTaken(card));
    // The number of days is fixed before the grant is put off, so emptying the log on the next
    // line does not change what is owed.
    if (days > 0) owe(() => void grantDaily(player, card, days));
    card.clearRecvRewardMap();
  }
});

// ---- the association ----

function addVipExp(player: Player, exp: number): void {
  const total = player.getRes(E_ResId.VipExp) + exp;
  player.putRes(E_ResId.VipExp, total);
  // The level is worked out anew from the whole total, so one large payment may skip several
  // levels at once.
  player.vipMgr.vipLevel = CEVipLevel.getLevelByExp(total)?.level ?? 0;
}
// Without the constant a payment brings no experience.
payments.push((player, yuan) => addVipExp(player, yuan * (CDConstant.getData(E_ConstantParam.MoneyChangeVipPoint)?.param ?? 0)));

serve('vip/RecvVipLevelDailyExp', (player) => {
  const { vipMgr, playerInfo } = player;
  if (TimerUtils.isSameDay(vipMgr.recvTodayExp)) return E_MsgCode.TimeNotReached;
  // The level is read before today's experience is added, so a rise caused by this claim affects
  // the next day's amount only.
  const level = CEVipLevel.getLevelByExp(player.getRes(E_ResId.VipExp))?.level ?? 0;
  vipMgr.recvTodayExp = ITimer.getServerTime();
  addVipExp(player, CEVipLevel.getContinuousLoginExp(level, playerInfo.consecutiveLoginDays));
  return E_MsgCode.Success;
});

/** Each level has a package, for whoever has reached it. */
saleRules.push((player, { id }) => (CEVipLevel.vipGoods.get(id)?.level ?? 0) <= player.vipMgr.vipLevel);
// Remembers the package of a level as received. Goods that belong to no level are passed over.
saleEffects.push((player, { id }) => {
  const level = CEVipLevel.vipGoods.get(id)?.level;
  if (level) player.vipMgr.putRecvVipPackage(level, ITimer.getServerTime());
});

// ---- funds and the golden touch ----

serve('task/RecvFundReward', (player, { rewardId }) => {
  const { taskMgr } = player;
  const row = CDFundReward.getData(rewardId);
  if (!row) return E_MsgCode.ParamError;
  const { isReached, free: isFree, paid: isPaid } = dueOfFund(player, row);
  if (!isReached) return E_MsgCode.ConditionNotMet;
  const now = ITimer.getServerTime();
  if (!isFree && !isPaid) return E_MsgCode.DataNotFound;
  // The two halves are logged separately, so a fund bought later still pays for steps whose free
  // half was claimed long ago.
  if (isFree) taskMgr.putFreeFundTaskRewardLog(rewardId, now);
  if (isPaid) taskMgr.putFundTaskRewardLog(rewardId, now);
  // Takes only the halves that are due, free before paid. Used alike for kinds, ids and amounts,
  // it keeps the three lists aligned.
  const both = (free: number[], paid: number[]): number[] => [...(isFree ? free : []), ...(isPaid ? paid : [])];
  return grant(
    player,
    both(row.freeRewardType, row.rewardType),
    both(row.freeRewardItem, row.rewardItem),
    both(row.freeRewardNum, row.rewardNum),
  );
});

const { GoldClick } = E_BuyItemType;
const GOLDEN = [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards];

/** Each resource has a counter of its own. */
eachDay((player, now) => {
  const items = player.expendItemMgr.getExpendItemMap(GoldClick);
  const nextUpdateTime = TimerUtils.getDayZeroTime(now) + E_Timer.Day;
  // Only missing counters are made, and existing ones keep their counts. A new one is set to be
  // renewed at the next midnight.
  for (const id of GOLDEN) if (!items?.getExpendItem(id)) items?.putExpendItem(id, ExpendItem.create({ nextUpdateTime }));
});

/** Every claim counts, however it was had: the second one alone comes for a video or for sharing. */
serve('activity/RecvGoldClickReward', (player, { buyMethod, resId }) => {
  const item = SDExpendItem.getExpendItem(player, GoldClick, resId);
  if (!item || !GOLDEN.includes(resId)) return E_MsgCode.ParamError;
  // The amount is fixed before the use is counted, so this claim cannot alter its own yield.
  const amount = Math.floor(SDActivity.getGoldClickResNum(player, resId));
  const code = useExpendItem(player, GoldClick, buyMethod, resId);
  // If the use is refused, neither the count below nor the goods follow.
  if (code) return code;
  if (buyMethod !== E_ResBuyMethod.OtherRes) item.buyCountByRes++;
  return grantItems(player, [resId], [amount]);
});
