// The publisher's analytics. What is reported is kept on the device until the publisher has it, through crashes too: one
// event after the other goes to the adapter of the platform, in the order in which they happened.

import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { isDev } from '../../api/net/settings';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { pause } from '../../api/timer/until';
import { CDApi, CDCustomer, CDExpendNum, CDHeroBase, CDItemType, CDPlayerWeapon, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CustomerMgr, E_CustomerMgr, E_HeroMgr, E_WeaponMgr, HeroMgr, type Player, WeaponMgr } from '../../data/struct';
import {
  AD_POINT_DESC,
  E_AsyncEvent,
  E_GoodsBuyMethod,
  E_GoodsTrackType,
  E_PlayAdType,
  E_ResId,
  E_SDKEvent,
  E_SyncEvent,
  E_WeChatShareType,
} from '../../shared/enums';
import { isLent } from '../../wnds/new_guide/lentWeapon';
import { readJson } from '../common';
import { hearSDK, sdkEvent } from '../events';
import { SDKMain } from '../SDKMain';

export interface TrackEvent {
  readonly event: string;
  readonly properties: Readonly<Record<string, unknown>>;
}

export const Brisal_Track_Event = 'SDK_Brisal_Track';

declare module '../../api/event/events' {
  interface GameEvents {
    /** For the adapter, which answers once: whether the publisher has taken the event. */
    SDK_Brisal_Track: [event: TrackEvent, reply: (ok: boolean, info?: unknown) => void];
  }
}

const KEY_LIST = 'sdk_brisal_track_key_list';
const KEY = 'sdk_brisal_track_key_';
const LOOK_EVERY = 300;
const PATIENCE = 16 * E_Timer.Second;
const MAX_TRIES = 3;

const GOODS_EVENTS: Partial<Record<E_GoodsTrackType, string>> = {
  [E_GoodsTrackType.Exposure]: 'goods_exposure',
  [E_GoodsTrackType.Order]: 'goods_order',
  [E_GoodsTrackType.Pay]: 'goods_pay',
};

const FLOWS: Readonly<Record<number, string>> = {
  [E_ResId.Diamond]: 'DiamondFlow',
  [E_ResId.Energy]: 'EnergyFlow',
  [E_ResId.Vitality]: 'VitalityFlow',
  [E_ResId.Dice]: 'DiceFlow',
};

/** What players gain, in the lists of their ids. */
const GAINS = [
  {
    record: HeroMgr,
    part: E_HeroMgr.HERO,
    event: 'HeroOwned',
    what: 'hero',
    keys: (player: Player) => player.heroMgr.getHeroKeys(),
    name: (id: number) => CDHeroBase.getData(id)?.name ?? `格斗家${id}`,
  },
  {
    record: WeaponMgr,
    part: E_WeaponMgr.WEAPON,
    event: 'UnlockWeapon',
    what: 'weapon',
    keys: (player: Player) => player.weaponMgr.getWeaponKeys().filter((id) => !isLent(id)),
    name: (id: number) => CDPlayerWeapon.getData(id)?.name ?? `武器${id}`,
  },
  {
    record: CustomerMgr,
    part: E_CustomerMgr.TYPE_INFO,
    event: 'UnlockCustomer',
    what: 'customer',
    keys: (player: Player) => player.business.customerMgr.getTypeInfoKeys(),
    name: (id: number) => CDCustomer.getData(id)?.name ?? `顾客${id}`,
  },
];

export class SDK_Brisal {
  static inUse = false;
  /** The tutorial's step that was completed last, as "Battle_ToAutoFight"; filled by the tutorial. */
  static lastGuide = (): string => '';
  /** Events that wait, by their keys in the storage, in the order of sending. */
  private static readonly sdkTrackKeyList: string[] = [];
  /** Those of this run, which need not be read again. */
  private static readonly sdkTrackContentMap = new Map<string, TrackEvent>();
  private static sdkTrackIndexInc = 0;
  /** An event is with the adapter until then, or until it answers. */
  private static nextTrackReqTime = 0;
  /** Steps of the tutorial, each with the player who completed it, that the server knows or is being told of. */
  private static readonly _reportNewGuideDone = new Set<string>();
  /** Listens for the player who is signed in. */
  private static readonly login = {};

