import type { CallResult, RequestOf } from '../src/api/net/services';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import type { Player } from '../src/data/struct';
import { platform, random, type Socket } from '../src/engine';
import { E_ChatContentType, E_ChatType, E_MsgCode, E_ServerActivityType } from '../src/shared/enums';
import { type ImMsg, type ImServices, serviceProto } from '../src/shared/protocols/serviceProto_imServer';
import { ImConstant } from '../src/shared/server_data/SDConstant';
import { circleOf, findPlayer, roleOf } from './friends';
import { allGuilds } from './guild';
import { Kept } from './kept';
import { Line } from './Line';
import type { LocalServer } from './LocalServer';
import { others, summaryOf } from './others';
import type { Role } from './Roles';
import { resultOf } from './serve';

/** The path of its connections; the game server's have none. */
export const CHAT = '/im';
const WORLD = 'world';
const { Text, Card } = E_ChatContentType;
const { TokenInvalid, ParamError, PlayerNotFound, NoPermission } = E_MsgCode;

const TALK = [
  '今天谁去街上巡逻？',
  '新来的格斗家好强！',
  '武馆又满座了，忙不过来',
  '有没有人组队打首领',
  '求一个缘分，加好友送活力',
  '电池又不够用了……',
];
const ANSWERS = ['哈哈，说得好！', '我正想说这个', '改天来我馆里坐坐', '收到！', '你先忙，我去扎会儿马步'];
const RECENT = 3;
const anyOf = <T>(list: readonly T[]): T => list[Math.floor(random() * list.length)];
/** Between two lines of those who always have something to say. */
const PAUSE = 25 * E_Timer.Second;
const THINKING = 2 * E_Timer.Second;
/** Until a client that has signed in listens. */
const SOON = 200;

const RIVALRY = { param: E_ServerActivityType.PVPChicken, content: '极限挑战缺人，来一起热热身！' };

type To = RequestOf<ImServices['ImFindChatLog']>;

/** What was said to a player, until it is known to have reached him. */
const letters = new Kept<ImMsg[]>('letters');

/** A talk of two players is named by both. */
const takesPart = (playerId: string, chatId: string): boolean => chatId.startsWith(`${playerId}_`) || chatId.endsWith(`_${playerId}`);
const isLetterTo = ({ playerId }: Player, { chatId, sender }: ImMsg): boolean =>
  sender.playerId !== playerId && takesPart(playerId, chatId);

/** Carries talk between players, and keeps the end of each talk. */
export class ChatServer {
  readonly lines = new Set<ChatLine>();
  /** Whom the game server has let in. */
  readonly tokens = new Map<string, Role>();
  private readonly logs = new Map<string, ImMsg[]>();
  private isTalkative = false;
  private lastTime = 0;

  constructor(readonly server: LocalServer) {}

  accept(socket: Socket, protocol: string): void {
    this.logOf(WORLD);
    this.lines.add(new ChatLine(this, socket, protocol));
    this.talk();
  }

  logOf(chatId: string): ImMsg[] {
    const log = this.logs.get(chatId) ?? this.lettersIn(chatId);
    if (!this.logs.has(chatId)) {
      this.logs.set(chatId, log);
      if (chatId === WORLD) for (const words of TALK) this.say(anyOf(others()), chatId, words);
      if (chatId === WORLD) this.say(others()[0], chatId, JSON.stringify(RIVALRY), Card);
    }
    return log;
  }

  say(sender: Player, chatId: string, content: string, contentType = Text): void {
    const chatType = chatId.startsWith('guild_') || chatId === WORLD ? E_ChatType.Group : E_ChatType.Private;
    // Clients know a message again by its time, and on a bad line several come at once.
    this.lastTime = Math.max(ITimer.getServerTime(), this.lastTime + 1);
    const message = { chatId, chatType, contentType, content, createTime: this.lastTime, sender: summaryOf(sender) };
    const log = this.logOf(chatId);
    log.push(message);
    log.splice(0, log.length - ImConstant.ChatLogMax);
    if (chatType === E_ChatType.Private) this.leaveLetter(message);
    for (const line of this.lines) line.tell(message);
  }

  /** Of what was said before the last restart only they are left. */
  private lettersIn(chatId: string): ImMsg[] {
    const all = this.server.roles.all.flatMap(({ player }) => letters.get(player) ?? []);
    return all.filter((one) => one.chatId === chatId).sort((a, b) => a.createTime - b.createTime);
  }

  private leaveLetter(message: ImMsg): void {
    const { roles } = this.server;
    for (const { player } of roles.all) {
      if (!isLetterTo(player, message)) continue;
      const all = [...(letters.get(player) ?? []), message];
      // Of each talk the end is kept, as long as others may write.
      const old = all.filter(({ chatId }) => chatId === message.chatId).slice(0, -ImConstant.ChatLogMax);
      letters.set(
        player,
        all.filter((one) => !old.includes(one)),
      );
      roles.save();
    }
  }

