// The one place where the game meets the SDKs of its build: it starts the adapter of the platform, and runs what is the same
// with all of them. Requests and reports travel as events.

import { IAsync } from '../api/event/IAsync';
import { type CallResult, isAnswered } from '../api/net/services';
import { isDev } from '../api/net/settings';
import { MyNode } from '../api/nodes/MyNode';
import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { HashMap } from '../api/struct/HashMap';
import { ITimer } from '../api/timer/ITimer';
import { TimerUtils } from '../api/timer/TimerUtils';
import { pause } from '../api/timer/until';
import { ApiUtils } from '../api/utils/ApiUtils';
import { ExcelData } from '../data/ExcelData';
import { CDShopGoods } from '../data/excel';
import { MyServer } from '../data/MyServer';
import { Reconnect } from '../game/Reconnect';
import { E_AsyncEvent, E_GameSDKType, E_GoodsBuyMethod, E_GoodsTrackType, E_ResId, E_SDKEvent } from '../shared/enums';
import { CEExcel } from '../shared/excel_extend/CEExcel';
import { CEPlayerLevel } from '../shared/excel_extend/player';
import type { GameReply, GameRequest } from '../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../shared/server_data/SDRes';
import { WndConfirmDialog } from '../wnds/com/WndConfirmDialog';
import { SDK_Brisal } from './brisal/SDK_Brisal';
import { SDK_BrisalAndroid } from './brisal/SDK_BrisalAndroid';
import { SDK_BrisalWx } from './brisal/SDK_BrisalWx';
import { hearSDK, sdkEvent, tellSDK } from './events';
import { SDK_AndroidQuick } from './SDK_AndroidQuick';
import { SDK_AndroidQuickRoot } from './SDK_AndroidQuickRoot';
import { SDK_H5Quick } from './SDK_H5Quick';
import { SDK_None } from './SDK_None';
import { SDK_UMeng } from './SDK_UMeng';
import { WeChatUtils } from './wechat/WeChatUtils';

type Purchase = GameReply<'shop/BuyGoods'>;
/** Of the purchase, or of the check of its order. */
export type PayReply = CallResult<Pick<Purchase, 'reward'>> | { readonly isSucc: false };
type Paid = (reply: PayReply) => void;
/** What an SDK tells of a payment. Whether it is paid the game server knows. */
type Word = 'paid' | 'perhaps' | 'not paid';

const NOT_PAID: PayReply = { isSucc: false };
const ORDER_CHECKS = 3;
const CHECK_EVERY = 500;
const LONGEST_CHECK = 60_000;
/** The SDK's page takes so long to cover the game. */
const PAGE_MS = 1500;

const ADAPTERS: Partial<Record<E_GameSDKType, () => { init(): void }>> = {
  [E_GameSDKType.Android_Quick]: () => SDK_AndroidQuick,
  [E_GameSDKType.Android_Brisal]: () => SDK_BrisalAndroid,
  [E_GameSDKType.Wechat]: () => SDK_BrisalWx,
  [E_GameSDKType.Android_Quick_Root]: () => SDK_AndroidQuickRoot,
  [E_GameSDKType.H5_Quick]: () => SDK_H5Quick,
} satisfies Record<Exclude<E_GameSDKType, E_GameSDKType.None | E_GameSDKType.EnumCount>, unknown>;

/** A login may set the clock back. */
const isOrderedWithin = (ms: number): boolean =>
  SDKMain.IN_CHECK_ORDER.getValues().some((start) => Math.abs(ITimer.getServerTime() - start) < ms);

export class SDKMain {
  static sdkType = E_GameSDKType.None;
  /** 0: on its way, 1: ready, -1: failed. */
  static sdkInitStatus = 0;
  /** What the login server knows this build by. */
  static channelName = 'none';
  /** From the moment when the player changes his account inside the SDK until the login screen has taken over. */
  static inSwitchAccount = false;
  /** The account's roles on the servers, known from the login on. */
  static serverList: readonly { readonly playerInfo?: { readonly nickName?: string } }[] | null = null;
  /** Orders that wait for their payment, with the server time at which they were handed to the SDK. */
  static readonly IN_CHECK_ORDER = new HashMap<string, number>();
  /** Other things wait for the check of an order, but not for one that the player may have given up. */
  static readonly isCheckingOrder = (): boolean => isOrderedWithin(LONGEST_CHECK);
  static readonly PARAM_JOIN_SPLIT = '~;~;~';
  static readonly ATTR_SPLIT = '~;=;~';
  /** Name of the player's guild; filled by the guild. */
  static guildName = (): string => '';
  /** Ends the video that was asked for last, without a reward. */
  private static endVideo = (): void => {};
  private static readonly roleInfo: unknown[] = [];

