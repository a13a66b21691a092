/*
 * Checks how devices in a hall earn, wear, are shared out among customers and are passed over when
 * they cannot be used. The tests open a business through openBusiness, fetch actors from its hall,
 * then either call BIZDevice and BIZDevicePlan directly or let run() move the simulated time on.
 * Direct calls test one decision at a time, while run() lets customers decide for themselves. The
 * table rows are shared between tests, so a changed row has to go through withRow, which puts it
 * back.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Loader } from '../../../src/api/io/Loader';
import { CallLater } from '../../../src/api/timer/CallLater';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDDevice, CDDeviceType } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Device, E_Device } from '../../../src/data/struct';
import {
  type CustomerActor,
  type DeviceActor,
  SBIZDeviceProject,
  SBIZDeviceTypeSubscribe,
  type VenueActor,
} from '../../../src/data/struct_business';
import { setRandomSource } from '../../../src/engine';
import {
  E_BIZCustomerCreateFrom,
  E_BIZCustomerMainState,
  E_BIZCustomerSubState,
  E_BIZDeviceType,
  E_ResId,
} from '../../../src/shared/enums';
import { BIZDevice } from '../../../src/wnds/business/data/BIZDevice';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZCustomer_Venue } from '../../../src/wnds/business/data/customer/venue/BIZCustomer_Venue';
import { BIZDevicePlan } from '../../../src/wnds/business/data/customer/venue/BIZDevicePlan';
import { deviceId, openBusiness, run } from '../../support/business';

const { Sandbag, Sofa, BoxingRing, WelcomeMat } = E_BIZDeviceType;
const { UseNormalDevice } = E_BIZCustomerMainState;

/**
 * The cast hides a missing device from the compiler, so a type that the hall lacks shows up later,
 * where the result is used.
 */
const deviceOf = (hall: VenueActor, type: number): DeviceActor => hall.venue.getDevice(deviceId(type)) as DeviceActor;
/** Brought in without being stepped to a device. */
function guest(hall: VenueActor): CustomerActor {
  const actor = BIZCustomer.create(hall, 1011, E_BIZCustomerCreateFrom.DeviceTraining) as CustomerActor;
  BIZCustomer_Venue.createVisitVenue(actor);
  return actor;
}

/** Changes a row for one test. */
function withRow<R extends object, T>(row: R | null, change: Partial<R>, use: () => T): T {
  // The copy is shallow: replaced fields come back, but a change made inside a nested object or
  // array would stay.
  const kept = { ...row };
  // With a null row the change lands on a throwaway object, and the test runs against the
  // unchanged table.
  Object.assign(row ?? {}, change);
  try {
    return use();
  } finally {
    // This also runs when an expect inside throws, so a failed test does not spoil the table for
    // the next. The callback must be synchronous: a promise would be handed back with the row
    // already restored.
    Object.assign(row ?? {}, kept);
  }
}

test('a device is worth the sum of its levels, and follows the player', () => {
  const { hall } = openBusiness();
  const { device } = deviceOf(hall, Sandbag);
  expect([device.addCoinPerMinV, device.maxDuV, device.useTimeV, device.maxWaitTimeV]).toEqual([10, 50, 2000, 10000]);
  const id = deviceId(Sandbag);
  const owned = MyServer.sdPlayer.business.getVenue(1)?.getDevice(id);
  owned?.putUnlockTime(2, 5);
  // The new level is written to the player's data and then announced. The deferred calls are run
  // by hand, because this test never steps time with run(). The second level then takes income
  // from 10 to 20 and wear from 50 to 100.
  IAsync.dispatch(Device.EVENT_ID, id, E_Device.UNLOCK_TIME);
  CallLater.sysCallLater.update();
  expect([device.addCoinPerMinV, device.maxDuV, device.levelConfig.size()]).toEqual([20, 100, 2]);
});

test('its income comes once a minute, grown by what the player adds, and never as nothing; batteries come with it', () => {
  const { hall } = openBusiness();
  const { business } = MyServer.sdPlayer;
  const { unConfirm, inConfirm } = business.income;
  const coins = (ms: number): number => {
    // Emptied before each payment, so that the result is the yield of this one call.
    unConfirm.clearResMap();
    BIZDevice.addResToVenue(deviceOf(hall, Sofa), ms);
    return unConfirm.getRes(E_ResId.Coin);
  };
  // At 10 coins a minute, 60 s give 10 and 30 s give 5. 100 ms would give about 0.017, which must
  // not even leave an entry of zero in the map, hence the size of 0.
  expect([coins(60_000), coins(30_000), coins(100), unConfirm.res.size()]).toEqual([10, 5, 0, 0]);
  business.putEarnSpeed(E_ResId.EnergyShards, 7);
  run(120_000);
  // Income may already have moved from one map to the other during the run, so both are added up.
  const earned = (resId: number): number => unConfirm.getRes(resId) + inConfirm.getRes(resId);
  expect(earned(E_ResId.Coin)).toBeGreaterThanOrEqual(5 * 10);
  expect(earned(E_ResId.EnergyShards)).toBe(2 * 7);
});

