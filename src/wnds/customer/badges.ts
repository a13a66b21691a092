// Badges of customers, and the services for them.
import { CDCustomer, CDCustomerHandbook } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_ResId, E_RedPointType as K } from '../../shared/enums';
import { CECustomerHandbook } from '../../shared/excel_extend/customer';
import { CEDeviceProject } from '../../shared/excel_extend/device';
import { SDCustomer } from '../../shared/server_data/SDCustomer';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';

/**
 * Either step is enough for the badge: a first unlock or a further level.
 */
const isProjectReady = (player: Player, projectId: number): boolean =>
  SDDevice.isDeviceProjectCanUnlock(player, projectId) || SDDevice.isDeviceProjectCanLevelup(player, projectId);

// Each rule answers for one kind of badge, from the player and, where it needs one, an id.
addRedPointRules({
  // A device type without projects gives undefined on the way, which the double negation turns
  // into no badge.
  [K.DeviceProjectCanUnlockOrLevelUp]: (player, deviceType) =>
    !!CEDeviceProject.deviceProjectMap
      .get(deviceType)
      ?.getKeys()
      .some((id) => isProjectReady(player, id)),
  [K.VenueProjectCanUnlockOrLevelUp]: (player, venueId) =>
    !!CEDeviceProject.venueProjectMap
      .get(venueId)
      ?.getKeys()
      .some((id) => isProjectReady(player, id)),
  [K.CustomerCanReceiveIncreaseReward]: oneOrAny(({ business }) => business.customerMgr.getTypeInfoKeys(), SDCustomer.isRewardCanReceive),
  [K.CustomerCanSendGift]: oneOrAny(
    ({ business }) => business.customerMgr.getTypeInfoKeys(),
    (player, customerId) =>
      SDCustomer.getFavorLeft(player, customerId) > 0 &&
      !!CDCustomer.getData(customerId)?.giftItem.some((itemId) => player.getRes(itemId) > 0),
  ),
  [K.CustomerIntervalRewardCanReceive](player) {
    const { recvHandbookLevel } = player.business.customerMgr;
    const level = CECustomerHandbook.getLevelConfig(player.getRes(E_ResId.CustomerHandbookExp))?.level ?? 0;
    // Claims go level by level, so two things must hold: the reached level is above the last
    // claimed one, and the next row exists. With 4 claimed and level 6 reached, row 5 decides.
    return level > recvHandbookLevel && !!CDCustomerHandbook.getData(recvHandbookLevel + 1);
  },
});
