// Halls and the street as they are drawn: who stands before whom, the piles, and what hangs over people.
import { afterEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Loader } from '../../../src/api/io/Loader';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDCoinArea, CDNeedEvent } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Device, GameReward } from '../../../src/data/struct';
import { type CustomerActor, SBIZCusOrientedEvent, type VenueActor } from '../../../src/data/struct_business';
import { type Point, platform, RichText, SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { gameHooks } from '../../../src/game/gameHooks';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BIZActorEvent,
  E_BIZCustomerCreateFrom,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_BIZZIndex,
  E_ResId,
} from '../../../src/shared/enums';
import { CEDevice } from '../../../src/shared/excel_extend/device';
import { BIZPathFind } from '../../../src/wnds/business/data/BIZPathFind';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { E_DeviceChange, NEED_SHOW_DEVICE, NEED_SHOW_TYPE } from '../../../src/wnds/business/hall/HallDevices';
import { WndVenue } from '../../../src/wnds/business/hall/WndVenue';
import type { BIZBaseLayer } from '../../../src/wnds/business/layers/BIZBaseLayer';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { BIZRenderSort } from '../../../src/wnds/business/sort/BIZRenderSort';
import { WndStreet } from '../../../src/wnds/business/street/WndStreet';
import { deviceData } from '../../../src/wnds/business/venueFiles';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { answers, openSampleBusiness } from '../../support/business';
import { missingArt } from '../../support/missingArt';
import '../../../src/features';
import '../../../src/game/GameInterface';

const { FightHall } = E_BIZVenueType;
const { Coin, MeteoricIron, StarSoul } = E_ResId;
const t = await startHeadless({ scene: 'game' });
deviceData.load();
// The halls are drawn from this data, so no test may open one before it is complete.
await t.until(() => deviceData.isComplete);
afterEach(() => WndMgr.clear());

/**
 * The layer that holds devices and people together; the zIndex of its children decides who is
 * drawn before whom.
 */
const coverOf = (scene: BIZBaseLayer): SceneNode => scene.layers[E_BIZZIndex.ActorCover];
const need = (scene: BIZBaseLayer, name: string): SceneNode => NodeUtils.need(scene, name);

/** A fighting hall with all its devices, in which nobody picks anything up. */
async function openHall(before?: () => void) {
  const player = samplePlayer(platform.now());
  const { world } = openSampleBusiness(player);
  // Every device that the table lists for this hall is entered as unlocked at level 1, so tests
  // can count on finding any of them.
  for (const { id } of CEDevice.deviceMap.get(FightHall) ?? [])
    player.business.getVenue(FightHall)?.putDevice(id, Device.create({ id, showLevel: 1, unlockTime: { 1: 1 } }));
  // The player is already the current one and the window is not yet open, so this is the place to
  // prepare what the hall reads while it opens.
  before?.();
  const wnd = WndVenue.open(FightHall);
  await t.until(() => wnd.fullScreen);
  const venue = wnd.scene.venueActor;
  // Heroes who could walk would collect the piles that the tests count.
  for (const hero of venue.venue.getHeroValues()) hero.moveInfo.stop.put('test', 1);
  await t.run(200);
  return { world, venue, wnd, scene: wnd.scene };
}

/** Something small on each of the places, sorted. */
async function stand(scene: BIZBaseLayer, ...places: Point[]): Promise<SceneNode[]> {
  const nodes = places.map(({ x, y }) => assign(new SceneNode(), { x, y }));
  for (const node of nodes) coverOf(scene).addChild(node);
  // Gives the sorting pass time to run; before it the new nodes have no meaningful zIndex.
  await t.run(100);
  return nodes;
}

