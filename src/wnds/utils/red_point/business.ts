// Badges of halls, street, customers and events.
import type { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import {
  CDAbilityChamberLevel,
  CDCustomer,
  CDCustomerHandbook,
  CDEventBase,
  CDExtendBuilding,
  type CDGameComponentLevel,
  CDManagePrivilege,
  CDVenue,
} from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Building, Player, Venue } from '../../../data/struct';
import {
  E_BIZEventStatus,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_GameFeature,
  E_PlayerPropertyId,
  E_ResId,
  E_RedPointType as K,
} from '../../../shared/enums';
import { CECustomerHandbook } from '../../../shared/excel_extend/customer';
import { CEEventHouseLevel } from '../../../shared/excel_extend/customerEvent';
import { CEDeviceLevel, CEDeviceProject, CESpecialTraining, CEVenue } from '../../../shared/excel_extend/device';
import { CEAgentLevel } from '../../../shared/excel_extend/hero';
import { CEGameComponentLevel } from '../../../shared/excel_extend/smallGame';
import { CEBlockBuildingLevel, CEBlockProfit, CEJobSkillLevel, CEStreetBuilding } from '../../../shared/excel_extend/street';
import { CEPrivilegeLevel } from '../../../shared/excel_extend/vip';
import { heroesIn } from '../../../shared/server_data/amounts';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDCustomer } from '../../../shared/server_data/SDCustomer';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDEvent } from '../../../shared/server_data/SDEvent';
import { SDFeature } from '../../../shared/server_data/SDFeature';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDSpecificTraining } from '../../../shared/server_data/SDSpecificTraining';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { SDTask } from '../../../shared/server_data/SDTask';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { Attempts } from '../Attempts';
import { FeatureUnLockUtils } from '../FeatureUnLockUtils';
import { type SeenMark, seenMarks } from '../seenMarks';
import { addRedPointRules, affordable, oneOrAny, type RedPointParams } from './rules';

type DeviceTest = (player: Player, venue: Venue, deviceId: number) => boolean;

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Mansion, Street } = E_BIZVenueType;
const HALLS = [FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom];
/** A device whose level is complete waits for the next one to be unlocked. */
const LAST_SUB_LEVEL = 10;
/** A shop has so many places for heroes who lend their names. */
const SHOP_SLOTS = 2;
const LEAST_EVENT_GRADE = 3;

const heroIds = (player: Player): number[] => player.heroMgr.getHeroKeys();
const buildingIds = (player: Player): number[] => player.business.streetMgr.getBuildingKeys();
const isFreeHeroThere = (player: Player): boolean => heroIds(player).some((heroId) => !SDHero.isAccrediting(player, heroId));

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

const nextComponentLevel = (player: Player, venueId: number, componentId: number): CDGameComponentLevel | null => {
  const level = player.business.getVenue(venueId)?.venueGame.getComponent(componentId) ?? 0;
  return (
    CEGameComponentLevel.venueGameComponentLevel
      .get(venueId)
      ?.get(componentId)
      ?.get(level + 1) ?? null
  );
};

/** Some halls want a first item to be shown beside the price. */
function canUpgradeComponent(player: Player, venueId: number, componentId: number, wantsItem: boolean): boolean {
  const next = nextComponentLevel(player, venueId, componentId);
  if (!next || !affordable(player, next.costMaterialsId, next.costMaterialsCount)) return false;
  return !wantsItem || affordable(player, next.needItem.slice(0, 1), next.needItemNum.slice(0, 1));
}

/** A training device, or any of the hall. */
const training =
  (test: (player: Player, venue: Venue, deviceId: number) => boolean) =>
  (player: Player, { deviceId, vt }: RedPointParams[K.TrainingCanOperate]): boolean => {
    const venue = player.business.getVenue(vt);
    const devices = deviceId ? [deviceId] : (CESpecialTraining.venueTrainingDevice.get(vt)?.getKeys() ?? []);
    return !!venue && devices.some((id) => test(player, venue, id));
  };

function canReceiveIncome(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  const level = building && CEBlockBuildingLevel.buildLevel.get(buildingId)?.get(building.level);
  if (!level || building.unlockTime <= 0 || !SDStreet.isWorkingTimeOut(player, buildingId)) return false;
  const income = SDBusiness.calcBuildingAccreditIncome(player, buildingId);
  const [lowest] = CEBlockProfit.buildLevel.get(buildingId) ?? [];
  return !!lowest?.reward.some((resId) => (income.get(resId) ?? 0) > 0);
}

/** As long as the second place of a hall is shut it counts as taken. */
function canStationInVenue(player: Player, venueId: number): boolean {
  const slots = player.business.getVenue(venueId)?.accreditMgr.accreditHero;
  if (!slots) return false;
  const isShut = !FeatureUnLockUtils.getLockStateForAccredit(1, venueId);
  const taken = heroesIn(slots.getValues()).length + (isShut && (slots.get(1) ?? 0) <= 0 ? 1 : 0);
  return taken < (CDVenue.getData(venueId)?.dispatchHeroNum ?? 0) && isFreeHeroThere(player);
}

