/*
 * Drives the mansion and the street in a headless scene and checks their scenery: halls under
 * construction, the gate, the plaza, skins, things that fly, weather, nightfall and shops. Most
 * tests call logIn, which applies their changes to a new sample player before the business is
 * built from him, and then goHome, which opens the mansion and waits for its resources. After that
 * they change the player's data, send the event that announces it, run the clock and compare nodes
 * by name. Daytime, canned answers and mocks are shared and are put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Ani } from '../../../src/api/nodes/ani/Ani';
import { FlashLightUtils } from '../../../src/api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDVenue } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Building, E_PlayerInfo, E_StreetMgr, type Player, PlayerInfo, StreetMgr, Venue } from '../../../src/data/struct';
import { platform, type SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_AsyncEvent,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_ExtendBuilding,
  E_GameFeature,
  E_MansionSkinType,
  E_WeatherType,
} from '../../../src/shared/enums';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { MansionEffect } from '../../../src/wnds/business/mansion_effect/MansionEffect';
import { preLoadPrefab } from '../../../src/wnds/business/mansion_effect/preload';
import { WndBusinessRank } from '../../../src/wnds/business/rank/WndBusinessRank';
import { UnlockVenueEffectNode } from '../../../src/wnds/business/scenery/UnlockVenueEffectNode';
import { WndStreet } from '../../../src/wnds/business/street/WndStreet';
import { DAY, MyGameDate, NIGHT } from '../../../src/wnds/env/MyGameDate';
import { pages } from '../../../src/wnds/utils/pages';
import { answers, calls, openSampleBusiness } from '../../support/business';
import { loadTables } from '../../support/tables';
import '../../../src/features';
import '../../../src/game/GameInterface';

const { FightHall, AbilityChamber, Bathroom } = E_BIZVenueType;
const CONFIRM = 'business/venue/VenueUnlockComplete';
const t = await startHeadless({ scene: 'game' });
loadTables();
answers['mini_world/MWGetLog'] = { isSucc: true, res: { logList: [] } };

/**
 * An empty full-screen window. Opened over the mansion it makes the scenery unseen, and in one
 * test it merely carries nodes that need a living parent.
 */
class Cover extends Wnd {
  override fullScreen = true;
}

let players = 0;
function logIn(change?: (player: Player) => unknown) {
  WndMgr.clear();
  const player = samplePlayer(platform.now());
  // The counter grows with each login, so what is kept under one player's id is not found again by
  // the next test.
  player.playerId += ++players;
  // Has to come before the business is opened, which builds the world from this player. The result
  // is ignored, so a caller may pass a bare assignment.
  change?.(player);
  return openSampleBusiness(player).world;
}

async function goHome() {
  const wnd = WndMansion.open();
  // Both conditions are needed: the effects may be set up while some of their resources are still
  // on the way, and their nodes could not be found yet.
  await t.until(() => wnd.initMansionEffectDone && MansionEffect.unLoadedResCount === 0);
  return {
    wnd,
    find: (name: string) => NodeUtils.need(wnd, name),
    has: (name: string) => !!NodeUtils.getChildByName(wnd, name)?.activeInHierarchy,
  };
}

/**
 * Sets the start of building back so that it ends in the given time. With an unlockTime of 60 s
 * and ms = 3000, building began 57 s ago and has 3 s to go.
 */
const finishIn = (hall: E_BIZVenueType, ms: number) => (player: Player) =>
  player.business.putVenue(
    hall,
    Venue.create({ id: hall, buildingTime: ITimer.getServerTime() + ms - 1000 * (CDVenue.getData(hall)?.unlockTime ?? 0) }),
  );
const confirmed = (): unknown[] => calls.filter(([path]) => path === CONFIRM).map(([, request]) => request);
/**
 * Counts the node itself and all its descendants by name, hidden ones included, so a leftover that
 * is merely switched off is noticed too.
 */
const count = (node: SceneNode, name: string): number =>
  node.children.reduce((sum, child) => sum + count(child, name), Number(node.name === name));
/**
 * The assignment is evaluated before dispatch is called, so listeners find the new time both in
 * their argument and in MyGameDate.
 */
const turnTo = (time: number): void => IAsync.dispatch(E_AsyncEvent.UpdateTime, (MyGameDate.dayOrNight = time));

afterEach(() => {
  MyGameDate.dayOrNight = DAY;
  delete answers[CONFIRM];
  vi.restoreAllMocks();
});

