/*
 * Sends quick series of touches to real windows and checks which of them take effect. The tests
 * share one signed-in player and one running game, and the windows are cleared after each test.
 * Buttons are found by their world position, and time passes through the running scene, so the
 * pauses between taps are what is being tested: changing a number may move a tap to the other side
 * of a limit. Counters and mocks then tell how many taps were accepted.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Button } from '../../../src/api/nodes/button/Button';
import { blockFirstTaps, lessonTaps } from '../../../src/api/nodes/utils/blockTaps';
import { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { GameReward } from '../../../src/data/struct';
import { input } from '../../../src/engine/input/Input';
import { E_CardPoolType, E_ResId } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { WndDrawCardMain } from '../../../src/wnds/draw_card/WndDrawCardMain';
import { closable } from '../../../src/wnds/kit/closable';
import { deliberate, notTwice, singly } from '../../../src/wnds/kit/unhurried';
import { WndMixTask } from '../../../src/wnds/task/WndMixTask';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { cellsOf, part } from '../../support/screens';
import { signedIn } from '../../support/signedIn';

const { t, player, change } = await signedIn();

afterEach(async () => {
  WndMgr.clear();
  // Lets the last taps of a test grow old, so that the first tap of the next one is not judged as
  // their continuation.
  await t.run(800);
});

interface Place {
  x: number;
  y: number;
}

/** A finger rests on the glass for a while. What comes back is how long the whole took, until the next tap. */
async function tap({ x, y }: Place, next: number, ms = 80): Promise<void> {
  t.touch('start', x, y);
  await t.run(ms);
  t.touch('end', x, y);
  // `next` counts from the start of the touch and includes its rest, so `tap(place, 300)` is 80 ms
  // down and 220 ms up. It must not be less than `ms`.
  await t.run(next - ms);
}

class WndSample extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/arena/arena_vs');
  }
  override initPrefabUI(): void {
    closable(this);
  }
}

/** A button in the middle of a window that was seen. */
async function openButton(click: () => unknown, wnd: PrefabUIWnd = WndSample.open()): Promise<Place> {
  await t.run(500);
  const button = WndMgr.makeBlocker('button');
  button.width = button.height = 50;
  wnd.addChild(button, 999);
  Button.addDefaultListener(button, click);
  return button.toWorld({ x: 0, y: 0 });
}

test('six rewards, each tapped away and the next one taken at once, lose no tap; a hasty pair takes one', async () => {
  await change(({ taskMgr }) => {
    // High enough to make the daily tasks ready for their rewards.
    for (const task of taskMgr.getDailyTaskValues()) task.value = 1e6;
  });
  const taken = (): number => player.taskMgr.getDailyTaskValues().filter(({ recvTime }) => recvTime > 0).length;
  const wnd = WndMixTask.open();
  await t.run(600);
  const first = part(cellsOf(wnd.need('daily'))[0], 'btn_receive').toWorld({ x: 0, y: 0 });
  for (let i = 1; i <= 6; i++) {
    // The first tap takes a reward, which opens a window over the list. The second one closes that
    // window, and 300 ms later the same place must accept a tap again.
    await tap(first, 520);
    await tap(first, 300);
    expect(taken()).toBe(i);
  }
  // The seventh reward is taken and tapped away, but the third tap follows after only 180 ms. It
  // must neither take an eighth reward nor open its window.
  await tap(first, 520);
  await tap(first, 180);
  await tap(first, 400);
  expect([taken(), WndMgr.isWindowsInStack(WndGetReward)]).toEqual([7, false]);
});

test('a trembling pair on the box for skipping draws nothing', async () => {
  await change((one) => one.putRes(E_ResId.DrawCoupon, 10));
  const drawn = (): number => player.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal)?.totalDrawCount ?? 0;
  const before = drawn();
  const wnd = WndDrawCardMain.open(E_CardPoolType.Normal);
  await t.run(600);
  const box = wnd.need('skip_bg');
  // The upper edge of the box. A tap 4 below it ticks the box, and one 14 above it lands on what
  // draws the cards.
  const { x, y } = box.toWorld({ x: 0, y: box.height / 2 });
  await tap({ x, y: y - 4 }, 180);
  await tap({ x, y: y + 14 }, 500);
  expect([drawn() - before, seenMarks.skipDraw.text]).toEqual([0, '1']);
  // The same place draws ten cards once the finger has paused, so it was the haste that held the
  // earlier tap back, not the place.
  await tap({ x, y: y + 14 }, 500);
  expect(drawn() - before).toBe(10);
});

test('taps from before a long frame are not meant for what it shows; at 8 frames a second others soon are', async () => {
  const answer = vi.fn();
  const wnd = WndSample.open();
  const place = await openButton(answer, wnd);
  blockFirstTaps(wnd);
  // One frame of 500 ms. The tap right after it may have been aimed at what was on the screen
  // before.
  t.step(500);
  await tap(place, 80);
  expect(answer).not.toHaveBeenCalled();
  // Three slow frames, 375 ms together, are enough for the window to accept taps.
  for (let i = 0; i < 3; i++) t.step(125);
  await tap(place, 600);
  expect(answer).toHaveBeenCalledOnce();

  // Where touches bring no time, the device's clock may be set back.
  const [lock, buy] = [vi.fn(), vi.fn()];
  const [isMeant, isSingle] = [notTwice(), singly()];
  const at = await openButton(() => {
    if (isMeant(wnd)) lock();
    if (isSingle()) buy();
  }, wnd);
  const now = t.platform.now();
  // Touches are sent straight to the input to give them times of their own. The one 180 ms after
  // the first is too close; the one a minute earlier must count, or a clock set back would lock
  // the button for that minute.
  for (const ms of [0, 180, -60_000]) {
    input.start(0, at.x, at.y, now + ms);
    input.end(0, at.x, at.y, true, now + ms + 80);
    t.step(500);
  }
  expect([lock.mock.calls.length, buy.mock.calls.length]).toEqual([2, 2]);
});

