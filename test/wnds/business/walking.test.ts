/*
 * Checks how actors get about in a hall, from the cells of the grid through single walks and
 * detours to queues and strolls. add puts an actor into the hall with a known speed, and run moves
 * the world on in steps of 40 ms, so places and times can be worked out exactly. Arrival shows
 * itself through an event on the actor, through the callback of walkTo and in moveInfo. The queue
 * test also has to update its queue itself after each step.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { type SBIZActor, SBIZCustomer, SBIZCustomerRandomWalk, SBIZFindPath, type VenueActor } from '../../../src/data/struct_business';
import { E_BIZActorEvent, E_BIZActorMainType, E_BIZMoveDirX, E_BIZMoveStatus } from '../../../src/shared/enums';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZMove } from '../../../src/wnds/business/data/BIZMove';
import { BIZPathFind } from '../../../src/wnds/business/data/BIZPathFind';
import { BIZQueue } from '../../../src/wnds/business/data/BIZQueue';
import { BIZStroll } from '../../../src/wnds/business/data/BIZStroll';
import { BIZVenue } from '../../../src/wnds/business/data/venue/BIZVenue';
import { openBusiness, run } from '../../support/business';

/** Walks 4 units a step. */
function add(venue: VenueActor, x = 0, y = 0): SBIZActor {
  const actor = BIZActor.create(
    { mainType: E_BIZActorMainType.Independent, name: '', currVenue: venue },
    { customer: SBIZCustomer.create() },
  );
  actor.customer.config = { id: 1011, starLevel: 1 } as SBIZCustomer['config'];
  BIZMove.setMoveSpeed(actor, 60);
  // The later speed replaces the earlier one: 100 units a second make 4 in a step of 40 ms.
  BIZMove.setMoveSpeed(actor, 100);
  BIZVenue.addActor(venue, actor);
  // Adding an actor can put him into the venue's own queue, which would then steer him; he is
  // taken out so that a test alone decides where he goes.
  if (venue.venue.queue) BIZQueue.removeActor(venue.venue.queue, actor);
  return assign(actor, { x, y });
}

// For row 1 and column 2 the squares give (200, -20) and the diamonds (80, -90). Diamonds spread
// downwards from the origin, so a point one unit above it is already outside.
test.each([
  { name: 'squares', orientation: 0, middle: [100 + 2.5 * 40, -50 + 1.5 * 20], outside: [99, 0] },
  { name: 'diamonds', orientation: 1, middle: [100 + ((1 - 2) * 40) / 2, -50 - ((1 + 2 + 1) * 20) / 2], outside: [100, -49] },
])('cells that are $name', ({ orientation, middle, outside }) => {
  const pfInstance = SBIZFindPath.create();
  // The functions used here need no more of a venue than its grid.
  const venue = { venue: { pfInstance } } as VenueActor;
  BIZPathFind.init(pfInstance, { orientation, originX: 100, originY: -50, gridWidth: 40, gridHeight: 20, rows: ['111', '110'] });
  const { x, y } = BIZPathFind.getPosByRowCol(venue, 1, 2);
  expect([x, y]).toEqual(middle);
  expect(BIZPathFind.getRowCol(venue, { x, y }, { row: 0, col: 0 })).toEqual({ row: 1, col: 2 });
  // Row 1, column 2 is the single 0 in the rows and therefore blocked; row 0, column 2 is a 1.
  expect([BIZPathFind.isWalkable(venue, { x, y }), BIZPathFind.isWalkable(venue, BIZPathFind.getPosByRowCol(venue, 0, 2))]).toEqual([
    false,
    true,
  ]);
  const inGrid = BIZPathFind.convertPosToPF(venue, { x, y });
  expect(inGrid && BIZPathFind.convertPosToWorld(venue, inGrid)).toMatchObject({ x, y });
  const [ox, oy] = outside;
  // A point off the grid gives -1 for both row and column.
  expect(BIZPathFind.getRowCol(venue, { x: ox, y: oy })).toEqual({ row: -1, col: -1 });
});

