/*
 * Follows customers through a whole visit, first one alone and then a crowd for half an hour. Both
 * tests open a business through world(), which also records who returns to the mansion, and listen
 * to events of the world while run() lets time pass. At the end they compare the books: places are
 * free or held by people still present, and coins paid equal coins lying or flying.
 */
import { expect, test } from 'vitest';
import { MyServer } from '../../../src/data/MyServer';
import type { GameReward } from '../../../src/data/struct';
import type { CustomerActor, DeviceActor, SBIZActor } from '../../../src/data/struct_business';
import { E_BIZCustomerCreateFrom, E_BIZDeviceType, E_BIZWorldEvent, E_ResId } from '../../../src/shared/enums';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZDevice } from '../../../src/wnds/business/data/BIZDevice';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { openBusiness, run } from '../../support/business';
import { MINUTE } from '../../support/player';

const { WelcomeDesk, BoxingRing, Sandbag, Sofa, WelcomeMat } = E_BIZDeviceType;
const { GameLoginGive } = E_BIZCustomerCreateFrom;

const world = () => {
  const business = openBusiness();
  const { mansion } = business;
  const back: SBIZActor[] = [];
  // Registered before any customer is created, so that no return is missed.
  mansion.on(E_BIZWorldEvent.VenueAddActor, back, (actor: SBIZActor) => back.push(actor));
  return { ...business, back };
};

test('a customer uses one device after the other, pays for them and goes back to the mansion', () => {
  const { hall, world: life, back } = world();
  const customer = BIZCustomer.create(hall, 1011, GameLoginGive) as CustomerActor;
  const used: number[] = [];
  life.on(E_BIZWorldEvent.UseDevice_Complete, used, (_: unknown, device: DeviceActor) => used.push(device.device.config.deviceType));
  // The visit exists only after the first step, so its device count can be set only then.
  run(40);
  customer.customer.getVisitVenueValues()[0].expectedDeviceCount = 2;
  run(60_000);
  // Desk and ring come first and the mat last. The two in between may come in either order, so
  // they are sorted before the comparison.
  expect([used.slice(0, 2), [...used.slice(2, 4)].sort(), used.slice(4)]).toEqual([
    [WelcomeDesk, BoxingRing],
    [Sandbag, Sofa],
    [WelcomeMat],
  ]);
  expect(back).toEqual([customer]);
  for (const device of hall.venue.getDeviceValues()) expect(device.device.user.size(), device.aAName).toBe(0);

  const pile = hall.venue.getReward(1);
  const coins = pile?.reward.getRes(E_ResId.Coin) ?? 0;
  const { unConfirm } = MyServer.sdPlayer.business.income;
  const before = unConfirm.getRes(E_ResId.Coin);
  expect(coins).toBeGreaterThan(0);
  BIZReward.pickUpReward(hall, 1);
  run(40);
  // What the pile loses must arrive in the income, coin for coin.
  expect([unConfirm.getRes(E_ResId.Coin) - before, pile?.reward.getRes(E_ResId.Coin)]).toEqual([coins, 0]);
});

test('half an hour in a crowded hall leaves nobody and no coin behind', () => {
  const { hall, mansion, world: life, back } = world();
  const complaints: string[] = [];
  // They don't come back from the mansion.
  mansion.on(E_BIZWorldEvent.VenueAddActor, complaints, (actor: SBIZActor) => BIZActor.destroy(actor));
  let came = 0;
  let paid = 0;
  life.on(E_BIZWorldEvent.Customer_TimeoutAngry, back, (actor: CustomerActor) => complaints.push(actor.customer.angryTip));
  life.on(E_BIZWorldEvent.CustomerPayForUseDevice, back, (_: unknown, reward: GameReward) => {
    paid += reward.getRes(E_ResId.Coin);
  });
  for (let minute = 0; minute < 30; minute++) {
    for (let i = 0; i < 6; i++) {
      // Six tries a minute for 30 minutes make 180. Reaching that number means that at each try
      // there was room below six and a customer came.
      if (hall.venue.customer.size() < 6) came += BIZCustomer.generate(hall, 1, null, GameLoginGive) ? 1 : 0;
      run(10_000);
    }
    // Upkeep once a minute, so that wear does not turn customers away.
    for (const device of hall.venue.getDeviceValues()) BIZDevice.repair(device, 0);
  }
  expect([came, complaints]).toEqual([180, []]);
  const live = [...hall.venue.getCustomerValues()];
  // The global register must hold the same people as the hall, in the same order, or somebody who
  // left was not removed.
  expect(BIZCustomer.customerIdMap.getKeys()).toEqual(live.map(({ uniqId }) => uniqId));
  for (const { device } of hall.venue.getDeviceValues()) for (const user of device.user.getValues()) expect(live).toContain(user);
  for (const { actor } of hall.venue.queue?.siteList ?? []) if (actor) expect(live).toContain(actor);
  // Nobody may have been in the hall for a minute or more, which would point to a customer who is
  // stuck.
  for (const actor of live) expect(life.gameTime - actor.createTime).toBeLessThan(MINUTE);
  expect(mansion.venue.customer.size()).toBe(0);
  const pile = hall.venue.getReward(1);
  const inTheAir = (pile?.getFlyValues() ?? []).map((fly) => fly.reward.getRes(E_ResId.Coin));
  // Nothing is picked up in this test, so the pile and the coins still flying to it must add up to
  // what was paid.
  expect(inTheAir.reduce((sum, coins) => sum + coins, pile?.reward.getRes(E_ResId.Coin) ?? 0)).toBe(paid);
});
