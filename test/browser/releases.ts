import { readFileSync, writeFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';

declare global {
  /** All that was drawn since the page has started. */
  var drawn: string;
}

/** Makes the release in this folder another one. */
export function change(folder: string, file: string, from: string, to: string): void {
  const text = readFileSync(`${folder}/${file}`, 'utf8');
  expect(text).toContain(from);
  writeFileSync(`${folder}/${file}`, text.replaceAll(from, to));
}

/** Before the page opens. Then each text can be waited for until all its characters were drawn. */
export async function noteTexts(page: Page): Promise<(text: string) => Promise<unknown>> {
  await page.addInitScript(() => {
    globalThis.drawn = '';
    const { fillText } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
      globalThis.drawn += text;
      fillText.call(this, text, ...place);
    };
  });
  return (text) => page.waitForFunction((chars) => chars.every((char) => globalThis.drawn?.includes(char)), [...text], { timeout: 60_000 });
}
