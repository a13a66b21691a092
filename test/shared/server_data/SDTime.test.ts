/*
 * Pins the fixture player's seven heroes and his 50,000 of resource 1025.
 */
import { expect, test } from 'vitest';
import { fixturePlayer } from '../../support/player';

test('x', () => {
  const p = fixturePlayer();
  expect(p.heroMgr.hero.size()).toBe(7);
  expect(JSON.parse(p.stringify(true)).res[1025]).toBe(50000);
});
