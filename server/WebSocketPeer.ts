import { createHash } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { Socket, SocketData } from '../src/engine';

const HANDSHAKE_KEY = '258EAFA5-E914-47DA-95CA-C5AB0DC85B11';
/** A client's message never comes near this. */
const MAX_SIZE = 1 << 24;
/** Not sent: the line just ends. */
const BROKEN = 1006;
/** Any will do, but browsers refuse one of zeros. */
const MASK = [1, 2, 3, 4];

enum Kind {
  Rest = 0,
  Text = 1,
  Bytes = 2,
  Close = 8,
  Ping = 9,
  Pong = 10,
}

/** One end of a WebSocket, over the connection on which it was agreed. */
export class WebSocketPeer implements Socket {
  onOpen: (() => void) | null = null;
  onMessage: ((data: SocketData) => void) | null = null;
  onClose: ((code: number, reason: string) => void) | null = null;
  onError: (() => void) | null = null;
  private received: Buffer = Buffer.alloc(0);
  /** The message whose last part has not come yet. */
  private parts: Buffer[] = [];
  private partsKind = Kind.Text;
  private isOpen = true;

  constructor(
    private readonly stream: Duplex,
    /** Clients have to mask what they send. */
    private readonly isClient = false,
  ) {
    stream.on('data', (data: Buffer) => this.read(data));
    stream.on('close', () => this.end(BROKEN, ''));
    stream.on('error', () => this.end(BROKEN, ''));
  }

  /** Agrees to a browser's request for a WebSocket. */
  static accept({ headers }: IncomingMessage, stream: Duplex, protocol: string): WebSocketPeer {
    const accept = createHash('sha1').update(`${headers['sec-websocket-key']}${HANDSHAKE_KEY}`).digest('base64');
    const lines = ['HTTP/1.1 101 Switching Protocols', 'Upgrade: websocket', 'Connection: Upgrade', `Sec-WebSocket-Accept: ${accept}`];
    stream.write(`${[...lines, ...(protocol ? [`Sec-WebSocket-Protocol: ${protocol}`] : [])].join('\r\n')}\r\n\r\n`);
    return new WebSocketPeer(stream);
  }

  send(data: SocketData): void {
    if (typeof data === 'string') this.write(Kind.Text, Buffer.from(data));
    else this.write(Kind.Bytes, data);
  }

  close(code = 1000, reason = ''): void {
    if (code !== BROKEN) {
      const content = Buffer.from(`  ${reason}`);
      content.writeUInt16BE(code);
      this.write(Kind.Close, content);
    }
    this.stream.end();
    this.end(code, reason);
  }

  private end(code: number, reason: string): void {
    if (!this.isOpen) return;
    this.isOpen = false;
    this.stream.destroy();
    this.onClose?.(code, reason);
  }

  private write(kind: Kind, data: Uint8Array): void {
    if (!this.isOpen) return;
    const { length } = data;
    const size = length < 126 ? 2 : length < 65536 ? 4 : 10;
    const head = Buffer.alloc(size + (this.isClient ? 4 : 0));
    head[0] = 128 + kind;
    head[1] = (size === 2 ? length : size === 4 ? 126 : 127) + (this.isClient ? 128 : 0);
    if (size === 4) head.writeUInt16BE(length, 2);
    else if (size === 10) head.writeUInt32BE(length, 6);
    if (this.isClient) head.set(MASK, size);
    this.stream.cork();
    this.stream.write(head);
    this.stream.write(this.isClient ? data.map((byte, i) => byte ^ MASK[i & 3]) : data);
    this.stream.uncork();
  }

  private read(data: Buffer): void {
    this.received = this.received.length ? Buffer.concat([this.received, data]) : data;
    while (this.isOpen) {
      const frame = firstFrame(this.received);
      if (!frame) return;
      if (frame.size > MAX_SIZE) {
        this.close(1009);
        return;
      }
      if (this.received.length < frame.end) return;
      const content = this.received.subarray(frame.start, frame.end);
      if (frame.mask) for (let i = 0; i < content.length; i++) content[i] ^= frame.mask[i & 3];
      this.received = this.received.subarray(frame.end);
      this.handle(frame.kind, frame.isLast, content);
    }
  }

  private handle(kind: Kind, isLast: boolean, content: Buffer): void {
    if (kind === Kind.Close) this.close(content.length > 1 ? content.readUInt16BE() : 1000, content.toString('utf8', 2));
    else if (kind === Kind.Ping) this.write(Kind.Pong, content);
    else if (kind <= Kind.Bytes) {
      if (kind !== Kind.Rest) {
        this.parts = [];
        this.partsKind = kind;
      }
      this.parts.push(content);
      if (!isLast) return;
      const whole = this.parts.length > 1 ? Buffer.concat(this.parts) : content;
      this.onMessage?.(this.partsKind === Kind.Text ? whole.toString() : new Uint8Array(whole));
    }
  }
}

interface Frame {
  readonly kind: Kind;
  readonly isLast: boolean;
  readonly mask: Buffer | null;
  readonly size: number;
  readonly start: number;
  readonly end: number;
}

/** Where the first frame lies, or nothing as long as its head is not complete. */
function firstFrame(data: Buffer): Frame | null {
  if (data.length < 2) return null;
  const short = data[1] & 127;
  const head = short < 126 ? 2 : short === 126 ? 4 : 10;
  const start = head + (data[1] > 127 ? 4 : 0);
  if (data.length < start) return null;
  const size = short < 126 ? short : short === 126 ? data.readUInt16BE(2) : data.readUInt32BE(2) * 2 ** 32 + data.readUInt32BE(6);
  const mask = start > head ? Buffer.from(data.subarray(head, start)) : null;
  return { kind: data[0] & 15, isLast: data[0] > 127, mask, size, start, end: start + size };
}
