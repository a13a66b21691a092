// Colour over everything but a round hole.
import { type Color, Drawing, SceneNode } from '../../../engine';

/** However far the view lies from the hole. */
const FAR = 6000;

export class Darkness extends SceneNode {
  private readonly drawing = this.add(Drawing);
  private radius = -1;

  constructor(color: Color) {
    super('darkness');
    this.drawing.strokeColor = color;
    this.drawing.lineWidth = FAR;
  }

  open(radius: number): void {
    if (radius === this.radius) return;
    this.radius = radius;
    this.drawing.clear();
    this.drawing.circle(0, 0, radius + FAR / 2);
    this.drawing.stroke();
  }
}
