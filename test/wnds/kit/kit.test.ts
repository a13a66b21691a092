/*
 * Tries the helpers that windows are built from: requests, redrawing, countdowns, tabs, filling,
 * holding, lists, rewards, tasks and loading. The tests share one headless game, which the first
 * beforeEach starts. Before each test the windows, tips and records are emptied and a fake client
 * is put in place, which logs the name of each call and leaves its promise open. A test then
 * decides when and how a call ends through the function at the same index in answers, and reads
 * what happened from the log.
 */
import { beforeEach, expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { E_TaskMgr, TaskMgr } from '../../../src/data/struct';
import { Align, RichText, SceneNode, Sprite, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_AsyncEvent, E_ResId, E_RewardType } from '../../../src/shared/enums';
import { countDown } from '../../../src/wnds/kit/countDown';
import { fill } from '../../../src/wnds/kit/fill';
import { follow } from '../../../src/wnds/kit/follow';
import { onPress } from '../../../src/wnds/kit/hold';
import { loaded } from '../../../src/wnds/kit/loaded';
import { ask, claim, lookUp } from '../../../src/wnds/kit/requests';
import { type Reward, showRewards } from '../../../src/wnds/kit/rewards';
import { rows } from '../../../src/wnds/kit/rows';
import { Tabs } from '../../../src/wnds/kit/Tabs';
import { byState, showTask, type Task } from '../../../src/wnds/kit/tasks';
import { VenueBgScrollLayer } from '../../../src/wnds/kit/VenueBgScrollLayer';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';

let t: Awaited<ReturnType<typeof startHeadless>>;
const log: unknown[] = [];
/**
 * Empties the log in place while returning it, so each check sees what has come since the check
 * before.
 */
const logged = (): unknown[] => log.splice(0);
/** Ends what was asked, in the order of asking. */
const answers: ((isSucc: boolean) => void)[] = [];

function node(name: string, ...children: SceneNode[]): SceneNode {
  const made = new SceneNode(name);
  // The size of 80 is not arbitrary: the heights and touch points expected further down are
  // reckoned from it.
  made.width = made.height = 80;
  for (const child of children) made.addChild(child);
  return made;
}
function label(name: string): SceneNode {
  const made = node(name);
  made.add(TextLabel);
  return made;
}
const textOf = (one: SceneNode): string | undefined => one.get(TextLabel)?.text;

beforeEach(async () => {
  // The game is started once and kept; the later tests find it there and just pass one frame
  // before the clean-up.
  t ??= await startHeadless({ scene: 'game' });
  t.step();
  WndMgr.clear();
  SuspendTip.clearAll();
  logged();
  answers.length = 0;
  const callApi = (name: string): Promise<unknown> => {
    log.push(name);
    // Nothing resolves by itself. The resolver waits in answers, where index 0 belongs to the
    // first call since beforeEach.
    return new Promise((resolve) => answers.push((isSucc) => resolve({ isSucc, res: {}, err: {} })));
  };
  // The cast is needed because the object has just the two members that these tests get to use.
  MyServer.wsClient = { callApi, disconnect() {} } as unknown as typeof MyServer.wsClient;
});

test('a claim goes out once until it is answered, also after a refusal', async () => {
  // Hides the imported function of the same name within this test. The reply is logged as a
  // boolean: false for a refusal as well as for a claim that was not sent.
  const ask = (level: number): void => void claim('passport/RecvPassportReward', { level }).then((reply) => log.push(!!reply));
  ask(1);
  ask(1);
  ask(2);
  await t.run(20);
  // Levels 1 and 2 went out. The repeated level 1 got its false at once, without a call.
  expect(logged()).toEqual(['passport/RecvPassportReward', 'passport/RecvPassportReward', false]);
  answers[0](false);
  await t.run(20);
  ask(1);
  // Index 2, because the calls for level 1 and level 2 took 0 and 1; the one for level 2 stays
  // open to the end.
  answers[2](true);
  await t.run(20);
  expect(logged()).toEqual([false, 'passport/RecvPassportReward', true]);
});

test('everybody who asks a question gets its answer; a lock holds back what differs only in its price', async () => {
  // Three questions make two calls, since both of type 1 wait for the same answer. Of the two
  // deeds under the lock, the second gets null although its price makes the parameters differ.
  const questions = [1, 1, 2].map((type) => lookUp('rank/GetRankList', { type }));
  const deeds = [5, 6].map((price) => ask('business/device/DeviceFix', { deviceId: 1, pos: 0, price }, 'fix'));
  expect(logged()).toEqual(['rank/GetRankList', 'rank/GetRankList', 'business/device/DeviceFix']);
  for (const answer of answers) answer(true);
  expect([await Promise.all(questions), await Promise.all(deeds)]).toEqual([
    [{}, {}, {}],
    [{}, null],
  ]);
});

test('what is shown is drawn once for all changes of a frame', () => {
  const page = node('page');
  WndMgr.baseLayer.addChild(page);
  follow(page, () => log.push('draw'), [TaskMgr, E_TaskMgr.MAIN_TASK], E_AsyncEvent.CloseGetReward);
  IAsync.dispatch(TaskMgr.EVENT_ID, 0, E_TaskMgr.DAILY_TASK);
  t.step();
  // This one draw comes from follow itself: the change of DAILY_TASK is not among the things it
  // was told to watch.
  expect(logged()).toEqual(['draw']);
  IAsync.dispatch(TaskMgr.EVENT_ID, 0, E_TaskMgr.MAIN_TASK);
  // Two different events within one frame still end in a single draw.
  IAsync.dispatch(E_AsyncEvent.CloseGetReward);
  t.step();
  expect(logged()).toEqual(['draw']);
  IAsync.dispatch(E_AsyncEvent.CloseGetReward);
  // Destroyed between the event and the frame, so the draw that was already due must be dropped;
  // it would touch a dead page.
  page.destroy();
  t.step();
  expect(logged()).toEqual([]);
});

test('a label counts down to one moment at a time, and says once that it is over', async () => {
  const time = label('time');
  WndMgr.baseLayer.addChild(time);
  const now = ITimer.getServerTime();
  // 90,000,000 ms are 25 hours, and the hours run on past 24. The second countdown on the same
  // label replaces this one, so its done must not be heard.
  countDown(time, now + 90_000_000, { done: () => log.push('never') });
  expect(textOf(time)).toBe('25:00:00');
  countDown(time, now + 2000, { text: (ms) => `${Math.ceil(ms / 1000)}秒`, over: '已结束', done: () => log.push('over') });
  // Of 2000 ms some 500 are left, and Math.ceil(0.5) makes 1. Rounding up keeps the label from
  // showing 0 before the end.
  await t.run(1500);
  expect(textOf(time)).toBe('1秒');
  await t.run(5000);
  expect([textOf(time), logged()]).toEqual(['已结束', ['over']]);
  time.destroy();
});

test('pages are built when they first show, one for all taps of a frame', () => {
  const root = node('root', node('a'), node('b'), node('c'), node('page_a'), node('page_b'), node('page_c'));
  WndMgr.baseLayer.addChild(root);
  // The build step logs the name of the page and the callback of Tabs logs the key, so the two can
  // be told apart in one list.
  const tab = (key: string) => ({ key, button: key, page: `page_${key}`, build: ({ name }: SceneNode) => log.push(name) });
  const tabs = new Tabs(root, ['a', 'b', 'c'].map(tab), 'a', (key) => log.push(key));
  tabs.open('b');
  tabs.open('c');
  t.step();
  tabs.open('a');
  t.step();
  t.tap(root.child('a') as SceneNode);
  // The first page is built as the tabs are made. Page b is never built, as c took its place
  // within the frame. On the way back to a only the key is logged, because its page exists, and a
  // tap on the tab that is already open adds nothing.
  expect(logged()).toEqual(['page_a', 'a', 'page_c', 'c', 'a']);
  expect(root.children.filter(({ active }) => active).map(({ name }) => name)).toEqual(['a', 'b', 'c', 'page_a']);
  root.destroy();
});

test('names are filled by what stands there, and clicks replace each other', () => {
  const rich = node('rich');
  rich.add(RichText);
  const picture = node('picture');
  picture.add(Sprite);
  const root = node('root', label('name'), rich, picture);
  WndMgr.baseLayer.addChild(root);
  // The type of the value decides what is done: a number or string becomes text, a function
  // becomes the click, and an array applies several to one node. The question mark allows a node
  // that is not there.
  fill(root, { name: 3, rich: '<b>好</b>', picture: [() => log.push('old'), true], 'missing?': 1 });
  // Null hides the node and leaves its text alone, which is why the label still reads 3 below.
  fill(root, { name: null, picture: () => log.push('new') });
  t.step();
  t.tap(picture);
  expect([root.child('name')?.active, textOf(root.children[0]), rich.get(RichText)?.text, logged()]).toEqual([
    false,
    '3',
    '<b>好</b>',
    ['new'],
  ]);
  root.destroy();
});

test('a card can be held at its edge, from which it shrinks away', async () => {
  const card = node('card');
  WndMgr.baseLayer.addChild(card);
  onPress(card, { held: () => log.push('held') });
  t.step();
  // With a width of 80 the edge lies at 40, so 39 is just inside. The point is taken before the
  // press, as the card gets smaller under the finger.
  const { x, y } = card.toWorld({ x: 39, y: 0 });
  t.touch('start', x, y);
  await t.run(400);
  t.touch('end', x, y);
  expect(logged()).toEqual(['held']);

  // Who drags at once has not held it.
  onPress(card, { held: () => log.push('held'), left: () => log.push('left') });
  t.touch('start', x, y);
  // The finger stays down for 400 ms as before, but has moved off the card first, so the hold may
  // not be reported any more.
  for (const way of [3, 20, 200]) t.touch('move', x, y + way);
  await t.run(400);
  t.touch('end', x, y + 200);
  expect(logged()).toEqual(['left']);
  card.destroy();
});

test('cells forget the item that they showed before', async () => {
  const root = node('root', node('list'), node('cell', label('text')));
  WndMgr.baseLayer.addChild(root);
  let items = [1];
  const cells = rows(
    root,
    'list',
    'cell',
    () => items,
    (cell, item) => {
      fill(cell, { text: item, '': () => log.push(item) });
      // The timer belongs to the cell, which outlives the item. If the timer of item 1 were not
      // ended when the cell is used again, it would go on beside the new one.
      ITimer.loop(100, cell, () => log.push(`timer ${item}`));
    },
  );
  items = [2];
  cells.show(items);
  // Long enough for one tick of 100 ms and too short for two.
  await t.run(150);
  expect(logged()).toEqual(['timer 2']);
  t.tap(cells.cells.getCell(1, 0) as SceneNode);
  expect(logged()).toEqual([2]);
  root.destroy();
});

test('a panel ends where its rows end, and is never higher than its layout has it', () => {
  const [page, panel, list] = [node('page'), node('panel'), node('list')];
  // As wide as the cell, which makes one column, so the number of rows equals the number of items.
  assign(page, { width: 700, height: 1000 });
  page.addChild(panel);
  panel.addChild(list);
  page.addChild(assign(node('cell'), { width: 700 }));
  panel.add(Align, { left: 0, right: 0, top: 0, bottom: 0 });
  list.add(Align, { left: 0, right: 0, top: 20, bottom: 20 });
  WndMgr.baseLayer.addChild(page);
  let count = 5;
  const items = (): number[] => Array.from({ length: count }, (_, i) => i);
  const cells = rows(page, 'list', 'cell', items, () => {}, { panel: 'panel' });
  // Each row takes 80 and the insets of the list 20 + 20: 5 rows give 400 + 40 = 440, and 6 give
  // 520. One row would give 120 but is held at 300, and 30 rows stop at the 1000 of the layout.
  // Without items a second child of the panel is visible.
  const heights = [5, 1, 30, 0, 6].map((next) => {
    count = next;
    cells.show(items());
    t.step();
    return [panel.height, panel.children.filter(({ active }) => active).length];
  });
  expect(heights).toEqual([
    [440, 1],
    [300, 1],
    [1000, 1],
    [300, 2],
    [520, 1],
  ]);
  page.destroy();
});

test('what stands around a list keeps its distance when the panel ends earlier; tabs keep their place', () => {
  const [title, sheet, list, button] = [node('title'), node('sheet'), node('list'), node('button')];
  const panel = node('panel', title, sheet, list, button);
  // The list has 800 of these 1000, so 200 belong to what is around it. Three rows need 240 + 200
  // = 440, and the panel loses 560, half of it at each end. The title therefore moves from 460 to
  // 180 and stays 40 from the upper edge, the button from -450 to -170 and stays 50 from the lower
  // one; the sheet loses the full 560 in height.
  assign(panel, { height: 1000 });
  assign(title, { y: 460 });
  assign(sheet, { y: 20, height: 820 });
  assign(list, { y: 20, height: 800 });
  assign(button, { y: -450 });
  const page = node('page', panel, node('cell'));
  WndMgr.baseLayer.addChild(page);
  const cells = rows(
    page,
    'list',
    'cell',
    () => [1, 2, 3],
    () => {},
    { panel: 'panel' },
  );
  const places = (): number[][] => [panel, title, sheet, button].map(({ y, height }) => [y, height]);
  const short = [
    [0, 440],
    [180, 80],
    [20, 260],
    [-170, 80],
  ];
  expect(places()).toEqual(short);
  // Growing again must restore the first numbers exactly; offsets reckoned from the shrunken state
  // would add up with each change.
  cells.show(Array(20).fill(0));
  t.step();
  expect(places()).toEqual([
    [0, 1000],
    [460, 80],
    [20, 820],
    [-450, 80],
  ]);
  // A child of this name makes the title count as a tab. The panel then moves up by 280, so that
  // 280 + 180 gives the 460 where the title stood before.
  title.addChild(node('unclicked'));
  cells.show([1, 2, 3]);
  t.step();
  expect(places()).toEqual([[280, 440], ...short.slice(1)]);
  page.destroy();
});

test('small rewards have their amount beside them', async () => {
  const box = node('box');
  WndMgr.baseLayer.addChild(box);
  GameParamUtils.initData();
  await t.run(50);
  const reward: Reward = [E_RewardType.Res, E_ResId.Diamond, 600];
  showRewards(box, [reward], { scale: 0.5 });
  // The amount is looked for under the second child of the box.
  expect(textOf(box.children[1].child('amount') as SceneNode)).toBe('x600');
  box.destroy();
});

test('tasks: claimable ones first, claimed ones last, and one way on', () => {
  const task = (id: number, progress: number, isTaken = false): Task => ({ id, progress, target: 3, isTaken });
  const order = [task(1, 3, true), task(2, 1), task(3, 5), task(4, 3), task(5, 2)].sort(byState);
  // Tasks 3 and 4 have reached their target and keep their order, and so do 2 and 5, whose
  // different progress does not matter. Task 1 is complete too, but already taken.
  expect(order.map(({ id }) => id)).toEqual([3, 4, 2, 5, 1]);

  const names = ['btn_receive', 'btn_jump', 'btn_share', 'complete'];
  const cell = node('cell', label('progress_num'), ...names.map((name) => node(name)));
  // Returns the names of all visible buttons, so two at once would show up as a joined string. The
  // same cell is used for each case, which also checks that the button of the case before is
  // hidden.
  const shown = (one: Task, share?: () => void): string => {
    showTask(cell, one, { claim() {}, go() {}, share });
    return names.filter((name) => cell.child(name)?.active).join();
  };
  expect([shown(task(1, 1)), shown(task(1, 1), () => {}), shown(task(1, 7)), shown(task(1, 7, true))]).toEqual([
    'btn_jump',
    'btn_share',
    'btn_receive',
    'complete',
  ]);
  // The last task shown had a progress of 7; the label stops at the target.
  expect(textOf(cell.children[0])).toBe('3/3');
});

/**
 * Gives loaded its five parts: window, layout, request, what to do once both are there, and the
 * text for giving up. The request is passed as a function because it is made anew after a refusal.
 */
class WndLoaded extends PrefabUIWnd {
  override fullScreen = true;
  override init(path = 'ui/com/confirm'): void {
    loaded(
      this,
      path,
      () => claim('passport/RecvPassportReward', { level: 1 }),
      () => log.push('shown'),
      '载入失败',
    );
  }
}

test('a window shows when layout and answer are there, or closes after the third refusal', async () => {
  const wnd = WndLoaded.open();
  await t.run(100);
  // The window declares fullScreen as true, yet it reads false until the content is there. The
  // request does not wait for the layout.
  expect([wnd.fullScreen, wnd.prefabUINodeLoaded, logged()]).toEqual([false, false, ['passport/RecvPassportReward']]);
  answers[0](false);
  await t.run(300);
  answers[1](true);
  await t.run(100);
  expect([wnd.fullScreen, logged()]).toEqual([true, ['passport/RecvPassportReward', 'shown']]);
  wnd.close();

  const other = WndLoaded.open();
  // The first window used the answers 0 and 1, so the three attempts of this one are 2, 3 and 4. A
  // length of 5 at the end shows that no fourth attempt was made.
  for (const i of [2, 3, 4]) {
    await t.run(300);
    answers[i](false);
  }
  await t.run(300);
  expect([other.destroyed, answers.length, SuspendTip.allTips.map(({ html }) => html)]).toEqual([true, 5, ['载入失败']]);
});

test('a backdrop fills the screen also after a change of its shape, and ends with its window', () => {
  const backdrop = new VenueBgScrollLayer();
  WndMgr.stage.addChild(backdrop);
  const { surface } = t.platform;
  surface.resize(1000, 1334);
  expect([backdrop.width, backdrop.height]).toEqual([1000, 1334]);
  backdrop.destroy();
  t.step();
  // The destroyed backdrop keeps its width of 1000, which shows that it no longer listens to the
  // surface.
  surface.resize(750, 1334);
  expect(backdrop.width).toBe(1000);
});
