// A customer in a hall: he waits in line, uses one device after the other, pays for each, and leaves by the one at the exit.
import { ITimer } from '../../../../../api/timer/ITimer';
import { assign } from '../../../../../api/utils/assign';
import { CDDeviceType } from '../../../../../data/excel';
import {
  type CustomerActor,
  type DeviceActor,
  type SBIZUseDeviceInfo,
  SBIZVisitVenue,
  type VenueActor,
} from '../../../../../data/struct_business';
import {
  E_BIZConfig,
  E_BIZCustomerMainState,
  E_BIZCustomerSubState,
  E_BIZCustomerWaitState,
  E_BIZInteractEvent,
  E_BIZMoveStatus,
  E_BIZWorldEvent,
} from '../../../../../shared/enums';
import { CEDeviceVisit } from '../../../../../shared/excel_extend/customer';
import { BIZDevice } from '../../BIZDevice';
import { BIZMove } from '../../BIZMove';
import { BIZQueue } from '../../BIZQueue';
import { BIZWorld } from '../../BIZWorld';
import { BIZCustomer } from '../BIZCustomer';
import { BIZInteractEvent } from '../BIZInteractEvent';
import { BIZOrientedEvent } from '../BIZOrientedEvent';
import { BIZDevicePlan, Search } from './BIZDevicePlan';
import { BIZDeviceProject } from './BIZDeviceProject';
import { payForUseDevice } from './payForUseDevice';

const { WORLD_DT, WaitInQueenAngryTime } = E_BIZConfig;
const state = E_BIZCustomerMainState;
const { EnterInit, UseEnterDevice, UsePrimaryDevice, UseNormalDevice, UseLeaveDevice, WaitLeaveDevice, Leave } = state;
const { AfterEnterVenue, UseDevice } = E_BIZInteractEvent;
const { Goto, Wait, Use, CheckNext, Complete } = E_BIZCustomerSubState;
const EXIT_PATIENCE = 20_000;
/** In one hall, all in all. */
const NEXT_PATIENCE = 30_000;
/** Of the time of use, heroes save at most so much. */
const MOST_TIME_SAVED = 0.8;

type Step = (actor: CustomerActor) => void;

export class BIZCustomer_Venue {
  /** One step. */
  static update(actor: CustomerActor): void {
    const { mainState } = actor.customer;
    const step = STEPS[mainState];
    if (step) step(actor);
    else BIZWorld.addOnceTip(`unknown state in customer update with state = ${mainState}.`);
  }

  static inUseDeviceMainState({ customer: { mainState } }: CustomerActor): boolean {
    return mainState === UseLeaveDevice || (mainState >= UseEnterDevice && mainState <= UseNormalDevice);
  }

  /** The place that he uses or goes to. */
  static getUseDevice({ customer: { useDevice } }: CustomerActor): SBIZUseDeviceInfo | null {
    return useDevice.getValues()[useDevice.size() - 1] ?? null;
  }

  /** What he does in this hall, begun with the first call. */
  static createVisitVenue({ customer, currVenue: hall }: CustomerActor): SBIZVisitVenue {
    const { venueType } = hall.venue;
    const known = customer.getVisitVenue(venueType);
    if (known) return known;
    const visit = SBIZVisitVenue.create();
    visit.venue = hall;
    visit.expectedDeviceCount = E_BIZConfig.DebugUseDeviceCount || CEDeviceVisit.getVisitCount(customer.config.starLevel);
    customer.removeHaveToVisitVenue(venueType);
    customer.visitVenueHistory.push(venueType);
    customer.putVisitVenue(venueType, visit);
    return visit;
  }

  /** Goes on to the next device, or to the exit when there is none for him. False when he has to wait or leaves. */
  static gotoUseNextDevice(actor: CustomerActor): boolean {
    const { customer } = actor;
    if (customer.useDevice.size()) BIZCustomer.setSubState(actor, Goto);
    else {
      const found = processUseNextDevice(actor, false);
      if (found === Search.None) BIZCustomer_Venue.gotoUseLeaveDevice(actor);
      if (found !== Search.Found) return false;
    }
    return true;
  }

