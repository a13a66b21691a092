/*
 * Checks three small containers: a setting with exceptions per key, a queue ordered by how long
 * its values have rested, and numbers read by index. Rest is measured with platform.now, replaced
 * here by a clock that the test moves by hand.
 */
import { expect, test, vi } from 'vitest';
import { ComConfig } from '../../../src/api/struct/ComConfig';
import { CyclicLinkMgr } from '../../../src/api/struct/CyclicLinkMgr';
import { DataBase } from '../../../src/api/struct/DataBase';
import { CallLater } from '../../../src/api/timer/CallLater';
import { platform } from '../../../src/engine';

let now = 1000;
platform.now = () => now;

test('a setting has a default, exceptions and a hook', () => {
  const width = new ComConfig(3);
  const changed = vi.fn();
  width.setValueUpdateCallback(changed);
  width.setV(5, 'a');
  width.setV(7);
  width.setV(9, 0);
  // Null removes the exception for key 0, so getV(0) falls back to the default 7.
  width.setV(null, 0);
  expect([width.getV(), width.getV('a'), width.getV('b'), width.getV(0)]).toEqual([7, 5, 7, 7]);
  CallLater.sysCallLater.update();
  expect(changed.mock.calls).toEqual([[]]);
  width.setGetVCallback((key, value) => (key === 'a' ? value * 2 : value));
  expect([width.getV('a'), width.getV()]).toEqual([10, 7]);
});

test('the value that rests longest comes out first', () => {
  const saves = new CyclicLinkMgr<string, { name: string }>();
  const touch = (key: string): void => void (saves.getItem(key, true).value = { name: key });
  expect(saves.popFirst()).toBeNull();
  // Setting the value of a again moves it behind c, which leaves the order b, c, a.
  for (const key of ['a', 'b', 'c', 'a']) touch(key);
  expect(saves.popFirst(618)).toBeNull();
  // Resting exactly as long as asked for is enough.
  now += 618;
  const first = saves.popFirst(618);
  expect(first).toEqual({ name: 'b' });
  expect(saves.removeItemByKey('b')).toBeNull();
  // A value may have been reset since: its item is found all the same.
  const a = saves.getItem('a');
  if (a.value) a.value.name = '';
  expect(saves.removeItem(a)).toEqual({ name: '' });
  expect(saves.removeItem(a)).toBeNull();
  touch('d');
  expect([saves.popFirst()?.name, saves.popFirst()?.name, saves.popFirst()]).toEqual(['c', 'd', null]);
  touch('e');
  saves.destroy();
  expect(saves.popFirst()).toBeNull();
});

test('plain and layered numbers by index', () => {
  const data = new DataBase(1, 1);
  // Index 3 lies outside the data: writing there changes nothing and reading gives 0.
  expect([data.updatev(0, 5), data.getv(0), data.getv(3), data.updatev(3, 1), data.getv(3), data.getDPv(0, 0), data.getDPv(1, 0)]).toEqual([
    0, 5, 0, 0, 0, 0, 0,
  ]);
  expect([data.destroy(), data.destroy(), data.getv(0)]).toEqual([true, false, 0]);
});
