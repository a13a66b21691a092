import type { Color } from '../core/Color';
import { type Ease, type EaseName, easeOf, eases } from '../core/ease';
import { report } from '../core/errors';
import { SceneNode } from '../core/SceneNode';
import type { Stance } from '../core/Stance';
import type { Point } from '../core/Vector2';
import { mixValue } from './keys';

/** What a motion can change: numbers and colours, by property. */
export type MotionValues<K extends string = string> = { readonly [P in K]?: number | Color };

/**
 * One step of a motion; steps follow each other. A number is a pause, a function is called. Times are in seconds.
 * `to` and `by` may stand in one step; the three points of a `curve` are two control points and the end.
 */
export type MotionStep<K extends string = string> =
  | number
  | (() => unknown)
  | { readonly set: MotionValues<K> }
  | { readonly to?: MotionValues<K>; readonly by?: MotionValues<K>; readonly in?: number; readonly ease?: EaseName | Ease }
  | { readonly curve: readonly [Point, Point, Point]; readonly in: number; readonly ease?: EaseName | Ease }
  | { readonly all: readonly (readonly MotionStep<K>[])[] }
  | { readonly steps: readonly MotionStep<K>[]; readonly times?: number };

/** With less than this left, a step is over. */
const NEARLY = 0.001;

/** The seconds of a frame that are left for the next step. Handed on in an object, since each fraction that is given or returned becomes one. */
export class TimeLeft {
  seconds = 0;
}

const noTime = new TimeLeft();

/** A step being carried out. */
interface Action {
  /** How long it takes. */
  readonly seconds: number;
  begin(): void;
  /** Moves on by the time that is left, and at its end leaves what it didn't need. Gives whether it is over. A silent run calls no functions. */
  run(time: TimeLeft, isSilent: boolean): boolean;
}

type Target = Record<string, unknown>;

/**
 * How far a step is. The steps are of several classes, and where code meets many of them, each fraction that it reads from or
 * writes into their own fields becomes an object. In this one class numbers stay in place.
 */
class Progress {
  passed = 0;
  /** From 0 to 1, after the ease. */
  ratio = 0;

  constructor(readonly seconds: number) {}

  /** Gives whether it is at its end. */
  add(time: TimeLeft, ease: Ease): boolean {
    this.passed += time.seconds;
    const isOver = this.seconds - this.passed < NEARLY;
    this.ratio = isOver ? 1 : this.passed / this.seconds;
    if (!isOver && ease !== eases.linear) this.ratio = ease(this.ratio);
    time.seconds = Math.max(this.passed - this.seconds, 0);
    return isOver;
  }
}

/** Lets time pass. What else happens meanwhile is up to its subclasses. */
class Pause implements Action {
  readonly seconds: number;
  protected readonly progress: Progress;

  constructor(
    seconds = 0,
    private readonly ease: Ease = eases.linear,
  ) {
    this.seconds = Math.max(seconds || 0, 0);
    this.progress = new Progress(this.seconds);
  }

  begin(): void {
    this.progress.passed = 0;
  }

  run(time: TimeLeft): boolean {
    const isOver = this.progress.add(time, this.ease);
    this.apply();
    return isOver;
  }

  protected apply(): void {}
}

/** The way of one property. Each knows the next one, which costs less than a list: battles begin motions in every frame. */
class Track {
  from: unknown = 0;
  to: number | Color = 0;
  /** Where a number is on its way. */
  now = 0;
  next: Track | null = null;

  constructor(
    readonly key: string,
    readonly values: MotionValues,
    readonly isWay: boolean,
  ) {}
}

/** Brings properties from where they stand when it begins to their new values. */
class Change extends Pause {
  private readonly stance: Stance | null;
  private first: Track | null = null;
  private last: Track | null = null;

  constructor(
    private readonly target: Target,
    to: MotionValues,
    by: MotionValues,
    seconds?: number,
    ease?: Ease,
  ) {
    super(seconds, ease);
    this.stance = target instanceof SceneNode ? target.stance : null;
    this.add(to, false);
    this.add(by, true);
  }

  override begin(): void {
    super.begin();
    for (let track = this.first; track; track = track.next) {
      const { key, values, isWay } = track;
      const value = values[key] ?? 0;
      track.from = this.target[key];
      track.to = isWay && typeof value === 'number' ? Number(track.from) + value : value;
    }
  }

  protected override apply(): void {
    const { target, stance } = this;
    const { ratio } = this.progress;
    for (let track = this.first; track; track = track.next) {
      const { key, from, to } = track;
      if (ratio === 1 || typeof from !== 'number' || typeof to !== 'number') {
        target[key] = mixValue(from, to, ratio);
        continue;
      }
      track.now = from + (to - from) * ratio;
      if (!stance?.move(track)) target[key] = track.now;
    }
  }

