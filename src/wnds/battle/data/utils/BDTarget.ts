import { RADIAN_TO_ANGLE } from '../../../../api/math/MathUtils';
import type { SBDActor } from '../../../../data/struct_battle';
import { BDActor } from '../actors/BDActor';

/** Keeps a candidate when it returns true; `param` is what the caller gave. */
type Keeps<P> = (candidate: SBDActor, param: P) => boolean;
type Point = { readonly x: number; readonly y: number };

const TOO_FAR = 999_999;

/** Picks the nearest of a list; of equally near ones the first. */
export class BDTarget {
  /** Whether a direction lies nearer to the horizontal. */
  static isTargetInX(angle: number, inRadians = true): boolean {
    const degrees = (((inRadians ? angle * RADIAN_TO_ANGLE : angle) % 360) + 360) % 360;
    return degrees < 45 || (degrees >= 135 && degrees < 225) || degrees > 315;
  }

  static findCanInjuryClosest<P = undefined>(from: Point, list: readonly SBDActor[], keeps?: Keeps<P>, param?: P): SBDActor | null {
    return nearest(from, list, (one) => BDActor.isCanInjury(one) && (!keeps || keeps(one, param as P)));
  }

  static findCanInjuryClosestByPos<P = undefined>(
    x: number,
    y: number,
    list: readonly SBDActor[],
    keeps?: Keeps<P>,
    param?: P,
  ): SBDActor | null {
    return BDTarget.findCanInjuryClosest({ x, y }, list, keeps, param);
  }

  /** Whether it can be hurt or not. A single candidate may be any distance away. */
  static findClosest<P = undefined>(from: Point, list: readonly SBDActor[], keeps?: Keeps<P>, param?: P): SBDActor | null {
    const reach = list.length === 1 ? Number.POSITIVE_INFINITY : TOO_FAR * TOO_FAR;
    return nearest(from, list, (one) => !keeps || keeps(one, param as P), reach);
  }
}

function nearest(
  from: Point,
  list: readonly SBDActor[],
  keeps: (one: SBDActor) => boolean,
  reach = Number.POSITIVE_INFINITY,
): SBDActor | null {
  let found: SBDActor | null = null;
  let least = reach;
  for (const one of list) {
    const distance = BDActor.getActorDistanceNotSqrt(from, one);
    if (distance >= least || !keeps(one)) continue;
    least = distance;
    found = one;
  }
  return found;
}
