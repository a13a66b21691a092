// Customers train on the devices of the halls.
import { MathUtils } from '../../src/api/math/MathUtils';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDConstant, CDCustomer, CDSpecialTraining } from '../../src/data/excel';
import { DeviceTraining, type Player, TrainingCustomer, TrainingRequire } from '../../src/data/struct';
import {
  E_BIZConfig,
  E_BuyItemType,
  E_ConstantParam,
  E_MsgCode,
  E_PlayerPropertyId,
  E_ResId,
  E_TaskType,
  E_TrainingRequireType,
} from '../../src/shared/enums';
import { CEDeviceLevel, CESpecialTraining, CETrainLevel } from '../../src/shared/excel_extend/device';
import { CEPlayerExp } from '../../src/shared/excel_extend/player';
import { SDDevice } from '../../src/shared/server_data/SDDevice';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { SDSpecificTraining } from '../../src/shared/server_data/SDSpecificTraining';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grantItems } from '../goods';
import { serve } from '../serve';
import { useNextItem } from './counters';

const { Success, DataNotFound, ConditionNotMet } = E_MsgCode;
/**
 * Set as the extra reward when a training starts, and paid when the customer trained on the device
 * he wished for.
 */
const WISH_DIAMONDS = 10;

serve('business/venue/training/VenueScheduleTraining', (player, { venueId, customerId, deviceId }) => {
  const hall = player.business.getVenue(venueId);
  const row = CDSpecialTraining.getData(deviceId);
  const customer = hall?.specificTraining.getWaitCustomer(customerId);
  // The device must belong to this very hall, and the customer must be waiting in it.
  if (!hall || !customer || row?.venueId !== venueId) return DataNotFound;
  if (!SDSpecificTraining.isDeviceFree(player, deviceId)) return ConditionNotMet;
  if (!SDSpecificTraining.isMeetAllRequire(player, venueId, customer.getTrainingRequireValues())) return ConditionNotMet;
  const { specificTraining: all } = hall;
  // An existing record is used again because it carries the device's exp and the day's
  // trainingCount.
  const training = all.getDeviceTraining(deviceId) ?? DeviceTraining.create({ deviceId });
  // The customer's data is copied into the training, as his entry among those waiting is removed
  // below.
  training.trainingCustomer.parse(customer.stringify(false));
  assign(training, {
    startTime: ITimer.getServerTime(),
    recvTime: 0,
    trainingCount: training.trainingCount + 1,
    extraRewardId: E_ResId.Diamond,
    extraRewardNum: WISH_DIAMONDS,
  });
  all.putDeviceTraining(deviceId, training);
  all.removeWaitCustomer(customerId);
  countDeed(player, E_TaskType.ScheduleTraining, 1, [deviceId]);
  return Success;
});

serve('business/venue/training/RecvVenueTrainingReward', (player, { venueId, deviceId }) => {
  const training = player.business.getVenue(venueId)?.specificTraining.getDeviceTraining(deviceId);
  const row = CDSpecialTraining.getData(deviceId);
  // A startTime of 0 means that nothing is running on the device, either because it was never used
  // or because the reward was taken.
  if (!training?.startTime || !row) return DataNotFound;
  const { trainingDuration, specificDeviceId } = training.trainingCustomer;
  const now = ITimer.getServerTime();
  if (now < training.startTime + trainingDuration) return ConditionNotMet;
  // The position of the duration picks the column of rewards and of exp. A duration that is not in
  // the list gives -1 and falls back to the third column.
  const index = SDSpecificTraining.getTrainingDurationArr().indexOf(trainingDuration);
  const [items, counts] = (
    [
      [row.rewardItem2h, row.rewardNum2h],
      [row.rewardItem4h, row.rewardNum4h],
      [row.rewardItem8h, row.rewardNum8h],
    ] as const
  )[index < 0 ? 2 : index];
  // The bonus follows the exp from before this training. A level reached by it raises the rewards
  // from the next one on.
  const bonus = CETrainLevel.getLevel(training.exp);
  const ids = [...items];
  // With a count of 100 and a bonus of 20 on the same item the player gets 120. An item without a
  // bonus finds index -1, hence undefined, and adds 0. Bonus items that the row does not list are
  // not given.
  const nums = ids.map((id, i) => counts[i] + (bonus?.rewardNum[bonus.rewardItem.indexOf(id)] ?? 0));
  training.exp += row.exp[index < 0 ? 2 : index] ?? 0;
  // The wish of the customer is met: the device earns extra exp, and the extra reward set at the
  // start is added.
  if (specificDeviceId === deviceId) {
    training.exp += row.extraExp;
    ids.push(training.extraRewardId);
    nums.push(training.extraRewardNum);
  }
  // Clearing startTime ends the training, so a second claim finds nothing to collect.
  assign(training, { startTime: 0, recvTime: now });
  return grantItems(player, ids, nums);
});

/** Others come in place of those who wait. */
serve('business/venue/training/VenueRefreshTrainingCustomer', (player, { venueId }) => {
  const all = player.business.getVenue(venueId)?.specificTraining;
  if (!all) return DataNotFound;
  // The guests are chosen before the payment, so a refresh that would bring nobody costs nothing.
  // It also has to happen before the clearing, because newGuests may fall back on those who wait.
  const guests = newGuests(player, venueId);
  if (!guests.length) return ConditionNotMet;
  const code = useNextItem(player, E_BuyItemType.SpecificTrainingRefreshCount);
  if (code) return code;
  all.clearWaitCustomerMap(true);
  for (const customerId of guests) all.putWaitCustomer(customerId, guest(player, venueId, customerId));
  return Success;
});

