// What waits for players on a new server: seven days of tasks, a weapon for three of them, and rewards for staying online.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDNewHappyReward, CDOnlineReward, CDSevenDayQuest, CDWeaponTask } from '../../src/data/excel';
import { ActivityInfo, type Player, TaskMap } from '../../src/data/struct';
import { E_ActivityId, E_MsgCode, E_RewardType, E_WeaponType } from '../../src/shared/enums';
import { CESevenDayQuest, CESevenDayReward } from '../../src/shared/excel_extend/activity';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, each, eachDay } from '../days';
import { grant, grantItems, grantPrize } from '../goods';
import { serve } from '../serve';
import { taskLists } from '../taskLists';
import { finish, tasksOf } from './tasks';

const { SevenDay_NZ, Weapon_HJQB } = E_ActivityId;
const tasksOn = (day: number): number[] => CESevenDayQuest.dayMap.get(SevenDay_NZ)?.get(day)?.getKeys() ?? [];

// The online rewards of the past day are claimed before their logs are cleared: the handler tells
// a taken tier from an open one by them, and with empty logs a taken tier would be given out
// again. The requests carry just an id and no buyMethod, so the extra reward isn't collected here.
eachDay((player, now, since) => {
  const { activityMgr } = player;
  claimLeft(player, 'activity/RecvOnlineReward', each('id', CDOnlineReward.dataMap.getKeys()));
  activityMgr.clearRecvOnlineRewardLogMap();
  activityMgr.clearRecvOnlineRewardExtraLogMap();
  // Made once and not replaced here, so progress on the weapon's tasks outlives the change of day.
  if (!activityMgr.getActivity(Weapon_HJQB))
    activityMgr.putActivity(Weapon_HJQB, ActivityInfo.create({ id: Weapon_HJQB, task: tasksOf(CDWeaponTask.dataMap.getKeys()) }));
  const left = SDActivity.getNewServerHappyTime(player);
  const carnival = activityMgr.getActivity(SevenDay_NZ) ?? ActivityInfo.create({ id: SevenDay_NZ });
  if (left <= 0) {
    // The sum is what was left at the previous run, so only the first run after the end claims.
    // With -5 hours left and 24 gone by, 19 is positive; a day later -29 and 24 give -5, and
    // nothing happens.
    if (left + now - since > 0) claimCarnival(player, carnival);
    return;
  }
  activityMgr.putActivity(SevenDay_NZ, carnival);
  // Lists are laid out one day ahead: when getCreateDays gives 2, days up to 3 get theirs, with
  // any that were missed in between. An existing list is kept, since a new one would lose its
  // progress.
  for (const day of CESevenDayQuest.dayMap.get(SevenDay_NZ)?.getKeys() ?? [])
    if (day <= SDPlayer.getCreateDays(player) + 1 && !carnival.getTaskMap(day))
      carnival.putTaskMap(day, TaskMap.create({ task: tasksOf(tasksOn(day)) }));
});
taskLists.push(
  ({ activityMgr }) => {
    const info = activityMgr.getActivity(Weapon_HJQB);
    return info && info.recvReward <= 0 ? [[info.task, CDWeaponTask.dataMap.getKeys()]] : [];
  },
  (player) => {
    const days = player.activityMgr.getActivity(SevenDay_NZ)?.taskMap;
    if (!days || SDActivity.getNewServerHappyTime(player) <= 0) return [];
    // Keys and values are matched by position, so both must come in the same order.
    return days.getKeys().map((day, i) => [days.getValues()[i].task, tasksOn(day)]);
  },
);

/** When its days are over nobody can open it any more: what was reached and not taken comes by mail. */
function claimCarnival(player: Player, { taskMap }: ActivityInfo): void {
  const activityId = SevenDay_NZ;
  // Tasks go first: each one claimed adds its rewardExp to taskExp, and the level rewards further
  // down are measured by that sum. The other way round, levels reached only through these tasks
  // would be missed.
  for (const day of taskMap.getKeys()) {
    const tasks = taskMap.get(day)?.getTaskKeys() ?? [];
    claimLeft(
      player,
      'activity/RecvSevenDayTaskReward',
      tasks.map((taskId) => ({ activityId, day, taskId })),
    );
  }
  const levels = CESevenDayReward.sevenDayReward.get(activityId)?.getKeys() ?? [];
  claimLeft(
    player,
    'activity/RecvSevenDayReward',
    levels.map((level) => ({ activityId, level })),
  );
  claimLeft(player, 'activity/RecvNewHappyReward', each('rewardId', CDNewHappyReward.dataMap.getKeys()));
}

