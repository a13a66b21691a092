/*
 * Plays one lesson of five stages, written here, in a headless game against a local server, and
 * checks what a player can touch, how waiting ends and how progress is stored. The lesson is
 * patched into the shared lesson table once, at load; the tests steer it through isReady and the
 * Shop window, and beforeEach gives them a new server and empty storage. The usual path is
 * openShop, then hearLine past the spoken line, then a tap that takes the tip away, after which
 * 'buy' is lit. The last tests leave that path and work on node lookups or on stored progress
 * directly.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../../server/LocalServer';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { Button } from '../../../src/api/nodes/button/Button';
import { ResCleaner } from '../../../src/api/nodes/utils/ResCleaner';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDGuideDialog, CDGuideTip } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { assets, Blocker, SceneNode, Vector2 } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_Guide_Main as Group } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndPlayerLevelIncrease } from '../../../src/wnds/com/WndPlayerLevelIncrease';
import { ask } from '../../../src/wnds/kit/requests';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideTip } from '../../../src/wnds/new_guide/GuideTip';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../../../src/wnds/new_guide/guideEvents';
import { guideNode } from '../../../src/wnds/new_guide/guideNodes';
import { type Lesson, lessonOf, lessonsOf } from '../../../src/wnds/new_guide/lessons';
import { WndGuideDialog } from '../../../src/wnds/new_guide/WndGuideDialog';
import { WndGuideLight } from '../../../src/wnds/new_guide/WndGuideLight';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { delayFiles } from '../../support/arrive';
import { signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

class Shop extends Wnd {
  override fullScreen = true;
}

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
let server: LocalServer;
let isReady = false;
const ended = vi.fn();
// Replaced by plain assignment, so it holds for the whole file and no mock reset brings the real
// check back.
GuideMain.isMansionReady = () => true;
/**
 * The first key of either table will do, as no test looks at the wording.
 */
const [line] = CDGuideDialog.dataMap.getKeys();
const [tip] = CDGuideTip.dataMap.getKeys();

// The only one of its group.
Object.assign(lessonOf(Group.Street, 1) ?? {}, {
  passedWith: undefined,
  done: undefined,
  // Both halves are needed: isReady keeps the lesson from starting during sign-in or as soon as a
  // Shop opens, so a test can tap freely before it.
  ready: () => isReady && GuideMain.isWndInTop(Shop),
  end: ended,
  stages: {
    1: (s) => s.say(line),
    2: (s) => s.tip(tip, s.next),
    // The value that the button reports decides: 'refused' repeats the stage, while undefined,
    // true or false lead on after 618 ms. Tests that look at the gap between two stages rely on
    // that number.
    3: (s) => s.light('buy').clicked('buy', (ok) => (ok === 'refused' ? s.again() : s.after(618, s.next))),
    // Nothing is lit here, so the player is free to tap. Closing the shop gives the lesson up, and
    // clearing isReady carries it to stage 5, where it is marked as done.
    4: (s) => s.when(() => !WndMgr.isWindowsInStack(Shop), s.leave).until(() => !isReady, s.next),
    5: (s) => s.succeed().leave(),
  },
} satisfies Partial<Lesson>);

// Order matters: the server must run before sign-in, and both the flag and the local copy of the
// progress must be cleared before GuideMain.init. Otherwise the lesson finished in one test would
// count as done in the next.
beforeEach(async () => {
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  isReady = false;
  ended.mockClear();
  WndMgr.clear();
  Loader.clearLocalStorage(keyOf());
  GuideMain.init();
  await t.run(100);
});

const keyOf = (): string => GameDescUtils.getLocalStorageKey('new_guide_');
/**
 * Reads through the variable at call time, since the server is replaced before each test. It fails
 * if nothing has been saved under the key yet.
 */
const stored = (): unknown => JSON.parse(server.roles.all[0].storage[keyOf()]);