/** A customer who was in the hall would like to train there. */
serve('business/venue/training/VenueAddTrainingCustomer', (player, { venueId, customerId }) => {
  const all = player.business.getVenue(venueId)?.specificTraining;
  // A hall without training devices takes no one, since guest picks the wished device from that
  // list.
  const isWanted = !!CESpecialTraining.venueTrainingDevice.get(venueId) && !!CDCustomer.getData(customerId);
  if (!all || !isWanted || SDSpecificTraining.venueIsFull(player, venueId)) return ConditionNotMet;
  if (SDSpecificTraining.customerIsBusy(player, venueId, customerId)) return ConditionNotMet;
  all.putWaitCustomer(customerId, guest(player, venueId, customerId));
  return Success;
});

const GUESTS = 3;

/** Whom the player knows; those who wait only where there are not enough others. */
function newGuests(player: Player, venueId: number): number[] {
  const waiting = player.business.getVenue(venueId)?.specificTraining.getWaitCustomerKeys() ?? [];
  const isFree = (id: number): boolean => !SDSpecificTraining.customerIsBusy(player, venueId, id);
  const others = player.business.customerMgr.getTypeInfoKeys().filter(isFree);
  const some = (list: readonly number[], count: number): number[] => MathUtils.getRandomList(list, Math.min(count, list.length)) ?? [];
  // With one other customer and three waiting, this takes 1 and then 3 - 1 = 2 of those waiting.
  return [...some(others, GUESTS), ...some(waiting, GUESTS - others.length)];
}

function guest(player: Player, venueId: number, customerId: number): TrainingCustomer {
  const customer = TrainingCustomer.create({
    customerId,
    textIndex: MathUtils.pick(SDSpecificTraining.getCustomerTextArr()),
    trainingDuration: MathUtils.pick(SDSpecificTraining.getTrainingDurationArr()),
    specificDeviceId: MathUtils.pick(CESpecialTraining.venueTrainingDevice.get(venueId)?.getKeys() ?? []),
  });
  // The requirements are stored under numbers from 1.
  for (const [i, require] of requirements(player, venueId).entries()) customer.putTrainingRequire(i + 1, require);
  return customer;
}

/**
 * A constant that is missing from the table counts as 0.
 */
const constant = (id: E_ConstantParam): number => CDConstant.getData(id)?.param ?? 0;

/** One or two, at about the level that the player has. Nobody asks too much before the first training. */
function requirements(player: Player, venueId: number): TrainingRequire[] {
  const { Device, FiveAttributes } = E_TrainingRequireType;
  // Counts the trainings scheduled so far. At none the range is 0, and about returns the player's
  // own level, or 1 if that is lower and level 1 exists.
  const isUsed = player.taskMgr.getTaskHistoryStatistics(0)?.getCount(E_TaskType.ScheduleTraining);
  const range = isUsed ? constant(E_ConstantParam.TrainNeedLevel) : 0;
  // At level 1 a draw of -2 gives -1, which is raised to 1. A wish for a level that the tables do
  // not have falls back to the given level.
  const about = (level: number, isLevel: (level: number) => unknown): number => {
    const wish = Math.max(level + MathUtils.random(-range, range), 1);
    return isLevel(wish) ? wish : level;
  };
  // Draws an attribute by its id, which relies on the ids from Charm to Iq being consecutive.
  const dimension = MathUtils.random(E_PlayerPropertyId.Charm, E_PlayerPropertyId.Iq);
  const points = SDPlayer.calculatePlayerLevel(player, dimension);
  const isDimensionLevel = (level: number): unknown => CEPlayerExp.levelAllConfig.get(dimension)?.get(level);
  const own = TrainingRequire.create({ type: FiveAttributes, id: dimension, value: about(points, isDimensionLevel) });

  const devices =
    player.business
      .getVenue(venueId)
      ?.getDeviceValues()
      .filter((one) => SDDevice.getMaxLevel(one) > 0) ?? [];
  // The device requirement comes with the configured probability. If that constant is 0, every
  // draw from 1 upwards is greater, and the attribute stands alone.
  if (!devices.length || MathUtils.random(1, E_BIZConfig.PERCENT_BASE) > constant(E_ConstantParam.TrainNeedDeviceProb)) return [own];
  const device = MathUtils.pick(devices);
  const isDeviceLevel = (level: number): unknown => CEDeviceLevel.deviceLevelMap.get(device.id)?.get(level);
  const thing = TrainingRequire.create({ type: Device, id: device.id, value: about(SDDevice.getMaxLevel(device), isDeviceLevel) });
  // Once a device is asked for, an even draw decides whether it replaces the attribute or joins
  // it.
  return MathUtils.random(0, 1) ? [thing] : [own, thing];
}

/** What still runs counts for the day on which it began. */
eachDay(({ business }) => {
  // Just the count goes back to 0. startTime and exp stay, so a training in progress can still be
  // collected.
  for (const { specificTraining } of business.getVenueValues())
    for (const training of specificTraining.getDeviceTrainingValues()) training.trainingCount = 0;
});
