/*
 * Scrolls lists and pages in a headless scene and checks which cells are filled, where they lie
 * and how many nodes exist. Cells note their keys in `drawn`, and reading it through `draws`
 * empties it, so an expectation sees just what was filled since the last reading. Most changes
 * take effect in the next frame, hence the steps between a change and its check. Each test works
 * below its own `top` node, and the places are measured from the upper left corner of a view.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import type { CellList, CellOptions } from '../../../src/api/nodes/list/CellList';
import { PageViewUtils } from '../../../src/api/nodes/list/PageViewUtils';
import { Event_ScrollView_In_Player_Scrolling } from '../../../src/api/nodes/list/playerScrolling';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { Timer } from '../../../src/api/timer/Timer';
import { app, MAX_Z, PageView, SceneNode, type ScrollView } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

let t: Awaited<ReturnType<typeof startHeadless>>;
let top: SceneNode;
const drawn: number[] = [];
const draws = (): number[] => drawn.splice(0);

beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
});
beforeEach(() => {
  top?.destroy();
  top = new SceneNode('top');
  // The highest order keeps the game's own nodes from lying over the lists and catching their
  // taps.
  app.scene?.canvas.addChild(top, MAX_Z);
  t.step();
  // Forgets what the last test has noted but not read.
  draws();
});

function box(width: number, height: number, parent = top): SceneNode {
  const node = new SceneNode('box');
  node.width = width;
  node.height = height;
  parent.addChild(node);
  return node;
}

/** A list in a view of 300 × 500 whose cells note the keys that they show. */
function list(options: CellOptions = {}, vertical = true, keyOf = (index: number): number => index): CellList {
  const draw = (_type: number, key: number, cell: SceneNode): void => {
    cell.name = `${key}`;
    drawn.push(key);
  };
  // Called for an index to learn the type and the key of its item. The type is 1 throughout, which
  // is why `getCell` is asked for 1 below.
  const write = (index: number, out: [number, number]): void => {
    out[0] = 1;
    out[1] = keyOf(index);
  };
  return ScrollViewUtils.createCells(box(300, 500), box(100, 100), write, draw, vertical, options);
}

/** Where the middle of a cell lies, from the left and upper end of its view. */
function placeOf(cells: CellList, key: number): [number, number] | null {
  const cell = cells.getCell(1, key);
  const { view } = cells.scrollView;
  if (!cell || !view) return null;
  // The position is relative to the middle of the view with y upwards, so half the size is added
  // and y is turned round.
  const { x, y } = NodeUtils.coverNodePos(cell, view);
  return [x + view.width / 2, view.height / 2 - y];
}

test('a long list has a screenful of cells, which move along; each is filled only for another item', async () => {
  const cells = list({ rowColSize: 1 }).resetCapacity(1000);
  const { scrollView } = cells;
  const nodes = (): number => top.depthChildrenCount;
  // Five cells fill the view of 500, and two more wait beyond its edge.
  expect(draws()).toEqual([0, 1, 2, 3, 4, 5, 6]);
  // 1000 cells of 100 less the view of 500 make 99,500.
  expect([scrollView.maxScroll.y, placeOf(cells, 2), placeOf(cells, 7)]).toEqual([99_500, [50, 250], null]);
  const count = nodes();
  scrollView.jumpTo(0, 500);
  t.step();
  // Items 5 to 9 are in view now. Cells 4 to 6 are kept with what they show, so four fills do for
  // the 500 moved.
  expect(draws()).toEqual([7, 8, 9, 10]);
  scrollView.jumpTo(0, 600);
  t.step();
  expect(draws()).toEqual([11]);
  scrollView.jumpTo(0, Infinity);
  t.step();
  // `Infinity` is limited to the end of the list. The number of nodes has not grown, as cells that
  // left the view serve again.
  expect([draws().at(-1), placeOf(cells, 999), nodes()]).toEqual([999, [50, 450], count]);

  cells.resetCapacity(1000);
  t.step();
  // The same capacity again is no reason to fill anything; `updateAll` is, for the six cells that
  // still have an item at the end.
  expect(draws()).toEqual([]);
  cells.updateAll();
  t.step();
  expect(draws()).toEqual([994, 995, 996, 997, 998, 999]);
  top.destroy();
  await t.run(50);
  // A list that left its handler registered after being destroyed would raise this sum.
  expect([...Timer.active].reduce((sum, timer) => sum + timer.handlerCount, 0)).toBe(1);
});