function come(venue: VenueActor): CustomerActor {
  const actor = BIZCustomer.create(venue, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  actor.customer.createStandStopTime = Number.MAX_SAFE_INTEGER;
  return assign(actor, { x: 0, y: 0 });
}

test('in a full hall whoever stands along the near sides of a device is before it, and along the far sides behind it', async () => {
  const { venue, scene } = await openHall();
  const ring = need(scene, 'boxing_ring-1');
  const [before, first] = CEDevice.deviceMap.get(FightHall)?.find((row) => row.deviceType === E_BIZDeviceType.BoxingRing)?.usePos ?? [];
  // Takes cells as row and column offsets from the place where the ring is used, and puts a node
  // on each, so the test does not depend on where the ring stands.
  const around = (...cells: number[][]) => stand(scene, ...cells.map(([r, c]) => BIZPathFind.getPosByRowCol(venue, before + r, first + c)));
  // The first of each stands higher than the ring's foot, or lower than its far corner.
  const near = await around([0, -1], [0, 2], [-3, 3], [0, 3]);
  const far = await around([-1, -2], [-4, 2], [-4, -1]);
  expect([...near, ...far].map(({ zIndex }) => zIndex > ring.zIndex)).toEqual([true, true, true, true, false, false, false]);
  // The orders in use below 1000 must run on from 11 without a gap or a duplicate: three nodes get
  // 11, 12 and 13. Sorting happens in place, but the expected list is made from the positions
  // alone.
  const orders = coverOf(scene).children.flatMap(({ active, zIndex }) => (active && zIndex < 1000 ? zIndex : []));
  expect(orders.sort((a, b) => a - b)).toEqual(orders.map((_, i) => 11 + i));
});

test('the stored order of the street is the one that its pass finds; one that lacks a key is not used', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Opens the street afresh for a new business and returns the names of its fixed pieces from back
  // to front. The regular expression leaves out people and the two probe nodes, which would differ
  // from run to run.
  const order = async () => {
    WndMgr.clear();
    openSampleBusiness(samplePlayer(platform.now()));
    const { scene } = WndStreet.open();
    await t.until(() => scene.unLoadedResCount <= 0 && coverOf(scene).children.length > 20);
    const house = need(scene, 'jiuba_node');
    // One probe stands 30 below the foot of the house and the other 190 above it, so the first
    // must be drawn before the house and the second behind it.
    const [front, back] = await stand(scene, { x: house.x + 140, y: house.y - 30 }, { x: house.x + 140, y: house.y + 190 });
    expect([back.zIndex < house.zIndex, house.zIndex < front.zIndex]).toEqual([true, true]);
    const pieces = coverOf(scene).children.filter(({ name }) => /_node$|^tree_|^lamp_/.test(name));
    return pieces.sort((a, b) => a.zIndex - b.zIndex).map(({ name }) => name);
  };
  const misses = () => warn.mock.calls.filter(([text]) => `${text}`.startsWith('找不到绘制顺序')).length;
  // Nothing has been loaded yet, so this order comes from the sorting pass and serves as the
  // measure for the other two.
  const found = await order();
  const { streetSortIndexMap: stored } = BIZRenderSort;
  gameHooks.loadStreetOrder();
  await t.until(() => stored.size > 0);
  expect([await order(), misses()]).toEqual([found, 0]);
  // Turns the stored order round: 11 becomes 999989 and 12 becomes 999988. If the map were still
  // used after a key is taken out, the street would come out reversed; the same order with one
  // warning shows that the pass has done the work.
  for (const [key, index] of stored) stored.set(key, 1e6 - index);
  stored.delete([...stored.keys()][0]);
  expect([await order(), misses()]).toEqual([found, 1]);
});

