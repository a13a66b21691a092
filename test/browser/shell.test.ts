/*
 * Builds the app twice, once as the installed package and once as an edited, newer release, and
 * starts the package in a phone-sized page behind a scripted shell. The release is served by
 * intercepted requests that also record which files were fetched. The same page is then reloaded
 * with other shell answers and newer files, so each start continues from what the start before has
 * left.
 */
import { cpSync, readFileSync } from 'node:fs';
import type { Browser } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import { openBrowser } from '../../tools/browser';
import { exportTables } from '../../tools/exportTables';
import { addManifest, buildPage } from '../../tools/page';
import { empty } from '../../tools/release';
import { openServer } from './openServer';
import { change, noteTexts } from './releases';
import { ScriptedShell } from './ScriptedShell';

const WEB = 'https://files.example/';
const PHONE = 'Mozilla/5.0 (Linux; Android 13) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0 Mobile Safari/537.36';
const [PACKED, PUBLISHED] = ['.build/app/packed', '.build/app/published'];

const server = await openServer();
let browser: Browser | undefined;
afterAll(async () => {
  await browser?.close();
  server.close();
});

test('the app asks for a new package when it is too old, else it updates itself and starts again, each time', async () => {
  await exportTables();
  await buildPage(PACKED);
  empty(PUBLISHED);
  // The release begins as an exact copy, so only the edits below make it differ from the package.
  cpSync(PACKED, PUBLISHED, { recursive: true });
  addManifest(PACKED, WEB);
  const { version } = JSON.parse(readFileSync(`${PUBLISHED}/files/project.manifest`, 'utf8'));
  change(PUBLISHED, 'files/project.manifest', version, `${version}.1`);
  change(PUBLISHED, 'files/prefabs/login/login.ui', '进入游戏', '推门');
  change(PUBLISHED, 'main.js', '版本：', '版次：');
  // Has to follow the edits, so that it works on the files as they are served.
  addManifest(PUBLISHED, WEB);

  browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 375, height: 667 }, userAgent: PHONE });
  const errors: string[] = [];
  const downloads: string[] = [];
  /** On the way lies a cache that never asks twice. */
  const cache = new Map<string, Buffer>();
  page.on('pageerror', (error) => errors.push(String(error)));
  await page.route(`${WEB}**`, (route) => {
    const url = route.request().url();
    const [file] = url.slice(WEB.length).split('?');
    downloads.push(file);
    // The key is the whole address with its query, while the recorded name has none. A file
    // changed later under an unchanged address would still come back in its old form, so the third
    // start can only show the new text if the address differs.
    const body = cache.get(url) ?? readFileSync(`${PUBLISHED}/${file}`);
    cache.set(url, body);
    return route.fulfill({ body, headers: { 'access-control-allow-origin': '*' } });
  });
  // Chromium would not let such a page reach this machine.
  await page.route(`${server.settings.serverUrl}**`, async (route) => route.fulfill({ response: await route.fetch() }));
  const seen = await noteTexts(page);

  const shell = new ScriptedShell(PACKED);
  shell.files.set('/app/settings.json', Buffer.from(JSON.stringify(server.settings)).toString('base64'));
  // With 0.9.0 the app must stop at the request for a new package, before it has downloaded even
  // the manifest.
  Object.assign(shell.answers, { get_game_version: ['0.9.0'], sdk_init: ['success'] });
  await shell.surround(page);
  await page.goto(ScriptedShell.page);
  await seen('请下载新的安装包');
  expect(downloads).toEqual([]);

  shell.answers['get_game_version'] = ['1.0.0'];
  await page.reload();
  await seen('推门版次');
  const changed = ['files/prefabs/login/login.ui', 'main.js'];
  // The first manifest leads to the two edited files and nothing else. The second comes from the
  // start after the update, which finds nothing more to fetch.
  expect(downloads).toEqual(['files/project.manifest', ...changed, 'files/project.manifest']);

  // The release goes from .1 to .2, so this update is applied on top of an earlier one and not on
  // the bare package.
  change(PUBLISHED, 'files/project.manifest', `${version}.1`, `${version}.2`);
  change(PUBLISHED, 'files/prefabs/login/login.ui', '推门', '跨过门槛');
  addManifest(PUBLISHED, WEB);
  await page.reload();
  await seen('跨过门槛');
  expect(shell.calls).toContain('sdk/MyBrisalBridge sdk_init');
  expect(errors).toEqual([]);
}, 300_000);
