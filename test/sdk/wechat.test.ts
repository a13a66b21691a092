/*
 * Checks the WeChat mini game layer: sharing, entry through messages and codes, clipboard,
 * customer service, updates and video ads. HeadlessMiniGame plays WeChat: tell raises its events,
 * answers sets what its calls return, and calls records them. It runs on the game's clock, so
 * waits and time away are simulated. WeChatUtils is first tried without a mini game and then set
 * up with one, and that setup serves the tests that follow.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { settings } from '../../src/api/net/settings';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { MyServer } from '../../src/data/MyServer';
import { assets, type MiniGameOptions, setRandomSource } from '../../src/engine';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import { startHeadless } from '../../src/engine/testing';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { WeChatOnShowAction } from '../../src/sdk/wechat/WeChatOnShowAction';
import { WeChatUtils } from '../../src/sdk/wechat/WeChatUtils';
import { WeChatVideoAd } from '../../src/sdk/wechat/WeChatVideoAd';
import { E_AsyncEvent, E_PlayAdType, E_SDKEvent, E_WeChatShareType } from '../../src/shared/enums';
import { signIn, startServer } from '../support/server';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
const wx = new HeadlessMiniGame(t.clock);
settings.productCodes = { sharePictures: 'a.png b.png' };
/**
 * Returns the tips shown since the last reading and forgets them; the setup before each test uses
 * it just to discard leftovers.
 */
const tipped = (): unknown[] => tips.mock.calls.splice(0).map(([text]) => text);

WeChatUtils.initWX();
/**
 * These calls have to run while the platform has no mini game, so their results are kept for the
 * first test. Afterwards initWX runs again, this time with one.
 */
const elsewhere = [WeChatUtils.getWXInterface(), WeChatUtils.share(1), WeChatUtils.openService(t), WeChatUtils.login(() => {})];
t.platform.miniGame = wx;
WeChatUtils.initWX();

test('elsewhere everything says no', () => expect(elsewhere).toEqual([null, false, false, false]));

beforeEach(async () => {
  tipped();
  wx.calls.length = 0;
  await startServer(t.platform);
  MyServer.init();
  await signIn(t);
});

test('a share is judged when the player is back: by the time away and by chance, at the latest the third counts', async () => {
  const results: unknown[] = [];
  IAsync.on(E_AsyncEvent.ShareResult, t, (...result) => void results.push(result));
  const tag = {};
  // Plays one share: fixes the chance, lets the clock jump by the time away, brings the player
  // back and returns the first argument of the result, which says whether it counts.
  const share = async (awayMs: number, chance: number, makeQuery?: () => string): Promise<unknown> => {
    setRandomSource(() => chance);
    WeChatUtils.share(E_WeChatShareType.ClickGold, makeQuery, tag);
    t.clock.advance(awayMs);
    wx.tell('show', {});
    await t.run(20);
    return (results.pop() as unknown[])[0];
  };
  WeChatUtils.shareFailTipIndex = 4;
  // At 1.5 s even a chance of 0 is not enough, so time alone decides; the third attempt counts all
  // the same. Each of the two failures shows its own tip.
  expect([await share(1500, 0), await share(1500, 0), await share(1500, 0.999)]).toEqual([false, false, true]);
  expect(tipped()).toEqual(['请真实分享，以支持创作者做出更好的产品！', '分享失败，请分享到30人群']);
  // The limits are 0.4 after 3 s and 0.8 after 9 s: 0.39 and 0.79 pass, while 0.4 and 0.8
  // themselves do not.
  expect([await share(3000, 0.39), await share(3000, 0.4), await share(9000, 0.79), await share(9000, 0.8)]).toEqual([
    true,
    false,
    true,
    false,
  ]);
  // A share with a query of its own counts here despite 100 ms and 0.999. Its query comes first in
  // the message, and player, share type and time are appended.
  expect(await share(100, 0.999, () => 'qt=friend_share')).toBe(true);
  const [message] = wx.calls.filter(({ name }) => name === 'shareAppMessage').slice(-1);
  expect(message.options).toMatchObject({
    query: expect.stringMatching(/^qt=friend_share&player_id=s1_1&my_share_type=2&my_action_time=\d+$/),
  });
  // Without this the last fixed chance, 0.999, would go on into the following tests.
  setRandomSource(null);
});

