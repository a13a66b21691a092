/*
 * Opens the street window in a headless engine and handles it like a player: taps, drags, two
 * fingers and scrolling, with time moved on by t.run. openStreet fills the player with sample
 * data, lets the test change it, opens the window and waits until the shops stand. Results are
 * read from nodes, from the windows in the stack, from events and from the requests in calls.
 * Engine, tables, window stack and player data are shared by the tests, so windows are cleared
 * before each one and the player is set up anew on opening.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { IAsync } from '../../../src/api/event/IAsync';
import { Button } from '../../../src/api/nodes/button/Button';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDBlockBuilding, CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Building, E_Building, GameReward } from '../../../src/data/struct';
import { platform, SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZStreetBuilding,
  E_BIZWorldEvent,
  E_BIZZIndex,
  E_EDWorldEventType,
  E_GameFeature,
  E_ResId,
  E_TaskType,
} from '../../../src/shared/enums';
import { BUILDING } from '../../../src/wnds/accredit/Place';
import { WndAccreditExtraPage } from '../../../src/wnds/accredit/WndAccreditExtraPage';
import { BIZCamera } from '../../../src/wnds/business/common/BIZCamera';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { SPOTS } from '../../../src/wnds/business/street/shopSpots';
import { WndBuildingUnlockComplete } from '../../../src/wnds/business/street/WndBuildingUnlockComplete';
import { WndStreet } from '../../../src/wnds/business/street/WndStreet';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import {
  STREET_EVENT_SCROLL_BUILDING_IN_VIEW,
  STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE,
} from '../../../src/wnds/new_guide/guideEvents';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { WndStreetBuildingBuild } from '../../../src/wnds/street/WndStreetBuildingBuild';
import { WndStreetBuildingInside } from '../../../src/wnds/street/WndStreetBuildingInside';
import { ButtonActiveUtils } from '../../../src/wnds/utils/ButtonActiveUtils';
import { finishTime } from '../../../src/wnds/utils/shopStage';
import { calls, openSampleBusiness } from '../../support/business';
import { loadTables } from '../../support/tables';
import '../../../src/features';
import '../../../src/game/GameInterface';

const { Barbecue, EquipmentStore, TattooStore, ArcadeHall, SkatePark } = E_BIZStreetBuilding;
/**
 * Started once for the whole module, since the tests share the engine and its window stack.
 */
const t = await startHeadless({ scene: 'game' });
loadTables();

/**
 * The change runs after the sample player is in place and before the window opens, so the window
 * is built from the changed records. Loading takes time, hence the wait for both the resources and
 * the shops before a test looks for nodes.
 */
async function openStreet(change?: () => void) {
  WndMgr.clear();
  const { street: venue, world } = openSampleBusiness(samplePlayer(platform.now()));
  change?.();
  const wnd = WndStreet.open();
  await t.until(() => wnd.scene.unLoadedResCount <= 0 && wnd.streetScene.shops.size > 0);
  await t.run(100);
  // Sends the touch straight to the venue with a position in the street, past the nodes. What
  // hangs over the street, such as signs and buttons, has to be touched with t.tap instead.
  const touch = (type: E_EDWorldEventType, x: number, y: number) => venue.useEvent().dispatch(type, [{ x, y }]);
  return { wnd, venue, world, touch, scene: wnd.streetScene, find: (name: string): SceneNode => NodeUtils.need(wnd, name) };
}
/**
 * The cast hides a missing record, so the id must be one that the player holds.
 */
const recordOf = (id: number): Building => MyServer.sdPlayer.business.streetMgr.getBuilding(id) as Building;
const isOpen = (wnd: Parameters<typeof WndMgr.isWindowsInStack>[0]): boolean => WndMgr.isWindowsInStack(wnd);

// openStreet clears the windows as well, because one test opens the street several times over.
beforeEach(() => WndMgr.clear());

/** The shop is ready in two seconds. */
function build(): void {
  const { streetMgr } = MyServer.sdPlayer.business;
  // The record must be in place before the next step, as finishTime is given only the id of the
  // shop.
  streetMgr.putBuilding(TattooStore, Building.create({ id: TattooStore, level: 1, buildingTime: ITimer.getServerTime() }));
  // Moves the start back by the time still left less 2000 ms. If 60000 ms were left, the start
  // goes back by 58000 and the end is 2000 ms away.
  recordOf(TattooStore).buildingTime -= finishTime(TattooStore) - ITimer.getServerTime() - 2000;
}

