// Badges of devices of the halls, and the overview.
import { CDExtendBuilding, CDManagePrivilege } from '../../data/excel';
import type { Player, Venue } from '../../data/struct';
import { E_BIZVenueType, E_ExtendBuilding, E_GameFeature, E_PlayerPropertyId, E_ResId, E_RedPointType as K } from '../../shared/enums';
import { CEDeviceLevel, CEVenue } from '../../shared/excel_extend/device';
import { CEPrivilegeLevel } from '../../shared/excel_extend/vip';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { addRedPointRules, type RedPointParams } from '../utils/red_point/rules';

type DeviceTest = (player: Player, venue: Venue, deviceId: number) => boolean;

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const HALLS = [FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom];
/** A device whose level is complete waits for the next one to be unlocked. */
const LAST_SUB_LEVEL = 10;

/** One device, any of a hall, or any at all. */
const device =
  (test: DeviceTest) =>
  (player: Player, place: RedPointParams[K.VenueDeviceCanUnlock] | null): boolean => {
    const [venueId, deviceId] = place ?? [null, null];
    return (venueId ? [venueId] : HALLS).some((id) => {
      const venue = player.business.getVenue(id);
      if (!venue) return false;
      const devices = deviceId ? [deviceId] : (CEVenue.venues.get(id)?.getKeys() ?? []);
      return devices.some((one) => test(player, venue, one));
    });
  };

const canUnlockDevice: DeviceTest = (player, venue, deviceId) => {
  const had = venue.getDevice(deviceId);
  const level = SDDevice.getMaxLevel(had);
  const next = CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(level + 1);
  if (!next || (level && had?.subLevel !== LAST_SUB_LEVEL)) return false;
  return player.getProperty(E_PlayerPropertyId.Popularity) >= next.unlockPop && player.getRes(E_ResId.Coin) >= next.unlockCoin;
};

/** No device runs more than a level ahead of the hall's theme. */
const canUpgradeDevice: DeviceTest = (player, venue, deviceId) => {
  const had = venue.getDevice(deviceId);
  const level = SDDevice.getMaxLevel(had);
  const theme = SDDevice.getCurrentSuitLevel(venue);
  if (!level || had?.subLevel === LAST_SUB_LEVEL || level === theme + 1) return false;
  const row = CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(Math.max(theme, 1));
  return !!row && player.getRes(E_ResId.Coin) >= row.subLevelExpend;
};

function canExtend(player: Player, row: CDExtendBuilding): boolean {
  const { extendType, needPlayerLevel, need5d, needPopularity, expendItem, expendNum, mainQuestId } = row;
  if (player.overviewMgr.getExpansionLog(extendType) > 0) return false;
  if (extendType === E_ExtendBuilding.MiniWorld && !FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.MiniWorld)) return false;
  return (
    SDPlayer.getPlayerLevel(player) >= needPlayerLevel &&
    SDPlayer.calculatePlayerLevel(player, need5d[0]) >= (need5d[1] ?? 0) &&
    player.getProperty(E_PlayerPropertyId.Popularity) >= needPopularity &&
    player.getRes(expendItem) >= expendNum &&
    (!mainQuestId || (SDFeature.getQuestDistance(player, mainQuestId) ?? -1) < 0)
  );
}

function canRaisePrivilege(player: Player, type: number): boolean {
  const levels = CEPrivilegeLevel.privilegeLevel.get(type);
  const next = levels?.get((player.overviewMgr.getManagerPrivilege(type) || 1) + 1);
  return !!next && player.getRes(next.expendId) >= next.expendNum && SDPlayer.getPlayerLevel(player) >= next.needPalyerLevel;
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
  [K.VenueOverviewCanUpgrade]: (player) =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.OverviewAddRedPoint) &&
    CDManagePrivilege.dataMap.getKeys().some((type) => canRaisePrivilege(player, type)),
});
