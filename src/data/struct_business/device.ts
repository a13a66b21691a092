/** Devices of the halls and their use. Times are ms of world time. */
import type { CDDevice, CDDeviceLevel, CDDeviceType } from '../excel';
import { businessRecord, flag, layered, link, num, ownedMap, ref, refMap, text } from '../runtimeRecord';
import type { CustomerActor, DeviceActor } from './actor';

export class SBIZDevice extends businessRecord('SBIZDevice', {
  config: link<CDDevice>(),
  typeConfig: link<CDDeviceType>(),
  levelConfig: refMap<CDDeviceLevel, number>(), // unlocked levels; nobody can use a device without any
  user: refMap<CustomerActor, number>(), // customers, by place
  curLevel: num, // as which it is shown
  resName: text,
  consumeSaveKey: text,
  useDu: num, // wear so far
  maxDu: layered,
  consumeGoodsNum: num, // goods used up
  maxGoodsNum: layered,
  useOrConsume: ownedMap<SBIZDeviceUseOrConsume, number>(), // by place, when each wears for itself
  maxWaitTime: layered,
  useTime: layered,
  addVenueCoin: layered, // to what the venue earns
  addVenueBook: layered,
  addVenuePop: layered,
  addCoinPerMin: layered,
  addBookPerMin: layered,
  addCoinUsed: layered, // paid for a use
  nextAddVenueTime: num, // when the income of the next minute is due
}) {}
export const E_SBIZDevice = SBIZDevice.index;

export class SBIZDeviceUseOrConsume extends businessRecord('SBIZDeviceUseOrConsume', { pos: num, maxV: num, useV: num }) {}
export const E_SBIZDeviceUseOrConsume = SBIZDeviceUseOrConsume.index;

/** Customers for whom a place at a type of device is kept free. */
export class SBIZDeviceTypeSubscribe extends businessRecord('SBIZDeviceTypeSubscribe', {
  deviceType: num,
  customer: refMap<CustomerActor, number>(), // by `uniqId`
}) {}
export const E_SBIZDeviceTypeSubscribe = SBIZDeviceTypeSubscribe.index;

export class SBIZDeviceLevel extends businessRecord('SBIZDeviceLevel', { config: ref<CDDeviceLevel>(), isUnlocked: flag }) {}
export const E_SBIZDeviceLevel = SBIZDeviceLevel.index;

/** A place that a customer has taken at a device, to use it now or later. */
export class SBIZUseDeviceInfo extends businessRecord('SBIZUseDeviceInfo', {
  startWaitTime: num,
  startUseTime: num, // below 0 until the use begins
  posIndex: num,
  usingDevice: link<DeviceActor>(),
  next: ref<SBIZUseDeviceInfo>(), // unread: the order in `useDevice` tells what comes next
  prevUse: flag, // unread
  checkNextWaitTime: num, // how long he has waited, done, for his next device
}) {}
export const E_SBIZUseDeviceInfo = SBIZUseDeviceInfo.index;

/** How a customer is shown at a device. */
export class SBIZUsingDevice extends businessRecord('SBIZUsingDevice', {
  showImage: flag, // unread
  showShadow: flag,
  isChild: flag, // below the device's node, not beside it
  showExtra: flag,
  isMask: flag,
  scaleX: num,
  angle: num,
  posX: num,
  posY: num,
  animationName: text,
  actionTime: num, // pace of the animation
  zIndex: num,
  id: text, // unread
  count: num, // shows that hide the walking figure
  idleCount: num,
  deviceType: num,
  addSkeletonChild: num,
  createCount: num, // above 0 the device's animation builds the figure later
  zConnectDeviceId: num, // keeps in front of this device by the next
  zConnectOffset: num,
  sortInVenue: flag, // sorted by depth with what stands in the venue
}) {}
