/*
 * Drives the mansion's window without a screen and checks what the player sees and what his taps
 * do. The harness is started once for all tests and the tables are loaded after it; openMansion
 * then clears the old windows, opens a business for the given player and waits for the entry
 * effect. Taps and drags go through the harness to real nodes, time passes with its run, and what
 * leads to other pages is replaced by mocks. Several tests change static flags, limits or mocks
 * and put them back, as all of them share one process.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { CDLimitRankBasic, CDMainQuest, CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Activity, Business, E_Business, LimitRankActivity, Player, TaskInfo, UnRecruitCustomer } from '../../../src/data/struct';
import type { CustomerActor, VenueActor, VisitorActor } from '../../../src/data/struct_business';
import { platform, SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { GameMain } from '../../../src/game/GameMain';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BIZCustomerCreateFrom,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_EDWorldEventType,
  E_GameFeature,
  E_ResId,
  E_TaskType,
  E_UnRecruitCustomerType,
} from '../../../src/shared/enums';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { chooseSprint } from '../../../src/wnds/activity/sprint/sprints';
import { BIZActor } from '../../../src/wnds/business/data/BIZActor';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZMansion } from '../../../src/wnds/business/data/mansion/BIZMansion';
import { BIZVisitor } from '../../../src/wnds/business/data/mansion/BIZVisitor';
import { BIZLayer } from '../../../src/wnds/business/layers/BIZLayer';
import { BIZShowUtils, E_HeadShowPriority } from '../../../src/wnds/business/layers/BIZShowUtils';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { Passing } from '../../../src/wnds/com/Passing';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { answers, calls, openSampleBusiness } from '../../support/business';
import { loadTables } from '../../support/tables';
import '../../../src/features';
import '../../../src/game/GameInterface';

const { Mansion, FightHall } = E_BIZVenueType;
const t = await startHeadless({ scene: 'game' });
loadTables();
const entered = vi.fn();
// Replaced for the whole run, so that a tap on a door is recorded and the mansion stays open.
JumpPageUtils.enterVenue = entered;

class Cover extends Wnd {
  /**
   * A window that covers everything is what makes the mansion behind it stop drawing.
   */
  override fullScreen = true;
}

async function openMansion(player = samplePlayer(platform.now())) {
  WndMgr.clear();
  // The world has to exist before the window opens, because the window shows the business that is
  // current.
  const { mansion: venue, world } = openSampleBusiness(player);
  const wnd = WndMansion.open();
  // Until the entry effect is over the view still moves by itself, and taps would miss their
  // targets.
  await t.until(() => wnd.initMansionEffectDone);
  await t.run(100);
  return { wnd, world, venue, scene: wnd.scene, find: (name: string) => NodeUtils.need(wnd, name) };
}
const come = (): CustomerActor => BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
/**
 * Takes the label nearest to the node itself, breadth first, and an empty text if there is none.
 */
const textOf = (node: SceneNode): string => NodeUtils.getComponentBFS(node, TextLabel)[0]?.text ?? '';

// The mansion can ask for this log, so an empty one is kept ready as the answer.
answers['mini_world/MWGetLog'] = { isSucc: true, res: { logList: [] } };
beforeEach(() => {
  // The mock is shared by all tests, and its calls would add up from one to the next.
  entered.mockClear();
});