test('a new device is first paid for the time since it was built, however long its hall has been open', () => {
  openBusiness(({ business }) => {
    // Takes the levels away from the devices the hall starts with, so the one added later is new
    // to a hall that has been running.
    for (const device of business.getVenue(1)?.getDeviceValues() ?? []) device.clearUnlockTimeMap();
  });
  run(120_000);
  const { business } = MyServer.sdPlayer;
  const { unConfirm, inConfirm } = business.income;
  const earned = (): number => unConfirm.getRes(E_ResId.Coin) + inConfirm.getRes(E_ResId.Coin);
  const before = earned();
  const id = deviceId(WelcomeMat);
  business.getVenue(1)?.getDevice(id)?.putUnlockTime(1, 30_000);
  IAsync.dispatch(Device.EVENT_ID, id, E_Device.UNLOCK_TIME);
  run(31_000);
  // Two minutes had passed before the device was added. Subtracting the earlier sum leaves its
  // first payment, which must not cover that time.
  expect(earned() - before).toBe(5);
});

// The two kinds differ at the limit. With 50 uses in total, a device that wears out asks for help
// after 11, just past a fifth, while one that is used up asks at 10, the fifth itself.
test.each([
  { row: { isDu: 1, isConsume: 0 }, used: 10, needs: false },
  { row: { isDu: 1, isConsume: 0 }, used: 11, needs: true },
  { row: { isDu: 0, isConsume: 1 }, used: 9, needs: false },
  { row: { isDu: 0, isConsume: 1 }, used: 10, needs: true },
])('after $used uses of 50 somebody must come: $needs ($row)', ({ row, used, needs }) => {
  const { hall } = openBusiness();
  const actor = deviceOf(hall, Sandbag);
  withRow(CDDeviceType.getData(Sandbag), row, () => {
    for (let i = 0; i < used; i++) BIZDevice.wear(actor, 0);
    // Asking for help does not close the device: it is still ready at place 0 in these four cases.
    expect([BIZDevice.isNeedRepairOrAdd(actor), BIZDevice.isReady(actor, 0)]).toEqual([needs, true]);
    // Without a level there is nothing to keep up, so the same wear no longer calls anybody.
    actor.device.levelConfig.clear();
    expect(BIZDevice.isNeedRepairOrAdd(actor)).toBe(false);
  });
});

test('wear is kept for the next login, by place where each wears for itself', () => {
  const key = `owner_${deviceId(Sandbag)}`;
  const row = CDDevice.getData(deviceId(Sandbag));
  // Two places take 3 and 1 from the list and drop the 9. A plain number goes to the device as a
  // whole. A number stored as text and JSON that cannot be parsed both count as 0 instead of
  // stopping the hall from opening.
  for (const [stored, showSplit, wear] of [
    ['[3,1,9]', 1, [3, 1]],
    ['7', 0, [7]],
    ['"120"', 0, [0]],
    ['{', 0, [0]],
  ] as const) {
    withRow(row, { showSplit }, () => {
      // The old world has to go and the value has to be stored before openBusiness builds the
      // device that reads it.
      BIZWorld.destroy();
      Loader.setLocalStorage(key, stored);
      const { device } = deviceOf(openBusiness().hall, Sandbag);
      const places = device.getUseOrConsumeValues();
      expect(places.length ? places.map((one) => one.useV) : [device.useDu], stored).toEqual(wear);
      // The 50 uses of the device are divided between its two places.
      if (showSplit) expect(places.map((one) => one.maxV)).toEqual([25, 25]);
    });
  }
  // The row is back to its own showSplit here, and the last round left a wear of 0, so one use is
  // stored as a plain 1.
  const { hall } = openBusiness();
  BIZDevice.wear(deviceOf(hall, Sandbag), 0);
  BIZWorld.destroy();
  expect(Loader.getLocalStorage(key)).toBe('1');
});

test('places kept for others are refused, unless somebody trains at this very device', () => {
  const { hall } = openBusiness();
  const device = deviceOf(hall, Sandbag);
  const [first, second, other] = [guest(hall), guest(hall), guest(hall)];
  const waiting = SBIZDeviceTypeSubscribe.create();
  hall.venue.putSubscribe(Sandbag, waiting);
  // Both places are now spoken for: a booking counts while the customer's project is unfinished.
  for (const actor of [first, second]) {
    actor.customer.deviceProject = SBIZDeviceProject.create();
    waiting.putCustomer(actor.uniqId, actor);
  }
  // use() answers with the index of the place taken, or with -2 when it refuses.
  expect(BIZDevice.use(other, device)).toBe(-2);
  other.customer.specializedTrainingDeviceId = deviceId(Sandbag);
  expect(BIZDevice.isDeviceHaveEmptyPos(device, other)).toBe(true);
  other.customer.specializedTrainingDeviceId = 0;
  // Taking a place uses up the customer's own booking, which leaves one of the two.
  expect([BIZDevice.use(first, device), waiting.customer.size()]).toEqual([0, 1]);
  // A booking whose owner has finished no longer holds a place. The next request drops it, so the
  // outsider gets place 1 and the late owner finds the device full.
  if (second.customer.deviceProject) second.customer.deviceProject.allUseComplete = true;
  expect([BIZDevice.use(other, device), waiting.customer.size(), BIZDevice.use(second, device)]).toEqual([1, 0, -2]);
  BIZDevice.unUse(first, device);
  expect(BIZDevice.use(second, device)).toBe(0);
});