test('a shop is built, unwrapped by the player and celebrated; those that were open before are just there', async () => {
  const { world, find, wnd } = await openStreet(build);
  const lights: number[] = [];
  world.on(E_BIZWorldEvent.UnlockStreetBuildingLight, lights, (ms: number) => lights.push(ms));
  // Three marks of the stage: how visible the house is, whether the lot is still shown, and
  // whether a building site stands in the window.
  const looks = () => [find('wenshenguan_node').opacity, find('wenshenguan_daikaifa').active, !!NodeUtils.getChildByName(wnd, 'site')];
  expect([looks(), isOpen(WndBuildingUnlockComplete)]).toEqual([[0, true, true], false]);

  // Three seconds go past the end of the two-second building time. The site and the lot are gone,
  // but the house stays invisible until the player taps.
  await t.run(3000);
  expect(looks()).toEqual([0, false, false]);
  // Looks at the text really drawn, so a label that is active but not painted would not count.
  const isOffered = (): boolean => t.drawn().some(({ text }) => text === '点击开业');
  expect(isOffered()).toBe(true);
  t.tap(find('building_wait_open/box'));
  await t.run(50);
  expect(calls.filter(([path]) => path.endsWith('BuildingUnlockComplete'))).toEqual([
    ['business/building/BuildingUnlockComplete', { buildingId: TattooStore }],
  ]);
  // The test sets the new unlock time itself. It has to be in the record before the event goes
  // out, since whoever hears the event reads the record.
  recordOf(TattooStore).unlockTime = ITimer.getServerTime();
  IAsync.dispatch(Building.EVENT_ID, TattooStore, E_Building.UNLOCK_TIME);
  await t.run(200);
  // After 200 ms the house is visible and one light of 1200 ms has been announced, but the
  // celebration window must still hold back; 400 ms later it is there.
  expect([looks(), lights, isOpen(WndBuildingUnlockComplete)]).toEqual([[255, false, false], [1200], false]);
  expect(isOffered()).toBe(false);
  await t.run(400);
  expect(isOpen(WndBuildingUnlockComplete)).toBe(true);
  const celebration = WndMgr.getWindowsByClass(WndBuildingUnlockComplete) as SceneNode;
  await t.run(1200);
  t.tap(NodeUtils.need(celebration, 'click_layer'));
  await t.run(50);
  expect(isOpen(WndBuildingUnlockComplete)).toBe(false);
});

test('a drag that begins on a coin moves the street as far as the finger', async () => {
  const { scene, venue } = await openStreet();
  const [shop] = venue.venue.street?.getBuildingValues() ?? [];
  BIZReward.addBuildingFlyPay(venue, shop, null, GameReward.create({ res: { [E_ResId.Coin]: 500 } }));
  // Among the children of this layer the coin is found by passTouches, the flag of nodes that take
  // a touch and let it through.
  const coin = (): SceneNode | undefined => scene.layers[E_BIZZIndex.ActorCover].children.find((one) => one.passTouches);
  await t.until(coin);
  // The coin must be in view before it can be touched, and the starting x is read only after this
  // move.
  BIZCamera.moveToPos(coin() as SceneNode, venue);
  const { x } = scene;
  t.drag(coin() as SceneNode, 80, 0);
  expect(Math.round(scene.x - x)).toBe(80);
});

test('the view moves to the coins at which the hand points', async () => {
  const { scene, venue } = await openStreet();
  const shop = venue.venue.street?.getBuilding(SkatePark) ?? expect.fail();
  // Looks at the mirrored side of the street, so that the coins lie out of view; wasInView below
  // proves that they do.
  BIZCamera.moveToPos({ x: -shop.x, y: shop.y }, venue);
  BIZReward.addBuildingFlyPay(venue, shop, null, GameReward.create({ res: { [E_ResId.Coin]: 500 } }));
  await t.run(2000);
  // Takes the last matching entry whose node is really on display, as entries of other targets are
  // in the same collection.
  const coin = [...weakNodes].findLast(({ node, questTypes }) => questTypes.includes(E_TaskType.GetResCount) && node.activeInHierarchy);
  // Measured in the space of the scene's parent, where 0 is the middle of the screen, so half the
  // screen width to either side is in view.
  const isInView = (): boolean => Math.abs(NodeUtils.coverNodePos(coin?.node ?? expect.fail(), scene.parent ?? scene).x) < WndMgr.sw / 2;
  const wasInView = isInView();
  // An entry may have no reveal. Nothing would move then, and the second half of the check would
  // fail.
  coin?.reveal?.();
  await t.run(1000);
  expect([wasInView, isInView()]).toEqual([false, true]);
});

