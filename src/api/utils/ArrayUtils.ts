// Lists that change in place, over and over, without leaving anything behind: `splice` makes a new list of what it removes,
// and a length set to 0 drops the storage that the next filling needs.

/** Beyond this many items to move, `splice` is faster. */
const LONG_WAY = 256;

export class ArrayUtils {
  static del(list: unknown[], index: number, count: number): void {
    const rest = list.length - count;
    if (rest - index > LONG_WAY) {
      list.splice(index, count);
      return;
    }
    for (let i = index; i < rest; i++) list[i] = list[i + count];
    for (let left = count; left > 0; left--) list.pop();
  }

  /** An index beyond the end leaves a gap before the value. */
  static insert<T>(list: T[], index: number, value: T): void {
    if (index > list.length) list.length = index;
    if (list.length - index > LONG_WAY) {
      list.splice(index, 0, value);
      return;
    }
    list.push(value);
    for (let i = list.length - 1; i > index; i--) list[i] = list[i - 1];
    list[index] = value;
  }

  /** Sorts a list that is nearly in order, as most are that were sorted a frame ago: `sort` copies it each time. */
  static settle<T>(list: T[], compare: (a: T, b: T) => number): void {
    let budget = 100 + list.length * 20;
    for (let i = 1; i < list.length && budget > 0; i++) {
      const one = list[i];
      let at = i;
      for (; at > 0 && compare(list[at - 1], one) > 0; at--) list[at] = list[at - 1];
      list[at] = one;
      budget -= i - at;
    }
    if (budget <= 0) list.sort(compare);
  }

  static clear(list: unknown[]): void {
    for (let left = list.length; left > 0; left--) list.pop();
  }
}
