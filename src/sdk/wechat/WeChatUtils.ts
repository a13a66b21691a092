// What the game does directly with the mini-game platform, whatever SDK is in use. Elsewhere everything here says no.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ResCleaner } from '../../api/nodes/utils/ResCleaner';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { type MiniGameObject, platform, random, type ShareMessage } from '../../engine';
import { E_AsyncEvent, E_SDKEvent, E_SyncEvent, E_TaskType, E_WeChatShareType } from '../../shared/enums';
import { productCode } from '../common';
import { hearSDK, tellSDK } from '../events';
import { WeChatOnShowAction } from './WeChatOnShowAction';

declare module '../../api/event/events' {
  interface GameEvents {
    /** The game comes to the foreground. */
    Event_WX_OnShow: [];
  }
}

/** Raised whenever the game comes to the foreground. */
export const Event_WX_OnShow = 'Event_WX_OnShow';

const SHARE_TITLE = '你有73位好友正在玩...';
const SHARE_FAILURES = [
  '分享失败，请分享到30人群',
  '分享失败，请不要打扰同一个群',
  '分享失败，换一个群试试哦~',
  '分享失败，请进行有效分享~',
  '请真实分享，以支持创作者做出更好的产品！',
];
/** After so many failures in a row the next share counts. */
const MAX_FAILURES = 2;
/** How long the player was away (ms), and up to which number of 100 the share counts then. */
const CHANCES = [
  [2000, -1],
  [5000, 39],
  [Infinity, 79],
] as const;

type Done = (ok: boolean) => void;
type Question = Omit<Parameters<NonNullable<MiniGameObject['showModal']>>[0], 'success' | 'fail'>;

/** A whole number, both ends included. */
const upTo = (max: number): number => Math.floor(random() * (max + 1));

export class WeChatUtils {
  static initComplete = false;
  /** Whose invitation led here, until the login server knows of it. */
  static friendSharePlayerId = '';
  /** The game is in the player's list, or on his desktop. */
  static haveAddToMiniGame = false;
  static haveSaveToDesk = false;
  static shareFailCount = 0;
  static shareFailTipIndex = 0;
  private static hearsUpdates = false;

  static getWXInterface(): MiniGameObject | null {
    return platform.miniGame;
  }

  static initWX(): void {
    const wx = platform.miniGame;
    if (!wx || WeChatUtils.initComplete) return;
    WeChatUtils.initComplete = true;
    WeChatUtils.initSharpApp(wx);
    WeChatUtils.shareFailTipIndex ||= upTo(SHARE_FAILURES.length - 1);
    wx.onTouchEnd(({ changedTouches }) => {
      if (changedTouches.length) ISync.dispatch(E_SyncEvent.WX_TouchEnd, changedTouches);
    });
    // The platform ends games that go on growing.
    wx.onMemoryWarning?.(() => {
      NodeUtils.wantToCleanImageRes(true);
      ResCleaner.clean();
    });
    hearSDK(WeChatUtils, {
      [E_SDKEvent.CopyText]: (data) => {
        const answer = (result: 'success' | 'fail') => () => tellSDK(E_SDKEvent.CopyTextCB, result);
        wx.setClipboardData({ data, success: answer('success'), fail: answer('fail') });
      },
      [E_SDKEvent.PasteText]: () =>
        wx.getClipboardData({
          success: ({ data }) => tellSDK(E_SDKEvent.PasteTextCB, true, data || ''),
          fail: () => {
            tellSDK(E_SDKEvent.PasteTextCB, false, '');
            SuspendTip.add('内容黏贴失败！');
          },
        }),
    });
    WeChatOnShowAction.init();
    WeChatUtils.checkNewVersion();
  }

  // ---- sharing ----

  private static initSharpApp(wx: MiniGameObject): void {
    wx.showShareMenu({ withShareTicket: true });
    wx.onShareAppMessage(() => WeChatUtils.getDefShareJsonQuery(E_WeChatShareType.PlayerAction));
  }

  static getDefShareJsonQuery(shareType: E_WeChatShareType, title?: string, imageUrl?: string, query?: string): Required<ShareMessage> {
    const about = `player_id=${MyServer.sdPlayer.playerId || 0}&my_share_type=${shareType}&my_action_time=${ITimer.getServerTime()}`;
    const pictures = productCode('sharePictures').split(' ');
    return {
      title: title || SHARE_TITLE,
      imageUrl: imageUrl || pictures[upTo(pictures.length - 1)],
      query: `${query || 'qt=def_share'}&${about}`,
    };
  }

