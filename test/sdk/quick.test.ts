/*
 * Checks the H5 channel: the page's QuickSDK object is replaced by mocks, and the test plays the
 * page by calling the callbacks they were given. Requests go in through tellSDK, or through taps
 * on the login window, and results come out through hearSDK into told. The SDK is set up once,
 * before the tests, while each test starts with empty mock records and a new signed-in server
 * session. SDKMain's start status and the game window persist between tests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { settings } from '../../src/api/net/settings';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../src/data/MyServer';
import { CheckBox } from '../../src/engine';
import { startHeadless } from '../../src/engine/testing';
import '../../src/game/feature';
import { gameHooks } from '../../src/game/gameHooks';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { type QuickSDK, SDK_H5Quick } from '../../src/sdk/SDK_H5Quick';
import { SDKMain } from '../../src/sdk/SDKMain';
import { E_AsyncEvent, E_GameSDKType, E_SDKEvent } from '../../src/shared/enums';
import { WndLogin } from '../../src/wnds/login/WndLogin';
import { signIn, startServer } from '../support/server';
import { loadTables } from '../support/tables';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
loadTables();
const log = vi.spyOn(console, 'log').mockImplementation(() => {});
settings.productCodes = { channel: 'code', channelKey: 'key' };
const user = { status: 1, data: { uid: 7, token: 'very secret', username: 'Bo', channelId: 3 } };

/** The page's object, which answers when the test says so. */
const sdk = {
  init: vi.fn<QuickSDK['init']>(),
  login: vi.fn<QuickSDK['login']>(),
  logout: vi.fn<QuickSDK['logout']>(),
  pay: vi.fn<QuickSDK['pay']>(),
  uploadGameRoleInfo: vi.fn<QuickSDK['uploadGameRoleInfo']>(),
  getExtendsVal: vi.fn<QuickSDK['getExtendsVal']>(),
  setSwitchAccountNotification: vi.fn<QuickSDK['setSwitchAccountNotification']>(),
  setLogoutNotification: vi.fn<QuickSDK['setLogoutNotification']>(),
};
t.platform.modules = { QuickSDK: sdk };
SDKMain.init(E_GameSDKType.H5_Quick);
/**
 * The handler is taken here because it is registered once, during init, and clearAllMocks empties
 * the record before the first test.
 */
const [[switchAccount]] = sdk.setSwitchAccountNotification.mock.calls;
/**
 * Most tests only need to know whether the game would start over, so nothing happens here; the
 * last test puts the real function back.
 */
const reLogin = vi.spyOn(gameHooks, 'reLogin').mockImplementation(() => {});
const told = vi.fn();
// Login and payment results share one mock, so a result too many of either kind shows in its
// calls.
hearSDK(
  {},
  {
    [E_SDKEvent.SDK_LoginResult]: (ok, data) => void told(ok, data),
    [E_SDKEvent.SDK_PayResult]: (paid, order) => void told(paid, order),
  },
);

beforeEach(async () => {
  // This clears the recorded calls but keeps the implementations, so the log stays silent and
  // reLogin stays a stub.
  vi.clearAllMocks();
  await startServer(t.platform);
  MyServer.init();
  await signIn(t);
});

test('the page signs the player in, and his token stays out of the log', async () => {
  tellSDK(E_SDKEvent.SDK_Init);
  const [code, key, debug, done] = sdk.init.mock.calls[0];
  done();
  expect([SDK_H5Quick.isMe(), code, key, debug, SDKMain.sdkInitStatus]).toEqual([true, 'code', 'key', false, 1]);

  tellSDK(E_SDKEvent.SDK_Login);
  // An answer without a status is a failure, and its message is handed on as the reason.
  sdk.login.mock.calls[0][0]({ message: 'cancel' });
  expect(told.mock.calls).toEqual([[false, 'cancel']]);
  // Nobody asks for a login again, yet two frames later the page has received a second request,
  // whose callback is used here.
  t.step();
  t.step();
  sdk.login.mock.calls[1][0](user);
  const [ok, data] = told.mock.calls[1];
  expect([ok, SDKMain.splitParamMap(data).get('token'), SDK_H5Quick.uid]).toEqual([true, 'very secret', 7]);
  // The token has to reach the listener, but no logged argument may contain it. The whole record
  // is searched, including nested values.
  expect(JSON.stringify(log.mock.calls)).not.toContain('secret');
});