test('a tap on an open shop offers the way in, on its sign the building of one; a drag or a second finger is no tap', async () => {
  const { scene, touch, find, venue } = await openStreet();
  const { TouchStart, TouchMove, TouchEnd } = E_EDWorldEventType;
  const shop = scene.shops.get(EquipmentStore)?.house as SceneNode;
  const [x, y] = [shop.x, shop.y + 100];
  const shown: number[] = [];
  IAsync.on(E_AsyncEvent.ShowBuildingButton, scene, (id) => void shown.push(id));
  const menu = find('building_menu');
  // The pair tells the two effects apart: the menu opens on a finished tap, while the house grows
  // as soon as it is pressed.
  const look = () => [menu.active, shop.scale > 1];

  // Holding for half a second enlarges the house but does not open the menu.
  touch(TouchStart, x, y);
  await t.run(500);
  expect(look()).toEqual([false, true]);
  // Moving 40 aside ends the press: the house shrinks back, and lifting the finger shows nothing.
  touch(TouchMove, x + 40, y);
  touch(TouchEnd, x + 40, y);
  await t.run(500);
  expect([look(), shown]).toEqual([[false, false], []]);

  touch(TouchStart, x, y);
  // The zoom is announced while the first finger is still down, so the press has to be dropped,
  // and the end of the second finger must not finish it.
  venue.dispatch(E_BIZActorEvent.VenuePlayerZoom);
  touch(TouchStart, 0, -900);
  touch(TouchEnd, 0, -900);
  await t.run(50);
  expect(shown).toEqual([]);

  touch(TouchStart, x, y);
  touch(TouchEnd, x, y);
  await t.run(50);
  expect([menu.active, shown]).toEqual([true, [EquipmentStore]]);
  // t.tap needs its node on the screen, so the view is brought to the shop and given three seconds
  // to get there.
  scene.scrollTo(EquipmentStore, true);
  await t.run(3000);
  t.tap(menu);
  await t.run(50);
  expect(isOpen(WndStreetBuildingInside)).toBe(true);
  WndMgr.close(WndStreetBuildingInside);

  scene.scrollTo(ArcadeHall, true);
  await t.run(3000);
  // The sign of another shop leads to the window for building instead of the one inside.
  t.tap(find('jiejiting_build/paizi'));
  await t.run(50);
  expect(isOpen(WndStreetBuildingBuild)).toBe(true);
});

test('what hangs over a shop leads into it like its house', async () => {
  // Barbecue stays the one open shop of the sample, so tips and boards of other shops cannot be
  // mistaken for its own.
  const { scene, find } = await openStreet(() => {
    for (const { id } of MyServer.sdPlayer.business.streetMgr.getBuildingValues())
      assign(recordOf(id), { unlockTime: id === Barbecue ? 1 : 0 });
    const { business, guideMgr } = MyServer.sdPlayer;
    // The second one is of a later release: it has no place here, though it could do with a hero, too.
    for (const id of [Barbecue, 99]) business.streetMgr.putBuilding(id, Building.create({ id, level: id, buildingTime: 1, unlockTime: 1 }));
    guideMgr.putFeatureUnlockLog(E_GameFeature.StreetWork, 1);
    // This map is static and outlives a test; entries left from earlier ones could keep the tip
    // from showing.
    ButtonActiveUtils.popTipsShowMap.clear();
  });
  const [menu, tip] = [find('building_menu'), find('accredit_pop_tip')];
  // Several siblings may bear this name, so the active one is picked.
  const board = tip.parent?.children.find(({ name, active }) => active && name === 'building_info') as SceneNode;
  for (const sign of [tip, board]) {
    scene.scrollTo(Barbecue, true);
    await t.run(3000);
    expect(sign.activeInHierarchy).toBe(true);
    t.tap(sign);
    await t.run(50);
    // The menu takes the shop's own info spot and the tip gives way to it.
    expect([menu.active, menu.x, menu.y, tip.active]).toEqual([true, ...SPOTS[Barbecue].info, false]);
    // Puts the menu away again; otherwise the second round would find it open already and prove
    // nothing.
    IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
  }
});

