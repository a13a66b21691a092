/*
 * Sends a player through JumpPageUtils.storePage and checks which windows are open afterwards, in
 * which venue he stands and what the callback answered. One game is started while the module loads
 * and shared by all tests, so they influence each other through the player and the window stack.
 * Before each test everything above the mansion is closed, and jump waits for the transition to
 * end before it returns. The refusals come last because they take features and the street away
 * from the shared player.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZVenueType, E_GameFeature, E_JumpType as J } from '../../../src/shared/enums';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { WndPlayerMain } from '../../../src/wnds/player/WndPlayerMain';
import { WndStoreMain } from '../../../src/wnds/store/WndStoreMain';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { arrive } from '../../support/arrive';
import { openWindow } from '../../support/screens';

// Set before arrive, so that it already holds while the player enters the game.
GuideMain.isWanted = false;
const { t } = await arrive((player, now) => {
  // Takes over the content of the sample but keeps the id under which the player has arrived;
  // being spread first, the sample's own id is overwritten.
  player.parse({ ...samplePlayer(now).stringify(false), playerId: player.playerId }, false);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, now);
});

function overMansion(): Wnd[] {
  // Collects into a new array, so callers can close the windows while they go through the result.
  const open: Wnd[] = [];
  WndMgr.foreachWindows((wnd) => void open.push(wnd));
  return open.filter((wnd) => wnd.constructor.name !== 'WndMansion');
}
const shown = (): string[] => overMansion().map((wnd) => wnd.constructor.name);

/**
 * Returns the callback's answer, or undefined when the callback was not run in time. The first 100
 * ms let a transition appear; without them the wait for its end could succeed before it has begun.
 */
async function jump(type: J, param = 0): Promise<boolean | undefined> {
  let answer: boolean | undefined;
  JumpPageUtils.storePage(type, param, (ok) => (answer = ok));
  await t.run(100);
  await t.until(() => !shown().includes('WndTrans'), 8000);
  await t.run(100);
  return answer;
}

/** Past whatever greets the player at home. */
beforeEach(async () => {
  // Closing one window may bring up the next greeting, so this repeats until 300 ms pass and only
  // the mansion is left.
  do {
    for (const wnd of overMansion()) wnd.close();
    await t.run(300);
  } while (overMansion().length);
});

// The third entry is the venue in which the player should end up; left out, it is 0. The jumps
// carry no parameter, so halls are chosen by the jump itself.
test.each<[keyof typeof J, string[], E_BIZVenueType?]>([
  ['BattleEntrance', ['WndBattleEntrance']],
  ['Arena', ['WndArenaMain']],
  ['Tower', ['WndDungeonUniverse']],
  ['TimeSpaceRelics', ['WndTimeSpaceRelics']],
  ['HangUpRewards', ['WndBgHangupBattle', 'WndHangupReward']],
  // Without a hall, to one that has what is asked for.
  ['SpecialTraining', ['WndVenue', 'WndSpecializedTraining'], E_BIZVenueType.FightHall],
  ['VenueGame', ['WndVenue', 'Game2048'], E_BIZVenueType.GravityChamber],
  // The board is not built yet.
  ['Monopoly', ['WndVenueOverview']],
])('%s leads to %s', async (type, windows, venue) => {
  expect(await jump(J[type])).toBe(true);
  // Further windows may be open as well; only the listed ones are required.
  expect(shown()).toEqual(expect.arrayContaining(windows));
  expect(JumpPageUtils.curVenue).toBe(venue ?? 0);
});

test('a way to the window in which the player stands turns it to the right page', async () => {
  await jump(J.Store);
  await jump(J.StoreDiamond);
  expect(openWindow(WndStoreMain).need('page_2').active).toBe(true);
  await jump(J.Talent);
  await jump(J.Weapon);
  // The store is listed once and so is the player's window, although two jumps led to each: the
  // second jump turned the page instead of opening another window.
  expect([shown(), openWindow(WndPlayerMain).need('weapon_box').active]).toEqual([['WndPlayerMain', 'WndStoreMain'], true]);
});

test('the player is in one hall or in the street, never in both', async () => {
  const { FightHall, GravityChamber, Street } = E_BIZVenueType;
  // The steps build on each other: DeviceUnlock names no hall and starts in the street, which it
  // has to leave for FightHall.
  const way = [
    [J.FightHall, 'WndVenue', FightHall],
    [J.Street, 'WndStreet', Street],
    [J.DeviceUnlock, 'WndVenue', FightHall],
    [J.GravityChamber, 'WndVenue', GravityChamber],
  ] as const;
  for (const [type, wnd, venue] of way) {
    await jump(type);
    // The pattern is anchored at both ends so that WndVenueOverview is not taken for a hall.
    expect([shown().filter((name) => /^Wnd(?:Venue|Street)$/.test(name)), JumpPageUtils.curVenue]).toEqual([[wnd], venue]);
  }
});

test('the way to the mansion ends at its gate, where the visitors are', async () => {
  const { scene } = openWindow(WndMansion);
  const { x, y } = scene;
  // Moves the scene far away first; otherwise the check would hold even if the jump did not move
  // it.
  scene.pos(x, -10_000);
  await jump(J.Mansion);
  await t.run(1000);
  expect(scene.y).toBeGreaterThanOrEqual(y);
});

test('whoever cannot get there is told why, and stays', async () => {
  const tips = vi.spyOn(SuspendTip, 'add');
  const { guideMgr, business } = MyServer.sdPlayer;
  // An unlock time of 0 counts as locked, so overwriting the entry takes the feature away again.
  for (const feature of [E_GameFeature.MiniWorld, E_GameFeature.Training]) guideMgr.putFeatureUnlockLog(feature, 0);
  assign(business.getVenue(E_BIZVenueType.Street), { unlockTime: 0 });
  const refusals = [
    [J.PlayerE, 0, '街区未解锁'],
    [J.Monopoly, 0, '功能暂未解锁'],
    [J.SpecialTraining, 0, '功能暂未解锁'],
    [J.Street, 0, '街区未解锁'],
    [J.VenueGame, E_BIZVenueType.Bathroom, '场馆未解锁'],
  ] as const;
  for (const [type, param, tip] of refusals) {
    // Raised before each attempt, because a refused jump must lower it, too; left up, it would
    // carry over to a later jump.
    JumpPageUtils.jumpNeedGuide = true;
    expect([await jump(type, param), tips.mock.lastCall?.[0], JumpPageUtils.jumpNeedGuide]).toEqual([false, tip, false]);
  }
});
