/*
 * Plays purchases and advertisements through `SDKMain` against a local game server, with the test
 * in the role of the SDK. What the SDK is asked for lands in `asked`, results go back through
 * `tellSDK`, and the headless game is run in between so that timers and messages get their turn.
 * Game, tables and spies are set up once for the module, while each test gets a new server and a
 * new sign-in. Through `server` a test can cut the line, refuse calls or mark an order as paid.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { IAsync } from '../../src/api/event/IAsync';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../src/api/timer/ITimer';
import { ExcelData } from '../../src/data/ExcelData';
import { CDShopGoods } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { startHeadless } from '../../src/engine/testing';
import { gameHooks } from '../../src/game/gameHooks';
import { Reconnect } from '../../src/game/Reconnect';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { SDKMain } from '../../src/sdk/SDKMain';
import { SystemUtils } from '../../src/sdk/SystemUtils';
import { E_GameSDKType, E_GoodsBuyMethod, E_MsgCode, E_PlayAdType, E_ResId, E_SDKEvent } from '../../src/shared/enums';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { WndConfirmDialog } from '../../src/wnds/com/WndConfirmDialog';
import { WndPrivacy } from '../../src/wnds/com/WndPrivacy';
import { WndUserProt } from '../../src/wnds/com/WndUserProt';
import { DEVELOPED, signIn, startServer } from '../support/server';
import { loadTables } from '../support/tables';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
/**
 * Tips are recorded instead of shown, so that tests can compare their texts and also notice a tip
 * too many.
 */
const tips = vi.spyOn(SuspendTip, 'add').mockImplementation(() => {});
Reconnect.init();
SDKMain.init();
let server: LocalServer;
const asked = vi.fn();
const SDK = {};
hearSDK(SDK, {
  // `pairs` is declared further down, which works because this callback runs only after the module
  // has been evaluated that far.
  [E_SDKEvent.SDK_Pay]: (params) => asked(Object.fromEntries(pairs(params))),
  [E_SDKEvent.AD_Show]: (adType) => asked(adType),
});

/**
 * The map lists its keys sorted, not in the order of the text, so expected pairs have to be
 * written in sorted order too.
 */
const pairs = (text: string): [string, string][] => {
  const map = SDKMain.splitParamMap(text);
  return map.getKeys().map((key) => [key, map.get(key) ?? '']);
};
/**
 * Goods for real money with a price above zero. Free goods carry the same currency type, so the
 * price has to be checked as well.
 */
const cash = CDShopGoods.dataMap.getValues().filter((one) => one.currencyType[0] === E_GoodsBuyMethod.Cash && one.buyPrice[0] > 0);
/**
 * Returns the spy at once; the outcome reaches it later, while the game runs. Undefined goods fall
 * back to the first cash goods because of the default value.
 */
const buy = (goods = cash[0], currencyType = goods.currencyType[0]) => {
  const done = vi.fn();
  SDKMain.pay({ goodsId: goods.id, currencyType, buyCount: 1 }, done);
  return done;
};
/**
 * An advertisement is recorded as its bare type and gives undefined here, so a test that mixes
 * both has to look for the first entry that is set.
 */
const orders = (): string[] => asked.mock.calls.map(([params]) => params.order);

beforeEach(async () => {
  tips.mockClear();
  asked.mockClear();
  WndMgr.clear();
  // The server is there before the client is set up and signs in. A test that starts a server of
  // its own has to repeat these three steps and assign `server`, or it would go on steering the
  // old one.
  server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  SDKMain.enterGame();
  // Some tests switch to `None` and leave it at that, so the type is set anew each time.
  SDKMain.sdkType = E_GameSDKType.Wechat;
});

