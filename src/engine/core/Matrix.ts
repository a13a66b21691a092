import type { Point, Vector2 } from './Vector2';

/** A flat transform: x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export class Matrix {
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  tx = 0;
  ty = 0;

  set(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    this.tx = tx;
    this.ty = ty;
    return this;
  }

  copy(from: Matrix): this {
    return this.set(from.a, from.b, from.c, from.d, from.tx, from.ty);
  }

  /** Becomes "first `inner`, then `outer`"; either may be this matrix. */
  combine(outer: Matrix, inner: Matrix): this {
    const { a, b, c, d, tx, ty } = outer;
    const { a: innerA, b: innerB, c: innerC, d: innerD, tx: x, ty: y } = inner;
    this.a = a * innerA + c * innerB;
    this.b = b * innerA + d * innerB;
    this.c = a * innerC + c * innerD;
    this.d = b * innerC + d * innerD;
    this.tx = a * x + c * y + tx;
    this.ty = b * x + d * y + ty;
    return this;
  }

  apply(point: Point, out: Vector2): Vector2 {
    return out.set(this.a * point.x + this.c * point.y + this.tx, this.b * point.x + this.d * point.y + this.ty);
  }

  /** The way back. A matrix that squeezes everything into a line has none: the result is then the origin. */
  applyInverse(point: Point, out: Vector2): Vector2 {
    const area = this.a * this.d - this.b * this.c;
    if (area === 0) return out.set(0, 0);
    const x = point.x - this.tx;
    const y = point.y - this.ty;
    return out.set((this.d * x - this.c * y) / area, (this.a * y - this.b * x) / area);
  }
}
