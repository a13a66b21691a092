/*
 * Makes bare actors of the independent main type, and at their end hands those that are bullets
 * over to BDBullet.
 */
import { SBDActor, type SBDWorld } from '../../../../data/struct_battle';
import { E_ActorMainType, E_IndependentType } from '../../../../shared/enums';
import { BDBullet } from './BDBullet';

/** Actors on nobody's roster. */
export class BDIndependent {
  /**
   * Sets no sub type, yet destroy goes by it: unless it is Bullet by then, destroy only logs a
   * warning.
   */
  static create(world: SBDWorld): SBDActor {
    const actor = SBDActor.create();
    actor.world = world;
    actor.actorMainType = E_ActorMainType.Independent;
    return actor;
  }

  static destroy(actor: SBDActor): void {
    if (actor.actorSubType === E_IndependentType.Bullet) BDBullet.destroy(actor);
    else console.warn(`independent destroy with unknown sub type = ${actor.actorSubType}.`);
  }
}
