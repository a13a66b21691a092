// Bisection over ascending arrays: finds an element, or the place where it belongs.

type Compare<V, T> = (value: V, element: T) => number;

/** Values without an order of their own are ordered by their text. */
function compareByKind(value: unknown, element: unknown): number {
  if (typeof value === 'function') return value(element);
  const a = String(value);
  const b = String(element);
  return a < b ? -1 : a > b ? 1 : 0;
}

/** `from` and `to` are positions of the searched range, both included. */
export class BinarySearch {
  /** Whether the last search met an equal element. Read it before the next search. */
  static findEqualWhenInsert = false;

  /**
   * Position of an element equal to `value`, else the one at which `value` would be inserted. Without `compare`, a
   * function as value is asked itself: it answers below 0 when it wants to go left of an element.
   */
  static getInsertIndex<V, T>(
    sorted: readonly T[],
    value: V | null | undefined,
    from = 0,
    to = sorted.length - 1,
    compare?: Compare<V, T> | null,
  ): number {
    if (value === null || value === undefined) {
      BinarySearch.findEqualWhenInsert = false;
      return to + 1;
    }
    if (!compare && (typeof value === 'number' || typeof value === 'string')) {
      return BinarySearch.getInsertIndexNumberString(sorted as readonly unknown[] as readonly (typeof value)[], value, from, to);
    }
    const order = compare ?? compareByKind;
    let low = from;
    let high = to;
    while (low <= high) {
      const middle = (low + high) >> 1;
      const side = order(value, sorted[middle]);
      if (side < 0) high = middle - 1;
      else if (side > 0) low = middle + 1;
      else {
        BinarySearch.findEqualWhenInsert = true;
        return middle;
      }
    }
    BinarySearch.findEqualWhenInsert = false;
    return high + 1;
  }

  /** Position of an element equal to `value`, or -1. */
  static getIndex<V, T>(
    sorted: readonly T[],
    value: V | null | undefined,
    from?: number,
    to?: number,
    compare?: Compare<V, T> | null,
  ): number {
    const index = BinarySearch.getInsertIndex(sorted, value, from, to, compare);
    return BinarySearch.findEqualWhenInsert ? index : -1;
  }

  static insertWhenNoExist<T>(sorted: T[], value: T, from?: number, to?: number, compare?: Compare<T, T> | null): void {
    const index = BinarySearch.getInsertIndex(sorted, value, from, to, compare);
    if (!BinarySearch.findEqualWhenInsert) sorted.splice(index, 0, value);
  }

  /** As `getInsertIndex`, for numbers and texts: the form for hot paths. */
  static getInsertIndexNumberString<T extends number | string>(sorted: readonly T[], value: T, from = 0, to = sorted.length - 1): number {
    let low = from;
    let high = to;
    while (low <= high) {
      const middle = (low + high) >> 1;
      const element = sorted[middle];
      if (value < element) high = middle - 1;
      else if (value > element) low = middle + 1;
      else {
        BinarySearch.findEqualWhenInsert = true;
        return middle;
      }
    }
    BinarySearch.findEqualWhenInsert = false;
    return high + 1;
  }

  static getIndexNumberString<T extends number | string>(sorted: readonly T[], value: T, from?: number, to?: number): number {
    const index = BinarySearch.getInsertIndexNumberString(sorted, value, from, to);
    return BinarySearch.findEqualWhenInsert ? index : -1;
  }

  static insertWhenNoExistNumberString<T extends number | string>(sorted: T[], value: T, from?: number, to?: number): void {
    const index = BinarySearch.getInsertIndexNumberString(sorted, value, from, to);
    if (!BinarySearch.findEqualWhenInsert) sorted.splice(index, 0, value);
  }
}
