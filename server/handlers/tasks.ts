// Rewards for tasks. Each category has its own rules for who may have them.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDAchievementQuest, CDBusinessBookQuest, CDDayQuest, CDMainQuest, CDPermitQuest } from '../../src/data/excel';
import { type Player, TaskInfo, TaskMap } from '../../src/data/struct';
import { random } from '../../src/engine';
import { E_MsgCode, E_TaskCategory, E_TaskCountType, E_TaskType } from '../../src/shared/enums';
import { CEBusinessBookQuest } from '../../src/shared/excel_extend/plot';
import { CEAchievementQuest } from '../../src/shared/excel_extend/task';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, eachDay } from '../days';
import { countDeed, openTasks } from '../deeds';
import { type grant, grantItems } from '../goods';
import { lastQuest } from '../newPlayer';
import { serve } from '../serve';
import { taskLists } from '../taskLists';
import { inviteHeroes } from './plots';

/**
 * Either a bare code, as for a refusal, or whatever granting the reward returned.
 */
type Outcome = E_MsgCode | ReturnType<typeof grant>;
/** Marks the task as done with and gives its reward, or says why not. */
type Claim = (player: Player, taskId: number, param?: number) => Outcome;

/**
 * Items and numbers run in parallel: rewardNum[i] belongs to rewardItem[i]. Quests without extras
 * for an advertisement leave the last two out.
 */
interface Rewarded {
  readonly rewardItem: readonly number[];
  readonly rewardNum: readonly number[];
  readonly advertReward?: readonly number[];
  readonly advertRewardNum?: readonly number[];
}

/** A task is rewarded once, when it is done. */
export function finish(task: TaskInfo | null | undefined, progress: number, target = Infinity): E_MsgCode {
  // A recvTime above 0 means that the reward was taken. A task that is missing gives the same
  // answer.
  if (!task || task.recvTime > 0) return E_MsgCode.DataNotFound;
  // Callers may pass an undefined target when the quest has no row. The default of Infinity then
  // applies, and no finite progress is enough.
  if (progress < target) return E_MsgCode.ConditionNotMet;
  // The time is stamped before anything is paid. Callers test the returned code for truth, so they
  // rely on Success being falsy.
  task.recvTime = ITimer.getServerTime();
  return E_MsgCode.Success;
}

/** With a parameter of 1 the player has seen an advertisement for more, or has shared the game. */
function payOut(player: Player, { rewardItem, rewardNum, advertReward = [], advertRewardNum = [] }: Rewarded, param = 0): Outcome {
  const more = param === 1;
  return grantItems(player, [...rewardItem, ...(more ? advertReward : [])], [...rewardNum, ...(more ? advertRewardNum : [])]);
}

const inSlots = (tasks: readonly TaskInfo[], id: number): TaskInfo | undefined => tasks.find(({ taskId }) => taskId === id);

/**
 * Categories without an entry here are refused with ParamError in task/RecvTaskReward.
 */
