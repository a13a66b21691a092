import type { Platform } from '../src/engine';
import { HeadlessPlatform } from '../src/engine/platform/HeadlessPlatform';

export type Clock = Pick<Platform, 'now' | 'after'>;

const clock: Clock = {
  now: () => Date.now(),
  after(ms, run) {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  },
};

/** The device of a program that nobody looks at, with the machine's clock or a test's. */
export class ServerPlatform extends HeadlessPlatform {
  constructor(private readonly time: Clock = clock) {
    super();
  }

  override now(): number {
    return this.time.now();
  }

  override after(ms: number, run: () => void): () => void {
    return this.time.after(ms, run);
  }
}
