// The floor that a device covers, as the editor's scenes state it for the depth sort.
import { Component, type Point, registerComponent, type SettingKind } from '../../../engine';

const [COS, SIN] = [Math.cos(Math.PI / 6), 0.5];

export class ItemZIndexComp extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = { collision_rect: 'numbers', direction: 'numbers' };

  /** Four numbers for each part: its lowest corner, from the node's foot, and how far it reaches up to the right and up to the left. */
  collision_rect: number[] = [];
  /** 1 for each part that is mirrored. */
  direction: number[] = [];

  /** Four for each part, the last part first, in the space of the node's parent. */
  getCorners(): Point[] {
    const { node, collision_rect: rects, direction } = this;
    const flip = node.scaleX < 0 ? -1 : 1;
    const corners: Point[] = [];
    for (let i = Math.floor(rects.length / 4) - 1; i >= 0; i--) {
      const [dx, dy, width, height] = rects.slice(4 * i);
      const side = direction[i] ? -flip : flip;
      const at = (right: number, left: number): Point => ({
        x: node.x + dx * flip + COS * (right - left) * side,
        y: node.y - node.anchorY * node.height + dy + SIN * (right + left),
      });
      corners.push(at(0, 0), at(width, 0), at(width, height), at(0, height));
    }
    return corners;
  }
}

registerComponent('ItemZIndexComp', ItemZIndexComp);
