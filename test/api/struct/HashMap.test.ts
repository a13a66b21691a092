/*
 * Checks a map that keeps its keys ascending in one array and the values at the same positions in
 * another. getKeys and getValues hand out these arrays themselves, so a caller that edits them
 * edits the map, and must keep both in step and the keys sorted. The cases cover lookup,
 * replacement, sums of numbers and the making of independent maps.
 */
import { describe, expect, test } from 'vitest';
import { HashMap } from '../../../src/api/struct/HashMap';

function filled<V>(entries: [number, V][]): HashMap<number, V> {
  const map = new HashMap<number, V>();
  for (const [key, value] of entries) map.put(key, value);
  return map;
}

describe('HashMap', () => {
  // String keys are ordered as text, so '10' comes before '2'. Numbers go by size, negative and
  // fractional ones included.
  test.each([
    { keys: [0, 1, 50, 2, 3, 4, 5], sorted: [0, 1, 2, 3, 4, 5, 50] },
    { keys: ['9', '10', '2'], sorted: ['10', '2', '9'] },
    { keys: [3, -1, 2.5, 0], sorted: [-1, 0, 2.5, 3] },
  ])('$keys ascend and are found', ({ keys, sorted }) => {
    const map = new HashMap<number | string, string>();
    for (const key of keys) expect(map.put(key, `v${key}`)).toBeNull();
    expect(map.getKeys()).toEqual(sorted);
    expect(map.getValues()).toEqual(sorted.map((key) => `v${key}`));
    for (const key of keys) expect(map.get(key)).toBe(`v${key}`);
  });

  test('absent and replaced entries', () => {
    const map = filled([[7, 'a']]);
    expect([map.get(8), map.get(null), map.get(undefined), map.remove(8), new HashMap().get(undefined)]).toEqual([
      null,
      null,
      null,
      null,
      null,
    ]);
    expect(map.put(7, 'b')).toBe('a');
    expect([map.size(), map.remove(7), map.size()]).toEqual([1, 'b', 0]);
    // A stored null reads just like an absent key; only the size tells them apart.
    const holdsNull = filled([[1, null]]);
    expect([holdsNull.get(1), holdsNull.size()]).toEqual([null, 1]);
  });

  test('keys are found wherever they lie', () => {
    // Dense runs, wide gaps, a fraction and integers beyond 32 bits, up to the largest safe one.
    const keys = [-7.5, 0, 1, 2, 3, 1000, 1001, 5e9, 2 ** 53 - 1];
    for (let count = 1; count <= keys.length; count++) {
      const map = new HashMap<number, number>();
      // slice copies before reverse, so keys itself stays ascending. Inserting in falling order
      // puts each new key in front of the others.
      for (const key of keys.slice(0, count).reverse()) map.put(key, key);
      expect(map.getKeys()).toEqual(keys.slice(0, count));
      expect(keys.map((key) => map.get(key))).toEqual(keys.map((key, i) => (i < count ? key : null)));
      expect([-8, -1, 0.5, 999, 4e9].map((key) => map.get(key))).toEqual([null, null, null, null, null]);
    }
  });

  test('the live arrays are the whole state, for life', () => {
    const map = filled([[4, 'old']]);
    const keys = map.getKeys();
    map.clear();
    for (const key of [9, 2, 50]) map.put(key, `v${key}`);
    expect(keys).toEqual([2, 9, 50]);
    expect(map.getKeys()).toBe(keys);
    // Lowering each key by one keeps the order, so the search still works: 50 becomes 49 and still
    // leads to 'v50'.
    for (let i = 0; i < keys.length; i++) keys[i]--;
    expect(map.get(49)).toBe('v50');
    map.removeAtIndex(0);
    expect([map.get(1), map.get(8)]).toEqual([null, 'v9']);
    keys.push(60);
    map.getValues().push('added from outside');
    expect(map.get(60)).toBe('added from outside');
  });

  test('sums and floors', () => {
    const map = filled([[1, 3]]);
    // A null amount counts as 0 and still creates the key.
    HashMap.addV(map, 2, null);
    HashMap.mergeMap(map, null);
    HashMap.mergeMap(map, filled([[1, 2], [5, 4]])); // biome-ignore format: pairs
    HashMap.mergeMapByArr(map, [5, 1], [1, 2]);
    // Key 1 holds 3 + 2 + 2 = 7, and key 5 holds 4 + 1 = 5.
    expect([map.getKeys(), map.getValues()]).toEqual([[1, 2, 5], [7, 0, 5]]); // biome-ignore format: pairs
    for (let i = 0; i < map.size(); i++) map.getValues()[i] *= 1.5;
    HashMap.floorMap(map);
    expect(map.getValues()).toEqual([10, 0, 7]);
  });

  test('content from lists, copies and selections is independent', () => {
    const keys = [7, 3];
    const map = new HashMap<number, string>();
    map.setKeyAndValueListBySort(keys, ['a', 'b']);
    expect([map.getKeys(), map.getValues(), keys]).toEqual([[3, 7], ['b', 'a'], [7, 3]]); // biome-ignore format: pairs
    const next = new HashMap<number, string>();
    // The arguments are the live arrays of map, so they have to be copied: otherwise the put below
    // would change map as well.
    next.setKeyAndValueListBySort(map.getKeys(), map.getValues());
    const others = [next, map.clone(), map.filter([7, 8])];
    for (const other of others) other.put(1, 'c');
    expect(others.map((other) => other.size())).toEqual([3, 3, 2]);
    expect(map.size()).toBe(2);
  });
});
