// The screens of the business with the local server behind them.
import { afterEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { ApiUtils } from '../../../src/api/utils/ApiUtils';
import { assign } from '../../../src/api/utils/assign';
import { CDCustomerHandbook, CDInteractEvent, CDMainQuest, CDNeedEvent, CDNewspaper, CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Device, GameReward, type Player, TaskInfo } from '../../../src/data/struct';
import { type CustomerActor, SBIZCusInteractEvent, SBIZCusOrientedEvent } from '../../../src/data/struct_business';
import { assets, PressButton, RichText, type SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { backgroundSteps } from '../../../src/game/loginSteps';
import { ProtoComTip } from '../../../src/proto/ProtoComTip';
import {
  E_ActorCanClickType,
  E_AsyncEvent,
  E_BIZCustomerCreateFrom,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWndZIndex,
  E_BIZWorldEvent,
  E_BIZZIndex,
  E_ExtendBuilding,
  E_GameFeature,
  E_MansionSkinType,
  E_MsgCode,
  E_PlayerPropertyId,
  E_ResId,
  E_TaskType,
} from '../../../src/shared/enums';
import { CEDevice } from '../../../src/shared/excel_extend/device';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { SDMiniWorld } from '../../../src/shared/server_data/SDMiniWorld';
import { BIZCamera } from '../../../src/wnds/business/common/BIZCamera';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { byRank, levelOf, owned, rowOf } from '../../../src/wnds/business/hall/deviceCards';
import { findUsers } from '../../../src/wnds/business/hall/photo';
import { WndDeviceDetail } from '../../../src/wnds/business/hall/WndDeviceDetail';
import { WndDeviceLevelUp } from '../../../src/wnds/business/hall/WndDeviceLevelUp';
import { WndDeviceSuitMain } from '../../../src/wnds/business/hall/WndDeviceSuitMain';
import { WndVenue } from '../../../src/wnds/business/hall/WndVenue';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { E_UnlockFrom, WndVenueUnlockComplete } from '../../../src/wnds/business/mansion/WndVenueUnlockComplete';
import { announceCustomerEvents } from '../../../src/wnds/business/news/customerNews';
import { WndOfflineReward } from '../../../src/wnds/business/news/WndOfflineReward';
import { WndStreetDaily } from '../../../src/wnds/business/news/WndStreetDaily';
import { WndVenueOverview } from '../../../src/wnds/business/overview/WndVenueOverview';
import { deviceData, pathGrids } from '../../../src/wnds/business/venueFiles';
import { E_QuestFromType, QuestHintBoard } from '../../../src/wnds/com/QuestHintBoard';
import { WndPhotoResult } from '../../../src/wnds/customer/WndPhotoResult';
import { PopImpInfoLayer } from '../../../src/wnds/hud/PopImpInfoLayer';
import { WndStoryboard } from '../../../src/wnds/login/WndStoryboard';
import { earningsHooks } from '../../../src/wnds/new_guide/earnings';
import { GuideLight } from '../../../src/wnds/new_guide/GuideLight';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { WndPlayerMain } from '../../../src/wnds/player/WndPlayerMain';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import { signInRich } from '../../support/richPlayer';
import { cellsOf, openWindow, textOf } from '../../support/screens';
import { signIn } from '../../support/server';
import '../../../src/game/GameInterface';
import '../../../src/features';

const { FightHall } = E_BIZVenueType;
const { Coin, Experience } = E_ResId;
/**
 * One headless game and one signed-in player serve all the tests below. What a test changes in the
 * player or in the data tables stays for the next one unless it is put back.
 */
const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { server, role, give } = await signInRich(t);
GuideMain.GUIDE_ENABLE = false;
// Every feature listed in the table counts as unlocked from here on; tests about locked features
// take single entries out again.
await give(({ guideMgr }) => {
  for (const feature of CDUnlockFeature.dataMap.getKeys()) guideMgr.putFeatureUnlockLog(feature, 1);
});
pathGrids.load();
deviceData.load();
// The two loads above finish later, so no test starts before both are complete.
await t.until(() => pathGrids.isComplete && deviceData.isComplete);

/**
 * Takes null as well, so that the result of a lookup can be passed on without a check at each
 * call.
 */
const need = (root: SceneNode | null, name: string): SceneNode => NodeUtils.need(root as SceneNode, name);
/**
 * The node that the guide's light points at now. It is read afresh on each call, since the light
 * moves from step to step.
 */
const lit = (): SceneNode | null | undefined => GuideMain.guideState.light?.node;
const hallDevices = () => CEDevice.deviceMap.get(FightHall) ?? [];
/**
 * The last device of the hall that the player lacks. When he has them all it falls back to the
 * first row, so a test that needs a missing device depends on there being one.
 */
const unbuilt = () => hallDevices().findLast(({ id }) => !role.business.getVenue(FightHall)?.getDevice(id)) ?? hallDevices()[0];

/**
 * The world has to exist before the home screen opens. The wait covers the opening effect and a
 * little more, so that taps meet a screen at rest.
 */
async function atHome() {
  const world = BIZWorld.create();
  const mansion = WndMansion.open();
  await t.until(() => mansion.initMansionEffectDone);
  await t.run(400);
  return { world, mansion };
}

/**
 * The hall opens above the home screen, which stays in the stack beneath it. The actor of the hall
 * is taken from the scene once the hall fills the screen.
 */
async function inHall() {
  const { world } = await atHome();
  const hall = WndVenue.open(FightHall);
  await t.until(() => hall.fullScreen);
  return { world, hall, venue: hall.scene.venueActor };
}

function setQuest({ taskMgr }: Player, taskId: number): void {
  // The old main quests go first, so that the new one is the only one a guide can find.
  taskMgr.clearMainTaskMap(true);
  taskMgr.putMainTask(taskId, TaskInfo.create({ taskId }));
}

/** The player asks how to do a quest of this kind. */
async function explain(questType: E_TaskType, param: number[]): Promise<void> {
  // Quest 9999 is made up for the test and overwritten by each call. With 99 as its target it does
  // not count as done while the guide leads through it.
  CDMainQuest.dataMap.put(9999, assign(new CDMainQuest(), { questId: 9999, questType, param, target: 99 }));
  // The quest goes straight into the player at MyServer, without give.
  setQuest(MyServer.sdPlayer, 9999);
  GuideWeak.checkGuide();
  await t.run(600);
}

// The guide gives up while its windows still exist, then windows, run node and world go. The last
// half second lets what was under way come to its end. The player's goods and quests are not
// reset.
afterEach(async () => {
  GuideWeak.giveUp();
  WndMgr.clear();
  WndMgr.resetGameRunNode(true);
  BIZWorld.destroy();
  await t.run(500);
});

test('what waits behind the home screen also comes, once, when the comic before it was lost', async () => {
  const run = vi.spyOn(backgroundSteps, 'run').mockImplementation(() => {});
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Every read of an asset ends with null, so the comic cannot be shown and the way home must work
  // without it. Reading is restored as soon as the home screen is in the stack.
  const load = vi.spyOn(assets.source, 'read').mockImplementation((_path, _kind, done) => done(null));
  WndStoryboard.open();
  await t.until(() => WndMgr.isWindowsInStack(WndMansion));
  load.mockRestore();
  // Six more seconds give a second call the time to show itself.
  await t.run(6000);
  errors.mockRestore();
  expect(run).toHaveBeenCalledTimes(1);
  run.mockRestore();
});

test('the income of the time away is shown at home, asked for ever more slowly while that fails, and paid once', async () => {
  role.business.offlineIncomeTime = 0;
  // The handbook adds a twentieth for each five of its levels.
  role.putRes(E_ResId.CustomerHandbookExp, CDCustomerHandbook.getData(20)?.needExp ?? 0);
  // The connection is closed first, so that the sign-in below is a new login which sees the
  // shifted logout time.
  server.sessionOf(role.playerId)?.socket.close();
  await t.run(100);
  // Two hours are taken off the logout time instead of letting them pass.
  role.playerInfo.logoutTime -= 2 * E_Timer.Hour;
  await signIn(t);
  // Level 20 holds four fives, each worth 0.05, which gives the factor 1.2; two hours are 120
  // minutes of income.
  const expected = 1.2 * 120 * (SDBusiness.getIncomePerMin(MyServer.sdPlayer).get(Coin) ?? 0);
  const calls = vi.spyOn(MyServer.wsClient as NonNullable<typeof MyServer.wsClient>, 'callApi');
  // The server turns down each request for the income until the refusals are cleared.
  server.trouble.refusals.set('business/SearchOfflineIncome', E_MsgCode.ParamError);
  WndOfflineReward.startCheck();
  await atHome();
  await t.run(6000);
  // The number is exact: asking at a steady quick pace would give more calls, giving up would give
  // fewer.
  expect(calls.mock.calls.filter(([name]) => name === 'business/SearchOfflineIncome')).toHaveLength(4);

  server.trouble.refusals.clear();
  await t.run(4000);
  WndUtils.init();
  // The window is in the stack before its nodes are loaded, and the button cannot be found until
  // they are.
  await t.until(() => WndMgr.getWindowsByClass(WndOfflineReward)?.prefabUINode);
  await t.run(500);
  const coins = role.getRes(Coin);
  const button = need(WndMgr.getWindowsByClass(WndOfflineReward), 'btn_receive');
  t.tap(button);
  // The second tap comes before any answer to the first, and must not bring a second payment.
  t.tap(button);
  await t.until(() => !WndMgr.isWindowsInStack(WndOfflineReward));
  // The ratio may be off by less than 0.05, since some time passes between the sign-in and the
  // payment.
  expect((role.getRes(Coin) - coins) / expected).toBeCloseTo(1, 1);
  // The waiting time is used up, and one receipt is counted for two taps.
  expect([role.business.offlineIncomeTime, role.business.offlineIncomeRecvCount]).toEqual([0, 1]);

  // Whoever only closes the window has his income, too.
  await give(({ business }) => void (business.offlineIncomeTime = E_Timer.Hour));
  WndMgr.clear();
  // The window is opened by hand with an empty reward, as the count of receipts is what matters
  // here, not the sum.
  const wnd = WndOfflineReward.open(GameReward.create());
  await t.until(() => wnd.prefabUINode);
  await t.run(500);
  t.tap(need(wnd, 'btn_close'));
  await t.run(500);
  // The count goes on from the 1 above, so closing the window received the income as well.
  expect(role.business.offlineIncomeRecvCount).toBe(2);
  expect(WndMgr.isWindowsInStack(WndOfflineReward)).toBe(false);
});

test('a met wish stays in the line until its reward is taken, even without its customer; calls follow, and end by themselves', async () => {
  const { world, mansion } = await atHome();
  world.pause.put('test', 1);
  announceCustomerEvents(world);
  const strip = need(mansion, 'pop_imp_info_bg');
  // Waits first and then reads, because the strip needs a moment to change. An empty string stands
  // for a strip that is not shown.
  const line = async (ms = 500): Promise<string> => {
    await t.run(ms);
    return strip.active ? NodeUtils.need(strip, 'text', RichText).text : '';
  };
  const [customerId] = role.business.customerMgr.getTypeInfoKeys();
  const come = () => BIZCustomer.create(mansion.scene.venueActor, customerId, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  const [wisher, caller] = [come(), come()];
  const calls = [1, 2].map((id) => assign(SBIZCusInteractEvent.create(), { config: CDInteractEvent.getData(id) ?? undefined }));
  // Both calls are announced before the wish, and still the wish has to be shown first.
  for (const call of calls) world.dispatch(E_BIZWorldEvent.AddInteractEvent, call, caller);
  const wish = assign(SBIZCusOrientedEvent.create(), { config: CDNeedEvent.getData(21) ?? undefined, success: 1 });
  // Told twice, it still is one line with one reward.
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  for (let i = 0; i < 2; i++) world.dispatch(E_BIZWorldEvent.UpdateOrientedEvent, wish, wisher);
  // The warning says that a second oriented event came for the same customer. It is expected here
  // and therefore kept out of the output.
  expect(warn).toHaveBeenCalledWith('定向事件出双在同一顾客');
  warn.mockRestore();
  // The customer is gone before his line is read, so the line must not depend on his actor.
  BIZActor.destroy(wisher);
  expect(await line()).toContain('如愿以偿体验到了<color=#e9653c>重力室');

  // The reward is refused at first: the tap must leave the wish in the line, or the reward would
  // be lost with it.
  server.trouble.refusals.set('business/customer/CompleteCustomerEvent', E_MsgCode.ParamError);
  t.tap(strip);
  expect(await line()).toContain('如愿以偿');
  server.trouble.refusals.clear();
  const closeness = (): number => role.business.customerMgr.getTypeInfo(customerId)?.favorability ?? 0;
  // Read after the refused attempt, so that the rise below can come from the second tap alone.
  const before = closeness();
  t.tap(strip);
  // With the wish paid the first call moves up, which also shows that telling the wish twice left
  // no second line.
  expect(await line()).toBe(calls[0].config.text1);
  expect(closeness()).toBeGreaterThan(before);
  // The calls leave without a tap, by the event that ends them, in the order in which they came.
  world.dispatch(E_BIZWorldEvent.DelInteractEvent, calls[0], caller);
  expect(await line()).toBe(calls[1].config.text1);
  world.dispatch(E_BIZWorldEvent.DelInteractEvent, calls[1], caller);
  expect(await line()).toBe('');
});

test('a newspaper waits in the line of news from its quest on until it is read, and pays for one like', async () => {
  const [issue] = CDNewspaper.dataMap.getValues();
  // The quest named by produceCriteria is still open here, so the paper is not out yet.
  await give((player) => setQuest(player, issue.produceCriteria));
  await atHome();
  const news = (): SceneNode => need(WndMgr.getWindowsByClass(WndMansion), 'pop_imp_info_bg');
  WndStreetDaily.startCheck();
  await t.run(4000);
  expect(news().active).toBe(false);
  // Moving on to the following quest is what brings the paper out.
  await give((player) => setQuest(player, CDMainQuest.getData(issue.produceCriteria)?.nextQuestId ?? 0));
  await t.run(4000);
  const diamonds = role.getRes(E_ResId.Diamond);
  // The news is in the strip while the paper's window stays shut, because opening it is left to
  // the player.
  expect([news().active, WndMgr.isWindowsInStack(WndStreetDaily)]).toEqual([true, false]);
  await t.run(10_000);
  // A strip as wide as it is high has shrunk to its icon.
  expect([need(news(), 'text').active, news().width], 'once read, its icon is enough').toEqual([false, news().height]);
  t.tap(news());
  await t.run(500);
  expect(news().active).toBe(false);
  t.tap(need(WndMgr.getWindowsByClass(WndStreetDaily), 'btn_like'));
  await t.run(300);
  // A second like is sent past the window, straight to the server. Time runs before the answer is
  // awaited, so that the request can be dealt with.
  const again = MyServer.wsClient?.callApi('business/LikeNewspaper', { newspaperId: issue.newspaperId });
  await t.run(300);
  // The repeated like fails, and the diamonds have grown by one reward, not by two.
  expect([(await again)?.isSucc, role.getRes(E_ResId.Diamond) - diamonds]).toEqual([false, issue.rewardNum[0]]);
});

test('a celebration takes no tap in its first second, and is followed by customers unless something else follows', async () => {
  const [come, then] = [vi.fn(), vi.fn()];
  // Listens on the node on which the game runs, so it hears the customers being called without
  // playing their arrival.
  IAsync.on(E_AsyncEvent.PlayCustomerComeAni, WndMgr.gameRunNode, come);
  const wnd = WndVenueUnlockComplete.open();
  // The taps fall about 700 and 1400 milliseconds after the opening: the first is ignored, the
  // second closes the window.
  for (const isOpen of [true, false]) {
    await t.run(700);
    t.tap(need(wnd, 'click_layer'));
    expect(WndMgr.isWindowsInStack(wnd)).toBe(isOpen);
  }
  // This time a follow-up is handed over, and nobody taps.
  WndVenueUnlockComplete.open(then, E_UnlockFrom.Board);
  await t.run(5500);
  // The single call for customers stems from the first window; the second one ran its own
  // follow-up instead.
  expect([come.mock.calls.length, then.mock.calls.length]).toEqual([1, 1]);
});

test('two arrows can be tapped one after the other; after that the mansion is dragged at once, but tapped there only a moment later', async () => {
  const { hall } = await inHall();
  const mansion = WndMgr.getWindowsByClass(WndMansion) as WndMansion;
  const page = WndPlayerMain.open();
  await t.run(600);
  t.tap(page.need('btn_back'));
  // A fifth of a second after the page was left, its place is already taken by the arrow of the
  // hall, and that tap has to work.
  await t.run(180);
  // The place is noted before the tap, because the tap destroys the hall and its arrow with it.
  const arrow = need(hall, 'back').toWorld({ x: 0, y: 0 });
  t.tap(need(hall, 'back'));
  expect([page.destroyed, hall.destroyed]).toEqual([true, true]);

  await t.run(180);
  const [button, door] = ['guanzhu', `door_${FightHall}`].map((name) => need(mansion, name));
  // The place of the arrow is converted into the coordinates of the button's parent. The button
  // then lies exactly where the finger has just been, which is the case an accidental tap would
  // hit.
  const { x, y: top } = button.parent?.toLocal(arrow) ?? expect.fail();
  Object.assign(button, { x, y: top });
  const { enterVenue } = JumpPageUtils;
  const enter = vi.fn();
  JumpPageUtils.enterVenue = enter;
  const { y } = mansion.scene;
  t.tap(button);
  // 180 milliseconds after the arrow, the tap on the button beneath it does nothing.
  expect(WndMgr.isWindowsInStack(WndPlayerMain)).toBe(false);
  t.drag(door, 0, -60, 50);
  t.tap(door);
  // The drag moved the scene without any wait, and the tap on the door after it counted once.
  expect([enter.mock.calls.length, mansion.scene.y < y]).toEqual([1, true]);
  // With the short wait over, the same tap on the same button opens the page.
  await t.run(300);
  t.tap(button);
  expect(WndMgr.isWindowsInStack(WndPlayerMain)).toBe(true);
  JumpPageUtils.enterVenue = enterVenue;

  // Both taps came during a long frame.
  await t.run(600);
  // The clock jumps ahead without a frame in between. By the clock the page has long been open,
  // yet the two taps follow each other directly, and the second must still be held back.
  t.clock.advance(500);
  t.tap(openWindow(WndPlayerMain).need('btn_back'));
  t.tap(button);
  expect(WndMgr.isWindowsInStack(WndPlayerMain)).toBe(false);

  // What a lesson asks for is meant.
  GuideLight.newLight().node = button;
  GuideLight.open();
  await t.run(600);
  const last = WndPlayerMain.open();
  await t.run(600);
  t.tap(last.need('btn_back'));
  // The same pause after which the tap was swallowed above; now it goes through.
  await t.run(180);
  t.tap(button);
  expect(WndMgr.isWindowsInStack(WndPlayerMain)).toBe(true);
  GuideLight.close();
});

test('a quick player opens and leaves one page after the other', async () => {
  const { mansion } = await atHome();
  const top = (): Wnd => {
    let found: Wnd = mansion;
    // Each window visited replaces the last, starting from the mansion, which remains the answer
    // if there is none to visit.
    WndMgr.foreachWindows((wnd) => !!(found = wnd));
    return found;
  };
  for (const name of ['store', 'first_charge', 'daily', 'vip', 'zhaomu', 'rank', 'activity', 'yingxiong', 'collection', 'guild']) {
    t.tap(need(mansion, name));
    // A quarter of a second is all that each page gets to open and to close.
    await t.run(250);
    const page = top();
    // The pages name their way out differently, so all three names are tried and the one that is
    // visible is tapped.
    const exits = ['btn_back', 'button_back', 'btn_close'].map((exit) => NodeUtils.getChildByName(page, exit));
    expect(page, name).not.toBe(mansion);
    t.tap(exits.find((exit) => exit?.activeInHierarchy) ?? expect.fail(name));
    await t.run(250);
    // Each round has to end at home, or the next entry would be looked for beneath a page.
    expect(top(), name).toBe(mansion);
  }
});

test('coins that lie in a hall count there, and among all, but in no other hall', async () => {
  const { venue } = await inHall();
  const customer = BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.GameLoginGive) as CustomerActor;
  BIZReward.addActorPay(venue, customer, GameReward.create({ res: { [Coin]: 500 } }));
  // The coins count only once they lie on the floor, which takes a moment after the payment.
  await t.until(() => earningsHooks.coinsOnFloor());
  const { coinsOnFloor } = earningsHooks;
  // Without an argument all halls are summed up: 500 in total, 500 in this hall, none in another.
  expect([coinsOnFloor(), coinsOnFloor(FightHall), coinsOnFloor(E_BIZVenueType.GravityChamber)]).toEqual([500, 500, 0]);
});

test('fingers that begin on coins scale the view, and a tap on one is for nobody who stands behind it', async () => {
  const { hall, venue } = await inHall();
  const customer = BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.GameLoginGive) as CustomerActor;
  BIZReward.addActorPay(venue, customer, GameReward.create({ res: { [Coin]: 500 } }));
  // In the layer above the actors, the coins are told apart by passing touches on.
  const coins = (): SceneNode[] =>
    hall.scene.layers[E_BIZZIndex.ActorCover].children.filter((one) => (one as SceneNode).passTouches) as SceneNode[];
  await t.until(() => coins().length);
  const [coin] = coins();
  t.drag(coin, 0, 60);
  await t.run(1000);
  // The finger began on the coin but moved, so it was a drag and the coin is still there.
  expect(coins()).toContain(coin);
  // The customer is put right behind the coin and made clickable. Without that, finding no touched
  // actor would prove nothing.
  assign(customer, { x: coin.x, y: coin.y });
  customer.putCanClick(E_ActorCanClickType.Visitor, 1);
  t.tap(coin);
  expect(BIZWorld.touchActor).toBeNull();

  const { x, y } = coin.toWorld({ x: 0, y: coin.height / 2 });
  const { scale } = hall.scene;
  // Both fingers start at the same point on the coin.
  for (const id of [1, 2]) t.touch('start', x, y, id);
  // In each step the fingers move 10 to either side, so they end 200 apart; the scene steps along
  // in between to see the movement.
  for (let i = 1; i <= 10; i++) {
    t.touch('move', x - 10 * i, y, 1);
    t.touch('move', x + 10 * i, y, 2);
    t.step();
  }
  for (const id of [1, 2]) t.touch('end', x, y, id);
  expect(hall.scene.scale).toBeGreaterThan(scale);
});

test('zoomed in, the camera takes the place of the controls; a photo reports who uses a device, and all is as before', async () => {
  const { hall, venue } = await inHall();
  const hud = hall.layers[E_BIZWndZIndex.UI];
  // The result is a pair: whether the controls are shown, and whether the frame of the camera is.
  const zoom = async (scale: number): Promise<boolean[]> => {
    BIZCamera.tranToScale(venue, scale);
    await t.run(100);
    return [hud.active, !!hall.child('photo_bg')?.active];
  };
  expect(await zoom(1.53)).toEqual([false, true]);
  const frame = hall.child('photo_bg');
  // While a device project is being selected neither of the two is shown, although the view is
  // zoomed in.
  IAsync.dispatch(E_AsyncEvent.SelectDeviceProject, true);
  expect(await zoom(1.52)).toEqual([false, false]);
  IAsync.dispatch(E_AsyncEvent.SelectDeviceProject, false);
  // The items are evaluated from left to right: out, in again, and then the frame is looked up. It
  // has to be the same node as before and not a second one.
  expect([await zoom(1.5), await zoom(1.6), hall.child('photo_bg')]).toEqual([[true, false], [false, true], frame]);

  const customer = BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.GameLoginGive) as CustomerActor;
  // The camera follows the customer at each check, because a photo holds only what is in view. He
  // may need up to a minute until he uses a device.
  await t.until(() => {
    BIZCamera.moveToPos(customer, venue);
    return findUsers(hall.scene).getValues().flat().includes(1011);
  }, 60_000);
  const calls = vi.spyOn(MyServer.wsClient as NonNullable<typeof MyServer.wsClient>, 'callApi');
  t.tap(need(frame, 'btn_shot'));
  // The extra camera works only for the time of the shot; it must be off again and without a
  // target at the end.
  expect(ApiUtils.getCamera(-2)?.node.active).toBe(true);
  await t.run(1600);
  // Other photos and other customers may be in the report; one entry with customer 1011 is enough.
  const photos = expect.arrayContaining([{ deviceId: expect.any(Number), customerIdArr: expect.arrayContaining([1011]) }]);
  expect(calls).toHaveBeenCalledWith('task/PhotoTaskByClient', { photos }, expect.any(Number));
  t.tap(need(WndMgr.getWindowsByClass(WndPhotoResult), 'btn_ok'));
  await t.run(300);
  const camera = ApiUtils.getCamera(-2);
  // The controls are back, and the scene is in its usual group again. Had it stayed in the group
  // of the shot, later frames would be affected.
  expect([hud.active, hall.scene.groupIndex, camera?.node.active, camera?.target]).toEqual([true, 0, false, null]);
});

