/*
 * Runs windows of the game headlessly and checks what they do in time: layouts that arrive or are
 * missing, toasts, the wait for the server, windows that take turns, questions, and taps that come
 * too soon. One headless game is started for the first test and shared by the rest, so windows,
 * toasts and the log are emptied before each of them. The sample windows and many callbacks push
 * words into that log, and a test reads it to compare order as well as occurrence. Between two
 * steps t.run lets time pass, so its numbers belong to what is tested: a tap after 300 and one
 * after 500 may have different results.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { Button } from '../../../src/api/nodes/button/Button';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndNetLoading } from '../../../src/api/nodes/wnd/WndNetLoading';
import { Handler } from '../../../src/api/utils/Handler';
import { E_AsyncEvent, E_ConfirmWndType, E_MutualExclusionWnd, E_SyncEvent } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { closable } from '../../../src/wnds/kit/closable';
import { WndGuideLight } from '../../../src/wnds/new_guide/WndGuideLight';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import { openWindow } from '../../support/screens';

const log: string[] = [];
/**
 * splice(0) empties the array while returning what was in it, so a reading shows just what has
 * happened since the one before. The array itself stays the same object, which the windows and
 * callbacks go on pushing into.
 */
const logged = (): string[] => log.splice(0);

/**
 * Its overrides write a word to the log, so one array shows which of them the base class has
 * called and in what order. The hook also notes fullScreen and wndAutoMask as they are at that
 * moment, because both can change while the window loads.
 */
class WndSample extends PrefabUIWnd {
  override init(path = 'ui/com/confirm'): void {
    this.loadUIPrefab(path, () => log.push('callback'));
  }
  override initPrefabUI(): void {
    log.push(`hook ${this.fullScreen} ${this.wndAutoMask}`);
  }
  override loadPrefabFail(): void {
    log.push('fail');
  }
  override close(noUpdate = false): void {
    log.push('close');
    super.close(noUpdate);
  }
}
class WndFull extends WndSample {
  override fullScreen = true;
}

let t: Awaited<ReturnType<typeof startHeadless>>;

beforeEach(async () => {
  // The game is started by the first test alone, since ??= keeps the one that is there. logged()
  // has to come last: it throws away whatever stepping and clearing have written, which would
  // otherwise stand at the head of the next test's log.
  t ??= await startHeadless({ scene: 'game' });
  t.step();
  WndMgr.clear();
  SuspendTip.clearAll();
  logged();
});

test('a window shows itself when its layout is there, and only then closes the one before it', async () => {
  const owner = {};
  // The listener has an owner of its own so that offCaller can remove it at the end. Left in
  // place, it would go on writing into the log that all tests share.
  IAsync.on(E_AsyncEvent.PrefabUIOpenComplete, owner, (_wnd, ok) => void log.push(`event ${ok}`));
  const wnd = WndSample.open();
  expect([wnd.prefabUINodeLoaded, wnd.wndAutoMask]).toEqual([false, false]);
  wnd.openSuccessCloseCb = { close: () => log.push('opener closed') };
  await t.run(50);
  // The window is filled first, then announced, then the one before it is closed, and its own load
  // callback comes last. Closing the opener earlier would leave a gap with neither window to be
  // seen. wndAutoMask was false right after opening and is true by the time the hook runs.
  expect(logged()).toEqual(['hook false true', 'event true', 'opener closed', 'callback']);
  const layout = wnd.prefabUINode as SceneNode;
  layout.on('active-in-hierarchy-changed', () => log.push('popped in'));
  // The layout grows into place: after 50 its scale is not yet 1, and 300 later it is. The
  // listener was added after loading, so it catches just the one change that belongs to this
  // growth.
  expect(layout.scale).not.toBe(1);
  await t.run(300);
  expect([layout.scale, logged()]).toEqual([1, ['popped in']]);

  // Until its layout is there the window reports fullScreen as false, although WndFull sets it to
  // true. Closed in that time it logs nothing but 'close': neither the hook nor the callback runs
  // for a window that has gone.
  const gone = WndFull.open();
  expect([gone.fullScreen, gone.width]).toEqual([false, 750]);
  gone.close();
  await t.run(50);
  expect(logged()).toEqual(['close']);
  const full = WndFull.open();
  await t.run(50);
  // With its layout a full-screen window has the flag back, gets no automatic mask, and stands at
  // scale 1 after 50, where the sample above was still growing.
  expect([full.fullScreen, full.wndAutoMask, full.prefabUINode?.scale]).toEqual([true, false, 1]);
  IAsync.offCaller(owner);
});

