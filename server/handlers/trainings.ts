// Customers train on the devices of the halls.
import { MathUtils } from '../../src/api/math/MathUtils';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDSpecialTraining } from '../../src/data/excel';
import { DeviceTraining, type Player, TrainingCustomer } from '../../src/data/struct';
import { E_BuyItemType, E_MsgCode, E_ResBuyMethod, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CETrainLevel } from '../../src/shared/excel_extend/device';
import { SDSpecificTraining } from '../../src/shared/server_data/SDSpecificTraining';
import { SDVenue } from '../../src/shared/server_data/SDVenue';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grantItems } from '../goods';
import { serve } from '../serve';
import { useExpendItem } from './counters';

const { Success, DataNotFound, ConditionNotMet } = E_MsgCode;
const WISH_DIAMONDS = 10;

serve('business/venue/training/VenueScheduleTraining', (player, { venueId, customerId, deviceId }) => {
  const hall = player.business.getVenue(venueId);
  const row = CDSpecialTraining.getData(deviceId);
  const customer = hall?.specificTraining.getWaitCustomer(customerId);
  if (!hall || !customer || row?.venueId !== venueId) return DataNotFound;
  if (!hall.getDevice(deviceId) || !SDVenue.isSpecificTrainingDeviceUnlock(player, deviceId)) return ConditionNotMet;
  if (!SDSpecificTraining.isMeetAllRequire(player, venueId, customer.getTrainingRequireValues())) return ConditionNotMet;
  const { specificTraining: all } = hall;
  const training = all.getDeviceTraining(deviceId) ?? DeviceTraining.create({ deviceId });
  if (training.startTime > 0 || training.trainingCount >= row.dayCount) return ConditionNotMet;
  training.trainingCustomer.parse(customer.stringify(false));
  Object.assign(training, {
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
  if (!training?.startTime || !row) return DataNotFound;
  const { trainingDuration, specificDeviceId } = training.trainingCustomer;
  const now = ITimer.getServerTime();
  if (now < training.startTime + trainingDuration) return ConditionNotMet;
  const index = SDSpecificTraining.getTrainingDurationArr().indexOf(trainingDuration);
  const [items, counts] = (
    [
      [row.rewardItem2h, row.rewardNum2h],
      [row.rewardItem4h, row.rewardNum4h],
      [row.rewardItem8h, row.rewardNum8h],
    ] as const
  )[index < 0 ? 2 : index];
  const bonus = CETrainLevel.getLevel(training.exp);
  const ids = [...items];
  const nums = ids.map((id, i) => counts[i] + (bonus?.rewardNum[bonus.rewardItem.indexOf(id)] ?? 0));
  training.exp += row.exp[index < 0 ? 2 : index] ?? 0;
  if (specificDeviceId === deviceId) {
    training.exp += row.extraExp;
    ids.push(training.extraRewardId);
    nums.push(training.extraRewardNum);
  }
  Object.assign(training, { startTime: 0, recvTime: now });
  return grantItems(player, ids, nums);
});

/** Others come in place of those who wait. */
serve('business/venue/training/VenueRefreshTrainingCustomer', (player, { venueId }) => {
  const all = player.business.getVenue(venueId)?.specificTraining;
  if (!all) return DataNotFound;
  const code = useExpendItem(player, E_BuyItemType.SpecificTrainingRefreshCount, E_ResBuyMethod.OtherRes);
  if (code) return code;
  for (const id of [...all.getWaitCustomerKeys()]) all.removeWaitCustomer(id);
  for (const customerId of newGuests(player, venueId)) all.putWaitCustomer(customerId, guest(venueId, customerId));
  return Success;
});

const GUESTS = 3;

function newGuests(player: Player, venueId: number): Set<number> {
  const free = player.business.customerMgr.getTypeInfoKeys().filter((id) => !SDSpecificTraining.customerIsBusy(player, venueId, id));
  return new Set(free.length ? Array.from({ length: GUESTS }, () => MathUtils.pick(free)) : []);
}

const guest = (venueId: number, customerId: number): TrainingCustomer =>
  TrainingCustomer.create({
    customerId,
    textIndex: MathUtils.pick(SDSpecificTraining.getCustomerTextArr()),
    trainingDuration: MathUtils.pick(SDSpecificTraining.getTrainingDurationArr()),
    specificDeviceId: MathUtils.pick(CDSpecialTraining.dataMap.getValues().filter((row) => row.venueId === venueId)).id,
  });

eachDay(({ business }) => {
  for (const { specificTraining } of business.getVenueValues())
    for (const training of specificTraining.getDeviceTrainingValues()) training.trainingCount = training.startTime > 0 ? 1 : 0;
});
