// Questions that are put again when the network has failed them.

import type { CallResult } from '../../api/net/services';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { pause } from '../../api/timer/until';

/** Tries in the same instant would all fail for the same reason. */
const PAUSE_MS = 200;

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
export const retryFor = <T>(wnd: Wnd, tries: number, question: () => Promise<T | null>): Promise<T | null> =>
  retry(wnd, tries, async () => (await question()) || (wnd.destroyed ? undefined : null));

/** The same for a service of any server. `call` gives nothing when it has nobody to ask any more. */
export const insist = <R>(tries: number, call: () => Promise<CallResult<R>> | undefined): Promise<R | null> =>
  retry(call, tries, async () => {
    const reply = await call();
    return reply && (reply.isSucc ? reply.res : null);
  });