test('a photo quest shows the gesture where its device stands, and else leads to buying it', async () => {
  const { hall } = await inHall();
  const hint = (): SceneNode | null => NodeUtils.getChildByName(hall, 'gesture_hint');
  // The second number is the type of device that the quest asks for.
  await explain(E_TaskType.PhotoDevice, [0, E_BIZDeviceType.BoxingRing]);
  // With the device in place the gesture alone is shown, and no guide begins.
  expect([!!hint(), GuideWeak.inGuide]).toEqual([true, false]);
  // Where nobody stands.
  for (const type of ['start', 'end'] as const) t.touch(type, 1, 1);
  await t.run(100);
  expect(hint()).toBeNull();

  await explain(E_TaskType.PhotoDevice, [0, unbuilt().deviceType]);
  // For a missing device there is nothing to photograph, so the light goes to the button that
  // opens the strip of devices.
  expect([hint(), lit()?.name]).toEqual([null, 'dev_level_up_btn']);
  t.tap(need(hall, 'dev_level_up_btn'));
  await t.run(2000);
  // In the strip the guide has moved on to the purchase, for just the type that the quest names.
  expect([lit()?.name, GuideWeak.deviceConfig?.deviceType]).toEqual(['btn_unlock', unbuilt().deviceType]);
});

