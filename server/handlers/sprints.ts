// Ranking sprints: one a day since the server opened, over and over. The result of each is shown for another day.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDChapterAuto, CDLimitRankBasic, CDLimitRankGift, CDLimitRankTarget } from '../../src/data/excel';
import { Activity, LimitRankActivity, type Player, type TaskInfo } from '../../src/data/struct';
import { E_LimitRankType, E_MsgCode, E_ResId, E_ServerActivityType, E_TaskCountType } from '../../src/shared/enums';
import { CELimitRankGift, CELimitRankReward, CELimitRankTarget } from '../../src/shared/excel_extend/activity';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, each, eachDay } from '../days';
import { openTasks } from '../deeds';
import { endings } from '../endings';
import { grantPrize } from '../goods';
import { Kept } from '../kept';
import { rungOf } from '../others';
import { serve } from '../serve';
import { taskLists } from '../taskLists';
import { keepPlaces, payPlace } from './rankLists';
import { rankValues } from './ranks';
import { restock, saleRules } from './shop';
import { counting, finish, tasksOf } from './tasks';

/** The highest power that he has shown: who changes his formation gains nothing that he had before. */
const highest = new Kept<number>('power');
export const notePower = (player: Player): unknown => highest.set(player, Math.max(highest.get(player) ?? 0, player.playerInfo.power));

const targetsOf = (sprintId: number): number[] => (CELimitRankTarget.typeMap.get(sprintId) ?? []).map(({ id }) => id);

eachDay((player, now, since) => {
  for (const sprint of player.activityMgr.getLimitRankActivityValues()) {
    if (since >= sprint.endTime || sprint.endTime > now) continue;
    claimLeft(player, 'activity/RecvLimitRankTaskReward', each('taskId', sprint.getTaskKeys()));
    // What he has goes on growing, and was not reached in time.
    const isMissed = ({ taskId, recvTime }: TaskInfo): boolean =>
      recvTime <= 0 && CDLimitRankTarget.getData(taskId)?.countType === E_TaskCountType.History;
    for (const task of sprint.getTaskValues().filter(isMissed)) {
      task.value = SDTask.getLimitRankTaskProcess(player, task.taskId);
      if (!task.value) sprint.removeTask(task.taskId, true);
    }
  }
  const sprints = CDLimitRankBasic.dataMap.getValues();
  if (!sprints.length) return;
  const today = TimerUtils.getDayZeroTime(now);
  const past = Math.round((today - TimerUtils.getDayZeroTime(player.playerInfo.serverOpenTime)) / E_Timer.Day);
  const { id, serverRankType: type } = sprints[past % sprints.length];
  const [startTime, endTime] = [today, today + E_Timer.Day];
  const times = { startTime, endTime, showTime: endTime + E_Timer.Day };
  const value1 = Math.max(highest.get(player) ?? 0, SDPlayer.getBattleTotalPower(player, player.heroMgr.onBattleTeam));
  player.activityMgr.putActivityInfo(type, Activity.create({ type, id, ...times, value1 }));
  player.activityMgr.putLimitRankActivity(type, LimitRankActivity.create({ id, ...times, task: tasksOf(targetsOf(id)) }));
  restock(
    player,
    (CELimitRankGift.typeMap.get(id) ?? []).map(({ goodsId }) => goodsId),
  );
});

/** Their gifts, free ones among them, are there as long as they are shown. */
saleRules.push(({ activityMgr }, { id }) => {
  const gift = CDLimitRankGift.dataMap.getValues().find(({ goodsId }) => goodsId === id);
  const { serverRankType = 0 } = CDLimitRankBasic.getData(gift?.basicId) ?? {};
  return !gift || ITimer.getServerTime() < (activityMgr.getActivityInfo(serverRankType)?.showTime ?? 0) || E_MsgCode.TimeOver;
});

const running = ({ activityMgr }: Player): LimitRankActivity[] =>
  activityMgr.getLimitRankActivityValues().filter(({ endTime }) => endTime > ITimer.getServerTime());

taskLists.push((player) => running(player).map(({ task, id }) => [task, targetsOf(id)]));
openTasks.push((player) => running(player).flatMap((sprint) => counting(sprint.getTaskValues(), (id) => CDLimitRankTarget.getData(id))));

serve('activity/RecvLimitRankTaskReward', (player, { taskId }) => {
  const target = CDLimitRankTarget.getData(taskId);
  const type = CDLimitRankBasic.getData(target?.basicId)?.serverRankType ?? 0;
  const task = player.activityMgr.getLimitRankActivity(type)?.getTask(taskId);
  const code = finish(task, SDTask.getLimitRankTaskProcess(player, taskId), target?.target);
  return code || !target ? code : grantPrize(player, target);
});

/** Sprints by what a player has, not by what he does that day: there is a ranking of it all the time. */
const STANDING: Readonly<Record<number, E_ServerActivityType>> = {
  [E_LimitRankType.Chapter]: E_ServerActivityType.Chapter,
  [E_LimitRankType.IncomePerMinute]: E_ServerActivityType.CoinEarnSpeed,
  [E_LimitRankType.Manager]: E_ServerActivityType.Popularity,
};

/** Sprints by what comes in by itself: those whom nobody plays have spent as much more as the player earns more. */
const INCOMES: Readonly<Record<number, E_ResId>> = {
  [E_LimitRankType.Book]: E_ResId.Book,
  [E_LimitRankType.Battery]: E_ResId.EnergyShards,
};
/** The fifth of them has spent so much of it, and the first what comes in on four days: that takes saving up. */
const MINUTES = 6 * 60;

/** What the fifth of the players whom nobody plays has reached. */
const paceOf = (viewer: Player, { rankType, onLimit }: CDLimitRankBasic): number =>
  Math.max(onLimit, MINUTES * viewer.business.getEarnSpeed(INCOMES[rankType] ?? 0));

/** The figure that the tasks count; of the campaign the last small level. Players whom nobody plays stand in their order. */
function figureOf(player: Player, sprint: CDLimitRankBasic, viewer: Player): number {
  const { id, rankType, serverRankType } = sprint;
  if (!player.activityMgr.getLimitRankActivity(serverRankType))
    return rankValues[STANDING[rankType]]?.(player) ?? Math.floor(paceOf(viewer, sprint) * (rungOf(player) / 5) ** 2);
  if (rankType === E_LimitRankType.Chapter) {
    const levels = CDChapterAuto.dataMap.getKeys();
    return levels[Math.min(player.chapter.passLog.size(), levels.length - 1)];
  }
  const [target] = CELimitRankTarget.typeMap.get(id) ?? [];
  return SDTask.getLimitRankTaskProcess(player, target.id);
}

/** Looked up when a ranking is asked for: the tables are not there yet when the program loads. */
for (let type = E_ServerActivityType.LimitAddPopularity; type <= E_ServerActivityType.LimitHeroStart; type++) {
  rankValues[type] = (player, viewer = player) => {
    // A figure can have several seasons.
    const season = CDLimitRankBasic.getData(viewer.activityMgr.getLimitRankActivity(type)?.id);
    const sprint = season ?? CDLimitRankBasic.dataMap.getValues().find(({ serverRankType }) => serverRankType === type);
    const figure = sprint ? figureOf(player, sprint, viewer) : 0;
    return sprint && figure >= sprint.onLimit ? figure : 0;
  };
  keepPlaces(type);
  endings[type] = (role, { id }, server) => {
    const sprint = CDLimitRankBasic.getData(id);
    if (sprint) payPlace(role, server, type, sprint.rankName, (rank) => CELimitRankReward.getRewardConfig(id, rank));
  };
}
