// The channel SDK on Android, for channels that bring everything else themselves.
import { E_SDKEvent } from '../shared/enums';
import { hearAnswers, loginAnswer } from './channel';
import { hideMissing } from './common';
import { SDK_Android } from './SDK_Android';
import { SDKMain } from './SDKMain';

export class SDK_AndroidQuickRoot {
  static init(): void {
    SDKMain.channelName = 'quickSdkAndroid';
    hideMissing();
    SDK_Android.init();
    SDK_Android.defCtrlListener();
    hearAnswers(
      SDK_AndroidQuickRoot,
      E_SDKEvent.AndroidCB,
      loginAnswer(() => true),
    );
  }
}
