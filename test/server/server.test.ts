import { expect, test, vi } from 'vitest';
import type { LocalServer } from '../../server/LocalServer';
import { answer } from '../../server/serve';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { commandHooks } from '../../src/data/CommandMsgHandle';
import { MyServer } from '../../src/data/MyServer';
import { startHeadless } from '../../src/engine/testing';
import { E_BuyItemType, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { DEVELOPED, RELEASED, signIn, startServer } from '../support/server';
import '../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});

async function begin(settings = RELEASED, account = 'tester'): Promise<LocalServer> {
  const server = await startServer(t.platform, settings);
  MyServer.init();
  await signIn(t, account);
  return server;
}

test.each([RELEASED, DEVELOPED])('a new player signs in, and what the server changes reaches him ($serverUrl)', async (settings) => {
  const server = await begin(settings);
  const { sdPlayer, wsClient } = MyServer;
  const { player } = server.roles.all[0];
  expect([sdPlayer.playerInfo.nickname, sdPlayer.getRes(E_ResId.Diamond) > 0]).toEqual(['tester', true]);
  expect(sdPlayer.stringify(true)).toBe(player.stringify(true));

  // With a push, and with a reply.
  player.putRes(E_ResId.Energy, 3);
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(100);
  expect(sdPlayer.getRes(E_ResId.Energy)).toBe(3);
  const count = sdPlayer.generalCountMgr.getGeneralCount(E_ResId.Energy);
  t.step(E_Timer.Minute * 30);
  wsClient?.callApi('general_count/RecoverCount', { resId: E_ResId.Energy });
  await t.run(100);
  expect([sdPlayer.getRes(E_ResId.Energy) > 3, sdPlayer.stringify(true)]).toEqual([true, player.stringify(true)]);
  expect(count?.updateTime).toBe(player.generalCountMgr.getGeneralCount(E_ResId.Energy)?.updateTime);
});

test('every refusal says why', async () => {
  const server = await begin();
  server.trouble.refusals.set('shop/BuyGoods', E_MsgCode.ResNotEnough + E_ResId.Coin);
  const cases: [call: Promise<{ err?: object }> | undefined, err: object][] = [
    [MyServer.wsClient?.callApi('general_count/RecoverCount', { resId: E_ResId.Energy }), { code: E_MsgCode.TimeNotReached }],
    // Tickets come back in the morning, not for the asking.
    [MyServer.wsClient?.callApi('general_count/RecoverCount', { resId: E_ResId.MonsterInvade }), { code: E_MsgCode.DataNotFound }],
    [Promise.resolve(answer('no/Service')), { type: 'ServerError', message: '没有处理：no/Service' }],
    [MyServer.wsClient?.callApi('shop/BuyGoods', { goodsId: 1, currencyType: 1, buyCount: 1 }), { code: 1_001_025 }],
    [MyServer.wsClient?.callApi('player/LoginGame', { token: 'wrong', serverId: 's1' }), { code: E_MsgCode.TokenInvalid }],
  ];
  await t.run(100);
  for (const [call, err] of cases) expect((await call)?.err).toMatchObject(err);
});

test('a thousand damaged frames change nothing', async () => {
  const server = await begin();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  server.trouble.damagedFrames = 1000;
  const call = MyServer.wsClient?.callApi('other/GetStorage', { key: 'k_s1_1' });
  await t.run(100);
  expect([(await call)?.isSucc, error.mock.calls.length]).toEqual([true, 1000]);
  error.mockRestore();
});

test('whoever signs in elsewhere is told so, and finds what he left', async () => {
  const server = await begin();
  const told = vi.spyOn(commandHooks, 'tipOffLine').mockImplementation(() => {});
  MyServer.wsClient?.callApi('other/SetStorage', { key: 'k_s1_1', value: 'v' });
  await t.run(100);
  const first = MyServer.wsClient;
  assign(MyServer, { wsClient: null });
  await signIn(t);
  const found = MyServer.wsClient?.callApi('other/GetStorage', { key: 'k_s1_1' });
  await t.run(100);
  expect([told.mock.calls.length, first?.isConnected, server.roles.all.length]).toEqual([1, false, 1]);
  expect((await found)?.res?.value).toBe('v');
});

test('a player gets at his next login what tables have gained since his first', async () => {
  const { expendItemMgr, generalCountMgr, property } = (await begin()).roles.all[0].player;
  const there = (): number[] => [expendItemMgr.expendItemMap, generalCountMgr.generalCount, property].map((map) => map.size());
  const all = there();
  expendItemMgr.removeExpendItemMap(E_BuyItemType.SpeedUpAfk, true);
  generalCountMgr.removeGeneralCount(E_ResId.Energy, true);
  property.remove(property.getKeys()[0]);
  expect(there()).toEqual(all.map((count) => count - 1));
  assign(MyServer, { wsClient: null });
  await signIn(t);
  expect(there()).toEqual(all);
});

test('time online counts, however it ends, and across the day', async () => {
  const server = await begin();
  const { playerInfo } = server.roles.all[0].player;
  const start = playerInfo.gameTime;
  const minutes = (): number => Math.round((playerInfo.gameTime - start) / E_Timer.Minute);
  t.step(12 * E_Timer.Minute);
  assign(MyServer, { wsClient: null });
  await signIn(t);
  expect(minutes()).toBe(12);
  t.step(10 * E_Timer.Minute);
  MyServer.wsClient?.callApi('player/ScheduledUpdate', {});
  await t.run(100);
  t.step(10 * E_Timer.Minute);
  server.stop();
  await t.run(100);
  expect([minutes(), playerInfo.online]).toEqual([32, false]);
});

test('what no client of ours would ask is refused', async () => {
  const server = await begin();
  const call = async (question: Promise<{ isSucc: boolean; res?: object }> | undefined): Promise<unknown> => {
    await t.run(100);
    return (await question)?.isSucc;
  };
  const { wsClient } = MyServer;
  for (const res of [
    [E_ResId.Coin, -5],
    [E_ResId.Coin, 2e16],
  ])
    expect(await call(wsClient?.callApi('business/UpdateIncome', { res, updateTime: 1, tips: 0 }))).toBe(false);
  for (const key of ['guild', 'friends', 'gift_code_X', 'mail_1'])
    expect(await call(wsClient?.callApi('other/SetStorage', { key, value: 'x' }))).toBe(false);
  const found = wsClient?.callApi('other/GetStorage', { key: '__proto__' });
  await t.run(100);
  expect([(await found)?.res?.value, Object.keys(server.roles.all[0].storage).includes('guild')]).toEqual(['', false]);
});
