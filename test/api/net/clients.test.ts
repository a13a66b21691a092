/*
 * Runs the WebSocket and HTTP clients against a simulated device whose network and clock the tests
 * control. Calls leave through a wire format, either JSON text or scrambled binary, and the test
 * plays the server by reading what arrived and sending answers back. WebSocket answers find their
 * call by serial number, while messages go to listeners. Before each test the device, the record
 * of received data and the console spies start anew; the settings are global, so tests choose them
 * before using a client. Timeouts are reached by advancing the clock, never by real waiting.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { EncryptUtil } from '../../../src/api/net/EncryptUtil';
import { HttpRpcClient } from '../../../src/api/net/HttpRpcClient';
import { optional, secret, text, uint } from '../../../src/api/net/kinds';
import { api, type CallResult, type Entry, msg, services } from '../../../src/api/net/services';
import { settings, useSettings } from '../../../src/api/net/settings';
import { createWsClient, type WsClient } from '../../../src/api/net/WsClient';
import { binaryWire, jsonWire, type Wire } from '../../../src/api/net/wires';
import type { Socket, SocketData } from '../../../src/engine';
import { HeadlessMiniGame } from '../../../src/engine/platform/HeadlessMiniGame';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';
import { settle } from '../../../src/engine/platform/settle';

/**
 * The last argument fixes the number of an entry. Tests below also reach entries by position, such
 * as services[1] for the shop call, so the order matters.
 */
const proto = services({
  Login: api({ account: text, password: secret(text) }, { token: secret(text) }, 0),
  'shop/Buy': api({ count: uint }, { left: uint }, 1),
  News: msg({ line: text }, 2),
});
const KEY = '0123456789abcdefghijklmnopqrstuvwxyz';
const PUBLIC = { serverUrl: 'https://login.example/', scramblerKey: KEY };
const LOCAL = { serverUrl: 'http://127.0.0.1:1/', scramblerKey: '' };

let device: HeadlessPlatform;
let peer: Socket;
/** What the server got, in order. */
let got: SocketData[];
const log = vi.spyOn(console, 'log').mockImplementation(() => {});
const error = vi.spyOn(console, 'error').mockImplementation(() => {});

beforeEach(() => {
  device = new HeadlessPlatform();
  usePlatform(device);
  got = [];
  device.onConnect = (socket, _url, [protocol]) => {
    peer = socket;
    socket.onMessage = (data) => {
      // A single byte or character is a heartbeat: it is echoed to keep the connection alive and
      // stays out of the record.
      if (data.length === 1) socket.send(data);
      else got.push(data);
    };
    got.push(protocol);
  };
  log.mockClear();
  error.mockClear();
});

/**
 * Pending promises run first so that their timers exist before the clock moves; settling again
 * lets the work of the expired timers finish.
 */
async function pass(ms: number): Promise<void> {
  await settle();
  device.clock.advance(ms);
  await settle();
}

async function connected(mode: object): Promise<WsClient<(typeof proto)['declared']>> {
  useSettings(mode);
  const client = createWsClient('ws://game', proto);
  const attempt = client.connect();
  await pass(5);
  // Connecting while already connected succeeds too and opens no second socket, as later counts of
  // the record rely on.
  expect([await attempt, await client.connect()]).toEqual([{ isSucc: true }, { isSucc: true }]);
  return client;
}

/** Keeps the result, or nothing as long as there is none. */
function keep<T>(promise: Promise<T>): { now?: T } {
  const kept: { now?: T } = {};
  // The field appears only once the promise is fulfilled, so comparing with an empty object shows
  // that a call is still waiting.
  promise.then((value) => (kept.now = value));
  return kept;
}

const hex = (data: SocketData): string => Buffer.from(data as Uint8Array).toString('hex');

