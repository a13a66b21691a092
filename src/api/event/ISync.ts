import { EventBus } from './EventBus';
import { EventDispatcher } from './EventDispatcher';
import type { Raised, SyncEvents, UpToFour } from './events';

class SyncBus extends EventBus<SyncEvents> {
  /** Nodes raise events all the time. Most go unheard, and those must cost nothing: hence no list of arguments. */
  override dispatch<E extends number | string>(event: E, ...args: UpToFour<Raised<SyncEvents, E>>): void;
  override dispatch(event: number | string, a?: unknown, b?: unknown, c?: unknown, d?: unknown): void {
    if (!this.hasListener(event)) return;
    const args = [a, b, c, d];
    // What is missing at the end was not given.
    while (args.length > 0 && args[args.length - 1] === undefined) args.pop();
    this.dispatcher.dispatch(this.getEventId(event), args);
  }
}

/** Questions answered on the spot: what listeners put into the arguments is there when `dispatch` returns. */
export const ISync = new SyncBus(new EventDispatcher());
