/**
 * Does componentwise arithmetic on four mutable numbers, with w treated exactly like the other
 * three. Results go to `out`, or to a new vector when the caller passes none; passing one that is
 * kept avoids an allocation per call. The `Self` methods change the vector in place instead, so
 * whoever else holds it sees the new values.
 */
interface Point4 {
  x: number;
  y: number;
  z: number;
  w: number;
}

/** Four numbers that belong together: a 4D vector, or the two corners of a zone. */
export class Vector4 implements Point4 {
  x = 0;
  y = 0;
  z = 0;
  w = 0;

  constructor(x = 0, y = 0, z = 0, w = 0) {
    this.x = x;
    this.y = y;
    this.z = z;
    this.w = w;
  }

  set(x: number, y: number, z: number, w: number): this {
    this.x = x;
    this.y = y;
    this.z = z;
    this.w = w;
    return this;
  }

  add(other: Point4, out: Vector4 = new Vector4()): Vector4 {
    return out.set(this.x + other.x, this.y + other.y, this.z + other.z, this.w + other.w);
  }

  sub(other: Point4, out: Vector4 = new Vector4()): Vector4 {
    return out.set(this.x - other.x, this.y - other.y, this.z - other.z, this.w - other.w);
  }

  mul(factor: number, out: Vector4 = new Vector4()): Vector4 {
    return out.set(this.x * factor, this.y * factor, this.z * factor, this.w * factor);
  }

  lerp(to: Point4, ratio: number, out: Vector4 = new Vector4()): Vector4 {
    return this.mul(1 - ratio, out).set(out.x + to.x * ratio, out.y + to.y * ratio, out.z + to.z * ratio, out.w + to.w * ratio);
  }

  /** A zero vector stays zero. */
  normalize(out: Vector4 = new Vector4()): Vector4 {
    // A length of 0 is replaced by 1, since 1 / 0 is Infinity and 0 * Infinity would fill `out`
    // with NaN.
    return this.mul(1 / (this.length() || 1), out);
  }

  addSelf(other: Point4): this {
    return this.set(this.x + other.x, this.y + other.y, this.z + other.z, this.w + other.w);
  }

  subSelf(other: Point4): this {
    return this.set(this.x - other.x, this.y - other.y, this.z - other.z, this.w - other.w);
  }

  mulSelf(factor: number): this {
    return this.set(this.x * factor, this.y * factor, this.z * factor, this.w * factor);
  }

  normalizeSelf(): this {
    // The factor is complete before `mulSelf` changes a coordinate: (0, 3, 0, 4) has length 5 and
    // becomes about (0, 0.6, 0, 0.8).
    return this.mulSelf(1 / (this.length() || 1));
  }

  length(): number {
    return Math.sqrt(this.x * this.x + this.y * this.y + this.z * this.z + this.w * this.w);
  }

  dot(other: Point4): number {
    return this.x * other.x + this.y * other.y + this.z * other.z + this.w * other.w;
  }
}
