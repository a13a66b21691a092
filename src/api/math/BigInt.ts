const BASE = 0x10000;

export type BigIntLike = BigInt | string | number;

/**
 * A whole number of any size: a sign and 16-bit digits, the lowest first, so that products stay exact in plain reals.
 * What has no result (a text without digits, a division by zero) gives null.
 */
// biome-ignore lint/suspicious/noShadowRestrictedNames: the framework's name for it, older than the language's own
export class BigInt {
  readonly digits: number[];
  /** Digits in use; a normalised value has no leading zeros, and zero has none at all. */
  len: number;
  /** True for zero and above. */
  sign: boolean;

  constructor(len = 0, sign = true) {
    this.digits = new Array<number>(len).fill(0);
    this.len = len;
    this.sign = sign;
  }

  static fromInt(value: number): BigInt {
    const size = Math.abs(Math.trunc(value));
    return fromDigits([size % BASE, Math.floor(size / BASE)], value >= 0);
  }

  /** Without a radix the text's prefix tells it: 0x, 0b, or 0 for octal. Reading ends at the first character that is no digit. */
  static fromString(text: string, radix?: number): BigInt | null {
    const [, sign, body] = /^([+-]?)(.*)$/s.exec(text) as unknown as [string, string, string];
    const base = radix ?? (/^0x/i.test(body) ? 16 : /^0b/i.test(body) ? 2 : body[0] === '0' ? 8 : 10);
    const prefix = (base === 16 && /^0x/i.test(body)) || (base === 2 && /^0b/i.test(body)) ? 2 : 0;
    const digits: number[] = [];
    let at = prefix;
    for (; at < body.length; at++) {
      const digit = '0123456789abcdef'.indexOf(body[at].toLowerCase());
      if (digit < 0 || digit >= base) break;
      scale(digits, base, digit);
    }
    return at === prefix ? null : fromDigits(digits, sign !== '-');
  }

  static fromAny(value: unknown): BigInt | null {
    if (value instanceof BigInt) return value;
    if (typeof value === 'string') return BigInt.fromString(value);
    if (typeof value !== 'number' || !Number.isFinite(value)) return new BigInt();
    if (Math.abs(value) <= 0x7fffffff) return BigInt.fromInt(value);
    const [mantissa, exponent = '0'] = String(value).split('e') as [string, string?];
    const [whole, fraction = ''] = mantissa.split('.') as [string, string?];
    return BigInt.fromString(exponent === '0' ? whole : whole + fraction.padEnd(Number(exponent), '0'), 10);
  }

  static plus(a: BigIntLike, b: BigIntLike): BigInt | null {
    return withBoth(a, b, (x, y) => BigInt.add(x, y, true));
  }

  static minus(a: BigIntLike, b: BigIntLike): BigInt | null {
    return withBoth(a, b, (x, y) => BigInt.add(x, y, false));
  }

  static mul(a: BigIntLike, b: BigIntLike): BigInt | null {
    return withBoth(a, b, multiply);
  }

  /** The quotient, cut towards zero. */
  static div(a: BigIntLike, b: BigIntLike): BigInt | null {
    return withBoth(a, b, (x, y) => BigInt.divmod(x, y, false));
  }

  /** The floored remainder, which has the sign of the divisor. */
  static mod(a: BigIntLike, b: BigIntLike): BigInt | null {
    return withBoth(a, b, (x, y) => BigInt.divmod(x, y, true));
  }

  /** −1, 0 or 1. */
  static cmp(a: BigIntLike, b: BigIntLike): number | null {
    return withBoth(a, b, (x, y) => {
      if (x.sign !== y.sign) return x.sign ? 1 : -1;
      return x.sign ? compareDigits(x, y) : compareDigits(y, x);
    });
  }

  /** a + b when `plus` is set, else a − b. */
  static add(a: BigInt, b: BigInt, plus: boolean): BigInt {
    const signOfB = b.sign === plus;
    if (a.sign !== signOfB) return signOfB ? BigInt.subInternal(b, a) : BigInt.subInternal(a, b);

    const sum: number[] = [];
    let carry = 0;
    for (let i = 0; i < Math.max(a.len, b.len); i++) {
      carry += digitAt(a, i) + digitAt(b, i);
      sum.push(carry % BASE);
      carry = Math.floor(carry / BASE);
    }
    return fromDigits([...sum, carry], a.sign);
  }

  /** |a| − |b|. */
  static subInternal(a: BigInt, b: BigInt): BigInt {
    const sign = compareDigits(a, b) >= 0;
    const [larger, smaller] = sign ? [a, b] : [b, a];
    const difference: number[] = [];
    let borrow = 0;
    for (let i = 0; i < larger.len; i++) {
      const digit = digitAt(larger, i) - digitAt(smaller, i) - borrow;
      borrow = digit < 0 ? 1 : 0;
      difference.push(digit + borrow * BASE);
    }
    return fromDigits(difference, sign);
  }

  static divmod(a: BigInt, b: BigInt, wantRemainder: boolean): BigInt | null {
    const [dividend, divisor] = [a.clone().norm(), b.clone().norm()];
    if (divisor.len === 0) return null;
    const [quotient, rest] = divide(dividend.digits, divisor.digits);
    if (!wantRemainder) return fromDigits(quotient, a.sign === b.sign);
    const remainder = fromDigits(rest, a.sign);
    return remainder.len > 0 && a.sign !== b.sign ? BigInt.add(remainder, b, true) : remainder;
  }

