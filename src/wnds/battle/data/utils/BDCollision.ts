// Finds the actors in an area. Each world has a tree of those in or near its view, as they stood at its last rebuild. Results go
// into pooled maps by id: take one with `getActorMap`, and give it back.
import { MathUtils, RADIAN_TO_ANGLE } from '../../../../api/math/MathUtils';
import { QTBound, type QTBox } from '../../../../api/packages/collision/QuadTree';
import { HashMap } from '../../../../api/struct/HashMap';
import { ArrayUtils } from '../../../../api/utils/ArrayUtils';
import { type ActorFilter, type SBDActor, type SBDWarnZone, SBDWorld } from '../../../../data/struct_battle';
import { E_ActorDeadType } from '../../../../shared/enums';

export type ActorMap = HashMap<number, SBDActor>;
/** On whose behalf a search runs; the filter gets to know an actor. */
type Searcher = SBDActor | SBDWorld;

/** What counts as near the view. */
const MARGIN_X = 128;
const MARGIN_Y = 256;
/** Turned shapes are made of square cells. */
const CELL = 32;
const HALF_CELL = CELL / 2;
/** Nearly level shapes are searched as one box, in degrees. */
const LEVEL = 3;

/** At which edges of a ring an actor counts by its corners instead of its centre: it lies inside only with the farthest one. */
export enum E_RingCorners {
  None,
  Inner,
  Outer,
  Both,
}

const unUseActorMap: ActorMap[] = [];
const bound = QTBound.create();
/** Centres of the cells of the search that runs. */
const cellX: number[] = [];
const cellY: number[] = [];
const query: { filter: ActorFilter | null; by: SBDActor | null } = { filter: null, by: null };
const passes = (_box: QTBox, candidate: SBDActor): boolean => !query.filter || query.filter(candidate, query.by);

export class BDCollision {
  static getActorMap(): ActorMap {
    return unUseActorMap.pop() ?? new HashMap();
  }

  static recoverActorMap(map: ActorMap): void {
    map.clear();
    if (!unUseActorMap.includes(map)) unUseActorMap.push(map);
  }

  /** Rebuilds the world's tree and returns the number of monsters in it. */
  static generateCollision(world: SBDWorld): number {
    const { tree, viewCenterX, viewCenterY } = world;
    const reachX = world.halfViewWidth + MARGIN_X;
    const reachY = world.halfViewHeight + MARGIN_Y;
    tree.clear();
    tree.setBound(
      viewCenterX - reachX - MARGIN_X / 2,
      viewCenterY - reachY - MARGIN_Y / 2,
      viewCenterX + reachX + MARGIN_X / 2,
      viewCenterY + reachY + MARGIN_Y / 2,
    );
    let monsters = 0;
    const actors = world.actor.getValues();
    for (let i = actors.length - 1; i >= 0; i--) {
      const actor = actors[i];
      const isNear = Math.abs(actor.x - viewCenterX) <= reachX && Math.abs(actor.y - viewCenterY) <= reachY;
      actor.inScreenView = isNear && actor.width > 0 && actor.height > 0 && actor.dead.type <= E_ActorDeadType.MayBeDead;
      if (!actor.inScreenView || (actor.hero && actor.hero.deadTime > 0)) continue;
      tree.insert(actor);
      if (!actor.monster) continue;
      actor.monster.activeToUseAgent = true;
      monsters++;
    }
    return monsters;
  }

  static removeActor(actor: SBDActor): void {
    if (actor.inScreenView) actor.world.tree.remove(actor);
  }

  /** Actors whose box overlaps another one, which may be an actor; with `any` the first one found is enough. */
  static retrieve(by: Searcher, box: QTBox, filter: ActorFilter | null, out: ActorMap, any = false): ActorMap {
    query.filter = filter;
    query.by = by instanceof SBDWorld ? null : by;
    worldOf(by).tree.retrieve(box, out, passes, undefined, any);
    return out;
  }

  /** By the centre, or as well by the nearest corner. */
  static retrieveCircle(
    by: Searcher,
    x: number,
    y: number,
    r: number,
    filter: ActorFilter | null,
    out: ActorMap,
    byCorner = true,
  ): ActorMap {
    const found = BDCollision.retrieve(by, bound.setTo(x, y, r, r), filter, BDCollision.getActorMap());
    for (const actor of found.getValues()) {
      const dx = actor.x - x;
      const dy = actor.y - y;
      const isInside =
        dx * dx + dy * dy < r * r || (byCorner && nearer(dx, actor.halfWidth) ** 2 + nearer(dy, actor.halfHeight) ** 2 < r * r);
      if (isInside) out.put(actor.uniqId, actor);
    }
    BDCollision.recoverActorMap(found);
    return out;
  }

