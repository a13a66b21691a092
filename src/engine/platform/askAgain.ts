import { platform } from './platform';
import type { AnswerKind, HttpAnswer, HttpRequest } from './types';

/** So long after a failure a file is asked for again: a line that breaks for half a minute leaves no hole. */
const PAUSES_MS = [500, 2000, 5000, 10_000, 10_000];

/** What the server answers, in the end; status 0 when the line stays broken. */
export async function askAgain<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A> | { status: number; body: null }> {
  for (let failures = 0; ; failures++) {
    const answer = await platform.request(request).catch(() => ({ status: 0, body: null }));
    const isBroken = answer.status === 0 || answer.status >= 500;
    if (!isBroken || failures === PAUSES_MS.length) return answer;
    await new Promise<void>((done) => platform.after(PAUSES_MS[failures], done));
  }
}
