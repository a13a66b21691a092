// A step of the business world with a hundred customers in its halls.
import { readFileSync } from 'node:fs';
import sample from '../assets/tables';
import { CDVenue } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import { platform } from '../src/engine';
import { samplePlayer } from '../src/samplePlayer';
import { E_BIZCustomerCreateFrom, E_BIZVenueType } from '../src/shared/enums';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { MapWalkPrefix } from '../src/wnds/business/common/constants';
import { BIZActor } from '../src/wnds/business/data/BIZActor';
import { BIZWorld } from '../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../src/wnds/business/data/customer/BIZCustomer';
import { BIZVenue } from '../src/wnds/business/data/venue/BIZVenue';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { fillTables } from '../tools/tables/rows';
import { bench, benchHeap } from './bench';

const STEP_MS = 40;
const CUSTOMERS = 100;
fillTables(sample);
CEExcel.init();
GuideMain.GUIDE_ENABLE = false;
MyServer.sdPlayer = samplePlayer(platform.now());
for (const venue of CDVenue.dataMap.getKeys())
  BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
const world = BIZWorld.create();
const halls = world.getVenueValues().filter(({ venue }) => venue.venueType > 0 && venue.venueType < E_BIZVenueType.AutoInc);
const step = (): void => BIZWorld.update(world, STEP_MS);
bench('step of an empty world', step, { limitMs: 0.05 });

/** Those who are done make room for others. */
const crowded = (): void => {
  for (const actor of world.getVenue(E_BIZVenueType.Mansion)?.venue.getCustomerValues().slice() ?? []) BIZActor.destroy(actor);
  if (BIZCustomer.customerIdMap.size() < CUSTOMERS)
    BIZCustomer.generate(halls[world.frameIndex % 2], 1, null, E_BIZCustomerCreateFrom.GameLoginGive);
  step();
};
for (let i = 0; i < 10_000; i++) crowded();
bench(`step with ${CUSTOMERS} customers`, crowded, { limitMs: 1 });
benchHeap('the same', crowded, 1000);
const places = halls.map(({ aAName, venue }) => `${aAName} ${venue.customer.size()}`);
console.log(`  ${places.join(', ')}`);
