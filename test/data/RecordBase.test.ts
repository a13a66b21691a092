/*
 * Checks records that are used again and again: resetProperty begins a new use, and with true it
 * ends the record. The tests follow what must not pass from one use to the next, namely ids,
 * listeners in both directions, events that are still being dispatched and delayed calls.
 */
import { expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { CallLater } from '../../src/api/timer/CallLater';
import { ITimer } from '../../src/api/timer/ITimer';
import { SBDBase, SBIZBase } from '../../src/data/RecordBase';
import { E_BDActorEvent, E_BIZActorEvent } from '../../src/shared/enums';

/**
 * Any number other than Destroy will do, so that these events are not mixed up with the end of a
 * record.
 */
const HIT = E_BDActorEvent.Destroy + 1;

/**
 * Resets itself at once, so a new Actor already has its id and can be listened to.
 */
class Actor extends SBDBase {
  constructor() {
    super();
    this.resetProperty();
  }
}
class Bullet extends Actor {}

test('a family counts its uses together', () => {
  const [actor, bullet] = [new Actor(), new Bullet()];
  const [host, guest] = [new SBIZBase(), new SBIZBase()];
  host.resetProperty();
  // Lies between the two resets of the other family on purpose: guest still follows host by
  // exactly 1, so the families count apart.
  new SBDBase().resetProperty();
  guest.resetProperty();
  expect([bullet.uniqId - actor.uniqId, guest.uniqId - host.uniqId]).toEqual([1, 1]);
  expect(actor.isSame(actor.uniqId)).toBe(true);
  expect(guest.getEventId(E_BIZActorEvent.Destroy)).toBe('---business_event_sync_1001');
});

test('listeners end with the use; those of its end still see the old id', () => {
  const actor = new Actor();
  const heard: unknown[] = [];
  actor.dispatch(HIT, 'nobody');
  // The argument given here comes before those of the dispatch, hence 'row', 'by', 3.
  actor.on(HIT, {}, (...args: unknown[]) => heard.push(args), 'row');
  actor.dispatch(HIT, 'by', 3);
  actor.resetProperty();
  actor.dispatch(HIT, 'by', 3);
  expect(heard).toEqual([['row', 'by', 3]]);
  // Read before the end, to compare it with what the Destroy listener sees. The 'news' listener
  // must be gone by then, so the id is the only new entry.
  const id = actor.uniqId;
  actor.on(E_BDActorEvent.Destroy, {}, () => heard.push(actor.uniqId));
  IAsync.on('news', actor, () => heard.push('news'));
  actor.resetProperty(true);
  IAsync.dispatch('news');
  expect(heard.slice(1)).toEqual([id]);
});

test('a record stops listening to others when it ends, and forgets those that ended before', () => {
  const [listener, target, ended] = [new Actor(), new Bullet(), new Bullet()];
  const hit = vi.fn();
  const view = { destroyed: false };
  for (const record of [target, ended]) record.on(HIT, listener, hit);
  target.on(HIT, view, hit);
  ended.resetProperty();
  // Listens to the new use of a record whose former use had the same listener. The end of listener
  // has to remove this one too.
  ended.on(HIT, listener, hit, 'new use');
  CallLater.sysCallLater.update();
  target.dispatch(HIT);
  // One call for the listener and one for the view, both from target.
  expect(hit).toHaveBeenCalledTimes(2);
  listener.resetProperty(true);
  // Nobody removes the view's listener; the flag alone has to silence it.
  view.destroyed = true;
  for (const record of [target, ended]) record.dispatch(HIT);
  expect(hit).toHaveBeenCalledTimes(2);
});

test('a record destroyed in its own event does not pass the rest of it to its dispatcher’s next user', () => {
  const [first, second] = [new Actor(), new Actor()];
  const heard = vi.fn();
  first.on(HIT, {}, () => {
    first.resetProperty(true);
    // Registered in the middle of first's dispatch. One mock serves both records, so a count of
    // zero shows that neither the rest of first's listeners nor the new one of second was reached.
    second.on(HIT, {}, heard);
  });
  first.on(HIT, {}, heard);
  first.dispatch(HIT);
  expect(heard).not.toHaveBeenCalled();
  second.dispatch(HIT);
  expect(heard).toHaveBeenCalledTimes(1);
});

test('a record does not get the calls that its former use asked for', () => {
  const actor = new Actor();
  const redraw = vi.fn();
  ITimer.callLater(actor, redraw);
  // Both old requests share caller and function with the new one, so they must be dropped without
  // taking it along.
  ITimer.callLater(actor, redraw, ['old']);
  actor.resetProperty(true);
  ITimer.callLater(actor, redraw, ['new']);
  CallLater.sysCallLater.update();
  expect(redraw.mock.calls).toEqual([['new']]);
});

test('only the battle’s world has world events', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(new Actor().getEventId(0)).toBe('---battle_event_sync_0---');
  class World extends SBDBase {
    viewSale = 1;
  }
  // The same number 0 passes for the Actor, but is reported for a record with viewSale. The list
  // holds one error for both calls together.
  new World().getEventId(0);
  expect(errors.mock.calls).toEqual([['战斗广播类型和发起方不匹配.']]);
  errors.mockRestore();
});
