// The devices of the halls: what the player's levels make of them, who uses them, their wear, and their income.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { HashMap } from '../../../api/struct/HashMap';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDDevice, CDDeviceType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Device, E_Device, E_Venue, Venue } from '../../../data/struct';
import {
  type CustomerActor,
  type DeviceActor,
  SBIZDevice,
  type SBIZDeviceTypeSubscribe,
  SBIZDeviceUseOrConsume,
  type SBIZVenue,
  type SBIZWorld,
  type VenueActor,
} from '../../../data/struct_business';
import { type Point, Vector2 } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZNumDepth,
  E_BIZWorldEvent,
  E_NumDepth,
  E_ResId,
} from '../../../shared/enums';
import { CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDReward } from '../../../shared/server_data/SDReward';
import { BIZActor } from './BIZActor';
import { BIZDeviceNodeData } from './BIZDeviceNodeData';
import { BIZPathFind } from './BIZPathFind';
import { BIZWorld } from './BIZWorld';
import { addFixed } from './numbers';
import { needUpdateDeviceConsumeMgr, readCounts } from './saves';

const { ResUseSpeed, PERCENT_BASE, DeviceConsumeShowBtnRatio, DeviceDuShowBtnRatio } = E_BIZConfig;
const { Config, Level } = E_BIZNumDepth;

/** Columns of the levels that add up, and the numbers of the device that they make. */
const SUMS = [
  ['addVenueCoin', 'addVenueCoin'],
  ['addVenueBook', 'addVenueBook'],
  ['addPop', 'addVenuePop'],
  ['addCoinPerMin', 'addCoinPerMin'],
  ['addBookPerMin', 'addBookPerMin'],
  ['maxGoodsNum', 'maxGoodsNum'],
  ['maxDuNum', 'maxDu'],
  ...(ResUseSpeed ? [] : [['addCoinUsed', 'addCoinUsed'] as const]),
] as const;
/** What a device adds to its hall. Where customers pay by the income of the place, that is counted by the shared rules. */
const GIVEN_TO_VENUE = [
  ['addVenuePop', 'addPop'],
  ...(ResUseSpeed ? [] : [['addVenueCoin', 'addCoin'] as const, ['addVenueBook', 'addBook'] as const]),
] as const;

const addResToVenueMap = new HashMap<number, number>();
const freePlaces: number[] = [];

