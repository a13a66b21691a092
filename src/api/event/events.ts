// The arguments that each event carries: numbered events in the shared enumerations, events named by a text here.
import type { AsyncEventArgs, SyncEventArgs } from '../../shared/enums';

/**
 * Events named by a text, on either bus. Whoever raises one adds it:
 *
 *     declare module '../../api/event/events' {
 *       interface GameEvents { 'shop-tab': [tab: number] }
 *     }
 */
export interface GameEvents {
  /** Asks the native side to vibrate. */
  Vibrate: [kind: 'short' | 'long'];
}

export interface AsyncEvents extends AsyncEventArgs, GameEvents {}
export interface SyncEvents extends SyncEventArgs, GameEvents {}

type ArgsOf<Events, Id extends keyof Events> = Extract<Events[Id], unknown[]>;
/** An event that is not listed takes listeners of any signature … */
export type Heard<Events, Id> = Id extends keyof Events ? ArgsOf<Events, Id> : never[];
/** … and any arguments. */
export type Raised<Events, Id> = Id extends keyof Events ? ArgsOf<Events, Id> : unknown[];

/** For a `dispatch` that makes no list of arguments before somebody listens: it hands on so many at most. */
export type UpToFour<Args extends unknown[]> = Args & { readonly length: 0 | 1 | 2 | 3 | 4 };
