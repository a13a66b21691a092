/*
 * Plays the screens around the login in one shared headless game: notices, sheets, web pages, the
 * comic and the curtain between screens. The hook that uncovers the home screen is replaced by a
 * spy, so a test sees when the comic hands over without loading the mansion. Most checks look at a
 * moment in the middle of an animation, so the milliseconds between them belong to what is tested.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { MyServer } from '../../../src/data/MyServer';
import { RichText, TextLabel, WebFrame } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { gameHooks } from '../../../src/game/gameHooks';
import { WndTrans } from '../../../src/wnds/com/WndTrans';
import { WndAgeTip } from '../../../src/wnds/login/WndAgeTip';
import { WndNoticeBox } from '../../../src/wnds/login/WndNoticeBox';
import { WndStoryboard } from '../../../src/wnds/login/WndStoryboard';
import { WndWebView } from '../../../src/wnds/login/WndWebView';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';

let t: Awaited<ReturnType<typeof startHeadless>>;
/**
 * Does nothing with the cover that it receives, so the comic stays open after the handover and can
 * still be tapped.
 */
const openHome = vi.fn((_cover: { close(): void }) => {});

beforeEach(async () => {
  t ??= await startHeadless({ scene: 'game' });
  t.step();
  WndMgr.clear();
  SuspendTip.clearAll();
  openHome.mockClear();
  gameHooks.uncoverHome = openHome;
});

/** Loads fail with a missing layout, and the log says so. */
function withoutLayouts(): () => void {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The error comes after 10 ms and not within the call, so that the caller has finished its own
  // set-up by then.
  const load = vi
    .spyOn(Loader, 'loadRes')
    .mockImplementation((path, _kind, done) => ITimer.once(10, {}, () => done?.(new Error(path), null)));
  // The caller has to run this, or the later loads in the same game would fail as well.
  return () => {
    errors.mockRestore();
    load.mockRestore();
  };
}

test('notices have a tab each; without any the box only counts as seen', async () => {
  // The array is evaluated from left to right, so the flag is read before and after the empty box
  // was opened.
  expect([WndNoticeBox.isNoticeTip, WndNoticeBox.open([]).destroyed, WndNoticeBox.isNoticeTip]).toEqual([false, true, true]);
  const box = WndNoticeBox.open(['一', '二', '三'].map((name) => ({ keyWord: name, title: `标题${name}`, content: `内容${name}` })));
  await t.run(400);
  const tabs = box.need('button_list').children;
  const look = (): unknown[] => [
    box.need('title_text', TextLabel).text,
    box.need('text_view/content', RichText).text,
    tabs.filter(({ active }) => active).map((tab) => tab.child('clicked')?.active),
  ];
  expect(look()).toEqual(['标题一', '内容一', [true, false, false]]);
  t.tap(tabs[2]);
  expect(look()).toEqual(['标题三', '内容三', [false, false, true]]);
});

test('a touch beside a sheet puts it away; pages of the web may only be such', async () => {
  const sheet = WndAgeTip.open();
  await t.run(400);
  t.tap(sheet.need('title'));
  expect(sheet.destroyed).toBe(false);
  await t.run(400);
  // The hint lies outside the sheet, whereas the title before is part of it. The pause between the
  // two keeps them apart as separate taps.
  t.tap(sheet.need('hint'));
  expect(sheet.destroyed).toBe(true);
  // The second address would be run as script if the frame took it over, so it must not reach the
  // frame.
  for (const [address, url] of [
    ['https://example.com/help', 'https://example.com/help'],
    ['javascript:alert(1)', ''],
  ]) {
    const page = WndWebView.open(address);
    await t.run(100);
    expect(page.prefabUINode?.get(WebFrame)?.url).toBe(url);
    page.close();
  }
});

