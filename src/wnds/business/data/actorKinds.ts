// Which system leads the actors of a kind (E_BIZActorMainType). Each has a line here; the functions keep the modules free to import each other.
import type { SBIZActor } from '../../../data/struct_business';
import { E_BIZActorMainType } from '../../../shared/enums';
import { BIZDevice } from './BIZDevice';
import { BIZCustomer } from './customer/BIZCustomer';
import { BIZPlotCustomer } from './customer/BIZPlotCustomer';
import { BIZHero } from './hero/BIZHero';
import { BIZVisitor } from './mansion/BIZVisitor';
import { BIZNpc } from './npc/BIZNpc';

interface ActorKind {
  /** He has come into his venue, or is about to leave it. */
  enterVenue?(actor: SBIZActor): void;
  leftVenue?(actor: SBIZActor): void;
  /** One step, after the actor has moved. */
  update?(actor: SBIZActor): void;
  /** What the kind does at the actor's end, while he is still in his venue. */
  destroy?(actor: SBIZActor): void;
  /** Whether the tap was of use. */
  click?(actor: SBIZActor): boolean;
}

export const actorKinds: Partial<Record<number, () => ActorKind>> = {
  [E_BIZActorMainType.Device]: () => BIZDevice,
  [E_BIZActorMainType.Customer]: () => BIZCustomer,
  [E_BIZActorMainType.Visitor]: () => BIZVisitor,
  [E_BIZActorMainType.Npc]: () => BIZNpc,
  [E_BIZActorMainType.Hero]: () => BIZHero,
  [E_BIZActorMainType.PlotCustomer]: () => BIZPlotCustomer,
};
