import { CDGetWay } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_CardPoolType, E_GetWayType, E_ServerActivityType } from '../../shared/enums';
import { CELuckDraw } from '../../shared/excel_extend/draw';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDRes } from '../../shared/server_data/SDRes';

/** The ways to get an item that are open to the player now, in their order. */
export function showChannels(itemId: number, ways: readonly number[]): CDGetWay[] {
  return ways.flatMap((way) => (isOpen(itemId, way) && CDGetWay.getData(way)) || []);
}

function isOpen(itemId: number, way: E_GetWayType): boolean {
  const player = MyServer.sdPlayer;
  if (way === E_GetWayType.ad) return false;
  if (way === E_GetWayType.newServerBuy) return SDActivity.getNewServerBuyTime(player) >= 0;
  if (way === E_GetWayType.drawParty) {
    const pool = player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero)?.cardPoolId ?? 0;
    const isFeatured = CELuckDraw.upCardPool.get(pool)?.some(({ rewardId }) => rewardId === SDHero.getHeroId(itemId));
    return !!isFeatured && SDActivity.isCanShow(player, E_ServerActivityType.FeastHeroCardPool);
  }
  const needed = CDGetWay.getData(way)?.param ?? [];
  return !needed.length || needed.some((resId) => SDRes.getResNum(player, resId) > 0);
}
