import { IAsync } from '../api/event/IAsync';
import { Loader } from '../api/io/Loader';
import { type AnsweredCall, type Call, failure } from '../api/net/RpcClient';
import { type CallResult, fateOf } from '../api/net/services';
import { createWsClient, type WsClient } from '../api/net/WsClient';
import { WndNetLoading } from '../api/nodes/wnd/WndNetLoading';
import { ITimer } from '../api/timer/ITimer';
import { platform } from '../engine';
import { ProtoComTip } from '../proto/ProtoComTip';
import { ProtoRpcTracker } from '../proto/ProtoRpcTracker';
import { E_AsyncEvent } from '../shared/enums';
import {
  type GameApi,
  type GameReply,
  type GameRequest,
  type GameServices,
  serviceProto,
} from '../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../shared/server_data/SDRes';
import { CommandMsgHandle, commandHooks } from './CommandMsgHandle';
import { changePlayer } from './playerSync';
import { stateRecordHooks } from './StateRecord';
import { Player } from './struct';

/** Why a call was not sent: the same one is still on its way. */
export const REQ_TOO_QUICK_MSG = 'REQ_TOO_QUICK';

/** On the device: deeds whose answer a later login still asks for. */
type KeptDeed = readonly [deed: number, name: GameApi, request: object];

interface Delivery {
  /** It is told on when nobody waits any more, and by the next login where this one has ended too early. */
  readonly isKept?: boolean;
  /** While something with the same lock is on its way, this is refused. */
  readonly lock?: string;
}

/** Asked for, and not answered yet. */
interface Deed {
  readonly name: GameApi;
  readonly request: object;
  readonly isKept: boolean;
  /** Tells whoever asked for it; only the first time counts. */
  readonly end: (result: CallResult<unknown>) => void;
  isWaitedFor: boolean;
  /** Calls that a working line has left without an answer. */
  silences: number;
}

const REPEAT_MS = 200;
/** After a silence, when nobody waits. */
const SELDOM_MS = 15_000;
/** So often a call gets no answer on a line that works, before nobody waits for one any more. */
const MOST_SILENCES = 9;
/** So often a question is put while nothing comes back. By then a line that has fallen silent is known to be lost. */
const MOST_QUESTIONS = 3;
/** A refusal means "not yet"; whoever asks tells the player how it ends. */
const ASKED_AGAIN: readonly string[] = ['shop/OrderStatus'];
const TOO_QUICK: CallResult<never> = { isSucc: false, err: { message: REQ_TOO_QUICK_MSG, type: 'ClientError', code: -1 } };
const LOGIN_ENDED = failure('ClientError', 'the login has ended');
const NOT_SENT = failure('ClientError', 'the player is not signed in', 'WS_NOT_OPEN');
const SIGN_IN = 'player/LoginGame';

/** The game server for the length of a login: its connection, the player who is signed in, and what he signed in with. */
export class MyServer {
  /** Without an id as long as nobody has signed in. Only the server changes it. */
  static sdPlayer = Player.create();
  /** Of the login that ended last. */
  static logoutPlayer: Player | null = null;
  static wsClient: WsClient<GameServices> | null = null;
  static token = '';
  static serverId = '';
  static serverUrl = '';
  /** Developers can look around without a server: nothing is sent. */
  static UnUseServer = false;
  /** A player is in the game, even while the connection is down. */
  static isOnLine = false;
  /** The dialog about the lost connection is open: nothing connects until the player has answered it. */
  static bOfflineTipWndExist = false;
  /** The server knows fields that this client does not. */
  static dataVersionTooOld = false;
  /** Asked for a deed a second time, the server tells how the first time went. Older servers would do it again. */
  static knowsDeeds = false;
  /** What features listen for beside commands: each new connection is handed to them. */
  static readonly listeners: ((client: WsClient<GameServices>) => void)[] = [];
  /** Locks of what is on its way, and must not be done twice at a time; true where somebody has asked for it again. */
  private static readonly underWay = new Map<string, boolean>();
  private static readonly deeds = new Map<number, Deed>();
  /** Numbers of what players have waited for in vain, by what it was. Nobody knows whether it was done. */
  private static readonly unheard = new Map<string, number>();
  private static lastDeed = 0;
  /** The connection is new: until the player has signed in, the server refuses everything. */
  private static isSigningIn = false;
  /** Who has something to send as soon as the player is signed in again, in the order in which they asked. */
  private static readonly queue: (() => void)[] = [];

