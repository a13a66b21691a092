/*
 * Checks layered numbers, whose value at a depth comes from the senders of that depth and, for
 * sums, from the layer below, and also the tree of prioritised calls. Senders are asked for
 * values; receivers are told the outcome. A mark made with setRefresh waits until the value is
 * read or the end-of-frame calls run, so the tests play the end of a frame by hand. Numbers and
 * call trees come from create, and a destroyed number is handed out again.
 */
import { describe, expect, test, vi } from 'vitest';
import type { DPCallInfo } from '../../../src/api/struct/DPCallInfo';
import { DPFunc } from '../../../src/api/struct/DPFunc';
import { DPNum, E_DPType } from '../../../src/api/struct/DPNum';
import { CallLater } from '../../../src/api/timer/CallLater';
import { E_NumDepth } from '../../../src/shared/enums';

const { Config, Equip, FixedSkillBuff, Final } = E_NumDepth;
const endOfFrame = (): void => CallLater.sysCallLater.update();

/**
 * The value is put in param after the sender has been added. Nothing has read the number by then,
 * so the first reading already sees it.
 */
function numberOf(value: number): DPNum {
  const num = DPNum.create();
  (num.addSender(Config, DPNum.defaultValueSender) as DPCallInfo).param = value;
  return num;
}