  static gotoUseLeaveDevice(actor: CustomerActor): void {
    const { customer, currVenue: hall, world } = actor;
    const type = hall.venue.config?.exitDevId;
    if (customer.mainState === Leave) return;
    if (!type || BIZDevice.isTypeNotHaveUseDevice(hall, type)) {
      BIZCustomer.leaveVenue(actor);
      return;
    }
    customer.wantToLeaveStartTime ||= world.gameTime;
    if (world.gameTime - customer.wantToLeaveStartTime >= EXIT_PATIENCE) {
      BIZCustomer.makeAngry(actor, `${hall.aAName}的${CDDeviceType.getData(type)?.name}太多人了，快点去改善一下！`, true);
      return;
    }
    if (!BIZDevicePlan.checkAndGotoDevice(actor, [type], false, UseLeaveDevice)) BIZCustomer.setMainState(actor, WaitLeaveDevice);
  }

  /** Gives all his places back. Who gives one up in use is shown to do so. */
  static clearUseDevice(actor: CustomerActor, giveUp: boolean): void {
    const { customer, world } = actor;
    const current = BIZCustomer_Venue.getUseDevice(actor);
    for (const { usingDevice, posIndex } of customer.getUseDeviceValues()) {
      if (giveUp && usingDevice === current?.usingDevice && customer.subState === Use)
        world.dispatch(E_BIZWorldEvent.UseDevice_GiveUp, actor, usingDevice, posIndex);
      BIZDevice.unUse(actor, usingDevice);
    }
    customer.clearUseDeviceMap(true);
    if (DEVELOPMENT) releaseForgotten(actor);
  }

  /** The device looks different: so do those who use it. */
  static showUseAgain(device: DeviceActor): void {
    const { user } = device.device;
    for (let i = user.size() - 1; i >= 0; i--) {
      const actor = user.getValues()[i];
      const { subState } = actor.customer;
      // He also holds places at the devices that he will use next.
      const isHere = BIZCustomer_Venue.getUseDevice(actor)?.usingDevice === device;
      if (isHere && (subState === Use || subState === CheckNext) && BIZCustomer_Venue.inUseDeviceMainState(actor))
        device.world.dispatch(E_BIZWorldEvent.UseDevice_Start, actor, device, user.getKeys()[i]);
    }
  }

  /** Who has waited longest for his next device leaves the one that he holds, and all others look whether they can go on. */
  static longestCustomerYield(hall: VenueActor): void {
    const longest = getLongestCustomer(hall);
    // While one makes room, the others that go on don't ask for more.
    if (!longest || hall.venue.getCustomerValues().some(isYielding)) return;
    BIZCustomer.addTip(longest, `等待了 ${getWaitedTime(longest)} 后让出设施 ${describeUse(longest)} `);
    longest.customer.yieldDeviceTime = hall.world.gameTime;
    complete(longest);
    for (let hasChanged = true; hasChanged; ) {
      hasChanged = false;
      const others = hall.venue.getCustomerValues();
      for (let i = others.length - 1; i >= 0; i--) {
        const other = others[i];
        if (!isWaitingForNext(other)) continue;
        updateUseDevice(other);
        hasChanged ||= !isWaitingForNext(other);
      }
    }
    longest.customer.yieldDeviceTime = 0;
    const isFound = BIZCustomer_Venue.gotoUseNextDevice(longest);
    BIZCustomer.addTip(
      longest,
      isFound ? `让出设施后找到新设施啦----- ${describeUse(longest)}` : '让出设施后，还 是 没 找 到 设施，生气的走了',
    );
    if (!isFound) BIZCustomer.makeAngry(longest, `在${hall.aAName}等太久，客人生气了。`);
  }
}

