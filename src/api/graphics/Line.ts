// Line segments, and tests between lines and segments. A line is kept as a vector (A, B, C) with A·x + B·y + C = 0.
import { Vec2 } from '../math/Vec2';
import { Vec3 } from '../math/Vec3';
import { Vec4 } from '../math/Vec4';

type Point = { readonly x: number; readonly y: number };
type Coefficients = { readonly x: number; readonly y: number; readonly z: number };

/** Computed crossings miss upright and level segments by their last digits. */
const TOLERANCE = 1e-7;

function cross(from: Point, a: Point, b: Point): number {
  return (a.x - from.x) * (b.y - from.y) - (a.y - from.y) * (b.x - from.x);
}

/** Whether the boxes around two segments are apart; boxes that touch are not. */
function isApart(a1: Point, a2: Point, b1: Point, b2: Point): boolean {
  return (
    Math.min(a1.x, a2.x) > Math.max(b1.x, b2.x) ||
    Math.min(b1.x, b2.x) > Math.max(a1.x, a2.x) ||
    Math.min(a1.y, a2.y) > Math.max(b1.y, b2.y) ||
    Math.min(b1.y, b2.y) > Math.max(a1.y, a2.y)
  );
}

function isInBox(p: Point, a: Point, b: Point, tolerance: number): boolean {
  return (
    p.x - tolerance <= Math.max(a.x, b.x) &&
    p.x + tolerance >= Math.min(a.x, b.x) &&
    p.y - tolerance <= Math.max(a.y, b.y) &&
    p.y + tolerance >= Math.min(a.y, b.y)
  );
}

export class Line {
  /** Change them through `setPoint`. */
  readonly points: readonly [Vec2, Vec2] = [new Vec2(), new Vec2()];
  readonly lineABC = new Vec3();
  readonly zone = new Vec4();
  segmentLength = 0;
  private needRecalculation = true;

  constructor(from?: Point, to?: Point) {
    if (from) this.points[0].setTo(from);
    if (to) this.points[1].setTo(to);
  }

  setPoint(index: 0 | 1, x: number, y: number): void {
    this.points[index].setTo(x, y);
    this.needRecalculation = true;
  }

  get A(): number {
    return this.reCalculation().lineABC.x;
  }

  get B(): number {
    return this.reCalculation().lineABC.y;
  }

  get C(): number {
    return this.reCalculation().lineABC.z;
  }

  /** Brings everything that follows from the ends up to date. */
  reCalculation(): this {
    if (!this.needRecalculation) return this;
    this.needRecalculation = false;
    const [from, to] = this.points;
    Line.getLineABC(from, to, this.lineABC);
    this.segmentLength = from.distance(to);
    this.zone.setTo(Math.min(from.x, to.x), Math.min(from.y, to.y), Math.max(from.x, to.x), Math.max(from.y, to.y));
    return this;
  }

  /** Where the two segments cross. */
  intersection(other: Line | null | undefined): Vec2 | null {
    if (!other || !this.reCalculation().zone.isIntersect(other.reCalculation().zone)) return null;
    const point = Line.getLineABCIntersection(this.lineABC, other.lineABC);
    return this.isInSegment(point.x, point.y) && other.isInSegment(point.x, point.y) ? point : null;
  }

  isInSegment(x: number, y: number): boolean {
    return this.isXInSegment(x) && this.isYInSegment(y);
  }

  isXInSegment(x: number): boolean {
    const { zone } = this.reCalculation();
    return x >= zone.minX - TOLERANCE && x <= zone.maxX + TOLERANCE;
  }

  isYInSegment(y: number): boolean {
    const { zone } = this.reCalculation();
    return y >= zone.minY - TOLERANCE && y <= zone.maxY + TOLERANCE;
  }

  static getLineABC(p1: Point, p2: Point, out?: Vec3 | null, autoRecover = true): Vec3 {
    const dx = p2.x - p1.x;
    const dy = p2.y - p1.y;
    return (out ?? Vec3.create(autoRecover)).setTo(dy, p1.x - p2.x, dx * p1.y - dy * p1.x);
  }

