/*
 * Opens the hello scene in a real browser and compares it with the same scene run without a
 * display, then tries the mouse and its wheel. Both tests use one page, opened once, so the second
 * finds the button as the first left it.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startHeadless } from '../../src/engine/testing';
import { type OpenGame, openGame } from './openGame';

let opened: OpenGame;
beforeAll(async () => {
  opened = await openGame({ query: '?scene=hello' });
}, 60_000);
// `opened` is still undefined if the start has failed.
afterAll(() => opened?.close());

test('the page draws what the same scene draws without a display, and its button hears the mouse', async () => {
  const t = await startHeadless({ scene: 'hello' });
  t.step();
  const { page } = opened;
  // This function runs on the page and can return only plain data, so both sides turn what they
  // drew into lines of text.
  const shown = await page.evaluate(() => {
    driver.step();
    const { PressButton, TextLabel } = game;
    const button = driver.find('Canvas/btn').get(PressButton);
    const label = driver.find('Canvas/btn/text').get(TextLabel);
    button?.clicks.push(() => label && (label.text = '点了 1 次'));
    return driver.drawn().map(({ kind, text, texture, node }) => `${kind} ${node.name} ${text ?? texture}`);
  });
  expect(shown).toEqual(t.drawn().map(({ kind, text, texture, node }) => `${kind} ${node.name} ${text ?? texture}`));

  await page.evaluate(() => {
    const label = driver.find('Canvas/btn/text').get(game.TextLabel);
    driver
      .find('Canvas/btn')
      .get(game.PressButton)
      ?.clicks.push(() => {
        if (label) label.text = '点了 1 次';
      });
  });
  // A point on the button, in page pixels. The scene then has to step before the label is read.
  await page.mouse.click(187, 173);
  const label = await page.evaluate(() => {
    driver.step();
    return driver.find('Canvas/btn/text').get(game.TextLabel)?.text;
  });
  expect(label).toBe('点了 1 次');
  expect(opened.errors).toEqual([]);
  t.stop();
}, 60_000);

test('a notch of the wheel is a whole turn, the parts of a swipe over a trackpad are as long as they are', async () => {
  const { page } = opened;
  await page.evaluate(() => {
    const turns: number[] = [];
    driver.find('Canvas/btn').on('wheel', ({ delta }) => void turns.push(delta));
    Object.assign(globalThis, { turns });
  });
  // The pointer must rest on the button, as the node beneath it hears the wheel.
  await page.mouse.move(187, 173);
  // The sign is reversed. 120 and -80 each give a whole turn, while small moves count in
  // sixtieths: 6 gives -0.1 and -15 gives 0.25.
  for (const pixels of [120, -80, 6, -15]) await page.mouse.wheel(0, pixels);
  // Mostly sideways, and expected to add no turn.
  await page.mouse.wheel(50, 6);
  await page.waitForFunction('turns.length > 3');
  expect(await page.evaluate('turns')).toEqual([-1, 1, -0.1, 0.25]);
});
