// Midnight comes while a window is open, of a Sunday, and with it the end of all seasons: whatever does not close shows the same as if it
// were opened afterwards.
import { expect, test, vi } from 'vitest';
import { Loader } from '../src/api/io/Loader';
import { SuspendTip } from '../src/api/nodes/wnd/SuspendTip';
import type { Wnd } from '../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import { CDUnlockFeature } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { StateRecord } from '../src/data/StateRecord';
import { Player } from '../src/data/struct';
import { startHeadless } from '../src/engine/testing';
import { samples } from '../src/samples/all';
import { samplePlayer } from '../src/samples/player';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { RedPointUtils } from '../src/wnds/utils/RedPointUtils';
import { ALIVE, look, noteOpened, type Opened, push, without } from './support/lookAgain';
import { signInRich } from './support/richPlayer';
import '../src/features';
import '../src/game/GameInterface';

/** A ranking is as it was when it was asked for, and belongs to the season that it was opened in. */
const LEFT = ['dungeon/ranks', 'board/fund ranking'];

const t = await startHeadless({ scene: 'game' });
for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
GuideMain.isWanted = false;
const { role, give } = await signInRich(t);
/**
 * Kept because `findWindows` sets the connection to null for the samples; it is put back from here
 * before the nights begin.
 */
const { wsClient } = MyServer;
// Cells are made from this layout.
Loader.loadRes('prefabs/ui/com/item_all', 'prefab', () => {});
await t.run(100);

const opened = noteOpened();

async function clear(): Promise<void> {
  WndMgr.clear();
  SuspendTip.clearAll();
  await t.run(50);
}

/** The windows that each sample leads to. The same one is looked at once. */
async function findWindows(): Promise<Map<string, Opened[]>> {
  const found = new Map<string, Opened[]>();
  const known = new Set<string>();
  for (const [name, open] of samples) {
    if (ALIVE.test(name) || LEFT.includes(name)) continue;
    opened.length = 0;
    MyServer.wsClient = null;
    MyServer.sdPlayer = samplePlayer(t.platform.now());
    open();
    await t.run(100);
    const left = opened.filter(({ wnd }) => wnd.isValid);
    // The names of the window types, in order, tell the samples apart. Two samples that open the
    // same windows with other arguments have the same key, and only the first is kept.
    const key = left.map(({ type }) => type.name).join();
    if (left.length && !known.has(key)) found.set(name, left);
    known.add(key);
    await clear();
  }
  // The samples have left their own player behind and no connection. `waitForSunday` needs the
  // connection for its update, and fills in the real player afterwards.
  assign(MyServer, { wsClient, sdPlayer: Player.create() });
  return found;
}

/** What can be had once a day was had. */
function useDay(record: StateRecord): void {
  // biome-ignore lint/suspicious/noExplicitAny: fields of all kinds
  const slots = record as unknown as Record<string, any>;
  // Goes down into nested records, so counters at any depth are reached. Other fields are chosen
  // by name: one that begins with `daily` or ends in `Count` becomes 1, but a name with `Time` in
  // it is left alone, except `recvTime`, which is set to the present.
  for (const { name, kind } of record.$declared.fields) {
    if (kind.kind === 'record') useDay(slots[name]);
    else if (kind.kind === 'records') for (const one of slots[name].getValues()) useDay(one);
    else if (name === 'recvTime') slots[name] = ITimer.getServerTime();
    else if (/^(today|daily)|Count$/.test(name) && !/Time/.test(name)) {
      // In a map only the keys that are already there are set to 1; none is added.
      if (kind.kind === 'map') for (const key of slots[name].getKeys()) slots[name].put(key, 1);
      else slots[name] = 1;
    }
  }
}

async function update(): Promise<void> {
  // Not awaited at once: the game has to run on for the exchange to take place, and the reply is
  // looked at after that. Without a connection the reply is undefined and the check below fails.
  const reply = MyServer.wsClient?.callApi('player/ScheduledUpdate', {});
  await t.run(300);
  expect(await reply).toMatchObject({ isSucc: true });
}

async function waitForSunday(): Promise<void> {
  const night = TimerUtils.getNextWeekTime(ITimer.getServerTime());
  // Stops one minute before the night. The test later steps on by two minutes, which carries the
  // open windows across midnight.
  t.step(night - ITimer.getServerTime() - E_Timer.Minute);
  await t.run(10);
  const now = t.platform.now();
  await give(() => {
    role.parse({ ...samplePlayer(now).stringify(false), playerId: role.playerId }, false);
    for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
    role.playerInfo.loginTime = now - E_Timer.Day;
  });
  // Has to come before `useDay`: anything that the update renews would otherwise wipe out what was
  // just marked as used.
  await update();
  await give(() => {
    useDay(role);
    // All three times fall on the same midnight, so a season ends, is settled and disappears at
    // once, with no days on show in between.
    for (const season of role.activityMgr.getActivityInfoValues()) season.endTime = season.settlementTime = season.showTime = night;
  });
  // The client gets a new player built from the role on the server, so the windows open with the
  // used day and the ending seasons already in place.
  MyServer.sdPlayer = Player.create().parse(role.stringify(true), true);
  await t.run(50);
}

async function show(ms = 1000): Promise<string[]> {
  await t.run(ms);
  // One badge is looked at in each frame.
  for (const _ of RedPointUtils.needLoopList) RedPointUtils.frameLoop();
  // Whole clocks are reduced to a colon, so '2天03:04:05' and '03:04' look alike. Only what stands
  // around the countdowns is compared here.
  return look().map((one) => one.replace(/(\d+天)?\d+(:\d\d)+('\d+)?/g, ':'));
}

test('what is open at midnight shows what it would show anew', { timeout: 300_000 }, async () => {
  const differ: Record<string, string[]> = {};
  let changed = 0;
  // The windows are gathered once, before the first night. After that each round waits for the
  // next Sunday, so the clock moves on by about a week for every entry.
  for (const [name, windows] of await findWindows()) {
    await waitForSunday();
    const open = (): Wnd[] => windows.map(({ type, args }) => push(type, ...args));
    const first = open();
    const before = await show(500);
    t.step(2 * E_Timer.Minute);
    await update();
    const after = await show();
    // Has to be read before `clear()`, which takes the windows away. It is true only if none of
    // them is left; as long as one has stayed open, the comparison goes on.
    const hasClosed = !first.some(({ isValid }) => isValid);
    await clear();
    // Counted before the closed ones are skipped, so it covers every night that brought new lines.
    if (without(after, before).length) changed++;
    if (hasClosed) continue;
    open();
    const anew = await show();
    await clear();
    const found = [...without(after, anew).map((one) => `- ${one}`), ...without(anew, after).map((one) => `+ ${one}`)];
    if (found.length) differ[name] = found.slice(0, 12);
  }
  expect(differ).toEqual({});
  // If midnight had no effect at all, old and new windows would agree and the check above would
  // pass. This demands that the night really changes what many of them show.
  expect(changed).toBeGreaterThan(15);
});
