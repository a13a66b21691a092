/*
 * Checks what customers do besides training: bubbles that wait for a tap, wishes for a hall or
 * device, and people of the story. The tests listen for events of the world or of ISync and
 * collect them in arrays, so that order and number can be compared as well as content. Time passes
 * through run(), and setRandomSource fixes the draws where chance would matter.
 */
import { expect, test } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { assign } from '../../../src/api/utils/assign';
import { CDMainPlot, CDNeedEvent } from '../../../src/data/excel';
import { type CustomerActor, type PlotCustomerActor, SBIZCusOrientedEvent } from '../../../src/data/struct_business';
import { setRandomSource } from '../../../src/engine';
import {
  E_BIZCustomerCreateFrom,
  E_BIZDeviceType,
  E_BIZInteractEvent,
  E_BIZNeedEventType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_SyncEvent,
} from '../../../src/shared/enums';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZMove } from '../../../src/wnds/business/data/BIZMove';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZInteractEvent } from '../../../src/wnds/business/data/customer/BIZInteractEvent';
import { storyPeople } from '../../../src/wnds/business/data/customer/storyPeople';
import { wishTarget } from '../../../src/wnds/business/layers/BIZLayerCustomer';
import { deviceId, openBusiness, run } from '../../support/business';

const { DeviceTraining } = E_BIZCustomerCreateFrom;
const { AddInteractEvent, DelInteractEvent, ReqInteractEvent, UpdateOrientedEvent } = E_BIZWorldEvent;

test('under a bubble a customer stands still until he is tapped or has waited long enough, and then walks on', () => {
  const { hall, world } = openBusiness();
  setRandomSource(() => 0);
  const seen: string[] = [];
  for (const event of [AddInteractEvent, DelInteractEvent, ReqInteractEvent])
    world.on(event, seen, () => seen.push(E_BIZWorldEvent[event]));
  const people = Array.from({ length: 4 }, () => BIZCustomer.create(hall, 1011, DeviceTraining) as CustomerActor);
  const then = (): unknown => seen.push('then');
  // Three at once are enough.
  expect(people.map((actor) => BIZInteractEvent.trigger(actor, E_BIZInteractEvent.AfterRecruit, then))).toEqual([true, true, true, false]);
  setRandomSource(() => 0.99);
  const [tapped, patient, gone] = people;
  // The order to walk is given while the bubble is up. His place is read right after it, to show
  // later that he has not moved.
  BIZMove.walkTo(patient, { x: 100, y: 0 });
  const { x } = patient;
  BIZCustomer.click(tapped);
  BIZActor.destroy(gone);
  // A tap sends the request, removes the bubble and then calls back. Destroying a customer removes
  // his bubble without the callback, so the list ends with a lone DelInteractEvent.
  expect(seen).toEqual([
    'AddInteractEvent',
    'AddInteractEvent',
    'AddInteractEvent',
    'ReqInteractEvent',
    'DelInteractEvent',
    'then',
    'DelInteractEvent',
  ]);
  const { maxTime = 0 } = patient.customer.interactEvent?.config ?? {};
  // Stops 40 ms before the limit, with nothing added to the seven entries. The next 80 ms cross
  // it: the bubble goes, the callback runs, and the stop that held him is lifted.
  run(maxTime * 1000 - 40);
  expect([patient.x, seen.length]).toEqual([x, 7]);
  run(80);
  expect([patient.customer.interactEvent, seen.slice(7), patient.moveInfo.stop.size()]).toEqual([null, ['DelInteractEvent', 'then'], 0]);
});

