/*
 * Checks who takes up the room for training in a hall, which requirements the player meets and
 * when a training is over. beforeEach fetches the player anew, because the first test fills his
 * hall with customers.
 */
import { beforeEach, expect, test } from 'vitest';
import { DeviceTraining, type Player, TrainingCustomer } from '../../../src/data/struct';
import { E_BIZDeviceType, E_BIZVenueType, E_PlayerPropertyId, E_TrainingRequireType } from '../../../src/shared/enums';
import { SDSpecificTraining } from '../../../src/shared/server_data/SDSpecificTraining';
import { fixturePlayer, MINUTE, NOW } from '../../support/player';

const { FightHall, Bathroom } = E_BIZVenueType;
const { Device, FiveAttributes } = E_TrainingRequireType;
let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});

test('six customers fill the waiting room; those on the devices are busy as well', () => {
  const training = player.business.getVenue(FightHall)?.specificTraining;
  training?.putDeviceTraining(2101, DeviceTraining.create({ deviceId: 2101, startTime: 1, trainingCustomer: { customerId: 1055 } }));
  training?.putDeviceTraining(901, DeviceTraining.create({ deviceId: 901, recvTime: 2, trainingCustomer: { customerId: 7 } })); // has trained
  // The limit concerns those who wait: with customer 1055 on a device and five waiting there is
  // still room, and the sixth fills it.
  const full = [1, 2, 3, 4, 5, 6].map((customerId) => {
    training?.putWaitCustomer(customerId, TrainingCustomer.create({ customerId }));
    return SDSpecificTraining.venueIsFull(player, FightHall);
  });
  expect(full).toEqual([false, false, false, false, false, true]);
  // Those who wait come first, then those on devices. Customer 7 is left out since his device has
  // a recvTime.
  expect(SDSpecificTraining.getBusyCustomerArr(player, FightHall)).toEqual([1, 2, 3, 4, 5, 6, 1055]);
  expect([6, 1055, 7].map((id) => SDSpecificTraining.customerIsBusy(player, FightHall, id))).toEqual([true, true, false]);
  expect([SDSpecificTraining.venueIsFull(player, Bathroom), SDSpecificTraining.getBusyCustomerArr(player, Bathroom)]).toEqual([false, []]);
});

// Reaching the value is enough: 4 is met and 5 is not, for the device as for courage. Type 3 is
// refused even with a value of 0.
test.each([
  [{ type: Device, id: E_BIZDeviceType.BoxingRing * 100 + 1, value: 4 }, true],
  [{ type: Device, id: E_BIZDeviceType.BoxingRing * 100 + 1, value: 5 }, false],
  [{ type: Device, id: E_BIZDeviceType.VIPSofa * 100 + 1, value: 1 }, false],
  [{ type: FiveAttributes, id: E_PlayerPropertyId.Courage, value: 4 }, true],
  [{ type: FiveAttributes, id: E_PlayerPropertyId.Courage, value: 5 }, false],
  [{ type: 3, id: 0, value: 0 }, false],
])('requirement %j is met: %s', (requirement, isMet) => {
  expect(SDSpecificTraining.isMeetRequire(player, FightHall, requirement)).toBe(isMet);
  // The sandbag's requirement is met by itself, so the result for the pair rests on the other one.
  const first = { type: Device, id: E_BIZDeviceType.Sandbag * 100 + 1, value: 1 };
  expect(SDSpecificTraining.isMeetAllRequire(player, FightHall, [first, requirement])).toBe(isMet);
});

test('a training ends with its last minute', () => {
  // Exactly 15 minutes count as finished, the smallest step less does not.
  expect([15 * MINUTE, 15 * MINUTE - 1].map((ago) => SDSpecificTraining.isTrainingFinished(NOW - ago, 15))).toEqual([true, false]);
  // An empty list of requirements is met.
  expect(SDSpecificTraining.isMeetAllRequire(player, FightHall, [])).toBe(true);
});