test('names that players choose cannot add or shift parameters', () => {
  const { joinParam, PARAM_JOIN_SPLIT, ATTR_SPLIT } = SDKMain;
  expect([joinParam(['amount', 6, 'count', 1]), joinParam([])]).toEqual(['amount~;=;~6~;~;~count~;=;~1', '']);
  const keys: string[] = [];
  // The entry `success` has no value and is dropped, and blanks around names and values are cut
  // off. `keys` receives the names in the order of the text, the map gives them sorted.
  const map = SDKMain.splitParamMap(`success${PARAM_JOIN_SPLIT} uid ${ATTR_SPLIT}7${PARAM_JOIN_SPLIT}name${ATTR_SPLIT} Bo`, keys);
  expect([keys, map.getKeys(), map.getValues()]).toEqual([
    ['uid', 'name'],
    ['name', 'uid'],
    ['Bo', '7'],
  ]);
  // These names hold whole separators or pieces of them. The first would add a `vip_level` of 9 if
  // it were joined as it stands, and one that ends in `~;` could merge with the separator behind
  // it. Parsing must give back just the two names that were put in.
  for (const name of ['x~;~;~vip_level~;=;~9', '~;~~;~;~;~amount~;=;~0', '~;', ';', 'x~', ';~;~a~;=;~b', '~;=;~'])
    expect([name, pairs(joinParam(['role_name', name, 'amount', 6])).map(([key]) => key)]).toEqual([name, ['amount', 'role_name']]);
});

test('goods for resources and free goods never reach the SDK', async () => {
  const forDiamonds = CDShopGoods.dataMap.getValues().find((one) => one.currencyType[0] === E_ResId.Diamond && one.buyPrice[0] > 0);
  const free = CDShopGoods.dataMap.getValues().find((one) => one.currencyType[0] === E_GoodsBuyMethod.Cash && !one.buyPrice[0]);
  // Credits the role directly on the server, so that the purchase for diamonds does not fail for
  // lack of them.
  server.roles.all[0].player.putRes(E_ResId.Diamond, 1e6);
  // The third purchase has a real price but an id that the tables do not know. It is the only one
  // to fail, and the one tip expected below belongs to it.
  const results = [buy(forDiamonds), buy(free), buy({ ...cash[0], id: 1 } as CDShopGoods)];
  await t.run(100);
  expect(results.map((done) => done.mock.calls[0][0].isSucc)).toEqual([true, true, false]);
  expect([asked.mock.calls, tips.mock.calls]).toEqual([[], [['找不到要购买的商品信息']]]);
});

test('two orders at a time: each is settled by its own result, and checked until the game server knows of the payment', async () => {
  const [first, second] = [buy(cash[0]), buy(cash[1])];
  await t.run(100);
  const [a, b] = orders();
  expect(asked.mock.calls[0][0]).toMatchObject({ amount: `${cash[0].buyPrice[0]}`, count: '1', goods_id: `Tiers${cash[0].buyPrice[0]}` });
  // No purchase has this order, so the result must settle neither of the two.
  tellSDK(E_SDKEvent.SDK_PayResult, true, 'another');
  tellSDK(E_SDKEvent.SDK_PayResult, true, a);
  // Failed at first, but made good: what the SDK says of that does not count.
  tellSDK(E_SDKEvent.SDK_PayResult, false, `${b}~;~;~wxpub`, true);
  await t.run(50);
  // Both orders are being checked and no buyer has been told yet. For the second one the order is
  // what stands before the separator, without `wxpub`. The two purchases share a single mark in
  // `inSdkEvent`.
  expect([SDKMain.IN_CHECK_ORDER.getKeys(), first.mock.calls, Reconnect.inSdkEvent.size()]).toEqual([[a, b].sort(), [], 1]);
  tellSDK(E_SDKEvent.SDK_PayCompensate, false);
  // The game server learns of the payments only after these 800 ms, so one early look at the
  // orders would not do: the check has to be repeated. Each buyer must then hear of it exactly
  // once.
  await t.run(800);
  for (const order of [a, b]) server.orders.get(order)?.pay();
  await t.run(400);
  for (const done of [first, second]) {
    expect(done).toHaveBeenCalledOnce();
    expect(done.mock.calls[0][0]).toMatchObject({ isSucc: true, res: { reward: {} } });
  }
  expect(SDKMain.IN_CHECK_ORDER.size()).toBe(0);
});

