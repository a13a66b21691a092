/*
 * Sorts heroes by level, score, star, sub-star and lower camp; heroListSort settles what
 * byStrength leaves equal by the higher configId.
 */
import type { Hero } from '../../data/struct';

/** The strongest first; no two heroes are equal. */
export const heroListSort = (a: Hero, b: Hero): number => byStrength(a, b) || b.configId - a.configId;

export function byStrength(a: Hero, b: Hero): number {
  const [rowA, rowB] = [a.basicConfig, b.basicConfig];
  return (
    b.level - a.level ||
    (rowB?.score ?? 0) - (rowA?.score ?? 0) ||
    b.starLevel - a.starLevel ||
    b.subStarLevel - a.subStarLevel ||
    (rowA?.camp ?? 0) - (rowB?.camp ?? 0)
  );
}
