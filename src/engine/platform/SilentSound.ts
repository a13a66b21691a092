/*
 * Keeps only the clock and the readiness of a sound output: time follows the given clock less the
 * pauses, while decoding and playing give nothing to hear.
 */
import type { ManualClock } from './ManualClock';
import type { Sound, SoundOutput, Voice } from './types';

/** Nothing can be heard, but time runs. */
export class SilentSound implements SoundOutput {
  private waiting: (() => void)[] = [];
  private isOpen = true;
  private pausedAt: number | null = null;
  private missed = 0;

  constructor(private readonly clock: ManualClock) {}

  /**
   * In seconds: paused at 3000 ms and resumed at 5000, it reads 4 at 6000.
   */
  get time(): number {
    return ((this.pausedAt ?? this.clock.now) - this.missed) / 1000;
  }

  /** With false, the player has not touched the page yet. */
  set isReady(on: boolean) {
    this.isOpen = on;
    // The list is emptied before the first call, so none is told twice.
    if (on) for (const tell of this.waiting.splice(0)) tell();
  }

  get isReady(): boolean {
    return this.isOpen;
  }

  onReady(fn: () => void): void {
    this.waiting.push(fn);
  }

  pause(on: boolean): void {
    // A repeated pause keeps the first moment.
    if (on) this.pausedAt ??= this.clock.now;
    else if (this.pausedAt !== null) {
      this.missed += this.clock.now - this.pausedAt;
      this.pausedAt = null;
    }
  }

  async decode(): Promise<Sound | null> {
    return null;
  }

  play(): Voice {
    return { volume: 1, stop: () => {} };
  }
}
