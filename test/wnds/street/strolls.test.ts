/*
 * Follows strolls through the street from the visit to the reward, in a headless client with a
 * well-supplied player, and checks some plain functions behind them. The client's `callApi` is
 * wrapped once for all tests: it notes each request in `asked` and puts the value of `task` into
 * the request for a stroll, so a test sets `task` before it starts one. Player and windows are
 * shared as well, which is why the tests that open windows close them all at the end.
 */
import { expect, test, vi } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_BIZPlayerCultivationExtraTaskType, E_BIZStreetBuilding, E_ResId } from '../../../src/shared/enums';
import { WndFiveAttrIncreased } from '../../../src/wnds/com/WndFiveAttrIncreased';
import { parkLevels, takeParked } from '../../../src/wnds/street/cultivation/strolls';
import { barSeconds, WndExerciseResult } from '../../../src/wnds/street/cultivation/WndExerciseResult';
import { getRecommendBuilding } from '../../../src/wnds/street/cultivation/WndPlayerExercise';
import { WndStreetBuildingInsideHang } from '../../../src/wnds/street/cultivation/WndStreetBuildingInsideHang';
import { WndStreetBuildingInteraction } from '../../../src/wnds/street/cultivation/WndStreetBuildingInteraction';
import { WndStreetDevelopAnime } from '../../../src/wnds/street/cultivation/WndStreetDevelopAnime';
import { WndStickPin } from '../../../src/wnds/street/small_game/stick_pin/WndStickPin';
import { WndSmallGameResult } from '../../../src/wnds/street/small_game/WndSmallGameResult';
import { signInRich } from '../../support/richPlayer';
import { openWindow } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give } = await signInRich(t);
const { EquipmentStore, Barbecue, SkatePark } = E_BIZStreetBuilding;
const { None, Dialogue, Game } = E_BIZPlayerCultivationExtraTaskType;

/** What follows a stroll is up to the server; here it is up to the test. */
let task = None;
const asked: string[] = [];
const client = MyServer.wsClient as unknown as { callApi(name: string, request: object): unknown };
/**
 * The original is bound before it is replaced. Otherwise the wrapper would call itself, or the
 * method would lose its `this`.
 */
const callApi = client.callApi.bind(client);
client.callApi = (name, request) => {
  asked.push(name);
  // The ending picks the stroll itself. `PlayerCultivationByOther`, the request for doubling, ends
  // differently and goes through unchanged.
  return callApi(name, name.endsWith('PlayerCultivation') ? { ...request, extraTaskType: task } : request);
};

test('from the visit through a doubled result to one pop-up with all levels', async () => {
  // A stroll is paid for with action points, so each test that starts one brings its own.
  await give((player) => player.putRes(E_ResId.ActionValue, 5));
  const visit = WndStreetBuildingInsideHang.open(EquipmentStore);
  await t.run(200);
  // The words come one by one, or with a tap each.
  expect(visit.need('selection_box').active).toBe(false);
  for (let i = 0; i < 2; i++) t.tap(visit.need('click'));
  await t.run(100);
  expect(visit.need('selection_box').active).toBe(true);

  // One tap more was meant for the words.
  task = None;
  t.tap(visit.need('selection_1'));
  await t.run(400);
  // The choice has just appeared, so the first tap on it does nothing. After 400 ms the same tap
  // is accepted.
  expect(WndMgr.isWindowsInStack(WndStreetDevelopAnime)).toBe(false);
  t.tap(visit.need('selection_1'));
  await t.until(() => WndMgr.isWindowsInStack(WndExerciseResult) && openWindow(WndExerciseResult).prefabUINodeLoaded);
  expect([WndMgr.isWindowsInStack(WndStreetDevelopAnime), WndMgr.isWindowsInStack(WndExerciseResult)]).toEqual([false, true]);
  const result = openWindow(WndExerciseResult);
  t.tap(result.need('btn_receive'));
  // A tap this early does not close the result. It has to be on show for a while first.
  expect(WndMgr.isWindowsInStack(WndExerciseResult)).toBe(true);
  await t.run(3000);
  // The window is looked up on each call, so that the number comes from the one that is open after
  // the doubling, too.
  const shown = (): number => Number(openWindow(WndExerciseResult).need('develop_result/add_num', TextLabel).text);
  const once = shown();
  // A level is put in by hand, so that the pop-up at the end has something to tell whatever the
  // stroll brought.
  assign(result, { addLevel: 1 });
  t.tap(result.need('btn_extra'));
  t.tap(result.need('btn_extra'));
  await t.run(4000);
  // Two quick taps must ask for the doubling just once, or the gain would be more than twice the
  // first number.
  expect(asked.filter((name) => name === 'business/building/PlayerCultivationByOther')).toHaveLength(1);
  const doubled = openWindow(WndExerciseResult);
  expect([once > 0, shown()]).toEqual([true, 2 * once]);
  const { addLevel } = doubled;
  t.tap(doubled.need('btn_receive'));
  await t.run(100);
  // The levels of the doubled result reach the pop-up as one sum.
  expect(openWindow(WndFiveAttrIncreased)).toMatchObject({ addLevel });
  WndMgr.clear();
});

