/*
 * Plays out a street with a single shop on the game clock and compares what customers and earnings
 * do with what the server is told. openStreet puts the shop's record into the player, fixes the
 * random source and hands back the venue, the shop and the world. The tests then step time with
 * run, listen to actor events and read the requests collected in calls. An entry put into answers
 * decides how a request is answered until it is deleted.
 */
import { expect, test } from 'vitest';
import { GameReward } from '../../../src/data/struct';
import type { CustomerActor, SBIZRewardFly } from '../../../src/data/struct_business';
import { setRandomSource } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import { E_BIZActorEvent, E_BIZCustomerCreateFrom, E_BIZStreetBuilding, E_BIZWorldEvent, E_ResId } from '../../../src/shared/enums';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { clampRewardRes } from '../../../src/wnds/business/data/street/streetReports';
import { answers, calls, openBusiness, run } from '../../support/business';

const { Bar } = E_BIZStreetBuilding;
const { Coin, Diamond, StarSoul } = E_ResId;
/**
 * Gives the payloads in the order of sending, so a comparison with a full list also fails on a
 * request sent twice.
 */
const requests = (name: string): unknown[] =>
  calls.filter(([path]) => path === `business/street_manager/${name}`).map(([, request]) => request);

/** The street with its one shop open, where one hero could be stationed. */
function openStreet(record: object = {}) {
  // The given record is spread in last, so a test can add fields or replace the defaults.
  const { street } = openBusiness((player) => {
    const { streetMgr } = player.business;
    streetMgr.parse(
      { building: { [Bar]: { id: Bar, level: 1, unlockTime: 1, accreditMgr: { accreditHero: { 0: -1 } }, ...record } } },
      false,
    );
  });
  const shop = street.venue.street?.getBuilding(Bar);
  if (!shop) throw new Error('no shop');
  // With a constant draw of 0.5 the amounts and times below come out the same on each run.
  setRandomSource(() => 0.5);
  return { street, shop, world: street.world };
}

test('a customer stands in line before a shop, is out of sight inside, pays and goes home', () => {
  const { street, shop } = openStreet();
  const paid: number[] = [];
  street.on(E_BIZActorEvent.FlyPay_Create, paid, (fly: SBIZRewardFly) => paid.push(fly.reward.getRes(Coin)));
  const came: unknown[] = [];
  shop.on(E_BIZActorEvent.Street_Building_AddCustomer, came, (actor: CustomerActor) => came.push(actor.uniqId));
  const actor = BIZCustomer.create(street, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  const { uniqId } = actor;
  // Waits at most 250 steps of 40 ms, ten seconds, for him to vanish into the shop. If he never
  // does, the loop just ends and the next check fails.
  for (let i = 0; i < 250 && !actor.customer.showHideCount; i++) run(40);
  expect([came, shop.building.visit.size(), actor.customer.showHideCount]).toEqual([[uniqId], 1, 1]);
  run(13_000);
  expect([paid, shop.building.visit.size()]).toEqual([[60], 0]);
  run(60_000);
  // He is held in three places, the venue, the street and the static id map, and has to be gone
  // from each.
  expect([street.venue.customer.size(), street.venue.street?.customer.size(), BIZCustomer.customerIdMap.size()]).toEqual([0, 0, 0]);
  expect([requests('AsyncStreetIncome'), requests('AsyncStreetVisitorCount')]).toEqual([
    [{ buildingId: Bar, resIdArr: [Coin], resNumArr: [60] }],
    [{ buildingIdArr: [Bar], customerCountArr: [1] }],
  ]);
});

test('whoever is taken away out of a shop leaves his place free', () => {
  const { street, shop } = openStreet();
  const actor = BIZCustomer.create(street, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  for (let i = 0; i < 250 && !actor.customer.showHideCount; i++) run(40);
  // He is destroyed while inside, so he never walks out by himself; one step of 40 ms must be
  // enough to free the place.
  BIZActor.destroy(actor);
  run(40);
  expect([shop.building.visit.size(), street.venue.street?.customer.size()]).toEqual([0, 0]);
});

test('a shop sends its own customers in batches, and each is counted off when he goes', () => {
  // 4 and 2 customers are waiting to be sent, which makes the 6 arrivals and 6 requests at the
  // end.
  const { street, world } = openStreet({ recruitTime: 5, unRecruitCustomer: { 1011: 4, 1012: 2 } });
  const times: number[] = [];
  street.on(E_BIZWorldEvent.VenueAddActor, times, () => times.push(world.gameTime));
  run(16_000);
  // Index i runs over the list without its first entry, so times[i] is the arrival just before.
  const gaps = times.slice(1).map((time, i) => time - times[i]);
  // Arrivals before the first long pause: gaps of 640, 640, 640, 10000 give index 3 and a batch of
  // 4. Without a pause the result is 0, which the range refuses.
  const batch = gaps.findIndex((gap) => gap > 1000) + 1;
  expect([batch >= 3 && batch <= 5, gaps.filter((gap) => gap !== 640)]).toEqual([true, [10_000]]);
  run(120_000);
  expect([times.length, requests('SubUnRecruitCustomer').length, street.venue.customer.size()]).toEqual([6, 6, 0]);
});

// With 4 of 10 given there is room for 6, so 30 becomes 6 and 5 stays 5. With 12 given the room is
// 0 and must not turn negative.
test.each([
  [Diamond, 4, 30, 6],
  [Diamond, 12, 30, 0],
  [StarSoul, 4, 5, 5],
])('of resource %i a shop has given %i of 10 today: %i more become %i', (resId, got, more, left) => {
  const { shop } = openStreet({ dailyResGetted: { [resId]: got } });
  const bag = GameReward.create({ res: { [resId]: more } });
  clampRewardRes(shop.building.config, bag);
  expect(bag.getRes(resId)).toBe(left);
});

test('the server is told that it was taken what a shop has earned meanwhile; then it flies to its pile, once', async () => {
  const path = 'business/street_manager/ConfirmStreetOfflineReward';
  // Refuses the confirmation, so the 500 must stay off the pile however often it is asked for.
  answers[path] = { isSucc: false };
  const { street } = openStreet({ reward: { [Coin]: 500 } });
  const pile = (): number => street.venue.getReward(Bar)?.reward.getRes(Coin) ?? 0;
  // The pile may already hold something on opening, so later amounts are measured against this
  // one.
  const fromLastLogin = pile();
  await settle();
  run(5000);
  await settle();
  expect(pile()).toBe(fromLastLogin);
  // From here the request gets its usual answer again; the failed tries are counted before time
  // goes on.
  delete answers[path];
  const failed = requests('ConfirmStreetOfflineReward').length;
  // Five more rounds leave time for a second confirmation or payout, and exactly one of each is
  // allowed.
  for (let i = 0; i < 5; i++) {
    run(5000);
    await settle();
  }
  expect([failed > 1, requests('ConfirmStreetOfflineReward').length, pile()]).toEqual([true, failed + 1, fromLastLogin + 500]);
});
