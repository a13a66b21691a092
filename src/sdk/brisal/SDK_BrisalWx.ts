// The publisher's SDK on the mini-game platform: a module that the publisher brings along.

import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { platform } from '../../engine';
import { E_AsyncEvent, E_SDKEvent, E_SyncEvent, type E_WeChatShareType } from '../../shared/enums';
import { productCode, readJson, showAgreement } from '../common';
import { hearSDK, tellSDK } from '../events';
import { SDKMain } from '../SDKMain';
import { WeChatVideoAd } from '../wechat/WeChatVideoAd';
import { Brisal_Track_Event, SDK_Brisal, type TrackEvent } from './SDK_Brisal';

/** Code 0 means that it worked. */
export interface Answer<D = unknown> {
  readonly code: number;
  readonly data?: D | null;
}
/**
 * One callback serves success and failure alike, so each caller has to look at `code` itself.
 */
interface Callbacks<D = unknown> {
  complete(answer: Answer<D>): void;
}

interface LoginData {
  readonly login_openid?: string;
  readonly openid?: string;
  readonly oldopenid?: string;
}
/**
 * The ids stay `unknown` because getShareData passes them on unchanged and never reads them.
 */
interface ShareData {
  readonly trigger?: { readonly id: unknown; readonly type: unknown; readonly tag: unknown };
  readonly content?: { readonly material_id: unknown; readonly landing_id: unknown; readonly material_type: unknown };
  readonly strategy?: { readonly id: unknown; readonly type: unknown; readonly region: unknown };
}
interface TextCheck {
  readonly result?: { readonly suggest?: string };
  readonly detail?: readonly {
    readonly strategy?: string;
    readonly keyword?: string;
    readonly content?: string;
    readonly words?: string | readonly string[];
    readonly suggestion?: string;
    readonly suggest?: string;
  }[];
}

/** What the game uses of the module's class. */
export interface ChannelSDK {
  login(options: { version: string; method: string }, callbacks: Callbacks<LoginData>): void;
  pay(options: object, callbacks: Callbacks): void;
  /**
   * Unlike the other calls this one answers at once. Code 0 means that an order is waiting, and
   * the whole answer is then handed to compensatePayOrder.
   */
  checkHasCompensatePayOrder(): Answer | undefined;
  compensatePayOrder(order: Answer, callbacks: Callbacks): void;
  share(request: object, callbacks: Callbacks): void;
  shareSchedulingReport(report: object, callbacks: Callbacks): void;
  getShareData(record: object, callbacks: Callbacks<ShareData>): void;
  track(callbacks: Callbacks, event: TrackEvent): void;
  msgSecCheck(options: { content: string; scene: number }, callbacks: Callbacks<TextCheck>): void;
  _openCustomerServiceConversation(callbacks: Callbacks, options: object): void;
  decryptionDate(options: { encrypted_data: string; iv: string }, callbacks: Callbacks<{ decode_data?: string }>): void;
}
export type ChannelClass = new (options: Callbacks & Readonly<Record<string, unknown>>) => ChannelSDK;

/**
 * The request is kept because its `func` is needed again when the outcome is reported.
 */
interface Share {
  readonly request: { readonly func: string; readonly query?: string };
  isConfirmed: boolean;
  /** Whether it counts, once the player is back. */
  result?: boolean;
}

/**
 * For calls whose outcome changes nothing in the game: the code only goes to the log.
 */
const logged = (what: string): Callbacks => ({ complete: ({ code }) => console.log(`${what}: ${code}`) });

export class SDK_BrisalWx {
  /**
   * Null until initSdk has found the module's class; until then the calls through `?.` are
   * skipped.
   */
  private static sdk: ChannelSDK | null = null;
  /**
   * Stays true after the first success, while `SDKMain.sdkInitStatus` follows the latest attempt.
   */
  static initSuccess = false;
  private static sdkLoginData: LoginData | null = null;
  /** The last share of each kind, until the publisher has heard what became of it. */
  private static readonly shares = new Map<number, Share>();

