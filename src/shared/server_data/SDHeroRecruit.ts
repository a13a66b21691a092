// Each day a fighter of the lowest grade comes by. He joins a curator who is far enough in one of the five dimensions.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDHeroBase } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_HeroRating, E_PlayerPropertyId } from '../enums';
import { CEPlayerExp } from '../excel_extend/player';

const { Charm, Iq } = E_PlayerPropertyId;
const LEVEL = 10;

export interface Visit {
  readonly heroId: number;
  /** The dimension that he cares about, and the level that he wants to see. */
  readonly dimension: E_PlayerPropertyId;
  readonly level: number;
  readonly endTime: number;
}

export class SDHeroRecruit {
  /** Null when today's fighter is the player's already. */
  static getVisit({ heroMgr }: Player): Visit | null {
    const today = TimerUtils.getDayZeroTime(ITimer.getServerTime());
    const heroes = CDHeroBase.dataMap.getValues().filter(({ score }) => score === E_HeroRating.ARank);
    const hero = heroes[Math.floor(today / E_Timer.Day) % heroes.length];
    if (!hero || heroMgr.getHero(hero.id)) return null;
    return { heroId: hero.id, dimension: Charm + (hero.id % (Iq - Charm + 1)), level: LEVEL, endTime: today + E_Timer.Day };
  }

  static canRecruit(player: Player, { dimension, level }: Visit): boolean {
    return (CEPlayerExp.getConfig(dimension, player.getProperty(dimension))?.level ?? 0) >= level;
  }
}