const day = Date.UTC(2024, 5, 3, 16); // midnight in UTC+8
// A message sent one minute before midnight still counts two minutes after it, but not four. A
// sender other than the signed-in player, or scene 1007 instead of 1008, each has its own refusal.
// A scanned code carries the same parameters as JSON inside an encoded address; if it cannot be
// decoded or holds none, it is ignored without a tip.
test.each<[what: string, options: MiniGameOptions, now: number, tips: string[], rewards: number]>([
  ['the own message, of yesterday, shortly after midnight', group({}, day - 60_000), day + 2 * E_Timer.Minute, [], 1],
  ['a bit later', group({}, day - 60_000), day + 4 * E_Timer.Minute, ['今日分享的才可以领取奖励！'], 0],
  ['a time that is none', group({}, Number.NaN), day, ['今日分享的才可以领取奖励！'], 0],
  ["another player's message", group({ player_id: 'x' }, day), day, ['暂时无法领取他人分享的奖励！'], 0],
  ['not from a group', { ...group({}, day), scene: 1007 }, day, ['需分享至群聊才可领取奖励！'], 0],
  ['a broken code', { scene: 1008, query: { q: '%E0%A4%A' } }, day, [], 0],
  ['a code without parameters', { scene: 1008, query: { q: 'https%3A%2F%2Fa.example%2F%3Fquery%3D' } }, day, [], 0],
  [
    'a code',
    { scene: 1008, query: { q: encodeURIComponent(`https://a.example/?query=${JSON.stringify(group({}, day).query)}`) } },
    day,
    [],
    1,
  ],
])('opened from a group chat: %s', async (_what, options, now, expected, rewards) => {
  const rewarded = vi.fn();
  IAsync.on(E_AsyncEvent.GetGroupShareReward, t, rewarded);
  t.clock.now = now;
  MyServer.wsClient?.disconnect();
  // Away from home the entry is held back: after 100 ms there is no reward. It is dealt with as
  // soon as isAtHome turns true.
  WeChatOnShowAction.isAtHome = () => false;
  wx.tell('show', options);
  await t.run(100);
  expect(rewarded).not.toHaveBeenCalled();
  WeChatOnShowAction.isAtHome = () => true;
  await t.run(50);
  // Each row listens with a mock of its own under the same caller, so the listener has to go
  // before the next row.
  IAsync.offCaller(t);
  expect([tipped(), rewarded.mock.calls.length]).toEqual([expected, rewards]);
});

/**
 * The given query is spread last and therefore replaces the defaults: { player_id: 'x' } makes it
 * another player's message. Number.NaN becomes the text 'NaN', which is no valid time.
 */
function group(query: Record<string, string>, time: number): MiniGameOptions {
  return { scene: 1008, query: { qt: 'group_share', player_id: 's1_1', my_action_time: `${time}`, ...query } };
}

test('friends are remembered by their invitation, icons by their entry', async () => {
  wx.answers['checkIsAddedToMyMiniProgram'] = { added: true };
  // The scene comes as text here and as a number in the group messages, so both forms have to be
  // understood.
  wx.tell('show', { scene: '1223', query: { qt: 'friend_share', player_id: 's1_9' } });
  await t.run(50);
  expect([WeChatUtils.friendSharePlayerId, WeChatUtils.haveAddToMiniGame, WeChatUtils.haveSaveToDesk]).toEqual(['s1_9', true, true]);
});

test('when memory runs short, layouts that nobody shows go', async () => {
  const isLoaded = (): boolean => !!assets.get('prefabs/ui/com/confirm', 'prefab');
  assets.load('prefabs/ui/com/confirm', 'prefab', () => {});
  await t.until(isLoaded);
  // The layout was loaded without being shown, so nothing holds it, and the warning removes it
  // before tell returns.
  wx.tell('memoryWarning');
  expect(isLoaded()).toBe(false);
});

