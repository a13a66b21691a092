/*
 * Decides which ways to an item can be shown to the player. showChannels goes through the ids it
 * is given and isOpen judges each by the player's present state: activities, the current card pool
 * or what he owns. Nothing is kept between calls, so whoever shows the list has to ask again after
 * a change.
 */
import { CDGetWay, CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { E_CardPoolType, E_GetWayType, E_ItemType, E_ServerActivityType } from '../../shared/enums';
import { CELuckDraw } from '../../shared/excel_extend/draw';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDRes } from '../../shared/server_data/SDRes';

/** The ways to get an item that are open to the player now, in their order. */
export function showChannels(itemId: number, ways: readonly number[]): CDGetWay[] {
  // A closed way and one without a row both become an empty list, which flatMap drops.
  return ways.flatMap((way) => (isOpen(itemId, way) && CDGetWay.getData(way)) || []);
}

function isOpen(itemId: number, way: E_GetWayType): boolean {
  const player = MyServer.sdPlayer;
  if (way === E_GetWayType.ad) return false;
  if (way === E_GetWayType.newServerBuy) return SDActivity.getNewServerBuyTime(player) >= 0;
  if (way === E_GetWayType.drawParty) {
    // Without a current pool the id is 0. The pool must feature the very hero to whom these pieces
    // belong, and its activity must be showing.
    const pool = player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.FeastHero)?.cardPoolId ?? 0;
    const isFeatured = CELuckDraw.upCardPool.get(pool)?.some(({ rewardId }) => rewardId === SDHero.getHeroId(itemId));
    return !!isFeatured && SDActivity.isCanShow(player, E_ServerActivityType.FeastHeroCardPool);
  }
  if (way === E_GetWayType.useItem) return hasItemFor(player, itemId);
  const needed = CDGetWay.getData(way)?.param ?? [];
  // No listed resources means no condition. Otherwise one of them is enough: with [11, 12] the way
  // is open to a player who has only 12.
  return !needed.length || needed.some((resId) => SDRes.getResNum(player, resId) > 0);
}

/** He keeps something in his backpack that turns into the resource. */
const hasItemFor = (player: Player, resId: number): boolean =>
  CDItemType.dataMap
    .getValues()
    .some(
      ({ id, type, canUse, param }) =>
        type === E_ItemType.BIZOfflineReward && canUse && param[0] === resId && SDRes.getResNum(player, id) > 0,
    );
