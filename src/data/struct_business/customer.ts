/** Customers on their way through the mansion, its halls and the street. Times are ms of world time. */
import type { CDCustomer } from '../excel';
import { businessRecord, flag, link, list, num, numMap, own, ownedMap, ref, slot, text } from '../runtimeRecord';
import type { VenueActor } from './actor';
import type {
  SBIZCusGiveTips,
  SBIZCusHeroSkill18,
  SBIZCusIndividualNeeds,
  SBIZCusInteractEvent,
  SBIZCusInteractiveNeeds,
  SBIZCusInvite,
  SBIZCusLeaveVenue,
  SBIZCusLoopAddRes,
  SBIZCusOrientedEvent,
  SBIZCusSkillCampHeroGiveRes,
  SBIZCusSpecialComing,
  SBIZCusToStreet,
  SBIZCusToStreetBuilding,
  SBIZCusToVenue,
} from './customerPart';
import type { SBIZUseDeviceInfo } from './device';
import type { SBIZDeviceProject } from './deviceProject';
import { SBIZMansionWalk } from './mansion';
import type { SBIZStreetCustomer } from './street';

export class SBIZCustomer extends businessRecord('SBIZCustomer', {
  config: link<CDCustomer>(),
  customerType: num,
  fromType: num, // E_BIZCustomerCreateFrom
  mainState: num, // E_BIZCustomerMainState
  subState: num, // of which enumeration tells the main state
  wait: slot<SBIZWaitInfo>(), // while in a venue
  useDevice: ownedMap<SBIZUseDeviceInfo, number>(), // places taken in the hall; the highest key is used first
  justVisitBuilding: num, // brought by this shop, and visits no other
  expectedVenueCount: num,
  visitVenue: ownedMap<SBIZVisitVenue, number>(), // by E_BIZVenueType
  visitVenueHistory: list<number>(), // in the order of the first visits
  individual: slot<SBIZCusIndividualNeeds>(),
  interactive: slot<SBIZCusInteractiveNeeds>(),
  angry: flag,
  angryTip: text, // his complaint, read to whom taps him
  visitDoneEnter: flag, // in this hall: done with the device at the entrance …
  visitDonePrimary: flag, // … and with the primary ones
  inDebugPath: flag, // walks straight, since the cells show no way
  debugPathTag: text,
  leaveVenuePathId: num,
  pathUpdate: ref<() => void>(),
  yieldDeviceTime: num, // while he makes room for the others
  createStandStopTime: num, // until then he looks around
  showHideCount: num, // above 0 he is not to be seen
  showIdleAnime: num,
  showSkeletonExtra: num,
  mansionWalk: own(() => SBIZMansionWalk),
  lastStrollVenue: num,
  inTransPointTime: num, // between two floors since then
  zone: list<number>(),
  clickTime: num,
  visitorId: num, // `uniqId` of the visitor he was
  visitorGenerateCount: num,
  enterVenueTime: num, // in the door since then
  enterVenue: ref<VenueActor>(), // on the way in; nothing on the way out
  checkTime: numMap<string>(), // chances of an event, by kind and place
  checkDone: numMap<string>(),
  wantToLeaveStartTime: num,
  specializedTrainingDeviceId: num,
  specializedTrainingEndTime: num, // server time
  waitInQueenTime: num, // ms
  waitInQueenPos: num, // the foremost place counted so far
  needAddShowResId: num, // given in portions; 0: all that he pays
  showTip: flag, // announces a match
  firstUseTime: num, // of the tutorial's customer: how long he uses this device
  firstUseDeviceId: num,
  interactEventReturnMainState: num,
  interactEvent: slot<SBIZCusInteractEvent>(),
  orientedEvent: slot<SBIZCusOrientedEvent>(),
  invite: slot<SBIZCusInvite>(),
  loopAddRes: slot<SBIZCusLoopAddRes>(),
  giveTips: slot<SBIZCusGiveTips>(),
  leaveVenue: slot<SBIZCusLeaveVenue>(),
  toVenue: slot<SBIZCusToVenue>(),
  toStreet: slot<SBIZCusToStreet>(),
  toStreetBuilding: slot<SBIZCusToStreetBuilding>(),
  campHeroGiveRes: slot<SBIZCusSkillCampHeroGiveRes>(),
  specialComing: slot<SBIZCusSpecialComing>(),
  heroSkill18: slot<SBIZCusHeroSkill18>(),
  haveToVisitVenue: numMap<number>(),
  haveToVisitBuilding: numMap<number>(),
  streetCheckInteractEvent: numMap<number>(), // when a shop was left
  unlockDeviceProjectWhenCreate: flag,
  deviceProject: ref<SBIZDeviceProject>(), // ordered in this hall
  venueWalk: slot<SBIZCustomerRandomWalk>(),
  nextWaitToUseProjectDeviceTime: num,
}) {}
export const E_SBIZCustomer = SBIZCustomer.index;

/** Before the first device of a hall. */
export class SBIZWaitInfo extends businessRecord('SBIZWaitInfo', {
  waitState: num, // E_BIZCustomerWaitState
  readyTime: num,
}) {}
export const E_SBIZWaitInfo = SBIZWaitInfo.index;

/** What a customer has done in one hall, or in the street. */
export class SBIZVisitVenue extends businessRecord('SBIZVisitVenue', {
  venue: link<VenueActor>(),
  expectedDeviceCount: num, // below 0 he leaves after the primary device
  useDeviceCount: num,
  enterVenueTime: num, // from here on he waits for a primary device
  checkLeaveSkillTime: num,
  visitDeviceType: numMap<number>(),
  deviceProject: slot<SBIZDeviceProject>(),
  street: slot<SBIZStreetCustomer>(),
}) {}

/** A stroll: some short walks, then a rest. */
export class SBIZCustomerRandomWalk extends businessRecord('SBIZCustomerRandomWalk', {
  pathId: num, // 0 between two walks
  nextMoveTime: num,
  nextPosFunc: ref<() => { readonly x: number; readonly y: number }>(),
  arriveFunc: ref<() => void>(),
  arriveCb: ref<() => void>(),
  walkDistance: num, // since the last rest
  lastMoveTime: num,
}) {}
export const E_SBIZCustomerRandomWalk = SBIZCustomerRandomWalk.index;
