// A quadratic Bézier curve: arcs of bullets and throws. Its length is exact, so that things move along it at constant speed.
import { Matrix } from '../../math/Matrix';
import { Vec2 } from '../../math/Vec2';
import { Vec3 } from '../../math/Vec3';
import { CatmullRom } from '../CatmullRom';
import { Formula } from '../Formula';
import { Line } from '../Line';

/** The control points by position. */
export enum E_B2P_Type {
  Start,
  Ctrl,
  End,
  EnumCount,
}

type Point = { readonly x: number; readonly y: number };

/** Share of the squared speed below which the curve counts as run at nearly constant speed. */
const NEARLY_EVEN = 1e-6;
/** Chords may be shorter than their piece of the curve by this much. */
const FLAT = 0.08;

export class Bezier2 {
  readonly points: readonly [Vec2, Vec2, Vec2] = [Vec2.create(false, 0, 0), Vec2.create(false, 0, 0), Vec2.create(false, 0, 0)];
  // x(t) = AX·t² + BX·t + CX, the same for y; the squared speed is A·t² + B·t + C.
  private AX = 0;
  private BX = 0;
  private CX = 0;
  private AY = 0;
  private BY = 0;
  private CY = 0;
  private A = 0;
  private B = 0;
  private C = 0;
  /** Twice the cross product of velocity and acceleration, the same at every point; 0 for a straight curve. */
  private bend = 0;
  private totalLength = 0;
  private needRecalculation = true;

  setPoint(kind: E_B2P_Type, x: number, y: number): void {
    this.points[kind as 0 | 1 | 2].setTo(x, y);
    this.needRecalculation = true;
  }

  /** In the order of `E_B2P_Type`. */
  setPointList(points: readonly Point[]): this {
    for (let i = 0; i < E_B2P_Type.EnumCount; i++) this.points[i as 0 | 1 | 2].setTo(points[i]);
    this.needRecalculation = true;
    return this;
  }

  getCurvePoint(t: number, out = Vec2.create()): Vec2 {
    const [p0, p1, p2] = this.points;
    const s = 1 - t;
    return out.setTo(s * s * p0.x + 2 * s * t * p1.x + t * t * p2.x, s * s * p0.y + 2 * s * t * p1.y + t * t * p2.y);
  }

  /** Half the velocity at t. */
  getTangentVector(t: number): Vec2 {
    const [p0, p1, p2] = this.points;
    return Vec2.create(true, (p1.x - p0.x) * (1 - t) + (p2.x - p1.x) * t, (p1.y - p0.y) * (1 - t) + (p2.y - p1.y) * t);
  }

  /** The parameter at which the curve, or its continuation, passes through a point; -1 when it does not. */
  getT(x: number, y: number, tolerance = 1e-6): number {
    this.reCalculation();
    const forX = parametersAt(this.AX, this.BX, this.CX - x, tolerance);
    const forY = parametersAt(this.AY, this.BY, this.CY - y, tolerance);
    if (forX === 'all') return forY === 'all' ? 0 : (forY[0] ?? -1);
    if (forY === 'all') return forX[0] ?? -1;
    return forY.find((t) => forX.some((other) => Math.abs(t - other) < tolerance)) ?? -1;
  }

  /** Length from the start to t. */
  getLength(t: number): number {
    this.reCalculation();
    if (t !== 1) return this.lengthTo(t);
    this.totalLength ||= this.lengthTo(1);
    return this.totalLength;
  }

  reCalculation(): void {
    if (!this.needRecalculation) return;
    this.needRecalculation = false;
    this.totalLength = 0;
    const [p0, p1, p2] = this.points;
    this.AX = p0.x - 2 * p1.x + p2.x;
    this.BX = 2 * p1.x - 2 * p0.x;
    this.CX = p0.x;
    this.AY = p0.y - 2 * p1.y + p2.y;
    this.BY = 2 * p1.y - 2 * p0.y;
    this.CY = p0.y;
    this.A = 4 * (this.AX * this.AX + this.AY * this.AY);
    this.B = 4 * (this.AX * this.BX + this.AY * this.BY);
    this.C = this.BX * this.BX + this.BY * this.BY;
    this.bend = 4 * Math.abs(this.AX * this.BY - this.AY * this.BX);
  }

  /** The point at a fraction of the whole length. */
  getUniformPoint(fraction: number, out = Vec2.create()): Vec2 {
    const total = this.getLength(1);
    if (fraction <= 0 || total === 0) return this.getCurvePoint(0, out);
    if (fraction >= 1) return this.getCurvePoint(1, out);
    // Newton's steps, halved where they would leave the range that is left.
    let low = 0;
    let high = 1;
    let t = fraction;
    for (let step = 0; step < 40; step++) {
      const error = this.getLength(t) - fraction * total;
      if (Math.abs(error) < 1e-9 * total) break;
      if (error > 0) high = t;
      else low = t;
      const next = t - error / this.speed(t);
      t = next > low && next < high ? next : (low + high) / 2;
    }
    return this.getCurvePoint(t, out);
  }

