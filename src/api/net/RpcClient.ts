import { platform, type SocketData } from '../../engine';
import { EncryptUtil } from './EncryptUtil';
import { Flow } from './Flow';
import type { ApiName, ApiService, CallResult, Entry, ReplyOf, RequestOf, RpcError, ServiceProto, Services } from './services';
import { isDev } from './settings';

export interface Call {
  readonly name: string;
  readonly request: unknown;
  /** By this the server knows a call that is repeated. */
  readonly deed?: number;
  /** A step before the call may answer it itself. */
  readonly result?: CallResult<unknown>;
}

export type AnsweredCall = Call & { readonly result: CallResult<unknown> };

/** What is sent or has arrived; its number where a call is sent. */
export interface Payload {
  readonly data: SocketData;
  readonly sn?: number;
}

interface Waiting {
  readonly call: Call;
  readonly answer: (result: CallResult<unknown>) => void;
  readonly stopTimer: () => void;
}

export type ApiEntry = Entry & { readonly service: ApiService };

export const failure = (type: RpcError['type'], message: string, code?: string): CallResult<never> => ({
  isSucc: false,
  err: code ? { message, type, code } : { message, type },
});

/** Calls the services of one server. Every call that is not dropped by a step ends in a result, at the latest after its time. */
export abstract class RpcClient<S extends Services> {
  /** Where others look on or step in. */
  readonly flows = {
    preCallApiFlow: new Flow<Call>(),
    /** Runs before the caller goes on. */
    postApiReturnFlow: new Flow<AnsweredCall>(),
    /** What comes when the call has failed for want of an answer. */
    lateReplyFlow: new Flow<AnsweredCall>(),
    preSendDataFlow: new Flow<Payload>(),
    preRecvDataFlow: new Flow<Payload>(),
    /** After the end of a connection that was open or was being closed on request. */
    postDisconnectFlow: new Flow<{ readonly reason: string; readonly isManual: boolean }>(),
  };
  protected abstract readonly timeoutMs: number;
  private readonly waiting = new Map<number, Waiting>();
  /** Calls whose time was over. */
  private readonly late = new Map<number, Call>();
  private lastSn = 0;

  constructor(protected readonly proto: ServiceProto<S>) {
    this.flows.preSendDataFlow.push(scramble);
    this.flows.preRecvDataFlow.push(scramble);
  }

  callApi<K extends ApiName<S>>(name: K, request: RequestOf<S[K]>, deed?: number): Promise<CallResult<ReplyOf<S[K]>>> {
    return new Promise((resolve) => {
      this.lastSn = (this.lastSn % Number.MAX_SAFE_INTEGER) + 1;
      const sn = this.lastSn;
      const call = this.flows.preCallApiFlow.run({ name, request, deed });
      if (!call) return;
      const stopTimer = platform.after(this.timeoutMs, () => {
        this.late.set(sn, call);
        this.finish(sn, failure('NetworkError', 'Request Timeout', 'TIMEOUT'));
      });
      this.waiting.set(sn, { call, answer: resolve as Waiting['answer'], stopTimer });
      const result = call.result ?? this.begin(call, sn);
      if (result) queueMicrotask(() => this.finish(sn, result));
    });
  }

  /** Gives the result when the call has failed already. */
  private begin({ name, request, deed }: Call, sn: number): CallResult<never> | null {
    const entry = this.proto.find(name);
    if (entry?.service.type !== 'api') return failure('ClientError', `Invalid api name: ${name}`, 'INVALID_API_NAME');
    this.log(`${name} #${sn}`, () => (entry as ApiEntry).service.request.masked(request));
    try {
      return this.send(entry as ApiEntry, request, sn, deed);
    } catch (error) {
      return failure('ClientError', (error as Error).message, 'INPUT_DATA_ERR');
    }
  }

  /** Throws when the request does not fit. */
  protected abstract send(entry: ApiEntry, request: unknown, sn: number, deed?: number): CallResult<never> | null;

  protected finish(sn: number, result: CallResult<unknown>): void {
    const waiting = this.waiting.get(sn);
    if (!waiting) {
      const call = this.late.get(sn);
      this.late.delete(sn);
      if (call) this.flows.lateReplyFlow.run({ ...call, result });
      return;
    }
    this.waiting.delete(sn);
    waiting.stopTimer();
    const { call, answer } = waiting;
    this.log(`${call.name} #${sn} ${result.isSucc ? 'done' : 'failed'}`, () =>
      result.isSucc ? (this.proto.find(call.name) as ApiEntry).service.reply.masked(result.res) : result.err,
    );
    answer(result);
    this.flows.postApiReturnFlow.run({ ...call, result });
  }

  protected failAll(result: CallResult<never>): void {
    for (const sn of [...this.waiting.keys()]) this.finish(sn, result);
  }

  protected log(what: string, details: () => unknown = () => ''): void {
    if (isDev()) console.log(what, details());
  }

  /** Whatever arrives damaged is dropped; a call that waited for it ends by its time. */
  protected reportDamage(error: unknown): void {
    console.error(`dropped what cannot be read; client and server may differ in their services: ${(error as Error).message}`);
  }
}

/** Texts, which only developers' builds send, stay readable. */
function scramble(payload: Payload): Payload {
  return typeof payload.data === 'string' ? payload : { ...payload, data: EncryptUtil.encrypt(payload.data) };
}
