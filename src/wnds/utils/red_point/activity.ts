// Badges of activities and draws.
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBingoConnect, CDDrawBasic, CDEquipPoint, CDRelicBasic, CDShopGoods, CDWeaponTask } from '../../../data/excel';
import type { LimitRankActivity, Player, TaskInfo } from '../../../data/struct';
import { E_ActivityId, E_CardPoolType, E_ServerActivityType, E_RedPointType as K } from '../../../shared/enums';
import {
  CEBingoProgress,
  CEBingoQuest,
  CELimitRankBasic,
  CELimitRankGift,
  CELimitRankTarget,
  CELimitTimeActQuest,
  CERelicPassportReward,
  CERelicQuest,
} from '../../../shared/excel_extend/activity';
import { CEDrawTask } from '../../../shared/excel_extend/draw';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDShop } from '../../../shared/server_data/SDShop';
import { SDTask } from '../../../shared/server_data/SDTask';
import { ButtonActiveUtils } from '../ButtonActiveUtils';
import { RedPointUtils } from '../RedPointUtils';
import { seenMarks } from '../seenMarks';
import { addRedPointRules, loggedCount, oneOrAny } from './rules';
import { canDo } from './task';

/**
 * Measured against endTime minus server time in isSprintEnding, so it must stay in the unit of
 * those two.
 */
const HALF_HOUR = 30 * E_Timer.Minute;
const { FeastHero, FeastWeapon, HeroEquip } = E_CardPoolType;

/**
 * Open means that the reward has not been taken: recvTime is 0 or less. A null task counts as open
 * too, so a caller that needs the task to exist must test that itself.
 */
const isOpen = (task: TaskInfo | null): boolean => (task?.recvTime ?? 0) <= 0;
/**
 * Gives 0 when the player has no such activity, which lets callers use the result as a table key
 * without a null check.
 */
const idOf = ({ activityMgr }: Player, type: E_ServerActivityType): number => activityMgr.getActivityInfo(type)?.id ?? 0;
/**
 * A first price of 0, or none at all, counts as free, but there must be stock left as well.
 */
const isFreeThere = (player: Player, goodsId: number): boolean =>
  !CDShopGoods.getData(goodsId)?.buyPrice[0] && SDShop.getGoodsStock(player, goodsId) > 0;

// ---- bingo ----

/** Activities and rounds without rewards of their own have those of the last one. */
function canTakeBingo(player: Player): boolean {
  // Without a finished line nothing can be due, so both kinds of reward are skipped. Otherwise the
  // rewards of single lines are asked first, then those for the number of lines.
  const lines = SDActivity.getBingoLineCount(player);
  if (!lines || !SDActivity.isValid(player, E_ServerActivityType.Bingo)) return false;
  const { bingoActivity } = player.activityMgr;
  const isLineOpen = (line: number): boolean =>
    bingoActivity.getLineRewardLog(line) <= 0 && SDActivity.isCanRecvBingoLineReward(player, line);
  if (CDBingoConnect.dataMap.getKeys().some(isLineOpen)) return true;
  const { rewardMap } = CEBingoProgress;
  // The fallback takes the last value, so it depends on the order in which the table gives its
  // values. The same holds for the rounds below.
  const rounds = rewardMap.get(idOf(player, E_ServerActivityType.Bingo)) ?? rewardMap.getValues().at(-1);
  const rewards = (rounds?.get(bingoActivity.roundIndex) ?? rounds?.getValues().at(-1))?.getValues() ?? [];
  // With 3 lines, rewards at progress 1, 2 and 3 are within reach and one at 4 is not; a single
  // one that has not been taken is enough.
  return rewards.some(({ id, progress }) => progress <= lines && bingoActivity.getProgressRewardLog(id) <= 0);
}

/** The last quest of a page has no badge. */
const canTakeBingoTask = oneOrAny(
  () => CEBingoQuest.catalogueTaskMap.getKeys(),
  (player, page) => {
    const quests = CEBingoQuest.catalogueTaskMap.get(page)?.getValues() ?? [];
    // Since the last quest is cut off, a page with only one quest gives no badge.
    return quests.slice(0, -1).some(({ questId, questType, target }) => {
      const task = player.activityMgr.bingoActivity.getTask(questId);
      // The task must be tested by itself here, because isOpen would let a null one through.
      return !!task && canDo(questType) && isOpen(task) && SDTask.getBingoTaskProcess(player, questId) >= target;
    });
  },
);

// ---- draws ----

