// What several adapters do alike.
import { settings } from '../api/net/settings';
import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { ITimer } from '../api/timer/ITimer';
import { platform } from '../engine';
import { WndPrivacy } from '../wnds/com/WndPrivacy';
import { WndUserProt } from '../wnds/com/WndUserProt';
import { GameParamUtils } from '../wnds/utils/GameParamUtils';

/** What publishers, channels and advertisers know this game by, and what they want to be told; see `settings`. */
type ProductCode =
  | 'channel' // of the channel SDK on web pages
  | 'channelKey'
  | 'publisher'
  | 'publisherAndroid'
  | 'publisherCpid'
  | 'publisherEngine' // the kind of engine, in the publisher's words
  | 'publisherPayDomain'
  | 'publisherPayPicture'
  | 'publisherUrl'
  | 'publisherVideo'
  | 'sharePictures' // addresses, with spaces between them
  | 'takuApp'
  | 'takuKey'
  | 'takuVideo'
  | 'toponVideo';

export function productCode(name: ProductCode): string {
  const code = settings.productCodes[name];
  if (!code) console.warn(`settings.json: productCodes.${name} is missing`);
  return code ?? '';
}

/** Null for what is no JSON. */
export function readJson(text: string | null | undefined): unknown {
  try {
    return text ? JSON.parse(text) : null;
  } catch {
    return null;
  }
}

/** Screens leave out what the channel does not offer. */
export function hideMissing(): void {
  GameParamUtils.isHideAdBtn = GameParamUtils.isHideShareBtn = GameParamUtils.isHideService = true;
  GameParamUtils.isHideGameUserAgreementBtn = GameParamUtils.isHideGamePrivacyAgreementBtn = true;
}

export function exitNextFrame(): void {
  ITimer.frameOnce(1, platform, platform.exit);
}

/** 1 is the user agreement, 2 the privacy policy. */
export function showAgreement(which?: number): void {
  if (which === 1) WndUserProt.open();
  else if (which === 2) WndPrivacy.open();
  else SuspendTip.add('未知的协议ID！');
}