  static init(type = E_GameSDKType.None): void {
    WeChatUtils.initWX();
    if (type === E_GameSDKType.None) SDKMain.sdkInitStatus = 1;
    else ApiUtils.RELEASED = true;
    SDKMain.sdkType = type;
    console.log(`game sdk type = ${type}.`);
    (ADAPTERS[type]?.() ?? SDK_None).init();
  }

  static readonly getEventId = sdkEvent;

  /** What an earlier login has left unfinished no longer counts. */
  static enterGame(): void {
    SDKMain.IN_CHECK_ORDER.clear();
    Reconnect.inSdkEvent.clear();
  }

  /** Whether the account has no role on any server, the signed-in one left out. */
  static isRoleListEmpty(exceptOwn = true): boolean {
    const own = exceptOwn ? MyServer.sdPlayer.playerInfo.nickname : '';
    return !SDKMain.serverList?.some(({ playerInfo }) => playerInfo?.nickName && playerInfo.nickName !== own);
  }

  // ---- purchases ----

  /**
   * Buys goods. What is paid with money goes through the SDK; `done` gets the reply that holds the reward. A payment that is confirmed
   * too late for that ends twice, first as not paid.
   */
  static async pay(request: GameRequest<'shop/BuyGoods'>, done: Paid): Promise<void> {
    const goods = CDShopGoods.getData(request.goodsId);
    if (!goods) {
      SuspendTip.add('找不到要购买的商品信息');
      done(NOT_PAID);
      return;
    }
    // A hasty second tap would bring a second page to pay on.
    if (request.currencyType === E_GoodsBuyMethod.Cash && isOrderedWithin(PAGE_MS)) {
      done(NOT_PAID);
      return;
    }
    // One purchase of the same goods at a time, whatever the number.
    const reply = await MyServer.deliver('shop/BuyGoods', request, { lock: `goods ${goods.id}` });
    if (!reply.isSucc || !reply.res.amount || request.currencyType !== E_GoodsBuyMethod.Cash) done(reply);
    else if (SDKMain.sdkType === E_GameSDKType.None) SDKMain.payWithoutSDK(reply.res, done);
    else SDKMain.payBySDK(goods, reply.res, done);
  }

  /** Developers only say that they have paid. */
  private static payWithoutSDK({ order = '', amount, name }: Purchase, done: Paid): void {
    if (!DEVELOPMENT || !isDev()) {
      SuspendTip.add('当前渠道暂不支持支付');
      done(NOT_PAID);
      return;
    }
    WndConfirmDialog.open('提示', `是否支付￥${amount}购买“${name}”？`, async (answer) => {
      if (!answer || !(await MyServer.deliver('shop/PaySuccess', { order })).isSucc) return;
      const reply = await SDKMain.checkOrder(order, 'paid');
      if (reply.isSucc) done(reply);
    });
  }

