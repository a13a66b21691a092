// The way of a customer through the mansion: by the stairs, if he has to change the floor, and then to his place.
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { type CustomerActor, SBIZMansionTargetPos } from '../../../../data/struct_business';
import type { Point } from '../../../../engine';
import { E_BIZVenueType } from '../../../../shared/enums';
import { BIZPathFind, type MansionPlaces } from '../BIZPathFind';
import { BIZMansion } from './BIZMansion';

/** Strolls on the ground lead at least so far, if this many draws find such a place. */
const SHORTEST_STROLL = 268;
const DRAWS_FOR_FAR = 6;
const MOST_DRAWS = 30;

/** Any place within so many units to both sides. */
const spread = (size: number): number => MathUtils.random(-size / 2, size / 2);

/** To the door of a venue; for a stroll to a place before it, and for who leaves to the way out. */
export function loadToVenuePath(actor: CustomerActor, venueType: number): void {
  const { customer, world } = actor;
  const { places } = BIZMansion;
  if (!places) return;
  const walk = customer.mansionWalk;
  walk.venueType = venueType;
  walk.startTime = walk.stroll ? walk.startTime || world.gameTime : 0;
  const end = SBIZMansionTargetPos.create();
  end.floor = BIZMansion.getFloor(venueType);
  end.transIndexSrc = end.transIndexDst = -1;
  if (end.floor > 1) {
    const [x, y, width] = (walk.stroll ? places.walk : places.enter)[venueType];
    assign(end, { x: x + spread(width), y });
  } else findOnGround(actor, places, end);
  if (walk.floor !== end.floor) {
    const stairs = SBIZMansionTargetPos.create();
    stairs.floor = walk.floor;
    stairs.transIndexSrc = getTransIndex(places, walk.floor, actor);
    stairs.transIndexDst = getTransIndex(places, end.floor, end);
    [stairs.x, stairs.y] = places.trans[walk.floor][stairs.transIndexSrc];
    walk.putPathInfo(0, stairs);
  }
  walk.putPathInfo(walk.pathInfo.size(), end);
}

function findOnGround(actor: CustomerActor, { enter, tips }: MansionPlaces, out: Point): void {
  const { mansionWalk: walk, giveTips } = actor.customer;
  if (walk.leave) {
    const [x, y, , height] = enter[-1];
    assign(out, { x, y: y + spread(height) });
  } else if (giveTips) {
    const [x, y, width, height] = tips;
    assign(out, { x: x + spread(width), y: y + spread(height) });
  } else if (!walk.stroll || !drawStroll(actor, out)) {
    const [x, y, width] = enter[walk.venueType] ?? enter[E_BIZVenueType.FightHall];
    assign(out, { x: x + spread(width), y });
  }
}

/** False when nothing that can be walked on was drawn. */
function drawStroll(actor: CustomerActor, out: Point): boolean {
  const { currVenue: mansion, customer } = actor;
  let near = 0;
  for (let i = 0; i < MOST_DRAWS; i++) {
    BIZMansion.randomWalkPos(out);
    if (!BIZPathFind.isWalkable(mansion, out)) continue;
    const isFar = customer.mansionWalk.floor > 1 || Math.hypot(out.x - actor.x, out.y - actor.y) >= SHORTEST_STROLL;
    if (isFar || ++near > DRAWS_FOR_FAR) return true;
  }
  return false;
}

/** The nearest stairs of a floor. */
function getTransIndex({ trans }: MansionPlaces, floor: number, { x, y }: Point): number {
  const distances = trans[floor].map((spot) => (spot[0] - x) ** 2 + (spot[1] - y) ** 2);
  return distances.indexOf(Math.min(...distances));
}
