// The rewarded videos of the mini-game platform.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { platform } from '../../engine';
import { E_PlayAdType, E_SDKEvent } from '../../shared/enums';
import { hearSDK, tellSDK } from '../events';

const MAX_RETRIES = 3;
/** The platform's numbers: these are nobody's business … */
const SILENT = [1000, 1003];
/** … and these only that of a player who waits for the video. */
const FAULTS: Readonly<Record<number, string>> = {
  1001: '广告使用方法错误，播放失败！',
  1002: '拼写错误或广告ID异常，播放失败！',
  1004: '无适合的广告，播放失败！',
  1005: '广告正在被审核，请稍后重试！',
  1006: '广告审核失败，播放失败！',
  1007: '广告已被封禁，播放失败！',
  1008: '广告能力已关闭，播放失败！',
};

const succeeds = (work: Promise<unknown>): Promise<boolean> =>
  work.then(
    () => true,
    () => false,
  );

export class WeChatVideoAd {
  /** What the last video that was closed was shown for. */
  static reportPlayAdType = E_PlayAdType.None;

  static init(adUnitId: string): void {
    const ad = platform.miniGame?.createRewardedVideoAd?.({ adUnitId });
    if (!ad) {
      console.log('找不到微信视频播放接口！');
      return;
    }
    let adType = E_PlayAdType.None;
    /** Until the video is on the screen, or the game knows that it won't come. */
    let isAwaited = false;
    const show = async (): Promise<void> => {
      isAwaited = true;
      for (let retries = 0; isAwaited && retries <= MAX_RETRIES; retries++) {
        if (await succeeds(ad.show())) {
          isAwaited = false;
          return;
        }
        await succeeds(ad.load());
      }
      if (isAwaited) tellSDK(E_SDKEvent.AD_CB_PlayFailed);
      isAwaited = false;
    };

    ad.onLoad(() => tellSDK(E_SDKEvent.AD_CB_Loaded));
    ad.onError(({ errCode }) => {
      const fault = FAULTS[errCode];
      if (!fault && !SILENT.includes(errCode)) SuspendTip.add(`广告播放异常：${errCode ?? '-'}！`);
      else if (isAwaited) SuspendTip.add(fault);
      isAwaited = false;
      tellSDK(E_SDKEvent.AD_CB_Close);
    });
    ad.onClose((state) => {
      isAwaited = false;
      WeChatVideoAd.reportPlayAdType = adType;
      tellSDK(!state || state.isEnded ? E_SDKEvent.AD_CB_Reward : E_SDKEvent.AD_CB_Close);
    });
    hearSDK(WeChatVideoAd, {
      [E_SDKEvent.AD_Load]: () => void succeeds(ad.load()),
      [E_SDKEvent.AD_Show]: (type) => {
        adType = type;
        show();
      },
    });
  }
}
