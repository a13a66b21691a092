// Directions and paths that many skills take.
import { CatmullRom } from '../../../../api/graphics/CatmullRom';
import { MathUtils } from '../../../../api/math/MathUtils';
import { Vec2 } from '../../../../api/math/Vec2';
import type { SBDActor, SBDRandomMove, SBDWorld } from '../../../../data/struct_battle';
import { BDPlayer } from '../actors/BDPlayer';

type Point = { readonly x: number; readonly y: number };

const point = new Vec2();

/** So many units from a place. */
export const towards = ({ x, y }: Point, degrees: number, distance: number): { x: number; y: number } => ({
  x: x + distance * MathUtils.cosAngle(degrees),
  y: y + distance * MathUtils.sinAngle(degrees),
});

/** A step of this length on the straight way to a place, at most up to it. */
export function nearer(from: Point, to: Point, way: number): Point {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  const distance = Math.sqrt(dx * dx + dy * dy);
  return distance > way ? { x: from.x + (dx * way) / distance, y: from.y + (dy * way) / distance } : to;
}

/** In degrees. */
export const directionTo = (from: Point, to: Point): number => MathUtils.atan2Angle(to.y - from.y, to.x - from.x);

/** Somewhere in a box around a place, given by half its sides. */
export const scatter = ({ dice }: SBDWorld, { x, y }: Point, reachX: number, reachY = reachX): { x: number; y: number } => ({
  x: x + dice.random(-reachX, reachX),
  y: y + dice.random(-reachY, reachY),
});

/** How long a way takes at a speed a second. What does not move is there at once, or it would never end. */
export const flightMs = (distance: number, speed: number): number => (speed > 0 ? (distance / speed) * 1000 : 0);

/**
 * The directions of effects that leave crosswise: left, right, up, and all others down. Of three the last one goes to where the actor
 * stands from his player: up or down.
 */
export function crosswise(actor: SBDActor, count: number, i: number): number {
  if (i < 2) return i === 0 ? 180 : 0;
  const isAbove = actor.y > (BDPlayer.getCtrlPlayer(actor)?.y ?? 0);
  return i === 2 && (count > 3 || isAbove) ? 90 : 270;
}

/** Directions side by side around the middle one. */
export const fan = (middle: number, count: number, spacing: number): number[] =>
  Array.from({ length: Math.max(0, count) }, (_, i) => middle + spacing * (i - (count - 1) / 2));

/** Gives a direction in each of so many equal sectors, the last one first; `part` is how much of a sector chance may use. */
export function inSectors({ dice }: SBDWorld, count: number, use: (degrees: number, i: number) => void, part = 1): void {
  for (let i = count - 1; i >= 0; i--) use((360 / count) * (i + part * dice.fraction()), i);
}

/** A direction well inside the widest gap between others; any without them. */
export function widestGap({ dice }: SBDWorld, taken: readonly number[]): number {
  const angles = [...new Set(taken.map((one) => ((Math.floor(one) % 360) + 360) % 360))].sort((a, b) => a - b);
  if (angles.length === 0) return dice.random(0, 359);
  if (angles.length === 1) angles.splice(0, 1, angles[0] % 180, (angles[0] % 180) + 180);
  let start = 0;
  let widest = 0;
  for (const [i, angle] of angles.entries()) {
    const gap = (angles[i + 1] ?? angles[0] + 360) - angle;
    if (gap <= widest) continue;
    widest = gap;
    start = angle;
  }
  return (start + widest * (0.3 + 0.4 * dice.fraction())) % 360;
}

/** A place so far from an actor, where there is most room between others around him. */
export const apart = (from: SBDActor, others: readonly Point[], distance: number): Point => {
  const taken = others.map((other) => directionTo(from, other));
  return towards(from, widestGap(from.world, taken), distance);
};

/** One step along an endless path from `start` through points that `next` draws. The result holds until the next call. */
export function wander(path: SBDRandomMove, way: number, start: Point, next: () => { x: number; y: number }): Point {
  const { movePath } = path;
  path.moveDone += way;
  if (path.moveDone >= path.moveDistance) {
    if (movePath.length === 0) movePath.push(next(), { ...start }, next(), next());
    else {
      movePath.shift();
      movePath.push(next());
    }
    path.moveDone = 0;
    path.moveDistance = CatmullRom.get12DistanceFor4Point(movePath) || 2;
  }
  return CatmullRom.getPoint(movePath, 1, path.moveDone / path.moveDistance, point);
}

/** The same through places around an actor, also as he moves. */
export const wanderAround = (actor: SBDActor, path: SBDRandomMove, way: number, reach: number): Point =>
  wander(path, way, actor, () => scatter(actor.world, actor, reach));