test('who wants the next board of the dice game is led from one missing device to the next', async () => {
  const { hall } = await inHall();
  // The level of the dice game is set to this hall, so the next board depends on the devices still
  // missing for the level after it.
  role.miniWorldMgr.level = FightHall;
  await t.run(200);
  await explain(E_TaskType.MWUnLuckBoard, []);
  expect(lit()?.name).toBe('dev_level_up_btn');
  t.tap(need(hall, 'dev_level_up_btn'));
  await t.run(2000);
  const missing = (): number => SDMiniWorld.getLevelLeftDeviceNum(role, FightHall + 1);
  const before = missing();
  // The lit button is the one that buys, so this tap buys a device.
  t.tap(lit() as SceneNode);
  await t.run(2000);
  // One device fewer is missing, and the light is on a buying button again without the player
  // asking anew.
  expect([missing(), lit()?.name]).toEqual([before - 1, 'btn_unlock']);
});

test('whoever was led to a device before finds what he can buy at the head of the strip', async () => {
  const { hall } = await inHall();
  // Within this test the name stands for a row of the table and hides the imported function. The
  // last row he owns is the one farthest from the head of the strip.
  const owned = hallDevices().findLast((row) => levelOf(row) > 0) ?? hallDevices()[0];
  await explain(E_TaskType.UnlockDevice, [rowOf(owned, 1)?.id ?? 0]);
  GuideWeak.giveUp();
  t.tap(need(hall, 'dev_level_up_btn'));
  await t.run(2000);
  const view = ScrollViewUtils.find(need(hall, 'device_unlock_box'));
  // Zero means not scrolled: the earlier guide must not decide where the strip opens.
  expect(view?.scrolled.y).toBe(0);
});

