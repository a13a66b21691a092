/*
 * Checks the project's own big integer against JavaScript's native one, which serves as the
 * reference. Operands from a seeded generator go through arithmetic, comparison and conversion to
 * text and number, so a failing pair comes back on the next run. Fixed tables cover how texts and
 * numbers are read, how signed division rounds, and that a copy owns its digits.
 */
import { describe, expect, it } from 'vitest';
import { BigInt as Big } from '../../../src/api/math/BigInt';
import { Random } from '../../../src/api/math/Random';

describe('BigInt', () => {
  it.each([
    ['0x1F', '31'],
    ['0755', '493'],
    ['0b101', '5'],
    ['-12x34', '-12'],
    ['+7', '7'],
    ['-0', '0'],
    ['', undefined],
    ['-', undefined],
    ['abc', undefined],
    [-5, '-5'],
    [1e21, `1${'0'.repeat(21)}`],
    [1.5e21, `15${'0'.repeat(20)}`],
    [-4294967296.75, '-4294967296'],
    [-2.9, '-2'],
    [{}, '0'],
  ])('reads %j as %s', (value, text) => {
    expect(Big.fromAny(value)?.toString()).toBe(text);
  });

  it('calculates exactly with numbers of any size and sign', () => {
    const random = new Random(7);
    const number = () => {
      // Zero and 0xffff are drawn about as often as a random 16-bit digit, so carries, borrows and
      // inner zeros turn up often.
      const digits = Array.from({ length: random.random(1, 9) }, () => [0, 0xffff, random.random(0, 0xffff)][random.random(0, 2)]);
      return digits.reduce((sum, digit) => sum * 65536n + BigInt(digit), 0n) * (random.random(0, 1) ? 1n : -1n);
    };
    for (let i = 0; i < 3000; i++) {
      const [x, y] = [number(), number()];
      const [a, b] = [Big.fromString(`${x}`) as Big, `${y}`];
      // The remainder takes the sign of the divisor: for -7 and 2, -1 + 2 gives 1; for 7 and -2, 1
      // - 2 gives -1.
      const floored = y && ((x % y) + y) % y;
      const found = [Big.plus(a, b), Big.minus(a, b), Big.mul(a, b), Big.div(a, b), Big.mod(a, b)].map(String);
      expect(found, `${x}, ${y}`).toEqual([x + y, x - y, x * y, y ? x / y : null, y ? floored : null].map(String));
      expect(Big.cmp(a, b)).toBe(x < y ? -1 : x > y ? 1 : 0);
      expect([2, 8, 16].map((radix) => a.toString(radix))).toEqual([2, 8, 16].map((radix) => x.toString(radix)));
      expect([a.toString(), a.toNumber() / Number(x || 1n)]).toEqual([`${x}`, x ? expect.closeTo(1, 12) : 0]);
    }
    expect([Big.div(-7, 2), Big.mod(-7, 2), Big.mod(7, -2), Big.mod(-5, 7), Big.div(-5, 7)].map(String)).toEqual([
      '-3',
      '1',
      '-1',
      '2',
      '0',
    ]);
  });

  it('copies without sharing digits', () => {
    const value = Big.fromInt(70000);
    value.clone().digits[0] = 1;
    expect([value.toString(), value.uminus().toString(), new Big(3, false).norm().toString()]).toEqual(['70000', '-70000', '0']);
  });
});
