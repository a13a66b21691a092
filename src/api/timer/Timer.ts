// Runs calls after a delay or again and again, on a clock of its own: the system timer follows the device, each simulation
// owns one that stands still while it does.
import { platform, report } from '../../engine';
import { OwnerCounts } from '../struct/OwnerCounts';
import type { Callback } from '../utils/ApiUtils';
import { MyTimerHandler } from './MyTimerHandler';

export class Timer {
  /** All timers in use. */
  static readonly active = new Set<Timer>();
  private static system: Timer | null = null;
  private static offset = 0;

  /** Milliseconds between the last two updates. */
  delta = 0;
  private time: number;
  private frame = 0;
  private running = false;
  private readonly pending: MyTimerHandler[] = [];
  /** How many of the pending calls have ended since. */
  private dead = 0;
  private readonly owners = new OwnerCounts();

  /** The clock gives milliseconds. */
  constructor(private readonly clock: () => number) {
    this.time = clock();
    Timer.active.add(this);
  }

  static get sysTimer(): Timer {
    return (Timer.system ??= new Timer(() => platform.now() + Timer.offset));
  }

  /** Sets how far the server's clock is ahead of the device's. Running delays keep their length. */
  static setOffsetTime(ms: number): void {
    const timer = Timer.sysTimer;
    const change = ms - Timer.offset;
    Timer.offset = ms;
    timer.time += change;
    for (const handler of timer.pending) if (!handler.userFrame) handler.exeTime += change;
  }

  /** The device's clock may be set back: the game's goes on from where it was. */
  static keepUp(): void {
    const timer = Timer.sysTimer;
    Timer.offset += Math.max(0, timer.time - timer.clock());
  }

  /** How many calls wait. */
  get handlerCount(): number {
    return this.pending.length - this.dead;
  }

  currentTimeMillions(): number {
    return this.clock();
  }

  /** Runs what has fallen due by `now`. Calls started meanwhile wait for the next update. */
  update(now: number): void {
    this.delta = Math.max(0, now - this.time);
    this.time = now;
    this.frame++;
    this.running = true;
    const { pending } = this;
    for (let i = 0, end = pending.length; i < end; i++) {
      const handler = pending[i];
      if (handler.getId() > 0 && handler.exeTime <= (handler.userFrame ? this.frame : this.time)) this.run(handler);
    }
    this.running = false;
    this.dropDead();
  }

  /** With `cover`, a pending call of the same method for the same owner is replaced. */
  once(delayMs: number, caller: object, method: Callback, args: unknown = null, cover = true): MyTimerHandler {
    return this.start(false, false, delayMs, caller, method, args, cover);
  }

  /** Runs at most once per update, however many intervals that spans. */
  loop(intervalMs: number, caller: object, method: Callback, args: unknown = null, cover = true): MyTimerHandler {
    return this.start(true, false, intervalMs, caller, method, args, cover);
  }

  /** Calls with bound arguments stand beside each other; one without replaces its predecessor. */
  frameOnce(frames: number, caller: object, method: Callback, args: unknown = null): MyTimerHandler {
    return this.start(false, true, frames, caller, method, args, !args);
  }

  frameLoop(frames: number, caller: object, method: Callback, args: unknown = null): MyTimerHandler {
    return this.start(true, true, frames, caller, method, args, !args);
  }

  /** Without a method, all of the owner's calls. */
  clear(caller: object, method: Callback | null = null): void {
    if (!this.owners.has(caller)) return;
    for (const handler of this.pending) if (handler.caller === caller && (!method || handler.method === method)) handler.destroy();
  }

  clearAll(caller: object): void {
    this.clear(caller);
  }

  /** Told by a pending call of this owner that it has ended. */
  destroyHandler(caller: object): void {
    this.owners.remove(caller);
    this.dead++;
  }

  destroy(): void {
    for (const handler of this.pending) handler.destroy();
    Timer.active.delete(this);
  }

  private start(repeat: boolean, userFrame: boolean, delay: number, caller: object, method: Callback, args: unknown, cover: boolean) {
    if (cover) this.clear(caller, method);
    if (!this.running) this.dropDead();
    const handler = new MyTimerHandler().reuse().setTo(caller, method, args);
    handler.repeat = repeat;
    handler.userFrame = userFrame;
    handler.delay = delay;
    handler.exeTime = delay + (userFrame ? this.frame : this.clock());
    handler.timer = this;
    this.pending.push(handler);
    this.owners.add(caller);
    return handler;
  }

  private run(handler: MyTimerHandler): void {
    if (handler.repeat) {
      const now = handler.userFrame ? this.frame : this.time;
      handler.exeTime += handler.delay;
      if (handler.exeTime <= now) handler.exeTime = now + handler.delay;
    }
    try {
      handler.run(!handler.repeat);
    } catch (error) {
      report(error);
    }
  }

  private dropDead(): void {
    if (this.dead === 0) return;
    const { pending } = this;
    let kept = 0;
    for (const handler of pending) if (handler.getId() > 0) pending[kept++] = handler;
    pending.length = kept;
    this.dead = 0;
  }
}
