// Rewarded videos of the SDKs that live in the native part of the Android app. They differ in little but their names.

import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { ITimer } from '../api/timer/ITimer';
import { E_SDKEvent } from '../shared/enums';
import { hearSDK, tellSDK } from './events';
import { callNative } from './SDK_Android';
import { SDKMain } from './SDKMain';

export interface VideoSDK {
  /** Its native class. */
  readonly bridge: string;
  /** What stands in logs. */
  readonly name: string;
  /** What its start needs. */
  readonly makeInit: () => string;
  /** Whether the end of a video ends the advertisement; with the others the player still has to close it. */
  readonly endsWithVideo: boolean;
}

const MAX_RELOADS = 3;
const RELOAD_MS = 500;

const REPORTS = {
  loaded: E_SDKEvent.AD_CB_Loaded,
  failed: E_SDKEvent.AD_CB_Failed,
  play_start: E_SDKEvent.AD_CB_PlayStart,
  play_end: E_SDKEvent.AD_CB_PlayEnd,
  play_failed: E_SDKEvent.AD_CB_PlayFailed,
  close: E_SDKEvent.AD_CB_Close,
  click: E_SDKEvent.AD_CB_Click,
  reward: E_SDKEvent.AD_CB_Reward,
} as const;
const ENDS = ['failed', 'play_failed', 'close'];

export function connectVideos(owner: object, { bridge, name, makeInit, endsWithVideo }: VideoSDK): void {
  let reloads = 0;

  const reload = (): void => {
    if (reloads === MAX_RELOADS) {
      reloads = 0;
      tellSDK(E_SDKEvent.AD_CB_PlayFailed, 'retry_failed');
      return;
    }
    reloads++;
    SuspendTip.add('广告加载中，请稍候');
    // The player has to ask again.
    tellSDK(E_SDKEvent.AD_CB_Failed);
    ITimer.once(RELOAD_MS, owner, () => tellSDK(E_SDKEvent.AD_Load));
  };

  const report = (result: string, extra: string): void => {
    console.log(`${ITimer.getClientTime()} ad_listener ${result}`);
    if (!(result in REPORTS)) console.log(`未处理的广告回调类型：${result}`);
    else if (result !== 'play_end' || endsWithVideo) tellSDK(REPORTS[result as keyof typeof REPORTS], extra);
  };

  /** What was told while the game slept: it only matters when the advertisement is over. */
  const replay = (text: string): void => {
    const results: string[] = [];
    const extras = SDKMain.splitParamMap(text, results);
    if (ENDS.some((end) => extras.get(end))) for (const result of results) report(result, extras.get(result) ?? '');
  };

  const answers: Readonly<Record<string, (result: string, extra: string) => void>> = {
    ad_show: (result, extra) => {
      if (result === 'ad_unready_reload') {
        reload();
        return;
      }
      reloads = 0;
      tellSDK(E_SDKEvent.AD_CB_Show, extra);
    },
    ad_is_ready: () => {},
    ad_is_loading: () => {},
    ad_listener: report,
    ad_load_info: replay,
    ad_clear_info: (_result, extra) => tellSDK(E_SDKEvent.AD_CB_ClearInfo, extra),
  };

  const command = (what: string) => () => callNative(bridge, what);
  hearSDK(owner, {
    [E_SDKEvent.SDK_InitComplete]: () => {
      if (SDKMain.sdkInitStatus === 1) tellSDK(E_SDKEvent.AD_Init);
    },
    [E_SDKEvent.AD_Init]: () => callNative(bridge, 'ad_init', makeInit()),
    [E_SDKEvent.AD_Load]: command('ad_load'),
    [E_SDKEvent.AD_Show]: command('ad_show'),
    [E_SDKEvent.AD_IsReady]: command('ad_is_ready'),
    [E_SDKEvent.AD_IsLoading]: command('ad_is_loading'),
    [E_SDKEvent.AD_LoadInfo]: command('ad_load_info'),
    [E_SDKEvent.AD_ClearInfo]: command('ad_clear_info'),
    [E_SDKEvent.AD_Personalized]: (on) => callNative(bridge, 'ad_personalized', `${on}`),
    [E_SDKEvent.AndroidCB]: (type, result, extra) => {
      if (type in answers) answers[type](result, extra);
      else if (type.startsWith('ad_')) console.log(`未处理的${name}AD回调类型：${type}`);
    },
  });
}
