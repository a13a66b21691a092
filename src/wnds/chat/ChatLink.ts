import { IAsync } from '../../api/event/IAsync';
import { createWsClient, type WsClient } from '../../api/net/WsClient';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { GameMain } from '../../game/GameMain';
import { E_AsyncEvent } from '../../shared/enums';
import { type ImMsg, type ImServices, serviceProto } from '../../shared/protocols/serviceProto_imServer';
import { SuspendTip } from '../com/SuspendTip';

/** After the first, second and every further failure, counted from the beginning of the attempt that failed. */
const WAITS = [3, 7, 11].map((seconds) => seconds * E_Timer.Second);
const SEND_EVERY = 168;

interface Outgoing {
  readonly chatType: number;
  readonly toId: string;
  readonly content: string;
  isSent?: boolean;
}

/** The connection to the chat server. Once it was asked for, it comes back by itself whenever it is lost. */
export class ChatLink {
  /** Null until the player is signed in there. */
  client: WsClient<ImServices> | null = null;
  private opened: WsClient<ImServices> | null = null;
  private readonly outbox: Outgoing[] = [];
  /** Whatever belongs to an earlier attempt does nothing any more. */
  private attempt = 0;
  private failures = 0;
  private startedAt = 0;

  constructor(
    private readonly signedIn: () => unknown,
    private readonly receive: (message: ImMsg) => unknown,
  ) {}

  restart(): void {
    this.drop();
    this.failures = 0;
    if (!GameMain.UnUseServer) this.connect();
  }

  drop(): void {
    this.attempt++;
    ITimer.clearAll(this);
    this.outbox.length = 0;
    const { opened } = this;
    this.client = this.opened = null;
    opened?.disconnect();
  }

  /** The same words go out once, however often the player taps before they are answered. */
  send(message: Outgoing): void {
    if (!this.outbox.some(({ toId, content }) => toId === message.toId && content === message.content)) this.outbox.push(message);
  }

  private async connect(): Promise<void> {
    const attempt = ++this.attempt;
    const fail = (): void => {
      if (attempt === this.attempt) this.lose();
    };
    this.startedAt = ITimer.getFrameTime();
    const found = await MyServer.wsClient?.callApi('im/SearchImServer', {});
    if (attempt !== this.attempt) return;
    const { serverUrl = '', token = '' } = found?.res ?? {};
    if (!/^wss?:\/\//.test(serverUrl)) {
      fail();
      return;
    }
    const client = createWsClient(serverUrl, serviceProto);
    this.opened = client;
    client.flows.preCallApiFlow.push((call) => (MyServer.bOfflineTipWndExist ? null : call));
    client.flows.postApiReturnFlow.push(({ result }) => {
      if (result.isSucc) return;
      console.warn('the chat server refuses:', result.err);
      if (result.err.code === 'WS_NOT_OPEN') fail();
    });
    client.flows.postDisconnectFlow.push(fail);
    client.listenMsg('ImMsg', (message) => attempt === this.attempt && this.receive(message));
    if (!(await client.connect()).isSucc || !(await client.callApi('ImLogin', { token })).isSucc) {
      fail();
      return;
    }
    if (attempt !== this.attempt) return;
    this.client = client;
    this.failures = 0;
    this.signedIn();
    ITimer.loop(SEND_EVERY, this, () => this.sendNext(client));
  }

  /** A line that was in use comes back at once, others after a while; none while the player is asked whether to go on. */
  private lose(): void {
    const wasInUse = !!this.client;
    this.drop();
    if (MyServer.bOfflineTipWndExist) return;
    if (wasInUse) {
      this.connect();
      return;
    }
    const wait = WAITS[Math.min(this.failures++, WAITS.length - 1)];
    ITimer.once(Math.max(this.startedAt + wait - ITimer.getFrameTime(), 1), this, () => this.connect());
  }

  private async sendNext(client: WsClient<ImServices>): Promise<void> {
    const next = this.outbox.find(({ isSent }) => !isSent);
    if (!next) return;
    next.isSent = true;
    const { chatType, toId, content } = next;
    const { isSucc } = await client.callApi('ImSendMsg', { chatType, toId, content });
    if (client !== this.client) return;
    this.outbox.splice(this.outbox.indexOf(next), 1);
    if (isSucc) IAsync.dispatch(E_AsyncEvent.ChatSendSuccess, content);
    else SuspendTip.add('消息发送失败，请稍后重试！');
  }
}
