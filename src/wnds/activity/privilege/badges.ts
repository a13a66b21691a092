// Badges of cards and funds.

import type { Player } from '../../../data/struct';
import { E_FundType, E_ShopId, E_ShopSubType, E_VipType, E_RedPointType as K } from '../../../shared/enums';
import { CEFundBasic, CEFundReward, CEShopGoods } from '../../../shared/excel_extend/shop';
import { dueOfFund, isAnyDue } from '../../../shared/server_data/passes';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { FUND_FEATURES } from '../../utils/ButtonActiveUtils';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { addRedPointRules, isFreeThere, loggedCount, oneOrAny } from '../../utils/red_point/rules';

/**
 * A rank without a tier, such as that of a fund with nothing to pay, is never due, nor is a fund
 * whose feature is locked. Otherwise one due reward row of the tier is enough.
 */
function isFundDue(player: Player, type: E_FundType, rank: number): boolean {
  const tier = CEFundBasic.basicMap.get(type)?.get(rank);
  if (!tier || !FeatureUnLockUtils.isFeatureUnlock(player, FUND_FEATURES[type])) return false;
  return !!CEFundReward.fundRewardMap.get(tier.id)?.some((row) => isAnyDue(dueOfFund(player, row)));
}

addRedPointRules({
  [K.PrivilegeCanReceiveDailyCard]: oneOrAny(
    () => [E_VipType.WeekVip, E_VipType.MonthVip, E_VipType.LifetimeVip, E_VipType.FreeVip],
    (player, card) => {
      // A valid card without a record or with nothing logged counts as not yet collected, so its
      // badge shows. An expired card has none, whatever its log says.
      const taken = player.vipMgr.getVip(card)?.recvReward;
      return SDManagePrivilege.vipIsValid(player, card) && (!taken || loggedCount(taken) === 0);
    },
  ),
  [K.FreeVipCanShare]: (player) => !SDManagePrivilege.vipIsValid(player, E_VipType.FreeVip) && GameParamUtils.isSupportShare(),
  /** The book fund has no badge. */
  [K.FundCanReceiveReward](player, fund) {
    // A tab names its own fund and rank. Without one, each fund in the list below is tested at the
    // rank it pays out now.
    if (fund) return isFundDue(player, fund.index, fund.rank);
    const funds = [E_FundType.BreakStone, E_FundType.PowerRes, E_FundType.Exercise, E_FundType.Diamond];
    return funds.some((type) => isFundDue(player, type, SDActivity.getFundRewardRank(player, type)));
  },
  [K.WelfareCanReceiveFreeLimitGift](player, goodsId) {
    // A given id is tested directly, even for a permanent gift. The test of the whole shop leaves
    // permanent ones out, so a free permanent gift alone does not light the page's badge.
    if (goodsId !== null) return isFreeThere(player, goodsId);
    const goods = CEShopGoods.shopGoods.get(E_ShopId.GiftLimitShop)?.getValues() ?? [];
    return goods.some((one) => one.shopSon !== E_ShopSubType.PermanentLimitGift && isFreeThere(player, one.id));
  },
});
