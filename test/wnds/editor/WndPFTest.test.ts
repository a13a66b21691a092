/*
 * Drives the pathfinding window by touch and judges it by what is drawn: coloured corners are
 * counted in the vertices of the node named grid. Red stands for obstacles and green for the way
 * found. Closing and reopening the window at the end proves that the painted obstacles were
 * stored.
 */
import { expect, test } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { Drawing, type SceneNode, Sprite } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { WndPFTest } from '../../../src/wnds/editor/WndPFTest';
import '../../../src/game/GameInterface';

const SAVED = 'WndPFTest_LocalStorageName';
const RED = 0xff0000ff;
const GREEN = 0xff00ff00;

test('obstacles are painted and kept, and a tap shows the way around them', async () => {
  const t = await startHeadless({ scene: 'game' });
  t.step();
  const tap = (row: number, column: number): void => {
    const [x, y] = [column * 32 + 20, row * 32 + 20];
    t.touch('start', x, y);
    t.touch('end', x, y);
    t.step();
  };
  /** How many corners of this colour are drawn. */
  const corners = (color: number): number => {
    const board = t.drawn().find(({ node }) => node.name === 'grid' && node.get(Drawing));
    const words = new Uint32Array(board?.vertices.buffer ?? new ArrayBuffer(0));
    // A vertex takes six 32-bit words with its colour as the fifth, so one filled cell adds 4: the
    // stored table's single true gives 4 red corners.
    return words.filter((word, i) => i % 6 === 4 && word === color).length;
  };
  // A table of another size, and one that is none.
  Loader.setLocalStorage(SAVED, '[[true, false], 5]', true);
  let wnd = WndPFTest.open();
  await t.run(50);
  expect([corners(RED), corners(GREEN)]).toEqual([4, 0]);
  tap(0, 0);
  expect(corners(GREEN)).toBe(4);
  tap(0, 3);
  expect(corners(GREEN)).toBeGreaterThan(4);

  const button = wnd.children.find((node) => node.get(Sprite)) as SceneNode;
  t.tap(button);
  t.touch('start', 10, 40);
  // At y = 40 the stroke crosses row 1 from column 0 (x = 10) to column 2 (x = 70): three cells,
  // which make four red ones with the stored cell.
  for (const x of [12, 20, 40, 50, 70, 70]) t.touch('move', x, 40);
  t.touch('end', 70, 40);
  t.step();
  expect(corners(RED)).toBe(4 * 4);
  t.tap(button);
  tap(20, 20);
  expect([corners(GREEN), SuspendTip.allTips.at(-1)?.html]).toEqual([0, '找不到路径']);
  wnd.close();
  wnd = WndPFTest.open();
  await t.run(50);
  expect(corners(RED)).toBe(4 * 4);
  wnd.close();
});
