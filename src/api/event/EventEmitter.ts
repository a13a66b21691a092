/*
 * Gives each object event names of its own on the shared `ISync` bus: the first `on` makes a
 * numbered prefix, and until then `off`, `offAll` and `emit` do nothing.
 */
import type { Callback } from '../utils/ApiUtils';
import { ISync } from './ISync';

/** Events of a single object, carried by the synchronous bus under names of its own. */
export class EventEmitter {
  private static eventEmitterId = 0;
  private eventIdPrefix = '';
  private readonly ids = new Set<string>();

  on(type: string, listener: Callback, caller: object): void {
    // The first emitter that is listened to turns `open` into `1~~~EventEmitter_open`, the second
    // into `2~~~EventEmitter_open`.
    this.eventIdPrefix ||= `${++EventEmitter.eventEmitterId}~~~EventEmitter_`;
    const id = this.eventIdPrefix + type;
    this.ids.add(id);
    ISync.on(id, caller, listener);
  }

  off(type: string, listener: Callback, caller: object): void {
    if (this.eventIdPrefix) ISync.off(this.eventIdPrefix + type, caller, listener);
  }

  offAll(caller: object, type: string): void {
    if (this.eventIdPrefix) ISync.off(this.eventIdPrefix + type, caller);
  }

  emit(type: string, ...values: [a?: unknown, b?: unknown, c?: unknown, d?: unknown]): void {
    if (this.eventIdPrefix) ISync.dispatch(this.eventIdPrefix + type, ...values);
  }

  destroyEventEmitter(): void {
    // Takes the listeners of every caller; `off` leaves its id in the set, and for an id without
    // listeners this changes nothing.
    for (const id of this.ids) ISync.offAll(id);
    this.ids.clear();
  }

  /** The next listener starts under new names. */
  resetEventIdPrefix(): void {
    this.destroyEventEmitter();
    this.eventIdPrefix = '';
  }
}
