// Services of a server, declared once: their numbers and names, and the records of requests, replies and messages. Client
// and server put the same declaration on the wire.
import { bytes, fromJson, int, json, type Kind, oneOf, optional, text, uint, union } from './kinds';
import { type Fields, open, RecordKind, type RecordOf, record } from './record';
import { readWire } from './WireReader';
import { WireWriter } from './WireWriter';

/** A call that is answered. */
export interface ApiService<Q = unknown, R = unknown> {
  readonly type: 'api';
  /** Given here, or made from the name. */
  readonly id?: number;
  readonly request: RecordKind<Q>;
  readonly reply: RecordKind<R>;
}

/** A message that is not. */
export interface MsgService<M = unknown> {
  readonly type: 'msg';
  readonly id?: number;
  readonly message: RecordKind<M>;
}

export type Services = Readonly<Record<string, ApiService | MsgService>>;
export type ApiName<S extends Services> = { [K in keyof S]: S[K] extends ApiService ? K : never }[keyof S] & string;
export type MsgName<S extends Services> = { [K in keyof S]: S[K] extends MsgService ? K : never }[keyof S] & string;
export type RequestOf<S> = S extends ApiService<infer Q, unknown> ? Q : never;
export type ReplyOf<S> = S extends ApiService<unknown, infer R> ? R : never;
export type MessageOf<S> = S extends MsgService<infer M> ? M : never;

const recordOf = (given: Fields | RecordKind<unknown>): RecordKind<unknown> => (given instanceof RecordKind ? given : record(given));
type RecordFrom<F> = F extends RecordKind<infer V> ? V : F extends Fields ? RecordOf<F> : never;

/** Fields, or a record that is ready. */
export function api<const Q extends Fields | RecordKind<unknown>, const R extends Fields | RecordKind<unknown>>(
  request: Q,
  reply: R,
  id?: number,
): ApiService<RecordFrom<Q>, RecordFrom<R>> {
  return { type: 'api', id, request: recordOf(request), reply: recordOf(reply) } as ApiService<RecordFrom<Q>, RecordFrom<R>>;
}

export const msg = <const M extends Fields>(message: M, id?: number): MsgService<RecordOf<M>> => ({
  type: 'msg',
  id,
  message: record(message),
});

export interface Entry {
  readonly id: number;
  readonly name: string;
  readonly service: ApiService | MsgService;
}

/** Four bytes on the way: enough for thousands of names to have one each. */
const NUMBERS = 268_435_399;

/** Only the name counts: services that come or go leave the others their numbers, and clients of older releases are understood. */
const numberOf = (name: string): number => [...name].reduce((sum, letter) => (sum * 131 + letter.charCodeAt(0)) % NUMBERS, 0);

export class ServiceProto<S extends Services = Services> {
  readonly services: readonly Entry[];
  private readonly byId: ReadonlyMap<number, Entry>;
  private readonly byName: ReadonlyMap<string, Entry>;

  constructor(
    readonly declared: S,
    /** Revision; never sent. */
    readonly version?: number,
  ) {
    this.services = Object.entries(declared).map(([name, service]) => ({ id: service.id ?? numberOf(name), name, service }));
    this.byId = new Map(this.services.map((one) => [one.id, one]));
    this.byName = new Map(this.services.map((one) => [one.name, one]));
    const twin = this.services.find((one) => this.byId.get(one.id) !== one);
    if (twin) throw new Error(`${twin.name} and ${this.byId.get(twin.id)?.name} have the same number: give one of them another`);
  }

  /** By number or name. */
  find(key: number | string | undefined): Entry | null {
    return (typeof key === 'string' ? this.byName.get(key) : typeof key === 'number' ? this.byId.get(key) : null) ?? null;
  }
}

export const services = <const S extends Services>(declared: S, version?: number): ServiceProto<S> => new ServiceProto(declared, version);

// ---- what carries them ----

export const RpcErrorType = { 0: 'NetworkError', 1: 'ServerError', 2: 'ClientError', 3: 'ApiError' } as const;

/** Why a call failed; servers may add details. */
export interface RpcError {
  message: string;
  type: (typeof RpcErrorType)[keyof typeof RpcErrorType];
  /** A number from a service, a text from the transport. */
  code?: string | number;
  [detail: string]: unknown;
}

export type CallResult<R> = { isSucc: true; res: R; err?: undefined } | { isSucc: false; err: RpcError; res?: undefined };

export const rpcError = open(
  { message: text, type: oneOf(RpcErrorType), code: optional(union({ 0: text, 1: int })) },
  json,
) as unknown as RecordKind<RpcError>;

/**
 * What has become of a call on a line: the server has spoken; it has said nothing in time; the line has broken before it could; the
 * call has not left the device; or it never can.
 */
export function fateOf({ isSucc, err }: CallResult<unknown>): 'answered' | 'silence' | 'cut off' | 'unsent' | 'unfit' {
  if (isSucc || err?.type === 'ApiError' || err?.type === 'ServerError') return 'answered';
  if (err?.code === 'TIMEOUT') return 'silence';
  if (err?.code === 'LOST_CONN') return 'cut off';
  return err?.type === 'NetworkError' || err?.code === 'WS_NOT_OPEN' ? 'unsent' : 'unfit';
}

/** Else nobody knows whether the server has done what it was asked. */
export const isAnswered = (result: CallResult<unknown>): boolean => fateOf(result) === 'answered';

/** A call that is sent again has the number of its deed again. */
export const ClientEnvelope = record({ serviceId: uint, buffer: bytes, sn: optional(uint), deed: optional(uint) });
export const ServerEnvelope = record({
  buffer: optional(bytes),
  error: optional(rpcError as Kind<RpcError>),
  serviceId: optional(uint),
  sn: optional(uint),
});

const writer = new WireWriter();

/** Fails with what is wrong when the value does not fit. */
export function encode<V>(kind: RecordKind<V>, value: V): Uint8Array<ArrayBuffer> {
  writer.clear();
  try {
    kind.write(writer, value);
  } catch (error) {
    // It says where the fault is.
    check(kind, value);
    throw error;
  }
  return writer.take();
}

export const decode = <V>(kind: RecordKind<V>, data: Uint8Array): V => readWire(data, (input) => kind.read(input));

/** Only what the record knows, as JSON can hold it. */
export function toJson<V>(kind: RecordKind<V>, value: V): unknown {
  return kind.toJson(check(kind, value));
}

export const ofJson = <V>(kind: RecordKind<V>, value: unknown): V => check(kind, fromJson(kind, value));

function check<V>(kind: RecordKind<V>, value: V): V {
  const fault = kind.fault(value);
  if (fault) throw new Error(fault);
  return value;
}