  private static payBySDK(goods: CDShopGoods, bought: Purchase, done: Paid): void {
    const { order, amount, count } = bought;
    if (!order || !amount || !count) {
      SuspendTip.add('支付信息缺失，请稍后重试');
      done(NOT_PAID);
      return;
    }
    const endMark = Reconnect.mark('to_pay');
    let isPaid = false;
    const settle = async (word: Word): Promise<void> => {
      if (isPaid) return;
      const reply = word === 'not paid' ? NOT_PAID : await SDKMain.checkOrder(order, word);
      SDKMain.IN_CHECK_ORDER.remove(order);
      isPaid = reply.isSucc;
      if (isPaid) SDK_Brisal.trackGoods(goods.id, E_GoodsTrackType.Pay);
      done(reply);
    };
    // The SDK and the game server tell of the same payment, at once or minutes apart: one is looked into after the other.
    let last = Promise.resolve();
    const end = (word: Word): void => {
      endMark();
      Reconnect.comeBack();
      last = last.then(() => settle(word));
    };
    const compensated = (ok: boolean): true => {
      end(ok ? 'paid' : 'perhaps');
      return true;
    };
    SDK_Brisal.trackGoods(goods.id, E_GoodsTrackType.Order);
    SDKMain.IN_CHECK_ORDER.put(order, ITimer.getServerTime());
    hearSDK(WndMgr.gameRunNode, {
      [E_SDKEvent.SDK_PayResult]: (paid, text, mayFollow) => {
        if (text.split(SDKMain.PARAM_JOIN_SPLIT)[0] !== order) return false;
        if (!paid && mayFollow) hearSDK(WndMgr.gameRunNode, { [E_SDKEvent.SDK_PayCompensate]: compensated });
        else end(paid ? 'paid' : 'not paid');
        return true;
      },
    });
    IAsync.on(E_AsyncEvent.ServerPaySuccess, WndMgr.gameRunNode, (paid) => {
      if (paid === order) end('paid');
      return paid === order;
    });
    tellSDK(E_SDKEvent.SDK_Pay, SDKMain.payParams(goods, bought), bought);
  }

  private static payParams({ id, name, buyPrice }: CDShopGoods, bought: Purchase): string {
    const title = name || `游戏道具-${id}`;
    return SDKMain.joinParam([
      'amount',
      bought.amount,
      'count',
      bought.count,
      'order',
      bought.order,
      'extras',
      bought.extras,
      'goods_id',
      `Tiers${buyPrice[0]}`,
      'config_goods_id',
      id,
      'name',
      bought.name || title,
      'desc',
      bought.desc || title,
      'pay_url',
      bought.payUrl,
    ]);
  }

  /**
   * The SDK's word is not enough: the game server says whether an order is paid. It may hear of it a little later. What this login
   * does not hear any more the next one shows. Who has given up a payment is not told to wait for it.
   */
  private static async checkOrder(order: string, word: Word): Promise<PayReply> {
    let refusals = 0;
    while (MyServer.isOnLine) {
      const reply = await MyServer.deliver('shop/OrderStatus', { order }, { isKept: true });
      if (reply.isSucc) {
        tellSDK(E_SDKEvent.SDK_PayCheckStatus, order, reply);
        return reply;
      }
      if (isAnswered(reply) && ++refusals === ORDER_CHECKS) {
        // Some SDKs tell only that the player is back from their page.
        if (word === 'paid') SuspendTip.add('支付结果还在确认，如已支付会自动发放');
        break;
      }
      await pause(WndMgr.gameRunNode, CHECK_EVERY);
    }
    return NOT_PAID;
  }

  // ---- advertisements ----

  /** Shows a video. The server says whether there may be one. */
  static async playAd(adType: number, onReward: () => void, onFail?: () => void): Promise<void> {
    const reply = await MyServer.deliver('ad/PlayAd', {});
    if (reply.isSucc) SDKMain._playAd(adType, onReward, onFail);
    else onFail?.();
  }

  private static _playAd(adType: number, onReward: () => void, onFail?: () => void): void {
    // Two requests would both be rewarded for one video.
    SDKMain.endVideo();
    const endMark = Reconnect.mark('play_ad');
    const holder = new MyNode();
    WndMgr.hideLayer.addChild(holder);
    const start = ITimer.getServerTime();
    const { token } = MyServer;
    // The video may outlast the login: the next player neither gets its reward nor pays for it.
    const tell = (done?: () => void): void => {
      if (token === MyServer.token) done?.();
    };
    const end = (rewarded: boolean): void => {
      // Several results may come within one event, before its listeners are gone.
      if (holder.destroyed) return;
      console.log(`广告观看->${rewarded ? '成功' : '失败'}！`);
      holder.destroy();
      if (SDK_Brisal.inUse) {
        const [ad_play_start, ad_play_end] = [start, ITimer.getServerTime()].map(TimerUtils.toRfc3339);
        SDK_Brisal.track('AD', { ad_point: SDK_Brisal.getPlayAdPoint(adType), ad_play_start, ad_play_end, ad_is_ended: rewarded });
      }
      endMark();
      SDKMain.makeSureOnline(
        () => tell(rewarded ? onReward : onFail),
        () => tell(onFail),
      );
    };
    const fail = (): void => end(false);
    SDKMain.endVideo = fail;
    hearSDK(holder, {
      [E_SDKEvent.AD_CB_PlayFailed]: () => {
        if (!holder.destroyed) SuspendTip.add('广告播放失败！');
        fail();
      },
      [E_SDKEvent.AD_CB_Failed]: fail,
      [E_SDKEvent.AD_CB_Close]: fail,
      [E_SDKEvent.AD_CB_PlayEnd]: fail,
      [E_SDKEvent.AD_CB_Reward]: () => end(true),
    });
    tellSDK(E_SDKEvent.AD_Show, adType);
  }

