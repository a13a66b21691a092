// What the players of a server have reached together.
import { MathUtils } from '../../src/api/math/MathUtils';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDRankSuccessReward } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_MsgCode, E_PlayerPropertyId, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { CEChapterAuto } from '../../src/shared/excel_extend/chapter';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { grantItems } from '../goods';
import type { LocalServer } from '../LocalServer';
import { everybody, others } from '../others';
import { serve } from '../serve';

/** What counts in each ranking; some depend on who looks. */
export const rankValues: Partial<Record<E_ServerActivityType, (player: Player, viewer?: Player) => number>> = {
  [E_ServerActivityType.MaxPower]: (player) => SDPlayer.getBattleMaxHeroPower(player, 7),
  [E_ServerActivityType.TotalPower]: (player) => SDPlayer.getBattleMaxHeroPower(player, Infinity),
  [E_ServerActivityType.CoinEarnSpeed]: ({ business }) => business.getEarnSpeed(E_ResId.Coin),
  [E_ServerActivityType.BookEarnSpeed]: ({ business }) => business.getEarnSpeed(E_ResId.Book),
  [E_ServerActivityType.BatteryEarnSpeed]: ({ business }) => business.getEarnSpeed(E_ResId.EnergyShards),
  /** The row of the level that the player stands at. */
  [E_ServerActivityType.Chapter]: ({ chapter }) => CEChapterAuto.getConfig(chapter.chapterId, chapter.bossLevel, 1)?.id ?? 0,
  [E_ServerActivityType.Popularity]: (player) => player.getProperty(E_PlayerPropertyId.Popularity),
  [E_ServerActivityType.Prosperous]: (player) => SDPlayer.getProsperous(player),
};

/** By whoever is in the rankings. */
const isReached = (server: LocalServer, { rankType, needNum }: CDRankSuccessReward): boolean =>
  everybody(server).some((player) => (rankValues[rankType as E_ServerActivityType]?.(player) ?? 0) >= needNum);

/** As soon as one player gets so far, all of them have a reward to take. */
serve('rank/GetRankAchieve', (_player, _request, { server }) => ({
  achieveIdArr: CDRankSuccessReward.dataMap.getValues().flatMap((row) => (isReached(server, row) ? row.id : [])),
}));

serve('rank/RecvRankAchieveReward', (player, { achieveId }, { server }) => {
  const row = CDRankSuccessReward.getData(achieveId);
  if (!row || !isReached(server, row)) return E_MsgCode.ConditionNotMet;
  if (player.rankMgr.getRecvAchieveLog(achieveId)) return E_MsgCode.AlreadyReceived;
  player.rankMgr.putRecvAchieveLog(achieveId, ITimer.getServerTime());
  return grantItems(player, row.rewardItem, row.rewardNum);
});

interface Times {
  readonly startTime: number;
  readonly endTime: number;
}
/** What somebody reached in a season stays with him until he comes back. It counts among those whose seasons ran at the same time. */
export const isTogether = (a: Times | null, b: Times | null): boolean => !!a && !!b && a.startTime < b.endTime && b.startTime < a.endTime;

/** Of each player whom nobody plays, by his place, until the season is over: together they just get to the last reward. */
const INVENTED_DRAWS = 12;

/** All draws of the player's season. */
export function drawsOf({ roles }: LocalServer, cardPoolType: number, { luckDrawMgr }: Player): number {
  const season = luckDrawMgr.getLuckDrawInfo(cardPoolType);
  const { startTime = 0, endTime = 0 } = season ?? {};
  const passed = endTime ? MathUtils.clamp((ITimer.getServerTime() - startTime) / (endTime - startTime), 0, 1) : 0;
  const invented = others().reduce((sum, _, i) => sum + Math.floor((i + 1) * INVENTED_DRAWS * passed), 0);
  const seasons = roles.all.map(({ player }) => player.luckDrawMgr.getLuckDrawInfo(cardPoolType));
  return seasons.reduce((sum, one) => sum + (one && isTogether(one, season) ? one.totalDrawCount : 0), invented);
}

serve('luck_draw/GetDrawServerAchievement', (player, { cardPoolType }, { server }) => ({
  drawCount: drawsOf(server, cardPoolType, player),
}));
