/*
 * Plays an update of a released page: one browser context opens the served release, the next
 * release is copied over it, and a second page of the same context opens. Network timings show
 * what the second page had to load, and the first page, still open, must get its old script from
 * the server. The steps depend on each other: both releases are ready before serving starts, and
 * the old page has drawn its texts before the copy.
 */
import { cpSync } from 'node:fs';
import { afterAll, expect, onTestFinished, test } from 'vitest';
import { openBrowser } from '../../tools/browser';
import { exportTables } from '../../tools/exportTables';
import { addSums, buildPage } from '../../tools/page';
import { empty } from '../../tools/release';
import { serveRelease } from '../../tools/serveRelease';
import { change, noteTexts } from './releases';

const [SERVED, NEXT] = ['.build/web/served', '.build/web/next'];

const browser = await openBrowser();
afterAll(() => browser.close());

test('returning players get the next release, load only what is new, and whoever is still there keeps his files', async () => {
  await exportTables();
  await buildPage(SERVED);
  empty(NEXT);
  // Both folders begin alike, so the two changes below are the whole difference between the
  // releases.
  cpSync(SERVED, NEXT, { recursive: true });
  change(NEXT, 'files/prefabs/login/login.ui', '进入游戏', '推门');
  change(NEXT, 'main.js', '版本：', '版次：');
  addSums(SERVED);
  addSums(NEXT);
  const { address, close } = await serveRelease(SERVED, { serverUrl: 'http://localhost/', scramblerKey: '0'.repeat(36) });
  onTestFinished(close);
  // Both pages belong to one context and share its cache; with a context each, the second would
  // load everything as a new player does.
  const player = await browser.newContext({ viewport: { width: 375, height: 667 } });
  const errors: string[] = [];
  player.on('weberror', (error) => errors.push(String(error.error())));

  const old = await player.newPage();
  const seenBefore = await noteTexts(old);
  await old.goto(address);
  await seenBefore('进入游戏版本');

  // The folder is not emptied first, so files of the old release stay unless the new one has a
  // file of the same name.
  cpSync(NEXT, SERVED, { recursive: true });
  const page = await player.newPage();
  const seen = await noteTexts(page);
  await page.goto(address);
  await seen('推门版次');
  const loaded = (): Promise<string[]> =>
    page.evaluate(() => {
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      // What comes from the cache has a transferSize of 0 and drops out.
      const names = files.filter(({ transferSize }) => transferSize).map(({ name }) => name.slice(location.href.length));
      // The sum is cut from each name, so that 'files/index-1a2b3c4d.txt' counts as
      // 'files/index.txt'.
      return names.filter((name) => !name.endsWith('.js')).map((name) => name.replace(/-\w{8}/, ''));
    });
  await expect.poll(loaded, { timeout: 30_000 }).toEqual(['settings.json', 'files/index.txt', 'files/small.txt']);

  const kept = await old.evaluate(async () => {
    const script = document.querySelector<HTMLScriptElement>('script[type=module]')?.src ?? '';
    // 'reload' passes by the browser's cache, so the text proves that the server still has the
    // file.
    return (await fetch(script, { cache: 'reload' })).text();
  });
  expect(kept).toContain('版本：');
  expect(errors).toEqual([]);
}, 120_000);