  static retrieveRing(
    by: Searcher,
    x: number,
    y: number,
    minR: number,
    r: number,
    filter: ActorFilter | null,
    out: ActorMap,
    corners = E_RingCorners.Both,
  ): ActorMap {
    const byFar = corners === E_RingCorners.Both || corners === E_RingCorners.Inner;
    const byNear = corners === E_RingCorners.Both || corners === E_RingCorners.Outer;
    const found = BDCollision.retrieve(by, bound.setTo(x, y, r, r), filter, BDCollision.getActorMap());
    for (const actor of found.getValues()) {
      const dx = actor.x - x;
      const dy = actor.y - y;
      const farX = byFar ? Math.abs(dx) + actor.halfWidth : dx;
      const farY = byFar ? Math.abs(dy) + actor.halfHeight : dy;
      if (farX * farX + farY * farY < minR * minR) continue;
      const nearX = byNear ? nearer(dx, actor.halfWidth) : dx;
      const nearY = byNear ? nearer(dy, actor.halfHeight) : dy;
      if (nearX * nearX + nearY * nearY <= r * r) out.put(actor.uniqId, actor);
    }
    BDCollision.recoverActorMap(found);
    return out;
  }

  /** From the middle of its short side at (x, y) it reaches `w` along the direction, `h` wide. */
  static retrieveRotateRect(
    by: Searcher,
    x: number,
    y: number,
    w: number,
    h: number,
    degrees: number,
    filter: ActorFilter | null,
    out: ActorMap,
  ): ActorMap {
    if (w === 0 || h === 0) return out;
    const angle = ((Math.trunc(degrees) % 360) + 360) % 360;
    const offLevel = angle % 90;
    if (offLevel <= LEVEL || offLevel >= 90 - LEVEL) {
      const quarter = Math.round(angle / 90) % 4;
      const along = quarter < 2 ? w / 2 : -w / 2;
      const isAcross = quarter % 2 === 0;
      bound.setTo(isAcross ? x + along : x, isAcross ? y : y + along, isAcross ? w / 2 : h / 2, isAcross ? h / 2 : w / 2);
      return BDCollision.retrieve(by, bound, filter, out);
    }
    const cos = MathUtils.cosAngle(angle);
    const sin = MathUtils.sinAngle(angle);
    for (let v = HALF_CELL - h / 2; v < h / 2 + HALF_CELL; v += CELL) {
      for (let u = HALF_CELL; u < w + HALF_CELL; u += CELL) addCell(x + u * cos - v * sin, y + u * sin + v * cos);
    }
    return processColliderCheck(by, filter, out);
  }

  /** `span` degrees around the direction. Above 0, `startDistance` moves the tip back against it. */
  static retrieveArc(
    by: Searcher,
    x: number,
    y: number,
    r: number,
    degrees: number,
    span: number,
    filter: ActorFilter | null,
    out: ActorMap,
    minR = 0,
    startDistance = 0,
  ): ActorMap {
    if (span < 0) {
      console.warn(`retrieveArc with intersectionAngle = ${span}.`);
      return out;
    }
    if (span >= 360) {
      if (minR <= 0) return BDCollision.retrieveCircle(by, x, y, r, filter, out);
      return BDCollision.retrieveRing(by, x, y, minR, r, filter, out);
    }
    const back = Math.max(0, startDistance);
    const tipX = x - MathUtils.cosAngle(degrees) * back;
    const tipY = y - MathUtils.sinAngle(degrees) * back;
    for (let ring = minR + HALF_CELL; ring < r - HALF_CELL; ring += CELL) addArcBound(tipX, tipY, ring, degrees, span);
    addArcBound(tipX, tipY, r - 21, degrees, span);
    return processColliderCheck(by, filter, out);
  }

