// Activities that are played: the balloons of the bingo, the poems of the lucky fish, the relics.

import { MathUtils } from '../../src/api/math/MathUtils';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import {
  CDBingoConnect,
  CDBingoProgress,
  CDBingoQuest,
  CDLuckyFishBasic,
  CDLuckyFishCycle,
  CDLuckyFishLexicon,
  CDRelicBasic,
  CDRelicPassportReward,
  CDRelicQuest,
  CDRelicQuestChapter,
} from '../../src/data/excel';
import { type Player, Reward } from '../../src/data/struct';
import { random } from '../../src/engine';
import { E_CardPoolType, E_MsgCode, E_ResId, E_ServerActivityType, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import { CELuckyFishBasic, CERelicQuest, CERelicQuestChapter } from '../../src/shared/excel_extend/activity';
import { CEDrawBasic, CELuckDraw } from '../../src/shared/excel_extend/draw';
import { CEShopGoods } from '../../src/shared/excel_extend/shop';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, each, eachDay } from '../days';
import { openTasks } from '../deeds';
import { endings } from '../endings';
import { attachmentsOf, grant, grantItems, grantPrize, spend } from '../goods';
import type { LocalServer } from '../LocalServer';
import { sendMail } from '../mails';
import { others, summaryOf } from '../others';
import type { Role } from '../Roles';
import { runSeasons } from '../seasons';
import { serve } from '../serve';
import { matchTasks, taskLists } from '../taskLists';
import { paidSince, restock, saleEffects, saleRules } from './shop';
import { counting, finish } from './tasks';

/**
 * Runs three seasonal activities: a board of 25 cells that are shot open, a collection of lines
 * compared with a drawn result, and a task track with free and paid rewards. Each has a season
 * start under runSeasons; those of the board and the track first claim what is left through the
 * services players call, and only then clear the logs those services check. Lines are gained
 * through shop sales, and their prizes go out by mail when the season ends. The reward logs are
 * what stops a second claim, so they are written before the grant.
 */
const { Bingo, LuckyFish, Relic } = E_ServerActivityType;

// ---- balloons ----

const CELLS = 25;
/**
 * The chance that a single shot gives twice the number of its row. The grand prize is never
 * doubled.
 */
const DOUBLE_CHANCE = 0.1;

// The time of a day that is over still counts for a quest that lasts longer, but not for the next season's.
eachDay(({ activityMgr, playerInfo }) => {
  // Whole minutes, rounded down. The maximum below keeps the best day instead of adding days up: a
  // task at 30 stays at 30 after a day of 12 minutes, and goes to 45 after one of 45.
  const minutes = Math.floor(playerInfo.todayGameTime / E_Timer.Minute);
  for (const task of activityMgr.bingoActivity.getTaskValues())
    if (CDBingoQuest.getData(task.taskId)?.questType === E_TaskType.OnlineTime) task.value = Math.max(task.value, minutes);
});
runSeasons(
  Bingo,
  7,
  () => [1],
  (player) => {
    const { bingoActivity } = player.activityMgr;
    // The claims have to come first, because their services read the cells, tasks and logs that
    // are wiped below.
    claimLeft(player, 'activity/bingo/BingoRecvTaskReward', each('taskId', bingoActivity.getTaskKeys()));
    // The ids of all rounds are tried; those outside the player's own round are refused with
    // DataNotFound.
    claimLeft(player, 'activity/bingo/BingoRecvProgressReward', each('id', CDBingoProgress.dataMap.getKeys()));
    claimLeft(player, 'activity/bingo/BingoRecvLineReward', each('id', CDBingoConnect.dataMap.getKeys()));
    // Back to round 1, however far he came. A new round leaves tasks alone, so the season start
    // clears them itself and matches them with the quest table again.
    beginRound(bingoActivity, 1);
    bingoActivity.clearTaskMap(true);
    matchTasks([bingoActivity.task, CDBingoQuest.dataMap.getKeys()]);
  },
);
taskLists.push((player) =>
  SDActivity.isValid(player, Bingo) ? [[player.activityMgr.bingoActivity.task, CDBingoQuest.dataMap.getKeys()]] : [],
);
openTasks.push(({ activityMgr }) => counting(activityMgr.bingoActivity.getTaskValues(), (id) => CDBingoQuest.getData(id)));

