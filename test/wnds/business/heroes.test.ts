/*
 * Runs the fight hall and the mansion with heroes of chosen skills and checks what they change and
 * which jobs they take up. openWithHeroes opens the world, swaps the heroes' skills for rows it
 * puts into the table and has the rates computed again; the tests then wear a device, leave a pile
 * or place an order and let time pass with run. Jobs are shared out through the locks in
 * heroSkillInfo, so the sizes of these maps tell what is being worked on. Chance is pinned by
 * setRandomSource, which makes the expected sums and times exact.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDDeviceProject, CDHeroBase, CDJobSkill } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { GameReward } from '../../../src/data/struct';
import {
  type CustomerActor,
  type DeviceActor,
  type HeroActor,
  SBIZCusGiveTips,
  SBIZHeroJobSkill,
  type VenueActor,
} from '../../../src/data/struct_business';
import { setRandomSource } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import {
  E_BIZCustomerCreateFrom,
  E_BIZDeviceType,
  E_BIZJobSkillType,
  E_BIZNpcType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_DeviceProjectRewardStatus,
  E_HeroConfigId,
  E_ResId,
} from '../../../src/shared/enums';
import { BIZDevice } from '../../../src/wnds/business/data/BIZDevice';
import { BIZMove } from '../../../src/wnds/business/data/BIZMove';
import { businessHooks } from '../../../src/wnds/business/data/businessHooks';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZDeviceProject } from '../../../src/wnds/business/data/customer/venue/BIZDeviceProject';
import { BIZHero } from '../../../src/wnds/business/data/hero/BIZHero';
import { BIZHeroSkill } from '../../../src/wnds/business/data/hero/BIZHeroSkill';
import { BIZNpc } from '../../../src/wnds/business/data/npc/BIZNpc';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { calls, deviceId, openBusiness, run } from '../../support/business';

const { FightHall, Mansion } = E_BIZVenueType;
const { PickupRes, RepairOrReplenish, Solicit, DriveNpc } = E_BIZJobSkillType;
const { CustomerAddTip, StarCustomerRate, CustomerGotoStreetRate, DelUseDeviceTime, UseDevicePay } = E_BIZJobSkillType;
const { Sandbag } = E_BIZDeviceType;
const STAR = 10;

/** Heroes of ten stars at work in a venue, each with a skill of his own kind, which has these parameters. */
function openWithHeroes(venueType: E_BIZVenueType, skills: readonly (readonly [kind: E_BIZJobSkillType, param?: number[]])[]) {
  // Filled inside the callback of openBusiness, which sets up the player, and read again below to
  // find the same heroes in the venue.
  const ids: number[] = [];
  const business = openBusiness((player) => {
    ids.push(...CDHeroBase.dataMap.getKeys().slice(0, skills.length));
    player.heroMgr.parse({ hero: Object.fromEntries(ids.map((configId) => [configId, { configId, starLevel: STAR, level: 1 }])) }, false);
    player.business.getVenue(venueType)?.accreditMgr.parse({ accreditHero: Object.fromEntries(ids.entries()) }, false);
  });
  setRandomSource(() => 0.99);
  // The heroes need this time to turn up; before that getConfigHero could not find them all in the
  // venue.
  run(400);
  const venue = business.world.getVenue(venueType) as VenueActor;
  const heroes = ids.map((id) => venue.venue.getConfigHero(id) as HeroActor);
  // The skills they bring along would mix with the chosen ones and spoil the sums.
  for (const { hero } of heroes) hero.clearJobSkillMap(true);
  for (const [i, [kind, param = []]] of skills.entries()) {
    // Each skill gets a row of its own from 9000 on, so two skills of one kind can carry different
    // parameters.
    const id = 9000 + i;
    CDJobSkill.dataMap.put(id, { id, effectType: kind, param } as unknown as CDJobSkill);
    const { hero } = heroes[i % heroes.length];
    hero.putJobSkill(kind, SBIZHeroJobSkill.create());
    hero.getJobSkill(kind)?.putLevel(id, STAR);
  }
  // The rates are kept in heroSkillInfo, so they have to be computed anew after the skills were
  // changed by hand.
  BIZHeroSkill.updateRates(venue);
  return { ...business, venue, heroes };
}