test('a tap on a door leads into the hall, unless the finger wanders or somebody stands before it', async () => {
  const { venue, scene, find } = await openMansion();
  const door = find(`door_${FightHall}`);
  t.tap(door);
  expect(entered.mock.calls.map(([hall]) => hall)).toEqual([FightHall]);
  // Taken before the drag, to compare the view with it afterwards.
  const { y, scale } = scene;
  t.drag(door, 0, -120);
  await t.run(1000);
  // The finger starts on the door but wanders 120 units, so the view moves and the door stays
  // shut.
  expect([entered.mock.calls.length, scene.y < y]).toEqual([1, true]);

  // Two fingers zoom, however they are lifted.
  t.touch('start', 300, 700, 1);
  t.touch('start', 400, 700, 2);
  // The fingers part from 100 to 300 units in ten small steps, as a real pinch does.
  for (let i = 1; i <= 10; i++) {
    t.touch('move', 300 - 10 * i, 700, 1);
    t.touch('move', 400 + 10 * i, 700, 2);
    t.step();
  }
  // Only the first finger is lifted; the second stays down at x = 500 and takes part in the next
  // pinch.
  t.touch('end', 200, 700, 1);
  expect(scene.scale).toBeGreaterThan(scale);
  // The one that comes back goes on with the other, and is no tap on the door under it.
  const before = scene.scale;
  const { x, y: up } = door.toWorld({ x: 0, y: 0 });
  // The finger returns right on the door, which would be a tap if the other one weren't still
  // down.
  t.touch('start', x, up, 1);
  t.touch('move', 480, 700, 2);
  expect(scene.scale).not.toBe(before);
  t.touch('end', x, up, 1);
  t.touch('end', 480, 700, 2);
  expect(entered).toHaveBeenCalledTimes(1);

  const visitor = BIZVisitor.create(venue, 1001) as VisitorActor;
  // Puts the visitor on the spot that the door covers in the scene. It is called again before each
  // touch, since he walks away in the meantime.
  const stand = (): unknown => Object.assign(visitor, NodeUtils.coverNodePos(door, scene, { x: 0, y: 0 }));
  stand();
  await t.run(500);
  stand();
  // He stays under the finger that drags the view.
  t.drag(door, 0, 40, 50);
  expect(visitor.visitor.clickCount).toBe(0);
  stand();
  // Ten units still count as a tap and forty don't. The tap goes to the visitor, and the door
  // behind him is not entered.
  t.drag(door, 0, 10, 50);
  expect([entered.mock.calls.length, visitor.visitor.clickCount]).toEqual([1, 1]);
});

test('behind another screen nobody is drawn, and afterwards all stand where they have come to', async () => {
  const { venue, scene, wnd } = await openMansion();
  const shown = (): number[] => scene.actorShows.getKeys();
  // One of them leaves while the mansion is covered and the other walks on, so both kinds of
  // change have to be caught up with.
  const [gone, stays] = [come(), come()];
  await t.run(500);
  // At first there is exactly one figure for each actor of the venue, devices and others included.
  expect(shown()).toEqual(venue.venue.actor.getKeys());
  const cover = Cover.open();
  await t.run(200);
  BIZActor.destroy(gone);
  const late = come();
  await t.run(500);
  // The world runs on behind the cover, but no figure is made for the newcomer.
  expect(shown()).not.toContain(late.uniqId);
  cover.close();
  await t.run(500);
  // The lists agree again: the newcomer has a figure, and the one who left has none.
  expect(shown()).toEqual(venue.venue.actor.getKeys());
  const view = scene.actorShows.get(stays.uniqId)?.showNode;
  // His figure stands where he is now and doesn't walk there from the place where it was last
  // drawn.
  expect([view?.x, view?.y]).toEqual([stays.x, stays.y]);
  wnd.close();
});

test('over a head only what matters most is shown, and it goes with him', async () => {
  const { scene } = await openMansion();
  const actor = come();
  await t.run(500);
  const { OrientedEvent, SpeakWord, CustomerSkill } = E_HeadShowPriority;
  const [wish, word, skill] = [OrientedEvent, SpeakWord, CustomerSkill].map((priority) => {
    // The enum gives back the name of its number, so that a node can be recognised by its name
    // below.
    const node = new SceneNode(E_HeadShowPriority[priority]);
    BIZShowUtils.addActorHeadShow(actor, node, scene, { priority, ignoreVisibility: true });
    return node;
  });
  // Only one node may be active at a time. A destroyed one is still in this list and is sorted out
  // by isValid.
  const seen = (): string[] => [wish, word, skill].filter(({ isValid, active }) => isValid && active).map(({ name }) => name);
  await t.run(100);
  expect(seen()).toEqual(['SpeakWord']);
  // When the most important node goes, the next in rank takes its place without being added again.
  word.destroy();
  await t.run(100);
  expect(seen()).toEqual(['CustomerSkill']);
  // Also to where his figure can't be seen.
  actor.x = 5000;
  await t.run(100);
  // The node follows the actor himself and not his figure, which isn't drawn so far outside the
  // view.
  expect(skill.x).toBe(actor.x);
  BIZActor.destroy(actor);
  await t.run(100);
  // Nodes still waiting for their turn go with the actor too, and not only the one that is shown.
  expect([wish.isValid, skill.isValid]).toEqual([false, false]);
});

