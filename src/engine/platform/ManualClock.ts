import { call } from '../core/errors';

/** A clock that stands still until a test moves it on, with the work that waits for it. */
export class ManualClock {
  private waiting: { due: number; run: () => void }[] = [];

  constructor(public now = Date.UTC(2024, 0, 1)) {}

  /** Gives the function that calls the work off. */
  after(ms: number, run: () => void): () => void {
    const work = { due: this.now + Math.max(ms, 0), run };
    const later = this.waiting.findIndex((one) => one.due > work.due);
    this.waiting.splice(later < 0 ? this.waiting.length : later, 0, work);
    return () => {
      this.waiting = this.waiting.filter((one) => one !== work);
    };
  }

  /** Runs what falls due on the way, each at its own time, also what such work asks for in turn. */
  advance(ms: number): void {
    const end = this.now + ms;
    while (this.waiting.length && (this.waiting[0]?.due ?? 0) <= end) {
      const next = this.waiting.shift();
      if (!next) break;
      this.now = next.due;
      call(next, next.run);
    }
    this.now = end;
  }
}
