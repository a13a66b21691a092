// Badges of special trainings.
import { ITimer } from '../../api/timer/ITimer';
import type { Player, Venue } from '../../data/struct';
import { E_RedPointType as K } from '../../shared/enums';
import { CESpecialTraining } from '../../shared/excel_extend/device';
import { SDSpecificTraining } from '../../shared/server_data/SDSpecificTraining';
import { addRedPointRules, type RedPointParams } from '../utils/red_point/rules';

/** A training device, or any of the hall. */
const training =
  (test: (player: Player, venue: Venue, deviceId: number) => boolean) =>
  (player: Player, { deviceId, vt }: RedPointParams[K.TrainingCanOperate]): boolean => {
    // A hall that the player does not have yields false at the end, whatever the test would say.
    const venue = player.business.getVenue(vt);
    // Null stands for the whole hall: its devices come from the configuration, and one that passes
    // the test is enough. A hall without configured devices gives an empty list and so no badge.
    const devices = deviceId === null ? (CESpecialTraining.venueTrainingDevice.get(vt)?.getKeys() ?? []) : [deviceId];
    return !!venue && devices.some((id) => test(player, venue, id));
  };

addRedPointRules({
  [K.TrainingCanOperate]: training((player, venue, deviceId) => {
    // Asked first, as waiting customers do not matter while the device is taken.
    if (!SDSpecificTraining.isDeviceFree(player, deviceId)) return false;
    const customers = venue.specificTraining.getWaitCustomerValues();
    // One waiting customer whose requirements are all met is enough to light the badge.
    return customers.some((one) => SDSpecificTraining.isMeetAllRequire(player, venue.id, one.getTrainingRequireValues()));
  }),
  [K.TrainingCustomerIsComplete]: training((_player, venue, deviceId) => {
    const done = venue.specificTraining.getDeviceTraining(deviceId);
    // No badge for a device without a record, for a training that has not begun, or for one whose
    // reward has been taken.
    if (!done || done.startTime <= 0 || done.recvTime > 0) return false;
    // Lit from the very moment of the end: a training of 30 minutes begun at 10:00 counts as
    // complete at 10:30 sharp.
    return done.startTime + done.trainingCustomer.trainingDuration <= ITimer.getServerTime();
  }),
});
