// The mathematics of the simulations: fast angles, seeded picks, the walk over two sorted key lists and small geometry.
// Client and server must get the same digits, so nothing here may be replaced by a "better" library function.
import { platform, random } from '../../engine';
import { ArrayUtils } from '../utils/ArrayUtils';
import { Random } from './Random';
import { Vec2 } from './Vec2';

/** Degrees per radian. */
// biome-ignore lint/suspicious/noApproximativeNumericConstant: all conversions use this shortened π, so that their digits agree
export const RADIAN_TO_ANGLE = 180 / 3.1415926535;

type Point = { readonly x: number; readonly y: number };
type Key = number | string;

let comRandom: Random | undefined;

function tableIndex(degrees: number): number {
  return degrees < 0 ? 360 - (Math.trunc(-degrees) % 360) : Math.trunc(degrees) % 360;
}

export class MathUtils {
  static readonly RADIAN_TO_ANGLE = RADIAN_TO_ANGLE;
  /** Sine and cosine of the whole degrees from 0 to 360; all 0 before `init`. */
  static readonly sinTable = new Float32Array(361);
  static readonly costTable = new Float32Array(361);

  /** The seeded generator that gameplay code shares. */
  static get comRandom(): Random {
    comRandom ??= new Random(platform.now());
    return comRandom;
  }

  static init(): void {
    if (MathUtils.sinTable[1] !== 0) return;
    for (let degrees = 0; degrees <= 360; degrees++) {
      const radians = degrees * (1 / RADIAN_TO_ANGLE);
      MathUtils.sinTable[degrees] = Math.sin(radians);
      MathUtils.costTable[degrees] = Math.cos(radians);
    }
  }

  /** Sine of the whole degree towards 0. */
  static sinAngle(degrees: number): number {
    return MathUtils.sinTable[tableIndex(degrees)];
  }

  static cosAngle(degrees: number): number {
    return MathUtils.costTable[tableIndex(degrees)];
  }

  static sin(radians: number): number {
    return MathUtils.sinAngle(radians * RADIAN_TO_ANGLE);
  }

  static cos(radians: number): number {
    return MathUtils.cosAngle(radians * RADIAN_TO_ANGLE);
  }

  /** Direction of (dx, dy) in degrees, 0 to 360; 90 for no direction at all. */
  static atan2Angle(dy: number, dx: number): number {
    const x = Math.abs(dx);
    const y = Math.abs(dy);
    const tangent = x > y ? y / (x + Number.EPSILON) : x / (y + Number.EPSILON);
    const n2 = tangent * tangent;
    // Up to 45 degrees, to about 0.01.
    let angle = (((-2.539724553320684 * n2 + 8.914000133384594) * n2 - 18.667446105147175) * n2 + 57.28362371544696) * tangent;
    if (!(x > y)) angle = 90 - angle;
    if (dx < 0) angle = 180 - angle;
    return dy < 0 ? 360 - angle : angle;
  }

  static atan2(dy: number, dx: number): number {
    return MathUtils.atan2Angle(dy, dx) / RADIAN_TO_ANGLE;
  }

  /** The bounds may come in either order. What is no number stays what it is. */
  static clamp(value: number, min = 0, max = 1): number {
    const low = Math.min(min, max);
    const high = Math.max(min, max);
    if (value < low) return low;
    if (value > high) return high;
    return value;
  }

  /** `min` plus a whole number, up to `max`, from the shared generator. */
  static random(min: number, max: number): number {
    return MathUtils.comRandom.random(min, max);
  }

  static swapItem<T>(list: T[], i: number, j: number): void {
    if (i === j) return;
    const item = list[i];
    list[i] = list[j];
    list[j] = item;
  }

  /**
   * Walks two ascending key lists side by side and gives three ascending lists: the keys in both, the keys only in A,
   * the keys only in B. With both value lists the first one holds only keys whose values differ, by `equal` if given.
   * `out` is emptied, filled and returned; with it nothing is allocated.
   */
  static intersectSortedArray<K extends Key, V = unknown>(
    keysA: readonly K[] | null | undefined,
    keysB: readonly K[] | null | undefined,
    valuesA?: readonly V[] | null,
    valuesB?: readonly V[] | null,
    equal?: ((a: V, b: V) => boolean) | null,
    out: K[][] = [[], [], []],
  ): K[][] {
    if (!keysA || !keysB) return [];
    // Some ask once a frame: code that runs so seldom pays for each list that it takes apart.
    const both = out[0];
    const onlyA = out[1];
    const onlyB = out[2];
    ArrayUtils.clear(both);
    ArrayUtils.clear(onlyA);
    ArrayUtils.clear(onlyB);
    let a = 0;
    let b = 0;
    while (a < keysA.length && b < keysB.length) {
      const keyA = keysA[a];
      const keyB = keysB[b];
      if (keyA === keyB) {
        const same = valuesA && valuesB && (equal ? equal(valuesA[a], valuesB[b]) : valuesA[a] === valuesB[b]);
        if (!same) both.push(keyA);
        a++;
        b++;
      } else if (keyA < keyB) {
        onlyA.push(keyA);
        a++;
      } else {
        onlyB.push(keyB);
        b++;
      }
    }
    while (a < keysA.length) onlyA.push(keysA[a++]);
    while (b < keysB.length) onlyB.push(keysB[b++]);
    return out;
  }

  /** Only what differs between two ascending key lists: an empty list, the keys only in A, the keys only in B. */
  static intersectSortedArraySimple<K extends Key>(keysA: readonly K[], keysB: readonly K[]): K[][] {
    return MathUtils.intersectSortedArray(keysA, keysB, keysA, keysB);
  }

