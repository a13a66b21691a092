import type { Browser, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import { useSettings } from '../../src/api/net/settings';
import type { SceneNode } from '../../src/engine';
import { usePlatform } from '../../src/engine/platform/platform';
import { E_MsgCode } from '../../src/shared/enums';
import { exportTables } from '../../tools/exportTables';
import { loadTables } from '../support/tables';
import { type OpenGame, openGame } from './openGame';
import '../../server/handlers';

/** The program may not keep a frame waiting for longer: some 80 ms on a machine that has nothing else to do. */
const MOST_PIECES = 4;
const TABLES = '**/excel*';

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

/** What a graphics processor does elsewhere is left out of the times. */
function drawNothing(): void {
  const nothing = (): void => {};
  Object.assign(WebGL2RenderingContext.prototype, { texImage2D: nothing, texSubImage2D: nothing, drawElements: nothing });
  Object.assign(CanvasRenderingContext2D.prototype, { fillText: nothing, strokeText: nothing });
}

/** The same piece of work again and again: a busy machine takes longer for it, too. Code is slowest when it is new. */
function workBeside(): void {
  setInterval(function piece() {
    new Function(`let x = ${Math.random()}; for (let i = 0; i < 3e6; i++) x = Math.imul(x + i, 31); return x;`)();
  }, 300);
}

interface TraceEvent {
  name: string;
  args: { data?: { functionName?: string } };
  /** Microseconds in which the thread itself has worked: a busy machine adds little to them. */
  tdur?: number;
}

/** How long all takes that the page's thread does in one go meanwhile, the longest first, by the slowest piece of work. */
async function busyTimes(page: Page, play: () => Promise<void>): Promise<number[]> {
  await page.evaluate(workBeside);
  const browser = page.context().browser() as Browser;
  await browser.startTracing(page, { categories: ['devtools.timeline', 'v8.execute'] });
  await play();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  const runs = traceEvents.filter(({ name }) => ['FireAnimationFrame', 'FunctionCall', 'RunMicrotasks'].includes(name));
  const isPiece = ({ args }: TraceEvent): boolean => args.data?.functionName === 'piece';
  const times = (all: TraceEvent[]): number[] => all.map(({ tdur = 0 }) => tdur).sort((a, b) => b - a);
  const [slowest] = times(runs.filter(isPiece));
  return times(runs.filter((run) => !isPiece(run))).map((time) => time / slowest);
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
    await page.waitForTimeout(450);
  }
  await page.mouse.click(x, y);
  await page.waitForTimeout(100);
}

async function load(page: Page): Promise<void> {
  await page.reload();
  await page.waitForFunction(() => globalThis.game?.app.scene);
  await page.evaluate(drawNothing);
}

async function write(page: Page, row: string, text: string): Promise<void> {
  await click(page, row);
  await page.keyboard.type(text);
}

async function touchBeside(page: Page): Promise<void> {
  await page.waitForTimeout(600);
  await page.mouse.click(5, 300);
  await page.waitForTimeout(600);
}

/** Presses the game's button, and reads why it does not go on. */
async function refused(page: Page, why: string): Promise<void> {
  await click(page, 'btn_game');
  await see(page, why);
  await page.waitForFunction(`!(${placeOf})(${JSON.stringify(why)})`);
}

/** Each tap hurries a scene of the comic. */
async function readUntil(page: Page, name: string): Promise<void> {
  while (!(await page.evaluate(placeOf, name))) {
    await page.mouse.click(187, 400);
    await page.waitForTimeout(700);
  }
}

const roles = (): string[] => server.roles.all.map(({ account, serverId }) => `${account} ${serverId}`);

test('a new account reads the agreement, gets its role, watches the comic without a long frame, and arrives', async () => {
  const { page, errors } = opened;
  await load(page);
  const times = await busyTimes(page, async () => {
    await write(page, 'account', '小明');
    await write(page, 'password', 'geheim');
    await refused(page, '请阅读下方的用户协议和隐私政策，并勾选同意。');
    await click(page, 'user_prot');
    await see(page, '请使用真实、有效的信息注册');
    await touchBeside(page);
    await click(page, 'toggle');
    await click(page, 'btn_game');
    await see(page, 'btn_skip');
    await readUntil(page, 'page_2');
  });
  await readUntil(page, 'player_name');
  expect(roles()).toEqual(['小明 s1']);
  expect(errors.filter((error) => !error.startsWith('Failed to load resource'))).toEqual([]);
  expect(times.length).toBeGreaterThan(100);
  expect(times[0], `${times.slice(0, 10)} pieces of work`).toBeLessThanOrEqual(MOST_PIECES);
}, 300_000);

test('a returning player chooses his server and arrives, as developers speak and whatever goes wrong on the way', async () => {
  const { page } = opened;
  const { trouble } = server;
  settings.serverUrl = settings.serverUrl.replace('localhost', '127.0.0.1');
  await page.route(TABLES, (route) => route.abort());
  await load(page);

  // He has agreed before.
  await write(page, 'password', ' ');
  await refused(page, '请输入密码');
  await write(page, 'password', 'geheim');
  trouble.refusals.set('Login', E_MsgCode.FeatureLocked);
  await refused(page, '功能暂未解锁');
  trouble.refusals.clear();
  await page.route(`${settings.serverUrl}Login`, (route) => route.abort(), { times: 1 });
  await refused(page, '联网失败，请检查网络！');

  await click(page, 'btn_game');
  await see(page, '欢迎来到武馆');
  await touchBeside(page);
  await click(page, 'select_server');
  await click(page, '1-10服');
  await click(page, '二区 华山论剑');
  trouble.isDown = true;
  await click(page, 'btn_game');
  await see(page, '无法连接服务器');
  trouble.isDown = false;
  await page.waitForTimeout(1000);

  // Neither missing tables nor a line that is lost behind the loading screen, the comic or the mansion end the way.
  await click(page, 'btn_game');
  await see(page, '游戏数据加载失败');
  await dropLine();
  await page.unroute(TABLES);
  await click(page, 'btn_ok');
  await see(page, 'btn_skip');
  await dropLine();
  await click(page, 'btn_skip');
  await see(page, 'player_name');
  await dropLine();
  expect(roles()).toEqual(['小明 s1', '小明 s2']);

  trouble.isDown = true;
  server.dropLines();
  await see(page, '您已掉线，请重新登录');
  trouble.isDown = false;
  await click(page, 'btn_ok');
  await see(page, 'btn_game');
}, 300_000);

/** Until the player is back by himself. */
async function dropLine(): Promise<void> {
  const lost = new Set(server.sessions);
  server.dropLines();
  await expect.poll(() => [...server.sessions].some((one) => one.player && !lost.has(one)), { timeout: 20_000 }).toBe(true);
}
