/*
 * These tests run the server behind real sockets: login over HTTP, play and chat over WebSocket,
 * the player file on disk, the check of a page's origin, and raw frames. Handlers, tables and the
 * platform are set up once at the top, as the clients below depend on them. The first test, the
 * origin checks and the frame test use one shared server, which the frame test closes at the end,
 * so it has to stay last. Tests about the file start servers of their own on a temporary folder.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { Roles } from '../../server/Roles';
import { ServerPlatform } from '../../server/ServerPlatform';
import { useSettings } from '../../src/api/net/settings';
import { createWsClient } from '../../src/api/net/WsClient';
import { assign } from '../../src/api/utils/assign';
import { CDShopGoods } from '../../src/data/excel';
import { sendRequest } from '../../src/engine/platform/network';
import { usePlatform } from '../../src/engine/platform/platform';
import { httpClient } from '../../src/proto/HttpClient';
import { E_GoodsBuyMethod, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { serviceProto as im } from '../../src/shared/protocols/serviceProto_imServer';
import { connectLoopback } from '../support/loopback';
import { loadTables } from '../support/tables';
import '../../server/handlers';

/**
 * The accept value expected in the frame test is derived from this key as the WebSocket standard
 * lays down, so the two must be changed together.
 */
const KEY = 'dGhlIHNhbXBsZSBub25jZQ==';
const scramblerKey = '0123456789abcdefghijklmnopqrstuvwxyz';
loadTables();
const server = Object.assign(new LocalServer(), { isDevelopment: true });
/**
 * Port 0 lets the system pick a free one, which is why the real port is taken from the result.
 */
const { port, close } = await listen(server, 0);
usePlatform(assign(new ServerPlatform(), { request: sendRequest, connect: connectLoopback }));
vi.spyOn(console, 'log').mockImplementation(() => {});

test.each(['localhost', '127.0.0.1'])('the whole way over the network, as builds for %s speak', async (host) => {
  useSettings({ serverUrl: `http://${host}:${port}/`, scramblerKey });
  const login = await httpClient.callApi('Login', { account: host, password: 'x' });
  // The address for playing repeats the host name by which the client reached the server, so a
  // build for either name stays on it.
  expect(login.res?.ipUrl).toBe(`ws://${host}:${port}`);
  const client = createWsClient(login.res?.ipUrl ?? '', serviceProto);
  expect(await client.connect()).toEqual({ isSucc: true });
  const { token = '', loginServerId: serverId = '' } = login.res ?? {};
  const reply = await client.callApi('player/LoginGame', { token, serverId, nickName: host });
  expect(reply.res?.player).toMatchObject({ playerInfo: { nickname: host } });

  // Frames of all lengths, there and back.
  const key = `k_${server.roles.all.at(-1)?.player.playerId}`;
  // WebSocket writes a length in 7, 16 or 64 bits, with borders at 125 and 65,535 bytes. The sign
  // takes three bytes in UTF-8, so the longest value is 210,000 bytes and calls for the largest
  // form.
  for (const length of [0, 200, 70_000]) {
    const value = '长'.repeat(length);
    await client.callApi('other/SetStorage', { key, value });
    // Compared outside of expect, so that a mismatch reports false and does not print 70,000
    // signs.
    expect((await client.callApi('other/GetStorage', { key })).res?.value === value).toBe(true);
  }
  // The chat server has a door of its own.
  const chat = (await client.callApi('im/SearchImServer', {})).res;
  const chatClient = createWsClient(chat?.serverUrl ?? '', im);
  expect(await chatClient.connect()).toEqual({ isSucc: true });
  expect((await chatClient.callApi('ImLogin', { token: chat?.token ?? '' })).isSucc).toBe(true);

  // The listener is in place before the lines are dropped, so the event cannot be missed. The
  // client did not close the line itself, hence isManual is false.
  const lost = new Promise((resolve) => client.flows.postDisconnectFlow.push(resolve));
  server.dropLines();
  expect(await lost).toEqual({ reason: '', isManual: false });
});

