// A pooled 2D affine matrix: a point (x, y) maps to (a·x + c·y + tx, b·x + d·y + ty).
import { AutoRecoverObject } from '../timer/AutoRecoverObject';
import { Pool } from '../utils/Pool';
import { takePooled } from './pooled';
import { Vec2 } from './Vec2';

export class Matrix extends AutoRecoverObject {
  a = 1;
  b = 0;
  c = 0;
  d = 1;
  tx = 0;
  ty = 0;

  /** The matrix still holds the numbers of its last use. */
  static create(autoRecover = true): Matrix {
    return takePooled(Matrix, autoRecover);
  }

  override destroy(): boolean {
    return super.destroy() && Pool.recoverByClass(this);
  }

  setTo(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    this.tx = tx;
    this.ty = ty;
    return this;
  }

  clone(out: Matrix = Matrix.create()): Matrix {
    return out.setTo(this.a, this.b, this.c, this.d, this.tx, this.ty);
  }

  /** Inverts in place; a matrix that flattens the plane gives numbers that are not finite. */
  invert(): this {
    const { a, b, c, d, tx, ty } = this;
    const det = a * d - b * c;
    return this.setTo(d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, -(a * ty - b * tx) / det);
  }

  transformPoint(point: { readonly x: number; readonly y: number }, autoRecover = true): Vec2 {
    return Vec2.create(autoRecover, this.a * point.x + this.c * point.y + this.tx, this.b * point.x + this.d * point.y + this.ty);
  }
}
