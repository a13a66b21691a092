// Questions that are put again when the network has failed them.

import { type CallResult, fateOf } from '../../api/net/services';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { pause } from '../../api/timer/until';
import { MyServer } from '../../data/MyServer';
import type { GameApi, GameReply, GameRequest } from '../../shared/protocols/serviceProto_gameServer';

/** Tries in the same instant would all fail for the same reason. */
const PAUSE_MS = 200;
/** For what a window can't do without. */
export const TRIES = 3;

/**
 * Asks until there is an answer, so many times at most. The question gives null for a failure, and undefined when it is not worth
 * another try. An owner that goes during a pause ends it without any result.
 */
async function retry<T>(owner: object, tries: number, question: () => Promise<T | null | undefined>): Promise<T | null> {
  let answer = await question();
  for (let done = 1; answer === null && done < tries; done++) {
    await pause(owner, PAUSE_MS);
    answer = await question();
  }
  return answer ?? null;
}

/** The same on behalf of a window: nothing is asked any more once it has closed. */
export const retryFor = <T>(wnd: Wnd, tries: number, question: () => Promise<T | null | undefined>): Promise<T | null> =>
  retry(wnd, tries, async () => {
    const answer = await question();
    return answer === null && wnd.destroyed ? undefined : answer;
  });

/** For `retry`, what `MyServer.read` has brought. Silence is not worth another try: it has put the question several times by then. */
export const answerOf = <R>(reply: CallResult<R>): R | null | undefined => reply.res ?? (fateOf(reply) === 'silence' ? undefined : null);

/** The same for what outlasts its window. */
export const readFirmly = <K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | null> =>
  retry(request, TRIES, async () => answerOf(await MyServer.read(name, request)));

/** The same for a service of any server. `call` gives nothing when it has nobody to ask any more. */
export const insist = <R>(tries: number, call: () => Promise<CallResult<R>> | undefined): Promise<R | null> =>
  retry(call, tries, async () => {
    const reply = await call();
    return reply && (reply.isSucc ? reply.res : null);
  });
