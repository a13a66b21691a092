import { Color } from '../core/Color';
import { registerComponent, type SettingKind } from '../core/settings';
import type { Point } from '../core/Vector2';
import { Box } from '../render/Box';
import type { Painter } from '../render/Painter';
import { RenderComponent } from '../render/RenderComponent';
import { Drawing } from './Drawing';

const box = new Box();
const NO_PICTURE = new Float32Array(8);

export type MaskShape = 'rect' | 'ellipse' | 'custom';

/** Shows what its node and the nodes below it draw only inside a shape, or outside of an inverted one. */
export class Mask extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = {
    shape: ['rect', 'ellipse', 'custom'],
    segments: 'number',
    inverted: 'flag',
  };

  inverted = false;
  /** The filled parts are the mask's shape; a 'custom' one is drawn by its owner. */
  readonly drawing = new Drawing();
  private kind: MaskShape = 'rect';
  private corners = 64;
  private isStale = true;

  get shape(): MaskShape {
    return this.kind;
  }

  set shape(shape: MaskShape) {
    if (shape === this.kind) return;
    this.kind = shape;
    this.isStale = true;
  }

  /** Corners of an ellipse. */
  get segments(): number {
    return this.corners;
  }

  set segments(count: number) {
    const corners = Math.floor(count);
    if (!(corners >= 3) || corners === this.corners) return;
    this.corners = corners;
    this.isStale = true;
  }

  override onBoxChange(): void {
    this.isStale = true;
  }

  /** Draws the shape for the node's box. Runs before the next drawing when size or anchor have changed. A rectangle is the box itself. */
  redrawMask(): void {
    if (this.kind !== 'ellipse') return;
    const { drawing, corners } = this;
    const { width, height, anchorX, anchorY } = this.node;
    const left = -anchorX * width;
    const bottom = -anchorY * height;
    drawing.clear();
    for (let i = 0; i < corners; i++) {
      const angle = (2 * Math.PI * i) / corners;
      drawing.lineTo(left + (width / 2) * (1 + Math.cos(angle)), bottom + (height / 2) * (1 + Math.sin(angle)));
    }
    drawing.fill();
  }

  override letsTouchIn(worldPoint: Point): boolean {
    if (this.inverted || this.kind === 'custom') return true;
    if (this.kind === 'rect') return this.node.holds(worldPoint);
    const { width, height, anchorX, anchorY } = this.node;
    const { x, y } = this.node.toLocal(worldPoint);
    return Math.hypot(x / width + anchorX - 0.5, y / height + anchorY - 0.5) <= 0.5;
  }

  protected override draw(p: Painter): void {
    if (this.isStale) {
      this.isStale = false;
      this.redrawMask();
    }
    p.maskShape(this.inverted);
    if (this.kind === 'rect') drawBox(p);
    else this.drawing.drawShapes(p);
    p.maskContent();
  }

  override drawEnd(p: Painter): void {
    p.maskEnd();
  }
}

function drawBox(p: Painter): void {
  const { width, height, anchorX, anchorY } = p.stance;
  box.left = -anchorX * width;
  box.bottom = -anchorY * height;
  box.right = box.left + width;
  box.top = box.bottom + height;
  p.reserve(null, 4, 6).box(box, NO_PICTURE, p.tint(Color.WHITE));
}

registerComponent('Mask', Mask, { word: 'mask', main: 'shape' });
