import { ArrayUtils } from '../utils/ArrayUtils';

/**
 * The ordered map that everything keyed is kept in: keys ascend, and `getKeys` and `getValues` hand out the map's own
 * two arrays, which are its whole state and stay the same objects for its life. Callers may change values through them,
 * and keys as long as these still ascend. Remove while iterating from the last position down.
 */
export class HashMap<K extends number | string, V> {
  private readonly keys: K[] = [];
  private readonly values: V[] = [];

  /** Adds `amount` to the number under `key`. */
  static addV<K extends number | string>(map: HashMap<K, number>, key: K, amount: number | null): void {
    const at = map.position(key);
    if (map.keys[at] === key) map.values[at] = (map.values[at] ?? 0) + (amount ?? 0);
    else map.put(key, amount ?? 0);
  }

  static mergeMap<K extends number | string>(target: HashMap<K, number>, source: HashMap<K, number> | null): void {
    if (source) HashMap.mergeMapByArr(target, source.keys, source.values);
  }

  static mergeMapByArr<K extends number | string>(target: HashMap<K, number>, keys: readonly K[], amounts: readonly number[]): void {
    for (let i = 0; i < keys.length; i++) HashMap.addV(target, keys[i], amounts[i]);
  }

  static floorMap(map: HashMap<number, number> | HashMap<string, number>): void {
    const { values } = map;
    for (let i = 0; i < values.length; i++) values[i] = Math.floor(values[i]);
  }

  /** Stores the value and returns the one that it replaces, null when the key is new. */
  put(key: K, value: V): V | null {
    const { keys, values } = this;
    const at = this.position(key);
    if (keys[at] === key) {
      const old = values[at];
      values[at] = value;
      return old;
    }
    ArrayUtils.insert(keys, at, key);
    ArrayUtils.insert(values, at, value);
    return null;
  }

  get(key: K | null | undefined): V | null {
    const at = this.position(key as K);
    return this.keys[at] === key && at < this.keys.length ? this.values[at] : null;
  }

  remove(key: K): V | null {
    const at = this.position(key);
    if (this.keys[at] !== key || at === this.keys.length) return null;
    const old = this.values[at];
    this.removeAtIndex(at);
    return old;
  }

  removeAtIndex(index: number): void {
    ArrayUtils.del(this.keys, index, 1);
    ArrayUtils.del(this.values, index, 1);
  }

  size(): number {
    return this.keys.length;
  }

  clear(): void {
    ArrayUtils.clear(this.keys);
    ArrayUtils.clear(this.values);
  }

  destroy(): void {
    this.clear();
  }

  getKeys(): K[] {
    return this.keys;
  }

  getValues(): V[] {
    return this.values;
  }

  /** A new map with the entries of those of the given keys that this map holds. */
  filter(keys: readonly K[]): HashMap<K, V> {
    const result = new HashMap<K, V>();
    for (const key of keys) {
      const at = this.position(key);
      if (this.keys[at] === key) result.put(key, this.values[at]);
    }
    return result;
  }

  clone(): HashMap<K, V> {
    const result = new HashMap<K, V>();
    result.setKeyAndValueList(this.keys, this.values);
    return result;
  }

  /** Replaces the content by copies of two parallel lists whose keys already ascend. */
  setKeyAndValueList(keys: readonly K[], values: readonly V[]): void {
    this.clear();
    for (let i = 0; i < keys.length; i++) {
      this.keys.push(keys[i]);
      this.values.push(values[i]);
    }
  }

  /** Replaces the content by copies of two parallel lists in any order. */
  setKeyAndValueListBySort(keys: readonly K[], values: readonly V[]): void {
    const order = keys.map((_, i) => i).sort((a, b) => (keys[a] < keys[b] ? -1 : 1));
    this.setKeyAndValueList(
      order.map((i) => keys[i]),
      order.map((i) => values[i]),
    );
  }

  /** Kept for callers that promise sound keys. Keys are never checked, so this and the four forms below are the plain operations. */
  setKeyIsNumberOrString(): this {
    return this;
  }

  getWithoutCheckKey(key: K): V | null {
    return this.get(key);
  }

  putWithoutCheckKey(key: K, value: V): V | null {
    return this.put(key, value);
  }

  removeWithoutCheckKey(key: K): V | null {
    return this.remove(key);
  }

  clearWithoutCheckKey(): void {
    this.clear();
  }

  /** Where a number not above the last key would stand if the keys were evenly spaced, as those of tables and records mostly are. */
  private guess(key: number): number {
    const keys = this.keys as number[];
    const last = keys.length - 1;
    const first = keys[0];
    return key > first ? (((key - first) * last) / (keys[last] - first) + 0.5) | 0 : 0;
  }

  /** First position whose key is not below `key`; the size when there is none. */
  private position(key: K): number {
    const { keys } = this;
    let count = keys.length;
    if (count === 0 || keys[count - 1] < key) return count;
    const guess = typeof key === 'number' ? this.guess(key) : 0;
    if (keys[guess] === key) return guess;
    // Which half it is cannot be foreseen, and a branch taken in vain costs more than the multiplication.
    let low = 0;
    while (count > 1) {
      const half = count >> 1;
      low += Number(keys[low + half - 1] < key) * half;
      count -= half;
    }
    return low + Number(keys[low] < key);
  }
}
