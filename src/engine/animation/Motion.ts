import { Component } from '../core/Component';
import { isGone } from '../core/Emitter';
import { report } from '../core/errors';
import { frameSteps } from '../core/frame';
import { SceneNode } from '../core/SceneNode';
import { type MotionStep, Sequence, TimeLeft } from './motionSteps';

/** Turns the frame's seconds into those of another clock. */
export type MotionClock = (dt: number) => number;

export interface MotionOptions {
  /** How often the list runs; `Infinity` for ever. */
  times?: number;
  clock?: MotionClock;
}

/** The frame that builds a screen and the one that first draws it are long: they count at most this much, or as a usual one. */
const LONGEST_START = 0.034;
/** What the frames of this device take on average, up to the slowest that counts. A single long one changes it little. */
const usual = { seconds: 0 };
const SLOWEST = 0.1;

/** For the motion that is at work. */
const time = new TimeLeft();
/** In order of starting. */
const motions: Motion[] = [];
/** The latest of each object; it knows the one before it. */
const byTarget = new WeakMap<object, Motion>();

/** A list of steps that moves properties of one object over time. */
export class Motion {
  /** Replaces the frame's time for the whole list; while it gives 0 or less, everything stands still. */
  clock: MotionClock | null;
  private isRunning = false;
  private isListed = false;
  private moves = 0;
  private older: Motion | null = null;
  private readonly node: SceneNode | null;
  private readonly sequence: Sequence;

  constructor(
    private readonly target: object,
    steps: readonly MotionStep[],
    { times = 1, clock }: MotionOptions,
  ) {
    const node = target instanceof Component ? target.node : target;
    this.node = node instanceof SceneNode ? node : null;
    this.clock = clock ?? null;
    this.sequence = new Sequence(target, steps, times, this);
    this.restart();
  }

  /**
   * Begins anew, once it has ended: what moves often keeps its motion. Values are read from the objects that the steps were given,
   * so they may be others by now.
   */
  restart(): void {
    if (this.isRunning) return;
    this.isRunning = true;
    this.moves = 0;
    this.sequence.begin();
    this.sequence.runSets();
    if (!this.isListed) motions.push(this);
    this.isListed = true;
    this.older = byTarget.get(this.target) ?? null;
    byTarget.set(this.target, this);
  }

  /** False after the last step, after `stop`, and when the target is destroyed. */
  get running(): boolean {
    return this.isRunning && !isGone(this.target);
  }

  /** Ends it where it stands, without further calls. */
  stop(): void {
    if (!this.isRunning) return;
    this.isRunning = false;
    const { target, older } = this;
    let newer = byTarget.get(target);
    while (newer && newer !== this && newer.older !== this) newer = newer.older ?? undefined;
    if (newer && newer !== this) newer.older = older;
    else if (older) byTarget.set(target, older);
    else byTarget.delete(target);
    this.older = null;
  }

  /** For the frame: whether it stays among the motions. */
  keep(): boolean {
    this.isListed = this.running;
    return this.isListed;
  }

  /** For the frame. The motions of a node that is not active in the scene wait. */
  step(dt: number): void {
    if (!this.running) this.stop();
    else if (!this.node || this.node.activeInHierarchy) this.advance(dt);
  }

  private advance(frame: number): void {
    if (this.clock) time.seconds = this.clock(frame);
    else time.seconds = this.moves < 2 ? Math.min(frame, Math.max(LONGEST_START, usual.seconds)) : frame;
    if (!this.clock && this.moves < 2) this.moves++;
    if (time.seconds > 0 && this.sequence.run(time, false)) this.stop();
  }
}

/**
 * Carries out steps on any object. Those that only `set` values at the head of the list act at once, the rest from the next
 * frame on. Motions of one target do not replace each other.
 *
 *     animate(node, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.2, ease: 'backOut' }, 0.5, () => this.close()]);
 */
export function animate<T extends object, K extends keyof T & string>(
  target: T,
  steps: readonly MotionStep<K>[],
  options: MotionOptions = {},
): Motion {
  return new Motion(target, steps as readonly MotionStep[], options);
}

/** Ends all motions of an object where they stand, without further calls. */
export function stopMotions(target: object): void {
  for (let motion = byTarget.get(target); motion; motion = byTarget.get(target)) motion.stop();
}

frameSteps.motions = (dt) => {
  usual.seconds += (Math.min(dt, SLOWEST) - usual.seconds) / 10;
  // What is started meanwhile waits for the next frame.
  const count = motions.length;
  let kept = 0;
  for (let i = 0; i < motions.length; i++) {
    const motion = motions[i];
    try {
      if (i < count) motion.step(dt);
    } catch (error) {
      report(error);
    }
    if (motion.keep()) motions[kept++] = motion;
  }
  motions.length = kept;
};
