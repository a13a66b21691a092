// A smooth path through points: the uniform Catmull-Rom spline, with a table of lengths to walk it at constant speed.
import { Vec2 } from '../math/Vec2';

type Point = { readonly x: number; readonly y: number };
type Position = (t: number, out: Vec2) => Vec2;
type Integrand = (t: number) => number;

/** Five-point Gauss–Legendre quadrature: each node but 0 stands for itself and its mirror image. */
const GauFactorKeys = [0.9061798459, 0.5384693101, 0];
const GauFactorValues = [0.2369268851, 0.4786286705, 0.5688888889];

function slope(p0: number, p1: number, p2: number, p3: number, t: number): number {
  const a = -0.5 * p0 + 1.5 * p1 - 1.5 * p2 + 0.5 * p3;
  const b = p0 - 2.5 * p1 + 2 * p2 - 0.5 * p3;
  return 3 * a * t * t + 2 * b * t + 0.5 * (p2 - p0);
}

export class CatmullRom {
  private pts: readonly Point[] = [];
  private ptsStartIdx = 0;
  private ptsEndIdx = 0;
  private funcsList: (readonly [Position, Integrand])[] = [];
  /** For each segment, the measure from the start of the path to its end. */
  private distanceList: number[] = [];

  /** With a `usage` other than 0 the path is measured by its extent along x instead of its length. */
  constructor(points: readonly Point[] = [], usage = 0) {
    this.reset(points, usage);
  }

  /** Takes the points from `startIndex` to `endIndex`. The list is used as it is, and measured now. */
  reset(points: readonly Point[], usage = 0, endIndex = Math.max(points.length - 1, 0), startIndex = 0): this {
    this.pts = points;
    this.ptsStartIdx = startIndex;
    this.ptsEndIdx = endIndex;
    this.funcsList = [];
    this.distanceList = [];
    if (points.length < 2) return this;
    const first = points[startIndex];
    const last = points[endIndex];
    const isClosed = first.x === last.x && first.y === last.y;
    let distance = 0;
    for (let i = startIndex; i < endIndex; i++) {
      const before = i > startIndex ? points[i - 1] : isClosed ? points[endIndex - 1] : first;
      const after = i + 1 < endIndex ? points[i + 2] : isClosed ? points[startIndex + 1] : last;
      const segment = CatmullRom.curve(before, points[i], points[i + 1], after, usage);
      distance += CatmullRom.gaussLegendre(segment[1], 0, 1);
      this.funcsList.push(segment);
      this.distanceList.push(distance);
    }
    return this;
  }

  /** The measure of the whole path. */
  get myDistance(): number {
    return this.distanceList.at(-1) ?? 0;
  }

  /** The point at a fraction of the whole measure. */
  lerp(fraction: number, out = new Vec2()): Vec2 {
    if (this.pts.length === 0) return out;
    if (fraction === 0 || this.funcsList.length === 0) return out.setTo(this.pts[this.ptsStartIdx]);
    if (fraction === 1) return out.setTo(this.pts[this.ptsEndIdx]);
    const target = fraction * this.myDistance;
    const found = this.distanceList.findIndex((distance) => distance > target);
    const index = Math.max(found, 0);
    const start = index > 0 ? this.distanceList[index - 1] : 0;
    const local = found < 0 ? 0 : target - start;
    const [position, integrand] = this.funcsList[index];
    let estimate = local / (this.distanceList[index] - start) || 0;
    for (let step = 0; step < 6; step++) {
      const error = CatmullRom.gaussLegendre(integrand, 0, estimate) - local;
      // Where the path stands still there is no better estimate.
      const speed = integrand(estimate);
      const next = speed === 0 ? estimate : estimate - error / speed;
      const isClose = Math.abs(estimate - next) < 1e-4;
      estimate = next;
      if (isClose) break;
    }
    return position(estimate, out);
  }

  destroy(): void {
    this.pts = [];
    this.funcsList = [];
  }

  /** The segment from `p1` to `p2`: where it is at t, and how fast its measure grows there. */
  static curve(p0: Point, p1: Point, p2: Point, p3: Point, usage = 0): readonly [Position, Integrand] {
    const position: Position = (t, out) =>
      out.setTo(CatmullRom.getV(p0.x, p1.x, p2.x, p3.x, t), CatmullRom.getV(p0.y, p1.y, p2.y, p3.y, t));
    const integrand: Integrand = (t) => {
      const dx = slope(p0.x, p1.x, p2.x, p3.x, t);
      if (usage !== 0) return dx;
      const dy = slope(p0.y, p1.y, p2.y, p3.y, t);
      return Math.sqrt(dx * dx + dy * dy);
    };
    return [position, integrand];
  }

  /** The integral of `f` from `a` to `b`. */
  static gaussLegendre(f: (x: number) => number, a: number, b: number): number {
    const width = b - a;
    const sum = a + b;
    let total = 0;
    for (let i = 0; i < GauFactorKeys.length; i++) {
      const offset = width * GauFactorKeys[i];
      const value = offset === 0 ? f(sum / 2) : f((offset + sum) / 2) + f((-offset + sum) / 2);
      total += value * GauFactorValues[i];
    }
    return (total * width) / 2;
  }

  /** The point at `t` between the points `i` and `i + 1`; beyond 0 and 1 the curve runs on. */
  static getPoint(points: readonly Point[], i: number, t: number, out = new Vec2()): Vec2 {
    const p0 = points[Math.max(i - 1, 0)];
    const p1 = points[i];
    const p2 = points[i + 1];
    const p3 = points[Math.min(i + 2, points.length - 1)];
    return out.setTo(CatmullRom.getV(p0.x, p1.x, p2.x, p3.x, t), CatmullRom.getV(p0.y, p1.y, p2.y, p3.y, t));
  }

  /** The measure between the two middle ones of four points. */
  static get12DistanceFor4Point(points: readonly Point[], usage = 0): number {
    if (points.length !== 4) {
      console.warn(`catmull rom getDistance with point size = ${points.length}.`);
      return 0;
    }
    const [, integrand] = CatmullRom.curve(points[0], points[1], points[2], points[3], usage);
    return CatmullRom.gaussLegendre(integrand, 0, 1);
  }

  /** One coordinate of the curve between `p1` and `p2`. */
  static getV(p0: number, p1: number, p2: number, p3: number, t: number): number {
    return p1 + ((p2 - p0) / 2) * t + ((2 * p0 - 5 * p1 + 4 * p2 - p3) / 2) * t * t + ((3 * p1 - p0 - 3 * p2 + p3) / 2) * t * t * t;
  }
}
