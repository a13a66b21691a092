// Ways of figures that stroll between zones, each leg a straight line.
import { SortUtils } from '../../../api/utils/SortUtils';
import type { Point } from '../../../engine';

/** Zones with those to which one leg leads. */
export type ZoneGraph<Z> = ReadonlyMap<Z, readonly Z[]>;

/** Some way from zone to zone, without detours; null when there is none. */
export function findWay<Z>(zones: ZoneGraph<Z>, from: Z, to: Z, way: Z[] = []): Z[] | null {
  way.push(from);
  if (from === to) return shorten(zones, way);
  const next = [...(zones.get(from) ?? [])];
  SortUtils.shuffle(next);
  for (const zone of next.reverse()) {
    const found = way.includes(zone) ? null : findWay(zones, zone, to, way);
    if (found) return found;
  }
  way.pop();
  return null;
}

/** Leaves out what lies between two neighbours. */
export function shorten<Z>(zones: ZoneGraph<Z>, way: Z[]): Z[] {
  for (let i = 1; i < way.length - 1; )
    if (zones.get(way[i - 1])?.includes(way[i + 1])) way.splice(i, 1);
    else i++;
  return way;
}

export interface Stage extends Point {
  /** Since the walk began. */
  readonly startTime: number;
  readonly needTime: number;
}

/** The stages of a walk through these points; the first one is where it begins. */
export function planWalk(points: readonly Point[], unitsPerMs: number): Stage[] {
  let startTime = 0;
  return points.map(({ x, y }, i) => {
    const before = points[i - 1];
    const needTime = before ? Math.hypot(x - before.x, y - before.y) / unitsPerMs : 0;
    const stage = { x, y, startTime, needTime };
    startTime += needTime;
    return stage;
  });
}

/** Writes where the walker is at a time, and how far the present leg reaches to the side; false when he has arrived. */
export function placeOnWalk(stages: readonly Stage[], time: number, place: { x: number; y: number; dx: number }): boolean {
  let i = stages.length - 1;
  if (i < 1 || time >= stages[i].startTime + stages[i].needTime) return false;
  while (i > 1 && time < stages[i].startTime) i--;
  const from = stages[i - 1];
  const to = stages[i];
  const share = to.needTime ? (time - to.startTime) / to.needTime : 1;
  place.dx = to.x - from.x;
  place.x = from.x + place.dx * share;
  place.y = from.y + (to.y - from.y) * share;
  return true;
}
