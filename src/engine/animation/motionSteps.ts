import type { Color } from '../core/Color';
import { type Ease, type EaseName, easeOf, eases } from '../core/ease';
import { report } from '../core/errors';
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
/** Instead of the time that is left: the step goes on in the next frame. */
const GOES_ON = -1;

/** A step being carried out. */
interface Action {
  /** How long it takes. */
  readonly seconds: number;
  begin(): void;
  /** Moves on by so much. Gives the time that is left at its end, else `GOES_ON`. A silent run calls no functions. */
  run(dt: number, isSilent: boolean): number;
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
  add(dt: number, ease: Ease): boolean {
    this.passed += dt;
    const isOver = this.seconds - this.passed < NEARLY;
    this.ratio = isOver ? 1 : this.passed / this.seconds;
    if (!isOver && ease !== eases.linear) this.ratio = ease(this.ratio);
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

  run(dt: number): number {
    const { progress } = this;
    const isOver = progress.add(dt, this.ease);
    this.apply();
    return isOver ? Math.max(progress.passed - progress.seconds, 0) : GOES_ON;
  }

  protected apply(): void {}
}

/** Brings properties from where they stand when it begins to their new values. */
class Change extends Pause {
  private readonly tracks: { key: string; value: number | Color; isWay: boolean; from: unknown; to: number | Color }[] = [];

  constructor(
    private readonly target: Target,
    to: MotionValues,
    by: MotionValues,
    seconds?: number,
    ease?: Ease,
  ) {
    super(seconds, ease);
    this.add(to, false);
    this.add(by, true);
  }

  override begin(): void {
    super.begin();
    for (const track of this.tracks) {
      const { key, value, isWay } = track;
      track.from = this.target[key];
      track.to = isWay && typeof value === 'number' ? Number(track.from) + value : value;
    }
  }

  protected override apply(): void {
    const { tracks, target } = this;
    const { ratio } = this.progress;
    for (let i = 0; i < tracks.length; i++) {
      const { key, from, to } = tracks[i];
      if (typeof from === 'number' && typeof to === 'number' && ratio !== 1) target[key] = from + (to - from) * ratio;
      else target[key] = mixValue(from, to, ratio);
    }
  }

  private add(values: MotionValues, isWay: boolean): void {
    // A number that is none changes nothing.
    for (const [key, value] of Object.entries(values))
      if (value !== undefined && !Number.isNaN(value)) this.tracks.push({ key, value, isWay, from: value, to: value });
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
    const at = (start: number, first: number, second: number, last: number): number =>
      u * u * u * start + 3 * u * u * t * first + 3 * u * t * t * second + t * t * t * last;
    this.target['x'] = at(this.startX, a.x, b.x, end.x);
    this.target['y'] = at(this.startY, a.y, b.y, end.y);
  }
}

class Call implements Action {
  readonly seconds = 0;
  constructor(private readonly fn: () => unknown) {}

  begin(): void {}

  run(dt: number, isSilent: boolean): number {
    try {
      if (!isSilent) this.fn();
    } catch (error) {
      report(error);
    }
    return dt;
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

  run(dt: number, isSilent: boolean): number {
    const { lists, isOver } = this;
    let rest = dt;
    for (let i = 0; i < lists.length; i++) {
      if (isOver[i]) continue;
      const left = lists[i].run(dt, isSilent);
      isOver[i] = left !== GOES_ON;
      rest = Math.min(rest, left);
    }
    return isOver.includes(false) ? GOES_ON : rest;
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
    private readonly isRunning: () => boolean,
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
      action.run(0, true);
    }
  }

  run(dt: number, isSilent: boolean): number {
    let rest = dt;
    let isSkipped = isSilent;
    while (this.isRunning()) {
      if (this.at < this.actions.length) {
        const action = this.actions[this.at];
        if (this.isFresh) action.begin();
        rest = action.run(rest, isSkipped);
        this.isFresh = rest !== GOES_ON;
        if (!this.isFresh) return GOES_ON;
        this.at++;
        continue;
      }
      if (++this.pass >= this.times) return rest;
      this.at = 0;
      // A list that takes no time runs once a frame.
      if (this.passSeconds === 0) return GOES_ON;
      // After a long frame, whole passes go by without their calls; of an endless list they are left out.
      if (this.times === Number.POSITIVE_INFINITY) rest %= this.passSeconds;
      else isSkipped = isSilent || (rest >= this.passSeconds && this.pass < this.times - 1);
    }
    return GOES_ON;
  }

  private action(step: MotionStep): Action {
    const target = this.target as Target;
    if (typeof step === 'number') return new Pause(step);
    if (typeof step === 'function') return new Call(step);
    if ('set' in step) return new Change(target, step.set, {});
    if ('curve' in step) return new Curve(target, step.curve, step.in, easeOf(step.ease));
    if ('all' in step) return new Together(step.all.map((steps) => new Sequence(target, steps, 1, this.isRunning)));
    if ('steps' in step) return new Sequence(target, step.steps, step.times ?? 1, this.isRunning);
    return new Change(target, step.to ?? {}, step.by ?? {}, step.in, easeOf(step.ease));
  }
}
