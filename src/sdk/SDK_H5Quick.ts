// The channel SDK as web pages offer it: an object of the page, whose answers go the same way as those of the native one.
import { IAsync } from '../api/event/IAsync';
import { isDev } from '../api/net/settings';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { ITimer } from '../api/timer/ITimer';
import { assign } from '../api/utils/assign';
import { platform } from '../engine';
import { E_AsyncEvent, E_SDKEvent } from '../shared/enums';
import { forwardRequests, hearAnswers, loginAnswer } from './channel';
import { hideMissing, productCode } from './common';
import { hearSDK, tellSDK } from './events';
import { SDKMain } from './SDKMain';

/**
 * A truthy status means success, and only then is data read. Otherwise the message decides between
 * "cancel" and "failed".
 */
interface LoginResult {
  readonly status?: unknown;
  readonly message?: string;
  readonly data?: {
    readonly uid?: string | number;
    readonly token?: string;
    readonly username?: string;
    readonly channelId?: string | number;
  };
}

/** What the game uses of the page's object. */
export interface QuickSDK {
  init(code: string, key: string, debug: boolean, done: () => void): void;
  login(done: (result: LoginResult) => void): void;
  logout(done: () => void): void;
  pay(record: string, done: () => void): void;
  uploadGameRoleInfo(record: string, done: () => void): void;
  getExtendsVal(key: string, done: () => void): void;
  setSwitchAccountNotification(done: (result: LoginResult) => void): void;
  setLogoutNotification(done: () => void): void;
}

/**
 * Counted in frames: at 60 frames a second it is about 10.3 seconds, at 30 about twice that.
 */
const LOGOUT_FRAMES = 618;
/** The page needs a moment to find its connection again. */
const BACK_MS = 100;

/**
 * Looked up anew on each use and not kept, so the answer follows what the page offers at that
 * moment. Callers must expect undefined.
 */
const sdk = (): QuickSDK | undefined => platform.modules['QuickSDK'] as QuickSDK | undefined;

/**
 * Raises H5CB, which init listens to, so that answers of the page take the same way through
 * hearAnswers whichever command they belong to.
 */
function answer(type: string, result: string, extra = ''): void {
  tellSDK(E_SDKEvent.H5CB, type.trim(), result.trim(), extra.trim());
}

/**
 * Commands of the game come in through callSdk, and the page's callbacks go out through answer as
 * a type and a text. A successful login also leaves the user's id and name here, for the role and
 * payment records that follow.
 */
export class SDK_H5Quick {
  /**
   * Written by getUserInfo on each successful login or switch of account, and read by who. Until
   * then it is 0.
   */
  static uid: string | number = 0;
  static username = '';

  static isMe(): boolean {
    return !!sdk();
  }

  static init(): void {
    SDKMain.channelName = 'quickSdkH5';
    hideMissing();
    forwardRequests(SDK_H5Quick, SDK_H5Quick.callSdk);
    // A switched account gives the same text as a login and also replaces the stored uid and
    // username. Without the page's object both notifications are skipped.
    sdk()?.setSwitchAccountNotification((result) => answer('switch_account', SDK_H5Quick.loginText(result)));
    sdk()?.setLogoutNotification(() => answer('sdk_logout', 'success'));
    // The results hold tokens: only their first word may be read.
    hearSDK(SDK_H5Quick, {
      [E_SDKEvent.H5CB]: (type, result) => console.log(`sdk_cb ${type} -> ${result.split(SDKMain.PARAM_JOIN_SPLIT)[0]}`),
    });
    // The test for "cancel" fits the word that loginText gives when the player closes the login.
    hearAnswers(
      SDK_H5Quick,
      E_SDKEvent.H5CB,
      loginAnswer((result) => result.startsWith('cancel')),
    );
  }

  /**
   * Runs one command on the page's object. Commands without a case are ignored in silence, and a
   * page without the object only gets a line in the log, with no answer to the caller.
   */
  static callSdk(command: string, parameter = ''): void {
    const quick = sdk();
    if (!quick) {
      console.log('can not find quick h5 sdk.');
      return;
    }
    // For calls whose callback carries nothing that the game waits for: it is logged and not
    // passed on as an answer.
    const noted = (): void => console.log(`${command} answered`);
    switch (command) {
      case 'sdk_init':
        // The callback has no result, so being called at all counts as success.
        quick.init(productCode('channel'), productCode('channelKey'), isDev(), () => answer(command, 'success'));
        break;
      case 'sdk_login':
      case 'sdk_slience_login':
        // The answer carries the command that asked, so a silent login can be told from a normal
        // one. The parameter goes back with it as the extra text.
        quick.login((result) => answer(command, SDK_H5Quick.loginText(result), parameter));
        break;
      case 'sdk_logout':
        SDK_H5Quick.logout(quick);
        break;
      case 'sdk_pay':
        quick.pay(JSON.stringify(payRecord(parameter)), noted);
        // The callback of pay is only logged; the game learns of the end of the payment through
        // the listeners set up here. The order number must be the one that the server will name.
        SDK_H5Quick.awaitPayment(SDKMain.splitParamMap(parameter).get('order') ?? '');
        break;
      case 'sdk_preventing_addiction':
        quick.getExtendsVal('', noted);
        break;
      case 'sdk_set_role_info':
        quick.uploadGameRoleInfo(JSON.stringify(roleRecord(parameter)), noted);
    }
  }

