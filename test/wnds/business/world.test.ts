/*
 * Drives the business world through whole frames and checks what its clock, its actors and its
 * venues do. Each test opens a world with openBusiness, moves time on with frame or run, and reads
 * the effect from frameIndex, a log array or the venue's counts. Some tests put a handler into the
 * shared actorKinds table or set a flag on MyServer; these outlive the world, so they are taken
 * back within the same test.
 */
import { expect, test } from 'vitest';
import { ITimer } from '../../../src/api/timer/ITimer';
import { CDHeroQuest, CDVenue } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type SBIZActor, SBIZCustomer, type VenueActor } from '../../../src/data/struct_business';
import { E_BIZActorEvent, E_BIZActorMainType, E_BIZCustomerCreateFrom, E_BIZVenueType, E_BIZWorldEvent } from '../../../src/shared/enums';
import { actorKinds } from '../../../src/wnds/business/data/actorKinds';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZQueue } from '../../../src/wnds/business/data/BIZQueue';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZVenue } from '../../../src/wnds/business/data/venue/BIZVenue';
import { frame, openBusiness, run } from '../../support/business';

const { Independent } = E_BIZActorMainType;

/**
 * BIZActor.create makes the actor with its current venue set, but addActor is what enters it in
 * the venue, so both calls are needed.
 */
function add(venue: VenueActor, name = ''): SBIZActor {
  const actor = BIZActor.create({ mainType: Independent, name, currVenue: venue }, {});
  BIZVenue.addActor(venue, actor);
  return actor;
}

test('time passes in steps of 40 ms, never too many at once, and not at all while the world is held', () => {
  const { world } = openBusiness();
  const fired: number[] = [];
  // Time moves in whole steps, so a delay of 1618 ms runs out at the first multiple of 40 that
  // reaches it: step 41, at 1640.
  ITimer.once(1618, world, () => fired.push(world.gameTime), null, BIZWorld.timer ?? undefined);
  // 100 ms give two steps and leave 20 ms over; the next 20 ms complete a third step. An hour is
  // cut to 250 steps.
  const steps = [100, 20, 3_600_000].map((ms) => {
    const before = world.frameIndex;
    frame(ms);
    return world.frameIndex - before;
  });
  expect(steps).toEqual([2, 1, 250]);
  expect(fired).toEqual([1640]);
  world.putPause('lesson', 1);
  frame(400);
  world.removePause('lesson');
  // One step and no more: what was cut from the hour is not caught up here, nor are the 400 ms of
  // the pause. That makes 253 + 1 = 254, and the frame under the flag adds nothing.
  frame(40);
  // The server counts what is earned by somebody who is away.
  MyServer.bOfflineTipWndExist = true;
  frame(400);
  MyServer.bOfflineTipWndExist = false;
  expect(world.frameIndex).toBe(254);
});

test('actors are stepped newest first, each once, while steps remove some and bring others', () => {
  const { hall, world } = openBusiness();
  const seen: string[] = [];
  const [a, , c] = ['a', 'b', 'c'].map((name) => add(hall, name));
  let isFirst = true;
  // The handler acts on its first call for c, the newest actor, so the removal of a and the
  // arrival of d both fall in the middle of a step.
  actorKinds[Independent] = () => ({
    update(actor) {
      seen.push(actor.aAName);
      if (actor !== c || !isFirst) return;
      isFirst = false;
      BIZActor.destroy(a);
      add(hall, 'd');
    },
  });
  run(80);
  // The table is shared by the tests, so the entry goes before the expectations, where a failing
  // one would end the test early.
  delete actorKinds[Independent];
  // The first step sees c and b: a is gone before its turn, and d has to wait. The second step
  // begins with d, now the newest, and gives d, c, b.
  expect(seen.join('')).toBe('cbdcb');
  expect([a.destroyed, world.getActor(a.uniqId)]).toEqual([true, null]);
});

test('an actor whose step fails is taken out, and the others go on', () => {
  const { hall } = openBusiness();
  const [good, bad] = [add(hall), add(hall)];
  const seen: SBIZActor[] = [];
  actorKinds[Independent] = () => ({
    update(actor) {
      seen.push(actor);
      if (actor === bad) throw new Error('no way');
    },
  });
  // The bad actor is the newer one and is stepped first. The error does reach the caller, but only
  // after the good one has had its turn in the same step; the second run finds the good one alone.
  expect(() => run(40)).toThrow('no way');
  run(40);
  delete actorKinds[Independent];
  expect(seen).toEqual([bad, good, good]);
});

