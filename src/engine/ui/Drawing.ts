import { Color } from '../core/Color';
import { registerComponent, type SettingKind } from '../core/settings';
import { Material } from '../render/Material';
import type { Painter } from '../render/Painter';
import { fillPath, strokePath } from '../render/polygon';
import { RenderComponent } from '../render/RenderComponent';

interface Path {
  readonly points: number[];
  isClosed: boolean;
}

/** What one `fill` or `stroke` added: the points up to `end`. */
interface Layer {
  readonly color: Color;
  readonly end: number;
  /** 0 for a filling. */
  readonly halfWidth: number;
}

const RADIANS = Math.PI / 180;
/** How far a curve may be off its true course, in design units. */
const TOLERANCE = 0.1;

/**
 * Draws shapes: name a path, then fill or stroke it. The origin is the node's anchor. The first path command after `fill` or
 * `stroke` starts new paths.
 */
export class Drawing extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = { lineWidth: 'number', strokeColor: 'color', fillColor: 'color' };

  override material = Material.named('2d-graphics');
  lineWidth = 1;
  strokeColor = Color.BLACK;
  fillColor = Color.WHITE;
  private paths: Path[] = [];
  private isDrawn = false;
  private points: number[] = [];
  private triangles: number[] = [];
  private layers: Layer[] = [];

  moveTo(x: number, y: number): void {
    if (this.isDrawn) this.paths = [];
    this.isDrawn = false;
    this.paths.push({ points: [x, y], isClosed: false });
  }

  lineTo(x: number, y: number): void {
    const path = this.paths.at(-1);
    if (!path || path.isClosed || this.isDrawn) this.moveTo(x, y);
    else path.points.push(x, y);
  }

  /** A cubic Bézier curve from the last point, with two control points. */
  curveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    const path = this.paths.at(-1);
    if (!path || path.isClosed || this.isDrawn) this.moveTo(x1, y1);
    const [x0 = x1, y0 = y1] = this.paths.at(-1)?.points.slice(-2) ?? [];
    const length = Math.hypot(x1 - x0, y1 - y0) + Math.hypot(x2 - x1, y2 - y1) + Math.hypot(x - x2, y - y2);
    const steps = Math.min(Math.max(Math.ceil(Math.sqrt(length / TOLERANCE) / 2), 4), 100);
    for (let i = 1; i <= steps; i++) {
      const t = i / steps;
      const [a, b, c, d] = [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3];
      this.lineTo(a * x0 + b * x1 + c * x2 + d * x, a * y0 + b * y1 + c * y2 + d * y);
    }
  }

  /** Part of a circle, from one angle to the other in degrees; clockwise when the second is the smaller one. */
  arc(centerX: number, centerY: number, radius: number, from: number, to: number): void {
    this.curve(centerX, centerY, radius, radius, from, to);
  }

  rect(x: number, y: number, width: number, height: number): void {
    this.moveTo(x, y);
    this.lineTo(x + width, y);
    this.lineTo(x + width, y + height);
    this.lineTo(x, y + height);
    this.close();
  }

  circle(centerX: number, centerY: number, radius: number): void {
    this.ellipse(centerX, centerY, radius, radius);
  }

  ellipse(centerX: number, centerY: number, radiusX: number, radiusY: number): void {
    this.moveTo(centerX + radiusX, centerY);
    this.curve(centerX, centerY, radiusX, radiusY, 0, 360);
    this.close();
  }

  /** Leads the path back to its start. */
  close(): void {
    const path = this.paths.at(-1);
    if (path) path.isClosed = true;
  }

  fill(): void {
    for (const { points } of this.paths) {
      const triangles: number[] = [];
      fillPath(points, triangles);
      this.addTriangles(triangles);
      for (const one of points) this.points.push(one);
    }
    this.endLayer(this.fillColor, 0);
  }

  stroke(): void {
    for (const { points, isClosed } of this.paths) strokePath(points, isClosed, this.lineWidth / 2, this.points, this.triangles);
    this.endLayer(this.strokeColor, this.lineWidth / 2);
  }

  clear(): void {
    if (!this.paths.length && !this.layers.length) return;
    this.paths = [];
    this.points = [];
    this.triangles = [];
    this.layers = [];
  }

  /** Draws the shapes at the place of whatever the painter draws now. */
  drawShapes(p: Painter): void {
    const { points, triangles, layers } = this;
    if (!triangles.length) return;
    const span = p.reserve(null, points.length / 2, triangles.length);
    let at = 0;
    for (const { color, end, halfWidth } of layers) {
      const tint = p.tint(color);
      // The sides of a line come in turn; shaders are told how far from its middle they are.
      for (let across = halfWidth; at < end; at += 2, across = -across) span.vertex(points[at], points[at + 1], across, 0, tint);
    }
    for (let i = 0; i < triangles.length; i += 3) span.triangle(triangles[i], triangles[i + 1], triangles[i + 2]);
  }

  protected override draw(p: Painter): void {
    this.drawShapes(p);
  }

  private curve(centerX: number, centerY: number, radiusX: number, radiusY: number, from: number, to: number): void {
    const radius = Math.max(Math.abs(radiusX), Math.abs(radiusY), TOLERANCE);
    const widest = 2 * Math.acos(1 - Math.min(TOLERANCE / radius, 0.1));
    const steps = Math.ceil((Math.abs(to - from) * RADIANS) / widest);
    for (let i = 0; i <= steps; i++) {
      const angle = (from + ((to - from) * i) / steps) * RADIANS;
      this.lineTo(centerX + radiusX * Math.cos(angle), centerY + radiusY * Math.sin(angle));
    }
  }

  private addTriangles(triangles: readonly number[]): void {
    const first = this.points.length / 2;
    for (const one of triangles) this.triangles.push(first + one);
  }

  private endLayer(color: Color, halfWidth: number): void {
    this.isDrawn = true;
    this.layers.push({ color, end: this.points.length, halfWidth });
  }
}

registerComponent('Drawing', Drawing, { word: 'draw' });
