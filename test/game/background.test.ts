// What becomes of a player whose game sleeps in the background.
import { beforeEach, expect, test, vi } from 'vitest';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDUnlockFeature } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { settle } from '../../src/engine/platform/settle';
import { samplePlayer } from '../../src/samples/player';
import { E_ResId } from '../../src/shared/enums';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { WndMansion } from '../../src/wnds/business/mansion/WndMansion';
import { WndOfflineReward } from '../../src/wnds/business/news/WndOfflineReward';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { arrive } from '../support/arrive';

// Switched off before the player arrives, since the guide would have its chance to start from then
// on.
GuideMain.isWanted = false;
/**
 * The role takes over the sample player's data but keeps its own id, by which the server knows it.
 * Every feature is then logged as unlocked, so that none is missing for want of progress.
 */
const { t, server, player } = await arrive((role, now) => {
  role.parse({ ...samplePlayer(now).stringify(false), playerId: role.playerId }, false);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
});
const offer = (): WndOfflineReward | null => WndMgr.getWindowsByClass(WndOfflineReward);
const goHome = (): void => WndMgr.clear(null, false, [WndMansion]);

/** Frames stand still, while the line and its heartbeats go on, and whatever waits for an answer. */
async function sleep(minutes: number, trouble = (): void => {}, after = 0): Promise<void> {
  t.platform.show(false);
  await t.run(100);
  // Time passes second by second, with promises settled in between, so that heartbeats and answers
  // fall where they would in a real hour; `freeze` below makes one jump instead. `trouble` strikes
  // after the given minutes: with 50 it comes at second 3000, ten minutes before the return.
  for (let second = 0; second < 60 * minutes; second++) {
    if (second === 60 * after) trouble();
    t.clock.advance(E_Timer.Second);
    await settle();
  }
  t.platform.show(true);
}

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  await t.run(1000);
  goHome();
  // The server's player is shared by all tests, so income time left over from one would be counted
  // in the next.
  player.business.offlineIncomeTime = 0;
});

/**
 * Hours to one decimal place: the few seconds around an absence do not matter, but four minutes
 * would already show as 0.1.
 */
const hours = (): number => Math.round((player.business.offlineIncomeTime / E_Timer.Hour) * 10) / 10;

/** The page has just lost its line, and connects again. Then nothing at all happens in it, until what has waited comes before the first frame. */
async function freeze(): Promise<void> {
  // The single step lets the client notice the loss and begin to reconnect. The hour then passes
  // in one go, so timers that have waited run before any new frame.
  server.dropLines();
  t.step();
  t.clock.advance(E_Timer.Hour);
  await settle();
}

test.each([
  ['the line stays', () => sleep(60)],
  ['the line breaks at once', () => sleep(60, () => server.dropLines())],
  ['the line breaks on the way', () => sleep(60, () => server.dropLines(), 50)],
  ['the first searches for it are cut off', () => sleep(60, () => assign(server.trouble, { lostAnswers: 2 }), 50)],
  ['the page freezes while he is being signed in again', freeze],
])('an hour in the background is an hour of income: %s', async (_, beAway) => {
  await beAway();
  await t.run(3000);
  expect([hours(), MyServer.isReady]).toEqual([1, true]);
  // Others may have had their turn.
  for (let second = 0; second < 5 && !offer(); second++) {
    goHome();
    await t.run(1000);
  }
  const before = player.getRes(E_ResId.Coin);
  await t.run(500);
  t.tap(offer()?.need('btn_receive') ?? expect.fail());
  await t.run(200);
  // The gain is converted into minutes of income at the current rate. It must cover the full hour;
  // the room up to 90 allows for ordinary income around the tap but not for a second hour.
  // Afterwards the stored time is used up and the window is gone.
  const minutes = (player.getRes(E_ResId.Coin) - before) / (SDBusiness.getIncomePerMin(player).get(E_ResId.Coin) ?? 0);
  expect([minutes >= 60, minutes < 90, hours(), offer()]).toEqual([true, true, 0, null]);
});

test('who comes back soon, or has only lost his line, has earned everything himself', async () => {
  // Four minutes away are too short to count as offline. Rounding does not hide them, since they
  // would show as 0.1.
  await sleep(4);
  await t.run(2000);
  server.dropLines();
  await t.run(2000);
  expect([hours(), MyServer.isReady]).toEqual([0, true]);
});

test('who closes the offer while he is being signed in again is not offered the same once more', async () => {
  // With 50 ms of latency the new login is still under way when the player closes the offer one
  // frame after his return.
  t.platform.latencyMs = 50;
  await sleep(10);
  await t.until(() => offer()?.prefabUINodeLoaded);
  await t.run(500);
  // The offer from the first absence stays open during the second, so closing it meets a login
  // that may bring the same income again.
  await sleep(10);
  t.step();
  t.tap(offer()?.need('btn_close') ?? expect.fail());
  // Waits up to eight seconds for a second offer, closing other windows so that none can keep it
  // back.
  for (let second = 0; second < 8 && !offer(); second++) {
    goHome();
    await t.run(1000);
  }
  t.platform.latencyMs = 1;
  expect([hours(), offer()]).toEqual([0, null]);
});
