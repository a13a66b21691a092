// What a customer carries while a skill or an event of his lasts. Screens show it over his head.
import type { CustomerActor, SBIZCustomer } from '../../../../data/struct_business';
import { E_BIZWorldEvent } from '../../../../shared/enums';

type Part =
  | ('invite' | 'loopAddRes' | 'giveTips' | 'leaveVenue' | 'toVenue' | 'toStreet')
  | ('toStreetBuilding' | 'campHeroGiveRes' | 'specialComing' | 'heroSkill18');

/** Puts the part in the place of the former one. */
export function setPart<K extends Part>(actor: CustomerActor, name: K, part: NonNullable<SBIZCustomer[K]>): void {
  actor.customer[name]?.destroy();
  actor.customer[name] = part;
  actor.world.dispatch(E_BIZWorldEvent.CustomerHeadShow, actor);
}

export function clearParts(actor: CustomerActor, ...names: readonly Part[]): void {
  for (const name of names) {
    actor.customer[name]?.destroy();
    actor.customer[name] = null;
  }
  actor.world.dispatch(E_BIZWorldEvent.CustomerHeadShow, actor);
}
