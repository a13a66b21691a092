/**
 * The chance of one battle. Nothing else draws from it, so a seed repeats the battle, whatever screens, views and other battles
 * do meanwhile.
 */
export class Dice {
  private state = 0;

  roll(seed: number): void {
    this.state = seed | 0;
  }

  /** From 0 up to, but not including, 1. */
  fraction(): number {
    return (this.next() >>> 0) / 2 ** 32;
  }

  /** 32 bits as a signed whole number. */
  private next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(this.state ^ (this.state >>> 15), this.state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return mixed ^ (mixed >>> 14);
  }

  /** A whole number, both ends included. Ends that are no whole numbers give `min` plus one. */
  random(min: number, max: number): number {
    const low = Math.min(min, max);
    return low + Math.floor(this.fraction() * (Math.max(min, max) + 1 - low));
  }

  /** Whether something with this chance (1 for always) happens. */
  chance(share: number): boolean {
    return (this.next() >>> 0) / 2 ** 32 < share;
  }

  pick<T>(list: readonly T[]): T {
    return list[this.random(0, list.length - 1)];
  }

  /** The place of one of these weights, of larger ones more often. Without any above 0 it is the first. */
  weighted(weights: readonly number[]): number {
    let rest = this.fraction() * weights.reduce((sum, weight) => sum + weight, 0);
    for (const [i, weight] of weights.entries()) {
      rest -= weight;
      if (rest < 0) return i;
    }
    return 0;
  }
}
