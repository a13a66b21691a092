/**
 * Holds three mutable coordinates and does arithmetic on them. Methods with an `out` parameter
 * write the result there and return it, making a new vector only when none is passed; the `Self`
 * ones overwrite their own vector and return it for chaining. Operands need only x, y and z, so
 * plain objects serve too.
 */
interface Point3 {
  x: number;
  y: number;
  z: number;
}

/** A 3D vector; the operations are those of the 2D one. */
export class Vector3 implements Point3 {
  x = 0;
  y = 0;
  z = 0;

  constructor(x = 0, y = 0, z = 0) {
    this.x = x;
    this.y = y;
    this.z = z;
  }

  set(x: number, y: number, z: number): this {
    this.x = x;
    this.y = y;
    this.z = z;
    return this;
  }

  add(other: Point3, out: Vector3 = new Vector3()): Vector3 {
    return out.set(this.x + other.x, this.y + other.y, this.z + other.z);
  }

  sub(other: Point3, out: Vector3 = new Vector3()): Vector3 {
    return out.set(this.x - other.x, this.y - other.y, this.z - other.z);
  }

  mul(factor: number, out: Vector3 = new Vector3()): Vector3 {
    return out.set(this.x * factor, this.y * factor, this.z * factor);
  }

  /**
   * The ratio is not clamped: from x = 2 to x = 6, 0.25 gives 3 and 1.5 gives 8, beyond the end.
   */
  lerp(to: Point3, ratio: number, out: Vector3 = new Vector3()): Vector3 {
    return out.set(this.x + (to.x - this.x) * ratio, this.y + (to.y - this.y) * ratio, this.z + (to.z - this.z) * ratio);
  }

  /** A zero vector stays zero. */
  normalize(out: Vector3 = new Vector3()): Vector3 {
    return this.mul(1 / (this.length() || 1), out);
  }

  addSelf(other: Point3): this {
    return this.set(this.x + other.x, this.y + other.y, this.z + other.z);
  }

  subSelf(other: Point3): this {
    return this.set(this.x - other.x, this.y - other.y, this.z - other.z);
  }

  mulSelf(factor: number): this {
    return this.set(this.x * factor, this.y * factor, this.z * factor);
  }

  normalizeSelf(): this {
    return this.mulSelf(1 / (this.length() || 1));
  }

  length(): number {
    return Math.sqrt(this.x * this.x + this.y * this.y + this.z * this.z);
  }

  dot(other: Point3): number {
    return this.x * other.x + this.y * other.y + this.z * other.z;
  }

  cross(other: Point3, out: Vector3 = new Vector3()): Vector3 {
    // All arguments are computed before `set` writes, so `out` may be an operand. Order matters:
    // (1, 0, 0) with (0, 1, 0) gives (0, 0, 1), the reverse (0, 0, -1).
    return out.set(this.y * other.z - this.z * other.y, this.z * other.x - this.x * other.z, this.x * other.y - this.y * other.x);
  }
}
