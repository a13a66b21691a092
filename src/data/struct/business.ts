/** The business: halls with their devices, heroes and games, and the income that they bring. */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, local, map, record, records, Uint8, Uint16, Uint32 } from '../stateFields';
import { AutoConsumeVitality, CustomerMgr, NpcMgr } from './customer';
import { GameReward } from './reward';
import { StreetMgr } from './street';
import { SpecificTraining } from './training';

/** `robbedFflineIncomeTime` is spelled so in the server's data. */
export class Business extends stateRecord('Business', {
  venue: [0, records(Uint32, () => Venue)], // by E_BIZVenueType
  customerMgr: [1, record(() => CustomerMgr)],
  npcMgr: [2, record(() => NpcMgr)],
  streetMgr: [3, record(() => StreetMgr)],
  allDeviceLevel: [4, map(Uint32, Long)], // reached levels of devices
  tips: [5, Uint32],
  income: [6, local(record(() => UpdateIncomeSync))], // the client's own
  offlineIncomeTime: [7, Long], // ms still to be paid, less those robbed
  autoConsumeVitality: [8, record(() => AutoConsumeVitality)],
  newspaperLikeLog: [9, map(Uint32, Long)],
  robbedFflineIncomeTime: [10, Long],
  offlineIncomeRecvCount: [11, Uint32],
  earnSpeed: [12, map(Uint32, Uint32)], // amount a minute, by resource
  maxEarnSpeed: [13, map(Uint32, Uint32)],
  prosperous: [14, Uint32],
  level: [15, Uint32], // business rank
  trashCleanLog: [16, map(Uint32, Bool)],
  deviceProject: [17, map(Uint32, Uint32)], // levels
}) {}
export const E_Business = Business.index;

/**
 * Income that the client's own simulation earned. It waits in `unConfirm`, moves to `inConfirm` while the server is asked
 * to credit it, and comes back when that fails.
 */
export class UpdateIncomeSync extends stateRecord('UpdateIncomeSync', {
  lastConfirmTime: [0, Long],
  inConfirmSendTime: [1, Long],
  unConfirm: [2, record(() => GameReward)],
  inConfirm: [3, record(() => GameReward)],
  unConfirmTips: [4, Uint32],
  inConfirmTips: [5, Uint32],
}) {}
export const E_UpdateIncomeSync = UpdateIncomeSync.index;

/** A hall, the mansion (id 0) or the street. Under construction from `buildingTime` on, open from `unlockTime` on. */
export class Venue extends stateRecord('Venue', {
  id: [0, Uint32],
  unlockTime: [1, Long],
  device: [2, records(Uint32, () => Device)],
  accreditMgr: [3, record(() => VenueAccreditMgr)],
  venueGame: [4, record(() => VenueGame)],
  specificTraining: [5, record(() => SpecificTraining)],
  buildingTime: [6, Long],
  recvSuitRewardLog: [7, map(Uint32, Bool)],
}) {}
export const E_Venue = Venue.index;

export class Device extends stateRecord('Device', {
  id: [0, Uint32],
  showLevel: [1, Uint32],
  unlockTime: [2, map(Uint8, Long)], // by level; the highest key is the device's level
  useNum: [3, Uint16],
  useDu: [4, Uint16],
  subLevel: [5, Uint32],
}) {}
export const E_Device = Device.index;

/** Heroes stationed in a hall, by slot. An empty slot holds a value below 1. */
export class VenueAccreditMgr extends stateRecord('VenueAccreditMgr', {
  accreditTime: [0, Long],
  accreditHero: [1, map(Uint8, Int32)],
  accreditInfo: [2, records(Int32, () => AccreditInfo)], // by hero
}) {}

export class AccreditInfo extends stateRecord('AccreditInfo', {
  heroId: [0, Uint32],
  accreditTime: [1, Long],
  lastRecvTime: [2, Long], // his income waits since then
  lastConfirmRewardTime: [3, Long],
  lastConfirmReward: [4, map(Uint32, Uint32)],
}) {}
export const E_AccreditInfo = AccreditInfo.index;

export class VenueGame extends stateRecord('VenueGame', {
  stepUpdateTime: [0, Long],
  component: [1, map(Uint32, Uint16)], // levels
  level: [2, Uint32], // stage, or depth of the mine
  resetCount: [3, Uint16],
  revokeCount: [4, Uint16],
  map: [5, records(Uint32, () => VenueGameMapItem)], // the board, by cell
  temp: [6, records(Uint32, () => VenueGameMapItem)], // the tray
}) {}
export const E_VenueGame = VenueGame.index;

export class VenueGameMapItem extends stateRecord('VenueGameMapItem', {
  id: [0, Uint32],
  value: [1, map(Uint8, Int32)], // by E_ItemValueType
}) {}
