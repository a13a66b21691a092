// The static pass of the depth sort: the order from back to front in which the floor's cells and the big things on it are drawn.
// Whoever walks takes the place of the cell under him.
import { assign } from '../../../api/utils/assign';
import { type SBIZFindPath, SBIZRenderSortTarget } from '../../../data/struct_business';
import type { Point } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { toVenue } from '../data/BIZPathFind';

const FIRST_INDEX = E_BIZConfig.CustomerMinZIndex + 2;

/** The corners come in fours; those of mirrored things have left and right exchanged. `y` is the middle of its picture. */
export function createTarget(corners: readonly Point[], y: number, mapCell = false): SBIZRenderSortTarget {
  const target = assign(SBIZRenderSortTarget.create(), { y, mapCell });
  if (corners.length % 4) console.error('render sort zone error.');
  for (let i = 0; i + 3 < corners.length; i += 4) {
    const [bottom, right, top, left] = corners.slice(i, i + 4);
    target.zone.push(right.x < left.x ? [bottom, left, top, right] : [bottom, right, top, left]);
  }
  target.minX = Math.min(...target.zone.map((part) => part[3].x));
  target.maxX = Math.max(...target.zone.map((part) => part[1].x));
  target.x = (target.minX + target.maxX) / 2;
  return target;
}

/** Under which a stored order has it. */
export const keyOf = ({ x, y, mapCell }: SBIZRenderSortTarget): string => `${Math.floor(x)}_${Math.floor(y)}_${mapCell ? 2 : 1}`;

function bottomOf({ zone }: SBIZRenderSortTarget): number {
  let lowest = Infinity;
  for (const part of zone) lowest = Math.min(lowest, part[0].y);
  return lowest;
}

/** By row × columns + column; null where nobody can stand. Each knows the two that adjoin its front. */
export function cellTargets(grid: SBIZFindPath): (SBIZRenderSortTarget | null)[] {
  const { rowCount, colCount, walkAble, gridWidth, gridHeight } = grid;
  // A little smaller than the cells, so that neighbours don't touch.
  const [dx, dy] = [Math.floor(gridWidth / 2) - 1, Math.floor(gridHeight / 2) - 1];
  const cells = Array.from({ length: rowCount * colCount }, (_, at) => {
    const [row, col] = [Math.floor(at / colCount), at % colCount];
    if (!walkAble[row][col]) return null;
    const { x, y } = toVenue(grid, row + 0.5, col + 0.5, { x: 0, y: 0 });
    const corner = (right: number, up: number): Point => ({ x: x + right, y: y + up });
    return createTarget([corner(0, -dy), corner(dx, 0), corner(0, dy), corner(-dx, 0)], y, true);
  });
  for (const [at, cell] of cells.entries())
    for (const next of [cells[at + colCount], (at + 1) % colCount ? cells[at + 1] : null]) if (next) cell?.putNext(next.uniqId, next);
  return cells;
}

// ---- two of them ----

/** Where a vertical line meets the front of a footprint; infinite when it passes between its parts. */
function crossY({ zone }: SBIZRenderSortTarget, x: number): number {
  let lowest = Infinity;
  for (const [bottom, right, , left] of zone) {
    if (x < left.x || x > right.x) continue;
    const side = x >= bottom.x ? right : left;
    lowest = Math.min(lowest, side.x === bottom.x ? bottom.y : bottom.y + ((side.y - bottom.y) * (x - bottom.x)) / (side.x - bottom.x));
  }
  return lowest;
}

/** Above 0 when the first lies before the second, below 0 behind it; 0 when no vertical line meets both. */
function compareDepth(a: SBIZRenderSortTarget, b: SBIZRenderSortTarget): number {
  if (a.minX >= b.maxX || b.minX >= a.maxX) return 0;
  let order = 0;
  for (const one of a.zone)
    for (const other of b.zone) {
      const [from, to] = [Math.max(one[3].x, other[3].x), Math.min(one[1].x, other[1].x)];
      if (from >= to) continue;
      for (const share of PROBES) {
        const x = from + share * (to - from);
        const says = Math.sign(crossY(b, x) - crossY(a, x));
        if (says * order < 0) return reSortPrevNext(a, b);
        order ||= says;
      }
    }
  return order;
}

