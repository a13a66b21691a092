// Set in prefabs: a ribbon through the last places of its node, which gets thinner and fades towards its end.
import {
  type Atlas,
  Matrix,
  type Painter,
  type Point,
  RenderComponent,
  registerComponent,
  type SettingKind,
  type SpriteFrame,
  Vector2,
} from '../../../engine';
import { frameUv } from './frameUv';

const WORLD = new Matrix();
const uv: Point = { x: 0, y: 0 };

export class MotionTrail extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = {
    frame: 'frame',
    atlas: 'atlas',
    active: 'flag',
    isWorldXY: 'flag',
    offset: 'point',
    length: 'number',
    headWidth: 'number',
    tailWidth: 'number',
    headOpacity: 'number',
    tailOpacity: 'number',
  };

  /** Stretched along the ribbon, its right end at the node. Without a picture there is no trail. */
  frame: SpriteFrame | null = null;
  /** Its first picture serves while no frame is given. */
  atlas: Atlas | null = null;
  /** Off: the ribbon stays as it is. */
  active = true;
  /** Off: the places are kept in the parent's space and move along with it. */
  isWorldXY = true;
  offset = new Vector2();
  /** The number of places, one for each picture that is drawn. */
  length = 20;
  headWidth = 100;
  tailWidth = 0;
  headOpacity = 255;
  tailOpacity = 0;
  /** The newest first. */
  private readonly places: Vector2[] = [];

  /** After a jump: the ribbon begins anew where the node is. */
  resetPos(): void {
    this.places.length = 0;
  }

  override onShow(): void {
    this.frame ??= this.atlas?.frame(this.atlas.names[0]) ?? null;
    this.resetPos();
  }

  protected override draw(p: Painter): void {
    const { frame, node, length } = this;
    if (!frame?.texture?.isValid || !(length >= 2)) return;
    if (this.active || !this.places.length) this.follow(p.matrix);
    const space = this.isWorldXY || !node.parent ? WORLD : node.parent.worldMatrix;
    this.drawRibbon(p, frame, space);
  }

  private follow({ tx, ty }: Matrix): void {
    const { places, offset, node, isWorldXY } = this;
    const length = Math.floor(this.length);
    places.length = Math.min(places.length, length);
    const head = (places.length === length && places.pop()) || new Vector2();
    places.unshift(head.set(isWorldXY ? tx : node.x, isWorldXY ? ty : node.y).addSelf(offset));
    const tail = places[places.length - 1];
    while (places.length < length) places.push(new Vector2(tail.x, tail.y));
  }

  private drawRibbon(p: Painter, frame: SpriteFrame, { a, b, c, d, tx, ty }: Matrix): void {
    const { places, headWidth, tailWidth, headOpacity, tailOpacity, node } = this;
    const last = places.length - 1;
    const span = p.reserve(frame.texture, places.length * 2, last * 6);
    const scale = Math.sqrt(p.matrix.a ** 2 + p.matrix.b ** 2) / 2;
    let sideX = 0;
    let sideY = 0;
    for (let i = last; i >= 0; i--) {
      // Across the way from the place before. The oldest one has none and takes that of the next.
      const from = places[Math.min(i + 1, last)];
      const to = places[Math.min(i, last - 1)];
      const byX = a * (to.x - from.x) + c * (to.y - from.y);
      const byY = b * (to.x - from.x) + d * (to.y - from.y);
      const way = Math.sqrt(byX * byX + byY * byY);
      const age = i / last;
      const half = (headWidth + (tailWidth - headWidth) * age) * scale;
      // Where the node stood still, the ribbon keeps its direction.
      sideX = way > 0 ? -byY / way : sideX;
      sideY = way > 0 ? byX / way : sideY;
      const { x, y } = places[i];
      const worldX = a * x + c * y + tx;
      const worldY = b * x + d * y + ty;
      const color = p.tint(node.color, Math.floor(headOpacity + (tailOpacity - headOpacity) * age) / 255);
      frameUv(frame, 1 - age, 1, uv);
      span.worldVertex(worldX + sideX * half, worldY + sideY * half, uv.x, uv.y, color);
      frameUv(frame, 1 - age, 0, uv);
      span.worldVertex(worldX - sideX * half, worldY - sideY * half, uv.x, uv.y, color);
      if (i < last) span.quad();
    }
  }
}

registerComponent('MotionTrail', MotionTrail, { main: 'frame' });
