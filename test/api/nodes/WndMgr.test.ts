/*
 * Checks the window manager and the node helpers around it: stacking, focus, the mask, touches,
 * node lifetime and fitting to the screen. Windows that write their opening, focus and end into
 * one shared log make the order of events visible. The scene is started once, and before each test
 * the manager is cleared and the log emptied, so a test begins without windows. Screen size, notch
 * and server time are shared as well, so tests that change them set them back.
 */
import { beforeEach, expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { Button } from '../../../src/api/nodes/button/Button';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { clearOfNotch, lowerBelowNotch } from '../../../src/api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../src/api/nodes/wnd/E_WndPriority';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CallLater } from '../../../src/api/timer/CallLater';
import { ITimer } from '../../../src/api/timer/ITimer';
import { Timer } from '../../../src/api/timer/Timer';
import { assign } from '../../../src/api/utils/assign';
import { Align, app, display, type Point, platform, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_AsyncEvent, E_SyncEvent } from '../../../src/shared/enums';

const log: string[] = [];
/**
 * Reading also empties the log, so the next check sees just what has happened since.
 */
const logged = (): string[] => log.splice(0);

class Logging extends Wnd {
  label = '';
  override init(label: string): void {
    this.label = label;
    this.width = 400;
    this.height = 300;
    log.push(`init ${label}`);
  }
  override takeFocus(): void {
    log.push(`focus ${this.label}`);
  }
  override destroy(): boolean {
    // Written before the actual destruction, so the end of a window is logged ahead of the focus
    // that passes to another one.
    log.push(`end ${this.label}`);
    return super.destroy();
  }
}
class A extends Logging {}
class B extends Logging {}
class C extends Logging {}
class Hub extends Logging {
  override fullScreen = true;
}
class Tip extends Logging {}
/**
 * Ignores a request to close, so the manager has to remove it by other means when it clears.
 */
class Stubborn extends Logging {
  override close(): void {}
}
class Loading extends Logging {
  override wndResetOtherWndFocus = false;
  override wndSwallowTouchEvent = false;
}
// The priority decides the stack. These two leave the ordinary one, so they are neither closed nor
// covered when windows there change places.
WndMgr.register(Tip, E_WndPriority.ImportantTip);
WndMgr.register(Loading, E_WndPriority.LOADING);

let t: Awaited<ReturnType<typeof startHeadless>>;

beforeEach(async () => {
  // The engine starts with the first test and is kept; the manager is set up only if it has no
  // stage yet.
  t ??= await startHeadless({ scene: 'hello' });
  if (!WndMgr.stage && app.scene) {
    NodeUtils.init();
    WndMgr.init(app.scene.canvas);
  }
  WndMgr.clear();
  // Clearing closes windows of the previous test, which write into the log; those lines are thrown
  // away here.
  logged();
});

/**
 * The mask is recognised by its anchor at 0. Another direct child of the base layer with that
 * anchor could be taken for it.
 */
const mask = (): MyNode | undefined => WndMgr.baseLayer.children.find((one) => one.anchorX === 0) as MyNode | undefined;

test('a window that is open comes back to the top as it is; what lay above it in its stack is closed', () => {
  const a = A.open('a');
  B.open('b');
  C.open('c');
  const tip = Tip.open('tip');
  expect(logged()).toEqual(['init a', 'focus a', 'init b', 'focus b', 'init c', 'focus c', 'init tip', 'focus tip']);
  expect(A.open('again')).toBe(a);
  // The windows above go from the top down. Nobody gains the focus yet, since the tip in the
  // higher stack still has it; init does not run again, so the label stays a.
  expect(logged()).toEqual(['end c', 'end b']);
  expect([tip.destroyed, a.label]).toEqual([false, 'a']);
  tip.close();
  expect(logged()).toEqual(['end tip', 'focus a']);
});

test('the focus passes over windows that leave it alone', () => {
  const a = A.open('a');
  const loading = Loading.open('loading');
  const b = B.open('b');
  logged();
  b.close();
  // Loading lies on top once b is gone, but it does not take part in the focus, so the focus goes
  // to a. For the same reason, closing Loading causes no further focus line.
  expect(logged()).toEqual(['end b', 'focus a']);
  loading.close();
  expect(logged()).toEqual(['end loading']);
  expect(WndMgr.isInTop(a)).toBe(true);
});

test('full-screen windows hide what lies beneath; the mask lies under the top dialog only', () => {
  const lone = A.open('dialog');
  // A dialog that is alone gets no mask.
  expect(mask()?.visible).toBe(false);
  const hub = Hub.open('hub');
  expect([lone.activeInHierarchy, hub.activeInHierarchy, mask()?.visible]).toEqual([false, true, false]);
  const lower = B.open('lower');
  const upper = C.open('upper');
  // The mask takes the index two below its dialog, which leaves it above the lower dialog. When
  // the upper one closes, it moves down by the same rule.
  expect([lower.visible, mask()?.visible, mask()?.zIndex]).toEqual([true, true, upper.zIndex - 2]);
  expect(lower.zIndex).toBeLessThan(upper.zIndex - 2);
  upper.close();
  expect(mask()?.zIndex).toBe(lower.zIndex - 2);
});

