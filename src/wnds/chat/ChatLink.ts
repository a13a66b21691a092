import { IAsync } from '../../api/event/IAsync';
import { fateOf } from '../../api/net/services';
import { isDev } from '../../api/net/settings';
import { createWsClient, type WsClient } from '../../api/net/WsClient';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent } from '../../shared/enums';
import { type ImMsg, type ImServices, serviceProto } from '../../shared/protocols/serviceProto_imServer';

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
  private wsClient: WsClient<ImServices> | null = null;
  private wsLoginDone = false;
  private readonly waitToSendMsg: Outgoing[] = [];
  /** The number of the attempt. Whatever belongs to an earlier one does nothing any more. */
  private CREATE_INDEX_INC = 0;
  /** Attempts that have failed in a row. */
  private reConnectIndex = 0;
  private lastTryConnectTime = 0;

  constructor(
    private readonly signedIn: () => unknown,
    private readonly receive: (message: ImMsg) => unknown,
  ) {}

  /** Null until the player is signed in there. */
  get client(): WsClient<ImServices> | null {
    return this.wsLoginDone ? this.wsClient : null;
  }

  restart(): void {
    this.drop();
    this.reConnectIndex = 0;
    if (!MyServer.UnUseServer) this.connect();
  }

  drop(): void {
    const { wsClient } = this;
    this.CREATE_INDEX_INC++;
    ITimer.clearAll(this);
    this.waitToSendMsg.length = 0;
    this.wsLoginDone = false;
    this.wsClient = null;
    wsClient?.disconnect();
  }

  /** The same words go out once, however often the player taps before they are answered. */
  send(message: Outgoing): void {
    const { waitToSendMsg } = this;
    if (!waitToSendMsg.some(({ toId, content }) => toId === message.toId && content === message.content)) waitToSendMsg.push(message);
  }

  /** Whether these words are on their way. Without a line they may never get out. */
  isSending(words: string): boolean {
    return !!this.client && this.waitToSendMsg.some(({ content }) => content === words);
  }

  private async connect(): Promise<void> {
    const attempt = ++this.CREATE_INDEX_INC;
    this.lastTryConnectTime = ITimer.getFrameTime();
    // Both lines may have broken at once: the game's comes first.
    const found = await MyServer.read('im/SearchImServer', {});
    const { serverUrl = '', token = '' } = found.res ?? {};
    const client = this.isCurrent(attempt) && /^wss?:\/\//.test(serverUrl) ? this.open(serverUrl, attempt) : null;
    const isOpen = !!client && (await client.connect()).isSucc && this.isCurrent(attempt);
    if (isOpen) console.log(`连接聊天服：${serverUrl}成功！`);
    if (!isOpen || !(await client.callApi('ImLogin', { token })).isSucc) this.fail(attempt);
    else if (this.isCurrent(attempt)) {
      this.wsLoginDone = true;
      this.reConnectIndex = 0;
      this.signedIn();
      ITimer.loop(SEND_EVERY, this, () => this.sendNext(client));
    }
  }

  private isCurrent(attempt: number): boolean {
    return attempt === this.CREATE_INDEX_INC;
  }

  private open(serverUrl: string, attempt: number): WsClient<ImServices> {
    if (isDev()) console.log(`开始连接聊天服：${serverUrl}...`);
    const client = createWsClient(serverUrl, serviceProto);
    client.flows.preCallApiFlow.push((call) => (MyServer.bOfflineTipWndExist ? null : call));
    client.flows.postApiReturnFlow.push(({ result }) => {
      if (result.isSucc) return;
      console.warn('世界聊天服务器异常：', result);
      if (fateOf(result) === 'unsent') this.fail(attempt);
    });
    client.flows.lateReplyFlow.push(({ name, request, result }) => {
      // He was told that it had failed, and would say it once more.
      if (name === 'ImSendMsg' && result.isSucc) IAsync.dispatch(E_AsyncEvent.ChatSendSuccess, (request as Outgoing).content);
    });
    client.flows.postDisconnectFlow.push(() => {
      if (isDev()) console.log('聊天掉线/断开！');
      this.fail(attempt);
    });
    client.listenMsg('ImMsg', (message) => this.isCurrent(attempt) && this.receive(message));
    this.wsClient = client;
    return client;
  }

  /** A line that was in use comes back at once, others after a while; none while the player is asked whether to go on. */
  private fail(attempt: number): void {
    if (!this.isCurrent(attempt)) return;
    if (isDev()) console.log('主动断开聊天服。');
    const wasInUse = this.wsLoginDone;
    this.drop();
    if (MyServer.bOfflineTipWndExist) return;
    if (wasInUse) {
      this.connect();
      return;
    }
    const wait = WAITS[Math.min(this.reConnectIndex++, WAITS.length - 1)];
    ITimer.once(Math.max(this.lastTryConnectTime + wait - ITimer.getFrameTime(), 1), this, () => this.connect());
  }

  private async sendNext(client: WsClient<ImServices>): Promise<void> {
    const { waitToSendMsg } = this;
    const next = waitToSendMsg.find(({ isSent }) => !isSent);
    if (!next) return;
    next.isSent = true;
    const { chatType, toId, content } = next;
    const { isSucc } = await client.callApi('ImSendMsg', { chatType, toId, content });
    if (client !== this.client) return;
    waitToSendMsg.splice(waitToSendMsg.indexOf(next), 1);
    if (isSucc) IAsync.dispatch(E_AsyncEvent.ChatSendSuccess, content);
    else SuspendTip.add('消息发送失败，请稍后重试！');
  }
}