  /** Invented players answer. */
  answer(chatId: string, { chatType, toId }: To): void {
    const guild = allGuilds().find(({ _id }) => chatId === `guild_${_id}`);
    const hears = ({ playerId }: Player): boolean =>
      chatType === E_ChatType.Private ? playerId === toId : !guild || playerId in guild.members;
    const partner = anyOf(others().filter(hears));
    if (partner) platform.after(THINKING, () => this.say(partner, chatId, this.newOf(chatId, ANSWERS)));
  }

  /** Nobody says again what was said a moment ago. */
  private newOf(chatId: string, words: readonly string[]): string {
    const last = this.logOf(chatId).slice(-RECENT);
    return anyOf(words.filter((one) => !last.some(({ content }) => content === one)));
  }

  /** As long as anybody listens. */
  private talk(): void {
    if (this.isTalkative) return;
    this.isTalkative = true;
    platform.after(PAUSE, () => {
      this.isTalkative = false;
      if (!this.lines.size) return;
      this.say(anyOf(others()), WORLD, this.newOf(WORLD, TALK));
      this.talk();
    });
  }
}

class ChatLine extends Line {
  private role: Role | null = null;
  /** When it has brought what had waited for the player. Until then new letters wait, too. */
  private broughtAt = Infinity;

  constructor(
    private readonly chat: ChatServer,
    socket: Socket,
    protocol: string,
  ) {
    super(chat.server, socket, protocol, serviceProto);
  }

  hears({ chatId, sender }: ImMsg): boolean {
    if (!this.role || circleOf(this.role).blocks.includes(sender.playerId)) return false;
    const { playerId, guildMgr } = this.role.player;
    return [WORLD, `guild_${guildMgr.guildId}`].includes(chatId) || takesPart(playerId, chatId);
  }

  tell(message: ImMsg): void {
    if (!this.role || !this.hears(message)) return;
    const isWaiting = this.broughtAt === Infinity && isLetterTo(this.role.player, message);
    if (!isWaiting) this.pushMessage('ImMsg', message);
  }

  /** Who comes back hears what he may have missed. Clients know again what they have heard. */
  private bringLetters({ player }: Role): void {
    if (!this.chat.lines.has(this)) return;
    this.broughtAt = ITimer.getServerTime();
    for (const message of letters.get(player) ?? []) this.tell(message);
  }

  protected override arrived(time: number): void {
    const { player } = this.role ?? {};
    if (!player || time <= this.broughtAt) return;
    const waiting = letters.get(player) ?? [];
    const rest = waiting.filter(({ createTime }) => createTime >= time);
    if (rest.length === waiting.length) return;
    letters.set(player, rest);
    this.chat.server.roles.save();
  }

  protected end(): void {
    this.chat.lines.delete(this);
  }

  protected call(name: string, request: unknown): CallResult<object> {
    return resultOf(this.serve(name, request as never));
  }

  private serve(name: string, request: To & { token: string; content: string }): E_MsgCode | { chatLog: ImMsg[] } {
    if (name === 'ImLogin') {
      const role = this.chat.tokens.get(request.token) ?? null;
      // He may have left another device, whose line still stands.
      for (const line of this.chat.lines) if (role && line !== this && line.role === role) line.hangUp();
      this.role = role;
      this.chat.tokens.delete(request.token);
      if (role) platform.after(SOON, () => this.bringLetters(role));
      return role ? E_MsgCode.Success : TokenInvalid;
    }
    if (!this.role) return TokenInvalid;
    const chatId = this.channel(this.role, request);
    if (typeof chatId === 'number') return chatId;
    if (name === 'ImFindChatLog')
      return {
        chatLog: this.chat
          .logOf(chatId)
          .filter((message) => this.hears(message))
          .reverse(),
      };
    if (request.chatType === E_ChatType.Private && this.isBlocked(this.role, request.toId)) return NoPermission;
    const content = request.content.trim();
    if (!content || content.length > ImConstant.ContentLengthMax) return ParamError;
    this.chat.say(this.role.player, chatId, content);
    this.chat.answer(chatId, request);
    return E_MsgCode.Success;
  }

  private channel({ player }: Role, { chatType, toId }: To): string | E_MsgCode {
    const { playerId, guildMgr } = player;
    if (chatType === E_ChatType.Group)
      return toId === WORLD || (guildMgr.guildId && toId === `guild_${guildMgr.guildId}`) ? toId : NoPermission;
    return toId === playerId || !findPlayer(this.server, toId) ? PlayerNotFound : [playerId, toId].sort().join('_');
  }

  /** Neither of them can write to the other, whoever wanted it. What was said before can still be read. */
  private isBlocked(role: Role, toId: string): boolean {
    const other = roleOf(this.server, toId);
    return circleOf(role).blocks.includes(toId) || (!!other && circleOf(other).blocks.includes(role.player.playerId));
  }
}
