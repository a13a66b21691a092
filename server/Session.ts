import type { ApiService, CallResult } from '../src/api/net/services';
import { resultOfJson, resultToJson } from '../src/api/net/wires';
import { CallLater } from '../src/api/timer/CallLater';
import { ITimer } from '../src/api/timer/ITimer';
import { Player } from '../src/data/struct';
import type { Socket } from '../src/engine';
import { E_Command, E_FriendAction, E_MsgCode } from '../src/shared/enums';
import { serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { announce } from './announcements';
import { noteHighest } from './deeds';
import { noteEarnings } from './earnings';
import { endow } from './equipment';
import { offerGifts } from './gifts';
import { welcomeCustomers } from './handlers/customers';
import { bringFirstCase } from './handlers/events';
import { openFeatures } from './handlers/features';
import { tellFriends } from './handlers/friends';
import { greet } from './handlers/messages';
import { greetJoined } from './handlers/plots';
import { unlockAvatars } from './handlers/settings';
import { notePower } from './handlers/sprints';
import { BROKEN, Line } from './Line';
import type { LocalServer } from './LocalServer';
import { expireMails } from './mails';
import { meetStar } from './meetings';
import type { Role } from './Roles';
import { answer, broken, logged, refused } from './serve';
import { shareLevels } from './startingTeam';
import { lastCalls, leaveWorld } from './world';

const SIGN_IN = 'player/LoginGame';
/** Hardly anything is done between a lost answer and the second question. */
const KNOWN_DEEDS = 1000;
/** Characters that their answers take in the players' file. */
const KNOWN_TEXT = 1 << 19;
/** A game that sleeps in the background asks for these, too: when others have done something, or its chat has lost the line. */
const ASKED_ASLEEP = [
  'player/GetPlayer',
  'friend/GetFriendList',
  'rank/GetRankAchieve',
  'mail/AsyncMail',
  'activity/AsyncActivity',
  'im/SearchImServer',
];
const serviceOf = (name: string): ApiService => serviceProto.find(name)?.service as ApiService;

/** A client's connection: answers its calls, and knows what it knows of its player. */
export class Session extends Line {
  role: Role | null = null;
  /** The client's copy of the player. */
  private known = Player.create();

  constructor(
    server: LocalServer,
    socket: Socket,
    protocol: string,
    /** Where the client has reached the server. */
    readonly url: string,
  ) {
    super(server, socket, protocol, serviceProto);
  }

  get player(): Player | null {
    return this.role?.player ?? null;
  }

  /** The whole player for a reply: from then on the client knows everything. */
  whole(): object {
    logged('settle', () => this.settle());
    const json = this.player?.stringify(false) ?? {};
    this.known.parse(json);
    return json;
  }

  /** What follows by itself from any change. */
  protected settle(): void {
    if (!this.player) return;
    this.player.playerInfo.level = SDPlayer.getPlayerLevel(this.player);
    openFeatures(this.player);
    bringFirstCase(this.player);
    welcomeCustomers(this.player);
    unlockAvatars(this.player);
    greet(this.player);
    greetJoined(this.player);
    if (this.role) expireMails(this.role);
    shareLevels(this.player);
    noteHighest(this.player);
    noteEarnings(this.player);
    endow(this.player);
    this.player.playerInfo.power = SDPlayer.getBattleTotalPower(this.player, this.player.heroMgr.onBattleTeam);
    notePower(this.player);
    announce(this, this.player);
  }

  push(command: E_Command, params?: unknown): void {
    this.pushMessage('Command', { command, params });
  }

  /** After a change that no reply will carry. `apiName` tells the client's listeners what caused it. */
  pushPlayer(apiName?: string): void {
    this.push(E_Command.AsyncPlayer, { apiName });
  }

  leave(): void {
    if (this.player) leaveWorld(this.player, ITimer.getServerTime());
    this.role = null;
    this.socket.close();
  }

  protected end(): void {
    this.server.sessions.delete(this);
    if (this.player) leaveWorld(this.player, ITimer.getServerTime());
    if (this.role) tellFriends(this.server, this.role, E_FriendAction.offline);
    this.server.roles.save();
  }

  protected call(name: string, request: unknown, deed = 0): CallResult<object> {
    if (this.player && !ASKED_ASLEEP.includes(name)) lastCalls.set(this.player, ITimer.getServerTime());
    this.server.hangUpSilent();
    if (!this.role && name !== SIGN_IN) return refused(E_MsgCode.TokenInvalid);
    const before = deed ? this.role?.answers.find(([known]) => known === deed)?.[1] : undefined;
    const result = before
      ? (resultOfJson(serviceOf(name), before) as CallResult<object>)
      : answer(name, this.player ?? this.known, request, this);
    if (deed && !before) this.remember(name, deed, result);
    // What is done is done: told of a fault behind it, the client would do it anew, and be paid anew.
    logged(name, () => this.follow(name, result, !before));
    return result.isSucc ? { isSucc: true, res: { ...result.res, change: logged(name, () => this.change()) } } : result;
  }

  /** What a call brings about beside its own deed. */
  private follow(name: string, result: CallResult<object>, isNew: boolean): void {
    const { roles, trouble } = this.server;
    roles.save();
    this.settle();
    if (name === SIGN_IN) return;
    if (trouble.lostAnswers) {
      trouble.lostAnswers--;
      this.socket.close(BROKEN);
    }
    if (!this.player || !isNew) return;
    meetStar(this.player, this);
    offerGifts(this.known, this.player, result.isSucc ? 0 : Number(result.err.code ?? 0), this);
  }

  private remember(name: string, deed: number, result: CallResult<object>): void {
    const { answers } = this.role ?? {};
    const service = serviceOf(name);
    try {
      // The result may hold parts of the player, which go on changing.
      answers?.push([deed, resultToJson(service, result)]);
    } catch (error) {
      answers?.push([deed, resultToJson(service, broken((error as Error).message))]);
    }
    if (answers) forgetOld(answers);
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
}

function forgetOld(answers: Role['answers']): void {
  let room = KNOWN_TEXT;
  const last = answers.findLastIndex((answer) => (room -= JSON.stringify(answer).length) < 0);
  answers.splice(0, Math.max(last + 1, answers.length - KNOWN_DEEDS));
}