const come = (venue: VenueActor): CustomerActor => BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.DeviceTraining) as CustomerActor;

test('what heroes change for the customers of their hall adds up, and ends when they leave', () => {
  const { venue, heroes } = openWithHeroes(FightHall, [
    [DelUseDeviceTime, [2000, 1000]],
    [DelUseDeviceTime, [1000, 0]],
    [CustomerGotoStreetRate, [500, 100]],
    [StarCustomerRate, [1, 1000, 500]],
    [UseDevicePay, [FightHall, 10000, 10, E_ResId.Coin, 0, 5]],
    [UseDevicePay, [Mansion, 10000, 10, E_ResId.Coin, 0, 5]],
    [CustomerAddTip, [0, 2, 1]],
  ]);
  const { heroSkillInfo: info } = venue.venue;
  // Parameters are parts of 10,000. With ten stars the first hero has nine steps beyond his base:
  // 2000 leaves 0.8, and each step of 1000 leaves 0.9 of the rest, so he saves 1 - 0.8 * 0.9^9,
  // about 0.69. The second adds a flat 0.1, which makes about 0.79.
  expect(info.useDeviceRate).toBeCloseTo(1 - 0.8 * 0.9 ** 9 + 0.1);
  // These two grow in a straight line with the stars: 500 + 9 * 100 = 1400 parts are 0.14, and
  // 1000 + 9 * 500 = 5500 parts are 0.55.
  expect([info.gotoStreetRate, info.getVisitorRate(1011)]).toEqual([0.14, 0.55]);
  const customer = come(venue);
  const bag = GameReward.create();
  BIZHeroSkill.addUseDevicePay(customer, bag);
  customer.customer.giveTips = assign(SBIZCusGiveTips.create(), { resNum: 1 });
  BIZHeroSkill.addCustomerTipRes(customer);
  // The pay is 10 + 9 * 5 = 55 coins; the hero whose skill names the mansion adds nothing here, or
  // it would be 110. The tip grows from 1 by 2 + 9 * 1 to 12.
  expect([bag.getRes(E_ResId.Coin), customer.customer.giveTips.resNum]).toEqual([55, 12]);
  // Taking the heroes off the list is enough: within the next 400 ms they leave the venue and the
  // rates drop back to zero, without a call to updateRates from here.
  MyServer.sdPlayer.business.getVenue(FightHall)?.accreditMgr.clearAccreditHeroMap();
  run(400);
  expect([heroes[0].currVenue, info.useDeviceRate, info.gotoStreetRate, info.visitorRate.size()]).toEqual([null, 0, 0, 0]);
});

test('one of two heroes mends the worn device, and another collects the pile', () => {
  const { hall, venue, heroes } = openWithHeroes(FightHall, [[RepairOrReplenish], [RepairOrReplenish], [PickupRes]]);
  const sandbag = hall.venue.getDevice(deviceId(Sandbag)) as DeviceActor;
  for (let i = 0; i < 20; i++) BIZDevice.wear(sandbag, 0);
  BIZReward.addActorPay(hall, heroes[0], GameReward.create({ res: { [E_ResId.Book]: 7 } }));
  run(1000);
  // Two heroes can repair, but the lock on the sandbag keeps the second one from going to the same
  // device. The pile has a lock of its own.
  expect([venue.venue.heroSkillInfo.lockRepair.size(), venue.venue.heroSkillInfo.lockPickRes.size()]).toEqual([1, 1]);
  run(20_000);
  // What was collected moves from one part of the income to the other on its way to the server, so
  // only the sum of both is certain.
  const { unConfirm, inConfirm } = MyServer.sdPlayer.business.income;
  expect([sandbag.device.useDu, unConfirm.getRes(E_ResId.Book) + inConfirm.getRes(E_ResId.Book)]).toEqual([0, 7]);
  // A lock that outlived its job would keep the device or the pile from being served again.
  expect([venue.venue.heroSkillInfo.lockRepair.size(), venue.venue.heroSkillInfo.lockPickRes.size()]).toEqual([0, 0]);
});