function canStationInBuilding(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building || building.unlockTime <= 0 || !FeatureUnLockUtils.getLockStateForAccredit(2, buildingId)) return false;
  return heroesIn(building.accreditMgr.getAccreditHeroValues()).length < SHOP_SLOTS && isFreeHeroThere(player);
}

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

/** What the street's manager has earned beyond his term. Only the server knows: it is asked once for each term. */
const managerReward = { player: null as Player | null, since: 0, isThere: false, attempts: new Attempts() };

function askForManagerReward(player: Player, since: number): void {
  if (managerReward.player !== player) managerReward.attempts = new Attempts();
  managerReward.player = player;
  managerReward.attempts.make(async () => {
    const reply = await MyServer.wsClient?.callApi('business/street_manager/SearchStreetMgrReward', {});
    if (reply?.isSucc) Object.assign(managerReward, { since, isThere: !!reply.res.reward?.res?.idArr?.length });
    return reply?.isSucc;
  });
}

function isManagerDone(player: Player): boolean {
  const { settingTime, lastRecvRewardTime, maxEffectiveTime, reward } = player.business.streetMgr.streetManage;
  if (reward.getValues().some((amount) => amount > 0)) return true;
  const since = Math.max(settingTime, lastRecvRewardTime);
  if (since <= 0 || since > maxEffectiveTime || ITimer.getClientTime() <= maxEffectiveTime) return false;
  if (managerReward.player === player && managerReward.since === since) return managerReward.isThere;
  askForManagerReward(player, since);
  return false;
}

/** A look that was gained after its tab was last opened, and is still the player's. The first ones came with him. */
export const hasNewLook =
  (unlocks: (player: Player) => HashMap<number, number>, seen: SeenMark, isValid: (player: Player, id: number) => boolean) =>
  (player: Player): boolean => {
    const since = Math.max(seen.value, player.playerInfo.createTime);
    const looks = unlocks(player);
    return looks.getKeys().some((id) => (looks.get(id) ?? 0) > since && isValid(player, id));
  };

const isProjectReady = (player: Player, projectId: number): boolean =>
  SDDevice.isDeviceProjectCanUnlock(player, projectId) || SDDevice.isDeviceProjectCanLevelup(player, projectId);

