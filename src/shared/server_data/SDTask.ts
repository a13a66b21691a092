/** How far quests have come. A quest is done when its progress reaches its target. */
import { ITimer } from '../../api/timer/ITimer';
import {
  CDBingoQuest,
  CDBusinessBookQuest,
  CDChapterAuto,
  CDCustomer,
  CDDayQuest,
  CDDrawBasic,
  CDDrawTask,
  CDFundReward,
  CDGuildQuest,
  CDGuildRedPacket,
  CDHeroQuest,
  CDLimitRankBasic,
  CDLimitRankTarget,
  CDLimitTimeActQuest,
  CDMainQuest,
  CDMiniWorldQuest,
  CDPermitQuest,
  CDPlotQuest,
  CDRelicQuest,
  CDSevenDayQuest,
  CDWeaponTask,
} from '../../data/excel';
import type { Player, TaskInfo } from '../../data/struct';
import { E_PlayerPropertyId, E_ResId, E_TaskCategory, E_TaskCountType, E_TaskType } from '../enums';
import { CERelicQuest } from '../excel_extend/activity';
import { CECustomerLevel } from '../excel_extend/customer';
import { CEDevice, CEDeviceLevel } from '../excel_extend/device';
import { CEPlotQuest } from '../excel_extend/plot';
import { CEAchievementQuest, CEMainQuest } from '../excel_extend/task';
import { SDActivity } from './SDActivity';
import { SDBattleLevel } from './SDBattleLevel';
import { SDDevice } from './SDDevice';
import { SDPlayer } from './SDPlayer';
import { SDStreet } from './SDStreet';
import { HIGHEST, TASK_STATES } from './taskStates';

interface Condition {
  readonly questType: number;
  readonly param: readonly number[];
}
/** Quests whose tables say how they are counted. */
interface Quest extends Condition {
  readonly countType: number;
}
type Tasks = { getValues(): TaskInfo[] } | null | undefined;

export class SDTask {
  /** Customers whom the accepted tasks of the street's shops still look for. */
  static customerList: number[] = [];

  static getMainTaskProcess(player: Player, questId: number): number {
    const quest = CDMainQuest.getData(questId);
    if (quest?.questType === E_TaskType.RecvSevenTaskReward && SDActivity.getNewServerHappyTime(player) <= 0) return quest.target;
    return progress(player, quest, questId, E_TaskCategory.Main, player.taskMgr.mainTask);
  }

  static getDailyTaskProcess(player: Player, questId: number): number {
    const quest = CDDayQuest.getData(questId);
    if (!quest) return 0;
    if (quest.questType !== E_TaskType.AllDailyTask) return openCount(player, quest, questId, player.taskMgr.dailyTask);
    return SDTask.getHistoryTaskProcess(player, quest.questType, quest.param, E_TaskCategory.Daily, questId);
  }

  /** To do them all takes the day's other quests, but for those that this release doesn't know. */
  static getDailyTaskTarget({ taskMgr }: Player, questId: number): number {
    const quest = CDDayQuest.getData(questId);
    if (quest?.questType !== E_TaskType.AllDailyTask) return quest?.target ?? Infinity;
    return taskMgr.getDailyTaskValues().filter(({ taskId }) => CDDayQuest.getData(taskId)).length - 1;
  }

  static getAchievementTaskProcess(player: Player, groupId: number): number {
    const quest = CEAchievementQuest.achievementQuestMap.get(groupId)?.getValues()[0];
    return quest ? SDTask.getHistoryTaskProcess(player, quest.questType, quest.param, E_TaskCategory.Achievement, groupId) : 0;
  }

  static getBusinessBookTaskProcess(player: Player, bookId: number, questId: number): number {
    const book = player.taskMgr.getBusinessBookTask(bookId);
    return book ? progress(player, CDBusinessBookQuest.getData(questId), questId, E_TaskCategory.BusinessBook, book.task) : 0;
  }

  static getWeaponTaskProcess(player: Player, activityId: number, questId: number): number {
    const tasks = player.activityMgr.getActivity(activityId)?.task;
    return progress(player, CDWeaponTask.getData(questId), questId, E_TaskCategory.Weapon, tasks);
  }

