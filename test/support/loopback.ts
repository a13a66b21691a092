import { WebSocket } from 'ws';
import type { Socket } from '../../src/engine';
import { WebSocketLink } from '../../src/engine/platform/network';

// Node has none of its own.
Object.assign(globalThis, { WebSocket });

/** The browser's way to a server, for Node. */
export const connectLoopback = (url: string, protocols: string[]): Socket => new WebSocketLink(url, protocols);