test('a server that begins again from its file knows its players, and what they have asked for already', async () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  const coins: number[] = [];
  for (const _ of [1, 2]) {
    // Each round builds a new server from the same file, so the second knows only what the first
    // has saved.
    const again = new LocalServer(new Roles(file));
    const door = await listen(again, 0);
    useSettings({ serverUrl: `http://localhost:${door.port}/`, scramblerKey });
    const {
      token = '',
      ipUrl = '',
      loginServerId: serverId = '',
    } = (await httpClient.callApi('Login', { account: 'a', password: 'x' })).res ?? {};
    const client = createWsClient(ipUrl, serviceProto);
    await client.connect();
    await client.callApi('player/LoginGame', { token, serverId, nickName: 'a' });
    // Both rounds send the same request with the same number 7. The second must be recognised as a
    // repeat: 500 more coins would make 2000 and not 1500.
    await client.callApi('business/UpdateIncome', { res: [E_ResId.Coin, 500], updateTime: 1, tips: 0 }, 7);
    coins.push(again.roles.all[0].player.getRes(E_ResId.Coin));
    // The first server is stopped before the next round opens the file.
    again.stop();
    door.close();
  }
  expect(coins).toEqual([1500, 1500]);
});

test('what was paid is in the file before the answer, and nothing is paid that could not be kept', async () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  // The first item sold for real money at a price above 0; with a free one, the sums of payments
  // below would prove nothing.
  const goods = CDShopGoods.dataMap.getValues().find((one) => one.currencyType[0] === E_GoodsBuyMethod.Cash && one.buyPrice[0] > 0);
  // Starts a server on the file, logs the same account in, and hands back the client together with
  // the server's own player object, so that a test can compare replies with what the server holds.
  const enter = async () => {
    const now = Object.assign(new LocalServer(new Roles(file)), { isDevelopment: true });
    const door = await listen(now, 0);
    useSettings({ serverUrl: `http://127.0.0.1:${door.port}/`, scramblerKey });
    const login = (await httpClient.callApi('Login', { account: 'a', password: 'x' })).res;
    const client = createWsClient(login?.ipUrl ?? '', serviceProto);
    await client.connect();
    await client.callApi('player/LoginGame', { token: login?.token ?? '', serverId: login?.loginServerId ?? '', nickName: 'a' });
    const order = async (): Promise<string> =>
      (await client.callApi('shop/BuyGoods', { goodsId: goods?.id ?? 0, currencyType: E_GoodsBuyMethod.Cash, buyCount: 1 })).res?.order ??
      '';
    const leave = (): void => {
      client.disconnect();
      door.close();
    };
    return { client, order, leave, player: now.roles.all[0].player };
  };
  const first = await enter();
  const heroIdArr = first.player.heroMgr.getHeroKeys().slice(0, 1);
  await first.client.callApi('pvp/PVPSetDefendLineup', { heroIdArr });
  const paid = await first.order();
  expect((await first.client.callApi('shop/PaySuccess', { order: paid })).isSucc).toBe(true);
  // Killed here: nobody saves anything any more.
  const kept = readFileSync(file);
  first.leave();
  writeFileSync(file, kept);

  const second = await enter();
  expect(second.player.shopMgr.getGoods(goods?.id ?? 0)?.buyGoodsCount).toBe(1);
  // The new server still knows the old order and confirms it for both questions. Asking for the
  // payment again must not charge again, so the total below is one price.
  for (const question of ['shop/PaySuccess', 'shop/OrderStatus'] as const)
    expect((await second.client.callApi(question, { order: paid })).isSucc).toBe(true);
  expect(second.player.shopMgr.totalPay).toBe(goods?.buyPrice[0]);

  const { lineup } = (await second.client.callApi('pvp/PVPGetDefendLineup', {})).res ?? {};
  // The length is checked too, since two empty line-ups would also be equal.
  expect([heroIdArr.length, lineup?.map(({ heroId }) => heroId)]).toEqual([1, heroIdArr]);

  const unpaid = await second.order();
  // With its folder gone the file cannot be written. The payment then has to be refused, and the
  // total must stay at the one price paid earlier.
  rmSync(dirname(file), { recursive: true });
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect((await second.client.callApi('shop/PaySuccess', { order: unpaid })).err?.code).toBe(E_MsgCode.NotSaved);
  expect(second.player.shopMgr.totalPay).toBe(goods?.buyPrice[0]);
  // He leaves before the console is restored, so that errors logged on the way out stay quiet as
  // well.
  second.leave();
  error.mockRestore();
});

