// Moves numbers of any object from where they stand to given values, on the clock of a framework timer: the system's, or
// that of a simulation.
import type { Motion } from '../../engine';
import { Timer } from '../timer/Timer';
import { ApiUtils } from '../utils/ApiUtils';
import { Handler } from '../utils/Handler';
import { Ease } from './Ease';

type EaseFunction = (t: number, b: number, c: number, d: number) => number;
type Complete = Handler | (() => void);

interface Options {
  ease?: EaseFunction | null;
  complete?: Complete | null;
  /** Called with the eased ratio after every step. */
  update?: ((ratio: number) => void) | null;
}

/** Final values by property name. */
export type TweenProps<T> = Options & { [K in keyof T as K extends keyof Options ? never : K]?: T[K] & number };

const running = new WeakMap<object, Tween[]>();

export class Tween {
  /** How often the movement runs before it is complete; 0 for ever. */
  repeat = 1;
  private completeCount = 0;
  /** Time since the end of the delay, below 0 while it lasts. */
  private usedTime: number;
  /** Clock at the last start, until the first step after it. */
  private startTime: number | null = null;
  /** Where the properties start is known when the delay is over. */
  private moves: { name: string; from: number; to: number }[] | null = null;

  private constructor(
    private target: object | null,
    private readonly props: Options,
    private readonly duration: number,
    private readonly ease: EaseFunction,
    private readonly delay: number,
    private readonly timer: Timer,
  ) {
    this.usedTime = -delay;
  }

  /** With `coverBefore` the target's other movements end where they are. Times are milliseconds. */
  static to<T extends object>(
    target: T,
    props: TweenProps<T>,
    duration: number,
    ease?: EaseFunction | null,
    complete?: Complete | null,
    delay = 0,
    coverBefore = false,
    timer = Timer.sysTimer,
  ): Tween {
    if (!target) throw new Error('Tween:target is null');
    if (coverBefore) Tween.clearAll(target);
    const options = { ...props, complete: complete ?? props.complete };
    const tween = new Tween(target, options, duration, ease ?? props.ease ?? Ease.linearNone, Math.max(delay, 0), timer);
    const tweens = running.get(target);
    if (tweens) tweens.push(tween);
    else running.set(target, [tween]);
    tween.resume();
    return tween;
  }

  /** Ends all movements of the target where they are. */
  static clearAll(target: object): void {
    const tweens = running.get(target);
    if (tweens) for (const tween of [...tweens]) tween.clear();
  }

  /** Lets an engine motion run on another clock: `time` turns the frame's seconds into its own, 0 stands still. */
  static addPassiveTimeCtrl(motion: Motion | null | undefined, time: ((dt: number) => number) | null | undefined): void {
    if (motion && time) motion.clock = time;
  }

  pause(): void {
    this.timer.clearAll(this);
  }

  /** Goes on from where it was paused. */
  resume(): void {
    if (!this.target) return;
    this.startTime = this.timer.currentTimeMillions();
    this.timer.frameLoop(1, this, this._updateEase);
  }

  /** Begins anew, the delay included. */
  restart(): void {
    if (!this.target) return;
    this.usedTime = -this.delay;
    if (this.moves) this.apply(0);
    this.resume();
  }

  /** Jumps to the end of the present run. */
  complete(): void {
    if (!this.target) return;
    this.apply(1);
    this.props.update?.(1);
    // Whoever heard of the step may have ended it.
    if (!this.target) return;
    this.completeCount++;
    if (this.repeat === 0 || this.completeCount < this.repeat) {
      this.restart();
      return;
    }
    const { complete } = this.props;
    this.clear();
    if (complete instanceof Handler) complete.run();
    else complete?.();
  }

  /** Ends the movement where it is. */
  clear(): void {
    const tweens = this.target && running.get(this.target);
    if (tweens) tweens.splice(tweens.indexOf(this), 1);
    this.pause();
    this.target = null;
  }

  private _updateEase(): void {
    if (ApiUtils.isDestroyed(this.target)) {
      if (this.target) Tween.clearAll(this.target);
      return;
    }
    this.usedTime += this.passed();
    if (this.usedTime < 0) return;
    if (this.usedTime >= this.duration) {
      this.complete();
      return;
    }
    const ratio = this.usedTime > 0 ? this.ease(this.usedTime, 0, 1, this.duration) : 0;
    this.apply(ratio);
    this.props.update?.(ratio);
  }

  /** Counts the timer's steps instead of reading its clock, which jumps when the server's time arrives. */
  private passed(): number {
    const { delta } = this.timer;
    if (this.startTime === null) return delta;
    const sinceStart = this.timer.currentTimeMillions() - this.startTime;
    this.startTime = null;
    return Math.min(Math.max(sinceStart, 0), delta);
  }

  private apply(ratio: number): void {
    const target = this.target as Record<string, number>;
    this.moves ??= Object.entries(this.props)
      .filter(([, value]) => typeof value === 'number')
      .map(([name, to]) => ({ name, from: target[name], to }));
    for (const { name, from, to } of this.moves) target[name] = ratio === 1 ? to : from + ratio * (to - from);
  }
}