test('a quest for any shop leads to one lot, and nowhere while the last one is being built', async () => {
  // An empty param means that the quest names no particular shop.
  const row = CDMainQuest.dataMap.getValues().find(({ questType, param }) => questType === E_TaskType.UnlockBuilding && !param.length);
  // Works on a copy, because its target is changed below and the row of the table must stay as it
  // is.
  const quest = assign(new CDMainQuest(), { ...row });
  GuideWeak.taskConfig = quest;
  // Opens a fresh street in which the shops the player has are unlocked, applies the change and
  // names the visible nodes that serve the quest. An empty list means that the hand has nowhere to
  // point.
  const leadsTo = async (change = (): void => {}): Promise<string[]> => {
    await openStreet(() => {
      for (const { id } of MyServer.sdPlayer.business.streetMgr.getBuildingValues()) recordOf(id).unlockTime = 1;
      change();
    });
    return [...weakNodes].filter((entry) => entry.node.activeInHierarchy && servesQuest(entry, quest)).map(({ node }) => node.name);
  };
  expect(await leadsTo()).toEqual([expect.stringMatching(/_build$/)]);
  // The shop under construction will fulfil the quest when it is done, so no other lot is offered.
  expect(await leadsTo(build)).toEqual([]);
  // More can be built meanwhile.
  quest.target = MyServer.sdPlayer.business.streetMgr.getBuildingKeys().length + 1;
  // The target is now one more than the shops of the last opening, the one being built included,
  // so that one no longer suffices. The resources make sure that a further lot can be paid for.
  const grow = (): void => {
    for (const id of [E_ResId.Coin, E_ResId.Experience]) MyServer.sdPlayer.putRes(id, 1e9);
    build();
  };
  expect(await leadsTo(grow)).toEqual([expect.stringMatching(/_build$/)]);
});

test('heroes are stationed in a shop from its menu, once that is unlocked', async () => {
  const { scene, find } = await openStreet();
  const { guideMgr } = MyServer.sdPlayer;
  // The menu is hidden before it is shown, so that it is set up again with the changed unlock
  // state.
  const offered = async (unlockTime: number): Promise<boolean> => {
    guideMgr.putFeatureUnlockLog(E_GameFeature.Accredit, unlockTime);
    IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
    IAsync.dispatch(E_AsyncEvent.ShowBuildingButton, EquipmentStore);
    await t.run(50);
    return find('btn_accredit').activeInHierarchy;
  };
  scene.scrollTo(EquipmentStore, true);
  await t.run(3000);
  // The entries are evaluated from left to right: the locked case comes first, and the second
  // leaves the button there for the tap.
  expect([await offered(0), await offered(1)]).toEqual([false, true]);
  t.tap(find('btn_accredit'));
  await t.run(50);
  expect(WndMgr.getWindowsByClass(WndAccreditExtraPage)).toMatchObject({ place: { kind: BUILDING, id: EquipmentStore } });
  // The button sits in the menu, whose own tap leads inside; pressing the button must not do that
  // too.
  expect(isOpen(WndStreetBuildingInside)).toBe(false);
});

test('each shop of the tables stands there', async () => {
  const { scene } = await openStreet();
  // Sorted as numbers, since sort without a function compares as text and would put 10 before 9.
  // Comparing whole lists finds missing shops as well as surplus ones.
  expect([...scene.shops.keys()].sort((a, b) => a - b)).toEqual(CDBlockBuilding.dataMap.getKeys());
});

test('a park is touched on its ground only, a house on all of its picture', async () => {
  const { shops } = (await openStreet()).scene;
  const hits = (id: number): unknown[] => {
    const shop = shops.get(id);
    const house = shop?.house;
    const { x, y, width } = house as SceneNode;
    // One point lies 100 above the foot of the picture, the other in its lower right corner. For a
    // house at x 0 that is 400 wide, the second has x 195.
    return [shop?.contains({ x, y: y + 100 }), shop?.contains({ x: x + width / 2 - 5, y: y + 5 })];
  };
  // The corner belongs to the picture but not to the ground of the park, so the two shops differ
  // there.
  expect([hits(E_BIZStreetBuilding.SkatePark), hits(EquipmentStore)]).toEqual([
    [true, false],
    [true, true],
  ]);
});

