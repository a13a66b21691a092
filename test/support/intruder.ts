// Players who ask every service for whatever comes to their minds, and somebody beside them to whom nothing may happen. It runs as
// a program of its own, which can hang or run out of memory without taking the test with it.
import { CHAT } from '../../server/ChatServer';
import { notesOf } from '../../server/kept';
import type { Role } from '../../server/Roles';
import { ROOMS } from '../../server/RoomServer';
import { EncryptUtil } from '../../src/api/net/EncryptUtil';
import type { ApiService, Entry, ServiceProto } from '../../src/api/net/services';
import { binaryWire, jsonWire } from '../../src/api/net/wires';
import { HashMap } from '../../src/api/struct/HashMap';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { CDItemType, CDUnlockFeature } from '../../src/data/excel';
import type { Socket, SocketData } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import { serviceProto as gameProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { serviceProto as chatProto } from '../../src/shared/protocols/serviceProto_imServer';
import { serviceProto as loginProto } from '../../src/shared/protocols/serviceProto_loginServer';
import { serviceProto_roomServer as roomProto } from '../../src/shared/protocols/serviceProto_roomServer';
import { start } from './serverProgram';
import '../seed';

const HOST = '127.0.0.1:8081';
const SETTINGS = { serverUrl: `http://${HOST}/`, scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
const BEGIN = Date.UTC(2024, 5, 30, 4);
const HEARTBEAT = Uint8Array.of(0);
/** Stands for an id: whoever looks for it in a map tells which ids he knows. */
const PROBE = 987_654_321;
const NUMBERS = [0, 1, 2, 3, 10, -1, 1.5, Number.NaN, Infinity, -Infinity, 1e18, 2 ** 53, 2 ** 32, 60_000_000, 123_456_789];
const SMALL = [0, 1, 2, 3, 4, 5, 6];
const TEXTS = ['', '1', '__proto__', 'constructor', 'world', '长'.repeat(40), '\0', '[]', '{"a":1}'];

/** What is about to be sent, or what came of it. The same SEED brings the same requests. */
export type News = { readonly request: string } | { readonly fault: string };

type Kind = { fault(value: unknown): string | null };
type Reply = {
  readonly isSucc: boolean;
  readonly res?: Record<string, string>;
  readonly err?: { readonly type: string; readonly message: string };
};

/** A way in: to one of the servers, for one of the players. */
interface Door {
  readonly proto: ServiceProto;
  readonly role: Role;
  readonly isBinary: boolean;
  send(data: SocketData): Reply | null;
  ask(name: string, request: object): Reply | null;
}

export async function intrude(rounds: number, tell: (news: News) => void): Promise<void> {
  // No answer tells of a fault behind a finished deed. Of each call that it cannot read the server tells without an error.
  let logged = '';
  console.error = (_what, error) => {
    if (error instanceof Error) logged = error.message;
  };
  const pick = <T>(list: readonly T[]): T => list[Math.floor(Math.random() * list.length)];

  // ---- a server whose clock is moved by hand ----

  let now = BEGIN;
  let timers: { readonly at: number; readonly run: () => void }[] = [];
  const after = (ms: number, run: () => void): (() => void) => {
    const timer = { at: now + ms, run };
    timers.push(timer);
    return () => (timers = timers.filter((one) => one !== timer));
  };
  const pass = (ms: number): void => {
    now += ms;
    const due = timers.filter(({ at }) => at <= now);
    timers = timers.filter(({ at }) => at > now);
    for (const { run } of due) run();
  };
  const server = start({ now: () => now, after }, SETTINGS);

  // ---- people ----

  const connect = (proto: ServiceProto, path: string, role: Role, isBinary: boolean): Door => {
    let heard: Reply | null = null;
    const line: Socket = {
      onOpen: null,
      onMessage: null,
      onClose: null,
      onError: null,
      send(data) {
        // A sign of life.
        if (data.length === 1) return;
        const { sn, body } =
          typeof data === 'string' ? jsonWire.atClient(proto, data) : binaryWire.atClient(proto, EncryptUtil.decrypt(data));
        if (sn) heard = body as Reply;
      },
      close: () => line.onClose?.(1000, ''),
    };
    server.accept(line, isBinary ? binaryWire.protocol : jsonWire.protocol, `ws://${HOST}${path}`);
    const send = (data: SocketData): Reply | null => {
      heard = null;
      line.onMessage?.(data);
      return heard;
    };
    return { proto, role, isBinary, send, ask: (name, request) => send(pack(proto.find(name) as Entry, request, isBinary) ?? '') };
  };
  const enter = async (account: string, isBinary = false): Promise<Door> => {
    const login = await server.request({ url: `http://${HOST}/Login`, body: JSON.stringify({ account, password: 'x' }), answer: 'text' });
    const { token, loginServerId: serverId } = JSON.parse(String(login.body)).res;
    const role = server.roles.add(account, serverId, samplePlayer(now));
    role.player.playerId = server.roles.newId(serverId);
    const door = connect(gameProto, '', role, isBinary);
    door.ask('player/LoginGame', { token, serverId });
    return door;
  };
  const victim = await enter('victim');
  const intruders = [await enter('intruder'), await enter('stranger', true)];
  /** Whoever lacks nothing comes farther. */
  const enrich = ({ player }: Role): void => {
    for (const id of CDItemType.dataMap.getKeys()) player.putRes(id, 1e6);
    for (const id of CDUnlockFeature.dataMap.getKeys()) player.guideMgr.putFeatureUnlockLog(id, BEGIN);
  };

  const look = { iconShape: 101, iconImg: 201, iconColor: 301, notice: '', isNeedApproval: false, joinNeedLevel: 0, tagArr: [] };
  for (const { role, ask } of intruders) {
    enrich(role);
    ask('guild/CreateGuild', { name: role.account, ...look });
  }

  // ---- what they ask ----

  /** Ids by the fields in which somebody understood them. */
  const known = new Map<string, number[]>();
  const probed: string[] = [];
  const { get } = HashMap.prototype;
  HashMap.prototype.get = function (key) {
    const field = typeof key === 'number' ? probed[key - PROBE] : undefined;
    if (field && known.get(field) === SMALL && this.size()) known.set(field, [...SMALL, ...(this.getKeys() as number[])]);
    return get.call(this, key);
  };
  const number = (field: string): number => {
    const ids = known.get(field);
    if (ids && Math.random() < 0.95) return pick(Math.random() < 0.3 ? NUMBERS : ids);
    // Until somebody looks for it in a map.
    if (!ids) known.set(field, SMALL);
    return PROBE + probed.push(field) - 1;
  };
  const texts = [...TEXTS, ...[victim, ...intruders].map(({ role }) => role.player.playerId)];
  const invent = (field: string, kind: Kind): unknown => {
    for (let tries = 0; tries < 50; tries++) {
      const size = pick([0, 1, 1, 2, 5, 200]);
      const value = pick([
        () => number(field),
        () => pick(texts),
        () => Math.random() < 0.5,
        () => Array.from({ length: size }, () => number(field)),
        () => Array.from({ length: size }, () => pick(texts)),
      ])();
      if (!kind.fault(value)) return value;
    }
    return [inventRecord(kind)];
  };
  /** The list's own complaints tell what its records need. */
  const inventRecord = (kind: Kind): object => {
    const record: Record<string, unknown> = {};
    for (;;) {
      const name = /^\[0\] (\w+): is missing/.exec(kind.fault([record]) ?? '')?.[1];
      if (!name) return record;
      const fault = (value: unknown): string | null => {
        const complaint = kind.fault([{ ...record, [name]: value }]);
        return complaint?.startsWith(`[0] ${name}: `) ? complaint : null;
      };
      record[name] = invent(name, { fault });
    }
  };
  const requestFor = ({ request }: ApiService): object => {
    const fields = request['properties'] as unknown as { name: string; kind: Kind; isOptional: boolean }[];
    return Object.fromEntries(
      fields.flatMap(({ name, kind, isOptional }) => (isOptional && Math.random() < 0.5 ? [] : [[name, invent(name, kind)]])),
    );
  };

  // ---- what may not happen ----

  /** Without what is meant to reach him: letters, and who wants to be his friend or no longer does. */
  const stateOf = ({ player, storage: { friends, ...storage } }: Role): string => {
    const { friendMgr, ...record } = player.stringify(false);
    const { letters, ...notes } = notesOf(player);
    return JSON.stringify([record, storage, notes]);
  };
  let before = stateOf(victim.role);
  const faultOf = (reply: Reply | null, role: Role): string => {
    if (!reply) return 'gets no answer';
    const fault = reply.err?.type === 'ServerError' ? reply.err.message : logged;
    logged = '';
    if (fault) return fault;
    const wrong = wrongNumber(role.player);
    if (wrong) return `leaves player${wrong}`;
    const after = stateOf(victim.role);
    if (after === before) return '';
    const at = [...after].findIndex((char, i) => char !== before[i]);
    before = after;
    return `changes somebody else: … ${after.slice(Math.max(0, at - 200), at + 50)}`;
  };

  /** What has gone wrong shows in later calls, too. */
  const faults = new Set<string>();
  const attack = ({ proto, role, isBinary, send }: Door): void => {
    for (const entry of proto.services) {
      // Whoever is in must not lose his place to an invented token.
      if (entry.service.type !== 'api' || /^(ImLogin|JoinRoom)$/.test(entry.name)) continue;
      const request = requestFor(entry.service);
      const data = pack(entry, request, isBinary);
      if (data === null) continue;
      const told = `${entry.name} ${textOf(request)}`.slice(0, 1000);
      tell({ request: told });
      const fault = faultOf(send(data), role);
      if (fault && !faults.has(fault)) tell({ fault: `${told}\n    ${fault}` });
      faults.add(fault);
      // Cut off somewhere, it may come to nothing.
      if (Math.random() < 0.1) send(data.slice(0, Math.floor(Math.random() * data.length)));
    }
  };

  for (let round = 0; round < rounds; round++) {
    const intruder = intruders[round % intruders.length];
    const { role, isBinary, ask } = intruder;
    enrich(role);
    attack(intruder);
    const chat = connect(chatProto, CHAT, role, isBinary);
    chat.ask('ImLogin', { token: ask('im/SearchImServer', {})?.res?.token });
    const room = connect(roomProto, ROOMS, role, isBinary);
    room.ask('JoinRoom', server.rooms.invite(role));
    for (const door of [chat, room]) attack(door);
    for (const { name, service } of loginProto.services) {
      const body = textOf(requestFor(service as ApiService));
      tell({ request: `${name} ${body}` });
      await server.request({ url: `http://${HOST}/${name}`, body, answer: 'text' });
    }
    pass(pick([E_Timer.Second, E_Timer.Minute, E_Timer.Hour, E_Timer.Day]));
    for (const { send } of [victim, ...intruders]) send(HEARTBEAT);
    if (!victim.ask('player/ScheduledUpdate', {})?.isSucc) tell({ fault: 'nobody else is served any more' });
    before = stateOf(victim.role);
  }
}

/** JSON that is read as numbers without an end, which it has no word for. */
const textOf = (value: unknown): string =>
  JSON.stringify(value, (_, part) => (typeof part === 'number' && !Number.isFinite(part) ? '∞' : part)).replaceAll('"∞"', '1e999');

/** Null for what the bytes cannot carry. */
function pack(entry: Entry, request: object, isBinary: boolean): SocketData | null {
  if (!isBinary) return textOf([entry.name, request, 1]);
  try {
    return EncryptUtil.encrypt(binaryWire.toServer(entry, request, 1));
  } catch {
    return null;
  }
}

/** Where a number stands that is none. */
function wrongNumber(value: unknown): string {
  if (typeof value === 'number') return Number.isFinite(value) ? '' : ` = ${value}`;
  if (typeof value !== 'object' || value === null) return '';
  for (const name of Object.keys(value)) {
    const wrong = wrongNumber((value as Record<string, unknown>)[name]);
    if (wrong) return `.${name}${wrong}`;
  }
  return '';
}