test('a damaged file names the copy that was made at the last good start', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  writeFileSync(file, '[]');
  // Reading a good file makes the copy beside it. The next start meets broken JSON, and its
  // message has to contain the path of that copy.
  new Roles(file);
  writeFileSync(file, '[{');
  expect(() => new Roles(file)).toThrow(join(dirname(file), 'old.players.json'));
});

// A local origin is enough even when the browser calls the request cross-site, whereas a foreign
// host is refused even as same-origin. A request without these headers passes, as programs other
// than browsers send none.
test.each([
  [{ origin: 'https://somewhere.example' }, 403],
  [{ origin: 'null' }, 403],
  [{ 'sec-fetch-site': 'cross-site' }, 403],
  [{ host: 'somewhere.example', 'sec-fetch-site': 'same-origin' }, 403],
  [{ origin: 'http://localhost:8080', 'sec-fetch-site': 'cross-site' }, 200],
  [{}, 200],
])('a page with %o gets %d', async (headers, status) => {
  const ask = (more = {}): Promise<number | undefined> =>
    new Promise((resolve) => {
      const question = request({ port, path: '/trouble', headers: { ...headers, ...more } }, (answer) => resolve(answer.statusCode));
      // An accepted upgrade arrives as this event and not as an ordinary answer. It is reported as
      // 200 so that one expected status serves for both ways in.
      question.on('upgrade', (_answer, stream) => {
        stream.destroy();
        resolve(200);
      });
      question.end();
    });
  const upgrade = { connection: 'Upgrade', upgrade: 'websocket', 'sec-websocket-key': KEY, 'sec-websocket-version': '13' };
  expect([await ask(), await ask(upgrade)]).toEqual([status, status]);
});

test('masked frames in pieces, and pings between them', async () => {
  const heard: unknown[] = [];
  // The real handling of a connection is replaced, so only the framing is tested and heard
  // receives whole messages. The spy is not restored, one more reason for this test to be last.
  vi.spyOn(server, 'accept').mockImplementation((socket) => {
    socket.onMessage = (data) => heard.push(data);
  });
  const line = connect(port, '127.0.0.1');
  const got: Buffer[] = [];
  line.on('data', (data) => got.push(data));
  const headers = [
    'Host: localhost',
    'Connection: Upgrade',
    'Upgrade: websocket',
    'Sec-WebSocket-Version: 13',
    `Sec-WebSocket-Key: ${KEY}`,
  ];
  line.write(['GET / HTTP/1.1', ...headers, '', ''].join('\r\n'));
  await vi.waitFor(() => expect(Buffer.concat(got).toString()).toContain('Sec-WebSocket-Accept: s3pPLMBiTxaQ9kYGzzhZRbK+xOo='));
  // The handshake is thrown away here, so that the comparison below sees nothing but frames.
  got.length = 0;
  // "Hel", a ping "x", "lo"; then a frame that claims to be larger than anything.
  const frames = '0183 37fa213d 7f9f4d 8981 01020304 79 8082 00000000 6c6f 82ff 7fffffffffffffff 00000000'.replaceAll(' ', '');
  // Sent byte by byte, so a header, a mask or a payload can be cut at any place and the reader has
  // to keep what it has until the rest comes.
  for (const byte of Buffer.from(frames, 'hex')) line.write(Buffer.of(byte));
  // A pong that returns the ping's x, then a close frame with 0x03f1, which is 1009, the code for
  // a message that is too big. It comes on the announced length alone, as no payload follows.
  await vi.waitFor(() => expect(Buffer.concat(got).toString('hex')).toBe('8a0178' + '880203f1'));
  // One message and not two: the ping between the pieces is answered without disturbing the text
  // being put together.
  expect(heard).toEqual(['Hello']);
  line.destroy();
  close();
});