  private add(values: MotionValues, isWay: boolean): void {
    // A number that is none changes nothing.
    for (const key in values) {
      const value = values[key];
      if (value === undefined || Number.isNaN(value)) continue;
      const track = new Track(key, values, isWay);
      if (this.last) this.last.next = track;
      else this.first = track;
      this.last = track;
    }
  }
}

/** Moves a place along a curve with two control points. */
class Curve extends Pause {
  private startX = 0;
  private startY = 0;

  constructor(
    private readonly target: Target,
    private readonly points: readonly [Point, Point, Point],
    seconds: number,
    ease: Ease,
  ) {
    super(seconds, ease);
  }

  override begin(): void {
    super.begin();
    this.startX = Number(this.target['x']);
    this.startY = Number(this.target['y']);
  }

  protected override apply(): void {
    const [a, b, end] = this.points;
    const t = this.progress.ratio;
    const u = 1 - t;
    const ofStart = u * u * u;
    const ofFirst = 3 * u * u * t;
    const ofSecond = 3 * u * t * t;
    const ofLast = t * t * t;
    this.target['x'] = ofStart * this.startX + ofFirst * a.x + ofSecond * b.x + ofLast * end.x;
    this.target['y'] = ofStart * this.startY + ofFirst * a.y + ofSecond * b.y + ofLast * end.y;
  }
}

class Call implements Action {
  readonly seconds = 0;
  constructor(private readonly fn: () => unknown) {}

  begin(): void {}

  run(_time: TimeLeft, isSilent: boolean): boolean {
    try {
      if (!isSilent) this.fn();
    } catch (error) {
      report(error);
    }
    return true;
  }
}

/** Several lists side by side; it is over with the longest. */
class Together implements Action {
  readonly seconds: number;
  private readonly isOver: boolean[];

  constructor(private readonly lists: readonly Action[]) {
    this.seconds = Math.max(0, ...lists.map((list) => list.seconds));
    this.isOver = lists.map(() => false);
  }

  begin(): void {
    this.isOver.fill(false);
    for (const list of this.lists) list.begin();
  }

  run(time: TimeLeft, isSilent: boolean): boolean {
    const { lists, isOver } = this;
    const { seconds } = time;
    let rest = seconds;
    for (let i = 0; i < lists.length; i++) {
      if (isOver[i]) continue;
      time.seconds = seconds;
      isOver[i] = lists[i].run(time, isSilent);
      rest = Math.min(rest, time.seconds);
    }
    time.seconds = rest;
    return !isOver.includes(false);
  }
}

/** Steps one after the other, the whole list so many times. */
export class Sequence implements Action {
  readonly seconds: number;
  private readonly actions: readonly Action[];
  private readonly passSeconds: number;
  private at = 0;
  private pass = 0;
  private isFresh = true;

  constructor(
    private readonly target: object,
    private readonly steps: readonly MotionStep[],
    private readonly times: number,
    private readonly motion: { readonly running: boolean },
  ) {
    this.actions = steps.map((step) => this.action(step));
    this.passSeconds = this.actions.reduce((sum, { seconds }) => sum + seconds, 0);
    this.seconds = this.passSeconds && this.passSeconds * Math.max(times, 1);
  }

  begin(): void {
    this.at = 0;
    this.pass = 0;
    this.isFresh = true;
  }

  /** Carries out the `set` steps at the head of the list. */
  runSets(): void {
    for (let step = this.steps[0]; typeof step === 'object' && 'set' in step; step = this.steps[this.at]) {
      const action = this.actions[this.at++];
      action.begin();
      action.run(noTime, true);
    }
  }

  run(time: TimeLeft, isSilent: boolean): boolean {
    let isSkipped = isSilent;
    while (this.motion.running) {
      if (this.at < this.actions.length) {
        const action = this.actions[this.at];
        if (this.isFresh) action.begin();
        this.isFresh = action.run(time, isSkipped);
        if (!this.isFresh) return false;
        this.at++;
        continue;
      }
      if (++this.pass >= this.times) return true;
      this.at = 0;
      // A list that takes no time runs once a frame.
      if (this.passSeconds === 0) return false;
      // After a long frame, whole passes go by without their calls; of an endless list they are left out.
      if (this.times === Number.POSITIVE_INFINITY) time.seconds %= this.passSeconds;
      else isSkipped = isSilent || (time.seconds >= this.passSeconds && this.pass < this.times - 1);
    }
    return false;
  }

  private action(step: MotionStep): Action {
    const target = this.target as Target;
    if (typeof step === 'number') return new Pause(step);
    if (typeof step === 'function') return new Call(step);
    if ('set' in step) return new Change(target, step.set, {});
    if ('curve' in step) return new Curve(target, step.curve, step.in, easeOf(step.ease));
    if ('all' in step) return new Together(step.all.map((steps) => new Sequence(target, steps, 1, this.motion)));
    if ('steps' in step) return new Sequence(target, step.steps, step.times ?? 1, this.motion);
    return new Change(target, step.to ?? {}, step.by ?? {}, step.in, easeOf(step.ease));
  }
}
