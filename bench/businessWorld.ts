// A step of the business world with a hundred customers on their way through the mansion, its halls and the street.
import { readFileSync } from 'node:fs';
import sample from '../assets/tables';
import { CDVenue } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { VenueActor } from '../src/data/struct_business';
import { platform } from '../src/engine';
import { samplePlayer } from '../src/samples/player';
import { E_BIZCustomerCreateFrom, E_BIZVenueType } from '../src/shared/enums';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { BIZWorld } from '../src/wnds/business/data/BIZWorld';
import { MapWalkPrefix } from '../src/wnds/business/data/constants';
import { BIZCustomer } from '../src/wnds/business/data/customer/BIZCustomer';
import { BIZVenue } from '../src/wnds/business/data/venue/BIZVenue';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { fillTables } from '../tools/tables/rows';
import { bench, benchHeap } from './bench';

/**
 * Game time that passes with a step, 25 steps to the second. It is fixed, so the speed of the
 * machine does not change what happens in one.
 */
const STEP_MS = 40;
const CUSTOMERS = 100;
const DOOR = { x: 0, y: -1000 };
fillTables(sample);
CEExcel.init();
GuideMain.GUIDE_ENABLE = false;
MyServer.sdPlayer = samplePlayer(platform.now());
for (const venue of CDVenue.dataMap.getKeys())
  BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
/**
 * Created after the tables, the player and the path grids are in place.
 */
const world = BIZWorld.create();
const mansion = world.getVenue(E_BIZVenueType.Mansion) as VenueActor;
const step = (): void => BIZWorld.update(world, STEP_MS);
// Measured before the first customer is generated, as a base to compare the crowded steps with.
bench('step of an empty world', step, { limitMs: 0.05 });

/** Others take the place of those who go home. */
const crowded = (): void => {
  // At most one arrives with each step, so filling the world takes about a hundred steps, and a
  // gap is closed one by one.
  if (BIZCustomer.customerIdMap.size() < CUSTOMERS) BIZCustomer.generate(mansion, 1, DOOR, E_BIZCustomerCreateFrom.GameLoginGive);
  step();
};
// These are 400 seconds of game time, in which customers can spread from the door to other places.
// Measured at once, they would still be arriving.
for (let i = 0; i < 10_000; i++) crowded();
bench(`step with ${CUSTOMERS} customers`, crowded, { limitMs: 1 });
benchHeap('the same', crowded, 1000);
/**
 * Customers in each venue at the end, which shows how far the crowd has spread.
 */
const places = world.getVenueValues().map(({ aAName, venue }) => `${aAName} ${venue.customer.size()}`);
console.log(`  ${places.join(', ')}`);
