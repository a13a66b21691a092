// The halls and the street: income, visitors, devices, shops and the games in the halls. Amounts that the running business
// has counted may have fractions.
import { flag, int, list, optional, real, uint } from '../../../api/net/kinds';
import { record } from '../../../api/net/record';
import { call, claim, reward, seats } from './common';

/**
 * Whole request of the calls that need nothing but the building, such as BuildingUnlock and
 * BuildingUnlockComplete. A field added here reaches all of them at once; calls that need more,
 * such as AccreditHero, write buildingId out themselves and would not follow.
 */
const building = { buildingId: uint };
/**
 * Shared by VenueUnlockComplete, UseVenueGameStep and VenueRefreshTrainingCustomer. The id is a
 * uint, so it can't carry the -1 for everything that RecvHeroAccreditIncome accepts; that call
 * declares its own venueId as int.
 */
const venue = { venueId: uint };
/**
 * Addresses the devices of one level in a venue together, for DeviceBatchUse and
 * RecvDeviceSuitReward. No device is named, in contrast to the next set, which picks a single one.
 */
const hall = { venueId: uint, level: uint };
/**
 * For DeviceUnlock and DeviceUse, where the level is part of the choice. DeviceSubLevelUp sends
 * the deviceId alone, so it must not take this set: the level is required and callers would have
 * to supply it.
 */
const device = { deviceId: uint, level: uint };
/**
 * Two lists that run side by side and must be equally long: ids [1, 2] with numbers [10.5, 3] mean
 * 10.5 of resource 1 and 3 of resource 2. UpdateIncome packs the same into one list, [1, 10.5, 2,
 * 3], so the two forms can't be swapped. RecvVenueGameReward repeats these fields instead of
 * spreading them, because its ids are int and may be below 0, as the -3 for customers is.
 */
const amounts = { resIdArr: list(uint), resNumArr: list(real) };
/** In the games of the halls the id -3 stands for customers. */
const tileReward = optional(record({ res: optional(record({ idArr: list(int), numArr: list(uint) })) }));

/**
 * Int instead of uint marks fields that may go below 0: the ids in RecvHeroAccreditIncome, the
 * extraTaskType of PlayerCultivation, and the seats of AccreditHero, ScheduleHeroWork and
 * VenueAccreditHero, where -1 keeps an empty seat so that later heroes don't move up. Optional
 * request fields need a path for their absence: RecvWorkIncome may come without a building, and
 * RecruitCustomer without promoted, which must stay optional as long as older clients call.
 * TakeGame3Tiles and DigGameMining reply with tileReward rather than the shared reward, whose uint
 * ids could not hold -3; code that reads rewards must keep the two apart.
 */
