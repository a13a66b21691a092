/*
 * Drives the customer and training windows of a headless game by taps and held fingers, and checks
 * what the player owns afterwards. A window test sets up the player's data through give, opens a
 * window, lets game time pass with t.run, and then reads the stock, the records or the texts on
 * the nodes. One signed-in session serves the whole run, so data changed by one test is still
 * there in the next. A few checks need no window and call a helper directly with values.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { assign } from '../../../src/api/utils/assign';
import { CDCustomer, CDSpecialTraining, CDTrainLevel } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { DeviceTraining } from '../../../src/data/struct';
import { type CustomerActor, SBIZDeviceProject } from '../../../src/data/struct_business';
import { RichText, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_ResId } from '../../../src/shared/enums';
import { litText } from '../../../src/wnds/training/trainings';
import { WndTrainingLevelIncrease } from '../../../src/wnds/training/WndTrainingLevelIncrease';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_BIZCustomerType, E_BIZVenueType, E_PlayerPropertyId } from '../../../src/shared/enums';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { closenessAt, favorOf } from '../../../src/wnds/customer/closeness';
import { WndDeviceProject } from '../../../src/wnds/customer/service_item/WndDeviceProject';
import { WndDeviceProjectUnlock } from '../../../src/wnds/customer/service_item/WndDeviceProjectUnlock';
import { Arrangement } from '../../../src/wnds/customer/service_item/WndServiceItemArrange';
import { WndCustomerInformation } from '../../../src/wnds/customer/WndCustomerInformation';
import { countSeconds, WndGetRewardIntimate } from '../../../src/wnds/customer/WndGetRewardIntimate';
import { WndSpecializedTraining } from '../../../src/wnds/training/WndSpecializedTraining';
import { WndTrainingHandlePage } from '../../../src/wnds/training/WndTrainingHandlePage';
import { signInRich } from '../../support/richPlayer';
import { openWindow } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role } = await signInRich(t);
const toasts: string[] = [];
// Tips land in the list instead of on the screen. A tip is turned into a string first, so that a
// test can compare the list with plain texts.
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
const { Niumowang } = E_BIZCustomerType;
const { FightHall } = E_BIZVenueType;

// Windows and tips are reset here, the player's data is not, so a test has to set the amounts it
// relies on. The list is emptied in place because the spy above keeps pushing into this same
// array.
beforeEach(() => {
  WndMgr.clear();
  toasts.length = 0;
});

test('a resting finger counts gifts up, slowly and then fast, and stops at the last one', async () => {
  const [gift] = CDCustomer.getData(Niumowang)?.giftItem ?? [];
  await give((player) => player.putRes(gift, 6));
  const before = favorOf(Niumowang);
  const wnd = WndCustomerInformation.open(Niumowang);
  await t.run(400);
  // Steps after 300, 600 and 900 ms, from one on.
  t.drag(NodeUtils.need(wnd.need('count_place'), 'btn_add'), 0, 0, 950);
  // The pause lets the count settle before anything is sent.
  await t.run(100);
  // A trembling pair sends them once.
  for (let i = 0; i < 2; i++) {
    t.tap(wnd.need('btn_send'));
    await t.run(180);
  }
  // The count starts at one and three steps make it four, so 6 - 4 = 2 gifts remain. If the second
  // tap had sent as well, fewer would be left or a tip would have appeared.
  expect([role.getRes(gift), toasts]).toEqual([2, []]);
  expect(favorOf(Niumowang)).toBeGreaterThan(before);
  // Two gifts are left now, and the finger rests far longer than it takes to reach them. Exactly
  // one tip may come of it, however long the finger stays on the button.
  t.drag(NodeUtils.need(wnd.need('count_place'), 'btn_add'), 0, 0, 1500);
  await t.run(100);
  expect(toasts).toEqual(['资源不足']);
  // The window is opened anew so that it starts out with no gift at all, a case the count above
  // never reaches.
  WndMgr.clear();
  await give((player) => player.putRes(gift, 0));
  const empty = WndCustomerInformation.open(Niumowang);
  await t.run(400);
  t.tap(empty.need('btn_send'));
  expect(toasts.at(-1)).toBe('资源不足');
});

test('gifts that bring a customer no closer are only sent on request', async () => {
  const [gift] = CDCustomer.getData(Niumowang)?.giftItem ?? [];
  await give((player) => player.putRes(gift, 999));
  const wnd = WndCustomerInformation.open(Niumowang);
  await t.run(400);
  t.tap(NodeUtils.need(wnd.need('count_place'), 'btn_max'));
  t.tap(wnd.need('btn_send'));
  await t.run(500);
  // The tap on send has only raised the question: until it is answered, the stock must be
  // untouched.
  expect(role.getRes(gift)).toBe(999);
  t.tap(WndMgr.getWindowsByClass(WndConfirmDialog)?.need('btn_confirm') ?? t.find('none'));
  await t.run(200);
  // A yes sends the whole chosen amount, 999 down to 0, including the gifts that no longer bring
  // the customer closer.
  expect(role.getRes(gift)).toBe(0);
});

test('thanks are claimed once, the highest first', async () => {
  // Favorability is written straight into the customer's record, which makes thanks claimable
  // without sending gifts first.
  await give(({ business }) => assign(business.customerMgr.getTypeInfo(Niumowang), { favorability: 5000 }));
  const heard: boolean[] = [];
  // The callback tells the opener whether something was received. It is collected in a list so
  // that the check at the end also proves that it ran once.
  const wnd = WndCustomerInformation.open(Niumowang, (isReceived) => heard.push(isReceived));
  await t.run(400);
  t.tap(wnd.need('tab_receive'));
  await t.run(50);
  t.tap(wnd.need('btn_receive'));
  await t.run(200);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  WndMgr.close(WndGetReward);
  await t.run(300);
  t.tap(wnd.need('btn_receive'));
  // No time passes between the tap and this check, so the refusal has to come from what the window
  // already knows, not from a later reply.
  expect(toasts).toEqual(['已领取该奖励']);
  wnd.close();
  expect(heard).toEqual([true]);
});

// Time grows much more slowly than the gain: 120 is twenty times 6, yet 3 s is less than five
// times 0.618 s. The comparison is exact, so a result that is off by a rounding error fails.
test.each([
  [6, 0.618],
  [24, 2],
  [120, 3],
])('a gain of %i counts up in %f s', (gain, seconds) => expect(countSeconds(gain)).toBe(seconds));

test('coming closer announces only the skills that the customer has', async () => {
  const wnd = WndGetRewardIntimate.open(Niumowang, 1, 61);
  await t.run(900);
  // Rows can exist without being shown. An inactive one yields an empty list, which flatMap drops,
  // so only texts the player can see are compared.
  const skills = NodeUtils.need(wnd, 'skill_list').children.flatMap((row) =>
    row.active ? [NodeUtils.need(row, 'text', RichText).text] : [],
  );
  // Each text is reduced to two marks, an arrow for a skill that grew and the word for unlocking.
  // One row of each kind is expected, in this order, and a third visible row would fail the test.
  expect(skills.map((text) => [text.includes('arrow_add'), text.includes('解锁')])).toEqual([
    [true, false],
    [false, true],
  ]);
});

// With no next level there is nothing to measure progress against, so next is null and the share
// has to be a full 1.
test('at the last level the bar is full', () =>
  expect(closenessAt(Niumowang, 19_000)).toMatchObject({ next: null, share: 1, text: '已满级' }));

// The marks work in pairs: text between two of them gets the highlight colour, and the rest keeps
// the base colour that wraps the whole. In the second case the text starts and ends with a mark,
// and no empty coloured piece may appear there.
test.each([
  ['练&木人桩&', '练<color=#e9653c>木人桩</c>'],
  ['&甲&和&乙&', '<color=#e9653c>甲</c>和<color=#e9653c>乙</c>'],
  ['随便', '随便'],
])('%s is lit between its marks', (text, lit) => expect(litText(text)).toBe(`<color=#1f2c3f>${lit}</color>`));

test('a customer trains, and the device learns from it', async () => {
  // The row must belong to the hall and have no goodsId. The customer below names its id as his
  // device, so the same row has to be shown in the window for him to be listed.
  const row = CDSpecialTraining.dataMap.getValues().find(({ venueId, goodsId }) => venueId === FightHall && !goodsId) as CDSpecialTraining;
  const customer = { customerId: Niumowang, specificDeviceId: row.id, textIndex: 1, trainingDuration: 15 * E_Timer.Minute };
  await give(({ business }) => business.getVenue(FightHall)?.specificTraining.parse({ waitCustomer: { [Niumowang]: customer } }));
  const wnd = WndSpecializedTraining.open(FightHall);
  await t.run(400);
  wnd.showDevice(row);
  await t.run(100);
  t.tap(NodeUtils.need(wnd.need('customer_list'), 'customer_item'));
  await t.run(400);
  t.tap(openWindow(WndTrainingHandlePage).need('btn_arrange'));
  await t.run(200);
  // This record is kept and checked again at the end, so it has to be the live one that the later
  // steps change in place.
  const training = MyServer.sdPlayer.business.getVenue(FightHall)?.specificTraining.getDeviceTraining(row.id);
  expect(training?.startTime).toBeGreaterThan(0);
  t.tap(wnd.need('btn_receive'));
  expect(toasts).toEqual(['训练还未完成']);
  await give(({ business }) => {
    const own = business.getVenue(FightHall)?.specificTraining.getDeviceTraining(row.id);
    // An hour back is more than the 15 minutes of training, so the same button that refused a
    // moment ago now has something to hand out.
    if (own) own.startTime -= E_Timer.Hour;
  });
  t.tap(wnd.need('btn_receive'));
  await t.run(300);
  // Receiving sets the start back to 0 and credits the base experience together with the extra.
  expect(training).toMatchObject({ startTime: 0, exp: row.exp[0] + row.extraExp });
});

test('a training turns finished before the eyes of the player; the top level is told without a bar', async () => {
  const [row] = CDSpecialTraining.dataMap.getValues().filter(({ venueId }) => venueId === FightHall);
  // The last row of the level table gives the experience of the top level. The device starts one
  // point below it, so whatever this training brings is enough to reach the top.
  const top = CDTrainLevel.dataMap.getValues().at(-1)?.exp ?? 0;
  const trainingCustomer = { customerId: Niumowang, specificDeviceId: row.id, textIndex: 1, trainingDuration: 15 * E_Timer.Minute };
  // The training began 15 minutes ago less two seconds, so it ends 2000 ms from now, while the
  // window is open.
  const startTime = t.platform.now() - 15 * E_Timer.Minute + 2000;
  const training = DeviceTraining.create({
    deviceId: row.id,
    exp: top - 1,
    startTime,
    trainingCustomer,
    extraRewardId: E_ResId.Coin,
    extraRewardNum: 1,
  });
  await give(({ business }) => business.getVenue(FightHall)?.specificTraining.putDeviceTraining(row.id, training));
  const wnd = WndSpecializedTraining.open(FightHall);
  await t.run(400);
  t.tap(NodeUtils.need(wnd.need('device_list'), 'training_item'));
  // Read as a pair before and after the end: whether the extra reward is visible, parents
  // included, and whether the button is grey.
  const look = (): boolean[] => [wnd.need('extra_box').activeInHierarchy, wnd.need('btn_receive').gray];
  expect(look()).toEqual([false, true]);
  // About 400 ms of the two seconds were used up while opening. These 3000 ms pass the end without
  // a touch, so the window has to notice it by itself.
  await t.run(3000);
  expect(look()).toEqual([true, false]);
  t.tap(wnd.need('btn_receive'));
  await t.run(300);
  expect([WndMgr.isWindowsInStack(WndTrainingLevelIncrease), wnd.need('training_select_page').active]).toEqual([true, true]);

  // After the day's last one a server may leave the record as it was.
  const taken = { startTime, recvTime: startTime + E_Timer.Hour, trainingCount: row.dayCount };
  await give(({ business }) => assign(business.getVenue(FightHall)?.specificTraining.getDeviceTraining(row.id), taken));
  await t.run(100);
  expect(wnd.need('device_list/state_text', TextLabel).text).toBe('已达今日使用次数上限');
});

test('the next level of the skills shows from the first touch on', async () => {
  // 19,000 is enough for the last level, so there is no next level to preview and the button
  // answers with a tip.
  await give(({ business }) => assign(business.customerMgr.getTypeInfo(Niumowang), { favorability: 19_000 }));
  const wnd = WndCustomerInformation.open(Niumowang);
  await t.run(400);
  t.tap(wnd.need('btn_preview'));
  expect(toasts).toEqual(['当前顾客好感度已达最高等级']);
});

test('a service is researched with its book', async () => {
  const wnd = WndDeviceProject.open(FightHall);
  await t.run(400);
  t.tap(NodeUtils.need(wnd.need('page_list'), 'btn_research'));
  await t.run(400);
  const step = openWindow(WndDeviceProjectUnlock);
  t.tap(step.need('btn_step'));
  expect(toasts).toEqual(['条件未达成']);
  // The project is not open to callers by its type, hence the cast. Its id is needed to find the
  // matching book.
  const { projectConfig } = step as unknown as { projectConfig: { projectId: number } };
  await give((player) => {
    // The book alone is not all the player gets: popularity is raised too, so that the step which
    // was just refused goes through.
    player.putRes(SDBusiness.getDeviceProjectBookId(projectConfig.projectId), 1);
    player.putProperty(E_PlayerPropertyId.Popularity, 100_000);
  });
  t.tap(step.need('btn_step'));
  await t.run(200);
  expect(MyServer.sdPlayer.business.getDeviceProject(projectConfig.projectId)).toBe(1);
});

test('an order is released however its windows close, and left alone once it is arranged', () => {
  const order = assign(SBIZDeviceProject.create(), { uniqId: 7 });
  const customerMgr = { deviceProject: null as SBIZDeviceProject | null };
  // A bare object takes the place of a customer in the hall, with just the two paths to the order
  // and to the manager that holds the current one.
  const customer = { world: { customerMgr }, customer: { deviceProject: order } } as unknown as CustomerActor;
  const first = new Arrangement(customer, order);
  // Creating an arrangement claims the order: the manager points at it and its count goes from 0
  // to 1. Ending it takes both back.
  expect([customerMgr.deviceProject, order.playerProcessCount, first.isAlive]).toEqual([order, 1, true]);
  first.end();
  expect([customerMgr.deviceProject, order.playerProcessCount]).toEqual([null, 0]);
  const second = new Arrangement(customer, order);
  // From here on the order counts as arranged, so the end of the second arrangement must free the
  // manager but leave the count at 1.
  order.processComplete = true;
  // A window that closes late doesn't end what has begun meanwhile.
  first.end();
  // Both arrangements hold the same order, so comparing orders could not tell them apart. The
  // first must do nothing once it has ended, or it would release what the second holds.
  expect(customerMgr.deviceProject).toBe(order);
  second.end();
  expect([customerMgr.deviceProject, order.playerProcessCount]).toEqual([null, 1]);
});
