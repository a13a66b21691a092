// What the pooled records of the three simulations have in common: an id for each use, and events of their own. Views and
// other records listen to a record until its present use ends.
import { EventDispatcher } from '../api/event/EventDispatcher';
import { eventNames } from '../api/event/eventNames';
import { HashMap } from '../api/struct/HashMap';
import { Api } from '../api/system/Api';
import { CallLater } from '../api/timer/CallLater';
import { ITimer } from '../api/timer/ITimer';
import { ApiUtils, type Callback } from '../api/utils/ApiUtils';
import { E_BDActorEvent, E_BDWorldEvent, E_BIZActorEvent, E_MiniWorldEvent } from '../shared/enums';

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

export abstract class RecordBase {
  /** New at every reset: whoever keeps a record that may end before him keeps this beside it. */
  uniqId = 0;
  /** Only records that are listened to have one. */
  private dispatcher: EventDispatcher | null = null;
  /** The records that this one listens to, by their ids at that time. */
  private connectDispatcher: HashMap<number, RecordBase> | null = null;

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
      this.dispatch(this.family.destroyEvent);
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

  dispatch(event: number, ...values: unknown[]): void {
    this.dispatcher?.dispatch(this.getEventId(event), values);
  }

  /** Bound arguments come before the event's own. A listener that returns true is removed. */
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

  private connect(record: RecordBase): void {
    this.connectDispatcher ??= new HashMap();
    this.connectDispatcher.put(record.uniqId, record);
    ITimer.callLater(this, this.giveUpDestroyConn);
  }
}

/** Base of the battle's records. */
export class SBDBase extends RecordBase {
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
export class SMGBase extends RecordBase {
  protected get family(): Family {
    return board;
  }
}
