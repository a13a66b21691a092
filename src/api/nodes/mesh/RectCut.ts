// Cuts a picture into pieces along straight lines. Places count from 0 to 1 over the picture with its transparent border, from
// the lower left.
import { Color, type Drawing, type Point, type SpriteFrame } from '../../../engine';
import { Line } from '../../graphics/Line';
import { Vec2 } from '../../math/Vec2';
import { Vec3 } from '../../math/Vec3';
import { frameUv } from './frameUv';

export type Polygon = readonly Point[];

/** A piece as triangles around its own middle. */
export interface PieceMesh {
  readonly positions: Point[];
  readonly indices: number[];
  readonly width: number;
  readonly height: number;
}

const TOLERANCE = 1e-7;
const TEST_COLORS = [new Color(255, 0, 0), new Color(0, 255, 0), new Color(0, 0, 255)];

export class RectCut {
  /** The picture within its transparent border: its left and lower edge, its width and height. */
  su = 0;
  sv = 0;
  du = 1;
  dv = 1;
  private asset: SpriteFrame | null = null;
  private polygons: Polygon[] = [];
  private lineSegments: [Point, Point][] = [];
  /** How many of the segments have been applied. */
  private _cutDoneCount = 0;
  private _updateIndex = 0;

  constructor(frame: SpriteFrame | null = null) {
    this.setAsset(frame);
  }

  /** Counts the changes. */
  get updateIndex(): number {
    return this._updateIndex;
  }

  getAsset(): SpriteFrame | null {
    return this.asset;
  }

  /** Another picture gets the same cuts. */
  setAsset(frame: SpriteFrame | null): this {
    if (frame === this.asset) return this;
    frame?.retain();
    this.asset?.drop();
    this.asset = frame;
    this.clearPolygons();
    return this;
  }

  getLineSegments(): readonly (readonly [Point, Point])[] {
    return this.lineSegments;
  }

  /** A piece is cut where the segment runs all the way through it, when the pieces are asked for next. */
  addLineSegment(from: Point, to: Point): void {
    this._updateIndex++;
    this.lineSegments.push([
      { x: from.x, y: from.y },
      { x: to.x, y: to.y },
    ]);
  }

  /** Applies the segments that wait. */
  update(tolerance = TOLERANCE): void {
    while (this._cutDoneCount < this.lineSegments.length) this.cutPolygons(...this.lineSegments[this._cutDoneCount++], tolerance);
  }

  getPolygons(): readonly Polygon[] {
    this.update();
    return this.polygons;
  }

  getPolygonSize(): number {
    return this.getPolygons().length;
  }

  /** Cuts now, without remembering the segment. New pieces go to the end of the list. */
  cutPolygons(from: Point, to: Point, tolerance = TOLERANCE): void {
    const { polygons } = this;
    for (let i = polygons.length - 1; i >= 0; i--) {
      const halves = cutPolygon(polygons[i], from, to, tolerance);
      if (!halves) continue;
      polygons.splice(i, 1);
      polygons.push(...halves);
    }
  }

  /** Puts the picture together again. */
  clearAll(): void {
    this._updateIndex++;
    this.lineSegments = [];
    this.clearPolygons();
  }

  /** Begins with the whole picture; the segments stay, to be applied anew. */
  clearPolygons(): void {
    this._cutDoneCount = 0;
    this.polygons = [];
    if (!this.asset?.texture) return;
    const { rect, offsetX, offsetY, fullWidth, fullHeight } = this.asset;
    this.du = rect.width / fullWidth;
    this.dv = rect.height / fullHeight;
    const left = (this.su = 0.5 + offsetX / fullWidth - this.du / 2);
    const bottom = (this.sv = 0.5 + offsetY / fullHeight - this.dv / 2);
    const [right, top] = [left + this.du, bottom + this.dv];
    this.polygons.push([
      { x: left, y: bottom },
      { x: right, y: bottom },
      { x: right, y: top },
      { x: left, y: top },
    ]);
  }

  /** For developers: the outlines of all pieces, in three colours by turns. */
  drawForTest(drawing: Drawing, scale = 200): void {
    for (let i = this.getPolygonSize() - 1; i >= 0; i--) {
      for (const { x, y } of this.polygons[i]) drawing.lineTo(x * scale, y * scale);
      drawing.close();
      drawing.strokeColor = TEST_COLORS[i % TEST_COLORS.length];
      drawing.stroke();
    }
  }

  destroy(): void {
    this.lineSegments = [];
    this.setAsset(null);
  }

  // ---- geometry; unlike those of `Line`, the results are the caller's to keep ----

  static getSegmentPointIntersection(a1: Point, a2: Point, b1: Point, b2: Point, tolerance = TOLERANCE): Vec2 | null {
    const crossing = new Vec2();
    return Line.getSegmentPointIntersection(a1, a2, b1, b2, crossing, tolerance) ? crossing : null;
  }

  static getLineABC(p1: Point, p2: Point): Vec3 {
    return Line.getLineABC(p1, p2, new Vec3());
  }

  /** Null for parallel lines. */
  static getLineABCIntersection(line1: Vec3, line2: Vec3): Vec2 | null {
    const crossing = Line.getLineABCIntersection(line1, line2, new Vec2());
    return Number.isFinite(crossing.x + crossing.y) ? crossing : null;
  }

  /** Makes a mesh of a piece. The given points are turned into its places in the texture. Null without a picture. */
  static processVertices(points: Point[], { asset, su, sv, du, dv }: RectCut): PieceMesh | null {
    if (!asset?.texture) return null;
    const xs = points.map(({ x }) => x * asset.fullWidth);
    const ys = points.map(({ y }) => y * asset.fullHeight);
    const [left, right, bottom, top] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
    for (const point of points) frameUv(asset, (point.x - su) / du, (point.y - sv) / dv, point);
    return {
      positions: xs.map((x, i) => ({ x: x - (left + right) / 2, y: ys[i] - (bottom + top) / 2 })),
      indices: points.slice(2).flatMap((_, i) => [0, i + 1, i + 2]),
      width: Math.round(right - left),
      height: Math.round(top - bottom),
    };
  }
}

/** Two pieces, or null where the segment does not cross two of its edges. */
function cutPolygon(piece: Polygon, from: Point, to: Point, tolerance: number): Polygon[] | null {
  const isSame = (a: Point, b: Point): boolean => Math.abs(a.x - b.x) <= tolerance && Math.abs(a.y - b.y) <= tolerance;
  const outline: Point[] = [];
  const cuts: number[] = [];
  piece.forEach((corner, i) => {
    const next = piece[(i + 1) % piece.length];
    outline.push(corner);
    const crossing = RectCut.getSegmentPointIntersection(corner, next, from, to);
    if (!crossing) return;
    if (!isSame(crossing, corner) && !isSame(crossing, next)) outline.push({ x: crossing.x, y: crossing.y });
    // A corner is found from both of its edges, or from one alone when the segment passes close by.
    const at = isSame(crossing, next) ? (i + 1 < piece.length ? outline.length : 0) : outline.length - 1;
    if (!cuts.includes(at)) cuts.push(at);
  });
  const [first, last] = cuts.sort((a, b) => a - b);
  const halves = [[...outline.slice(0, first + 1), ...outline.slice(last)], outline.slice(first, last + 1)];
  return cuts.length === 2 && halves.every(({ length }) => length > 2) ? halves : null;
}
