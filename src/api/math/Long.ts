/** What an operation accepts beside a `Long`. */
export type LongLike = Long | number | string;

/**
 * An exact 64-bit integer, signed or unsigned, held as two 32-bit words. Arithmetic wraps at 64 bits, and a result has
 * the sign rule of the value it was called on. Every operation writes into `out` when it is given, which may also be an
 * operand, and then creates nothing. Without it the result may be a shared value: never write into one.
 */
export class Long {
  static readonly TWO_PWR_32_DBL = 2 ** 32;
  static readonly TWO_PWR_63_DBL = 2 ** 63;
  static readonly TWO_PWR_64_DBL = 2 ** 64;

  static readonly INT_CACHE = new Map<number, Long>();
  static readonly UINT_CACHE = new Map<number, Long>();

  static readonly ZERO = Long.fromInt(0);
  static readonly UZERO = Long.fromInt(0, true);
  static readonly ONE = Long.fromInt(1);
  static readonly UONE = Long.fromInt(1, true);
  static readonly NEG_ONE = Long.fromInt(-1);
  static readonly MIN_VALUE = Long.fromBits(0, 0x80000000);
  static readonly MAX_VALUE = Long.fromBits(-1, 0x7fffffff);
  static readonly MAX_UNSIGNED_VALUE = Long.fromBits(-1, -1, true);
  static readonly TWO_PWR_24 = Long.fromInt(1 << 24);

  low = 0;
  high = 0;
  unsigned = false;
  /** The text made last, and its radix. */
  private stringv: string | null = null;
  private stringRadix = 0;

  static isLong(value: unknown): value is Long {
    return value instanceof Long;
  }

  static fromBits(low: number, high: number, unsigned = false, out = new Long()): Long {
    out.low = low | 0;
    out.high = high | 0;
    out.unsigned = unsigned;
    out.stringv = null;
    return out;
  }

  /** An unsigned value of 2^31 or more gets a high word of all ones, as the two's complement of a 32-bit integer has. */
  static fromInt(value: number, unsigned = false, out?: Long): Long {
    const int = unsigned ? value >>> 0 : value | 0;
    const high = int >> 31;
    if (out) return Long.fromBits(int, high, unsigned, out);
    if (unsigned ? int > 255 : int < -128 || int > 127) return Long.fromBits(int, high, unsigned);

    const cache = unsigned ? Long.UINT_CACHE : Long.INT_CACHE;
    let cached = cache.get(int);
    if (!cached) {
      cached = Long.fromBits(int, high, unsigned);
      cache.set(int, cached);
    }
    return cached;
  }

  /** Drops the fraction and stops at the ends of the range; what is no finite number gives 0. */
  static fromNumber(value: number, unsigned = false, out?: Long): Long {
    if (!Number.isFinite(value)) return Long.fromBits(0, 0, unsigned, out);
    if (unsigned) {
      if (value < 0) return Long.fromBits(0, 0, true, out);
      if (value >= Long.TWO_PWR_64_DBL) return Long.fromBits(-1, -1, true, out);
    } else {
      if (value <= -Long.TWO_PWR_63_DBL) return Long.fromBits(0, 0x80000000, false, out);
      if (value + 1 >= Long.TWO_PWR_63_DBL) return Long.fromBits(-1, 0x7fffffff, false, out);
    }
    const whole = Math.trunc(value);
    return Long.fromBits(whole, Math.floor(whole / Long.TWO_PWR_32_DBL), unsigned, out);
  }

  /** A number in the place of `unsigned` is the radix. Radix 16 accepts a leading "0x". */
  static fromString(text: string, unsigned: boolean | number = false, radix = 10, out?: Long): Long {
    if (text.length === 0) throw new Error('empty string');
    if (typeof unsigned === 'number') return Long.fromString(text, false, unsigned, out);
    if (/^([+-]?Infinity|NaN)$/.test(text)) return Long.fromBits(0, 0, unsigned, out);
    checkRadix(radix);
    if (text.lastIndexOf('-') > 0) throw new Error('interior hyphen');
    if (text[0] === '-') return Long.fromString(text.slice(1), unsigned, radix, out).negate(out);

    const digits = radix === 16 ? text.replace(/^0x/i, '') : text;
    const value = Long.fromBits(0, 0, unsigned, out);
    for (let i = 0; i < digits.length; i += 8) {
      const chunk = digits.slice(i, i + 8);
      value.mul(Long.fromNumber(radix ** chunk.length, false, digitGroup), value);
      value.add(Long.fromNumber(Number.parseInt(chunk, radix), false, digitGroup), value);
    }
    return value;
  }