  static init(): void {
    commandHooks.hub = MyServer;
    stateRecordHooks.versionTooOld = () => {
      MyServer.dataVersionTooOld = true;
    };
    WndNetLoading.isOffline = () => MyServer.bOfflineTipWndExist;
    MyServer.clearNet();
    for (const deed of MyServer.deeds.keys()) MyServer.endDeed(deed, LOGIN_ENDED);
    MyServer.unheard.clear();
    MyServer.isOnLine = false;
    MyServer.knowsDeeds = false;
    MyServer.token = '';
    MyServer.serverId = '';
    MyServer.endWaits();
  }

  /** The player is signed in on this connection. */
  static get isReady(): boolean {
    return !!MyServer.wsClient?.isConnected && !MyServer.wsClient.isBroken && !MyServer.isSigningIn;
  }

  /** Whoever is in the game gets his line back. */
  static get isPlaying(): boolean {
    return MyServer.isOnLine && !MyServer.UnUseServer;
  }

  private static get isAway(): boolean {
    return MyServer.isPlaying && !MyServer.isReady;
  }

  /** Ends with the next sign-in, or with the login. */
  private static turn(): Promise<void> {
    return new Promise((go) => MyServer.queue.push(go));
  }

  private static endWaits(): void {
    for (const go of MyServer.queue.splice(0)) go();
  }

  /** Connects to `serverUrl` for a new login. */
  static initNet(done: (ok: boolean) => void): void {
    // Closing all windows closes that dialog without an answer.
    MyServer.bOfflineTipWndExist = false;
    MyServer.connect(done);
  }

  /** Connects anew and leaves everything else as it is. Until the answer, and after a failure, calls fail by themselves. */
  static connect(done: (ok: boolean) => void): void {
    MyServer.clearNet();
    const client = createWsClient(MyServer.serverUrl, serviceProto);
    const { preCallApiFlow, postApiReturnFlow, lateReplyFlow, postDisconnectFlow } = client.flows;
    preCallApiFlow.push(MyServer.noteCall);
    postApiReturnFlow.push((call) => MyServer.end(call, client === MyServer.wsClient));
    lateReplyFlow.push((call) => {
      if (client === MyServer.wsClient) MyServer.hear(call);
      if (!call.deed) return;
      MyServer.endDeed(call.deed, call.result);
      for (const [what, deed] of MyServer.unheard) if (deed === call.deed) MyServer.unheard.delete(what);
    });
    postDisconnectFlow.push(() => {
      if (client === MyServer.wsClient) IAsync.dispatch(E_AsyncEvent.NetInactive, client);
    });
    client.listenMsg('Command', (message) => CommandMsgHandle.handle(message));
    for (const listen of MyServer.listeners) listen(client);
    MyServer.wsClient = client;
    MyServer.isSigningIn = true;
    client.connect().then(({ isSucc }) => done(isSucc));
  }

  /** Drops the connection without a word to anybody. */
  static clearNet(): void {
    const client = MyServer.wsClient;
    MyServer.wsClient = null;
    client?.disconnect();
    ProtoRpcTracker.clear();
  }

  /**
   * Has something done once, whatever becomes of the line: ends with the server's word, with the login, or when a player would wait
   * for too long.
   */
  static async deliver<K extends GameApi>(
    name: K,
    request: GameRequest<K>,
    { isKept = false, lock = ProtoRpcTracker.isNetLoadingSimple(name) ? keyOf(name, request) : '' }: Delivery = {},
  ): Promise<CallResult<GameReply<K>>> {
    if (MyServer.isUnderWay(lock)) {
      MyServer.underWay.set(lock, true);
      return TOO_QUICK;
    }
    if (lock) MyServer.underWay.set(lock, false);
    try {
      return await MyServer.insist(name, request, isKept);
    } finally {
      MyServer.underWay.delete(lock);
    }
  }

  static isUnderWay(lock: string): boolean {
    return MyServer.underWay.has(lock);
  }

  /** What was asked for twice has no answer yet: that the second time was refused is no outcome. */
  static get isRepeating(): boolean {
    return [...MyServer.underWay.values()].includes(true);
  }