test('a jump to a device lights its card until the strip is put away', async () => {
  await inHall();
  JumpPageUtils.jumpToDevice(unbuilt());
  await t.run(2000);
  expect([lit()?.name, GuideMain.guideState.light?.hideMask]).toEqual(['device_box', false]);
  // Putting the strip away takes the light with it, since the lit card goes too.
  IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
  await t.run(100);
  expect(GuideMain.guideState.light).toBeNull();
});

test('each tap takes a step of a device, however late the answers come, and none too many', async () => {
  await inHall();
  const [row] = hallDevices().filter((one) => levelOf(one) === 1);
  const device = role.business.getVenue(FightHall)?.getDevice(row.id);
  await give((player) => {
    player.putRes(Coin, 1e7);
    // Seven steps are done, so three are left of the ten that this level has.
    assign(device, { subLevel: 7 });
  });
  JumpPageUtils.jumpToDevice(row);
  await t.run(2000);
  const button = need(lit() ?? null, 'btn_increase');
  // A refusal would reach the player as a tip, so the spy shows whether one came.
  const refuse = vi.spyOn(ProtoComTip, 'addComTip');
  // Each answer takes longer than all five taps together, so every tap must reckon with steps that
  // are not confirmed yet.
  server.trouble.delayMs = 1500;
  for (let taps = 0; taps < 5; taps++) {
    t.tap(button);
    await t.run(200);
  }
  server.trouble.delayMs = 0;
  await t.run(3000);
  // Five taps on three open steps end at 10 and not at 12, and the two too many bring no refusal.
  expect([device?.subLevel, refuse.mock.calls]).toEqual([10, []]);

  // Where a level has twice as many steps, half of its marks are lit, the third one in part.
  const level = rowOf(row, 1) ?? expect.fail();
  // Ten of twenty steps over five marks make four steps a mark: two marks are full, the third is
  // half done and paler, the others stay dark.
  level.subLevelNum = 20;
  await give((player) => player.putRes(Coin, 1e6));
  const marks = [1, 2, 3, 4, 5].map((i) => need(button.parent, `btn_${i}`));
  expect(marks.map(({ active, opacity }) => active && opacity === 255)).toEqual([true, true, false, false, false]);
  expect(marks.map(({ active }) => active)).toEqual([true, true, true, false, false]);
  // The row belongs to the shared table, so its number of steps is put back for the tests that
  // follow.
  level.subLevelNum = 10;
});

