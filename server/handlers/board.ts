// The dice board: rolls and what they leave pending, tenants, levels, tasks, the limited activity, the fund and the log.

import { MathUtils } from '../../src/api/math/MathUtils';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import {
  CDMiniWorldBasic,
  CDMiniWorldEvent,
  CDMiniWorldLimitAct,
  CDMiniWorldLimitActBasic,
  CDMiniWorldQuest,
  CDMiniWorldQuestReward,
} from '../../src/data/excel';
import { type Hero, type Player, TaskInfo, TenantPlayer } from '../../src/data/struct';
import {
  E_MiniWorldAction,
  E_MiniWorldCellType,
  E_MiniWorldEventType,
  E_MsgCode,
  E_ResId,
  E_ServerActivityType,
  E_TaskCategory,
  E_TaskType,
} from '../../src/shared/enums';
import { CEMiniWorldBoard } from '../../src/shared/excel_extend/board';
import type { GameReply } from '../../src/shared/protocols/serviceProto_gameServer';
import { dueOfBoardPass } from '../../src/shared/server_data/passes';
import { MiniWorldConstant } from '../../src/shared/server_data/SDConstant';
import { JAIL, SDMiniWorld } from '../../src/shared/server_data/SDMiniWorld';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { boardOf, fine, minutesOf, move, payOut, runningEvent, throwDice } from '../boardRoll';
import { claimLeft, each, eachDay, owe } from '../days';
import { countDeed } from '../deeds';
import { announceSeason, scoresIn, seePart, takeOldShares, takeShare, totalOf } from '../fund';
import { grant, grantItems, spend } from '../goods';
import { Kept } from '../kept';
import { others, summaryOf } from '../others';
import { rivalOf } from '../rivals';
import { serve } from '../serve';
import { seasonScores } from './rankLists';
import { restock, saleRules } from './shop';

/**
 * Serves the requests of the dice board and does its daily upkeep. A roll spends dice and moves
 * the player; if that leaves an action pending on the board, further rolls are refused until a
 * jail throw or a raid result has cleared it. Rewards are marked as taken before they are granted,
 * so asking again finds the mark. Once a day the upkeep sets up a new board, claims what is left
 * of old tasks and cycles through the same handlers that players call, and only then clears the
 * marks those handlers read. The visitor log is worked out when it is asked for.
 */
const { Dice, Coin } = E_ResId;
const MULTIPLES = [1, 2, 3, 5, 10];
/**
 * Dice paid for a finished timed event, whatever multiple the rolls had.
 */
const EVENT_DICE = 5;

// ---- rolls ----

serve('mini_world/MWDice', (player, { multiple, testDiceNumArr }) => {
  // While an action is pending no new roll is taken, because moving on could replace it and its
  // actionParam.
  const data = boardOf(player);
  if (!SDMiniWorld.isOpen(player) || data.action) return E_MsgCode.ConditionNotMet;
  // Without test numbers wanted is undefined. The comparison below is then false, so the request
  // passes and the thrown dice decide the steps.
  const [wanted] = testDiceNumArr ?? [];
  // Once around the board leads everywhere.
  if (!MULTIPLES.includes(multiple) || wanted > (CEMiniWorldBoard.bord.get(data.worldId)?.size() ?? 0)) return E_MsgCode.ParamError;
  // All checks come before this, so a refused request costs nothing. A multiple of 5 costs five
  // dice.
  const code = spend(player, [Dice], [multiple]);
  if (code) return code;

  const { miniWorldMgr: board } = player;
  // The throw is returned even where wanted sets the steps, so the shown dice and the distance can
  // differ.
  const diceNumArr = throwDice(player);
  const steps = wanted ?? diceNumArr.reduce((sum, one) => sum + one, 0);
  board.isRolledDice = true;
  // Both worlds get the same multiple, so it still holds when the player changes between hall and
  // street.
  board.normalWorld.multiple = board.streetWorld.multiple = multiple;
  board.lastDiceNum = steps;
  countDeed(player, E_TaskType.MWDice, multiple);
  countDeed(player, E_TaskType.MWDiceCount);
  // A set keeps equal values once: [4, 4] leaves one value and counts as same dice, [4, 5] leaves
  // two and doesn't.
  if (new Set(diceNumArr).size === 1) {
    board.sameDiceNum++;
    countDeed(player, E_TaskType.MWSameDiceCount);
  }
  // The timed event is counted before the move, since the fields are evaluated in order. An event
  // that the move itself starts therefore doesn't count this roll.
  return { diceNumArr, order: countForEvent(player), ...move(player, steps, multiple) };
});