  /**
   * False where nobody can share: then the caller gives what the share would have brought. Otherwise `ShareResult` tells,
   * when the player is back, what became of it; `tag` is there for the caller to know his own share by.
   */
  static share(
    shareType: E_WeChatShareType,
    makeQuery?: (() => string) | null,
    tag: object | null = null,
    title?: string,
    imageUrl?: string,
  ): boolean {
    const wx = platform.miniGame;
    if (!wx) return false;
    const message = WeChatUtils.getDefShareJsonQuery(shareType, title, imageUrl, makeQuery?.());
    const leftAt = ITimer.getClientTime();
    IAsync.on(Event_WX_OnShow, WndMgr.gameRunNode, () => {
      const ok = WeChatUtils.judgeShare(message.query, ITimer.getClientTime() - leftAt);
      IAsync.dispatch(E_AsyncEvent.ShareResult, ok, tag, shareType);
      const report = { taskType: E_TaskType.ShareCount, value: 1, params: [shareType] };
      if (ok) MyServer.report('task/StatisticsTaskByClient', report);
      return true;
    });
    const handled = [false];
    ISync.dispatch(E_SyncEvent.WX_Share, shareType, message, handled);
    if (!handled[0]) wx.shareAppMessage(message);
    return true;
  }

  /** The platform does not say whether a message was sent, so the time away has to do. */
  private static judgeShare(query: string, awayMs: number): boolean {
    const isSure = /friend_share|group_share/.test(query) || WeChatUtils.shareFailCount >= MAX_FAILURES;
    const [, limit] = CHANCES.find(([longest]) => awayMs <= longest) ?? CHANCES[0];
    if (isSure || upTo(100) <= limit) {
      WeChatUtils.shareFailCount = 0;
      return true;
    }
    WeChatUtils.shareFailCount++;
    SuspendTip.add(SHARE_FAILURES[WeChatUtils.shareFailTipIndex]);
    WeChatUtils.shareFailTipIndex = (WeChatUtils.shareFailTipIndex + 1) % SHARE_FAILURES.length;
    return false;
  }

  // ---- account and service ----

  /** Tells the game server who the player is on the platform. */
  static login(done: Done): boolean {
    const wx = platform.miniGame;
    if (!wx?.login) {
      done(false);
      return false;
    }
    wx.login({
      success: async ({ code }) => {
        const reply = code ? await MyServer.deliver('wechat/WechatLoginByCode', { code: `${code}` }) : null;
        done(!!reply?.isSucc);
      },
      fail: () => done(false),
    });
    return true;
  }

  static keepLogin(done: Done): void {
    const wx = platform.miniGame;
    if (wx?.checkSession) wx.checkSession({ success: () => done(true), fail: () => WeChatUtils.login(done) });
    else WeChatUtils.login(done);
  }

  /** The platform opens the conversation only while it handles a touch. */
  static openService(owner: object): boolean {
    if (!platform.miniGame) return false;
    ISync.on(E_SyncEvent.WX_TouchEnd, owner, () => {
      WeChatUtils.doOpenService();
      return true;
    });
    return true;
  }

  static doOpenService(): void {
    platform.miniGame?.openCustomerServiceConversation({
      success: () => SuspendTip.add('打开成功！'),
      fail: () => SuspendTip.add('打开失败！'),
    });
  }

  // ---- device ----

  static triggerGC(): void {
    try {
      platform.miniGame?.triggerGC?.();
    } catch (error) {
      console.warn('微信gc异常', error);
    }
  }

  static clearStorage(): void {
    const wx = platform.miniGame;
    try {
      if (wx?.clearStorageSync) wx.clearStorageSync();
      else wx?.clearStorage?.();
    } catch (error) {
      console.warn('清理缓存失败！', error);
    }
  }

  static isOnMobile(): boolean {
    const system = platform.miniGame?.getSystemInfoSync().platform;
    return system === 'ios' || system === 'android' || platform.isMobile || platform.os === 'ios' || platform.os === 'android';
  }

  // ---- updates ----

  /** The manager keeps its listeners: it is asked once, however often the player comes back. */
  static checkNewVersion(): void {
    const wx = platform.miniGame;
    if (!wx?.showModal) return;
    if (!wx.getUpdateManager) {
      ask(wx, { title: '提示', content: '当前微信版本过低，无法使用该功能，请升级到最新微信版本后重试！' });
      return;
    }
    if (WeChatUtils.hearsUpdates) return;
    WeChatUtils.hearsUpdates = true;
    const manager = wx.getUpdateManager();
    // The platform loads the update by itself, and may be done before the player has decided.
    const isReady = new Promise<boolean>((resolve) => {
      manager.onUpdateReady(() => resolve(true));
      manager.onUpdateFailed(() => resolve(false));
    });
    manager.onCheckForUpdate(async ({ hasUpdate }) => {
      if (!hasUpdate) return;
      const isWanted = await ask(wx, { title: '更新提示', content: '检测到新版本，是否下载新版本并重启小游戏？' });
      const content = '本次版本更新涉及到新功能的添加，旧版本将无法正常使用！';
      if (!isWanted) await ask(wx, { title: '提示', content, showCancel: false, confirmText: '确认更新' });
      wx.showLoading({ title: '正在更新…', mask: true });
      const isLoaded = await isReady;
      wx.hideLoading();
      if (isLoaded) manager.applyUpdate();
      else ask(wx, { title: '已有新版本', content: '新版本已经上线了，请删除当前小游戏，重新搜索打开！' });
    });
  }
}

const ask = (wx: MiniGameObject, question: Question): Promise<boolean> =>
  new Promise((resolve) => wx.showModal?.({ ...question, success: ({ confirm }) => resolve(confirm), fail: () => resolve(false) }));