test('a hasty pair buys one device and not the next in its place, and a new level behind the last step waits for a finger that rests', async () => {
  await inHall();
  const venue = role.business.getVenue(FightHall) ?? expect.fail();
  const have = (ids: readonly number[]): Promise<void> =>
    give((player) => {
      player.putRes(Coin, 1e9);
      player.putProperty(E_PlayerPropertyId.Popularity, 1e6);
      // The keys are copied first, because the loop removes entries from the map they come from.
      for (const id of [...venue.getDeviceKeys()]) venue.removeDevice(id);
      // The devices start at level 1 with no step done.
      for (const id of ids) venue.putDevice(id, Device.create({ id, showLevel: 1, unlockTime: { 1: 1 } }));
    });
  const tap = async (row: number, ...pauses: number[]): Promise<void> => {
    const card = cellsOf(need(WndMgr.baseLayer, 'device_unlock_box/scroll_view_root'))[row];
    // The place is worked out once. When a purchase reorders the strip, the following taps hit
    // whatever card has moved into that place.
    const { x, y } = need(card, 'btn_unlock').toWorld({ x: 0, y: 0 });
    for (const pause of pauses) {
      for (const phase of ['start', 'end'] as const) t.touch(phase, x, y);
      await t.run(pause);
    }
  };
  await have([]);
  IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true);
  await t.run(1500);
  const counts: number[] = [];
  // Whoever taps on wants to buy on.
  for (const pauses of [
    [120, 900],
    [200, 900],
    [300, 300, 300, 900],
  ]) {
    await tap(0, ...pauses);
    counts.push(venue.getDeviceKeys().length);
  }
  // Pairs 120 and 200 milliseconds apart buy one device each, so the count goes to 1 and then 2.
  // Four taps 300 apart are meant, and buy four: 6.
  expect(counts).toEqual([1, 2, 6]);

  // The first by rank is left out and stays to be bought, so the device in question is looked for
  // in the second row.
  const [, next, ...others] = hallDevices().toSorted(byRank);
  await have([next, ...others].map(({ id }) => id));
  await t.run(300);
  const steps: number[][] = [];
  // Fourteen quick taps, a rest of 600 milliseconds, and then a single one.
  for (const pauses of [[...Array<number>(13).fill(150), 600], [600]]) {
    await tap(1, ...pauses);
    steps.push([levelOf(next), owned(next)?.subLevel ?? 0]);
  }
  // The quick taps fill the ten steps, and the surplus ones stop there. The tap after the rest
  // buys level 2, whose steps begin at 0.
  expect(steps).toEqual([
    [1, 10],
    [2, 0],
  ]);
});