test('a hall is a building site, then looks open, and is opened by one tap that the server accepts', async () => {
  logIn(finishIn(AbilityChamber, 3000));
  // The real page would open over the mansion and get in the way of the taps that follow; the mock
  // just counts the calls.
  const celebrated = vi.spyOn(pages.hallOpened, 'open').mockImplementation(() => {});
  const { wnd, find, has } = await goHome();
  const looks = (): boolean[] => ['site', 'ability_room_lock', 'venue_wait_open', 'ability_room_light_door'].map(has);
  expect(looks()).toEqual([true, true, false, false]);
  // 3500 ms is past the end of building. The hall now looks finished, yet no request has gone out,
  // because this one waits for a tap.
  await t.run(3500);
  expect([looks(), confirmed()]).toEqual([[false, false, true, true], []]);

  MansionEffect.gotoTargetNode(find('venue_wait_open'));
  await t.run(100);
  const { y } = wnd.scene;
  // A drag that starts on the sign must move the scene by its full 40 and must not count as a tap,
  // so there is still no request.
  t.drag(find('venue_wait_open'), 0, 40);
  expect([Math.round(wnd.scene.y - y), confirmed()]).toEqual([40, []]);
  // When the server refuses, the sign stays and nothing is celebrated, so the player can tap
  // again.
  answers[CONFIRM] = { isSucc: false, err: { message: 'no' } };
  t.tap(find('venue_wait_open'));
  await t.run(1000);
  expect([has('venue_wait_open'), celebrated.mock.calls.length]).toEqual([true, 0]);
  delete answers[CONFIRM];
  // Two taps without a frame between them may send one request. Together with the refused one that
  // makes 2 in all, and a single celebration.
  t.tap(find('venue_wait_open'));
  t.tap(find('venue_wait_open'));
  await t.run(1000);
  expect([has('venue_wait_open'), celebrated.mock.calls.length, confirmed().length]).toEqual([false, 1, 2]);
});

test('the fighting hall reports itself only when it is finished, and again after a pause until it is open', async () => {
  logIn(finishIn(FightHall, 2000));
  answers[CONFIRM] = { isSucc: false, err: { message: 'no' } };
  const { has } = await goHome();
  await t.run(1000);
  expect([confirmed(), has('site'), has('door_left')]).toEqual([[], true, false]);
  // The hall reports by itself, without a tap. As the answer is a refusal it asks again after a
  // pause, which gives two equal requests in this time.
  await t.run(3000);
  expect([confirmed(), has('door_left')]).toEqual([[{ venueId: FightHall }, { venueId: FightHall }], true]);
  // Marks the hall as open in the player's data. The server would still refuse, so the count stays
  // at 2 because of this mark and not because of an answer.
  (MyServer.sdPlayer.business.getVenue(FightHall) as Venue).unlockTime = 1;
  await t.run(5000);
  expect(confirmed()).toHaveLength(2);
});

test('what the lucky cat holds out can be tapped over its head', async () => {
  logIn(({ activityMgr: { piggyBank }, guideMgr }) => {
    assign(piggyBank, { finishTime: ITimer.getServerTime() + 1000, isRecv: false });
    guideMgr.putFeatureUnlockLog(E_GameFeature.PiggyBank, 1);
  });
  const { find, has } = await goHome();
  const opened = vi.spyOn(pages.piggyBank, 'open').mockReturnValue(undefined);
  await t.until(() => has('hint_full'));
  t.tap(find('hint_full'));
  await t.run(50);
  expect(opened).toHaveBeenCalledTimes(1);
});

test('each customer keeps the gate open a while longer', async () => {
  const world = logIn();
  const { find } = await goHome();
  // The x of the closed door has to be read before the first event; each later opening is measured
  // from it.
  const [door, closed] = [find('door_right'), find('door_right').x];
  const opening = (): number => Math.round(door.x - closed);
  world.dispatch(E_BIZWorldEvent.OpenFightingHallDoor);
  await t.run(1100);
  // Wide open means shifted by all but 9 of the door's width: a door 100 wide moves by 91.
  expect(opening()).toBe(door.width - 9);
  await t.run(900);
  // The second customer comes 2000 ms after the first. The gate is still wide open 2500 ms after
  // him, so his coming has prolonged the time, and then it must close fully within another 3000
  // ms.
  world.dispatch(E_BIZWorldEvent.OpenFightingHallDoor);
  await t.run(2500);
  expect(opening()).toBe(door.width - 9);
  await t.until(() => opening() === 0, 3000);
});

