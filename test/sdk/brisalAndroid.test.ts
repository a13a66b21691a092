/*
 * Follows one cash purchase in the publisher's Android app from start to report. HeadlessNative
 * records the commands the game sends, and the test plays the other side through onAnswer, while a
 * local server keeps the orders. The steps build on each other: SDK start, login, payment, then
 * the tracked events.
 */
import { expect, test, vi } from 'vitest';
import { settings } from '../../src/api/net/settings';
import { assign } from '../../src/api/utils/assign';
import { CDShopGoods } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { HeadlessNative } from '../../src/engine/platform/HeadlessNative';
import { startHeadless } from '../../src/engine/testing';
import { hearSDK, tellSDK } from '../../src/sdk/events';
import { SDKMain } from '../../src/sdk/SDKMain';
import { E_GameSDKType, E_GoodsBuyMethod, E_SDKEvent } from '../../src/shared/enums';
import { signIn, startServer } from '../support/server';
import { loadTables } from '../support/tables';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
const native = new HeadlessNative();
assign(t.platform, { native, isApp: true, os: 'android' });
settings.productCodes = { publisherAndroid: 'code', publisherPayDomain: 'pay.example', takuApp: 'app', takuKey: 'key', takuVideo: 'ad' };

/**
 * In a recorded call, element 2 is the command and element 3 its parameter text. The search covers
 * the whole run, so index 0 is the first request.
 */
const asked = (command: string): string[] => native.calls.filter((one) => one[2] === command).map((one) => one[3]);

test("a purchase in the publisher's app: paid on a web page, checked by the server, told to the publisher", async () => {
  SDKMain.init(E_GameSDKType.Android_Brisal);
  const server = await startServer(t.platform);
  MyServer.init();
  await signIn(t);
  tellSDK(E_SDKEvent.SDK_Init);
  native.onAnswer?.('sdk_init', 'success', '');
  expect([SDKMain.sdkInitStatus, SDKMain.splitParamMap(asked('ad_init')[0]).getValues()]).toEqual([1, ['ad', 'app', 'key']]);

  const signedIn = vi.fn();
  hearSDK(t, { [E_SDKEvent.SDK_LoginResult]: (...result) => void signedIn(...result) });
  tellSDK(E_SDKEvent.SDK_Login);
  // Parameters travel as text, with ~;~;~ between entries and ~;=;~ between key and value: here
  // uid is 7. Listeners get the text unchanged.
  native.onAnswer?.('sdk_login', 'success~;~;~uid~;=;~7', '');
  expect(signedIn.mock.calls).toEqual([[true, 'success~;~;~uid~;=;~7']]);

  const goods = CDShopGoods.dataMap.getValues().find((one) => one.currencyType[0] === E_GoodsBuyMethod.Cash && one.buyPrice[0] > 0);
  const done = vi.fn();
  SDKMain.pay({ goodsId: goods?.id ?? 0, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 }, done);
  await t.run(1000);
  expect(SDKMain.splitParamMap(asked('open_webview')[0]).get('header_value')).toBe('pay.example');
  // Payment is settled on the server alone; no native answer is given, and the client still
  // reports success within the next second.
  for (const { pay } of server.orders.values()) pay();
  await t.run(1000);
  expect(done.mock.calls[0][0].isSucc).toBe(true);

  // An event has to be answered before the next one goes. Six rounds for four events leave two in
  // which a repeat would show.
  for (let i = 0; i < 6; i++) {
    native.onAnswer?.('sdk_track', 'success', '');
    await t.run(310);
  }
  const events = asked('sdk_track').map((text) => JSON.parse(text));
  expect(events.map(({ event }) => event)).toEqual(['goods_order', '#order', '#paid', 'goods_pay']);
  // The price is told in hundredths: 6 becomes 600.
  expect(events[2].properties).toMatchObject({ goods_price: (goods?.buyPrice[0] ?? 0) * 100, pay_type: '微信H5', '#game_area': 's1' });
});
