/** Customers and special guests of the mansion. */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, map, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class CustomerMgr extends stateRecord('CustomerMgr', {
  typeInfo: [0, records(Uint16, () => CustomerType)], // unlocked ones only
  unRecruitCustomer: [1, records(Uint8, () => UnRecruitCustomer)], // by E_UnRecruitCustomerType
  customerPool: [2, map(Uint32, Uint32)],
  recvHandbookLevel: [3, Uint32],
  todayAutoRecruitCount: [4, Uint32],
}) {}
export const E_CustomerMgr = CustomerMgr.index;

export class CustomerType extends stateRecord('CustomerType', {
  id: [0, Uint16],
  favorability: [1, Uint16],
  receivedLevelMap: [3, map(Uint8, Uint32)], // above 0 when the level's reward was taken
  isNotFirstTraining: [4, Bool],
}) {}
export const E_CustomerType = CustomerType.index;

/** Customers of one source who are still to come, by type. */
export class UnRecruitCustomer extends stateRecord('UnRecruitCustomer', { unRecruitCustomer: [0, map(Uint32, Uint32)] }) {}

export class NpcMgr extends stateRecord('NpcMgr', { npcInfo: [0, records(Uint32, () => NpcInfo)] }) {}

export class NpcInfo extends stateRecord('NpcInfo', {
  id: [0, Uint32], // E_BIZNpcType
  param: [1, Long], // time of the last visit, for those who come by time
  recvRewardTime: [2, Long],
}) {}
export const E_NpcInfo = NpcInfo.index;

/** What the guest who collects visitors may still spend: a point for each. */
export class AutoConsumeVitality extends stateRecord('AutoConsumeVitality', {
  vitality: [0, Int32],
  useTime: [1, Long], // when it was bought
  completeTime: [2, Long], // when it was used up
}) {}
