/*
 * Checks the publisher's SDK inside a WeChat mini game: start, login, payment, sharing, text check
 * and decryption. The Channel class stands in for the publisher's module; it records each request
 * in calls and completes it with the entry in answers, or leaves it open for the test to complete
 * by hand. Results come back through SDK events, which are gathered in told, or through callbacks.
 * The SDK is set up once for the file, so its state and the answers carry over from test to test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { ISync } from '../../src/api/event/ISync';
import { Loader } from '../../src/api/io/Loader';
import { settings } from '../../src/api/net/settings';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { assign } from '../../src/api/utils/assign';
import { HeadlessMiniGame } from '../../src/engine/platform/HeadlessMiniGame';
import { startHeadless } from '../../src/engine/testing';
import type { Answer, ChannelSDK } from '../../src/sdk/brisal/SDK_BrisalWx';
import { SDK_BrisalWx } from '../../src/sdk/brisal/SDK_BrisalWx';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { SDKMain } from '../../src/sdk/SDKMain';
import { WeChatUtils } from '../../src/sdk/wechat/WeChatUtils';
import { E_AsyncEvent, E_GameSDKType, E_SDKEvent, E_SyncEvent, E_WeChatShareType } from '../../src/shared/enums';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
const wx = new HeadlessMiniGame(t.clock);

type Callbacks = { complete(answer: Answer<never>): void };
/** What the publisher's module was asked, and what it answers by the name of the call; without an answer it waits. */
const calls: [name: string, options: object, complete: Callbacks['complete']][] = [];
const answers: Record<string, Answer | undefined> = {};
/**
 * Builds one method of the module. Most take the options first and the callbacks second;
 * callbacksFirst marks those that take them the other way round, so that calls holds the same
 * order for both.
 */
const answering =
  (name: string, callbacksFirst = false) =>
  (...args: object[]): void => {
    const [options, { complete }] = (callbacksFirst ? args.toReversed() : args) as [object, Callbacks];
    calls.push([name, options, complete]);
    const answer = answers[name];
    // The answer comes through the clock and not within the call, so the caller finishes first and
    // a test has to let time run before it sees a result.
    if (answer) t.clock.after(0, () => complete(answer as Answer<never>));
  };
class Channel implements ChannelSDK {
  login = answering('login');
  pay = answering('pay');
  compensatePayOrder = answering('compensatePayOrder');
  share = answering('share');
  shareSchedulingReport = answering('shareSchedulingReport');
  getShareData = answering('getShareData');
  msgSecCheck = answering('msgSecCheck');
  decryptionDate = answering('decryptionDate');
  track = answering('track', true);
  _openCustomerServiceConversation = answering('openService', true);

  /**
   * Constructing the module is itself a request: the one argument holds both options and
   * callbacks, so it is passed as both and recorded under the name 'new'.
   */
  constructor(options: Callbacks) {
    answering('new')(options, options);
  }

  /**
   * Unlike the other methods this one returns its answer at once, and it leaves no entry in calls.
   */
  checkHasCompensatePayOrder(): Answer | undefined {
    return answers['order'];
  }
}
const asked = (name: string): object[] => calls.filter((one) => one[0] === name).map(([, options]) => options);

assign(t.platform, { miniGame: wx, modules: { '3rd/channelSDK': Channel } });
settings.productCodes = {
  publisher: 'code',
  publisherCpid: 'cpid',
  publisherEngine: 'engine',
  publisherUrl: 'https://sdk.example/',
  publisherPayPicture: 'pay.png',
  publisherVideo: 'unit',
  sharePictures: 'a.png',
};
SDKMain.init(E_GameSDKType.Wechat);
/**
 * Login and payment results are stored as arrays of their arguments, a compensation as a bare
 * boolean. That tells them apart in one list and keeps their order.
 */
const told: unknown[] = [];
hearSDK(told, {
  [E_SDKEvent.SDK_PayResult]: (...args) => void told.push(args),
  [E_SDKEvent.SDK_PayCompensate]: (ok) => void told.push(ok),
  [E_SDKEvent.SDK_LoginResult]: (...args) => void told.push(args),
});
const news = (): unknown[] => told.splice(0);

// Only the records are cleared. Entries in answers stay, so a test has to set each answer it
// depends on.
beforeEach(() => {
  calls.length = 0;
  tips.mockClear();
});

test('after a failed start the next one counts, and a login leads to unfinished orders', async () => {
  // The listener writes its reply into this array: -1 as long as the SDK is not ready, 1 after the
  // login.
  const service = [0];
  ISync.dispatch(E_SyncEvent.GameCustomerService, service);
  expect([service, SDKMain.channelName]).toEqual([[-1], 'code']);
  // Code 5 fails: status -1 and one tip. Code 0 then succeeds with status 1, and the count of tips
  // stays at 1. Each start constructs the module again, hence the second 'new' below.
  for (const code of [5, 0]) {
    answers['new'] = { code };
    tellSDK(E_SDKEvent.SDK_Init);
    await t.run(20);
    expect([SDKMain.sdkInitStatus, tips.mock.calls.length]).toEqual([code ? -1 : 1, 1]);
  }
  expect(asked('new')[1]).toMatchObject({ productId: 'code', channelId: 'code' });

  answers['login'] = { code: 0, data: { login_openid: 'open', openid: 'id' } };
  answers['order'] = { code: 0 };
  answers['compensatePayOrder'] = { code: 0 };
  tellSDK(E_SDKEvent.SDK_Login);
  await t.run(100);
  // The bare true after the login result is the compensation, which nobody asked for here. Of the
  // two ids, login_openid goes into storage, while openid identifies the player to customer
  // service.
  expect([news(), Loader.getLocalStorage('sdk_bs_login_open_id', true)]).toEqual([[[true, answers['login'].data, true], true], 'open']);
  ISync.dispatch(E_SyncEvent.GameCustomerService, service);
  expect([service, asked('openService')]).toMatchObject([[1], [{ sessionFrom: '{"brisal_openid":"id"}' }]]);
});