const STEPS: Partial<Record<number, Step>> = {
  [EnterInit]: updateWaitInit,
  [UseEnterDevice]: updateUseDevice,
  [UsePrimaryDevice]: updateUseDevice,
  [UseNormalDevice]: updateUseDevice,
  [UseLeaveDevice]: updateUseDevice,
  [state.VenueStroll]: (actor) => BIZDeviceProject.updateVenueStroll(actor),
  [state.ProcessDeviceProject]: (actor) => BIZDeviceProject.updateProcessDeviceProject(actor),
  [WaitLeaveDevice]: BIZCustomer_Venue.gotoUseLeaveDevice,
  // He is on his way out, which ends by itself.
  [Leave]: () => {},
};

const USE_STEPS: Readonly<Record<number, (actor: CustomerActor, entry: SBIZUseDeviceInfo) => void>> = {
  [Goto](actor, entry) {
    if (!actor.moveInfo.pfDistance?.getPath()) goTo(actor, entry);
  },
  [Wait]: waitForDevice,
  [Use]: use,
  [CheckNext]: processCheckNext,
  [Complete]: complete,
};

// ---- the line at the entrance ----

function updateWaitInit(actor: CustomerActor): void {
  const { wait } = actor.customer;
  if (wait?.waitState === E_BIZCustomerWaitState.Wait) waitInLine(actor);
  else if (wait?.waitState === E_BIZCustomerWaitState.Ready) findFirst(actor);
  else beginVisit(actor);
}

function beginVisit(actor: CustomerActor): void {
  const { customer, currVenue: hall } = actor;
  const { queue } = hall.venue;
  BIZCustomer_Venue.createVisitVenue(actor);
  if (customer.specializedTrainingDeviceId && beginTraining(actor)) return;
  if (isGreeted(actor)) {
    if (queue) BIZQueue.removeActor(queue, actor);
    return;
  }
  BIZOrientedEvent.enterVenue(actor);
  customer.visitDoneEnter = customer.visitDonePrimary = false;
  if (customer.wait) customer.wait.waitState = E_BIZCustomerWaitState.Wait;
  if (!queue?.siteList.length) enterVenueReady(actor);
  else if (BIZQueue.pushActor(queue, actor)) {
    customer.waitInQueenTime = 0;
    customer.waitInQueenPos = BIZQueue.getPosIndex(queue, actor);
    actor.moveInfo.moveStatus = E_BIZMoveStatus.Move;
  }
}

/** Once in each hall somebody may want a word with the player first. */
function isGreeted(actor: CustomerActor): boolean {
  const { customer, currVenue, world } = actor;
  const { venueType } = currVenue.venue;
  const key = `${AfterEnterVenue}_${venueType}`;
  if (customer.getCheckTime(key)) return false;
  customer.putCheckTime(key, world.gameTime);
  return BIZInteractEvent.trigger(actor, AfterEnterVenue, null, venueType);
}

/** Whoever comes for a special training goes straight to his device; the last one there who has not begun makes room. */
function beginTraining(actor: CustomerActor): boolean {
  const { customer, currVenue: hall } = actor;
  const device = hall.venue.getDevice(customer.specializedTrainingDeviceId);
  if (!device) {
    customer.specializedTrainingDeviceId = 0;
    return false;
  }
  const { user, typeConfig } = device.device;
  if (user.size() > 0 && user.size() >= typeConfig.maxUseNum) {
    const users = user.getValues();
    const hasBegun = (other: CustomerActor): boolean => (BIZCustomer_Venue.getUseDevice(other)?.startUseTime ?? 0) >= 0;
    const other = users.findLast((one) => !hasBegun(one)) ?? users[0];
    BIZDeviceProject.end(other, true);
    BIZCustomer.leaveVenue(other);
  }
  if (!BIZDevice.isDeviceHaveEmptyPos(device, actor)) {
    console.warn(`专项训练使用设施${device.aAName} - -1 失败`);
    customer.specializedTrainingDeviceId = 0;
    return false;
  }
  if (hall.venue.queue) BIZQueue.removeActor(hall.venue.queue, actor);
  BIZDevicePlan.createUseDevicePlan(actor, [device], UseNormalDevice);
  return true;
}