/**
 * Builds a shop with two buttons, 100 wide and 300 apart, so a tap on one can't hit the other. The
 * returned clicks array is live: it goes on filling after the call, in the order in which taps
 * really reached a button.
 */
function openShop(): { shop: Shop; buy: SceneNode; other: SceneNode; clicks: string[] } {
  const shop = Shop.open();
  const clicks: string[] = [];
  const button = (name: string, x: number): SceneNode => {
    const node = new SceneNode(name);
    assign(node, { width: 100, height: 100, x });
    shop.addChild(node);
    // guideNode makes the node known under its name and hands back the function that reports a
    // click on it. Without the report the tap would be noted in clicks, but stage 3 would not move
    // on.
    const report = guideNode(name, node);
    Button.addDefaultListener(node, () => {
      clicks.push(name);
      report();
    });
    return node;
  };
  return { shop, buy: button('buy', 150), other: button('other', -150), clicks };
}

/**
 * Lays a blocking node of the same size and place over the given one. It is added to the same
 * parent afterwards, so it lies on top and catches the taps. The y isn't copied, which is fine for
 * buttons that leave it at its default.
 */
function cover({ x, width, height, parent }: SceneNode): void {
  const list = assign(new SceneNode('list'), { x, width, height });
  list.add(Blocker);
  parent?.addChild(list);
}

/** Up to the tip behind it. */
async function hearLine(): Promise<void> {
  // From here the lesson may start. The 900 ms give the dialog time to open; a shorter wait would
  // leave no window to tap.
  isReady = true;
  await t.run(900);
  t.tap(WndMgr.getWindowsByClass(WndGuideDialog)?.prefabUINode as SceneNode);
  await t.run(100);
}

test('a lesson leads through its stages; between them nothing else can be touched', async () => {
  const { buy, other, clicks } = openShop();
  t.tap(other);
  await hearLine();
  // This tap is taken by the tip and leads to stage 3. It doesn't reach the button, which is why
  // clicks still holds one 'other' further down.
  t.tap(other);
  await t.run(900);
  t.tap(other);
  expect([clicks, GuideMain.guideState.light?.node]).toEqual([['other'], buy]);

  // A question comes first, and can be answered.
  const answered = vi.fn();
  WndConfirmDialog.open('', '', answered);
  await t.run(500);
  t.tap(WndMgr.getWindowsByClass(WndConfirmDialog)?.need('btn_confirm') as SceneNode);
  expect(answered).toHaveBeenCalled();
  await t.run(400);

  t.tap(buy);
  t.tap(other);
  // 300 ms after the click the pause of 618 ms is still running, so neither tap on 'other' may
  // count. After 400 more, 700 in all, stage 4 has begun and the next tap gets through as the
  // third click.
  await t.run(300);
  t.tap(other);
  expect(clicks).toEqual(['other', 'buy']);
  await t.run(400);
  t.tap(other);
  expect([clicks.length, ended.mock.calls.length]).toEqual([3, 0]);
  isReady = false;
  await t.run(1000);
  expect([GuideMain.isInGuideOrWaitToGuide(), ended.mock.calls.length, GuideMain.isStepDone(Group.Street, 1)]).toEqual([false, 1, true]);
  expect(stored()).toMatchObject({ 0: expect.arrayContaining([Group.Street]) });
});

test('whoever taps again before the answer comes goes on with the answer', async () => {
  const { buy, other } = openShop();
  await hearLine();
  t.tap(other);
  const told = guideNode('buy', buy);
  Button.setDefaultListener(buy, async () => told(!!(await ask('other/SetStorage', { key: 'bread', value: '1' }))));
  await t.run(900);
  // Slowed down just now, so that sign-in and the earlier stages run at full speed. The light is
  // looked at 150, 300 and 500 ms after the first tap: it must stay on while no answer has come,
  // and be gone at the last look although a second question was sent meanwhile.
  server.trouble.delayMs = 300;
  const isLit = (): boolean => GuideMain.guideState.light?.node === buy;
  const seen: boolean[] = [];
  for (let tap = 0; tap < 2; tap++) {
    t.tap(buy);
    await t.run(150);
    seen.push(isLit());
  }
  await t.run(200);
  expect([...seen, isLit()]).toEqual([true, true, false]);
});

