// Orders. After the first devices of a hall a customer may stroll, stop and ask for one or two services, each at a device. A
// hero or the player arranges them; a hero also leads him to the first one. When all are done he waits a while to be asked
// for the fee, and goes on.
import { MathUtils } from '../../../../../api/math/MathUtils';
import { WndMgr } from '../../../../../api/nodes/wnd/WndMgr';
import { assign } from '../../../../../api/utils/assign';
import { SortUtils } from '../../../../../api/utils/SortUtils';
import { CDCustomerStar, CDDeviceProject } from '../../../../../data/excel';
import { MyServer } from '../../../../../data/MyServer';
import {
  type CustomerActor,
  type DeviceActor,
  type HeroActor,
  SBIZCustomerRandomWalk,
  SBIZDeviceProject,
  SBIZDeviceProjectInfo,
  SBIZDeviceTypeSubscribe,
  type SBIZWorld,
  type VenueActor,
} from '../../../../../data/struct_business';
import { type Point, Vector2 } from '../../../../../engine';
import {
  E_ActorCanClickType,
  E_BIZConfig,
  E_BIZCustomerDeviceProjectState,
  E_BIZCustomerMainState,
  E_BIZWorldEvent,
  E_DeviceProjectRewardStatus,
  E_GameFeature,
} from '../../../../../shared/enums';
import { CEDeviceProject } from '../../../../../shared/excel_extend/device';
import { BusinessConstant } from '../../../../../shared/server_data/SDConstant';
import { FeatureUnLockUtils } from '../../../../utils/FeatureUnLockUtils';
import { BIZActor } from '../../BIZActor';
import { BIZDevice } from '../../BIZDevice';
import { BIZMove } from '../../BIZMove';
import { BIZStroll } from '../../BIZStroll';
import { BIZCustomer } from '../BIZCustomer';
import { BIZCustomer_Venue } from './BIZCustomer_Venue';
import { BIZDevicePlan, Search } from './BIZDevicePlan';

const { VenueStroll, ProcessDeviceProject, UseNormalDevice } = E_BIZCustomerMainState;
const { Wait, Follow } = E_BIZCustomerDeviceProjectState;
const { RewardDoing, NoReward } = E_DeviceProjectRewardStatus;
const { WORLD_DT, PERCENT_BASE, DeviceProjectFollow2 } = E_BIZConfig;
/** Led by a hero, and on his own. */
const LED = 1;
const ALONE = 2;
/** While his devices are taken he tries others now and then. */
const OTHERS_MS = [6000, 8000] as const;

export class BIZDeviceProject {
  /** Orders come with their feature, those for two services with another one. */
  static updateUnlock({ customerMgr }: SBIZWorld): void {
    const { DeviceProjectMenu, DeviceProjectMultipleMenu } = E_GameFeature;
    const { sdPlayer } = MyServer;
    customerMgr.unlockDeviceProject ||= FeatureUnLockUtils.isFeatureUnlock(sdPlayer, DeviceProjectMenu);
    if (customerMgr.unlockDeviceProject)
      customerMgr.unlockDeviceProjectMultipleMenu ||= FeatureUnLockUtils.isFeatureUnlock(sdPlayer, DeviceProjectMultipleMenu);
  }

  /** His order in this hall, made with the first call: for the given service, else drawn. Many have none. */
  static create(actor: CustomerActor, service = 0): SBIZDeviceProject {
    const { currVenue: hall, uniqId } = actor;
    const visit = BIZCustomer_Venue.createVisitVenue(actor);
    if (visit.deviceProject) return visit.deviceProject;
    const order = SBIZDeviceProject.create();
    visit.deviceProject = order;
    const { PROJECT_MAX_WAIT_TIME: maxWaitTime, PROJECT_ANGRY_TIME: angryTime } = BusinessConstant;
    const waitTime = MathUtils.random(BusinessConstant.CUSTOMER_DP_STROLL_TIME_MIN, BusinessConstant.CUSTOMER_DP_STROLL_TIME_MAX);
    assign(order, { venueType: hall.venue.venueType, customer: actor, customerId: uniqId, maxWaitTime, angryTime, waitTime });
    for (const id of service ? [service] : drawServices(actor)) {
      const deviceType = CDDeviceProject.getData(id)?.deviceType ?? 0;
      order.putInfo(id, assign(SBIZDeviceProjectInfo.create(), { projectId: id, deviceType }));
      visit.removeVisitDeviceType(deviceType);
    }
    if (!order.info.size())
      assign(order, { checkDone: true, triggerDone: true, processComplete: true, allUseComplete: true, rewardStatus: NoReward });
    return order;
  }

