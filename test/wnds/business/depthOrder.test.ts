/*
 * Checks in which order footprints on a slanted grid are drawn, and where those footprints come
 * from. depthOrder writes a renderIndex into each target, counting up from 12, and returns the
 * circles it could not order. The last test covers the step before it, in which BIZRenderSort
 * reads zones from stored data or works them out from the nodes of a level.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { type Point, SceneNode } from '../../../src/engine';
import { BIZRenderSort } from '../../../src/wnds/business/sort/BIZRenderSort';
import { createTarget, depthOrder } from '../../../src/wnds/business/sort/depthOrder';
import { ItemZIndexComp } from '../../../src/wnds/business/sort/ItemZIndexComp';

/** From the upper corner so many cells to the lower right and to the lower left. */
const thing = (x: number, y: number, rows = 1, cols = 1): Point[] => [
  { x: x + (rows - cols) * 36, y: y - (rows + cols) * 18 },
  { x: x + rows * 36, y: y - rows * 18 },
  { x, y },
  { x: x - cols * 36, y: y - cols * 18 },
];
/**
 * The corners run bottom, right, top, left; swapping the middle ones turns the direction of the
 * outline while the shape stays the same.
 */
const mirrored = ([bottom, right, top, left]: Point[]): Point[] => [bottom, left, top, right];
/**
 * The second argument is the height halfway between the lowest and highest corner, taken from the
 * first footprint only.
 */
const targetOf = (corners: Point[]) => createTarget(corners, (corners[0].y + corners[2].y) / 2);

// A higher index is drawn later and so lies in front. In the row of three, y = -80 is lowest on
// the screen and gets 14, y = 0 gets 12.
test.each([
  ['one before the other', [thing(0, 0), thing(0, -40)], [12, 13]],
  // Its lowest corner lies below that of the small one, which still stands before its long side.
  ['a small one beside a long one', [thing(0, 0, 8, 1), thing(0, -40)], [12, 13]],
  ['the same with a mirrored one', [mirrored(thing(0, 0, 8, 1)), thing(0, -40)], [12, 13]],
  ['behind the end of a long one', [thing(0, 0, 8, 1), thing(250, -60)], [13, 12]],
  ['far from each other the higher one is first', [thing(0, -100), thing(500, 0)], [13, 12]],
  ['a row of three', [thing(0, -80), thing(0, 0), thing(0, -40)], [14, 12, 13]],
  [
    'between the two parts of one, the part under its middle counts',
    [[...thing(0, 0, 2, 2), ...thing(130, -200)], thing(50, -90, 2, 1)],
    [12, 13],
  ],
])('%s', (_what, things, indexes) => {
  const targets = things.map(targetOf);
  expect(depthOrder(targets)).toEqual([]);
  expect(targets.map(({ renderIndex }) => renderIndex)).toEqual(indexes);
});

test('footprints that hide each other in a circle all get a place of their own', () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  // Each pair has its lower part in front of the upper part of the next: 0 covers 1, 1 covers 2
  // and 2 covers 0.
  const pairs = [0, 1, 2].map((i) => [...thing(200 * i, 0), ...thing(200 * ((i + 1) % 3), -100)]);
  const targets = pairs.map(targetOf);
  // One circle is reported, yet no index may be given twice.
  expect(depthOrder(targets)).toHaveLength(1);
  expect(targets.map(({ renderIndex }) => renderIndex).sort()).toEqual([12, 13, 14]);
});

test('stored zones end at the first gap; a level without any takes those of its nodes, mirrored as they are', () => {
  // Numbers after the name are x and y in turn, so 'a' has the points (1, 2) and (3, 4). Key 2 is
  // absent, so 'c' under key 3 is not reached.
  BIZRenderSort.setZoneMap(7, { 2: { render_sort_zone: { 0: ['a', 1, 2, 3, 4], 1: ['b'], 3: ['c'] } } });
  const level = new SceneNode();
  for (const [name, scaleX, direction] of [
    ['plain', 1, 0],
    ['flipped', -1, 0],
    ['twice', -1, 1],
  ] as const) {
    const node = assign(new SceneNode(name), { scaleX });
    node.add(ItemZIndexComp, { collision_rect: [2, 0, 10, 10], direction: [direction] });
    level.addChild(node);
  }
  const xs = (at: number) =>
    Object.fromEntries([...BIZRenderSort.initZoneMap(7, at, level)].map(([key, zone]) => [key, zone.map(({ x }) => Math.round(x))]));
  expect(xs(2)).toEqual({ a: [1, 3], b: [] });
  // The plain node spans 9 to each side of x = 2. A scaleX of -1 negates each x; direction 1 swaps
  // right and left as well, so 'twice' lists 7 before -11.
  expect(xs(3)).toEqual({ plain: [2, 11, 2, -7], flipped: [-2, -11, -2, 7], twice: [-2, 7, -2, -11] });
});
