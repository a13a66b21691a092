import { ComHandler } from '../utils/ComHandler';
import type { Timer } from './Timer';

/** A pending call of a timer. `destroy` cancels it. */
export class MyTimerHandler extends ComHandler {
  repeat = false;
  /** Milliseconds, or updates of the timer when `userFrame` is set. */
  delay = 0;
  userFrame = false;
  /** When it falls due, in the same measure. */
  exeTime = 0;
  timer: Timer | null = null;

  override destroy(): this {
    const { timer, caller } = this;
    this.timer = null;
    super.destroy();
    if (timer && caller) timer.destroyHandler(caller);
    return this;
  }
}