export const taskClaims: Partial<Record<E_TaskCategory, Claim>> = {
  [E_TaskCategory.Achievement](player, questId, param) {
    const quest = CDAchievementQuest.getData(questId);
    const ladder = quest && CEAchievementQuest.achievementQuestMap.get(quest.achievementId);
    // Of all steps on the ladder, just the one that getAchievementId names for this player can be
    // claimed.
    if (!ladder || SDTask.getAchievementId(player, ladder.getKeys()) !== questId) return E_MsgCode.DataNotFound;
    if (SDTask.getAchievementTaskProcess(player, quest.achievementId) < quest.target) return E_MsgCode.ConditionNotMet;
    // Achievements have no TaskInfo to stamp, so they do without finish, and the claim is recorded
    // in this log instead.
    player.taskMgr.putAchievementTaskRewardLog(questId, ITimer.getServerTime());
    return payOut(player, quest, param);
  },

  [E_TaskCategory.Daily](player, questId, param) {
    const quest = CDDayQuest.getData(questId);
    const { taskMgr } = player;
    if (!quest) return E_MsgCode.DataNotFound;
    // Daily tasks are stored under slot numbers and not quest ids, so the task has to be searched
    // for by its taskId.
    const task = inSlots(taskMgr.getDailyTaskValues(), questId);
    const code = finish(task, SDTask.getDailyTaskProcess(player, questId), SDTask.getDailyTaskTarget(player, questId));
    if (!code) countDeed(player, E_TaskType.RecvDayTaskReward);
    return code || payOut(player, quest, param);
  },

  /** The next quest of the chain takes the place of the one that is done. */
  [E_TaskCategory.Main](player, questId) {
    const quest = CDMainQuest.getData(questId);
    const { taskMgr } = player;
    if (!quest) return E_MsgCode.DataNotFound;
    const code = finish(taskMgr.getMainTask(questId), SDTask.getMainTaskProcess(player, questId), quest.target);
    if (code) return code;
    // The finished quest leaves the map before its follower enters. A nextQuestId of 0 ends the
    // chain, and nothing is put in its place.
    taskMgr.removeMainTask(questId, true);
    if (quest.nextQuestId) taskMgr.putMainTask(quest.nextQuestId, TaskInfo.create({ taskId: quest.nextQuestId }));
    lastQuest.set(player, questId);
    inviteHeroes(player, questId);
    return payOut(player, quest);
  },

  [E_TaskCategory.BusinessBook](player, questId) {
    const quest = CDBusinessBookQuest.getData(questId);
    const bookId = player.taskMgr.businessBookLevel;
    // The quest is looked up in the current book, so one from an earlier or later book is not
    // found.
    const task = player.taskMgr.getBusinessBookTask(bookId)?.getTask(questId);
    const code = finish(task, SDTask.getBusinessBookTaskProcess(player, bookId, questId), quest?.target);
    // Without a quest row the target was undefined and finish has already refused, so nothing is
    // paid without a row.
    return code || !quest ? code : payOut(player, quest);
  },

  [E_TaskCategory.Passport](player, questId) {
    const quest = CDPermitQuest.getData(questId);
    const task = inSlots(player.taskMgr.getPassportTaskValues(), questId);
    const code = finish(task, SDTask.getPassportTaskProcess(player, questId), quest?.target);
    // These tasks bring experience for the pass and no items, which is why the bare code is
    // returned instead of payOut.
    if (!code && quest) player.passportMgr.exp += quest.rewardExp;
    return code;
  },
};

serve('task/RecvTaskReward', (player, { taskCategory, taskId, param }) => {
  const claim = taskClaims[taskCategory as E_TaskCategory];
  return claim ? claim(player, taskId, param) : E_MsgCode.ParamError;
});

serve('task/RecvBusinessBookReward', (player, { bookId }) => {
  const { taskMgr } = player;
  const tasks = taskMgr.getBusinessBookTask(bookId)?.getTaskValues() ?? [];
  // The check for an empty book is needed because some() on an empty list is false: the empty book
  // behind the last one would otherwise count as finished.
  if (bookId !== taskMgr.businessBookLevel || !tasks.length) return E_MsgCode.DataNotFound;
  // It is not enough that the quests are done; the reward of each must have been taken.
  if (tasks.some(({ recvTime }) => recvTime <= 0)) return E_MsgCode.ConditionNotMet;
  // Moving to the next book is also what marks this reward as taken, since a second request no
  // longer names the current book.
  openBook(player, bookId + 1);
  return grantItems(player, ...CEBusinessBookQuest.getBookReward(bookId));
});

export function claimTasks(player: Player, taskCategory: E_TaskCategory, tasks: readonly TaskInfo[]): void {
  // Each task becomes a request like the player's own, so the rules in taskClaims decide which are
  // due. No param is passed, and so the extras for an advertisement are left out.
  claimLeft(
    player,
    'task/RecvTaskReward',
    tasks.map(({ taskId }) => ({ taskCategory, taskId })),
  );
}

