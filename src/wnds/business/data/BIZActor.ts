// What all actors of the business world have in common.
import { MyRect } from '../../../api/math/MyRect';
import { SBIZActor, type SBIZWorld, type VenueActor } from '../../../data/struct_business';
import { E_BIZActorMainType, E_BIZMoveDirX } from '../../../shared/enums';
import { actorKinds } from './actorKinds';
import { BIZMove } from './BIZMove';
import { BIZSpecialReward } from './customer/BIZSpecialReward';
import { BIZVenue } from './venue/BIZVenue';

const { Visitor, Npc, Hero, Customer, Device } = E_BIZActorMainType;
/** They stand on their place, the others have it in their middle. */
const STANDING: readonly number[] = [Npc, Hero, Customer, Device];
/** Share of a visitor's size by which he is easier to hit. */
const VISITOR_MARGIN = 0.2;

type Parts = Partial<Pick<SBIZActor, 'venue' | 'device' | 'visitor' | 'customer' | 'npc' | 'hero' | 'door' | 'building' | 'plotCustomer'>>;

interface Origin {
  readonly mainType: E_BIZActorMainType;
  readonly name: string;
  /** Brings the world along. */
  readonly currVenue: VenueActor;
}

export class BIZActor {
  static readonly DEFAULT_WIDTH = 50;
  static readonly DEFAULT_HEIGHT = 75;

  /** The actor with the part that makes him what he is. `BIZVenue.addActor` brings him into play. */
  static create<P extends Parts>({ mainType, name, currVenue }: Origin, part: P): SBIZActor & P {
    const actor = BIZActor.createIn(currVenue.world, mainType, name, part);
    actor.currVenue = currVenue;
    return actor;
  }

  /** Without a venue: for venues themselves. */
  static createIn<P extends Parts>(world: SBIZWorld, mainType: E_BIZActorMainType, name: string, part: P): SBIZActor & P {
    const actor = SBIZActor.create();
    actor.world = world;
    actor.actorMainType = mainType;
    actor.aAName = name;
    actor.showConfig.anchorX = actor.showConfig.anchorY = 0.5;
    actor.width = BIZActor.DEFAULT_WIDTH;
    actor.height = BIZActor.DEFAULT_HEIGHT;
    actor.createTime = world.gameTime;
    actor.moveInfo.lastDirX = actor.moveInfo.currDirX = E_BIZMoveDirX.Right;
    return Object.assign(actor, part);
  }

  /** One step. */
  static update(actor: SBIZActor): void {
    const { currVenue } = actor;
    BIZMove.update(actor);
    // His walk may have led him out.
    if (actor.currVenue !== currVenue) return;
    if (actor.specialReward) BIZSpecialReward.update(actor);
    actorKinds[actor.actorMainType]?.().update?.(actor);
  }

  /** Takes the actor out of play. The record lasts until the step ends. */
  static destroy(actor: SBIZActor): void {
    const { world, uniqId } = actor;
    actorKinds[actor.actorMainType]?.().destroy?.(actor);
    BIZVenue.removeActor(actor);
    actor.deadTime = world.gameTime;
    world.putDead(uniqId, actor);
    world.removeActor(uniqId);
  }

  /** Where a tap hits him. */
  static getRect(actor: SBIZActor, out = MyRect.create()): MyRect {
    const { actorMainType: type, x, y, width, height } = actor;
    if (type === Visitor) {
      const [dx, dy] = [width * VISITOR_MARGIN, height * VISITOR_MARGIN];
      return out.setTo(x - width / 2 - dx, y - dy, width + 2 * dx, height + 2 * dy + (actor.visitor?.flyHeight ?? 0));
    }
    return out.setTo(x - width / 2, STANDING.includes(type) ? y : y - height / 2, width, height);
  }

  static getDistance(a: SBIZActor, b: SBIZActor, root = true): number {
    const square = (a.x - b.x) ** 2 + (a.y - b.y) ** 2;
    return root ? Math.sqrt(square) : square;
  }
}