  /**
   * Gives one of three forms: "success" with the user's data behind it, "cancel", or "failed" for
   * any other message or none.
   */
  private static loginText(result: LoginResult): string {
    if (result.status) return SDK_H5Quick.getUserInfo(result);
    return result.message === 'cancel' ? 'cancel' : 'failed';
  }

  /** What the login server reads, behind the status word. */
  private static getUserInfo({ data = {} }: LoginResult): string {
    const { uid = 0, token, username = '', channelId } = data;
    // Stored before the text is passed on, so that a listener that sends a role record at once
    // already finds the new user. Fields that are missing reset to 0 and an empty name.
    assign(SDK_H5Quick, { uid, username });
    const pairs = ['uid', uid, 'name', username, 'token', token, 'loginType', 'H5Quick', 'slience', false];
    // The status word must stay in front of the first separator: the log in init cuts there, which
    // keeps the token out of it.
    return `success${SDKMain.PARAM_JOIN_SPLIT}${SDKMain.joinParam([...pairs, 'channelId', channelId, 'channel_token', 'none'])}`;
  }

  /** Some channels never confirm it. */
  private static logout(quick: QuickSDK): void {
    // The callback and the timer both lead to end, and the flag lets only the first of them
    // answer. A confirmation after the time has run out changes nothing.
    let isOut = false;
    const end = (): void => {
      if (!isOut) answer('sdk_logout', 'success');
      isOut = true;
    };
    quick.logout(end);
    ITimer.frameOnce(LOGOUT_FRAMES, SDK_H5Quick, end);
  }

  /** The SDK does not tell of payments. The game asks its server when the player is back, or when that has heard of one. */
  private static awaitPayment(order: string): void {
    // Shared by both listeners below, so that the result of an order is told once, whether the
    // player's return or the server's message comes first.
    let isTold = false;
    const end = (): void => {
      if (!isTold) tellSDK(E_SDKEvent.SDK_PayResult, true, order);
      isTold = true;
    };
    // The flag is tested here and again in end, because the server's message may arrive during the
    // 100 ms of waiting.
    IAsync.on(E_AsyncEvent.H5GameVisibilityState, WndMgr.gameRunNode, (visible) => {
      if (visible && !isTold) ITimer.once(BACK_MS, WndMgr.gameRunNode, end);
      return visible;
    });
    // Messages about other orders are passed over; only the order of this payment ends the
    // waiting.
    IAsync.on(E_AsyncEvent.ServerPaySuccess, WndMgr.gameRunNode, (paid) => {
      if (paid === order) end();
      return isTold;
    });
  }
}

// ---- records in the channel's form ----

type Params = ReturnType<typeof SDKMain.splitParamMap>;

/**
 * Fields common to both records. The fallbacks use ||, so an empty text is replaced as well as a
 * missing one. The user comes from the last login, which must therefore precede any record.
 */
const who = (params: Params) => ({
  productCode: productCode('channel'),
  uid: SDK_H5Quick.uid,
  username: SDK_H5Quick.username,
  userRoleId: params.get('role_id') || '',
  userRoleName: params.get('role_name') || '馆长',
  serverId: params.get('server_id') || '1',
});

/**
 * Builds the role record from the joined parameter text. The creation time goes from milliseconds
 * to whole seconds: 1700000000999 becomes 1700000000. A level given as the text "0" stays 0, since
 * that text is truthy; only a missing or empty one becomes 1.
 */
function roleRecord(text: string): object {
  const params = SDKMain.splitParamMap(text);
  return {
    ...who(params),
    isCreateRole: params.get('new_create') === 'true',
    roleCreateTime: Math.floor(Number(params.get('role_create_time') || ITimer.getClientTime()) / 1000),
    serverName: params.get('server_name') || '首服',
    userRoleBalance: Number(params.get('balance') || 0),
    vipLevel: Number(params.get('vip_level') || 0),
    userRoleLevel: Number(params.get('role_level') || 1),
    gameRolePower: Number(params.get('role_power') || 0),
    partyId: 1,
    partyName: params.get('guild_name') || '无',
    gameRoleGender: '男',
    partyRoleId: 1,
    partyRoleName: '帮主',
    professionId: '0',
    profession: '成员',
    friendlist: '',
  };
}

/**
 * Builds the payment record. The amount stays text, just as the game gave it, while level and
 * count become numbers. cpOrderNo is the same "order" entry that callSdk hands to awaitPayment.
 */
function payRecord(text: string): object {
  const params = SDKMain.splitParamMap(text);
  return {
    ...who(params),
    userServer: params.get('server_name') || '首服',
    userLevel: Number(params.get('role_level') || 1),
    cpOrderNo: params.get('order') || '',
    amount: params.get('amount') || '0.01',
    subject: params.get('name') || '',
    desc: params.get('desc') || '',
    callbackUrl: '',
    extrasParams: params.get('extras') || '',
    goodsId: params.get('goods_id') || '1',
    count: Number(params.get('count') || 1),
    quantifier: '个',
  };
}
