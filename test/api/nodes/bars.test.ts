/*
 * Draws bars, nine-slice pictures, a colour node and masks in a headless engine and compares the
 * boxes that reach the screen. The helper `drawn` puts a node in the scene, steps one frame and
 * gives rounded boxes measured from the middle of the screen, so the expected numbers follow from
 * the picture sizes and the values set. The pictures are loaded once beforehand, since their sizes
 * decide the results.
 */
import { beforeAll, expect, test } from 'vitest';
import { Bar } from '../../../src/api/nodes/Bar';
import { Image9 } from '../../../src/api/nodes/Image9';
import { MyImage } from '../../../src/api/nodes/MyImage';
import { MyMask } from '../../../src/api/nodes/MyMask';
import { ProgressBar } from '../../../src/api/nodes/ProgressBar';
import { SimpleBar } from '../../../src/api/nodes/SimpleBar';
import { SimpleColorNode } from '../../../src/api/nodes/SimpleColorNode';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { type SceneNode, Sprite } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

const LOGO = 'images/hello/logo'; // 100 × 100
const GREEN = 'images/common/btn/green'; // 200 × 76

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
  for (const path of [LOGO, GREEN]) new MyImage(path);
  await t.run(50);
});

/** Adds the node to the scene and gives the boxes of what it draws, their origin in the middle of the screen. */
function drawn(node: SceneNode): number[][] {
  // A node that has a parent stays where it is, so the same node can be measured again after a
  // change.
  if (!node.parent) WndMgr.baseLayer.addChild(node);
  t.step();
  // Direct children count too, because a `SimpleBar` gives two boxes, the background and the
  // filling.
  const boxes = t.drawn().filter((one) => one.node === node || one.node.parent === node);
  return boxes.map(({ box: [left, bottom, right, top] }) => [left - 375, bottom - 667, right - 375, top - 667].map(Math.round));
}

test('nine-slice pictures and bars keep the end that they grow from', () => {
  expect(drawn(new Image9(GREEN, 300))).toEqual([[-150, -38, 150, 38]]);
  const bars = [new Bar(GREEN, 100, 20), new Bar(GREEN, 100, 20, false, true), new Bar(GREEN, 20, 100, true)];
  // Before a value is set it reads 0, yet the box has the full width of 100.
  expect([bars[0].value, ...drawn(bars[0])]).toEqual([0, [0, -10, 100, 10]]);
  // A quarter of the length 100 is 25: to the right of the origin, to the left when reversed, and
  // upwards when vertical.
  for (const bar of bars) bar.value = 0.25;
  expect(bars.map((bar) => drawn(bar)[0])).toEqual([
    [0, -10, 25, 10],
    [-25, -10, 0, 10],
    [-10, 0, 10, 25],
  ]);
  // Values are limited to 0 to 1, and the width follows. The assignment yields the raw 1.5 or -1,
  // both truthy, so `&&` goes on to read the limited value back; a raw 0 would stop there.
  const values = [1.5, -1].map((value) => [(bars[0].value = value) && bars[0].value, bars[0].width]);
  expect(values).toEqual([
    [1, 100],
    [0, 0],
  ]);
});

test('progress bars fill their picture, whatever the direction', () => {
  const boxes = (['horizontal', 'vertical', 'filled'] as const).flatMap((mode) =>
    [false, true].map((reverse) => {
      const bar = new ProgressBar(LOGO, 0, 0, 0, mode, 1, reverse);
      bar.value = 0.25;
      // Just the amount of `fillRange` is compared, not its sign. The direction is checked by the
      // boxes: "filled" covers the upper right quarter, or the lower right one when reversed.
      expect([bar.value, Math.abs(bar.get(Sprite)?.fillRange ?? 0)]).toEqual([0.25, 0.25]);
      return drawn(bar)[0];
    }),
  );
  expect(boxes).toEqual([
    [-50, -50, -25, 50],
    [25, -50, 50, 50],
    [-50, -50, 50, -25],
    [-50, 25, 50, 50],
    [0, 0, 50, 50],
    [0, -50, 50, 0],
  ]);
  const simple = new SimpleBar(GREEN, LOGO);
  // The filling is measured by the background: half of its width of 200 is 100, from the left edge
  // at -100 to 0. The height stays the 100 of the filling's own picture.
  simple.value = 0.5;
  expect(drawn(simple)).toEqual([
    [-100, -38, 100, 38],
    [-100, -50, 0, 50],
  ]);
});

test('a colour node covers the screen around the anchor that it was given last', () => {
  // The anchor changes after construction, and the box must follow: with 0 it starts at the middle
  // and reaches a whole screen height of 1334 upwards.
  const node = new SimpleColorNode();
  node.anchorY = 0;
  expect(drawn(node)).toEqual([[-375, 0, 375, 1334]]);
  expect(t.drawn().find((one) => one.node === node)?.color).toBe(0x80000000);
});

test('masks are made of shapes that count from the lower left corner, polygons from the anchor', () => {
  const image = new MyImage(LOGO);
  const mask = image.add(MyMask);
  const shape = (add: () => void): number[] => {
    // Without clearing, the box would cover the shapes of earlier calls as well.
    mask.clearAll();
    add();
    return drawn(image)[0];
  };
  const point = (x: number, y: number) => ({ x, y });
  expect(shape(() => mask.addCircle(50, 50, 10, 20))).toEqual([-10, -20, 10, 20]);
  // The point is the middle of the rectangle: the corner of the picture is at (-50, -50), so a
  // width of 10 reaches from -55 to -45.
  expect(shape(() => mask.addRect(0, 0, 10, 20))).toEqual([-55, -60, -45, -40]);
  expect(shape(() => mask.addRect(50, 50, 10, 20, 90))).toEqual([-10, -5, 10, 5]);
  // With the last argument false the point is the rectangle's own corner, and the turn by 90
  // degrees goes counter-clockwise around it, so the height of 20 extends to the left.
  expect(shape(() => mask.addRect(50, 50, 10, 20, 90, false))).toEqual([-20, 0, 0, 10]);
  // Three points are taken from index 1 on, so (9, 9) has no part in the box.
  expect(shape(() => mask.addPolygon([point(9, 9), point(0, 0), point(30, 0), point(0, 40)], 3, 1))).toEqual([0, 0, 30, 40]);
  // Cleared before a frame was drawn, the large polygon never shows, and clearing alone leaves the
  // last drawn shape in effect.
  mask.addPolygon([point(0, 0), point(900, 900)]);
  mask.clearAll();
  expect(drawn(image)[0]).toEqual([0, 0, 30, 40]);
});