addRedPointRules({
  [K.VenueDeviceCanUnlock]: device(canUnlockDevice),
  [K.VenueDeviceCanUpgrade]: device(canUpgradeDevice),
  [K.venueComponentCanUpgrade](player, venueId) {
    const [machine] = CDAbilityChamberLevel.dataMap.getValues();
    if (venueId === AbilityChamber) return affordable(player, machine.costMaterialsId.slice(0, 1), machine.costMaterialsCount);
    const components = CEGameComponentLevel.venueGameComponentLevel.get(venueId)?.getKeys() ?? [];
    return components.some((id) => canUpgradeComponent(player, venueId, id, venueId === GravityChamber));
  },
  [K.venueComponentCanUpgradeSmall]: (player, [venueId, componentId]) =>
    canUpgradeComponent(player, venueId, componentId, venueId === GravityChamber || venueId === AbilityChamber),
  [K.TrainingCanOperate]: training((player, venue, deviceId) => {
    const { specificTraining } = venue;
    if (!SDVenue.isSpecificTrainingDeviceUnlock(player, deviceId) || !venue.getDevice(deviceId)) return false;
    if ((specificTraining.getDeviceTraining(deviceId)?.startTime ?? 0) > 0) return false;
    const isReady = (customer: { getTrainingRequireValues(): Parameters<typeof SDSpecificTraining.isMeetRequire>[2][] }): boolean =>
      SDSpecificTraining.isMeetAllRequire(player, venue.id, customer.getTrainingRequireValues());
    return specificTraining.getWaitCustomerValues().some(isReady);
  }),
  [K.TrainingCustomerIsComplete]: training((_player, venue, deviceId) => {
    const done = venue.specificTraining.getDeviceTraining(deviceId);
    if (!done || done.startTime <= 0 || done.recvTime > 0) return false;
    return done.startTime + done.trainingCustomer.trainingDuration <= ITimer.getServerTime();
  }),

  [K.streetBusinessAfter30min]: isManagerDone,
  [K.streetBusinessCanSet]({ business }) {
    const { rightBuilding, selectBuilding } = business.streetMgr.streetManage;
    const isAny = (shops: typeof rightBuilding): boolean => shops.getValues().some((value) => value > 0);
    return isAny(rightBuilding) && !isAny(selectBuilding);
  },
  [K.BuildingCanReceiveProfit]: oneOrAny(buildingIds, canReceiveIncome),
  [K.venueCanAccreditHero]: oneOrAny(
    ({ business }) => business.getVenueKeys().filter((id) => id !== Mansion && id !== Street),
    canStationInVenue,
  ),
  [K.buildingCanAccreditHero]: oneOrAny(buildingIds, canStationInBuilding),

  [K.HeroCanUpgradeWorkSkill]: oneOrAny(heroIds, (player, heroId) => {
    const hero = player.heroMgr.getHero(heroId);
    const next = hero && CEJobSkillLevel.heroLevelMap.get(heroId)?.get(hero.workLevel + 1);
    return !!next && affordable(player, next.expendItem.slice(0, 1), next.itemNum);
  }),
  [K.eventsRoomCanUpgrade](player) {
    const { level, experience } = player.eventMgr;
    const next = CEEventHouseLevel.eventHouseLevel.get(level + 1);
    const needed = CEEventHouseLevel.eventHouseLevelNeedExp.get(level + 1) ?? Infinity;
    return !!next && experience >= needed && affordable(player, next.needItem.slice(0, 1), next.needNum);
  },
  [K.eventsAgentCanReceiveReward]: oneOrAny(heroIds, ({ heroMgr }, heroId) => {
    const { experience = 0, receivedLevelReward = 0 } = heroMgr.getHero(heroId)?.heroAgent ?? {};
    return (CEAgentLevel.getLevelByExp(experience) ?? 1) > Math.max(receivedLevelReward, 1);
  }),

  /** The first extension is the fighting hall, to which the tutorial leads. */
  [K.VenueOverviewCanExtend]: (player) =>
    CDExtendBuilding.dataMap
      .getValues()
      .slice(1)
      .some((row) => canExtend(player, row)),
  [K.VenueOverviewCanUpgrade]: (player) =>
    FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.OverviewAddRedPoint) &&
    CDManagePrivilege.dataMap.getKeys().some((type) => canRaisePrivilege(player, type)),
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
  [K.MansionSkinCanReplace]: hasNewLook(
    ({ settingsMgt }) => settingsMgt.mansionSkinUnlock,
    seenMarks.mansionSkins,
    SDPlayer.isValidMansionSkin,
  ),

  [K.CustomerCanReceiveIncreaseReward]: oneOrAny(({ business }) => business.customerMgr.getTypeInfoKeys(), SDCustomer.isRewardCanReceive),
  [K.CustomerCanSendGift]: oneOrAny(
    ({ business }) => business.customerMgr.getTypeInfoKeys(),
    (player, customerId) => !!CDCustomer.getData(customerId)?.giftItem.some((itemId) => player.getRes(itemId) > 0),
  ),
  [K.CustomerIntervalRewardCanReceive](player) {
    const { recvHandbookLevel } = player.business.customerMgr;
    const level = CECustomerHandbook.getLevelConfig(player.getRes(E_ResId.CustomerHandbookExp))?.level ?? 0;
    return level > recvHandbookLevel && !!CDCustomerHandbook.getData(recvHandbookLevel + 1);
  },
});

// ---- questions that screens ask themselves ----

export function isBuildingCanUpgrade(player: Player, buildingId: number): boolean {
  const building = player.business.streetMgr.getBuilding(buildingId);
  const levels = CEStreetBuilding.streetBuilding.get(buildingId);
  const next = building && levels?.get(building.level + 1);
  if (!next || building.unlockTime <= 0) return false;
  const label = levels?.get(building.level)?.needCustomerLabel ?? 0;
  return (
    player.getRes(E_ResId.Coin) >= next.needCoin &&
    building.visitorCount >= next.needVisitorNum &&
    SDTask.getCustomerTagLevelCount(player, label, next.needCustomerLevel) >= next.needCustomerCount
  );
}

/** A shop has a free place, and somebody who does not work there yet. */
export const isCanSendHeroWorkOnBuilding = oneOrAny(buildingIds, (player, buildingId) => {
  const building: Building | null = player.business.streetMgr.getBuilding(buildingId);
  const places = building ? (CEBlockBuildingLevel.buildLevel.get(buildingId)?.get(building.level)?.heroWorkNum ?? 0) : 0;
  if (!building || building.unlockTime <= 0 || heroesIn(building.workMgr.getWorkHeroValues()).length >= places) return false;
  return heroIds(player).some((heroId) => !SDHero.isWorking(player, heroId, buildingId));
});

/** An event worth a look waits, and a hero is free for it. */
export const isEventCanHandle = (player: Player): boolean =>
  SDEvent.getUndeployHeroList(player).length > 0 &&
  player.eventMgr.getEventValues().some((event) => {
    const isOpen = SDEvent.getEventStatus(event, player) === E_BIZEventStatus.NotDeal;
    return isOpen && (CDEventBase.getData(event.eventId)?.grade ?? 0) >= LEAST_EVENT_GRADE;
  });
