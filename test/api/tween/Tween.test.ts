/*
 * Checks tweens, which move number properties of a target over time, and the easing curves. A
 * Timer of the test's own reads now, and pass adds milliseconds to it and updates the timer, so
 * each position can be worked out beforehand. Ending, replacing and clearing tweens are checked by
 * letting more time pass and seeing that the target stays put. One case drives a motion of the
 * engine through its frame step instead.
 */
import { expect, test, vi } from 'vitest';
import { Api } from '../../../src/api/system/Api';
import { Timer } from '../../../src/api/timer/Timer';
import { Ease } from '../../../src/api/tween/Ease';
import { Tween } from '../../../src/api/tween/Tween';
import { Handler } from '../../../src/api/utils/Handler';
import { animate } from '../../../src/engine';
import { frameSteps } from '../../../src/engine/core/frame';

let now = 0;
const timer = new Timer(() => now);
const pass = (ms: number): void => timer.update((now += ms));
const move = (target: { x: number }, props: Parameters<typeof Tween.to<{ x: number }>>[1], ms: number, delay = 0, cover = false): Tween =>
  Tween.to(target, props, ms, null, null, delay, cover, timer);

test('waits, moves, ends exactly at the end, and tells so', () => {
  const target = { x: 10 };
  const [update, complete] = [vi.fn(), vi.fn()];
  Tween.to(target, { x: 20, update }, 300, null, Handler.create(target, complete, ['done']), 200, false, timer);
  pass(200);
  // The delay is just over: one update with ratio 0 and no movement yet.
  expect([target.x, update.mock.calls]).toEqual([10, [[0]]]);
  pass(150);
  expect(target.x).toBe(15);
  // 150 + 380 ms is well past the 300 ms of the tween, yet the value stops at exactly 20.
  pass(380);
  expect([target.x, update.mock.lastCall, complete.mock.calls]).toEqual([20, [1], [['done']]]);
  target.x = 0;
  pass(100);
  expect(target.x).toBe(0);
});

test('pauses, repeats and starts anew', () => {
  const target = { x: 0 };
  const complete = vi.fn();
  const tween = move(target, { x: 100, complete }, 100);
  tween.repeat = 2;
  pass(40);
  tween.pause();
  // Paused time does not count: 40 ms before and 20 ms after it make 60.
  pass(500);
  expect(target.x).toBe(40);
  tween.resume();
  pass(20);
  expect(target.x).toBe(60);
  tween.restart();
  expect(target.x).toBe(0);
  pass(100);
  // The run ends at 100 ms and the next begins at once from 0, so complete has not been called
  // yet.
  expect([target.x, complete.mock.calls.length]).toEqual([0, 0]);
  pass(30);
  tween.complete();
  expect([target.x, complete.mock.calls.length]).toEqual([100, 1]);
});

test('tweens of one target run side by side, or replace each other, and end with it', () => {
  const target = { x: 0, y: 0, destroyed: false };
  Tween.to(target, { x: 100 }, 100, null, null, 50, false, timer);
  Tween.to(target, { y: 100 }, 100, null, null, 50, false, timer);
  pass(100);
  expect(target).toMatchObject({ x: 50, y: 50 });
  // With true it replaces both earlier tweens: x stays at 50, while y starts from its present 50
  // and is at 25 halfway to 0.
  Tween.to(target, { y: 0 }, 100, null, null, 0, true, timer);
  pass(50);
  expect(target).toMatchObject({ x: 50, y: 25 });
  // An update that finds the target destroyed ends the tween for good; taking the flag back does
  // not revive it.
  target.destroyed = true;
  pass(25);
  target.destroyed = false;
  pass(25);
  expect(target.y).toBe(25);
  move(target, { x: 0 }, 100);
  Api.offAll(target);
  pass(50);
  expect(target.x).toBe(50);
  expect(() => Tween.to(null as unknown as object, {}, 1)).toThrow('Tween:target is null');
});

test('a motion of the engine can run on another clock', () => {
  const target = { x: 0 };
  const motion = animate(target, [{ to: { x: 100 }, in: 1 }]);
  let world = 0;
  // The function turns the engine's step into the motion's own. At world 0 the motion stands
  // still; at 0.5 a step of 0.5 s counts as 0.25 s of its one second, which gives 25.
  Tween.addPassiveTimeCtrl(motion, (dt) => dt * world);
  frameSteps.motions(0.5);
  expect(target.x).toBe(0);
  world = 0.5;
  frameSteps.motions(0.5);
  expect(target.x).toBe(25);
  Tween.addPassiveTimeCtrl(null, () => 1);
});

test('easing functions lead from start to end', () => {
  const { linearNone, quadOut, expoIn, bounceOut, elasticIn, elasticOut, elasticInOut } = Ease;
  for (const ease of [linearNone, quadOut, expoIn, bounceOut, elasticIn, elasticOut, elasticInOut]) {
    // After the time come start, change and duration, which act as 0, 1 and 1 when left out. Start
    // 5 with change 10 therefore ends at 15.
    expect([ease(0), ease(1), ease(0, 5, 10, 618), ease(618, 5, 10, 618)]).toEqual([0, 1, 5, 15].map((value) => expect.closeTo(value, 12)));
    expect(ease(309, 5, 10, 618)).toBeCloseTo(5 + 10 * ease(0.5), 9);
  }
  const quarter = [linearNone, quadOut, expoIn, bounceOut, elasticIn, elasticOut, elasticInOut].map((ease) => ease(0.25));
  // For example, quadOut gives 1 - 0.75 * 0.75 = 0.4375, and bounceOut is still in its first arc,
  // 7.5625 * 0.0625 = 0.47265625.
  const expected = [0.25, 0.4375, 2 ** -7.5, 0.47265625, -(2 ** -7.5), 1 - 2 ** -2.5 / 2, 2 ** -6 * Math.sin((5 * Math.PI) / 18)];
  expect(quarter).toEqual(expected.map((value) => expect.closeTo(value, 9)));
});

test('one that has ended, also from its own last step, stays ended', () => {
  const target = { x: 0 };
  // complete makes the last step, and update clears the tween while that step is under way. The
  // restart below must then have nothing to revive.
  const tween = move(target, { x: 10, update: () => Tween.clearAll(target) }, 100);
  tween.repeat = 0;
  tween.complete();
  tween.restart();
  pass(50);
  expect(target.x).toBe(10);
});