test.each<[string, object, Wire, string, string]>([
  ['text', LOCAL, jsonWire as Wire, '["shop/Buy",{"count":3},1]', ''],
  ['buffer', PUBLIC, binaryWire as Wire, '032901 2c03 012903 3101'.replaceAll(' ', ''), KEY],
])('%s: answers come in any order, messages between them, late ones are dropped', async (protocol, mode, wire, first, key) => {
  const client = await connected(mode);
  // Scrambling is an XOR with a repeating key, so the same function also prepares what the server
  // sends.
  const plain = (data: SocketData): SocketData => (key ? EncryptUtil.decrypt(data as Uint8Array) : data);
  const answer = (sn: number, left: number): void =>
    peer.send(plain(wire.toClient(proto.services[1], { isSucc: true, res: { left } } satisfies CallResult<unknown>, sn)));
  const heard: string[] = [];
  const hear = ({ line }: { line: string }): number => heard.push(line);
  client.listenMsg('News', hear);
  // The same listener is registered twice on purpose; the message must still be heard once.
  client.listenMsg('News', hear);
  // Returning null stops the call with count 9 before it is sent. The record therefore holds four
  // items: the protocol and three calls.
  client.flows.preCallApiFlow.push((call) => ((call.request as { count: number }).count === 9 ? null : call));
  const calls = [3, 4, 5, 9].map((count) => keep(client.callApi('shop/Buy', { count })));
  await pass(2);
  expect([got[0], key ? hex(plain(got[1])) : got[1], got.length]).toEqual([protocol, first, 4]);

  // Answer 2 comes before answer 1 with a message in between, so pairing by order of arrival would
  // hand the results to the wrong calls.
  answer(2, 20);
  peer.send(plain(wire.toClient(proto.services[2], { line: 'hello' })));
  answer(1, 10);
  await pass(2);
  expect(calls.slice(0, 2)).toEqual([10, 20].map((left) => ({ now: { isSucc: true, res: { left } } })));
  expect(heard).toEqual(['hello']);
  // With the two short waits before it this makes 6003 ms, past the limit of the third call. Its
  // answer then comes too late and must not replace the timeout.
  await pass(5999);
  answer(3, 30);
  await pass(2);
  expect(calls[2].now?.err).toEqual({ message: 'Request Timeout', type: 'NetworkError', code: 'TIMEOUT' });
  // Whoever steps in before a call drops it for good.
  client.disconnect();
  await pass(2000);
  expect(calls[3]).toEqual({});
});

test('a client of an older release reaches what it asks for, and hears what it knows', async () => {
  // No numbers are given here, so both sides have to derive them from the names. The newer list
  // has another order and extra entries, which must not shift the number of a shared name.
  const older = services({
    'shop/Buy': api({ count: uint }, { left: uint }),
    'shop/Sell': api({ id: uint }, {}),
    News: msg({ line: text }),
  });
  const newer = services({
    'shop/Ask': api({ id: uint }, {}),
    Alarm: msg({ line: text }),
    News: msg({ line: text, by: optional(text) }),
    'shop/Buy': api({ count: uint, wish: optional(text) }, { left: uint, hint: optional(text) }),
  });
  useSettings(PUBLIC);
  const client = createWsClient('ws://game', older);
  keep(client.connect());
  await pass(5);
  const heard: string[] = [];
  client.listenMsg('News', ({ line }) => heard.push(line));
  const say = (name: string, body: unknown, sn?: number): void =>
    peer.send(EncryptUtil.encrypt(binaryWire.toClient(newer.find(name) as Entry, body, sn)));

  const call = keep(client.callApi('shop/Buy', { count: 3 }));
  await pass(2);
  // The server reads with its own, newer list; the serial number it finds has to go back with the
  // answer.
  const { entry, body, sn } = binaryWire.atServer(newer, EncryptUtil.decrypt(got[1] as Uint8Array));
  expect([entry.name, body]).toEqual(['shop/Buy', { count: 3 }]);
  // The older client has no entry for this message and must skip it without losing the ones that
  // follow.
  say('Alarm', { line: 'fire' });
  say('News', { line: 'hello', by: 'me' });
  say('shop/Buy', { isSucc: true, res: { left: 4, hint: 'few' } }, sn);
  await pass(2);
  // The fields that only the newer side declares are left out of both the answer and the message.
  expect([call.now?.res, heard]).toEqual([{ left: 4 }, ['hello']]);
  // Two names that lead to the same number are refused on declaration, since the receiver could
  // not tell them apart.
  expect(() => services({ ba: msg({}), aä: msg({}) })).toThrow('ba and aä have the same number');
});

