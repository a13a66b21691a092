// From opening the page of a release to its login screen, and from the tap on "enter" there until a returning player can use the
// mansion; at full speed and with the processor at a sixth of it.
import { rmSync } from 'node:fs';
import type { CDPSession, Page } from 'playwright-core';
import { listen } from '../server/front';
import { LocalServer } from '../server/LocalServer';
import { ServerPlatform } from '../server/ServerPlatform';
import { useSettings } from '../src/api/net/settings';
import { usePlatform } from '../src/engine/platform/platform';
import { samplePlayer } from '../src/samples/player';
import { loadTables } from '../test/support/tables';
import { openBrowser } from '../tools/browser';
import { buildProgram } from '../tools/bundle';
import { exportTables } from '../tools/exportTables';
import { serveRelease } from '../tools/serveRelease';
import type { StartPage } from './start/page';
import '../server/handlers';

const FOLDER = '.build/start';
const RUNS = 3;
/**
 * Into the mansion: by the rules of the game the loading bar runs for 1.8 s, in which everything can be loaded; then the home
 * screen is built. A slow processor also has to paint what belongs to this player alone, more than a second of work at full speed.
 */
const GOALS = [
  { rate: 1, login: 1.2, mansion: 3 },
  { rate: 6, login: 3, mansion: 8 },
];
const WAYS = [
  ['login', 'to the login screen'],
  ['mansion', 'from "enter" into the mansion'],
] as const;
const ACCOUNT = 'bench';

usePlatform(new ServerPlatform());
loadTables();
await exportTables();
const game = new LocalServer();
game.roles.add(ACCOUNT, 's1', samplePlayer(Date.now()));
const { port, close } = await listen(game, 0);
const settings = { serverUrl: `http://localhost:${port}/`, scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
useSettings(settings);

rmSync(FOLDER, { recursive: true, force: true });
await buildProgram(FOLDER, 'bench/start/page.ts');
const { address, close: closePage } = await serveRelease(FOLDER, settings);
const browser = await openBrowser();

/** Seconds that have gone by, and those in which the page's thread has worked: a busy machine adds less to them. */
interface Way {
  took: number;
  worked: number;
}

async function workOf(client: CDPSession): Promise<number> {
  const { metrics } = await client.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0;
}

async function tap(page: Page, name: string): Promise<void> {
  const [x, y] = await page.evaluate((name) => (globalThis as unknown as StartPage).placeOf(name), name);
  await page.mouse.click(x, y);
}

const when = (page: Page, what: keyof StartPage['times']): Promise<number> =>
  page
    .waitForFunction((what) => (globalThis as unknown as Partial<StartPage>).times?.[what], what, { timeout: 120_000 })
    .then((found) => found.jsonValue() as Promise<number>);

async function play(rate: number): Promise<{ login: Way; mansion: Way }> {
  const page = await browser.newPage({ viewport: { width: 375, height: 667 } });
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable', { timeDomain: 'threadTicks' });
  await client.send('Emulation.setCPUThrottlingRate', { rate });
  await page.goto(address);
  const login = { took: (await when(page, 'shownAt')) / 1000, worked: await workOf(client) };

  // The player takes his time. How much has come until a hasty one enters, only an idle machine could tell.
  await page.waitForFunction(() => (globalThis as unknown as StartPage).isLoaded(), null, { timeout: 120_000 });
  await page.evaluate((account) => (globalThis as unknown as StartPage).fillIn(account), ACCOUNT);
  await tap(page, 'btn_game');
  await page.waitForFunction(() => (globalThis as unknown as StartPage).canEnter(), null, { timeout: 120_000 });
  const before = await workOf(client);
  await tap(page, 'btn_game');
  const enteredAt = await when(page, 'enteredAt');
  const mansion = { took: (enteredAt - (await when(page, 'tappedAt'))) / 1000, worked: (await workOf(client)) - before };
  await page.close();
  return { login, mansion };
}

for (const { rate, ...goals } of GOALS) {
  const runs: Awaited<ReturnType<typeof play>>[] = [];
  for (let i = 0; i < RUNS; i++) runs.push(await play(rate));
  for (const [way, name] of WAYS) {
    const { took, worked } = runs.map((run) => run[way]).sort((a, b) => a.took - b.took)[RUNS >> 1];
    const note = `${took <= goals[way] ? 'within' : 'OVER'} ${goals[way]} s; ${worked.toFixed(2)} s of work in the page's thread`;
    console.log(`  ${(name + (rate > 1 ? `, processor at 1/${rate}` : '')).padEnd(52)} ${took.toFixed(2).padStart(12)} s  ${note}`);
  }
}
await browser.close();
closePage();
close();
game.stop();
