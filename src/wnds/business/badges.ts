// Badges of devices of the halls, and the overview.

import { CDExtendBuilding, CDManagePrivilege } from '../../data/excel';
import type { Player, Venue } from '../../data/struct';
import { E_ExtendBuilding, E_ExtendState, E_GameFeature, E_RedPointType as K } from '../../shared/enums';
import { CEVenue } from '../../shared/excel_extend/device';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { isOpenTo, priceOfDeviceStep, priceOfPrivilege } from '../../shared/server_data/terms';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, type RedPointParams } from '../utils/red_point/rules';
import { HALLS } from './data/constants';

/**
 * Decides when hall devices and the overview show a badge. A test of this type judges one device
 * in one hall, and `device` wraps it so that the same test serves a single device, a whole hall or
 * all of HALLS, stopping at the first hit. The overview's rules go through config rows instead.
 * Each answer is worked out from the player at the time of the call.
 */
type DeviceTest = (player: Player, venue: Venue, deviceId: number) => boolean;

/** One device, any of a hall, or any at all. */
const device =
  (test: DeviceTest) =>
  (player: Player, place: RedPointParams[K.VenueDeviceCanUnlock] | null): boolean => {
    // A null place leaves both ids null, which widens the search to all of HALLS; a null deviceId
    // alone takes the devices listed for that hall.
    const [venueId, deviceId] = place ?? [null, null];
    return (venueId === null ? HALLS : [venueId]).some((id) => {
      const venue = player.business.getVenue(id);
      if (!venue) return false;
      const devices = deviceId === null ? (CEVenue.venues.get(id)?.getKeys() ?? []) : [deviceId];
      return devices.some((one) => test(player, venue, one));
    });
  };

const canUnlockDevice: DeviceTest = (player, venue, deviceId) => {
  // Levels are asked for one at a time: with 3 as the highest so far, only level 4 is checked.
  const next = SDDevice.getMaxLevel(venue.getDevice(deviceId)) + 1;
  return SDDevice.getDeviceUnlockState(player, deviceId, next) === E_ExtendState.Ready;
};

/** As long as the theme of its level is incomplete, the other devices come first. */
const canUpgradeDevice: DeviceTest = (player, venue, deviceId) =>
  SDDevice.getMaxLevel(venue.getDevice(deviceId)) !== SDDevice.getCurrentSuitLevel(venue) + 1 &&
  isOpenTo(player, priceOfDeviceStep(player, deviceId));

function canExtend(player: Player, row: CDExtendBuilding): boolean {
  const { extendType, mainQuestId } = row;
  // A logged extension is done with, so it can't raise the badge again.
  if (player.overviewMgr.getExpansionLog(extendType) > 0) return false;
  if (extendType === E_ExtendBuilding.MiniWorld && !FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.MiniWorld)) return false;
  // A mainQuestId of 0 asks for no quest. Otherwise the distance must be negative: 0 or 2 holds
  // the badge back, while an unknown distance becomes -1 and lets it through.
  return (
    SDVenue.getExtendState(player, extendType) === E_ExtendState.Ready &&
    (!mainQuestId || (SDFeature.getQuestDistance(player, mainQuestId) ?? -1) < 0)
  );
}

addRedPointRules({
  [K.VenueDeviceCanUnlock]: device(canUnlockDevice),
  [K.VenueDeviceCanUpgrade]: device(canUpgradeDevice),
  /** The first extension is the fighting hall, to which the tutorial leads. */
  [K.VenueOverviewCanExtend]: (player) =>
    CDExtendBuilding.dataMap
      .getValues()
      .slice(1)
      .some((row) => canExtend(player, row)),
  // The feature is checked first, so no price is worked out while it is locked; after that, one
  // privilege that passes is enough.
  [K.VenueOverviewCanUpgrade]: (player) =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.OverviewAddRedPoint) &&
    CDManagePrivilege.dataMap.getKeys().some((type) => isOpenTo(player, priceOfPrivilege(player, type))),
});