test('cells follow their items; without an item there is none; equal keys are reported', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const dynamicReplace of [true, false]) {
    let keys = [10, 11, 12, 13];
    const isNew: boolean[] = [];
    const cells = list({ rowColSize: 1, dynamicReplace }, true, (index) => keys[index]).resetCapacity(4);
    const first = cells.getCell(1, 10);
    draws();
    // The keys change without a word to the list, which notices in the next frame. Key 10 moves
    // from the first line to the fourth with the same node, 14 is the only one to be filled, and
    // the negative key has no cell.
    keys = [-1, 11, 14, 10];
    t.step();
    expect([draws(), cells.getCell(1, 10), placeOf(cells, 10)]).toEqual([[14], first, [50, 350]]);
    expect([cells.getCell(1, 12), cells.getCell(1, -1)]).toEqual([null, null]);

    keys = [5, 6, 7, 5];
    t.step();
    expect(errors).toHaveBeenLastCalledWith('scroll view item key repeat! key = 1._.5');
    // Of two items with the same key, the later one gets the cell: index 3 lies at 350.
    expect(placeOf(cells, 5)).toEqual([50, 350]);

    const root = box(300, 500);
    const one = ScrollViewUtils.showItems(root, box(100, 100), ['a'], (_cell, _item, _index, now) => isNew.push(now), { dynamicReplace });
    one.show();
    // On the second `show` the cell counts as new again with `dynamicReplace`, and as known
    // without it.
    expect(isNew).toEqual([true, dynamicReplace]);
  }
  errors.mockRestore();
});

test('lines, gaps and margins; short lists may stand in the middle', () => {
  // With gaps and paddings, item 1 lies at 7 + 100 + 10 + 50 = 167. A third cell would not fit
  // into 300, so item 2 starts the next line at 5 + 100 + 20 + 50 = 175. Even margins share the 90
  // left beside two cells, 45 on either side.
  const cases: [options: CellOptions, vertical: boolean, count: number, places: Record<number, [number, number]>][] = [
    [{}, true, 4, { 0: [50, 50], 2: [250, 50], 3: [50, 150] }],
    [{ cellDx: 10, cellDy: 20, paddingTop: 5, paddingLeft: 7 }, true, 3, { 1: [167, 55], 2: [57, 175] }],
    [{ evenMargins: true, cellDx: 10 }, true, 3, { 0: [95, 50], 1: [205, 50], 2: [95, 150] }],
    [{ rowColSize: 2 }, false, 3, { 1: [50, 150], 2: [150, 50] }],
    [{ autoInMiddle: true, cellDx: 10 }, true, 2, { 0: [95, 50], 1: [205, 50] }],
    [{ autoInMiddle: true, rowColSize: 1, cellDx: 10 }, false, 2, { 0: [95, 50], 1: [205, 50] }],
    [{ autoInMiddle: true, rowColSize: 1 }, false, 9, { 0: [50, 50] }],
    [{ initScrollToRightOrBottom: true, paddingDown: 10 }, true, 30, { 29: [250, 440] }],
  ];
  for (const [options, vertical, count, places] of cases) {
    const cells = list(options, vertical).resetCapacity(count);
    for (const [key, place] of Object.entries(places)) expect(placeOf(cells, Number(key)), JSON.stringify(options)).toEqual(place);
  }
});

test('a list in a cell that shows another item begins anew, with the cells that it has', () => {
  const root = box(300, 100);
  const template = box(100, 100);
  // Called repeatedly with the same root and template, as a cell of an outer list would do when it
  // shows another item.
  const show = (words: string[]) =>
    ScrollViewUtils.showItems(root, template, words, (cell, word) => void (cell.name = word), { vertical: false });
  const { scrollView } = show([...'abcdefgh']).cells;
  // Slots without an item stay as inactive nodes, so they are left out.
  const names = (): string[] => scrollView.content?.children.flatMap((slot) => (slot.active ? [slot.children[0].name] : [])) ?? [];
  scrollView.jumpTo(Infinity, 0);
  t.step();
  const count = top.depthChildrenCount;
  show([...'xyz']);
  // The list is back at its start although it had been scrolled to the end, and no node was added
  // for the new words.
  expect([names(), scrollView.scrolled.x, top.depthChildrenCount]).toEqual([['x', 'y', 'z'], 0, count]);
  show([]);
  t.step();
  expect(scrollView.maxScroll.x).toBe(0);
});