test('a layout that is missing closes the window and says so; a missing node does not stop the screen', async () => {
  // Both halves of the test expect a message on console.error, so it is silenced and recorded at
  // once.
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  const wnd = WndSample.open('ui/no/such');
  await t.run(50);
  expect(logged()).toEqual(['close', 'fail']);
  expect([wnd.destroyed, SuspendTip.allTips.map((tip) => tip.html)]).toEqual([true, ['载入窗体资源prefabs/ui/no/such失败！']]);
  expect(errors).toHaveBeenCalledWith('can not load ui prefab:prefabs/ui/no/such');
  const other = WndSample.open();
  await t.run(50);
  // need hands back something that can be written to even for an unknown name, so the assignment
  // goes through. The miss shows up as a message that names the layout and the node.
  other.need('no_such_node').x = 1;
  expect(errors).toHaveBeenLastCalledWith('prefabs/ui/com/confirm: no "no_such_node"');
  errors.mockRestore();
});

// The rows differ in what a request is answered with. With 404 the toast ends in the advice to
// reload the page; with 200 the advice is empty and the sentence stands alone.
test.each([
  ['the clean-up of its release', 404, '请刷新页面'],
  ['a line that broke', 200, ''],
])('a page whose layout is missing after %s', async (_why, status, advice) => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  Object.assign(t.platform.page, { fileList: 'files/index-0a1b2c3d.json' });
  t.platform.onRequest = () => ({ status, body: '' });
  WndSample.open('ui/no/such');
  await t.run(50);
  expect(SuspendTip.allTips.map((tip) => tip.html)).toEqual([`载入窗体资源prefabs/ui/no/such失败！${advice}`]);
  // Page and request handler belong to the shared platform, so both are put back; otherwise the
  // tests that follow would get these answers too.
  Object.assign(t.platform.page, { fileList: undefined });
  t.platform.onRequest = null;
  errors.mockRestore();
});

test('toasts: the same text again lasts longer, different ones stack', async () => {
  const done = (name: string): Handler => Handler.create(log, () => log.push(name));
  // An empty text makes no toast, and its handler is not called either: 'nothing' is missing from
  // the log at the end.
  SuspendTip.add('', 700, done('nothing'));
  // The same text is added at 0, 300 and 600, and there is one toast, not three. It is still there
  // at 1500 and gone at 1700, and of the three handlers just the one given last is called.
  for (const name of ['first', 'second', 'last']) {
    SuspendTip.add('背包已满', 700, done(name));
    await t.run(300);
  }
  expect(SuspendTip.allTips).toHaveLength(1);
  await t.run(600);
  expect(SuspendTip.allTips).toHaveLength(1);
  await t.run(200);
  expect([SuspendTip.allTips.length, logged()]).toEqual([0, ['last']]);

  SuspendTip.add('older', 5000);
  SuspendTip.add('newer', 5000);
  await t.run(1500);
  // The newer toast stands at 128 and has pushed the older one up to 198, which is 128 + 64 + 6.
  expect(SuspendTip.allTips.map((tip) => Math.round(tip.y))).toEqual([128 + 64 + 6, 128]);
});

test('waiting for the server can be seen only when it takes long', async () => {
  // Each tap of a hasty row is answered soon.
  WndNetLoading.addShow('a');
  WndNetLoading.addShow('a');
  await t.run(1000);
  WndNetLoading.addShow('b');
  // One removal makes up for both adds of 'a'. If they were counted, the window would still be in
  // the stack after 'b' is removed at the end.
  WndNetLoading.removeShow('a');
  await t.run(1600);
  const wnd = WndMgr.getWindowsByClass(WndNetLoading);
  // The window is in the stack from early on but hidden, and it lets touches through. 1600 after
  // 'b' was added this still holds; 50 later it can be seen and swallows them.
  expect([wnd?.children[0]?.active, wnd?.wndSwallowTouchEvent]).toEqual([false, false]);
  await t.run(50);
  expect([wnd?.children[0]?.active, wnd?.wndSwallowTouchEvent]).toEqual([true, true]);
  WndNetLoading.removeShow('never added');
  WndNetLoading.removeShow('b');
  expect(WndMgr.isWindowsInStack(WndNetLoading)).toBe(false);
});