  /** Where the curve meets a line, or only its segment; a touching line gives its point twice. */
  lineIntersections(line: Line, onSegment = false, out: Vec2[] = []): Vec2[] {
    this.reCalculation();
    out.length = 0;
    const { A: a, B: b, C: c } = line;
    const square = a * this.AX + b * this.AY;
    const linear = a * this.BX + b * this.BY;
    const constant = a * this.CX + b * this.CY + c;
    const discriminant = linear * linear - 4 * square * constant;
    const add = (t: number): void => {
      if (!(t >= 0 && t <= 1)) return;
      const point = this.getCurvePoint(t);
      if (!onSegment || line.isInSegment(point.x, point.y)) out.push(point);
    };
    if (square === 0) add(-constant / linear);
    else if (discriminant >= 0) {
      add((-linear + Math.sqrt(discriminant)) / (2 * square));
      add((-linear - Math.sqrt(discriminant)) / (2 * square));
    }
    return out;
  }

  /** Where two curves cross. This one must not be straight. */
  bezier2Intersections(other: Bezier2, out: Vec2[] = []): Vec2[] {
    out.length = 0;
    // Seen from this curve it is the parabola y = x² between -1 and 1, and the other one a polynomial to set equal.
    const [p0, p1, p2] = this.points;
    const middle = { x: (p0.x + p2.x) / 2, y: (p0.y + p2.y) / 2 };
    const top = { x: (middle.x + p1.x) / 2, y: (middle.y + p1.y) / 2 };
    const matrix = Matrix.create().setTo(p2.x - middle.x, p2.y - middle.y, middle.x - top.x, middle.y - top.y, top.x, top.y);
    const inverse = matrix.clone().invert();
    const seen = new Bezier2().setPointList(other.points.map((point) => inverse.transformPoint(point)));
    seen.reCalculation();
    const { AX, BX, CX, AY, BY, CY } = seen;
    const roots = Formula.calcFourFormulaZero(AX * AX, 2 * AX * BX, BX * BX + 2 * AX * CX - AY, 2 * BX * CX - BY, CX * CX - CY);
    for (const t of Formula.getRealSolutions(roots)) {
      if (t < -1e-9 || t > 1 + 1e-9) continue;
      const point = seen.getCurvePoint(t);
      if (Math.abs(point.x) <= 1 + 1e-9) out.push(matrix.transformPoint(point));
    }
    seen.destroy();
    return out;
  }

  /** Cuts at t: gives the part before it for `which` below 0, the part behind it above 0, both for 0. */
  subdividing(t: number, which: 0): [Bezier2, Bezier2];
  subdividing(t: number, which?: number): Bezier2;
  subdividing(t: number, which = -1): Bezier2 | [Bezier2, Bezier2] {
    const [p0, p1, p2] = this.points;
    const cut = this.getCurvePoint(t);
    const before = (): Bezier2 => new Bezier2().setPointList([p0, p0.lerp(p1, t), cut]);
    const after = (): Bezier2 => new Bezier2().setPointList([cut, p1.lerp(p2, t), p2]);
    if (which === 0) return [before(), after()];
    return which < 0 ? before() : after();
  }

  /** A polyline of `count` pieces of equal parameter. Each entry is a point with the length of the piece that ends there. */
  getLineSegmentsSimple(fit: number, count = 0): Vec3[] {
    const pieces = Math.floor(count) > 0 ? Math.floor(count) : this.getAutoFitSegmentsSize(fit);
    const list = [Vec3.create(true, this.points[0].x, this.points[0].y)];
    for (let i = 1; i <= pieces; i++) list.push(this.pieceTo(i / pieces, list[i - 1]));
    return list;
  }

  /** As `getLineSegmentsSimple`, with as many pieces as the bends need. */
  getLineSegments(): Vec3[] {
    const list = [Vec3.create(true, this.points[0].x, this.points[0].y)];
    let low = 0;
    let high = 1;
    let covered = 0;
    for (;;) {
      const middle = (low + high) / 2;
      const piece = this.pieceTo(middle, list[list.length - 1]);
      const length = this.getLength(middle) - covered;
      if (length - piece.z >= FLAT) {
        high = middle;
        continue;
      }
      if (middle >= 0.9999) {
        list.push(this.pieceTo(1, list[list.length - 1]));
        return list;
      }
      if (middle - low < 1e-4) {
        list.push(piece);
        high = 1;
        covered += length;
      }
      low = middle;
    }
  }

  /** The point beside the curve at t: on the outer side of the bend, for an offset below 0 on the inner one. */
  getParallelPoint(t: number, offset: number, autoRecover = true, out = Vec2.create(autoRecover)): Vec2 {
    const [p0, p1, p2] = this.points;
    const turnsLeft = (p1.x - p0.x) * (p2.y - p1.y) - (p1.y - p0.y) * (p2.x - p1.x) > 0;
    const tangent = this.getTangentVector(t);
    // The curve stands still where its control point lies on an end.
    if (tangent.x === 0 && tangent.y === 0) tangent.setTo(p2.x - p0.x, p2.y - p0.y);
    tangent.normalizeSelf().mulSelf(turnsLeft ? offset : -offset);
    const point = this.getCurvePoint(t);
    return out.setTo(point.x + tangent.y, point.y - tangent.x);
  }

