/*
 * Keeps one socket to the server and runs calls, server messages and a heartbeat over it. The
 * first ping goes out once the socket is open; from then on send puts out calls, and receive sorts
 * what arrives into heartbeats, messages for handlers and replies for finish. However the
 * connection ends, it goes through end, which stops the timers, settles those who wait for connect
 * or disconnect and fails the calls still open. The state changes before anyone is told, so
 * callbacks see the new one.
 */
import { assets, platform, type Socket, type SocketData } from '../../engine';
import { type ApiEntry, failure, RpcClient } from './RpcClient';
import type { CallResult, MessageOf, MsgName, ServiceProto, Services } from './services';
import { isDev } from './settings';
import { binaryWire, jsonWire, type Wire } from './wires';

export type ConnectResult = { isSucc: true; errMsg?: undefined } | { isSucc: false; errMsg: string };
/**
 * The message is never so that handlers for different message types fit into one map.
 */
type Handler = (message: never, name: string) => void;

enum State {
  Closed,
  Opening,
  Opened,
  Closing,
}

/** One byte, the same in both directions, never scrambled. */
const HEARTBEAT = Uint8Array.of(0);
/**
 * Counted from the answer to the last ping, not from the ping itself.
 */
const HEARTBEAT_EVERY = 8000;
const HEARTBEAT_TIMEOUT = 5000;
/**
 * A close code, not a time. Browsers let a page close with 1000 or 3000 to 4999 only.
 */
const HEARTBEAT_LOST = 3000;
/** A server may accept the line and say nothing. Whoever is far away needs some seconds to shake hands. */
const OPEN_TIMEOUT = 8000;
/** The report of a close that was asked for may never come. */
const CLOSE_TIMEOUT = 1000;

/** Calls a server over a connection of its own, on which the server sends messages too. Whoever lost it makes a new client. */
export class WsClient<S extends Services> extends RpcClient<S> {
  /** How long the last heartbeat took to come back. */
  latencyMs = 0;
  protected readonly timeoutMs = 6000;
  private readonly wire = (isDev() ? jsonWire : binaryWire) as Wire;
  private readonly handlers = new Map<string, Set<Handler>>();
  private readonly connecting: ((result: ConnectResult) => void)[] = [];
  private readonly disconnecting: (() => void)[] = [];
  private state = State.Closed;
  /**
   * Null while the state is Opened means that the connection is broken.
   */
  private socket: Socket | null = null;
  /**
   * 0 while no ping is waiting for its answer.
   */
  private pingedAt = 0;
  /**
   * Stops either the wait for an answer or the pause before the next ping; the two never run
   * together.
   */
  private stopHeartbeat = (): void => {};
  /**
   * Stops the time limit of opening or of closing, whichever was set last.
   */
  private stopWaiting = (): void => {};

  constructor(
    proto: ServiceProto<S>,
    private readonly url: string,
  ) {
    super(proto);
  }

  get isConnected(): boolean {
    return this.state === State.Opened;
  }

  /** Nothing goes out any more, though the connection has not ended yet. */
  get isBroken(): boolean {
    return this.isConnected && !this.socket;
  }

  /**
   * Never rejects: a failure arrives as a result. Calls made during one attempt share its outcome.
   */
  connect(): Promise<ConnectResult> {
    if (this.isConnected) return Promise.resolve({ isSucc: true });
    // Finishes the old closing at once, which also settles its disconnect promises, so that a new
    // socket can be opened below.
    if (this.state === State.Closing) this.end('');
    return new Promise((resolve) => {
      this.connecting.push(resolve);
      if (this.state === State.Closed) this.open();
    });
  }

  disconnect(code = 1000, reason = ''): Promise<void> {
    return new Promise((resolve) => {
      if (this.state === State.Closed) {
        resolve();
        return;
      }
      this.disconnecting.push(resolve);
      if (this.state === State.Closing) return;
      // Also stops an attempt that is still opening: onOpen then does nothing, and those waiting
      // for connect are told of a failure by end.
      this.state = State.Closing;
      this.stopWaiting();
      this.stopWaiting = platform.after(CLOSE_TIMEOUT, () => this.end('Connection closed, but not received ws.onClose event.', 1005));
      this.socket?.close(code, reason);
    });
  }

  /** A handler that is given twice hears each message once. */
  listenMsg<K extends MsgName<S>>(name: K, handler: (message: MessageOf<S[K]>, name: string) => void): void {
    const handlers = this.handlers.get(name) ?? new Set();
    this.handlers.set(name, handlers.add(handler as Handler));
  }