/** A timed event asks for some rolls and pays in dice. */
function countForEvent(player: Player): GameReply<'mini_world/MWDice'>['order'] {
  // Counts rolls, not multiples. If param1[0] were 10, rolls 1 to 9 would raise data and return
  // undefined, and the tenth would pay. Without a row the limit is 0, so the first roll pays.
  const event = runningEvent(player, E_MiniWorldEventType.TimeLimitTask);
  if (!event || ++event.data < (CDMiniWorldEvent.getData(event.id)?.param1[0] ?? 0)) return undefined;
  // Ending the event at the present time closes it at the roll that pays, instead of letting it
  // run out its term.
  event.endTime = ITimer.getServerTime();
  return grantItems(player, [Dice], [EVENT_DICE]).reward;
}

serve('mini_world/MWDiceInImprison', (player) => {
  const data = boardOf(player);
  if (data.action !== E_MiniWorldAction.Prison) return E_MsgCode.ConditionNotMet;
  // Two equal dice free the player without bail. These dice neither cost anything nor move him.
  const diceNumArr = [MathUtils.random(1, 6), MathUtils.random(1, 6)];
  let bail = 0;
  // The order of the conditions matters: actionParam counts failed throws only, as equal dice end
  // the test before the increment. If JAIL.throws were 3, the third failure would take the bail.
  if (diceNumArr[0] !== diceNumArr[1] && ++data.actionParam >= JAIL.throws) {
    bail = fine(player, JAIL.bailMinutes, 1);
    // Nobody stays for want of money.
    if (!bail) diceNumArr[1] = diceNumArr[0];
  }
  // Both fields are reset together; a leftover count would shorten the next stay. A throw of [2,
  // 5] with no bail to take has become [2, 2] by now, so the player leaves here as well.
  if (bail || diceNumArr[0] === diceNumArr[1]) data.action = data.actionParam = 0;
  return { diceNumArr, fine: bail };
});

/** Whoever is raided has so much of the player's strength, in percent: most raids are won. */
export const RAID_SHARES = [65, 95] as const;

/**
 * A missing team gives an empty list, and ids without a hero are dropped, so the result can be
 * shorter than the team.
 */
export const teamOf = ({ heroMgr }: Player): Hero[] =>
  (heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? []).flatMap((id) => heroMgr.getHero(id) ?? []);

serve('mini_world/MWPVPChallenge', (player) => {
  const data = boardOf(player);
  if (data.action !== E_MiniWorldAction.PVP) return E_MsgCode.ConditionNotMet;
  // One draw of up to eight: the first is raided, the others are only shown. Nobody appears twice,
  // provided that the list itself holds no duplicates.
  const [master, ...rest] = MathUtils.getRandomList(others(), 8) ?? [];
  // indexOf compares objects by identity, so others() has to return the same objects on both
  // calls; otherwise the index would be -1. The share is drawn in percent and passed on as a
  // fraction, such as 80 as 0.8.
  const opponent = rivalOf(player, teamOf(player), master, others().indexOf(master), MathUtils.random(...RAID_SHARES) / 100);
  // MWPVPResult pays only when this id is set, so a raid has to be begun here before its result
  // counts.
  data.opponentId = opponent.playerId;
  return { hasDefend: MathUtils.random(0, 1) > 0, opponent: opponent.stringify(false), otherPlayer: rest.map(summaryOf) };
});

