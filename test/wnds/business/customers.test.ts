/*
 * Follows customers through a visit: how they are drawn and spaced, what their skills add, how
 * they change devices, wait in line and pay at the exit. Most tests open a fresh business and let
 * time pass with run, while some set a customer's state by hand to reach a rare moment directly.
 * The excel rows and local storage outlast a world, so changed weights are put back, and the tests
 * on returning players and on gifts rebuild the world on purpose.
 */
import { expect, test } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { assign } from '../../../src/api/utils/assign';
import { CDCustomer } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { GameReward } from '../../../src/data/struct';
import type { CustomerActor, DeviceActor, VenueActor } from '../../../src/data/struct_business';
import {
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSkillType,
  E_BIZCustomerSubState,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ResId,
} from '../../../src/shared/enums';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZCustomerSkill } from '../../../src/wnds/business/data/customer/BIZCustomerSkill';
import { BIZCustomer_Venue } from '../../../src/wnds/business/data/customer/venue/BIZCustomer_Venue';
import { BIZDevicePlan } from '../../../src/wnds/business/data/customer/venue/BIZDevicePlan';
import { splitByChance } from '../../../src/wnds/business/data/draws';
import { deviceId, openBusiness, run } from '../../support/business';

const { Click, DeviceTraining, GameLoginGive } = E_BIZCustomerCreateFrom;
const { Sandbag, Sofa } = E_BIZDeviceType;
const { Coin } = E_ResId;
/**
 * The cast holds because these tests expect a customer; create can also return nothing, which the
 * test on gifts allows for.
 */
const come = (venue: VenueActor, type = 1011): CustomerActor => BIZCustomer.create(venue, type, DeviceTraining) as CustomerActor;

test('customers come by their weight, one after the other', () => {
  const { hall, world } = openBusiness();
  const rows = [1011, 1012].map((id) => CDCustomer.getData(id));
  const kept = rows.map((row) => row?.weight ?? 0);
  for (const [i, weight] of [0, 30].entries()) assign(rows[i], { weight });
  // With a weight of 0 a type is never drawn, so fifty draws give 1012 and nothing else.
  expect(new Set(Array.from({ length: 50 }, () => BIZCustomer.getTypeByRate(hall)))).toEqual(new Set([1012]));
  for (const [i, weight] of kept.entries()) assign(rows[i], { weight });
  // The weights are back in the table first, and then the types are forgotten, so later draws
  // start from the real numbers.
  BIZCustomer.forgetTypes();

  const counts: number[] = [];
  BIZCustomer.generate(hall, 3, null, GameLoginGive);
  // The first customer is there after 1600 ms, the second comes by 1640, and the third between
  // 3240 and 3280. The last 5000 ms show that nobody follows.
  for (const ms of [1600, 40, 1600, 40, 5000]) {
    run(ms);
    counts.push(BIZCustomer.customerIdMap.size());
  }
  expect([counts, world.customerMgr.specialRewardIndex]).toEqual([[1, 2, 2, 3, 3], 3]);
});

test('whoever comes back after half an hour finds two customers in each hall and three in the street', () => {
  openBusiness();
  for (const [minutes, expected] of [
    [29, [0, 0]],
    [30, [2, 3]],
  ] as const) {
    // The old world has to go before the stored time is set back, as the new one decides by that
    // time whom to send. The clock itself stays as it is.
    BIZWorld.destroy();
    const key = 'LastGenLoginCustomerTime_owner';
    const now = Number(Loader.getLocalStorage(key));
    Loader.setLocalStorage(key, `${now - minutes * 60_000}`);
    const world = BIZWorld.create();
    run(3300);
    const sizes = [E_BIZVenueType.FightHall, E_BIZVenueType.Street].map((type) => world.getVenue(type)?.venue.customer.size());
    expect(sizes, `${minutes} minutes`).toEqual(expected);
  }
});

test('every so many customers one has coins to give, however short the visits are, in portions that add up', () => {
  let { hall } = openBusiness();
  const gifts: number[] = [];
  for (let i = 1; i < 150; i++) {
    // A new world every twenty customers is shorter than the gap of 30 to 35 between two gifts, so
    // gifts appear only if the count survives the world.
    if (i % 20 === 0) {
      BIZWorld.destroy();
      hall = BIZWorld.create().getVenue(E_BIZVenueType.FightHall) as VenueActor;
    }
    if (BIZCustomer.create(hall, 1011, Click)?.specialReward) gifts.push(i);
  }
  // With fewer than three gifts the difference is NaN and both comparisons are false, so the test
  // fails then too.
  for (const gap of [gifts[1] - gifts[0], gifts[2] - gifts[1]]) expect([gap >= 30, gap <= 35]).toEqual([true, true]);
  const portions = splitByChance(200, 5, 2);
  expect([portions.reduce((sum, one) => sum + one), Math.min(...portions) >= 32]).toEqual([200, true]);
  // Five portions of at least 2 make 10, more than the 4 to be split: the lower bound goes before
  // the sum.
  expect(splitByChance(4, 5, 2)).toEqual([2, 2, 2, 2, 2]);
});