test('a light flashes where somebody changes floors, unless nobody looks', async () => {
  const world = logIn();
  await goHome();
  // Holds the world still, so that no other customer changes floors and lights a flash that would
  // be counted here.
  world.putPause('test', 1);
  const lights = (): number => MansionEffect.overActors.children.filter((one) => one.isValid && one instanceof Ani && one.x === 385).length;
  world.dispatch(E_BIZWorldEvent.MansionFlyTo, 2, 1);
  await t.until(() => lights() === 1);
  // Lets the first flash burn out; otherwise it could be taken for one that was lit under the
  // cover.
  await t.run(1500);
  Cover.open();
  await t.run(50);
  world.dispatch(E_BIZWorldEvent.MansionFlyFrom, 2, 1);
  await t.run(100);
  expect(lights()).toBe(0);
});

test('a new plaza is shown and brings the rating; a drag over the sign pans, a tap opens it', async () => {
  logIn((player) => (player.business.level = 2));
  const swept = vi.spyOn(FlashLightUtils, 'show');
  const { wnd, find, has } = await goHome();
  expect(['door_floor', 'mansion_1_lock', 'pop_sign'].map(has)).toEqual([false, true, false]);
  // The data is changed first and the event sent afterwards, because listeners build the plaza
  // from what the player has at that moment.
  MyServer.sdPlayer.overviewMgr.putExpansionLog(E_ExtendBuilding.Plaza, 1);
  IAsync.dispatch(Venue.TOTAL_EVENT_ID, FightHall);
  await t.run(1000);
  expect(['door_floor', 'mansion_1_lock'].map(has)).toEqual([true, false]);
  expect(swept.mock.calls.map(([node]) => node?.name)).toEqual(expect.arrayContaining(['door_floor', 'game_sign']));

  const { y } = wnd.scene;
  // The sign's place takes both gestures: a drag of -60 moves the scene by as much and opens
  // nothing, while the tap below opens the ranking.
  t.drag(find('game_sign_place'), 0, -60);
  expect([Math.round(wnd.scene.y - y), WndMgr.isWindowsInStack(WndBusinessRank)]).toEqual([-60, false]);
  t.tap(find('game_sign_place'));
  expect(WndMgr.isWindowsInStack(WndBusinessRank)).toBe(true);
});

test('a skin replaces what belongs to the one before, there and back', async () => {
  logIn(({ business, settingsMgt }) => {
    for (const id of [AbilityChamber, Bathroom]) business.putVenue(id, Venue.create({ id, buildingTime: 1, unlockTime: 1 }));
    for (const skin of [E_MansionSkinType.DragonBoat, E_MansionSkinType.MidAutumn])
      settingsMgt.putMansionSkinUnlock(skin, ITimer.getServerTime());
  });
  const { wnd, has } = await goHome();
  const wear = async (skin: E_MansionSkinType): Promise<boolean[]> => {
    MyServer.sdPlayer.playerInfo.mansionSkin = skin;
    IAsync.dispatch(PlayerInfo.EVENT_ID, 0, E_PlayerInfo.MANSION_SKIN);
    await t.run(500);
    // Exactly one of each must remain after every change. Two would mean that the parts of the
    // skin before were left behind, none that the new ones were not put up.
    expect(['door_left', 'building_bird'].map((name) => count(wnd, name))).toEqual([1, 1]);
    return ['pipe/pipe', 'vegetation_3_open', 'bg_plane', 'chomper', 'dragon_2_open', 'watermelon'].map(has);
  };
  expect(await wear(E_MansionSkinType.DragonBoat)).toEqual([false, false, false, false, true, true]);
  expect(await wear(E_MansionSkinType.MidAutumn)).toEqual([true, true, true, false, false, false]);
  expect(await wear(E_MansionSkinType.Def)).toEqual([true, true, true, true, false, false]);
  const paths: string[] = [];
  // Adds the paths to the list it is given. The default skin is worn again by now, so the pipe of
  // that skin has to be among them.
  preLoadPrefab(paths, MyServer.sdPlayer);
  expect(['batch_room', 'therapy', 'skin/def/pipe'].map((name) => paths.includes(`business/mansion/${name}`))).toEqual([true, false, true]);
});

test('the car waits for the meteor, and the plane flies on while the player is away', async () => {
  logIn();
  const first = await goHome();
  await t.run(300);
  expect(['plane', 'flying_meteorite', 'flying_fly_car', 'cloud'].map(first.has)).toEqual([true, true, false, true]);
  // The car may appear only after the meteor has gone, which is why the meteor is checked at the
  // very moment the car is first seen.
  await t.until(() => first.has('flying_fly_car'), 5000);
  expect(first.has('flying_meteorite')).toBe(false);
  const { x } = first.find('plane');
  first.wnd.close();
  await t.run(2000);
  const { find } = await goHome();
  await t.run(50);
  // The window is a new one, so the plane's place cannot come from the old node. It must have
  // flown at least 500 to the left during the two seconds in which no mansion was open.
  expect(find('plane').x).toBeLessThan(x - 500);
});

