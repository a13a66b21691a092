/*
 * Follows coins from a customer's or device's payment, through the flight to a pile and the
 * pick-up, into the unconfirmed income and out to the server in a report. Time moves forward
 * through run, and replies are awaited with settle, so a test can stop while a payment is in the
 * air or a request is unanswered. The player's data, the local storage, the list of requests and
 * the prepared answers are shared state. Tests therefore end worlds, remove listeners and put back
 * flags and answers in a definite order.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { LocalStorage } from '../../../src/api/io/LocalStorage';
import { TouchEventCtrl } from '../../../src/api/nodes/button/TouchEventCtrl';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { GameReward } from '../../../src/data/struct';
import { type CustomerActor, SBIZCusLoopAddRes } from '../../../src/data/struct_business';
import { settle } from '../../../src/engine/platform/settle';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZCustomerCreateFrom,
  E_ResId,
  E_SyncEvent,
  E_UnRecruitCustomerType,
} from '../../../src/shared/enums';
import { SDReward } from '../../../src/shared/server_data/SDReward';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { answers, calls, openBusiness, run } from '../../support/business';

const { Coin, Book } = E_ResId;
/**
 * Storage key of the hall's pile 1: text written here before the business opens turns up in
 * getReward(1).
 */
const PILE = 'pile_owner_1_1';
const coins = (amount: number): GameReward => GameReward.create({ res: { [Coin]: amount } });

/**
 * Read anew at each call, so that it follows whichever player data is current after a business has
 * been opened.
 */
const income = () => MyServer.sdPlayer.business.income;
const sent = (): unknown[] => calls.filter(([path]) => path === 'business/UpdateIncome').map(([, request]) => request);

test('payments fly to a pile, which keeps them until somebody picks it up', () => {
  const { hall } = openBusiness();
  const [device] = hall.venue.getDeviceValues();
  const updates: unknown[] = [];
  hall.on(E_BIZActorEvent.RewardZone_Update, updates, () => updates.push(hall.world.frameIndex));
  // The payments are 1.5 to 6.5 and add up to 24, yet the report below says 21: each loses its
  // fraction on its own, 1+2+3+4+5+6.
  for (let i = 1; i <= 6; i++) BIZReward.addDeviceFlyPay(hall, device, device, coins(i + 0.5));
  run(16 * 40);
  const pile = hall.venue.getReward(1);
  expect([updates, pile?.getFlyKeys().length]).toEqual([[], 6]);
  // This payment starts 640 ms after the others. The pick-up takes those six along, while this one
  // stays behind as the single flying key and lands later as 100 coins in one drop.
  BIZReward.addDeviceFlyPay(hall, device, device, coins(100));
  BIZReward.pickUpReward(hall, 1);
  run(40);
  expect([updates.length, pile?.getFlyKeys().length, pile?.getDropCount(Coin)]).toEqual([7, 1, 0]);
  expect(sent()).toMatchObject([{ res: [Coin, 21] }]);
  run(17 * 40);
  expect([pile?.reward.getRes(Coin), pile?.getDropCount(Coin)]).toEqual([100, 1]);
});

test('piles are written once they have rested, at the latest when the world ends, and damaged ones are left out', () => {
  // A world that ends writes its piles, so a former one has to be gone before the text is planted,
  // or it could overwrite it.
  BIZWorld.destroy();
  // The text holds the reward, the resource ids and their drop counts. The book amount is a string
  // and gets left out, the coins stay at 120, and the drop count 9 is cut to 5 while 1 is kept.
  Loader.setLocalStorage(PILE, `[{"res":{"${Coin}":120,"${Book}":"2"}},[${Coin},${Book}],[9,1]]`);
  const { hall } = openBusiness();
  const pile = hall.venue.getReward(1);
  expect([pile?.reward.res.getValues(), pile?.getDropCountValues()]).toEqual([[120], [5, 1]]);
  const [device] = hall.venue.getDeviceValues();
  BIZReward.addDeviceFlyPay(hall, device, device, coins(5));
  run(17 * 40);
  // A missing key becomes the text null, so the lookup gives undefined instead of throwing.
  const stored = () => JSON.parse(Loader.getLocalStorage(PILE) ?? 'null')?.[0].res[Coin];
  // The array is evaluated from left to right, so the clock moves between the readings. The 5
  // coins have landed, but storage still says 120 after another 600 ms and says 125 only after 80
  // more.
  expect([stored(), run(600), stored(), run(80), stored()]).toEqual([120, undefined, 120, undefined, 125]);
  BIZReward.pickUpReward(hall, 1);
  run(40);
  // The emptied pile has not rested yet, so it is the end of the world that has to remove the key;
  // an empty pile is not stored.
  BIZWorld.destroy();
  expect(Loader.getLocalStorage(PILE)).toBe(null);
  Loader.setLocalStorage(PILE, '["text",[],[]]');
  expect(openBusiness().hall.venue.getReward(1)?.reward.res.size() ?? 0).toBe(0);
});