test('windows that open by themselves take turns', async () => {
  const { OfflineReward, PlayerLevelUp } = E_MutualExclusionWnd;
  const waiting = new Set([OfflineReward, PlayerLevelUp]);
  let isLate = true;
  const offered: number[] = [];
  ISync.on(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndMgr.gameRunNode, (kind) => {
    offered.push(kind);
    if (!waiting.has(kind)) return;
    if (kind === PlayerLevelUp && isLate) {
      // Raising the pause count without opening a window keeps this kind's turn: it is offered
      // again and again, three times in a row at the end of the 1800, until isLate is false and
      // its window opens.
      WndUtils.checkMutualExclusionWndPauseCount++;
      return;
    }
    waiting.delete(kind);
    // A window entered in existWndList holds the others back. That is why 1000 pass with
    // OfflineReward as the single offer, and PlayerLevelUp is asked for after that window has been
    // closed.
    WndUtils.existWndList.push(WndSample.open());
  });
  WndUtils.init();
  await t.run(1000);
  expect([offered, waiting.size]).toEqual([[OfflineReward], 1]);
  WndMgr.close(WndSample);
  await t.run(1800);
  expect(offered.slice(-3)).toEqual([PlayerLevelUp, PlayerLevelUp, PlayerLevelUp]);
  isLate = false;
  await t.run(200);
  expect([waiting.size, WndUtils.isHaveWndOrNodeInStack()]).toEqual([0, true]);
});

test('a question closes before it answers; several lie above each other, the same one is asked once', async () => {
  // Notes the answer together with whether a question is still in the stack at that moment. '1
  // false' means yes, with the dialog already gone when the callback ran, so a callback may open a
  // new question at once.
  const answer = (value: number): void => void log.push(`${value} ${WndMgr.isWindowsInStack(WndConfirmDialog)}`);
  const cases: [kind: E_ConfirmWndType, button: string, answers: string[]][] = [
    [E_ConfirmWndType.ConfirmCancel, 'btn_confirm', ['1 false']],
    [E_ConfirmWndType.ConfirmCancel, 'btn_cancel', ['0 false']],
    [E_ConfirmWndType.Notify, 'btn_ok', ['0 false']],
  ];
  for (const [kind, button, answers] of cases) {
    const wnd = WndConfirmDialog.open('提示', '好吗？', answer, kind);
    // The second of two quick taps was not meant for it.
    await t.run(300);
    t.tap(wnd.need(button));
    // 300 after opening a tap on the button is still refused; at 500 the same tap counts.
    expect(logged()).toEqual([]);
    await t.run(200);
    t.tap(wnd.need(button));
    expect(logged()).toEqual(answers);
  }
  // The same title, text and callback give back the dialog that is open, while another text makes
  // a second one above it. Its answer reads '0 true' because the first is still beneath.
  const first = WndConfirmDialog.open('提示', '好吗？', answer);
  expect(WndConfirmDialog.open('提示', '好吗？', answer)).toBe(first);
  const other = WndConfirmDialog.open('提示', '真的？', answer);
  await t.run(500);
  t.tap(other.need('btn_cancel'));
  expect(logged()).toEqual(['0 true']);
  // The one beneath has come into view only now.
  const cancel = openWindow(WndConfirmDialog).need('btn_cancel');
  await t.run(300);
  t.tap(cancel);
  // The wait begins anew when a dialog is uncovered, however long it has been open: the tap 300
  // after that is refused and the one at 500 is taken.
  expect(logged()).toEqual([]);
  await t.run(200);
  t.tap(cancel);
  expect(logged()).toEqual(['0 false']);
});

test('a cross closes one window, however hasty the tap; the hand that points at it goes out without holding it back', async () => {
  class WndBelow extends PrefabUIWnd {
    override init(): void {
      this.loadUIPrefab('ui/arena/arena_vs');
    }
    override initPrefabUI(): void {
      closable(this);
    }
  }
  // Both windows use one layout, so their crosses lie at the same place and a second tap lands on
  // the one beneath.
  class WndAbove extends WndBelow {}
  const below = WndBelow.open();
  const above = WndAbove.open();
  await t.run(500);
  t.tap(above.need('btn_close'));
  await t.run(180);
  t.tap(below.need('btn_close'));
  expect([above.isValid, below.isValid]).toEqual([false, true]);
  await t.run(300);
  const light = WndGuideLight.open();
  await t.run(100);
  light.close();
  // No time passes between the closing of the light and this tap, and yet it counts. Uncovered by
  // WndAbove, the same cross refused a tap 180 after the first.
  t.tap(below.need('btn_close'));
  expect(below.isValid).toBe(false);
});

