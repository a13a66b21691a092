// People in line. Places are taken without a gap from the head on; whoever is still on his way can have one kept free. The
// owner of a queue fills `siteList` with `addSite` and hears on the queue itself who has reached its head, and that there is
// room again.
import { assign } from '../../../api/utils/assign';
import { type SBIZActor, SBIZQueue, SBIZQueueSiteInfo } from '../../../data/struct_business';
import type { Point } from '../../../engine';
import { E_BIZActorEvent, E_BIZConfig, E_BIZMoveStatus, E_BIZVenueType } from '../../../shared/enums';
import { BIZMove } from './BIZMove';

/** Of whoever asks for a place again in every step. */
const SHORTEST_WANT_MS = 2 * E_BIZConfig.WORLD_DT;
/** Units by which somebody can miss his place. */
const NEAR = 1;

export class BIZQueue {
  static create(): SBIZQueue {
    return SBIZQueue.create();
  }

  static addSite({ siteList }: SBIZQueue, pos: Point, sort = siteList.length): void {
    const site = SBIZQueueSiteInfo.create();
    site.sort = sort;
    site.pos = pos;
    siteList.push(site);
  }

  /**
   * Gives the actor the first place that is free for him, or leaves him on his own, and tells whether he has one. A new place
   * comes with the path to it; the caller sets him off.
   */
  static pushActor(queue: SBIZQueue, actor: SBIZActor): boolean {
    if (BIZQueue.isExist(queue, actor)) return true;
    const keptForOthers = queue.wantIn.size() - (queue.getWantIn(actor.uniqId) ? 1 : 0);
    if (queue.actorCount + keptForOthers >= queue.siteList.length) return false;
    queue.removeWantIn(actor.uniqId);
    take(queue.siteList[queue.actorCount++], actor);
    actor.moveInfo.moveStatus = E_BIZMoveStatus.Stop;
    return true;
  }

  /** Those behind him move up. */
  static removeActor(queue: SBIZQueue, actor: SBIZActor): void {
    queue.removeWantIn(actor.uniqId);
    const at = BIZQueue.getPosIndex(queue, actor);
    if (at >= 0) free(queue, at);
  }

  /** Takes out who holds the first place. */
  static popActor(queue: SBIZQueue): SBIZActor | null {
    const { actor } = queue.siteList[0] ?? {};
    if (!actor) return null;
    BIZQueue.removeActor(queue, actor);
    return actor;
  }

  /** Keeps a place free for so long. */
  static pushWant(queue: SBIZQueue, actor: SBIZActor, durationMs = SHORTEST_WANT_MS): void {
    if (!BIZQueue.isExist(queue, actor)) queue.putWantIn(actor.uniqId, actor.world.gameTime + durationMs);
  }

  /** Places that are kept free count as taken, unless only those who stand in line are meant. */
  static isFull({ siteList, actorCount, wantIn }: SBIZQueue, withWanted = true): boolean {
    return actorCount + (withWanted ? wantIn.size() : 0) >= siteList.length;
  }

  static isExist(queue: SBIZQueue, actor: SBIZActor): boolean {
    return BIZQueue.getPosIndex(queue, actor) >= 0;
  }

  static getPosIndex({ siteList, actorCount }: SBIZQueue, { uniqId }: SBIZActor): number {
    for (let i = 0; i < actorCount; i++) if (siteList[i].actorId === uniqId) return i;
    return -1;
  }

  static isInTheTop(queue: SBIZQueue, actor: SBIZActor): boolean {
    return BIZQueue.getPosIndex(queue, actor) === 0;
  }

  /** Whether he stands on his place. */
  static isArrivePos(queue: SBIZQueue | null | undefined, actor: SBIZActor): boolean {
    return !!queue?.siteList[BIZQueue.getPosIndex(queue, actor)]?.arrive;
  }

  /** One step. */
  static update(queue: SBIZQueue, now: number): void {
    const { siteList, wantIn } = queue;
    for (let i = wantIn.size() - 1; i >= 0; i--) if (wantIn.getValues()[i] < now) wantIn.removeAtIndex(i);
    for (let i = queue.actorCount - 1; i >= 0; i--) if (!siteList[i].actor?.isSame(siteList[i].actorId)) free(queue, i);
    for (let i = 0; i < queue.actorCount; i++) {
      const site = siteList[i];
      const { actor } = site;
      if (!actor || site.arrive || !isThere(site)) continue;
      site.arrive = true;
      site.arriveTime = now;
      if (i === 0) queue.dispatch(E_BIZActorEvent.QueueGetToFirstSite, actor);
    }
  }
}

const isThere = ({ actor, pos }: SBIZQueueSiteInfo): boolean => !!actor && Math.abs(actor.x - pos.x) + Math.abs(actor.y - pos.y) <= NEAR;

/** In the mansion people go straight, since their queues lie in the open. */
function take(site: SBIZQueueSiteInfo, actor: SBIZActor): void {
  const isOpen = actor.currVenue.venue.venueType === E_BIZVenueType.Mansion;
  if (isOpen || !BIZMove.setMovePathByPF(actor, actor, site.pos)) BIZMove.setMovePath(actor, actor, site.pos);
  site.actor = actor;
  site.actorId = actor.uniqId;
  site.pathId = actor.moveInfo.pathId;
  site.arrive = false;
  site.arriveTime = 0;
}

/** Whoever has stopped on his way to his place goes on standing there. */
function free(queue: SBIZQueue, index: number): void {
  const { siteList } = queue;
  for (let i = index; i < queue.actorCount - 1; i++) {
    const { actor, actorId } = siteList[i + 1];
    // He may have come there in this very step.
    const hasWaited = isThere(siteList[i + 1]);
    if (actor?.isSame(actorId)) take(siteList[i], actor);
    else assign(siteList[i], { actor, actorId });
    if (hasWaited && actor) actor.moveInfo.moveStatus = E_BIZMoveStatus.Move;
  }
  const last = siteList[--queue.actorCount];
  last.actor = null;
  last.actorId = last.pathId = last.arriveTime = 0;
  last.arrive = false;
  queue.dispatch(E_BIZActorEvent.QueueIsAvailable);
}
