/** What the business world counts of its customers. */
import { businessRecord, flag, num, numMap, own, ownedMap, ref } from '../runtimeRecord';
import type { SBIZDeviceProject } from './deviceProject';

export class SBIZCustomerMgr extends businessRecord('SBIZCustomerMgr', {
  nextHandBookAddResTime: num, // when the handbook pays
  eventMgr: own(() => SBIZCusEventMgr),
  customerUpdateReqTime: num, // no report to the server before
  createCount: ownedMap<SBIZCustomerComeCount, number>(), // not yet reported, by E_UnRecruitCustomerType
  customerLevel: numMap<number>(), // by customer, like the next
  customerTips: numMap<number>(),
  tipsCount: num, // sum of these
  specialRewardMax: num, // the customer who brings a special reward; 0 before he is drawn
  specialRewardIndex: num,
  unlockDeviceProject: flag, // customers order services, and more than one
  unlockDeviceProjectMultipleMenu: flag,
  deviceProject: ref<SBIZDeviceProject>(), // the one that the player arranges
}) {}
export const E_SBIZCustomerMgr = SBIZCustomerMgr.index;

export class SBIZCustomerComeCount extends businessRecord('SBIZCustomerComeCount', {
  type: num,
  count: numMap<number>(), // by customer
}) {}
export const E_SBIZCustomerComeCount = SBIZCustomerComeCount.index;

export class SBIZCusEventMgr extends businessRecord('SBIZCusEventMgr', {
  orientedListenerAdd: flag,
  interactListenerAdd: flag,
  newUnlock: numMap<number>(), // customers to be announced
}) {}
