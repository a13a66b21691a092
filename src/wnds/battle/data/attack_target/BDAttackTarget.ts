import { type AttackTargetActor, SBDActor, SBDAttackTarget, type SBDHit, type SBDWorld } from '../../../../data/struct_battle';
import { E_ActorMainType, type E_AttackTargetType, E_BDWorldEvent, E_Camp } from '../../../../shared/enums';
import { BDActor } from '../actors/BDActor';
import { attackTargetHits } from '../slots';

/** Things that take hits without being monsters: statues, copies of a boss. */
export class BDAttackTarget {
  /** Already in the world; whoever makes it places it, says who may hit it and fills its own state. */
  static create(world: SBDWorld, type: E_AttackTargetType): AttackTargetActor {
    const actor = SBDActor.create();
    actor.world = world;
    actor.camp = E_Camp.Monster;
    actor.actorMainType = E_ActorMainType.AttackTarget;
    actor.aAName = `可攻击对象${type}`;
    actor.attackTarget = SBDAttackTarget.create();
    actor.attackTarget.type = type;
    BDActor.addActor(actor);
    world.dispatch(E_BDWorldEvent.AttackTarget_Create, type);
    return actor as AttackTargetActor;
  }

  /** After the hit was dealt with as any other. */
  static receiveHit(actor: AttackTargetActor, hit: SBDHit): void {
    attackTargetHits.get(actor.attackTarget.type)?.(actor, hit);
  }
}