/** Once for each raid that has begun; a lost one pays, too. */
serve('mini_world/MWPVPResult', (player, { isWin }) => {
  const data = boardOf(player);
  if (data.action !== E_MiniWorldAction.PVP || !data.opponentId) return E_MsgCode.ConditionNotMet;
  // Action and opponent are cleared before the payment, so one raid pays once and the next roll is
  // allowed again.
  data.action = 0;
  data.opponentId = '';
  const minutes = isWin ? MiniWorldConstant.PkWinMin : MiniWorldConstant.PkLoseMin;
  // A multiple of 0 counts as 1, so that a raid is never paid with nothing for lack of one.
  return payOut(player, Coin, minutesOf(player, minutes), data.multiple || 1);
});

// ---- tenants and levels ----

/** Tenants live in the hall: the street has none to show. */
serve('mini_world/MWUpdateTenant', (player) => {
  const { normalWorld, isInStreet } = player.miniWorldMgr;
  if (isInStreet) return {};
  const cells = CEMiniWorldBoard.cellTypeMap.get(normalWorld.worldId)?.get(E_MiniWorldCellType.DeviceArea)?.getKeys() ?? [];
  // The extra rent event makes room for a second tenant. When it ends with two present, wanted is
  // -1: nobody is added and nobody is sent away.
  const places = runningEvent(player, E_MiniWorldEventType.TimeLimitExtraRentPlayer) ? 2 : 1;
  const wanted = places - normalWorld.tenantPlayer.size();
  if (wanted <= 0) return {};
  // Only empty cells are drawn from, so a sitting tenant is not replaced. On a board without
  // device cells the list is empty and nobody moves in.
  const free = cells.filter((cell) => !normalWorld.getTenantPlayer(cell));
  const newTenantCellArr = MathUtils.getRandomList(free, Math.min(wanted, free.length)) ?? [];
  for (const cell of newTenantCellArr) {
    // Each cell draws for itself, so the same person can turn up in two cells.
    const { playerId, nickname, avatar, avatarFrame, title } = summaryOf(others()[MathUtils.random(0, others().length - 1)]);
    normalWorld.putTenantPlayer(cell, TenantPlayer.create({ playerId, nickname, avatar, avatarFrame, title }));
  }
  return { newTenantCellArr };
});

serve('mini_world/MWLevelUp', (player) => {
  const board = player.miniWorldMgr;
  const data = board.normalWorld;
  // The needs are those of the level to come, not of the present one. A level without needs on
  // record can't be reached, and a single unmet need refuses the request.
  const needs = SDMiniWorld.getNeeds(player, board.level + 1);
  if (!needs || !Object.values(needs).every((isMet) => isMet) || board.isInStreet || data.action) return E_MsgCode.ConditionNotMet;
  // The number of the hall's board follows the level, so the position and the laps of the old
  // board mean nothing on the new one and start over.
  data.worldId = ++board.level;
  data.pos = 1;
  data.circle = 0;
  // Tenants are kept by cell, and the cells belong to the board that has just been left.
  data.clearTenantPlayerMap(true);
  return E_MsgCode.Success;
});

serve('mini_world/MWRecvLevelReward', (player, { level }) => {
  const board = player.miniWorldMgr;
  const row = CDMiniWorldBasic.getData(level);
  // Each level up to the present one can be claimed, in any order; the log below keeps them apart.
  if (!row || level < 1 || level > board.level) return E_MsgCode.ConditionNotMet;
  if (board.getRecvLevelRewardLog(level)) return E_MsgCode.AlreadyReceived;
  board.putRecvLevelRewardLog(level, ITimer.getServerTime());
  return grant(player, row.rewardType, row.rewardItem, row.rewardNum);
});

// ---- daily tasks and the limited activity ----

