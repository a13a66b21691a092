// What the pooled records of the three simulations have in common: an id for each use, and events of their own. Views and
// other records listen to a record until its present use ends.
import { EventDispatcher } from '../api/event/EventDispatcher';
import { eventNames } from '../api/event/eventNames';
import type { Heard, Raised, UpToFour } from '../api/event/events';
import { HashMap } from '../api/struct/HashMap';
import { Api } from '../api/system/Api';
import { CallLater } from '../api/timer/CallLater';
import { ITimer } from '../api/timer/ITimer';
import { ApiUtils, type Callback } from '../api/utils/ApiUtils';
import { ArrayUtils } from '../api/utils/ArrayUtils';
import { E_BDActorEvent, E_BDWorldEvent, E_BIZActorEvent, E_MiniWorldEvent } from '../shared/enums';
import type { BattleEvents } from './struct_battle/events';
import type { BoardEvents } from './struct_monopoly/events';

/** The records of one simulation. They share their ids and listen to each other. */
class Family {
  lastId = 0;

  constructor(
    readonly eventName: (event: number) => string,
    readonly destroyEvent: number,
  ) {}
}

const battle = new Family(eventNames('---battle_event_sync_', '---'), E_BDActorEvent.Destroy);
const business = new Family(eventNames('---business_event_sync_'), E_BIZActorEvent.Destroy);
const board = new Family(eventNames('---mini_game_event_sync_'), E_MiniWorldEvent.Destroy);

const idleDispatchers: EventDispatcher[] = [];
/** For what events carry. */
const idleLists: unknown[][] = [];

/** As a method's type, so that a listener may name the class of an argument that the event describes more loosely. */
type Listener<O, Args extends unknown[]> = { heard(this: O, ...args: Args): unknown }['heard'];

/** An event that is known only as a number may carry anything. As texts, since any number counts as one of an enumeration. */
type Carried<Events, E extends number> = `${number}` extends `${E}` ? unknown[] : Raised<Events, E>;
type Taken<Events, E extends number> = `${number}` extends `${E}` ? never[] : Heard<Events, E>;

/** What a record needs to know of those that it listens to. */
type Heardable = Pick<RecordBase, 'isSame' | 'offCaller' | 'uniqId'>;

/** `Events` lists what each event carries. */
export abstract class RecordBase<Events = object> {
  /** New at every reset: whoever keeps a record that may end before him keeps this beside it. */
  uniqId = 0;
  /** Only records that are listened to have one. */
  private dispatcher: EventDispatcher | null = null;
  /** The records that this one listens to, by their ids at that time. */
  private connectDispatcher: HashMap<number, Heardable> | null = null;

  protected abstract get family(): Family;

  isSame(id: number): boolean {
    return id === this.uniqId;
  }

  /** Ends the present use. Subclasses reset their own fields first; listeners of the end still see the old id. */
  resetProperty(destroying = false): void {
    if (destroying) {
      Api.offAll(this);
      CallLater.sysCallLater.clearAll(this);
      this.giveUpDestroyConn(true);
      this.dispatcher?.dispatch(this.getEventId(this.family.destroyEvent));
    }
    this.uniqId = ++this.family.lastId;
    if (!this.dispatcher) return;
    this.dispatcher.clearEvents();
    idleDispatchers.push(this.dispatcher);
    this.dispatcher = null;
  }

  useEvent(): EventDispatcher {
    return (this.dispatcher ??= idleDispatchers.pop() ?? new EventDispatcher());
  }

  /** Nearly all events go unheard, and those must cost nothing: hence no list of arguments before somebody listens. */
  dispatch<E extends number>(event: E, ...values: UpToFour<Carried<Events, E>>): void;
  dispatch(event: number, a?: unknown, b?: unknown, c?: unknown, d?: unknown): void {
    const { dispatcher } = this;
    if (!dispatcher) return;
    const id = this.getEventId(event);
    if (!dispatcher.hasListener(id)) return;
    const values = listOf(a, b, c, d);
    dispatcher.dispatch(id, values);
    ArrayUtils.clear(values);
    idleLists.push(values);
  }

  /** Worth asking before an event that carries numbers: fractions become objects on their way to `dispatch`. */
  isHeard(event: number): boolean {
    return this.dispatcher?.hasListener(this.getEventId(event)) ?? false;
  }

  /** A listener that returns true is removed. Bound arguments come before the event's own. */
  on<O extends object, E extends number>(event: E, caller: O, listener: Listener<O, Taken<Events, E>>): void;
  on<O extends object>(event: number, caller: O, listener: (this: O, ...args: never[]) => unknown, args: unknown): void;
  on<O extends object>(event: number, caller: O, listener: (this: O, ...args: never[]) => unknown, args: unknown = null): void {
    if (caller instanceof RecordBase && caller.family === this.family) caller.connect(this);
    this.useEvent().on(this.getEventId(event), caller, listener as Callback, args);
  }

  /** Without a listener, all of the caller's for this event. */
  off(event: number, caller: object, listener: Callback | null = null): void {
    this.dispatcher?.off(this.getEventId(event), caller, listener);
  }

  offCaller(caller: object): void {
    this.dispatcher?.offCallerAll(caller);
  }

  offAll(event: number): void {
    this.dispatcher?.offAll(this.getEventId(event));
  }

  /** Forgets records whose use has ended; with `offAll`, stops listening to the others too. */
  giveUpDestroyConn(offAll = false): void {
    const links = this.connectDispatcher;
    if (!links) return;
    for (let i = links.size() - 1; i >= 0; i--) {
      const record = links.getValues()[i];
      const isSameUse = record.isSame(links.getKeys()[i]);
      if (isSameUse && offAll) record.offCaller(this);
      if (!isSameUse || offAll) links.removeAtIndex(i);
    }
  }

  getEventId(event: number): string {
    return this.family.eventName(event);
  }

  private connect(record: Heardable): void {
    this.connectDispatcher ??= new HashMap();
    this.connectDispatcher.put(record.uniqId, record);
    ITimer.callLater(this, this.giveUpDestroyConn);
  }
}

/** What is missing at the end was not given. */
function listOf(a: unknown, b: unknown, c: unknown, d: unknown): unknown[] {
  const list = idleLists.pop() ?? [];
  list.push(a, b, c, d);
  while (list.length > 0 && list[list.length - 1] === undefined) list.pop();
  return list;
}

/** Base of the battle's records. */
export class SBDBase extends RecordBase<BattleEvents> {
  protected get family(): Family {
    return battle;
  }

  override getEventId(event: number): string {
    // Only the world itself has a view scale.
    if (event < E_BDWorldEvent.EnumCount && !('viewSale' in this)) ApiUtils.logError('战斗广播类型和发起方不匹配.');
    return super.getEventId(event);
  }
}

/** Base of the business simulation's records. */
export class SBIZBase extends RecordBase {
  protected get family(): Family {
    return business;
  }
}

/** Base of the board modes' records. */
export class SMGBase extends RecordBase<BoardEvents> {
  protected get family(): Family {
    return board;
  }
}