// Each row gives an action, the time until the client notices, and the report expected from it.
// The call is made 5 ms before that moment, while the client still believes it is connected, so it
// has to be failed by the end itself. A wanted disconnect takes effect at once, which is why its
// late call is refused as not open.
test('each end of a connection fails what waits, once, and says whether it was wanted', async () => {
  const ends: [
    name: string,
    end: (client: WsClient<(typeof proto)['declared']>) => void,
    after: number,
    reason: string,
    isManual: boolean,
  ][] = [
    ['the server closes', () => peer.close(1001, 'bye'), 5, 'bye', false],
    ['the line breaks', () => peer.close(1006), 5, '', false],
    ['no heartbeat', () => (peer.onMessage = null), 13_000, 'Heartbeat timeout', false],
    ['on request', (client) => void client.disconnect(), 5, '', true],
  ];
  for (const [name, end, after, reason, isManual] of ends) {
    const client = await connected(PUBLIC);
    const reports: unknown[] = [];
    // Void drops the new array length that push returns, so it does not become the result of the
    // handler.
    client.flows.postDisconnectFlow.push((one) => void reports.push(one));
    end(client);
    await pass(after - 5);
    const call = keep(client.callApi('shop/Buy', { count: 1 }));
    await pass(5);
    const isLate = name === 'on request';
    expect([call.now?.err?.code, call.now?.err?.message], name).toEqual(
      isLate ? ['WS_NOT_OPEN', 'WebSocket is not connected'] : ['LOST_CONN', reason || 'Lost connection to server'],
    );
    // Comparing the whole list proves that the end is reported exactly once.
    expect(reports, name).toEqual([{ reason, isManual }]);
    expect(client.isConnected).toBe(false);
  }
  // Without a handler on the server side the attempt is turned down, and this resolves as a failed
  // result instead of throwing.
  device.onConnect = null;
  const attempt = createWsClient('ws://gone', proto).connect();
  await pass(5);
  expect(await attempt).toEqual({ isSucc: false, errMsg: 'Failed to connect to WebSocket server: ws://gone' });
});

test('an attempt that nobody answers is given up, and does no harm to the next one when it was broken off before', async () => {
  const client = createWsClient('ws://game', proto);
  // A minute of latency is far beyond the limit of 8000 ms, so the attempt is given up at exactly
  // that moment and not 1 ms earlier.
  device.latencyMs = 60_000;
  const attempt = keep(client.connect());
  await pass(7999);
  expect(attempt.now).toBeUndefined();
  await pass(1);
  expect(attempt.now?.isSucc).toBe(false);

  // The first attempt is broken off at 3000 ms and the second opens at 7000. The limit of the
  // first would fall at 8000, so waiting until 9000 shows that its timer no longer closes the new
  // connection.
  device.latencyMs = 4000;
  void client.connect();
  await pass(3000);
  void client.disconnect();
  const next = keep(client.connect());
  await pass(4000);
  expect(next.now?.isSucc).toBe(true);
  await pass(2000);
  expect(client.isConnected).toBe(true);
});

test('on the mini-game platform a broken line says nothing: calls fail until the heartbeat finds out', async () => {
  device.miniGame = new HeadlessMiniGame(device.clock);
  // Bound to the device because the wrapper below replaces the method and calls it as a plain
  // function. The wrapper keeps the socket of the client, so the test can raise an error on it.
  const connect = device.connect.bind(device);
  let line: Socket | undefined;
  device.connect = (...args) => (line = connect(...args));
  const client = await connected(PUBLIC);
  line?.onError?.();
  expect((await client.callApi('shop/Buy', { count: 1 })).err).toEqual({ message: 'Network Error', type: 'NetworkError' });
  // An error alone does not end the connection here; only the missing heartbeat echo does, within
  // the 13 seconds that follow.
  expect(client.isConnected).toBe(true);
  await pass(13_000);
  expect(client.isConnected).toBe(false);
});

test('what cannot be sent fails at once; what cannot be read is dropped, and the next answer arrives', async () => {
  const client = await connected(PUBLIC);
  // An unknown name and a negative count for an unsigned field are both caught before sending, so
  // the record below holds nothing but the protocol.
  const wrong = await Promise.all([client.callApi('shop/Sell' as never, {} as never), client.callApi('shop/Buy', { count: -1 })]);
  expect(wrong.map(({ err }) => err?.code)).toEqual(['INVALID_API_NAME', 'INPUT_DATA_ERR']);
  expect(got).toEqual(['buffer']);

  // The two refused calls used up serial numbers 1 and 2, so the next call waits for number 3.
  const good = EncryptUtil.encrypt(binaryWire.toClient(proto.services[1], { isSucc: true, res: { left: 7 } }, 3));
  const call = keep(client.callApi('shop/Buy', { count: 1 }));
  // Odd rounds send a valid answer cut short, even rounds send patterned bytes of at least two.
  // None of them may settle the waiting call or stop the client from reading on.
  for (let i = 0; i < 1000; i++)
    peer.send(i % 2 ? good.slice(0, i % good.length) : Uint8Array.from({ length: 2 + (i % 40) }, (_, k) => i * 7 + k * i));
  await pass(2);
  expect([call.now, error.mock.calls.length > 900]).toEqual([undefined, true]);
  peer.send(good);
  await pass(2);
  expect(call.now?.res).toEqual({ left: 7 });
});

