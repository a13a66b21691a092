/*
 * Drives a byte socket, a raw message connection and HTTP requests against one shared headless
 * device, with no real network or waiting. A test puts its own pretend server into the device's
 * hooks, starts the traffic, then lets time pass so that the pending work runs before the checks.
 * A hook stays in force until the next assignment.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { HttpGet } from '../../../src/api/net/HttpGet';
import { MyHttpPost } from '../../../src/api/net/HttpPost';
import { SocketBase } from '../../../src/api/net/SocketBase';
import { WebSocket } from '../../../src/api/net/WebSocket';
import type { Socket } from '../../../src/engine';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';
import { settle } from '../../../src/engine/platform/settle';
import { E_AsyncEvent, NetEvent } from '../../../src/shared/enums';

const device = new HeadlessPlatform();
usePlatform(device);
/**
 * Advancing the clock makes due what was waiting for it, and settle then lets the promises that
 * hang on it finish; a check made without both would run too early.
 */
const pass = async (ms: number): Promise<void> => {
  device.clock.advance(ms);
  await settle();
};

test('frames lie behind each other until they are read', async () => {
  const urls: string[] = [];
  let peer = {} as Socket;
  device.onConnect = (socket, url) => {
    peer = socket;
    urls.push(url);
  };
  // Neither 0 nor 65535 leads to a connection: the list of addresses ends up with port 90 alone.
  for (const port of [0, 65535]) new SocketBase('host', port);
  const socket = new SocketBase('host', 90);
  const sizes: number[] = [];
  // The first two messages are left unread, so the count grows from 2 to 4. Once those four bytes
  // are read, the next message counts from 1 again.
  socket.on(NetEvent.MESSAGE, socket, () => void sizes.push(socket.input.bytesAvailable));
  await pass(5);
  peer.send(Uint8Array.of(1, 2));
  peer.send('é');
  await pass(5);
  expect([socket.input.readUint16(), socket.input.readUint16()]).toEqual([0x0102, 0xc3a9]);
  peer.send(Uint8Array.of(7));
  await pass(5);
  expect([urls, sizes, socket.input.length]).toEqual([['ws://host:90'], [2, 4, 1], 1]);

  const sent = vi.fn();
  peer.onMessage = sent;
  // Nothing is written yet, so this flush sends nothing, and neither does the last one, because
  // the flush before it has emptied the output.
  socket.flush();
  socket.output.writeUint16(5);
  socket.flush();
  socket.flush();
  await pass(5);
  expect(sent.mock.calls).toEqual([[Uint8Array.of(0, 5)]]);
});

test('a raw connection opens with its first request and tells when it is gone', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const got: unknown[] = [];
  device.onConnect = (socket) => {
    socket.onMessage = (data) => {
      got.push(data);
      socket.send(Uint8Array.of(9));
      socket.close();
    };
  };
  const lost = vi.fn();
  IAsync.on(E_AsyncEvent.NetInactive, device, lost);
  const connection = new WebSocket(device, (input: { readUint8(): number }) => got.push(input.readUint8()));
  connection.send('ws://a', 'hello');
  await pass(10);
  expect([got, lost.mock.calls]).toEqual([['hello', 9], [[connection]]]);
});

test('a request that gets no answer ends by its time, one that fails is tried again', async () => {
  device.onRequest = () => new Promise(() => {});
  const done = vi.fn();
  const shown = vi.fn();
  IAsync.on(E_AsyncEvent.NetLoadingShow, device, shown);
  new HttpGet(null, done).getUrl('a');
  await pass(5000);
  expect([done.mock.calls, shown.mock.calls]).toEqual([
    [[false, 'timeout']],
    [
      [true, 'a'],
      [false, 'a'],
    ],
  ]);

  let tries = 0;
  // Two answers of 503 lead to new tries and the third succeeds. The 7 given to send comes back
  // beside the answer.
  device.onRequest = ({ body }) => ({ status: ++tries < 3 ? 503 : 200, body: `${body}!` });
  new MyHttpPost(device, done).send('b', 'x', 7, 5, 'text');
  for (let i = 0; i < 6; i++) await pass(2);
  expect(done.mock.lastCall).toEqual(['x!', 7]);
});
