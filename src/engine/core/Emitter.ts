import { report } from './errors';

/** Any function can listen; it gets what `emit` was given. */
export type Listener = (...args: never[]) => unknown;
export type EventId = string | number;

interface Entry {
  readonly fn: Listener;
  readonly owner: object | undefined;
  readonly once: boolean;
  removed: boolean;
}

/** Whether an object of the engine or of the game has been destroyed. */
export function isGone(owner: { isValid?: boolean; destroyed?: boolean }): boolean {
  return owner.isValid === false || owner.destroyed === true;
}

/**
 * Listeners by event, called in order of registration with their owner as `this`. Those of a destroyed owner drop out.
 * Lists are replaced, never changed, so listeners may add and remove others while they run.
 */
export class Emitter {
  private readonly lists = new Map<EventId, readonly Entry[]>();

  has(event: EventId): boolean {
    return this.lists.has(event);
  }

  /** The same function of the same owner listens once only. */
  on(event: EventId, fn: Listener, owner?: object, once = false): void {
    const list = this.lists.get(event) ?? [];
    if (list.some((one) => one.fn === fn && one.owner === owner)) return;
    this.lists.set(event, [...list, { fn, owner, once, removed: false }]);
  }

  /** Without a function, all listeners of the event go, or all of the owner when one is given. */
  off(event: EventId, fn?: Listener, owner?: object): void {
    this.drop(event, (one) => (!fn || one.fn === fn) && (!owner || one.owner === owner));
  }

  emit(event: EventId, args: unknown[]): void {
    const list = this.lists.get(event);
    if (!list) return;
    for (const one of list) {
      if (one.removed) continue;
      const dead = one.owner !== undefined && isGone(one.owner);
      if (dead || one.once) this.drop(event, (other) => other === one);
      if (dead) continue;
      try {
        one.fn.apply(one.owner, args as never[]);
      } catch (error) {
        report(error);
      }
    }
  }

  clear(): void {
    for (const event of this.lists.keys()) this.off(event);
  }

  private drop(event: EventId, leaves: (one: Entry) => boolean): void {
    const kept = (this.lists.get(event) ?? []).filter((one) => {
      if (leaves(one)) one.removed = true;
      return !one.removed;
    });
    if (kept.length) this.lists.set(event, kept);
    else this.lists.delete(event);
  }
}