test('night darkens the mansion, and takes the gloom of the rain away; under another screen no rain gathers', async () => {
  logIn(({ envMgr }) => (envMgr.weatherId = E_WeatherType.Rainy));
  const { wnd, find, has } = await goHome();
  const looks = (): number[] => ['night_mask', 'door_frame_night', 'door_frame_day', 'rain_mask'].map((name) => find(name).opacity);
  await t.run(3000);
  expect([looks(), has('bg_sky_fly/star')]).toEqual([[0, 0, 255, 38], false]);
  turnTo(NIGHT);
  await t.run(2100);
  expect([looks(), has('bg_sky_fly/star')]).toEqual([[120, 255, 0, 0], true]);
  // Two changes of weather follow without a frame between them. The first must be cleared away, so
  // that one weather node is left and not two.
  for (const weather of [E_WeatherType.Snowy, E_WeatherType.Storm]) IAsync.dispatch(E_AsyncEvent.UpdateWeather, weather);
  await t.run(1500);
  const drops = count(wnd, 'yu1');
  expect([count(wnd.scene, 'weather'), count(wnd, 'yun') > 1, drops > 10 && drops < 20]).toEqual([1, true, true]);
  Cover.open();
  await t.run(10_000);
  // Ten seconds under a cover would bring many more drops if they were still being made; one more
  // than before is allowed.
  expect(count(wnd, 'yu1')).toBeLessThanOrEqual(drops + 1);
});

test('a building site counts down at the same size whatever its scale, and goes at its end', async () => {
  logIn();
  const now = ITimer.getServerTime();
  // Two sites at half scale, one with 25 hours to go and one with a single second. The scale of 2
  // expected on the time plate makes up for the 0.5, so the plate keeps its size.
  const [long, short] = [25 * 3600_000, 1000].map((ms) => assign(new UnlockVenueEffectNode(now, now + ms), { scale: 0.5 }));
  const cover = Cover.open();
  for (const site of [long, short]) cover.addChild(site);
  await t.run(400);
  expect([NodeUtils.need(long, 'timeout_label', TextLabel).text, NodeUtils.need(long, 'time_bg').scale]).toEqual(['01:00:00', 2]);
  // After 400 of its 1000 ms the short site has 0.6 of its bar left, while the bar of the long one
  // is still practically full, so the ratio of the widths is about 0.6.
  expect(NodeUtils.need(short, 'timeout_bar').width / NodeUtils.need(long, 'timeout_bar').width).toBeCloseTo(0.6, 1);
  // 400 + 800 = 1200 ms is past the end of the short site, which must have removed itself by then.
  await t.run(800);
  expect([long.isValid, short.isValid]).toEqual([true, false]);
});

test('a shop that opens gets its show once, and its lights a little later; the books show their pictures by night', async () => {
  const { BasketballPark, BookStore } = E_BIZStreetBuilding;
  logIn();
  vi.spyOn(pages.shopOpened, 'open').mockImplementation(() => {});
  const wnd = WndStreet.open();
  await t.run(1000);
  const find = (name: string): SceneNode => NodeUtils.need(wnd, name);
  const looks = () => [find('cangshuguan_robot').opacity, find(`unlock_${BasketballPark}`).active, count(wnd, 'basketball_player')];
  expect([looks(), count(wnd, 'aircraft_node')]).toEqual([[0, false, 0], 1]);
  for (const id of [BasketballPark, BookStore]) {
    MyServer.sdPlayer.business.streetMgr.putBuilding(id, Building.create({ id, level: 1, buildingTime: 1, unlockTime: 1 }));
    IAsync.dispatch(StreetMgr.EVENT_ID, 0, E_StreetMgr.BUILDING);
    await t.run(300);
  }
  // The park opened 600 ms ago and the book store 300 ms ago. The robot is already visible, but
  // the lights and the player of the park must still be missing; they come during the next 2000
  // ms.
  expect(looks()).toEqual([255, false, 0]);
  await t.run(2000);
  expect([looks(), count(wnd, 'pictures')]).toEqual([[255, true, 1], 0]);
  turnTo(NIGHT);
  await t.run(7000);
  // By night the pictures appear, one at a time, and the aircraft that flew by day is gone.
  expect([find('pictures').children.length, count(wnd, 'aircraft_node')]).toEqual([1, 0]);
  turnTo(DAY);
  await t.run(50);
  expect(count(wnd, 'pictures')).toBe(0);
});
