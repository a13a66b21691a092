// Customers who are in a special training are seen at their device.
import { IAsync } from '../../../../api/event/IAsync';
import { ITimer } from '../../../../api/timer/ITimer';
import { MyServer } from '../../../../data/MyServer';
import { DeviceTraining, SpecificTraining } from '../../../../data/struct';
import type { SBIZWorld } from '../../../../data/struct_business';
import { E_BIZCustomerCreateFrom } from '../../../../shared/enums';
import { BIZCustomer } from './BIZCustomer';

/**
 * Brings the customer of each running special training into the venue of his device, once for each
 * start. It looks through all venues right away and again whenever the training data reports a
 * change, and `shown` keeps repeated looks from creating him twice.
 */
export function initTraining(world: SBIZWorld): void {
  /** Device → start of the training whose customer has come. */
  const shown = new Map<number, number>();
  const look = (): void => {
    for (const venue of world.getVenueValues()) {
      const trainings = MyServer.sdPlayer.business.getVenue(venue.venue.venueType)?.specificTraining.getDeviceTrainingValues() ?? [];
      for (const { deviceId, startTime, trainingCustomer } of trainings) {
        const endTime = startTime + trainingCustomer.trainingDuration;
        // A training that starts at 1000 and lasts 500 ends at 1500; from 1500 on nobody comes for
        // it. A new start time on the same device counts as a new training.
        if (!trainingCustomer.customerId || shown.get(deviceId) === startTime || endTime <= ITimer.getServerTime()) continue;
        // Noted before the attempt, so a customer who can't be created isn't tried again for this
        // start.
        shown.set(deviceId, startTime);
        const actor = BIZCustomer.create(venue, trainingCustomer.customerId, E_BIZCustomerCreateFrom.DeviceTraining);
        if (!actor) continue;
        actor.customer.specializedTrainingDeviceId = deviceId;
        actor.customer.specializedTrainingEndTime = endTime;
      }
    }
  };
  look();
  for (const event of [SpecificTraining.TOTAL_EVENT_ID, DeviceTraining.TOTAL_EVENT_ID]) IAsync.on(event, world, look);
}
