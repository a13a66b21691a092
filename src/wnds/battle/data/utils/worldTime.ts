import { E_BattleConfig } from '../../../../shared/enums';

/** Parts of a ms that a clock can hold exactly. */
const EXACT = 1024;

/**
 * The time one world step later. A step is no whole number of ms, and a plain sum drifts away from those that are: what is
 * due after 2000 ms would come a step late.
 */
export function stepOn(time: number): number {
  const { WORLD_DT } = E_BattleConfig;
  return Math.round((Math.round(time / WORLD_DT) + 1) * WORLD_DT * EXACT) / EXACT;
}
