import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import type { Browser } from 'playwright-core';
import { afterAll, expect, test } from 'vitest';
import { openBrowser } from '../../tools/browser';
import { exportTables } from '../../tools/exportTables';
import { addManifest, buildPage } from '../../tools/page';
import { empty } from '../../tools/release';
import { openServer } from './openServer';
import { ScriptedShell } from './ScriptedShell';

const WEB = 'https://files.example/';
const PHONE = 'Mozilla/5.0 (Linux; Android 13) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0 Mobile Safari/537.36';
const [PACKED, PUBLISHED] = ['.build/app/packed', '.build/app/published'];

declare global {
  /** All that was drawn since the page has started. */
  var drawn: string;
}

const server = await openServer();
let browser: Browser | undefined;
afterAll(async () => {
  await browser?.close();
  server.close();
});

function change(file: string, from: string, to: string): void {
  const text = readFileSync(`${PUBLISHED}/${file}`, 'utf8');
  expect(text).toContain(from);
  writeFileSync(`${PUBLISHED}/${file}`, text.replaceAll(from, to));
}

test('the app asks for a new package when it is too old, else it updates itself and starts again', async () => {
  await exportTables();
  await buildPage(PACKED);
  empty(PUBLISHED);
  cpSync(PACKED, PUBLISHED, { recursive: true });
  addManifest(PACKED, WEB);
  const { version } = JSON.parse(readFileSync(`${PUBLISHED}/files/project.manifest`, 'utf8'));
  change('files/project.manifest', version, `${version}.1`);
  change('files/prefabs/login/login.ui', '进入游戏', '推门');
  change('main.js', '版本：', '版次：');
  addManifest(PUBLISHED, WEB);

  browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 375, height: 667 }, userAgent: PHONE });
  const errors: string[] = [];
  const downloads: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  await page.route(`${WEB}**`, (route) => {
    const file = route.request().url().slice(WEB.length);
    downloads.push(file);
    return route.fulfill({ body: readFileSync(`${PUBLISHED}/${file}`), headers: { 'access-control-allow-origin': '*' } });
  });
  // Chromium would not let such a page reach this machine.
  await page.route(`${server.settings.serverUrl}**`, async (route) => route.fulfill({ response: await route.fetch() }));
  await page.addInitScript(() => {
    globalThis.drawn = '';
    const { fillText } = CanvasRenderingContext2D.prototype;
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) {
      globalThis.drawn += text;
      fillText.call(this, text, ...place);
    };
  });
  const seen = (text: string): Promise<unknown> =>
    page.waitForFunction((chars) => chars.every((char) => globalThis.drawn?.includes(char)), [...text], { timeout: 60_000 });

  const shell = new ScriptedShell(PACKED);
  shell.files.set('/app/settings.json', Buffer.from(JSON.stringify(server.settings)).toString('base64'));
  Object.assign(shell.answers, { get_game_version: ['0.9.0'], sdk_init: ['success'] });
  await shell.surround(page);
  await page.goto(ScriptedShell.page);
  await seen('请下载新的安装包');
  expect(downloads).toEqual([]);

  shell.answers['get_game_version'] = ['1.0.0'];
  await page.reload();
  await seen('推门版次');
  const changed = ['files/prefabs/login/login.ui', 'main.js'];
  expect(downloads).toEqual(['files/project.manifest', ...changed, 'files/project.manifest']);
  expect(shell.calls).toContain('sdk/MyBrisalBridge sdk_init');
  expect(errors).toEqual([]);
}, 300_000);
