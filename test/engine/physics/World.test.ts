/*
 * Lets balls fall, bounce, slide and swing in the physics world, and checks colliders without
 * bodies for overlaps. One headless app serves all tests; each builds its nodes with `make`,
 * starts the simulation it needs and steps it. After each test both simulations are stopped and
 * the nodes destroyed, so nothing is left to collide with the next one. Expected values follow
 * from steps of 1/60 s and a gravity of -1800.
 */
import { afterEach, expect, test } from 'vitest';
import { app } from '../../../src/engine/App';
import {
  BoxCollider,
  ChainCollider,
  CircleCollider,
  type Collider,
  Component,
  DistanceJoint,
  overlaps,
  physics,
  RigidBody,
  SceneNode,
  type Type,
} from '../../../src/engine/index';
import { startHeadless } from '../../../src/engine/testing';

const t = await startHeadless({ scene: 'hello' });
const made: SceneNode[] = [];
afterEach(() => {
  physics.stop();
  overlaps.stop();
  for (const node of made.splice(0)) node.destroy();
});

class Log extends Component {
  readonly heard: string[] = [];
  /**
   * Contacts of bodies are logged when they end, overlaps when they begin.
   */
  onContactEnd = (other: Collider): unknown => this.heard.push(`end ${other.node.name}`);
  onOverlap = (other: Collider): unknown => this.heard.push(`over ${other.node.name}`);
}

function make<C extends Collider>(
  name: string,
  x: number,
  y: number,
  size: number,
  shape: Type<C> & (new () => C),
  settings: Partial<C> = {},
  type?: RigidBody['type'],
) {
  // The collider is added before the body, and everything before the node enters the scene.
  // Without a `type` there is no body and `body` is null, so only tests that pass one may use it.
  const node = Object.assign(new SceneNode(name), { x, y, width: size, height: size });
  const collider = node.add(shape, settings);
  const body = type ? node.add(RigidBody, { type }) : null;
  app.scene?.canvas.addChild(node);
  made.push(node);
  // The array of the component itself, which goes on filling while the test runs.
  return { node, collider, body: body as RigidBody, log: node.add(Log).heard };
}
const ball = (x = 0, y = 200, bounce = 0) => make('ball', x, y, 40, CircleCollider, { bounce, friction: 0 }, 'dynamic');
/**
 * Centred at -50 and 100 high, its top lies at y 0, so a ball of size 40 rests with its centre at
 * 20.
 */
const floor = () => make('floor', 0, -50, 100, BoxCollider, { width: 700 }, 'static');

test('a ball falls as far as it should, and comes to rest on the floor', async () => {
  const { node, body, log } = ball();
  floor();
  physics.start({ gravityY: -1800 });
  t.step();
  // One step adds -1800 / 60 = -30 to the speed, and the new speed moves the ball by -30 / 60 =
  // -0.5.
  expect([node.y, body.velocity.y]).toEqual([expect.closeTo(199.5, 3), expect.closeTo(-30, 3)]);
  await t.run(3000);
  expect([node.y, log]).toEqual([expect.closeTo(20, 1), []]);

  // Moved by hand it keeps its speed, and leaves the floor once.
  body.velocity.set(300, 0);
  node.y = 500;
  t.step();
  // 300 / 60 gives 5 to the right. The empty log before shows that the contact had not broken
  // while the ball lay still.
  expect([node.x, body.velocity.x, log]).toEqual([expect.closeTo(5, 3), 300, ['end floor']]);
});

test('a bounce gives back its part of the speed', async () => {
  const { node, body } = ball(0, 200, 0.5);
  floor();
  physics.start({ gravityY: -1800 });
  await t.until(() => body.velocity.y > 0);
  // The centre falls 180, from 200 to 20. A quarter of that is 45, so it should rise to about 65.
  let top = 0;
  await t.until(() => {
    top = Math.max(top, node.y);
    return body.velocity.y < 0;
  });
  // A quarter of the height of fall.
  expect(top).toBeGreaterThan(55);
  expect(top).toBeLessThan(72);
});

test.each([
  ['a turned box', BoxCollider, {}, 45, 'right'],
  ['a circle', CircleCollider, {}, 0, 'right'],
  ['a chain', ChainCollider, { chain: [-50, 50, 50, -50] }, 0, 'right'],
] as const)('%s deflects a ball', async (_, shape, settings, angle, side) => {
  // Starts 20 right of the middle, over the part of each shape that slopes down to the right.
  const { node } = ball(20);
  make('rock', 0, 0, 80, shape as never, settings as never, 'static').node.angle = angle;
  physics.start({ gravityY: -1800 });
  await t.run(900);
  expect([node.x > 30 ? 'right' : 'left', node.y < -40]).toEqual([side, true]);
});

test('a spring swings around its length, a rod keeps it', async () => {
  const nail = make('nail', 0, 300, 10, BoxCollider, {}, 'static').node;
  // Frequency 0 makes a rod, 5 a spring. The balls start at x -100 and 100, about 141 from the
  // nail, so both joints first have to push towards 150.
  const weights = [0, 5].map((frequency, i) => {
    const { node } = ball(i * 200 - 100, 200);
    node.add(DistanceJoint, { other: nail, length: 150, frequency });
    return node;
  });
  physics.start({ gravityY: -1800 });
  const distance = ({ x, y }: SceneNode): number => Math.hypot(x, y - 300);
  for (let i = 0; i < 100; i++) {
    t.step();
    // A precision of -1 allows a difference of 5, and the rod must be within it from the first
    // step on.
    expect(distance(weights[0])).toBeCloseTo(150, -1);
  }
  expect(distance(weights[1])).toBeGreaterThan(140);
  expect(distance(weights[1])).toBeLessThan(180);
});

test('after a long frame five steps are run at most', () => {
  const { body } = ball();
  physics.start({ gravityY: -1800 });
  t.step(2000);
  // Two seconds would be 120 steps. Five of them at -30 each give -150.
  expect(body.velocity.y).toBeCloseTo(-150, 3);
});

test('colliders without bodies hear once that they begin to touch', () => {
  const a = make('a', 0, 0, 100, BoxCollider);
  // Their boxes would touch if this one was not turned.
  const b = make('b', 110, 110, 100, BoxCollider);
  // Turned by 45 degrees each box reaches 70.7 along both axes, so the upright frames around them
  // overlap at 110. The sides that face each other are still 155.6 - 100 = 55.6 apart.
  a.node.angle = b.node.angle = 45;
  overlaps.start();
  t.step();
  expect(a.log).toEqual([]);
  b.node.x = b.node.y = 60;
  // Three steps in contact bring one call, not three.
  for (let i = 0; i < 3; i++) t.step();
  expect([a.log, b.log]).toEqual([['over b'], ['over a']]);
  // Parting for one step ends the overlap, so the return counts as a new one.
  b.node.x = 500;
  t.step();
  b.node.x = 0;
  t.step();
  expect(a.log).toHaveLength(2);
});