/** A customer who wants to be served at the sandbag. */
function order(hall: VenueActor) {
  const [service] = CDDeviceProject.dataMap.getValues();
  // Whatever device the first row of the table names, it is made to need the sandbag, so that the
  // tests know where an order leads.
  service.deviceType = Sandbag;
  const actor = come(hall);
  const project = BIZDeviceProject.create(actor, service.projectId);
  BIZDeviceProject.gotoStroll(actor);
  return { actor, project };
}
const { RewardDoing, RewardDone } = E_DeviceProjectRewardStatus;

test('a hero serves whoever has ordered something, leads him to the device, and the player takes the fee', async () => {
  const { hall, world, heroes } = openWithHeroes(FightHall, [[RepairOrReplenish]]);
  const { actor, project } = order(hall);
  const seen: unknown[] = [];
  const { AddDeviceProject, DelDeviceProject, HeroGuideCustomer, UseDevice_Start } = E_BIZWorldEvent;
  for (const event of [AddDeviceProject, DelDeviceProject, UseDevice_Start]) world.on(event, seen, () => seen.push(E_BIZWorldEvent[event]));
  hall.on(HeroGuideCustomer, seen, () => seen.push('HeroGuideCustomer'));
  // Advances step by step and stops as soon as the fee can be taken, so that nothing later gets
  // into the list of events. The bound of 1000 steps ends the loop if it never comes to that.
  for (let i = 0; i < 1000 && project.rewardStatus !== RewardDoing; i++) run(40);
  const led = ['AddDeviceProject', 'DelDeviceProject', 'HeroGuideCustomer', 'HeroGuideCustomer'];
  // The hero has let go of the order by the time the fee is due, and is free for the next one.
  expect([seen, heroes[0].hero.deviceProject]).toEqual([[...led, 'UseDevice_Start', 'AddDeviceProject'], null]);
  // The second tap comes before the server has answered. It is accepted as well, yet the list
  // below may hold only one request.
  expect([BIZCustomer.click(actor), BIZCustomer.click(actor)]).toEqual([true, true]);
  // Lets the answer to the request come in, which turns the status to RewardDone.
  await settle();
  const fees = calls.filter(([path]) => path === 'business/device_project/RecvProjectFee');
  expect([fees, project.rewardStatus]).toEqual([[[fees[0][0], { customerId: 1011, projectIdArr: project.getInfoKeys() }]], RewardDone]);
  run(60_000);
  expect([hall.venue.customer.size(), hall.venue.deviceProject.size()]).toEqual([0, 0]);
});

test('an order that the player arranges leads to its device; one that nobody takes ends in anger', () => {
  const { hall } = openBusiness();
  setRandomSource(() => 0.99);
  const [served, forgotten] = [order(hall), order(hall)];
  // Both have to be waiting before the times below mean anything, since the clock of an order
  // starts with startWait.
  for (let i = 0; i < 200 && !(served.project.startWait && forgotten.project.startWait); i++) run(40);
  // Marks the order as one the player is dealing with. From then on its waiting time stands still,
  // while that of the other runs on.
  served.project.playerProcessCount = 1;
  run(14_000);
  // Of the 14 seconds that have passed, less than 6 count for the order the player took. The other
  // customer is still patient.
  expect([served.project.waitTime < 6000, forgotten.actor.customer.angry]).toEqual([true, false]);
  const sandbag = hall.venue.getDevice(deviceId(Sandbag)) as DeviceActor;
  // Ends the use of the device directly, for the first and only service of this order.
  BIZDeviceProject.processProjectDone(served.actor, served.project.getInfoValues()[0], sandbag);
  run(6000);
  // Twenty seconds after the waiting began the patience of the forgotten one is over, so it ends
  // somewhere between 14 and 20.
  expect([served.project.allUseComplete, served.actor.customer.angry, forgotten.actor.customer.angry]).toEqual([true, false, true]);
  expect(hall.venue.deviceProject.size()).toBe(0);
});

