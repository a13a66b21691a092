import { type Drawing, Material } from '../../../engine';

export class GraphicsBloomUtils {
  /** Each node gets a copy, for values of its own. */
  static readonly material = Material.named('2d-graphics-bloom');

  /** Lets the lines of a drawing shine. */
  static show(drawing: Drawing): void {
    const bloom = GraphicsBloomUtils.material.copy();
    bloom.set('lineWidth', drawing.lineWidth);
    drawing.material = bloom;
  }
}
