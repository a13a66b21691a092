import { type Drawing, Material } from '../../../engine';

export class GraphicsBloomUtils {
  /** Lets the lines of a drawing shine. */
  static show(drawing: Drawing): void {
    const bloom = Material.named('2d-graphics-bloom').copy();
    bloom.set('lineWidth', drawing.lineWidth);
    drawing.material = bloom;
  }
}