test('free nodes find their place above ten and more windows of a stack and below the next', () => {
  class Many extends Logging {
    /**
     * Allows several windows of one class; otherwise each further call would bring back the first
     * one.
     */
    override isSingle(): boolean {
      return false;
    }
  }
  const many = Array.from({ length: 12 }, (_, i) => Many.open(`${i}`));
  const toast = WndMgr.getZOrderIndex(E_WndPriority.Normal, 10);
  expect(toast).toBeGreaterThan(many[11].zIndex);
  // The mask of the tip lies at its index minus 2, so the free node has to stay below that as
  // well.
  expect(toast).toBeLessThan(Tip.open('tip').zIndex - 2);
});

test('clearing ends, whatever windows do when they are closed', () => {
  const keep = Tip.open('tip');
  A.open('a');
  Stubborn.open('stubborn');
  const opener = {};
  ISync.on(E_SyncEvent.WndCloseComplete, opener, () => {
    // The limit on the log keeps this listener from opening windows for ever. Until then, each
    // window that closes can bring a new one, and clear must still come to an end.
    if (log.length < 20) B.open('more');
  });
  // The classes in the list are spared, so the tip survives.
  WndMgr.clear(null, false, [Tip]);
  ISync.offCaller(opener);
  expect([WndMgr.isWindowsInStack(A), WndMgr.isWindowsInStack(Stubborn), WndMgr.isWindowsInStack(B)]).toEqual([false, false, false]);
  expect(keep.destroyed).toBe(false);
});

test('touches that a window does not take end under it and are told to all, with their place', () => {
  const below = A.open('a');
  let clicks = 0;
  Button.addDefaultListener(below, () => clicks++);
  const dialog = B.open('b');
  const button = new MyNode();
  button.width = button.height = 50;
  dialog.addChildAtOrder(button, 1);
  Button.addDefaultListener(button, () => clicks++);
  // Gives the new nodes a frame to take their places before they are touched.
  t.step();
  const places: string[] = [];
  IAsync.on(E_AsyncEvent.MouseDown, dialog, ({ x, y }: Point) => void places.push(`${x},${y}`));
  t.tap(button);
  // The button takes the touch, so it is not announced to everybody.
  expect([clicks, places]).toEqual([1, []]);
  // 100 to the right of the middle is inside the dialog, whose half width is 200, but beside the
  // button, whose half width is 25. The window below must not get a click out of it.
  t.touch('start', 375 + 100, 667);
  t.touch('end', 375 + 100, 667);
  expect([clicks, places]).toEqual([1, ['475,667']]);
});

test('a touch outside the top dialog closes that one only; a hint to tap counts as outside', () => {
  const [lower, upper] = [B.open('lower'), C.open('upper')];
  Loading.open('lets touches through');
  for (const wnd of [lower, upper]) NodeUtils.touchNodesOutside([wnd], wnd);
  const hint = assign(new MyNode(), { name: 'close_tip' });
  hint.add(TextLabel, { text: '点击空白处关闭' });
  assign(hint, { width: 100, height: 20 });
  upper.addChildAtOrder(hint, 1);
  const bubble = new MyNode();
  lower.addChildAtOrder(bubble, 1);
  NodeUtils.touchNodesOutside([bubble], bubble, () => {});
  // Moves both the device clock and the frame time before it reports a touch, because closing
  // depends on the time since the previous one.
  const tap = (x: number, y: number, afterMs = 500): boolean[] => {
    t.clock.advance(afterMs);
    ITimer.markFrameUpdate(afterMs);
    IAsync.dispatch(E_AsyncEvent.MouseDown, { x, y });
    return [lower.destroyed, upper.destroyed];
  };
  t.step();
  // The point lies 33 from the middle of a dialog that is 300 high, so it is inside, and beyond
  // the hint, which is 20 high.
  expect(tap(375, 700)).toEqual([false, false]);
  // However soon after one that has met nothing but a bubble's rule.
  expect(tap(375, 667, 100)).toEqual([false, true]);
  // No time has passed since the touch that closed the upper dialog, so this one must not close
  // the next.
  IAsync.dispatch(E_AsyncEvent.MouseDown, { x: 10, y: 10 });
  expect(lower.destroyed).toBe(false);
  // The login corrects a device whose clock is fast.
  ITimer.setServerTime(platform.now() - 3_600_000);
  // Server time has just jumped back an hour. If the pause between touches were measured by it,
  // the dialog would refuse to close for that long.
  expect(tap(10, 10)).toEqual([true, true]);
  ITimer.setServerTime(platform.now());
});