serve('mini_world/MWRecvDailyTaskReward', (player, { taskId }) => {
  const { dailyTask } = player.miniWorldMgr;
  // Only a task drawn for this player counts; a quest that merely exists in the table is not
  // enough.
  const task = dailyTask.getDailyTaskValues().find((one) => one.taskId === taskId);
  const quest = CDMiniWorldQuest.getData(taskId);
  if (!task || !quest) return E_MsgCode.DataNotFound;
  if (task.recvTime) return E_MsgCode.AlreadyReceived;
  if (SDTask.getMiniWorldDailyTaskProcess(player, taskId) < quest.target) return E_MsgCode.ConditionNotMet;
  task.recvTime = ITimer.getServerTime();
  // The points go to the total that MWRecvDailyTaskProcessReward compares with its tiers, which is
  // why drawTasks claims tasks before tiers.
  dailyTask.taskIntegral += quest.rewardPoint;
  return grantItems(player, quest.rewardItem, quest.rewardNum);
});

serve('mini_world/MWRecvDailyTaskProcessReward', (player, { rewardId }) => {
  const { dailyTask } = player.miniWorldMgr;
  const row = CDMiniWorldQuestReward.getData(rewardId);
  // Points are compared, not spent: a total of 100 opens a tier at 50 and one at 100.
  if (!row || dailyTask.taskIntegral < row.point) return E_MsgCode.ConditionNotMet;
  if (dailyTask.getRecvIntegralLog(rewardId)) return E_MsgCode.AlreadyReceived;
  dailyTask.putRecvIntegralLog(rewardId, ITimer.getServerTime());
  return grant(player, row.itemType, row.rewardItem, row.rewardNum);
});

/** All that is open of a tier. */
serve('mini_world/MWRecvPassportReward', (player, { id }) => {
  const { limitActivity } = player.miniWorldMgr;
  const row = CDMiniWorldLimitAct.getData(id);
  // Without a row everything stays false, so an unknown id ends in ConditionNotMet.
  const { isReached = false, free = false, paid = false } = row ? dueOfBoardPass(player, row) : {};
  if (!row || !isReached) return E_MsgCode.ConditionNotMet;
  if (!free && !paid) return E_MsgCode.AlreadyReceived;
  // The two tracks are logged apart. Someone who took the free part earlier and has the paid part
  // due now gets only the latter, by asking for the same tier again.
  if (free) limitActivity.putPassportFreeRewardLog(id, true);
  if (paid) limitActivity.putPassportAdvanceRewardLog(id, true);
  const { rewardType, rewardItem, rewardNum, advanceRewardType, advanceReward, advanceRewardNum } = row;
  return grant(
    player,
    [...(free ? rewardType : []), ...(paid ? advanceRewardType : [])],
    [...(free ? rewardItem : []), ...(paid ? advanceReward : [])],
    [...(free ? rewardNum : []), ...(paid ? advanceRewardNum : [])],
  );
});

/** Nobody pays for a track that is closed again on the next day. */
saleRules.push(
  ({ miniWorldMgr }, { id }) =>
    CDMiniWorldLimitActBasic.getData(miniWorldMgr.limitActivity.activityId)?.goodsId !== id ||
    ITimer.getServerTime() < miniWorldMgr.limitActivity.endTime ||
    E_MsgCode.TimeOver,
);

