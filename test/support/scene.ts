// A player and his server without a client between them, and requests that the server understands.
import '../../server/handlers';
import { dissolve, keep } from '../../server/guild';
import { notesOf } from '../../server/kept';
import { LocalServer } from '../../server/LocalServer';
import { Session } from '../../server/Session';
import { answer } from '../../server/serve';
import type { ApiService } from '../../src/api/net/services';
import { jsonWire } from '../../src/api/net/wires';
import { HashMap } from '../../src/api/struct/HashMap';
import { Player } from '../../src/data/struct';
import type { Socket } from '../../src/engine';
import { CEGuildFlag } from '../../src/shared/excel_extend';
import { type GameApi, serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';

export interface Scene {
  readonly player: Player;
  readonly session: Session;
  /** The reply, or null for a refusal. */
  call(name: string, request?: object): object | null;
}

export function play(player: Player, server = new LocalServer(), account = 'tester'): Scene {
  const socket = { send() {}, close() {}, onMessage: null, onClose: null } as unknown as Socket;
  const session = new Session(server, socket, jsonWire.protocol, 'ws://server/');
  session.role = server.roles.add(account, 's1', player);
  server.sessions.add(session);
  const call = (name: string, request: object = {}): object | null => {
    const result = heeding(() => answer(name, player, request, session));
    if (result.isSucc) session['settle']();
    if (session.role) keep(session.role);
    if (!result.isSucc && result.err.type === 'ServerError') throw new Error(result.err.message);
    return result.isSucc ? result.res : null;
  };
  return { player, session, call };
}

/** A player is spared the faults that the server only logs, a test is not. */
function heeding<T>(work: () => T): T {
  const { error: log } = console;
  let fault: Error | undefined;
  console.error = (...said: unknown[]) => {
    fault ??= said.find((one) => one instanceof Error);
    log(...said);
  };
  const result = work();
  console.error = log;
  if (fault) throw fault;
  return result;
}

export function foundGuild({ call }: Scene, name: string): void {
  const [iconShape, iconImg, iconColor] = [1, 2, 3].map((type) => CEGuildFlag.flagTypeMap.get(type)?.getKeys()[0]);
  const look = { iconShape, iconImg, iconColor, notice: '', isNeedApproval: false, joinNeedLevel: 0, tagArr: [] };
  if (!call('guild/CreateGuild', { name, ...look })) throw new Error(`no guild: ${name}`);
}

/** Somebody who has done the same, with a server of his own. */
export function twinOf({ player, session }: Pick<Scene, 'player' | 'session'>): Scene {
  // The guild comes back as he has kept it.
  dissolve({ _id: player.guildMgr.guildId });
  const twin = play(Player.create(player.stringify(false)));
  Object.assign(notesOf(twin.player), structuredClone(notesOf(player)));
  Object.assign(twin.session.role?.storage ?? {}, session.role?.storage);
  return twin;
}

type Field = { readonly name: string; readonly kind: { fault(value: unknown): string | null }; readonly isOptional: boolean };
const fieldsOf = (name: string): readonly Field[] => {
  const service = serviceProto.declared[name as GameApi] as ApiService;
  return service.request['properties'] as unknown as Field[];
};

const PROBE = 987_654_321;
/** So many values for the last field, the one before it, and so on. */
const MOST = [500, 60, 12, 4];
const SMALL = Array.from({ length: 12 }, (_, i) => i);

/**
 * What a service can be asked: numbers are taken from the maps in which its handler looks for them, those of tables and those of the
 * player. What it looks for nowhere are small numbers. Fields that may be left out are.
 */
export function requestsOf(name: string, scene: Scene): object[] {
  const { call } = twinOf(scene);
  const fill = (known: object, open: readonly Field[]): object[] => {
    if (!open.length) return [known];
    const asked = open.map(() => new Set<number>());
    const { get } = HashMap.prototype;
    HashMap.prototype.get = function (key) {
      if (typeof key === 'number' && key >= PROBE) for (const one of this.getKeys()) asked[key - PROBE]?.add(Number(one));
      return get.call(this, key);
    };
    try {
      call(name, Object.assign({}, known, ...open.map((field, i) => valueFor(field, PROBE + i))));
    } catch {
      // It has looked nevertheless.
    } finally {
      HashMap.prototype.get = get;
    }
    const at = Math.max(
      asked.findIndex(({ size }) => size),
      0,
    );
    const values = asked[at].size ? [...asked[at]] : open[at].kind.fault(true) ? SMALL : [0, 1];
    const step = Math.ceil(values.length / (MOST[open.length - 1] ?? 2));
    const choices = values.filter((_, i) => i % step === 0);
    const rest = open.filter((_, i) => i !== at);
    return choices.flatMap((value) => fill({ ...known, ...valueFor(open[at], value) }, rest));
  };
  return fill(
    {},
    fieldsOf(name).filter(({ isOptional }) => !isOptional),
  );
}

function valueFor({ name, kind }: Field, value: number): object {
  const fitting = [value, [value], value % 2 > 0, String(value)].find((one) => !kind.fault(one));
  return { [name]: fitting };
}
