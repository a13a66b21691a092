// The pooled 4D vector, mostly used as a zone: x and y are its least corner, z and w its greatest.
import { Vector4 } from '../../engine';
import { pooled, takePooled } from './pooled';

type Point4 = { readonly x: number; readonly y: number; readonly z: number; readonly w: number };

export class Vec4 extends pooled(Vector4) {
  /** The vector still holds the values of its last use. */
  static create(autoRecover = true): Vec4 {
    return takePooled(Vec4, autoRecover);
  }

  get minX(): number {
    return this.x;
  }
  set minX(value: number) {
    this.x = value;
  }
  get minY(): number {
    return this.y;
  }
  set minY(value: number) {
    this.y = value;
  }
  get maxX(): number {
    return this.z;
  }
  set maxX(value: number) {
    this.z = value;
  }
  get maxY(): number {
    return this.w;
  }
  set maxY(value: number) {
    this.w = value;
  }

  setTo(xOrVector: number | Point4, y = 0, z = 0, w = 0): this {
    const isNumber = typeof xOrVector === 'number';
    this.x = isNumber ? xOrVector : xOrVector.x;
    this.y = isNumber ? y : xOrVector.y;
    this.z = isNumber ? z : xOrVector.z;
    this.w = isNumber ? w : xOrVector.w;
    return this;
  }

  /** Becomes the zone around all zones of the list; `convert` makes a zone of an entry that is none itself. */
  updateZone(list: readonly Point4[] | null | undefined): this;
  updateZone<T>(list: readonly T[] | null | undefined, convert: (entry: T) => Point4): this;
  updateZone(list: readonly unknown[] | null | undefined, convert?: (entry: unknown) => Point4): this {
    if (!list?.length) return this;
    const zoneOf = convert && !(list[0] instanceof Vector4) ? convert : undefined;
    let minX = Infinity;
    let minY = Infinity;
    let maxX = -Infinity;
    let maxY = -Infinity;
    for (const entry of list) {
      const zone = zoneOf ? zoneOf(entry) : (entry as Point4);
      minX = Math.min(minX, zone.x);
      minY = Math.min(minY, zone.y);
      maxX = Math.max(maxX, zone.z);
      maxY = Math.max(maxY, zone.w);
    }
    return this.setTo(minX, minY, maxX, maxY);
  }

  /** Zones that only touch intersect. */
  isIntersect(other: Point4 | null | undefined): boolean {
    return !!other && this.x <= other.z && this.z >= other.x && this.y <= other.w && this.w >= other.y;
  }
}