test('the comic runs by itself to the home screen, and is known from then on', async () => {
  // Set before the comic opens, because the player's id is part of the key under which it is
  // remembered.
  MyServer.sdPlayer.playerId = 'p1';
  const comic = WndStoryboard.open();
  expect(WndUtils.isHaveWndOrNodeInStack()).toBe(true);
  await t.run(400);
  const words = comic.need('word_2', TextLabel);
  await t.run(500);
  // The sentence has 18 characters and appears bit by bit; after about 900 ms roughly half of it
  // stands there.
  expect(words.text.length).toBeGreaterThan(8);
  expect(words.text.length).toBeLessThan(13);
  await t.run(500);
  expect(words.text).toBe('很久以前，天下高手都在这座武馆切磋。');
  await t.until(() => openHome.mock.calls.length, 60_000);
  expect(openHome).toHaveBeenCalledWith(comic);
  expect(Loader.getLocalStorage('STORYBOARD_LOCAL_STORAGE_p1')).toBe('1');
  // The comic has already handed over by itself, so skipping now must not do it again.
  t.tap(comic.need('btn_skip'));
  await t.run(3000);
  expect(openHome).toHaveBeenCalledTimes(1);
});

test('a tap hurries one scene; taps in quick succession are one', async () => {
  const comic = WndStoryboard.open();
  await t.run(100);
  const isShown = (name: string): boolean => comic.need(name).activeInHierarchy;
  const tap = async (ms: number): Promise<void> => {
    t.touch('start', 60, 60);
    t.touch('end', 60, 60);
    await t.run(ms);
  };
  // The second tap follows after 300 ms and is swallowed: the second scene is there and the third
  // is not. The taps of the loop are 620 ms apart and each counts.
  await tap(300);
  await tap(320);
  expect(['storyboard_1', 'storyboard_2', 'storyboard_3'].map(isShown)).toEqual([true, true, false]);
  for (let i = 0; i < 3; i++) await tap(620);
  expect([isShown('page_1'), isShown('flight')]).toEqual([false, true]);
  t.tap(comic.need('btn_skip'));
  expect(openHome).toHaveBeenCalledWith(comic);
});

test('the curtain closes, lets the next screen open, and opens when that is ready or late', async () => {
  const log: string[] = [];
  let lift = (): void => {};
  const halves = (wnd: WndTrans): number[] => ['trans_up', 'trans_down'].map((name) => Math.round(wnd.need(name).y));
  const remove = WndTrans.ended.add(() => log.push('ended'));
  // Set in the shared signal of all curtains, hence the removal at the end.
  const first = WndTrans.open((ready) => {
    log.push('next');
    lift = ready;
  }, '街道');
  await t.until(() => first.prefabUINodeLoaded);
  expect(halves(first)[0]).toBeGreaterThan(600);
  await t.run(330);
  // Closed, the halves overlap by standing at -25 and 25. The next screen has not been asked for
  // at this moment; it is 60 ms later, when the curtain is surely shut.
  expect([halves(first), log, first.need('tip', TextLabel).text]).toEqual([[-25, 25], [], '正在前往街道']);
  await t.run(60);
  expect(log).toEqual(['next']);
  lift();
  // A second call must neither start the opening again nor announce the end twice.
  lift();
  await t.run(450);
  expect([halves(first), first.need('tip').active]).toEqual([[692, -692], false]);
  await t.run(150);
  expect([first.destroyed, log]).toEqual([true, ['next', 'ended']]);

  // This screen never reports that it is ready. The curtain is still closed after 3900 ms and on
  // its way open by 4300.
  const late = WndTrans.open(() => {});
  await t.run(3900);
  expect(halves(late)).toEqual([-25, 25]);
  await t.run(400);
  expect(halves(late)[0]).toBeGreaterThan(0);
  remove();
});

test('no next screen is lost: not behind a second curtain, nor a closed one, nor without a layout', async () => {
  const log: string[] = [];
  WndTrans.open(() => log.push('first'));
  // Opened while the first curtain is still closing. Its callback also destroys all windows before
  // it lifts, so the lift must cope with a curtain that is gone.
  WndTrans.open((lift) => {
    log.push('second');
    WndMgr.clear();
    lift();
  });
  await t.run(600);
  expect(log).toEqual(['first', 'second']);

  const restore = withoutLayouts();
  WndTrans.open((lift) => {
    lift();
    log.push('third');
  });
  WndStoryboard.open();
  await t.run(100);
  // Restored before the check, so that a failing expectation does not leave the spies in place.
  restore();
  // With no layout there is no curtain to close, but its callback still runs, and the comic goes
  // straight to the home screen.
  expect([log[2], openHome.mock.calls.length]).toEqual(['third', 1]);
});