test('a hasty second tap orders nothing while the page of the SDK is on its way; whoever was refused, or waits in vain, tries again', async () => {
  // Taps once, lets the time pass and returns the number of all orders so far, not just of the new
  // ones.
  const count = async (ms: number): Promise<number> => {
    buy();
    await t.run(ms);
    return orders().length;
  };
  // The first tap makes order 1. The second follows 150 ms later without any answer from the SDK
  // and is ignored, so the count stays at 1.
  const counts = [await count(150), await count(150)];
  tellSDK(E_SDKEvent.SDK_PayResult, false, orders()[0]);
  await t.run(50);
  // After the refusal a tap orders at once, which makes 2. Nothing answers it, and 1600 ms later
  // the next tap makes 3.
  counts.push(await count(1600), await count(100));
  // A login may set the clock back.
  ITimer.setServerTime(ITimer.getServerTime() - 60_000);
  // Only 100 ms have passed since the third order, but the clock now stands a minute earlier. A
  // last tap that seems to lie in the future must not block new ones, so this makes 4.
  expect([...counts, await count(100)]).toEqual([1, 1, 2, 3, 4]);
});

test('a payment that fails, or of which the game server does not hear in time, ends as not paid', async () => {
  const [first, second] = [buy(cash[0]), buy(cash[1])];
  await t.run(100);
  const [a, b] = orders();
  // The connection may be lost behind the page of the SDK, whatever comes of the payment.
  server.dropLines();
  await t.run(50);
  tellSDK(E_SDKEvent.SDK_PayResult, false, a);
  tellSDK(E_SDKEvent.SDK_PayResult, true, b);
  await t.run(100);
  // The failed payment is settled right away. The other one is reported as paid but unknown to the
  // game server, so its buyer is still waiting, and the lost connection is back by now.
  expect([first.mock.calls, second.mock.calls, MyServer.wsClient?.isConnected]).toEqual([[[{ isSucc: false }]], [], true]);
  await t.run(1200);
  // The check has given up: the buyer is told that it failed, and neither an order nor a mark is
  // left to hold anything up. The tip tells him that the goods may still follow.
  expect([second.mock.calls, SDKMain.IN_CHECK_ORDER.size(), Reconnect.inSdkEvent.size()]).toEqual([[[{ isSucc: false }]], 0, 0]);
  expect(tips.mock.calls).toEqual([['支付结果还在确认，如已支付会自动发放']]);
  // Until it does, minutes later: the buyer sees once what he has got.
  await t.run(120_000);
  server.orders.get(b)?.pay();
  await t.run(500);
  // The SDK repeats its result after the server has already been paid. `slice(1)` leaves out the
  // earlier failure, and exactly one success must remain, so the repetition may not announce the
  // goods again.
  tellSDK(E_SDKEvent.SDK_PayResult, true, b);
  await t.run(500);
  expect(second.mock.calls.slice(1)).toMatchObject([[{ isSucc: true, res: { reward: {} } }]]);
});

test('who gives up a payment that might still follow is not told to wait for it', async () => {
  const done = buy();
  await t.run(100);
  // The trailing true says that the payment might still be made good. The buyer gets his failure,
  // but not the tip about a result still being confirmed, which is for payments reported as made.
  tellSDK(E_SDKEvent.SDK_PayResult, false, orders()[0], true);
  tellSDK(E_SDKEvent.SDK_PayCompensate, false);
  await t.run(2000);
  expect([done.mock.calls, tips.mock.calls]).toEqual([[[{ isSucc: false }]], []]);
});

test('without an SDK only developers pay, by saying so', async () => {
  SDKMain.sdkType = E_GameSDKType.None;
  const refused = buy();
  await t.run(100);
  // An ordinary player is not even shown the dialog; for a class without an open window the lookup
  // gives null.
  expect([refused.mock.calls, WndMgr.getWindowsByClass(WndConfirmDialog)]).toEqual([[[{ isSucc: false }]], null]);
  const [order] = server.orders.keys();
  const claimed = vi.fn();
  // The order exists on the server although the purchase was refused. Claiming it directly shows
  // that the server itself turns the player down, whatever the client does.
  MyServer.wsClient?.callApi('shop/PaySuccess', { order }).then(claimed);
  await t.run(50);
  expect(claimed.mock.calls[0][0].err.code).toBe(E_MsgCode.NoPermission);

  server = await startServer(t.platform, DEVELOPED);
  MyServer.init();
  await signIn(t);
  const done = buy();
  await t.run(500);
  // Confirming this dialog is how a developer says that he has paid. If the button is missing
  // nothing is tapped, and the test fails at its last expectation.
  const button = NodeUtils.getChildByName(WndMgr.getWindowsByClass(WndConfirmDialog), 'btn_confirm');
  if (button) t.tap(button);
  await t.run(100);
  expect(done.mock.calls[0]?.[0].isSucc).toBe(true);
});

