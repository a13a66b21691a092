import { platform } from '../../engine';

/** A small generator that gives the same numbers for the same seed, here and on the game server. Never use it for secrets. */
export class Random {
  private static shared: Random | null = null;

  /** The state, a plain real: seeds as large as a time in milliseconds lose their last digits alike everywhere. */
  randomSeed: number;

  constructor(seed = 0) {
    this.randomSeed = seed;
  }

  /** One generator for the whole program, seeded with the clock. */
  static get publicRandom(): Random {
    Random.shared ??= new Random(platform.now());
    return Random.shared;
  }

  setSeed(seed: number): this {
    this.randomSeed = seed;
    return this;
  }

  /** A real from 0 up to, but not including, `range`. */
  randBySeed(range: number): number {
    this.randomSeed = (9301 * this.randomSeed + 49297) % 233280;
    return (this.randomSeed / 233280) * range;
  }

  /** `min` plus a whole number, both ends included. Equal ends draw nothing. */
  random(min: number, max: number): number {
    if (min === max) return min;
    const low = Math.min(min, max);
    return Math.floor(this.randBySeed(Math.max(min, max) + 1 - low)) + low;
  }
}
