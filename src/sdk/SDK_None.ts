// Builds without an SDK: nobody is asked for anything, and what little there is to do is done here.
import { IAsync } from '../api/event/IAsync';
import { isDev } from '../api/net/settings';
import { platform } from '../engine';
import { gameHooks } from '../game/gameHooks';
import { E_AsyncEvent, E_SDKEvent } from '../shared/enums';
import { exitNextFrame, hideMissing, showAgreement } from './common';
import { hearSDK, tellSDK } from './events';
import { SDK_Android } from './SDK_Android';

/**
 * Takes the place of a channel's SDK: the requests that still need an effect are answered from
 * within the game, and advertisement callbacks of the Android side are still passed on.
 */
export class SDK_None {
  static init(): void {
    hideMissing();
    // In the app the native bridge is started even so, as the callbacks handled by onAndroid come
    // from it.
    if (platform.isApp) SDK_Android.init();
    else if (isDev()) IAsync.on(E_AsyncEvent.H5GameVisibilityState, SDK_None, (visible) => console.log(`VisibilityState: ${visible}`));
    hearSDK(SDK_None, {
      [E_SDKEvent.SDK_SlienceLogin]: () => console.log('暂不支持静默登录'),
      [E_SDKEvent.SDK_Logout]: () => gameHooks.reLogin(),
      [E_SDKEvent.SDK_ShowPrivacy]: showAgreement,
      [E_SDKEvent.SDK_Exit]: exitNextFrame,
      [E_SDKEvent.AndroidCB]: SDK_None.onAndroid,
    });
  }

  /**
   * Only "ad_listener" carries the course of a video. Other types starting with "ad_" are logged
   * unless they are among the three known ones, and the rest is dropped.
   */
  private static onAndroid(type: string, result: string): void {
    if (type !== 'ad_listener') {
      if (type.startsWith('ad_') && !['ad_unready_reload', 'ad_is_ready', 'ad_is_loading'].includes(type))
        console.log(`未处理的AD回调类型：${type}`);
      return;
    }
    // Passes on the four results that matter to whoever waits for a video, with true for "reward"
    // alone: "close" is told as false with the text "close". Known steps such as "loaded" are
    // passed over.
    if (['failed', 'play_failed', 'close', 'reward'].includes(result)) tellSDK(E_SDKEvent.AD_Listener, result === 'reward', result);
    else if (!['loaded', 'play_start', 'play_end', 'click'].includes(result)) console.log(`未处理的广告回调类型：${result}`);
  }
}