// What is already there fulfils the wish with 1. The television and hall 5 are not, and give -1.
test.each([
  { eventType: E_BIZNeedEventType.Venue, hallId: 1, deviceType: 0, success: 1 },
  { eventType: E_BIZNeedEventType.Device, hallId: 1, deviceType: E_BIZDeviceType.Sandbag, success: 1 },
  { eventType: E_BIZNeedEventType.Device, hallId: 1, deviceType: E_BIZDeviceType.TV, success: -1 },
  { eventType: E_BIZNeedEventType.Venue, hallId: 5, deviceType: 0, success: -1 },
])('a wish of kind $eventType for hall $hallId and device $deviceType ends with $success', ({ eventType, hallId, deviceType, success }) => {
  const { hall, world } = openBusiness();
  setRandomSource(() => 0.99);
  const actor = BIZCustomer.create(hall, 1011, DeviceTraining) as CustomerActor;
  // A copy of a real row supplies the other columns and leaves the shared table alone.
  const config = { ...CDNeedEvent.getData(1), eventType, needVenueId: hallId, needDeviceId: deviceType } as CDNeedEvent;
  const wish = assign(SBIZCusOrientedEvent.create(), { config });
  actor.customer.orientedEvent = wish;
  const results: number[] = [];
  // The result is read when the event arrives. Comparing the whole array afterwards also proves
  // that the event came exactly once in two minutes.
  world.on(UpdateOrientedEvent, results, () => results.push(wish.success));
  run(120_000);
  expect(results).toEqual([success]);
});

test('a wish for a device whose levels have no names tells kind and level', () => {
  openBusiness();
  // needDeviceId holds a device type here, while the deviceId of the wish is the id made from that
  // type.
  const config = { ...CDNeedEvent.getData(1), eventType: E_BIZNeedEventType.Device, needDeviceId: E_BIZDeviceType.Sandbag } as CDNeedEvent;
  const wish = assign(SBIZCusOrientedEvent.create(), { config, deviceId: deviceId(E_BIZDeviceType.Sandbag), deviceLevel: 2 });
  expect(wishTarget(wish)).toBe('2级沙袋');
});

test('somebody of the story waits for a tap, and comes once more to be served', () => {
  const { hall } = openBusiness();
  const plot = CDMainPlot.dataMap.getValues().find(({ produceRewardItem, customer }) => produceRewardItem > 0 && customer > 0);
  // Fails with a clear message if the table has no fitting row, and lets the compiler rule out
  // undefined below.
  if (!plot) throw new Error('no plot');
  const { startPlotId, customer } = plot;
  const tapped: unknown[] = [];
  ISync.on(E_SyncEvent.ClickPlotCustomer, tapped, (actor) => tapped.push((actor as PlotCustomerActor).plotCustomer.startPlotId));
  // Placing the same plot twice must give one figure, not two.
  for (let i = 0; i < 2; i++) storyPeople.stand(customer, E_BIZVenueType.FightHall, startPlotId);
  // This array is the live one of the hall: its length is read again below, after the figure has
  // left.
  const figures = hall.venue.getPlotCustomerValues();
  expect([figures.length, figures[0].plotCustomer.showPop]).toEqual([1, false]);
  // He shows his bubble and can be clicked only after a moment, not at once.
  run(80);
  const [figure] = figures;
  expect([figure.plotCustomer.showPop, figure.canClick.size()]).toEqual([true, 1]);
  ISync.dispatch(E_SyncEvent.ClickPlotCustomer, figure);
  expect(tapped).toEqual([startPlotId]);
  // Leaving takes time, so the figure is looked for again after 20 s.
  storyPeople.leave(startPlotId, false);
  run(20_000);
  expect(figures.length).toBe(0);
  // With true at the end he comes as an ordinary customer and not as a figure of the story. His
  // project is marked so that he never gets angry, and a minute later he is still in the hall.
  storyPeople.stand(customer, E_BIZVenueType.FightHall, startPlotId, true);
  run(400);
  const [served] = hall.venue.getCustomerValues();
  expect([figures.length, served.customer.config.id, served.customer.deviceProject?.notAngryForever]).toEqual([0, customer, true]);
  run(60_000);
  expect([served.customer.angry, served.currVenue.aAName]).toEqual([false, hall.aAName]);
});
