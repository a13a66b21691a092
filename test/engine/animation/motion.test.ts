/*
 * Drives motions by hand, calling the engine's frame step with chosen lengths in seconds and
 * comparing where targets stand with worked-out places. The cases cover order and repetition,
 * colours, clocks, stopping and waiting, reused nodes and the limit on long frames. That limit
 * depends on the frames before, so the lengths passed to frame are part of each case.
 */
import { expect, test } from 'vitest';
import { animate, Color, type MotionStep, Passing, type Point, SceneNode, stopMotions, Vector2 } from '../../../src/engine';
import { frameSteps } from '../../../src/engine/core/frame';

const frame = (dt: number): void => frameSteps.motions(dt);

test('steps follow each other, each from where things stand', () => {
  const calls: string[] = [];
  // Two control points and the end of a cubic curve that starts at 0,0. Halfway x is (3 * 8 + 8) /
  // 8 = 4 and y is (3 * 8 + 3 * 8) / 8 = 6.
  const hill: [Point, Point, Point] = [new Vector2(0, 8), new Vector2(8, 8), new Vector2(8, 0)];
  // Takes 0.02 s and adds 2 to x. In the repeated case 0.01 s for y follows, so each outer pass
  // fills one frame of 0.03 s: 2,1 and then 4,2.
  const twice = { steps: [{ by: { x: 1 }, in: 0.01 }], times: 2 };
  // Frames with the places after them. The first two count at most 34 ms, so they are short here.
  const cases: [string, MotionStep<'x' | 'y'>[], number[], string][] = [
    ['set at once, then move', [{ set: { x: 5 } }, { to: { x: 15 }, in: 1 }], [0.02, 0.03, 0.45, 9], '5.2,0 5.5,0 10,0 15,0'],
    ['to and by together', [{ to: { x: 10 }, by: { y: -4 }, in: 0.04 }], [0.02, 0.02], '5,-2 10,-4'],
    ['the rest of a frame is not lost', [0.02, { to: { x: 10 }, in: 1 }], [0.03, 0.01, 0.48], '0.1,0 0.2,0 5,0'],
    ['less than a millisecond left', [{ to: { x: 10 }, in: 0.03 }, () => calls.push('end')], [0.0295], '10,0'],
    ['eased', [{ to: { x: 8 }, in: 0.04, ease: 'quadIn' }], [0.02], '2,0'],
    ['along a curve', [{ curve: hill, in: 0.04 }], [0.02, 0.02], '4,6 8,0'],
    ['side by side', [{ all: [[{ to: { x: 4 }, in: 0.02 }], [{ to: { y: 4 }, in: 0.04 }]] }, { to: { x: 0 } }], [0.03, 0.03], '4,3 0,4'],
    ['repeated', [{ steps: [twice, { by: { y: 1 }, in: 0.01 }], times: 2 }], [0.03, 0.03], '2,1 4,2'],
    ['wrong numbers', [{ to: { x: Number.NaN, y: 1 }, in: Number.NaN }], [0.01], '0,1'],
  ];
  for (const [name, steps, frames, places] of cases) {
    const thing = { x: 0, y: 0 };
    animate(thing, steps);
    const seen = frames.map((dt) => {
      frame(dt);
      // Rounded, so that floating point remainders do not show in the text.
      return [thing.x, thing.y].map((value) => Number(value.toFixed(6)));
    });
    expect(seen.join(' '), name).toBe(places);
  }
  // At 0.0295 of 0.03 s the move counts as finished, and the call after it comes in the same
  // frame.
  expect(calls).toEqual(['end']);
});

test('a colour changes without touching the old one', () => {
  const node = { color: new Color(0, 100, 200, 0) };
  animate(node, [{ to: { color: Color.WHITE }, in: 0.04 }]);
  frame(0.02);
  // Each channel stands halfway to 255, so 100 becomes 177.5 and the alpha of 0 becomes 127.5.
  expect(node.color).toEqual(new Color(127.5, 177.5, 227.5, 127.5));
  frame(0.02);
  // At the end the node holds the target colour itself, not a copy, so changing it in place would
  // change the shared white.
  expect(node.color).toBe(Color.WHITE);
});

test('after a long frame a repeated list calls for at most one more pass', () => {
  const long = (times: number): [calls: number, x: number, running: boolean] => {
    const thing = { x: 0 };
    let calls = 0;
    const motion = animate(thing, [{ by: { x: 1 }, in: 1 }, () => calls++], { times });
    // Adds up to exactly 1 s, the end of the first pass.
    for (const dt of [0.02, 0.02, 0.96]) frame(dt);
    expect([calls, thing.x]).toEqual([1, 1]);
    frame(100.5);
    stopMotions(thing);
    // Leaves out the call of the first pass, so only those of the long frame are counted.
    return [calls - 1, thing.x, motion.running];
  };
  // Four passes are left and x gets all of them, but only two calls are made.
  expect(long(5)).toEqual([2, 5, false]);
  // The running pass ends with its call at x = 2, and the half second beyond whole passes adds
  // 0.5.
  expect(long(Number.POSITIVE_INFINITY)).toEqual([1, 2.5, false]);

  let calls = 0;
  // A pass that takes no time must wait for the next frame, or an endless list would never return.
  const blink = animate({}, [() => calls++], { times: Number.POSITIVE_INFINITY });
  frame(1);
  frame(1);
  expect(calls).toBe(2);
  blink.stop();
});