test('a light whose layout comes late lets no tap pass beside it', async () => {
  const { other, clicks } = openShop();
  await hearLine();
  // Kept because delayFiles changes how files are read. It is put back before the expectation, so
  // a failure here can't slow down the tests that follow.
  const { read } = assets.source;
  ResCleaner.clean();
  delayFiles(t.platform, 1000);
  t.tap(other);
  // Half of the 1000 ms delay: the light is due but its layout can't have arrived, and the tap
  // must still be held back.
  await t.run(500);
  t.tap(other);
  assets.source.read = read;
  expect(clicks).toEqual([]);
});

test('words step aside for a window that opens by itself', async () => {
  openShop();
  await hearLine();
  const seen = [GuideTip.isAsking];
  const news = WndPlayerLevelIncrease.open(1, [0, 0]);
  await t.run(100);
  seen.push(GuideTip.isAsking);
  news.close();
  await t.run(100);
  expect([...seen, GuideTip.isAsking]).toEqual([true, false, true]);
});

test.each([
  ['never comes', { active: false }],
  ['lies beside the screen', { x: 1000 }],
])('who waits for a node that %s is let go, and the lesson rests', async (_name, trouble) => {
  const error = vi
    .spyOn(console, 'error')
    .mockImplementation(() => {})
    .mockClear();
  const { buy, other, clicks } = openShop();
  Object.assign(buy, trouble);
  await hearLine();
  t.tap(other);
  await t.run(14_000);
  // Spying on a method that is already spied on returns the same mock, so its calls from the
  // previous row have to be cleared. The real method still runs.
  const told = vi.spyOn(SuspendTip, 'add').mockClear();
  t.tap(other);
  expect([clicks, told.mock.calls]).toEqual([[], [['稍等，马上就好']]]);
  await t.run(2000);
  t.tap(other);
  expect([clicks, GuideMain.isInGuideOrWaitToGuide(), error.mock.calls.length]).toEqual([['other'], false, 1]);
  await t.run(61_000);
  expect(GuideMain.isInGuideOrWaitToGuide()).toBe(true);
  // Called while the lesson waits again, to show that neither the light window nor the waiting
  // outlives it.
  GuideMain.destroy();
  expect([WndMgr.isWindowsInStack(WndGuideLight), GuideMain.isInGuideOrWaitToGuide()]).toEqual([false, false]);
});

test.each([
  ['lies below a list', (buy: SceneNode) => cover(buy)],
  ['is refused each time', (buy: SceneNode) => Button.setDefaultListener(buy, () => guideNode('buy', buy)('refused'))],
])('who taps in vain since what is lit %s is let go', async (_name, spoil) => {
  const error = vi
    .spyOn(console, 'error')
    .mockImplementation(() => {})
    .mockClear();
  const { buy, other, clicks } = openShop();
  spoil(buy);
  await hearLine();
  t.tap(other);
  await t.run(900);
  const isHeld: boolean[] = [];
  for (let tap = 0; tap < 14; tap++) {
    t.tap(buy);
    await t.run(900);
    isHeld.push(GuideMain.isInGuideOrWaitToGuide());
  }
  t.tap(other);
  expect([isHeld[9], isHeld[13], error.mock.calls.length, clicks.at(-1)]).toEqual([true, false, 1, 'other']);
});

test('a finger that carries what is lit may do so as often as it takes', async () => {
  const { buy, other } = openShop();
  await hearLine();
  t.tap(other);
  await t.run(900);
  const { x, y } = buy.toWorld(new Vector2());
  // Fourteen times, as many as end the lesson when they are vain taps. A finger that moves 300
  // before it lifts must not be counted as one of those.
  for (let way = 0; way < 14; way++) {
    t.touch('start', x, y);
    t.touch('move', x, y + 300);
    t.touch('end', x, y + 300);
    await t.run(900);
  }
  expect(GuideMain.guideState.light?.node).toBe(buy);
});