test('what a stroll has brought is told by its own game only', async () => {
  task = Game;
  await give((player) => player.putRes(E_ResId.ActionValue, 5));
  WndStreetDevelopAnime.open(EquipmentStore);
  // The game has taken the place of the stroll's animation, so from here on a result belongs to
  // this stroll.
  await t.until(() => WndMgr.isWindowsInStack(WndStickPin) && !WndMgr.isWindowsInStack(WndStreetDevelopAnime));
  const told = async (): Promise<boolean> => {
    const result = WndSmallGameResult.open(3);
    await t.run(300);
    return result.need('stroll').active;
  };
  expect(await told()).toBe(true);
  // A new login closes everything.
  WndMgr.clear();
  // The second result was not reached through a stroll, so the note about one must not linger.
  expect(await told()).toBe(false);
  WndMgr.clear();
});

test('a talk ends with its result; taps between the lines skip nothing', async () => {
  task = Dialogue;
  await give((player) => player.putRes(E_ResId.ActionValue, 5));
  const reply = MyServer.wsClient?.callApi('business/building/PlayerCultivation', {
    buildingId: EquipmentStore,
    rightEnvCond: 0,
    extraTaskType: Dialogue,
  });
  // Time is moved on before the await below, so that the answer can arrive.
  await t.run(100);
  const answer = await reply;
  // A refused request or a missing section gives 0.
  const sectionId = (answer?.isSucc && answer.res.sectionId) || 0;
  const talk = WndStreetBuildingInteraction.open(EquipmentStore, sectionId);
  await t.run(300);
  const click = talk.need('click');
  for (let i = 0; i < 3; i++) t.tap(click);
  await t.run(600);
  const lines = (): number => talk.need('dialogue_view/content').children.length;
  // Three taps during the first line have neither skipped it nor been saved up for later.
  expect(lines()).toBe(1);
  t.tap(click);
  t.tap(click);
  // Now each tap brings a line: 1 + 2 = 3, and the choice appears with the last one.
  expect([lines(), talk.need('selection_box').active]).toEqual([3, true]);
  const coins = (): number => MyServer.sdPlayer.getRes(E_ResId.Coin);
  // Read before the choice is made, so that the difference later on is the whole gain of the talk.
  const before = coins();
  t.tap(talk.need('selection_1'));
  await t.run(400);
  // As in the visit, the tap that comes together with the choice is not taken for an answer.
  expect(talk.need('selection_box').active).toBe(true);
  t.tap(talk.need('selection_1'));
  await t.run(700);
  t.tap(click);
  await t.run(1500);
  const result = openWindow(WndExerciseResult);
  expect([WndMgr.isWindowsInStack(WndStreetBuildingInteraction), result.openType]).toEqual([false, 3]);
  // Doubled, the talk's coins come once more, like its points.
  const gain = coins() - before;
  await t.run(3000);
  t.tap(result.need('btn_extra'));
  await t.until(() => coins() > before + gain);
  // The first half makes sure that there were coins at all, since twice nothing would pass as
  // well.
  expect([gain > 0, coins() - before]).toEqual([true, 2 * gain]);
  WndMgr.clear();
});

test('the shop that fits best is recommended, if it is built', () => {
  const states = { date: 10001, time: 1, weather: 3001, mood: 101 };
  expect(getRecommendBuilding([EquipmentStore, SkatePark], states)).toBe(0);
  // -1 stands for no recommendation: when the best shop is missing, the next one is not named in
  // its place. States of 0 lead to none either.
  expect(getRecommendBuilding([SkatePark], states)).toBe(-1);
  expect(getRecommendBuilding([Barbecue], { date: 0, time: 0, weather: 0, mood: 0 })).toBe(-1);
});

test('levels that wait add up for their attribute alone', () => {
  parkLevels(102, 1);
  parkLevels(102, 2);
  // The calls run from left to right: another attribute has nothing, 102 gives 1 + 2 = 3, and
  // taking it empties the store, so the next call finds 0.
  expect([takeParked(101), takeParked(102), takeParked(102)]).toEqual([0, 3, 0]);
});

// The time is the gain divided by the speed, held between 1 and 3 seconds: 10 / 20 = 0.5 is raised
// to 1, 40 / 20 stays 2, and 100 / 20 = 5 is cut to 3.
test.each([
  [10, 20, 1],
  [40, 20, 2],
  [100, 20, 3],
  [6, 3, 2],
])('a gain of %i at %i a second runs for %i s', (gain, perSecond, seconds) => expect(barSeconds(gain, perSecond)).toBe(seconds));
