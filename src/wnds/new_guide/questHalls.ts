// Quests that are done inside a hall: the hand leads to its door first.
import { CDDevice, CDDeviceType, type CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_BIZVenueType, E_PlayerPropertyId, E_ResId, E_TaskType } from '../../shared/enums';
import { CEMainQuest } from '../../shared/excel_extend/task';
import { cheapestGrowth } from '../../shared/server_data/terms';
import { GuideWeak } from './GuideWeak';

const T = E_TaskType;
const { FightHall, AbilityChamber } = E_BIZVenueType;

/**
 * Gets the quest's `param`; undefined and 0 both end up as 0 in `hallOfQuest`, which means no
 * hall.
 */
type HallOf = (param: readonly number[]) => number | undefined;

/**
 * This and the other two that read `GuideWeak` ignore `param`: the answer is whatever `GuideWeak`
 * holds at the moment of the call, so it can change for the same quest.
 */
const ofDevice: HallOf = () => GuideWeak.deviceConfig?.venueId;
const ofProject: HallOf = () => GuideWeak.deviceProjectConfig?.venueId;
const ofGame: HallOf = () => GuideWeak.smallGameGotoVenueType;
const ofWish: HallOf = ([customer]) => CEMainQuest.projectPlot.get(customer)?.produceVenue;

/** Popularity and income grow with the devices: the hall of the cheapest one. */
const toGrow: HallOf = ([property]) => {
  const { sdPlayer } = MyServer;
  // Other properties are not tied to a hall, so they give 0 before any device is compared.
  if (property !== E_PlayerPropertyId.Popularity && property !== E_PlayerPropertyId.CoinPerMin) return 0;
  return CDDevice.getData(cheapestGrowth(sdPlayer, CDDevice.dataMap.getValues())?.deviceId)?.venueId;
};

/**
 * Functions rather than fixed numbers, because some halls depend on the player's state when asked.
 * A quest type without an entry has no hall.
 */
const HALLS: Partial<Record<number, HallOf>> = {
  [T.UnlockDevice]: ofDevice,
  [T.Property]: toGrow,
  [T.ScheduleTraining]: ofDevice,
  // The device type is the second parameter; the first is skipped.
  [T.PhotoDevice]: ([, deviceType]) => CDDeviceType.getData(deviceType)?.venueId,
  [T.UnlockDeviceProject]: ofProject,
  [T.DeviceProjectLevel]: ofProject,
  [T.CustomerChat]: ofWish,
  [T.ServiceXCustomerCount]: ofWish,
  [T.VenueAccredit]: () => FightHall,
  // Only coins lead to a hall: `[Coin]` gives `FightHall`, `[Coin, 3]` gives 3, and another
  // resource gives 0 even if a hall is named.
  [T.GetResCount]: ([resId, hall = FightHall]) => (resId === E_ResId.Coin ? hall : 0),
  [T.AbilityGetResCount]: () => AbilityChamber,
  [T.Venue2GameCount]: ofGame,
  [T.Venue3GameCount]: ofGame,
  [T.Venue4GameCount]: ofGame,
  [T.Venue5GameCount]: ofGame,
  [T.VenueGameLevel]: ofGame,
  [T.VenueGameLevelCount]: ofGame,
};

/**
 * Object keys are strings, so they are turned back into numbers to be comparable with `questType`.
 */
export const HALL_QUESTS = Object.keys(HALLS).map(Number);

/** Of the quest that is being explained. */
export const hallOfQuest = (quest: CDMainQuest | null): number => (quest && HALLS[quest.questType]?.(quest.param)) || 0;
