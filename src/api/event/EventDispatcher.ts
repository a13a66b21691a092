// The table of listeners behind both event buses, the records of the simulations and the sockets. Listeners may raise,
// register and remove while they run: a dispatch reaches those that were registered when it began and still are.
import { OwnerCounts } from '../struct/OwnerCounts';
import { ApiUtils, type Callback } from '../utils/ApiUtils';
import { boundArgs, invoke } from '../utils/ComHandler';

export enum E_Type {
  Sync,
  Async,
}

interface Listener {
  readonly caller: object;
  readonly method: Callback;
  readonly args: readonly unknown[];
  removed: boolean;
}

/** Made once: `hasListener` is asked before every event. */
const isHere = ({ removed }: Listener): boolean => !removed;

export class EventDispatcher {
  destroyed = false;
  private readonly table = new Map<string, Listener[]>();
  private readonly owners = new OwnerCounts();
  /** Dispatches under way. Lists are shortened when the outermost one is over. */
  private running = 0;
  private readonly untidy: string[] = [];
  /** The last list that was found: the same event mostly comes again and again. Null after every change of the table. */
  private lastId: string | null = null;
  private lastList: Listener[] = [];

  constructor(readonly type = E_Type.Sync) {}

  get listenerCount(): number {
    let count = 0;
    for (const list of this.table.values()) for (const listener of list) if (!listener.removed) count++;
    return count;
  }

  /** A listener that returns true is removed. Its bound arguments come before the event's own. */
  on(id: string, caller: object, listener: Callback, args: unknown = null): this {
    return this.createListener(id, caller, listener, args);
  }

  /** Without a listener, all of the caller's under this id. */
  off(id: string, caller: object, listener: Callback | null = null): this {
    return this.removeFrom(id, caller, listener);
  }

  offCallerAll(caller: object): this {
    if (this.owners.has(caller)) for (const id of this.table.keys()) this.removeFrom(id, caller, null);
    return this;
  }

  /** Without an id, every listener. */
  offAll(id: string | null = null): this {
    if (id === null) this.clearEvents();
    else this.removeFrom(id, null, null);
    return this;
  }

  clearEvents(): void {
    if (this.table.size === 0) return;
    for (const list of this.table.values()) for (const listener of list) listener.removed = true;
    this.table.clear();
    this.lastId = null;
    this.owners.clear();
  }

  /** A list as data reaches the listeners as separate arguments. */
  dispatch(id: string, data?: unknown): this {
    if (id !== this.lastId) {
      const found = this.table.get(id);
      if (!found) return this;
      this.lastId = id;
      this.lastList = found;
    }
    const list = this.lastList;
    this.running++;
    try {
      for (let i = 0, end = list.length; i < end; i++) {
        const listener = list[i];
        if (listener.removed) continue;
        const { caller, method, args } = listener;
        if (ApiUtils.isDestroyed(caller) || invoke(caller, method, args, data) === true) this.remove(listener, id);
      }
    } finally {
      this.running--;
      if (this.untidy.length > 0) this.tidy();
    }
    return this;
  }

  hasListener(id: string): boolean {
    return this.table.get(id)?.some(isHere) ?? false;
  }

  destroy(): void {
    this.clearEvents();
    this.destroyed = true;
  }

  protected createListener(id: string, caller: object, method: Callback, args: unknown): this {
    if (this.destroyed) return this;
    const listener = { caller, method, args: boundArgs(args), removed: false };
    const list = this.table.get(id);
    if (list) list.push(listener);
    else this.table.set(id, [listener]);
    this.owners.add(caller);
    return this;
  }

  private removeFrom(id: string, caller: object | null, method: Callback | null): this {
    // Counting, unlike an iterator, leaves nothing to collect: every actor of a battle comes by here in the end.
    const list = this.table.get(id);
    for (let i = 0; list && i < list.length; i++) {
      const listener = list[i];
      if ((!caller || listener.caller === caller) && (!method || listener.method === method)) this.remove(listener, id);
    }
    this.tidy();
    return this;
  }

  private remove(listener: Listener, id: string): void {
    if (listener.removed) return;
    listener.removed = true;
    this.owners.remove(listener.caller);
    if (!this.untidy.includes(id)) this.untidy.push(id);
  }

  private tidy(): void {
    if (this.running > 0) return;
    for (let id = this.untidy.pop(); id !== undefined; id = this.untidy.pop()) {
      const list = this.table.get(id);
      let kept = 0;
      for (let i = 0; list && i < list.length; i++) if (!list[i].removed) list[kept++] = list[i];
      if (list) list.length = kept;
      if (kept > 0) continue;
      this.table.delete(id);
      this.lastId = null;
    }
  }
}
