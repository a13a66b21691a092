/**
 * Most extension indexes only file the rows of a table under some of its columns. Such views are declared:
 *
 *     export class CEHeroAdvance extends extension({
 *       advance: rowBy(CDHeroAdvance, ['heroId', 'star']),                        // hero → star → row
 *       steps: rowsBy(CDHeroAdvance, ['heroId'], { where: (row) => row.step > 0 }), // hero → rows
 *     }) {}
 *
 * and stand as static maps of the class. What a class adds of its own goes into an `init` that calls `super.init()`.
 * The registry runs it once, when every table is loaded.
 */
import { BinarySearch } from '../../api/math/BinarySearch';
import { HashMap } from '../../api/struct/HashMap';

type Key = number | string;
interface Source<R> {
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
}

/** Maps in maps, one level a column. */
type Nested<R, Columns extends readonly (keyof R)[], V> = Columns extends readonly [
  infer C extends keyof R,
  ...infer Rest extends readonly (keyof R)[],
]
  ? HashMap<R[C] & Key, Nested<R, Rest, V>>
  : V;

interface View<T> {
  readonly made: T;
  fill(into: T): void;
}

type AnyMap = HashMap<Key, unknown>;

function fill<R, V>(
  into: AnyMap,
  source: Source<R>,
  columns: readonly (keyof R)[],
  options: Options<R, V>,
  file: (place: AnyMap, key: Key, value: V, row: R) => void,
): void {
  const last = columns.length - 1;
  for (const row of source.dataMap.getValues()) {
    if (options.where && !options.where(row)) continue;
    let place = into;
    for (let i = 0; i < last; i++) {
      const key = row[columns[i]] as Key;
      let inner = place.get(key) as AnyMap | null;
      if (!inner) place.put(key, (inner = new HashMap()));
      place = inner;
    }
    file(place, row[columns[last]] as Key, options.value ? options.value(row) : (row as unknown as V), row);
  }
}

/** One row, or a value of it, for each combination of the columns. */
export function rowBy<R, const C extends readonly (keyof R)[], V = R>(
  source: Source<R>,
  columns: C,
  options: Options<R, V> = {},
): View<Nested<R, C, V>> {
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
export function rowsBy<R, const C extends readonly (keyof R)[], V = R>(
  source: Source<R>,
  columns: C,
  options: Options<R, V> = {},
): View<Nested<R, C, V[]>> {
  return {
    made: new HashMap() as unknown as Nested<R, C, V[]>,
    fill: (into) =>
      fill(into as unknown as AnyMap, source, columns, options, (place, key, value) => {
        const list = place.get(key) as V[] | null;
        if (list) list.push(value);
        else place.put(key, [value]);
      }),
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
  const at = BinarySearch.getInsertIndexNumberString(thresholds.getValues(), amount);
  return thresholds.getKeys()[BinarySearch.findEqualWhenInsert ? at : Math.max(0, at - 1)] ?? null;
}
