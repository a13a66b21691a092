// A step of the business world with a hundred people in the fighting hall.
import { readFileSync } from 'node:fs';
import sample from '../assets/tables';
import { CDVenue } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import { SBIZCustomerRandomWalk, type VenueActor } from '../src/data/struct_business';
import { platform } from '../src/engine';
import { samplePlayer } from '../src/samplePlayer';
import { E_BIZActorMainType, E_BIZVenueType } from '../src/shared/enums';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { MapWalkPrefix } from '../src/wnds/business/common/constants';
import { BIZActor } from '../src/wnds/business/data/BIZActor';
import { BIZMove } from '../src/wnds/business/data/BIZMove';
import { BIZStroll } from '../src/wnds/business/data/BIZStroll';
import { BIZWorld } from '../src/wnds/business/data/BIZWorld';
import { BIZVenue } from '../src/wnds/business/data/venue/BIZVenue';
import { fillTables } from '../tools/tables/rows';
import { bench, benchHeap } from './bench';

const STEP_MS = 40;
fillTables(sample);
CEExcel.init();
MyServer.sdPlayer = samplePlayer(platform.now());
for (const venue of CDVenue.dataMap.getKeys())
  BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
const world = BIZWorld.create();
const hall = world.getVenue(E_BIZVenueType.FightHall) as VenueActor;
const step = (): void => BIZWorld.update(world, STEP_MS);

bench('step of an empty world', step, { limitMs: 0.05 });
const people = Array.from({ length: 100 }, () => {
  const actor = BIZActor.create({ mainType: E_BIZActorMainType.Independent, name: '', currVenue: hall }, {});
  BIZMove.setMoveSpeed(actor, 80);
  BIZVenue.addActor(hall, actor);
  return { actor, walk: SBIZCustomerRandomWalk.create() };
});
const stroll = (): void => {
  for (const { actor, walk } of people) BIZStroll.update(actor, walk);
  step();
};
bench('step with 100 people who stroll', stroll, { limitMs: 1 });
benchHeap('the same', stroll, 1000);
