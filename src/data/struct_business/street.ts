/** The street: its shops, and the visits that customers pay to them. Times are ms of world time where nothing else is said. */
import type { CDBlockBuilding, CDBlockProfit } from '../excel';
import { businessRecord, flag, link, list, num, numMap, own, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import { GameReward } from '../struct';
import type { BuildingActor, CustomerActor } from './actor';
import type { SBIZQueue } from './venue';

export class SBIZStreet extends businessRecord('SBIZStreet', {
  building: ownedMap<BuildingActor, number>(), // by E_BIZStreetBuilding
  customer: refMap<CustomerActor, number>(), // by their number
  visitIndexInc: num, // the last number given
  visitCustomerCount: numMap<number>(), // paid visits that the server does not know yet, by shop
  lastVisitCustomerUpdateTime: num,
}) {}

export class SBIZStreetBuilding extends businessRecord('SBIZStreetBuilding', {
  config: link<CDBlockBuilding>(),
  queue: slot<SBIZQueue>(),
  timeReward: ownedMap<SBIZStreetBuildingTimeReward, number>(), // by duration
  brc: own(() => SBIZStreetBuildingRecruitCustomer),
  lastHeroUpdateTime: num, // server time
  visit: refMap<CustomerActor, number>(), // customers inside, by `uniqId`
}) {}

export class SBIZStreetBuildingTimeReward extends businessRecord('SBIZStreetBuildingTimeReward', {
  duration: num,
  lastCalculateTime: num,
  lastGiveRewardTime: num,
  profitConfig: ref<CDBlockProfit>(),
  reward: own(() => GameReward),
}) {}
export const E_SBIZStreetBuildingTimeReward = SBIZStreetBuildingTimeReward.index;

/** Customers whom a shop sends into the street, some at a time. */
export class SBIZStreetBuildingRecruitCustomer extends businessRecord('SBIZStreetBuildingRecruitCustomer', {
  unRecruit: list<number>(), // each as often as he is to come: fill it with `push`
  unRecruitUpdateTime: num, // server time
  nextTime: num,
  count: num,
  onceMaxCount: num,
}) {}
export const E_SBIZStreetBuildingRecruitCustomer = SBIZStreetBuildingRecruitCustomer.index;

export class SBIZStreetCustomer extends businessRecord('SBIZStreetCustomer', {
  expectedBuildingCount: num,
  visitIndex: num,
  enterTime: num,
  visiting: slot<SBIZVisitBuilding>(),
  visitDone: ownedMap<SBIZVisitBuilding, number>(), // by shop
  visitUnlock: num, // open shops visited
  watchCount: num,
  strollStartTime: num,
  lastWantStopStrollTime: num,
}) {}
export const E_SBIZStreetCustomer = SBIZStreetCustomer.index;

export class SBIZVisitBuilding extends businessRecord('SBIZVisitBuilding', {
  justWatch: flag, // from outside: the last four times are for that, the ones before for a visit
  pathId: num,
  buildingActor: link<BuildingActor>(),
  queenTime: num, // joined the queue
  readyTime: num, // stands at its head
  waitTime: num, // let in
  visitTime: num, // inside
  completeTime: num, // comes out and pays
  gotoTime: num,
  arriveTime: num,
  watchTime: num,
  watchComplete: num,
}) {}
export const E_SBIZVisitBuilding = SBIZVisitBuilding.index;