test('a window that fails to fill itself can be closed', async () => {
  class WndBroken extends PrefabUIWnd {
    override init(): void {
      this.loadUIPrefab('ui/arena/arena_vs');
    }
    override initPrefabUI(): void {
      // The cross is set up before anything that can throw. In the other order the error would
      // leave a window in the stack that cannot be closed.
      closable(this);
      throw new Error('broken');
    }
  }
  const wnd = WndBroken.open();
  // The error is not swallowed: it comes out of the step in which the layout is delivered.
  expect(() => t.step()).toThrow('broken');
  await t.run(500);
  t.tap(wnd.need('btn_close'));
  expect(WndMgr.isWindowsInStack(WndBroken)).toBe(false);
});

test('"not today" lasts until midnight', async () => {
  const ask = async (): Promise<WndConfirmDialog> => {
    WndMgr.clear();
    const wnd = WndConfirmDialog.open('提示', '使用碎片？', null, E_ConfirmWndType.UsingBelongPiece);
    await t.run(400);
    return wnd;
  };
  // One second before 1704124800000, which is 16:00 UTC and so midnight at UTC+8. Ticking the box
  // stores that moment at once, before the question is answered.
  t.clock.now = 1704124799000;
  let wnd = await ask();
  expect(wnd.need('check').active).toBe(false);
  t.tap(wnd.need('check_box'));
  expect(Loader.getLocalStorage(GameDescUtils.getLocalStorageKey('using_belong_piece_tip_'))).toBe('1704124800000');
  wnd = await ask();
  expect(wnd.need('check').active).toBe(true);
  // The stored moment is itself outside the span: when the clock reads exactly that value, the box
  // is empty again.
  t.clock.now = 1704124800000;
  wnd = await ask();
  expect(wnd.need('check').active).toBe(false);
  // A no to the question is no wish for a yes without it.
  await t.run(100);
  // Ticked and then cancelled, the wish is dropped, so the next question opens with an empty box.
  for (const name of ['check_box', 'btn_cancel']) t.tap(wnd.need(name));
  expect((await ask()).need('check').active).toBe(false);
});

test('whoever misses a button taps it again at once; whoever taps away what lies over it taps it only a moment later', async () => {
  const answer = vi.fn();
  const wnd = WndConfirmDialog.open('', '', answer);
  await t.run(500);
  const button = wnd.need('btn_confirm');
  const cover = WndMgr.makeBlocker('cover');
  Button.addDefaultListener(cover, () => cover.destroy());
  WndMgr.topLayer.addChild(cover);
  // This tap lands on the cover and takes it away. The button beneath is then uncovered, and a tap
  // at the same place 200 later does not count as an answer.
  t.tap(button);
  await t.run(200);
  t.tap(button);
  expect([cover.isValid, answer.mock.calls.length]).toEqual([false, 0]);

  await t.run(300);
  const { x, y } = button.toWorld({ x: 0, y: 0 });
  // 60 away from the middle of the button the touch misses it. A miss starts no wait, so the tap
  // 200 later is answered.
  for (const phase of ['start', 'end'] as const) t.touch(phase, x, y + 60);
  await t.run(200);
  t.tap(button);
  expect(answer).toHaveBeenCalledOnce();
});

test('whoever goes on tapping a button and what it opens gets that once, until his finger rests', async () => {
  const wnd = WndSample.open();
  await t.run(500);
  const button = wnd.need('btn_confirm');
  // Each purchase puts up a cover that the next tap removes, so a finger that goes on tapping
  // would meet button and cover in turn. Of the five taps, 200 apart, one buys.
  const buy = vi.fn(() => {
    const cover = WndMgr.makeBlocker('cover');
    Button.addDefaultListener(cover, () => cover.destroy());
    WndMgr.topLayer.addChild(cover);
  });
  Button.addDefaultListener(button, buy);
  for (let i = 0; i < 5; i++) {
    t.tap(button);
    await t.run(200);
  }
  expect(buy).toHaveBeenCalledOnce();
  await t.run(300);
  // The last tap of the loop lies 200 + 300 = 500 back, which is rest enough.
  t.tap(button);
  expect(buy).toHaveBeenCalledTimes(2);

  // The next button of a bar is another place.
  await t.run(500);
  const { x, y } = button.toWorld({ x: 0, y: 0 });
  // The cover of the second purchase is still up, and this touch removes it from 80 aside. Because
  // it was at another place, the button can be tapped 200 later, where a tap right above it would
  // have held it back.
  for (const phase of ['start', 'end'] as const) t.touch(phase, x + 80, y);
  await t.run(200);
  t.tap(button);
  expect(buy).toHaveBeenCalledTimes(3);
});
