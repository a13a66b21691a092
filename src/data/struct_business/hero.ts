/** Heroes at work, and what their skills have under way. Times are ms of world time. */
import type { DPCallInfo } from '../../api/struct/DPCallInfo';
import type { CDHeroBase, CDJobSkill } from '../excel';
import { businessRecord, flag, link, list, num, numMap, own, ownedMap, ref, refMap, slot, text } from '../runtimeRecord';
import type { DeviceActor, HeroActor } from './actor';
import type { SBIZDeviceProject } from './deviceProject';
import { SBIZMansionRandomMove } from './mansion';
import type { SBIZRewardArea } from './reward';

export class SBIZHero extends businessRecord('SBIZHero', {
  config: link<CDHeroBase>(),
  mainState: num,
  subState: num,
  zone: list<number>(),
  buildingId: num, // shop where he works
  venueType: num,
  unRecruit: slot<SBIZHeroMansionFree>(), // strolls before the mansion and can be won
  randomWalk: own(() => SBIZHeroRandomWalk),
  hideProfitTime: num, // until then his income is not offered
  inDebugPath: flag, // walks straight, since the cells show no way
  debugPathTag: text,
  pathUpdate: ref<() => void>(),
  experience: num,
  agentLevel: num,
  workLevel: num, // his star when the skills were gathered
  jobSkill: ownedMap<SBIZHeroJobSkill, number>(), // by E_BIZJobSkillType, like the next
  skillLockTarget: numMap<number>(), // the device or the reward area that he has taken on
  gotoMansionMiddlePathId: num,
  gotoMansionMiddleArrive: ref<() => void>(),
  inMansionStandTime: num, // since when he stands at his place; -1 on the way there
  deviceProjectId: num, // `uniqId` of the order
  deviceProject: ref<SBIZDeviceProject>(),
  pickup: slot<SBIZHeroPickup>(),
  repair: slot<SBIZHeroRepair>(),
  pay: slot<SBIZHeroPay>(),
  solicit: slot<SBIZHeroSolicit>(),
  driveNpc: slot<SBIZHeroDriveNpc>(),
  customerPay: slot<SBIZHeroCustomerPay>(),
  starCustomerRate: slot<SBIZHeroStarCustomerRate>(),
  goToStreetRate: slot<SBIZHeroGoToStreetRate>(),
  useDeviceRate: slot<SBIZHeroUseDeviceRate>(),
}) {}
export const E_SBIZHero = SBIZHero.index;

/** Skills of one kind with their levels; the first one counts. */
export class SBIZHeroJobSkill extends businessRecord('SBIZHeroJobSkill', { level: numMap<number>() }) {}
export const E_SBIZHeroJobSkill = SBIZHeroJobSkill.index;

export class SBIZHeroPay extends businessRecord('SBIZHeroPay', { lastPayTime: num, config: ref<CDJobSkill>() }) {}
export class SBIZHeroSolicit extends businessRecord('SBIZHeroSolicit', { lastSolicitTime: num, config: ref<CDJobSkill>() }) {}

export class SBIZHeroDriveNpc extends businessRecord('SBIZHeroDriveNpc', {
  lastDriveTime: num,
  lastLevel: num,
  config: ref<CDJobSkill>(),
  sender: ref<DPCallInfo>(), // unread
  lastFindPathTime: num,
  pathId: num,
  busy: flag,
}) {}

export class SBIZHeroCustomerPay extends businessRecord('SBIZHeroCustomerPay', { config: ref<CDJobSkill>() }) {}
export class SBIZHeroGoToStreetRate extends businessRecord('SBIZHeroGoToStreetRate', { config: ref<CDJobSkill>() }) {}
export class SBIZHeroStarCustomerRate extends businessRecord('SBIZHeroStarCustomerRate', { config: ref<CDJobSkill>() }) {}
export class SBIZHeroUseDeviceRate extends businessRecord('SBIZHeroUseDeviceRate', { config: ref<CDJobSkill>() }) {}

export class SBIZHeroRepair extends businessRecord('SBIZHeroRepair', {
  startTime: num,
  deviceId: num, // `uniqId` of the device
  pos: num,
  pathId: num,
  arrive: ref<() => void>(),
  config: ref<CDJobSkill>(),
  needTime: num,
}) {}

export class SBIZHeroPickup extends businessRecord('SBIZHeroPickup', { areaId: num, pathId: num, arrive: ref<() => void>() }) {}

/** A stroll: some short walks, then a rest. */
export class SBIZHeroRandomWalk extends businessRecord('SBIZHeroRandomWalk', {
  pathId: num, // 0 between two walks
  nextMoveTime: num,
  nextPosFunc: ref<() => { readonly x: number; readonly y: number }>(),
  arriveFunc: ref<() => void>(),
  arriveCb: ref<() => void>(),
  walkDistance: num, // since the last rest
  lastMoveTime: num,
}) {}
export const E_SBIZHeroRandomWalk = SBIZHeroRandomWalk.index;

export class SBIZHeroMansionFree extends businessRecord('SBIZHeroMansionFree', {
  clickCount: num,
  clickDone: flag,
  clickTimeInterval: num, // unread
  rm: own(() => SBIZMansionRandomMove),
  talkDone: flag, // has introduced himself
}) {}
export const E_SBIZHeroMansionFree = SBIZHeroMansionFree.index;

/** What the heroes of a venue share: their targets, and the rates that they bring, made anew when one comes, goes or gets a star. */
export class SBIZVenueHeroSkillInfo extends businessRecord('SBIZVenueHeroSkillInfo', {
  nextCheckHeroTime: num,
  hero: refMap<HeroActor, number>(), // by hero
  lockRepair: numMap<number>(), // by `uniqId` of the device
  needRepairAddUpdateTime: num,
  needRepairAdd: refMap<DeviceActor, number>(), // devices that need somebody in this step
  maybeRepairAdd: refMap<DeviceActor, number>(), // devices that ever can
  maybeRepairInitDone: flag,
  lockPickRes: numMap<number>(), // by reward area
  needPickupUpdateTime: num,
  needPickup: refMap<SBIZRewardArea, number>(),
  visitorRateNeedUpdate: flag,
  visitorRate: numMap<number>(), // by customer: share that is added to his weight
  useDeviceRateNeedUpdate: flag,
  useDeviceRate: num, // share of the time of use that is saved
  gotoStreetNeedUpdate: flag,
  gotoStreetRate: num, // added chance to go on to the street
}) {}
