// The door to the network: the login server's calls over HTTP, the game server's over WebSockets, and a page address that
// makes trouble on purpose for developers: /trouble?delayMs=500, /trouble?drop, /trouble?refuse=shop/BuyGoods&code=102 …
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type WebSocket, WebSocketServer } from 'ws';
import type { Socket } from '../src/engine';
import { refusalOf } from './gate';
import { hostOf, isOwnHost } from './hosts';
import { BROKEN } from './Line';
import type { LocalServer } from './LocalServer';

/** Bytes of what a client sends at once. None comes near this. */
const MAX_BODY = 1 << 20;
/** So many may wait for a client that reads too slowly. */
const MAX_WAITING = 1 << 24;
/** The page comes from another port. */
const OPEN = { 'access-control-allow-origin': '*', 'access-control-allow-headers': 'content-type' };

const LOCAL = ['localhost', '127.0.0.1', '[::1]'];

/** Any page of the web may call this machine. Only the game's own may play here: one from it, or from where the server was opened to. */
function isForeign({ headers }: IncomingMessage): boolean {
  const { origin, host } = headers;
  if (!isOwnHost(host)) return true;
  if (!origin) return headers['sec-fetch-site'] === 'cross-site';
  const from = hostOf(origin);
  return !LOCAL.includes(from) && !(process.env['HOST'] && from && from === hostOf(`http://${host}`));
}

const doors = new WebSocketServer({ noServer: true, maxPayload: MAX_BODY });

function socketOver(line: WebSocket): Socket {
  const socket: Socket = {
    onOpen: null,
    onMessage: null,
    onClose: null,
    onError: null,
    send: (data) => (line.bufferedAmount > MAX_WAITING ? line.terminate() : line.send(data)),
    close: (code = 1000, reason = '') => (code === BROKEN ? line.terminate() : line.close(code, reason)),
  };
  line.on('message', (data: Buffer, isBinary) => socket.onMessage?.(isBinary ? new Uint8Array(data) : data.toString()));
  line.on('close', (code, reason) => socket.onClose?.(code, reason.toString()));
  // Whoever sends what is no frame, or too much, is not waited for.
  line.on('error', () => line.terminate());
  return socket;
}

/** Gives the port; 0 takes any free one. */
export function listen(server: LocalServer, port: number): Promise<{ port: number; close: () => void }> {
  const front = createServer((request, response) => {
    respond(server, request, response).catch((error) => {
      console.error(error);
      response.writeHead(502, OPEN).end();
    });
  });
  // Who hangs up in the middle ends his own line only, whatever was still to be written there.
  front.on('connection', (socket) => socket.on('error', () => {}));
  front.on('upgrade', (request, stream, head) => {
    if (isForeign(request)) {
      stream.end('HTTP/1.1 403 Forbidden\r\n\r\n', () => stream.destroy());
      return;
    }
    const url = `ws://${request.headers.host}${request.url}`;
    doors.handleUpgrade(request, stream, head, (line) => server.accept(socketOver(line), line.protocol, url));
  });
  return new Promise((resolve, reject) => {
    front.once('error', reject);
    front.listen(port, process.env['HOST'] ?? '127.0.0.1', () => {
      const close = (): void => {
        front.close();
        front.closeAllConnections();
      };
      resolve({ port: (front.address() as AddressInfo).port, close });
    });
  });
}

async function respond(server: LocalServer, request: IncomingMessage, response: ServerResponse): Promise<void> {
  if (isForeign(request)) {
    response.writeHead(403).end();
    return;
  }
  const url = new URL(request.url ?? '/', `http://${request.headers.host}`);
  if (request.method !== 'POST') {
    if (url.pathname === '/trouble') {
      if (refusalOf(server, url.pathname, {})) {
        response.writeHead(403, OPEN).end();
        return;
      }
      makeTrouble(server, url.searchParams);
    }
    response.writeHead(200, OPEN).end(JSON.stringify(server.trouble));
    return;
  }
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request as AsyncIterable<Buffer>) {
    size += chunk.length;
    if (size > MAX_BODY) {
      response.writeHead(413, OPEN).end();
      return;
    }
    chunks.push(chunk);
  }
  const data = Buffer.concat(chunks);
  const isText = request.headers['content-type']?.includes('json');
  const { status, body } = await server.request({ url: url.href, body: isText ? data.toString() : new Uint8Array(data), answer: 'bytes' });
  response.writeHead(status, OPEN).end(body);
}

function makeTrouble(server: LocalServer, wishes: URLSearchParams): void {
  const { trouble } = server;
  const number = (name: string, before: number): number => Number(wishes.get(name) ?? before);
  trouble.delayMs = number('delayMs', trouble.delayMs);
  trouble.lostAnswers = number('lostAnswers', trouble.lostAnswers);
  trouble.damagedFrames = number('damagedFrames', trouble.damagedFrames);
  trouble.isDown = number('isDown', Number(trouble.isDown)) > 0;
  const service = wishes.get('refuse');
  if (service) trouble.refusals.set(service, number('code', 0));
  if (wishes.has('drop')) server.dropLines();
}
