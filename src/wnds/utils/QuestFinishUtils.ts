// Notices when a task becomes done. What was done before the login stays silent.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { CDDayQuest, CDHeroQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_TaskInfo, type Player, TaskInfo } from '../../data/struct';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { E_TaskType } from '../../shared/enums';
import { CEAchievementQuest } from '../../shared/excel_extend/task';
import { SDTask } from '../../shared/server_data/SDTask';
import { E_QuestFromType, QuestHintBoard } from '../com/QuestHintBoard';

/** Quests that were seen undone in this login. */
const undone: Readonly<Record<E_QuestFromType.dailyTask | E_QuestFromType.Achievement, Set<number>>> = {
  [E_QuestFromType.dailyTask]: new Set(),
  [E_QuestFromType.Achievement]: new Set(),
};
/** Tasks of the shops' heroes that need no hint any more, by shop group and quest. */
const doneHeroTasks = new Set<string>();
let looks = 0;

export class QuestFinishUtils {
  static init(): void {
    QuestFinishUtils.destroy();
    const player = MyServer.sdPlayer;
    for (const { id, heroTask } of player.business.streetMgr.getBuildingValues())
      for (const { taskId } of heroTask.getTaskInfoValues())
        if (isHeroTaskDone(player, id, taskId)) doneHeroTasks.add(`${heroTask.taskGroupId}_${taskId}`);
    IAsync.on(TaskInfo.EVENT_ID, QuestFinishUtils, checkHeroTask);
    ITimer.frameLoop(1, QuestFinishUtils, look);
  }

  static destroy(): void {
    ITimer.clearAll(QuestFinishUtils);
    IAsync.offCaller(QuestFinishUtils);
    for (const seen of [...Object.values(undone), doneHeroTasks]) seen.clear();
    looks = 0;
    QuestHintBoard.clear();
  }
}

/** One kind of task in each frame. While an answer is on its way, the player's state may be half of the old and half of the new. */
function look(): void {
  if (ProtoRpcTracker.isNetReqDoing()) return;
  if (++looks % 2) checkAchievements(MyServer.sdPlayer);
  else checkDailyTasks(MyServer.sdPlayer);
}

function checkDailyTasks(player: Player): void {
  for (const { taskId } of player.taskMgr.getDailyTaskValues()) {
    const quest = CDDayQuest.getData(taskId);
    if (quest && quest.questType !== E_TaskType.AllDailyTask)
      watch(E_QuestFromType.dailyTask, taskId, SDTask.getDailyTaskProcess(player, taskId) >= quest.target);
  }
}

function checkAchievements(player: Player): void {
  for (const quests of CEAchievementQuest.achievementQuestMap.getValues()) {
    const quest = quests.get(SDTask.getAchievementId(player, quests.getKeys()));
    if (quest)
      watch(E_QuestFromType.Achievement, quest.questId, SDTask.getAchievementTaskProcess(player, quest.achievementId) >= quest.target);
  }
}

function watch(from: keyof typeof undone, questId: number, isDone: boolean): void {
  if (!isDone) undone[from].add(questId);
  else if (undone[from].delete(questId)) QuestHintBoard.add(0, questId, from);
}

/** Each customer found is news, also when others are still missing. */
function checkHeroTask(taskId: number, field: number, customerId: number): void {
  const player = MyServer.sdPlayer;
  const building = player.business.streetMgr.getBuildingValues().find(({ heroTask }) => heroTask.getTaskInfo(taskId));
  if (!building) return;
  const { id: buildingId, heroTask } = building;
  const key = `${heroTask.taskGroupId}_${taskId}`;
  if (doneHeroTasks.has(key)) return;
  const tell = QuestHintBoard.add.bind(null, heroTask.taskGroupId, 0, E_QuestFromType.heroTask);
  if (field === E_TaskInfo.VALUE_MAP) tell({ buildingId, customerId });
  else if (isHeroTaskDone(player, buildingId, taskId)) {
    doneHeroTasks.add(key);
    tell({ buildingId, isDone: true });
  }
}

const isHeroTaskDone = (player: Player, buildingId: number, taskId: number): boolean =>
  SDTask.getHeroTaskProcess(player, buildingId, taskId) >= (CDHeroQuest.getData(taskId)?.target ?? Infinity);