  /** The crossing of two lines; not finite when they are parallel. */
  static getLineABCIntersection(line1: Coefficients, line2: Coefficients, out?: Vec2 | null, autoRecover = true): Vec2 {
    const point = out ?? Vec2.create(autoRecover);
    const { x: a1, y: b1, z: c1 } = line1;
    const { x: a2, y: b2, z: c2 } = line2;
    if ((b1 === 0 && b2 === 0) || (a1 === 0 && a2 === 0)) return point.setTo(Number.NaN, Number.NaN);
    if (b1 === 0) return point.setTo(-c1 / a1, -(a2 * (-c1 / a1) + c2) / b2);
    if (b2 === 0) return point.setTo(-c2 / a2, -(a1 * (-c2 / a2) + c1) / b1);
    if (a1 === 0) return point.setTo(-(b2 * (-c1 / b1) + c2) / a2, -c1 / b1);
    const y = a2 === 0 ? -c2 / b2 : (c1 * a2 - a1 * c2) / (a1 * b2 - b1 * a2);
    return point.setTo(-(b1 * y + c1) / a1, y);
  }

  /** Whether two segments meet; touching and lying on each other count. */
  static isSegmentCross(a1: Point, a2: Point, b1: Point, b2: Point): boolean {
    if (isApart(a1, a2, b1, b2)) return false;
    return cross(b1, a1, b2) * cross(b1, a2, b2) <= 0 && cross(a1, b1, a2) * cross(a1, b2, a2) <= 0;
  }

  /** As `isSegmentCross`; `out` receives the crossing, of segments that lie on each other one of their common points. */
  static getSegmentCross(a1: Point, a2: Point, b1: Point, b2: Point, out: Vec2): boolean {
    if (!Line.isSegmentCross(a1, a2, b1, b2)) return false;
    const ends = cross(b1, a1, b2) - cross(b1, a2, b2);
    if (ends === 0) {
      out.setTo(isInBox(b1, a1, a2, 0) ? b1 : isInBox(b2, a1, a2, 0) ? b2 : a1);
      return true;
    }
    const ratio = cross(b1, a1, b2) / ends;
    out.setTo(a1.x + (a2.x - a1.x) * ratio, a1.y + (a2.y - a1.y) * ratio);
    return true;
  }

  /** Whether two segments cross, to a tolerance; only then `out` receives the point. Parallel segments never do. */
  static getSegmentPointIntersection(a1: Point, a2: Point, b1: Point, b2: Point, out: Vec2, tolerance = TOLERANCE): boolean {
    if (isApart(a1, a2, b1, b2)) return false;
    const lineA = Line.getLineABC(a1, a2, null, false);
    const lineB = Line.getLineABC(b1, b2, null, false);
    const point = Line.getLineABCIntersection(lineA, lineB, null, false);
    const isFound = isInBox(point, a1, a2, tolerance) && isInBox(point, b1, b2, tolerance);
    if (isFound) out.setTo(point);
    point.destroy();
    lineA.destroy();
    lineB.destroy();
    return isFound;
  }

  /** The point beside another one, at right angles to a direction, towards falling x for a side below 0; both points for 0. */
  static getLineLengthPoint(distance: number, point: Point, direction: Point, side?: 0): [Vec2, Vec2];
  static getLineLengthPoint(distance: number, point: Point, direction: Point, side: number): Vec2 | [Vec2, Vec2];
  static getLineLengthPoint(distance: number, point: Point, direction: Point, side = 0): Vec2 | [Vec2, Vec2] {
    const offset = Vec2.create(true, direction).getNormalVector().mulSelf(Math.abs(distance));
    const before = (): Vec2 => Vec2.create(true, point).subSelf(offset);
    const after = (): Vec2 => Vec2.create(true, point).addSelf(offset);
    if (side === 0) return [before(), after()];
    return side < 0 ? before() : after();
  }

  /**
   * Reports where a polyline crosses itself. The callback may cut out the loop between the two segments: the scan then
   * goes on with what is left.
   */
  static getSegmentsIntersections(points: readonly Point[], found: (first: number, second: number, point: Vec2) => void): void {
    const point = Vec2.create();
    for (let i = 0; i < points.length - 3; i++) {
      for (let j = i + 2; j < points.length - 1; j++) {
        if (!Line.getSegmentPointIntersection(points[i], points[i + 1], points[j], points[j + 1], point)) continue;
        const { length } = points;
        found(i, j, point);
        if (points.length < length) j = i + 1;
      }
    }
  }
}