test('the controls grow with what the player has reached, and offer no sales while a platform looks at them', async () => {
  const names = ['player_name', 'diamond', 'btn_go_buy', 'store', 'vip', 'zhaomu', 'yingxiong', 'guild', 'main_task_info', 'battle'];
  const shown = async (player: Player): Promise<string[]> => {
    const { find } = await openMansion(player);
    // Asks for the whole chain of parents, since a button can be switched off together with the
    // group it is in.
    return names.filter((name) => find(name).activeInHierarchy);
  };
  // He has opened the mansion and nothing else, so all controls that hang on a feature are hidden.
  const beginner = Player.create({ playerId: 'new', business: { venue: { [Mansion]: { unlockTime: 1 } } } });
  expect(await shown(beginner)).toEqual(['player_name', 'diamond']);
  const player = samplePlayer(platform.now());
  for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, 1);
  expect(await shown(player)).toEqual(names);
  // The flag is read while the window is built, so the mansion is opened anew for each check. It
  // is static and has to be put back for the tests that follow.
  GameParamUtils.isAuditingVersion = true;
  expect(await shown(player)).toEqual(names.filter((name) => !['btn_go_buy', 'store', 'vip', 'guild'].includes(name)));
  GameParamUtils.isAuditingVersion = false;
});

test('without a server the way into the battles leads straight to the boss', async () => {
  const player = samplePlayer(platform.now());
  // Without this feature the button is hidden and can't be tapped.
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, 1);
  const { find } = await openMansion(player);
  const fight = vi.spyOn(pages.battle, 'open').mockImplementation(() => {});
  // The flag counts at the moment of the tap, so it is switched back right after it.
  GameMain.UnUseServer = true;
  t.tap(find('battle'));
  GameMain.UnUseServer = false;
  // One call without arguments: no chapter or level is handed over.
  expect(fight.mock.calls).toEqual([[]]);
  fight.mockRestore();
});

test('the income stands at the top, coins count up to what the player has, and vitality counts when it has landed', async () => {
  const { wnd, world, find } = await openMansion();
  const { sdPlayer } = MyServer;
  // Functions and not texts, because the labels are read again after every stretch of time.
  const [coins, vitality] = [() => textOf(find('coin_value')), () => textOf(NodeUtils.need(find('vitality'), 'num_word'))];
  expect([coins(), vitality()]).toEqual(['50,000', '80']);
  const income = SDBusiness.getIncomePerMin(sdPlayer).get(E_ResId.Coin) ?? 0;
  expect(income).toBeGreaterThan(0);
  // Lines without income are switched off and not removed, so only the active ones are compared.
  expect(
    find('venue_add_res_minute')
      .children.filter(({ active }) => active)
      .map(textOf),
  ).toEqual([`${Math.floor(income)}/分`]);
  sdPlayer.putRes(E_ResId.Coin, 51_000);
  // The account already holds 51,000; this event makes the label catch up with it.
  IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffect, 1000, E_ResId.Coin);
  await t.run(300);
  // The comma has to go before the text can become a number. One is enough below a million.
  expect(Number(coins().replace(',', ''))).toBeGreaterThan(50_100);
  expect(Number(coins().replace(',', ''))).toBeLessThan(51_000);
  await t.run(700);
  // The count takes about a second and ends on the exact sum, with no remainder from rounding.
  expect(coins()).toBe('51,000');

  // What the server has not heard of yet counts, and what comes at once stands in one number.
  sdPlayer.business.income.unConfirm.putRes(E_ResId.Coin, 700);
  // Two amounts in the same moment are shown as a single +700 and not as two numbers on top of
  // each other.
  for (const amount of [300, 400]) IAsync.dispatch(E_AsyncEvent.UpdateGoldMinEffect, amount, E_ResId.Coin);
  await t.run(50);
  expect(Number(coins().replace(',', ''))).toBeGreaterThanOrEqual(51_000);
  expect(find('coin').children.map(textOf)).toContain('+700');

  // The data changes at once, but the label keeps its 80 until the five units have flown to it.
  sdPlayer.putRes(E_ResId.Vitality, 85);
  world.dispatch(E_BIZWorldEvent.CustomerSkillAddVitality, come(), 5, 5);
  await t.run(1000);
  expect(vitality()).toBe('80');
  await t.run(1000);
  expect(vitality()).toBe('85');
  wnd.close();
});

