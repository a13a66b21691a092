/*
 * Checks the game's clock, its weather and its mood, which change with time and report to the
 * server. Table rows with tiny values are set, the player's stored progress is placed just before
 * or beyond a limit, and headless time then runs past it. Requests are recorded by a fake client
 * whose promises stay open until answer() resolves them, which lets a test act while one is under
 * way. The record is never cleared, so a count includes what earlier tests sent.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDDate, CDFeeling, CDWeather } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { ProtoRpcTracker } from '../../../src/proto/ProtoRpcTracker';
import { E_AsyncEvent } from '../../../src/shared/enums';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { MyGameDate } from '../../../src/wnds/env/MyGameDate';
import { MyGameMood } from '../../../src/wnds/env/MyGameMood';
import { Weather } from '../../../src/wnds/env/Weather';
import { worldStates } from '../../../src/wnds/env/worldStates';
import { fixturePlayer } from '../../support/player';
import { loadTables, setRows } from '../../support/tables';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/**
 * Putting this clock back after fixturePlayer keeps the tests on the time that t.run advances,
 * whichever clock the fixture leaves behind.
 */
const clock = t.platform.now;
const player = fixturePlayer();
t.platform.now = clock;
MyServer.sdPlayer = player;

const calls: [name: string, request: unknown][] = [];
const answers: (() => void)[] = [];
MyServer.wsClient = {
  callApi: (name: string, request: unknown) => {
    calls.push([name, request]);
    return new Promise((done) => answers.push(() => done({ isSucc: true, res: {} })));
  },
} as unknown as typeof MyServer.wsClient;
const answer = async (): Promise<void> => {
  for (const done of answers.splice(0)) done();
  await t.run(20);
};
const sent = (name: string): unknown[] => calls.filter(([one]) => one === name).map(([, request]) => request);

test('a date turns to night, the next one begins with it and brings the day a second later', async () => {
  setRows(CDDate, [
    { id: 1, daytime: 1, night: 1 },
    { id: 2, daytime: 1, night: 1 },
  ]);
  // Day and night last one minute each, 120 seconds in all, so 119 used ones leave a second of
  // night. Right after init the time still reads 1; the first tick reports the night and the next
  // date together.
  assign(player.envMgr, { dateId: 2, dateUseTime: 119_000 });
  const heard: string[] = [];
  IAsync.on(E_AsyncEvent.UpdateTime, heard, (time) => void heard.push(`time ${time}`));
  IAsync.on(E_AsyncEvent.UpdateDate, heard, (date) => void heard.push(`date ${date}`));
  MyGameDate.init();
  expect(MyGameDate.dayOrNight).toBe(1);
  await t.run(1010);
  expect(heard).toEqual(['time 2', 'date 1']);
  await t.run(1000);
  expect(heard).toEqual(['time 2', 'date 1', 'time 1']);
  expect(sent('env/UpdateDate')).toEqual([{ dateId: 1 }]);
  expect(worldStates()).toMatchObject({ date: 1, time: 1 });
});

test('the weather whose time is over is followed by another, by weight', async () => {
  // Weight 0 keeps 1001 out of the draw, so 2001 is certain. The minute of 1001 is over at 61
  // seconds, yet the change waits for the tick after init.
  setRows(CDWeather, [
    { id: 1001, duration: 1, weights: 0 },
    { id: 2001, duration: 1, weights: 5 },
  ]);
  assign(player.envMgr, { weatherId: 1001, weatherUseTime: 61_000 });
  Weather.init();
  expect(Weather.weatherId).toBe(1001);
  await t.run(1010);
  expect([Weather.weatherId, sent('env/UpdateWeather')]).toEqual([2001, [{ weatherId: 2001 }]]);
});

test('the mood waits for the server; arrivals go out together, and later ones with the next case', async () => {
  setRows(CDFeeling, [
    { id: 101, customerCount: 3 },
    { id: 301, customerCount: 0 },
  ]);
  player.eventMgr.clearEventMap(true);
  BIZCustomer.customerIdMap.clear();
  MyGameMood.init();
  expect(MyGameMood.curMoodId).toBe(301);
  // While this request is listed as under way the mood stays at 301, though three customers
  // already meet the count for 101; it follows once the map is empty.
  ProtoRpcTracker.sendingProtoMap.put('shop/BuyGoods', 1);
  for (const id of [1, 2, 3]) BIZCustomer.customerIdMap.put(id, 1);
  await t.run(300);
  expect(MyGameMood.curMoodId).toBe(301);
  ProtoRpcTracker.sendingProtoMap.clear();
  await t.run(120);
  expect([MyGameMood.curMoodId, sent('env/UpdateFeeling')]).toEqual([101, [{ feelingId: 101 }]]);

  const arrive = (id: number): void => IAsync.dispatch(E_AsyncEvent.UpdateCustomerNum, id);
  let id = 0;
  // The needed number is found by trying, with 50 as a stop. Arrival 100 comes while that request
  // is open and is kept for the next case, which id - 1 further arrivals then complete.
  while (!sent('event/CreateEvent').length && id < 50) arrive(++id);
  const first = Array.from({ length: id }, (_, i) => i + 1);
  arrive(100);
  expect(sent('event/CreateEvent')).toEqual([{ customerIds: first }]);
  await answer();
  expect(MyGameMood.customerNum).toBe(1);
  // The answer to a former login changes nothing.
  for (let i = 1; i < id; i++) arrive(100 + i);
  expect(sent('event/CreateEvent')).toHaveLength(2);
  WndMgr.resetGameRunNode(false);
  MyGameMood.init();
  arrive(200);
  await answer();
  expect(MyGameMood.customerNum).toBe(1);
  // Whoever has come counts in the next login, too.
  WndMgr.resetGameRunNode(false);
  MyGameMood.init();
  for (let i = 1; i < id; i++) arrive(200 + i);
  // If five are needed, the request holds 200 to 204: 200 arrived before the reset and was carried
  // over.
  expect(sent('event/CreateEvent').at(-1)).toEqual({ customerIds: Array.from({ length: id }, (_, i) => 200 + i) });
});
