import type { SBIZActor } from '../../../data/struct_business';
import { actorKinds } from './actorKinds';
import { BIZSpecialReward } from './customer/BIZSpecialReward';

/** A tap on somebody, by the player or for him. Whoever has something to give gives that first. True when it was of use. */
export function tapActor(actor: SBIZActor): boolean {
  return BIZSpecialReward.click(actor) || !!actorKinds[actor.actorMainType]?.().click?.(actor);
}
