import { IAsync } from '../api/event/IAsync';
import type { Call } from '../api/net/RpcClient';
import type { CallResult } from '../api/net/services';
import { createWsClient, type WsClient } from '../api/net/WsClient';
import { WndNetLoading } from '../api/nodes/wnd/WndNetLoading';
import { ProtoComTip } from '../proto/ProtoComTip';
import { ProtoRpcTracker } from '../proto/ProtoRpcTracker';
import { E_AsyncEvent } from '../shared/enums';
import { type GameServices, serviceProto } from '../shared/protocols/serviceProto_gameServer';
import { SDRes } from '../shared/server_data/SDRes';
import { CommandMsgHandle, commandHooks } from './CommandMsgHandle';
import { changePlayer } from './playerSync';
import { stateRecordHooks } from './StateRecord';
import { Player } from './struct';

/** Why a call was not sent: the same one is still on its way. */
export const REQ_TOO_QUICK_MSG = 'REQ_TOO_QUICK';

const TOO_QUICK: CallResult<never> = { isSucc: false, err: { message: REQ_TOO_QUICK_MSG, type: 'ClientError', code: -1 } };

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
  /** What features listen for beside commands: each new connection is handed to them. */
  static readonly listeners: ((client: WsClient<GameServices>) => void)[] = [];
  /** Calls that must not be sent twice at a time. */
  private static readonly onTheWay = new Set<string>();

  static init(): void {
    commandHooks.hub = MyServer;
    stateRecordHooks.versionTooOld = () => {
      MyServer.dataVersionTooOld = true;
    };
    WndNetLoading.isOffline = () => MyServer.bOfflineTipWndExist;
    MyServer.clearNet();
    MyServer.isOnLine = false;
    MyServer.token = '';
    MyServer.serverId = '';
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
    const { preCallApiFlow, postApiReturnFlow, postDisconnectFlow } = client.flows;
    preCallApiFlow.push(MyServer.begin);
    postApiReturnFlow.push((call) => MyServer.end(call, client === MyServer.wsClient));
    postDisconnectFlow.push(() => {
      if (client === MyServer.wsClient) IAsync.dispatch(E_AsyncEvent.NetInactive, client);
    });
    client.listenMsg('Command', (message) => CommandMsgHandle.handle(message));
    for (const listen of MyServer.listeners) listen(client);
    MyServer.wsClient = client;
    client.connect().then(({ isSucc }) => done(isSucc));
  }

  /** Drops the connection without a word to anybody. */
  static clearNet(): void {
    const client = MyServer.wsClient;
    MyServer.wsClient = null;
    client?.disconnect();
    ProtoRpcTracker.clear();
    MyServer.onTheWay.clear();
  }

  private static begin(call: Call): Call {
    const key = keyOf(call);
    if (MyServer.onTheWay.has(key)) return { ...call, result: TOO_QUICK };
    if (key) MyServer.onTheWay.add(key);
    ProtoRpcTracker.addProto(call.name);
    return call;
  }

  /** Everything that a reply changes is in place before the caller goes on. */
  private static end(call: Required<Call>, isCurrent: boolean): void {
    const { name, request, result } = call;
    if (result === TOO_QUICK) return;
    if (isCurrent) {
      MyServer.onTheWay.delete(keyOf(call));
      ProtoRpcTracker.removeProto(name);
    }
    if (!result.isSucc) {
      ProtoComTip.addComTip(result);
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

const keyOf = ({ name, request }: Call): string => (ProtoRpcTracker.isNetLoadingSimple(name) ? JSON.stringify([name, request]) : '');