/**
 * Used by the season start and by nextRound. Cells and both logs must go together: a log that
 * stayed would have its reward refused in the new round, and cells that stayed could not be shot
 * again. Task progress is kept, as it lasts for the season and not for a round.
 */
function beginRound(board: Player['activityMgr']['bingoActivity'], round: number): void {
  board.roundIndex = round;
  board.clearCellMap(true);
  board.clearLineRewardLogMap();
  board.clearProgressRewardLogMap();
}

/** The grand prize hides behind one of the last balloons at the latest. */
serve('activity/bingo/BingoShoot', (player, { shootCount }) => {
  const board = player.activityMgr.bingoActivity;
  if (!SDActivity.isValid(player, Bingo)) return E_MsgCode.ConditionNotMet;
  // Cells are numbered from 1 to 25, not from 0.
  const left = Array.from({ length: CELLS }, (_, i) => i + 1).filter((cell) => !board.getCell(cell));
  // Asking for 10 shots with 3 balloons left fires 3 and costs 3 arrows. On a full board the count
  // is 0, and the request is refused before anything is spent.
  const count = Math.min(shootCount, left.length);
  if (count < 1) return E_MsgCode.ParamError;
  const code = spend(player, [E_ResId.BingoGameArrow], [count]);
  if (code) return code;
  const pools = CEDrawBasic.typeMap.get(E_CardPoolType.Bingo) ?? [];
  // Rounds beyond the last pool use the last one again: with 3 pools, round 5 gives min(5, 3) - 1
  // = index 2.
  const rows = CELuckDraw.cardPool.get(pools[Math.min(board.roundIndex, pools.length) - 1].id) ?? [];
  // A pityType above zero marks the grand prize. A pool without such a row simply draws by weight
  // to the end.
  const grand = rows.find(({ pityType }) => pityType > 0);
  // The shots depend on each other: each takes its number out of left and puts its cell on the
  // board before the next one looks. So a grand prize found by the first shot is already out of
  // the draw for the second.
  const hits = Array.from({ length: count }, () => {
    const number = left.splice(Math.floor(random() * left.length), 1)[0];
    const isFound = board.getCellValues().some(({ id, type }) => id === grand?.rewardId && type === grand.rewardType);
    const open = rows.filter((row) => row !== grand || !isFound);
    const weights = open.map((row) => row.rewardWeight);
    // The number has been taken out by now, so an empty left means that this is the last balloon:
    // a grand prize that is still missing is forced here. Before that its weight decides, like
    // that of the other rows.
    const drawn = !left.length && grand && !isFound ? grand : (MathUtils.getRandomKeyByWeight(open, weights) ?? open[0]);
    const isDouble = drawn !== grand && random() < DOUBLE_CHANCE;
    // A row of 50 gives 100 when doubled, and the cell keeps the rate 2 beside the number.
    const num = drawn.rewardNum * (isDouble ? 2 : 1);
    board.putCell(number, Reward.create({ id: drawn.rewardId, type: drawn.rewardType, num, rate: isDouble ? 2 : 1 }));
    return { number, isDouble, gives: [drawn.rewardType, drawn.rewardId, num] as const };
  });
  // Turns the hits into the three parallel lists that grant takes: [1, 7, 50] and [1, 8, 20]
  // become types [1, 1], ids [7, 8] and numbers [50, 20].
  const lists = [0, 1, 2].map((part) => hits.map(({ gives }) => gives[part]));
  return { shootResult: hits.map(({ number, isDouble }) => ({ number, isDouble })), ...grant(player, lists[0], lists[1], lists[2]) };
});