const drawTask =
  (view: typeof CEDrawTask.activeTask) =>
  (player: Player, pool: E_CardPoolType): boolean => {
    // Quests belong to the pool's current cardPoolId, not to the pool type. Without draw info the
    // list is empty and the answer false.
    const info = player.luckDrawMgr.getLuckDrawInfo(pool);
    const quests = (info && view.get(info.cardPoolId)?.getValues()) ?? [];
    return quests.some(
      ({ questId, questType, target }) =>
        canDo(questType) && !!info && isOpen(info.getTask(questId)) && SDTask.getLuckDrawTaskProcess(player, questId) >= target,
    );
  };
/**
 * Both checks share their logic and differ only in the table that they read, so a change in
 * drawTask reaches the badges of the party and of the time treasure alike.
 */
const isActiveTaskDone = drawTask(CEDrawTask.activeTask);
const isActivityTaskDone = drawTask(CEDrawTask.activityTask);

function canExchange(player: Player, pool: E_CardPoolType | null): boolean {
  // The two party pools have a seen mark of their own, so resting the badge of one store leaves
  // the other's alone.
  const isParty = pool === FeastHero || pool === FeastWeapon;
  const info = pool && player.luckDrawMgr.getLuckDrawInfo(pool);
  if (!info || (isParty ? seenMarks.drawPartyStore : seenMarks.drawPointStore).isResting) return false;
  const goods = CEShopGoods.shopGoods.get(CDDrawBasic.getData(info.cardPoolId)?.pointShopId)?.getValues() ?? [];
  // Only the first currency and the first price are compared. At a price of 50, a player with 50
  // can exchange and one with 49 can't.
  return goods.some(
    ({ id, buyPrice, currencyType }) => SDShop.getGoodsStock(player, id) > 0 && player.getRes(currencyType[0]) >= buyPrice[0],
  );
}

// ---- lottery ----

/** The numbers that were drawn are of no use any more once somebody has looked at the result. */
function hasWonLottery({ activityMgr }: Player): boolean {
  const { seq = 0 } = activityMgr.getActivityInfo(E_ServerActivityType.LuckyFish) ?? {};
  if (!ButtonActiveUtils.lotteryState() || !seenMarks.luckyNumbers.text) return false;
  // Asking for this badge can change state: once the poems mark holds the current seq, the stored
  // numbers are overwritten. Calling it is therefore not a pure read.
  if (seenMarks.lotteryPoems.value === seq) {
    seenMarks.luckyNumbers.text = '';
    return false;
  }
  const drawn = readNumbers(seenMarks.luckyNumbers.text);
  const { luckyNum } = activityMgr.luckyFishActivity;
  // A number wins only if the player holds it with a count above 0 and it is among the drawn ones.
  return luckyNum.getKeys().some((number) => (luckyNum.get(number) ?? 0) > 0 && drawn.includes(number));
}

function readNumbers(text: string): number[] {
  // The text comes from a stored mark and may not parse. Bad JSON, or JSON that isn't an array,
  // gives no numbers, so the badge stays off instead of an error stopping the caller.
  try {
    const numbers: unknown = JSON.parse(text);
    // Number turns entries such as "7" into 7; includes compares strictly and would miss the
    // strings.
    return Array.isArray(numbers) ? numbers.map(Number) : [];
  } catch (error) {
    if (DEVELOPMENT) console.warn(`JSON解析异常: ${(error as Error).message}`);
    return [];
  }
}

function isLotteryResultNew({ activityMgr }: Player): boolean {
  const { seq = 0, endTime = 0, showTime = 0 } = activityMgr.getActivityInfo(E_ServerActivityType.LuckyFish) ?? {};
  const now = ITimer.getClientTime();
  // The result is new from endTime up to, but not including, showTime: with 100 and 200, it counts
  // at 100 and 199 but not at 200. A missing activity has showTime 0 and fails. The mark keeps the
  // seq, so the next round lights the badge again.
  return ButtonActiveUtils.lotteryState() && endTime <= now && now < showTime && seenMarks.lotteryResult.value !== seq;
}

// ---- ranking sprints ----

const shownUntil = ({ activityMgr }: Player, serverType: number): number => activityMgr.getActivityInfo(serverType)?.showTime ?? 0;
const isSeasonThere = (player: Player, serverType: number): boolean => {
  const { endTime = 0 } = player.activityMgr.getLimitRankActivity(serverType) ?? {};
  // A season stays until the later of its end and its show time: with 100 and 150 it is still
  // there at 120. An endTime of 0 keeps the show time out, so a missing season is never there.
  return Math.max(endTime, endTime && shownUntil(player, serverType)) > ITimer.getServerTime();
};
const seasons = ({ activityMgr }: Player): number[] => activityMgr.getLimitRankActivityKeys();

