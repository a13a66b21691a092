// The order from back to front in which the floor's cells and the things that stand on it are drawn. Who walks takes the place of
// the cell under him.
import type { Point } from '../../../engine';

/** A diamond: its lowest, right, upper and left corner. Things may cover several. */
export type Diamond = readonly [bottom: Point, right: Point, top: Point, left: Point];

/** The two lower edges of a diamond, at some x. */
function frontY([bottom, right, , left]: Diamond, x: number): number {
  const side = x >= bottom.x ? right : left;
  return side.x === bottom.x ? Math.min(bottom.y, side.y) : bottom.y + ((side.y - bottom.y) * (x - bottom.x)) / (side.x - bottom.x);
}

/** Above 0 when the first lies before the second, below 0 behind it; 0 when no vertical line meets both. */
export function compareDepth(a: readonly Diamond[], b: readonly Diamond[]): number {
  for (const one of a)
    for (const other of b) {
      const from = Math.max(one[3].x, other[3].x);
      const to = Math.min(one[1].x, other[1].x);
      if (from >= to) continue;
      const x = (from + to) / 2;
      return frontY(other, x) - frontY(one, x);
    }
  return 0;
}

export interface Spot {
  readonly zone: readonly Diamond[];
  /** Indexes of spots that are known to lie before this one. */
  readonly before?: readonly number[];
}

const heightOf = ({ zone }: Spot): number => zone[0]?.[0].y ?? 0;

/**
 * The place of each spot, from 0 at the back. The first `things` are compared with everything, the cells behind them know their
 * neighbours. Of several that may come next the highest does, also when footprints that overlap leave none.
 */
export function depthOrder(spots: readonly Spot[], things: number): number[] {
  const inFront = spots.map(({ before = [] }) => [...before]);
  const behind = spots.map(() => 0);
  for (let i = 0; i < things; i++)
    for (let j = i + 1; j < spots.length; j++) {
      const order = compareDepth(spots[i].zone, spots[j].zone);
      if (order > 0) inFront[j].push(i);
      else if (order < 0) inFront[i].push(j);
    }
  for (const list of inFront) for (const i of list) behind[i]++;

  const places = spots.map(() => -1);
  const byHeight = spots.map((_, i) => i).sort((a, b) => heightOf(spots[b]) - heightOf(spots[a]) || a - b);
  const rank: number[] = [];
  for (const [at, i] of byHeight.entries()) rank[i] = at;
  const free = new Heap();
  for (const i of byHeight) if (!behind[i]) free.push(rank[i]);
  let stuck = 0;
  for (let place = 0; place < spots.length; place++) {
    let next = free.size ? byHeight[free.pop()] : -1;
    while (next < 0) {
      const i = byHeight[stuck++];
      if (places[i] < 0) next = i;
    }
    places[next] = place;
    for (const i of inFront[next]) if (!--behind[i] && places[i] < 0) free.push(rank[i]);
  }
  return places;
}

/** The smallest number first. */
class Heap {
  private readonly items: number[] = [];

  get size(): number {
    return this.items.length;
  }

  push(item: number): void {
    const { items } = this;
    let at = items.length;
    for (let up = (at - 1) >> 1; at && items[up] > item; up = (at - 1) >> 1) {
      items[at] = items[up];
      at = up;
    }
    items[at] = item;
  }

  pop(): number {
    const { items } = this;
    const [first] = items;
    const last = items.pop() ?? first;
    if (!items.length) return first;
    let at = 0;
    for (let down = 1; down < items.length; down = 2 * at + 1) {
      if (items[down + 1] < items[down]) down++;
      if (items[down] >= last) break;
      items[at] = items[down];
      at = down;
    }
    items[at] = last;
    return first;
  }
}
