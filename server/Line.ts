import { EncryptUtil } from '../src/api/net/EncryptUtil';
import type { CallResult, Entry, ServiceProto } from '../src/api/net/services';
import { binaryWire, jsonWire, type Wire } from '../src/api/net/wires';
import { ITimer } from '../src/api/timer/ITimer';
import { platform, random, type Socket, type SocketData } from '../src/engine';
import { refusalOf } from './gate';
import type { LocalServer } from './LocalServer';
import { broken, guarded, logged, refused } from './serve';

/** The code of a connection that just ends: it is never sent. */
export const BROKEN = 1006;

/** A client's connection to one of the servers: reads its calls, and sends answers and messages. */
export abstract class Line {
  private readonly wire: Wire;
  private readonly late: (() => void)[] = [];
  private lastSign = ITimer.getServerTime();
  /** The last heartbeat whose answer was behind everything else. */
  private lastBeat = this.lastSign;

  constructor(
    readonly server: LocalServer,
    readonly socket: Socket,
    protocol: string,
    private readonly proto: ServiceProto,
  ) {
    this.wire = (protocol === jsonWire.protocol ? jsonWire : binaryWire) as Wire;
    socket.onMessage = (data) => this.receive(data);
    socket.onClose = () => this.end();
  }

  /** How long nothing has come (ms), not even a heartbeat. A phone that sleeps, or has lost its network, may never end its line. */
  get silence(): number {
    return ITimer.getServerTime() - this.lastSign;
  }

  /** Ends it here. The socket of such a phone may tell much later, or never, and what still comes through it no longer counts. */
  hangUp(): void {
    const { socket } = this;
    socket.onMessage = socket.onClose = null;
    this.end();
    socket.close();
  }

  protected abstract call(name: string, request: unknown, deed?: number): CallResult<object>;
  protected abstract end(): void;
  /** All that was sent before `time` has reached the client. */
  protected arrived(_time: number): void {}

  pushMessage(name: string, message: object): void {
    const entry = this.proto.find(name);
    if (entry) logged(name, () => this.send(this.wire.toClient(entry, message)));
  }

  private receive(data: SocketData): void {
    this.lastSign = ITimer.getServerTime();
    if (typeof data !== 'string' && data.length === 1) {
      // A heart beats again only when the answer to its last beat has come, and so has all that went out before it.
      this.arrived(this.lastBeat);
      if (!this.late.length) this.lastBeat = this.lastSign;
      this.socket.send(data);
      return;
    }
    try {
      const { entry, sn, deed, body } = this.wire.atServer(this.proto, typeof data === 'string' ? data : EncryptUtil.decrypt(data));
      if (!sn) return;
      const refusal = refusalOf(this.server, entry.name, body as object);
      this.reply(entry, sn, refusal ? refused(refusal) : guarded(entry.name, () => this.call(entry.name, body, deed)));
    } catch (error) {
      console.error('a call that cannot be read:', (error as Error).message);
    }
  }

  private reply(entry: Entry, sn: number, result: CallResult<object>): void {
    try {
      this.send(this.wire.toClient(entry, result, sn));
    } catch (error) {
      console.error(entry.name, error);
      this.send(this.wire.toClient(entry, broken(`${entry.name}: ${(error as Error).message}`), sn));
    }
  }

  private send(data: SocketData): void {
    const { trouble } = this.server;
    const frame = typeof data === 'string' ? data : EncryptUtil.encrypt(data);
    const go = (): void => {
      for (; trouble.damagedFrames > 0; trouble.damagedFrames--) this.socket.send(damaged(frame));
      this.socket.send(frame);
    };
    this.late.push(go);
    if (trouble.delayMs) platform.after(trouble.delayMs, () => this.late.shift()?.());
    // No frame overtakes another: what was late comes with the next one that isn't.
    else for (const send of this.late.splice(0)) send();
  }
}

/** Cut off somewhere, with some bytes changed. */
function damaged(frame: SocketData): SocketData {
  const part = frame.slice(0, 2 + Math.floor(random() * (frame.length - 2)));
  return typeof part === 'string' ? part : part.map((byte) => (random() < 0.1 ? random() * 256 : byte));
}