export class BIZDevice {
  /** Null for a device without rows. */
  static create(venue: VenueActor, deviceId: number): DeviceActor | null {
    const config = CDDevice.getData(deviceId);
    const typeConfig = CDDeviceType.getData(config?.deviceType ?? 0);
    if (!config || !typeConfig) return null;
    const device = SBIZDevice.create();
    assign(device, { config, typeConfig });
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.Device, name: typeConfig.name, currVenue: venue }, { device });
    venue.venue.putDevice(deviceId, actor);
    venue.venue.putConfigDevice(deviceId, actor);
    venue.venue.putActor(actor.uniqId, actor);
    const alike = venue.venue.getTypeDevice(typeConfig.id);
    if (alike) alike.push(actor);
    else venue.venue.putTypeDevice(typeConfig.id, [actor]);
    takeLevels.call(actor);
    if (typeConfig.isDu && config.showSplit) splitWear(actor);
    restoreWear(device);
    return actor;
  }

  /** Once for each world: devices follow the player's, and their wear is stored. */
  static listen(world: SBIZWorld): void {
    const find = (deviceId: number): DeviceActor | null =>
      world.getVenue(CDDevice.getData(deviceId)?.venueId ?? -1)?.venue.getDevice(deviceId) ?? null;
    IAsync.on(Device.EVENT_ID, world, (deviceId: number, property: number) => {
      const actor = property === E_Device.UNLOCK_TIME && find(deviceId);
      if (actor) ITimer.callLater(actor, takeLevels);
    });
    IAsync.on(Venue.EVENT_ID, world, (venueType: number, property: number) => {
      if (property !== E_Venue.DEVICE) return;
      for (const actor of world.getVenue(venueType)?.venue.getDeviceValues() ?? []) ITimer.callLater(actor, takeLevels);
    });
    world.on(E_BIZWorldEvent.DeviceConsumeOrDuUpdate, world, (actor: DeviceActor, place?: number, split?: SBIZDeviceUseOrConsume) => {
      needUpdateDeviceConsumeMgr.getItem(actor.device.consumeSaveKey, true).value = actor;
      actor.dispatch(E_BIZActorEvent.Device_ConsumeOrDuUpdate, place, split);
    });
  }

  /** Pays the income of the last minute, when it is due. */
  static update(actor: DeviceActor): void {
    const { device, world } = actor;
    if (!device.levelConfig.size() || world.gameTime < device.nextAddVenueTime) return;
    BIZDevice.addResToVenue(actor, Math.min(E_Timer.Minute, world.gameTime - actor.createTime));
    device.nextAddVenueTime = world.gameTime + E_Timer.Minute;
  }

  /** Screens react to their own pictures of the devices. */
  static click(): boolean {
    return false;
  }

  // ---- places ----

  /** Whether waiting for this type is in vain: the hall has no such device for its customers, or lacks what goes with it. */
  static isTypeNotHaveUseDevice(hall: VenueActor, type: number): boolean {
    const { preDevId = 0, nextDevId = 0 } = CDDeviceType.getData(type) ?? {};
    return lacks(hall, type) || (preDevId > 0 && lacks(hall, preDevId)) || (nextDevId > 0 && lacks(hall, nextDevId));
  }

  /** Whether anybody would find a place at a device of this type now. */
  static isHaveEmptyPosDevice({ venue }: VenueActor, type: number): boolean {
    return venue.getTypeDevice(type)?.some((actor) => BIZDevice.isDeviceHaveEmptyPos(actor, null)) ?? false;
  }

  /** Adds the devices of these types at which the customer finds a place. */
  static getHaveEmptyPosDeviceList(venue: VenueActor, types: readonly number[], customer: CustomerActor | null, out: DeviceActor[]): void {
    for (const type of types) {
      const alike = venue.venue.getTypeDevice(type);
      if (!alike) BIZWorld.addOnceTip(`在 ${venue.aAName} 需要使用设施类型= ${type} 的，但是数据没有任何设备`);
      else for (const actor of alike) if (BIZDevice.isDeviceHaveEmptyPos(actor, customer)) out.push(actor);
    }
  }

  static isDeviceHaveEmptyPos(actor: DeviceActor, customer: CustomerActor | null): boolean {
    return actor.device.levelConfig.size() > 0 && countFreeFor(actor, customer) > 0;
  }

  /** Takes a place for the customer and gives its number; −2 when there is none for him. */
  static use(customer: CustomerActor, actor: DeviceActor): number {
    const { user, typeConfig } = actor.device;
    if (countFreeFor(actor, customer) <= 0) return -2;
    subscribersOf(actor)?.removeCustomer(customer.uniqId);
    freePlaces.length = 0;
    for (let place = 0; place < typeConfig.maxUseNum; place++) if (!user.get(place)) freePlaces.push(place);
    const place = freePlaces[customer.customer.deviceProject ? 0 : MathUtils.random(0, freePlaces.length - 1)];
    user.put(place, customer);
    return place;
  }

  static unUse(customer: CustomerActor, { device: { user } }: DeviceActor): void {
    for (let i = user.size() - 1; i >= 0; i--) if (user.getValues()[i] === customer) user.removeAtIndex(i);
  }

  /** Where a customer stands at a place; null behind the last one. */
  static getUsePos<P extends Point = Vector2>({ device, currVenue }: DeviceActor, place: number, out?: P): P | null {
    const { usePos } = device.config;
    return 2 * place + 1 < usePos.length ? BIZPathFind.getPosByRowCol(currVenue, usePos[2 * place], usePos[2 * place + 1], out) : null;
  }

  static getUsePosMiddle(actor: DeviceActor, out = new Vector2()): Vector2 {
    const count = countPlaces(actor.device);
    out.set(0, 0);
    for (let place = 0; place < count; place++) {
      const { x, y } = BIZDevice.getUsePos(actor, place) ?? actor;
      out.set(out.x + x / count, out.y + y / count);
    }
    return out;
  }

  // ---- wear and goods ----

  /** Whether the next customer can use the place. What has no maximum never runs out. */
  static isReady({ device }: DeviceActor, place: number): boolean {
    return getUsedShare(device, place) < 1;
  }

  /** One more use. */
  static wear(actor: DeviceActor, place: number): void {
    const { typeConfig, useOrConsume } = actor.device;
    if (typeConfig.isConsume) actor.device.consumeGoodsNum++;
    else if (typeConfig.isDu) actor.device.useDu++;
    else return;
    const split = useOrConsume.get(place);
    if (split) split.useV++;
    announceWear(actor, place);
  }

  /** Fills up the goods, or mends the place. */
  static repair(actor: DeviceActor, place: number): void {
    const { device } = actor;
    if (!device.typeConfig.isConsume && !device.typeConfig.isDu) return;
    if (device.typeConfig.isConsume) device.consumeGoodsNum = 0;
    else device.useDu = 0;
    const split = device.useOrConsume.get(place);
    if (split) split.useV = 0;
    announceWear(actor, place);
  }

  static isNeedRepairOrAdd({ device }: DeviceActor): boolean {
    const { typeConfig, levelConfig, useOrConsume } = device;
    if (!levelConfig.size()) return false;
    if (typeConfig.isConsume) return getUsedShare(device, 0) >= DeviceConsumeShowBtnRatio;
    for (let place = Math.max(useOrConsume.size(), 1) - 1; place >= 0; place--)
      if (getUsedShare(device, place) > DeviceDuShowBtnRatio) return true;
    return false;
  }

  /** Fills `needRepairAdd` with the devices that need a hero, once a step. */
  static getNeedRepairOrAdd({ venue, world: { gameTime } }: VenueActor): void {
    const info = venue.heroSkillInfo;
    if (info.needRepairAddUpdateTime === gameTime) return;
    info.needRepairAddUpdateTime = gameTime;
    if (!info.maybeRepairInitDone) initNeedRepairOrAdd(venue);
    info.needRepairAdd.clear();
    for (const actor of info.getMaybeRepairAddValues()) if (BIZDevice.isNeedRepairOrAdd(actor)) info.putNeedRepairAdd(actor.uniqId, actor);
  }

  // ---- income ----

  /** Pays for so long a time, with what the player's dimensions add. */
  static addResToVenue({ device, currVenue: { venue } }: DeviceActor, ms: number): void {
    const { sdPlayer } = MyServer;
    addResToVenueMap.clear();
    SDBusiness.getVenueIncomeBonus(sdPlayer, venue.venueType, addResToVenueMap);
    const pay = (resId: number, perMinute: number): number => {
      const amount = Math.floor((ms / E_Timer.Minute) * perMinute * (1 + Math.max(0, addResToVenueMap.get(resId) ?? 0) / PERCENT_BASE));
      if (amount > 0) SDReward.addResNum(sdPlayer.business.income.unConfirm, resId, amount);
      return amount;
    };
    const coins = pay(E_ResId.Coin, device.addCoinPerMinV);
    if (coins > 0) IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffect, coins, E_ResId.Coin);
    pay(E_ResId.Book, device.addBookPerMinV);
  }
}

