/*
 * Checks helpers for callbacks, object pools, versions, colours, lists and classes. Most tests are
 * tables of input and expected result; the others lead one object through several calls. What Pool
 * holds belongs to Pool and not to a test, so the steps of the pool test build on each other and
 * can't be reordered.
 */
import { describe, expect, test, vi } from 'vitest';
import { ApiUtils } from '../../../src/api/utils/ApiUtils';
import { ArrayUtils } from '../../../src/api/utils/ArrayUtils';
import { ClassUtils } from '../../../src/api/utils/ClassUtils';
import { ComHandler } from '../../../src/api/utils/ComHandler';
import { Handler } from '../../../src/api/utils/Handler';
import { Pool } from '../../../src/api/utils/Pool';

class Parent {
  value = 0;
}
class Child extends Parent {}

describe('Handler', () => {
  // Bound arguments come first and those of runWith follow: [1, 2] and [3] give 1, 2, 3. An array
  // is spread one level deep, so [[1, 2]] arrives as a single array. As bound argument a bare 0
  // counts as none, while [0] passes the 0 on. Null as data is handed over, undefined adds
  // nothing.
  test.each([
    { args: [1, 2], data: [3], given: [1, 2, 3] },
    { args: 1, data: 2, given: [1, 2] },
    { args: [[1, 2]], data: undefined, given: [[1, 2]] },
    { args: null, data: [], given: [] },
    { args: 0, data: undefined, given: [] },
    { args: [0], data: null, given: [0, null] },
  ])('bound $args with data $data gives $given', ({ args, data, given }) => {
    const method = vi.fn();
    Handler.create({}, method, args).runWith(data);
    expect(method.mock.calls).toEqual([given]);
  });

  test('runs with its owner, once or more often', () => {
    const owner = { count: 0 };
    // Has to be a function with its own `this`: an arrow would keep the outer one, and the count
    // would not show that the owner was bound.
    const method = function (this: typeof owner): number {
      return ++this.count;
    };
    const once = Handler.create(owner, method);
    // The array is filled from left to right, so the id is read after both runs. A handler runs
    // once by default: the second run gives undefined and leaves the count at 1, from which the
    // lasting handler goes on to 2 and 3.
    expect([once.run(), once.run(), once.getId() < 0]).toEqual([1, undefined, true]);
    const lasting = Handler.create(owner, method, null, false);
    expect([lasting.run(), lasting.run(), lasting.getId() > 0]).toEqual([2, 3, true]);
  });

  test('set up anew by its own method, it stays alive', () => {
    const owner = {};
    // The callback sets up the very handler that is running it. What ends a handler after its
    // single run must therefore notice the reuse, or the second run would give undefined.
    const handler: Handler = Handler.create(owner, () => handler.reuse().setTo(owner, () => 'second', null, true));
    handler.run();
    expect(handler.run()).toBe('second');
  });

  test.each([
    { owner: null, why: 'no owner' },
    { owner: { destroyed: true }, why: 'a destroyed owner' },
    { owner: { isValid: false }, why: 'an engine object whose end was asked for' },
  ])('with $why it never runs', ({ owner }) => {
    const method = vi.fn();
    // Made to last, so that the negative id can't come from a single run being used up.
    const handler = Handler.create(owner, method, null, false);
    expect([handler.run(), handler.getId() < 0, method.mock.calls.length]).toEqual([undefined, true, 0]);
  });

  test('keys name owner and method, of a class and its subclass too', () => {
    const method = (): void => {};
    const key = ComHandler.getHandlerKey(Parent, method);
    expect(key).toBe('1.1000000');
    expect(ComHandler.getHandlerKey(Parent, method)).toBe(key);
    // Static properties are inherited: a number kept on Parent could also be read through Child,
    // and both would share a key.
    expect(ComHandler.getHandlerKey(Child, method)).not.toBe(key);
    expect(ApiUtils.getCallerHandlerId({}, false)).toBe(0);
  });
});

test('pools keep classes apart and hold nothing twice', () => {
  expect(Pool.recoverByClass(new Parent())).toBe(false);
  const parent = Pool.createByClass(Parent);
  parent.value = 5;
  // The second return is refused, as otherwise two later callers would get the same object.
  expect([Pool.recoverByClass(parent), Pool.recoverByClass(parent), Pool.isInPool(parent)]).toEqual([true, false, true]);
  expect(Pool.createByClass(Child)).toBeInstanceOf(Child);
  expect(Pool.createByClass(Parent)).toBe(parent);
  // The value is still 5: fields are not reset on the way through the pool, so whoever takes an
  // object out must set them.
  expect([parent.value, Pool.isInPool(parent)]).toEqual([5, false]);
  expect(Pool.createByClass(Parent)).not.toBe(parent);
});

// Parts compare as numbers, so 10 is above 9, and a part that is missing or empty counts as 0. A
// version with a suffix stands below the same one without.
test.each([
  ['v1.2.10', '1.2.9', 1],
  ['1.2', '1.2.0', 0],
  ['1.2.0', '1.3', -1],
  ['1.0.0-beta', '1.0.0-rc', -1],
  ['1.0.0-alpha', '1.0.0', -3],
  ['', 'none', 0],
  ['1..2', '1.0.2', 0],
])('version %s against %s: %i', (a, b, order) => {
  expect(ApiUtils.compareVersion(a, b)).toBe(order);
});

// Without a fourth byte the colour is opaque. 0x80ff0001 is above the signed 32-bit range, and its
// top byte must still come out as 128.
test.each([
  [0xff0000, [255, 0, 0, 255]],
  [0x80ff0001, [255, 0, 1, 128]],
])('colour %i', (value, [r, g, b, a]) => {
  expect(ApiUtils.rgba(value)).toMatchObject({ r, g, b, a });
});

test('lists change in place', () => {
  const list = ['a', 'b', 'c', 'd'];
  ArrayUtils.del(list, 1, 1);
  expect(list).toEqual(['a', 'c', 'd']);
  ArrayUtils.insert(list, 1, 'x');
  // The list has four entries by now, so index 6 leaves 4 and 5 undefined.
  ArrayUtils.insert(list, 6, 'y');
  expect(list).toEqual(['a', 'x', 'c', 'd', undefined, undefined, 'y']);
  const long = Array.from({ length: 200 }, (_, i) => i);
  // Front, middle and end of a long list; at 200, its length, inserting means appending. Deleting
  // at the same index must restore the list.
  for (const index of [0, 150, 200]) {
    const changed = [...long];
    ArrayUtils.insert(changed, index, -1);
    expect(changed).toEqual([...long.slice(0, index), -1, ...long.slice(index)]);
    ArrayUtils.del(changed, index, 1);
    expect(changed).toEqual(long);
  }
});

test('classes know their ancestors', () => {
  expect([ClassUtils.getSuper(Child), ClassUtils.getSuper(Parent)]).toEqual([Parent, null]);
  expect([
    ClassUtils.isChildClassOf(Child, Parent),
    ClassUtils.isChildClassOf(Parent, Child),
    ClassUtils.isChildClassOf(null, Parent),
  ]).toEqual([true, false, false]);
  expect(ClassUtils.getClassExtendNameList(Child)).toEqual(['Child', 'Parent']);
  // An arrow passed straight as an argument has no name, which is told as null.
  expect([ClassUtils.getFuncName(function named() {}), ClassUtils.getFuncName(() => 0)]).toEqual(['named', null]);
});