test('the catalogue sells a device that the player lacks', async () => {
  await inHall();
  const { id } = unbuilt();
  await give((player) => player.putRes(Coin, 1e7));
  const wnd = WndDeviceLevelUp.open(FightHall, id);
  await t.run(2000);
  // The light marks the card of the device that was asked for, so the purchase is looked for
  // within it.
  t.tap(need(lit() ?? null, 'btn_unlock'));
  await t.until(() => !WndMgr.isWindowsInStack(wnd));
  // The purchase closes the catalogue, and the light must not stay behind without it.
  expect([role.business.getVenue(FightHall)?.getDevice(id)?.showLevel, GuideMain.guideState.light]).toEqual([1, null]);
});

test('the catalogue sells the next level of a device that is complete, also to who may have no more devices', async () => {
  await inHall();
  const [row] = hallDevices().filter((one) => levelOf(one) === 1);
  const experience = role.getRes(Experience);
  const tryWith = async (subLevel: number): Promise<number> => {
    await give((player) => {
      assign(player.business.getVenue(FightHall)?.getDevice(row.id), { subLevel });
      player.putProperty(E_PlayerPropertyId.Popularity, 1e6);
      player.putRes(Coin, 1e7);
      // Without experience the player may have no more devices, which must not keep him from a
      // higher level of one he has.
      player.putRes(Experience, 0);
    });
    WndDeviceLevelUp.open(FightHall, row.id, 2);
    // The details open on top of the catalogue and load their nodes later, so the wait is for
    // these.
    await t.until(() => WndMgr.getWindowsByClass(WndDeviceDetail)?.prefabUINodeLoaded);
    await t.run(600);
    t.tap(need(WndMgr.getWindowsByClass(WndDeviceDetail), 'btn_unlock'));
    await t.run(600);
    WndMgr.close(WndDeviceDetail);
    WndMgr.close(WndDeviceLevelUp);
    return levelOf(row);
  };
  // The order counts, as both work on the same device: with no step done it stays at level 1, with
  // all steps done it rises to 2.
  const levels = [await tryWith(0), await tryWith(rowOf(row, 1)?.subLevelNum ?? 0)];
  // The experience goes back before the check, so that a failure here does not spoil the tests
  // after it.
  await give((player) => player.putRes(Experience, experience));
  expect(levels).toEqual([1, 2]);
  // Nobody can buy for a hall that is still being built.
  const { AbilityChamber } = E_BIZVenueType;
  const { buildingTime, unlockTime } = role.business.getVenue(AbilityChamber) ?? expect.fail();
  const wnd = WndDeviceLevelUp.open(FightHall);
  await t.run(600);
  t.tap(need(wnd, `tab_${AbilityChamber}`));
  await t.run(100);
  // The hall has building time left and is not unlocked, and the tap on its tab does not turn to
  // its page.
  expect([buildingTime > 0, unlockTime, need(wnd, `page_${AbilityChamber}`).active]).toEqual([true, 0, false]);
  wnd.close();
});

