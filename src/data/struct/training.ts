/** Customers who want to be trained on a hall's special devices. */
import { stateRecord } from '../StateRecord';
import { Long, record, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class SpecificTraining extends stateRecord('SpecificTraining', {
  waitCustomer: [0, records(Uint32, () => TrainingCustomer)],
  deviceTraining: [1, records(Uint32, () => DeviceTraining)],
}) {}
export const E_SpecificTraining = SpecificTraining.index;

export class TrainingCustomer extends stateRecord('TrainingCustomer', {
  customerId: [0, Uint32],
  trainingRequire: [1, records(Uint32, () => TrainingRequire)],
  specificDeviceId: [2, Uint32], // the device that he asks for
  textIndex: [3, Uint8], // 1 or 2
  trainingDuration: [4, Uint32], // ms
}) {}
export const E_TrainingCustomer = TrainingCustomer.index;

export class TrainingRequire extends stateRecord('TrainingRequire', {
  type: [0, Uint8], // E_TrainingRequireType
  id: [1, Uint32],
  value: [2, Uint32],
}) {}
export const E_TrainingRequire = TrainingRequire.index;

/** Idle without `startTime`; paid out with `recvTime` above 0, too. */
export class DeviceTraining extends stateRecord('DeviceTraining', {
  deviceId: [0, Uint32],
  extraRewardId: [1, Uint32],
  extraRewardNum: [2, Uint32],
  trainingCustomer: [3, record(() => TrainingCustomer)],
  startTime: [4, Long],
  recvTime: [5, Long],
  trainingCount: [6, Uint16], // of today
  exp: [7, Uint32],
}) {}
export const E_DeviceTraining = DeviceTraining.index;
