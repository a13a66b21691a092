/*
 * Runs the SDK layer as an Android app over a native side that only records. Commands of the game
 * collect in `native.calls`, answers are played in through `native.onAnswer`, and the events they
 * cause collect in `heard`. Reading through `asked` or `news` empties the record, so each
 * expectation sees what came since the last look, and the order of the looks matters. The platform
 * is installed before the game starts, and both records are emptied before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { Loader } from '../../src/api/io/Loader';
import { settings } from '../../src/api/net/settings';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { assign } from '../../src/api/utils/assign';
import { MyServer } from '../../src/data/MyServer';
import { HeadlessNative } from '../../src/engine/platform/HeadlessNative';
import { HeadlessPlatform } from '../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../src/engine/platform/platform';
import { startHeadless } from '../../src/engine/testing';
import { hearSDK, type SDKEventArgs, tellSDK } from '../../src/sdk/events';
import { SDK_Gravity } from '../../src/sdk/SDK_Gravity';
import { SDK_UMeng } from '../../src/sdk/SDK_UMeng';
import { SDKMain } from '../../src/sdk/SDKMain';
import { E_AsyncEvent, E_BuryingType, E_GameSDKType, E_SDKEvent } from '../../src/shared/enums';
import '../../src/game/GameInterface';

const native = new HeadlessNative();
usePlatform(assign(new HeadlessPlatform(), { native, isApp: true, os: 'android' }));
const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
settings.productCodes = { toponVideo: 'video', takuApp: 'app', takuKey: 'key', takuVideo: 'ad' };
SDKMain.init(E_GameSDKType.Android_Quick);

/** Commands since the last look, with their parameters as far as they are pairs. */
const asked = (bridge: string): unknown[] =>
  native.calls.splice(0).flatMap(([cls, , command, text]) => {
    // The commands of other bridges are skipped here, but the splice above has already removed
    // them too. After a look at one bridge the others can no longer be asked about the same
    // stretch.
    if (cls !== `sdk/My${bridge}Bridge`) return [];
    const params = SDKMain.splitParamMap(text);
    // Command and parameters become neighbouring entries of one flat list: pairs as an object,
    // other text as it is, and no text as no entry. `vibrate` with `long` gives two entries,
    // `get_game_version` one.
    return [command, ...(params.size() ? [Object.fromEntries(params.getKeys().map((key) => [key, params.get(key)]))] : text ? [text] : [])];
  });
const answer = (type: string, result: string, extra = ''): void => native.onAnswer?.(type, result, extra);
const heard: unknown[] = [];
const hear = (...events: (keyof SDKEventArgs)[]): void => {
  // The enum maps its values back to names, so the expectations can be read as `AD_CB_Reward` and
  // the like. `void` keeps the new length that `push` returns from becoming the result of the
  // listener.
  for (const event of events) hearSDK(t, { [event]: (...args: unknown[]) => void heard.push([E_SDKEvent[event], ...args]) });
};
const news = (): unknown[] => heard.splice(0);
hear(E_SDKEvent.LoadGameVersion, E_SDKEvent.CopyTextCB, E_SDKEvent.PasteTextCB, E_SDKEvent.SDK_LoginResult, E_SDKEvent.SDK_PayResult);
hear(E_SDKEvent.AD_CB_PlayEnd, E_SDKEvent.AD_CB_PlayFailed, E_SDKEvent.AD_CB_Close, E_SDKEvent.AD_CB_Reward, E_SDKEvent.AD_CB_Loaded);

beforeEach(() => {
  native.calls.length = 0;
  // Called for its side effect: reading empties the record.
  news();
  tips.mockClear();
});

test('the game hears that the app is put away, and that it is back', () => {
  const isSeen = vi.fn();
  IAsync.on(E_AsyncEvent.H5GameVisibilityState, t, isSeen);
  for (const on of [false, true]) t.platform.show(on);
  expect(isSeen.mock.calls).toEqual([[false], [true]]);
});

test('the device answers without any SDK', () => {
  tellSDK(E_SDKEvent.GetGameVersion);
  tellSDK(E_SDKEvent.Vibrate, 'long');
  tellSDK(E_SDKEvent.OpenWebview, 'https://pay.example/', ['Referer', 'game.example']);
  const page = { url: 'https://pay.example/', header_name: 'Referer', header_value: 'game.example' };
  // The header arrives as a list of name and value and goes out as two parameters of their own.
  expect(asked('Device')).toEqual(['get_game_version', 'vibrate', 'long', 'open_webview', page]);
  answer('get_game_version', '1.0.3');
  answer('copy_text', 'failed');
  answer('paste_text', 'success', 'text');
  // Each answer is translated for the game: `failed` becomes `fail` for copying, while pasting
  // reports its success as a boolean, followed by the text.
  expect(news()).toEqual([
    ['LoadGameVersion', '1.0.3'],
    ['CopyTextCB', 'fail'],
    ['PasteTextCB', true, 'text'],
  ]);
});

test('the channel SDK gets the requests and gives the results', () => {
  tellSDK(E_SDKEvent.SDK_Init);
  tellSDK(E_SDKEvent.SDK_ShowFloat, true);
  expect(asked('Channel')).toEqual(['sdk_init', 'sdk_show_float', 'show-right']);
  answer('sdk_init', 'success');
  // The analytics start only when the channel has confirmed its own start.
  expect(asked('UMeng')).toEqual(['umeng_init']);
  for (let login = 0; login < 2; login++) {
    // The first round sends the request for logout news, and the answer at its end confirms it, so
    // the second login sends nothing more.
    answer('sdk_login', 'success');
    t.step();
    // Until the native side has once confirmed that it will tell of logouts.
    expect(asked('Channel')).toEqual(login ? [] : ['sdk_set_logout_callback']);
    answer('sdk_set_logout_callback', 'success');
  }
  answer('sdk_pay', 'failed', 'A1');
  // The first two entries are the results of the two logins.
  expect(news().slice(2)).toEqual([['SDK_PayResult', false, 'A1']]);
  answer('sdk_show_privacy', 'refused');
  // Refusing the privacy terms ends the app.
  expect(t.platform.exits).toBe(1);
});