test('an item is scrolled into view at the given speed, by the shortest way', async () => {
  const { scrollView } = list({ rowColSize: 1 }).resetCapacity(100);
  // The arguments are the index, the speed, the longest time and whether to centre. Item 16 ends
  // at 1700, so the way is 1700 - 500 = 1200: 2000 ms at the usual 600 a second, cut to 1000
  // unless the longest time is 0. A negative speed is a time in milliseconds.
  const cases: [name: string, from: number, args: [number, number?, number?, boolean?], to: number, ms: number][] = [
    ['visible', 0, [4], 0, 0],
    ['below', 0, [5], 100, 167],
    ['above', 1000, [7], 700, 500],
    ['in the middle', 0, [9, 1000, 1000, true], 700, 700],
    ['a long way', 0, [16], 1200, 1000],
    ['without a longest time', 0, [16, 600, 0], 1200, 2000],
    ['in a given time', 0, [16, -300], 1200, 300],
    ['beyond the last', 9000, [200, -100], 9500, 100],
  ];
  for (const [name, from, args, to, ms] of cases) {
    scrollView.jumpTo(0, from);
    ScrollViewUtils.scrollItemInVisible(scrollView, ...args);
    t.step();
    // Looks shortly before the expected end, when the list must still move, and again shortly
    // after it.
    await t.run(Math.max(0, ms - 30));
    expect(scrollView.isScrolling, name).toBe(ms > 0);
    await t.run(60);
    expect([scrollView.scrolled.y, scrollView.isScrolling], name).toEqual([to, false]);
  }
});

test('items of different sizes are filled and shown around the view only', () => {
  const root = box(300, 500);
  const fill = (index: number, slot: SceneNode): void => {
    // An item that was filled before is not noted a second time.
    if (!slot.children.length) drawn.push(index);
    if (!slot.children.length) box(10, 10, slot);
  };
  const { slots, scrollView } = ScrollViewUtils.createItems(root, (index) => (index % 2 ? 100 : 200), fill, true, {
    cellDy: 10,
  }).resetCapacity(50) as unknown as { slots: SceneNode[]; scrollView: ScrollView };
  // 0 to 200, 210 to 310, 320 to 520; one more comes along.
  expect([draws(), scrollView.maxScroll.y]).toEqual([[0, 1, 2, 3], 50 * 160 - 10 - 500]);
  scrollView.jumpTo(0, 1000);
  t.step();
  // Everything filled at first ends at 630, so after the jump to 1000 the items shown are exactly
  // the newly filled ones.
  expect(slots.flatMap((slot, i) => (slot.children[0]?.active ? [i] : []))).toEqual(draws());
});

test('pages are turned by buttons, which fade towards the ends', async () => {
  const root = box(300, 500);
  // The page view is there before the cells are created, so that they are laid out as pages in it.
  root.add(PageView);
  const [previous, next] = [box(50, 50), box(50, 50)];
  const cells = PageViewUtils.createCells(
    root,
    box(200, 100),
    (i, out) => ([out[0], out[1]] = [1, i]),
    () => {},
    { cellDx: 20 },
  ).resetCapacity(3);
  PageViewUtils.setCtrl(root, previous, next, 0.1);
  await t.run(50);
  // On the first page there is nothing to go back to, so that button is switched off. The page of
  // 200 stands in the middle of the view of 300.
  expect([previous.active, next.opacity, placeOf(cells, 0)]).toEqual([false, 255, [150, 250]]);
  t.tap(next);
  await t.run(200);
  expect([placeOf(cells, 1), previous.opacity, next.opacity]).toEqual([[150, 250], 255, 255]);
  cells.scrollView.jumpTo(225, 0);
  t.step();
  expect([previous.opacity, next.opacity]).toEqual([127.5, 255]);
  t.tap(next);
  // The second tap cannot lead past the last of the three pages, index 2.
  t.tap(next);
  await t.run(200);
  expect([placeOf(cells, 2), previous.active, next.active]).toEqual([[150, 250], true, false]);
});

test('drags are announced, hidden children come and go, a tap between the items closes the window', async () => {
  const wnd = Wnd.open();
  const { scrollView } = ScrollViewUtils.createItems(
    box(300, 500),
    () => 100,
    () => {},
  ).resetCapacity(20);
  let moves = 0;
  IAsync.on(Event_ScrollView_In_Player_Scrolling, top, () => void moves++);
  ScrollViewUtils.updateVisible(scrollView);
  ScrollViewUtils.touchOutsideCloseWnd(scrollView, wnd);
  t.step();
  t.drag(scrollView.node, 0, 200);
  // A drag over the list is announced but must not be taken for a tap that closes the window.
  expect([moves > 0, wnd.destroyed]).toEqual([true, false]);
  scrollView.jumpTo(0, 217);
  await t.run(20);
  // From 217 to 717 the view touches items 2 to 7, the first and last of them in part. The others
  // are hidden by an opacity of 0, and `&& 1` evens out the rest.
  expect(scrollView.content?.children.slice(0, 9).map((slot) => slot.opacity && 1)).toEqual([0, 0, 1, 1, 1, 1, 1, 1, 0]);
  t.tap(scrollView.node);
  expect(wnd.destroyed).toBe(true);
});
