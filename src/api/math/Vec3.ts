// The pooled 3D vector, all 0 when created.
import { Vector3 } from '../../engine';
import { pooled, takePooled } from './pooled';

type Point3 = { readonly x: number; readonly y: number; readonly z: number };

export class Vec3 extends pooled(Vector3) {
  static create(autoRecover = true, x = 0, y = 0, z = 0): Vec3 {
    // The values are set after `takePooled` has reset the vector, so they replace its zeros.
    return takePooled(Vec3, autoRecover).setTo(x, y, z);
  }

  override reset(): this {
    super.reset();
    return this.setTo(0);
  }

  /**
   * Coordinates left out become 0 instead of staying: (1, 2, 3) after `setTo(4)` is (4, 0, 0).
   */
  setTo(xOrVector: number | Point3, y = 0, z = 0): this {
    const isNumber = typeof xOrVector === 'number';
    this.x = isNumber ? xOrVector : xOrVector.x;
    this.y = isNumber ? y : xOrVector.y;
    this.z = isNumber ? z : xOrVector.z;
    return this;
  }
}