const countPlaces = ({ config }: SBIZDevice): number => Math.max(1, config.usePos.length >> 1);

// ---- levels ----

/** Brings the device up to the levels that the player has by now. */
function takeLevels(this: DeviceActor): void {
  const { device, currVenue } = this;
  const owned = MyServer.sdPlayer.business.getVenue(currVenue.venue.venueType)?.getDevice(device.config.id);
  if (owned) device.curLevel = owned.showLevel;
  for (const level of owned?.getUnlockTimeKeys() ?? []) if (!device.levelConfig.get(level)) takeLevel(this, level);
  setPlace(this);
}

function takeLevel(actor: DeviceActor, level: number): void {
  const { device } = actor;
  const row = CEDeviceLevel.deviceLevelMap.get(device.config.id)?.get(level);
  if (!row) return;
  if (!device.levelConfig.size()) open(actor);
  device.levelConfig.put(level, row);
  for (const [column, number] of SUMS) if (row[column]) addFixed(device[number], Config, row[column]);
  if (row.delUseTime) addFixed(device.useTime, Level, -Math.floor((device.typeConfig.useTime * row.delUseTime) / PERCENT_BASE));
}

/** What comes with the first level. */
function open(actor: DeviceActor): void {
  const { device, world, currVenue } = actor;
  const { typeConfig, config } = device;
  const { venue } = currVenue;
  const unlockTime = MyServer.sdPlayer.business.getVenue(venue.venueType)?.getDevice(config.id)?.unlockTime.getValues().at(-1) ?? 0;
  // It may have stood there unbuilt for long.
  actor.createTime = world.gameTime;
  device.nextAddVenueTime = world.gameTime + (unlockTime % E_Timer.Minute) + 1;
  addFixed(device.useTime, Config, typeConfig.useTime);
  addFixed(device.maxWaitTime, Config, typeConfig.waitTime === 1 ? E_BIZConfig.DeviceConsumeWaitMaxTime : typeConfig.waitTime);
  for (const [from, to] of GIVEN_TO_VENUE) {
    venue[to].addSender(Config, () => device[`${from}V`], actor);
    device[from].addReceiver(E_NumDepth.Final, () => venue[to].setRefresh(Config), actor);
  }
  if (!ResUseSpeed) return;
  device.addCoinUsed.addSender(Config, () => venue.addCoinV, actor);
  venue.addCoin.addReceiver(E_NumDepth.Final, () => device.addCoinUsed.setRefresh(Config, false), actor);
}