serve('activity/RecvSevenDayTaskReward', (player, { activityId, day, taskId }) => {
  const quest = CDSevenDayQuest.getData(taskId);
  const info = player.activityMgr.getActivity(activityId);
  const code = finish(
    info?.getTaskMap(day)?.getTask(taskId),
    SDTask.getSevenDayTaskProcess(player, activityId, day, taskId),
    quest?.target,
  );
  if (code || !quest || !info) return code;
  // Points add up, and RecvSevenDayReward compares them without spending: at 120 points the levels
  // that need 50 and 100 can both be taken, in either order.
  info.taskExp += quest.rewardExp;
  return grantItems(player, quest.rewardItem, quest.rewardNum);
});

serve('activity/RecvSevenDayReward', (player, { activityId, level }) => {
  const step = CESevenDayReward.sevenDayReward.get(activityId)?.get(level);
  const info = player.activityMgr.getActivity(activityId);
  if (!step || !info || info.getTaskExpRewardLog(level) > 0) return E_MsgCode.DataNotFound;
  if (info.taskExp < step.needExp) return E_MsgCode.ConditionNotMet;
  info.putTaskExpRewardLog(level, ITimer.getServerTime());
  return grant(player, step.itemType, step.rewardItem, step.rewardNum);
});

/** For the points that the carnival's goods bring. They are not spent. */
serve('activity/RecvNewHappyReward', (player, { rewardId }) => {
  const row = CDNewHappyReward.getData(rewardId);
  if (!row) return E_MsgCode.DataNotFound;
  if (player.activityMgr.getNewHappyRewardLog(rewardId) > 0) return E_MsgCode.AlreadyReceived;
  if (player.getRes(row.needItem) < row.needNum) return E_MsgCode.ConditionNotMet;
  // The points stay with the player, so this entry alone keeps the same reward from being claimed
  // twice.
  player.activityMgr.putNewHappyRewardLog(rewardId, ITimer.getServerTime());
  return grantPrize(player, row);
});

serve('activity/RecvWeaponActivityTaskReward', (player, { activityId, taskId }) => {
  const quest = CDWeaponTask.getData(taskId);
  const task = player.activityMgr.getActivity(activityId)?.getTask(taskId);
  const code = finish(task, SDTask.getWeaponTaskProcess(player, activityId, taskId), quest?.target);
  return code || !quest ? code : grantItems(player, quest.rewardItem, quest.rewardNum);
});

serve('activity/RecvWeaponActivityReward', (player, { activityId }) => {
  const info = player.activityMgr.getActivity(activityId);
  // The id must be the weapon's own. The carnival keeps its tasks by day in taskMap, and with an
  // empty task list the next check would find nothing open and let the weapon go.
  if (activityId !== Weapon_HJQB || !info || info.recvReward > 0) return E_MsgCode.DataNotFound;
  if (info.getTaskValues().some(({ recvTime }) => recvTime <= 0)) return E_MsgCode.ConditionNotMet;
  info.recvReward = ITimer.getServerTime();
  grant(player, [E_RewardType.Weapon], [E_WeaponType.HeiJingQuanBi], [1]);
  return E_MsgCode.Success;
});

/** The extra reward is the same once more, for those who have taken the first. */
serve('activity/RecvOnlineReward', (player, { id, buyMethod }) => {
  const { activityMgr } = player;
  const tier = CDOnlineReward.getData(id);
  if (!tier) return E_MsgCode.ParamError;
  const isTaken = activityMgr.getRecvOnlineRewardLog(id) > 0;
  // With a buyMethod the request is for the extra reward: the first must be taken, the tier must
  // have an extraType, and the extra must not be logged yet. Without one, the first reward must
  // still be open.
  if (buyMethod ? !isTaken || !tier.extraType || activityMgr.getRecvOnlineRewardExtraLog(id) > 0 : isTaken) return E_MsgCode.DataNotFound;
  if (SDPlayer.getTodayOnlineTime(player) < tier.onlineTime) return E_MsgCode.ConditionNotMet;
  if (buyMethod) activityMgr.putRecvOnlineRewardExtraLog(id, ITimer.getServerTime());
  else activityMgr.putRecvOnlineRewardLog(id, ITimer.getServerTime());
  return grantItems(player, tier.rewardItem, tier.rewardNum);
});
