/*
 * Registers samples that show the training windows in their various states. Most of them first put
 * made-up customers, and if wanted a running training, straight into the player's hall, and then
 * open the window on top of that data. The age of the training in minutes decides what is seen:
 * none, under way or done. The device list comes from the configuration and must not be empty,
 * since its first entry is used throughout.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { type CDSpecialTraining, CDTrainLevel } from '../../data/excel';
import { DeviceTraining, TrainingCustomer } from '../../data/struct';
import { sample } from '../../samples';
import { E_BIZVenueType, E_PlayerPropertyId, E_ResId, E_TrainingRequireType } from '../../shared/enums';
import { CESpecialTraining } from '../../shared/excel_extend/device';
import { trainingOf } from './trainings';
import { WndProgressAnounce } from './WndProgressAnounce';
import { WndSpecializedTraining } from './WndSpecializedTraining';
import { WndTrainingExpAdd } from './WndTrainingExpAdd';
import { WndTrainingHandlePage } from './WndTrainingHandlePage';
import { WndTrainingLevelIncrease } from './WndTrainingLevelIncrease';

const { FightHall } = E_BIZVenueType;

/**
 * A function and not a constant, so the configuration is read when a sample runs and not when the
 * module is imported.
 */
const devices = (): CDSpecialTraining[] => CESpecialTraining.venueTrainingDevice.get(FightHall)?.getValues() ?? [];
/**
 * Has one requirement of each sort, an attribute and a device level, so that both ways of drawing
 * a need can be seen.
 */
const customer = (customerId: number): TrainingCustomer =>
  TrainingCustomer.create({
    customerId,
    specificDeviceId: devices()[0].id,
    textIndex: 1,
    trainingDuration: 30 * E_Timer.Minute,
    trainingRequire: {
      1: { type: E_TrainingRequireType.FiveAttributes, id: E_PlayerPropertyId.Charm, value: 2 },
      2: { type: E_TrainingRequireType.Device, id: devices()[0].id, value: 6 },
    },
  });

/** Two wait; the first device is in use since so many minutes. */
function fillHall(minutes: number): void {
  const training = trainingOf(FightHall);
  for (const id of [1002, 1005]) training?.putWaitCustomer(id, customer(id));
  // Throws when the hall has no configured device, since there is nothing to take the id from.
  const [{ id }] = devices();
  // Trainings here last 30 minutes, so 10 leaves 20 to go, and 40 puts the end 10 minutes into the
  // past.
  const startTime = ITimer.getServerTime() - minutes * E_Timer.Minute;
  // With 0 minutes the two customers wait, but no training is added.
  if (!minutes) return;
  const busy = { deviceId: id, startTime, trainingCount: 1, exp: 30, extraRewardId: E_ResId.Diamond, extraRewardNum: 10 };
  training?.putDeviceTraining(id, DeviceTraining.create({ ...busy, trainingCustomer: customer(1003).stringify(false) }));
}
/**
 * Gives back a function, so nothing is filled or opened until the sample is chosen.
 */
const open = (minutes: number, place: number) => (): void => {
  fillHall(minutes);
  const wnd = WndSpecializedTraining.open(FightHall);
  // The device is chosen after a short delay, on the window just opened. The place counts in the
  // same list from which fillHall takes its first device, so 0 is the one in use.
  ITimer.once(300, wnd, () => wnd.showDevice(devices()[place]));
};

sample('training/devices', () => {
  fillHall(10);
  WndSpecializedTraining.open(FightHall);
});
sample('training/customers', open(0, 0));
sample('training/under way', open(10, 0));
sample('training/done', open(40, 0));
sample('training/invitation', () => WndTrainingHandlePage.open(customer(1002), devices()[0]));
sample('training/announcement', () => {
  // Late, since it closes after a second.
  ITimer.once(1400, WndSpecializedTraining.open(FightHall), () => WndProgressAnounce.open(FightHall));
});
sample('training/experience', () => WndTrainingExpAdd.open(devices()[0], 20, 45));
// Takes the second row of the table, so the table needs at least two.
sample('training/level', () => WndTrainingLevelIncrease.open(devices()[0], CDTrainLevel.dataMap.getValues()[1]));
