/*
 * Plays the whole business for half an hour of game time and then takes stock of the people and
 * the coins in it. Each round moves the world on by one second, looks for customers who walk
 * without getting anywhere, lets the server's answers come in and then acts as a player would.
 * Listeners add up what is paid and collected and note which events have occurred. At the end the
 * venues, the lines, the shops and the global map of customers have to agree with each other.
 */
import { expect, test } from 'vitest';
import type { Skeleton } from '../../../src/api/nodes/ani/Skeleton';
import { MyServer } from '../../../src/data/MyServer';
import {
  type CustomerActor,
  type SBIZActor,
  SBIZCustomer,
  type SBIZRewardArea,
  type SBIZRewardFly,
  type VenueActor,
} from '../../../src/data/struct_business';
import { platform } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZActorEvent, E_BIZNpcType, E_BIZVenueType, E_BIZWorldEvent, E_GameFeature, E_ResId } from '../../../src/shared/enums';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZDeviceProject } from '../../../src/wnds/business/data/customer/venue/BIZDeviceProject';
import { BIZNpc } from '../../../src/wnds/business/data/npc/BIZNpc';
import { tapActor } from '../../../src/wnds/business/data/tapActor';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { chooseAction } from '../../../src/wnds/business/layers/actorActions';
import { calls, openSampleBusiness, run } from '../../support/business';

const { DiPiXiaoHei } = E_BIZNpcType;
const MINUTES = 30;
const coinsIn = ({ reward }: SBIZRewardArea | SBIZRewardFly): number => reward.getRes(E_ResId.Coin);

/** Taps a visitor now and then, whoever has something to give or to say, and the guests; collects the piles. */
function play(second: number, venues: readonly VenueActor[]): void {
  // Devices can be tapped as well, but here only people count.
  const people = venues.flatMap(({ venue }) => venue.getActorValues().filter(({ canClick, device }) => !device && canClick.size() > 0));
  const visitors = people.filter(({ visitor }) => visitor);
  // Winning a visitor brings more customers, so none is tapped while the house is full.
  const hasRoom = BIZCustomer.customerIdMap.size() < BIZCustomer.venueCustomerMaxCount;
  if (second % 3 === 0 && hasRoom && visitors.length) tapActor(visitors[second % visitors.length]);
  // An npc is tapped every tenth second. A customer with an order is tapped only when all of it is
  // done, and his other wishes don't count until then; without an order, a wish is enough. Angry
  // ones are left alone.
  const isCalling = ({ customer, npc }: SBIZActor): boolean =>
    second % 10 === 0 && npc ? true : !!customer && !customer.angry && (customer.deviceProject?.allUseComplete ?? !!customer.interactEvent);
  for (const actor of people.filter(isCalling)) tapActor(actor);
  // Piles grow for twenty seconds before they are collected, so coins lie about most of the time
  // and the final sum has something to find.
  if (second % 20) return;
  for (const venue of venues) for (const area of venue.venue.getRewardKeys()) BIZReward.pickUpReward(venue, area);
}

/**
 * Just enough of a skeleton for chooseAction, which is asked for a name here and draws nothing.
 */
const figure = { getPlayDuration: () => 500, children: [null] } as unknown as Skeleton;
/** Where customers tread on the spot while no hero leads them by fits and starts and no door swallows them. */
function findTreading(venues: readonly VenueActor[]): string[] {
  const isWalking = (actor: CustomerActor): boolean =>
    !!actor.customer &&
    !actor.customer.enterVenueTime &&
    !BIZDeviceProject.isLed(actor) &&
    ['01_Zoulu', '17_Jiannanzoulu'].includes(chooseAction(actor, figure).name);
  const walking = (venues.flatMap(({ venue }) => venue.getCustomerValues()) as CustomerActor[]).filter(isWalking);
  // The coordinates are copied, since the actors themselves move on during the steps below.
  const places = walking.map(({ x, y }) => ({ x, y }));
  const hasStayed = walking.map(() => true);
  // Who turns about is in the same place after two steps, but not after the first.
  for (let step = 0; step < 2; step++) {
    run(40);
    for (const [i, { x, y }] of walking.entries()) hasStayed[i] &&= x === places[i].x && y === places[i].y;
  }
  // Whoever has stopped, gone through a door or found a hero to lead him during the two steps is
  // no longer walking, so he is asked again.
  return walking.flatMap((actor, i) => (hasStayed[i] && isWalking(actor) ? actor.currVenue.aAName : []));
}