function beginCycle(player: Player, since: number, now: number): void {
  const { limitActivity } = player.miniWorldMgr;
  const old = CDMiniWorldLimitActBasic.getData(limitActivity.activityId);
  // An ended cycle stays for cdTime minutes before the next replaces it. With a cdTime of 1440 and
  // an end at midnight on Monday, the change comes no sooner than midnight on Tuesday.
  if (old && limitActivity.endTime + old.cdTime * E_Timer.Minute > now) return;
  // Each cycle names its successor. A player without a known cycle starts with the first row; if
  // no successor exists, the old state is left as it is.
  const next = old ? CDMiniWorldLimitActBasic.getData(old.nextId) : CDMiniWorldLimitActBasic.dataMap.getValues()[0];
  if (!next) return;
  // This has to come before the logs are cleared and activityId changes: the claims go through the
  // pass handler, which needs the old cycle's marks to tell what is still due.
  claimLeft(player, 'mini_world/MWRecvPassportReward', each('id', CDMiniWorldLimitAct.dataMap.getKeys()));
  limitActivity.clearPassportFreeRewardLogMap();
  limitActivity.clearPassportAdvanceRewardLogMap();
  // What was paid for a cycle that a release has removed counts for the one in its place.
  if (old || limitActivity.endTime <= since) restock(player, [next.goodsId], limitActivity.endTime);
  // Counted from midnight, not from the login: with a duration of 10080 minutes, a cycle begun on
  // Monday afternoon ends at midnight on the following Monday.
  const endTime = TimerUtils.getDayZeroTime(now) + next.duration * E_Timer.Minute;
  assign(limitActivity, { activityId: next.id, activityIntegral: 0, endTime });
}

/** A task of each pool for the day; the points last for the week. */
function drawTasks(player: Player, since: number, now: number): void {
  const { dailyTask, level } = player.miniWorldMgr;
  // The ids are copied out before the claims, which work on the same task list.
  const left = dailyTask.getDailyTaskValues().map(({ taskId }) => taskId);
  claimLeft(player, 'mini_world/MWRecvDailyTaskReward', each('taskId', left));
  // True when the last day dealt with lies before this week, also after an absence of several
  // weeks. Yesterday's tasks have been claimed by then, so their points still help to reach last
  // week's tiers.
  if (since < TimerUtils.getWeekZeroTime(now)) {
    claimLeft(player, 'mini_world/MWRecvDailyTaskProcessReward', each('rewardId', CDMiniWorldQuestReward.dataMap.getKeys()));
    dailyTask.taskIntegral = 0;
    dailyTask.clearRecvIntegralLogMap();
  }
  const done = ({ preQuestType, preQuestParam }: CDMiniWorldQuest): number =>
    SDTask.getHistoryTaskProcess(player, preQuestType, preQuestParam, E_TaskCategory.MiniWorldDailyTask);
  // A quest needs the board level and, if it names a quest type to come before it, enough progress
  // there over all time.
  const quests = CDMiniWorldQuest.dataMap
    .getValues()
    .filter((quest) => level >= quest.needNimiLevel && (!quest.preQuestType || done(quest) >= quest.preQuestTarget));
  dailyTask.clearDailyTaskMap(true);
  // Slots are numbered from 1 in the order in which the pools first appear: pools 3, 7, 3 give
  // slot 1 to pool 3 and slot 2 to pool 7. A pool without an open quest gets no slot.
  for (const [i, pool] of [...new Set(quests.map(({ randPool }) => randPool))].entries()) {
    const [quest] =
      MathUtils.getRandomList(
        quests.filter(({ randPool }) => randPool === pool),
        1,
      ) ?? [];
    if (quest) dailyTask.putDailyTask(i + 1, TaskInfo.create({ taskId: quest.questId }));
  }
}

eachDay((player, now, since, _role, { server }) => {
  const board = player.miniWorldMgr;
  // Level 0 marks a board not yet set up. This runs before drawTasks, which picks quests by level.
  if (!board.level) {
    board.level = board.normalWorld.worldId = board.normalWorld.pos = 1;
    board.normalWorld.multiple = board.streetWorld.multiple = board.streetWorld.pos = 1;
  }
  drawTasks(player, since, now);
  beginCycle(player, since, now);
  announceSeason(player);
  // Shares of past seasons are paid through owe; a sum of 0 leaves nothing owed.
  const shares = takeOldShares(server, player);
  if (shares) owe(() => void grantItems(player, [Coin], [shares]));
});