  /** Makes a customer of the story order a service at once. Heroes leave him to the player, and he never gets angry. */
  static orderForStory(actor: CustomerActor, service: number): void {
    const order = BIZDeviceProject.create(actor, service);
    assign(order, { checkDone: true, waitTime: 10, notAngryForever: true });
    BIZDeviceProject.gotoStroll(actor);
  }

  /** Whether he still has to order something here. */
  static isToOrder(actor: CustomerActor): boolean {
    const { customer, currVenue } = actor;
    const known = customer.getVisitVenue(currVenue.venue.venueType)?.deviceProject;
    if (known) return !known.checkDone;
    if (!customer.unlockDeviceProjectWhenCreate || !getServices(currVenue).length) return false;
    return !BIZDeviceProject.create(actor).checkDone;
  }

  static gotoStroll(actor: CustomerActor): void {
    const { customer, currVenue } = actor;
    const order = customer.getVisitVenue(currVenue.venue.venueType)?.deviceProject;
    if (order) order.checkDone = true;
    customer.venueWalk ??= SBIZCustomerRandomWalk.create();
    BIZMove.stop(actor);
    BIZCustomer.setMainState(actor, VenueStroll);
  }

  /** One step of strolling: before he orders, and while the devices for his order are taken. */
  static updateVenueStroll(actor: CustomerActor): void {
    const { customer, currVenue } = actor;
    const order = customer.getVisitVenue(currVenue.venue.venueType)?.deviceProject;
    if (!order || order.allUseComplete) goOn(actor);
    else if (order.triggerDone) waitForDevices(actor, order);
    else {
      order.waitTime -= WORLD_DT;
      if (order.waitTime > 0) updateRandomWalk(actor);
      else place(actor, order);
    }
  }

  /** A hero shows him the way. */
  static isLed({ customer }: CustomerActor): boolean {
    return customer.deviceProject?.moveToProjectStatus === LED;
  }

  /** One step of waiting: for somebody who arranges his order, for the way to go, or for the player to ask for the fee. */
  static updateProcessDeviceProject(actor: CustomerActor): void {
    const { deviceProject: order } = actor.customer;
    if (!order) goOn(actor);
    else if (order.allUseComplete) waitForFee(actor, order);
    else if (!order.processComplete) waitForService(actor, order);
    else if (order.moveToProjectStatus === LED) follow(actor, order);
    else {
      order.moveToProjectStatus = ALONE;
      BIZDeviceProject.gotoStroll(actor);
    }
  }

  /** Arranges a service at a device, where a place is kept for him from now on. */
  static processProjectDone(actor: CustomerActor, item: SBIZDeviceProjectInfo, { device }: DeviceActor): void {
    const { customer, currVenue: hall, uniqId } = actor;
    item.process = true;
    item.deviceId = device.config.id;
    const type = device.typeConfig.id;
    let waiting = hall.venue.getSubscribe(type);
    if (!waiting) hall.venue.putSubscribe(type, (waiting = assign(SBIZDeviceTypeSubscribe.create(), { deviceType: type })));
    waiting.putCustomer(uniqId, actor);
    const { deviceProject: order } = customer;
    if (!order?.getInfoValues().every(({ process }) => process)) return;
    order.processComplete = true;
    hall.venue.removeDeviceProject(order.uniqId);
  }

  /** What his order asks for behind a device; null when it asks for nothing. With `isCheck` he only looks. */
  static findNext(actor: CustomerActor, isCheck: boolean): Search | null {
    const { deviceProject: order } = actor.customer;
    if (!order || (order.allUseComplete && !order.startWait)) return null;
    if (isCheck) return Search.Found;
    if (order.allUseComplete) BIZCustomer.setMainState(actor, ProcessDeviceProject);
    else if (!gotoProjectDeviceWhenMoving(actor, order)) BIZDeviceProject.gotoStroll(actor);
    return Search.Found;
  }

  /** He is done with a device. With the last one of his order the fee is due. */
  static useDevice({ customer, world }: CustomerActor, { device }: DeviceActor): void {
    const { deviceProject: order } = customer;
    if (!order || order.allUseComplete) return;
    const items = order.getInfoValues();
    const item = items.find(({ useComplete, deviceType }) => !useComplete && deviceType === device.typeConfig.id);
    if (item) item.useComplete = true;
    if (!items.every(({ useComplete }) => useComplete)) return;
    assign(order, { allUseComplete: true, rewardStatus: RewardDoing, waitTime: 0 });
    // A hero's service has taken the bubble away.
    if (order.heroProcessId) world.dispatch(E_BIZWorldEvent.AddDeviceProject, order, order.customer);
  }

