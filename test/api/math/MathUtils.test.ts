/*
 * Pins down the numeric helpers: angles from tables, walks and searches through sorted lists,
 * random picks, and small geometry. The tables must be filled by init before the angle tests,
 * which the hook at the top takes care of. Several expectations hold the exact outcome of an
 * approximation or of a fixed order of picks, so a mathematically better result would fail here
 * too. The random source is shared state and is put back after the test that replaces it.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { BinarySearch } from '../../../src/api/math/BinarySearch';
import { MathUtils } from '../../../src/api/math/MathUtils';
import { setRandomSource } from '../../../src/engine';

beforeAll(() => {
  // Before init the sine of 90 degrees is 0 rather than 1, which shows that the tables start
  // without their values.
  expect(MathUtils.sinAngle(90)).toBe(0);
  MathUtils.init();
});

describe('angles', () => {
  test('sine and cosine are those of whole degrees', () => {
    const { sinAngle, cosAngle, sinTable, costTable } = MathUtils;
    // Fractions are dropped and whole turns removed; negative angles then get 360 added. So -0.5
    // and -360 use entry 360, while 720.5 uses entry 0.
    expect([90.9, -90, -360, 359.9, 720.5, -0.5].map(sinAngle)).toEqual([90, 270, 360, 359, 0, 360].map((i) => sinTable[i]));
    expect([cosAngle(720), cosAngle(60)]).toEqual([costTable[0], expect.closeTo(0.5, 6)]);
    expect([MathUtils.sin(1), MathUtils.cos(1)]).toEqual([sinTable[57], costTable[57]]);
    // biome-ignore lint/suspicious/noApproximativeNumericConstant: the table is made with exactly this value
    expect(sinTable[30]).toBe(Math.fround(Math.sin(30 * (1 / (180 / 3.1415926535)))));
  });

  // These are the values of an approximation: dy 1, dx 1 gives 45.009547 and not 45. With both at
  // zero the answer is 90.
  test.each([
    [0, 0, 90],
    [0, 1, 0],
    [1, 0, 90],
    [0, -1, 180],
    [-1, 0, 270],
    [1, 2, 26.567092],
    [1, 1, 45.009547],
    [-1, -1, 225.009547],
  ])('the direction of dy %i, dx %i is %d', (dy, dx, angle) => {
    expect(MathUtils.atan2Angle(dy, dx)).toBeCloseTo(angle, 3);
    expect(MathUtils.atan2(dy, dx) * MathUtils.RADIAN_TO_ANGLE).toBeCloseTo(angle, 3);
  });

  // The turn takes the shorter way across 0 and the result is not brought back into 0 to 360: 350
  // counts as -10, and 5 more gives -5. A step longer than the remaining way stops at the target,
  // as 10 toward 350 by 30 ends at -10.
  test.each([
    [350, 10, 5, -5],
    [10, 350, 30, -10],
    [10, 90, 20, 30],
    [90, 10, 20, 70],
    [90, 80, 20, 80],
  ])('%i follows %i by %i: %i', (current, target, step, result) => {
    expect(MathUtils.getFollowAngle(current, target, step)).toBe(result);
  });
});

describe('sorted lists', () => {
  test('are walked side by side', () => {
    const [a, b, c] = [{}, {}, {}];
    const { intersectSortedArray: walk, intersectSortedArraySimple: simple } = MathUtils;
    // The lists start with leftovers to prove that a reused output is emptied first.
    const out = [[9], [9], [9]];
    expect(walk([1, 3, 5], [3, 4, 5], [a, b, c], [b, {}, c], null, out)).toBe(out);
    expect(out).toEqual([[], [1], [4]]);
    // The first list holds the shared keys, the others what only one side has. When values are
    // passed along, as above, a shared key is reported only if its values differ.
    expect(walk([1, 3, 5], [3, 4, 5])).toEqual([[3, 5], [1], [4]]);
    expect(walk(['a', 'b'], ['b', 'c', 'd'], [1, 2], [12, 3, 4], (x, y) => x === y % 10)).toEqual([[], ['a'], ['c', 'd']]);
    expect([simple([1, 2], [2]), walk(null, [1])]).toEqual([[[], [1], []], []]);
  });

  test('are searched by halves', () => {
    // The search leaves its second answer, whether an equal item was found, in a static field. It
    // has to be read before the next search overwrites it.
    const find = (...args: Parameters<typeof BinarySearch.getInsertIndex>): [number, boolean] => {
      const index = BinarySearch.getInsertIndex(...args);
      return [index, BinarySearch.findEqualWhenInsert];
    };
    expect([find([1, 3, 5], 3), find([1, 3, 5], 4), find([1, 3, 5], 9), find([1, 3, 5], null), find([], 1)]).toEqual([
      [1, true],
      [2, false],
      [3, false],
      [3, false],
      [0, false],
    ]);
    const levels = [{ exp: 10 }, { exp: 20 }, { exp: 40 }];
    expect(find(levels, 20, 0, 2, (value, level) => (value as number) - (level as { exp: number }).exp)).toEqual([1, true]);
    // A function given as the value does the comparing itself: 30 - 20 is positive and 30 - 40
    // negative, so the place is 2.
    expect(find(levels, (level: { exp: number }) => 30 - level.exp)).toEqual([2, false]);
    expect([BinarySearch.getIndex([1, 3, 5], 4), BinarySearch.getIndexNumberString(['10', '2', '9'], '2')]).toEqual([-1, 1]);
    const list = [1, 5];
    for (const value of [3, 5, 9]) BinarySearch.insertWhenNoExist(list, value);
    expect(list).toEqual([1, 3, 5, 9]);
  });

  // Null, NaN and the empty text count as empty, but the number 0 stays. The list is changed in
  // place.
  test.each([
    [[null, null, 'a'], ['a']],
    [
      [1, Number.NaN, 0, 2, Number.NaN],
      [1, 0, 2],
    ],
    [
      ['a', '', 'b'],
      ['a', 'b'],
    ],
  ])('%j without its empty items', (list, left) => {
    MathUtils.removeEmptyItem<unknown>(list);
    expect(list).toEqual(left);
  });
});

describe('chance', () => {
  test('picks different candidates, each as often as the others', () => {
    const { getRandomList, getRandomListByRange, getRandomListByLength } = MathUtils;
    // The upper end is excluded and the count is capped at what exists, so 3 to 6 yields three
    // numbers even when five are asked for. Asking for everything gives it in reverse order.
    expect([getRandomListByRange(3, 6, 5), getRandomListByLength(3, 3), getRandomList(['a', 'b'], 2)]).toEqual([[5, 4, 3], [2, 1, 0], ['b', 'a']]); // biome-ignore format: picks
    expect([getRandomList([1], 0), getRandomList(null, 1), getRandomListByLength(0, 1)]).toEqual([undefined, undefined, undefined]);
    // Two of six in 6000 rounds means 2000 picks for each number on average, and the bounds allow
    // a tenth either way.
    const counts = new Array(6).fill(0);
    for (let i = 0; i < 6000; i++) {
      const picked = getRandomListByLength(6, 2) as number[];
      expect(new Set(picked).size).toBe(2);
      for (const one of picked) counts[one]++;
    }
    expect([Math.min(...counts) > 1800, Math.max(...counts) < 2200]).toEqual([true, true]);
    expect(getRandomList(['a', 'b', 'c'], 1)).toHaveLength(1);
  });

  // The weights add up to 4, so a draw of 0.249 reaches 0.996 and stays in the first key, while
  // 0.25 reaches 1 and skips the key of weight 0.
  test('weighs keys', () => {
    const pick = (chance: number): string | null => {
      setRandomSource(() => chance);
      return MathUtils.getRandomKeyByWeight(['a', 'b', 'c'], [1, 0, 3]);
    };
    expect([0, 0.249, 0.25, 0.999].map(pick)).toEqual(['a', 'a', 'c', 'c']);
    setRandomSource(null);
    expect([MathUtils.getRandomKeyByWeight([1], []), MathUtils.getRandomKeyByWeight([1], [0])]).toEqual([null, null]);
    const draws = [0.5, 0.9, 0.75, 0.5];
    expect(MathUtils.getNormalDistribution(10, 2, () => draws.shift() as number)).toBeCloseTo(10, 9);
  });
});

describe('small geometry', () => {
  const square = [0, 0, 4, 0, 4, 4, 0, 4].flatMap((x, i, all) => (i % 2 ? [] : { x, y: all[i + 1] }));

  test.each([
    [2, 2, true],
    [5, 2, false],
    [2, -1, false],
  ])('%i, %i in a square: %s', (x, y, inside) => {
    const [a, b, c, d] = square;
    expect([MathUtils.isPointInRect({ x, y }, a, b, c, d), MathUtils.isPointInPolygon({ x, y }, square)]).toEqual([inside, inside]);
  });

  // The fifth corner pulls the left side in to the middle, so (1, 2) lies in the notch and
  // outside.
  test('a polygon may bend inwards', () => {
    const bent = [...square, { x: 2, y: 2 }];
    expect([MathUtils.isPointInPolygon({ x: 1, y: 2 }, bent), MathUtils.isPointInPolygon({ x: 3, y: 2 }, bent)]).toEqual([false, true]);
  });

  // A margin that is missing or -1 counts as half a space. In the last row 105 - 80 - 5 leaves 20
  // for three and a half spaces; a single cell gets half of the rest on each side, 40 / 2.
  test.each([
    [
      [100, 20],
      [4, 5],
    ],
    [
      [100, 60],
      [1, 20],
    ],
    [
      [100, 20, 3],
      [3, 40 / 3],
    ],
    [
      [110, 20, 4, 4, 5, 5],
      [4, 20 / 3],
    ],
    [
      [105, 20, 4, 4, 5, -1],
      [4, 20 / 3.5],
    ],
  ])('cells in %j: %j', ([length, cell, count, gap, start, end], [cells, space]) => {
    const { x, y } = MathUtils.getCellAutoCapacity(length, cell, undefined, count, gap, start, end);
    expect([x, y]).toEqual([cells, expect.closeTo(space, 9)]);
  });

  test('clamping takes its bounds in any order', () => {
    const { clamp } = MathUtils;
    expect([clamp(5, 10, 0), clamp(-1), clamp(11, 10, 0), clamp(3, 4, 6), clamp(Number.NaN)]).toEqual([5, 0, 10, 4, Number.NaN]);
  });
});