  /**
   * Only connects the listeners. The module's object is made later, when SDK_Init arrives.
   */
  static init(): void {
    SDKMain.channelName = productCode('publisher');
    SDK_Brisal.init();
    WeChatVideoAd.init(productCode('publisherVideo'));
    hearSDK(SDK_BrisalWx, {
      [E_SDKEvent.SDK_Init]: SDK_BrisalWx.initSdk,
      [E_SDKEvent.SDK_Login]: SDK_BrisalWx.login,
      [E_SDKEvent.SDK_Pay]: SDK_BrisalWx.pay,
      [E_SDKEvent.AD_CB_Reward]: () => SDK_BrisalWx.reportAd(true),
      [E_SDKEvent.AD_CB_Close]: () => SDK_BrisalWx.reportAd(false),
      [E_SDKEvent.SDK_SlienceLogin]: () => console.log('暂不支持静默登录'),
      [E_SDKEvent.SDK_SetLogoutCB]: () => console.log('暂不支持登出'),
      [E_SDKEvent.SDK_Logout]: () => console.log('暂不支持登出'),
      [E_SDKEvent.SDK_ShowPrivacy]: showAgreement,
    });
    // The array carries a value back to the sender: setting its first element says that the share
    // has been taken over here.
    ISync.on(E_SyncEvent.WX_Share, SDK_BrisalWx, (shareType, { query }, handled) => {
      handled[0] = true;
      SDK_BrisalWx.share(shareType, query);
    });
    // The outcome goes to the latest share of that kind. With none pending, reportShareResult
    // returns at once.
    IAsync.on(E_AsyncEvent.ShareResult, SDK_BrisalWx, (ok, _tag, shareType) => {
      const share = SDK_BrisalWx.shares.get(shareType);
      if (share) share.result = ok;
      SDK_BrisalWx.reportShareResult(shareType);
    });
    // Answers 1 when login data is held and -1 when it is not; in the second case openService
    // returns without doing anything.
    ISync.on(E_SyncEvent.GameCustomerService, SDK_BrisalWx, (answer) => {
      answer[0] = SDK_BrisalWx.sdkLoginData ? 1 : -1;
      SDK_BrisalWx.openService();
    });
    ISync.on(Brisal_Track_Event, SDK_BrisalWx, (event, reply) =>
      SDK_BrisalWx.sdk?.track({ complete: (answer) => reply(answer.code === 0, answer) }, event),
    );
  }

  /** Again after each failure. */
  private static initSdk(): void {
    // Serves both the module's answer and the case without a module. The status is set before
    // SDK_InitComplete is told, because that event carries no arguments and its listeners read the
    // status instead.
    const complete = ({ code }: Answer): void => {
      const ok = code === 0;
      SDKMain.sdkInitStatus = ok ? 1 : -1;
      SDK_BrisalWx.initSuccess ||= ok;
      if (ok) SDK_BrisalWx.initMsgSecCheck();
      else SuspendTip.add('SDK初始化失败，正在重试！');
      tellSDK(E_SDKEvent.SDK_InitComplete);
    };
    const Channel = platform.modules['3rd/channelSDK'] as ChannelClass | undefined;
    if (!Channel) {
      // Takes the same path as a failure told by the module, so the game still hears
      // SDK_InitComplete.
      complete({ code: -1 });
      return;
    }
    // One code stands for both product and channel. A missing setting gives an empty string and a
    // console warning, not an exception.
    const code = productCode('publisher');
    SDK_BrisalWx.sdk = new Channel({
      productId: code,
      channelId: code,
      cpid: productCode('publisherCpid'),
      baseUrlList: [productCode('publisherUrl')],
      gameImplType: productCode('publisherEngine'),
      complete,
    });
  }

  private static login(): void {
    const complete = ({ code, data }: Answer<LoginData>): void => {
      // Never null, so the fields can be read below and listeners get an object even when the
      // answer has no data.
      const held = (SDK_BrisalWx.sdkLoginData = data ?? {});
      tellSDK(E_SDKEvent.SDK_LoginResult, code === 0, held, true);
      if (code !== 0) return;
      // A frame later, so the search for an unsettled order starts only after this callback has
      // finished.
      ITimer.frameOnce(1, SDK_BrisalWx, SDK_BrisalWx.compensatePayOrder);
      // An answer without this id leaves the stored one as it was.
      if (held.login_openid) Loader.setLocalStorage('sdk_bs_login_open_id', held.login_openid, true);
    };
    SDK_BrisalWx.sdk?.login({ version: 'base', method: 'minigame' }, { complete });
  }