test('a walk ends on its target, once, and may lead on from there', () => {
  const { hall, world } = openBusiness();
  const actor = add(hall);
  const arrivals: unknown[] = [];
  actor.on(E_BIZActorEvent.MoveGetToDist, arrivals, () => arrivals.push('heard'));
  // The next call replaces this walk, so its callback must never run.
  BIZMove.walkTo(actor, { x: 50, y: 0 }, () => arrivals.push('never'));
  BIZMove.walkTo(actor, { x: 10, y: 0 }, () => {
    arrivals.push(world.gameTime, actor.x);
    BIZMove.walkTo(actor, { x: 2, y: 0 }, () => arrivals.push(world.gameTime, actor.x));
  });
  run(80);
  // A stop holds him where he is without ending the walk; he stays at 8, still facing right, until
  // it is removed.
  actor.moveInfo.putStop('pays', 1);
  run(80);
  expect([actor.x, actor.moveInfo.currDirX]).toEqual([8, E_BIZMoveDirX.Right]);
  actor.moveInfo.removeStop('pays');
  run(400);
  // He goes 4, 8, then waits 80 ms, and the third step ends at 10 instead of 12, at 200 ms. The 8
  // units back take two steps, to 280. The event is heard before the callback each time.
  expect(arrivals).toEqual(['heard', 200, 10, 'heard', 280, 2]);
  expect([actor.moveInfo.currDirX, actor.moveInfo.moveStatus, actor.moveInfo.arriveTime]).toEqual([
    E_BIZMoveDirX.Left,
    E_BIZMoveStatus.Stop,
    280,
  ]);
});

test('paths lead around what stands there; who finds none hurries straight on', () => {
  const { hall } = openBusiness();
  const { pfInstance } = hall.venue;
  // Keeps the old state of the column, which is put back at the end of the test.
  const wall = pfInstance.walkAble.map((row) => row[5]);
  // Rows 0 to 8 are closed, so the way leads through row 9.
  for (let row = 0; row < 9; row++) pfInstance.walkAble[row][5] = false;
  const actor = add(hall, -20, -20);
  expect(BIZMove.walkTo(actor, { x: 100, y: -20 })).toBe(true);
  let isClear = true;
  for (let i = 0; i < 200 && actor.moveInfo.moveStatus === E_BIZMoveStatus.Move; i++) {
    run(40);
    // Once false it stays false, so a single step on a blocked cell is enough to fail.
    isClear &&= BIZPathFind.isWalkable(hall, actor);
  }
  expect([isClear, actor.x, actor.y]).toEqual([true, 100, -20]);

  // With the last gap closed there is no path. walkTo returns false but still sends him off,
  // straight through the wall.
  pfInstance.walkAble[9][5] = false;
  expect(BIZMove.walkTo(actor, { x: -20, y: -20 }, null, 'through')).toBe(false);
  run(40);
  // From 100 to 92 in one step is 8 units, twice his usual 4.
  expect([actor.x, actor.customer?.inDebugPath, actor.customer?.debugPathTag]).toEqual([92, true, 'through']);
  BIZMove.stop(actor);
  expect(actor.customer?.inDebugPath).toBe(false);
  for (const [row, isOpen] of wall.entries()) pfInstance.walkAble[row][5] = isOpen;
});

