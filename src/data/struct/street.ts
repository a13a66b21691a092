/** The street: its shops, the heroes in them, and the guessing game of its management. */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, map, record, records, Uint8, Uint16, Uint32 } from '../stateFields';
import { AccreditInfo } from './business';
import { TaskInfo } from './task';

export class StreetMgr extends stateRecord('StreetMgr', {
  building: [0, records(Uint32, () => Building)], // by E_BIZStreetBuilding
  streetManage: [1, record(() => StreetManage)],
  extraTaskCount: [2, map(Uint8, Uint32)],
  conditionTask: [3, records(Uint32, () => TaskInfo)],
}) {}
export const E_StreetMgr = StreetMgr.index;

/** A shop. Under construction from `buildingTime` on, open from `unlockTime` on. */
export class Building extends stateRecord('Building', {
  id: [0, Uint32],
  level: [1, Uint16],
  unlockTime: [2, Long],
  yesterdayVisitorCount: [3, Uint32],
  todayVisitorCount: [4, Uint32],
  accreditMgr: [5, record(() => BuildingAccreditMgr)],
  workMgr: [6, record(() => BuildingWorkMgr)],
  dailyResGetted: [7, map(Uint32, Uint32)],
  reward: [8, map(Uint32, Uint32)], // earned while the player was away
  unRecruitCustomer: [9, map(Uint32, Uint32)], // whom the shop still sends into the street
  recruitTime: [10, Long], // when that list was filled
  heroTask: [11, record(() => HeroTask)],
  buildingTime: [12, Long],
  levelUpTime: [13, Long], // start of the running level-up, 0 when there is none
  visitorCount: [14, Uint32],
}) {}
export const E_Building = Building.index;

/** As in a hall. */
export class BuildingAccreditMgr extends stateRecord('BuildingAccreditMgr', {
  accreditTime: [0, Long],
  accreditHero: [1, map(Uint8, Int32)],
  accreditInfo: [2, records(Int32, () => AccreditInfo)],
}) {}
export const E_BuildingAccreditMgr = BuildingAccreditMgr.index;

/** Heroes who work in a shop, by slot; a value below 1 is an empty one. They have worked `jobTime` more than since `scheduleTime`. */
export class BuildingWorkMgr extends stateRecord('BuildingWorkMgr', {
  scheduleTime: [0, Long],
  jobTime: [1, Long],
  workHero: [2, map(Uint8, Int32)],
  confirmCalcIncome: [3, map(Uint32, Uint32)],
}) {}
export const E_BuildingWorkMgr = BuildingWorkMgr.index;

export class HeroTask extends stateRecord('HeroTask', {
  heroId: [0, Uint32],
  taskGroupId: [1, Uint32],
  acceptTime: [2, Long],
  recvTime: [3, Long],
  taskInfo: [4, records(Uint32, () => TaskInfo)],
}) {}
export const E_HeroTask = HeroTask.index;

/** Shops count as right, picked or busy with a value above 0 only. */
export class StreetManage extends stateRecord('StreetManage', {
  nextUpdateTime: [0, Long],
  luckInfo: [1, record(() => TipInfo)],
  newsInfo: [2, record(() => TipInfo)],
  topFlow: [3, map(Uint32, Uint32)],
  adHeroId: [4, Uint32],
  chat: [5, records(Uint8, () => TipInfo)],
  rightBuilding: [6, map(Uint32, Uint32)],
  selectBuilding: [7, map(Uint32, Uint32)],
  rightIncome: [8, Uint16], // whole percents
  settingTime: [9, Long],
  maxEffectiveTime: [10, Long],
  lastRecvRewardTime: [11, Long],
  reward: [12, map(Uint32, Uint32)],
}) {}
export const E_StreetManage = StreetManage.index;

/** A hint: a row of the table of true ones when related, else of the false ones. */
export class TipInfo extends stateRecord('TipInfo', { heroId: [0, Uint32], isRelated: [1, Bool], contentId: [2, Uint32] }) {}
export const E_TipInfo = TipInfo.index;

/** The last visit that the player himself paid to a shop to train. */
export class PlayerCultivation extends stateRecord('PlayerCultivation', {
  taskType: [0, Uint8], // E_BIZPlayerCultivationExtraTaskType
  isRecvReward: [1, Bool],
  sectionId: [2, Uint32],
  lastReward: [3, map(Uint32, Uint32)],
  lastRecv5d: [4, map(Uint32, Uint32)],
}) {}
export const E_PlayerCultivation = PlayerCultivation.index;