test('over HTTP a service may fail with 500; other failures say what happened', async () => {
  // Bodies are functions because their form depends on the mode, and because they use the reply
  // helper, which is assigned only after this table.
  const cases: [status: number, body: (isText: boolean) => string | Uint8Array<ArrayBuffer>, err: object | undefined][] = [
    [200, (isText) => reply(isText, { isSucc: true, res: { token: 't' } }), undefined],
    [
      500,
      (isText) => reply(isText, { isSucc: false, err: { message: 'm', type: 'ApiError', code: 7 } }),
      { message: 'm', type: 'ApiError', code: 7 },
    ],
    [404, () => '', { message: 'HTTP Error 404', type: 'ServerError' }],
    [200, (isText) => (isText ? '{}' : Uint8Array.of(9, 9)), { message: 'Parse server output error', type: 'ServerError' }],
  ];
  const reply = (isText: boolean, result: CallResult<unknown>): string | Uint8Array<ArrayBuffer> =>
    isText ? JSON.stringify(result) : EncryptUtil.encrypt(binaryWire.toClient(proto.services[0], result));
  for (const mode of [LOCAL, PUBLIC]) {
    useSettings(mode);
    const isText = mode === LOCAL;
    const client = new HttpRpcClient(proto);
    // The short steps let the request and its answer pass; the long one goes beyond the time
    // limit, so that a request nobody answers ends as well.
    const call = async (): Promise<CallResult<unknown>> => {
      const result = client.callApi('Login', { account: 'a', password: 'b' });
      await pass(1);
      await pass(1);
      await pass(15_000);
      return result;
    };
    for (const [status, body, err] of cases) {
      // In local mode the name of the call is part of the address and the body is JSON. In public
      // mode the address is the bare server and everything else is in the binary body.
      device.onRequest = ({ url, headers, body: sent }) => {
        expect([url, headers?.['Content-Type'], isText ? sent : hex(EncryptUtil.decrypt(sent as Uint8Array))]).toEqual(
          isText
            ? [`${LOCAL.serverUrl}Login`, 'application/json', '{"account":"a","password":"b"}']
            : [PUBLIC.serverUrl, 'application/octet-stream', '0229002c07022801612c0162'],
        );
        return { status, body: body(isText) };
      };
      expect((await call()).err, `${status}`).toEqual(err);
    }
    // This promise never settles, so only the client's own time limit can end the call.
    device.onRequest = () => new Promise(() => {});
    expect((await call()).err?.code).toBe('TIMEOUT');
    device.onRequest = null;
    expect((await call()).err).toEqual({ message: 'Network Error', type: 'NetworkError' });
  }
});

test('developers see every call, but no secret; nobody else sees anything', async () => {
  const lines = (): string => JSON.stringify(log.mock.calls);
  for (const mode of [LOCAL, PUBLIC]) {
    useSettings(mode);
    device.onRequest = () => ({ status: 200, body: '{"isSucc":true,"res":{"token":"geheim"}}' });
    new HttpRpcClient(proto).callApi('Login', { account: 'somebody', password: 'geheim' });
    for (let i = 0; i < 3; i++) await pass(1);
    // The account shows that the call was logged at all, and only in local mode. The same word
    // serves as password and token, so one check covers both what is sent and what comes back.
    expect([lines().includes('somebody'), lines().includes('geheim')]).toEqual([mode === LOCAL, false]);
    log.mockClear();
  }
  // The settings outlive a single call, so the earlier key is cleared before testing what happens
  // when none is given.
  settings.scramblerKey = '';
  expect(() => useSettings({ serverUrl: 'https://login.example/' })).toThrow('36 bytes');
  for (const serverUrl of ['', 'login.example/']) expect(() => useSettings({ ...PUBLIC, serverUrl })).toThrow('serverUrl');
});

test('the key is used again and again', () => {
  useSettings(PUBLIC);
  const data = Uint8Array.from({ length: 40 }, (_, i) => i);
  const scrambled = EncryptUtil.encrypt(data);
  // The key has 36 characters, so byte 36 meets its first one again: 36 ^ 48, and byte 39 meets
  // the fourth, 39 ^ 51. Byte 35 still uses the last, with code 122.
  expect([scrambled[0], scrambled[35], scrambled[36], scrambled[39]]).toEqual([48, 35 ^ 122, 36 ^ 48, 39 ^ 51]);
  expect(EncryptUtil.decrypt(scrambled)).toEqual(data);
});
