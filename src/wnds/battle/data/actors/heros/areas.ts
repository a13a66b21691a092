// Areas that a hero leaves on the ground for a while. However many there are, they act as one.
import type { HashMap } from '../../../../../api/struct/HashMap';
import type { SBDBase } from '../../../../../data/RecordBase';
import type { HeroActor, SBDActor, SBDWarnZone } from '../../../../../data/struct_battle';
import { type ActorMap, BDCollision } from '../../utils/BDCollision';
import { forgetGone, hitAll, openZone, sweep, tellChanges } from '../../utils/effects';
import type { StateClass } from '../../utils/StateClass';
import { BDPlayer } from '../BDPlayer';
import { HERO_BLOW } from './heroSkill';

type Area = SBDBase & { createTime: number; readonly zone: SBDWarnZone; destroy(): void };

/** Its shape is set next. */
export function openArea<T extends Area>(
  { world }: HeroActor,
  areas: HashMap<number, T>,
  type: StateClass<T>,
  at: { readonly x: number; readonly y: number },
): SBDWarnZone {
  const area = type.create();
  area.createTime = world.gameTime;
  areas.put(area.uniqId, area);
  return openZone(world, at, 0, area.zone);
}

interface Effect {
  /** Ms that an area lasts. */
  readonly life: number;
  readonly power: number;
  /** Ms between two hits on the same enemy. */
  readonly every: number;
  /** Last hits, by enemy. */
  readonly marks: HashMap<number, number>;
  /** Those who were in an area before. */
  readonly inside: ActorMap;
  enter(target: SBDActor): void;
  leave?(target: SBDActor): void;
}

/** For areas that keep no time of their next search. */
export const CHECK_EVERY_MS = 100;

/** Ends those that are over, all of them when the hero is down, and lets the others act. */
export function stepAreas<T extends Area>(hero: HeroActor, areas: HashMap<number, T>, now: ActorMap, effect: Effect): void {
  const { gameTime } = hero.world;
  const isOver = ({ createTime, zone }: T): boolean => {
    if (hero.hero.deadTime > 0 || gameTime - createTime >= effect.life) return true;
    BDCollision.retrieveZone(hero, zone, BDPlayer.filterTarget, now);
    return false;
  };
  sweep(areas, isOver, null);
  tellChanges(now, effect.inside, effect.enter, effect.leave ?? (() => {}));
  hitAll(hero, now, effect.power, HERO_BLOW, effect.marks, effect.every);
  now.clear();
  if (areas.size() === 0) forgetGone(hero.world, effect.marks);
}