export const business = {
  'business/UpdateIncome': call({ res: list(real), updateTime: uint, tips: real }, {}), // id, amount, id, amount …
  'business/SearchOfflineIncome': claim({}), // grants nothing
  'business/RecvOfflineIncome': claim({ buyMethod: uint }),
  'business/LikeNewspaper': claim({ newspaperId: uint }),
  // -1: everything there
  'business/RecvHeroAccreditIncome': claim({ venueId: int, buildingId: optional(int), heroId: optional(uint) }),
  'business/AutoConsumeVitality': call({ num: uint }, {}),
  'business/UseAutoConsumeVitality': call({}, {}),
  'business/ExtendBuilding': call({ extendType: uint }, {}),
  'business/BusinessLevelUp': claim({}),
  'business/ManagePrivilegeLevelUp': call({ type: uint }, {}),

  'business/building/AcceptHeroTask': call(building, {}),
  'business/building/RefreshHeroTask': call(building, {}),
  'business/building/AccreditHero': call({ buildingId: uint, heroIdList: seats }, {}),
  'business/building/ScheduleHeroWork': claim({ buildingId: uint, heroIdList: seats }),
  'business/building/RecvWorkIncome': claim({ buildingId: optional(uint) }),
  'business/building/WorkSpeedUp': call(building, {}),
  'business/building/BuildingUnlock': call(building, {}),
  'business/building/BuildingLevelUp': call(building, {}),
  'business/building/BuildingUnlockComplete': call(building, {}),
  'business/building/BuildingLevelUpComplete': call(building, {}),
  'business/building/PlayerCultivation': call(
    { buildingId: uint, rightEnvCond: uint, extraTaskType: int },
    { extraTaskType: optional(int), sectionId: optional(uint), addLevel: optional(uint) },
  ),
  'business/building/PlayerCultivationByOther': call({ buildingId: uint, method: uint }, { addLevel: optional(uint) }),
  // Line, choice, line, choice …
  'business/building/PlayerCultivationByTalk': call({ buildingId: uint, answer: list(uint) }, { addLevel: optional(uint) }),

  'business/customer/RecruitCustomer': call(
    {
      customerDataArr: list(record({ type: uint, idArr: list(uint), numArr: list(uint) })),
      promoted: optional(uint), // how many of them the manager's promotion has brought; older clients don't tell
    },
    {},
  ),
  'business/customer/CompleteCustomerEvent': call(
    { customerId: uint, eventType: uint, eventId: uint },
    { addFavorability: optional(uint), reward },
  ),
  'business/customer/CompleteNpcEvent': claim({ npcId: uint }),
  'business/customer/CreateNpc': call({ npcId: uint }, {}),
  'business/customer/FirstCompleteTraining': call({ customerId: uint }, {}),
  'business/customer/RecoverVitalityByCustomer': call({ customerId: uint, vitalityNum: real }, { addV: optional(real) }),
  'business/customer/UseVitality': call({ count: uint }, {}),
  'business/customer/RecvCustomerHandbookReward': claim({}),
  'business/customer/RecvCustomerLevelReward': claim({ customerId: uint, recvLevel: uint }),
  'business/customer/SendGiftToCustomer': call({ customerId: uint, resId: uint, resNum: uint }, { addFavorability: optional(uint) }),

  'business/device/DeviceUnlock': call(device, {}),
  'business/device/DeviceUse': call(device, {}),
  'business/device/DeviceSubLevelUp': call({ deviceId: uint }, {}),
  'business/device/DeviceBatchUse': call(hall, {}),
  'business/device/DeviceFix': call({ deviceId: uint, pos: uint, price: real }, {}),
  'business/device/DeviceCleanTrash': call({ trashId: uint }, {}),
  'business/device/RecvDeviceSuitReward': claim(hall),
  'business/device_project/ProjectUnlock': call({ projectId: uint }, {}),
  'business/device_project/ProjectLevelUp': call({ projectId: uint }, {}),
  'business/device_project/RecvProjectFee': claim({ customerId: uint, projectIdArr: list(uint) }),

  'business/street_manager/AsyncStreetIncome': call({ buildingId: uint, ...amounts }, {}),
  'business/street_manager/AsyncStreetVisitorCount': call({ buildingIdArr: list(uint), customerCountArr: list(uint) }, {}),
  'business/street_manager/ConfirmStreetOfflineReward': call({}, {}),
  'business/street_manager/SubUnRecruitCustomer': call({ buildingId: uint, customerIdArr: list(uint), customerNumArr: list(uint) }, {}),
  'business/street_manager/SearchStreetMgrReward': claim({}),
  'business/street_manager/RecvStreetMgrReward': claim({}),
  'business/street_manager/SetMgrStrategy': call({ buildingIdList: list(uint) }, {}),

  'business/venue/VenueAccreditHero': call({ venueId: uint, heroIdList: seats }, {}),
  'business/venue/VenueUnlockComplete': call(venue, {}),
  'business/venue/game/UseVenueGameStep': call(venue, {}),
  'business/venue/game/RecvVenueGameReward': claim({ venueId: uint, resIdArr: list(int), resNumArr: list(real) }),
  'business/venue/game/GenerateGame3TilesMap': call({}, {}),
  'business/venue/game/TakeGame3Tiles': call({ index: uint }, { reward: tileReward, isReset: optional(flag) }),
  'business/venue/game/RevokeGame3Tiles': call({}, {}),
  'business/venue/game/ResetGame3Tiles': call({}, {}),
  'business/venue/game/GenerateGameMiningMap': call({ isOneClickClaim: flag }, {}),
  'business/venue/game/DigGameMining': call({ index: uint }, { reward: tileReward }),
  'business/venue/game/AbilityGetRes': claim({ count: uint }),
  'business/venue/game/LevelUpVenueComponent': call({ venueId: uint, componentId: uint }, {}),
  'business/venue/training/VenueAddTrainingCustomer': call({ venueId: uint, customerId: uint }, {}),
  'business/venue/training/VenueRefreshTrainingCustomer': call(venue, {}),
  'business/venue/training/VenueScheduleTraining': call({ venueId: uint, customerId: uint, deviceId: uint }, {}),
  'business/venue/training/RecvVenueTrainingReward': claim({ venueId: uint, deviceId: uint }),

  'event/CreateEvent': call({ customerIds: list(uint) }, {}),
  'event/DealEvent': call({ siteNum: uint, heroIdArr: list(uint), exclusiveHeroId: uint }, {}),
  'event/EventHouseLevelUp': call({}, {}),
  'event/RecvAgentLevelReward': claim({ heroId: uint }),
  'event/RecvEventReward': call({ siteNum: uint, isAd: flag }, { reward, addFavorability: optional(uint) }),
  'event/ResetEvent': call({}, {}),
  'env/UpdateDate': call({ dateId: uint }, {}),
  'env/UpdateFeeling': call({ feelingId: uint }, {}),
  'env/UpdateWeather': call({ weatherId: uint }, {}),
};
