/*
 * Checks where a grid puts its items, how large it becomes, and how it treats items that are added
 * or removed. Layout is deferred: changes mark the grid, and the next update of CallLater places
 * the items, so the tests run that update before they look at positions. Expected places are
 * worked out from the item sizes, a line length of 330 and a margin of 3 around each item.
 */
import { beforeAll, expect, test } from 'vitest';
import { E_GridAlignX, E_GridAlignY, Grid } from '../../../src/api/nodes/Grid';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { CallLater } from '../../../src/api/timer/CallLater';
import { startHeadless } from '../../../src/engine/testing';

beforeAll(async () => {
  await startHeadless({ scene: 'hello' });
});

/**
 * Builds rows or columns from the same sizes: size is the extent along the line, and 100 the
 * extent across it. The settings are applied before the grid gets its length, so one layout run
 * sees them all.
 */
function grid(sizes: readonly number[], change: (grid: Grid) => unknown, isColumns = false): Grid {
  const made = new Grid();
  made.mainAlign = Number(isColumns);
  for (const [i, size] of sizes.entries()) {
    const item = new MyNode();
    item.name = `item_${i}`;
    item.width = isColumns ? 100 : size;
    item.height = isColumns ? size : 100;
    made.addItem(item);
  }
  change(made);
  if (isColumns) made.setHeight(330);
  else made.setWidth(330);
  CallLater.sysCallLater.update();
  return made;
}

const THREE = [100, 100, 100];

test('items flow into lines by the settings of each line and item', () => {
  // Middles, counted from the upper left corner.
  const cases: [name: string, sizes: number[], change: (grid: Grid) => unknown, places: [number, number][], height: number][] = [
    [
      'spread',
      THREE,
      () => {},
      [
        [55, 53],
        [165, 53],
        [275, 53],
      ],
      106,
    ],
    [
      'at most two',
      THREE,
      (g) => g.maxNums.setV(2),
      [
        [82.5, 53],
        [247.5, 53],
        [165, 159],
      ],
      212,
    ],
    [
      'too wide',
      [400, 100],
      () => {},
      [
        [165, 53],
        [165, 159],
      ],
      212,
    ],
    [
      'reversed',
      [100, 50],
      (g) => {
        g.directions.setV(1, 0);
        g.alignRows.setV(E_GridAlignX.Left);
      },
      [
        [109, 53],
        [28, 53],
      ],
      106,
    ],
    [
      'right',
      [100, 50],
      (g) => g.alignRows.setV(E_GridAlignX.Right),
      [
        [221, 53],
        [302, 53],
      ],
      106,
    ],
    [
      'middle',
      [100, 50],
      (g) => g.alignRows.setV(E_GridAlignX.Middle),
      [
        [137, 53],
        [218, 53],
      ],
      106,
    ],
    [
      'short line',
      [100, 100],
      (g) => g.maxSizes.setV(212),
      [
        [112, 53],
        [218, 53],
      ],
      106,
    ],
    [
      'one margin',
      [100, 50],
      (g) => {
        g.offsetLeft.setV(20, 'item_0');
        g.alignRows.setV(1);
      },
      [
        [70, 53],
        [151, 53],
      ],
      106,
    ],
    [
      'room around lines',
      [300, 300],
      (g) => {
        // The top offset applies to both lines, the bottom offset with key -1 to the last one: 2 *
        // (10 + 106) + 7 = 239.
        g.offsetTopCol.setV(10);
        g.offsetBottomCol.setV(7, -1);
      },
      [
        [165, 63],
        [165, 179],
      ],
      239,
    ],
    ['none', [], (g) => g.offsetBottomCol.setV(5, -1), [], 5],
  ];
  for (const [name, sizes, change, places, height] of cases)
    for (const isColumns of [false, true]) {
      // The settings in these cases are made for rows, so they are not tried on columns.
      if (isColumns && /right|middle|margin|reversed|room|none/.test(name)) continue;
      const made = grid(sizes, change, isColumns);
      // Positions are counted from the grid's middle with y pointing up; this turns them into
      // distances from the upper left corner.
      const shown = made.getItems().map(({ x, y }) => [x + made.width / 2, made.height / 2 - y]);
      expect(shown, name).toEqual(places.map(([along, across]) => (isColumns ? [across, along] : [along, across])));
      expect(isColumns ? made.width : made.height, name).toBe(height);
    }
});

test('items stand across their line as it says', () => {
  for (const [align, y] of [
    [E_GridAlignY.Top, 28],
    [E_GridAlignY.Middle, 53],
    [E_GridAlignY.Bottom, 78],
  ]) {
    const made = grid([100, 100], (g) => {
      g.alignCols.setV(align);
      g.getItems()[1].height = 50;
    });
    expect(made.height / 2 - made.getItems()[1].y).toBe(y);
  }
});

test('a grid without a size waits for one; items come and go', () => {
  const made = new Grid();
  const [a, b] = [new MyNode(), new MyNode()];
  made.addItem(a).addItem(b, 0).addItem(null);
  CallLater.sysCallLater.update();
  // Without a width the update leaves the grid marked, so a later size still triggers the layout.
  // The null has been ignored.
  expect([made.needRefresh, made.getItems()]).toEqual([true, [b, a]]);
  made.setWidth(100);
  CallLater.sysCallLater.update();
  expect([made.needRefresh, made.height]).toEqual([false, 6]);
  // The entries are evaluated in order: the removal gives the old index, the second attempt -1,
  // and a is looked at afterwards. Passing false has kept it alive, whereas clearAllItem destroys
  // b.
  expect([made.removeItem(a, false), made.removeItem(a), a.isValid, a.parent, made.removeItemByIndex(7)]).toEqual([
    1,
    -1,
    true,
    null,
    null,
  ]);
  expect([made.clearAllItem().getItemCount(), b.isValid]).toEqual([0, false]);
});