test('themes turn by one page for a drag, at once, and by a tap beside the middle', async () => {
  const wnd = WndDeviceSuitMain.open(FightHall);
  await t.run(500);
  const page = async (): Promise<number> => {
    await t.run(400);
    // A page is 330 wide, and the content moves to the left as pages turn, hence the absolute
    // value: -330 is page 1.
    return Math.abs(need(wnd, 'content').x / 330);
  };
  const { x, y } = need(wnd, 'page_view_root').toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  // At 30 the page has turned already, with the finger still down. Going on to 200 must not turn
  // another.
  for (const dx of [30, 200]) {
    t.touch('move', x - dx, y);
    expect(await page()).toBe(1);
  }
  t.touch('end', x - 200, y);
  expect(await page()).toBe(1);
  // A tap 100 to the left of the middle leads back to page 0.
  for (const type of ['start', 'end'] as const) t.touch(type, x - 100, y);
  expect(await page()).toBe(0);
});

test('the board is sold only when it opens', async () => {
  const { MiniWorld } = E_ExtendBuilding;
  const extend = async (): Promise<boolean> => {
    const wnd = WndVenueOverview.open(0, MiniWorld);
    await t.run(600);
    // The cell is found by the name it shows, which means mini world.
    const cell = cellsOf(wnd.need('extend_page/scroll_view_root')).find((one) => textOf(one, 'name') === '迷你世界');
    t.tap(need(cell ?? null, 'btn_extend'));
    await t.run(300);
    wnd.close();
    // The log on the player tells whether the purchase went through, whatever the window shows.
    return role.overviewMgr.getExpansionLog(MiniWorld) > 0;
  };
  await give(({ guideMgr, overviewMgr, taskMgr }) => {
    // The board itself, its feature and the quest progress are all set back, so that neither an
    // earlier purchase nor an earlier unlock decides the result.
    overviewMgr.removeExpansionLog(MiniWorld);
    guideMgr.removeFeatureUnlockLog(E_GameFeature.MiniWorld);
    taskMgr.parse({ mainTask: { 1: { taskId: 1 } } }, false);
  });
  expect(await extend()).toBe(false);
  await give(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.MiniWorld, 1));
  expect(await extend()).toBe(true);
});

