// Ranking sprints: one a day since the server opened, over and over. The result of each is shown for another day.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDChapterAuto, CDLimitRankBasic, CDLimitRankTarget } from '../../src/data/excel';
import { Activity, LimitRankActivity, type Player } from '../../src/data/struct';
import { E_LimitRankType, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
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
import { payPlace } from './rankLists';
import { rankValues } from './ranks';
import { restock } from './shop';
import { counting, finish, tasksOf } from './tasks';

eachDay((player, now, since) => {
  for (const { endTime, task } of player.activityMgr.getLimitRankActivityValues())
    if (since < endTime && endTime <= now) claimLeft(player, 'activity/RecvLimitRankTaskReward', each('taskId', task.getKeys()));
  const sprints = CDLimitRankBasic.dataMap.getValues();
  const today = TimerUtils.getDayZeroTime(now);
  const past = Math.round((today - TimerUtils.getDayZeroTime(player.playerInfo.serverOpenTime)) / E_Timer.Day);
  const { id, serverRankType: type } = sprints[past % sprints.length];
  const [startTime, endTime] = [today, today + E_Timer.Day];
  const times = { startTime, endTime, showTime: endTime + E_Timer.Day };
  const task = tasksOf((CELimitRankTarget.typeMap.get(id) ?? []).map((target) => target.id));
  player.activityMgr.putActivityInfo(
    type,
    Activity.create({ type, id, ...times, value1: SDPlayer.getBattleTotalPower(player, player.heroMgr.onBattleTeam) }),
  );
  player.activityMgr.putLimitRankActivity(type, LimitRankActivity.create({ id, ...times, task }));
  restock(
    player,
    (CELimitRankGift.typeMap.get(id) ?? []).map(({ goodsId }) => goodsId),
  );
});
openTasks.push(({ activityMgr }) =>
  activityMgr
    .getLimitRankActivityValues()
    .filter(({ endTime }) => endTime > ITimer.getServerTime())
    .flatMap((sprint) => counting(sprint.getTaskValues(), (id) => CDLimitRankTarget.getData(id))),
);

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
/** The fifth of them has spent so much of it, and the first a whole day's. */
const MINUTES = 6 * 60;

interface End {
  readonly endTime: number;
  readonly figure: number;
  readonly pace: number;
}
/** By the sprints' types: how each has ended for the player. What he does later raises the same figures. */
const ends = new Kept<Record<number, End>>('sprints');

function endOf(player: Player, type: E_ServerActivityType): End | null {
  const end = ends.get(player)?.[type];
  return end && end.endTime === player.activityMgr.getLimitRankActivity(type)?.endTime ? end : null;
}

/** What the fifth of the players whom nobody plays has reached. */
const paceOf = (viewer: Player, { rankType, serverRankType, onLimit }: CDLimitRankBasic): number =>
  endOf(viewer, serverRankType)?.pace ?? Math.max(onLimit, MINUTES * viewer.business.getEarnSpeed(INCOMES[rankType] ?? 0));

/** The figure that the tasks count; of the campaign the last small level. Players whom nobody plays stand in their order. */
function figureOf(player: Player, sprint: CDLimitRankBasic, viewer: Player): number {
  const { id, rankType, serverRankType } = sprint;
  if (!player.activityMgr.getLimitRankActivity(serverRankType))
    return rankValues[STANDING[rankType]]?.(player) ?? Math.floor((paceOf(viewer, sprint) * rungOf(player)) / 5);
  const end = endOf(player, serverRankType);
  if (end) return end.figure;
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
    const sprint = CDLimitRankBasic.dataMap.getValues().find(({ serverRankType }) => serverRankType === type);
    const figure = sprint ? figureOf(player, sprint, viewer) : 0;
    return sprint && figure >= sprint.onLimit ? figure : 0;
  };
  endings[type] = (role, { id, endTime }, server) => {
    const { player } = role;
    const sprint = CDLimitRankBasic.getData(id);
    if (!sprint) return;
    const end = { endTime, figure: figureOf(player, sprint, player), pace: paceOf(player, sprint) };
    ends.set(player, { ...ends.get(player), [type]: end });
    payPlace(role, server, type, sprint.rankName, (rank) => CELimitRankReward.getRewardConfig(id, rank));
  };
}