const questsIn = (bookId: number): number[] => CEBusinessBookQuest.questMap.get(bookId)?.getKeys() ?? [];

/** Behind the last book there is an empty one, which fills as soon as that book is written. */
function openBook({ taskMgr }: Player, bookId: number): void {
  taskMgr.businessBookLevel = bookId;
  taskMgr.putBusinessBookTask(bookId, TaskMap.create({ task: tasksOf(questsIn(bookId)) }));
}
// Pairs the stored tasks of the current book with the quest ids that the tables list for it.
// Before the first book is opened there is nothing to compare.
taskLists.push(({ taskMgr: { businessBookTask, businessBookLevel } }) => {
  const book = businessBookTask.get(businessBookLevel);
  return book ? [[book.task, questsIn(businessBookLevel)]] : [];
});

/**
 * For example, [3, 5] becomes { 3: { taskId: 3 }, 5: { taskId: 5 } }.
 */
export const tasksOf = (ids: readonly number[]): Record<number, { taskId: number }> =>
  Object.fromEntries(ids.map((taskId) => [taskId, { taskId }]));

/** All quests of the first pool, and one of each other that is not beyond the player. */
function drawDailyTasks(player: Player): CDDayQuest[] {
  // A quest without a preQuestType is open to everyone; the others need enough past progress in
  // the required kind of task.
  const isOpen = ({ preQuestType, preQuestParam, preQuestTarget }: CDDayQuest): boolean =>
    !preQuestType || SDTask.getHistoryTaskProcess(player, preQuestType, preQuestParam, E_TaskCategory.Daily) >= preQuestTarget;
  const quests = CDDayQuest.dataMap.getValues().filter(isOpen);
  // The pools are collected from the quests that passed the filter, so none is empty and the
  // random index always hits a quest. With three quests and a draw of 0.5 the index is floor(1.5)
  // = 1.
  return [...new Set(quests.map(({ randPool }) => randPool))].flatMap((pool) => {
    const all = quests.filter(({ randPool }) => randPool === pool);
    return pool === 0 ? all : all[Math.floor(random() * all.length)];
  });
}

eachDay((player, now) => {
  const { taskMgr } = player;
  taskMgr.dailyEndTime = TimerUtils.getDayZeroTime(now) + E_Timer.Day;
  // Rewards that are due have to be claimed before the map is cleared, or they would be lost with
  // it.
  claimTasks(player, E_TaskCategory.Daily, taskMgr.getDailyTaskValues());
  taskMgr.clearDailyTaskMap(true);
  // Slots are numbered from 1 in the order of the draw.
  for (const [i, { questId }] of drawDailyTasks(player).entries()) taskMgr.putDailyTask(i + 1, TaskInfo.create({ taskId: questId }));
  // Level 0 means that the player has no book yet, so this opens the first one once.
  if (!taskMgr.businessBookLevel) openBook(player, 1);
});
// No others are drawn until the next day.
taskLists.push(({ taskMgr }) => {
  // Quests that no longer have a row in the table are left out.
  const drawn = taskMgr.getDailyTaskValues().map(({ taskId }) => taskId);
  return [[taskMgr.dailyTask, drawn.filter((id) => CDDayQuest.getData(id)), true]];
});

/** Those of the tasks that count what happens while they are open. */
export const counting = <Q extends { readonly countType: number; readonly questType: number; readonly param: readonly number[] }>(
  tasks: readonly TaskInfo[],
  quest: (id: number) => Q | null,
): [TaskInfo, Q | null][] =>
  tasks.map((task) => {
    // Each task stays in the list, paired with null when its quest has no row or counts in another
    // way.
    const row = quest(task.taskId);
    return [task, row?.countType === E_TaskCountType.Open ? row : null];
  });
openTasks.push(
  ({ taskMgr }) => counting(taskMgr.getMainTaskValues(), (id) => CDMainQuest.getData(id)),
  ({ taskMgr }) => counting(taskMgr.getPassportTaskValues(), (id) => CDPermitQuest.getData(id)),
);
