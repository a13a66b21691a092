// The pooled 2D vector. `Vec2.create()` is for the computation at hand and needs no release; who keeps a vector creates
// it with false and destroys it.
import { Vector2 } from '../../engine';
import { pooled, takePooled } from './pooled';

type Point = { readonly x: number; readonly y: number };

export class Vec2 extends pooled(Vector2) {
  /** Without values the vector still holds those of its last use. */
  static create(autoRecover = true, xOrVector?: number | Point | null, y?: number): Vec2 {
    const vector = takePooled(Vec2, autoRecover);
    return xOrVector === undefined || xOrVector === null ? vector : vector.setTo(xOrVector, y);
  }

  setTo(xOrVector: number | Point, y = 0): this {
    const isNumber = typeof xOrVector === 'number';
    this.x = isNumber ? xOrVector : xOrVector.x;
    this.y = isNumber ? y : xOrVector.y;
    return this;
  }

  equals(other: Point | null | undefined, tolerance = 0): boolean {
    if (!other) return false;
    if (tolerance > 0) return Math.abs(this.x - other.x) < tolerance && Math.abs(this.y - other.y) < tolerance;
    return this.x === other.x && this.y === other.y;
  }

  distance(other: Point): number {
    const dx = this.x - other.x;
    const dy = this.y - other.y;
    return Math.sqrt(dx * dx + dy * dy);
  }

  /** The unit normal that points to growing x (growing y for a horizontal vector), or the opposite one. */
  getNormalVector(out?: Vec2 | null, positive = true, autoRecover = true): Vec2 {
    const normal = out ?? Vec2.create(autoRecover);
    const x = -this.y;
    const y = this.x;
    const turn = (x === 0 ? y : x) < 0 === positive ? -1 : 1;
    return normal.setTo(x * turn, y * turn).normalizeSelf() as Vec2;
  }
}
