/** Whether a card pool is open, whether the player can draw, how long its event has run, and who stands on the podium of its ranking. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDDrawBasic } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_CardPoolType, E_ResId } from '../enums';

export class SDLuckDraw {
  static isValid({ luckDrawMgr }: Player, pool: E_CardPoolType): boolean {
    const info = luckDrawMgr.getLuckDrawInfo(pool);
    const now = ITimer.getServerTime();
    return !!info && now >= info.startTime && (!info.endTime || now <= info.endTime);
  }

  /** A hero of the pool that is always open, without buying anything. */
  static canDrawHero(player: Player): boolean {
    const { freeDrawCount = 0 } = player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal) ?? {};
    return freeDrawCount > 0 || player.getRes(E_ResId.DrawCoupon) > 0;
  }

  /** The first day of the event is 1; 0 without the pool. */
  static getDrawTaskPastDay({ luckDrawMgr }: Player, pool: E_CardPoolType): number {
    const info = luckDrawMgr.getLuckDrawInfo(pool);
    if (!info) return 0;
    const today = TimerUtils.getDayZeroTime(ITimer.getServerTime());
    return Math.floor((today - TimerUtils.getDayZeroTime(info.startTime)) / E_Timer.Day) + 1;
  }

  static getDrawRankSliceIdx({ luckDrawMgr }: Player, pool: E_CardPoolType, ranking: Ranking): number {
    return countOnPodium(ranking, CDDrawBasic.getData(luckDrawMgr.getLuckDrawInfo(pool)?.cardPoolId)?.top3limit ?? 0);
  }
}

type Ranking = readonly ({ readonly score: number } | null | undefined)[];

/** How many of the first three have a score that is high enough for the podium. */
export function countOnPodium(ranking: Ranking, least: number): number {
  const below = [0, 1, 2].findIndex((place) => (ranking[place]?.score ?? 0) < least);
  return below < 0 ? 3 : below;
}
