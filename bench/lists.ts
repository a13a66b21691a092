// A list of 1,000 items: opening it, scrolling by a line in each frame, and standing still.

import { ScrollViewUtils } from '../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../src/api/nodes/utils/NodeUtils';
import { app, SceneNode, TextLabel } from '../src/engine';
import { startHeadless } from '../src/engine/testing';
import { bench, benchHeap } from './bench';
import '../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
const items = Array.from({ length: 1000 }, (_, i) => `第${i + 1}名`);

function box(width: number, height: number): SceneNode {
  const node = new SceneNode();
  node.width = width;
  node.height = height;
  app.scene?.canvas.addChild(node);
  return node;
}

const row = box(600, 120);
for (let i = 0; i < 5; i++) {
  const text = new SceneNode(`text_${i}`);
  text.add(TextLabel);
  row.addChild(text);
}

function open() {
  return ScrollViewUtils.showItems(box(600, 1000), row, items, (cell, name) => {
    for (let i = 0; i < 5; i++) NodeUtils.need(cell, `text_${i}`, TextLabel).text = name;
  });
}

bench(
  'opening a list of 1,000',
  () => {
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
    at = (at + 120) % 100_000;
    scrollView.jumpTo(0, at);
    t.step();
  },
  { limitMs: 1 },
);
benchHeap('a list at rest', () => t.step());
t.stop();
process.exit(0);
