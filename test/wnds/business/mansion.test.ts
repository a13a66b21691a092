/*
 * Follows customers and visitors through the mansion: over the stairs, in the line before a hall,
 * to the tip jar and out again, and checks who calls new customers in and how many. The tests open
 * a fresh business, place an actor by hand, start one action and let the world run for an exact
 * time. Random numbers are pinned where a customer is made by come, so that positions and times
 * can be computed. What the server is told is read from the recorded calls.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDVenue } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type CustomerActor, SBIZCusGiveTips, SBIZCusInvite, SBIZVisitVenue, type VisitorActor } from '../../../src/data/struct_business';
import { setRandomSource } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import {
  E_BIZCustomerCreateFrom,
  E_BIZMoveStatus,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_GameFeature,
  E_PrivilegeType,
  E_ResId,
  E_VisitorClick,
} from '../../../src/shared/enums';
import type { GameRequest } from '../../../src/shared/protocols/serviceProto_gameServer';
import { BIZQueue } from '../../../src/wnds/business/data/BIZQueue';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZCustomer_Mansion } from '../../../src/wnds/business/data/customer/BIZCustomer_Mansion';
import { BIZMansion } from '../../../src/wnds/business/data/mansion/BIZMansion';
import { BIZVisitor } from '../../../src/wnds/business/data/mansion/BIZVisitor';
import { BIZVenue } from '../../../src/wnds/business/data/venue/BIZVenue';
import { calls, openBusiness, run } from '../../support/business';

const { PlayerGuide, CustomerInvite, HeroSkill } = E_BIZCustomerCreateFrom;
const { FightHall, Mansion, Street } = E_BIZVenueType;

/** Somebody without skills and wishes, whom nothing happens to by chance. */
const come = ({ mansion }: ReturnType<typeof openBusiness>, x = 0, y = -100): CustomerActor => {
  // Has to come before the customer is made, since his skills and wishes are drawn at that moment.
  setRandomSource(() => 0.99);
  const actor = BIZCustomer.create(mansion, 1011, PlayerGuide) as CustomerActor;
  return assign(actor, { x, y });
};

test('whoever goes from the third floor to the street takes the stairs once', () => {
  const business = openBusiness();
  const { world, street } = business;
  const jumps: unknown[] = [];
  // Both jumps go into one list, so the expected value checks their order and number along with
  // their times.
  world.on(E_BIZWorldEvent.MansionFlyFrom, jumps, (floor: number, stairs: number) => jumps.push([world.gameTime, floor, stairs]));
  world.on(E_BIZWorldEvent.MansionFlyTo, jumps, (floor: number, stairs: number) => jumps.push([world.gameTime, floor, stairs]));
  const actor = come(business, 100, 384);
  actor.customer.mansionWalk.floor = 3;
  BIZCustomer_Mansion.gotoVenue(actor, Street, false, false);
  // Ends exactly with the landing: 200 for the walk to the stairs, one step to take off and 600 in
  // the air make 840.
  run(840);
  // Sixteen units in steps of 3.2.
  const reached = 5 * 40;
  expect(jumps).toEqual([
    [reached + 40, 3, 0],
    [reached + 640, 1, 0],
  ]);
  // He lands below the place he left, with x unchanged.
  expect([actor.x, actor.y]).toEqual([100, -60]);
  street.on(E_BIZWorldEvent.VenueAddActor, jumps, () => jumps.push('there'));
  run(10_000);
  expect(jumps.at(-1)).toBe('there');
});

test('in the line before a full hall patience ends, but not at its head, and moving up gives some of it back', () => {
  const business = openBusiness();
  const rows = [FightHall, Mansion].map((id) => CDVenue.getData(id));
  const kept = rows.map((row) => ({ ...row }));
  // With room for nobody the hall is full from the start, so all three have to line up in the
  // mansion.
  assign(rows[0], { capacity: 0 });
  const line = Array.from({ length: 3 }, () => come(business));
  for (const actor of line) BIZCustomer_Mansion.gotoVenue(actor, FightHall, false, false);
  run(10_000);
  const queue = BIZMansion.getVenueInMansionQueen(business.world, FightHall);
  // Who arrives first is not settled by the order in which they were made, so they are sorted by
  // their place in the line.
  line.sort((a, b) => (queue ? BIZQueue.getPosIndex(queue, a) - BIZQueue.getPosIndex(queue, b) : 0));
  expect(line.map(({ customer }) => customer.waitInQueenTime > 0)).toEqual([false, true, true]);
  const [head, , last] = line;
  const waited = last.customer.waitInQueenTime;
  // The head leaves the line, so the second becomes the head and the last moves up by one.
  BIZCustomer_Mansion.leaveHere(head);
  run(400);
  // 400 have passed and 4000 are given back for moving up, so the waiting time changes by -3600 at
  // most; the 1 only turns the comparison into "at most".
  expect(last.customer.waitInQueenTime - waited).toBeLessThan(400 - 4000 + 1);
  const complaints: unknown[] = [];
  business.world.on(E_BIZWorldEvent.Customer_TimeoutAngry, complaints, ({ uniqId, customer }: CustomerActor) =>
    complaints.push(uniqId, customer.angryTip),
  );
  // Kept beforehand, as the customer may be gone when the complaint is compared.
  const { uniqId } = last;
  run(14_000);
  // Only the last one complains. The second has stood at the head since the first one left, and
  // there patience doesn't run.
  expect(complaints).toEqual([uniqId, '在大厅等待进入格斗馆排队等太久了']);
  // The rows belong to the shared table, so the old capacity is put back. This also opens the
  // hall, and the one at the head walks in.
  for (const [i, row] of rows.entries()) Object.assign(row ?? {}, kept[i]);
  run(1400);
  expect(line[1].currVenue.aAName).toBe(business.hall.aAName);
});