  // ---- payments ----

  private static pay(text: string): void {
    // The request arrives as one joined text. With an amount of 6, the tag becomes `Tiers6` and
    // the description 充值6元礼包.
    const params = SDKMain.splitParamMap(text);
    const [order, amount] = [params.get('order'), params.get('amount')];
    // The choice also decides `direct_send`: true with `wxpub`, false with `minigame_v2`.
    const payType = isApple() ? 'wxpub' : 'minigame_v2';
    const request = {
      pay_type: payType,
      goods_tag: `Tiers${amount}`,
      trade_no: order,
      indulge_auth: 0,
      is_debug: 0,
      env: 0,
      ext: {},
      direct_send: payType === 'wxpub',
      title: '点此链接进行充值',
      desc: `充值${amount}元礼包`,
      image: productCode('publisherPayPicture'),
    };
    // The pay type is joined behind the order, so the order stays first in the text. After a
    // failure the next frame looks for an order that can still be made good.
    const complete = ({ code }: Answer): void => {
      tellSDK(E_SDKEvent.SDK_PayResult, code === 0, `${order}${SDKMain.PARAM_JOIN_SPLIT}${payType}`, true);
      if (code !== 0) ITimer.frameOnce(1, SDK_BrisalWx, SDK_BrisalWx.compensatePayOrder);
    };
    SDK_BrisalWx.sdk?.pay(request, { complete });
  }

  /** An order may have been paid although its payment was reported as failed. */
  private static compensatePayOrder(): void {
    const { sdk } = SDK_BrisalWx;
    const order = sdk?.checkHasCompensatePayOrder();
    // False is told when there is no such order as well as when making it good failed, so
    // listeners cannot tell the two apart.
    const complete = ({ code }: Answer): void => tellSDK(E_SDKEvent.SDK_PayCompensate, code === 0);
    if (sdk && order?.code === 0) sdk.compensatePayOrder(order, { complete });
    else complete({ code: -1 });
  }

  // ---- shares and videos ----

  /** Title and picture are the publisher's. */
  private static share(shareType: E_WeChatShareType, query?: string): void {
    // The callback below holds this very object. If a second share of the same kind replaces it in
    // the map, a late confirmation of the first marks only the first, and the second keeps waiting
    // for its own.
    const share: Share = { request: { func: SDK_Brisal.getSharePoint(shareType), query }, isConfirmed: false };
    // Stored before the module is called, so that an immediate answer already finds it.
    SDK_BrisalWx.shares.set(shareType, share);
    const complete = ({ code }: Answer): void => {
      share.isConfirmed = code === 0;
      SDK_BrisalWx.reportShareResult(shareType);
    };
    SDK_BrisalWx.sdk?.share(share.request, { complete });
  }

  /** Whichever comes second reports: the publisher's confirmation, or the player's return. */
  private static reportShareResult(shareType: E_WeChatShareType): void {
    const share = SDK_BrisalWx.shares.get(shareType);
    // Compared with undefined because false is a real outcome that has to be reported too.
    // Example: the player returns first and `result` becomes true, but `isConfirmed` is still
    // false, so nothing is sent; code 0 then arrives and the second call reports. A share that the
    // module refuses is never reported and stays until the next of its kind replaces it.
    if (!share?.isConfirmed || share.result === undefined) return;
    // Removed before reporting, so a further event for this kind cannot send it twice.
    SDK_BrisalWx.shares.delete(shareType);
    SDK_BrisalWx.shareSchedulingReport(share.request.func, 'share', share.result);
  }

  /**
   * The point is looked up at the moment of the report, from the ad type that WeChatVideoAd holds
   * then.
   */
  private static reportAd(rewarded: boolean): void {
    SDK_BrisalWx.shareSchedulingReport(SDK_Brisal.getPlayAdPoint(WeChatVideoAd.reportPlayAdType), 'ad', rewarded);
  }