  /** A polyline beside the curve. On the inner side there is none beyond `getParalleMaxOffset`. */
  getParalleSegmentPoints(fit: number, offset: number, autoRecover = true, out: Vec2[] = []): Vec2[] {
    if (offset === 0 || -offset > this.getParalleMaxOffset()) return out;
    const pieces = this.getAutoFitSegmentsSize(fit);
    const point = (t: number): Vec2 => this.getParallelPoint(t, offset, autoRecover);
    out.push(point(0));
    for (let i = 0; i < pieces; i++) {
      const parts = offset > 0 ? this.partsBeside(i / pieces, (i + 1) / pieces, offset) : 1;
      for (let part = 1; part <= parts; part++) out.push(point((i + part / parts) / pieces));
    }
    return out;
  }

  /** Whether the polyline beside the curve turns back without crossing itself, so that no loop can be cut out of it. */
  isParalleHaveCorner(fit: number, offset = -1000): boolean {
    const pieces = this.getAutoFitSegmentsSize(fit);
    if (pieces < 2) return false;
    const points = Array.from({ length: pieces + 1 }, (_, i) => this.getParallelPoint(i / pieces, offset));
    const turnsBack = points.some((point, i) => {
      if (i === 0 || i === pieces) return false;
      const before = points[i - 1];
      const after = points[i + 1];
      return (point.x - before.x) * (after.x - point.x) + (point.y - before.y) * (after.y - point.y) < 0;
    });
    let crosses = false;
    if (turnsBack) Line.getSegmentsIntersections(points, () => (crosses = true));
    return turnsBack && !crosses;
  }

  /** Number of pieces of about this length. */
  getAutoFitSegmentsSize(fit: number): number {
    return fit > 0 ? Math.max(1, Math.ceil(this.getLength(1) / fit)) : 1;
  }

  /** The smallest radius of the bend: farther inside, the curve beside this one would fold. */
  getParalleMaxOffset(): number {
    this.reCalculation();
    if (this.bend === 0) return Infinity;
    const sharpest = Math.min(Math.max(-this.B / (2 * this.A), 0), 1);
    return (2 * this.speed(sharpest) ** 3) / this.bend;
  }

  /** The control points of the arc from `p1` to `p2` around `p0`. */
  static getQuarteCircleCtrlPoints(p0: Vec3, p1: Vec3, p2: Vec3, outFirst: Vec3, outSecond: Vec3): void {
    const u = p1.sub(p0);
    const v = p2.sub(p0);
    const c = Math.tan(Math.acos(u.dot(v) / (u.length() * v.length())) / 4);
    const distance = ((4 * c) / 3) * (1 - (0.0264731357562544 * c ** 4) / (1 + c * c)) * u.length();
    const normal = u.cross(v);
    outFirst.setTo(normal.cross(u).normalizeSelf().mulSelf(distance).addSelf(p1));
    outSecond.setTo(normal.cross(v).normalizeSelf().mulSelf(-distance).addSelf(p2));
  }

  destroy(): void {
    for (const point of this.points) point.destroy();
  }

  private speed(t: number): number {
    return Math.sqrt(Math.max(this.C + t * (this.B + this.A * t), 0));
  }

  /** The integral of the speed. The closed form divides by A, which leaves nothing exact where the speed hardly changes. */
  private lengthTo(t: number): number {
    if (this.A <= this.C * NEARLY_EVEN) return CatmullRom.gaussLegendre((at) => this.speed(at), 0, t);
    return this.antiderivative(t) - this.antiderivative(0);
  }

  private antiderivative(t: number): number {
    const slope = 2 * this.A * t + this.B;
    const straight = (slope * this.speed(t)) / (4 * this.A);
    if (this.bend === 0) return straight;
    return straight + ((this.bend * this.bend) / (8 * this.A * Math.sqrt(this.A))) * Math.asinh(slope / this.bend);
  }

  private pieceTo(t: number, from: Vec3): Vec3 {
    const point = this.getCurvePoint(t);
    return Vec3.create(true, point.x, point.y, point.distance(from));
  }

  /** The outer side is longer than the curve: into how many parts a piece is to be divided there. */
  private partsBeside(from: number, to: number, offset: number): number {
    const inner = this.getCurvePoint(from).distance(this.getCurvePoint(to));
    const outer = this.getParallelPoint(from, offset).distance(this.getParallelPoint(to, offset));
    return Math.max(1, Math.min(Math.ceil((outer / inner) * 0.8), Math.round(outer / 32)));
  }
}

/** Parameters at which one coordinate has the wanted value; 'all' when it has it everywhere. */
function parametersAt(a: number, b: number, c: number, tolerance: number): number[] | 'all' {
  if (a === 0 && b === 0) return Math.abs(c) <= tolerance ? 'all' : [];
  return Formula.getRealSolutions(Formula.calcSquareFormulaZero(a, b, c));
}
