import { EncryptUtil } from '../src/api/net/EncryptUtil';
import type { CallResult, Entry } from '../src/api/net/services';
import { binaryWire, jsonWire, type Wire } from '../src/api/net/wires';
import { CallLater } from '../src/api/timer/CallLater';
import { ITimer } from '../src/api/timer/ITimer';
import { Player } from '../src/data/struct';
import { platform, random, type Socket, type SocketData } from '../src/engine';
import { E_Command, E_MsgCode } from '../src/shared/enums';
import { serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { endow } from './equipment';
import { openFeatures } from './handlers/features';
import { greet } from './handlers/messages';
import { unlockAvatars } from './handlers/settings';
import type { LocalServer } from './LocalServer';
import { meetStar } from './meetings';
import type { Role } from './Roles';
import { answer, broken, refused } from './serve';
import { shareLevels } from './startingTeam';
import { stopWorld } from './world';

const SIGN_IN = 'player/LoginGame';

/** A client's connection: answers its calls, and knows what it knows of its player. */
export class Session {
  role: Role | null = null;
  /** The client's copy of the player. */
  private known = Player.create();
  private readonly wire: Wire;

  constructor(
    readonly server: LocalServer,
    readonly socket: Socket,
    protocol: string,
  ) {
    this.wire = (protocol === jsonWire.protocol ? jsonWire : binaryWire) as Wire;
    socket.onMessage = (data) => this.receive(data);
    socket.onClose = () => this.end();
  }

  get player(): Player | null {
    return this.role?.player ?? null;
  }

  /** The whole player for a reply: from then on the client knows everything. */
  whole(): object {
    this.settle();
    const json = this.player?.stringify(false) ?? {};
    this.known.parse(json);
    return json;
  }

  /** What follows by itself from any change. */
  private settle(): void {
    if (!this.player) return;
    openFeatures(this.player);
    unlockAvatars(this.player);
    greet(this.player);
    shareLevels(this.player);
    endow(this.player);
  }

  push(command: E_Command, params?: unknown): void {
    this.pushMessage('Command', { command, params });
  }

  pushMessage(name: 'Command' | 'FriendAction', message: object): void {
    const entry = serviceProto.find(name);
    if (entry) this.send(this.wire.toClient(entry, message));
  }

  /** After a change that no reply will carry. `apiName` tells the client's listeners what caused it. */
  pushPlayer(apiName?: string): void {
    this.push(E_Command.AsyncPlayer, { apiName });
  }

  leave(): void {
    this.role = null;
    this.socket.close();
  }

  private end(): void {
    this.server.sessions.delete(this);
    if (!this.player) return;
    const { playerInfo } = this.player;
    const now = ITimer.getServerTime();
    const played = now - playerInfo.loginTime;
    stopWorld(this.player, now);
    playerInfo.online = false;
    playerInfo.logoutTime = now;
    playerInfo.gameTime += played;
    playerInfo.todayGameTime += played;
    this.server.roles.save();
  }

  private receive(data: SocketData): void {
    if (typeof data !== 'string' && data.length === 1) {
      this.socket.send(data);
      return;
    }
    try {
      const { entry, sn, body } = this.wire.atServer(serviceProto, typeof data === 'string' ? data : EncryptUtil.decrypt(data));
      if (sn) this.reply(entry, sn, this.call(entry.name, body));
    } catch (error) {
      console.error('a call that cannot be read:', (error as Error).message);
    }
  }

  private call(name: string, request: unknown): CallResult<object> {
    const code = this.server.trouble.refusals.get(name);
    if (code) return refused(code);
    if (!this.role && name !== SIGN_IN) return refused(E_MsgCode.TokenInvalid);
    const result = answer(name, this.player ?? this.known, request, this);
    this.settle();
    if (this.player && name !== SIGN_IN) meetStar(this.player, this);
    this.server.roles.save();
    return result.isSucc ? { isSucc: true, res: { ...result.res, change: this.change() } } : result;
  }

  /** What the client does not know yet. */
  private change(): string | undefined {
    const change = this.player?.getCompareInfo(this.known);
    if (!change) return undefined;
    this.known.processUpdate(change);
    // Nobody listens here, but the queue must not grow.
    CallLater.sysCallLater.update();
    return change;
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
    if (trouble.delayMs) platform.after(trouble.delayMs, go);
    else go();
  }
}

/** Cut off somewhere, with some bytes changed. */
function damaged(frame: SocketData): SocketData {
  const part = frame.slice(0, 2 + Math.floor(random() * (frame.length - 2)));
  return typeof part === 'string' ? part : part.map((byte) => (random() < 0.1 ? random() * 256 : byte));
}
