// The two forms in which calls, replies and messages travel: envelopes of bytes, and JSON where developers look on. Client
// and server read and write the same ones.
import type { SocketData } from '../../engine';
import type { RecordKind } from './record';
import {
  type ApiService,
  type CallResult,
  ClientEnvelope,
  decode,
  type Entry,
  encode,
  ofJson,
  type RpcError,
  rpcError,
  ServerEnvelope,
  type ServiceProto,
  toJson,
} from './services';

/** A frame that was read: a request or its result when it has a number, else a message. */
export interface Letter {
  readonly entry: Entry;
  readonly sn?: number;
  /** By this the server knows what it was asked before. */
  readonly deed?: number;
  readonly body: unknown;
}

export interface Wire<D extends SocketData = SocketData> {
  /** What the socket is opened with. */
  readonly protocol: string;
  toServer(entry: Entry, body: unknown, sn?: number, deed?: number): D;
  atServer(proto: ServiceProto, data: D): Letter;
  /** `body`: the result of a call, or a message. */
  toClient(entry: Entry, body: unknown, sn?: number): D;
  /** Over HTTP the service is known from the call. */
  atClient(proto: ServiceProto, data: D, expected?: Entry): Letter;
}

/** What goes to the server, and what a service's successful result or message holds. */
const given = ({ service }: Entry): RecordKind<unknown> => (service.type === 'api' ? service.request : service.message);
const told = ({ service }: Entry): RecordKind<unknown> => (service.type === 'api' ? service.reply : service.message);

function known(entry: Entry | null | undefined): Entry {
  if (!entry) throw new Error('an unknown service');
  return entry;
}

export const binaryWire: Wire<Uint8Array<ArrayBuffer>> = {
  protocol: 'buffer',
  toServer: (entry, body, sn, deed) => encode(ClientEnvelope, { serviceId: entry.id, buffer: encode(given(entry), body), sn, deed }),
  atServer(proto, data) {
    const { serviceId, buffer, sn, deed } = decode(ClientEnvelope, data);
    const entry = known(proto.find(serviceId));
    return { entry, sn, deed, body: decode(given(entry), buffer) };
  },
  toClient(entry, body, sn) {
    const result = entry.service.type === 'msg' ? { isSucc: true as const, res: body } : (body as CallResult<unknown>);
    const content = result.isSucc ? { buffer: encode(told(entry), result.res) } : { error: result.err };
    return encode(ServerEnvelope, { ...content, serviceId: entry.id, sn });
  },
  atClient(proto, data, expected) {
    const { serviceId, buffer, error, sn } = decode(ServerEnvelope, data);
    const entry = known(expected ?? proto.find(serviceId));
    if (error && entry.service.type === 'api') return { entry, sn, body: { isSucc: false, err: error } };
    if (!buffer) throw new Error('a reply without content');
    const res = decode(told(entry), buffer);
    return { entry, sn, body: entry.service.type === 'api' ? { isSucc: true, res } : res };
  },
};

/** Over a socket: [name, request, result or message, number of the call, number of the deed]. */
export const jsonWire: Wire<string> = {
  protocol: 'text',
  toServer: (entry, body, sn, deed) => JSON.stringify([entry.name, toJson(given(entry), body), sn, deed].slice(0, deed ? 4 : sn ? 3 : 2)),
  atServer(proto, data) {
    const { entry, sn, deed, json } = readList(proto, data);
    return { entry, sn, deed, body: ofJson(given(entry), json) };
  },
  toClient: ({ name, service }, body, sn) =>
    JSON.stringify(
      service.type === 'api' ? [name, resultToJson(service, body as CallResult<unknown>), sn] : [name, toJson(service.message, body)],
    ),
  atClient(proto, data) {
    const { entry, sn, json } = readList(proto, data);
    return { entry, sn, body: entry.service.type === 'api' ? resultOfJson(entry.service, json) : ofJson(entry.service.message, json) };
  },
};

function readList(proto: ServiceProto, data: string): Omit<Letter, 'body'> & { json: unknown } {
  const list: unknown = JSON.parse(data);
  if (!Array.isArray(list)) throw new Error('should be a list');
  const [name, json, sn, deed] = list as [string, unknown, number | undefined, number | undefined];
  if (![sn ?? 0, deed ?? 0].every(Number.isSafeInteger)) throw new Error('should have numbers for call and deed');
  const entry = known(proto.find(name));
  if (entry.service.type !== (sn ? 'api' : 'msg')) throw new Error(`${name} is called in the wrong way`);
  return { entry, sn: sn || undefined, deed, json };
}

/** Alone the whole body of an answer over HTTP. */
export const resultToJson = ({ reply }: ApiService, result: CallResult<unknown>): object =>
  result.isSucc ? { isSucc: true, res: toJson(reply, result.res) } : { isSucc: false, err: toJson(rpcError, result.err) };

export function resultOfJson({ reply }: ApiService, json: unknown): CallResult<unknown> {
  const { isSucc, res, err } = json as { isSucc?: boolean; res?: unknown; err?: RpcError };
  return isSucc === true ? { isSucc, res: ofJson(reply, res) } : { isSucc: false, err: ofJson(rpcError, err) };
}
