/*
 * Checks which source random() draws from once the game has started with given settings.
 */
import { expect, test, vi } from 'vitest';
import { Random } from '../../../src/api/math/Random';
import { useSettings } from '../../../src/api/net/settings';
import { random, setRandomSource } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { DEVELOPED, RELEASED } from '../../support/server';
import '../../../src/game/GameInterface';

test('released programs draw all chance from one seeded generator, those of developers from the device', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  for (const [settings, isSeeded] of [
    [RELEASED, true],
    [DEVELOPED, false],
  ] as const) {
    setRandomSource(null);
    useSettings(settings);
    const t = await startHeadless({ scene: 'game' });
    t.step();
    // A second generator with the same seed foretells the next draw without advancing the shared
    // one, so it must be built before random() is called.
    const same = new Random(Random.publicRandom.randomSeed).randBySeed(1);
    expect(random() === same).toBe(isSeeded);
  }
  setRandomSource(null);
});