  static getSevenDayTaskProcess(player: Player, activityId: number, day: number, questId: number): number {
    const tasks = player.activityMgr.getActivity(activityId)?.getTaskMap(day)?.task;
    return progress(player, CDSevenDayQuest.getData(questId), questId, E_TaskCategory.SevenDay, tasks);
  }

  static getLimitRankTaskProcess(player: Player, targetId: number): number {
    const target = CDLimitRankTarget.getData(targetId);
    const season = CDLimitRankBasic.getData(target?.basicId);
    const sprint = season && player.activityMgr.getLimitRankActivity(season.serverRankType);
    const task = sprint?.getTask(targetId);
    // What the player has goes on growing: the server notes what it was at the end, and takes away what had not begun.
    if (sprint && sprint.endTime <= ITimer.getServerTime() && (!task || task.value)) return task?.value ?? 0;
    return progress(player, target, targetId, E_TaskCategory.LimitRankTask, sprint?.task);
  }

  static getBingoTaskProcess(player: Player, questId: number): number {
    return openCount(player, CDBingoQuest.getData(questId), questId, player.activityMgr.bingoActivity.task);
  }

  static getPassportTaskProcess(player: Player, questId: number): number {
    return progress(player, CDPermitQuest.getData(questId), questId, E_TaskCategory.Passport, player.taskMgr.passportTask);
  }

  static getHeroTaskProcess(player: Player, buildingId: number, questId: number): number {
    const quest = CDHeroQuest.getData(questId);
    const tasks = player.business.streetMgr.getBuilding(buildingId)?.heroTask.taskInfo;
    return quest ? openCount(player, quest, questId, tasks, quest.param) : 0;
  }

  static getLuckDrawTaskProcess(player: Player, questId: number): number {
    const quest = CDDrawTask.getData(questId);
    const pool = CDDrawBasic.getData(quest?.cardPool);
    const tasks = pool && player.luckDrawMgr.getLuckDrawInfo(pool.type)?.task;
    return progress(player, quest, questId, E_TaskCategory.DrawActiveTask, tasks);
  }

  /** The period counts what its quests ask for in statistics of its own. */
  static getRelicTaskProcess(player: Player, questId: number): number {
    const quest = CDRelicQuest.getData(questId);
    if (quest?.countType === E_TaskCountType.Open) return counted(player, quest.questType, quest.param, [E_TaskCategory.Relic]);
    return progress(player, quest, questId, E_TaskCategory.Relic, null);
  }

  /** Last of all in a chapter: the next one begins with it, and its tasks are out of sight then. */
  static isRelicCanRecvChapterReward({ activityMgr: { relicActivity } }: Player, chapterId: number): boolean {
    const quests = CERelicQuest.task.get(chapterId) ?? [];
    const isTaken = relicActivity.getTaskChapterRewardRecvLog(chapterId) > 0;
    return !isTaken && quests.length > 0 && quests.every(({ id }) => relicActivity.getTaskRewardRecvLog(id) > 0);
  }

  static getMiniWorldDailyTaskProcess(player: Player, questId: number): number {
    const tasks = player.miniWorldMgr.dailyTask.dailyTask;
    return progress(player, CDMiniWorldQuest.getData(questId), questId, E_TaskCategory.MiniWorldDailyTask, tasks);
  }

  static getGuildDailyTaskProcess(player: Player, questId: number): number {
    return openCount(player, CDGuildQuest.getData(questId), questId, player.guildMgr.dailyTask);
  }

  static getGuildRedPacketTaskProcess(player: Player, packetId: number): number {
    return openCount(player, CDGuildRedPacket.getData(packetId), packetId, player.guildMgr.redPacket);
  }

  static getPlotTaskProcess(player: Player, questId: number): number {
    const quest = CDPlotQuest.getData(questId);
    return quest ? SDTask.getHistoryTaskProcess(player, quest.questType, quest.param, E_TaskCategory.PlotTask, questId) : 0;
  }

  static plotTaskFinishNum(player: Player, plotId: number): number {
    const quests = CEPlotQuest.plotTask.get(plotId)?.getValues() ?? [];
    return quests.filter(({ id, target }) => SDTask.getPlotTaskProcess(player, id) >= target).length;
  }

