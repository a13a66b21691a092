/*
 * Checks the way to the login and back, along with small services of GameMain: version check,
 * logout order, step rows, click sounds and fallback icons. The tests share one headless device
 * and one running game, and the early ones build on each other: the first continues from the start
 * of the scene, and the second needs the login background that it leaves open. Later tests begin
 * afresh through GameMain.reLogin. What a player would see is read from the windows whose prefabs
 * have loaded.
 */
import { expect, test, vi } from 'vitest';
import { AudioMgr } from '../../src/api/audio/AudioMgr';
import { IAsync } from '../../src/api/event/IAsync';
import { useSettings } from '../../src/api/net/settings';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { MyServer } from '../../src/data/MyServer';
import { Player } from '../../src/data/struct';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../src/engine/platform/platform';
import { startHeadless } from '../../src/engine/testing';
import { GameMain } from '../../src/game/GameMain';
import { logoutSteps } from '../../src/game/loginSteps';
import { steps } from '../../src/game/Steps';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { WeChatUtils } from '../../src/sdk/wechat/WeChatUtils';
import { E_AsyncEvent, E_SDKEvent } from '../../src/shared/enums';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { WndLogin } from '../../src/wnds/login/WndLogin';
import { WndLoginBg } from '../../src/wnds/login/WndLoginBg';
import { DEVELOPED } from '../support/server';
import '../../src/game/GameInterface';
import { openWindow } from '../support/screens';

vi.spyOn(console, 'log').mockImplementation(() => {});
vi.spyOn(console, 'warn').mockImplementation(() => {});
/**
 * Device, settings and hasLogin are put in place before startHeadless opens the scene, so that its
 * start already meets them.
 */
const device = new HeadlessPlatform();
device.miniGame = new HeadlessMiniGame(device.clock);
usePlatform(device);
useSettings(DEVELOPED);
GameMain.hasLogin = true;
const t = await startHeadless({ scene: 'game' });

/** What the login server says about versions; no answer without. */
let minVersion: string | null = null;
// GetVersion is the one request that gets an answer, and that too fails while minVersion is null.
// The tests therefore also cover a login server that cannot be reached.
device.onRequest = ({ url }) => {
  if (!url.endsWith('GetVersion') || minVersion === null) throw new Error('no answer');
  return {
    status: 200,
    body: JSON.stringify({ isSucc: true, res: { currentVersion: '', minVersion, downloadUrl: 'https://x.example/' } }),
  };
};
/**
 * Names come in the order of this object, not in the order of opening, so expected strings start
 * with WndLoginBg. A window whose prefab is still loading is left out.
 */
const seen = (): string =>
  Object.entries({ WndLoginBg, WndConfirmDialog, WndLogin })
    .filter(([, type]) => WndMgr.getWindowsByClass(type as typeof WndLogin)?.prefabUINodeLoaded)
    .map(([name]) => name)
    .join(' ');

// There is no reLogin here: the question comes from the start of the scene itself. Cancel is an
// answer too, and lets the login window follow.
test('developers choose whether the mini-game runs with its SDK; until then nothing goes on', async () => {
  await t.run(2000);
  expect(seen()).toBe('WndLoginBg WndConfirmDialog');
  t.tap(WndMgr.getWindowsByClass(WndConfirmDialog)?.need('btn_cancel') ?? t.find('none'));
  await t.run(1000);
  expect(seen()).toBe('WndLoginBg WndLogin');
});

test('what the device holds is cleared only after a second word', async () => {
  // The spy counts calls over both rounds, so [0, 1] means that cancel cleared nothing and confirm
  // cleared once.
  const cleared = vi.spyOn(WeChatUtils, 'clearStorage');
  const counts: number[] = [];
  for (const answer of ['btn_cancel', 'btn_confirm']) {
    t.tap(openWindow(WndLoginBg).need('btn_clear'));
    await t.run(600);
    t.tap(openWindow(WndConfirmDialog).need(answer));
    await t.run(600);
    counts.push(cleared.mock.calls.length);
  }
  expect(counts).toEqual([0, 1]);
  cleared.mockRestore();
});