describe('layered numbers', () => {
  test('each layer builds on the one below', () => {
    const num = numberOf(100);
    // Reads the layer just under its own: 0.2 * 100 = 20, so the total is 120. Reading its own
    // layer here would make the value depend on itself.
    num.addSender(FixedSkillBuff, () => 0.2 * num.getV(FixedSkillBuff - 1));
    expect([num.getV(Final), num.getV(Equip), num.getV(99), num.getV(-1), num.cmpV(Final, Config)]).toEqual([120, 100, 120, 0, 20]);
    const high = DPNum.create();
    high.addSender(3, () => 4);
    expect([0, 1, 2, 3, 7].map((depth) => high.getV(depth))).toEqual([0, 0, 0, 4, 4]);
  });

  test('many marks in a frame ask each sender once, and tell receivers once, changed or not', () => {
    const num = numberOf(5);
    const sender = vi.fn(() => 1);
    const receiver = vi.fn();
    num.addSender(Equip, sender);
    num.addReceiver(Final, receiver, null, 0, false);
    // Settles the number once before the marks, which accounts for the first sender call and the
    // first 6 told to the receiver.
    endOfFrame();
    for (let i = 0; i < 10; i++) num.setRefresh(i % 3);
    expect(sender).toHaveBeenCalledTimes(1);
    endOfFrame();
    endOfFrame();
    expect(sender).toHaveBeenCalledTimes(2);
    expect(receiver.mock.calls.map(([value]) => value)).toEqual([6, 6]);
    // This mark lies above Equip. Reading Config does not settle it, and settling it later leaves
    // Equip's sender at two calls, as its layer is still up to date.
    num.setRefresh(FixedSkillBuff);
    expect(num.getV(Config)).toBe(5);
    expect(receiver).toHaveBeenCalledTimes(2);
    num.getV(Final); // reading what is out of date tells them at once
    expect([receiver.mock.calls.length, sender.mock.calls.length]).toEqual([3, 2]);
  });

  test('receivers hear that the highest layer lost its last sender', () => {
    const num = numberOf(100);
    const buff = {};
    let copy = 0;
    num.addReceiver(Final, (value) => void (copy = value));
    num.addSender(FixedSkillBuff, () => 50, buff, -1);
    expect([num.getV(Final), copy]).toEqual([150, 150]);
    num.removeSender(buff);
    // The array is filled from left to right, so copy is read before getV could settle anything:
    // the removal itself must have told the receiver.
    expect([copy, num.getV(Final)]).toEqual([100, 100]);
  });

  test('receivers may remove themselves while they are told', () => {
    const num = numberOf(1);
    const told: string[] = [];
    const [a, b] = [{}, {}];
    const leave = (): void => {
      told.push('a');
      num.removeReceiver(a);
    };
    num.addReceiver(Final, leave, a, 0, false);
    num.addReceiver(Final, () => void told.push('b'), b, 0, false);
    num.addReceiver(Final, () => void told.push('first'), b, -1, false);
    // Priority -1 comes before 0, and equal priorities run in the order of adding. That a leaves
    // during the first round must not make b be skipped.
    num.refresh();
    num.refresh();
    expect(told).toEqual(['first', 'a', 'b', 'first', 'b']);
  });

  test('a sender’s reading that changes a lower layer is not lost', () => {
    const num = numberOf(1);
    const [other, info] = [numberOf(10), num.addSender(Config, DPNum.defaultValueSender) as DPCallInfo];
    num.addSender(Final, () => other.getV(Final));
    num.getV(Final);
    const copy = (value: number): void => {
      info.param = value;
      num.setRefresh(Config);
    };
    other.addReceiver(Final, copy, null, 0, false);
    other.setRefresh(Config, false);
    // At the end of the frame num asks its top sender, which reads other. That is out of date and
    // calls copy, which changes num's Config layer in the middle of num's own calculation. The
    // result has to include it: 1 + 10 below and 10 on top make 21.
    num.setRefresh(Final);
    endOfFrame();
    expect(num.getV(Final)).toBe(21);
  });

  // Sum adds the layer below, 10 + 3 + 7 + 5 = 25. Max, Min and Or leave it out: Min gives 3
  // though 1 lies below, and Or gives 6 | 1 = 7 without the 8. DirectSet takes the sender added
  // last.
  test.each([
    [E_DPType.Sum, 10, [3, 7, 5], 25],
    [E_DPType.Max, 10, [3, 7, 5], 7],
    [E_DPType.Min, 1, [3, 7, 5], 3],
    [E_DPType.And, 0, [6, 3], 2],
    [E_DPType.Or, 8, [6, 1], 7],
    [E_DPType.True, 0, [false, 1], 1],
    [E_DPType.False, 5, [1, 0], 0],
    [E_DPType.DirectSet, 10, [3, 7], 7],
  ])('type %i on %i with %j gives %i', (type, below, given, value) => {
    const num = numberOf(below);
    num.setDepthDpType(type, Equip);
    for (const one of given) num.addSender(Equip, () => one);
    expect(num.getV(Final)).toBe(value);
  });

  test('from the pool they come empty', () => {
    const num = numberOf(7);
    const receiver = vi.fn();
    num.addReceiver(Final, receiver, null, 0, false);
    num.setDepthDpType(E_DPType.Max, Equip);
    num.destroy();
    const next = DPNum.create();
    expect(next).toBe(num);
    // Runs whatever was still pending for the destroyed number. Its old receiver must stay at zero
    // calls although the same object is in use again.
    endOfFrame();
    expect([next.getV(Final), next.isSenderEmpty(), next.getDepthDpType(Equip), receiver.mock.calls.length]).toEqual([
      0,
      true,
      E_DPType.Sum,
      0,
    ]);
    expect(next.addSender(Config, () => 1, { destroyed: true })).toBeNull();
  });
});

test('calls in a tree run by priority, and empty branches go', () => {
  const calls: string[] = [];
  const root = DPFunc.create();
  const owner = {};
  const add = (node: DPFunc | null, name: string): void => node?.addMethod(() => void calls.push(name), owner);
  add(root.getChild(2, true), 'after');
  add(root, 'own');
  add(root.getChild(-1, true), 'before');
  // A node's own methods run after its children of negative priority and before those from 0 up.
  add(root.getChild(0, true)?.getChild(5, true) ?? null, 'deep');
  root.run();
  expect(calls).toEqual(['before', 'own', 'deep', 'after']);
  // The method hangs on child 5 of this node, so the removal has to reach down the branch. The
  // emptied branch is gone once the frame has ended.
  root.getChild(0)?.removeMethod(null, owner, true);
  endOfFrame();
  expect([root.getChild(0), root.getChild(2) !== null]).toEqual([null, true]);
  calls.length = 0;
  root.removeChildByPriority(2);
  root.run();
  expect(calls).toEqual(['before', 'own']);
});