function waitInLine(actor: CustomerActor): void {
  const { customer, currVenue: hall } = actor;
  const { queue, config } = hall.venue;
  if (!queue || !customer.wait) return;
  const place = BIZQueue.getPosIndex(queue, actor);
  if (place < 0) {
    if (!BIZQueue.isFull(queue)) customer.wait.waitState = E_BIZCustomerWaitState.None;
    return;
  }
  if (!BIZQueue.isArrivePos(queue, actor)) return;
  if (place === 0) {
    enterVenueReady(actor);
    return;
  }
  BIZCustomer.waitInQueue(actor, place);
  if (customer.waitInQueenTime < WaitInQueenAngryTime + (config?.waitingInLine ?? 0)) return;
  BIZQueue.removeActor(queue, actor);
  BIZCustomer.makeAngry(actor, `在${hall.aAName}排队太久了`);
}

/** From now on he looks for a device. */
function enterVenueReady(actor: CustomerActor): void {
  const { wait } = actor.customer;
  if (wait) assign(wait, { waitState: E_BIZCustomerWaitState.Ready, readyTime: actor.world.gameTime });
}

/** At the head of the line. */
function findFirst(actor: CustomerActor): void {
  const { customer, currVenue: hall } = actor;
  let found = BIZDevicePlan.checkGotoEnterDevice(actor);
  if (found === Search.None) found = BIZDevicePlan.checkGotoPrimaryDevice(actor);
  if (found === Search.None) found = findOrdinary(actor, false);
  if (found === Search.Busy) return;
  if (hall.venue.queue) BIZQueue.removeActor(hall.venue.queue, actor);
  customer.waitInQueenTime = 0;
  customer.waitInQueenPos = -1;
  if (found === Search.None) BIZCustomer.leaveVenue(actor);
}

// ---- at a device ----

const PAID_FIRST = 'paid_first';

function updateUseDevice(actor: CustomerActor): void {
  const entry = BIZCustomer_Venue.getUseDevice(actor);
  if (entry) USE_STEPS[actor.customer.subState](actor, entry);
  else waitForNext(actor);
}

/** After a word or an order he holds no place, so nobody makes room for him: he waits a while, and then goes. */
function waitForNext(actor: CustomerActor): void {
  const { customer } = actor;
  BIZCustomer.setSubState(actor, Complete);
  if (BIZCustomer_Venue.gotoUseNextDevice(actor) || customer.subState !== Complete) return;
  customer.waitInQueenTime += WORLD_DT;
  if (customer.waitInQueenTime >= NEXT_PATIENCE) BIZCustomer_Venue.gotoUseLeaveDevice(actor);
}

function goTo(actor: CustomerActor, { usingDevice, posIndex }: SBIZUseDeviceInfo): void {
  BIZMove.walkTo(actor, BIZDevice.getUsePos(usingDevice, posIndex) ?? usingDevice, () => {
    const entry = BIZCustomer_Venue.getUseDevice(actor);
    if (entry) entry.startWaitTime = actor.world.gameTime;
    BIZCustomer.setSubState(actor, Wait);
  });
}

/** For goods, or for somebody to mend it. */
function waitForDevice(actor: CustomerActor, entry: SBIZUseDeviceInfo): void {
  const { customer, world, currVenue: hall } = actor;
  const { usingDevice: device, posIndex } = entry;
  if (BIZDevice.isReady(device, posIndex) || customer.mainState === UseLeaveDevice || customer.specializedTrainingDeviceId) {
    entry.startUseTime = world.gameTime;
    BIZCustomer.setSubState(actor, Use);
    world.dispatch(E_BIZWorldEvent.UseDevice_Start, actor, device, posIndex);
  } else if (world.gameTime - entry.startWaitTime >= device.device.maxWaitTimeV)
    BIZCustomer.makeAngry(actor, `在${hall.aAName}等${device.aAName}等太久了`);
}