serve('activity/bingo/BingoRecvLineReward', (player, { id }) => {
  const board = player.activityMgr.bingoActivity;
  const line = CDBingoConnect.getData(id);
  if (!line || board.getLineRewardLog(id) > 0) return E_MsgCode.DataNotFound;
  if (!SDActivity.isCanRecvBingoLineReward(player, id)) return E_MsgCode.ConditionNotMet;
  board.putLineRewardLog(id, ITimer.getServerTime());
  // Must follow the log entry, since nextRound counts this claim as well. It may empty the board,
  // but the reward comes from the table row read above.
  nextRound(player);
  return grant(player, [line.rewardType], [line.rewardItem], [line.rewardNum]);
});

serve('activity/bingo/BingoRecvProgressReward', (player, { id }) => {
  const board = player.activityMgr.bingoActivity;
  const row = trackOf(board).find((one) => one.id === id);
  if (!row || board.getProgressRewardLog(id) > 0) return E_MsgCode.DataNotFound;
  if (SDActivity.getBingoLineCount(player) < row.progress) return E_MsgCode.ConditionNotMet;
  board.putProgressRewardLog(id, ITimer.getServerTime());
  // The row was looked up before this call on purpose: roundIndex may go up here, and trackOf
  // would then return the track of the next round.
  nextRound(player);
  return grantPrize(player, row);
});

/** Rounds after the last one that has rows of its own have its rewards again. */
function trackOf({ roundIndex }: Player['activityMgr']['bingoActivity']): CDBingoProgress[] {
  const rows = CDBingoProgress.dataMap.getValues();
  const last = Math.max(...rows.map(({ round }) => round));
  // With rows for rounds 1 to 4, a player in round 6 gets those of min(6, 4) = 4. The ids repeat
  // then, which works only because beginRound empties the progress log.
  return rows.filter(({ round }) => round === Math.min(roundIndex, last));
}

/** The last claim of a full board begins the next one. */
function nextRound(player: Player): void {
  const board = player.activityMgr.bingoActivity;
  // All cells open, all lines claimed and the whole track claimed. Both claim services ask this,
  // so it doesn't matter which kind of reward is taken last; until then a full board stays as it
  // is and accepts no shots.
  const isDone =
    board.cell.size() === CELLS &&
    CDBingoConnect.dataMap.getKeys().every((line) => board.getLineRewardLog(line) > 0) &&
    trackOf(board).every(({ id }) => board.getProgressRewardLog(id) > 0);
  if (isDone) beginRound(board, board.roundIndex + 1);
}

serve('activity/bingo/BingoRecvTaskReward', (player, { taskId }) => {
  const quest = CDBingoQuest.getData(taskId);
  const task = player.activityMgr.bingoActivity.getTask(taskId);
  const code = finish(task, SDTask.getBingoTaskProcess(player, taskId), quest?.target);
  // Reads as (code || !quest) ? code : grant. Any code from finish ends the claim, and the reward
  // follows only when there is none.
  return code || !quest ? code : grantItems(player, quest.rewardItem, quest.rewardNum);
});

// ---- poems ----

runSeasons(
  LuckyFish,
  3,
  () => CDLuckyFishCycle.dataMap.getKeys(),
  (player, { id, startTime, endTime, showTime }, isInstead) => {
    const { luckyFishActivity } = player.activityMgr;
    // The end of the previous season has to be read before assign overwrites it: both the
    // restocking and the count of late payments start from it.
    const drawnAt = luckyFishActivity.endTime;
    assign(luckyFishActivity, { id, startTime, endTime, showTime });
    // With isInstead set, the player's lines and the stock of packs stay as they are, while the
    // new times and the late lines below apply in either case.
    if (!isInstead) {
      luckyFishActivity.clearLuckyNumMap();
      restock(player, fishPacks(), drawnAt);
    }
    // Comes after the clearing, which would otherwise wipe the lines that are added here.
    for (const pack of CDLuckyFishBasic.dataMap.getValues()) addLines(player, pack, paidSince(player, pack.goodsId, drawnAt));
  },
);

