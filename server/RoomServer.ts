import type { CallResult, RequestOf } from '../src/api/net/services';
import type { Socket } from '../src/engine';
import { E_MsgCode, E_ResId, E_ServerActivityType } from '../src/shared/enums';
import { CERunStarLevel } from '../src/shared/excel_extend/battleMode';
import { type Life, type RoomServices, serviceProto_roomServer } from '../src/shared/protocols/serviceProto_roomServer';
import { Line } from './Line';
import type { LocalServer } from './LocalServer';
import type { Role } from './Roles';
import { Room, type Seat } from './Room';
import { resultOf } from './serve';
import { standingOf } from './standings';

/** Where its connections come in, beside those of the game server. */
export const ROOMS = '/room';
const { Success, TokenInvalid, CountFull, AlreadyDone, ParamError, ResNotEnough } = E_MsgCode;

/** Brings the players of the online royale together in rooms. */
export class RoomServer {
  readonly lines = new Set<RoomLine>();
  /** Whom the game server has sent, and where to. Each token opens the door once, and only his last one. */
  readonly tokens = new Map<string, { readonly role: Role; readonly room: Room }>();
  /** The latest of each big level. */
  private readonly rooms = new Map<number, Room>();

  constructor(readonly server: LocalServer) {}

  accept(socket: Socket, protocol: string): void {
    this.lines.add(new RoomLine(this.server, socket, protocol, serviceProto_roomServer));
  }

  /** To the room of the player's level that is filling. */
  invite(role: Role): { roomId: string; token: string } {
    // Whoever looks for a room is in none: his last line may have broken without a word.
    for (const line of this.lines) if (line.isOf(role)) line.hangUp();
    const level = CERunStarLevel.getRankLevel(standingOf(role, E_ServerActivityType.PVPChicken).score);
    const latest = this.rooms.get(level);
    const room = latest?.isFilling ? latest : new Room(level);
    for (const [old, one] of this.tokens) if (one.role === role) this.tokens.delete(old);
    const token = crypto.randomUUID();
    this.rooms.set(level, room);
    this.tokens.set(token, { role, room });
    return { roomId: room.id, token };
  }
}

type Request = RequestOf<RoomServices['JoinRoom']> & RequestOf<RoomServices['PlayerUseItem']> & RequestOf<RoomServices['AsyncHero']> & Life;

class RoomLine extends Line {
  private place: { readonly role: Role; readonly room: Room; readonly seat: Seat } | null = null;

  isOf(role: Role): boolean {
    return this.place?.role === role;
  }

  protected end(): void {
    this.server.rooms.lines.delete(this);
    this.place?.room.leave(this.place.seat);
  }

  protected call(name: string, request: unknown): CallResult<object> {
    return resultOf(this.serve(name, request as Request));
  }

  private serve(name: string, request: Request): E_MsgCode | object {
    if (name === 'JoinRoom') return this.join(request);
    if (!this.place) return TokenInvalid;
    const { room, seat } = this.place;
    if (name === 'PlayerUseItem') return room.useItem(seat, request.itemId) ? Success : ParamError;
    if (name === 'GameReady') room.reportReady(seat);
    else if (name === 'AsyncHero') seat.heroIds = request.heroIdArr;
    else if (name === 'AsyncPlayerStates') room.setLife(seat, request);
    else if (name === 'ExitRoom') room.exit(seat);
    else if (name === 'StartGameByDev') room.open();
    return Success;
  }

  /** The ticket is paid when the game opens. */
  private join({ token, roomId }: Request): E_MsgCode | object {
    const { tokens } = this.server.rooms;
    const { role, room } = tokens.get(token) ?? {};
    tokens.delete(token);
    if (!role || room?.id !== roomId) return TokenInvalid;
    if (this.place || room.has(role.player.playerId)) return AlreadyDone;
    if (!room.isFilling) return CountFull;
    if (role.player.getRes(E_ResId.ChickenPVPMatch) < 1) return ResNotEnough + E_ResId.ChickenPVPMatch;
    const changed = (): void => {
      this.server.sessionOf(role.player.playerId)?.pushPlayer();
      this.server.roles.save();
    };
    this.place = { role, room, seat: room.join({ role, line: this, changed }) };
    return { roomData: room.data, logId: room.id };
  }
}
