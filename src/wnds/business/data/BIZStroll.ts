// Strolling: some short walks, anywhere or to the places that the walk's own function gives, then a rest. Customers and heroes
// do it alike.
import { MathUtils } from '../../../api/math/MathUtils';
import type { SBIZActor, SBIZCustomerRandomWalk, SBIZHeroRandomWalk } from '../../../data/struct_business';
import { E_BIZMoveStatus } from '../../../shared/enums';
import { BIZMove } from './BIZMove';
import { BIZVenue } from './venue/BIZVenue';

type Walk = SBIZCustomerRandomWalk | SBIZHeroRandomWalk;

/** Units from one rest to the next, at least. */
const REST_AFTER = 618;
const REST_MS = [1000, 3000] as const;
const TAG = 'venue_stroll_move';

export class BIZStroll {
  /** One step of it. */
  static update(actor: SBIZActor, walk: Walk): void {
    const { moveInfo, world } = actor;
    if (walk.pathId === moveInfo.pathId) walk.lastMoveTime = world.gameTime;
    else if (walk.pathId) begin(walk, world.gameTime);
    if (world.gameTime < walk.nextMoveTime) return;
    if (moveInfo.pfDistance?.getPath()) {
      moveInfo.moveStatus = E_BIZMoveStatus.Move;
      return;
    }
    setOut(actor, walk);
  }

  /** Ends the present walk, if it still is one. */
  static stop(actor: SBIZActor, walk: Walk): void {
    if (walk.pathId !== 0 && walk.pathId === actor.moveInfo.pathId) BIZMove.stop(actor);
    begin(walk, actor.world.gameTime);
  }
}

/** On its own: a function that makes another one leaves an object behind in each call, also in those that make none. */
function setOut(actor: SBIZActor, walk: Walk): void {
  const to = walk.nextPosFunc?.() ?? BIZVenue.getCanWalkRandomPos(actor.currVenue);
  BIZMove.walkTo(actor, to, () => arrive(actor, walk), TAG);
  walk.pathId = actor.moveInfo.pathId;
}

function begin(walk: Walk, nextMoveTime: number): void {
  walk.pathId = walk.walkDistance = 0;
  walk.nextMoveTime = nextMoveTime;
}

function arrive(actor: SBIZActor, walk: Walk): void {
  const distance = actor.moveInfo.pfDistance?.getTotalDistance() ?? 0;
  const { gameTime } = actor.world;
  BIZMove.stop(actor);
  walk.pathId = 0;
  walk.walkDistance += distance;
  if (distance > 0 && walk.walkDistance < REST_AFTER) BIZStroll.update(actor, walk);
  else begin(walk, gameTime + MathUtils.random(...REST_MS));
}
