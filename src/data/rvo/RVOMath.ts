import type { RvoVector2 } from './RvoVector2';

/** What the crowd avoidance calculates with. Vectors are given by their parts, so that no step has to create any. */
export class RVOMath {
  static readonly RVO_EPSILON = 0.00001;
  static readonly RVO_POSITIVE_INFINITY = 1e13;

  /** Positive when b points to the left of a. */
  static det(ax: number, ay: number, bx: number, by: number): number {
    return ax * by - ay * bx;
  }

  static absSq(x: number, y: number): number {
    return x * x + y * y;
  }

  static abs(x: number, y: number): number {
    return Math.sqrt(x * x + y * y);
  }

  /** Of length 1; zero stays zero. */
  static normalize(vector: RvoVector2, out = vector): RvoVector2 {
    return out.setToUnit(vector.x, vector.y);
  }

  static sqr(value: number): number {
    return value * value;
  }

  /** How far c lies to the left of the line from a to b, times the length of ab. */
  static leftOf(a: RvoPoint, b: RvoPoint, c: RvoPoint): number {
    return RVOMath.det(a.x - c.x, a.y - c.y, b.x - a.x, b.y - a.y);
  }

  static distSqPointLineSegment(a: RvoPoint, b: RvoPoint, p: RvoPoint): number {
    const x = b.x - a.x;
    const y = b.y - a.y;
    const along = ((p.x - a.x) * x + (p.y - a.y) * y) / (RVOMath.absSq(x, y) || 1);
    const t = Math.min(1, Math.max(0, along));
    return RVOMath.absSq(p.x - a.x - t * x, p.y - a.y - t * y);
  }
}

export interface RvoPoint {
  readonly x: number;
  readonly y: number;
}