test('a tap on the main quest claims its reward once, or shows where to go on', async () => {
  const player = samplePlayer(platform.now());
  for (const feature of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(feature, 1);
  const { find } = await openMansion(player);
  const panel = find('main_task_info');
  const seen = (): boolean[] => ['doing_bg', 'done_bg'].map((name) => find(name).activeInHierarchy);
  // The quest of the sample player isn't done yet, so a tap on the panel starts the weak guide.
  expect(seen()).toEqual([true, false]);
  t.tap(panel);
  expect(GuideWeak.inGuide).toBe(true);
  // The guide would stay active and catch the taps that follow.
  GuideWeak.giveUp();

  // Looks for a quest whose target the sample player has reached already, so that it is done as
  // soon as it is set.
  const done = CDMainQuest.dataMap.getValues().find(({ questType, target }) => questType === E_TaskType.RecruitCustomer && target <= 200);
  player.taskMgr.mainTask.clear();
  player.taskMgr.mainTask.put(done?.questId ?? 0, TaskInfo.create({ taskId: done?.questId }));
  await t.run(300);
  expect(seen()).toEqual([false, true]);
  // Emptied in place, since the support module writes into this very array.
  calls.length = 0;
  t.tap(panel);
  // The second tap comes before the answer to the first, and must not claim the reward again.
  t.tap(panel);
  await t.run(100);
  expect(calls.filter(([path]) => path === 'task/RecvTaskReward').length).toBe(1);
  expect(GuideWeak.inGuide).toBe(false);

  // Behind the last quest there is nothing to claim.
  player.taskMgr.mainTask.clear();
  await t.run(3000);
  // Without any quest the panel looks like one in progress, and a tap sends no request.
  expect(seen()).toEqual([true, false]);
  calls.length = 0;
  t.tap(panel);
  await t.run(100);
  expect(calls.filter(([path]) => path === 'task/RecvTaskReward')).toEqual([]);
});

test('whatever else passes waits for the words that customers are coming, which leave a dialog its title', async () => {
  await openMansion();
  const isSeen = (): boolean => t.drawn().some(({ text }) => text === '一大波顾客来袭！');
  IAsync.dispatch(E_AsyncEvent.PlayCustomerComeAni);
  await t.run(2500);
  // While the words are on screen they hold Passing, and that is what makes other passing messages
  // wait.
  expect([Passing.isTaken, isSeen()]).toEqual([true, true]);
  const dialog = WndConfirmDialog.open('提示', '好吗？');
  await t.run(500);
  // The words are only hidden under the dialog; they are not over, and come back when it closes.
  expect(isSeen()).toBe(false);
  dialog.close();
  await t.run(100);
  expect(isSeen()).toBe(true);
});

test('customers whom the player is owed come in one by one, and wait while the house is full', async () => {
  const player = samplePlayer(platform.now());
  // Whoever has no kind comes as one of the usual.
  const owed = UnRecruitCustomer.create({ unRecruitCustomer: { 0: 2, 1012: 1 } });
  player.business.customerMgr.putUnRecruitCustomer(E_UnRecruitCustomerType.DrawCard, owed);
  const { venue } = await openMansion(player);
  // The spy lets the real method run and only records where each customer came from and of which
  // kind he is.
  const counted = vi.spyOn(BIZCustomer, 'updateCustomerCreateCount');
  const left = (): number => owed.getUnRecruitCustomerValues().reduce((sum, count) => sum + count, 0);
  const told = vi.fn();
  IAsync.on(E_AsyncEvent.ReceiveCustomerLimitMessage, venue, told);
  const { venueCustomerMaxCount: most } = BIZCustomer;
  // A limit of zero means that the house is full even without anybody in it.
  BIZCustomer.venueCustomerMaxCount = 0;
  await t.run(4000);
  // Nobody has come in, and within four seconds the player is told only once how many are on their
  // way.
  expect([left(), told.mock.calls]).toEqual([3, [['还有3位顾客正在来的路上']]]);
  BIZCustomer.venueCustomerMaxCount = most;
  await t.run(500);
  // With room again one comes within half a second, not all three together.
  expect(left()).toBe(2);
  await t.run(4000);
  const kinds = counted.mock.calls.flatMap(([, source, kind]) => (source === E_UnRecruitCustomerType.DrawCard ? kind : []));
  // The two of kind 0 have come as 1011. Sorting makes the order in which they came irrelevant.
  expect([left(), kinds.sort()]).toEqual([0, [1011, 1011, 1012]]);
  counted.mockRestore();
});

test('a heap of trash is cleared by a tap of its own', async () => {
  const { world, wnd } = await openMansion();
  const hall = world.getVenue(FightHall) as VenueActor;
  // The hall's layer is added to the open window by hand, because entering a hall is mocked in
  // these tests.
  const scene = new BIZLayer(hall);
  wnd.addChild(scene, 10);
  scene.init();
  await t.run(100);
  const open = vi.spyOn(pages.cleanTrash, 'open').mockReturnValue(undefined);
  const heap = NodeUtils.need(scene, 'trash_1');
  // The point of the touch is taken from the first part of the heap, so it surely lies on it.
  const { x, y } = heap.children[0];
  const touches = hall.useEvent();
  // Sends a whole touch through the events of the hall: down on the heap, a move by dx, and up
  // with the actor who was hit, if any.
  const touch = (dx: number, tapped: CustomerActor | null = null): void => {
    touches.dispatch(E_EDWorldEventType.TouchStart, [{ x, y }]);
    touches.dispatch(E_EDWorldEventType.TouchMove, [
      { x: x + dx, y },
      { x: dx, y: 0 },
    ]);
    touches.dispatch(E_EDWorldEventType.TouchEnd, [{ x: x + dx, y }, tapped]);
  };
  // Ten units make it a drag, and a customer under the finger goes before the heap. Neither may
  // open the page.
  touch(10);
  touch(0, come());
  expect(open).not.toHaveBeenCalled();
  // One unit less than above is still a tap.
  touch(9);
  expect(open.mock.calls.map(([{ id }]) => id)).toEqual([1]);
  // The log alone changes nothing on screen; the event tells the layer to look at it, and the heap
  // then vanishes within a second and a half.
  MyServer.sdPlayer.business.putTrashCleanLog(1, true);
  IAsync.dispatch(Business.EVENT_ID, 0, E_Business.TRASH_CLEAN_LOG);
  await t.run(1500);
  expect(heap.isValid).toBe(false);
});

test('the hand for a quest about visitors finds one, wherever the player looks', async () => {
  const player = samplePlayer(platform.now());
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.Visitor, 1);
  // The hand depends on the kind of the current quest, so the first row of the wanted kind becomes
  // the only quest.
  const quest = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.ClickRecruitCustomer);
  player.taskMgr.mainTask.clear();
  player.taskMgr.mainTask.put(quest?.questId ?? 0, TaskInfo.create({ taskId: quest?.questId }));
  const { venue, scene } = await openMansion(player);
  GuideWeak.init();
  // Moves the view away from the visitors, so that the guide has to bring it back.
  scene.y = -700;
  await t.run(3000);
  // Read after the wait and not taken as -700, since the view may have settled somewhere else.
  const top = scene.y;
  GuideWeak.checkGuide();
  await t.run(3000);
  const lit = GuideMain.guideState.light?.node;
  expect([scene.y > top, lit?.name]).toEqual([true, 'nearest_visitor']);
  // Visitors walk, so the light has to be at the place of one of them at this very moment.
  expect(venue.venue.getVisitorValues().some(({ x }) => x === lit?.x)).toBe(true);
  GuideWeak.giveUp();
});

