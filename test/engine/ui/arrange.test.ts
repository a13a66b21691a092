/*
 * Checks where Layout and Align put nodes and how large they make them, inside a headless engine.
 * One driver and its Canvas serve all tests: each hangs its own tree below the Canvas, runs frames
 * with t.step() to have it arranged, and destroys the tree at the end. Positions are those of a
 * node's middle, measured from the middle of its parent with y upwards.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Align, Layout, SceneNode, TextLabel } from '../../../src/engine';
import { type Driver, startHeadless } from '../../../src/engine/testing';

let t: Driver;
let stage: SceneNode;
beforeAll(async () => {
  t = await startHeadless({ scene: 'lists', folders: ['test/engine/ui/files'] });
  stage = t.find('Canvas');
});
afterAll(() => t.stop());

const box = (width: number, height: number, ...children: SceneNode[]): SceneNode => {
  const node = Object.assign(new SceneNode(), { width, height });
  for (const child of children) node.addChild(child);
  return node;
};
const places = (node: SceneNode): string => node.children.map(({ x, y }) => `${x},${y}`).join(' ');

// The three children that count take 40 × 30, 20 × 40 and 80 × 20, in that order. The plain row
// starts at -100 + 10 = -90, so the middles are at -70, then -45 + 10 = -35, then -20 + 40 = 20.
// In the first grid the third child would need 40 + 50 + 20 + 50 + 80 = 240 of 200 and moves to a
// second line.
test.each<[string, Partial<Layout>, string, [number, number]]>([
  ['a row', { gapX: 5, padLeft: 10 }, '-70,0 -35,0 20,0', [200, 100]],
  ['a row with its container', { resize: 'container', padRight: 8 }, '-54,0 -24,0 26,0', [148, 100]],
  ['a row that shares the room', { resize: 'children', gapX: 10 }, '-70,0 0,0 70,0', [200, 100]],
  ['a column with its container', { direction: 'column', resize: 'container', gapY: 10 }, '0,40 0,-5 0,-45', [200, 110]],
  ['a grid of as many as fit', { direction: 'grid', resize: 'container', gapX: 50 }, '-80,15 0,10 -60,-20', [200, 60]],
  ['a grid of two a line', { direction: 'grid', perLine: 2, gapY: 10 }, '-80,35 -50,30 -60,-10', [200, 100]],
  ['columns', { direction: 'grid', fillFirst: 'column', perLine: 2, resize: 'container' }, '-40,35 -50,0 20,40', [120, 100]],
])('%s', (_, settings, expected, size) => {
  const scaled = box(80, 40);
  // A layout reckons with the scaled size: the 40 × 80 assigned further down counts as 20 × 40.
  scaled.scale = 0.5;
  const hidden = box(500, 500);
  // At 500 × 500 it would upset each expected number if an inactive child were given room.
  hidden.active = false;
  const last = box(80, 20);
  // Added first but placed last, as the order follows zIndex before the order of adding.
  last.zIndex = 1;
  const node = box(200, 100, last, hidden, box(40, 30), Object.assign(scaled, { height: 80, width: 40 }));
  node.add(Layout, settings);
  stage.addChild(node);
  t.step();
  // Taken out after the frame, because places() lists inactive children too.
  hidden.removeFromParent();
  expect([places(node), node.width, node.height]).toEqual([expected, ...size]);
  node.destroy();
});

test('a layout follows its children, inner ones first, and is made good when it shows', () => {
  const inner = box(10, 10, box(50, 10), box(50, 10));
  // The outer width depends on the inner one. A single frame must give 50 + 50 = 100 and then 100
  // + 20 = 120, which works only if the inner layout runs first.
  inner.add(Layout, { resize: 'container' });
  const outer = box(10, 10, inner, box(20, 10));
  const layout = outer.add(Layout, { resize: 'container' });
  stage.addChild(outer);
  t.step();
  expect([inner.width, outer.width]).toEqual([100, 120]);
  (inner.children[0] as SceneNode).active = false;
  t.step();
  expect([inner.width, outer.width]).toEqual([50, 70]);

  outer.active = false;
  outer.addChild(box(30, 10));
  t.step();
  // Nothing is arranged while the node is hidden, so the added child does not count yet. Once
  // shown, the width becomes 50 + 20 + 30 = 100.
  expect(outer.width).toBe(70);
  outer.active = true;
  t.step();
  expect(outer.width).toBe(100);

  const text = inner.children[1]?.add(TextLabel, { size: 20, text: '一二三四' });
  // Brings everything below up to date without a frame: first the waiting text, four characters of
  // 20, then the inner layout with 80, then this one with 80 + 20 + 30 = 130.
  layout.apply();
  expect([text?.waiting, inner.width, outer.width]).toEqual([false, 80, 130]);
  outer.clearChildren();
  t.step();
  expect(outer.width).toBe(0);
  outer.destroy();
});

test('nothing is measured or placed on a resting screen', () => {
  let work = 0;
  // Both subclasses only count their calls and pass them on, so the counter shows work that leaves
  // no trace in the result.
  class Row extends Layout {
    protected override arrange(): void {
      work++;
      super.arrange();
    }
  }
  class Text extends TextLabel {
    protected override compose(): ReturnType<TextLabel['flow']> {
      work++;
      return super.compose();
    }
  }
  const text = box(0, 0);
  const label = text.add(Text, { text: '一' });
  const row = box(10, 10, text);
  row.add(Row, { resize: 'container' });
  row.add(Align, { left: 0 });
  stage.addChild(row);
  t.step();
  // The first frames may measure and place; the counter is set back to zero after them.
  t.step();
  work = 0;
  for (let i = 0; i < 10; i++) t.step();
  expect(work).toBe(0);
  label.text = '一二';
  t.step();
  // Two characters of 26 make 52. The change costs one measuring of the text and one arranging of
  // the row.
  expect([row.width, work]).toEqual([52, 2]);
  row.destroy();
});

// Distances are inwards from the parent's edges, so a negative one reaches beyond. In a parent of
// 200 × 100, top -500 and bottom 0 give a height of 100 + 500 = 600 with its middle at 250.
// Opposite sides stretch the node; an axis without settings keeps its 7.
test.each<[string, Partial<Align>, [x: number, y: number, width: number, height: number]]>([
  ['four sides', { left: 0, right: 10, top: -500, bottom: 0 }, [-5, 250, 190, 600]],
  ['a corner', { right: 10, top: 10 }, [70, 30, 40, 20]],
  ['the middle', { centerX: 0, centerY: -20 }, [0, -20, 40, 20]],
  ['one axis', { left: 0 }, [-80, 7, 40, 20]],
])('aligned to %s', (_, settings, expected) => {
  const node = Object.assign(box(40, 20), { x: 7, y: 7 });
  node.add(Align, settings);
  const parent = box(10, 10, node);
  stage.addChild(parent);
  t.step();
  // Resized after a first frame, so the node has to follow its parent and not just be placed once.
  [parent.width, parent.height] = [200, 100];
  t.step();
  expect([node.x, node.y, node.width, node.height]).toEqual(expected);
  parent.destroy();
});

test('a painted background covers every shape of screen, and is never drawn smaller', () => {
  const picture = box(750, 1666);
  const screen = box(750, 1334, picture);
  stage.addChild(screen);
  picture.add(Align, { cover: true, centerX: 0, centerY: 0 });
  t.step();
  expect(picture.scale).toBe(1);
  screen.width = 1000;
  t.step();
  // Covering 1000 with a picture 750 wide needs a scale of 4/3; at the former 750 × 1334 it was
  // large enough unscaled.
  expect([picture.scale, picture.x, picture.y]).toEqual([1000 / 750, 0, 0]);
  screen.destroy();
});
