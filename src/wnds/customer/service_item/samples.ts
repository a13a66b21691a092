// The services of a hall.

import { ITimer } from '../../../api/timer/ITimer';
import { CDDeviceProject } from '../../../data/excel';
import type { CustomerActor } from '../../../data/struct_business';
import { sample } from '../../../samples';
import { E_BIZCustomerCreateFrom, E_BIZVenueType } from '../../../shared/enums';
import { BIZCustomer } from '../../business/data/customer/BIZCustomer';
import { BIZDeviceProject } from '../../business/data/customer/venue/BIZDeviceProject';
import { WndVenue } from '../../business/hall/WndVenue';
import { inBusiness, press } from '../../business/inBusiness';
import { WndDeviceProjectLevelupSuccess, WndDeviceProjectUnlockSuccess } from './projectResults';
import { WndDeviceProject } from './WndDeviceProject';
import { WndDeviceProjectDoing } from './WndDeviceProjectDoing';
import { WndDeviceProjectLevelUp } from './WndDeviceProjectLevelUp';
import { WndDeviceProjectUnlock } from './WndDeviceProjectUnlock';
import { WndServiceItemArrange } from './WndServiceItemArrange';

/**
 * Time given to a window to load before the next step touches it; used for the hall and again for
 * the order window.
 */
const HALL_MS = 400;
const GUEST = 1011;

/**
 * The cast hides a missing row, so the ids used below must exist in the table, or the windows
 * receive null.
 */
const project = (id: number): CDDeviceProject => CDDeviceProject.getData(id) as CDDeviceProject;

/** In the fighting hall a customer has ordered the first service. */
function ordered(then: (customer: CustomerActor) => unknown): void {
  // The hall comes first, because the customer is created in its venue actor. The screen is
  // returned at once, while the customer follows after the delay.
  inBusiness(() => {
    const screen = WndVenue.open(E_BIZVenueType.FightHall);
    ITimer.once(HALL_MS, screen, () => {
      const customer = BIZCustomer.create(screen.scene.venueActor, GUEST, E_BIZCustomerCreateFrom.PlayerGuide);
      // Creation can yield nothing; then the sample stays at the empty hall.
      if (!customer) return;
      // Must be set before then() runs: WndServiceItemArrange closes at once for a customer
      // without an order.
      customer.customer.deviceProject = BIZDeviceProject.create(customer, 1000);
      then(customer);
    });
    return screen;
  });
}

sample('service/order', () => ordered((customer) => WndServiceItemArrange.open(customer)));
sample('service/order at its device', () =>
  ordered((customer) => {
    const wnd = WndServiceItemArrange.open(customer);
    // The button gets its handler only when the prefab has loaded and draw() has run, hence the
    // second wait. The press then leads on to WndDeviceProjectSelect.
    ITimer.once(HALL_MS, wnd, () => press(wnd, 'btn_arrange'));
  }),
);
sample('service/of a hall', () => WndDeviceProject.open(E_BIZVenueType.FightHall));
// The windows for steps and results take the whole table row, not an id, so these samples need
// neither a hall nor a customer.
sample('service/research', () => WndDeviceProjectUnlock.open(project(1002)));
sample('service/next star', () => WndDeviceProjectLevelUp.open(project(1000)));
sample('service/research under way', () => WndDeviceProjectDoing.open(project(1000)));
// Opened directly with a row, so no research request is sent and the player's data stays
// unchanged.
sample('service/researched', () => WndDeviceProjectUnlockSuccess.open(project(1001)));
sample('service/has another star', () => WndDeviceProjectLevelupSuccess.open(project(1000)));
