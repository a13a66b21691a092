/*
 * Checks the order, removal and timing of event listeners. One block runs against both dispatcher
 * classes, since they share these rules. The tests after it show where they differ: the
 * asynchronous one queues changes and events raised by a listener, while the plain one applies a
 * removal immediately. The last two tests cover the shared buses and the emitters built for single
 * objects. Listeners write their names to a list, so a comparison proves both who was called and
 * in what order.
 */
import { describe, expect, test } from 'vitest';
import { AsyncEventDispatcher } from '../../../src/api/event/AsyncEventDispatcher';
import { EventDispatcher } from '../../../src/api/event/EventDispatcher';
import { EventEmitter } from '../../../src/api/event/EventEmitter';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';

/** Notes which listeners are called, in order. */
function heard() {
  const calls: string[] = [];
  // The result of then becomes the listener's return value, which matters because returning true
  // ends a registration.
  const note = (name: string, then?: () => unknown) => () => {
    calls.push(name);
    return then?.();
  };
  return { calls, note };
}

describe.each([
  ['every dispatcher', EventDispatcher],
  ['the asynchronous one', AsyncEventDispatcher],
])('%s', (_, Dispatcher) => {
  test('calls in order of registration, bound arguments first', () => {
    const bus = new Dispatcher();
    const calls: unknown[][] = [];
    bus.on('x', {}, (...args: unknown[]) => calls.push(['a', ...args]), 's');
    bus.on('x', {}, (...args: unknown[]) => calls.push(['b', ...args]));
    // An array is spread into separate arguments, any other value is passed as one: ['v', 2]
    // arrives as 'v', 2 after the bound 's'. Raising 'y', which nobody hears, does no harm.
    bus.dispatch('x', ['v', 2]).dispatch('x', 'one').dispatch('y');
    expect(calls).toEqual([['a', 's', 'v', 2], ['b', 'v', 2], ['a', 's', 'one'], ['b', 'one']]); // biome-ignore format: calls
  });

  test('true ends this registration alone', () => {
    const bus = new Dispatcher();
    const { calls, note } = heard();
    const owner = {};
    const again = note('again');
    // The listener replaces itself while it runs and then returns true. That result must end the
    // old registration and not the new one with the same owner and event, so the three rounds give
    // first, again, again.
    const first = note('first', () => {
      bus.off('x', owner, first);
      bus.on('x', owner, again);
      return true;
    });
    bus.on('x', owner, first);
    for (let i = 0; i < 3; i++) bus.dispatch('x');
    expect(calls).toEqual(['first', 'again', 'again']);
  });

  test('removes by listener, by owner and by event, and forgets owners that are gone', () => {
    const bus = new Dispatcher();
    const { calls, note } = heard();
    const [a, b, gone] = [{}, {}, { destroyed: false }];
    const single = note('single');
    bus
      .on('x', a, single)
      .on('x', a, note('a'))
      .on('y', a, note('a'))
      .on('x', b, note('b'))
      .on('z', b, note('b'))
      .on('x', gone, note('gone'));
    // With single removed, the first round gives a, b, gone. Then a leaves 'x' and gone is
    // destroyed, so 'x' reaches b alone, while 'y' still reaches a.
    bus.off('x', a, single).dispatch('x');
    bus.off('x', a);
    gone.destroyed = true;
    bus.dispatch('x').dispatch('y');
    bus.offCallerAll(a).offAll('z');
    expect(calls).toEqual(['a', 'b', 'gone', 'b', 'a']);
    expect(['x', 'y', 'z'].map((id) => bus.hasListener(id))).toEqual([true, false, false]);
    bus.destroy();
    // After destroy() a registration is accepted without an error but never heard, so the count
    // stays at 5.
    bus.on('x', b, note('late')).dispatch('x');
    expect(calls).toHaveLength(5);
  });

  test('a listener that throws leaves it usable', () => {
    const bus = new Dispatcher();
    const { calls, note } = heard();
    // The exception passes through to whoever dispatched. The dispatcher must still leave its
    // dispatching state, or the listener added just before the throw would never be called.
    bus.on('x', {}, () => {
      bus.on('y', {}, note('y'));
      throw new Error('broken');
    });
    expect(() => bus.dispatch('x')).toThrow('broken');
    bus.dispatch('y');
    expect(calls).toEqual(['y']);
  });
});