const fishPacks = (): number[] => CDLuckyFishBasic.dataMap.getValues().map(({ goodsId }) => goodsId);
/** No lines are sold once the winning ones are drawn. */
saleRules.push(
  (player, { id }) =>
    !fishPacks().includes(id) || ITimer.getServerTime() < player.activityMgr.luckyFishActivity.endTime || E_MsgCode.TimeOver,
);

/** A pack that is paid after the draw brings its line when the next season begins. */
saleEffects.push((player, { id }, count) => {
  const pack = CDLuckyFishBasic.dataMap.getValues().find(({ goodsId }) => goodsId === id);
  if (pack && ITimer.getServerTime() < player.activityMgr.luckyFishActivity.endTime) addLines(player, pack, count);
});

/** Lines of the pack's level that the player does not have yet. */
function addLines({ activityMgr: { luckyFishActivity } }: Player, pack: CDLuckyFishBasic, count: number): void {
  const lines = CDLuckyFishLexicon.dataMap.getValues().filter(({ level }) => level === pack.level);
  for (let i = 0; i < count; i++) {
    // Worked out anew on each pass, because the line added last is no longer open.
    const open = lines.filter((line) => luckyFishActivity.getLuckyNum(line.id) <= 0);
    // When no line of the level is open, the first one is taken again. With 3 lines in a level and
    // a count of 5, the player gets each once and then the first twice more, so its number is 3.
    const [line = lines[0]] = MathUtils.getRandomList(open, 1) ?? [];
    luckyFishActivity.putLuckyNum(line.id, luckyFishActivity.getLuckyNum(line.id) + 1);
  }
}

/** The winning lines of the player's season, from the lowest level up. They are drawn once for all, and kept with whoever asks first. */
function winningLines({ player, storage }: Role, { roles }: LocalServer): CDLuckyFishLexicon[] {
  // The end time is the key, so that all players whose season ends at the same moment share one
  // draw.
  const key = `lottery_${player.activityMgr.luckyFishActivity.endTime}`;
  // His own copy comes first, then that of any other role, and only when nobody has one are lines
  // drawn. The result is stored with this role too, so later calls return the same lines.
  storage[key] ??=
    roles.all.find((one) => one.storage[key])?.storage[key] ?? JSON.stringify(drawLines(player.activityMgr.luckyFishActivity.id));
  // Only ids are stored; one that no longer has a row is dropped.
  return (JSON.parse(storage[key]) as number[]).flatMap((id) => CDLuckyFishLexicon.getData(id) ?? []);
}

/**
 * A cycle without levels gives an empty list.
 */
function drawLines(cycle: number): number[] {
  const linesOf = (wanted: number) => CDLuckyFishLexicon.dataMap.getValues().filter(({ level }) => level === wanted);
  const levels = CELuckyFishBasic.levelMap.get(cycle)?.getValues() ?? [];
  // The order of the levels is stored with the ids and has to be kept, because the last line also
  // earns the prize of the cycle.
  return levels.flatMap(({ level, prizeNum }) => MathUtils.getRandomList(linesOf(level), prizeNum) ?? []).map(({ id }) => id);
}

serve('activity/GetLuckyFishResult', (player, { isSearchWinningList }, { role, server }) => {
  const { endTime } = player.activityMgr.luckyFishActivity;
  // Asking earlier would draw and show the lines while packs are still sold. At the very moment of
  // endTime the sale is closed and the result is open.
  if (!role || endTime > ITimer.getServerTime()) return E_MsgCode.TimeNotReached;
  const drawn = winningLines(role, server);
  // Players with another end time have lines for another draw, so they can't be winners here.
  const players = server.roles.all.map((one) => one.player).filter((one) => one.activityMgr.luckyFishActivity.endTime === endTime);
  const winningList = (isSearchWinningList ? drawn : []).flatMap(({ id, level }, i) => {
    // Someone who holds a line twice is listed once for it.
    const winners = players.filter((one) => one.activityMgr.luckyFishActivity.getLuckyNum(id) > 0);
    // A line that nobody holds is shown with an invented winner, taken by the line's own place:
    // the third line takes index 2.
    return (winners.length ? winners : [others()[i]]).map((one) => ({ luckyNum: id, level, player: summaryOf(one) }));
  });
  return { luckyNumArr: drawn.map(({ id }) => id), winningList };
});

