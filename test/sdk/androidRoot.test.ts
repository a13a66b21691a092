/*
 * Plays the native side of an Android app by hand and checks how the game reacts to a failed login
 * and to refused terms.
 */
import { expect, test, vi } from 'vitest';
import { Loader } from '../../src/api/io/Loader';
import { assign } from '../../src/api/utils/assign';
import { HeadlessNative } from '../../src/engine/platform/HeadlessNative';
import { startHeadless } from '../../src/engine/testing';
import { SDKMain } from '../../src/sdk/SDKMain';
import { E_GameSDKType } from '../../src/shared/enums';
import '../../src/game/GameInterface';

test('a failed login is offered again, and whoever refuses the terms is asked again at the next start', async () => {
  const t = await startHeadless({ scene: 'game' });
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const native = new HeadlessNative();
  assign(t.platform, { native, isApp: true, os: 'android' });
  SDKMain.init(E_GameSDKType.Android_Quick_Root);
  native.onAnswer?.('sdk_login', 'failed', '');
  // The new attempt waits for the next frame: right after the answer nothing has been asked, and
  // one step later there is exactly one command.
  expect(native.calls).toEqual([]);
  t.step();
  expect(native.calls.map(([, , command]) => command)).toEqual(['sdk_login']);

  Loader.setLocalStorage('agree_privacy', '1');
  native.onAnswer?.('sdk_show_privacy', 'refused', '');
  // Refusing removes the stored consent, so it reads as null, and closes the app once.
  expect([Loader.getLocalStorage('agree_privacy'), t.platform.exits]).toEqual([null, 1]);
});
