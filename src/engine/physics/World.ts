import { frameSteps } from '../core/frame';
import { type Collider, colliders } from './Collider';
import { joints } from './DistanceJoint';
import { bodies, type RigidBody } from './RigidBody';
import { contact, meet, overlap } from './shapes';

const STEP = 1 / 60;
/** After a long frame the world is late. */
const MOST_STEPS = 5;
/** Slower impacts don't bounce, so that things come to rest. */
const SOFT_IMPACT = 60;
const JOINT_ROUNDS = 4;

const idle = (): void => {};

/** Falling and bouncing things. Only circles meet others: the rest is what they bounce off. */
class World {
  private isRunning = false;
  private isHeld = false;
  private gravityY = 0;
  private time = 0;
  private stepped = idle;

  /** `stepped` is called after each step: in a long frame there are several, and a ball flies past things. */
  start({ gravityY = -1800, stepped = idle } = {}): void {
    this.isRunning = true;
    this.gravityY = gravityY;
    this.stepped = stepped;
    this.time = 0;
  }

  /** Everything stands still, and nothing touches anything any more. */
  stop(): void {
    this.isRunning = false;
    this.stepped = idle;
    for (const one of colliders) one.touching.clear();
  }

  /** Nothing moves in this frame. */
  hold(): void {
    this.isHeld = true;
  }

  run(dt: number): void {
    const { isHeld } = this;
    this.isHeld = false;
    if (!this.isRunning || isHeld) return;
    this.time = Math.min(this.time + dt, MOST_STEPS * STEP);
    // Sums of frames may fall short of a step by a rounding error.
    for (; this.time > STEP - 1e-6; this.time -= STEP) this.step();
  }

  private step(): void {
    for (const body of bodies) {
      body.read();
      if (body.type === 'static') continue;
      body.velocity.y += this.gravityY * STEP;
      body.velocity.mulSelf(1 / (1 + body.damping * STEP));
    }
    for (let round = 0; round < JOINT_ROUNDS; round++) for (const joint of joints) joint.pull(STEP);
    for (const body of bodies) {
      if (body.type === 'static') continue;
      const { place, velocity } = body;
      place.set(place.x + velocity.x * STEP, place.y + velocity.y * STEP);
      body.write();
    }
    for (const one of colliders) one.place();
    for (const circle of colliders) {
      const body = circle.body;
      if (!circle.reach || body?.type !== 'dynamic') continue;
      for (const other of colliders) if (other.node !== circle.node) this.collide(circle, body, other);
    }
    this.tellEnds();
    this.stepped();
  }

  private collide(circle: Collider, a: RigidBody, other: Collider): void {
    const b = other.body;
    if (!b || !meet(circle, other)) return;
    circle.touched.add(other);
    const { x, y, depth } = contact;
    const inverse = a.inverseMass + b.inverseMass;
    const [vx, vy] = [a.velocity.x - b.velocity.x, a.velocity.y - b.velocity.y];
    const speed = vx * x + vy * y;
    if (speed < 0) {
      const bounce = speed < -SOFT_IMPACT ? Math.max(circle.bounce, other.bounce) : 0;
      const push = (-(1 + bounce) * speed) / inverse;
      const slide = vy * x - vx * y;
      const grip = Math.sqrt(circle.friction * other.friction) * push;
      const rub = Math.min(Math.max(-slide / inverse, -grip), grip);
      a.hit(x * push - y * rub, y * push + x * rub);
      b.hit(y * rub - x * push, -y * push - x * rub);
    }
    a.shift((x * depth) / inverse, (y * depth) / inverse);
    b.shift((-x * depth) / inverse, (-y * depth) / inverse);
    circle.place();
  }

  private tellEnds(): void {
    for (const one of colliders) {
      if (!one.body) continue;
      const { touching } = one;
      one.touching = one.touched;
      one.touched = touching;
      for (const other of touching) {
        if (one.touching.has(other)) continue;
        one.tell('onContactEnd', other);
        other.tell('onContactEnd', one);
      }
      touching.clear();
    }
  }
}

export const physics = new World();

/** Tells colliders without bodies when they begin to touch. */
class Overlaps {
  private isRunning = false;

  start(): void {
    this.isRunning = true;
  }

  stop(): void {
    this.isRunning = false;
    for (const one of colliders) one.touching.clear();
  }

  run(): void {
    if (!this.isRunning) return;
    const free = [...colliders].filter((one) => !one.body);
    for (const one of free) one.place();
    for (const [i, a] of free.entries())
      for (const b of free.slice(i + 1)) {
        const isTouching = a.node !== b.node && overlap(a, b);
        const isNew = isTouching && !a.touching.has(b);
        if (isTouching) a.touching.add(b);
        else a.touching.delete(b);
        if (!isNew) continue;
        a.tell('onOverlap', b);
        b.tell('onOverlap', a);
      }
  }
}

export const overlaps = new Overlaps();

frameSteps.physics = (dt) => {
  physics.run(dt);
  overlaps.run();
};
