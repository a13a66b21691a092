// Who answers which service. Features register their handlers here; a call that nobody answers fails with its own name.
import type { CallResult, ReplyOf, RequestOf } from '../src/api/net/services';
import type { Player } from '../src/data/struct';
import { type E_MsgCode, MsgCodeStr } from '../src/shared/enums';
import type { GameApi, GameReply, GameRequest } from '../src/shared/protocols/serviceProto_gameServer';
import type { serviceProto } from '../src/shared/protocols/serviceProto_loginServer';
import type { LocalServer } from './LocalServer';
import type { Session } from './Session';

/** What the reply holds; or a code: `Success` for a reply without fields of its own, any other for a refusal. */
type Outcome<R> = Omit<R, 'change'> | E_MsgCode;

type LoginServices = (typeof serviceProto)['declared'];

const handlers = new Map<string, (...args: never[]) => unknown>();

/** A service of the game server. What the handler changes in the player reaches the client with the reply. */
export function serve<K extends GameApi>(
  name: K,
  handler: (player: Player, request: GameRequest<K>, session: Session) => Outcome<GameReply<K>>,
): void {
  handlers.set(name, handler);
}

/** A service of the login server; `origin` is the address under which the client reached it. */
export function serveLogin<K extends keyof LoginServices & string>(
  name: K,
  handler: (request: RequestOf<LoginServices[K]>, server: LocalServer, origin: string) => Outcome<ReplyOf<LoginServices[K]>>,
): void {
  handlers.set(name, handler);
}

export const isServed = (name: string): boolean => handlers.has(name);

export const refused = (code: number): CallResult<never> => ({
  isSucc: false,
  err: { message: MsgCodeStr[code] ?? '', type: 'ApiError', code },
});

export const broken = (message: string): CallResult<never> => ({ isSucc: false, err: { message, type: 'ServerError' } });

export function answer(name: string, ...args: unknown[]): CallResult<object> {
  const handler = handlers.get(name);
  return handler ? guarded(name, () => resultOf(handler(...(args as never[])))) : broken(`没有处理：${name}`);
}

/** How the client hears of an outcome. */
export const resultOf = (outcome: unknown): CallResult<object> =>
  typeof outcome === 'number' && outcome ? refused(outcome) : { isSucc: true, res: { ...(outcome as object) } };

/** Whoever has asked hears of a fault, too. Else he would wait for an answer in vain. */
export function guarded(name: string, work: () => CallResult<object>): CallResult<object> {
  try {
    return work();
  } catch (error) {
    console.error(name, error);
    return broken(`${name}: ${(error as Error).message}`);
  }
}

/** For what only follows from a deed: that stays done, whatever goes wrong here. */
export function logged<T>(name: string, work: () => T): T | undefined {
  try {
    return work();
  } catch (error) {
    console.error(name, error);
    return undefined;
  }
}
