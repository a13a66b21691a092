/*
 * Joins the request queue of NetBase to a SocketBase. The first send with a url connects, and its
 * request waits until OPEN makes the connection active. An error or a close makes it inactive and
 * forgets the url, so the next send with a url connects anew, and requests still waiting go out
 * then.
 */
import type { SocketData } from '../../engine';
import { E_AsyncEvent, NetEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import type { Callback } from '../utils/ApiUtils';
import { NetBase, type NetRequest } from './NetBase';
import { SocketBase } from './SocketBase';

/** A raw connection that is made with its first request. */
export class WebSocket extends NetBase {
  readonly socket = new SocketBase();

  constructor(caller: object, received: Callback | null = null, failed: Callback | null = null) {
    super(caller, received, failed);
    this.socket.on(NetEvent.OPEN, this, this.onOpen);
    this.socket.on(NetEvent.CLOSE, this, this.onClose);
    this.socket.on(NetEvent.MESSAGE, this, this.onMessage);
    this.socket.on(NetEvent.ERROR, this, this.onError);
  }

  override send(
    url: string,
    data: SocketData,
    param: unknown = null,
    retryCount = 5,
    responseType: NetRequest['responseType'] = 'arraybuffer',
  ): void {
    // While a url is kept, later ones are not compared with it: their requests use the same
    // connection.
    if (url && !this.url) {
      this.url = url;
      this.socket.connectByUrl(url);
    }
    super.send(url, data, param, retryCount, responseType);
  }

  sendData({ data }: NetRequest): void {
    this.socket.send(data);
    // Does nothing unless someone has written to output.
    this.socket.flush();
  }

  override close(): void {
    // Comes first so that requests still waiting are dropped and cannot go out on a later
    // connection.
    super.close();
    this.socket.input.clear();
    this.socket.output.clear();
    this.socket.close();
  }

  private onOpen(): void {
    console.log('web socket connected');
    this.setActive(true);
  }

  private onClose(): void {
    console.log('web socket closed');
    this.lose();
  }

  private onError(error: unknown): void {
    console.error('web socket error ', error);
    this.lose();
  }

  private lose(): void {
    this.setActive(false);
    this.url = '';
    IAsync.dispatch(E_AsyncEvent.NetInactive, this);
  }

  private onMessage(): void {
    this.receive(this.socket.input);
    this.socket.input.clear();
  }
}
