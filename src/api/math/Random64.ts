import { Long, type LongLike } from './Long';

const hex = (digits: string): Long => Long.fromString(digits, true, 16);

const SIZE = 312;
const MIDDLE = 156;
const MASK_LOWER = hex('7FFFFFFF');
const MASK_UPPER = hex('FFFFFFFF80000000');
const TWIST = hex('B5026F5AA96619E9');
const SEEDING = Long.fromString('6364136223846793005', true);
const TEMPER_29 = hex('5555555555555555');
const TEMPER_17 = hex('71D67FFFEDA60000');
const TEMPER_37 = hex('FFF7EEE000000000');

const word = new Long();
const part = new Long();

/** The 64-bit Mersenne Twister. A draw creates nothing; the large state lists are used again after `destroy`. */
export class Random64 {
  private static readonly idleMtList: Long[][] = [];

  private mt: Long[];
  /** The next word to hand out; behind the last one the state is renewed first. */
  private index = SIZE;

  constructor(seed: number | Long) {
    const mt = Random64.idleMtList.pop() ?? Array.from({ length: SIZE }, () => new Long());
    Long.fromAny(seed, mt[0]).toUnsigned(mt[0]);
    for (let i = 1; i < SIZE; i++) {
      const before = mt[i - 1];
      before.shiftRightUnsigned(62, part).xor(before, part);
      SEEDING.mul(part, part).add(i, mt[i]);
    }
    this.mt = mt;
  }

  /** Drops the state lists that are kept for later generators. */
  static clearMTList(): void {
    Random64.idleMtList.length = 0;
  }

  /** The next output modulo `range`, written into `out`. */
  randomByMod(range: LongLike, out?: Long): Long {
    if (this.index === SIZE) this.twist();
    this.mt[this.index++].clone(word);
    word.xor(word.shiftRightUnsigned(29, part).and(TEMPER_29, part), word);
    word.xor(word.shiftLeft(17, part).and(TEMPER_17, part), word);
    word.xor(word.shiftLeft(37, part).and(TEMPER_37, part), word);
    word.xor(word.shiftRightUnsigned(43, part), word);
    return word.mod(range, out);
  }

  randomToNumber(range: number): number {
    return this.randomByMod(range, word).toNumber();
  }

  /** A whole number from `min` to `max`, both included. Equal ends draw nothing. */
  random(min: number, max: number): number {
    if (min === max) return min;
    const low = Math.min(min, max);
    return this.randomToNumber(Math.max(min, max) + 1 - low) + low;
  }

  /** Gives the state back; the generator must not draw any more. */
  destroy(): void {
    if (this.mt.length > 0) Random64.idleMtList.push(this.mt);
    this.mt = [];
  }

  private twist(): void {
    const { mt } = this;
    for (let i = 0; i < SIZE; i++) {
      const next = mt[(i + 1) % SIZE];
      mt[i].and(MASK_UPPER, word).add(next.and(MASK_LOWER, part), word);
      const odd = word.isOdd();
      word.shiftRightUnsigned(1, word);
      if (odd) word.xor(TWIST, word);
      mt[(i + MIDDLE) % SIZE].xor(word, mt[i]);
    }
    this.index = 0;
  }
}