function use(actor: CustomerActor, { usingDevice, posIndex, startUseTime }: SBIZUseDeviceInfo): void {
  const { customer, world, currVenue: hall } = actor;
  const { config, useTimeV } = usingDevice.device;
  let duration = useTimeV * (1 - Math.min(hall.venue.heroSkillInfo.useDeviceRate, MOST_TIME_SAVED));
  // The tutorial's customer stays at his first device, but pays when others would: the lesson waits for his coins.
  if (customer.firstUseDeviceId < 0) customer.firstUseDeviceId = config.id;
  if (customer.firstUseDeviceId === config.id) {
    if (world.gameTime - startUseTime >= duration && !customer.getCheckDone(PAID_FIRST)) {
      customer.putCheckDone(PAID_FIRST, 1);
      payForUseDevice(actor, usingDevice);
    }
    duration = customer.firstUseTime;
  }
  if (world.gameTime - startUseTime < (E_BIZConfig.DebugUseDeviceTime || duration)) return;
  if (ITimer.getServerTime() < customer.specializedTrainingEndTime && customer.specializedTrainingDeviceId) {
    // A special training is the same exercise over and over.
    world.dispatch(E_BIZWorldEvent.UseDevice_Complete, actor, usingDevice, posIndex);
    BIZCustomer.setSubState(actor, Wait);
    return;
  }
  customer.specializedTrainingDeviceId = 0;
  const visit = BIZCustomer_Venue.createVisitVenue(actor);
  visit.putVisitDeviceType(config.deviceType, 1);
  if (customer.mainState === UseNormalDevice) visit.useDeviceCount++;
  BIZDeviceProject.useDevice(actor, usingDevice);
  BIZOrientedEvent.useDevice(actor, usingDevice);
  BIZCustomer.setSubState(actor, CheckNext);
}

/** Done, he keeps his place until there is something for him to go on to. */
function processCheckNext(actor: CustomerActor, entry: SBIZUseDeviceInfo): void {
  const { customer, currVenue: hall } = actor;
  if (customer.useDevice.size() > 1 || customer.mainState === UseLeaveDevice || processUseNextDevice(actor, true) !== Search.Busy) {
    complete(actor);
    return;
  }
  entry.checkNextWaitTime += WORLD_DT;
  if (isAllCustomerInCheckNext(hall) || isAllDeviceInCheckNext(hall)) BIZCustomer_Venue.longestCustomerYield(hall);
}

function complete(actor: CustomerActor): void {
  const { customer, world } = actor;
  const entry = BIZCustomer_Venue.getUseDevice(actor);
  if (!entry) return;
  const { usingDevice: device, posIndex } = entry;
  BIZCustomer.setSubState(actor, Complete);
  world.dispatch(E_BIZWorldEvent.UseDevice_Complete, actor, device, posIndex);
  payForUseDevice(actor, device);
  BIZDevice.wear(device, posIndex);
  BIZDevice.unUse(actor, device);
  customer.removeUseDevice(customer.getUseDeviceKeys()[customer.useDevice.size() - 1], true);
  if (customer.mainState === UseLeaveDevice) BIZCustomer.leaveVenue(actor);
  else if (!customer.yieldDeviceTime) goOn(actor, device);
}

/** He may stop for a word first, unless others wait for a place that he holds. His next step then goes on from here. */
function goOn(actor: CustomerActor, { device }: DeviceActor): void {
  if (actor.customer.useDevice.size() || !BIZInteractEvent.trigger(actor, UseDevice, null, device.config.deviceType))
    BIZCustomer_Venue.gotoUseNextDevice(actor);
}

/** A place that no plan knows of would stay taken for good. */
function releaseForgotten(actor: CustomerActor): void {
  for (const device of actor.currVenue.venue.getDeviceValues()) {
    const index = device.device.getUserValues().indexOf(actor);
    if (index < 0) continue;
    console.error(`顾客 ${actor.aAName} 离场但是没有放弃使用设施 ${device.aAName}`);
    actor.world.dispatch(E_BIZWorldEvent.UseDevice_GiveUp, actor, device, index);
    BIZDevice.unUse(actor, device);
  }
}

// ---- the next device ----

