import type { Callback } from '../utils/ApiUtils';
import type { EventDispatcher } from './EventDispatcher';
import { eventNames } from './eventNames';
import type { Heard, Raised } from './events';

type Id = number | string;
const eventName = eventNames('~~~event_async_');

/** As a method's type, so that a listener may name the class of an argument that the event describes more loosely. */
type Listener<O, Args extends unknown[]> = { heard(this: O, ...args: Args): unknown }['heard'];

/** A game-wide bus. Events go by number or by text; whoever listens is released with `Api.offAll`. */
export class EventBus<Events> {
  constructor(readonly dispatcher: EventDispatcher) {}

  getEventId(event: Id): string {
    return typeof event === 'number' ? eventName(event) : event;
  }

  /** A listener that returns true is removed. */
  on<O extends object, E extends Id>(event: E, caller: O, listener: Listener<O, Heard<Events, E>>): void {
    this.dispatcher.on(this.getEventId(event), caller, listener as Callback);
  }

  /** Without a listener, all of the caller's for this event. */
  off(event: Id, caller: object, listener: Callback | null = null): void {
    this.dispatcher.off(this.getEventId(event), caller, listener);
  }

  offCaller(caller: object): void {
    this.dispatcher.offCallerAll(caller);
  }

  offAll(event: Id): void {
    this.dispatcher.offAll(this.getEventId(event));
  }

  dispatch<E extends Id>(event: E, ...args: Raised<Events, E>): void {
    this.dispatcher.dispatch(this.getEventId(event), args);
  }

  hasListener(event: Id): boolean {
    return this.dispatcher.hasListener(this.getEventId(event));
  }
}