test('a tip reaches the jar once, and whoever is angry gives none', () => {
  const business = openBusiness();
  const { income } = MyServer.sdPlayer.business;
  const [kind, angry] = [come(business), come(business)];
  angry.customer.angry = true;
  for (const actor of [kind, angry]) {
    actor.customer.giveTips = assign(SBIZCusGiveTips.create(), { resNum: 7 });
    // Both count as having been in the hall already, so their next action is about leaving and not
    // about a first visit.
    actor.customer.putVisitVenue(FightHall, SBIZVisitVenue.create());
    BIZCustomer_Mansion.checkNextActionForCustomer(actor);
  }
  run(20_000);
  // Of two tips of 7 only one arrives, and both customers have left. The tip may be in either part
  // of the income, so the parts are added.
  expect([income.unConfirmTips + income.inConfirmTips, business.mansion.venue.customer.size()]).toEqual([7, 0]);
});

test('guests call others one by one, as many as they have promised', () => {
  const business = openBusiness();
  const { world, mansion } = business;
  const times: number[] = [];
  const actor = come(business);
  mansion.on(
    E_BIZWorldEvent.VenueAddActor,
    times,
    ({ customer }: CustomerActor) => customer.fromType === CustomerInvite && times.push(world.gameTime),
  );
  actor.customer.invite = assign(SBIZCusInvite.create(), { unRecruit: 3, starLevel: 3 });
  // The first guest comes after 2240 and the others 1240 apart: 2240, 3480 and 4720, the very
  // moment this run ends.
  run(2240 + 2 * 1240);
  // The invitation is still there in the step that brings the last guest, and is dropped a little
  // later.
  expect([times, !!actor.customer.invite]).toEqual([[2240, 3480, 4720], true]);
  run(1400);
  expect(actor.customer.invite).toBeNull();
});

test('the manager brings customers until the server has counted enough of his for the day', async () => {
  const { mansion, world } = openBusiness();
  const { sdPlayer } = MyServer;
  const times: number[] = [];
  mansion.on(
    E_BIZWorldEvent.VenueAddActor,
    times,
    ({ customer }: CustomerActor) => customer.visitVenue.size() || times.push(world.gameTime),
  );
  sdPlayer.overviewMgr.putManagerPrivilege(E_PrivilegeType.Promotion, 1);
  run(200_000);
  // The manager doesn't wait for a first interval; his first customer is there after one step.
  expect([times[0], times.length > 2]).toEqual([40, true]);
  // Taken before the hero's customer joins, who goes into times as well; hence the came + 1
  // further down.
  const came = times.length;
  // Those whom a hero calls in are told with all others, and leave the manager's alone.
  BIZMansion.autoRecruitCustomer(mansion, HeroSkill);
  await settle();
  run(40);
  const told = calls.flatMap(([path, request]) =>
    path === 'business/customer/RecruitCustomer' ? (request as GameRequest<'business/customer/RecruitCustomer'>) : [],
  );
  const all = told.flatMap(({ customerDataArr }) => customerDataArr.flatMap(({ numArr }) => numArr));
  // promoted may be absent from a request, and the default counts it as 0.
  const sum = (counts: readonly (number | undefined)[]): number => counts.reduce<number>((total, count = 0) => total + count, 0);
  // The manager's customers are told in a number of their own, while the list by kind holds
  // everybody, including the one the hero called.
  expect([sum(told.map(({ promoted }) => promoted)), sum(all)]).toEqual([came, came + 1]);
  // Far above what a day allows, so the manager brings nobody more in another 200 seconds.
  sdPlayer.business.customerMgr.todayAutoRecruitCount = 1000;
  run(200_000);
  expect(times.length).toBe(came + 1);
});