test('the view moves to a shop once, however often it is asked, and tells when it is there', async () => {
  const { scene } = await openStreet();
  let done = 0;
  IAsync.on(STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE, scene, () => void done++);
  const from = scene.x;
  // Asks again every 20 ms while the view is moving, for four seconds at most. If each request
  // started the move afresh, it might never arrive.
  for (let i = 0; i < 200 && !done; i++) {
    IAsync.dispatch(STREET_EVENT_SCROLL_BUILDING_IN_VIEW, Barbecue, true);
    await t.run(20);
  }
  // A smaller x means that the scene was shifted to the left, which brings what lies further right
  // into view.
  expect([done, scene.x < from]).toEqual([1, true]);
});

test('behind a curtain the street covers the rest only when it is drawn, and home has its music back afterwards', async () => {
  // Does without openStreet, because the state right after opening, before anything is loaded, has
  // to be seen here.
  WndMgr.clear();
  openSampleBusiness(samplePlayer(platform.now()));
  let lifted = 0;
  const push = vi.spyOn(AudioMgr, 'pushMusic');
  const pop = vi.spyOn(AudioMgr, 'popMusic');
  const wnd = WndStreet.open(() => lifted++);
  // Nothing is drawn yet, so the window must not claim the full screen, or what lies below would
  // vanish too early.
  expect([lifted, wnd.fullScreen]).toEqual([0, false]);
  await t.until(() => lifted > 0);
  // Even when the curtain lifts the claim is not made yet; it follows within the next 150 ms.
  expect(wnd.fullScreen).toBe(false);
  await t.run(150);
  expect([lifted, wnd.fullScreen, push.mock.calls]).toEqual([1, true, [['WndStreet', 'BGM_street']]]);
  IAsync.dispatch(E_AsyncEvent.CloseStreetInterface);
  await t.run(50);
  // Music is popped under the same key with which it was pushed, once.
  expect([isOpen(WndStreet), pop.mock.calls]).toEqual([false, [['WndStreet']]]);
});

test('a level-up counts down, and its end can be taken', async () => {
  const { find, scene } = await openStreet(() => {
    // The level-up began 1e9 ms ago, more than eleven days, so its countdown has run out when the
    // street opens.
    assign(recordOf(EquipmentStore), { levelUpTime: ITimer.getServerTime() - 1e9 });
  });
  // The boxes may hang in different layers, so these are searched together and inactive boxes left
  // out.
  const boxes = scene.layers.flatMap((layer) => layer.children).filter((node) => node.name === 'count_down_box' && node.active);
  // There is one box, and it shows the finished state in place of the countdown.
  expect([boxes.length, NodeUtils.need(boxes[0], 'done').active, NodeUtils.need(boxes[0], 'box').active]).toEqual([1, true, false]);
  expect(find('street_main').activeInHierarchy).toBe(true);
  scene.scrollTo(EquipmentStore, true);
  await t.run(3000);
  t.tap(NodeUtils.need(boxes[0], 'done'));
  await t.run(50);
  expect(calls.some(([path]) => path === 'business/building/BuildingLevelUpComplete')).toBe(true);
});

test('fingers that lie on a badge scale and move the street, and only a tap presses it', async () => {
  const { scene } = await openStreet();
  const badge = assign(new SceneNode('badge'), { width: 60, height: 60 });
  let taps = 0;
  // The first tap proves that the badge reacts at all; from then on the count has to stay at 1.
  Button.addDefaultListener(badge, () => taps++);
  scene.addChild(badge, 99);
  t.tap(badge);
  expect(taps).toBe(1);

  const { x, y } = badge.toWorld({ x: 0, y: 0 });
  const { scale } = scene;
  // The fingers start 200 apart and end 300 apart, at x - 250 and x + 50, so the scale grows by
  // 300 / 200, one and a half times. The first finger lies on the badge throughout.
  t.touch('start', x, y, 1);
  t.touch('start', x - 200, y, 2);
  t.touch('move', x - 250, y, 2);
  t.touch('move', x + 25, y, 1);
  t.touch('move', x + 50, y, 1);
  expect(scene.scale).toBeCloseTo((scale * 300) / 200);
  t.touch('end', x - 250, y, 2);
  t.touch('end', x + 50, y, 1);

  // The badge is a child of the scene and has moved with it, so its place on the screen is worked
  // out again.
  const at = badge.toWorld({ x: 0, y: 0 });
  const left = scene.x;
  t.touch('start', at.x, at.y);
  t.touch('move', at.x - 20, at.y);
  t.touch('end', at.x - 20, at.y);
  // The street follows the finger by 20 to the left, and the badge under it is not pressed.
  expect([scene.x - left, taps]).toEqual([-20, 1]);
});