test('a queue has its places taken from the head on, keeps some free, and moves up', () => {
  const { hall, world } = openBusiness();
  const queue = BIZQueue.create();
  const heard: unknown[] = [];
  queue.on(E_BIZActorEvent.QueueGetToFirstSite, heard, (actor: SBIZActor) => heard.push(actor));
  queue.on(E_BIZActorEvent.QueueIsAvailable, heard, () => heard.push('room'));
  const [a, b, c] = [add(hall), add(hall), add(hall)];
  // Without sites nobody can be taken in, and a missing queue counts as not arrived.
  expect([BIZQueue.pushActor(queue, a), BIZQueue.popActor(queue), BIZQueue.isArrivePos(null, a)]).toEqual([false, null, false]);
  for (const x of [0, 20]) BIZQueue.addSite(queue, { x, y: 0 });

  const go = (actor: SBIZActor): boolean => {
    const isIn = BIZQueue.pushActor(queue, actor);
    if (isIn) actor.moveInfo.moveStatus = E_BIZMoveStatus.Move;
    return isIn;
  };
  // This queue belongs to no venue, so nothing but the test updates it.
  const wait = (ms: number): void => {
    for (let passed = 0; passed < ms; passed += 40) {
      run(40);
      BIZQueue.update(queue, world.gameTime);
    }
  };
  // Pushing the same actor again succeeds but does not count him twice.
  expect([go(a), go(a), queue.actorCount]).toEqual([true, true, 1]);
  // A wish keeps a place free for 698 ms: it still holds at 680 and is gone at 720.
  BIZQueue.pushWant(queue, b, 698);
  // With the wish counted both sites are taken, so c is refused; without it one is free.
  expect([BIZQueue.isFull(queue), BIZQueue.isFull(queue, false), go(c)]).toEqual([true, false, false]);
  wait(680);
  expect(queue.wantIn.size()).toBe(1);
  wait(40);
  expect([queue.wantIn.size(), heard]).toEqual([0, [a]]);
  BIZQueue.pushWant(queue, b);
  // Getting in uses up b's wish, and his place is the one behind a.
  expect([go(b), queue.wantIn.size(), BIZQueue.getPosIndex(queue, b), go(c)]).toEqual([true, 0, 1, false]);
  wait(400);
  expect(BIZQueue.isArrivePos(queue, b)).toBe(true);

  expect(BIZQueue.popActor(queue)).toBe(a);
  // b is the head as soon as a has left, but he has arrived only after walking from 20 to 0.
  expect([BIZQueue.isInTheTop(queue, b), BIZQueue.isArrivePos(queue, b)]).toEqual([true, false]);
  wait(400);
  expect(heard).toEqual([a, 'room', b]);
  BIZActor.destroy(b);
  wait(40);
  expect([queue.actorCount, heard.at(-1)]).toEqual([0, 'room']);
});

test('a stroll rests when it has led far enough, and begins anew after another walk', () => {
  const { hall, world } = openBusiness();
  const actor = add(hall);
  const walk = SBIZCustomerRandomWalk.create();
  const legs: number[] = [];
  let from = 0;
  actor.on(E_BIZActorEvent.MoveGetToDist, legs, () => legs.push(Math.round(actor.moveInfo.pfDistance?.getTotalDistance() ?? 0)));
  // Goes on until the stroll sets a rest, that is, a next move later than now; the limit of 60
  // seconds keeps a stroll that never rests from looping forever.
  while (walk.nextMoveTime <= world.gameTime) {
    BIZStroll.update(actor, walk);
    run(40);
    if (!from) from = world.gameTime;
    expect(world.gameTime).toBeLessThan(from + 60_000);
  }
  const total = legs.reduce((sum, leg) => sum + leg, 0);
  // The last leg is the one that takes the sum over the limit. Legs are rounded, which is why the
  // bounds leave a little room. A last leg of 0 is accepted too.
  expect(legs.at(-1) === 0 || (total >= 617 && total - (legs.at(-1) ?? 0) < 619)).toBe(true);
  // A step of 40 ms has passed since the update that set the rest, so a rest of 1000 reads as 960.
  const rest = walk.nextMoveTime - world.gameTime;
  expect([rest >= 960 && rest <= 3000, walk.pathId, walk.walkDistance]).toEqual([true, 0, 0]);

  run(rest + 40);
  BIZStroll.update(actor, walk);
  // A walk from elsewhere takes the place of the stroll's own; the next update has to notice it
  // and reset path and distance.
  BIZMove.walkTo(actor, { x: 0, y: 0 });
  BIZStroll.update(actor, walk);
  expect([walk.pathId, walk.walkDistance]).toEqual([0, 0]);
});
