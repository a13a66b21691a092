/** Services that a customer orders in a hall, each at a device. */
import { businessRecord, flag, link, num, ownedMap } from '../runtimeRecord';
import type { CustomerActor } from './actor';

export class SBIZDeviceProject extends businessRecord('SBIZDeviceProject', {
  venueType: num,
  customerId: num, // `uniqId` of the customer: the order ends with him
  customer: link<CustomerActor>(),
  checkDone: flag,
  triggerDone: flag, // ordered
  processComplete: flag, // all is arranged
  rewardStatus: num, // E_DeviceProjectRewardStatus
  startWait: flag,
  waitTime: num, // ms: first left until the order, then waited for service
  maxWaitTime: num,
  angryTime: num,
  notAngryForever: flag, // customers of the story; heroes leave them to the player
  playerProcessCount: num, // above 0 the player arranges it
  heroPrepareId: num, // hero on his way to the customer
  heroProcessId: num, // hero who arranges it
  heroProcessStartTime: num,
  heroProcessNeedTime: num,
  heroNextGetRewardTime: num,
  heroArriveCustomer: num, // unread
  info: ownedMap<SBIZDeviceProjectInfo, number>(), // by service
  allUseComplete: flag,
  moveToProjectStatus: num, // 1: led by the hero, from 2 on by himself
}) {}
export const E_SBIZDeviceProject = SBIZDeviceProject.index;

export class SBIZDeviceProjectInfo extends businessRecord('SBIZDeviceProjectInfo', {
  projectId: num,
  deviceType: num,
  deviceId: num, // where it is served
  process: flag, // arranged
  useComplete: flag,
}) {}
export const E_SBIZDeviceProjectInfo = SBIZDeviceProjectInfo.index;
