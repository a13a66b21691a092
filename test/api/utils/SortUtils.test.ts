/*
 * Checks sorting in place, shuffling, and listing the positions of the largest items. Sorted lists
 * are compared with the built-in sort over many lengths, and their content comes from a generator
 * with a fixed seed, so a failure can be repeated. Ranges name their first and last position, both
 * included.
 */
import { expect, test } from 'vitest';
import { Random } from '../../../src/api/math/Random';
import { SortUtils } from '../../../src/api/utils/SortUtils';

const random = new Random(4);
const numbers = (length: number, max = 1000): number[] => Array.from({ length }, () => random.random(0, max));
const ascending = (a: number, b: number): number => a - b;

type Sort = (list: number[], compare?: ((a: number, b: number) => number) | null, from?: number, to?: number) => void;

test.each<[string, Sort]>([
  ['quickSort', SortUtils.quickSort],
  ['heapSort', SortUtils.heapSort],
])('%s orders lists and parts of lists', (_, sort) => {
  for (let length = 0; length < 60; length++) {
    // Two lengths in three draw from a small range, which gives many equal items.
    const list = numbers(length, length % 3 ? 9 : 1000);
    const [whole, reverse, part] = [[...list], [...list], [...list]];
    sort(whole);
    sort(reverse, (a, b) => b - a);
    expect(whole).toEqual([...list].sort(ascending));
    expect(reverse).toEqual([...whole].reverse());
    // The range 2 to 6 should have items left on both sides, hence at least 8.
    if (length < 8) continue;
    sort(part, null, 2, 6);
    expect(part).toEqual([...list.slice(0, 2), ...list.slice(2, 7).sort(ascending), ...list.slice(7)]);
  }
});

test('quickSort takes ranges beyond the list, and long runs of equal items', () => {
  const list = [5, 4, 3, 2, 1];
  SortUtils.quickSort(list, null, 2, 100);
  expect(list).toEqual([5, 4, 1, 2, 3]);
  // An end before the start is an empty range, so nothing moves.
  SortUtils.quickSort(list, (a, b, sign: number) => (a - b) * sign, 1, 0, -1);
  expect(list).toEqual([5, 4, 1, 2, 3]);
  SortUtils.quickSort(null);
  // Splitting off one item at a time would take about five billion steps on this many items.
  const equal = [...new Array(100_000).fill(7), 1];
  SortUtils.quickSort(equal);
  expect([equal[0], equal[1], equal.length]).toEqual([1, 7, 100_001]);
  const sorted = Array.from({ length: 100_000 }, (_, i) => i);
  SortUtils.quickSort(sorted, (a, b) => b - a);
  expect(sorted[0]).toBe(99_999);
});

test('shuffling keeps every item and gives each place any of them', () => {
  const seen = Array.from({ length: 5 }, () => new Set<number>());
  for (let i = 0; i < 400; i++) {
    const list = [0, 1, 2, 3, 4];
    SortUtils.shuffle(list, i % 2 ? random : null, i % 3 ? undefined : 99);
    list.forEach((item, place) => void seen[place].add(item));
    expect([...list].sort()).toEqual([0, 1, 2, 3, 4]);
  }
  expect(seen.map((items) => items.size)).toEqual([5, 5, 5, 5, 5]);
  const list = [0, 1, 2, 3, 4];
  const last = { random: (_min: number, max: number): number => max };
  // Places are filled from the end, two of them here. Drawing the minimum swaps the last item with
  // the first, giving 4 1 2 3 0, then the last but one, giving 3 1 2 4 0.
  SortUtils.shuffle(list, { random: (min) => min }, 2);
  expect(list).toEqual([3, 1, 2, 4, 0]);
  // The highest draw is the place itself, so each item stays where it is.
  SortUtils.shuffle(list, last);
  expect(list).toEqual([3, 1, 2, 4, 0]);
});

test.each([
  [[5, 9, 9, 1], undefined, [1, 2, 0, 3]],
  [[5, 9, 9, 1], 2, [1, 2]],
  [[7], undefined, [0]],
  [[], 3, []],
])('the largest of %j (%s) stand at %j', (list, count, positions) => {
  // Equal items keep their order: the nines come out as 1, 2.
  expect(SortUtils.getIndexList(list, [], count)).toEqual(positions);
  expect(SortUtils.getIndexList(list, [42], count, (item) => item)).toEqual([42, ...positions]);
});

test('the largest of a part', () => {
  // Count 0 sets no limit. Positions 1 and 2 hold 1 and 5, so 2 comes first.
  expect(SortUtils.getIndexList([9, 1, 5, 7], [], 0, null, 1, 2)).toEqual([2, 1]);
});