  static fromAny(value: LongLike, out?: Long): Long {
    if (typeof value === 'number') return Long.fromNumber(value, false, out);
    if (typeof value === 'string') return Long.fromString(value, false, 10, out);
    return value.clone(out);
  }

  toString(radix = 10): string {
    checkRadix(radix);
    if (this.stringv !== null && this.stringRadix === radix) return this.stringv;
    this.stringv = (this.isNegative() ? '-' : '') + magnitudeText(this, radix);
    this.stringRadix = radix;
    return this.stringv;
  }

  toInt(): number {
    return this.low;
  }

  toNumber(): number {
    return (this.unsigned ? this.high >>> 0 : this.high) * Long.TWO_PWR_32_DBL + (this.low >>> 0);
  }

  toUnsigned(out?: Long): Long {
    return Long.fromBits(this.low, this.high, true, out);
  }

  clone(out?: Long): Long {
    return Long.fromBits(this.low, this.high, this.unsigned, out);
  }

  /** The value is no longer used. */
  destroy(): void {
    this.stringv = null;
  }

  isZero(): boolean {
    return this.low === 0 && this.high === 0;
  }

  isNegative(): boolean {
    return !this.unsigned && this.high < 0;
  }

  isOdd(): boolean {
    return (this.low & 1) === 1;
  }

  compare(other: LongLike): number {
    const b = operand(other);
    if (this.isNegative() !== b.isNegative()) return this.isNegative() ? -1 : 1;
    return compareWords(this, b);
  }

  equals(other: LongLike): boolean {
    return this.compare(other) === 0;
  }

  lessThan(other: LongLike): boolean {
    return this.compare(other) < 0;
  }

  greaterThan(other: LongLike): boolean {
    return this.compare(other) > 0;
  }

  greaterThanOrEqual(other: LongLike): boolean {
    return this.compare(other) >= 0;
  }

  negate(out?: Long): Long {
    return Long.fromBits(-this.low, ~this.high + (this.low === 0 ? 1 : 0), this.unsigned, out);
  }

  add(other: LongLike, out?: Long): Long {
    const b = operand(other);
    const low = (this.low >>> 0) + (b.low >>> 0);
    return Long.fromBits(low, this.high + b.high + (low >= Long.TWO_PWR_32_DBL ? 1 : 0), this.unsigned, out);
  }

  sub(other: LongLike, out?: Long): Long {
    const b = operand(other);
    const borrow = this.low >>> 0 < b.low >>> 0 ? 1 : 0;
    return Long.fromBits(this.low - b.low, this.high - b.high - borrow, this.unsigned, out);
  }

  mul(other: LongLike, out?: Long): Long {
    const b = operand(other);
    const cross = Math.imul(this.low, b.high) + Math.imul(this.high, b.low);
    return Long.fromBits(Math.imul(this.low, b.low), cross + highProduct(this.low, b.low), this.unsigned, out);
  }

  /** The quotient, cut towards zero. */
  div(other: LongLike, out?: Long): Long {
    const b = operand(other);
    const negative = this.isNegative() !== (!this.unsigned && b.isNegative());
    divide(this, b);
    return negative ? quotient.negate(out) : quotient.clone(out);
  }

  /** The remainder, with the sign of the dividend. */
  mod(other: LongLike, out?: Long): Long {
    const negative = this.isNegative();
    divide(this, operand(other));
    return negative ? remainder.negate(out) : remainder.clone(out);
  }

  and(other: LongLike, out?: Long): Long {
    const b = operand(other);
    return Long.fromBits(this.low & b.low, this.high & b.high, this.unsigned, out);
  }

  xor(other: LongLike, out?: Long): Long {
    const b = operand(other);
    return Long.fromBits(this.low ^ b.low, this.high ^ b.high, this.unsigned, out);
  }

  shiftLeft(count: number | Long, out?: Long): Long {
    const n = shiftCount(count);
    if (n === 0) return this.clone(out);
    if (n >= 32) return Long.fromBits(0, this.low << (n - 32), this.unsigned, out);
    return Long.fromBits(this.low << n, (this.high << n) | (this.low >>> (32 - n)), this.unsigned, out);
  }

