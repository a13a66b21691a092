// Badges of tasks.
import { CDBusinessBookQuest, CDMainQuest, CDNewHappyReward, CDPermitQuest, CDSevenDayQuest, CDSevenDayReward } from '../../data/excel';
import type { Player, TaskInfo } from '../../data/struct';
import { E_ActivityId, E_FreeGoodsId, E_TaskCategory, E_RedPointType as K } from '../../shared/enums';
import { CEAchievementQuest } from '../../shared/excel_extend/task';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDShop } from '../../shared/server_data/SDShop';
import { SDTask } from '../../shared/server_data/SDTask';
import { isOffered } from '../kit/tasks';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

/** Some task is done and not rewarded. */
const anyDone = (tasks: readonly TaskInfo[], progress: (id: number) => number, target: (id: number) => number | undefined): boolean =>
  tasks.some(({ taskId, recvTime }) => recvTime <= 0 && progress(taskId) >= (target(taskId) ?? Infinity));

/**
 * What each category asks before it shows a red point. In anyDone a missing target becomes
 * Infinity, so a task without a config row never counts as done, and a recvTime above 0 rules out
 * a task already rewarded.
 */
const QUESTS: Partial<Record<E_TaskCategory, (player: Player) => boolean>> = {
  [E_TaskCategory.Achievement]: (player) =>
    CEAchievementQuest.achievementQuestMap.getValues().some((ladder) => {
      // The same step that getAchievementTaskList picks, under the same test of its type, so the
      // red point stands for a step that the page really lists.
      const quest = ladder.get(SDTask.getAchievementId(player, ladder.getKeys()));
      return !!quest && isOffered(quest.questType) && SDTask.getAchievementTaskProcess(player, quest.achievementId) >= quest.target;
    }),
  // The list is not filtered here, so the task for doing all daily tasks counts as well as the
  // single ones.
  [E_TaskCategory.Daily]: (player) =>
    anyDone(
      player.taskMgr.getDailyTaskValues(),
      (id) => SDTask.getDailyTaskProcess(player, id),
      (id) => SDTask.getDailyTaskTarget(player, id),
    ),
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
  // Only the tasks of the present book level are looked at. If the player has no tasks for that
  // level the list is empty and the answer false.
  [E_TaskCategory.BusinessBook](player) {
    const { businessBookLevel } = player.taskMgr;
    return anyDone(
      player.taskMgr.getBusinessBookTask(businessBookLevel)?.getTaskValues() ?? [],
      (id) => SDTask.getBusinessBookTaskProcess(player, businessBookLevel, id),
      (id) => CDBusinessBookQuest.getData(id)?.target,
    );
  },
};

/**
 * Null while weeklyTaskState is false, even if the player still has the activity. The carnival
 * rules below then find no days and no points to claim.
 */
const carnival = ({ activityMgr }: Player) =>
  ButtonActiveUtils.weeklyTaskState() ? activityMgr.getActivity(E_ActivityId.SevenDay_NZ) : null;

/**
 * A time of exactly 0 still counts as open; only a negative one closes it.
 */
const isNewHappyOpen = (player: Player): boolean => ButtonActiveUtils.weeklyTaskState() && SDActivity.getNewServerBuyTime(player) >= 0;

// Runs when the module is loaded, so importing it is all that is needed to have the rules.
addRedPointRules({
  // A category without an entry in QUESTS is logged as an error and answered with false, so one
  // wrong argument doesn't stop the other red points.
  [K.taskCanReceiveReward](player, { taskType }) {
    const isDone = QUESTS[taskType];
    if (!isDone) console.error('没有此任务！！！');
    return !!isDone?.(player);
  },
  // Lit until WndMixTask puts the mark to rest for the day.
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
  // With 60 points each level that needs 60 or less lights this, unless its log is above 0. These
  // are the same conditions under which showStep lets a box be claimed.
  [K.WeeklyPointCanReceiveReward](player) {
    const activity = carnival(player);
    const rows = CDSevenDayReward.dataMap.getValues();
    return !!activity && rows.some(({ level, needExp }) => needExp <= activity.taskExp && activity.getTaskExpRewardLog(level) <= 0);
  },
  [K.NewHappyCanReceiveFreeReward]: (player) => isNewHappyOpen(player) && SDShop.getGoodsStock(player, E_FreeGoodsId.NewHappyFree) > 0,
  // One entry is enough: not yet rewarded, and the player holds at least needNum of its needItem.
  [K.NewHappyCanReceiveReward]: (player) =>
    isNewHappyOpen(player) &&
    CDNewHappyReward.dataMap
      .getValues()
      .some(({ id, needItem, needNum }) => player.activityMgr.getNewHappyRewardLog(id) <= 0 && player.getRes(needItem) >= needNum),
});