test('what customers are about to pay in portions is there when the login ends', () => {
  const { hall } = openBusiness();
  const { unConfirm } = MyServer.sdPlayer.business.income;
  const [leaving, giving] = [1011, 1012].map(
    (type) => BIZCustomer.create(hall, type, E_BIZCustomerCreateFrom.DeviceTraining) as CustomerActor,
  );
  // The callback puts each portion on the pile. However many were paid in the one frame that runs,
  // the stored sum has to be the full 600.
  BIZCustomer.loopAddRes(leaving, coins(600), (part) => BIZReward.addActorPay(hall, leaving, part));
  // Three portions of 50 are still owed here. payAll adds them to the unconfirmed income at once,
  // 3 * 50 = 150, and sets the loop to null so that nothing is paid twice.
  giving.customer.loopAddRes = assign(SBIZCusLoopAddRes.create(), { unAdd: 3, resId: Coin, resNum: 50 });
  run(40);
  BIZCustomer.payAll(hall.world);
  expect([unConfirm.getRes(Coin), giving.customer.loopAddRes]).toEqual([150, null]);
  BIZWorld.destroy();
  expect(JSON.parse(Loader.getLocalStorage(PILE) ?? 'null')?.[0].res[Coin]).toBe(600);
});

test('a lost login leaves its piles at once, and what another tab does with them counts', () => {
  const { hall } = openBusiness();
  const [device] = hall.venue.getDeviceValues();
  const leaving = BIZCustomer.create(hall, 1011, E_BIZCustomerCreateFrom.DeviceTraining) as CustomerActor;
  BIZCustomer.loopAddRes(leaving, coins(600), (part) => BIZReward.addActorPay(hall, leaving, part));
  BIZReward.addDeviceFlyPay(hall, device, device, coins(30));
  run(40);
  MyServer.bOfflineTipWndExist = true;
  // One frame is enough here, whereas a pile in a normal login has to rest for more than 600 ms
  // before it is written.
  run(40);
  const isStored = Loader.getLocalStorage(PILE) !== null;
  // Plays the other tab that has picked the pile up. Ending the world afterwards must not write
  // the coins a second time.
  Loader.clearLocalStorage(PILE);
  BIZWorld.destroy();
  MyServer.bOfflineTipWndExist = false;
  expect([isStored, Loader.getLocalStorage(PILE)]).toEqual([true, null]);
});

test('what another tab has picked up while this one slept does not come back with the next payment', () => {
  const { hall } = openBusiness();
  const [device] = hall.venue.getDeviceValues();
  const pay = (): void => BIZReward.addDeviceFlyPay(hall, device, device, coins(30));
  pay();
  run(1500);
  const stored = Loader.getLocalStorage(PILE);
  // Another value under this key, together with the removed pile, plays a tab that has taken over.
  // The payment made after that is not stored, although a world that ends otherwise saves what is
  // still flying.
  Loader.setLocalStorage('piles_since_owner', '1');
  Loader.clearLocalStorage(PILE);
  pay();
  BIZWorld.destroy();
  expect([stored !== null, Loader.getLocalStorage(PILE)]).toEqual([true, null]);
  // Whatever such a tab has left: what the last login picks up is gone.
  Loader.setLocalStorage(PILE, stored);
  const next = openBusiness().hall;
  // The added space leaves the JSON equal but makes the text differ from what this login has read.
  // The pick-up has to remove the pile all the same.
  Loader.setLocalStorage(PILE, `${stored} `);
  BIZReward.pickUpReward(next, 1);
  run(40);
  BIZWorld.destroy();
  expect(Loader.getLocalStorage(PILE)).toBe(null);
});

test('the piles of the street come back at the next login, with what was still in the air', () => {
  const { street } = openBusiness();
  const [shop] = street.venue.street?.getBuildingValues() ?? [];
  const { id } = shop.building.config;
  BIZReward.addBuildingFlyPay(street, shop, null, coins(30));
  run(1000);
  // These 12 coins are still flying when the next login opens, the 30 have landed. Both count as
  // drops, hence 42 coins in 2 drops.
  BIZReward.addBuildingFlyPay(street, shop, null, coins(12));
  const next = openBusiness().street;
  const pile = next.venue.getReward(id);
  expect([pile?.reward.getRes(Coin), pile?.getDropCount(Coin)]).toEqual([42, 2]);
  // A full device may forget what lies there, but brings back nothing that was picked up.
  const full = vi.spyOn(LocalStorage, 'setItem').mockImplementation(() => {});
  BIZReward.pickUpReward(next, id);
  run(40);
  expect(openBusiness().street.venue.getReward(id)?.reward.getRes(Coin) ?? 0).toBe(0);
  // The spy would otherwise keep swallowing writes in the tests that follow.
  full.mockRestore();
});