/**
 * Gifts are found by the id of the season that runs under a server type, not by the server type
 * itself.
 */
const hasSprintGift = oneOrAny(
  seasons,
  (player, serverType) =>
    isSeasonThere(player, serverType) &&
    !!CELimitRankGift.typeMap
      .get(player.activityMgr.getLimitRankActivity(serverType)?.id)
      ?.some(({ goodsId }) => isFreeThere(player, goodsId)),
);

/** Of the seasons that have begun: one that is shown, then the one that ends first. */
function isSprintEnding(player: Player): boolean {
  const now = ITimer.getServerTime();
  let chosen: LimitRankActivity | null = null;
  let isChosenShown = false;
  // toReversed walks a copy, so the list from the activity manager keeps its order.
  for (const serverType of seasons(player).toReversed()) {
    const season = player.activityMgr.getLimitRankActivity(serverType);
    if (!season || season.startTime > now || !isSeasonThere(player, serverType)) continue;
    const isShown = shownUntil(player, serverType) > now;
    // In the comparison by end, a season must still be running, so that one which is over but
    // still shown doesn't win just by its earlier end. When the ends are equal, the smaller id
    // goes first.
    const isBefore: boolean =
      !chosen ||
      (isShown && !isChosenShown) ||
      (season.endTime < chosen.endTime && season.endTime > now) ||
      (season.endTime === chosen.endTime && season.id < chosen.id);
    if (isBefore) [chosen, isChosenShown] = [season, isShown];
  }
  // Only the chosen season is measured: with 20 minutes left it passes, with 40 it doesn't. A
  // resting mark keeps the badge off.
  return !!chosen && chosen.endTime - now <= HALF_HOUR && !seenMarks.challengeTopLastHalfHour.isResting;
}

// ---- relics ----

function canTakeRelicTask(player: Player): boolean {
  // Chapter 0 covers two cases at once: the relic activity is not open, or there is no current
  // chapter.
  const chapter = ButtonActiveUtils.RelicGoodsState() ? SDActivity.getRelicCurrentChapter(player) : 0;
  if (!chapter) return false;
  const { relicActivity } = player.activityMgr;
  const isDone = ({ id, target }: { id: number; target: number }): boolean =>
    relicActivity.getTaskRewardRecvLog(id) <= 0 && SDTask.getRelicTaskProcess(player, id) >= target;
  // Either the reward of the whole chapter or that of one of its tasks is enough.
  return SDTask.isRelicCanRecvChapterReward(player, chapter) || !!CERelicQuest.task.get(chapter)?.some(isDone);
}

/** With the advanced pass only its rewards count. */
function canTakeRelicPass(player: Player): boolean {
  const { relicActivity } = player.activityMgr;
  if (!ButtonActiveUtils.RelicGoodsState()) return false;
  // Progress on the pass is read from the log of task rewards, so taking one of those can bring a
  // pass reward within reach.
  const done = loggedCount(relicActivity.taskRewardRecvLog);
  const taken = SDActivity.isRelicPassportValid(player) ? relicActivity.passportAdvanceRewardLog : relicActivity.passportFreeRewardLog;
  const levels = CERelicPassportReward.levelReward.get(idOf(player, E_ServerActivityType.Relic)) ?? [];
  // With 5 logged tasks, a level that needs 5 counts and one that needs 6 doesn't. A level missing
  // from the log of taken rewards counts as not taken.
  return levels.some(({ id, needCompleteTaskCount }) => needCompleteTaskCount <= done && (taken.get(id) ?? 0) <= 0);
}

