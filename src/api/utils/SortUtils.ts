// Sorting, shuffling and picking the largest, in place and without allocating.
import { random } from '../../engine';

/** Below 0 when `a` belongs before `b`, above 0 when after, 0 when either order is fine. */
export type Compare<T, E = unknown> = (a: T, b: T, extra: E) => number;

/** `random(min, max)` gives a whole number, both ends included. */
type Generator = { random(min: number, max: number): number };

function natural(a: unknown, b: unknown): number {
  const x = a as number;
  const y = b as number;
  return x < y ? -1 : x > y ? 1 : 0;
}

/** Puts the item that lies between the two others at `low`, where it serves as the pivot. */
function medianToFront<T, E>(list: T[], compare: Compare<T, E>, low: number, high: number, extra: E): void {
  const middle = (low + high) >> 1;
  if (compare(list[low], list[high], extra) > 0) SortUtils.swap(list, low, high);
  if (compare(list[middle], list[high], extra) > 0) SortUtils.swap(list, middle, high);
  if (compare(list[middle], list[low], extra) > 0) SortUtils.swap(list, middle, low);
}

/** Ranges are positions, both ends included. */
export class SortUtils {
  /** Ascending; items that compare equal may change places. `extra` is handed to `compare`. */
  static quickSort<T, E = undefined>(
    list: T[] | null | undefined,
    compare?: Compare<T, E> | null,
    from = 0,
    to = Infinity,
    extra?: E,
  ): void {
    if (!list) return;
    const last = list.length - 1;
    const start = Math.max(from, 0);
    const end = Math.max(Math.min(to, last), 0);
    const low = Math.min(start, end);
    const high = Math.min(Math.max(start, end), last);
    if (compare) SortUtils.quickSortCustom(list, compare, low, high, extra as E);
    else SortUtils.quickSortSimple(list, low, high);
  }

  static quickSortSimple<T>(list: T[], from: number, to: number): void {
    SortUtils.quickSortCustom(list, natural, from, to, undefined);
  }

  /** Only the smaller side is sorted by a further call, which keeps the stack short whatever the list holds. */
  static quickSortCustom<T, E>(list: T[], compare: Compare<T, E>, from: number, to: number, extra: E): void {
    let low = from;
    let high = to;
    while (low < high) {
      const first = SortUtils.quickSortPartitionCustom(list, compare, low, high, extra);
      let last = first;
      while (last < high && !compare(list[last + 1], list[first], extra)) last++;
      if (first - low < high - last) {
        SortUtils.quickSortCustom(list, compare, low, first - 1, extra);
        low = last + 1;
      } else {
        SortUtils.quickSortCustom(list, compare, last + 1, high, extra);
        high = first - 1;
      }
    }
  }

  static quickSortPartitionSimple<T>(list: T[], low: number, high: number): number {
    return SortUtils.quickSortPartitionCustom(list, natural, low, high, undefined);
  }

  /**
   * Puts the items below a pivot to the front and those above it to the end, and gives the place where its equals begin. They
   * stand together, so that long runs of equal keys cost nothing.
   */
  static quickSortPartitionCustom<T, E>(list: T[], compare: Compare<T, E>, low: number, high: number, extra: E): number {
    medianToFront(list, compare, low, high, extra);
    const pivot = list[low];
    let less = low;
    let more = high;
    for (let i = low + 1; i <= more; ) {
      const side = compare(list[i], pivot, extra);
      if (side < 0) SortUtils.swap(list, less++, i++);
      else if (side > 0) SortUtils.swap(list, i, more--);
      else i++;
    }
    return less;
  }

  static heapSort<T>(list: T[], compare?: Compare<T, undefined> | null, from = 0, to = list.length - 1): void {
    const order = compare ?? natural;
    SortUtils.buildHeapCustomer(list, order, from, to);
    for (let end = to; end > from; end--) {
      SortUtils.swap(list, from, end);
      SortUtils.maxHeapifyCustomer(list, order, from, end - 1, from);
    }
  }

  static buildHeap<T>(list: T[], from: number, to: number): void {
    SortUtils.buildHeapCustomer(list, natural, from, to);
  }

  /** Orders the range as a heap, its greatest item first. */
  static buildHeapCustomer<T>(list: T[], compare: Compare<T, undefined>, from: number, to: number): void {
    for (let parent = from + ((to - from - 1) >> 1); parent >= from; parent--)
      SortUtils.maxHeapifyCustomer(list, compare, from, to, parent);
  }

  static maxHeapify<T>(list: T[], from: number, to: number, index: number): void {
    SortUtils.maxHeapifyCustomer(list, natural, from, to, index);
  }

  /** Lets the item at `index` sink until no child in the heap from `from` to `to` is greater. */
  static maxHeapifyCustomer<T>(list: T[], compare: Compare<T, undefined>, from: number, to: number, index: number): void {
    let parent = index;
    for (;;) {
      let child = from + 2 * (parent - from) + 1;
      if (child > to) return;
      if (child < to && compare(list[child + 1], list[child], undefined) > 0) child++;
      if (compare(list[parent], list[child], undefined) >= 0) return;
      SortUtils.swap(list, parent, child);
      parent = child;
    }
  }

  /** The last `count` places get random picks out of the whole list; the rest keeps what is left. */
  static shuffle<T>(list: T[], generator?: Generator | null, count = list.length - 1): void {
    if (list.length <= 1) return;
    const end = list.length - Math.min(count, list.length);
    for (let last = list.length - 1; last >= end; last--) {
      const picked = generator ? generator.random(0, last) : Math.floor(random() * (last + 1));
      SortUtils.swapItem(list, picked, last);
    }
  }

  /** Appends to `out` the positions of the `count` largest items (0: of all), largest first, of equals the earlier one first. */
  static getIndexList<T>(
    list: readonly T[] | null | undefined,
    out: number[] = [],
    count = 0,
    key?: ((item: T) => number) | null,
    from = 0,
    to = Infinity,
  ): number[] {
    if (!list?.length) return out;
    const last = list.length - 1;
    const end = Math.max(Math.min(to, last), 0);
    const low = Math.min(from, end);
    const high = end === 0 ? 0 : Math.min(Math.max(from, end), last);
    let lastKey = Infinity;
    let lastIndex = -1;
    for (let left = count || high - low + 1; left > 0; left--) {
      let best = -1;
      let bestKey = 0;
      for (let i = low; i <= high; i++) {
        const value = key ? key(list[i]) : (list[i] as number);
        const isLeft = value < lastKey || (value === lastKey && i > lastIndex);
        if (isLeft && (best < 0 || value > bestKey)) {
          best = i;
          bestKey = value;
        }
      }
      if (best < 0) break;
      out.push(best);
      lastKey = bestKey;
      lastIndex = best;
    }
    return out;
  }

  static swapItem<T>(list: T[], i: number, j: number): void {
    if (i !== j) SortUtils.swap(list, i, j);
  }

  static swap<T>(list: T[], i: number, j: number): void {
    const item = list[i];
    list[i] = list[j];
    list[j] = item;
  }
}
