// Time passes while a window is open: a minute later, and when a countdown on it has ended, it shows the same as if it were opened
// then. Its own countdowns run, too.
import { expect, test, vi } from 'vitest';
import { IAsync } from '../src/api/event/IAsync';
import { Loader } from '../src/api/io/Loader';
import { NodeUtils } from '../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../src/api/timer/E_Timer';
import { CDItemType } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import { startHeadless } from '../src/engine/testing';
import { samples } from '../src/samples/all';
import { samplePlayer } from '../src/samples/player';
import { E_AsyncEvent, E_ResId } from '../src/shared/enums';
import { MyGameTime } from '../src/wnds/env/MyGameTime';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { GameParamUtils } from '../src/wnds/utils/GameParamUtils';
import { RedPointUtils } from '../src/wnds/utils/RedPointUtils';
import { ALIVE, look, noteOpened, push, without } from './support/lookAgain';
import { loadTables } from './support/tables';
import '../src/features';
import '../src/game/GameInterface';

/**
 * Needs at least one colon, so a bare number is no clock. '2天03:04:05' is split into 2, '03' and
 * ':04:05'; a tail such as '50 after an apostrophe is matched but not captured. Without the `g`
 * flag, `test` and `exec` keep no position between calls.
 */
const CLOCK = /(?:(\d+)天)?(\d+)((?::\d\d)+)(?:'\d+)?/;
/** Countdowns that are looked at, the shortest first. */
const MOST_ENDS = 3;
/**
 * The two looks that are compared are taken at different moments, since the windows are opened
 * again in between. Clocks may therefore be this many seconds apart, in either direction.
 */
const TOLERANCE_S = 4;

const t = await startHeadless({ scene: 'game' });
for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
GuideMain.isWanted = false;
loadTables();
const opened = noteOpened();

/**
 * Folds the parts from the left, 60 to one, so the last part is always seconds: '05:30' is 5 × 60
 * + 30 = 330, and '1天02:03:04' is 86400 + 7384 = 93784. Text without a clock gives 0.
 */
function secondsIn(text: string): number {
  const [, days = 0, first = 0, more = ''] = CLOCK.exec(text) ?? [];
  const parts = [Number(first), ...more.split(':').slice(1).map(Number)];
  return Number(days) * 86_400 + parts.reduce((sum, part) => sum * 60 + part, 0);
}
/** How long ago something was. */
const AGE = /(\d+(小时|分钟|天))+前?/;
/**
 * Two lines match when they differ only in an age, or only in clocks that are close enough:
 * '00:59' and '01:02' are 3 s apart and pass. The text around the clock has to be equal.
 */
const isSame = (a: string, b: string): boolean =>
  a.replace(AGE, '') === b.replace(AGE, '') ||
  (CLOCK.test(a) && a.replace(CLOCK, '') === b.replace(CLOCK, '') && Math.abs(secondsIn(a) - secondsIn(b)) <= TOLERANCE_S);

async function show(): Promise<string[]> {
  // One badge is looked at in each frame.
  for (const _ of RedPointUtils.needLoopList) RedPointUtils.frameLoop();
  await t.run(20);
  // Some stars blink.
  return look().filter((one) => !one.includes('blink'));
}

async function clear(): Promise<void> {
  WndMgr.clear();
  SuspendTip.clearAll();
  await t.run(50);
}

test('what is open shows what it would show anew, whatever the time', { timeout: 300_000 }, async () => {
  const differ: Record<string, string[]> = {};
  const known = new Set<string>();
  for (const [name, open] of samples) {
    if (ALIVE.test(name)) continue;
    // Each sample gets a new player made for the present time of the platform, because the samples
    // before it have moved the clock on.
    MyServer.wsClient = null;
    MyServer.sdPlayer = samplePlayer(t.platform.now());
    GameParamUtils.initData();
    MyGameTime.init();
    Loader.loadRes('prefabs/ui/com/item_all', 'prefab', () => {});
    // Emptied in place, because whatever notes the windows goes on filling this same array.
    opened.length = 0;
    open();
    await t.run(700);
    let windows = opened.filter(({ wnd }) => wnd.isValid);
    // Reads the windows as they have aged, replaces them with new ones of the same types and
    // arguments, and reads again. `windows` then holds the new ones, so the next round watches
    // those grow old. A `-` marks what only the old ones showed, a `+` what only the new ones do.
    const reopen = async (): Promise<string[]> => {
      const after = await show();
      await clear();
      windows = windows.map(({ type, args }) => ({ type, args, wnd: push(type, ...args) }));
      await t.run(700);
      // What it was opened for is over.
      if (!windows.every(({ wnd }) => wnd.isValid)) return [];
      const anew = await show();
      return [...without(after, anew, isSame).map((one) => `- ${one}`), ...without(anew, after, isSame).map((one) => `+ ${one}`)];
    };
    // Some samples do more than to open a window.
    if (!windows.length || (await reopen()).length) continue;
    const times = look().filter((one) => CLOCK.test(one));
    // Equal countdowns count once; those at zero, or of three days and more, are left out.
    const ends = [...new Set(times.map((one) => secondsIn(one) * E_Timer.Second).filter((ms) => ms > 0 && ms < 3 * E_Timer.Day))];
    const start = t.platform.now();
    const found: string[] = [];
    // The minute is added after the cut, so it takes none of the places of the countdowns. Ends of
    // 30, 90, 600 and 7200 s give rounds at 30, 60, 90 and 600 s. The comparators are needed,
    // since `sort` alone would order numbers as text.
    for (const end of [E_Timer.Minute, ...ends.sort((one, other) => one - other).slice(0, MOST_ENDS)].sort((one, other) => one - other)) {
      // Counted from `start`, not from the last round, because reopening takes time as well. With
      // 3 s gone, an end at 30 s leaves 28.5 s to wait, which lands 1.5 s past it. Ends that lie
      // close together may leave nothing to wait for.
      const wait = start + end + 1500 - t.platform.now();
      if (wait > 0) t.step(wait);
      await t.run(1100);
      if (!windows.every(({ wnd }) => wnd.isValid)) break;
      const news = await reopen();
      if (news.length) found.push(`after ${end / 1000} s`, ...news.slice(0, 12));
    }
    const key = windows.map(({ type }) => type.name).join();
    if (found.length) differ[name] = found;
    known.add(key);
    await clear();
  }
  // Samples that were skipped leave no trace in `differ`, so this makes sure that enough different
  // sets of windows were really compared.
  expect(known.size).toBeGreaterThan(50);
  expect(differ).toEqual({});
});

test.each([
  ['business/overview bonus', 'price_num'],
  ['business/rating next', 'need_badge'],
  ['campaign/boss', 'cost'],
])('%s: what was missing turns green as soon as the player has it', async (name, price) => {
  const player = samplePlayer(t.platform.now());
  MyServer.sdPlayer = player;
  for (const id of player.res.getKeys()) player.putRes(id, 0);
  samples.get(name)?.();
  await t.run(500);
  // Finds the node anew at each call, so the second reading is right even if the update has built
  // the price again.
  const colour = (): string => NodeUtils.need(WndMgr.baseLayer, price).color.toString();
  const before = colour();
  for (const id of CDItemType.dataMap.getKeys()) player.putRes(id, 1e9);
  IAsync.dispatch(E_AsyncEvent.PlayerResUpdate, E_ResId.Coin, 0, 1e9);
  await t.run(100);
  expect(colour()).not.toBe(before);
  await clear();
});