  shiftRight(count: number | Long, out?: Long): Long {
    if (!this.isNegative()) return this.shiftRightUnsigned(count, out);
    const n = shiftCount(count);
    if (n === 0) return this.clone(out);
    if (n >= 32) return Long.fromBits(this.high >> (n - 32), -1, false, out);
    return Long.fromBits((this.low >>> n) | (this.high << (32 - n)), this.high >> n, false, out);
  }

  shiftRightUnsigned(count: number | Long, out?: Long): Long {
    const n = shiftCount(count);
    if (n === 0) return this.clone(out);
    if (n >= 32) return Long.fromBits(this.high >>> (n - 32), 0, this.unsigned, out);
    return Long.fromBits((this.low >>> n) | (this.high << (32 - n)), this.high >>> n, this.unsigned, out);
  }
}

const converted = new Long();
/** Of its own: the text that is being read may be an operand, on its way into `converted`. */
const digitGroup = new Long();
const quotient = new Long();
const remainder = new Long();
const divisor = new Long();

function operand(value: LongLike): Long {
  return value instanceof Long ? value : Long.fromAny(value, converted);
}

function shiftCount(count: number | Long): number {
  return (typeof count === 'number' ? count : count.toInt()) & 63;
}

function checkRadix(radix: number): void {
  if (!(radix >= 2 && radix <= 36)) throw new RangeError('radix');
}

/** Orders two values as unsigned ones, which is also right when both are negative. */
function compareWords(a: Long, b: Long): number {
  if (a.high !== b.high) return a.high >>> 0 < b.high >>> 0 ? -1 : 1;
  if (a.low !== b.low) return a.low >>> 0 < b.low >>> 0 ? -1 : 1;
  return 0;
}

/** The upper 32 bits of the product of two unsigned 32-bit words. */
function highProduct(a: number, b: number): number {
  const a0 = a & 0xffff;
  const a1 = a >>> 16;
  const b0 = b & 0xffff;
  const b1 = b >>> 16;
  const middle = a1 * b0 + ((a0 * b0) >>> 16);
  return a1 * b1 + Math.floor(middle / 0x10000) + Math.floor(((middle & 0xffff) + a0 * b1) / 0x10000);
}

/** Leaves the whole quotient and the remainder of the magnitudes in `quotient` and `remainder`. */
function divide(a: Long, b: Long): void {
  if (b.isZero()) throw new Error('division by zero');
  const unsigned = a.unsigned;
  if (unsigned || !b.isNegative()) b.clone(divisor);
  else b.negate(divisor);
  if (a.isNegative()) a.negate(remainder);
  else a.clone(remainder);

  if (divisor.high === 0) divideByWord(divisor.low >>> 0);
  else divideByLong();
  quotient.unsigned = unsigned;
  remainder.unsigned = unsigned;
}

/** Short division of `remainder` by 16-bit digits: no intermediate value needs more than 48 bits. */
function divideByWord(by: number): void {
  const { high, low } = remainder;
  const top = (high >>> 0) % by;
  const upper = top * 0x10000 + (low >>> 16);
  const lower = (upper % by) * 0x10000 + (low & 0xffff);
  Long.fromBits(Math.floor(upper / by) * 0x10000 + Math.floor(lower / by), Math.floor((high >>> 0) / by), true, quotient);
  Long.fromBits(lower % by, 0, true, remainder);
}

/** The quotient is below 2^32 here, so reals estimate it to within one; starting one lower keeps the remainder positive. */
function divideByLong(): void {
  remainder.unsigned = true;
  divisor.unsigned = true;
  let estimate = Math.max(0, Math.floor(remainder.toNumber() / divisor.toNumber()) - 1);
  remainder.sub(divisor.mul(estimate, quotient), remainder);
  while (compareWords(remainder, divisor) >= 0) {
    remainder.sub(divisor, remainder);
    estimate++;
  }
  Long.fromBits(estimate, 0, true, quotient);
}

/** Six digits at a time, without the sign. */
function magnitudeText(value: Long, radix: number): string {
  const group = Long.fromNumber(radix ** 6);
  const rest = value.isNegative() ? value.negate() : value.clone();
  rest.unsigned = true;
  let text = '';
  for (;;) {
    divide(rest, group);
    const digits = remainder.toNumber().toString(radix);
    if (quotient.isZero()) return digits + text;
    text = digits.padStart(6, '0') + text;
    quotient.clone(rest);
  }
}
