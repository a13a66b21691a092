/*
 * Drives scroll views and a page view with touches, wheel turns and calls, then reads where the
 * content stands. One headless scene serves all tests, so places and settings carry over from one
 * to the next; only the list goes back to its top before each. The driver lets time pass, while
 * some tests hand the input their own times in milliseconds. Events gather in one log, which
 * reading empties.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { input, Mask, PageView, PressButton, type SceneNode, ScrollView } from '../../../src/engine';
import { type Driver, startHeadless } from '../../../src/engine/testing';

const log: string[] = [];
const logged = (): string[] => log.splice(0);
let t: Driver;
let list: ScrollView;
let strip: ScrollView;
let book: PageView;

/** Where the upper end of a node lies above that of the view, and so how far the list stands. */
const shift = (view: ScrollView): number => (view.content?.y ?? 0) - (view.view?.height ?? 0) / 2;

beforeAll(async () => {
  t = await startHeadless({ scene: 'lists', folders: ['test/engine/ui/files'] });
  list = t.find('Canvas/list').get(ScrollView) as ScrollView;
  strip = t.find('Canvas/list/view/content/strip').get(ScrollView) as ScrollView;
  book = t.find('Canvas/book').get(PageView) as PageView;
  t.step();
});
beforeEach(async () => {
  list.jumpTo(0, 0);
  await t.run(1000);
});
afterAll(() => t.stop());

const row = (n: number): SceneNode => t.find(`Canvas/list/view/content/row_${n}`);

test('a released drag runs on, slows down and ends within the content', async () => {
  // 10 rows with gaps are 1090 high, the view 400.
  expect([list.maxScroll.x, list.maxScroll.y, shift(list)]).toEqual([0, 690, 0]);
  t.drag(row(3), 0, 100, 100);
  const released = list.scrolled.y;
  expect([released, list.isScrolling]).toEqual([100, true]);
  await t.run(100);
  const early = list.scrolled.y - released;
  await t.run(900);
  const late = list.scrolled.y;
  await t.run(100);
  expect(early).toBeGreaterThan(50);
  // Equal spans of 100 ms are compared, one right after the release and one about a second later;
  // the later way has to be less than half the early one.
  expect((list.scrolled.y - late) * 2).toBeLessThan(early);
  expect(shift(list)).toBeCloseTo(list.scrolled.y);

  // Five pulls of 150 make 750, more than the 690 there are, so the list has to stop exactly at
  // its end.
  for (let i = 0; i < 5; i++) t.drag(list.node, 0, 150, 50);
  await t.run(2000);
  expect([list.scrolled.y, list.isScrolling]).toEqual([690, false]);
});

test('a swipe counts by its own time, however late the program hears of it; a finger that has rested lets go', () => {
  const { x, y } = list.node.toWorld({ x: 0, y: 0 });
  // No frame passes in here: the finger goes 100 in 60 ms and lifts 10 ms later, or 110 ms later
  // after a rest. Only the times handed over can tell the two apart.
  const runsOn = (restMs: number): boolean => {
    list.jumpTo(0, 0);
    input.start(0, x, y, 1000);
    input.move(0, x, y + 100, 1060);
    input.end(0, x, y + 100, true, 1070 + restMs);
    return list.isScrolling;
  };
  expect([runsOn(0), runsOn(100)]).toEqual([true, false]);

  // At few frames a second one event tells of a whole swipe, and of the rest before it.
  book.scrollToPage(0, 0);
  const middle = book.node.toWorld({ x: 0, y: 0 });
  input.start(0, middle.x, middle.y, 1000);
  // 80 is less than half a page of 200, so the way alone would not turn it; the release 4 ms after
  // the move has to make it a swipe.
  input.move(0, middle.x - 80, middle.y, 1480);
  input.end(0, middle.x - 80, middle.y, true, 1484);
  expect(book.page).toBe(1);
  // The book is not put back before each test, and the test of the pages counts on page 0.
  book.scrollToPage(0, 0);
});

test('a second finger goes on pulling when the first one lifts', () => {
  const { x, y } = list.node.toWorld({ x: 0, y: 0 });
  for (const id of [1, 2]) {
    t.touch('start', x, y, id);
    t.touch('move', x, y + 20, id);
  }
  t.touch('end', x, y + 20, 1);
  const { y: from } = list.scrolled;
  t.touch('move', x, y + 50, 2);
  expect(list.scrolled.y - from).toBe(30);
  t.touch('end', x, y + 50, 2);
});

test('beyond an end content follows at half speed and comes back', async () => {
  const { x, y } = list.node.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  t.touch('move', x, y - 100);
  t.step();
  expect([list.scrolled.y, shift(list), list.isOutside]).toEqual([-50, -50, true]);
  await t.run(500);
  t.touch('move', x, y - 80);
  // Half a second under the finger has not brought the content back, and 20 towards the start
  // gives 10: -50 becomes -40.
  expect(list.scrolled.y).toBe(-40);
  t.touch('end', x, y - 80);
  await t.run(200);
  expect(list.isOutside).toBe(true);
  await t.run(120);
  expect([list.scrolled.y, list.isScrolling]).toEqual([0, false]);
});

test('content that a finger caught on its way back goes on, also when what was touched is gone', async () => {
  const cell = row(2).clone();
  list.view?.addChild(cell);
  cell.x = cell.y = 0;
  t.step();
  t.drag(list.node, 0, -100);
  const { x, y } = cell.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  // The touched node goes while the finger is down. The list must still hear of the release, or
  // its content would stay outside.
  cell.destroy();
  await t.run(500);
  expect(list.isOutside).toBe(true);
  t.touch('end', x, y);
  await t.run(400);
  expect(list.scrolled.y).toBe(0);
});