test('what belongs to a device is taken with it, or nothing is', () => {
  const { hall } = openBusiness();
  const actor = guest(hall);
  const take = (): boolean => BIZDevicePlan.checkAndGotoDevice(actor, [Sofa], false, UseNormalDevice);
  withRow(CDDeviceType.getData(Sofa), { preDevId: Sandbag, nextDevId: BoxingRing }, () => {
    const ring = deviceOf(hall, BoxingRing);
    BIZDevice.use(guest(hall), ring);
    // The ring is occupied, so the sandbag and the sofa must stay free too, although both had
    // room.
    expect([take(), deviceOf(hall, Sandbag).device.user.size(), deviceOf(hall, Sofa).device.user.size()]).toEqual([false, 0, 0]);
    ring.device.user.clear();
    // Pointing the ring back at the sofa closes a circle. The search must still end and take each
    // device once.
    withRow(CDDeviceType.getData(BoxingRing), { nextDevId: Sofa }, () => expect(take()).toBe(true));
    expect(actor.customer.getUseDeviceValues().map(({ usingDevice }) => usingDevice.device.config.deviceType)).toEqual([
      BoxingRing,
      Sofa,
      Sandbag,
    ]);
  });
  // With true as the third argument the answer is the same, but no place is taken.
  expect(BIZDevicePlan.checkAndGotoDevice(guest(hall), [WelcomeMat], true, UseNormalDevice)).toBe(true);
  expect(deviceOf(hall, WelcomeMat).device.user.size()).toBe(0);
});

/** Comes in by the door, and wants to try everything. */
function eager(hall: VenueActor): CustomerActor {
  const actor = BIZCustomer.create(hall, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  BIZCustomer_Venue.createVisitVenue(actor).expectedDeviceCount = 9;
  return actor;
}

test('nobody waits for a device that lacks what goes with it', () => {
  const { hall } = openBusiness();
  // A fixed random source makes the customer's choices the same in each run.
  setRandomSource(() => 0.99);
  withRow(CDDeviceType.getData(Sofa), { nextDevId: Sandbag }, () => {
    // The sofa now needs a sandbag that has no level, so he must go within 40 s without getting
    // angry.
    deviceOf(hall, Sandbag).device.levelConfig.clear();
    const { customer } = eager(hall);
    run(40_000);
    expect([hall.venue.customer.size(), customer.angry]).toEqual([0, false]);
  });
});

test('a special training keeps its place until it ends, and the others do without it', () => {
  const { hall } = openBusiness();
  setRandomSource(() => 0.99);
  const trainee = guest(hall);
  assign(trainee.customer, {
    specializedTrainingDeviceId: deviceId(Sofa),
    specializedTrainingEndTime: ITimer.getServerTime() + 90_000,
  });
  const { customer } = eager(hall);
  run(50_000);
  // After 50 s the visitor has left calmly, while the trainee, who has 90 s, is still there.
  expect([hall.venue.getCustomerKeys(), customer.angry]).toEqual([[trainee.uniqId], false]);
  run(39_000);
  // At 89 s the trainee still sits at place 0. The next 40 s pass the end of his training, and the
  // hall empties.
  expect(deviceOf(hall, Sofa).device.user.get(0)).toBe(trainee);
  run(40_000);
  expect(hall.venue.customer.size()).toBe(0);
});

test('who holds no place and gets none stands still, and goes after a while', () => {
  const { hall } = openBusiness();
  setRandomSource(() => 0.99);
  const [actor, sitter] = [guest(hall), guest(hall)];
  const visit = BIZCustomer_Venue.createVisitVenue(actor);
  visit.expectedDeviceCount = 9;
  // The sandbag is entered as visited and the sofa is held by the sitter, which leaves the actor
  // without a place.
  visit.putVisitDeviceType(Sandbag, 1);
  BIZDevice.use(sitter, deviceOf(hall, Sofa));
  BIZCustomer.setMainState(sitter, E_BIZCustomerMainState.Leave);
  BIZCustomer.setMainState(actor, UseNormalDevice);
  run(29_000);
  // The patience runs out between 29 s and 31 s: here he still stands idle, two seconds later he
  // is leaving.
  expect([actor.customer.mainState, actor.customer.subState]).toEqual([UseNormalDevice, E_BIZCustomerSubState.Complete]);
  run(2000);
  expect(actor.customer.mainState).toBe(E_BIZCustomerMainState.UseLeaveDevice);
});
