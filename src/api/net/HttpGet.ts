/*
 * Sends one GET request and reports a single result, whichever comes first: the answer, an error
 * or the timeout. All three meet in `complete`, which stops the timers, takes the loading notice
 * back and calls the callback. A timeout does not cancel the request itself; an answer that comes
 * later finds no callback left.
 */
import { platform } from '../../engine';
import { E_AsyncEvent, NetEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import type { Callback } from '../utils/ApiUtils';
import { HttpRequest } from './HttpRequest';

/** Fetches one address. The callback hears once how it ended: (ok, data or reason). */
export class HttpGet {
  private url = '';
  private stopTimers: (() => void)[] = [];

  constructor(
    private readonly caller: object | null,
    private callback: Callback | null,
  ) {}

  /** The player sees that something is loading after the delay; at once with 0, never with less. */
  getUrl(url: string, responseType: 'json' | 'text' | 'arraybuffer' = 'json', timeoutMs = 5000, loadingDelayMs = 360): void {
    this.url = url;
    const http = new HttpRequest();
    http.on(NetEvent.COMPLETE, this, (body: unknown) => this.complete(true, body));
    http.on(NetEvent.ERROR, this, (error: unknown) => {
      console.error(`http error: ${error}`);
      this.complete(false, error);
    });
    http.send(url, 'GET', responseType);
    const show = (): void => IAsync.dispatch(E_AsyncEvent.NetLoadingShow, true, url);
    this.stopTimers.push(platform.after(timeoutMs, () => this.complete(false, 'timeout')));
    // With the default of 360, an answer after 200 ms stops this timer, and the notice is never
    // shown.
    if (loadingDelayMs === 0) show();
    else if (loadingDelayMs > 0) this.stopTimers.push(platform.after(loadingDelayMs, show));
  }

  destroy(): void {}

  private complete(isOk: boolean, data: unknown): void {
    // `splice(0)` empties the list as it hands the timers over, so a second call has none to stop.
    for (const stop of this.stopTimers.splice(0)) stop();
    IAsync.dispatch(E_AsyncEvent.NetLoadingShow, false, this.url);
    this.url = '';
    const { callback } = this;
    // Cleared before the call, so that nothing the callback sets off can make it run twice.
    this.callback = null;
    callback?.call(this.caller, ...([isOk, data] as never[]));
  }
}