/** Each winning line brings the prize of its level, and the last one drawn that of the cycle, too. */
endings[LuckyFish] = (role, { id: cycle }, server) => {
  // The end time and the lines are read from the player's record, so this has to run before the
  // next season start overwrites it. An unknown cycle draws nothing and sends nothing.
  const drawn = CDLuckyFishCycle.getData(cycle) ? winningLines(role, server) : [];
  for (const line of drawn.filter(({ id }) => role.player.activityMgr.luckyFishActivity.getLuckyNum(id) > 0)) {
    // One mail goes out for each winning line held, not for each copy. The mail for the last line
    // carries two prizes; for the others the second place is null and adds no attachments.
    const prizes = [CELuckyFishBasic.levelMap.get(cycle)?.get(line.level), line === drawn.at(-1) ? CDLuckyFishCycle.getData(cycle) : null];
    sendMail(
      role,
      '锦鲤大奖',
      `你的诗句“${line.text}”中奖了，请收下奖励。`,
      prizes.flatMap((prize) => (prize ? attachmentsOf(prize) : [])),
    );
  }
};

// ---- relics ----

runSeasons(
  Relic,
  14,
  () => CDRelicBasic.dataMap.getKeys(),
  (player, { id }, isInstead) => {
    // Until the assign below, relicActivity.id still names the season that is over. The claims
    // look up their chapters and levels by it.
    const { relicActivity } = player.activityMgr;
    // Each chapter opens with the reward of the one before, and the levels with all of their tasks.
    for (const { id: chapterId } of CERelicQuestChapter.chapter.get(relicActivity.id) ?? []) {
      const tasks = CERelicQuest.task.get(chapterId) ?? [];
      claimLeft(
        player,
        'activity/relic/RelicRecvTaskReward',
        tasks.map(({ id: taskId }) => ({ taskId })),
      );
      claimLeft(player, 'activity/relic/RelicRecvTaskChapterReward', [{ chapterId }]);
    }
    // The levels of all relics are tried, and those with another relicId are refused.
    claimLeft(player, 'activity/relic/RelicRecvPassportLevelReward', each('levelId', CDRelicPassportReward.dataMap.getKeys()));
    claimLeft(player, 'activity/relic/RelicRecvPassportFinalReward', [{}]);
    const { passportGoodsId = 0, relicShop = 0 } = CDRelicBasic.getData(id) ?? {};
    const { endTime: end } = player.activityMgr.getActivityInfo(Relic) ?? {};
    assign(relicActivity, { id, isRecvPassportFinalReward: false });
    // claimedTasks counts the entries of this log, so old ones left here would open levels of the
    // new season.
    relicActivity.clearTaskRewardRecvLogMap();
    relicActivity.clearTaskChapterRewardRecvLogMap();
    relicActivity.clearPassportFreeRewardLogMap();
    relicActivity.clearPassportAdvanceRewardLogMap();
    player.taskMgr.removeTaskHistoryStatistics(E_TaskCategory.Relic, true);
    restock(player, CEShopGoods.shopGoods.get(relicShop)?.getKeys() ?? []);
    // The relic shop is refilled in any case, the passport only when isInstead is not set.
    if (!isInstead) restock(player, [passportGoodsId], end);
  },
);

/** Nobody pays for a track that is closed again on the next day. */
saleRules.push(
  (player, { id }) =>
    !CDRelicBasic.dataMap.getValues().some(({ passportGoodsId }) => passportGoodsId === id) ||
    SDActivity.isValid(player, Relic) ||
    E_MsgCode.TimeOver,
);