test('a video that is not ready is loaded three times, then the player is told', async () => {
  for (let round = 0; round < 2; round++) {
    for (let i = 0; i < 3; i++) {
      answer('ad_show', 'ad_unready_reload');
      await t.run(600);
      // The new attempt is not expected at once, but within the 600 ms.
      expect(asked('ToponAD')).toEqual(['ad_load']);
    }
    // The fourth answer of this kind brings the failure instead of another load. There are three
    // tips per round, so 3 and then 6; the second round shows that the count of attempts starts
    // anew.
    answer('ad_show', 'ad_unready_reload');
    expect([tips.mock.calls.length, news()]).toEqual([3 * (round + 1), [['AD_CB_PlayFailed', 'retry_failed']]]);
  }
});

test('what videos told while the game slept counts in its order, once they are over', () => {
  // Puts the results into one text in the order given, each paired with a recognisable detail such
  // as `of reward`.
  const told = (...results: string[]): void => answer('ad_load_info', SDKMain.joinParam(results.flatMap((one) => [one, `of ${one}`])));
  told('loaded', 'reward');
  // Without `close` the video is not over, so even the reward is held back.
  expect(news()).toEqual([]);
  told('reward', 'close');
  // `close` sorts before `reward`, so this order can only come from the text itself, not from the
  // sorted keys of a map.
  expect(news()).toEqual([
    ['AD_CB_Reward', 'of reward'],
    ['AD_CB_Close', 'of close'],
  ]);
  // News from the running listener does not wait for a close and is passed on directly.
  answer('ad_listener', 'play_end', '{}');
  expect(news()).toEqual([['AD_CB_PlayEnd', '{}']]);
});

test('what an advertisement earned is told in names, and players are registered once', () => {
  const info = { adsource_id: 5, adsource_price: 1.5, currency: 'CNY', network_firm_id: 28 };
  answer('ad_listener', 'play_end', JSON.stringify(info));
  answer('ad_listener', 'loaded', 'no JSON');
  const about = { union_type: 'topon', placement_id: 'video', ad_type: 'reward' };
  // Numbers go out as text, and the network with id 28 is given by name. Details that are no JSON
  // do not stop the report: source and price stay empty, and the network is given as `csj`.
  expect(asked('Gravity')).toEqual([
    'gravity_end_play_ad',
    { ...about, source_id: '5', ecpm: '1.5', duration: '30', play_over: 'true', adn_type: '快手' },
    'gravity_load_ad',
    { ...about, source_id: '', ecpm: '', duration: '0', play_over: 'false', adn_type: 'csj' },
  ]);
  MyServer.sdPlayer.playerId = 'p';
  tellSDK(E_SDKEvent.Gravity_Register);
  expect(asked('Gravity')).toEqual(['gravity_register', { uid: 'p' }]);
  answer('gravity_register', 'success');
  // The success is kept in local storage, where it outlasts the session.
  expect(Loader.getLocalStorage(SDK_Gravity.getStorageName())).toBe('true');
});

test('points of the game have names of their own', () => {
  const { Achieve, Battle, Protagonist_cultivation, Chest } = E_BuryingType;
  SDK_UMeng.buryingPoint(Achieve, 'Achieve', 'a', '', 101);
  SDK_UMeng.buryingPoint(Achieve, 'Achieve', 'a', '', 1001);
  SDK_UMeng.buryingPoint(Battle, 'Battle', '', '', { chapterId: 2, level: 3 });
  SDK_UMeng.buryingPoint(Protagonist_cultivation, 'PC', '', '', { id: 205 });
  SDK_UMeng.buryingPoint(Chest, 'Chest', 'Chest', 'Chest_1', 10);
  SDK_UMeng.buryingPay('Monthly_Card', 'monthly');
  SDKMain.buryingAd(1, 'AD_revive', '', '点击完成复活');
  // The filter keeps the parameters and drops the command names. For achievements the last two
  // digits are cut off and the rest is padded to two: 101 gives `01`, 1001 gives `10`. A battle is
  // keyed by its chapter and carries chapter and level in the value.
  expect(asked('UMeng').filter((one) => typeof one === 'object')).toEqual([
    { event_id: 'Achieve', Achieve_01: 's_a' },
    { event_id: 'Achieve', Achieve_10: 's_a' },
    { event_id: 'Battle', Battle_2: 's_Battle_2_3' },
    { event_id: 'PC', PC_201: 's_PC_205' },
    { event_id: 'Chest', Chest: 's_Chest_1' },
    { event_id: 'Monthly_Card', Monthly_Card: 's_monthly' },
    { event_id: 'AD', AD: 's_AD_revive' },
  ]);
  // With another SDK type nothing is sent. `beforeEach` does not set the type back, so a test
  // placed behind this one would have to do so itself.
  SDKMain.sdkType = E_GameSDKType.Wechat;
  SDK_UMeng.buryingPay('Monthly_Card', 'monthly');
  expect(asked('UMeng')).toEqual([]);
});
