import { EncryptUtil } from '../src/api/net/EncryptUtil';
import type { ApiService, CallResult } from '../src/api/net/services';
import { ofJson } from '../src/api/net/services';
import { binaryWire, resultToJson } from '../src/api/net/wires';
import { type HttpAnswer, type HttpRequest, platform, type Socket } from '../src/engine';
import { serviceProto } from '../src/shared/protocols/serviceProto_loginServer';
import { CommonConstant } from '../src/shared/server_data/SDConstant';
import { enlist } from './arena';
import { CHAT, ChatServer } from './ChatServer';
import { refusalOf } from './gate';
import { recall } from './guild';
import { ordersOf } from './handlers/shop';
import { BROKEN, type Line } from './Line';
import { Roles } from './Roles';
import { ROOMS, RoomServer } from './RoomServer';
import { Session } from './Session';
import { answer, refused } from './serve';

/** Login server, game server, chat server and room server in one: a partner to play with and to test against. */
export class LocalServer {
  readonly sessions = new Set<Session>();
  readonly chat = new ChatServer(this);
  readonly rooms = new RoomServer(this);
  /** Accounts by the token that they signed in with. */
  readonly tokens = new Map<string, string>();
  /** Only then it obeys developers' commands. */
  isDevelopment = false;
  /** What can go wrong on the way, as a test or a developer wishes. */
  readonly trouble = {
    /** How much later answers come (ms). */
    delayMs: 0,
    /** Nobody gets a connection. */
    isDown: false,
    /** So many damaged frames come before the next answer. */
    damagedFrames: 0,
    /** So many calls are carried out, and then the line breaks in place of the answer. Signing in is left alone. */
    lostAnswers: 0,
    /** Codes with which services refuse every call. */
    refusals: new Map<string, number>(),
  };

  constructor(readonly roles = new Roles()) {
    for (const role of roles.all) {
      recall(role);
      if (role.player.pvpMgr.rankLevel) enlist(role.player, role);
    }
  }

  /** Purchases for money, by number: whoever has got the money says so here. */
  get orders(): Map<string, { readonly pay: () => boolean }> {
    return new Map(this.roles.all.flatMap((role) => ordersOf(role, this)));
  }

  /** The login server: one call in each exchange, in bytes or as JSON. */
  async request({ url, body }: HttpRequest): Promise<HttpAnswer> {
    const { delayMs, isDown } = this.trouble;
    if (isDown) throw new Error('the server is down');
    if (delayMs) await new Promise<void>((resolve) => platform.after(delayMs, resolve));
    const { origin, pathname } = new URL(url);
    try {
      if (typeof body === 'string') {
        const entry = serviceProto.find(pathname.slice(1));
        if (!entry) return { status: 404, body: '' };
        const service = entry.service as ApiService;
        const result = this.call(entry.name, ofJson(service.request, JSON.parse(body)), origin);
        return { status: result.isSucc ? 200 : 500, body: JSON.stringify(resultToJson(service, result)) };
      }
      const { entry, body: request } = binaryWire.atServer(serviceProto, EncryptUtil.decrypt(body ?? new Uint8Array()));
      const result = this.call(entry.name, request, origin);
      return { status: result.isSucc ? 200 : 500, body: EncryptUtil.encrypt(binaryWire.toClient(entry, result)) };
    } catch (error) {
      console.error(error);
      return { status: 400, body: '' };
    }
  }

  private call(name: string, request: unknown, origin: string): CallResult<object> {
    const refusal = refusalOf(this, name, request as object);
    return refusal ? refused(refusal) : answer(name, request, this, origin);
  }

  /** A connection to the game server for each player, and others to the chat server and the room server. */
  accept(socket: Socket, protocol: string, url: string): void {
    if (this.trouble.isDown) socket.close();
    else if (url.endsWith(CHAT)) this.chat.accept(socket, protocol);
    else if (url.endsWith(ROOMS)) this.rooms.accept(socket, protocol);
    else this.sessions.add(new Session(this, socket, protocol, url));
  }

  sessionOf(playerId: string): Session | null {
    return [...this.sessions].find((one) => one.player?.playerId === playerId) ?? null;
  }

  /** Everybody's connections, whichever server they lead to. */
  get lines(): readonly Line[] {
    return [...this.sessions, ...this.chat.lines, ...this.rooms.lines];
  }

  /** Whoever has long been silent has left: his friends would see him for ever. Who comes back after such a time signs in anew. */
  hangUpSilent(): void {
    for (const line of this.lines) if (line.silence > CommonConstant.leastTimeAway) line.hangUp();
  }

  /** Ends the game for everybody, and keeps what they have. */
  stop(): void {
    for (const session of this.sessions) session.leave();
    this.roles.write();
  }

  /** Breaks all connections without a word. */
  dropLines(): void {
    for (const line of this.lines) line.socket.close(BROKEN);
  }
}