serve('activity/relic/RelicRecvTaskReward', (player, { taskId }) => {
  const { relicActivity } = player.activityMgr;
  const quest = CDRelicQuest.getData(taskId);
  if (!quest || relicActivity.getTaskRewardRecvLog(taskId) > 0) return E_MsgCode.DataNotFound;
  // Also when the time is over: what is left then comes by mail.
  const isOver = (chapterId: number): boolean => relicActivity.getTaskChapterRewardRecvLog(chapterId) > 0;
  // The current chapter is the first one whose reward is not claimed. With chapters 1 to 3 and
  // only the first claimed, tasks of 1 and 2 can be claimed, and those of 3 are refused.
  const chapter = CERelicQuestChapter.chapter.get(relicActivity.id)?.find(({ id }) => !isOver(id));
  // A release can add tasks to a chapter that he has left behind: the levels count on them.
  const isOpen = quest.chapter === chapter?.id || isOver(quest.chapter);
  if (!isOpen || SDTask.getRelicTaskProcess(player, taskId) < quest.target) return E_MsgCode.ConditionNotMet;
  relicActivity.putTaskRewardRecvLog(taskId, ITimer.getServerTime());
  return grantPrize(player, quest);
});

serve('activity/relic/RelicRecvTaskChapterReward', (player, { chapterId }) => {
  const chapter = CDRelicQuestChapter.getData(chapterId);
  if (!chapter) return E_MsgCode.DataNotFound;
  if (!SDTask.isRelicCanRecvChapterReward(player, chapterId)) return E_MsgCode.ConditionNotMet;
  // This entry is also what opens the next chapter for RelicRecvTaskReward.
  player.activityMgr.relicActivity.putTaskChapterRewardRecvLog(chapterId, ITimer.getServerTime());
  return grantPrize(player, chapter);
});

/**
 * Counts claimed tasks, not finished ones: a task that is done but not claimed brings no level
 * nearer.
 */
const claimedTasks = ({ activityMgr }: Player): number =>
  activityMgr.relicActivity.taskRewardRecvLog.getValues().filter((time) => time > 0).length;

/** Both tracks of a level at once, as far as they are open. */
serve('activity/relic/RelicRecvPassportLevelReward', (player, { levelId }) => {
  const { relicActivity } = player.activityMgr;
  const row = CDRelicPassportReward.getData(levelId);
  // A missing row gives undefined here, so this one test refuses unknown levels and those of
  // another relic.
  if (row?.relicId !== relicActivity.id) return E_MsgCode.DataNotFound;
  if (claimedTasks(player) < row.needCompleteTaskCount) return E_MsgCode.ConditionNotMet;
  const now = ITimer.getServerTime();
  const isFree = relicActivity.getPassportFreeRewardLog(levelId) <= 0;
  // The tracks have separate logs. Whoever took the free part before he had the passport can come
  // back to the same level and gets just the paid part.
  const isPaid = SDActivity.isRelicPassportValid(player) && relicActivity.getPassportAdvanceRewardLog(levelId) <= 0;
  if (!isFree && !isPaid) return E_MsgCode.DataNotFound;
  if (isFree) relicActivity.putPassportFreeRewardLog(levelId, now);
  if (isPaid) relicActivity.putPassportAdvanceRewardLog(levelId, now);
  // The same two flags pick from types, items and numbers, which keeps the three lists parallel.
  // If only the paid part is due, free [5] and paid [7, 8] give [7, 8].
  const both = (free: number[], paid: number[]): number[] => [...(isFree ? free : []), ...(isPaid ? paid : [])];
  return grant(
    player,
    both(row.rewardType, row.advanceRewardType),
    both(row.rewardItem, row.advanceReward),
    both(row.rewardNum, row.advanceRewardNum),
  );
});

serve('activity/relic/RelicRecvPassportFinalReward', (player) => {
  const { relicActivity } = player.activityMgr;
  const row = CDRelicBasic.getData(relicActivity.id);
  if (!row || relicActivity.isRecvPassportFinalReward) return E_MsgCode.DataNotFound;
  if (claimedTasks(player) < row.passportFinalNumber) return E_MsgCode.ConditionNotMet;
  // A single flag instead of a log, set back to false by the season start.
  relicActivity.isRecvPassportFinalReward = true;
  return grant(player, [row.passportFinalRewardType], [row.passportFinalRewardItem], [row.passportFinalRewardNum]);
});
