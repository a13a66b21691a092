// Where outlines in the world touch.
import type { Point } from '../core/Vector2';
import type { Collider } from './Collider';

/** The way out of the other collider for the circle of the last `meet`. */
export const contact = { x: 0, y: 0, depth: 0 };

/** The point of a line nearest to the last `nearest`. */
const foot = { x: 0, y: 0 };

function nearest({ x, y }: Point, a: Point, b: Point): number {
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const part = Math.min(Math.max(((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy || 1), 0), 1);
  foot.x = a.x + dx * part;
  foot.y = a.y + dy * part;
  return (x - foot.x) ** 2 + (y - foot.y) ** 2;
}

const sides = ({ points, isClosed }: Collider): number => (isClosed && points.length > 2 ? points.length : points.length - 1);

/** Whether a convex outline holds the point. */
function holds({ points, isClosed }: Collider, p: Point): boolean {
  if (!isClosed || points.length < 3) return false;
  let turns = 0;
  for (const [i, a] of points.entries()) {
    const b = points[(i + 1) % points.length];
    turns += Math.sign((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x));
  }
  return Math.abs(turns) === points.length;
}

/** Whether a circle touches another collider; `contact` then tells how to part them. */
export function meet(circle: Collider, other: Collider): boolean {
  const [middle] = circle.points;
  const { points } = other;
  if (!middle || !points.length) return false;
  let [x, y, least] = [points[0].x, points[0].y, Number.POSITIVE_INFINITY];
  for (let i = 0; i < sides(other); i++) {
    const distance = nearest(middle, points[i], points[(i + 1) % points.length]);
    if (distance < least) [x, y, least] = [foot.x, foot.y, distance];
  }
  const isInside = holds(other, middle);
  const [dx, dy] = isInside ? [x - middle.x, y - middle.y] : [middle.x - x, middle.y - y];
  const distance = Math.sqrt(dx * dx + dy * dy);
  contact.x = distance ? dx / distance : 0;
  contact.y = distance ? dy / distance : 1;
  contact.depth = circle.reach + other.reach + (isInside ? distance : -distance);
  return contact.depth > 0;
}

/** Whether the shadows of two convex outlines on a line across this side leave a gap. */
function isApart(a: readonly Point[], b: readonly Point[]): boolean {
  for (const [i, from] of a.entries()) {
    const to = a[(i + 1) % a.length];
    const [x, y] = [from.y - to.y, to.x - from.x];
    const range = (points: readonly Point[]): [number, number] => {
      let [min, max] = [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY];
      for (const point of points) {
        const at = point.x * x + point.y * y;
        min = Math.min(min, at);
        max = Math.max(max, at);
      }
      return [min, max];
    };
    const [minA, maxA] = range(a);
    const [minB, maxB] = range(b);
    if (maxA <= minB || maxB <= minA) return true;
  }
  return false;
}

/** Whether two circles or boxes lie over each other. */
export function overlap(a: Collider, b: Collider): boolean {
  if (a.reach) return meet(a, b);
  return b.reach ? meet(b, a) : !isApart(a.points, b.points) && !isApart(b.points, a.points);
}