addRedPointRules({
  [K.GameBingoReward]: canTakeBingo,
  [K.GameBingoTask]: (player, page) => SDActivity.isValid(player, E_ServerActivityType.Bingo) && canTakeBingoTask(player, page),
  [K.LimitTimeTaskReceive](player, category) {
    const pages = CELimitTimeActQuest.taskCategoryMap.get(player.activityMgr.limitTimeTaskActivity.id);
    if (!pages || !SDActivity.isCanShow(player, E_ServerActivityType.LimitTimeTask)) return false;
    const isDone = ({ questId, target }: { questId: number; target: number }): boolean =>
      isOpen(player.activityMgr.limitTimeTaskActivity.getTask(questId)) && SDTask.getLimitTimeTaskProcess(player, questId) >= target;
    // With a category only its page is searched, without one all pages of the current activity
    // are.
    return (category ? [category] : pages.getKeys()).some((page) => pages.get(page)?.getValues().some(isDone));
  },

  [K.TimeTreasureTaskReward]: (player) => ButtonActiveUtils.TimeTreasureState() && isActiveTaskDone(player, HeroEquip),
  [K.TimeTreasureAchieveReward](player) {
    const info = player.luckDrawMgr.getLuckDrawInfo(HeroEquip);
    if (!info || !ButtonActiveUtils.TimeTreasureState()) return false;
    const rows = CDEquipPoint.dataMap.getValues();
    // The count lives in RedPointUtils and not on the player, so this answer is only as fresh as
    // that value.
    return rows.some(({ id, point }) => point <= RedPointUtils.timeTreasureCount && info.getServerAchievementRewardLog(id) <= 0);
  },
  [K.TimeTreasureDailyRed]: () => ButtonActiveUtils.TimeTreasureState() && !seenMarks.timeTreasure.isResting,

  [K.RelicGoodsTaskReward]: canTakeRelicTask,
  [K.RelicGoodsPassportReward]: canTakeRelicPass,
  [K.RelicGoodsFreeGift](player) {
    const goods = CDRelicBasic.getData(idOf(player, E_ServerActivityType.Relic))?.everyDayGoodsId;
    return ButtonActiveUtils.RelicGoodsState() && !!goods?.some((id) => isFreeThere(player, id));
  },
  [K.RelicGoodsDailyClick]: () => ButtonActiveUtils.RelicGoodsState() && !seenMarks.relicGoods.isResting,

  [K.LotteryLuckyMan]: hasWonLottery,
  [K.LotteryOpenReward]: isLotteryResultNew,
  [K.LotteryOpenShow]: () => ButtonActiveUtils.lotteryState() && !seenMarks.lottery.isResting,
  [K.LotteryGetNewPoem]: () => seenMarks.newPoem.value === 1,

  [K.DrawPartyActiveTask]: (player, pool) => ButtonActiveUtils.drawPartyState(pool) && isActiveTaskDone(player, pool),
  [K.DrawPartyActivityTask]: (player, pool) => ButtonActiveUtils.drawPartyState(pool) && isActivityTaskDone(player, pool),
  [K.DrawPointStoreCanExchange]: canExchange,
  [K.DrawCardFreeCount]: ({ luckDrawMgr }, pool) => (luckDrawMgr.getLuckDrawInfo(pool)?.freeDrawCount ?? 0) > 0,
  [K.DrawCardSubSelectReach]: ({ luckDrawMgr }) => luckDrawMgr.heroDrawIntegral >= CommonConstant.HeroDrawIntegralExchange,

  // An empty rankType is passed on as it is; any other is first translated to the server type
  // under which the seasons are kept.
  [K.ChallengeTopFreeGift]: (player, rankType) => hasSprintGift(player, rankType && CELimitRankBasic.getServerRankTypeByRankType(rankType)),
  [K.ChallengeTopLastHalfHour]: isSprintEnding,
});

// ---- questions that screens ask themselves ----

/** The weapon activity has a reward to give. */
export function isWeaponTaskCanReceive(player: Player): boolean {
  const { Weapon_HJQB } = E_ActivityId;
  const tasks = player.activityMgr.getActivity(Weapon_HJQB)?.getTaskValues() ?? [];
  // A task without a row gets Infinity as its target, so it can't pass as reached.
  return tasks.some(
    (task) =>
      isOpen(task) &&
      SDTask.getWeaponTaskProcess(player, Weapon_HJQB, task.taskId) >= (CDWeaponTask.getData(task.taskId)?.target ?? Infinity),
  );
}

/**
 * isChallengeTopReward passes null when it has no type, and -1 when a type has no server type, so
 * that the second is not mistaken for the first.
 */
const hasSprintReward = oneOrAny(seasons, (player, serverType) => {
  const season = player.activityMgr.getLimitRankActivity(serverType);
  const targets = CELimitRankTarget.typeMap.get(season?.id) ?? [];
  return (
    !!season &&
    isSeasonThere(player, serverType) &&
    targets.some(({ id, target }) => isOpen(season.getTask(id)) && SDTask.getLimitRankTaskProcess(player, id) >= target)
  );
});

/** A ranking sprint has a reward to give; without a type also when nobody has looked at the sprints today. */
export const isChallengeTopReward = (player: Player, rankType = 0): boolean =>
  rankType
    ? hasSprintReward(player, CELimitRankBasic.getServerRankTypeByRankType(rankType) || -1)
    : !seenMarks.challengeTop.isVisitedToday || hasSprintReward(player, null);
