import { expect, test } from 'vitest';
import { type Diamond, depthOrder } from '../../../src/wnds/business/sort/depthOrder';

/** From the upper corner so many cells to the lower right and to the lower left. */
const thing = (x: number, y: number, rows = 1, cols = 1): Diamond => [
  { x: x + (rows - cols) * 36, y: y - (rows + cols) * 18 },
  { x: x + rows * 36, y: y - rows * 18 },
  { x, y },
  { x: x - cols * 36, y: y - cols * 18 },
];

test.each([
  ['one before the other', [thing(0, 0), thing(0, -40)], [0, 1]],
  // Its lowest corner lies below that of the small one, which still stands before its long side.
  ['a small one beside a long one', [thing(0, 0, 8, 1), thing(0, -40)], [0, 1]],
  ['behind the end of a long one', [thing(0, 0, 8, 1), thing(250, -60)], [1, 0]],
  ['far from each other the higher one is first', [thing(0, -100), thing(500, 0)], [1, 0]],
  ['a row of three', [thing(0, -80), thing(0, 0), thing(0, -40)], [2, 0, 1]],
  ['footprints that cross in a circle all get a place', [thing(0, 0, 4, 1), thing(30, 10, 1, 4), thing(20, 0, 3, 3)], expect.any(Array)],
])('%s', (_what, things, places) => {
  const found = depthOrder(
    things.map((zone) => ({ zone: [zone] })),
    things.length,
  );
  expect(found).toEqual(places);
  expect([...found].sort()).toEqual(things.map((_, i) => i));
});
