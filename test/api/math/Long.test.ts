/*
 * Compares 64-bit integers, signed and unsigned, with native big integers cut to 64 bits. Pairs of
 * values chosen around word and sign boundaries run through the operators, with and without a
 * target object for the result. Shifts, radix conversion, reading from numbers and the error cases
 * follow, and texts are accepted as operands too.
 */
import { describe, expect, it } from 'vitest';
import { Long } from '../../../src/api/math/Long';

const MIN = '-9223372036854775808';
const values = [
  '0',
  '1',
  '-1',
  '2',
  '7',
  '-7',
  '255',
  '65536',
  '-65537',
  '16777216',
  '4294967295',
  '4294967296',
  '-4294967297',
  '9007199254740993',
  '1234567890123456789',
  '-1234567890123456789',
  '4611686018427387904',
  '9223372036854775807',
  MIN,
];

describe('Long', () => {
  it.each([false, true])('calculates like exact 64-bit integers, unsigned: %s', (unsigned) => {
    // Results wrap around at 64 bits: signed MIN / -1 is 2 ** 63, which comes out as MIN again.
    const wrap = (value: bigint) => (unsigned ? BigInt.asUintN(64, value) : BigInt.asIntN(64, value));
    // Negative texts turn into their unsigned twins here, so -1 is tested as 18446744073709551615.
    const texts = unsigned ? values.map((text) => String(BigInt.asUintN(64, BigInt(text)))) : values;
    for (const left of texts) {
      for (const right of texts) {
        const a = Long.fromString(left, unsigned);
        const b = Long.fromString(right, unsigned);
        const [x, y] = [BigInt(left), BigInt(right)];
        const expected = [x + y, x - y, x * y, x & y, x ^ y, ...(y ? [x / y, x % y] : [])].map((v) => String(wrap(v)));
        const names = ['add', 'sub', 'mul', 'and', 'xor', ...(y ? (['div', 'mod'] as const) : [])] as const;
        expect(
          names.map((name) => a[name](b).toString()),
          `${left}, ${right}`,
        ).toEqual(expected);
        // The second argument receives the result; a fresh clone per name leaves b intact for the
        // next one.
        expect(names.map((name) => Long.fromAny(a)[name](b, b.clone()).toString())).toEqual(expected);
        for (const name of names) {
          // Operand and target are one object here, so a method has to finish reading its operand
          // before it writes any word of the result.
          const target = b.clone();
          expect(a[name](target, target)).toBe(target);
          expect(target.toString()).toBe(a[name](b).toString());
        }
        expect(a.compare(b)).toBe(x < y ? -1 : x > y ? 1 : 0);
      }
    }
    for (const text of texts) {
      // Only the low six bits of a shift count matter: 64 shifts by 0, as the mask below expects.
      for (const n of [0, 1, 31, 32, 33, 63, 64]) {
        const a = Long.fromString(text, unsigned);
        const [x, by] = [BigInt(text), BigInt(n & 63)];
        expect(a.shiftLeft(n).toString()).toBe(String(wrap(x << by)));
        expect(a.shiftRight(n).toString()).toBe(String(x >> by));
        // The bits are read as unsigned before the shift, so zeros move in from the left even for
        // negative values.
        expect(a.shiftRightUnsigned(n).toString()).toBe(String(wrap(BigInt.asUintN(64, x) >> by)));
      }
      for (const radix of [2, 10, 16, 36]) {
        const long = Long.fromString(BigInt(text).toString(radix), unsigned, radix);
        expect([long.toString(), long.toString(radix)]).toEqual([text, BigInt(text).toString(radix)]);
      }
      expect(Long.fromString(text, unsigned).toNumber()).toBe(Number(text));
    }
    expect(Long.MIN_VALUE.toString()).toBe(MIN);
    expect([Long.fromInt(5).toNumber(), Long.fromInt(-5).toNumber()]).toEqual([5, -5]);
  });

  // Fractions are cut off toward zero, finite numbers out of range stop at the nearest bound, and
  // NaN becomes 0.
  it.each([
    [2 ** 64, true, '18446744073709551615'],
    [-5, true, '0'],
    [1e300, false, '9223372036854775807'],
    [-1e300, false, MIN],
    [-(2 ** 33) - 1.5, false, '-8589934593'],
    [Number.NaN, false, '0'],
    [Number.POSITIVE_INFINITY, true, '0'],
  ])('takes the number %d (unsigned: %s) as %s', (value, unsigned, text) => {
    expect(Long.fromNumber(value, unsigned).toString()).toBe(text);
  });

  it('keeps the words of hexadecimal texts and of 32-bit integers', () => {
    const words = (long: Long) => [long.high, long.low];
    expect(words(Long.fromString('0xFFFFFFFF00000001', true, 16))).toEqual([-1, 1]);
    expect(words(Long.fromInt(-1, true))).toEqual([-1, -1]);
    expect(words(Long.fromInt(300, true))).toEqual([0, 300]);
    // Both requests return the same object, so writing into such a value would change it for its
    // other holders.
    expect(Long.fromInt(5)).toBe(Long.fromInt(5));
  });

  it('refuses what it cannot read or divide', () => {
    expect(() => Long.fromString('')).toThrow('empty string');
    expect(() => Long.fromString('1-2')).toThrow('interior hyphen');
    expect(() => Long.fromString('12', 40)).toThrow('radix');
    expect(() => Long.ONE.toString(1)).toThrow('radix');
    expect(() => Long.ONE.div(0)).toThrow('division by zero');
  });
});

it('takes a text as an operand', () => {
  const ten = Long.fromInt(10);
  expect([ten.add('123'), ten.mul('-12345678901'), ten.sub('100000000000000000')].map(String)).toEqual([
    '133',
    '-123456789010',
    '-99999999999999990',
  ]);
});