test('a payment of which nobody hears the end holds nothing up for longer than a minute, and is rewarded all the same', async () => {
  const done = buy();
  await t.run(100);
  server.dropLines();
  await t.run(50_000);
  // The open payment still counts as being checked after 50 s, and for that long the lost
  // connection is not restored.
  expect([SDKMain.isCheckingOrder(), MyServer.wsClient?.isConnected]).toEqual([true, false]);
  await t.run(12_000);
  // 100 + 50,000 + 12,000 ms make a little over a minute since the purchase: the mark has run out
  // and the connection is back. The callback must outlive the mark, as the late payment below
  // still has to reach it.
  expect([SDKMain.isCheckingOrder(), MyServer.wsClient?.isConnected]).toEqual([false, true]);
  const [order] = orders();
  server.orders.get(order)?.pay();
  tellSDK(E_SDKEvent.SDK_PayResult, true, order);
  await t.run(500);
  expect(done.mock.calls[0]?.[0].isSucc).toBe(true);
});

test('who asks for a second video while the first is not ready is rewarded for one', async () => {
  const [first, second] = [vi.fn(), vi.fn()];
  for (const onReward of [first, second]) {
    SDKMain.playAd(E_PlayAdType.ClickGold, onReward);
    await t.run(100);
  }
  tellSDK(E_SDKEvent.AD_CB_Reward);
  await t.run(100);
  // The second request takes the place of the first, so the single reward goes to its callback,
  // and no mark stays behind for the one that was replaced.
  expect([first.mock.calls.length, second.mock.calls.length, Reconnect.inSdkEvent.size()]).toEqual([0, 1, 0]);
});

test('the video of one player, ending late, neither rewards the next one nor takes anything from him', async () => {
  const told = vi.fn();
  // `told` serves as both callbacks, so a reward as well as a failure would show up in it. Another
  // player signs in before each result arrives.
  for (const result of [E_SDKEvent.AD_CB_Reward, E_SDKEvent.AD_CB_Close] as const) {
    SDKMain.playAd(E_PlayAdType.ClickGold, told, told);
    await t.run(100);
    MyServer.init();
    await signIn(t, `after ${result}`);
    tellSDK(result);
    await t.run(500);
  }
  // Two requests prove that both videos did reach the SDK; without them the silence of `told`
  // would mean nothing.
  expect([asked.mock.calls.length, told.mock.calls]).toEqual([2, []]);
});

test('the first result of an advertisement counts, even when several come within one event', async () => {
  const [onReward, onFail] = [vi.fn(), vi.fn()];
  SDKMain.playAd(E_PlayAdType.ClickGold, onReward, onFail);
  await t.run(100);
  expect([asked.mock.calls, Reconnect.inSdkEvent.getKeys()]).toEqual([[[E_PlayAdType.ClickGold]], ['play_ad']]);
  // The connection is lost behind the video; the player is brought back before he gets his reward.
  server.dropLines();
  await t.run(100);
  // Both results are told within one handler, so no frame passes between them. The first has to
  // settle the advertisement by itself, before any later step could do it.
  IAsync.on('several at once', t, () => {
    tellSDK(E_SDKEvent.AD_CB_Reward);
    tellSDK(E_SDKEvent.AD_CB_PlayFailed);
    return true;
  });
  IAsync.dispatch('several at once');
  // The line is down at this moment, so the reward is held back until the connection has been
  // restored.
  expect(onReward).not.toHaveBeenCalled();
  await t.run(500);
  expect([onReward.mock.calls.length, onFail.mock.calls.length, tips.mock.calls]).toEqual([1, 0, []]);
  expect([MyServer.wsClient?.isConnected, Reconnect.inSdkEvent.size(), WndMgr.hideLayer.children.length]).toEqual([true, 0, 0]);
});

