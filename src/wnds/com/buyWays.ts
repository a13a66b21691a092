// Ways to get more at once of what refills with time: for diamonds, for a video, for sharing the game.
import { MyServer } from '../../data/MyServer';
import { SystemUtils } from '../../sdk/SystemUtils';
import { E_PlayAdType, E_ResBuyMethod, E_WeChatShareType } from '../../shared/enums';
import { SDGeneralCount } from '../../shared/server_data/SDGeneralCount';
import { ask } from '../kit/requests';
import { resIcon } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { shareFor } from '../utils/sharing';

export interface BuyWay {
  readonly method: E_ResBuyMethod;
  readonly amount: number;
  /** Times that are left today. */
  readonly left: number;
  /** In diamonds. */
  readonly price: number;
  readonly text: string;
  readonly button: string;
  /** The way's own; of the one that costs diamonds, what it brings: the price has their icon already. */
  readonly icon: string;
}

/** What the resource's row and the platform allow; nothing for what doesn't refill. */
export function buyWays(resId: number): BuyWay[] {
  const config = SDGeneralCount.getGeneralConfig(resId);
  if (!config) return [];
  const player = MyServer.sdPlayer;
  const { Diamond, AD, Share } = E_ResBuyMethod;
  const way = (method: E_ResBuyMethod, limit: number, amount: number, text: string, button: string, icon?: string): BuyWay[] => {
    if (!limit || !amount) return [];
    const left = Math.max(SDGeneralCount.getLeftBuyCount(player, resId, method) ?? 0, 0);
    const price = method === Diamond ? SDGeneralCount.getDiamondPrice(player, resId) : 0;
    return [{ method, amount, left, price, text, button, icon: icon ? `images/common/icon/${icon}` : resIcon(resId) }];
  };
  const { adBuyLimit, diamondBuyLimit, shareBuyLimit, advertisingRecover, diamondRecover, shareRecover } = config;
  return [
    ...way(Diamond, diamondBuyLimit, diamondRecover, '花费钻石购买', '购 买'),
    ...(GameParamUtils.isSupportAd() ? way(AD, adBuyLimit, advertisingRecover, '看广告直接获取', '立即获得', 'video') : []),
    ...(GameParamUtils.isSupportShare() ? way(Share, shareBuyLimit, shareRecover, '分享可直接获取', '分 享', 'share') : []),
  ];
}

/** Calls back when the resource has arrived. The owner is the window in which the player chose. */
export async function useBuyWay(
  owner: object,
  resId: number,
  { method }: BuyWay,
  done: () => unknown,
  shareType = E_WeChatShareType.ResLess,
  adType = E_PlayAdType.BuyRes,
): Promise<void> {
  const buy = async (): Promise<void> => {
    if (await ask('general_count/BuyCount', { resId, buyMethod: method })) done();
  };
  if (method === E_ResBuyMethod.AD) await SystemUtils.playAd(adType, buy);
  else if (method === E_ResBuyMethod.Share) shareFor(owner, shareType, buy);
  else await buy();
}
