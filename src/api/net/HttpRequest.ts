/*
 * Turns one platform request into an event: the body of a good answer, or the error that stopped
 * it. Listeners belong on the object before `send`, since the outcome is dispatched once and not
 * kept.
 */
import { type AnswerKind, platform, type SocketData } from '../../engine';
import { NetEvent } from '../../shared/enums';
import { EventDispatcher } from '../event/EventDispatcher';

const answers = { arraybuffer: 'bytes', text: 'text', json: 'json' } as const satisfies Record<string, AnswerKind>;

/** One exchange over HTTP that ends in a `COMPLETE` with what came back, or in an `ERROR`. */
export class HttpRequest extends EventDispatcher {
  async send(
    url: string,
    method: 'GET' | 'POST',
    responseType: keyof typeof answers,
    body?: SocketData,
    contentType?: string,
  ): Promise<void> {
    const headers = contentType ? { 'Content-Type': contentType } : undefined;
    try {
      const answer = await platform.request({ url, method, body, headers, answer: answers[responseType] });
      // Thrown to share the path of a failed connection: 404 ends as an `ERROR`, 399 would still
      // complete.
      if (answer.status >= 400) throw new Error(`status ${answer.status}`);
      this.dispatch(NetEvent.COMPLETE, [answer.body]);
    } catch (error) {
      this.dispatch(NetEvent.ERROR, [error]);
    }
  }
}