// Version parts compare as numbers: 1.0.3 is older than 1.0.10, though as text it would sort after
// it. A version that still reads as an unfilled template counts as too old even against 0.0.0.1.
// An empty version, a server without an answer and an SDK without an answer all let the login go
// on.
test.each([
  ['1.0.3', '1.0.10', 'WndLoginBg WndConfirmDialog'],
  ['1.0.10', '1.0.10', 'WndLoginBg WndLogin'],
  ['{{GAME_VERSION}}', '0.0.0.1', 'WndLoginBg WndConfirmDialog'],
  ['', '1.0.10', 'WndLoginBg WndLogin'],
  ['1.0.3', null, 'WndLoginBg WndLogin'],
  [null, '1.0.10', 'WndLoginBg WndLogin'],
])('an app of version %s plays where %s is the oldest: %s', async (version, oldest, windows) => {
  assign(device, { isApp: true, os: 'android' });
  minVersion = oldest;
  const app = {};
  // The SDK is played by a listener that answers the question for the version at once. For null
  // there is no listener, and the six seconds below leave the login time to go on without an
  // answer.
  if (version !== null) hearSDK(app, { [E_SDKEvent.GetGameVersion]: () => tellSDK(E_SDKEvent.LoadGameVersion, version) });
  GameMain.reLogin();
  await t.run(6000);
  // The listener is taken off again, or it would answer with this row's version in the next one.
  IAsync.offCaller(app);
  expect(seen()).toBe(windows);
});

test('a login ends in its order, however far it got, and leaves a copy of its player', async () => {
  // The version table above has set isApp, which would otherwise carry over into this test.
  device.isApp = false;
  const done: string[] = [];
  vi.spyOn(logoutSteps, 'run').mockImplementation(() => void done.push('steps'));
  // The node is fetched before reLogin because the check is about the one in use at that moment.
  const { gameRunNode } = WndMgr;
  IAsync.on(E_AsyncEvent.Logout, t, () => void done.push('Logout'));
  GameMain.reLogin();
  // The steps run before the event is sent. Nobody had signed in yet, so there is no player to
  // copy and logoutPlayer stays null.
  expect([done, gameRunNode.destroyed, MyServer.logoutPlayer]).toEqual([['steps', 'Logout'], true, null]);
  MyServer.sdPlayer = Player.create({ playerId: 'p1' });
  GameMain.reLogin();
  const first = MyServer.logoutPlayer as Player | null;
  const destroyed = vi.spyOn(first ?? Player.prototype, 'destroy');
  // A second logout replaces the copy: the former one is destroyed exactly once, and the new one
  // again carries the id p1. The copy is a separate object, so destroying it leaves sdPlayer
  // alone.
  GameMain.reLogin();
  expect([destroyed.mock.calls.length, first === MyServer.sdPlayer, MyServer.logoutPlayer?.playerId]).toEqual([1, false, 'p1']);
  IAsync.offCaller(t);
});

test('steps keep their order, and one that fails holds nobody back', () => {
  const done: string[] = [];
  // The order given here decides, not the order of filling. Filled as c, d, a, the row runs a and
  // then c; c stops it, so d is never reached. Nothing fills b, which is what `empty` reports.
  const row = steps('a', 'b', 'c', 'd');
  row.fill('c', () => {
    done.push('c');
    row.stop();
  });
  row.fill('d', () => done.push('d'));
  row.fill('a', () => {
    done.push('a');
    throw new Error('a fails');
  });
  row.run();
  expect([done, row.empty]).toEqual([['a', 'c'], ['b']]);
  expect(() => row.fill('a', () => {})).toThrow('two features');
  // The error of a is kept from the caller of run and comes up in the next frame instead, so it
  // neither blocks the row nor gets lost.
  expect(() => t.step()).toThrow('a fails');
});

test('a click sounds in the next frame, unless its handler made a sound', () => {
  const played = vi.spyOn(AudioMgr, 'playEffect').mockReturnValue(0);
  const clicked = (isSilent: boolean): number => {
    played.mockClear();
    AudioMgr.playDefClickTime = ITimer.getFrame();
    if (isSilent) AudioMgr.doNotPlayDefClickEffect();
    // Three frames are stepped to show that one click gives one sound and is not repeated while
    // its time stays set.
    for (let i = 0; i < 3; i++) t.step();
    return played.mock.calls.length;
  };
  expect([clicked(false), clicked(true)]).toEqual([1, 0]);
});

test('icons that are missing have stand-ins, which stand in for themselves', () => {
  // The folder or name decides on the fallback, and hero icons get the general one. A fallback
  // path maps to itself, so a missing fallback cannot send the loader on to yet another image.
  for (const [icon, instead] of [
    ['battle_skill/101', 'battle_skill/def_icon'],
    ['player_skin/skin_text_7', 'player_skin/skin_text_com'],
    ['hero/1001', 'com_res_def_icon'],
  ]) {
    const path = `images/dynamic_icon/${instead}`;
    expect(GameMain.addDynamicSpriteResCallback(`images/dynamic_icon/${icon}`)).toBe(path);
    expect(GameMain.addDynamicSpriteResCallback(path)).toBe(path);
  }
});
