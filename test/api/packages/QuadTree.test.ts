/*
 * Compares what the tree finds with a plain check of every box, then looks at how it splits,
 * filters, stops early and removes. The boxes come from one seeded generator that the tests share,
 * so each run sees the same ones, but an extra draw changes those of the tests after it.
 */
import { describe, expect, it } from 'vitest';
import { Random } from '../../../src/api/math/Random';
import { QTBound, type QTItem, QuadTree } from '../../../src/api/packages/collision/QuadTree';
import { HashMap } from '../../../src/api/struct/HashMap';

/**
 * Without readonly, so that a test can move an item that is already in the tree.
 */
type Item = { -readonly [K in keyof QTItem]: QTItem[K] };

const random = new Random(3);
const boxes = (count: number, size: number): Item[] =>
  Array.from({ length: count }, (_, uniqId) => ({
    uniqId,
    x: random.random(-120, 120),
    y: random.random(-120, 120),
    halfWidth: random.random(0, size),
    halfHeight: random.random(0, size),
  }));

/**
 * Boxes that merely touch do not overlap: centres 10 apart with halves of 5 and 5 give 10 < 10,
 * which is false.
 */
const overlaps = (a: Omit<Item, 'uniqId'>, b: Item) =>
  Math.abs(a.x - b.x) < a.halfWidth + b.halfWidth && Math.abs(a.y - b.y) < a.halfHeight + b.halfHeight;

function ask(tree: QuadTree, box: Omit<Item, 'uniqId'>): number[] {
  const out = new HashMap<number, QTItem>();
  tree.retrieve(box, out);
  return out.getKeys();
}

describe('QuadTree', () => {
  it.each([
    [4, 7, false],
    [5, 10, true],
  ])('finds what a comparison of all boxes finds (%i, %i, crossing %s)', (depth, count, crossing) => {
    const tree = new QuadTree(depth, count);
    for (let round = 0; round < 40; round++) {
      // One tree serves 40 rounds, so items left behind by `clear` would turn up as surplus ids.
      tree.clear();
      tree.setBound(-100, -100, 100, 100);
      // Round 0 has no items at all. Centres reach 120, beyond the bounds of 100, so items outside
      // must be found too.
      const items = boxes(round * 6, round % 2 ? 40 : 8);
      for (const item of items) tree.insert(item, crossing);
      for (const query of boxes(40, 50)) {
        expect(ask(tree, query)).toEqual(items.filter((item) => overlaps(query, item)).map((item) => item.uniqId));
      }
    }
  });

  it('splits at one item too many, down to its depth and no further', () => {
    const tree = new QuadTree(4, 7);
    tree.setBound(-64, -64, 64, 64);
    const centre = { x: 0, y: 0, halfWidth: 0, halfHeight: 0 };
    for (let uniqId = 0; uniqId < 7; uniqId++) tree.insert({ ...centre, uniqId });
    expect(tree.root.treeNodes).toEqual([]);
    tree.insert({ ...centre, uniqId: 7 });
    let node = tree.root;
    const path: number[] = [];
    while (node.treeNodes.length > 0) {
      const next = node.treeNodes.findIndex((child) => child.treeNodes.length + child.children.length > 0);
      path.push(next);
      node = node.treeNodes[next];
    }
    // Four splits are the full depth. The point lies on the corner shared by the root's quarters,
    // goes to quarter 2 and from there to quarter 1 each time.
    expect(path).toEqual([2, 1, 1, 1]);
    // Eight is over the limit of seven, but at this depth the node keeps them.
    expect(node.children.length).toBe(8);
  });

  it('filters with its argument, stops at any, and forgets items that moved', () => {
    const tree = new QuadTree<Item>(4, 7);
    tree.setBound(-100, -100, 100, 100);
    const items = boxes(60, 20);
    for (const item of items) tree.insert(item);
    const everything = QTBound.create(0, 0, 500, 500);

    const even = new HashMap<number, Item>();
    // The box is given twice, yet each item comes out once, as the result is keyed by id. The last
    // argument reaches the filter as `rest`.
    tree.retrieveList([everything, everything], even, (box, item, rest: number) => box === everything && item.uniqId % 2 === rest, 0);
    expect(even.getKeys()).toEqual(items.filter((item) => item.uniqId % 2 === 0).map((item) => item.uniqId));
    const any = new HashMap<number, Item>();
    tree.retrieve(everything, any, null, undefined, true);
    expect(any.size()).toBe(1);

    for (const item of items.slice(0, 30)) {
      // Moved before it is removed, so the tree cannot rely on the item's present position to find
      // it.
      item.x = -item.x;
      tree.remove(item);
    }
    expect(ask(tree, everything)).toEqual(items.slice(30).map((item) => item.uniqId));
    tree.clear();
    expect([ask(tree, everything), tree.root._bounds.halfWidth]).toEqual([[], 100]);
  });
});
