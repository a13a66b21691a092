// Set in prefabs: keeps the edge of an elliptic mask smooth, however large it is.
import { Component, Mask, registerComponent } from '../../../engine';

const LEAST = 64;
/** Up to this average of width and height the least number of corners will do. */
const SIDE = 360;

export class ComColorMaskComponent extends Component {
  override onLoad(): void {
    this.onBoxChange();
  }

  override onBoxChange(): void {
    const { width, height } = this.node;
    const mask = this.node.get(Mask);
    if (mask?.shape === 'ellipse') mask.segments = Math.max(LEAST, Math.floor(((width + height) / 2 / SIDE) * LEAST));
  }
}

registerComponent('ComColorMaskComponent', ComColorMaskComponent);