  /** The customer leaves the hall, gives up, or has to. */
  static end(actor: CustomerActor, isForced = false): void {
    const { customer, currVenue, world, aAName } = actor;
    const { deviceProject: order } = customer;
    if (!order) return;
    if (order.processComplete && !order.allUseComplete && !customer.angry && !isForced)
      console.warn(`顾客 ${aAName} 没有使用点单设施就走了！`);
    currVenue.venue.removeDeviceProject(order.uniqId);
    actor.removeCanClick(E_ActorCanClickType.DeviceProject);
    world.dispatch(E_BIZWorldEvent.DelDeviceProject, order, actor);
    customer.deviceProject = null;
  }
}

// ---- what he orders ----

/** The player's services in a hall. */
function getServices({ venue }: VenueActor): CDDeviceProject[] {
  const rows = CEDeviceProject.venueProjectMap.get(venue.venueType)?.getValues() ?? [];
  return rows.filter(({ projectId }) => MyServer.sdPlayer.business.getDeviceProject(projectId) > 0);
}

/** Services of different device types: such as are near if they suffice, and those first that have a free place. */
function drawServices(actor: CustomerActor): number[] {
  const { currVenue: hall } = actor;
  if (MathUtils.random(0, PERCENT_BASE) > BusinessConstant.GENERATE_PROJECT_RATE) return [];
  const count = drawCount(actor);
  const services = getServices(hall).filter(({ deviceType }) => !BIZDevice.isTypeNotHaveUseDevice(hall, deviceType));
  const all = [...new Set(services.map(({ deviceType }) => deviceType))];
  const near = all.filter((type) => isNear(actor, type));
  const types = near.length < count ? all : near;
  const hasPlace = (type: number): boolean => BIZDevice.isHaveEmptyPosDevice(hall, type);
  SortUtils.shuffle(types);
  types.sort((a, b) => Number(hasPlace(b)) - Number(hasPlace(a)));
  return types.slice(0, count).map((type) => {
    const alike = services.filter(({ deviceType }) => deviceType === type);
    return MathUtils.pick(alike).projectId;
  });
}

function drawCount({ customer, world }: CustomerActor): number {
  const { project1Num = 1, project2Num = 0 } = CDCustomerStar.getData(customer.config.starLevel) ?? {};
  if (!world.customerMgr.unlockDeviceProjectMultipleMenu) return 1;
  return MathUtils.random(0, project1Num + project2Num - 1) < project1Num ? 1 : 2;
}

/** Whether the middle of such devices is on the screen when the customer stands in its middle. */
function isNear(actor: CustomerActor, type: number): boolean {
  const { x, y } = getTypeDeviceMiddlePos(actor.currVenue, type);
  const { viewSale } = actor.currVenue.venue;
  return Math.abs(x - actor.x) <= WndMgr.sw / 2 / viewSale && Math.abs(y - actor.y) <= WndMgr.sh / 2 / viewSale;
}

function getTypeDeviceMiddlePos({ venue }: VenueActor, type: number): Point {
  const middles = (venue.getTypeDevice(type) ?? []).map((device) => BIZDevice.getUsePosMiddle(device));
  const mean = (values: number[]): number => values.reduce((sum, value) => sum + value, 0) / values.length;
  return new Vector2(mean(middles.map(({ x }) => x)), mean(middles.map(({ y }) => y)));
}

// ---- strolling ----

/** Back to the devices of the hall. */
function goOn(actor: CustomerActor): void {
  BIZMove.stop(actor);
  BIZCustomer.setMainState(actor, UseNormalDevice);
}

function updateRandomWalk(actor: CustomerActor): void {
  if (actor.customer.venueWalk) BIZStroll.update(actor, actor.customer.venueWalk);
}

/** He stops and asks. */
function place(actor: CustomerActor, order: SBIZDeviceProject): void {
  const { customer, currVenue, world } = actor;
  BIZMove.stop(actor);
  assign(order, { waitTime: 0, triggerDone: true, startWait: true });
  customer.deviceProject = order;
  customer.nextWaitToUseProjectDeviceTime = 0;
  currVenue.venue.putDeviceProject(order.uniqId, order);
  actor.putCanClick(E_ActorCanClickType.DeviceProject, 1);
  BIZCustomer.setMainState(actor, ProcessDeviceProject);
  BIZCustomer.setSubState(actor, Wait);
  world.dispatch(E_BIZWorldEvent.AddDeviceProject, order, actor);
}