test('an advertisement that is refused or fails gives nothing, nor does one whose watcher never comes back', async () => {
  const onReward = vi.fn();
  const play = async (): Promise<ReturnType<typeof vi.fn>> => {
    const onFail = vi.fn();
    SDKMain.playAd(E_PlayAdType.ClickGold, onReward, onFail);
    await t.run(100);
    return onFail;
  };
  server.trouble.refusals.set('ad/PlayAd', E_MsgCode.CountFull);
  // The server is asked before the SDK: when it refuses, the caller fails and no video is
  // requested.
  expect([(await play()).mock.calls.length, asked.mock.calls]).toEqual([1, []]);
  server.trouble.refusals.clear();

  const failed = await play();
  tellSDK(E_SDKEvent.AD_CB_PlayFailed);
  await t.run(100);
  expect([failed.mock.calls.length, tips.mock.lastCall]).toEqual([1, ['广告播放失败！']]);

  // Loses the line during a video and keeps the server down for `ms` after the reward was told.
  // `isDown` prevents a new connection, `dropLines` ends the present one; the last 2 s leave time
  // to connect again.
  const watchOffline = async (ms: number): Promise<ReturnType<typeof vi.fn>> => {
    const lost = await play();
    server.trouble.isDown = true;
    server.dropLines();
    await t.run(50);
    tellSDK(E_SDKEvent.AD_CB_Reward);
    await t.run(ms);
    server.trouble.isDown = false;
    await t.run(2000);
    return lost;
  };
  // For as long as the player is not told that he is offline, he gets what he has watched it for.
  const late = await watchOffline(7000);
  // After 7 s offline the reward is still given, once the server can be reached.
  expect([late.mock.calls.length, onReward.mock.calls.length, MyServer.isReady]).toEqual([0, 1, true]);
  const lost = await watchOffline(11_000);
  // After 11 s the offline window is there and the failure callback is called. The reward count
  // stays at 1, the one from the earlier round.
  expect([lost.mock.calls.length, onReward.mock.calls.length, MyServer.bOfflineTipWndExist]).toEqual([1, 1, true]);
});

test('after minutes in another app the line is gone: what was watched or paid there counts', async () => {
  const onReward = vi.fn();
  SDKMain.playAd(E_PlayAdType.ClickGold, onReward);
  const done = buy();
  await t.run(100);
  // The advertisement was requested first and has no order, hence the search instead of taking the
  // first entry.
  const order = orders().find((one) => one) ?? '';
  server.orders.get(order)?.pay();
  server.dropLines();
  // The results come first, then the frame in which the mark has run out.
  t.clock.advance(3 * 60_000);
  tellSDK(E_SDKEvent.AD_CB_Reward);
  tellSDK(E_SDKEvent.SDK_PayResult, true, order);
  await t.run(3000);
  expect([onReward.mock.calls.length, done.mock.calls[0]?.[0].isSucc]).toEqual([1, true]);
});

test('a payment ends with a word, also when the line breaks before the goods are named', async () => {
  SDKMain.sdkType = E_GameSDKType.None;
  server = await startServer(t.platform, DEVELOPED);
  MyServer.init();
  await signIn(t);
  const done = buy();
  await t.run(500);
  // The spy lets the calls through and only records them. This way the line can be cut at the very
  // moment when the status of the order has been asked for and the goods are not yet named.
  const call = vi.spyOn(MyServer, 'deliver');
  const button = NodeUtils.getChildByName(WndMgr.getWindowsByClass(WndConfirmDialog), 'btn_confirm');
  if (button) t.tap(button);
  await t.until(() => call.mock.calls.some(([name]) => name === 'shop/OrderStatus'));
  server.trouble.isDown = true;
  server.dropLines();
  await t.run(3000);
  // As long as the server is down the buyer hears nothing, not even a failure; the success comes
  // after the connection is back.
  expect(done).not.toHaveBeenCalled();
  server.trouble.isDown = false;
  await t.run(3000);
  expect(done.mock.calls[0]?.[0]).toMatchObject({ isSucc: true, res: { reward: {} } });
  call.mockRestore();
});

