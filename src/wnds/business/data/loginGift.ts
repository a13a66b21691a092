// Whoever comes back after half an hour finds customers in all that is open.
import { Loader } from '../../../api/io/Loader';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SBIZWorld } from '../../../data/struct_business';
import { E_BIZCustomerCreateFrom, E_BIZVenueType } from '../../../shared/enums';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { BIZCustomer } from './customer/BIZCustomer';
import { readCounts } from './saves';

/**
 * Gives customers to the open venues, at most once in half an hour of server time for each player,
 * with the last time kept in local storage.
 */
const { FightHall, AutoInc, Street } = E_BIZVenueType;
const PAUSE_MS = 30 * E_Timer.Minute;
const IN_A_HALL = 2;
const IN_THE_STREET = 3;

export function giveCustomers(world: SBIZWorld): void {
  const key = `LastGenLoginCustomerTime_${MyServer.sdPlayer.playerId}`;
  const [last] = readCounts(Loader.getLocalStorage(key));
  const now = ITimer.getServerTime();
  // The pause runs from the last gift, not from leaving: after 29 minutes nothing comes, after 30
  // it does. Without a stored time the gift is due at once.
  if (last && now - last < PAUSE_MS) return;
  Loader.setLocalStorage(key, `${now}`);
  for (const venue of world.getVenueValues()) {
    const { venueType } = venue.venue;
    // The halls are a range that includes FightHall and excludes AutoInc, so this relies on the
    // order of the enum's values.
    const count = venueType === Street ? IN_THE_STREET : venueType >= FightHall && venueType < AutoInc ? IN_A_HALL : 0;
    if (count && SDVenue.isVenueOpen(MyServer.sdPlayer, venueType))
      BIZCustomer.generate(venue, count, null, E_BIZCustomerCreateFrom.GameLoginGive);
  }
}
