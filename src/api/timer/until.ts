// Waiting, for code that reads from top to bottom. Whoever waits for an owner that ends goes no further.
import { ITimer } from './ITimer';

/** The first frame in which the test holds. */
export function until(owner: object, test: () => unknown): Promise<void> {
  return new Promise((resolve) => {
    const look = (): void => {
      if (!test()) return;
      ITimer.clear(owner, look);
      resolve();
    };
    ITimer.frameLoop(1, owner, look);
  });
}

export const pause = (owner: object, ms: number): Promise<void> => new Promise((resolve) => ITimer.once(ms, owner, () => resolve()));
