/*
 * Speaks the WebSocket protocol over a raw duplex stream, as the server's end or, with `isClient`,
 * as the client's. Incoming chunks gather in one pile, from which read() cuts whole frames,
 * unmasks them and passes them to handle(); that joins the parts of a message in a second pile and
 * gives the finished message to onMessage. Outgoing data leaves through write(), one frame per
 * message. `isOpen` governs both ways: once end() has cleared it, nothing more is framed or
 * parsed, and onClose is called at most once.
 */
import { createHash } from 'node:crypto';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { Socket, SocketData } from '../src/engine';

const HANDSHAKE_KEY = '258EAFA5-E914-47DA-95CA-C5AB0DC85B11';
/** Bytes of a message, in however many parts it comes. A client's never comes near this, and neither does what waits to be sent. */
const MAX_SIZE = { fromClient: 1 << 20, fromServer: 1 << 24 };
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

/** Bytes that come piece by piece. Their block doubles when it is full: small pieces cost no more than large ones. */
class Pile {
  private block = Buffer.alloc(0);
  length = 0;

  get bytes(): Buffer {
    return this.block.subarray(0, this.length);
  }

  add(data: Uint8Array): void {
    const length = this.length + data.length;
    // The new block has at least twice the old room: a full one of 4 bytes that gets 1 more
    // becomes 8, not 5. Views taken from `bytes` before this keep showing the old block.
    if (length > this.block.length) this.block = Buffer.concat([this.bytes], Math.max(length, 2 * this.block.length));
    this.block.set(data, this.length);
    this.length = length;
  }

  /** The first ones. */
  drop(count = this.length): void {
    // Moves what is left to the front of the same block, so older views into it change their
    // content; handle() copies a ping's bytes for this reason.
    if (count) this.block.copyWithin(0, count, this.length);
    this.length -= count;
    if (!this.length) this.block = Buffer.alloc(0);
  }
}

/** One end of a WebSocket, over the connection on which it was agreed. */
export class WebSocketPeer implements Socket {
  onOpen: (() => void) | null = null;
  onMessage: ((data: SocketData) => void) | null = null;
  onClose: ((code: number, reason: string) => void) | null = null;
  onError: (() => void) | null = null;
  private readonly received = new Pile();
  /** The message whose last part has not come yet. */
  private readonly message = new Pile();
  private messageKind = Kind.Text;
  private isOpen = true;

  constructor(
    private readonly stream: Duplex,
    /** Clients have to mask what they send. */
    private readonly isClient = false,
  ) {
    stream.on('data', (data: Buffer) => this.read(data));
    // A failing stream may report both events, and destroy() in end() brings on 'close' as well;
    // only the first call of end() counts.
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
      // The two spaces hold the place of the code, which the next line writes over them.
      const content = Buffer.from(`  ${reason}`);
      content.writeUInt16BE(code);
      // Has to come before end(), after which write() drops everything.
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
    if (this.stream.writableLength > MAX_SIZE.fromServer) {
      this.end(BROKEN, '');
      return;
    }
    const { length } = data;
    // 300 bytes from the server take a head of 4: 126 in the second byte, then 300 in two bytes. A
    // client adds 128 to that second byte and 4 bytes of mask, which makes 8.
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
    this.received.add(data);
    const { bytes } = this.received;
    const limit = this.isClient ? MAX_SIZE.fromServer : MAX_SIZE.fromClient;
    let read = 0;
    while (this.isOpen) {
      const rest = bytes.subarray(read);
      const frame = firstFrame(rest);
      // Judged by the head alone, before the content has come, and together with the earlier parts
      // of the message: 900,000 bytes held and a part of 200,000 exceed a client's 1,048,576.
      if (frame && frame.size + this.message.length > limit) {
        this.close(1009);
        return;
      }
      if (!frame || rest.length < frame.end) break;
      const content = rest.subarray(frame.start, frame.end);
      if (frame.mask) for (let i = 0; i < content.length; i++) content[i] ^= frame.mask[i & 3];
      read += frame.end;
      this.handle(frame.kind, frame.isLast, content);
    }
    // Waits until the loop is over, since `bytes` and the contents cut from it point into this
    // block. While the peer is open, what stays is the beginning of an unfinished frame.
    this.received.drop(read);
  }

  private handle(kind: Kind, isLast: boolean, content: Buffer): void {
    if (kind === Kind.Close) this.close(content.length > 1 ? content.readUInt16BE() : 1000, content.toString('utf8', 2));
    else if (kind === Kind.Ping) this.write(Kind.Pong, Buffer.from(content));
    else if (kind <= Kind.Bytes) {
      // Rest carries on with the kind of the first part. Pings and pongs between the parts never
      // get here, so they leave the message as it is.
      if (kind !== Kind.Rest) {
        this.message.drop();
        this.messageKind = kind;
      }
      this.message.add(content);
      if (!isLast) return;
      const { bytes } = this.message;
      const data = this.messageKind === Kind.Text ? bytes.toString() : new Uint8Array(bytes);
      this.message.drop();
      this.onMessage?.(data);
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