  /** Removes what is empty between two positions, both included: NaN from a list of numbers, else null, 0, '' and the like. */
  static removeEmptyItem<T>(list: T[], from = 0, to = list.length - 1): void {
    const numbers = typeof list[from] === 'number';
    let kept = from;
    for (let i = from; i <= to; i++) {
      const item = list[i];
      if (numbers ? !Number.isNaN(item) : item) list[kept++] = item;
    }
    if (kept <= to) list.splice(kept, to + 1 - kept);
  }

  static getNormalDistribution(mean = 0, deviation = 1, source: () => number = random): number {
    let u: number;
    let s: number;
    do {
      u = 2 * source() - 1;
      const v = 2 * source() - 1;
      s = u * u + v * v;
    } while (s >= 1 || s === 0);
    return mean + u * Math.sqrt((-2 * Math.log(s)) / s) * deviation;
  }

  /** Any item of the list, from the shared generator. */
  static pick<T>(list: readonly T[]): T {
    return list[MathUtils.random(0, list.length - 1)];
  }

  /** `n` items of the list; all of them, last first, when it has no more. Nothing for an empty choice. */
  static getRandomList<T>(list: readonly T[] | null | undefined, n: number): T[] | undefined {
    if (!list || n <= 0) return undefined;
    if (n === 1 && list.length > 1) return [MathUtils.pick(list)];
    return sample(list.length, n, (i) => list[i]);
  }

  /** `n` different positions of a list of this length. */
  static getRandomListByLength(length: number, n: number): number[] | undefined {
    return MathUtils.getRandomListByRange(0, length, n);
  }

  /** `n` different whole numbers from `min` on, below `max`. */
  static getRandomListByRange(min: number, max: number, n: number): number[] | undefined {
    if (max - min <= 0 || n <= 0) return undefined;
    return sample(max - min, n, (i) => min + i);
  }

  /** A key, chosen with the chance of its weight; null when the lists do not fit or all weights are 0. */
  static getRandomKeyByWeight<K>(keys: readonly K[], weights: readonly number[]): K | null {
    if (keys.length !== weights.length) return null;
    let total = 0;
    for (const weight of weights) total += weight;
    const point = random() * total;
    let sum = 0;
    for (let i = 0; i < keys.length; i++) {
      sum += weights[i];
      if (sum > point) return keys[i];
    }
    return null;
  }

  /** Above 0 when the way from `o` over `a` to `b` turns left. */
  static getCross(o: Point, a: Point, b: Point): number {
    return (a.x - o.x) * (b.y - o.y) - (b.x - o.x) * (a.y - o.y);
  }

  /** Whether `p` lies in the convex quadrilateral a-b-c-d or on its edge. */
  static isPointInRect(p: Point, a: Point, b: Point, c: Point, d: Point): boolean {
    const cross = MathUtils.getCross;
    return cross(a, b, p) * cross(c, d, p) >= 0 && cross(b, c, p) * cross(d, a, p) >= 0;
  }

  static isPointInPolygon(p: Point, polygon: readonly Point[]): boolean {
    let inside = false;
    let from = polygon[polygon.length - 1];
    for (const to of polygon) {
      const crosses = (to.y < p.y && from.y >= p.y) || (from.y < p.y && to.y >= p.y);
      if (crosses && (to.x <= p.x || from.x <= p.x) && to.x + ((p.y - to.y) / (from.y - to.y)) * (from.x - to.x) < p.x) inside = !inside;
      from = to;
    }
    return inside;
  }

  /**
   * How many cells fit into a length (`out.x`) and the gap between them (`out.y`). A margin below 0 is not fixed: that
   * end gets its share of a gap instead.
   */
  static getCellAutoCapacity(
    length: number,
    cell: number,
    out: { x: number; y: number } = new Vec2(),
    count = -1,
    minGap = Math.min(10, cell / 5),
    startMargin = -1,
    endMargin = -1,
    startShare = 0.5,
    endShare = 0.5,
  ): { x: number; y: number } {
    const usable = length - Math.max(startMargin, 0) - Math.max(endMargin, 0);
    let cells = count;
    if (cells <= 0) {
      cells = Math.max(Math.floor(usable / (cell + minGap)), 1);
      if (usable >= cell * (cells + 1) + minGap * cells) cells++;
    }
    const gaps = cells === 1 ? 2 : cells - 1 + (startMargin < 0 ? startShare : 0) + (endMargin < 0 ? endShare : 0);
    out.x = cells;
    out.y = (usable - cells * cell) / gaps;
    return out;
  }

  /** Turns `current` towards `target` the short way, by `step` degrees at most. The result may lie below 0. */
  static getFollowAngle(current: number, target: number, step: number): number {
    let from = (current + 360) % 360;
    let to = (target + 360) % 360;
    if (Math.abs(to - from) >= 180) {
      if (from > to) from -= 360;
      else to -= 360;
    }
    if (step >= Math.abs(to - from)) return to;
    return from < to ? from + step : from - step;
  }
}

/** Reservoir sampling: `n` of `length` candidates, each with the same chance; all of them, last first, when there are no more. */
function sample<T>(length: number, n: number, candidate: (index: number) => T): T[] {
  if (n >= length) return Array.from({ length }, (_, i) => candidate(length - 1 - i));
  const picked = Array.from({ length: n }, (_, i) => candidate(i));
  for (let i = n; i < length; i++) {
    if (random() <= n / (i + 1)) picked[MathUtils.random(0, n - 1)] = candidate(i);
  }
  return picked;
}
