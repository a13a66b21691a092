import { CDSpecialPoint } from '../../../../data/excel';

/** A basket that touched nothing is worth so much more. */
const CLEAN = 3;

/** The milestone that a row of baskets has reached or goes for; the last one holds on. */
export function getContinueConfig(streak: number): CDSpecialPoint | null {
  const rows = CDSpecialPoint.dataMap.getValues();
  return rows.find(({ firstBarrier }) => firstBarrier >= streak) ?? rows.at(-1) ?? null;
}

/** `streak`: the baskets in a row before this one. */
export function pointsOf(streak: number, isClean: boolean): number {
  const milestone = getContinueConfig(streak);
  const extra = milestone && streak >= milestone.firstBarrier ? milestone.extraPoint : 0;
  return 1 + extra + (isClean ? CLEAN : 0);
}
