/*
 * Bundles the page script into a single file, runs it in a browser and returns the two medians it
 * has measured. Packages are resolved from the folder that `./packages` fills when it is imported.
 * The order matters: the bundle must be on disk before it is read into the page, and the figures
 * can be fetched only after the script has set them.
 */
import { readFileSync } from 'node:fs';
import { rolldown } from 'rolldown';
import { openBrowser } from '../../tools/browser';
import { constants } from '../../tools/constants.mjs';
import { PEERS } from './packages';

/** Median milliseconds of a frame in the browser: ours, then the other renderer's. */
export async function drawInPage(): Promise<[ours: number, theirs: number]> {
  const file = '.build/peers/page.js';
  const build = await rolldown({
    input: 'bench/peers/page.ts',
    platform: 'browser',
    resolve: { modules: [`${PEERS}/node_modules`] },
    transform: { define: constants(false) },
    onLog: () => {},
  });
  await build.write({ file, codeSplitting: false, minify: true });
  await build.close();
  const browser = await openBrowser();
  const page = await browser.newPage();
  await page.addScriptTag({ content: readFileSync(file, 'utf8'), type: 'module' });
  // The script sets `times` as its last act, so its presence means that both renderers are done.
  // Waiting ends with an error after two minutes.
  await page.waitForFunction('globalThis.times', null, { timeout: 120_000 });
  const times = await page.evaluate<[number, number]>('globalThis.times');
  await browser.close();
  return times;
}