test('a drag belongs to the innermost list along its axis, and presses nothing', async () => {
  let clicks = 0;
  const card = t.find('Canvas/list/view/content/strip/view/content/card');
  for (const node of [row(9), card]) node.get(PressButton)?.clicks.push(() => clicks++);
  list.jumpTo(0, Infinity);
  // Both lists need room in the direction they are pulled, since beyond an end a pull of 60 would
  // move them by only 30.
  strip.jumpTo(100, 0);
  const from = list.scrolled.y;
  const cases: [string, number, number, [up: number, across: number, clicks: number]][] = [
    ['a slip', 5, 5, [0, 0, 1]],
    ['along the inner one', 60, 5, [0, -60, 0]],
    ['across it', 5, -60, [-60, 0, 0]],
    ['slanting, at once', 20, -60, [-60, 0, 0]],
  ];
  for (const [name, dx, dy, moved] of cases) {
    const { x, y } = card.toWorld({ x: 0, y: 0 });
    t.touch('start', x, y);
    // One single move carries the whole way, so a slant of 20 by -60 is settled by its longer
    // side, and the strip stays where it is.
    t.touch('move', x + dx, y + dy);
    t.touch('end', x + dx, y + dy);
    expect([list.scrolled.y - from, strip.scrolled.x - 100, clicks], name).toEqual(moved);
    clicks = 0;
    list.jumpTo(0, from);
    strip.jumpTo(100, 0);
  }
});

test('of several requests the last one counts, and it reaches rows that came in this frame', async () => {
  const copy = row(9).clone();
  list.scrollTo(0, 100);
  list.scrollTo(0, Infinity, 0.5);
  list.content?.addChild(copy);
  t.step();
  // Still at 0, so the first request, which had no duration, was dropped and not carried out. The
  // new row adds 100 and a gap of 10, which moves the end from 690 to 800.
  expect([list.scrolled.y, list.maxScroll.y, list.isScrolling]).toEqual([0, 800, true]);
  await t.run(500);
  expect([list.scrolled.y, list.isScrolling]).toEqual([800, false]);

  copy.destroy();
  t.step();
  expect([list.scrolled.y, shift(list)]).toEqual([690, 690]);
});

test('links are told about a movement, the bar shows the place', async () => {
  list.events = [(event: string, view: ScrollView) => log.push(`${event} ${Math.round(view.scrolled.y)}`)];
  list.scrollTo(0, 345, 0.03);
  await t.run(100);
  const told = logged();
  expect([told[0], told.at(-2), told.at(-1)]).toEqual(['begin 0', 'scroll 345', 'end 345']);
  list.events = [];
  const bar = t.find('Canvas/list/scrollBar');
  // 147 is 400 * 400 / 1090 rounded, the share of the content in view. At 345 of 690 the bar
  // stands in the middle.
  expect([Math.round(bar.height), Math.round(bar.y)]).toEqual([147, 0]);
});

test('a view brings the parts that its prefab leaves out', () => {
  const { content, view } = t.find('Canvas/plain').get(ScrollView) as ScrollView;
  expect([content, view]).toEqual([t.find('Canvas/plain/view/content'), t.find('Canvas/plain/view')]);
  expect([content?.width, view?.height, view?.get(Mask)?.shape]).toEqual([100, 80, 'rect']);
});

test('pages', async () => {
  book.events = [(event: string) => event === 'page' && log.push(`page ${book.page}`)];
  const rest = async (): Promise<number[]> => {
    await t.run(400);
    return [book.page, book.scrolled.x];
  };
  expect([book.pages.length, book.pageWidth, ...(await rest())]).toEqual([3, 200, 0, 0]);
  // A trackpad tells a swipe in parts, of which the slow last ones come when the page has turned.
  const { x, y } = book.node.toWorld({ x: 0, y: 0 });
  for (const part of [0.1, 1, 1, 0.5, 0.1, 0.1, 0.1]) {
    input.mouse('wheel', x, y, 0, -part);
    await t.run(100);
  }
  expect(await rest()).toEqual([1, 220]);
  input.mouse('wheel', x, y, 0, 1);
  expect(await rest()).toEqual([0, 0]);
  // Each case goes on from the page where the one before ended, so their order matters. A way of
  // 80 in a second falls back, the same 80 in 80 ms turns the page.
  const cases: [string, () => void, number[]][] = [
    ['a short way', () => t.drag(book.node, -80, 0, 1000), [0, 0]],
    ['more than half', () => t.drag(book.node, -120, 0, 1000), [1, 220]],
    ['a quick swipe', () => t.drag(book.node, -80, 0, 80), [2, 440]],
    ['beyond the last', () => t.drag(book.node, -150, 0), [2, 440]],
    ['far beyond the first', () => book.scrollToPage(-5, 0.1), [0, 0]],
    ['far beyond the last', () => book.scrollToPage(9, 0.1), [2, 440]],
    ['a page less', () => ((book.pages[2] as SceneNode).active = false), [1, 220]],
    ['locked', () => t.drag(Object.assign(book, { swipe: false }).node, 120, 0), [1, 220]],
  ];
  for (const [name, act, expected] of cases) {
    act();
    expect(await rest(), name).toEqual(expected);
  }
  // Cases that end on the page they began with tell nothing, and the requests for -5 and 9 tell
  // the pages reached, 0 and 2.
  expect(logged()).toEqual(['page 1', 'page 0', 'page 1', 'page 2', 'page 0', 'page 2', 'page 1']);
});