// The rows sit on both sides of each limit. With a touch the report goes out at 680 ms but not at
// 600, without one at 8000 but not at 7900, and in a boss battle at 5000 but not at 4900, even
// when touched.
test.each([
  { since: 600, isTouched: true, battle: null, isSent: false },
  { since: 680, isTouched: true, battle: null, isSent: true },
  { since: 7900, isTouched: false, battle: null, isSent: false },
  { since: 8000, isTouched: false, battle: null, isSent: true },
  { since: 4900, isTouched: true, battle: E_SyncEvent.IsInBossBattle, isSent: false },
  { since: 5000, isTouched: true, battle: E_SyncEvent.IsInBossBattle, isSent: true },
  { since: 2900, isTouched: true, battle: E_SyncEvent.IsInAutoBattle, isSent: false },
] as const)(
  'income goes out $since ms after the last reply: $isSent ($battle, touched: $isTouched)',
  ({ since, isTouched, battle, isSent }) => {
    openBusiness();
    run(40);
    // The check happens in the next frame, 40 ms from now. For 680 the last reply is set 640 ms
    // back, so that exactly 680 have passed by then.
    income().lastConfirmTime = ITimer.getServerTime() + 40 - since;
    SDReward.addResNum(income().unConfirm, Coin, 500);
    const screen = {};
    if (isTouched) TouchEventCtrl.touchEventIndexInc++;
    if (battle)
      ISync.on(battle, screen, (answer: boolean[]) => {
        // A listener answers by writing into the array it is handed, not by returning a value.
        answer[0] = true;
      });
    run(40);
    // Without this the battle would still be reported in the rows that follow.
    ISync.offCaller(screen);
    expect(sent()).toEqual(isSent ? [{ res: [Coin, 500], updateTime: ITimer.getServerTime(), tips: 0 }] : []);
  },
);

test('a batch that fails goes out again with what was earned meanwhile, and nobody sends two at a time', async () => {
  openBusiness();
  SDReward.addResNum(income().unConfirm, Coin, 500);
  income().unConfirmTips = 3;
  answers['business/UpdateIncome'] = { isSucc: false, err: {} };
  const heard: unknown[] = [];
  IAsync.on(E_AsyncEvent.PlayerResUpdate, heard, (id, _before, now) => {
    heard.push(id, now);
  });
  run(40);
  // Earned while the first 500 are out. The next frame sends nothing, and after the failure the
  // 500 and the 3 tips return to what has gathered since: 500 + 200 = 700 and 0 + 3 = 3.
  SDReward.addResNum(income().unConfirm, Coin, 200);
  run(40);
  expect([sent().length, income().unConfirmTips]).toEqual([1, 0]);
  await settle();
  delete answers['business/UpdateIncome'];
  expect([income().unConfirm.getRes(Coin), income().unConfirmTips]).toEqual([700, 3]);
  // Long enough for a report even without a touch.
  run(8000);
  await settle();
  expect(sent().at(-1)).toMatchObject({ res: [Coin, 700], tips: 3 });
  expect([income().inConfirm.res.size(), income().unConfirmTips]).toEqual([0, 0]);
  IAsync.offCaller(heard);
});

test('customers who come while a report is out stay for the next one; a late reply leaves the next login alone', async () => {
  const { world } = openBusiness();
  const { customerMgr } = world;
  const { Auto } = E_UnRecruitCustomerType;
  const come = (times: number): void => {
    for (let i = 0; i < times; i++) BIZCustomer.updateCustomerCreateCount(world, Auto, 1011);
  };
  come(3);
  run(40);
  // The report already out keeps its 3. Its reply takes off just those, so 5 - 3 = 2 remain.
  come(2);
  run(400);
  const reports = () => calls.filter(([path]) => path === 'business/customer/RecruitCustomer');
  expect(reports()).toEqual([
    ['business/customer/RecruitCustomer', { customerDataArr: [{ type: Auto, idArr: [1011], numArr: [3] }], promoted: 0 }],
  ]);
  await settle();
  expect(customerMgr.getCreateCount(Auto)?.getCount(1011)).toBe(2);
  run(40);
  // Opened without a settle after the last frame, so a reply still under way arrives when this
  // world is current. The one customer counted here must not be deducted by it.
  const next = openBusiness().world;
  BIZCustomer.updateCustomerCreateCount(next, Auto, 1011);
  await settle();
  expect(next.customerMgr.getCreateCount(Auto)?.getCount(1011)).toBe(1);
});