test('nodes are found level by level, and end with all that they own', () => {
  const root = new MyNode();
  const add = (parent: MyNode, name: string): MyNode => {
    const node = assign(new MyNode(), { name });
    parent.addChildAtOrder(node, 0);
    return node;
  };
  const first = add(root, 'a');
  // This a lies one level deeper than the first, and the two nodes named b lie on the same level,
  // in different branches.
  const deep = add(add(root, 'x'), 'a');
  add(deep, 'b');
  const near = add(add(first, 'c'), 'b');
  expect(NodeUtils.getChildByName(root, 'a')).toBe(first);
  // On equal depth the earlier branch wins, so the b under c is found. A name with a slash is not
  // taken as a path.
  expect(NodeUtils.getChildByName(root, 'b')?.parent).toBe(near.parent);
  expect(NodeUtils.getChildByName(root, 'x/c')).toBe(null);
  const ended: string[] = [];
  ISync.on(E_SyncEvent.NodeDestroy, ended, (node) => void ended.push(node.name));
  let runs = 0;
  ITimer.callLater(near, () => runs++);
  ITimer.frameLoop(1, near, () => runs++);
  root.destroy();
  ISync.offCaller(ended);
  Timer.sysTimer.update(ITimer.getClientTime() + 100);
  CallLater.sysCallLater.update();
  // Children end before their parents, and the root and its six descendants make 7. Both callbacks
  // belonged to a destroyed node, so they do not run although their time has come.
  expect([ended.slice(0, 3), ended.length, runs]).toEqual([['b', 'c', 'a'], 7, 0]);
});

test('the design grows to the shape of the screen', () => {
  // One side keeps the design's size and the other grows: 750 * 2400 / 1080 = 1666.7 becomes 1666,
  // and 1334 * 768 / 1024 = 1000.5 becomes 1000. A wide screen uses the design on its side.
  const cases: [screen: [number, number], fitted: [number, number]][] = [
    [
      [1080, 2400],
      [750, 1666],
    ],
    [
      [768, 1024],
      [1000, 1334],
    ],
    [
      [1334, 750],
      [1334, 750],
    ],
    [
      [750, 1334],
      [750, 1334],
    ],
  ];
  for (const [screen, fitted] of cases) {
    // A window that is rolled up shows nothing; the game stays as it was.
    for (const size of [screen, [screen[0], 0], [0, 0]]) {
      display.resize(size[0], size[1]);
      expect([WndMgr.sw, WndMgr.sh, display.width, display.height]).toEqual([...fitted, ...fitted]);
    }
  }
});

test('what fills the screen follows its size; its upper controls stay clear of a notch, its ground does not move', () => {
  const wnd = new MyNode();
  WndMgr.baseLayer.addChild(wnd);
  WndMgr.fillScreen(wnd);
  const layout = assign(new MyNode(), { width: 750, height: 1334 });
  layout.add(Align, { left: 0, right: 0, top: 0, bottom: 0 });
  wnd.addChild(layout);
  // A top of 0 marks the ground, which is higher than the screen; the other two stand for controls
  // near the upper edge.
  const [ground, button, lower] = [0, 10, 60].map((top) => {
    const node = assign(new MyNode(), { width: 100, height: top ? 40 : 1400 });
    node.add(Align, { top });
    layout.addChild(node);
    return node;
  });
  t.platform.inset = 90;
  clearOfNotch(layout);
  const above = (): number[] => {
    t.step();
    // The distance from the layout's upper edge to the node's upper edge, with positions counted
    // from the middle and y pointing up.
    return [ground, button, lower].map((node) => layout.height / 2 - node.y - node.height / 2);
  };
  // The button moves from 10 to 90, and the lower one by the same 80 from 60 to 140, so their
  // distance remains.
  expect([layout.height, ...above()]).toEqual([1334, 0, 90, 140]);
  display.resize(750, 1600);
  expect([above(), layout.height]).toEqual([[0, 90, 140], 1600]);
  t.platform.inset = 0;
  display.resize(750, 1334);
  // Without an inset the controls return to their first places: the shift is worked out anew on
  // each resize and does not add up.
  expect([above(), layout.height]).toEqual([[0, 10, 60], 1334]);
  wnd.destroy();
});

test.each([
  { title: 'there is room', height: 1200, lower: 43 },
  { title: 'the panel ends at the lower edge', height: 1300, lower: 17 },
  { title: 'nothing is covered', height: 900, lower: 0 },
])('a window in the middle goes below a notch: $title', ({ height, lower }) => {
  const [layout, panel, cross] = [1334, height, 40].map((size) => assign(new MyNode(), { width: 100, height: size }));
  layout.addChild(panel);
  panel.addChild(cross);
  // The middle of the cross lies on the panel's upper edge, so it reaches 20 beyond it.
  cross.y = height / 2;
  t.platform.inset = 90;
  lowerBelowNotch(layout);
  // At height 1200 the cross ends at 600 + 20 = 620, while the free area ends at 667 - 90 = 577,
  // hence 43. At 1300 it would need 93, but only 667 - 650 = 17 are left below. Subtracting from 0
  // avoids -0, which toBe tells apart from 0.
  expect(layout.y).toBe(0 - lower);
  t.platform.inset = 0;
});