/** Across what two parts have in common. */
const PROBES = [0.02, 0.5, 0.98];

enum Side {
  Front = 1,
  Right = 2,
  Behind = 3,
  Left = 4,
}

/** Where a corner lies, seen from a point; the two axes of the grid divide the sides. */
function getZoneIndex(corner: Point, { x, y }: Point): Side {
  const [right, up] = [(corner.x - x) / 2, corner.y - y];
  if (Math.abs(right) > Math.abs(up)) return right > 0 ? Side.Right : Side.Left;
  return up > 0 ? Side.Behind : Side.Front;
}

/** Decides between two about which the lines disagree: the narrower one is taken for a point. */
function reSortPrevNext(a: SBIZRenderSortTarget, b: SBIZRenderSortTarget): number {
  const [point, { zone }] = a.maxX - a.minX < b.maxX - b.minX ? [a, b] : [b, a];
  const [bottom, , top] = zone.find(([, right, , left]) => left.x <= point.x && point.x <= right.x) ?? zone[0];
  const [far, near] = [getZoneIndex(top, point), getZoneIndex(bottom, point)];
  const pointInFront = point === a ? 1 : -1;
  if (far === Side.Behind) return near !== Side.Front || point.y < bottom.y ? pointInFront : -pointInFront;
  if (far === Side.Front || near === Side.Front) return -pointInFront;
  if (far !== near) console.warn(`unknown sort pos index. z1 = ${far}, z2 = ${near}`);
  return 0;
}

// ---- all of them ----

/** What must be drawn after each, by index. Cells among each other need only their neighbours. */
function updateShowListPrevNext(list: readonly SBIZRenderSortTarget[]): number[][] {
  const indexes = new Map(list.map((target, i) => [target, i]));
  const next = list.map((target) => target.getNextValues().flatMap((cell) => indexes.get(cell) ?? []));
  for (const [i, thing] of list.entries()) {
    if (thing.mapCell) continue;
    for (let j = 0; j < list.length; j++) {
      const order = j > i || list[j].mapCell ? compareDepth(thing, list[j]) : 0;
      if (order > 0) next[j].push(i);
      else if (order < 0) next[i].push(j);
    }
  }
  return next;
}

const sortShowList = (a: SBIZRenderSortTarget, b: SBIZRenderSortTarget): number => bottomOf(b) - bottomOf(a) || a.x - b.x;

/**
 * Gives each its `renderIndex`. Of several that may come next the highest does, also when footprints that hide each other in a
 * circle leave none; those that were taken so come back.
 */
export function depthOrder(targets: readonly SBIZRenderSortTarget[]): SBIZRenderSortTarget[] {
  const list = targets.toSorted(sortShowList);
  const next = updateShowListPrevNext(list);
  const behind = list.map(() => 0);
  for (const inFront of next) for (const i of inFront) behind[i]++;
  for (const target of list) target.renderIndex = 0;
  const forced: SBIZRenderSortTarget[] = [];
  // All before this one have their places. Few have to wait, so the search for a free one is short.
  let first = 0;
  for (let place = 0; place < list.length; place++) {
    while (list[first].renderIndex) first++;
    let free = first;
    while (free < list.length && (list[free].renderIndex || behind[free])) free++;
    if (free === list.length) {
      free = first;
      forced.push(list[free]);
    }
    list[free].renderIndex = FIRST_INDEX + place;
    for (const i of next[free]) behind[i]--;
  }
  if (forced.length) console.log(`render sort retry count = ${forced.length}.`);
  return forced;
}