  static plotTaskFinishState(player: Player, plotId: number): boolean {
    return SDTask.plotTaskFinishNum(player, plotId) === (CEPlotQuest.plotTask.get(plotId)?.size() ?? 0);
  }

  static getLimitTimeTaskProcess(player: Player, questId: number): number {
    const tasks = player.activityMgr.limitTimeTaskActivity.task;
    return progress(player, CDLimitTimeActQuest.getData(questId), questId, E_TaskCategory.LimitTimeTask, tasks);
  }

  static getFundTaskProcess(player: Player, rewardId: number): number {
    const reward = CDFundReward.getData(rewardId);
    return reward ? SDTask.getHistoryTaskProcess(player, reward.questType, reward.param, E_TaskCategory.FunTask, rewardId) : 0;
  }

  /** The first quest of an achievement that was not rewarded yet; 0 when all were. */
  static getAchievementId({ taskMgr }: Player, questIds: readonly number[]): number {
    return questIds.find((id) => taskMgr.getAchievementTaskRewardLog(id) <= 0) ?? 0;
  }

  static isFinishDayTask(player: Player, activityId: number, day: number): boolean {
    const all = player.activityMgr.getActivity(activityId)?.getTaskMap(day)?.getTaskValues() ?? [];
    const tasks = all.filter(({ taskId }) => CDSevenDayQuest.getData(taskId));
    const isFinished = ({ taskId, recvTime }: TaskInfo): boolean =>
      recvTime > 0 ||
      SDTask.getSevenDayTaskProcess(player, activityId, day, taskId) >= (CDSevenDayQuest.getData(taskId)?.target ?? Infinity);
    return tasks.length > 0 && tasks.every(isFinished);
  }

  /** Devices pay with books, too, from the quest on that teaches what they are for. */
  static isMainQuestCanDropBook({ taskMgr }: Player): boolean {
    const lesson = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.HeroLevelUpCount);
    const [current] = taskMgr.getMainTaskKeys();
    return !lesson || !current || CEMainQuest.taskSortCompareNum(current, lesson.questId) <= 0;
  }

  /** The player's customers with a label who are at least that close to him. */
  static getCustomerTagLevelCount({ business: { customerMgr } }: Player, label: number, level: number): number {
    return customerMgr
      .getTypeInfoValues()
      .filter(({ id, favorability }) => CDCustomer.getData(id)?.label.includes(label) && closeness(id, favorability) >= level).length;
  }

  /** Looks up anew whom the tasks of the shops ask for. */
  static getFindCustomerList(player: Player): void {
    SDTask.customerList = SDStreet.getOpenedBuildingList(player).flatMap(({ heroTask }) => {
      if (heroTask.acceptTime <= 0 || heroTask.recvTime > 0) return [];
      return heroTask.getTaskInfoValues().flatMap((task) => {
        const quest = CDHeroQuest.getData(task.taskId);
        return quest?.questType === E_TaskType.FindSpecialCustomer ? quest.param.filter((id) => task.getValueMap(id) <= 0) : [];
      });
    });
  }

  /** The thing that a quest counts deeds for, if it names one. A photo's first parameter is how it was taken, the second what it shows. */
  static getSubject(questType: E_TaskType, param: readonly number[]): number | undefined {
    return param[questType === E_TaskType.PhotoDevice ? 1 : 0];
  }

  /** What was counted since the quest opened. Only customers of the list count for the quests about certain ones. */
  static getOpenTaskProcess(player: Player, questType: E_TaskType, task: TaskInfo | null, customers: readonly number[] = []): number {
    // The best day counts where a quest lasts for several.
    if (questType === E_TaskType.OnlineTime) return Math.max(SDPlayer.getTodayOnlineTime(player), task?.value ?? 0);
    if (!task) return 0;
    if (questType !== E_TaskType.RecruitSpecialCustomer && questType !== E_TaskType.FindSpecialCustomer) return task.value;
    return customers.reduce((sum, id) => sum + task.getValueMap(id), 0);
  }

  /** What the player has reached at all: his present state, or else what the server has counted. */
  static getHistoryTaskProcess(
    player: Player,
    questType: E_TaskType,
    param: readonly number[],
    category: E_TaskCategory,
    _questId = 0,
  ): number {
    const state = TASK_STATES[questType];
    // What a period of the relics counts for itself is counted for all, too.
    if (!state) return counted(player, questType, param, category === E_TaskCategory.Relic ? [FOR_ALL] : [FOR_ALL, category]);
    const reached = Math.floor(state(player, param));
    return HIGHEST.includes(questType) ? Math.max(reached, counted(player, questType, param, [FOR_ALL])) : reached;
  }

  /** 1 when the small level is passed; with `current` also while the fight on it is just won. */
  static passLevel({ chapter }: Player, current: boolean, levelId: number): number {
    const row = CDChapterAuto.getData(levelId);
    if (!row) return 0;
    const position = { chapterId: row.chapterId, bossLevel: row.level, autoFightId: row.smallLevel };
    const key = SDBattleLevel.levelToStr(position);
    return chapter.getPassLog(key) > 0 || (current && chapter.autoFightPass && SDBattleLevel.levelToStr(chapter) === key) ? 1 : 0;
  }

  /** Halls and shops with a hero stationed there. */
  static getAccreditCount({ business }: Player): number {
    const places = [...business.getVenueValues(), ...business.streetMgr.getBuildingValues()];
    return places.filter(({ accreditMgr }) => accreditMgr.getAccreditHeroValues().some((id) => id > 0)).length;
  }

  /** Of what is earned in a minute, all that comes in counts, not the player's own share. */
  static getPlayerProperty(player: Player, property: E_PlayerPropertyId): number {
    const earned = EARNED[property];
    if (earned) return player.business.getEarnSpeed(earned);
    if (property > E_PlayerPropertyId.BattlePropertyStar && property < E_PlayerPropertyId.BattlePropertyEnd)
      return SDPlayer.getPlayerAttr(player).get(property) ?? 0;
    return player.getProperty(property);
  }

  /** Small levels that the best device of a type has reached within a level. */
  static getDeviceLevelMiniLevel(player: Player, deviceType: number, level: number): number {
    const reached = (CEDevice.deviceTypeMap.get(deviceType) ?? []).map((device) => ({
      device,
      level: SDDevice.getCurrentDeviceLevel(player, device.id)?.level ?? 0,
    }));
    const best = reached.reduce((a, b) => (b.level > a.level ? b : a), reached[0]);
    if (!best?.level || best.level < level) return 0;
    if (best.level > level) return CEDeviceLevel.deviceLevelMap.get(best.device.id)?.get(level)?.subLevelNum ?? 0;
    return player.business.getVenue(best.device.venueId)?.getDevice(best.device.id)?.subLevel ?? 0;
  }
}