test('a newcomer stands at the entrance before anybody hears of him, and is heard of while he still is there', () => {
  const { hall, mansion, world } = openBusiness();
  const heard: unknown[] = [];
  const customer = SBIZCustomer.create();
  const actor = BIZActor.create({ mainType: E_BIZActorMainType.Customer, name: '', currVenue: hall }, { customer });
  customer.config = { id: 1011, starLevel: 1 } as typeof customer.config;
  // The actor's own event comes before the venue lists him, hence the null; the venue's event
  // comes when he has his position and is counted in the queue.
  actor.on(E_BIZActorEvent.EnterVenue, heard, () => heard.push('enter', hall.venue.getActor(actor.uniqId)));
  hall.on(E_BIZWorldEvent.VenueAddActor, heard, () => heard.push(actor.x, actor.y, hall.venue.queue?.actorCount));
  actor.on(E_BIZActorEvent.LeaveVenue, heard, () => heard.push('leave', actor.currVenue === hall));
  hall.on(E_BIZWorldEvent.VenueRemoveActor, heard, () => heard.push(actor.currVenue === hall));
  BIZVenue.addActor(hall, actor);
  BIZVenue.changeVenue(mansion, actor);
  // On the way out both events still find the hall as his current venue. The last null comes from
  // entering the mansion, when the hall no longer lists him.
  expect(heard).toEqual(['enter', null, -180, -140, 1, 'leave', true, true, 'enter', null]);
  expect([actor.currVenue === mansion, world.getActor(actor.uniqId) === actor]).toEqual([true, true]);

  // A customer who comes from device training does not join the queue when he enters the hall, so
  // its count stays at 0.
  customer.fromType = E_BIZCustomerCreateFrom.DeviceTraining;
  BIZVenue.changeVenue(hall, actor);
  expect(hall.venue.queue?.actorCount).toBe(0);
});

test('a hall is full with the customers inside and those for whom a place is kept', () => {
  const { hall } = openBusiness();
  // Only the number of entries matters here, so the hall itself is put in under five keys. Five
  // leave room for one more, and the wanted place for 100 is the sixth.
  const inside = [1, 2, 3, 4, 5].map((key) => hall.venue.putCustomer(key, hall as never));
  expect([inside.length, BIZVenue.isFull(hall)]).toEqual([5, false]);
  if (hall.venue.queue) BIZQueue.pushWant(hall.venue.queue, hall, 100);
  expect(BIZVenue.isFull(hall)).toBe(true);
  hall.venue.clearCustomerMap();
});

test('a hall with something to take a photo of draws as much as all venues together', () => {
  const { world } = openBusiness();
  const { FightHall, Street } = E_BIZVenueType;
  // The total comes first, then the two venues, so that a change in one can be compared with the
  // sum.
  const weights = () => [world.customerEnterWeightAll, ...[FightHall, Street].map((venue) => world.getCustomerEnterVenueWeight(venue))];
  run(40);
  expect(weights()).toEqual([20, 10, 10]);

  // The quest's second parameter is the device type key that the world is expected to report for
  // photos.
  const [{ questId, param }] = CDHeroQuest.dataMap.getValues().filter(({ questType }) => questType === 311);
  expect(CDVenue.getData(FightHall)?.enterWeight).toBe(10);
  MyServer.sdPlayer.business.parse(
    {
      streetMgr: {
        building: { 1: { id: 1, unlockTime: 1, heroTask: { taskGroupId: 4, acceptTime: 1, taskInfo: { 0: { taskId: questId } } } } },
      },
    },
    true,
  );
  run(80);
  // The hall's own 10 grows by the 20 that the venues had together, which gives 30; with the
  // street's 10 the total is 40. Clearing the buildings takes the task away and the old weights
  // return.
  expect([weights(), world.getPhotoUseDeviceTypeKeys()]).toEqual([[40, 30, 10], [param[1]]]);
  MyServer.sdPlayer.business.streetMgr.clearBuildingMap();
  run(40);
  expect(weights()).toEqual([20, 10, 10]);
});
