/** Anything with a place on the plane. */
export interface Point {
  x: number;
  y: number;
}

/** A 2D vector. Plain operations write into `out` or a new vector, those ending in "Self" change the vector itself. */
export class Vector2 implements Point {
  // Fields that begin as numbers hold them in place; others make a new object for each value.
  x = 0;
  y = 0;

  constructor(x = 0, y = 0) {
    this.x = x;
    this.y = y;
  }

  set(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }

  add(other: Point, out: Vector2 = new Vector2()): Vector2 {
    return out.set(this.x + other.x, this.y + other.y);
  }

  sub(other: Point, out: Vector2 = new Vector2()): Vector2 {
    return out.set(this.x - other.x, this.y - other.y);
  }

  mul(factor: number, out: Vector2 = new Vector2()): Vector2 {
    return out.set(this.x * factor, this.y * factor);
  }

  lerp(to: Point, ratio: number, out: Vector2 = new Vector2()): Vector2 {
    return out.set(this.x + (to.x - this.x) * ratio, this.y + (to.y - this.y) * ratio);
  }

  /** A zero vector stays zero. */
  normalize(out: Vector2 = new Vector2()): Vector2 {
    return this.mul(1 / (this.length() || 1), out);
  }

  addSelf(other: Point): this {
    return this.set(this.x + other.x, this.y + other.y);
  }

  subSelf(other: Point): this {
    return this.set(this.x - other.x, this.y - other.y);
  }

  mulSelf(factor: number): this {
    return this.set(this.x * factor, this.y * factor);
  }

  normalizeSelf(): this {
    return this.mulSelf(1 / (this.length() || 1));
  }

  /** By the square root, whose digits are the same on every device. */
  length(): number {
    return Math.sqrt(this.x * this.x + this.y * this.y);
  }

  dot(other: Point): number {
    return this.x * other.x + this.y * other.y;
  }

  cross(other: Point): number {
    return this.x * other.y - this.y * other.x;
  }
}
