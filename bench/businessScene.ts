// A frame of the mansion with its controls, of the street, and of a hall with a hundred customers in sight.

import { readFileSync } from 'node:fs';
import sample from '../assets/tables';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { assign } from '../src/api/utils/assign';
import { CDUnlockFeature, CDVenue } from '../src/data/excel';
import { MyServer } from '../src/data/MyServer';
import type { VenueActor } from '../src/data/struct_business';
import { platform } from '../src/engine';
import { drawnCounts } from '../src/engine/render/screen';
import { startHeadless } from '../src/engine/testing';
import { BIZRenderSort } from '../src/wnds/business/sort/BIZRenderSort';
import { cellTargets, createTarget, depthOrder } from '../src/wnds/business/sort/depthOrder';
import { deviceData } from '../src/wnds/business/venueFiles';
import '../src/features';
import '../src/game/GameInterface';
import { samplePlayer } from '../src/samples/player';
import { E_BIZCustomerCreateFrom, E_BIZCustomerType, E_BIZVenueType } from '../src/shared/enums';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { BIZWorld } from '../src/wnds/business/data/BIZWorld';
import { MapWalkPrefix } from '../src/wnds/business/data/constants';
import { BIZCustomer } from '../src/wnds/business/data/customer/BIZCustomer';
import { BIZVenue } from '../src/wnds/business/data/venue/BIZVenue';
import { BIZLayer } from '../src/wnds/business/layers/BIZLayer';
import { WndMansion } from '../src/wnds/business/mansion/WndMansion';
import { WndStreet } from '../src/wnds/business/street/WndStreet';
import { fillTables } from '../tools/tables/rows';
import { bench, benchHeap } from './bench';

const { FightHall } = E_BIZVenueType;
/**
 * They stand in ten rows of ten.
 */
const CUSTOMERS = 100;

// The tables come first, because the features and venues below are looped over by their keys.
fillTables(sample);
CEExcel.init();
const t = await startHeadless({ scene: 'game', design: { width: 750, height: 1334 } });
const player = samplePlayer(platform.now());
for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, 1);
// Player, path grids and device data are all in place before the world is created further down.
MyServer.sdPlayer = player;
// Each venue in the table needs its own file of walkable cells. If one is missing, the read throws
// and nothing is measured.
for (const venue of CDVenue.dataMap.getKeys())
  BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
deviceData.load();
// Loading goes on in the background, so wait for its end before the world is built.
await t.until(() => deviceData.isComplete);
const world = BIZWorld.create();
const hall = world.getVenue(FightHall) as VenueActor;

// Garbage first, so that it is always of the same minute: the third one here, when even code that runs once a frame is fast.
const mansion = WndMansion.open();
// Two minutes of game time. benchHeap then runs another 3600 frames before it measures.
await t.run(120_000);
const frame = (): void => t.step();
/**
 * A function, since the count belongs to the frame drawn last and differs from screen to screen.
 * It is read when a label is put together, before the measurement starts.
 */
const calls = (): string => `${drawnCounts().calls} draw calls`;
benchHeap(`mansion, ${mansion.depthChildrenCount} nodes, ${calls()}`, frame);
bench('the same', frame, { limitMs: 4 });

// Closed before the next one opens, so that the figures of the street do not include the mansion.
mansion.close();
const street = WndStreet.open();
await t.run(5000);
benchHeap(`street, ${street.depthChildrenCount} nodes, ${calls()}`, frame);
bench('the same', frame, { limitMs: 4 });

street.close();
/**
 * The hall is measured without a window: its layer goes straight onto the base layer.
 */
const scene = new BIZLayer(hall);
WndMgr.baseLayer.addChild(scene);
scene.init();
for (let i = 0; i < CUSTOMERS; i++) {
  const customer = BIZCustomer.create(hall, E_BIZCustomerType.XiaoHongMao, E_BIZCustomerCreateFrom.GameLoginGive);
  // Columns are 75 apart and rows 120. Customer 37 stands in column 7 of row 3, at x = -340 + 525
  // = 185 and y = -560 + 360 = -200. Where create gives none, the place stays empty.
  if (customer) assign(customer, { x: -340 + 75 * (i % 10), y: -560 + 120 * Math.floor(i / 10) });
}
await t.run(100);
/**
 * The label tells how many are really shown, which need not be all that were created.
 */
const seen = scene.actorShows.getValues().filter(({ showNode }) => showNode.active).length;
benchHeap(`hall with ${seen} people in sight, ${calls()}`, frame);
bench('the same', frame, { limitMs: 8 });

/**
 * Without zones for this hall the list is empty, and only the cells are sorted.
 */
const zones = BIZRenderSort.getZoneMap(FightHall)?.get(1)?.values() ?? [];
/**
 * Cells without a target come as null and are dropped. The list is made once, outside the measured
 * function, so that only the sorting is timed.
 */
const targets = [...[...zones].map((zone) => createTarget(zone, 0)), ...cellTargets(hall.venue.pfInstance).filter((cell) => cell !== null)];
bench(`static pass of a full hall, ${targets.length} targets`, () => void depthOrder(targets), { limitMs: 8 });
