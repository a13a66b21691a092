/** A position or velocity of the crowd avoidance. It belongs to its agent or line and is pooled with it. */
export class RvoVector2 {
  x = 0;
  y = 0;

  setTo(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }

  /** Sets the vector of length 1 in the direction of (x, y); zero stays zero. */
  setToUnit(x: number, y: number): this {
    const length = Math.sqrt(x * x + y * y) || 1;
    return this.setTo(x / length, y / length);
  }
}