test('a finger that taps on takes nothing back behind a window that its first tap has opened', async () => {
  class WndOpened extends WndSample {}
  const send = vi.fn(() => WndOpened.open());
  const isMeant = notTwice();
  const at = await openButton(() => isMeant('hero') && send());
  for (let taps = 0; taps < 15; taps++) {
    await tap(at, 200);
    // The button is free again after the sixth tap. The nine taps left are still held back,
    // because they go on every 200 ms without a pause.
    if (taps === 5) WndMgr.close(WndOpened);
  }
  expect(send).toHaveBeenCalledTimes(1);
});

test('what has come by itself is not closed unseen, unless a lesson asks for it; what a tap has opened may be left at once', async () => {
  class WndOpened extends WndSample {}
  const leave = (wnd: PrefabUIWnd): Promise<void> => tap(wnd.need('btn_close').toWorld({ x: 0, y: 0 }), 100);
  const below = WndSample.open();
  await t.run(100);
  await leave(below);
  expect(below.isValid).toBe(true);
  // This window is the answer to a tap, so 250 ms later its cross works, whereas the one below,
  // opened without a tap, refused after 100 ms.
  await tap(await openButton(() => WndOpened.open(), below), 250);
  const opened = WndMgr.getWindowsByClass(WndOpened) ?? expect.fail();
  await leave(opened);
  expect([opened.isValid, below.isValid]).toEqual([false, true]);
  await t.run(500);
  await leave(below);
  expect(below.isValid).toBe(false);

  const lit = WndSample.open();
  await t.run(100);
  const lesson = vi.spyOn(lessonTaps, 'isAskedFor').mockReturnValue(true);
  await leave(lit);
  // Restored before the expectation, so that a failure does not leave the mock to the tests that
  // follow.
  lesson.mockRestore();
  expect(lit.isValid).toBe(false);
});

test('a price is paid, and a question answered, by a finger that has rested', async () => {
  const answer = vi.fn();
  const ask = (): unknown => WndConfirmDialog.open('', '', answer);
  const yes = (): Place => (WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail()).need('btn_confirm').toWorld({ x: 0, y: 0 });
  ask();
  await t.run(500);
  // The dialog is opened once just to learn where its confirm button lies. A button that opens it
  // is then put at the same place, so that one finger hits both in turn.
  const under = yes();
  WndMgr.close(WndConfirmDialog);
  const wnd = WndSample.open();
  await openButton(ask, wnd);
  Object.assign(wnd.children.at(-1) ?? {}, wnd.toLocal(under));
  // The first tap opens the dialog and the other four fall on its confirm button, 180 ms apart.
  // None may answer.
  for (let i = 0; i < 5; i++) await tap(under, 180);
  expect([answer.mock.calls.length, WndMgr.isWindowsInStack(WndConfirmDialog)]).toEqual([0, true]);
  expect(console.log).toHaveBeenCalledWith('tap on btn_confirm held back: it came too soon');
  await t.run(400);
  await tap(under, 500);
  expect(answer).toHaveBeenCalledOnce();

  const pay = vi.fn(() => new Promise<void>((done) => t.platform.after(900, done)));
  const place = await openButton(deliberate()(pay), wnd);
  // The last but one misses.
  for (const dy of [0, 0, 0, 0, 45, 0]) await tap({ x: place.x, y: place.y + dy }, 300);
  expect(pay).toHaveBeenCalledOnce();
});

test('a tap is meant: on the cross below a reward, beside a near miss, and of a thumb that has steered', async () => {
  const below = WndSample.open();
  await t.run(500);
  WndGetReward.open(GameReward.create({ res: { [E_ResId.Coin]: 1 } }));
  await t.run(600);
  await tap({ x: 60, y: 60 }, 100);
  await tap(below.need('btn_close').toWorld({ x: 0, y: 0 }), 100);
  expect([WndMgr.isWindowsInStack(WndGetReward), below.isValid]).toEqual([false, false]);

  class WndLoose extends WndSample {
    override wndSwallowTouchEvent = false;
  }
  WndSample.open();
  const click = vi.fn();
  const place = await openButton(click, WndLoose.open());
  // The upper window lets touches through, so this miss reaches the window below. It must not
  // spoil the tap on the button 200 ms later.
  await tap({ x: place.x, y: place.y + 45 }, 200);
  await tap(place, 600);
  expect(click).toHaveBeenCalledOnce();
  WndMgr.clear();

  const field = WndSample.open();
  await t.run(500);
  const ground = WndMgr.makeBlocker('ground');
  field.addChild(ground, 999);
  t.touch('start', place.x - 300, place.y);
  // The dialog opens while the finger is still down on the ground. Lifting it over the new button
  // is no click, and the real tap 100 ms later is: one click from above and this one make two.
  const card = await openButton(click, WndConfirmDialog.open('', ''));
  t.touch('move', card.x, card.y);
  t.touch('end', card.x, card.y);
  await t.run(100);
  await tap(card, 100);
  expect(click).toHaveBeenCalledTimes(2);
});
