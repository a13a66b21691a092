// A mask made of any number of circles, rectangles and polygons.
import { Mask, type Point, registerComponent } from '../../engine';

interface Shape {
  /** x and y in turn. */
  readonly points: readonly number[];
  /** They count from the lower left corner of the node's box, not from its anchor. */
  readonly fromCorner: boolean;
}

export class MyMask extends Mask {
  private shapes: Shape[] = [];

  constructor() {
    super();
    this.shape = 'custom';
  }

  /** Takes effect with the next shape that is added. */
  clearAll(): void {
    this.shapes = [];
  }

  addCircle(x: number, y: number, radiusX: number, radiusY = radiusX): void {
    const points: number[] = [];
    for (let i = 0; i < this.segments; i++) {
      const angle = (2 * Math.PI * i) / this.segments;
      points.push(x + radiusX * Math.cos(angle), y + radiusY * Math.sin(angle));
    }
    this.add({ points, fromCorner: true });
  }

  /** The angle in degrees, counter-clockwise. x and y are the middle, or else the first corner, around which it turns. */
  addRect(x: number, y: number, width: number, height: number, angle = 0, centred = true): void {
    const cos = Math.cos((angle * Math.PI) / 180);
    const sin = Math.sin((angle * Math.PI) / 180);
    const [acrossX, acrossY, upX, upY] = [width * cos, width * sin, -height * sin, height * cos];
    const left = centred ? x - (acrossX + upX) / 2 : x;
    const bottom = centred ? y - (acrossY + upY) / 2 : y;
    const corners = [
      [0, 0],
      [1, 0],
      [1, 1],
      [0, 1],
    ];
    const points = corners.flatMap(([across, up]) => [left + across * acrossX + up * upX, bottom + across * acrossY + up * upY]);
    this.add({ points, fromCorner: true });
  }

  /** `count` points from the given one on, counted from the node's anchor. */
  addPolygon(points: readonly Point[] | null | undefined, count = points?.length, offset = 0): void {
    const corners = points?.slice(offset, offset + (count ?? 0)) ?? [];
    if (corners.length >= 3) this.add({ points: corners.flatMap(({ x, y }) => [x, y]), fromCorner: false });
  }

  private add(shape: Shape): void {
    this.shapes.push(shape);
    // The mask is drawn anew, once, before the next frame is shown.
    this.onBoxChange();
  }

  override redrawMask(): void {
    const { drawing, node } = this;
    drawing.clear();
    for (const { points, fromCorner } of this.shapes) {
      const left = fromCorner ? -node.anchorX * node.width : 0;
      const bottom = fromCorner ? -node.anchorY * node.height : 0;
      for (let i = 0; i < points.length; i += 2) drawing.lineTo(left + points[i], bottom + points[i + 1]);
      drawing.close();
    }
    drawing.fill();
  }
}

registerComponent('MyMask', MyMask);
