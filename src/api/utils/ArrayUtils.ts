/** Removing and inserting in place. */
export class ArrayUtils {
  static del(list: unknown[], index: number, count: number): void {
    list.splice(index, count);
  }

  /** An index beyond the end leaves a gap before the value. */
  static insert<T>(list: T[], index: number, value: T): void {
    if (index > list.length) list.length = index;
    list.splice(index, 0, value);
  }
}