test('five icons stand for a pile, which is credited when they reach the bar, or unseen while the hall is covered', async () => {
  const { venue, scene, wnd } = await openHall();
  const payer = come(venue);
  const { unConfirm } = MyServer.sdPlayer.business.income;
  const [areaId] = CDCoinArea.dataMap.getKeys();
  // Picks out the icons of the pile by their scale of 0.6 and an anchor at the foot, as they share
  // the layer with people and devices.
  const icons = () => coverOf(scene).children.filter((node) => node.isValid && node.scale === 0.6 && !node.anchorY).length;
  const pile = () => venue.venue.getReward(areaId)?.reward.getRes(Coin) ?? 0;
  const pay = async (times: number): Promise<void> => {
    for (let i = 0; i < times; i++) BIZReward.addActorPay(venue, payer, GameReward.create({ res: { [Coin]: 10 } }));
    await t.run(1000);
  };
  // Six payments of 10 make 60, yet no more than five icons lie there: the amount and the number
  // of icons are separate.
  await pay(6);
  expect([icons(), pile()]).toEqual([5, 60]);
  const coins = unConfirm.getRes(Coin);
  venue.dispatch(E_BIZActorEvent.VenuePickAllUpRes);
  // The icons have left the floor but are still on their way, so the amount stays in the pile
  // until they arrive. At 1000 ms it is 0 and has been added to the unconfirmed income.
  await t.run(200);
  expect([icons(), pile(), need(scene, '_res_add_box_').isValid]).toEqual([0, 60, true]);
  await t.run(800);
  expect([pile(), unConfirm.getRes(Coin) - coins >= 60]).toEqual([0, true]);

  await pay(3);
  // With the hall hidden nothing can fly to the bar, so the 30 must be credited without any icons.
  // What is left afterwards is the single payment of 10.
  wnd.active = false;
  BIZReward.pickUpReward(venue, areaId);
  await t.run(100);
  await pay(1);
  // Showing the hall again rebuilds the pile's icons; doing it twice must not put a second icon
  // beside the first.
  for (const isShown of [true, false, true]) {
    wnd.active = isShown;
    await t.run(50);
  }
  expect([icons(), pile()]).toEqual([1, 10]);

  // A coin that flies while the hall is covered, or while the pile is picked up, lies there once or not at all.
  const send = () => BIZReward.addActorPay(venue, payer, GameReward.create({ res: { [Coin]: 10 } }));
  // Both interruptions come 300 ms into the coin's flight. Whatever happens to it, the icons on
  // the floor must agree in the end with the drop count kept in the data.
  for (const meanwhile of [() => (wnd.active = false), () => venue.dispatch(E_BIZActorEvent.VenuePickAllUpRes)]) {
    send();
    await t.run(300);
    meanwhile();
    await t.run(800);
    wnd.active = true;
    await t.run(1500);
    expect(icons()).toBe(venue.venue.getReward(areaId)?.getDropCount(Coin));
  }

  // Shops pay in other things, too, and each gain rises with its picture.
  BIZReward.addActorPay(venue, payer, GameReward.create({ res: { [StarSoul]: 1, [MeteoricIron]: 1 } }));
  await t.run(1000);
  venue.dispatch(E_BIZActorEvent.VenuePickAllUpRes);
  expect(await missingArt(t, 1000)).toEqual([]);

  send();
  await t.run(1000);
  venue.dispatch(E_BIZActorEvent.VenuePickAllUpRes);
  // The windows close while the icons are in the air, so their arrival never comes; the pile has
  // to be emptied all the same.
  WndMgr.clear();
  await t.run(200);
  expect(pile()).toBe(0);
});

test('a speech hides a wish for its time, nothing is said unseen, and a wish that was met stays', async () => {
  const { venue, scene, wnd, world } = await openHall();
  const actor = come(venue);
  const wish = assign(SBIZCusOrientedEvent.create(), { config: CDNeedEvent.getData(21) ?? undefined });
  actor.customer.orientedEvent = wish;
  world.dispatch(E_BIZWorldEvent.AddOrientedEvent, wish, actor);
  const tips = scene.layers[E_BIZZIndex.EventTip];
  // Runs the clock and then collects the texts of the tips that are active, so a wish hidden by a
  // speech does not show up in the list.
  const said = async (ms: number): Promise<string[]> => {
    await t.run(ms);
    return tips.children.flatMap((tip) => (tip.active ? NodeUtils.getComponentBFS(tip, RichText).map(({ text }) => text) : []));
  };
  const wished = ['好想去<color=#e9653c>重力室</c>啊！'];
  expect(await said(300)).toEqual(wished);
  // The speech lasts 1000 ms. After 300 ms it is the one text to be read, and at 300 + 1300 = 1600
  // ms the wish is back.
  venue.dispatch(E_BIZWorldEvent.ActorSpeak, actor, '好', 1000);
  expect(await said(300)).toEqual(['好']);
  expect(need(scene, 'actor_speed_word/panel').width).toBeLessThan(80);
  expect(await said(1300)).toEqual(wished);

  const count = tips.children.length;
  wnd.active = false;
  venue.dispatch(E_BIZWorldEvent.ActorSpeak, actor, '没人听');
  await t.run(200);
  // No tip may be created while the hall is hidden, not even an inactive one; otherwise they would
  // pile up unseen.
  expect(tips.children).toHaveLength(count);
  wnd.active = true;

  wish.success = -1;
  // The outcome is set before both events. The tip takes its closing words from the update, and
  // the removal that follows at once must not take them away.
  for (const event of [E_BIZWorldEvent.UpdateOrientedEvent, E_BIZWorldEvent.DelOrientedEvent]) world.dispatch(event, wish, actor);
  expect(await said(200)).toEqual(['没去成<color=#e9653c>重力室</c>，好可惜……']);
});

test('people move their legs by the clock that they walk by, however few frames there are', async () => {
  const { venue, scene } = await openHall();
  const { uniqId } = come(venue);
  await t.run(500);
  const figure = scene.actorShows.get(uniqId)?.skeleton?.sysSkeleton ?? expect.fail();
  const before = figure.time;
  // 15 steps of 1000 / 15 ms make one second in frames of about 67 ms. The skeleton's time must
  // gain the full second; if long frames were cut short, the legs would lag behind the way
  // covered.
  for (let frame = 0; frame < 15; frame++) t.step(1000 / 15);
  expect(figure.time - before).toBeCloseTo(1);
});

