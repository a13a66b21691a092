// The channel SDK on Android, with advertisements and analytics beside it.
import { ITimer } from '../api/timer/ITimer';
import { platform } from '../engine';
import { E_SDKEvent } from '../shared/enums';
import { hearAnswers, isOk, loginAnswer } from './channel';
import { tellSDK } from './events';
import { SDK_AD_Topon } from './SDK_AD_Topon';
import { SDK_Android } from './SDK_Android';
import { SDK_Gravity } from './SDK_Gravity';
import { SDK_UMeng } from './SDK_UMeng';
import { SDKMain } from './SDKMain';

export class SDK_AndroidQuick {
  /** The native side tells when the player logs out inside the SDK. */
  private static hearsLogout = false;

  static init(): void {
    SDKMain.channelName = 'quickGame';
    // Turns the answers of the native side into AndroidCB events, which the handlers below live
    // on.
    SDK_Android.init();
    SDK_Android.defCtrlListener();
    const told = loginAnswer(() => false);
    // Runs for failed logins too. Each answer asks for the logout callback again until the native
    // side has confirmed it once.
    const login = (result: string, extra: string): void => {
      told(result, extra);
      if (!SDK_AndroidQuick.hearsLogout) ITimer.callLater(SDK_AndroidQuick, () => tellSDK(E_SDKEvent.SDK_SetLogoutCB));
    };
    hearAnswers(SDK_AndroidQuick, E_SDKEvent.AndroidCB, login, {
      // Any result other than exactly 'success' ends the app.
      sdk_show_privacy: (result) => (result === 'success' ? tellSDK(E_SDKEvent.SDK_AgreePrivacy) : platform.exit()),
      switch_account: () => {},
      sdk_set_logout_callback: (result) => {
        // Once true it stays true: a later answer that is not ok does not bring the asking back.
        SDK_AndroidQuick.hearsLogout ||= isOk(result);
      },
    });
    SDK_AD_Topon.init();
    SDK_Gravity.init();
    SDK_UMeng.init();
  }
}
