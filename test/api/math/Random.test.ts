/*
 * Holds two seeded generators to fixed sequences, so that the same seed keeps giving the same
 * results. The 64-bit generator is also checked for reuse of its state after being destroyed, and
 * for drawing evenly placed ends in either order.
 */
import { describe, expect, it } from 'vitest';
import { Long } from '../../../src/api/math/Long';
import { Random } from '../../../src/api/math/Random';
import { Random64 } from '../../../src/api/math/Random64';

describe('Random', () => {
  it('repeats its sequence exactly', () => {
    const reals = new Random();
    expect([1, 1, 1].map((range) => reals.randBySeed(range))).toEqual([0.21132115912208504, 0.7094221536351166, 0.5467721193415638]);
    const dice = new Random();
    // These rolls follow the three reals above: 0.211 * 6 + 1 gives 2, 0.709 gives 5 and 0.547
    // gives 4. Equal ends use up no draw, or the last roll would differ.
    expect([dice.random(1, 6), dice.random(6, 1), dice.random(5, 5), dice.random(1, 6)]).toEqual([2, 5, 5, 4]);
    const late = new Random().setSeed(1700000000000);
    late.randBySeed(1);
    expect(late.randomSeed).toBe(9296);
    expect(Random.publicRandom).toBe(Random.publicRandom);
  });
});

describe('Random64', () => {
  const outputs = (generator: Random64) => [0, 1, 2].map(() => generator.randomByMod(Long.MAX_UNSIGNED_VALUE).toString());
  const reference = ['14514284786278117030', '4620546740167642908', '13109570281517897720'];

  it('gives the reference outputs, also with the state of a destroyed generator', () => {
    const first = new Random64(5489);
    expect(outputs(first)).toEqual(reference);
    for (let i = 0; i < 400; i++) first.random(0, 9);
    first.destroy();
    first.destroy();
    // The state was given back twice. If it were handed out twice as well, these two would share
    // it, and drawing from the third first would spoil the second.
    const [second, third] = [new Random64(Long.fromInt(5489)), new Random64(7)];
    expect(outputs(third)).not.toEqual(reference);
    expect(outputs(second)).toEqual(reference);
    Random64.clearMTList();
  });

  it('draws whole numbers between two ends in any order', () => {
    const [up, down] = [new Random64(1), new Random64(1)];
    const drawn = Array.from({ length: 200 }, () => up.random(1, 6));
    expect([...new Set(drawn)].sort()).toEqual([1, 2, 3, 4, 5, 6]);
    expect(drawn.map(() => down.random(6, 1))).toEqual(drawn);
    expect(up.random(3, 3)).toBe(3);
  });
});
