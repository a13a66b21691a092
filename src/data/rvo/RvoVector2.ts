import type { RvoPoint } from './RVOMath';

/** A position or velocity of the crowd avoidance. Those of agents and lines are pooled with them; others come from `create`. */
export class RvoVector2 {
  private static readonly unUsePool: RvoVector2[] = [];

  x = 0;
  y = 0;
  private inPool = false;

  static create(x = 0, y = 0): RvoVector2 {
    const vector = RvoVector2.unUsePool.pop() ?? new RvoVector2();
    vector.inPool = false;
    return vector.setTo(x, y);
  }

  /** The dot product. */
  static multiply(a: RvoPoint, b: RvoPoint): number {
    return a.x * b.x + a.y * b.y;
  }

  // These write into `out`, which may be an operand.

  static multiply2(factor: number, { x, y }: RvoPoint, out: RvoVector2): RvoVector2 {
    return out.setTo(x * factor, y * factor);
  }

  /** By 0 it stays as it is. */
  static division({ x, y }: RvoPoint, divisor: number, out: RvoVector2): RvoVector2 {
    return out.setTo(x / (divisor || 1), y / (divisor || 1));
  }

  static addition(a: RvoPoint, b: RvoPoint, out: RvoVector2): RvoVector2 {
    return out.setTo(a.x + b.x, a.y + b.y);
  }

  static subtract(a: RvoPoint, b: RvoPoint, out: RvoVector2): RvoVector2 {
    return out.setTo(a.x - b.x, a.y - b.y);
  }

  destroy(): void {
    if (!this.inPool) RvoVector2.unUsePool.push(this);
    this.inPool = true;
  }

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
