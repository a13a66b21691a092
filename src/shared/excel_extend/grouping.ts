/**
 * Most extension indexes only file the rows of a table under some of its columns. Such views are declared:
 *
 *     export class CEHeroAdvance extends extension({
 *       advance: rowBy(CDHeroAdvance, ['heroId', 'star']),                        // hero → star → row
 *       steps: rowsBy(CDHeroAdvance, ['heroId'], { where: (row) => row.step > 0 }), // hero → rows
 *     }) {}
 *
 * A column may also be a function of the row, null where the row has no place. A list files the row under each of its
 * entries. The views stand as static maps of the class. What a class adds of its own goes into an `init` that calls
 * `super.init()`. The registry runs it once, when every table is loaded.
 */
import { BinarySearch } from '../../api/math/BinarySearch';
import { HashMap } from '../../api/struct/HashMap';

type Key = number | string;
export interface Source<R> {
  readonly table: string;
  readonly dataMap: { getValues(): R[] };
}

interface Options<R, V> {
  /** Rows to take; all of them by default. */
  readonly where?: (row: R) => boolean;
  /** What is filed instead of the row. */
  readonly value?: (row: R) => V;
  /** Of several entries in one place the first stays, not the last. */
  readonly first?: boolean;
  /** Says what to log when a place is taken twice. */
  readonly duplicate?: (row: R) => string;
  /** Lists hold equal values only once. */
  readonly distinct?: boolean;
}

type Column<R> = keyof R | ((row: R) => Key | readonly Key[] | null | undefined);
type Entry<V> = V extends readonly (infer E)[] ? E : V;
type KeyIn<R, C> = Key & (C extends keyof R ? Entry<R[C]> : C extends (row: R) => infer K ? Entry<K> : never);

/** Maps in maps, one level a column. */
type Nested<R, Columns extends readonly Column<R>[], V> = Columns extends readonly [infer C, ...infer Rest extends readonly Column<R>[]]
  ? HashMap<KeyIn<R, C>, Nested<R, Rest, V>>
  : V;

interface View<T> {
  readonly made: T;
  fill(into: T): void;
}

type AnyMap = HashMap<Key, unknown>;

/** Calls `put` with each innermost map that the row belongs to, and its key there. */
function places<R>(row: R, columns: readonly Column<R>[], at: number, into: AnyMap, put: (place: AnyMap, key: Key) => void): void {
  const column = columns[at];
  const found: unknown = typeof column === 'function' ? column(row) : row[column];
  for (const key of Array.isArray(found) ? found : [found]) {
    if (key === null || key === undefined) continue;
    if (at === columns.length - 1) {
      put(into, key);
      continue;
    }
    let inner = into.get(key) as AnyMap | null;
    if (!inner) into.put(key, (inner = new HashMap()));
    places(row, columns, at + 1, inner, put);
  }
}

function fill<R, V>(
  into: AnyMap,
  source: Source<R>,
  columns: readonly Column<R>[],
  options: Options<R, V>,
  file: (place: AnyMap, key: Key, value: V, row: R) => void,
): void {
  for (const row of source.dataMap.getValues()) {
    if (options.where && !options.where(row)) continue;
    const value = options.value ? options.value(row) : (row as unknown as V);
    places(row, columns, 0, into, (place, key) => file(place, key, value, row));
  }
}

/** One row, or a value of it, for each combination of the columns. */
export function rowBy<R, const C extends readonly Column<R>[], V = R>(
  source: Source<R>,
  columns: C,
  options: Options<R, V> = {},
): View<Nested<R, C, NoInfer<V>>> {
  return {
    made: new HashMap() as unknown as Nested<R, C, V>,
    fill: (into) =>
      fill(into as unknown as AnyMap, source, columns, options, (place, key, value, row) => {
        const taken = place.get(key) !== null;
        if (taken && options.duplicate) console.error(options.duplicate(row));
        if (!taken || !options.first) place.put(key, value);
      }),
  };
}

/** The rows, or a value of each, that share the same combination of the columns, in the order of their keys. */
export function rowsBy<R, const C extends readonly Column<R>[], V = R>(
  source: Source<R>,
  columns: C,
  options: Options<R, V> = {},
): View<Nested<R, C, NoInfer<V>[]>> {
  return {
    made: new HashMap() as unknown as Nested<R, C, V[]>,
    fill: (into) =>
      fill(into as unknown as AnyMap, source, columns, options, (place, key, value) => {
        const list = place.get(key) as V[] | null;
        if (!list) place.put(key, [value]);
        else if (!options.distinct || !list.includes(value)) list.push(value);
      }),
  };
}

/** The sum of an amount over all rows that share the same combination of the columns. */
export function groupSum<R, const C extends readonly Column<R>[]>(
  source: Source<R>,
  columns: C,
  amount: (row: R) => number,
): View<Nested<R, C, number>> {
  return {
    made: new HashMap() as unknown as Nested<R, C, number>,
    fill: (into) =>
      fill(into as unknown as AnyMap, source, columns, { value: amount }, (place, key, value) =>
        HashMap.addV(place as HashMap<Key, number>, key, value),
      ),
  };
}

/** The rows, or a value of each, in the order of their keys. */
export function listOf<R, V = R>(source: Source<R>, options: Options<R, V> = {}): View<NoInfer<V>[]> {
  return {
    made: [],
    fill(into) {
      for (const row of source.dataMap.getValues())
        if (!options.where || options.where(row)) into.push(options.value ? options.value(row) : (row as unknown as V));
    },
  };
}

/** A class whose static members are the views, filled by its `init`. */
export function extension<Views extends Readonly<Record<string, View<unknown>>>>(
  views: Views,
): { new (): object; init(): void } & { readonly [K in keyof Views]: Views[K]['made'] } {
  class Extension {
    static init(): void {
      for (const view of Object.values(views)) view.fill(view.made);
    }
  }
  for (const [name, view] of Object.entries(views)) Reflect.defineProperty(Extension, name, { value: view.made });
  return Extension as never;
}

/** The highest key whose threshold `amount` has reached, the first one below all; thresholds rise with the keys. */
export function reached<K extends Key>(thresholds: HashMap<K, number>, amount: number): K | null {
  const keys = thresholds.getKeys();
  const values = thresholds.getValues();
  if (amount >= values[values.length - 1]) return keys[keys.length - 1];
  const at = BinarySearch.getInsertIndexNumberString(values, amount);
  return keys[BinarySearch.findEqualWhenInsert ? at : Math.max(0, at - 1)] ?? null;
}

/** The last row whose threshold `amount` has reached, the first one below all; the thresholds rise. */
export function reachedRow<R>(
  rows: readonly R[],
  threshold: { [C in keyof R]: R[C] extends number ? C : never }[keyof R],
  amount: number,
): R | null {
  let low = 0;
  let high = rows.length;
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((rows[middle][threshold] as number) <= amount) low = middle + 1;
    else high = middle;
  }
  return rows[Math.max(0, low - 1)] ?? null;
}

/** What stands under the key, else under the highest one below it, else under the first. */
export function atOrBelow<V>(map: HashMap<number, V>, key: number): V | null {
  const at = BinarySearch.getInsertIndexNumberString(map.getKeys(), key);
  return map.getValues()[BinarySearch.findEqualWhenInsert ? at : Math.max(0, at - 1)] ?? null;
}

/** What stands under the key, else under the lowest one above it. */
export function atOrAbove<V>(map: HashMap<number, V>, key: number): V | null {
  return map.getValues()[BinarySearch.getInsertIndexNumberString(map.getKeys(), key)] ?? null;
}
