// Which of the people and things under a finger a tap is for.
import { MyRect } from '../../../../api/math/MyRect';
import type { SBIZActor, VenueActor } from '../../../../data/struct_business';
import type { Point } from '../../../../engine';
import { E_BIZActorMainType, E_BIZVenueType, E_BIZWorldEvent, E_EDWorldEventType } from '../../../../shared/enums';
import { BIZActor } from '../BIZActor';
import { BIZWorld } from '../BIZWorld';
import { tapActor } from '../tapActor';

const { Hero, Npc, PlotCustomer, Device, Customer, Visitor, Door } = E_BIZActorMainType;
/** The first ones win, and of one kind whoever stands in front. */
const PRIORITY: readonly number[] = [Hero, Npc, PlotCustomer, Device, Customer, Visitor, Door];

/** Devices, and people whom the player has begun to tap, win over everybody else. */
enum Zone {
  None,
  Touch,
  Click,
}
const zoneOfTaps = ({ clickDone, clickCount }: { readonly clickDone: boolean; readonly clickCount: number }): Zone =>
  clickDone ? Zone.None : clickCount > 0 ? Zone.Click : Zone.Touch;
const ZONES: Partial<Record<number, (actor: SBIZActor) => Zone>> = {
  [Device]: () => Zone.Click,
  [Door]: () => Zone.Touch,
  [PlotCustomer]: () => Zone.Touch,
  // A device may show him in its own picture.
  [Customer]: ({ customer }) => (customer?.showHideCount ? Zone.None : Zone.Touch),
  [Visitor]: ({ visitor }) => (visitor ? zoneOfTaps(visitor) : Zone.None),
  [Npc]: ({ npc }) => (npc ? zoneOfTaps(npc) : Zone.None),
  [Hero]({ hero, currVenue }) {
    if (hero?.unRecruit && !hero.unRecruit.clickDone) return zoneOfTaps(hero.unRecruit);
    return currVenue.venue.venueType === E_BIZVenueType.Mansion ? Zone.Touch : Zone.None;
  },
};

const touchStartActorList: SBIZActor[] = [];
const box = new MyRect();

/** Positions are in the venue's space. Listeners find the events by their text on the venue's own dispatcher. */
export class BIZTouch {
  static touchStart(position: Point, venue: VenueActor): void {
    touchStartActorList.length = 0;
    for (const actor of venue.venue.getActorValues())
      if (actor.canClick.size() > 0 && isHit(actor, position)) touchStartActorList.push(actor);
    venue.useEvent().dispatch(E_EDWorldEventType.TouchStart, [position]);
  }

  /** The finger is for none of them: it has tapped something above them all, or moves the view. */
  static letGo(): void {
    touchStartActorList.length = 0;
  }

  /** The only finger went up: whoever was under it all the time can answer. */
  static touchEnd(position: Point, venue: VenueActor): void {
    const { world } = venue;
    let chosen: SBIZActor | null = null;
    for (const actor of touchStartActorList)
      if (actor.currVenue === venue && isHit(actor, position) && getZone(actor) && (!chosen || sortTouchActorCmp(actor, chosen) > 0))
        chosen = actor;
    touchStartActorList.length = 0;
    const isTaken = !!chosen && tapActor(chosen);
    BIZWorld.touchActor = chosen;
    BIZWorld.touchTime = chosen ? world.gameTime : 0;
    if (isTaken) world.dispatch(E_BIZWorldEvent.ClickActor, chosen);
    venue.useEvent().dispatch(E_EDWorldEventType.TouchEnd, [position, chosen]);
  }
}

const isHit = (actor: SBIZActor, position: Point): boolean => BIZActor.getRect(actor, box).contains(position);
const getZone = (actor: SBIZActor): Zone => ZONES[actor.actorMainType]?.(actor) ?? Zone.None;

/** Above 0 when the first one wins. */
function sortTouchActorCmp(a: SBIZActor, b: SBIZActor): number {
  const byZone = getZone(a) - getZone(b);
  const byKind = PRIORITY.indexOf(b.actorMainType) - PRIORITY.indexOf(a.actorMainType);
  return byZone || byKind || b.y - a.y;
}