// ---- the happy fund ----

seasonScores[E_ServerActivityType.MiniWorldMiniGame] = (seq, server) => scoresIn(server, seq);

serve('mini_world/MWMiniGameInfo', (player, { seq }, { server }) => ({
  totalReward: totalOf(server, seq, player),
  isRecvReward: seePart(player, seq).isPaid,
}));

// The check for an earlier payment precedes takeShare. A share of 0 still ends in Success, just
// without goods.
serve('mini_world/MWRecvMiniGameReward', (player, _request, { server }) => {
  if (!totalOf(server, -1, player)) return E_MsgCode.DataNotFound;
  if (seePart(player, -1).isPaid) return E_MsgCode.AlreadyReceived;
  const share = takeShare(server, -1, player);
  return share ? grantItems(player, [Coin], [share]) : E_MsgCode.Success;
});

// ---- what others did meanwhile ----

type Entry = GameReply<'mini_world/MWGetLog'>['logList'][number];
/** `until`: up to when visits have happened. */
const logs = new Kept<{ readonly entries: Entry[]; until: number }>('visits');
/**
 * Older entries fall off the end once the list is longer.
 */
const MOST_ENTRIES = 30;
const VISITS = [E_MiniWorldAction.Rent, E_MiniWorldAction.TreasureHunt, E_MiniWorldAction.PVP];

/** Minutes of income that raiders carry off, when they lose and when they win: less than the player wins from others. */
const RAIDED = [1, 5];

/** Takes what the log will tell. A shield turns a raid away, which then takes as little as a lost one. */
function visit(player: Player): Pick<Entry, 'action' | 'actionParam' | 'resNumArr'> {
  const board = player.miniWorldMgr;
  const action = MathUtils.pick(VISITS);
  // Visits other than raids take one to five minutes of income and leave the shield alone.
  if (action !== E_MiniWorldAction.PVP) return { action, resNumArr: [fine(player, MathUtils.random(1, 5), 1)] };
  const isShielded = board.shieldCount > 0;
  if (isShielded) board.shieldCount--;
  const isWon = !isShielded && MathUtils.random(0, 1) > 0;
  // The outcome serves as the index: false becomes 0 and takes one minute, true becomes 1 and
  // takes five. A used shield forces false.
  return { action, actionParam: +isWon, resNumArr: [fine(player, RAIDED[+isWon], 1)] };
}

/** Somebody comes by every few hours in which the player is away, once he has a board. */
function visits(player: Player): Entry[] {
  const log = logs.get(player) ?? { entries: [], until: 0 };
  const { lastLogoutTime, loginTime } = player.playerInfo;
  // Starts at the later of the two times, so hours already dealt with are not counted again if the
  // log is opened twice in a session.
  const since = Math.max(lastLogoutTime, log.until);
  // One visit for each full four hours, three at most. Ten hours away give two, placed at a third
  // and two thirds of the time; twenty give three, not five. Without an earlier logout there are
  // none.
  const count = lastLogoutTime && SDMiniWorld.isOpen(player) ? Math.min(Math.floor((loginTime - since) / (4 * E_Timer.Hour)), 3) : 0;
  // Nobody comes where there is nothing to take.
  for (let i = 1; i <= count && player.getRes(Coin) > 0; i++)
    log.entries.unshift({
      createTime: since + Math.floor((i * (loginTime - since)) / (count + 1)),
      playerInfo: summaryOf(MathUtils.pick(others())),
      ...visit(player),
    });
  // The minimum matters: setting a larger length would fill a short list with holes. New entries
  // are put in front, so the oldest are cut.
  log.entries.length = Math.min(log.entries.length, MOST_ENTRIES);
  // Set even if nobody came, so hours short of a visit are not carried over to the next absence.
  log.until = loginTime;
  logs.set(player, log);
  return log.entries;
}

serve('mini_world/MWGetLog', (player) => ({ logList: visits(player) }));
