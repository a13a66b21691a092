import { connectVideos } from './videoAds';

/** The videos of the channels' Android build. */
export class SDK_AD_Topon {
  static init(): void {
    connectVideos(SDK_AD_Topon, { bridge: 'sdk/MyToponADBridge', name: 'topon ', makeInit: () => 'true', endsWithVideo: true });
  }
}