test.each([
  ['ios', 'wxpub', true],
  ['android', 'minigame_v2', false],
])('on %s players pay by %s; a failure may still be made good', async (system, payType, direct_send) => {
  // The system decides the way of paying, so it has to be set before the payment is told.
  wx.system.platform = system;
  answers['pay'] = { code: 1 };
  answers['order'] = { code: 1 };
  tellSDK(E_SDKEvent.SDK_Pay, SDKMain.joinParam(['amount', 6, 'order', 'A1']), {});
  await t.run(100);
  // Tag and description are built from the amount: 6 gives 'Tiers6' and '充值6元礼包'.
  expect(asked('pay')).toMatchObject([{ pay_type: payType, direct_send, goods_tag: 'Tiers6', trade_no: 'A1', desc: '充值6元礼包' }]);
  // The failed payment is told with its order and pay type. The false after it belongs to the
  // order check with code 1, as compensatePayOrder still answers 0 from the login test.
  expect(news()).toEqual([[false, `A1~;~;~${payType}`, true], false]);
});

test('a share is reported once, by whatever comes second: the confirmation or the return', () => {
  const { ClickGold } = E_WeChatShareType;
  // Starts a share and keeps its own complete callback. 'share' has no entry in answers, so the
  // confirmation comes when the test calls the returned function, even after a later share has
  // begun.
  const start = (): ((code: number) => void) => {
    WeChatUtils.share(ClickGold);
    const complete = calls.at(-1)?.[2];
    return (code) => complete?.({ code });
  };
  const back = (): void => IAsync.dispatch(E_AsyncEvent.ShareResult, true, null, ClickGold);
  const reports = (): number => asked('shareSchedulingReport').length;

  // Confirmed first, the share waits for the player's return before it is reported.
  start()(0);
  expect(reports()).toBe(0);
  back();
  expect(reports()).toBe(1);
  // Here the return comes first and the late confirmation triggers the report. The further return
  // adds nothing, so the total is 2.
  const late = start();
  back();
  late(0);
  back();
  expect(reports()).toBe(2);
  expect(asked('shareSchedulingReport')[1]).toMatchObject({ func: 'ClickGold', scheduling_type: 'share', scheduling_event: true });

  // A second share replaces the first. The second fails with code 1 and the confirmation of the
  // first no longer counts, so the total stays at 2. None of these shares used WeChat's own
  // shareAppMessage.
  const replaced = start();
  start()(1);
  replaced(0);
  back();
  expect([reports(), wx.calls.some(({ name }) => name === 'shareAppMessage')]).toEqual([2, false]);
});

const objection = { strategy: 'new_content', keyword: 'bad', words: ['bad'], suggest: 'risky' };
// The third column holds the arguments of the callback: keyword, words and verdict for an
// objection, otherwise just the text itself. An overall 'pass' outweighs an objection in the
// details, entries without content are skipped, and failed or malformed answers let the text
// through.
test.each<[what: string, answer: Answer, result: unknown[]]>([
  ['an objection', { code: 0, data: { result: { suggest: 'risky' }, detail: [{}, objection] } }, ['bad', ['bad'], 'risky']],
  ['a pass', { code: 0, data: { result: { suggest: 'pass' }, detail: [objection] } }, ['name']],
  ['no reason', { code: 0, data: { result: { suggest: 'risky' }, detail: [null] } }, ['name']],
  ['a failure', { code: 3, data: null }, ['name']],
  ['nonsense', { code: 0, data: { result: { suggest: 'risky' }, detail: 'x' } }, ['name']],
])('the check of a text answers with %s', async (_what, answer, result) => {
  const done = vi.fn();
  answers['msgSecCheck'] = answer;
  ISync.dispatch(E_SyncEvent.MsgSecCheck, 'name', 1, done);
  await t.run(20);
  expect(done.mock.calls).toEqual([result]);
});

test('encrypted data comes back as it was, or not at all', async () => {
  const done = vi.fn();
  // Valid JSON comes back parsed. Text that breaks off and a missing value both give null, so the
  // callback runs once in each case.
  for (const decode_data of ['{"a":1}', '{', undefined]) {
    answers['decryptionDate'] = { code: 0, data: { decode_data } };
    SDK_BrisalWx.decrypt('data', 'iv', done);
    await t.run(20);
  }
  expect(done.mock.calls).toEqual([[{ a: 1 }], [null], [null]]);
});