/** The group of the statistics that every kind of quest reads. */
const FOR_ALL = 0;
const EARNED: Partial<Record<E_PlayerPropertyId, E_ResId>> = {
  [E_PlayerPropertyId.CoinPerMin]: E_ResId.Coin,
  [E_PlayerPropertyId.BookPerMin]: E_ResId.Book,
  [E_PlayerPropertyId.BatteryPerMin]: E_ResId.EnergyShards,
};

const closeness = (customer: number, favorability: number): number => CECustomerLevel.getCustomerLevel(customer, favorability)?.level ?? 0;

function progress(player: Player, quest: Quest | null, questId: number, category: E_TaskCategory, tasks: Tasks): number {
  if (quest?.countType === E_TaskCountType.Open) return openCount(player, quest, questId, tasks);
  if (quest?.countType !== E_TaskCountType.History) return 0;
  return SDTask.getHistoryTaskProcess(player, quest.questType, quest.param, category, questId);
}

function openCount(player: Player, quest: Condition | null, questId: number, tasks: Tasks, customers?: readonly number[]): number {
  const task = tasks?.getValues().find(({ taskId }) => taskId === questId) ?? null;
  return quest ? SDTask.getOpenTaskProcess(player, quest.questType, task, customers) : 0;
}

/** The server counts by type, and once more by type and parameter. */
function counted(player: Player, questType: E_TaskType, param: readonly number[], groups: readonly number[]): number {
  const about = SDTask.getSubject(questType, param);
  return groups.reduce((sum, group) => {
    const statistics = player.taskMgr.getTaskHistoryStatistics(group);
    if (!statistics) return sum;
    return sum + (about === undefined ? statistics.getCount(questType) : statistics.getParamCount(`${questType}_${about}`));
  }, 0);
}