test('the clipboard answers by events, the service opens within a touch, and the code signs in', async () => {
  const told = vi.fn();
  hearSDK(t, {
    [E_SDKEvent.CopyTextCB]: (result) => void told(result),
    [E_SDKEvent.PasteTextCB]: (...result) => void told(...result),
  });
  // An Error as answer makes the call fail: pasting then gives false, an empty text and a tip,
  // while copying still succeeds.
  wx.answers['getClipboardData'] = new Error();
  tellSDK(E_SDKEvent.CopyText, 'text');
  tellSDK(E_SDKEvent.PasteText);
  WeChatUtils.openService(t);
  const signedIn = vi.fn();
  // The failed session check leads to a new login, and the callback hears true.
  wx.answers['checkSession'] = new Error();
  WeChatUtils.keepLogin(signedIn);
  await t.run(50);
  expect([told.mock.calls, signedIn.mock.calls, tipped()]).toEqual([[['success'], [false, '']], [[true]], ['内容黏贴失败！']]);
  const opened = (): number => wx.calls.filter(({ name }) => name === 'openCustomerServiceConversation').length;
  expect(opened()).toBe(0);
  // openService only prepares the opening. A touch end without touches is ignored, the first real
  // one opens the service, and the next finds nothing left to open.
  for (const changedTouches of [[], [{}], [{}]]) wx.tell('touchEnd', { changedTouches });
  expect(opened()).toBe(1);
});

test('an update is offered once, however often the player has come back, and cannot be put off', async () => {
  // Coming back five times must not pile up listeners, or the update would be offered repeatedly.
  for (let i = 0; i < 5; i++) wx.tell('show', {});
  wx.answers['showModal'] = { confirm: false };
  wx.tell('checkForUpdate', { hasUpdate: true });
  wx.tell('updateReady');
  await t.run(100);
  const questions = wx.calls.flatMap(({ name, options }) => (name === 'showModal' ? [(options as { title: string }).title] : []));
  // Both questions are declined, the first offer and the one after it, and the update is applied
  // nonetheless.
  expect([questions, wx.calls.at(-1)?.name]).toEqual([['更新提示', '提示'], 'applyUpdate']);
});

test('videos', async () => {
  WeChatVideoAd.init('unit');
  const [ad] = wx.ads;
  const results: string[] = [];
  hearSDK(t, {
    [E_SDKEvent.AD_CB_Reward]: () => void results.push('reward'),
    [E_SDKEvent.AD_CB_Close]: () => void results.push('close'),
    [E_SDKEvent.AD_CB_PlayFailed]: () => void results.push('failed'),
  });
  // Shows one video and returns its results followed by its tips, whatever their order in time.
  // Both lists are emptied, so each call stands alone.
  const play = async (): Promise<unknown[]> => {
    tellSDK(E_SDKEvent.AD_Show, E_PlayAdType.ClickGold);
    await t.run(300);
    return [...results.splice(0), ...tipped()];
  };
  expect([await play(), WeChatVideoAd.reportPlayAdType]).toEqual([['reward'], E_PlayAdType.ClickGold]);
  // A video that is closed before its end brings 'close' and no reward.
  ad.isWatched = false;
  expect(await play()).toEqual(['close']);

  // Not shown, without a reason: it is loaded and tried again.
  const show = vi.spyOn(ad, 'show');
  const refuse = (): Promise<never> => Promise.reject(new Error('not loaded'));
  // Three refusals are used up one by one, then the real show runs: four attempts in all, and the
  // reward still comes.
  show.mockImplementationOnce(refuse).mockImplementationOnce(refuse).mockImplementationOnce(refuse);
  ad.isWatched = true;
  expect([await play(), show.mock.calls.length]).toEqual([['reward'], 4]);
  // mockClear sets the count back to 0. Now each attempt is refused, and after the fourth the
  // failure is told.
  show.mockClear().mockImplementation(refuse);
  expect([await play(), show.mock.calls.length]).toEqual([['failed'], 4]);

  // With a reason the game goes on, and no video may follow.
  show.mockRestore();
  ad.errCode = 1004;
  expect(await play()).toEqual(['close', 'close', '无适合的广告，播放失败！']);
  ad.errCode = 77;
  // Loading alone is enough for the error to show: one 'close' and a tip that carries the code 77,
  // without a video having been asked for.
  tellSDK(E_SDKEvent.AD_Load);
  await t.run(50);
  expect([results, tipped()]).toEqual([['close'], ['广告播放异常：77！']]);
});
