// Cuts a picture into pieces along straight lines. Places count from 0 to 1 over the picture with its transparent border, from
// the lower left.
import type { Point, SpriteFrame } from '../../../engine';
import { Line } from '../../graphics/Line';
import { Vec2 } from '../../math/Vec2';

export type Polygon = readonly Point[];

const TOLERANCE = 1e-7;
const isSame = (a: Point, b: Point): boolean => Math.abs(a.x - b.x) <= TOLERANCE && Math.abs(a.y - b.y) <= TOLERANCE;

export class RectCut {
  /** Counts the changes. */
  updateIndex = 0;
  private asset: SpriteFrame | null = null;
  private polygons: Polygon[] = [];
  private lineSegments: [Point, Point][] = [];
  /** How many of the segments have been applied. */
  private cutDoneCount = 0;

  constructor(frame: SpriteFrame | null = null) {
    this.setAsset(frame);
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

  /** A piece is cut where the segment runs all the way through it. */
  addLineSegment(from: Point, to: Point): void {
    this.updateIndex++;
    this.lineSegments.push([
      { x: from.x, y: from.y },
      { x: to.x, y: to.y },
    ]);
  }

  getPolygons(): readonly Polygon[] {
    for (const [from, to] of this.lineSegments.slice(this.cutDoneCount))
      this.polygons = this.polygons.flatMap((piece) => cutPolygon(piece, from, to));
    this.cutDoneCount = this.lineSegments.length;
    return this.polygons;
  }

  /** Puts the picture together again. */
  clearAll(): void {
    this.updateIndex++;
    this.lineSegments = [];
    this.clearPolygons();
  }

  destroy(): void {
    this.lineSegments = [];
    this.setAsset(null);
  }

  private clearPolygons(): void {
    this.cutDoneCount = 0;
    this.polygons = [];
    if (!this.asset?.texture) return;
    const { left, bottom, width, height } = opaquePart(this.asset);
    const [right, top] = [left + width, bottom + height];
    this.polygons = [
      [
        { x: left, y: bottom },
        { x: right, y: bottom },
        { x: right, y: top },
        { x: left, y: top },
      ],
    ];
  }
}

/** Where a frame's picture lies within its transparent border. */
export function opaquePart({ rect, offsetX, offsetY, fullWidth, fullHeight }: SpriteFrame) {
  return {
    left: 0.5 + (offsetX - rect.width / 2) / fullWidth,
    bottom: 0.5 + (offsetY - rect.height / 2) / fullHeight,
    width: rect.width / fullWidth,
    height: rect.height / fullHeight,
  };
}

/** Two pieces, or the old one where the segment does not cross two of its edges. */
function cutPolygon(piece: Polygon, from: Point, to: Point): Polygon[] {
  const outline: Point[] = [];
  const cuts: number[] = [];
  const crossing = Vec2.create();
  piece.forEach((corner, i) => {
    const next = piece[(i + 1) % piece.length];
    outline.push(corner);
    if (!Line.getSegmentPointIntersection(corner, next, from, to, crossing)) return;
    // A crossing at the far corner is found again from the next edge, which begins there.
    if (isSame(crossing, next)) return;
    if (!isSame(crossing, corner)) outline.push({ x: crossing.x, y: crossing.y });
    cuts.push(outline.length - 1);
  });
  const [first, last] = cuts;
  const pieces = [[...outline.slice(0, first + 1), ...outline.slice(last)], outline.slice(first, last + 1)];
  return cuts.length === 2 && pieces.every(({ length }) => length > 2) ? pieces : [piece];
}
