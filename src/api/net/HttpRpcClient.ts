/*
 * Sends a call as one POST and passes what comes back to finish under the call's number.
 * Developers' builds send JSON text to an address that ends in the service's name, other builds
 * send bytes to the bare server address. The data run through preSendDataFlow on the way out and
 * preRecvDataFlow on the way back, and a step in either may stop them.
 */
import { platform } from '../../engine';
import { type ApiEntry, failure, RpcClient } from './RpcClient';
import { type CallResult, type Services, toJson } from './services';
import { isDev, settings } from './settings';
import { binaryWire, resultOfJson } from './wires';

/** Calls the login server, one exchange for each call. */
export class HttpRpcClient<S extends Services> extends RpcClient<S> {
  protected readonly timeoutMs = 15_000;

  protected send(entry: ApiEntry, request: unknown, sn: number): null {
    const data = isDev() ? JSON.stringify(toJson(entry.service.request, request)) : binaryWire.toServer(entry, request);
    const payload = this.flows.preSendDataFlow.run({ data, sn });
    if (payload) this.exchange(entry, payload.data as string | Uint8Array<ArrayBuffer>).then((result) => result && this.finish(sn, result));
    // Null leaves the call open: finish ends it later, or the timer of callApi does after 15
    // seconds when a step stopped the data.
    return null;
  }

  /** Nothing when a step stopped the answer. */
  private async exchange(entry: ApiEntry, data: string | Uint8Array<ArrayBuffer>): Promise<CallResult<unknown> | null> {
    const isText = typeof data === 'string';
    const { serverUrl } = settings;
    // With the name 'Login', a server address ending in '/api' or '/api/' gives '/api/Login' both
    // times.
    const url = isText ? `${serverUrl}${serverUrl.endsWith('/') ? '' : '/'}${entry.name}` : serverUrl;
    const headers = { 'Content-Type': isText ? 'application/json' : 'application/octet-stream' };
    const answer = isText ? 'text' : 'bytes';
    const { status, body } = await platform
      .request({ url, method: 'POST', headers, body: data, answer })
      .catch(() => ({ status: 0, body: '' }));
    // A rejected request was turned into status 0 above.
    if (!status) return failure('NetworkError', 'Network Error');
    // A service that fails may answer with 500.
    if (status !== 200 && status !== 500) return failure('ServerError', `HTTP Error ${status}`);
    const payload = this.flows.preRecvDataFlow.run({ data: body });
    if (!payload) return null;
    try {
      if (typeof payload.data === 'string') return resultOfJson(entry.service, JSON.parse(payload.data));
      return binaryWire.atClient(this.proto, payload.data, entry).body as CallResult<unknown>;
    } catch (error) {
      this.reportDamage(error);
      return failure('ServerError', 'Parse server output error');
    }
  }
}
