import { MyServer } from '../data/MyServer';
import { platform } from '../engine';
import { E_GameSDKType, type E_PlayAdType, E_SDKEvent } from '../shared/enums';
import { SDManagePrivilege } from '../shared/server_data/SDManagePrivilege';
import { tellSDK } from './events';
import { SDKMain } from './SDKMain';

/** What screens ask of the device: to vibrate, and to show a video for a reward. */
export class SystemUtils {
  static vibrateShort(type: 'heavy' | 'medium' | 'light' = 'medium'): void {
    if (platform.miniGame) platform.miniGame.vibrateShort({ type });
    else tellSDK(E_SDKEvent.Vibrate, 'short');
  }

  static vibrateLong(): void {
    if (platform.miniGame) platform.miniGame.vibrateLong();
    else tellSDK(E_SDKEvent.Vibrate, 'long');
  }

  /** Players with the privilege get the reward at once. Builds without an SDK have no videos: there the server's word is enough. */
  static async playAd(adType: E_PlayAdType, onReward: () => void, onFail?: () => void): Promise<void> {
    const isSkipped = SDManagePrivilege.isCanSkipAd(MyServer.sdPlayer);
    if (!isSkipped && SDKMain.sdkType !== E_GameSDKType.None) return SDKMain.playAd(adType, onReward, onFail);
    // A skipped video counts like one that was seen.
    const counted = MyServer.deliver('ad/PlayAd', {});
    if (isSkipped || (await counted).isSucc) onReward();
    else onFail?.();
  }
}
