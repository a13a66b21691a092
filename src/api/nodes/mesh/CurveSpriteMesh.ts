// Bends a long picture along the way that its head has taken: a dragon that winds through the air.
import { Material, Mesh, Sprite, Vector2 } from '../../../engine';
import { frameUv } from './frameUv';

/** A point of the way, with the way from the point before it and the offset to the picture's upper edge. */
interface Joint {
  x: number;
  y: number;
  length: number;
  sideX: number;
  sideY: number;
}

const RADIANS = Math.PI / 180;

export class CurveSpriteMesh extends Mesh {
  /** Vertices of the upper edge from the tail to the head, then those of the lower one. */
  override points: Vector2[] = [];
  /** From the tail to the head, which lies at the node. */
  private middlePointList: Joint[] = [];
  /** The picture's size, and the columns that it is divided into. */
  meshWidth = 0;
  meshHeight = 0;
  colCount = 0;

  /** The distance of two columns. */
  private get step(): number {
    return this.meshWidth / (this.colCount - 1);
  }

  /** Takes over the picture of the node's sprite, laid straight in the direction from the head to the tail. */
  init(segmentLength: number, angle = 180): void {
    const sprite = this.node.get(Sprite);
    const frame = sprite?.frame;
    if (!sprite || !frame?.texture) return;
    sprite.enabled = false;
    this.meshWidth = frame.rect.width;
    this.meshHeight = frame.rect.height;
    const columns = (this.colCount = Math.max(3, Math.ceil(this.meshWidth / segmentLength)));
    const half = this.meshHeight / 2;
    const [byX, byY] = [Math.cos(angle * RADIANS), Math.sin(angle * RADIANS)];
    // Two joints more than columns: the way is long enough however short its newest piece is.
    this.middlePointList = Array.from({ length: columns + 2 }, (_, i) => {
      const away = (columns + 1 - i) * this.step;
      return { x: away * byX, y: away * byY, length: this.step, sideX: half * byY, sideY: -half * byX };
    });
    this.points = Array.from({ length: columns * 2 }, () => new Vector2());
    this.uvs = this.points.map((_, i) => frameUv(frame, (i % columns) / (columns - 1), i < columns ? 1 : 0));
    this.triangles = Array.from({ length: columns - 1 }, (_, i) => [i, i + 1, i + columns, i + 1, i + 1 + columns, i + columns]).flat();
    this.material = Material.named('mesh-texture').copy();
    this.material.define('USE_TEXTURE', true);
    this.material.set('texture', frame.texture);
    this.lay();
  }

  /** The head has moved by so much, and the node with it. */
  updateInflection(dx: number, dy: number): void {
    const { middlePointList: path, step } = this;
    if (!path.length || (dx === 0 && dy === 0)) return;
    let head = path[path.length - 1];
    if (head.length >= step) {
      const { x, y } = head;
      head = path.shift() as Joint;
      head.x = x;
      head.y = y;
      head.length = 0;
      path.push(head);
    }
    head.x += dx;
    head.y += dy;
    head.length += Math.sqrt(dx * dx + dy * dy);
    const before = path[path.length - 2];
    const byX = head.x - before.x;
    const byY = head.y - before.y;
    const scale = this.meshHeight / 2 / (Math.sqrt(byX * byX + byY * byY) || 1);
    head.sideX = -byY * scale;
    head.sideY = byX * scale;
    this.lay();
  }

  /** Puts the columns at equal distances along the way, from the head backwards. */
  private lay(): void {
    const { middlePointList: path, colCount: columns, points, step } = this;
    let at = path.length - 1;
    const head = path[at];
    let away = 0;
    for (let column = columns - 1; column >= 0; column--, away += step) {
      while (path[at].length < away) away -= path[at--].length;
      const to = path[at];
      const from = path[at - 1];
      const part = away / (to.length || 1);
      const x = to.x + (from.x - to.x) * part - head.x;
      const y = to.y + (from.y - to.y) * part - head.y;
      const sideX = to.sideX + (from.sideX - to.sideX) * part;
      const sideY = to.sideY + (from.sideY - to.sideY) * part;
      points[column].set(x + sideX, y + sideY);
      points[column + columns].set(x - sideX, y - sideY);
    }
  }
}
