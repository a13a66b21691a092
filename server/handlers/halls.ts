// The halls: what the player builds, buys for them and improves there.
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDDevice, CDExtendBuilding, CDVenue, CDVenueLevel } from '../../src/data/excel';
import { Device, type Player, Venue } from '../../src/data/struct';
import { E_ExtendState, E_MsgCode, E_PlayerPropertyId, E_ResId } from '../../src/shared/enums';
import { CEDevice, CEDeviceLevel } from '../../src/shared/excel_extend/device';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDDevice } from '../../src/shared/server_data/SDDevice';
import { EXTENSIONS, SDVenue } from '../../src/shared/server_data/SDVenue';
import { priceOfDeviceStep, priceOfPrivilege } from '../../src/shared/server_data/terms';
import { grant, grantItems, pay, spend } from '../goods';
import { serve } from '../serve';

const { Success, ParamError, ConditionNotMet, DataNotFound, MaxLevel, ResNotEnough, PropertyNotEnough } = E_MsgCode;
/** By what is built for them. */
const PLACES = new Map(Object.entries(EXTENSIONS).map(([venue, extension]) => [extension as number, Number(venue)]));

function addPopularity(player: Player, count: number): void {
  player.putProperty(E_PlayerPropertyId.Popularity, player.getProperty(E_PlayerPropertyId.Popularity) + count);
}

/** What is missing besides the price. The player hears where he gets it. */
function refusalOf(state: E_ExtendState, [attribute]: readonly number[]): E_MsgCode {
  // The id is added to the code, so one number tells both that something is short and which
  // resource it is.
  if (state === E_ExtendState.NeedLevel) return ResNotEnough + E_ResId.Experience;
  if (state === E_ExtendState.Need5d) return PropertyNotEnough + attribute;
  if (state === E_ExtendState.NeedPopularity) return PropertyNotEnough + E_PlayerPropertyId.Popularity;
  // A lack of resources passes as Success here, because the callers go on to spend, which answers
  // for the price itself. Success has to stay falsy: the callers chain this with || and read any
  // other value as a refusal.
  return state === E_ExtendState.Ready || state === E_ExtendState.NeedRes ? Success : ConditionNotMet;
}

serve('business/ExtendBuilding', (player, { extendType }) => {
  const row = CDExtendBuilding.getData(extendType);
  if (!row) return ParamError;
  if (player.overviewMgr.getExpansionLog(extendType) > 0) return ConditionNotMet;
  // spend runs only when refusalOf finds nothing in the way, and the log, the popularity and the
  // venue are written after it, so a refusal gives the player none of them.
  const code = refusalOf(SDVenue.getExtendState(player, extendType), row.need5d) || spend(player, [row.expendItem], [row.expendNum]);
  if (code) return code;
  const now = ITimer.getServerTime();
  player.overviewMgr.putExpansionLog(extendType, now);
  addPopularity(player, row.rewardPop);
  // PLACES turns the building back into the venue it was made for; an extension without a venue
  // finds no id and adds none. A new venue gets a buildingTime but no unlockTime, and so still
  // counts as unopened for VenueUnlockComplete.
  const id = PLACES.get(extendType);
  if (id && !player.business.getVenue(id)) player.business.putVenue(id, Venue.create({ id, buildingTime: now }));
  return Success;
});

serve('business/venue/VenueUnlockComplete', (player, { venueId }) => {
  const venue = player.business.getVenue(venueId);
  // unlockTime doubles as the mark of an open venue. Without this check a second call would hand
  // out the default devices again.
  if (!venue || venue.unlockTime) return DataNotFound;
  const now = ITimer.getServerTime();
  // The table gives the wait in seconds: with an unlockTime of 60 the request is refused until 60
  // * E_Timer.Second after buildingTime. A venue without a row need not wait.
  if (now < venue.buildingTime + (CDVenue.getData(venueId)?.unlockTime ?? 0) * E_Timer.Second) return ConditionNotMet;
  openVenue(player, venue);
  return Success;
});

/**
 * Stamps the opening and gives each default device at level 1 through gain, popularity included.
 * It doesn't look whether the venue is open already. The caller has to, because a repeat would add
 * the popularity again and set those devices back to showing level 1.
 */
export function openVenue(player: Player, venue: Venue): void {
  venue.unlockTime = ITimer.getServerTime();
  for (const { id, isDefaultUnlock } of CEDevice.deviceMap.get(venue.id) ?? []) if (isDefaultUnlock) gain(player, venue, id, 1);
}