test('what was bought is celebrated as soon as it is there, and nothing else', async () => {
  const { world, scene } = await openHall();
  const hall = MyServer.sdPlayer.business.getVenue(FightHall);
  // The id of a device is its type times 100 plus 1, so type 3 would have 301.
  const [ring, sandbag, sofa] = [E_BIZDeviceType.BoxingRing, E_BIZDeviceType.Sandbag, E_BIZDeviceType.Sofa].map((type) => type * 100 + 1);
  const lights: number[] = [];
  const told: unknown[] = [];
  // The array is both the listener's key and its record. It keeps the scene's x at the moment of
  // each light, which shows later that the view had moved to a different place for each device.
  world.on(E_BIZWorldEvent.UnlockDeviceLight, lights, () => lights.push(scene.x));
  const change = (id: number, showLevel: number): unknown => assign(hall?.getDevice(id), { showLevel });
  for (const id of [ring, sandbag]) {
    change(id, 2);
    // Nobody explains this one.
    change(sofa, id === ring ? 2 : 1);
    IAsync.dispatch(E_AsyncEvent.UnlockDevice, id, E_DeviceChange.Bought);
    await t.run(1000);
    told.push(lights.length);
  }
  // The ring changes its level again, but the event names no device and another reason, so the
  // count of lights must stay at 2.
  change(ring, 3);
  IAsync.dispatch(E_AsyncEvent.UnlockDevice, 0, E_DeviceChange.Suit);
  await t.run(1000);
  expect([...told, lights.length]).toEqual([1, 2, 2]);
  expect(lights[0]).not.toBe(lights[1]);
  // The view has returned to the middle. Math.abs is needed because toEqual tells -0 from 0.
  expect([Math.abs(scene.x), Math.abs(scene.y)]).toEqual([0, 0]);

  // Where trash still lies, the hand points at it.
  const hands = (): number => scene.layers[E_BIZZIndex.ClickUI].children.filter(({ angle }) => angle === 270).length;
  const before = hands();
  const bicycle = E_BIZDeviceType.Bicycle * 100 + 1;
  change(bicycle, 2);
  IAsync.dispatch(E_AsyncEvent.UnlockDevice, bicycle, E_DeviceChange.Bought);
  await t.run(1000);
  // The bicycle still has trash at its place, so buying it adds one hand, told apart from other
  // nodes of this layer by its angle of 270.
  expect([before, hands()]).toEqual([0, 1]);
});

test('a device of several pictures that was asked for before the hall opened is brought into view', async () => {
  const key = GameDescUtils.getLocalStorageKey;
  // The request is stored before the window opens, because the hall reads it while opening and
  // removes it once it is met.
  const { scene } = await openHall(() => {
    Loader.setLocalStorage(key(NEED_SHOW_DEVICE), `${E_BIZDeviceType.SnacksTable * 100 + 1}`);
    Loader.setLocalStorage(key(NEED_SHOW_TYPE), `${E_DeviceChange.Shown}`);
  });
  // The device is in the middle when the scene's shift cancels its scaled place: at x = 200 and a
  // scale of 1.5 the scene must stand at -300.
  expect([scene.x + need(scene, 'snacks_table-1').x * scene.scale, !!Loader.getLocalStorage(key(NEED_SHOW_DEVICE))]).toEqual([0, false]);
});

test('a closed screen leaves no listener behind', async () => {
  answers['mini_world/MWGetLog'] = { isSucc: true, res: { logList: [] } };
  const { world, wnd } = await openHall();
  wnd.close();
  // Counts the listeners on the world and on each of its venues, since screens may subscribe to
  // either.
  const listeners = (): number[] => [world, ...world.getVenueValues()].map((one) => one.useEvent().listenerCount);
  for (const open of [() => WndVenue.open(FightHall), () => WndStreet.open(), () => WndMansion.open()]) {
    const counts: number[][] = [];
    for (let i = 0; i < 3; i++) {
      const screen = open();
      await t.until(() => screen.fullScreen);
      await t.run(300);
      screen.close();
      await t.run(300);
      counts.push(listeners());
    }
    // The third round is compared with the first and not with the state before it, so listeners
    // that the first opening sets up for good are allowed. A screen that left one behind each time
    // would show two more here.
    expect(counts[2]).toEqual(counts[0]);
  }
});
