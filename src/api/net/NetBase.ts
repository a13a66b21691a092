/*
 * Holds requests back until a subclass reports an active connection, then hands them to its
 * sendData. The subclass drives it: setActive opens or shuts the gate, receive and retry report to
 * the callbacks of the caller. Losing the connection keeps the waiting requests, while close drops
 * them.
 */
import type { SocketData } from '../../engine';
import type { Callback } from '../utils/ApiUtils';

export interface NetRequest {
  readonly url: string;
  readonly data: SocketData;
  /** Given back with the answer. */
  readonly param: unknown;
  /**
   * Counts down in the request itself, so it survives being queued again.
   */
  retryCount: number;
  readonly responseType: 'arraybuffer' | 'text' | 'json';
}

/** What the raw connections have in common: requests wait until the connection is active; a failed one is tried again. */
export abstract class NetBase {
  url = '';
  private active = false;
  private waiting: NetRequest[] = [];

  constructor(
    private readonly caller: object,
    private readonly received: Callback | null = null,
    private readonly failed: Callback | null = null,
  ) {}

  get isActive(): boolean {
    return this.active;
  }

  send(
    url: string,
    data: SocketData,
    param: unknown = null,
    retryCount = 5,
    responseType: NetRequest['responseType'] = 'arraybuffer',
  ): void {
    this.start({ url, data, param, retryCount, responseType });
  }

  protected start(request: NetRequest): void {
    if (this.active) this.sendData(request);
    else this.waiting.push(request);
  }

  protected setActive(active: boolean): void {
    this.active = active;
    // splice empties the queue before the first send, so a request queued again meanwhile is not
    // met in this loop.
    if (active) for (const request of this.waiting.splice(0)) this.sendData(request);
  }

  abstract sendData(request: NetRequest): void;

  protected receive(data: unknown, param: unknown = null): void {
    this.received?.call(this.caller, ...([data, param] as never[]));
  }

  protected retry(request: NetRequest, error: unknown): void {
    // With a count of 5, five failures start the request again and the sixth is reported.
    if (request.retryCount-- > 0) this.start(request);
    else this.failed?.call(this.caller, ...([error, request.param] as never[]));
  }

  close(): void {
    this.waiting = [];
    this.active = false;
    this.url = '';
  }
}