test('a clock of its own drives or freezes a motion', () => {
  const thing = { x: 0 };
  let speed = 2;
  const motion = animate(thing, [{ to: { x: 10 }, in: 10 }], { clock: (dt) => dt * speed });
  frame(1);
  speed = 0;
  frame(1);
  // One second at double speed is 2 of 10 s. The frozen second adds nothing.
  expect(thing.x).toBe(2);
  // Back on the common clock, whose first two frames count at most 34 ms. These are just that
  // long, so 0.034 + 0.034 + 1 adds 1.068.
  motion.clock = null;
  frame(0.034);
  frame(0.034);
  frame(1);
  expect(thing.x).toBeCloseTo(3.068);
  motion.stop();
});

test('motions end without a call when they are stopped or lose their target, and wait outside the scene', () => {
  const root = new SceneNode('root');
  const node = new SceneNode('node');
  root.addChild(node);
  const calls: string[] = [];
  const move = (target: SceneNode): void => void animate(target, [{ by: { x: 1 }, in: 0.01 }, () => calls.push(target.name)]);
  move(node);
  // The root is not set yet, so the node is outside the scene and its motion waits without losing
  // its place.
  frame(1);
  expect([node.x, calls]).toEqual([0, []]);
  root.setRoot(true);
  frame(1);
  // splice reads the calls and empties the list for the next check.
  expect([node.x, calls.splice(0)]).toEqual([1, ['node']]);

  // Destroying comes last, because the node is needed for both rounds.
  for (const end of [() => stopMotions(node), () => node.destroy()]) {
    move(node);
    // One that stops what comes after it in the same frame.
    animate({}, [end]);
    move(node);
    animate(node, [{ to: { y: 1 }, in: 5 }]);
    // Too short for a move of 0.01 s to finish, so the ending comes before any call is due.
    frame(0.001);
    frame(1);
    expect(calls.splice(0)).toEqual([]);
    expect(node.y).toBeLessThan(0.01);
  }

  // Started by a call: from the next frame on. An error ends nothing else.
  const late = { x: 0 };
  animate({}, [() => animate(late, [{ to: { x: 1 } }])]);
  frame(1);
  expect(late.x).toBe(0);
  frame(1);
  expect(late.x).toBe(1);
});

test('what comes again and again keeps its nodes, and moves anew from where it is put', () => {
  const root = new SceneNode('root');
  root.setRoot(true);
  // The second function makes the steps from what is passed to show after the parent, here the
  // rise.
  const numbers = new Passing(
    () => new SceneNode('number'),
    (way) => [{ set: { scale: 2 } }, { by: way, to: { scale: 1 }, in: 0.02 }],
    { most: 0 },
  );
  // y is set after show has started the motion, so the way must be measured from where the node
  // stands when the motion first moves.
  const put = (y: number, rise: number): SceneNode => Object.assign(numbers.show(root, rise), { y });
  const first = put(5, 10);
  const second = put(0, 10);
  expect([first.scale, second === first]).toEqual([2, false]);
  frame(0.01);
  // Half of 0.02 s: y goes from 5 to 10 and the scale from 2 to 1.5.
  expect([first.y, first.scale]).toEqual([10, 1.5]);
  frame(0.02);
  expect([first.y, first.opacity]).toEqual([15, 0]);
  // One is kept.
  expect([first.isValid, second.isValid]).toEqual([true, false]);

  // The kept node comes back with its scale and opacity restored, although it had ended invisible.
  expect(put(100, -4)).toBe(first);
  expect([first.scale, first.opacity]).toEqual([2, 255]);
  frame(0.01);
  expect([first.y, first.scale]).toEqual([98, 1.5]);
  // A node destroyed from outside must not be handed out again.
  first.destroy();
  frame(0.01);
  expect(put(0, 1)).not.toBe(first);
  root.destroy();
});

test('a short motion takes as long on a slow device, and a frame that builds a screen skips no more of it', () => {
  const run = (...frames: number[]): number => {
    const thing = { x: 0 };
    animate(thing, [{ to: { x: 1 }, in: 0.2 }]);
    for (const dt of frames) frame(dt);
    stopMotions(thing);
    return thing.x;
  };
  for (let i = 0; i < 60; i++) frame(1 / 60);
  // After quick frames the long one counts as 0.034 s, which is 0.17 of the 0.2 s.
  expect(run(0.6)).toBeCloseTo(0.17);
  for (let i = 0; i < 60; i++) frame(1 / 15);
  // After a second or more of slow frames the limit has risen, so three of 1/15 s count in full
  // and finish the motion.
  expect(run(1 / 15, 1 / 15, 1 / 15)).toBeCloseTo(1);
  // Even then a single long frame must count for less than 0.08 s.
  expect(run(0.6)).toBeLessThan(0.4);
});
