import { frameSteps } from '../core/frame';
import { registerComponent, type SettingKind } from '../core/settings';
import { ArrangeOrder, Arranger } from './Arranger';
import { watched } from './watched';

const order = new ArrangeOrder(false);

/**
 * Keeps its node at margins from the parent's edges or middle, whenever one of the two is resized. Margins may be negative;
 * two opposite sides also set the size. With `cover`, the node is a picture that is enlarged until it covers the parent.
 */
export class Align extends Arranger {
  static override settings: Readonly<Record<string, SettingKind>> = {
    left: 'number',
    right: 'number',
    top: 'number',
    bottom: 'number',
    centerX: 'number',
    centerY: 'number',
    cover: 'flag',
  };

  declare left: number | null;
  declare right: number | null;
  declare top: number | null;
  declare bottom: number | null;
  /** From the parent's middle, to the right. */
  declare centerX: number | null;
  /** From the parent's middle, upwards. */
  declare centerY: number | null;
  declare cover: boolean;

  protected override readonly order = order;

  override onBoxChange(): void {
    this.change();
  }

  protected override arrange(): void {
    const { node, left, right, top, bottom } = this;
    const { parent } = node;
    if (!parent) return;
    if (this.cover && node.width && node.height) node.scale = Math.max(1, parent.width / node.width, parent.height / node.height);
    const scaleX = Math.abs(node.scaleX);
    const scaleY = Math.abs(node.scaleY);
    if (left !== null && right !== null && scaleX) node.width = Math.max(0, parent.width - left - right) / scaleX;
    if (top !== null && bottom !== null && scaleY) node.height = Math.max(0, parent.height - top - bottom) / scaleY;
    const x = place(parent.width, node.width * scaleX, left, right, this.centerX);
    const y = place(parent.height, node.height * scaleY, bottom, top, this.centerY);
    // The box's near edge is so far from the anchor, on the other side when the node is mirrored.
    if (x !== null) node.x = x - parent.anchorX * parent.width + (node.scaleX < 0 ? 1 - node.anchorX : node.anchorX) * node.width * scaleX;
    if (y !== null)
      node.y = y - parent.anchorY * parent.height + (node.scaleY < 0 ? 1 - node.anchorY : node.anchorY) * node.height * scaleY;
  }
}

/** How far the near edge is from the parent's; null when nothing is asked for. */
function place(room: number, size: number, near: number | null, far: number | null, center: number | null): number | null {
  if (near !== null) return near;
  if (far !== null) return room - far - size;
  return center === null ? null : (room - size) / 2 + center;
}

watched(Align, { left: null, right: null, top: null, bottom: null, centerX: null, centerY: null, cover: false }, (align) => align.change());
registerComponent('Align', Align, {
  word: 'align',
  presets: { fill: { left: 0, right: 0, top: 0, bottom: 0 }, cover: { cover: true, centerX: 0, centerY: 0 } },
});
frameSteps.align = () => order.run();