  /**
   * The same for what the game tells by itself. Nobody waits for it, so it ends with the server's word or the login only, and
   * nothing has to be told a second time under another number.
   */
  static report<K extends GameApi>(
    name: K,
    request: GameRequest<K>,
    { isKept = false }: Pick<Delivery, 'isKept'> = {},
  ): Promise<CallResult<GameReply<K>>> {
    return MyServer.begin(MyServer.newDeed(), { name, request, isKept, isWaitedFor: false });
  }

  /** For what only reads. It goes out as soon as the player is signed in, and again when the line has lost its answer. */
  static async read<K extends GameApi>(name: K, request: GameRequest<K>): Promise<CallResult<GameReply<K>>> {
    const { token } = MyServer;
    const sign = `read:${keyOf(name, request)}`;
    for (let tries = 1; ; tries++) {
      if (MyServer.isAway && !ProtoRpcTracker.isNetLoadingHide(name)) WndNetLoading.addShow(sign);
      while (MyServer.isAway && token === MyServer.token) await MyServer.turn();
      WndNetLoading.removeShow(sign);
      if (token !== MyServer.token) return LOGIN_ENDED;
      const reply = (await MyServer.wsClient?.callApi(name, request)) ?? NOT_SENT;
      const fate = fateOf(reply);
      // The end of a line may be told when the next one stands.
      const isUnheard = fate === 'silence' || fate === 'cut off';
      const isRepeated = MyServer.isAway || (isUnheard && MyServer.isPlaying && tries < MOST_QUESTIONS);
      if (fate === 'answered' || !isRepeated) return reply;
    }
  }

  private static async insist<K extends GameApi>(name: K, request: GameRequest<K>, isKept: boolean): Promise<CallResult<GameReply<K>>> {
    const isShown = MyServer.isPlaying && !ProtoRpcTracker.isNetLoadingHide(name);
    const what = MyServer.knowsDeeds && isShown && !isKept ? keyOf(name, request) : '';
    // Whoever tries again what was never answered hears how the first time went.
    const deed = MyServer.unheard.get(what) ?? MyServer.newDeed();
    MyServer.unheard.delete(what);
    const sign = `deed:${deed}`;
    if (isShown) WndNetLoading.addShow(sign);
    const result = await MyServer.begin<K>(deed, { name, request, isKept, isWaitedFor: true });
    if (isShown) WndNetLoading.removeShow(sign);
    if (what && fateOf(result) === 'silence') MyServer.unheard.set(what, deed);
    return result;
  }

  /** What an earlier login has left without an answer. Nobody waits for it. */
  static deliverKept(): Promise<CallResult<object>>[] {
    const kept = MyServer.knowsDeeds ? readKept() : [];
    return kept.map(([deed, name, request]) => MyServer.begin(deed, { name, request, isKept: true, isWaitedFor: false }));
  }

  private static newDeed(): number {
    MyServer.lastDeed = Math.max(MyServer.lastDeed + 1, Math.floor(ITimer.getServerTime()));
    return MyServer.lastDeed;
  }

  private static begin<K extends GameApi>(deed: number, what: Omit<Deed, 'end' | 'silences'>): Promise<CallResult<GameReply<K>>> {
    if (what.isKept && MyServer.knowsDeeds) writeKept([...readKept(deed), [deed, what.name, what.request]]);
    return new Promise((end) => {
      const one = { ...what, end: end as Deed['end'], silences: 0 };
      MyServer.deeds.set(deed, one);
      MyServer.attempt(deed, one);
    });
  }

