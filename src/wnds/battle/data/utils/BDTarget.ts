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
    return nearest(from, list, true, keeps, param);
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
    return nearest(from, list, false, keeps, param, reach);
  }
}

function nearest<P>(
  { x, y }: Point,
  list: readonly SBDActor[],
  canInjury: boolean,
  keeps: Keeps<P> | undefined,
  param: P | undefined,
  reach = Number.POSITIVE_INFINITY,
): SBDActor | null {
  let found: SBDActor | null = null;
  let least = reach;
  for (const one of list) {
    const dx = one.x - x;
    const dy = one.y - y;
    const distance = dx * dx + dy * dy;
    if (distance >= least || (canInjury && !BDActor.isCanInjury(one)) || (keeps && !keeps(one, param as P))) continue;
    least = distance;
    found = one;
  }
  return found;
}
