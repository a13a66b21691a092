// Guests look for visitors around them.
import type { NpcActor, VisitorActor } from '../../../../data/struct_business';
import { BIZActor } from '../BIZActor';

/** The nearest one who fits the searcher, within so many units. The newest come first. */
export function findNearest(
  actor: NpcActor,
  radius: number,
  fits: (visitor: VisitorActor, searcher: NpcActor) => boolean,
): VisitorActor | null {
  const visitors = actor.currVenue.venue.getVisitorValues();
  let nearest: VisitorActor | null = null;
  let shortest = radius ** 2;
  for (let i = visitors.length - 1; i >= 0; i--) {
    const distance = BIZActor.getDistance(actor, visitors[i], false);
    if (distance > shortest || (nearest && distance === shortest) || !fits(visitors[i], actor)) continue;
    nearest = visitors[i];
    shortest = distance;
  }
  return nearest;
}

/** Neither won over nor driven away. */
export const isFree = ({ visitor }: VisitorActor): boolean => !visitor.clickDone && !visitor.banishTime;
