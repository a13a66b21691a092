/** Views and questions that ladders of levels have in common: running sums, breakthroughs, steps of stars. */
import { BinarySearch } from '../../api/math/BinarySearch';
import { HashMap } from '../../api/struct/HashMap';
import { rowBy, type Source } from './grouping';

type Totals = HashMap<number, number> | null | undefined;

interface Running {
  /** Number of columns that name a ladder of its own; all but the last when left out. */
  readonly group?: number;
  /** A level without the one below it starts anew. */
  readonly anew?: boolean;
}

/** Gives each row what its ladder had before it, and keeps what comes of it. */
function running<R, T>(
  columns: readonly (keyof R)[],
  { group = columns.length - 1, anew = false }: Running,
  add: (row: R, before: T | undefined) => T,
): (row: R) => T {
  const ladders = new Map<string, T>();
  const level = columns[columns.length - 1];
  const place = (row: R, below: number): string => {
    const ladder = columns.slice(0, group).map((column) => row[column]);
    return (anew ? [...ladder, Number(row[level]) - below] : ladder).join();
  };
  return (row) => {
    const sum = add(row, ladders.get(place(row, 1)));
    ladders.set(place(row, 0), sum);
    return sum;
  };
}

/** What the rows of a ladder add up to, at each of its levels. */
export function sumBy<R, const C extends readonly (keyof R)[]>(
  source: Source<R>,
  columns: C,
  amount: (row: R) => number,
  options: Running = {},
) {
  return rowBy(source, columns, { value: running<R, number>(columns, options, (row, before = 0) => before + amount(row)) });
}

/**
 * The same for amounts of several things: at each level a map of its own, thing → sum. Both columns hold one value or a
 * list; lists of different lengths add nothing.
 */
export function totalsBy<R, const C extends readonly (keyof R)[]>(
  source: Source<R>,
  columns: C,
  things: keyof R,
  amounts: keyof R,
  options: Running = {},
) {
  return rowBy(source, columns, {
    value: running<R, HashMap<number, number>>(columns, options, (row, before) => {
      const totals = before?.clone() ?? new HashMap<number, number>();
      const ids = [row[things]].flat() as number[];
      const counts = [row[amounts]].flat() as number[];
      if (ids.length === counts.length) HashMap.mergeMapByArr(totals, ids, counts);
      return totals;
    }),
  });
}

/** What the higher totals have beyond the lower ones. */
export function totalsBetween(high: Totals, low: Totals): HashMap<number, number> {
  const between = high?.clone() ?? new HashMap<number, number>();
  const counts = between.getValues();
  for (const [i, id] of between.getKeys().entries()) counts[i] -= low?.get(id) ?? 0;
  return between;
}

/** For each thing of the lower totals, what the higher ones have beyond. */
export function stillNeeded(low: Totals, high: Totals): number[] {
  return low ? low.getKeys().map((id, i) => (high?.get(id) ?? 0) - low.getValues()[i]) : [];
}

/** A level whose step asks for a third item is a breakthrough. */
export const breaksThrough = (costs: readonly number[]): boolean => costs.length > 2;

/** The level below the first breakthrough above `level`; 0 when there is none. */
export function beforeNextBreak(breaks: readonly number[] | null, level: number): number {
  if (!breaks) return 0;
  const next = breaks[BinarySearch.getInsertIndexNumberString(breaks, level + 1)];
  return next === undefined ? 0 : next - 1;
}

/** The row behind a small star: the next one of the same star, else the first of the next star. Null at the top and for an unknown place. */
export function nextStep<R>(steps: HashMap<number, HashMap<number, R>> | null, star: number, small: number): R | null {
  const stars = steps?.get(star);
  if (!steps || !stars?.get(small)) return null;
  return stars.get(small + 1) ?? steps.get(star + 1)?.get(0) ?? null;
}

/** Visits the steps of all stars from the first to this small star of this star. */
export function eachStep<R>(steps: HashMap<number, HashMap<number, R>> | null, star: number, small: number, visit: (row: R) => void): void {
  const stars = steps?.getKeys() ?? [];
  for (let i = 0; i < stars.length && stars[i] <= star; i++) {
    const rows = (steps as HashMap<number, HashMap<number, R>>).getValues()[i];
    const smalls = rows.getKeys();
    for (let k = 0; k < smalls.length && (stars[i] < star || smalls[k] <= small); k++) visit(rows.getValues()[k]);
  }
}

/** The value behind the one of the key, or before it. */
export function beside<V>(map: HashMap<number, V> | null, key: number | null, places: 1 | -1): V | null {
  if (!map || key === null) return null;
  const at = BinarySearch.getIndexNumberString(map.getKeys(), key);
  return at < 0 ? null : (map.getValues()[at + places] ?? null);
}