  static init(): void {
    SDK_Brisal.inUse = true;
    SDK_Brisal.initTrack();
    ISync.on(sdkEvent(E_SDKEvent.SDK_PlayerInfoLoaded), SDK_Brisal, () => {
      IAsync.offCaller(SDK_Brisal.login);
      SDK_Brisal.initCheckState();
      SDK_Brisal.initCheckNumUpdate();
    });
    ISync.on(E_SyncEvent.GuideNewComplete, SDK_Brisal, () => void SDK_Brisal.reportNewGuide());
    hearSDK(SDK_Brisal, {
      [E_SDKEvent.SDK_CreateRole]: (done) => {
        const role = { first_create_role: SDKMain.isRoleListEmpty(), role_id: MyServer.sdPlayer.playerId };
        const key = SDK_Brisal.track('#role_create', role);
        const end = (): true => {
          done?.();
          return true;
        };
        IAsync.on(key, SDK_Brisal, end);
      },
    });
  }

  // ---- events ----

  /** Gives the event's key, which is also the name of what `IAsync` raises when the publisher has taken it. */
  static track(event: string, properties: Readonly<Record<string, unknown>> = {}): string {
    const { playerId, playerInfo } = MyServer.sdPlayer;
    const stamps = { player_id: playerId, player_nickname: playerInfo.nickname, server_id: playerInfo.serverId };
    const content = { event, properties: { ...properties, ...stamps } };
    const { sdkTrackKeyList: queue } = SDK_Brisal;
    let key: string;
    do key = `${KEY}${ITimer.getFrameTime()}_${++SDK_Brisal.sdkTrackIndexInc}`;
    while (queue.includes(key));
    queue.push(key);
    SDK_Brisal.sdkTrackContentMap.set(key, content);
    Loader.setLocalStorage(key, JSON.stringify(content), true);
    SDK_Brisal.saveKeys();
    return key;
  }

  private static saveKeys(): void {
    Loader.setLocalStorage(KEY_LIST, JSON.stringify(SDK_Brisal.sdkTrackKeyList), true);
  }

  private static initTrack(): void {
    const stored = readJson(Loader.getLocalStorage(KEY_LIST, true));
    if (Array.isArray(stored)) SDK_Brisal.sdkTrackKeyList.splice(0, Infinity, ...stored.map(String));
    ITimer.loop(LOOK_EVERY, SDK_Brisal, SDK_Brisal.loopTrack);
  }

  /** Hands the first event over, unless one is still on its way. */
  private static loopTrack(): void {
    const [key] = SDK_Brisal.sdkTrackKeyList;
    const now = ITimer.getServerTime();
    if (!key || !MyServer.sdPlayer.playerId || now < SDK_Brisal.nextTrackReqTime) return;
    const content = SDK_Brisal.contentOf(key);
    if (!content) {
      SDK_Brisal.forget(key);
      return;
    }
    SDK_Brisal.nextTrackReqTime = now + PATIENCE;
    ISync.dispatch(Brisal_Track_Event, content, (ok) => SDK_Brisal.answered(key, ok));
  }

  private static contentOf(key: string): TrackEvent | null {
    const known = SDK_Brisal.sdkTrackContentMap.get(key);
    if (known) return known;
    const text = Loader.getLocalStorage(key, true);
    if (!text) return null;
    try {
      const content = JSON.parse(text) as TrackEvent;
      SDK_Brisal.sdkTrackContentMap.set(key, content);
      return content;
    } catch (error) {
      // Unless they are named, an error's fields stay out.
      console.warn(`sdk track error, info = ${text}; error = ${JSON.stringify(error, ['name', 'message'])}`);
      return null;
    }
  }

  /** An event that was refused gets its next turn behind the others. One may be answered twice, after it was sent again. */
  private static answered(key: string, ok: boolean): void {
    const { sdkTrackKeyList: queue } = SDK_Brisal;
    if (!queue.includes(key)) return;
    SDK_Brisal.nextTrackReqTime = 0;
    if (ok) {
      SDK_Brisal.forget(key);
      IAsync.dispatch(key);
    } else queue.push(...queue.splice(queue.indexOf(key), 1));
  }

  private static forget(key: string): void {
    const { sdkTrackKeyList: queue } = SDK_Brisal;
    queue.splice(queue.indexOf(key), 1);
    SDK_Brisal.sdkTrackContentMap.delete(key);
    Loader.clearLocalStorage(key, true);
    SDK_Brisal.saveKeys();
  }

  /** A milestone on the way of a new player, with its time. */
  static trackOnboarding(step: string): void {
    if (SDK_Brisal.inUse) SDK_Brisal.track('Onboarding', { [step]: TimerUtils.toRfc3339(ITimer.getServerTime()) });
  }

