// Attribution of the channels' Android build: it learns of players, and of what each advertisement has earned.
import { Loader } from '../api/io/Loader';
import { HashMap } from '../api/struct/HashMap';
import { MyServer } from '../data/MyServer';
import { E_SDKEvent } from '../shared/enums';
import { productCode, readJson } from './common';
import { hearSDK } from './events';
import { callNative } from './SDK_Android';
import { SDKMain } from './SDKMain';

/** What the video SDK tells of an advertisement. */
interface AdInfo {
  readonly adsource_id?: string | number;
  readonly adsource_price?: string | number;
  readonly currency?: string;
  /**
   * Looked up in netWorkName when an advertisement is reported. If it is absent it counts as 0,
   * which has no entry in the list, so the report names "csj".
   */
  readonly network_firm_id?: number;
}

/** The networks by the numbers that the video SDK gives them. */
const NETWORKS: Readonly<Record<number, string>> = {
  1: 'Facebook(Meta)',
  2: 'Admob',
  3: 'Inmobi',
  4: 'Flurry',
  5: 'Applovin',
  6: 'Mintegral',
  7: 'Mopub',
  8: '腾讯广告（GDT）',
  9: 'Chartboost',
  10: 'Tapjoy',
  11: 'Ironsource',
  12: 'UnityAds',
  13: 'Vungle',
  14: 'Adcolony',
  15: '穿山甲（CSJ）',
  16: '聚量传媒',
  17: 'Oneway',
  19: '金山云',
  21: 'Appnext',
  22: '百度',
  23: 'Nend',
  24: 'Maio',
  25: 'Start.io',
  26: 'SuperAwesome',
  28: '快手',
  29: 'Sigmob',
  32: 'myTarget',
  33: 'Google Ad Manager',
  34: 'Yandex',
  35: '交叉推广（MyOffer）',
  36: 'Ogury',
  37: 'Fyber',
  39: 'Huawei',
  40: 'Helium',
  45: 'Kidoz',
  49: '米盟',
  50: 'Pangle',
  51: '游可赢（Klevin）',
  58: 'PubNative',
  59: 'Bigo',
  66: 'TopOn Adx',
};

/** Steps of an advertisement: reported on request, and whenever the video SDK tells of one. */
const ADS = [
  ['load', E_SDKEvent.Gravity_LoadAd, E_SDKEvent.AD_CB_Loaded],
  ['show', E_SDKEvent.Gravity_ShowAd, E_SDKEvent.AD_CB_Show],
  ['click', E_SDKEvent.Gravity_ClickAd, E_SDKEvent.AD_CB_Click],
  ['start_play', E_SDKEvent.Gravity_StartPlayAd, E_SDKEvent.AD_CB_PlayStart],
  ['end_play', E_SDKEvent.Gravity_EndPlayAd, E_SDKEvent.AD_CB_PlayEnd],
] as const;

const call = (command: string, parameter?: string): void => callNative('sdk/MyGravityBridge', command, parameter);

/**
 * Turns game events into commands for the native bridge. Nothing is sent until init has
 * subscribed; after that, player events and advertisement events each end in one call with a
 * joined parameter text.
 */
export class SDK_Gravity {
  /**
   * Filled once by init and read by reportAd for "adn_type".
   */
  private static readonly netWorkName = new HashMap<number, string>();

  /**
   * The names are put in before the first handler is registered, so that no report can find the
   * map empty.
   */
  static init(): void {
    SDK_Gravity.initNetWorkName(SDK_Gravity.netWorkName);
    // Builds a handler for a command that carries the player's id. The id is read when the event
    // arrives, not here, since init may run before anybody has signed in.
    const player = (command: string) => () => call(command, SDKMain.joinParam(['uid', MyServer.sdPlayer.playerId]));
    hearSDK(SDK_Gravity, {
      // The end of the initialisation is also raised with other states; the native side is started
      // only on status 1.
      [E_SDKEvent.SDK_InitComplete]: () => {
        if (SDKMain.sdkInitStatus === 1) call('gravity_init');
      },
      [E_SDKEvent.Gravity_Init]: () => call('gravity_init'),
      [E_SDKEvent.Gravity_Register]: player('gravity_register'),
      [E_SDKEvent.Gravity_Login]: player('gravity_login'),
      [E_SDKEvent.Gravity_Logout]: () => call('gravity_logout'),
      // Answers to other native commands arrive here too, so the type is compared first. The
      // result only has to begin with "success", as more text may follow the word.
      [E_SDKEvent.AndroidCB]: (type, result) => {
        if (type === 'gravity_register' && result.startsWith('success')) Loader.setLocalStorage(SDK_Gravity.getStorageName(), 'true');
      },
    });
    // Both events of a step share one handler. For "load", Gravity_LoadAd and AD_CB_Loaded each
    // lead to the command "gravity_load_ad".
    for (const [what, asked, heard] of ADS) {
      const report = (info?: unknown): void => SDK_Gravity.reportAd(what, info);
      hearSDK(SDK_Gravity, { [asked]: report, [heard]: report });
    }
  }

  /** The key of the local storage that holds "true" once a player of this device has been registered. */
  static getStorageName(): string {
    // Devices already hold this key. With another one, the mark of players registered earlier
    // would no longer be found.
    return 'sdk_gravity_registered';
  }

  /**
   * Object.entries gives the ids as text. They are turned back into numbers because reportAd looks
   * them up by a numeric network_firm_id.
   */
  static initNetWorkName(map: HashMap<number, string>): void {
    for (const [id, name] of Object.entries(NETWORKS)) map.put(Number(id), name);
  }

  /**
   * Reads the details from JSON text. An event may come without any, and then the empty object
   * stands in, so that the report still goes out with the fixed fields and the defaults.
   */
  private static reportAd(what: (typeof ADS)[number][0], info: unknown): void {
    const isWatched = what === 'end_play';
    const { adsource_id, adsource_price, currency, network_firm_id = 0 } = (readJson(String(info)) ?? {}) as AdInfo;
    if (currency && currency !== 'CNY') console.log(`广告单位不一致：${currency}`);
    // Keys and values alternate, so a new field needs two neighbouring entries. Only "end_play"
    // gives a duration of "30" and a true "play_over"; the four other steps give "0" and false.
    const pairs = [
      'union_type',
      'topon',
      'source_id',
      adsource_id,
      'placement_id',
      productCode('toponVideo'),
      'ad_type',
      'reward',
      'ecpm',
      adsource_price,
      'duration',
      isWatched ? '30' : '0',
      'play_over',
      isWatched,
      'adn_type',
      SDK_Gravity.netWorkName.get(network_firm_id) ?? 'csj',
    ];
    call(`gravity_${what}_ad`, SDKMain.joinParam(pairs));
  }
}
