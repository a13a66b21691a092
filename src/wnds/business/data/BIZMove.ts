// Walking. A path is kept with the venue's lower left corner as its origin; actors stand by the venue's middle.

import { Vec3 } from '../../../api/math/Vec3';
import { PFDistance } from '../../../api/packages/pathfinding/PFDistance';
import type { SBIZActor, SBIZCustomer, SBIZHero } from '../../../data/struct_business';
import { type Point, Vector2 } from '../../../engine';
import { E_BIZActorEvent, E_BIZConfig, E_BIZMoveDirX, E_BIZMoveStatus, E_NumDepth } from '../../../shared/enums';
import { BIZPathFind } from './BIZPathFind';
import { setBase } from './numbers';

const { WORLD_DT } = E_BIZConfig;
/** Who finds no way between the cells hurries straight to his target. */
const STRAIGHT_PACE = 2;
const place = new Vec3();
const middle = new Vector2();

export class BIZMove {
  /** One step along the path, for those who move and have no reason to stand. */
  static update(actor: SBIZActor): void {
    const { moveInfo, currVenue: venue } = actor;
    const follower = moveInfo.pfDistance;
    if (moveInfo.moveStatus !== E_BIZMoveStatus.Move || !follower?.getPath() || moveInfo.stop.size() > 0) return;
    follower.addDoneDistance(moveInfo.moveSpeedV, WORLD_DT * (walker(actor)?.inDebugPath ? STRAIGHT_PACE : 1));
    follower.getPosition(place);
    const x = place.x - venue.width / 2;
    if (x !== actor.x) turn(moveInfo, x > actor.x);
    actor.x = x;
    actor.y = place.y - venue.height / 2;
    if (place.z >= 1) arrive(actor);
  }

  /** Takes the place of the former speed; in units a second. */
  static setMoveSpeed({ moveInfo }: SBIZActor, speed: number): void {
    setBase(moveInfo.moveSpeed, E_NumDepth.Config, speed / 1000);
  }

  /** Units a step. */
  static getStepLength({ moveInfo }: SBIZActor): number {
    return moveInfo.moveSpeedV * WORLD_DT;
  }

  /**
   * Leads the actor to a place: from cell to cell, else straight. `onArrive` is called once, unless another path, `stop` or
   * the actor's end comes first. The tag names a straight walk. True when there was a way between the cells.
   */
  static walkTo(actor: SBIZActor, to: Point, onArrive: (() => void) | null = null, tag = ''): boolean {
    const isFound = BIZMove.setMovePathByPF(actor, actor, to);
    if (!isFound) BIZMove.setMovePath(actor, actor, to);
    const straight = isFound ? null : walker(actor);
    if (straight) {
      straight.inDebugPath = true;
      straight.debugPathTag = tag;
    }
    setOff(actor, onArrive);
    return isFound;
  }

  /** Leads the actor straight to a place, whatever lies between. `onArrive` as above. */
  static goStraight(actor: SBIZActor, to: Point, onArrive: (() => void) | null = null): void {
    BIZMove.setMovePath(actor, actor, to);
    setOff(actor, onArrive);
  }

  /** Forgets the path. Whoever only has to stand for a while gets a reason in `moveInfo.stop`. */
  static stop(actor: SBIZActor): void {
    const { moveInfo } = actor;
    leavePath(actor);
    moveInfo.pfDistance?.clear();
    moveInfo.moveStatus = E_BIZMoveStatus.Stop;
  }

  /** A straight path. Whoever sets a path lets the actor move, too. */
  static setMovePath(actor: SBIZActor, from: Point, to: Point): void {
    const { width, height } = actor.currVenue;
    begin(actor).resetLinePath(from.x + width / 2, from.y + height / 2, to.x + width / 2, to.y + height / 2);
  }

  /** A path along the middles of the cells; false, and no change, when there is none. */
  static setMovePathByPF(actor: SBIZActor, from: Point, to: Point): boolean {
    const { currVenue: venue } = actor;
    const path = BIZPathFind.findPath(venue, from, to);
    if (!path) return false;
    const [dx, dy] = [venue.width / 2, venue.height / 2];
    for (let i = 2; i < path.length - 2; i += 2) {
      const { x, y } = BIZPathFind.getPosByRowCol(venue, path[i], path[i + 1], middle);
      // The follower adds half a cell of size 1.
      path[i] = y + dy - 0.5;
      path[i + 1] = x + dx - 0.5;
    }
    return begin(actor).resetPath(path, 1, from.x + dx, from.y + dy, to.x + dx, to.y + dy);
  }

  /** One step straight towards another actor, wherever he is by now. True when he is reached. */
  static followWithNoObstacle(actor: SBIZActor, target: SBIZActor, ratio = 1): boolean {
    return BIZMove.stepTowards(actor, target, BIZMove.getStepLength(actor) * ratio);
  }

  static stepTowards(actor: SBIZActor, to: Point, length: number): boolean {
    const dx = to.x - actor.x;
    const dy = to.y - actor.y;
    const distance = Math.hypot(dx, dy);
    const share = distance > length ? length / distance : 1;
    BIZMove.face(actor, to.x);
    actor.x += dx * share;
    actor.y += dy * share;
    return share === 1;
  }

  /** Turns the actor to where he goes. */
  static face({ moveInfo, x: from }: SBIZActor, x: number): void {
    if (x !== from) turn(moveInfo, x > from);
  }
}

function turn(moveInfo: SBIZActor['moveInfo'], toRight: boolean): void {
  const side = toRight ? E_BIZMoveDirX.Right : E_BIZMoveDirX.Left;
  if (side === moveInfo.currDirX) return;
  moveInfo.lastDirX = moveInfo.currDirX;
  moveInfo.currDirX = side;
}

/** The part that marks a straight walk. */
const walker = ({ customer, hero }: SBIZActor): SBIZCustomer | SBIZHero | null => customer ?? hero;

/** Nobody waits for the end of the former path any more. */
function leavePath(actor: SBIZActor): void {
  actor.off(E_BIZActorEvent.MoveGetToDist, BIZMove);
  const straight = walker(actor);
  if (straight) straight.inDebugPath = false;
}

function begin(actor: SBIZActor): PFDistance {
  leavePath(actor);
  actor.moveInfo.pathId++;
  return (actor.moveInfo.pfDistance ??= new PFDistance());
}

function setOff(actor: SBIZActor, onArrive: (() => void) | null): void {
  actor.moveInfo.moveStatus = E_BIZMoveStatus.Move;
  if (onArrive)
    actor.on(E_BIZActorEvent.MoveGetToDist, BIZMove, () => {
      onArrive();
      return true;
    });
}

/** The next path may begin within the event: then it goes on. */
function arrive(actor: SBIZActor): void {
  const { moveInfo, uniqId } = actor;
  const { pathId } = moveInfo;
  moveInfo.arriveTime = actor.world.gameTime;
  actor.dispatch(E_BIZActorEvent.MoveGetToDist);
  if (actor.isSame(uniqId) && moveInfo.pathId === pathId) BIZMove.stop(actor);
}