test('an SDK that never answers is asked again by a tap on the login screen', async () => {
  // The status left by the previous test would count as a finished start, so it is set back.
  SDKMain.sdkInitStatus = 0;
  const login = WndLogin.open();
  const tap = async (): Promise<void> => {
    await t.run(500);
    t.tap(login.need('btn_game'));
  };
  await tap();
  expect(sdk.init).toHaveBeenCalledOnce();
  // After 15 s without an answer a tap may start the SDK once more. The second request is then
  // answered, and with the check box ticked the third tap goes on to the login.
  await t.run(15_000);
  await tap();
  expect(sdk.init).toHaveBeenCalledTimes(2);
  sdk.init.mock.calls[1][3]();
  login.need('toggle', CheckBox).checked = true;
  await tap();
  expect(sdk.login).toHaveBeenCalledOnce();
  login.close();
});

test('roles and payments are told in the form of the channel', async () => {
  tellSDK(E_SDKEvent.SDK_SetRoleInfo, true);
  expect(JSON.parse(sdk.uploadGameRoleInfo.mock.calls[0][0])).toMatchObject({
    productCode: 'code',
    userRoleId: 's1_1',
    userRoleName: 'tester',
    isCreateRole: true,
    partyName: '无',
    roleCreateTime: Math.floor(MyServer.sdPlayer.playerInfo.createTime / 1000),
  });
  tellSDK(E_SDKEvent.SDK_Pay, SDKMain.joinParam(['order', 'A1', 'amount', 6, 'name', '礼包']), {});
  // The amount arrives as the text '6', although it was a number; count and goodsId were not given
  // and are filled in.
  expect(JSON.parse(sdk.pay.mock.calls[0][0])).toMatchObject({ cpOrderNo: 'A1', amount: '6', subject: '礼包', count: 1, goodsId: '1' });

  // The page is there again, and the server has heard of the payment: that is one result.
  IAsync.dispatch(E_AsyncEvent.H5GameVisibilityState, false);
  IAsync.dispatch(E_AsyncEvent.H5GameVisibilityState, true);
  // A payment for another order must not settle this one, and neither does the return of the page
  // on its own. Only 'A1' brings the result.
  IAsync.dispatch(E_AsyncEvent.ServerPaySuccess, 'another');
  expect(told).not.toHaveBeenCalled();
  IAsync.dispatch(E_AsyncEvent.ServerPaySuccess, 'A1');
  await t.run(200);
  expect(told.mock.calls).toEqual([[true, 'A1']]);
});

test('a logout that the SDK never confirms comes after a while, and once', () => {
  tellSDK(E_SDKEvent.SDK_Logout);
  // After 617 frames nothing has happened yet. Two more frames and the SDK's late confirmation
  // leave exactly one reLogin between them.
  for (let frame = 0; frame < 617; frame++) t.step();
  expect(reLogin).not.toHaveBeenCalled();
  t.step();
  t.step();
  sdk.logout.mock.calls[0][0]();
  expect(reLogin).toHaveBeenCalledOnce();
});

test('after a change of account inside the SDK the login screen goes on with the new one', async () => {
  reLogin.mockRestore();
  switchAccount(user);
  // Two changes follow each other before a frame has passed. Only the later account is told, with
  // its uid as the text '8', because parameters travel as text.
  switchAccount({ ...user, data: { ...user.data, uid: 8 } });
  expect(WndMgr.isWindowsInStack(WndLogin)).toBe(true);
  await t.run(1000);
  expect([told.mock.calls.length, SDKMain.splitParamMap(told.mock.calls[0][1]).get('uid'), MyServer.token !== '']).toEqual([1, '8', true]);
});
