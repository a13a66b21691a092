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

/** Gives a direction in each of so many equal sectors, the last one first; `part` is how much of a sector chance may use. */
export function inSectors({ dice }: SBDWorld, count: number, use: (degrees: number, i: number) => void, part = 1): void {
  for (let i = count - 1; i >= 0; i--) use((360 / count) * (i + part * dice.fraction()), i);
}

/** A direction well inside the widest gap between others; any without them. */
export function widestGap({ dice }: SBDWorld, taken: readonly number[]): number {
  const angles = [...new Set(taken.map((one) => ((Math.floor(one) % 360) + 360) % 360))].sort((a, b) => a - b);
  if (angles.length === 0) return dice.random(0, 359);
  if (angles.length === 1) angles.push(angles[0] + 180);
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