/** Where it stands by its picture, else by the places of its users. */
function setPlace(actor: DeviceActor): void {
  const { device, currVenue } = actor;
  const [node] = BIZDeviceNodeData.getDeviceNode(currVenue.venue.venueType, device.curLevel || 1, device.config.id)?.node ?? [];
  const foot = node && { x: node.x + (0.5 - node.anchorX) * node.width, y: node.y - node.anchorY * node.height };
  const { x, y } = foot ?? BIZDevice.getUsePosMiddle(actor);
  assign(actor, { x, y, width: node?.width ?? actor.width, height: node?.height ?? actor.height });
}

// ---- places ----

const lacks = ({ venue }: VenueActor, type: number): boolean => !venue.getTypeDevice(type)?.some(isForCustomers);

/** A special training keeps its place for hours. */
function isForCustomers({ device: { levelConfig, typeConfig, user } }: DeviceActor): boolean {
  let places = levelConfig.size() ? typeConfig.maxUseNum : 0;
  for (const { customer } of user.getValues()) if (customer.specializedTrainingDeviceId) places--;
  return places > 0;
}

const subscribersOf = ({ device, currVenue }: DeviceActor): SBIZDeviceTypeSubscribe | null =>
  currVenue.venue.getSubscribe(device.typeConfig.id);

/** Places kept for customers with an order are none for the others, but for one who trains at this very device. */
function countFreeFor(actor: DeviceActor, customer: CustomerActor | null): number {
  const { typeConfig, user, config } = actor.device;
  const free = typeConfig.maxUseNum - user.size();
  const waiting = customer && free > 0 ? subscribersOf(actor) : null;
  if (!waiting || customer?.customer.specializedTrainingDeviceId === config.id) return free;
  cleanInvalidSubscribe(waiting, actor.currVenue);
  return waiting.getCustomer(customer?.uniqId ?? 0) ? free : free - waiting.customer.size();
}

/** Those who have left or been served no longer wait. */
function cleanInvalidSubscribe({ customer: waiting }: SBIZDeviceTypeSubscribe, venue: VenueActor): void {
  for (let i = waiting.size() - 1; i >= 0; i--) {
    const actor = waiting.getValues()[i];
    const project = actor.isSame(waiting.getKeys()[i]) && actor.currVenue === venue && actor.customer.deviceProject;
    if (!project || project.allUseComplete) waiting.removeAtIndex(i);
  }
}

// ---- wear and goods ----

function getUsedShare({ typeConfig, consumeGoodsNum, maxGoodsNumV, useDu, maxDuV, useOrConsume }: SBIZDevice, place: number): number {
  const split = useOrConsume.get(place);
  const [used, max] = typeConfig.isConsume ? [consumeGoodsNum, maxGoodsNumV] : split ? [split.useV, split.maxV] : [useDu, maxDuV];
  return max > 0 ? used / max : 0;
}

function initNeedRepairOrAdd({ device: devices, heroSkillInfo: info }: SBIZVenue): void {
  for (const actor of devices.getValues())
    if (actor.device.typeConfig.isConsume || actor.device.typeConfig.isDu) info.putMaybeRepairAdd(actor.uniqId, actor);
  info.maybeRepairInitDone = true;
}

function announceWear(actor: DeviceActor, place: number): void {
  const split = actor.device.useOrConsume.get(place) ?? undefined;
  actor.world.dispatch(E_BIZWorldEvent.DeviceConsumeOrDuUpdate, actor, split && place, split);
}

/** Each place wears for itself, the last one with what the others leave. */
function splitWear(actor: DeviceActor): void {
  const { device } = actor;
  const count = countPlaces(device);
  for (let pos = 0; pos < count; pos++) device.putUseOrConsume(pos, assign(SBIZDeviceUseOrConsume.create(), { pos }));
  device.maxDu.addReceiver(
    E_NumDepth.Final,
    (all) => {
      const share = Math.floor(all / count);
      for (const one of device.getUseOrConsumeValues()) one.maxV = one.pos < count - 1 ? share : all - share * (count - 1);
    },
    actor,
  );
}

function restoreWear(device: SBIZDevice): void {
  device.consumeSaveKey = `${MyServer.sdPlayer.playerId}_${device.config.id}`;
  const stored = readCounts(Loader.getLocalStorage(device.consumeSaveKey));
  if (device.useOrConsume.size()) for (const one of device.getUseOrConsumeValues()) one.useV = stored[one.pos] ?? 0;
  else if (device.typeConfig.isConsume) device.consumeGoodsNum = stored[0] ?? 0;
  else device.useDu = stored[0] ?? 0;
}
