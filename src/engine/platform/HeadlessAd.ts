import { Signal } from '../core/Signal';
import type { ManualClock } from './ManualClock';
import type { RewardedAd } from './types';

/** A short video: its end comes in a later frame than its start. */
const LENGTH_MS = 20;

/** A rewarded video that answers on the clock's next move. The player watches it to the end unless the script says otherwise. */
export class HeadlessAd implements RewardedAd {
  /** What happens when it is loaded or shown: an error's number, or 0 when all is well. */
  errCode = 0;
  isWatched = true;
  private readonly loaded = new Signal();
  private readonly failed = new Signal<[error: { errCode: number }]>();
  private readonly closed = new Signal<[state: { isEnded: boolean }]>();

  constructor(
    private readonly clock: Pick<ManualClock, 'after'>,
    readonly adUnitId: string,
  ) {}

  onLoad(fn: () => void): void {
    this.loaded.add(fn);
  }

  onError(fn: (error: { errCode: number }) => void): void {
    this.failed.add(fn);
  }

  onClose(fn: (state?: { isEnded: boolean }) => void): void {
    this.closed.add(fn);
  }

  load(): Promise<void> {
    return this.answer(() => this.loaded.emit());
  }

  show(): Promise<void> {
    return this.answer(() => this.clock.after(LENGTH_MS, () => this.closed.emit({ isEnded: this.isWatched })));
  }

  private answer(done: () => void): Promise<void> {
    return new Promise((resolve, reject) => {
      this.clock.after(0, () => {
        const { errCode } = this;
        if (errCode) {
          this.failed.emit({ errCode });
          reject(new Error(`ad error ${errCode}`));
          return;
        }
        resolve();
        done();
      });
    });
  }
}
