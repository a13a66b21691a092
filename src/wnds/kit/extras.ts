// More for players who watch a video or share the game, whichever their platform has.
import { SystemUtils } from '../../sdk/SystemUtils';
import type { E_PlayAdType, E_WeChatShareType } from '../../shared/enums';
import { E_AdShareType, GameParamUtils } from '../utils/GameParamUtils';
import { shareFor } from '../utils/sharing';

/** Nothing where there is neither. */
export function extraWay(): '' | 'share' | 'ad' {
  const way = GameParamUtils.getAdShareSupportType();
  return way === E_AdShareType.None ? '' : way === E_AdShareType.Share ? 'share' : 'ad';
}

/** Calls back when the player has done so. `owner` is the screen that waits for it. */
export function earnExtra(owner: object, ad: E_PlayAdType, share: E_WeChatShareType, done: () => unknown): void {
  if (extraWay() === 'share') shareFor(owner, share, done);
  else SystemUtils.playAd(ad, () => void done());
}