  /** Servers that know no numbers are asked once: they would do it again. When they say nothing, what is true now is read. */
  private static async attempt(deed: number, one: Deed): Promise<void> {
    const isOpen = (): boolean => MyServer.deeds.get(deed) === one;
    while (MyServer.isAway && isOpen()) await MyServer.turn();
    if (!isOpen()) return;
    const { knowsDeeds } = MyServer;
    const reply = (await MyServer.wsClient?.callApi(one.name, one.request as never, knowsDeeds ? deed : undefined)) ?? NOT_SENT;
    if (!isOpen()) return;
    const fate = fateOf(reply);
    if (fate === 'silence') one.silences++;
    const isSettled = fate === 'answered' || fate === 'unfit';
    // What has left the device may have been done.
    const isAskedOnce = !knowsDeeds && (fate !== 'unsent' || !MyServer.isPlaying);
    if (isSettled || isAskedOnce) {
      // What changed with the answers that stayed away no later one tells.
      if (one.silences) ITimer.callLater(CommandMsgHandle, CommandMsgHandle.reload);
      MyServer.endDeed(deed, reply);
      return;
    }
    if (one.isWaitedFor && one.silences > MOST_SILENCES) {
      one.isWaitedFor = false;
      one.end(reply);
      if (!one.isKept) MyServer.deeds.delete(deed);
    }
    const again = (): Promise<void> => MyServer.attempt(deed, one);
    // Whoever has lost the line waits for it before those who ask later.
    if (MyServer.isAway) again();
    else platform.after(fate === 'silence' && !one.isWaitedFor ? SELDOM_MS : REPEAT_MS, again);
  }

  private static endDeed(deed: number, result: CallResult<unknown>): void {
    const one = MyServer.deeds.get(deed);
    MyServer.deeds.delete(deed);
    if (one?.isKept && result !== LOGIN_ENDED) writeKept(readKept(deed));
    one?.end(result);
  }

  private static noteCall(call: Call): Call {
    // A deed has a sign of its own, for as long as somebody waits for it.
    ProtoRpcTracker.addProto(call.name, !!call.deed || !!MyServer.deedOf(call));
    return MyServer.isSigningIn && call.name !== SIGN_IN ? { ...call, result: NOT_SENT } : call;
  }

  private static deedOf({ deed, request }: Call): Deed | undefined {
    return deed ? MyServer.deeds.get(deed) : [...MyServer.deeds.values()].find((one) => one.request === request);
  }

  /** Everything that a reply changes is in place before the caller goes on. */
  private static end(call: AnsweredCall, isCurrent: boolean): void {
    const { name, result } = call;
    if (isCurrent) ProtoRpcTracker.removeProto(name);
    if (name === SIGN_IN && result.isSucc) {
      MyServer.isSigningIn = false;
      MyServer.knowsDeeds = !!(result.res as GameReply<typeof SIGN_IN>).knowsDeeds;
      MyServer.endWaits();
    }
    MyServer.hear(call);
  }

  private static hear(call: AnsweredCall): void {
    const { name, request, deed, result } = call;
    if (!result.isSucc) {
      const asked = MyServer.deedOf(call);
      const fate = fateOf(result);
      // A deed is refused once, however often it was sent.
      if (deed && !(fate === 'answered' && asked)) return;
      // Of what the game does by itself the player sees nothing, nor of what goes out later.
      const isUnseen = asked?.isWaitedFor === false || fate === 'unsent' || ProtoRpcTracker.isNetLoadingHide(name);
      if (!isUnseen && !ASKED_AGAIN.includes(name)) ProtoComTip.addComTip(result);
      const code = Number(result.err.code) || 0;
      const [resId, propertyId] = [SDRes.errCodeToResId(code), SDRes.errCodeToPropertyId(code)];
      if (resId > 0 || propertyId > 0) IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, resId, propertyId);
      return;
    }
    const { change } = result.res as { change?: string };
    if (!change) return;
    IAsync.dispatch(E_AsyncEvent.ProtoApiName, name, request as object);
    changePlayer(MyServer.sdPlayer, change);
  }
}

/** The same for the same request. */
export const keyOf = <K extends GameApi>(name: K, request: GameRequest<K>): string => JSON.stringify([name, request]);

const keptKey = (): string => `UNANSWERED_${MyServer.sdPlayer.playerId}`;

/** What the device holds for the player, but for one deed. */
function readKept(except = 0): KeptDeed[] {
  try {
    const kept: unknown = JSON.parse(Loader.getLocalStorage(keptKey()) || '[]');
    return Array.isArray(kept) ? kept.filter((one): one is KeptDeed => Array.isArray(one) && one[0] > 0 && one[0] !== except) : [];
  } catch {
    return [];
  }
}

/** An empty list goes: that works on a full device, too. */
const writeKept = (kept: KeptDeed[]): void => Loader.setLocalStorage(keptKey(), kept.length ? JSON.stringify(kept) : null);
