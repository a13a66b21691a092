// Chance, as the business uses it.
import { MathUtils } from '../../../api/math/MathUtils';

/** The place that a number below the sum of the weights falls to: with 10, 0 and 30 the first one for 0 to 9, else the third. */
export function pickByWeight(weights: readonly number[], drawn: number): number {
  let left = drawn;
  for (let i = 0; i < weights.length; i++) {
    left -= weights[i];
    if (left < 0) return i;
  }
  return -1;
}

/** Portions of at least four fifths of an equal share, and of `least`; the rest falls to them by chance. */
export function splitByChance(total: number, count: number, least: number): number[] {
  const base = Math.max(least, Math.floor((0.8 * total) / count));
  let rest = Math.max(0, total - count * base);
  return Array.from({ length: count }, (_, i) => {
    const more = i < count - 1 ? MathUtils.random(0, rest) : rest;
    rest -= more;
    return base + more;
  });
}