test('half an hour of the whole business loses nobody and no coin', { timeout: 60_000 }, async () => {
  const player = samplePlayer(platform.now());
  // A numeric enum also lists its names among its values; only the numbers are features.
  for (const feature of Object.values(E_GameFeature)) if (typeof feature === 'number') player.guideMgr.putFeatureUnlockLog(feature, 1);
  const { world, mansion } = openSampleBusiness(player);
  const venues = world.getVenueValues();
  let [paid, collected] = [0, 0];
  const seen = new Set<number>();
  for (const venue of venues) {
    // A payment counts as soon as it starts to fly, before it has reached a pile. That is why the
    // coins still in the air are added at the end.
    venue.on(E_BIZActorEvent.FlyPay_Create, seen, (fly: SBIZRewardFly) => {
      paid += coinsIn(fly);
    });
    venue.on(E_BIZActorEvent.RewardZone_PickUp, seen, (area: SBIZRewardArea) => {
      collected += coinsIn(area);
    });
  }
  const { HeroProcessDeviceProject, CustomerGiveTips, VisitorBanish, UpdateOrientedEvent, ReqInteractEvent } = E_BIZWorldEvent;
  const { Customer_TimeoutAngry, ShowActorSpecialReward, MansionFlyTo, StreetBuildingResSpeedUpdate } = E_BIZWorldEvent;
  const expected = [CustomerGiveTips, VisitorBanish, UpdateOrientedEvent, ReqInteractEvent, Customer_TimeoutAngry, ShowActorSpecialReward];
  for (const event of [...expected, MansionFlyTo, StreetBuildingResSpeedUpdate]) world.on(event, seen, () => seen.add(event));
  for (const venue of venues) venue.on(HeroProcessDeviceProject, seen, () => seen.add(HeroProcessDeviceProject));

  // Customers are reused through the pool, so this number stops growing once the fullest moment
  // has passed. If some stayed on for good, new ones would have to be made in their place.
  const countMade = (): number => SBIZCustomer.POOL.length + BIZCustomer.customerIdMap.size();
  const treading = new Set<string>();
  let madeAtHalf = 0;
  for (let second = 1; second <= MINUTES * 60; second++) {
    // Together with the two steps of 40 in findTreading this makes 1000, so a round is one second.
    run(920);
    for (const hall of findTreading(venues)) treading.add(hall);
    // Requests are answered outside game time; without this the answers would pile up while the
    // world runs on.
    await settle();
    play(second, venues);
    // By himself the thug comes too seldom to be sure of him.
    if (second % 300 === 1 && !world.npcMgr.getNpcActor(DiPiXiaoHei)) BIZNpc.create(mansion, DiPiXiaoHei);
    // The first quarter of an hour serves to fill the pool. The second may add less than a fifth
    // to it.
    if (second === MINUTES * 30) madeAtHalf = countMade();
  }

  expect([...treading]).toEqual([]);
  // Everything that can happen has happened.
  expect([...expected, MansionFlyTo, StreetBuildingResSpeedUpdate, HeroProcessDeviceProject].filter((event) => !seen.has(event))).toEqual(
    [],
  );
  expect(new Set(calls.map(([path]) => path))).toContain('business/device_project/RecvProjectFee');
  expect(countMade()).toBeLessThan(madeAtHalf * 1.2);

  const here = venues.flatMap(({ venue }) => venue.getCustomerValues());
  // Sorted as numbers to match the keys of the map. Equal lists mean that nobody is in two venues,
  // none is in a venue without being in the map, and none is left in the map alone.
  const ids = here.map(({ uniqId }) => uniqId).sort((a, b) => a - b);
  expect(ids).toEqual(BIZCustomer.customerIdMap.getKeys());
  // An actor without a venue is caught here too, since undefined differs from his id.
  expect(world.getActorValues().filter(({ currVenue, uniqId }) => currVenue?.venue.getActor(uniqId)?.uniqId !== uniqId)).toHaveLength(0);
  // Nobody may stay longer than 15 minutes, half of the time played; whoever does is stuck
  // somewhere.
  for (const actor of here) expect(world.gameTime - actor.createTime, `${actor.aAName} in ${actor.currVenue.aAName}`).toBeLessThan(900_000);
  for (const venue of venues) {
    const { queue, mansion, street } = venue.venue;
    const lines = [queue, mansion?.fightingHallQueue, ...(mansion?.getNpcQueueValues() ?? [])];
    const shops = street?.getBuildingValues().map(({ building }) => building) ?? [];
    // Sites in a line can be empty, which gives null here and is skipped below.
    const holders = [...lines, ...shops.map((shop) => shop.queue)].flatMap((line) => line?.siteList.map(({ actor }) => actor) ?? []);
    const users = [
      ...venue.venue.getDeviceValues().flatMap(({ device }) => device.getUserValues()),
      ...shops.flatMap((shop) => shop.getVisitValues()),
      ...(mansion?.getWalkCustomerValues() ?? []),
    ];
    // A place still held by somebody who is in another venue would stay blocked for all who come
    // after him.
    for (const actor of [...holders, ...users]) if (actor) expect(actor.currVenue?.aAName, actor.aAName).toBe(venue.aAName);
  }
  const piles = venues.flatMap(({ venue }) => venue.getRewardValues());
  // Coins in a pile and coins flying towards it are kept apart, so both are counted: all that was
  // paid is either collected, lying there or in the air.
  const left = piles.reduce((sum, pile) => sum + coinsIn(pile) + pile.getFlyValues().reduce((flying, fly) => flying + coinsIn(fly), 0), 0);
  expect([paid > 0, collected + left]).toEqual([true, paid]);
  expect(MyServer.sdPlayer.business.getVenue(E_BIZVenueType.Street)).not.toBeNull();
});