  /** The text in radix 2, 8, 10 or 16. */
  toString(radix = 10): string {
    const digits = this.digits.slice(0, this.len);
    let text = '';
    while (digits.length > 0) {
      text =
        shortDivide(digits, radix ** 4)
          .toString(radix)
          .padStart(4, '0') + text;
      if (digits.at(-1) === 0) digits.pop();
    }
    text = text.replace(/^0+/, '');
    return text ? (this.sign ? '' : '-') + text : '0';
  }

  toNumber(): number {
    let value = 0;
    for (let i = this.len - 1; i >= 0; i--) value = value * BASE + this.digits[i];
    return this.sign ? value : -value;
  }

  clone(): BigInt {
    const copy = new BigInt(0, this.sign);
    copy.digits.push(...this.digits.slice(0, this.len));
    copy.len = this.len;
    return copy;
  }

  /** Drops leading zero digits, here and now. */
  norm(): this {
    while (this.len > 0 && this.digits[this.len - 1] === 0) this.len--;
    this.digits.length = this.len;
    if (this.len === 0) this.sign = true;
    return this;
  }

  uminus(): BigInt {
    const copy = this.clone();
    copy.sign = !copy.sign;
    return copy.norm();
  }
}

function withBoth<T>(a: BigIntLike, b: BigIntLike, operation: (a: BigInt, b: BigInt) => T): T | null {
  const x = BigInt.fromAny(a);
  const y = BigInt.fromAny(b);
  return x && y && operation(x, y);
}

function fromDigits(digits: readonly number[], sign: boolean): BigInt {
  const value = new BigInt(0, sign);
  for (const digit of digits) value.digits.push(digit);
  value.len = digits.length;
  return value.norm();
}

function digitAt(value: BigInt, index: number): number {
  return index < value.len ? value.digits[index] : 0;
}

/** Orders by magnitude. */
function compareDigits(a: BigInt, b: BigInt): number {
  for (let i = Math.max(a.len, b.len) - 1; i >= 0; i--) {
    const difference = digitAt(a, i) - digitAt(b, i);
    if (difference !== 0) return Math.sign(difference);
  }
  return 0;
}

/** digits × factor + carry, in place; grows by a digit when it has to. */
function scale(digits: number[], factor: number, carry = 0): void {
  for (let i = 0; i < digits.length; i++) {
    const value = digits[i] * factor + carry;
    digits[i] = value % BASE;
    carry = Math.floor(value / BASE);
  }
  if (carry > 0) digits.push(carry);
}

/** Leaves the quotient in the digits and returns the remainder. */
function shortDivide(digits: number[], divisor: number): number {
  let rest = 0;
  for (let i = digits.length - 1; i >= 0; i--) {
    const value = rest * BASE + digits[i];
    digits[i] = Math.floor(value / divisor);
    rest = value % divisor;
  }
  return rest;
}

function multiply(a: BigInt, b: BigInt): BigInt {
  const product = new Array<number>(a.len + b.len + 1).fill(0);
  for (let i = 0; i < a.len; i++) {
    let carry = 0;
    for (let k = 0; k <= b.len; k++) {
      carry += a.digits[i] * digitAt(b, k) + product[i + k];
      product[i + k] = carry % BASE;
      carry = Math.floor(carry / BASE);
    }
  }
  return fromDigits(product, a.sign === b.sign);
}

/** Quotient and remainder of two magnitudes without leading zeros, by long division. */
function divide(a: readonly number[], b: readonly number[]): [quotient: number[], remainder: number[]] {
  const rest = [...a];
  if (a.length < b.length) return [[], rest];
  if (b.length === 1) {
    const remainder = shortDivide(rest, b[0]);
    return [rest, [remainder]];
  }
  // A large top digit of the divisor makes each estimated digit at most a little too high.
  const factor = Math.floor(BASE / ((b.at(-1) as number) + 1));
  const divisor = [...b];
  scale(divisor, factor);
  scale(rest, factor);
  if (rest.length === a.length) rest.push(0);

  const quotient: number[] = [];
  const size = divisor.length;
  const top = divisor[size - 1];
  for (let at = rest.length - size - 1; at >= 0; at--) {
    const upper = rest[at + size];
    let digit = upper === top ? BASE - 1 : Math.floor((upper * BASE + rest[at + size - 1]) / top);
    addScaled(rest, divisor, at, -digit);
    while (rest[at + size] < 0) {
      digit--;
      addScaled(rest, divisor, at, 1);
    }
    quotient[at] = digit;
  }
  rest.length = size;
  shortDivide(rest, factor);
  return [quotient, rest];
}

/** target += divisor × factor, from position `at` on; only the digit behind the divisor's last may become negative. */
function addScaled(target: number[], divisor: readonly number[], at: number, factor: number): void {
  let carry = 0;
  for (let i = 0; i < divisor.length; i++) {
    const value = target[at + i] + divisor[i] * factor + carry;
    carry = Math.floor(value / BASE);
    target[at + i] = value - carry * BASE;
  }
  target[at + divisor.length] += carry;
}