  /** Counts what players use advertisements for, unless the publisher does. */
  static buryingAd(adType: number, eventId: string, _key = '', _text = ''): void {
    if (!SDK_Brisal.inUse && SDK_UMeng.inUse) SDK_UMeng.buryingAd(adType, eventId);
  }

  /** Shares are not counted. */
  static buryingShare(_shareType: number): void {}

  // ---- connection ----

  /** The connection often gets lost while an SDK fills the screen. It ends when the player is back, or has been told that he is not. */
  static async makeSureOnline(done: () => void, failed?: () => void): Promise<void> {
    if (MyServer.isReady) console.log('网络依旧在线，直接回调');
    if (await Reconnect.comeBack()) done();
    else failed?.();
  }

  // ---- parameter texts ----

  /** Waits for the tables, which tell the player's level; a new login ends the wait. */
  static getRoleInfo(done: (info: string) => void, isNew = false): void {
    const isReady = (): boolean => !ExcelData.inLoading && CEExcel.isExtendLoadComplete();
    if (isReady()) {
      done(SDKMain._doGetRoleInfo(isNew));
      return;
    }
    const owner = WndMgr.gameRunNode;
    const look = (): void => {
      if (!isReady()) return;
      ITimer.clear(owner, look);
      done(SDKMain._doGetRoleInfo(isNew));
    };
    ITimer.loop(CHECK_EVERY, owner, look);
  }

  private static _doGetRoleInfo(isNew: boolean): string {
    const { sdPlayer } = MyServer;
    const { playerId, playerInfo, vipMgr, guildMgr } = sdPlayer;
    const info = SDKMain.roleInfo;
    info.length = 0;
    info.push('new_create', isNew, 'balance', SDRes.getResNum(sdPlayer, E_ResId.Diamond));
    info.push('role_id', playerId, 'role_name', playerInfo.nickname || '馆长', 'role_create_time', playerInfo.createTime);
    info.push('role_level', CEPlayerLevel.getConfig(SDRes.getResNum(sdPlayer, E_ResId.Experience))?.level ?? 1);
    info.push('role_power', playerInfo.power, 'server_id', playerInfo.serverId, 'server_name', playerInfo.serverName);
    info.push('vip_level', vipMgr.vipLevel, 'guild_id', guildMgr.guildId, 'guild_name', SDKMain.guildName() || '无');
    return SDKMain.joinParam(info);
  }

  /** The parameters of a payment with those of the role before them. */
  static getPayInfo(params: string): string {
    return SDKMain._doGetRoleInfo(false) + SDKMain.PARAM_JOIN_SPLIT + params;
  }

  /** Keys and values by turns as one text. */
  static joinParam(list: readonly unknown[]): string {
    let text = '';
    for (let i = 0; i < list.length; i += 2)
      text += (text && SDKMain.PARAM_JOIN_SPLIT) + plain(list[i]) + SDKMain.ATTR_SPLIT + plain(list[i + 1]);
    return text;
  }

  /** `keys` gets the names in the order of the text. Pieces that are no pairs, such as a leading status, are left out. */
  static splitParamMap(text: string, keys?: string[]): HashMap<string, string> {
    const map = new HashMap<string, string>();
    for (const piece of text.split(SDKMain.PARAM_JOIN_SPLIT)) {
      const pair = piece.split(SDKMain.ATTR_SPLIT);
      if (pair.length !== 2) continue;
      const [key, value] = pair.map((part) => part.trim());
      map.put(key, value);
      keys?.push(key);
    }
    return map;
  }
}

/** Players choose names: none may hold a separator, nor become one together with its neighbours. */
const plain = (value: unknown): string => String(value ?? '').replace(/(^|~);+/g, '$1');
