// What heroes send out to fly on its own: it hits whom it touches on its way.
import type { HashMap } from '../../../../../api/struct/HashMap';
import type { SBDBase } from '../../../../../data/RecordBase';
import type { HeroActor, SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BattleConfig } from '../../../../../shared/enums';
import { type Blow, isDue, openZone, setCircle, strike } from '../../utils/effects';
import type { StateClass } from '../../utils/StateClass';
import { HERO_BLOW } from './heroSkill';

type Flying = SBDBase & { zone: SBDWarnZone | null; readonly target: HashMap<number, number>; nextCheckTime: number };

const CHECK_EVERY_MS = 100;

/** Round, and at first at the hero. The searches of those that leave together fall into different steps: `i` is the number among them. */
export function launch<T extends Flying>(
  hero: HeroActor,
  others: HashMap<number, T>,
  type: StateClass<T>,
  radius: number,
  i: number,
): T & { readonly zone: SBDWarnZone } {
  const { world } = hero;
  const one = type.create();
  one.zone = openZone(world, hero, 0, one.zone ?? undefined);
  setCircle(world, one.zone, radius);
  one.nextCheckTime = world.gameTime + i * (E_BattleConfig.WORLD_DT + 1);
  others.put(one.uniqId, one);
  return one as T & { zone: SBDWarnZone };
}

/** Everybody again only after so many ms. */
export function touch(hero: HeroActor, one: Flying, power: number, again: number, blow: Blow = HERO_BLOW): void {
  if (one.zone && isDue(hero.world, one, 'nextCheckTime', CHECK_EVERY_MS)) strike(hero, one.zone, power, blow, one.target, again);
}
