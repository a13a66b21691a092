/** The events by which the game and the adapters of its SDKs talk to each other: what each of them carries. */
import { IAsync } from '../api/event/IAsync';
import type { Callback } from '../api/utils/ApiUtils';
import { E_SDKEvent } from '../shared/enums';

type Ask = [];
/** What an SDK tells of an advertisement; its form is the SDK's own. */
type Ad = [info?: unknown];
/** The kind of answer, what came out, and more about it. */
type Answer = [type: string, result: string, extra: string];

export interface SDKEventArgs {
  [E_SDKEvent.AndroidCB]: Answer;
  [E_SDKEvent.H5CB]: Answer;
  [E_SDKEvent.TestApi]: Ask;
  [E_SDKEvent.Vibrate]: [kind: 'short' | 'long'];
  [E_SDKEvent.CopyText]: [text: string];
  [E_SDKEvent.CopyTextCB]: [result: 'success' | 'fail'];
  [E_SDKEvent.PasteText]: Ask;
  [E_SDKEvent.PasteTextCB]: [ok: boolean, text: string];
  [E_SDKEvent.OpenWebview]: [url: string, header: [name: string, value: string]];
  [E_SDKEvent.GetGameVersion]: Ask;
  /** Empty when the app cannot tell. */
  [E_SDKEvent.LoadGameVersion]: [version: string];

  [E_SDKEvent.SDK_Init]: Ask;
  [E_SDKEvent.SDK_SetRoleInfo]: [isNew: boolean];
  [E_SDKEvent.SDK_Login]: Ask;
  [E_SDKEvent.SDK_SlienceLogin]: Ask;
  [E_SDKEvent.SDK_SetLogoutCB]: Ask;
  [E_SDKEvent.SDK_Logout]: Ask;
  /** `done` comes when the publisher knows of the role. */
  [E_SDKEvent.SDK_CreateRole]: [done?: () => void];
  /** Joined parameters, and the game server's reply to the purchase. */
  [E_SDKEvent.SDK_Pay]: [params: string, reply: { readonly order?: string; readonly amount?: number; readonly payUrl?: string }];
  [E_SDKEvent.SDK_PreventingAddiction]: Ask;
  /** 1 the user agreement, 2 the privacy policy; without a number, the prompt of the SDK itself. */
  [E_SDKEvent.SDK_ShowPrivacy]: [agreement?: number];
  [E_SDKEvent.SDK_Exit]: Ask;
  [E_SDKEvent.SDK_ShowFloat]: [show: boolean, onTheLeft?: boolean];
  /** On the synchronous bus. */
  [E_SDKEvent.SDK_PlayerInfoLoaded]: Ask;
  [E_SDKEvent.SDK_AgreePrivacy]: Ask;
  /** `SDKMain.sdkInitStatus` tells how it went. */
  [E_SDKEvent.SDK_InitComplete]: Ask;
  /** The data is the SDK's own; the login server reads it. */
  [E_SDKEvent.SDK_LoginResult]: [ok: boolean, data: unknown, isRecord?: boolean];
  /** The order's number stands first in its text; a payment that failed may still be made good. */
  [E_SDKEvent.SDK_PayResult]: [paid: boolean, order: string, mayFollow?: boolean];
  [E_SDKEvent.SDK_PayCompensate]: [ok: boolean];
  [E_SDKEvent.SDK_PayCheckStatus]: [order: string, reply: object];

  [E_SDKEvent.AD_Init]: Ask;
  [E_SDKEvent.AD_Load]: Ask;
  /** E_PlayAdType */
  [E_SDKEvent.AD_Show]: [adType: number];
  [E_SDKEvent.AD_IsReady]: Ask;
  [E_SDKEvent.AD_IsLoading]: Ask;
  [E_SDKEvent.AD_Listener]: [rewarded: boolean, kind: string];
  [E_SDKEvent.AD_Personalized]: [on: boolean];
  [E_SDKEvent.AD_LoadInfo]: Ask;
  [E_SDKEvent.AD_ClearInfo]: Ask;
  [E_SDKEvent.AD_CB_Loaded]: Ad;
  [E_SDKEvent.AD_CB_Failed]: Ad;
  [E_SDKEvent.AD_CB_Show]: Ad;
  [E_SDKEvent.AD_CB_PlayStart]: Ad;
  [E_SDKEvent.AD_CB_PlayEnd]: Ad;
  [E_SDKEvent.AD_CB_PlayFailed]: Ad;
  [E_SDKEvent.AD_CB_Close]: Ad;
  [E_SDKEvent.AD_CB_Click]: Ad;
  [E_SDKEvent.AD_CB_Reward]: Ad;
  [E_SDKEvent.AD_CB_ClearInfo]: Ad;

  [E_SDKEvent.Gravity_Init]: Ask;
  [E_SDKEvent.Gravity_Register]: Ask;
  [E_SDKEvent.Gravity_Login]: Ask;
  [E_SDKEvent.Gravity_Logout]: Ask;
  [E_SDKEvent.Gravity_LoadAd]: Ad;
  [E_SDKEvent.Gravity_ShowAd]: Ad;
  [E_SDKEvent.Gravity_ClickAd]: Ad;
  [E_SDKEvent.Gravity_StartPlayAd]: Ad;
  [E_SDKEvent.Gravity_EndPlayAd]: Ad;

  [E_SDKEvent.UMeng_Init]: Ask;
  [E_SDKEvent.UMeng_SetLogEnabled]: Ask;
  [E_SDKEvent.UMeng_SaveData]: Ask;
  [E_SDKEvent.UMeng_Login]: Ask;
  [E_SDKEvent.UMeng_Logout]: Ask;
  [E_SDKEvent.UMeng_Event]: [text: string];
  /** Joined parameters. */
  [E_SDKEvent.UMeng_GameTrack]: [params: string];
  [E_SDKEvent.UMeng_UserMobile]: [text: string];
  [E_SDKEvent.UMeng_UserEMail]: [text: string];
  [E_SDKEvent.UMeng_UserProfile]: [text: string];
}

type SDKEvents = { [E in keyof SDKEventArgs as `SDK_Event_${E}`]: SDKEventArgs[E] };

declare module '../api/event/events' {
  interface GameEvents extends SDKEvents {}
}

/** The name under which an event travels on the buses. */
export const sdkEvent = <E extends E_SDKEvent>(event: E): `SDK_Event_${E}` => `SDK_Event_${event}`;

export function tellSDK<E extends keyof SDKEventArgs>(event: E, ...args: SDKEventArgs[E]): void {
  const id: string = sdkEvent(event);
  IAsync.dispatch(id, ...args);
}

/** A listener for each of these events. One that returns true is removed. */
export function hearSDK(owner: object, listeners: { [E in keyof SDKEventArgs]?: (...args: SDKEventArgs[E]) => unknown }): void {
  for (const [event, listener] of Object.entries(listeners)) IAsync.on(`SDK_Event_${event}`, owner, listener as Callback);
}