  /**
   * Shares and videos use the same form. `scheduling_event` says whether the share counted or the
   * video was rewarded.
   */
  private static shareSchedulingReport(func: string, scheduling_type: 'share' | 'ad', scheduling_event: boolean): void {
    const report = { func, transmits: '', scheduling_type, scheduling_event, platform: 'wechat', type: 'mini' };
    SDK_BrisalWx.sdk?.shareSchedulingReport(report, logged('shareSchedulingReport'));
  }

  /** Reports through which of the publisher's campaigns a share went. */
  static getShareData(record: object): void {
    const complete = ({ code, data }: Answer<ShareData>): void => {
      const { trigger, content, strategy } = data ?? {};
      // All three groups are needed, since the event takes fields from each; if one is missing,
      // nothing is tracked.
      if (code !== 0 || !trigger || !content || !strategy) {
        console.log('getShareData: 缺少必要属性');
        return;
      }
      SDK_Brisal.track('#share', {
        material_id: content.material_id,
        landing_id: content.landing_id,
        strategy_id: strategy.id,
        strategy_type: strategy.type,
        region: strategy.region,
        share_time: TimerUtils.getTimeDate(ITimer.getServerTime(), 9),
        result: 'success',
        trigger_id: trigger.id,
        trigger_type: trigger.type,
        trigger_tag: trigger.tag,
        material_type: content.material_type,
      });
    };
    SDK_BrisalWx.sdk?.getShareData(record, { complete });
  }

  // ---- services ----

  private static initMsgSecCheck(): void {
    // A start can succeed more than once. Without this, each success would add another listener,
    // and `done` would be called several times for one text.
    ISync.off(E_SyncEvent.MsgSecCheck, SDK_BrisalWx);
    ISync.on(E_SyncEvent.MsgSecCheck, SDK_BrisalWx, (text, scene, done) => {
      // Blank text is handed back without asking the module.
      if (!text.trim()) {
        done(text);
        return;
      }
      const complete = ({ code, data }: Answer<TextCheck>): void => {
        const { result, detail } = data ?? {};
        // The array check guards the search in the next line, as the answer comes from outside and
        // its type is only declared.
        const isRefused = code === 0 && result && result.suggest !== 'pass' && Array.isArray(detail);
        // A refusal needs an entry with the strategy `new_content`. Otherwise the text is handed
        // back unchanged, as it also is after an error code or a `pass`. Example: `suggest` is
        // `risky` and such an entry has the keyword `abc` and the suggestion `risky`; `done` then
        // gets `abc`, the entry's words and `risky`.
        const reason = isRefused ? detail.find((one) => one?.strategy === 'new_content') : null;
        if (reason) done(reason.keyword || reason.content || '', reason.words, reason.suggestion || reason.suggest);
        else done(text);
      };
      SDK_BrisalWx.sdk?.msgSecCheck({ content: text, scene }, { complete });
    });
  }

  private static openService(): void {
    const { sdkLoginData } = SDK_BrisalWx;
    if (!sdkLoginData) return;
    // `oldopenid` steps in when `openid` is missing or empty.
    const sessionFrom = JSON.stringify({ brisal_openid: sdkLoginData.openid || sdkLoginData.oldopenid });
    const options = { sessionFrom, params: '', func: 'CustomerService' };
    SDK_BrisalWx.sdk?._openCustomerServiceConversation(logged('openCustomerServiceConversation'), options);
  }

  /** What the platform gives only in encrypted form; null when it cannot be read. */
  static decrypt(encrypted_data: string, iv: string, done: (data: unknown) => void): void {
    // The code is not looked at: an answer without readable data becomes null through readJson, so
    // `done` needs to check only for that.
    const complete = ({ data }: Answer<{ decode_data?: string }>): void => done(readJson(data?.decode_data));
    SDK_BrisalWx.sdk?.decryptionDate({ encrypted_data, iv }, { complete });
  }
}

/** These devices pay through a message of the platform. */
function isApple(): boolean {
  // The mini-game's own system information comes first; the engine's `os` is used when there is no
  // mini-game object or its answer is empty.
  const system = platform.miniGame?.getSystemInfoSync().platform || platform.os;
  return system === 'ios' || system === 'mac';
}
