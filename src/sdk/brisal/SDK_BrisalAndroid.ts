// The publisher's SDK in the Android app. Payments go through a web page of the publisher.
import { ISync } from '../../api/event/ISync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { E_SDKEvent } from '../../shared/enums';
import { hearAnswers, isOk, loginAnswer } from '../channel';
import { productCode, showAgreement } from '../common';
import { hearSDK, type SDKEventArgs, tellSDK } from '../events';
import { SDK_AD_TaKu } from '../SDK_AD_TaKu';
import { callNative, SDK_Android } from '../SDK_Android';
import { SDKMain } from '../SDKMain';
import { Brisal_Track_Event, SDK_Brisal } from './SDK_Brisal';

/** The page covers the game for so long at least; behind it, time stands still. */
const PAGE_MS = 1680;

const call = (command: string, parameter?: string): void => callNative('sdk/MyBrisalBridge', command, parameter);

/**
 * Links the game's events to the native bridge of the publisher. Events queued by SDK_Brisal go
 * out as JSON, and the native answer comes back through AndroidCB to the reply that was kept for
 * it.
 */
export class SDK_BrisalAndroid {
  /**
   * A single place is enough for the queue's way of working: SDK_Brisal hands over one event and
   * waits for its answer, or until its patience ends, before the next.
   */
  private static trackCallback: ((ok: boolean, info: string) => void) | null = null;

  static init(): void {
    SDKMain.channelName = productCode('publisherAndroid');
    SDK_Android.init();
    SDK_Brisal.init();
    SDK_BrisalAndroid.initSdk();
    SDK_AD_TaKu.init();
    hearSDK(SDK_BrisalAndroid, { [E_SDKEvent.SDK_CreateRole]: () => void SDK_Brisal.track('role_info', whoAndWhere()) });
  }

  private static initSdk(): void {
    hearSDK(SDK_BrisalAndroid, {
      [E_SDKEvent.SDK_Init]: () => call('sdk_init'),
      [E_SDKEvent.SDK_Login]: () => call('sdk_login'),
      [E_SDKEvent.SDK_Logout]: () => call('sdk_logout'),
      [E_SDKEvent.SDK_Pay]: SDK_BrisalAndroid.sdkPay,
      [E_SDKEvent.SDK_ShowPrivacy]: showAgreement,
    });
    ISync.on(Brisal_Track_Event, SDK_BrisalAndroid, (event, reply) => {
      // Kept before the native call, so that an answer arriving during the call already finds it.
      SDK_BrisalAndroid.trackCallback = reply;
      call('sdk_track', JSON.stringify(event));
    });
    // No login result is matched by this test, whereas the web version matches those that begin
    // with "cancel".
    const login = loginAnswer(() => false);
    hearAnswers(SDK_BrisalAndroid, E_SDKEvent.AndroidCB, login, {
      sdk_track: (result, info) => SDK_BrisalAndroid.trackCallback?.(isOk(result), info),
    });
  }

  /**
   * Reports the order, starts listening for its confirmation, and only then opens the payment
   * page, so that the confirmation cannot come before its listener.
   */
  private static sdkPay(_params: string, { order = '', amount = 0, payUrl = '' }: SDKEventArgs[E_SDKEvent.SDK_Pay][1]): void {
    // Rounded because the product may miss the whole number: 19.99 * 100 gives 1998.9999999999998,
    // which becomes 1999.
    const money = Math.round(amount * 100);
    // Used for "#order" and again for "#paid", so both events carry the same trade number, sums
    // and creation time.
    const about = {
      ...whoAndWhere(),
      trade_no: order,
      goods_price: money, // in fen, as the next
      pay_money: money,
      create_time: TimerUtils.toRfc3339(ITimer.getServerTime()),
    };
    SDK_Brisal.track('#order', about);
    hearSDK(WndMgr.gameRunNode, {
      // Confirmations of other orders are passed over, so several payments can wait side by side.
      [E_SDKEvent.SDK_PayCheckStatus]: (paid) => {
        if (paid === order) SDK_Brisal.track('#paid', { ...about, pay_type: '微信H5' });
        return paid === order;
      },
    });
    tellSDK(E_SDKEvent.OpenWebview, payUrl, ['Referer', productCode('publisherPayDomain')]);
    // Says that the page has been shown for this order, not that money has arrived; "#paid"
    // depends on SDK_PayCheckStatus alone.
    ITimer.once(PAGE_MS, WndMgr.gameRunNode, () => tellSDK(E_SDKEvent.SDK_PayResult, true, order));
  }
}

/**
 * Read afresh on each call, so the events name the player and the server of that moment.
 */
function whoAndWhere(): Record<string, unknown> {
  const { playerId, playerInfo } = MyServer.sdPlayer;
  return { '#role_id': playerId, '#game_area': playerInfo.serverId };
}