test('the overview puts a look to use that the player has', async () => {
  await give(({ settingsMgt }) => settingsMgt.putMansionSkinUnlock(E_MansionSkinType.DragonBoat, ITimer.getServerTime()));
  const wnd = WndVenueOverview.open(5);
  await t.run(600);
  // Looks that cannot be put to use have no visible button, so just the active ones are counted.
  const marks = (): SceneNode[] =>
    NodeUtils.getComponentBFS(wnd, PressButton)
      .map(({ node }) => node)
      .filter((node) => node.name === 'btn_replace' && node.activeInHierarchy);
  expect(marks()).toHaveLength(1);
  t.tap(marks()[0]);
  await t.run(300);
  // The choice has arrived in the player's own data and is not merely shown in the window.
  expect(role.playerInfo.mansionSkin).toBe(E_MansionSkinType.DragonBoat);
});

test('the menu unfolds for a quest that leads into it, and shows its entries as long as it cannot fold', async () => {
  const { mansion } = await atHome();
  // The menu starts folded, so the entry is there but cannot be seen.
  expect(need(mansion, 'message').activeInHierarchy).toBe(false);
  await explain(E_TaskType.RecvMsgRewardCount, []);
  expect(lit()?.name).toBe('message');

  GuideWeak.giveUp();
  mansion.close();
  const { Rank, OnlineRewards, FunctionPreview } = E_GameFeature;
  // Without these three features there is too little in the menu to fold. The screen is opened
  // anew to be built with what is left.
  for (const feature of [Rank, OnlineRewards, FunctionPreview]) MyServer.sdPlayer.guideMgr.removeFeatureUnlockLog(feature);
  const again = WndMansion.open();
  await t.run(600);
  // The button for unfolding is gone, and an entry shows without it.
  expect(['expend_node', 'backpack'].map((name) => need(again, name).activeInHierarchy)).toEqual([false, true]);

  // News don't cover them.
  const news = PopImpInfoLayer.add('客人来了');
  await t.run(600);
  const [strip, menu] = ['pop_imp_info_bg', 'unfolded'].map((name) => need(again, name));
  expect(strip.activeInHierarchy).toBe(true);
  const middle = (node: SceneNode): number => node.toWorld({ x: 0, y: 0 }).y;
  // Two boxes do not overlap when their middles are at least half of both heights apart: for 100
  // and 60 that is 80. One unit is allowed for rounding.
  expect(middle(menu) - middle(strip)).toBeGreaterThanOrEqual((menu.height + strip.height) / 2 - 1);

  // When they have been read their icon waits alone. Below another screen nobody reads them.
  const isFolded = (): boolean => !need(strip, 'text').active;
  await t.run(10_000);
  expect(isFolded()).toBe(true);
  PopImpInfoLayer.del(news);
  const later = PopImpInfoLayer.add('客人走了');
  // Each visit lasts longer than the ten seconds after which the first news folded. Still the
  // later news is unfolded, so time beneath another screen does not count as reading.
  for (let visit = 0; visit < 2; visit++) {
    const screen = WndPlayerMain.open();
    await t.run(11_000);
    screen.close();
    await t.run(600);
  }
  expect([strip.activeInHierarchy, isFolded()]).toEqual([true, false]);

  // They step aside for what passes by.
  QuestHintBoard.add(0, 101, E_QuestFromType.Achievement);
  await t.run(1000);
  // Noted while the hint passes by, because it is compared only after the strip has come back.
  const isAside = !strip.active;
  await t.run(3000);
  expect([isAside, strip.active]).toEqual([true, true]);
  PopImpInfoLayer.del(later);
});

test('what comes into a group at the left is shown for a moment, then the group gives the street back', async () => {
  const { guideMgr } = MyServer.sdPlayer;
  // Windows may open for the whole of this test, whatever else is going on.
  const quiet = vi.spyOn(WndUtils, 'mayOpen', 'get').mockReturnValue(true);
  // The feature is taken out before the home screen opens and put back after it, so that the entry
  // comes in before the player's eyes.
  guideMgr.removeFeatureUnlockLog(E_GameFeature.GameStrategy);
  const { mansion } = await atHome();
  const group = need(mansion, 'fu_li_layer');
  guideMgr.putFeatureUnlockLog(E_GameFeature.GameStrategy, ITimer.getServerTime());
  await t.until(() => group.active);
  await t.run(2000);
  // Two seconds after its arrival the group is still fully visible; three seconds later it has
  // folded by itself.
  expect(group.opacity).toBe(255);
  await t.run(3000);
  expect(group.active).toBe(false);
  quiet.mockRestore();
});
