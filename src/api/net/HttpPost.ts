/*
 * Sends each request through an `HttpRequest` of its own, so several can be under way at once. A
 * set holds the open ones: an exchange leaves it when it ends, and its outcome then goes to
 * `receive` or `retry`. Closing drops whatever is still in the set.
 */
import { NetEvent } from '../../shared/enums';
import type { Callback } from '../utils/ApiUtils';
import { HttpRequest } from './HttpRequest';
import { NetBase, type NetRequest } from './NetBase';

/** Posts requests, each as an exchange of its own. */
export class MyHttpPost extends NetBase {
  private requests = new Set<HttpRequest>();

  constructor(caller: object, received: Callback | null = null, failed: Callback | null = null) {
    super(caller, received, failed);
    this.setActive(true);
  }

  sendData(request: NetRequest): void {
    const http = new HttpRequest();
    this.requests.add(http);
    http.on(NetEvent.COMPLETE, this, (body: unknown) => this.end(http, () => this.receive(body, request.param)));
    http.on(NetEvent.ERROR, this, (error: unknown) => this.end(http, () => this.retry(request, error)));
    http.send(request.url, 'POST', request.responseType, request.data, 'application/x-protobuf');
  }

  override close(): void {
    // The listeners have to go before the set is cleared, which holds the only list of open
    // exchanges.
    for (const http of this.requests) http.offCallerAll(this);
    this.requests.clear();
    super.close();
  }

  private end(http: HttpRequest, done: () => void): void {
    // Removed first, so that `done` finds only exchanges that are still open.
    this.requests.delete(http);
    done();
  }
}
