import { ITimer } from '../../api/timer/ITimer';

const FIRST_PAUSE_MS = 1000;
const LONGEST_PAUSE_MS = 60_000;

/** Something that the game asks for by itself: one attempt at a time, and after each failure a longer pause. */
export class Attempts {
  private isBusy = false;
  private failures = 0;
  private pausedUntil = 0;

  get isDue(): boolean {
    return !this.isBusy && ITimer.getFrameTime() >= this.pausedUntil;
  }

  /** Does nothing while one is under way or the pause lasts. `attempt` tells whether it has succeeded. */
  async make(attempt: () => Promise<boolean | undefined>): Promise<void> {
    if (!this.isDue) return;
    this.isBusy = true;
    let ok: boolean | undefined = false;
    try {
      ok = await attempt();
    } finally {
      this.isBusy = false;
      this.failures = ok ? 0 : this.failures + 1;
      this.pausedUntil = ok ? 0 : ITimer.getFrameTime() + Math.min(FIRST_PAUSE_MS * 2 ** (this.failures - 1), LONGEST_PAUSE_MS);
    }
  }
}
