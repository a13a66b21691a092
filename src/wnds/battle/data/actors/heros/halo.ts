// Halos that heroes carry with them, and whom they have met.

import type { HashMap } from '../../../../../api/struct/HashMap';
import type { SBDBase } from '../../../../../data/RecordBase';
import type { SBDActor, SBDWarnZone } from '../../../../../data/struct_battle';
import { E_NumDepth } from '../../../../../shared/enums';
import type { ActorMap } from '../../utils/BDCollision';
import { place, setCircle, sweep } from '../../utils/effects';
import type { StateClass } from '../../utils/StateClass';
import { BDPlayer } from '../BDPlayer';

type Met = SBDBase & { actorId: number; actor: SBDActor | null; destroy(): void };

/** On his side. Bullets have no use for what a halo gives. */
export const isFriend = (candidate: SBDActor, by: SBDActor | null): boolean => !candidate.bullet && BDPlayer.filterCamp(candidate, by);

export function carry(hero: SBDActor, halo: SBDWarnZone, radius: number): void {
  place(hero.world, halo, hero);
  if (halo.circle?.r !== radius) setCircle(hero.world, halo, radius);
}

/**
 * Keeps a record for everybody who was ever found, as long as he is there: who leaves and comes back does not begin anew. A record
 * for which `use` returns true is dropped.
 */
export function meet<T extends Met>(
  found: ActorMap,
  known: HashMap<number, T>,
  type: StateClass<T>,
  use: (one: T, actor: SBDActor, isIn: boolean) => unknown,
): void {
  for (const actor of found.getValues()) {
    if (known.get(actor.uniqId)) continue;
    const one = type.create();
    one.actorId = actor.uniqId;
    one.actor = actor;
    known.put(actor.uniqId, one);
  }
  sweep(known, (one) => !one.actor?.isSame(one.actorId) || use(one, one.actor, !!found.get(one.actorId)) === true, null);
}

/** Lets somebody attack faster while he is in a halo. */
export function hasten(
  halo: SBDWarnZone,
  one: { lastIn: boolean; speedAddDone: boolean },
  { attackSpeed }: SBDActor,
  isIn: boolean,
  amount: () => number,
): void {
  one.lastIn = isIn;
  if (one.speedAddDone === isIn) return;
  one.speedAddDone = isIn;
  if (isIn) attackSpeed.addSender(E_NumDepth.FixedSkillBuff, amount, halo);
  else attackSpeed.removeSender(halo);
}
