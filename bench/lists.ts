// A list of 1,000 items: opening it, scrolling by a line in each frame, and standing still. Then many lists under a window.

import { ScrollViewUtils } from '../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../src/api/nodes/utils/NodeUtils';
import { Wnd } from '../src/api/nodes/wnd/Wnd';
import { app, SceneNode, TextLabel } from '../src/engine';
import { startHeadless } from '../src/engine/testing';
import { bench, benchHeap } from './bench';
import '../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
const items = Array.from({ length: 1000 }, (_, i) => `第${i + 1}名`);

/**
 * The default parent is looked up at each call. An explicit `undefined`, as `open()` passes on,
 * also leads to the canvas of the current scene.
 */
function box(width: number, height: number, parent = app.scene?.canvas): SceneNode {
  const node = new SceneNode();
  node.width = width;
  node.height = height;
  parent?.addChild(node);
  return node;
}

const row = box(600, 120);
for (let i = 0; i < 5; i++) {
  const text = new SceneNode(`text_${i}`);
  text.add(TextLabel);
  row.addChild(text);
}

/**
 * Every list gets a box of its own, while `row` and `items` are shared by all of them.
 */
function open(parent?: SceneNode) {
  return ScrollViewUtils.showItems(box(600, 1000, parent), row, items, (cell, name) => {
    // The names must match those given to the children of `row` above, since the texts are looked
    // up by name in each cell.
    for (let i = 0; i < 5; i++) NodeUtils.need(cell, `text_${i}`, TextLabel).text = name;
  });
}

bench(
  'opening a list of 1,000',
  () => {
    // One frame is run before the list goes, so the figure covers opening, that frame and the
    // destruction, and the next run starts without a list.
    const { scrollView } = open().cells;
    t.step();
    scrollView.node.destroy();
  },
  { limitMs: 4 },
);
const { scrollView } = open().cells;
let at = 0;
bench(
  'a frame in which it scrolls by a line',
  () => {
    // Moves by 120, the height of `row`. After 99,960 comes 100,080, which wraps to 80, so the
    // later rounds stop at other offsets than the first.
    at = (at + 120) % 100_000;
    scrollView.jumpTo(0, at);
    t.step();
  },
  { limitMs: 1 },
);
console.log(`  ${scrollView.content?.children.length} cells were made for all of it`);
benchHeap('a list at rest', () => t.step());
// The list has to go first, or the figures for the empty screen would include it.
scrollView.node.destroy();
benchHeap('an empty screen', () => t.step());

class Page extends Wnd {
  override fullScreen = true;
}
bench('a frame of an empty screen', () => t.step());
/**
 * Stays open to the end: the next two measurements run with the same 20 lists, first uncovered and
 * then beneath `Page`.
 */
const crowded = Wnd.open();
for (let i = 0; i < 20; i++) open(crowded);
bench(`a frame of 20 lists, ${crowded.depthChildrenCount} nodes`, () => t.step());
Page.open();
bench('the same beneath a full-screen window', () => t.step(), { limitMs: 0.05 });
t.stop();
// Ends the process even if something still holds a timer or a connection open.
process.exit(0);
