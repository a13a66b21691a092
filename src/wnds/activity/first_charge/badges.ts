// Badges of the first purchases.
import { CDFistPayActivity, CDFistPayActivityBase } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_FirstPaySection, E_RedPointType as K } from '../../../shared/enums';
import { CEFistPayActivity } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { addRedPointRules, oneOrAny } from '../../utils/red_point/rules';

/**
 * True for a bought gift with a day waiting. An unknown id gives false, so a stale one shows no
 * badge.
 */
function canTakeFirstCharge(player: Player, giftId: number): boolean {
  const gift = CDFistPayActivity.getData(giftId);
  return !!gift && SDActivity.isActiveOfFirstPayActivity(player, giftId) && SDActivity.getFirstPayDayToTake(player, gift) > 0;
}

// Registered as soon as the module is loaded, which is why feature.ts imports it without using a
// name from it.
addRedPointRules({
  [K.FirstChargeCanReceiveExtra]: oneOrAny(
    () => CDFistPayActivityBase.dataMap.getKeys(),
    (player, section) => {
      // A section without a row needs an infinite sum, so its badge stays off.
      const needed = CDFistPayActivityBase.getData(section)?.needPrice ?? Infinity;
      // Only the second section is tested for being open; the others count as open here.
      const isOpen = section !== E_FirstPaySection.SecondSection || SDActivity.getFirstPayOpenTime(player, section) > 0;
      // The badge goes once the reward has a log entry above 0, even though the total stays high
      // enough.
      return isOpen && player.shopMgr.totalPay >= needed && player.activityMgr.firstPayActivity.getPayTotalRewardRecvLog(section) <= 0;
    },
  ),
  [K.FirstChargeSectionRewardCanReceive]: (player, section) =>
    !!CEFistPayActivity.firstPayActivity
      .get(section)
      ?.getKeys()
      .some((giftId) => canTakeFirstCharge(player, giftId)),
  [K.FirstChargeRewardCanReceive]: oneOrAny(() => CDFistPayActivity.dataMap.getKeys(), canTakeFirstCharge),
});