serve('business/ManagePrivilegeLevelUp', (player, { type }) => {
  const code = pay(player, priceOfPrivilege(player, type));
  // A stored 0 counts as level 1, so the first purchase leads to 2: max(1, 0) + 1. From 3 it goes
  // to 4.
  if (!code) player.overviewMgr.putManagerPrivilege(type, Math.max(1, player.overviewMgr.getManagerPrivilege(type)) + 1);
  return code;
});

serve('business/BusinessLevelUp', (player) => {
  const next = CDVenueLevel.getData(player.business.level + 1);
  if (!next) return MaxLevel;
  if (!SDBusiness.isCanLevelUp(player)) return ConditionNotMet;
  player.putRes(E_ResId.BusinessBadge, player.getRes(E_ResId.BusinessBadge) - next.lvUpNeedItem);
  player.business.level = next.level;
  return grant(player, next.rewardType, next.rewardItem, next.rewardNum);
});

// ---- devices ----

const find = (player: Player, deviceId: number): { venue: Venue | null; device: Device | null } => {
  const venue = player.business.getVenue(CDDevice.getData(deviceId)?.venueId ?? -1);
  return { venue, device: venue?.getDevice(deviceId) ?? null };
};

/** A new level is shown at once. */
function gain(player: Player, venue: Venue, id: number, level: number): void {
  // Serves a first unlock as well as a further level: a missing device is created, filled in, and
  // only then put into the venue.
  const device = venue.getDevice(id) ?? Device.create({ id });
  device.putUnlockTime(level, ITimer.getServerTime());
  // The small steps count within a level, so a new level starts again at 0.
  assign(device, { showLevel: level, subLevel: 0 });
  if (!venue.getDevice(id)) venue.putDevice(id, device);
  const row = CEDeviceLevel.deviceLevelMap.get(id)?.get(level);
  // A level without a row is still unlocked, but it is not recorded for the business and brings no
  // popularity.
  if (!row) return;
  player.business.putAllDeviceLevel(row.id, ITimer.getServerTime());
  addPopularity(player, row.addPop);
}

serve('business/device/DeviceUnlock', (player, { deviceId, level }) => {
  const row = CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(level);
  const { venue } = find(player, deviceId);
  if (!row || !venue) return ParamError;
  const code =
    refusalOf(SDDevice.getDeviceUnlockState(player, deviceId, level), row.unlock5d) || spend(player, [E_ResId.Coin], [row.unlockCoin]);
  if (!code) gain(player, venue, deviceId, level);
  return code;
});

serve('business/device/DeviceUse', (player, { deviceId, level }) => {
  const { device } = find(player, deviceId);
  if (!device?.getUnlockTime(level)) return DataNotFound;
  device.showLevel = level;
  return Success;
});

/** Devices that don't have the level stay as they are. */
serve('business/device/DeviceBatchUse', (player, { venueId, level }) => {
  for (const device of player.business.getVenue(venueId)?.getDeviceValues() ?? [])
    if (device.getUnlockTime(level)) device.showLevel = level;
  return Success;
});

/** The same for every theme, once it is complete. */
serve('business/device/RecvDeviceSuitReward', (player, { venueId, level }) => {
  const venue = player.business.getVenue(venueId);
  // A level below 1 needs its own refusal: with a suit level of 0, a request for level 0 would
  // pass the comparison. A suit level of 3 opens the rewards for 1, 2 and 3, each once per venue.
  if (!venue || SDDevice.getCurrentSuitLevel(venue) < level || level < 1) return ConditionNotMet;
  if (venue.getRecvSuitRewardLog(level)) return DataNotFound;
  venue.putRecvSuitRewardLog(level, true);
  return grantItems(player, [E_ResId.Diamond], [CommonConstant.deviceSuitReward]);
});

serve('business/device/DeviceSubLevelUp', (player, { deviceId }) => {
  const { device } = find(player, deviceId);
  const code = pay(player, priceOfDeviceStep(player, deviceId));
  if (device && !code) device.subLevel++;
  return code;
});

/** What wears out is kept by the running business; it also knows the price. */
serve('business/device/DeviceFix', (player, { deviceId, price }) =>
  find(player, deviceId).device ? spend(player, [E_ResId.Coin], [Math.max(0, Math.round(price))]) : DataNotFound,
);