test.each([
  ['the heroes', 6, 'yingxiong'],
  ['recruiting, while he lacks some', 5, 'zhaomu'],
])('the quest for six leaders leads to %s', async (_, owned, button) => {
  const player = samplePlayer(platform.now());
  for (const feature of [E_GameFeature.Hero, E_GameFeature.Recruitment]) player.guideMgr.putFeatureUnlockLog(feature, 1);
  // Removes the heroes beyond the wanted number. slice gives a list of its own, so removing them
  // doesn't disturb the loop.
  for (const id of player.heroMgr.getHeroKeys().slice(owned)) player.heroMgr.removeHero(id, true);
  // With a coupon he can recruit at once, so that way is open to him in both rows.
  player.putRes(E_ResId.DrawCoupon, 1);
  player.taskMgr.mainTask.clear();
  player.taskMgr.mainTask.put(8013, TaskInfo.create({ taskId: 8013 }));
  await openMansion(player);
  GuideWeak.init();
  GuideWeak.checkGuide();
  await t.run(1000);
  // Six heroes are enough for the quest, which leads to them; with five he is sent to get another.
  expect(GuideMain.guideState.light?.node?.name).toBe(button);
  GuideWeak.giveUp();
});

test('of the ranking sprints the button shows one that lasts, and of these the next to end', () => {
  const now = ITimer.getServerTime();
  // The sprints are stored under serverRankType, so three rows of different types are needed; two
  // of the same type would overwrite each other.
  const [a, b, c] = CDLimitRankBasic.dataMap
    .getValues()
    .filter(({ serverRankType }, i, all) => all.findIndex((one) => one.serverRankType === serverRankType) === i);
  // The times are offsets from now, so that -10 has passed and 100 is still to come.
  const choose = (...sprints: [row: CDLimitRankBasic, start: number, end: number, show: number][]): unknown => {
    const { activityMgr } = MyServer.sdPlayer;
    activityMgr.limitRankActivity.clear();
    for (const [row, start, end, show] of sprints) {
      const { serverRankType: key, id } = row;
      activityMgr.putLimitRankActivity(key, LimitRankActivity.create({ id, startTime: now + start, endTime: now + end }));
      activityMgr.putActivityInfo(key, Activity.create({ showTime: now + show }));
    }
    return chooseSprint();
  };
  expect(choose()).toBe(null);
  // Not begun yet: the start lies 10 ahead, though it may already be shown.
  expect(choose([a, 10, 100, 200])).toBe(null);
  // c is over, and of the two that last b ends first, after 50 instead of 100.
  expect(choose([a, -10, 100, 200], [b, -10, 50, 200], [c, -10, -5, 200])).toBe(b);
  // When none lasts, one that has ended still counts as long as its showTime hasn't passed, as
  // that of b has.
  expect(choose([a, -10, -5, 200], [b, -10, -5, -5])).toBe(a);
  // a would last for another 50, but its showTime has passed, and so b is chosen although it has
  // ended.
  expect(choose([a, -10, 50, -5], [b, -10, -5, 200])).toBe(b);
});
