/*
 * Tests vectors, rectangles, zones and matrices, and the pools that some of them return to. Time
 * is simulated: a replaced platform clock and a hand-driven frame step decide when automatic
 * vectors are recovered. The geometric tests need no frames and check concrete points and bounds.
 */
import { expect, test } from 'vitest';
import { Matrix } from '../../../src/api/math/Matrix';
import { MyRect } from '../../../src/api/math/MyRect';
import { Vec2 } from '../../../src/api/math/Vec2';
import { Vec3 } from '../../../src/api/math/Vec3';
import { Vec4 } from '../../../src/api/math/Vec4';
import { ITimer } from '../../../src/api/timer/ITimer';
import { Timer } from '../../../src/api/timer/Timer';
import { platform, Vector2 } from '../../../src/engine';

let now = 1000;
platform.now = () => now;

/**
 * The clock moves first, then the frame is marked, and only then does the timer run, so recovery
 * sees the time of the new frame.
 */
function frame(): void {
  now += 20;
  ITimer.markFrameUpdate(20);
  Timer.sysTimer.update(ITimer.getFrameTime());
}

test('automatic vectors last two more frames and go back to their pool', () => {
  for (let i = 0; i < 10; i++) frame();
  const passing = Vec2.create(true, 0, 5);
  const kept = Vec2.create(false, new Vector2(1, 2));
  const longer = Vec2.create(false).autoRecover(3);
  const early = Vec2.create();
  // Only the first destroy returns true; the second finds the vector already given back and
  // returns false.
  expect([passing.x, passing.y, kept.x, kept.y, early.destroy(), early.destroy()]).toEqual([0, 5, 1, 2, true, false]);
  frame();
  frame();
  expect([passing._destroyed, passing.y]).toEqual([false, 5]);
  frame();
  expect([passing._destroyed, kept._destroyed, longer._destroyed]).toEqual([true, false, false]);
  // Its place in the list of the pool, not its values, is what it gives up.
  expect([Vec2.create(false), Vec2.create(false)]).toContain(passing);
  expect(passing.y).toBe(5);
  frame();
  frame();
  expect([longer._destroyed, passing._destroyed]).toEqual([true, false]);
});

// The positive normal points toward positive x, or toward positive y when its x is zero. For (3,
// 4) it is (4, -3) / 5; for (0, -2) it is still (1, 0).
test.each([
  [[0, 2], true, [1, 0]],
  [[0, 2], false, [-1, 0]],
  [[0, -2], true, [1, 0]],
  [[3, 0], true, [0, 1]],
  [[3, 0], false, [0, -1]],
  [[3, 4], true, [0.8, -0.6]],
])('the normal of %j, positive %s, is %j', ([x, y], positive, [nx, ny]) => {
  const vector = Vec2.create(true, x, y);
  // The vector is its own output, so both coordinates must be read before either is overwritten.
  const normal = vector.getNormalVector(vector, positive);
  expect(normal).toBe(vector);
  expect([normal.x, normal.y]).toEqual([expect.closeTo(nx, 12), expect.closeTo(ny, 12)]);
});

test('distances and comparison', () => {
  const vector = Vec2.create(true, 1, 1);
  const near = { x: 1.4, y: 0.6 };
  expect([vector.equals(near, 0.5), vector.equals(near), vector.equals(vector), vector.equals(null)]).toEqual([true, false, true, false]);
  expect([vector.distance({ x: 4, y: 5 }), vector.setTo(7).y]).toEqual([5, 0]);
});

test('vectors and rectangles begin empty', () => {
  // Used objects go back first, so that the next ones may come from the pool and still have to
  // start at zero.
  Vec3.create(false, 1, 2, 3).destroy();
  MyRect.create(false).setTo(1, 2, 3, 4).destroy();
  expect(Vec3.create(false)).toMatchObject({ x: 0, y: 0, z: 0 });
  const rect = MyRect.create(false);
  expect([rect.width, rect.setTo(1, 2, 3, 4).contains({ x: 4, y: 6 })]).toEqual([0, true]);
});

test('zones enclose others and meet them', () => {
  const zone = (...values: [number, number, number, number]): Vec4 => Vec4.create().setTo(...values);
  const around = Vec4.create().updateZone([zone(0, 0, 2, 2), zone(1, -1, 3, 1)]);
  expect([around.minX, around.minY, around.maxX, around.maxY]).toEqual([0, -1, 3, 2]);
  // Each update starts afresh: the old minY of -1 does not survive. The callback turns 7 into a
  // zone from -7 to 7, which encloses the one for 5; x, y, z and w are minX, minY, maxX and maxY.
  expect(around.updateZone([]).updateZone([5, 7], (size) => zone(-size, 0, size, 1))).toMatchObject({ x: -7, y: 0, z: 7, w: 1 });
  const unit = zone(0, 0, 1, 1);
  // Zones that merely touch at a corner already count as meeting.
  expect([unit.isIntersect(zone(1, 1, 2, 2)), unit.isIntersect(zone(1.5, 0, 2, 1)), unit.isIntersect(null)]).toEqual([true, false, false]);
});

test('a matrix and its inverse', () => {
  const matrix = Matrix.create().setTo(2, 1, -1, 3, 5, 7);
  const there = matrix.transformPoint({ x: 4, y: -2 });
  // From the six values: 2 * 4 + -1 * -2 + 5 = 15 and 1 * 4 + 3 * -2 + 7 = 5.
  expect([there.x, there.y]).toEqual([15, 5]);
  const back = matrix.clone().invert().transformPoint(there);
  expect([back.x, back.y]).toEqual([expect.closeTo(4, 12), expect.closeTo(-2, 12)]);
});
