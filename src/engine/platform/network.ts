/*
 * Carries requests over `fetch` and messages over a WebSocket. An HTTP error status is still an
 * answer, while a broken line or a timeout rejects. The socket reports through handlers that its
 * owner sets after construction.
 */
import type { AnswerBodies, AnswerKind, HttpAnswer, HttpRequest, Socket, SocketData } from './types';

const readBody: { [A in AnswerKind]: (response: Response) => Promise<AnswerBodies[A]> } = {
  text: (response) => response.text(),
  bytes: async (response) => new Uint8Array(await response.arrayBuffer()),
  json: async (response) => parsed(await response.text()),
};

/**
 * Null for text that is no JSON, so an error page sent in its place still yields its status.
 */
function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

export async function sendRequest<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A>> {
  const { url, method = 'GET', headers, body, answer, timeoutMs, priority } = request;
  // Missing or 0 means no limit. The signal also covers reading the body.
  const signal = timeoutMs ? AbortSignal.timeout(timeoutMs) : undefined;
  const response = await fetch(url, { method, headers, body, signal, priority });
  return { status: response.status, body: await readBody[answer](response) };
}

/** The browser's WebSocket. A refused address fails like a broken connection instead of throwing. */
export class WebSocketLink implements Socket {
  onOpen: (() => void) | null = null;
  onMessage: ((data: SocketData) => void) | null = null;
  onClose: ((code: number, reason: string) => void) | null = null;
  onError: (() => void) | null = null;
  private socket: WebSocket | null = null;

  constructor(url: string, protocols: string[]) {
    try {
      this.open(new WebSocket(url, protocols));
    } catch (error) {
      // The owner can set its handlers only once the constructor has returned. 1006 is the code of
      // a connection that broke off.
      queueMicrotask(() => {
        this.onError?.();
        this.onClose?.(1006, String(error));
      });
    }
  }

  send(data: SocketData): void {
    // Dropped unless open: the browser's own throws while still connecting.
    if (this.socket?.readyState === WebSocket.OPEN) this.socket.send(data);
  }

  close(code = 1000, reason = ''): void {
    this.socket?.close(code, reason);
  }

  private open(socket: WebSocket): void {
    this.socket = socket;
    // Blobs, the default, could not be wrapped as bytes below.
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => this.onOpen?.();
    socket.onerror = () => this.onError?.();
    socket.onclose = ({ code, reason }) => this.onClose?.(code, reason);
    socket.onmessage = ({ data }) => this.onMessage?.(typeof data === 'string' ? data : new Uint8Array(data as ArrayBuffer));
  }
}