/** To the device that was chosen for one of his services, or to another one of its type. */
function gotoProjectDeviceWhenMoving(actor: CustomerActor, order: SBIZDeviceProject): boolean {
  const open = order.getInfoValues().filter(({ useComplete }) => !useComplete);
  for (const { deviceId } of open) {
    const device = actor.currVenue.venue.getDevice(deviceId);
    if (device && BIZDevicePlan.gotoUseDeviceActor(actor, device, UseNormalDevice)) return true;
  }
  const types = open.map(({ deviceType }) => deviceType);
  return BIZDevicePlan.checkAndGotoDevice(actor, types, false, UseNormalDevice);
}

/** While they are taken he strolls, and now and then tries another one, or sees that he waits in vain. */
function waitForDevices(actor: CustomerActor, order: SBIZDeviceProject): void {
  const { customer, world } = actor;
  if (gotoProjectDeviceWhenMoving(actor, order)) return;
  const due = customer.nextWaitToUseProjectDeviceTime;
  if (world.gameTime >= due) customer.nextWaitToUseProjectDeviceTime = world.gameTime + MathUtils.random(...OTHERS_MS);
  if (!due || world.gameTime < due) updateRandomWalk(actor);
  else if (!order.notAngryForever && isInVain(actor, order)) giveUp(actor);
  else BIZDevicePlan.checkGotoNormalDevice(actor);
}

const isInVain = ({ currVenue: hall }: CustomerActor, order: SBIZDeviceProject): boolean =>
  order.getInfoValues().every(({ useComplete, deviceType }) => useComplete || BIZDevice.isTypeNotHaveUseDevice(hall, deviceType));

function giveUp(actor: CustomerActor): void {
  BIZCustomer.makeAngry(actor, `在${actor.currVenue.aAName}等太久，客人生气了。`);
  BIZDeviceProject.end(actor);
}

// ---- waiting ----

/** His patience lasts while somebody is busy with his order. */
function waitForService(actor: CustomerActor, order: SBIZDeviceProject): void {
  const { currVenue: hall, world } = actor;
  const hero = hall.venue.getConfigHero(order.heroProcessId);
  if (hero) {
    if (world.gameTime >= order.heroProcessStartTime + order.heroProcessNeedTime) lead(hero, actor, order);
    return;
  }
  if (order.playerProcessCount > 0 || order.notAngryForever) return;
  order.waitTime += WORLD_DT;
  if (order.waitTime >= order.maxWaitTime) giveUp(actor);
}

/** The hero has arranged it, and shows the way to the first device. */
function lead(hero: HeroActor, actor: CustomerActor, order: SBIZDeviceProject): void {
  const { currVenue: hall } = actor;
  const { uniqId } = order;
  for (const item of order.getInfoValues()) {
    const devices = (hall.venue.getTypeDevice(item.deviceType) ?? []).filter(({ device }) => device.levelConfig.size() > 0);
    const device = devices.find((one) => BIZDevice.isDeviceHaveEmptyPos(one, null)) ?? devices[0];
    BIZDeviceProject.processProjectDone(actor, item, device);
  }
  order.moveToProjectStatus = LED;
  BIZCustomer.setSubState(actor, Follow);
  hall.dispatch(E_BIZWorldEvent.HeroProcessDeviceProject, hero);
  hall.dispatch(E_BIZWorldEvent.HeroGuideCustomer, hero);
  const letGo = (): void => {
    if (order.isSame(uniqId)) order.moveToProjectStatus = ALONE;
    hall.dispatch(E_BIZWorldEvent.HeroGuideCustomer, hero);
  };
  BIZMove.walkTo(hero, getFirstProjectPos(hall, order) ?? hero, letGo, 'device_project_lead');
}

function getFirstProjectPos({ venue }: VenueActor, order: SBIZDeviceProject): Point | null {
  const first = venue.getDevice(order.getInfoValues()[0].deviceId);
  return first && BIZDevice.getUsePos(first, 0);
}

/** Close behind the hero, and alone if he has left. */
function follow(actor: CustomerActor, order: SBIZDeviceProject): void {
  const hero = actor.currVenue.venue.getConfigHero(order.heroProcessId);
  if (!hero || hero.hero.deviceProject !== order) order.moveToProjectStatus = ALONE;
  else if (BIZActor.getDistance(actor, hero, false) > DeviceProjectFollow2) BIZMove.followWithNoObstacle(actor, hero);
}

function waitForFee(actor: CustomerActor, order: SBIZDeviceProject): void {
  order.waitTime += WORLD_DT;
  if (order.rewardStatus === RewardDoing && order.waitTime < order.maxWaitTime) return;
  order.startWait = false;
  goOn(actor);
}