  static retrieveLine(
    by: Searcher,
    from: { x: number; y: number },
    to: { x: number; y: number },
    width: number,
    filter: ActorFilter | null,
    out: ActorMap,
  ): ActorMap {
    const dx = to.x - from.x;
    const dy = to.y - from.y;
    const length = Math.sqrt(dx * dx + dy * dy);
    return BDCollision.retrieveRotateRect(by, from.x, from.y, length, width, MathUtils.atan2Angle(dy, dx), filter, out);
  }

  /** Whatever the shape of the zone. */
  static retrieveZone(by: Searcher, zone: SBDWarnZone, filter: ActorFilter | null, out: ActorMap): ActorMap {
    const { x, y, rect, circle, arc } = zone;
    const degrees = zone.radian * RADIAN_TO_ANGLE;
    if (circle) return BDCollision.retrieveCircle(by, x, y, circle.r, filter, out);
    if (arc) return BDCollision.retrieveArc(by, x, y, arc.r, degrees, arc.angle, filter, out, arc.minR, arc.startDistance);
    if (!rect) return out;
    if (rect.middle) return BDCollision.retrieve(by, bound.setTo(x, y, rect.w / 2, rect.h / 2), filter, out);
    return BDCollision.retrieveRotateRect(by, x, y, rect.w, rect.h, degrees, filter, out);
  }

  /** The nearest actor, searched in widening circles; of equally near ones the youngest. */
  static findClosest(by: Searcher, x: number, y: number, range: number, filter: ActorFilter | null): SBDActor | null {
    const found = BDCollision.getActorMap();
    for (let part = 1; part <= 6 && found.size() === 0; part++) BDCollision.retrieveCircle(by, x, y, (range * part) / 6, filter, found);
    let closest: SBDActor | null = null;
    let least = Number.POSITIVE_INFINITY;
    const actors = found.getValues();
    for (let i = actors.length - 1; i >= 0; i--) {
      const distance = (actors[i].x - x) ** 2 + (actors[i].y - y) ** 2;
      if (distance >= least) continue;
      least = distance;
      closest = actors[i];
    }
    BDCollision.recoverActorMap(found);
    return closest;
  }
}

const worldOf = (by: Searcher): SBDWorld => (by instanceof SBDWorld ? by : by.world);

/** Moves an offset towards 0 by half a size, and through it. */
const nearer = (offset: number, half: number): number => (offset < 0 ? offset + half : offset - half);

function addCell(x: number, y: number): void {
  cellX.push(x);
  cellY.push(y);
}

function addArcBound(x: number, y: number, r: number, degrees: number, span: number): void {
  const cells = 1 + Math.ceil(((span / RADIAN_TO_ANGLE) * r) / CELL);
  const step = span / cells;
  for (let i = 0; i < cells; i++) {
    const angle = degrees - (span - step) / 2 + i * step;
    addCell(x + MathUtils.cosAngle(angle) * r, y + MathUtils.sinAngle(angle) * r);
  }
}

/** One search in the tree for all cells is much cheaper than one for each. */
function processColliderCheck(by: Searcher, filter: ActorFilter | null, out: ActorMap): ActorMap {
  let minX = Number.POSITIVE_INFINITY;
  let minY = Number.POSITIVE_INFINITY;
  let maxX = Number.NEGATIVE_INFINITY;
  let maxY = Number.NEGATIVE_INFINITY;
  for (let i = 0; i < cellX.length; i++) {
    minX = Math.min(minX, cellX[i]);
    maxX = Math.max(maxX, cellX[i]);
    minY = Math.min(minY, cellY[i]);
    maxY = Math.max(maxY, cellY[i]);
  }
  bound.setTo((minX + maxX) / 2, (minY + maxY) / 2, (maxX - minX) / 2 + HALF_CELL, (maxY - minY) / 2 + HALF_CELL);
  const found = BDCollision.retrieve(by, bound, filter, BDCollision.getActorMap());
  for (const actor of found.getValues()) if (touchesCell(actor)) out.put(actor.uniqId, actor);
  BDCollision.recoverActorMap(found);
  ArrayUtils.clear(cellX);
  ArrayUtils.clear(cellY);
  return out;
}

function touchesCell({ x, y, halfWidth, halfHeight }: SBDActor): boolean {
  for (let i = 0; i < cellX.length; i++) {
    if (Math.abs(cellX[i] - x) < halfWidth + HALF_CELL && Math.abs(cellY[i] - y) < halfHeight + HALF_CELL) return true;
  }
  return false;
}