test('without its map the mansion takes nobody in, and lets go whoever comes back', () => {
  const { hall, mansion } = openBusiness();
  BIZVenue.venuePathGridData.remove(Mansion);
  expect(BIZMansion.autoRecruitCustomer(mansion, CustomerInvite)).toBeNull();
  // Made in the hall, which still has its map; leaving it leads him into the mansion, where he
  // can't walk.
  const actor = BIZCustomer.create(hall, 1011, PlayerGuide) as CustomerActor;
  BIZCustomer.leaveVenue(actor);
  run(20_000);
  expect([mansion.venue.customer.size(), BIZCustomer.customerIdMap.size()]).toEqual([0, 0]);
});

const visitor = (kind: number): VisitorActor => {
  const { mansion } = openBusiness();
  const { sdPlayer } = MyServer;
  // One unit is all a visitor may cost, however many taps he takes.
  sdPlayer.putRes(E_ResId.Vitality, 1);
  return BIZVisitor.create(mansion, kind) as VisitorActor;
};

test.each([
  { kind: 1001, taps: 1, customers: [[640, 1]], stays: false },
  { kind: 1003, taps: 3, customers: [[640, 2]], stays: false },
  { kind: 1004, taps: 3, customers: [640, 1280, 1920, 2560, 3200].map((time) => [time, 1]), stays: true },
])('visitor $kind is won with $taps taps', ({ kind, taps, customers, stays }) => {
  const actor = visitor(kind);
  const { currVenue: mansion, world } = actor;
  const came: number[][] = [];
  mansion.on(E_BIZWorldEvent.VenueAddActor, came, () => {
    // Customers who arrive in the same step are counted in one entry, so two at once give [640, 2]
    // and five in a row give five entries.
    if (came.at(-1)?.[0] === world.gameTime) came[came.length - 1][1]++;
    else came.push([world.gameTime, 1]);
  });
  for (let tap = 1; tap < taps; tap++) expect([BIZVisitor.click(actor), actor.visitor.clickDone]).toEqual([true, false]);
  // The last tap wins him, and any further one is refused.
  expect([BIZVisitor.click(actor), actor.visitor.clickDone, BIZVisitor.click(actor)]).toEqual([true, true, false]);
  // Vitality is paid once for each visitor and not for each tap.
  expect(calls.filter(([path]) => path === 'business/customer/UseVitality')).toHaveLength(1);
  run(4000);
  expect([came, mansion.venue.visitor.size() > 0]).toEqual([customers, stays]);
  // Who has called a group goes on soon after it.
  const status = (): E_BIZMoveStatus => actor.moveInfo.moveStatus;
  // The others have left by now and have no movement to look at.
  if (!stays) return;
  expect(status()).toBe(E_BIZMoveStatus.Stop);
  run(1000);
  expect(status()).toBe(E_BIZMoveStatus.Move);
});

test('a visitor who is left alone walks on and keeps his taps; one who is driven away flies out of the mansion', () => {
  const actor = visitor(1003);
  const { world, currVenue: mansion, uniqId } = actor;
  BIZVisitor.click(actor);
  run(2000);
  expect([actor.moveInfo.moveStatus, actor.visitor.clickCount]).toEqual([2, 1]);
  // The one who drives him away stands 10 units to his right, so he has to fly to the left.
  BIZVisitor.banish(actor, { x: actor.x + 10, y: 0 });
  // This ends the visit in the same way as winning him does, but with another reason.
  BIZVisitor.clickComplete(actor, E_VisitorClick.NpcHcz);
  run(760);
  const { x } = actor;
  run(400);
  expect(actor.x).toBeLessThan(x);
  run(100_000);
  expect([world.getActor(uniqId), mansion.venue.visitor.size()]).toEqual([null, 0]);
});

test('six passers-by are there when the world begins; the first one of a run is of the usual kind', () => {
  const { mansion } = openBusiness();
  // Time alone brings no visitors as long as the feature is locked.
  run(1000);
  expect(mansion.venue.visitor.size()).toBe(0);
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.Visitor, 1);
  run(120);
  const [first] = mansion.venue.getVisitorValues();
  // All six are there within 120 of the unlocking, so they are not awaited one by one.
  expect([mansion.venue.visitor.size(), first.visitor.config.id]).toEqual([6, 1001]);
  run(200_000);
  // Others follow in the course of time, but no more than nine are there at once.
  expect(mansion.venue.visitor.size()).toBeLessThanOrEqual(9);
});