test('who looks at another app between two stages goes on with the lesson', async () => {
  const { buy, other, clicks } = openShop();
  await hearLine();
  t.tap(other);
  await t.run(900);
  t.tap(buy);
  await t.run(300);
  t.platform.show(false);
  // The 20 s pass in one step while the game is hidden, in the middle of the 618 ms pause. Stage 4
  // afterwards shows that the pause still ended properly and the lesson was not dropped.
  t.step(20_000);
  t.platform.show(true);
  await t.run(1000);
  expect([clicks, GuideMain.guideState.third]).toEqual([['buy'], 4]);
});

test('a lesson that is over does not go on, though what it waits for comes in the same frame', async () => {
  const { shop } = openShop();
  isReady = true;
  GuideMain.startGuide(Group.Street, 1);
  // Setting the third stage by hand and moving on enters stage 4 at once, without dialog, tip or
  // light.
  GuideMain.guideState.third = 3;
  GuideMain.nextStep();
  await t.run(100);
  const wasWaiting = GuideMain.isInGuideOrWaitToGuide();
  // Both conditions of stage 4 come true before the next frame. Leaving has to win: if the other
  // callback still ran, stage 5 would mark the step as done.
  shop.close();
  isReady = false;
  await t.run(100);
  expect([wasWaiting, GuideMain.isInGuideOrWaitToGuide(), GuideMain.isStepDone(Group.Street, 1)]).toEqual([true, false, false]);
});

test('in a screen that was built anew a node is brought into view again', () => {
  const reveal = vi.fn();
  const found: unknown[] = [];
  for (let i = 0; i < 2; i++) {
    const shop = Shop.open();
    const door = new SceneNode('door');
    shop.addChild(door);
    guideNode('door', door, reveal);
    // Two screens with two questions each give four finds but just two calls of reveal: one for a
    // screen, however often it is asked, and another once the screen is new.
    for (let asked = 0; asked < 2; asked++) ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, 'door', (node) => found.push(node === door));
    shop.close();
  }
  expect([found, reveal.mock.calls.length]).toEqual([[true, true, true, true], 2]);
});

test('a lesson that a release adds to a complete group is still to come', async () => {
  const steps = [...lessonsOf(Group.Player).keys()];
  const groups = [Group.Player, Group.Mansion, Group.Hero];
  // Each entry pairs the complete flag with the steps done, in the order of groups. Mansion and
  // Hero are stored alike, yet Hero alone loses its flag, so the stored flag isn't simply
  // believed.
  const states = [
    [true, steps],
    [true, [1]],
    [true, [1]],
  ];
  server.roles.all[0].storage[keyOf()] = JSON.stringify({ 0: groups, 1: states });
  GuideMain.init();
  await t.run(300);
  expect(groups.map((group) => GuideMain.guideState.getSubState(group)?.complete)).toEqual([true, true, false]);
});

test('what was done on either device stays done, and both learn of it', async () => {
  // The two copies disagree: step 1 and unfinished here, step 2 and complete on the server.
  // Neither may overwrite the other; the result is the union, [true, [1, 2]], written back to both
  // places.
  Loader.setLocalStorage(keyOf(), '{"0":[2],"1":[[false,[1]]]}');
  server.roles.all[0].storage[keyOf()] = '{"0":[2],"1":[[true,[2]]]}';
  GuideMain.init();
  await t.run(1500);
  const both = { 0: expect.arrayContaining([Group.Mansion]), 1: expect.arrayContaining([[true, [1, 2]]]) };
  expect([JSON.parse(Loader.getLocalStorage(keyOf()) ?? ''), stored()]).toEqual([both, both]);
});