/** What comes behind the device that he is done with. `None` leads to the exit. */
function processUseNextDevice(actor: CustomerActor, isCheck: boolean): Search {
  const { customer } = actor;
  const visit = BIZCustomer_Venue.createVisitVenue(actor);
  const isAfterPrimary = customer.mainState === UsePrimaryDevice;
  const ordered = BIZDeviceProject.findNext(actor, isCheck);
  if (ordered !== null) return ordered;
  if (customer.mainState === UseEnterDevice) {
    if (!isCheck) customer.visitDoneEnter = true;
    const primary = BIZDevicePlan.checkGotoPrimaryDevice(actor, isCheck);
    if (primary !== Search.None) return primary;
  } else if (isAfterPrimary && !isCheck) customer.visitDonePrimary = true;

  const hasEnough =
    customer.mainState === UseNormalDevice ? visit.useDeviceCount >= visit.expectedDeviceCount : visit.expectedDeviceCount < 0;
  return hasEnough ? findWished(actor, isCheck) : findOrdinary(actor, isCheck);
}

/** An ordinary device, or first of all a stroll that leads to an order. */
function findOrdinary(actor: CustomerActor, isCheck: boolean): Search {
  const hasBegun = actor.customer.mainState === UseNormalDevice;
  if (hasBegun || !BIZDeviceProject.isToOrder(actor)) return BIZDevicePlan.checkGotoNormalDevice(actor, isCheck);
  if (!isCheck) BIZDeviceProject.gotoStroll(actor);
  return Search.Found;
}

/** The device of which he has dreamt. */
function findWished(actor: CustomerActor, isCheck: boolean): Search {
  const take = (device: DeviceActor): boolean =>
    isCheck ? BIZDevice.isDeviceHaveEmptyPos(device, actor) : BIZDevicePlan.gotoUseDeviceActor(actor, device, UseNormalDevice);
  return BIZOrientedEvent.getWishedDevices(actor).some(take) ? Search.Found : Search.None;
}

const isWaitingForNext = (actor: CustomerActor): boolean =>
  BIZCustomer_Venue.inUseDeviceMainState(actor) && actor.customer.subState === CheckNext;

const isYielding = ({ customer }: CustomerActor): boolean => customer.yieldDeviceTime > 0;

const getWaitedTime = (actor: CustomerActor): number =>
  isWaitingForNext(actor) ? (BIZCustomer_Venue.getUseDevice(actor)?.checkNextWaitTime ?? 0) : 0;

/** Whether he holds a place that he will give up by and by: a special training makes room for nobody. */
const mayMoveOn = ({ customer }: CustomerActor): boolean => customer.useDevice.size() > 0 && !customer.specializedTrainingDeviceId;

function describeUse(actor: CustomerActor): string {
  const entry = BIZCustomer_Venue.getUseDevice(actor);
  return entry ? `${entry.usingDevice.aAName} - ${entry.usingDevice.device.config.id} - ${entry.posIndex}` : '';
}

/** Whether all who use something wait for their next device. */
function isAllCustomerInCheckNext({ venue }: VenueActor): boolean {
  const customers = venue.getCustomerValues();
  if (customers.length < 2) return false;
  for (const one of customers) if (mayMoveOn(one) && !getWaitedTime(one)) return false;
  return true;
}

/** Whether every place that customers choose themselves is held by somebody who waits, and not just since this step. */
function isAllDeviceInCheckNext({ venue }: VenueActor): boolean {
  for (const { device } of venue.getDeviceValues()) {
    if (!device.typeConfig.isVisitor || !device.levelConfig.size()) continue;
    if (device.user.size() < device.typeConfig.maxUseNum) return false;
    for (const user of device.user.getValues()) if (mayMoveOn(user) && !getWaitedTime(user)) return false;
  }
  return true;
}

function getLongestCustomer({ venue }: VenueActor): CustomerActor | null {
  let longest: CustomerActor | null = null;
  let most = 0;
  const customers = venue.getCustomerValues();
  for (let i = customers.length - 1; i >= 0; i--) {
    const waited = getWaitedTime(customers[i]);
    if (waited <= most) continue;
    most = waited;
    longest = customers[i];
  }
  return longest;
}