test('in the mansion heroes bring customers, and chase the street thug until he leaves', () => {
  const { mansion, world, heroes } = openWithHeroes(Mansion, [
    [Solicit, [30_000, 2, 1000]],
    [DriveNpc, [2000, 1000]],
  ]);
  const came: number[] = [];
  mansion.on(
    E_BIZWorldEvent.VenueAddActor,
    came,
    ({ customer }: CustomerActor) => customer && !customer.visitVenue.size() && came.push(world.gameTime),
  );
  run(50_000);
  // Ten stars shorten the interval of 30,000 by 9 * 1000 to 21,000, and each round brings two
  // customers at the same moment.
  expect(came.map((time) => time - came[0])).toEqual([0, 0, 21_000, 21_000]);
  const [, chaser] = heroes;
  const thug = BIZNpc.create(mansion, E_BIZNpcType.DiPiXiaoHei);
  if (!thug) throw new Error('no thug');
  assign(thug, { x: 150, y: -150 });
  // Without this he would walk on from the spot he was just put on.
  BIZMove.stop(thug);
  run(2000);
  // A normal step is 0.05 * 40 = 2 units. The skill adds 2000 + 9 * 1000 = 11,000 parts, or 1.1,
  // so the chaser runs 2.1 times as fast: 4.2 units a step.
  expect([chaser.hero.driveNpc?.busy, BIZMove.getStepLength(chaser)]).toEqual([true, 0.05 * 40 * 2.1]);
  const { uniqId } = thug;
  run(120_000);
  // With the thug gone the chaser is idle again and has walked back to the middle.
  expect([world.getActor(uniqId), chaser.hero.driveNpc?.busy, Math.round(chaser.x), Math.round(chaser.y)]).toEqual([null, false, 0, 0]);
});

test('a hero on his way to a pile turns to a worn device, and collects the pile after that', () => {
  const { hall, heroes } = openWithHeroes(FightHall, [[PickupRes]]);
  const [actor] = heroes;
  actor.hero.putJobSkill(RepairOrReplenish, SBIZHeroJobSkill.create());
  const sandbag = hall.venue.getDevice(deviceId(Sandbag)) as DeviceActor;
  // Makes sure that the sandbag is whole at first, so that the pile is the only work there is.
  BIZDevice.repair(sandbag, 0);
  // Far from the pile, so that he is still on his way when the device wears out.
  assign(actor, { x: -180, y: -180 });
  BIZReward.addActorPay(hall, actor, GameReward.create({ res: { [E_ResId.Book]: 7 } }));
  run(1000);
  const { lockRepair, lockPickRes } = hall.venue.heroSkillInfo;
  expect([lockPickRes.size(), lockRepair.size()]).toEqual([1, 0]);
  for (let i = 0; i < 20; i++) BIZDevice.wear(sandbag, 0);
  // A single step is enough for the change, and the lock on the pile has to be given up in it, or
  // nobody could collect it later.
  run(40);
  expect([lockPickRes.size(), lockRepair.size()]).toEqual([0, 1]);
  run(30_000);
  expect([sandbag.device.useDu, hall.venue.getReward(1)?.reward.getRes(E_ResId.Book)]).toEqual([0, 0]);
});

test('LiBai takes no order while the tutorial keeps him', () => {
  const { hall } = openBusiness();
  const liBai = BIZHero.create(hall, E_HeroConfigId.LiBai, false) as HeroActor;
  // He is put into the hall directly and not through the list of accredited heroes, so the regular
  // check of the heroes is put off beyond the end of the test.
  hall.venue.heroSkillInfo.nextCheckHeroTime = Number.MAX_SAFE_INTEGER;
  const mayServe = vi.spyOn(businessHooks, 'mayLiBaiServe').mockReturnValue(false);
  const { project } = order(hall);
  run(6000);
  // Nobody has even prepared to take the order, though the customer is waiting and LiBai stands
  // idle.
  expect([project.startWait, project.heroPrepareId]).toEqual([true, 0]);
  mayServe.mockRestore();
  // The hook is asked again on the next step, so he takes the waiting order at once.
  run(40);
  expect(liBai.hero.deviceProject).toBe(project);
});
