import { randomBytes } from 'node:crypto';
import { request } from 'node:http';
import { WebSocketPeer } from '../../server/WebSocketPeer';
import type { Socket, SocketData } from '../../src/engine';

/** A WebSocket client for Node, which has none of its own: what is asked of it before it is connected is lost. */
export function connectLoopback(url: string, protocols: string[]): Socket {
  let peer: WebSocketPeer | null = null;
  const socket: Socket = {
    onOpen: null,
    onMessage: null,
    onClose: null,
    onError: null,
    send: (data: SocketData) => peer?.send(data),
    close: (code, reason) => peer?.close(code, reason),
  };
  const headers = {
    connection: 'Upgrade',
    upgrade: 'websocket',
    'sec-websocket-key': randomBytes(16).toString('base64'),
    'sec-websocket-version': '13',
    'sec-websocket-protocol': protocols.join(', '),
  };
  request(url.replace(/^ws/, 'http'), { headers })
    .on('upgrade', (_response, stream) => {
      peer = new WebSocketPeer(stream, true);
      peer.onMessage = (data) => socket.onMessage?.(data);
      peer.onClose = (code, reason) => socket.onClose?.(code, reason);
      socket.onOpen?.();
    })
    .on('error', () => socket.onError?.())
    .end();
  return socket;
}