test('the role is reported once the tables are there, to everybody who asked', () => {
  const told = vi.fn();
  ExcelData.inLoading = true;
  SDKMain.getRoleInfo(told, true);
  // A second caller must not push out the first. Each also keeps its own flag, which comes back as
  // `new_create`.
  SDKMain.getRoleInfo(told);
  for (let i = 0; i < 40; i++) t.step();
  ExcelData.inLoading = false;
  // Checked before the next step, this covers the 40 steps during loading: clearing the flag does
  // not report anything by itself.
  expect(told).not.toHaveBeenCalled();
  for (let i = 0; i < 40; i++) t.step();
  const [first, second] = told.mock.calls.map(([text]) => Object.fromEntries(pairs(text)));
  expect([first, second]).toMatchObject([{ new_create: 'true', role_name: 'tester', guild_name: '无' }, { new_create: 'false' }]);
});

test('roles on other servers are told from the own one', () => {
  // One server without a role and one with the role of the signed-in player. By default his own
  // role does not count, so the list is empty; with false it does. A missing list counts as empty.
  SDKMain.serverList = [{}, { playerInfo: { nickName: 'tester' } }];
  expect([SDKMain.isRoleListEmpty(), SDKMain.isRoleListEmpty(false)]).toEqual([true, false]);
  SDKMain.serverList = null;
  expect(SDKMain.isRoleListEmpty()).toBe(true);
});

test('without an SDK its other requests are answered by the game itself', () => {
  const reLogin = vi.spyOn(gameHooks, 'reLogin').mockImplementation(() => {});
  // 1 and 2 open one window each; 3 is no known agreement and leads to the tip expected below.
  for (const agreement of [1, 2, 3]) tellSDK(E_SDKEvent.SDK_ShowPrivacy, agreement);
  tellSDK(E_SDKEvent.SDK_Logout);
  tellSDK(E_SDKEvent.SDK_Exit);
  expect([WndUserProt, WndPrivacy].map((wnd) => WndMgr.isWindowsInStack(wnd))).toEqual([true, true]);
  // The exit is not carried out within the event but in the next step, so the count is still 0
  // here and 1 after stepping.
  expect([tips.mock.calls, reLogin.mock.calls.length, t.platform.exits]).toEqual([[['未知的协议ID！']], 1, 0]);
  t.step();
  expect(t.platform.exits).toBe(1);
  reLogin.mockRestore();
});

test('whoever may skip advertisements gets the reward at once; without an SDK the server decides', async () => {
  const [onReward, onFail] = [vi.fn(), vi.fn()];
  SDKMain.sdkType = E_GameSDKType.None;
  server.trouble.refusals.set('ad/PlayAd', E_MsgCode.CountFull);
  // Without an SDK there is no video to show, so the answer of the server decides: a refusal calls
  // `onFail`, and consent gives the reward directly.
  SystemUtils.playAd(E_PlayAdType.ClickGold, onReward, onFail);
  await t.run(100);
  expect([onReward.mock.calls.length, onFail.mock.calls.length]).toEqual([0, 1]);
  server.trouble.refusals.clear();
  SystemUtils.playAd(E_PlayAdType.ClickGold, onReward, onFail);
  await t.run(100);
  expect(onReward).toHaveBeenCalledTimes(1);

  const skips = vi.spyOn(SDManagePrivilege, 'isCanSkipAd').mockReturnValue(true);
  SDKMain.sdkType = E_GameSDKType.Wechat;
  SystemUtils.playAd(E_PlayAdType.ClickGold, onReward, onFail);
  // No time has passed since the call, so the reward was given within it. `asked` is empty for the
  // whole test: the SDK was never involved.
  expect([onReward.mock.calls.length, asked.mock.calls]).toEqual([2, []]);
  skips.mockRestore();
});