  static trackGoods(goodsId: number, stage = E_GoodsTrackType.Exposure): void {
    const event = GOODS_EVENTS[stage];
    if (!SDK_Brisal.inUse) {
      if (isDev()) console.log(`埋点商品：${goodsId}, state = ${stage}.`);
      return;
    }
    const goods = CDShopGoods.getData(goodsId);
    if (!goods) console.warn(`CDShopGoods找不到商品配置：${goodsId}！`);
    else if (event) SDK_Brisal.track(event, { goods_id: goodsId, goods_name: goods.name, goods_price: goods.buyPrice[0] });
  }

  static getSharePoint(shareType: E_WeChatShareType): string {
    return shareType > 0 && shareType < E_WeChatShareType.EnumCount ? E_WeChatShareType[shareType] : `unknown_share_${shareType}`;
  }

  static getPlayAdPoint(adType: E_PlayAdType): string {
    return adType > 0 && adType < E_PlayAdType.EnumCount ? AD_POINT_DESC[adType] : `unknown_ad_${adType}`;
  }

  // ---- what happens to the player ----

  private static initCheckState(): void {
    const { sdPlayer } = MyServer;
    for (const { record, part, event, what, keys, name } of GAINS) {
      let before = new Set(keys(sdPlayer));
      IAsync.on(record.EVENT_ID, SDK_Brisal.login, (_: unknown, changed: number) => {
        const now = keys(sdPlayer);
        if (changed !== part || now.length === before.size) return;
        for (const id of now) if (!before.has(id)) SDK_Brisal.track(event, { [`${what}_id`]: id, [`${what}_name`]: name(id) });
        before = new Set(now);
      });
    }
  }

  private static initCheckNumUpdate(): void {
    const { sdPlayer } = MyServer;
    let cause: readonly [path: string, request: object] = ['', {}];
    IAsync.on(E_AsyncEvent.ProtoApiName, SDK_Brisal.login, (path, request) => {
      cause = [path, request];
    });
    IAsync.on(E_AsyncEvent.PlayerResUpdate, SDK_Brisal.login, (resId, before, told) => {
      const event = FLOWS[resId];
      if (!event) return;
      const now = sdPlayer.getRes(resId);
      if (told && told !== now) console.warn(`PlayerResUpdate new value !== update value: new = ${told}, sd = ${now}.`);
      if (now === before) return;
      const about = { update_type: now > before ? '产出' : '消耗', way: wayOf(...cause), num: now - before, old_num: before, new_num: now };
      SDK_Brisal.track(event, Object.fromEntries(Object.entries(about).map(([key, value]) => [`${event.toLowerCase()}_${key}`, value])));
    });
  }

  /** Tells the game server of a step, again while it fails and no other step has followed. */
  private static async reportNewGuide(): Promise<void> {
    const guideId = SDK_Brisal.lastGuide();
    const mark = `${MyServer.sdPlayer.playerId} ${guideId}`;
    if (!guideId || SDK_Brisal._reportNewGuideDone.has(mark)) return;
    SDK_Brisal._reportNewGuideDone.add(mark);
    for (let tries = 1; ; tries++) {
      const reply = await MyServer.deliver('guide/BeginnerGuide', { guideId });
      if (reply.isSucc) return;
      if (tries === MAX_TRIES || SDK_Brisal.lastGuide() !== guideId) break;
      await pause(SDK_Brisal, 0);
    }
    SDK_Brisal._reportNewGuideDone.delete(mark);
  }
}

/** How a player came by a resource, or what he spent it on, in words. */
function wayOf(path: string, request: object): string {
  const { itemId, expendItemId, resId, goodsId, currencyType } = request as Readonly<Record<string, number>>;
  const named = (what: string, name: string | undefined): string | undefined => name && `${what}-${name}`;
  const ways: Readonly<Record<string, () => string | undefined>> = {
    'backpack/UseItem': () => named('使用道具', CDItemType.getData(itemId)?.name),
    'expend_item/UseExpendItem': () => named('购买消费项目', CDExpendNum.getData(expendItemId)?.desc),
    'general_count/BuyCount': () => named('购买次数', CDItemType.getData(resId)?.name),
    'shop/BuyGoods': () =>
      currencyType === E_GoodsBuyMethod.Cash ? undefined : named('购买商品', CDShopGoods.getData(goodsId)?.name || `${goodsId}`),
  };
  return ways[path]?.() || CDApi.getData(path)?.apiName || path;
}
