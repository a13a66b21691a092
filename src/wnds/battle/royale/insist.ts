import type { CallResult } from '../../../api/net/services';
import { pause } from '../../../api/timer/until';

/** Tries in the same instant would all fail for the same reason. */
const PAUSE_MS = 200;

/** Calls until there is an answer, so many times at most. Null when none came, or when `call` has nobody to ask any more. */
export async function insist<R>(tries: number, call: () => Promise<CallResult<R>> | undefined): Promise<R | null> {
  for (let done = 0; done < tries; done++) {
    if (done > 0) await pause(call, PAUSE_MS);
    const reply = await call();
    if (!reply) return null;
    if (reply.isSucc) return reply.res;
  }
  return null;
}
