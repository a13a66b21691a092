// Ranking sprints: one a day since the server opened, over and over. The result of each is shown for another day.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDChapterAuto, CDLimitRankBasic, CDLimitRankTarget } from '../../src/data/excel';
import { Activity, LimitRankActivity, type Player } from '../../src/data/struct';
import { E_LimitRankType, E_ServerActivityType } from '../../src/shared/enums';
import { CELimitRankGift, CELimitRankReward, CELimitRankTarget } from '../../src/shared/excel_extend/activity';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { claimLeft, each, eachDay } from '../days';
import { openTasks } from '../deeds';
import { endings } from '../endings';
import { grantPrize } from '../goods';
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
  activityMgr.getLimitRankActivityValues().flatMap((sprint) => counting(sprint.getTaskValues(), (id) => CDLimitRankTarget.getData(id))),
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

/** The figure that the tasks count; of the campaign the last small level. Players whom nobody plays stand in their order. */
function figureOf(player: Player, { id, rankType, serverRankType, onLimit }: CDLimitRankBasic): number {
  if (!player.activityMgr.getLimitRankActivity(serverRankType))
    return rankValues[STANDING[rankType]]?.(player) ?? Math.floor((onLimit * rungOf(player)) / 5);
  if (rankType === E_LimitRankType.Chapter) {
    const levels = CDChapterAuto.dataMap.getKeys();
    return levels[Math.min(player.chapter.passLog.size(), levels.length - 1)];
  }
  const [target] = CELimitRankTarget.typeMap.get(id) ?? [];
  return SDTask.getLimitRankTaskProcess(player, target.id);
}

/** Looked up when a ranking is asked for: the tables are not there yet when the program loads. */
for (let type = E_ServerActivityType.LimitAddPopularity; type <= E_ServerActivityType.LimitHeroStart; type++) {
  rankValues[type] = (player) => {
    const sprint = CDLimitRankBasic.dataMap.getValues().find(({ serverRankType }) => serverRankType === type);
    const figure = sprint ? figureOf(player, sprint) : 0;
    return sprint && figure >= sprint.onLimit ? figure : 0;
  };
  endings[type] = (role, { id }, server) =>
    payPlace(role, server, type, CDLimitRankBasic.getData(id)?.rankName ?? '', (rank) => CELimitRankReward.getRewardConfig(id, rank));
}
