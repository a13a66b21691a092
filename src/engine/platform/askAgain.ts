import { platform } from './platform';
import type { AnswerKind, HttpAnswer, HttpRequest } from './types';

/** So long after a failure a file is asked for again: a line that breaks for a moment leaves no hole. */
const PAUSES_MS = [500, 2000, 5000];

/** What the server answers, in the end; status 0 when the line stays broken. `patience`: further pauses. */
export async function askAgain<A extends AnswerKind>(
  request: HttpRequest<A>,
  patience: readonly number[] = [],
): Promise<HttpAnswer<A> | { status: number; body: null }> {
  const pauses = [...PAUSES_MS, ...patience];
  for (let failures = 0; ; failures++) {
    const answer = await platform.request(request).catch(() => ({ status: 0, body: null }));
    const isBroken = answer.status === 0 || answer.status >= 500;
    if (!isBroken || failures === pauses.length) return answer;
    await new Promise<void>((done) => platform.after(pauses[failures], done));
  }
}
