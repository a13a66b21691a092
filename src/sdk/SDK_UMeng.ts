// Analytics of the channels' Android build: who plays, and which points of the game players reach.
import { IAsync } from '../api/event/IAsync';
import { isDev } from '../api/net/settings';
import { MyServer } from '../data/MyServer';
import { E_AsyncEvent, E_BuryingType, E_GameSDKType, E_SDKEvent } from '../shared/enums';
import { hearSDK, tellSDK } from './events';
import { callNative } from './SDK_Android';
import { SDKMain } from './SDKMain';

/** What a point is about, for the kinds whose names follow from it. */
type About = number | string | { readonly chapterId: number; readonly level: number } | { readonly id: number };

const call = (command: string, parameter?: string): void => callNative('sdk/MyUMengBridge', command, parameter);
/**
 * Makes a handler that hands the event's text to the native side unchanged, so whoever raises the
 * event must already have put it in the form that the command expects.
 */
const passOn = (command: string) => (text: string) => call(command, text);

/**
 * The burying methods bring each point down to an event id, a key and a value. track joins these
 * and raises UMeng_GameTrack, which the handler from init sends to the native bridge.
 */
export class SDK_UMeng {
  /**
   * Set by init. Until then buryingPoint and buryingPay return without doing anything.
   */
  static inUse = false;
  /**
   * One list reused by all calls of track, which overwrites its four places each time and joins
   * them into a text before raising the event.
   */
  private static readonly params: string[] = [];

  static init(): void {
    SDK_UMeng.inUse = true;
    hearSDK(SDK_UMeng, {
      [E_SDKEvent.SDK_InitComplete]: () => {
        // Raises the event rather than calling the bridge, so that this start and one requested
        // elsewhere run through the same handler.
        if (SDKMain.sdkInitStatus === 1) tellSDK(E_SDKEvent.UMeng_Init);
      },
      [E_SDKEvent.UMeng_Init]: () => call('umeng_init'),
      [E_SDKEvent.UMeng_SetLogEnabled]: () => call('umeng_set_log_enabled'),
      [E_SDKEvent.UMeng_SaveData]: () => call('umeng_save_data'),
      // The id is read when the event arrives, so it belongs to the player signed in at that time.
      [E_SDKEvent.UMeng_Login]: () => call('umeng_login', SDKMain.joinParam(['uid', MyServer.sdPlayer.playerId])),
      [E_SDKEvent.UMeng_Logout]: () => call('umeng_logout'),
      [E_SDKEvent.UMeng_UserMobile]: passOn('umeng_user_mobile'),
      [E_SDKEvent.UMeng_UserEMail]: passOn('umeng_user_email'),
      [E_SDKEvent.UMeng_UserProfile]: passOn('umeng_user_profile'),
      [E_SDKEvent.UMeng_Event]: passOn('umeng_event'),
      [E_SDKEvent.UMeng_GameTrack]: passOn('umeng_event_object'),
    });
    // Ties the logout of the game to that of the analytics, so that callers need to raise only the
    // first.
    IAsync.on(E_AsyncEvent.Logout, SDK_UMeng, () => tellSDK(E_SDKEvent.UMeng_Logout));
  }

  /**
   * Reports a point under the key and value that pairOf picks for its kind. Nothing is sent before
   * init or in builds without an SDK.
   */
  static buryingPoint(type: E_BuryingType, eventId: string, key: string, value?: number | string, extra?: About): void {
    if (!SDK_UMeng.inUse || SDKMain.sdkType === E_GameSDKType.None) return;
    if (isDev()) console.log('埋点上传', type, eventId, key, value, extra);
    SDK_UMeng.track(eventId, ...pairOf(type, key, value, extra));
  }

  /**
   * The event id serves as the key too, so a payment of 6 is sent with the value "s_6" under its
   * own name. Wechat builds are left out here, though not in buryingPoint.
   */
  static buryingPay(eventId: string, value: number | string): void {
    if (!SDK_UMeng.inUse || SDKMain.sdkType === E_GameSDKType.None || SDKMain.sdkType === E_GameSDKType.Wechat) return;
    SDK_UMeng.track(eventId, eventId, value);
  }

  static buryingAd(_adType: number, eventId: string): void {
    SDK_UMeng.track('AD', 'AD', eventId);
  }

  static buryingGuide(key: string, step: string): void {
    SDK_UMeng.track('Guide_1', key, step);
  }

  /** Shares are not counted. */
  static buryingShare(): void {}

  private static track(eventId: string, key: string, value: number | string | undefined): void {
    const list = SDK_UMeng.params;
    list[0] = 'event_id';
    list[1] = eventId;
    list[2] = key;
    // The prefix keeps the value a text that is never empty: 0 becomes "s_0", and a missing value
    // becomes "s_".
    list[3] = `s_${value ?? ''}`;
    tellSDK(E_SDKEvent.UMeng_GameTrack, SDKMain.joinParam(list));
  }
}

/**
 * Chooses key and value by the kind of point. A kind without a rule of its own, or whose extra has
 * another shape, keeps the key and value that the caller gave.
 */
function pairOf(
  type: E_BuryingType,
  key: string,
  value?: number | string,
  extra?: About,
): [key: string, value: number | string | undefined] {
  // Puts ids into groups of a hundred that start at 1: 1 to 100 give 0, and 101 to 200 give 1.
  // Without the subtraction, 100 would fall into the next group.
  const hundreds = (id: number): number => Math.floor((id - 1) / 100);
  // Must come before the test for an object, as the extra is a plain id here. Id 250 gives the key
  // "Achieve_02", and the caller's key becomes the value.
  if (type === E_BuryingType.Achieve) return [`Achieve_${`${hundreds(Number(extra))}`.padStart(2, '0')}`, key];
  if (typeof extra !== 'object') return [key, value];
  // Chapter 3 and level 5 give the key "Battle_3" and the value "Battle_3_5".
  if (type === E_BuryingType.Battle && 'level' in extra) {
    const chapter = `Battle_${extra.chapterId}`;
    return [chapter, `${chapter}_${extra.level}`];
  }
  // The key names the first id of the group: 250 gives "PC_201" with the value "PC_250", and 50
  // gives "PC_001".
  if (type === E_BuryingType.Protagonist_cultivation && 'id' in extra) return [`PC_${hundreds(extra.id)}01`, `PC_${extra.id}`];
  return [key, value];
}
