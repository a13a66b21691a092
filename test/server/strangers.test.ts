import { mkdtempSync, readFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, expect, test, vi } from 'vitest';
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { Roles } from '../../server/Roles';
import { ROOMS } from '../../server/RoomServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import type { CallResult } from '../../src/api/net/services';
import { useSettings } from '../../src/api/net/settings';
import { createWsClient } from '../../src/api/net/WsClient';
import { assign } from '../../src/api/utils/assign';
import { CDShopGoods } from '../../src/data/excel';
import { sendRequest } from '../../src/engine/platform/network';
import { usePlatform } from '../../src/engine/platform/platform';
import { httpClient } from '../../src/proto/HttpClient';
import { samplePlayer } from '../../src/samples/player';
import { E_BIZDeviceType, E_BIZStreetBuilding, E_ExtendBuilding, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { type GameApi, type GameRequest, serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { serviceProto_roomServer } from '../../src/shared/protocols/serviceProto_roomServer';
import { PageServer } from '../../tools/PageServer';
import { connectLoopback } from '../support/loopback';
import { loadTables } from '../support/tables';
import '../../server/handlers';

const { NoPermission, ParamError, CountFull } = E_MsgCode;
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
const server = new LocalServer();
const { port, close } = await listen(server, 0);
usePlatform(assign(new ServerPlatform(), { request: sendRequest, connect: connectLoopback }));
// With this name the client speaks as released builds do, in bytes.
useSettings({ serverUrl: `http://localhost:${port}/`, scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' });

async function enter(account: string) {
  const role = server.roles.add(account, 's1', assign(samplePlayer(Date.now()), { playerId: server.roles.newId('s1') }));
  const { token = '', ipUrl = '' } = (await httpClient.callApi('Login', { account, password: 'x' })).res ?? {};
  const client = createWsClient(ipUrl, serviceProto);
  await client.connect();
  await client.callApi('player/LoginGame', { token, serverId: 's1' });
  return { role, client, player: role.player };
}
const stranger = await enter('stranger');
const other = await enter('other');
const { client, player, role } = stranger;

const codeOf = (result: CallResult<unknown>): unknown => (result.isSucc ? 0 : result.err.code);

afterEach(async () => {
  expect((await other.client.callApi('player/ScheduledUpdate', {})).isSucc).toBe(true);
});
afterAll(close);

const row = <K extends GameApi>(name: K, sound: GameRequest<K>, ...wrong: Partial<GameRequest<K>>[]) => [name, sound, wrong] as const;
const [shop, another] = [E_BIZStreetBuilding.EquipmentStore, E_BIZStreetBuilding.TattooStore];

test.each([
  row(
    'business/device/DeviceFix',
    { deviceId: Number(E_BIZDeviceType.Sandbag) * 100 + 1, pos: 0, price: 1 },
    { price: Number.NaN },
    { price: Infinity },
  ),
  row(
    'business/UpdateIncome',
    { res: [E_ResId.Coin, 5], updateTime: 1, tips: 0 },
    { res: [E_ResId.Coin] },
    { res: [E_ResId.Coin, Number.NaN] },
    { res: [1.5, 5] },
    { res: [123_456_789, 5] },
    { tips: -1 },
  ),
  row(
    'business/street_manager/AsyncStreetIncome',
    { buildingId: shop, resIdArr: [E_ResId.Coin], resNumArr: [0.5] },
    { resNumArr: [] },
    { resNumArr: [-5] },
    { resIdArr: [123_456_789] },
  ),
  row(
    'business/street_manager/AsyncStreetVisitorCount',
    { buildingIdArr: [shop, another], customerCountArr: [1, 2] },
    { customerCountArr: [1] },
    { customerCountArr: [1, 2 ** 60] },
    { buildingIdArr: [shop, 999] },
  ),
])('%s refuses what nobody can count with', async (name, sound, wrong) => {
  const ask = (request: object): ReturnType<typeof client.callApi> => client.callApi(name, request as never);
  expect(codeOf(await ask(sound))).toBe(0);
  const before = player.stringify(true);
  for (const change of wrong) expect([change, codeOf(await ask({ ...sound, ...change }))]).toEqual([change, ParamError]);
  expect(player.stringify(true)).toBe(before);
});

test('a purchase of sixty million pieces is refused, and of as many chests and packs some are opened', async () => {
  const many = 60_000_000;
  for (const id of [E_ResId.Diamond, E_ResId.Chest1]) player.putRes(id, 1e12);
  const goods = CDShopGoods.dataMap.getValues().find((one) => !one.stock && one.currencyType[0] === E_ResId.Diamond) ?? expect.fail();
  const buy = (buyCount: number) => client.callApi('shop/BuyGoods', { goodsId: goods.id, currencyType: E_ResId.Diamond, buyCount });
  expect([codeOf(await buy(1)), codeOf(await buy(many))]).toEqual([0, ParamError]);
  expect((await client.callApi('luck_draw/LuckDrawChest', { chestId: E_ResId.Chest1, count: many })).isSucc).toBe(true);
  expect(1e12 - player.getRes(E_ResId.Chest1)).toBe(10_000);
});

test('developers are obeyed by their own servers only', async () => {
  player.putRes(E_ResId.ChickenPVPMatch, 1);
  const room = createWsClient(`ws://localhost:${port}${ROOMS}`, serviceProto_roomServer);
  await room.connect();
  expect(codeOf(await room.callApi('JoinRoom', server.rooms.invite(role)))).toBe(0);
  const trouble = await fetch(`http://localhost:${port}/trouble?isDown=1`);
  const codes = [
    await room.callApi('StartGameByDev', {}),
    await client.callApi('mini_world/MWDice', { multiple: 1, testDiceNumArr: [1] }),
    await client.callApi('gm_cmd/GmCmd', { cmd: 1, argArr: [] }),
  ].map(codeOf);
  expect([trouble.status, server.trouble.isDown, codes]).toEqual([403, false, [NoPermission, NoPermission, NoPermission]]);
  room.disconnect();
  server.isDevelopment = true;
  player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, 1);
  expect(codeOf(await client.callApi('mini_world/MWDice', { multiple: 1, testDiceNumArr: [2 ** 40] }))).toBe(ParamError);
  server.isDevelopment = false;
});

test('what a client keeps is limited, and so is what is remembered of its calls', async () => {
  const keep = (name: string, length: number) =>
    client.callApi('other/SetStorage', { key: `${name}${player.playerId}`, value: 'x'.repeat(length) });
  expect([codeOf(await keep('a', 200_000)), codeOf(await keep('a', 200_001)), codeOf(await keep('b', 100_000))]).toEqual([0, 0, CountFull]);
  for (let deed = 1; deed < 20; deed++) await client.callApi('other/GetStorage', { key: `a${player.playerId}` }, deed);
  expect(JSON.stringify(role.answers).length).toBeLessThan(1e6);
});

test('a player who cannot be written stays in the file as he was, and the others are saved', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  const roles = new Roles(file);
  const [broken, sound] = ['broken', 'sound'].map((account) => roles.add(account, 's1', samplePlayer(Date.now())));
  const coins = (): number[] => new Roles(file).all.map((one) => one.player.getRes(E_ResId.Coin));
  for (const { player } of [broken, sound]) player.putRes(E_ResId.Coin, 1);
  expect([roles.write(), coins()]).toEqual([true, [1, 1]]);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const { player } of [broken, sound]) player.putRes(E_ResId.Coin, 2);
  Object.assign(broken.storage, { toJSON: () => expect.fail('Invalid string length') });
  expect([roles.write(sound), roles.write(broken), coins()]).toEqual([true, false, [1, 2]]);
  expect(error.mock.calls[0][0]).toMatch(/^NOT SAVED/);
  error.mockRestore();
  // Older files have everybody in one line.
  expect(JSON.parse(readFileSync(file, 'utf8'))).toHaveLength(2);
});

const UPGRADE = 'GET / HTTP/1.1\r\nHost: localhost\r\nConnection: Upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Key: x\r\n';

test('who is refused and hangs up takes nobody with him', async () => {
  for (let i = 0; i < 20; i++) {
    const line = connect(port, '127.0.0.1');
    await new Promise((done) => line.write(`${UPGRADE}Origin: https://somewhere.example\r\n\r\n`, done));
    line.resetAndDestroy();
  }
});

test('a message in endless parts ends its line', async () => {
  const line = connect(port, '127.0.0.1');
  const ended = new Promise((done) => line.on('close', done).on('error', () => {}));
  line.write(`${UPGRADE}\r\n`);
  // The parts of a text of which none is the last: 60,000 bytes each, under a mask of zeros.
  const part = Buffer.concat([Buffer.from('00feea6000000000', 'hex'), Buffer.alloc(60_000)]);
  let sent = 0;
  for (; !line.destroyed && sent < 1000; sent++) await new Promise((done) => line.write(part, done));
  await ended;
  expect(sent).toBeLessThan(1000);
});

test('pages are served under the names of this machine only', async () => {
  const pages = new PageServer('none');
  const url = await pages.listen();
  const ask = (host: string): Promise<number | undefined> =>
    new Promise((done) => request(`${url}settings.json`, { headers: { host } }, ({ statusCode }) => done(statusCode)).end());
  expect(await Promise.all(['localhost', '127.0.0.1:8080', '[::1]', 'somewhere.example', 'localhost.somewhere.example'].map(ask))).toEqual([
    200, 200, 200, 403, 403,
  ]);
  pages.close();
});
