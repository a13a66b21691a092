/*
 * Hands the shared video code this build's bridge and a text joined from three product codes.
 */
import { productCode } from './common';
import { SDKMain } from './SDKMain';
import { connectVideos } from './videoAds';

/** The videos of the publisher's Android build. */
export class SDK_AD_TaKu {
  static init(): void {
    // The codes are looked up when this is called.
    const makeInit = (): string =>
      SDKMain.joinParam(['id', productCode('takuApp'), 'key', productCode('takuKey'), 'ad', productCode('takuVideo')]);
    connectVideos(SDK_AD_TaKu, { bridge: 'sdk/MyTaKuADBridge', name: ' taku ', makeInit, endsWithVideo: false });
  }
}
