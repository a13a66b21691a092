import { afterAll, beforeAll, expect, test } from 'vitest';
import { drawnText } from '../../src/engine/render/drawList';
import { startHeadless } from '../../src/engine/testing';
import { type OpenGame, openGame } from './openGame';

let opened: OpenGame;
beforeAll(async () => {
  opened = await openGame({ query: '?scene=hello' });
}, 60_000);
afterAll(() => opened?.close());

test('the page draws what the same scene draws without a display, and its button counts', async () => {
  const t = await startHeadless({ scene: 'hello' });
  t.step();
  const { page } = opened;
  const shown = await page.evaluate(() => {
    driver.step();
    return driver.drawn().map(({ kind, texture, node }) => `${kind} ${node.name} ${texture}`);
  });
  expect(shown).toEqual(t.drawn().map(({ kind, texture, node }) => `${kind} ${node.name} ${texture}`));
  expect(drawnText(t.drawn())).toContain('"点了 0 次"');

  await page.mouse.click(187, 393);
  const label = await page.evaluate(() => {
    driver.step();
    return driver.find('Canvas/btn/text').get(game.TextLabel)?.text;
  });
  expect(label).toBe('点了 1 次');
  expect(opened.errors).toEqual([]);
  t.stop();
}, 60_000);