test('the asynchronous dispatcher postpones what listeners do until all have heard', () => {
  const bus = new AsyncEventDispatcher();
  const { calls, note } = heard();
  const [a, b] = [{}, {}];
  bus
    .on(
      'y',
      a,
      note('y', () => bus.dispatch('z')),
    )
    .on('z', a, note('z'));
  // While 'x' is being raised, all three actions wait: b still hears 'x', and 'y' comes after b,
  // followed by the 'z' it raises in turn.
  bus.on(
    'x',
    a,
    note('a', () => bus.dispatch('y').on('x', a, note('new')).off('x', b)),
  );
  bus.on('x', b, note('b'));
  bus.dispatch('x');
  expect(calls).toEqual(['a', 'b', 'y', 'z']);
  calls.length = 0;
  // By now the postponed removal and addition are in force, so b is silent and new is called. The
  // copy of new added in this round waits until the round is over.
  bus.offAll('y').dispatch('x');
  expect(calls).toEqual(['a', 'new']);
});

test('a one-shot listener is called once though the event is raised again meanwhile', () => {
  const bus = new AsyncEventDispatcher();
  const { calls, note } = heard();
  // dispatch returns the dispatcher, so the expression yields true and ends the registration. The
  // inner event is queued and finds no listener left.
  bus.on(
    'x',
    {},
    note('once', () => bus.dispatch('x') && true),
  );
  bus.dispatch('x');
  expect(calls).toEqual(['once']);
});

test('listeners that leave or come during a synchronous dispatch', () => {
  const bus = new EventDispatcher();
  const { calls, note } = heard();
  const [a, b] = [{}, {}];
  // Here the removal works at once and b is skipped although its turn had not come yet. The added
  // listener waits for the next dispatch. void keeps the returned dispatcher from becoming the
  // listener's result.
  bus.on(
    'x',
    a,
    note('a', () => void bus.off('x', b).on('x', a, note('new'))),
  );
  bus.on('x', b, note('b')).on('x', {}, note('c'));
  bus.dispatch('x');
  expect(calls).toEqual(['a', 'c']);
});

test('the buses take numbers and texts, and answer on the spot', () => {
  const seen: unknown[] = [];
  // The number 99912 and this text name the same event, because numbers are turned into texts with
  // that prefix.
  IAsync.on('~~~event_async_99912', {}, (...args) => seen.push(args));
  IAsync.dispatch(99912, 'a', 'b');
  expect(seen).toEqual([['a', 'b']]);
  expect(ISync.getEventId(12)).toBe('~~~event_async_12');
  // ISync builds its ids with the same prefix, yet it does not see the listener registered on
  // IAsync.
  expect(ISync.hasListener(99912)).toBe(false);
  // The array arrives as one argument, not spread. A synchronous listener can therefore fill it,
  // and the caller reads the answer right after dispatch.
  ISync.on('question', {}, (answers: string[]) => answers.push('yes'));
  const answers: string[] = [];
  ISync.dispatch('question', answers);
  expect(answers).toEqual(['yes']);
});

test('emitters hear only themselves', () => {
  const { calls, note } = heard();
  const [one, two, owner] = [new EventEmitter(), new EventEmitter(), {}];
  one.emit('x');
  one.on('x', note('one'), owner);
  two.on('x', note('two'), owner);
  one.emit('x');
  two.offAll(owner, 'x');
  two.emit('x');
  // Listeners registered under the former prefix are no longer reached, so the following emit adds
  // nothing.
  one.resetEventIdPrefix();
  one.emit('x');
  expect(calls).toEqual(['one']);
});
