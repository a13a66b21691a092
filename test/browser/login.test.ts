import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import { useSettings } from '../../src/api/net/settings';
import type { SceneNode } from '../../src/engine';
import { usePlatform } from '../../src/engine/platform/platform';
import { exportTables } from '../../tools/exportTables';
import { loadTables } from '../support/tables';
import { type OpenGame, openGame } from './openGame';
import '../../server/handlers';

/** The program may not keep a frame waiting for longer. */
const MOST_MS = 50;

const server = new LocalServer();
const settings = { serverUrl: '', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
let opened: OpenGame;
let stopServer = (): void => {};

beforeAll(async () => {
  usePlatform(new ServerPlatform());
  loadTables();
  const { port, close } = await listen(server, 0);
  stopServer = close;
  settings.serverUrl = `http://localhost:${port}/`;
  useSettings(settings);
  await exportTables();
  opened = await openGame({ settings, isFree: true });
}, 180_000);
afterAll(async () => {
  await opened?.close();
  stopServer();
});

declare global {
  /** Lengths of the frames so far, in milliseconds. */
  var frameLengths: number[];
}

/** Measures what the program does in each frame. What a graphics processor does elsewhere is left out. */
function measureFrames(): void {
  const nothing = (): void => {};
  Object.assign(WebGL2RenderingContext.prototype, { texImage2D: nothing, texSubImage2D: nothing, drawElements: nothing });
  Object.assign(CanvasRenderingContext2D.prototype, { fillText: nothing, strokeText: nothing });
  const { app } = game;
  const step = app.step.bind(app);
  globalThis.frameLengths = [];
  app.step = (ms) => {
    const start = performance.now();
    step(ms);
    frameLengths.push(performance.now() - start);
  };
}

/** Middle of the front-most node that shows, by its name or its text, on the page; or null. */
function placeOf(name: string): [x: number, y: number] | null {
  const find = (node: SceneNode): SceneNode | null => {
    if (!node.active || !node.isValid) return null;
    for (const child of node.children.toReversed()) {
      const found = find(child);
      if (found) return found;
    }
    const text = (node.get(game.TextLabel) ?? node.get(game.RichText))?.text;
    return node.name === name || text?.includes(name) ? node : null;
  };
  const node = game.app.scene && find(game.app.scene.root);
  if (!node) return null;
  const { x, y } = node.toWorld(new game.Vector2((0.5 - node.anchorX) * node.width, (0.5 - node.anchorY) * node.height));
  return [x / 2, (game.display.height - y) / 2];
}

async function see(page: Page, name: string): Promise<[x: number, y: number]> {
  const place = await page.waitForFunction(placeOf, name, { timeout: 60_000 }).catch(async () => {
    await page.screenshot({ path: '.build/login.png' });
    throw new Error(`${name} never came: see .build/login.png`);
  });
  return (await place.jsonValue()) as [x: number, y: number];
}

/** Clicks on it once it stands still. */
async function click(page: Page, name: string): Promise<void> {
  let [x, y] = await see(page, name);
  for (let before = Number.NaN; before !== x + y; [x, y] = await see(page, name)) {
    before = x + y;
    await page.waitForTimeout(150);
  }
  await page.mouse.click(x, y);
  await page.waitForTimeout(100);
}

test('from the first page into the game, and again to another server', async () => {
  const { page, errors } = opened;
  await page.evaluate(measureFrames);
  await click(page, 'account');
  await page.keyboard.type('小明');
  await click(page, 'password');
  await page.keyboard.type('geheim');
  await click(page, 'btn_game');
  await see(page, '请阅读下方的用户协议和隐私政策，并勾选同意。');
  await click(page, 'user_prot');
  await see(page, '请使用真实、有效的信息注册');
  await page.waitForTimeout(400);
  await page.mouse.click(5, 300);
  await page.waitForTimeout(400);
  await click(page, 'toggle');
  await click(page, 'btn_game');
  await click(page, 'btn_skip');
  await see(page, 'player_name');

  const lengths = await page.evaluate(() => frameLengths);
  await page.reload();
  await page.waitForFunction(() => globalThis.game?.app.scene);
  await page.evaluate(measureFrames);
  await click(page, 'password');
  await page.keyboard.type('geheim');
  await click(page, 'toggle');
  await click(page, 'btn_game');
  await see(page, '欢迎来到武馆');
  await page.waitForTimeout(400);
  await page.mouse.click(5, 300);
  await click(page, 'select_server');
  await click(page, '1-10服');
  await click(page, '二区 华山论剑');
  await click(page, 'btn_game');
  await click(page, 'btn_skip');
  await see(page, 'player_name');
  expect(server.roles.all.map(({ account, serverId }) => `${account} ${serverId}`)).toEqual(['小明 s1', '小明 s2']);

  // Layouts that are still to be drawn are missing.
  expect(errors.filter((error) => !error.startsWith('Failed to load resource'))).toEqual([]);
  lengths.push(...(await page.evaluate(() => frameLengths)));
  const slow = lengths.filter((ms) => ms > MOST_MS);
  // Now and then the machine itself is busy.
  expect(slow.length / lengths.length, `${slow.map(Math.round)} ms`).toBeLessThan(0.1);
}, 300_000);
