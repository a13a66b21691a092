// Badges of quick resources.
import { E_BuyItemType, E_ResBuyMethod, E_ResId, E_RedPointType as K } from '../../shared/enums';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { addRedPointRules, canPay } from '../utils/red_point/rules';

type FreeWay = E_ResBuyMethod.Share | E_ResBuyMethod.AD;
const FREE_WAYS: readonly FreeWay[] = [E_ResBuyMethod.Share, E_ResBuyMethod.AD];

addRedPointRules({
  [K.ClickGoldHasFreeTimes]: (player) =>
    [E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards].some(
      (resId) => (SDExpendItem.check(player, E_BuyItemType.GoldClick, E_ResBuyMethod.OtherRes, resId).resNum ?? 1) <= 0,
    ),
  /** Behind the first coins, which are free, the second ones can be had without diamonds. */
  [K.ClickGoldCanShare](player) {
    const isSecond = SDExpendItem.getExpendItem(player, E_BuyItemType.GoldClick, E_ResId.Coin)?.buyCountByRes === 1;
    return isSecond && FREE_WAYS.some((way) => canPay(player, E_BuyItemType.GoldClick, way, E_ResId.Coin));
  },
});
