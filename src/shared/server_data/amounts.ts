/** Amounts by resource or attribute, as the rules of the business pass them on. */
import { HashMap } from '../../api/struct/HashMap';

export type Amounts = HashMap<number, number>;

export function scale(amounts: Amounts, factor: number): void {
  const values = amounts.getValues();
  for (let i = 0; i < values.length; i++) values[i] *= factor;
}

/** The sum of the sources that there are. */
export function merged(sources: readonly (Amounts | null | undefined | false)[], output: Amounts = new HashMap()): Amounts {
  output.clear();
  for (const source of sources) HashMap.mergeMap(output, source || null);
  return output;
}

/** The heroes in the slots of a place or of an event; an empty slot holds a value below 1. */
export const heroesIn = (slots: readonly number[]): number[] => slots.filter((heroId) => heroId > 0);