// The customer is sent to the Sandbag, so the row that lists only the Sofa adds nothing. In the
// VenueUseDeviceDrop rows a 3 turns 100 coins into 300, which is 200 extra, and a 1 leaves them at
// 100.
test.each([
  { skill: E_BIZCustomerSkillType.VenueUseDeviceDropNumRes, p: [Sofa, Sandbag, 0, 10000, 4, Coin, 300], extra: 4 },
  { skill: E_BIZCustomerSkillType.VenueUseDeviceDropNumRes, p: [Sofa, 0, 10000, 4, Coin, 300], extra: 0 },
  { skill: E_BIZCustomerSkillType.VenueUseDeviceDrop, p: [Sandbag, 0, 10000, 3, Coin, 0], extra: 200 },
  { skill: E_BIZCustomerSkillType.VenueUseDeviceDrop, p: [Sandbag, 0, 10000, 1, Coin, 0], extra: 0 },
  { skill: E_BIZCustomerSkillType.VenueConsumeGiveRes, p: [2, 0, 10000, 3, Coin, 0], extra: 0 },
  { skill: E_BIZCustomerSkillType.DayNightWeatherMoodGiveRes, p: [0, 0, 1, 1, 0, 2, Coin, 10000], extra: 100 },
])('skill $skill with $p adds $extra to 100 coins', ({ skill, p, extra }) => {
  const { hall } = openBusiness();
  const actor = come(hall);
  BIZCustomer_Venue.createVisitVenue(actor);
  BIZDevicePlan.checkAndGotoDevice(actor, [Sandbag], false, E_BIZCustomerMainState.UseNormalDevice);
  // The config is copied before it is changed, so the table row shared by customers of this type
  // stays as it was. Zeros for s2 and s3 leave a single skill.
  actor.customer.config = { ...actor.customer.config, s1: skill, p1: p, s2: 0, s3: 0 } as CDCustomer;
  const bags = { base: GameReward.create({ res: { [Coin]: 100 } }), extra: GameReward.create() };
  expect(BIZCustomerSkill.process(actor, skill, bags)).toBe(extra > 0);
  expect(bags.extra.getRes(Coin)).toBe(extra);
  // An angry customer gets nothing from a skill, not even where the same call has just added
  // something.
  actor.customer.angry = true;
  expect(BIZCustomerSkill.process(actor, skill, bags)).toBe(false);
});

test('two customers who wait for each other both go on in the same step', () => {
  const { hall, world } = openBusiness();
  const { CheckNext, Goto } = E_BIZCustomerSubState;
  const [a, b] = [Sandbag, Sofa].map((type) => {
    const actor = come(hall);
    const visit = BIZCustomer_Venue.createVisitVenue(actor);
    visit.expectedDeviceCount = 9;
    const device = hall.venue.getDevice(deviceId(type)) as DeviceActor;
    // Fills the device up to one free place, which the customer then takes himself. Each of the
    // two so sits at a full device.
    while (device.device.user.size() < device.device.typeConfig.maxUseNum - 1) device.device.user.put(1, actor);
    BIZDevicePlan.checkAndGotoDevice(actor, [type], false, E_BIZCustomerMainState.UseNormalDevice);
    // His own type counts as visited, so only the other's device is left to him, and that one is
    // full until the other leaves. Unless both move in the same step, neither can.
    visit.putVisitDeviceType(type, 1);
    BIZCustomer.setSubState(actor, CheckNext);
    return actor;
  });
  const complaints: unknown[] = [];
  world.on(E_BIZWorldEvent.Customer_TimeoutAngry, complaints, () => complaints.push(1));
  run(80);
  expect([a, b].map(({ customer }) => customer.subState)).toEqual([Goto, Goto]);
  expect([a, b].map((one) => BIZCustomer_Venue.getUseDevice(one)?.usingDevice.device.config.deviceType)).toEqual([Sofa, Sandbag]);
  expect(complaints).toEqual([]);
});

test('patience in a line ends, and moving up gives some of it back', () => {
  const { hall } = openBusiness();
  const actor = come(hall);
  actor.customer.waitInQueenPos = 3;
  actor.customer.waitInQueenTime = 5000;
  // The first call moves him from place 3 to 2, the second finds him there already. Together they
  // bring 5000 ms of waiting down to 1080.
  BIZCustomer.waitInQueue(actor, 2);
  BIZCustomer.waitInQueue(actor, 2);
  expect(actor.customer.waitInQueenTime).toBe(1080);

  const [, second] = [BIZCustomer.create(hall, 1011, GameLoginGive), BIZCustomer.create(hall, 1012, GameLoginGive) as CustomerActor];
  // One actor holds each place at each device, so neither newcomer can begin and both stay in
  // line.
  for (const device of hall.venue.getDeviceValues())
    for (let place = 0; place < device.device.typeConfig.maxUseNum; place++) device.device.user.put(place, actor);
  actor.customer.mainState = E_BIZCustomerMainState.Leave;
  // Patience lasts beyond 14 seconds and is used up by 24.
  run(14_000);
  expect(second.customer.angry).toBe(false);
  run(10_000);
  expect([second.customer.angry, second.customer.angryTip]).toEqual([true, '在格斗馆排队太久了']);
});

test('what he pays at the exit comes in portions while he stands there', () => {
  const { hall, mansion } = openBusiness();
  const actor = come(hall);
  const parts: number[] = [];
  const reward = GameReward.create({ res: { [Coin]: 600 } });
  // A counter and not a flag, so that a second call at the end would be noticed.
  let isDone = 0;
  BIZCustomer.loopAddRes(
    actor,
    reward,
    (part) => parts.push(part.getRes(Coin)),
    0,
    () => isDone++,
  );
  run(1760);
  // 600 coins come as six portions of 100. With five paid he is still held by one stop; the sixth
  // releases him and reports the end once.
  expect([parts, actor.moveInfo.stop.size(), isDone]).toEqual([[100, 100, 100, 100, 100], 1, 0]);
  run(800);
  expect([parts.length, actor.moveInfo.stop.size(), isDone]).toEqual([6, 0, 1]);
  expect([mansion.venue.customer.size(), MyServer.sdPlayer.playerId]).toEqual([0, 'owner']);
});
