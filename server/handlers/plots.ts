// Story plots: they open once the main line has passed their quest, and pay when all their tasks are done.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDMainPlot } from '../../src/data/excel';
import { type Player, UnRecruitHero } from '../../src/data/struct';
import { E_MsgCode, E_TaskCategory, E_TaskType } from '../../src/shared/enums';
import { SDFeature } from '../../src/shared/server_data/SDFeature';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { countDeed } from '../deeds';
import { grantPrize } from '../goods';
import { serve } from '../serve';

/** A hero whose story follows this quest comes to the mansion; with one who has joined already there is nothing to talk over. */
export function inviteHeroes(player: Player, questId: number): void {
  const { heroMgr } = player;
  for (const { produceCriteria, hero: heroId } of CDMainPlot.dataMap.getValues()) {
    if (produceCriteria !== questId || !heroId) continue;
    if (heroMgr.getHero(heroId)) countDeed(player, E_TaskType.HeroChat, 1, [heroId]);
    else heroMgr.putUnRecruitHero(heroId, UnRecruitHero.create({ heroId }));
  }
}

/** Whoever joins before he was spoken to, from a draw or as a gift, has nothing left to talk over either. */
export function greetJoined(player: Player): void {
  const { heroMgr } = player;
  for (const id of heroMgr.getUnRecruitHeroKeys())
    if (heroMgr.getHero(id) && !SDTask.getHistoryTaskProcess(player, E_TaskType.HeroChat, [id], E_TaskCategory.Main))
      countDeed(player, E_TaskType.HeroChat, 1, [id]);
}

/** The talk counts with its opening: the client may never come to report it. */
serve('task/OpenPlot', (player, { plotId }) => {
  const plot = CDMainPlot.getData(plotId);
  if (!plot) return E_MsgCode.ParamError;
  if (player.taskMgr.getPlot(plotId)) return E_MsgCode.Success;
  if ((SDFeature.getQuestDistance(player, plot.produceCriteria) ?? -1) >= 0) return E_MsgCode.ConditionNotMet;
  player.taskMgr.putPlot(plotId, ITimer.getServerTime());
  if (plot.customer) countDeed(player, E_TaskType.CustomerChat, 1, [plot.customer]);
  return E_MsgCode.Success;
});

serve('task/RecvPlotReward', (player, { plotId }) => {
  const { taskMgr } = player;
  const plot = CDMainPlot.getData(plotId);
  if (!plot || !taskMgr.getPlot(plotId) || taskMgr.getPlotRewardLog(plotId)) return E_MsgCode.DataNotFound;
  if (!SDTask.plotTaskFinishState(player, plotId)) return E_MsgCode.ConditionNotMet;
  taskMgr.putPlotRewardLog(plotId, ITimer.getServerTime());
  if (plot.hero) player.heroMgr.removeUnRecruitHero(plot.hero, true);
  return grantPrize(player, plot);
});