  private open(): void {
    this.state = State.Opening;
    this.log(`connecting to ${this.url}`);
    const certificates = platform.isApp && platform.os === 'android' ? assets.url('cacert.pem') : undefined;
    const socket = platform.connect(this.url, [this.wire.protocol], certificates);
    socket.onOpen = () => {
      if (this.state !== State.Opening) return;
      this.state = State.Opened;
      this.stopWaiting();
      this.ping();
      for (const tell of this.connecting.splice(0)) tell({ isSucc: true });
    };
    socket.onMessage = (data) => this.receive(data);
    socket.onClose = (code, reason) => this.end(reason, code);
    socket.onError = () => {
      if (this.state === State.Opening) this.end('');
      // There the close is never reported: the next heartbeat finds out.
      else if (platform.miniGame) this.socket = null;
    };
    this.socket = socket;
    this.stopWaiting = platform.after(OPEN_TIMEOUT, () => {
      socket.close();
      this.end('');
    });
  }

  private end(reason: string, code = 0): void {
    const { state, socket } = this;
    // Several reports may come for one ending, such as a timeout and then the close; only the
    // first counts.
    if (state === State.Closed) return;
    this.log(`connection to ${this.url} ended: ${code} ${reason}`);
    // A late report of this socket must not touch a connection that is opened afterwards.
    if (socket) socket.onOpen = socket.onMessage = socket.onClose = socket.onError = null;
    this.socket = null;
    this.state = State.Closed;
    this.stopHeartbeat();
    this.stopWaiting();
    for (const tell of this.connecting.splice(0)) tell({ isSucc: false, errMsg: `Failed to connect to WebSocket server: ${this.url}` });
    for (const tell of this.disconnecting.splice(0)) tell();
    if (state !== State.Opening) this.flows.postDisconnectFlow.run({ reason, isManual: state === State.Closing });
    // Runs after the flow, so onlookers hear of the lost connection before the open calls fail.
    this.failAll(failure('NetworkError', reason || 'Lost connection to server', 'LOST_CONN'));
  }

  protected send(entry: ApiEntry, request: unknown, sn: number, deed?: number): CallResult<never> | null {
    // Encoding comes before the state check, so a request that does not fit throws, and begin
    // reports INPUT_DATA_ERR even without a connection.
    const data = this.wire.toServer(entry, request, sn, deed);
    if (!this.isConnected) return failure('ClientError', 'WebSocket is not connected', 'WS_NOT_OPEN');
    const payload = this.flows.preSendDataFlow.run({ data, sn });
    // The call stays open without having been sent and ends by its timeout of 6 seconds.
    if (!payload) return null;
    try {
      if (!this.socket) throw new Error('the connection is broken');
      this.socket.send(payload.data);
      return null;
    } catch {
      return failure('NetworkError', 'Network Error', platform.miniGame ? undefined : 'SEND_BUF_ERR');
    }
  }

  private receive(data: SocketData): void {
    if (!this.isConnected) return;
    // Checked before the flow, since heartbeats are not scrambled and the flow would change the
    // byte.
    if (typeof data !== 'string' && data.length === 1 && data[0] === HEARTBEAT[0]) {
      this.hearPing();
      return;
    }
    const payload = this.flows.preRecvDataFlow.run({ data });
    if (!payload) return;
    try {
      const { entry, sn, body } = this.wire.atClient(this.proto, payload.data);
      if (entry.service.type === 'msg') this.tell(entry.name, body);
      else this.finish(sn ?? 0, body as CallResult<unknown>);
    } catch (error) {
      this.reportDamage(error);
    }
  }

  private tell(name: string, message: unknown): void {
    this.log(`message ${name}`, () => message);
    for (const handler of this.handlers.get(name) ?? []) {
      // Caught for each handler, so one that throws neither keeps the message from the others nor
      // counts as damaged data.
      try {
        handler(message as never, name);
      } catch (error) {
        console.error(error);
      }
    }
  }

  private ping(): void {
    this.pingedAt = platform.now();
    this.stopHeartbeat = platform.after(HEARTBEAT_TIMEOUT, () => {
      this.socket?.close(HEARTBEAT_LOST, 'Heartbeat timeout');
      this.end('Heartbeat timeout', HEARTBEAT_LOST);
    });
    this.socket?.send(HEARTBEAT);
  }

  private hearPing(): void {
    // An answer nobody asked for would otherwise start another pause and spoil the latency.
    if (!this.pingedAt) return;
    this.latencyMs = platform.now() - this.pingedAt;
    this.pingedAt = 0;
    this.stopHeartbeat();
    // A ping at 1000 that is back at 1040 gives a latency of 40; the next goes out at 9040 and
    // must be answered by 14040.
    this.stopHeartbeat = platform.after(HEARTBEAT_EVERY, () => this.ping());
  }
}

export const createWsClient = <S extends Services>(url: string, proto: ServiceProto<S>): WsClient<S> => new WsClient(proto, url);
