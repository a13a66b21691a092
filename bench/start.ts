// From opening the page of a release to its login screen, from the tap on "enter" there until a returning player can use the mansion,
// and until twelve windows can be shown, with nothing kept by the browser: at full speed, with the processor at a sixth of it, and
// over a slow line.
import type { CDPSession, Page } from 'playwright-core';
import { listen } from '../server/front';
import { LocalServer } from '../server/LocalServer';
import { ServerPlatform } from '../server/ServerPlatform';
import { useSettings } from '../src/api/net/settings';
import { usePlatform } from '../src/engine/platform/platform';
import { samplePlayer } from '../src/samples/player';
import { loadTables } from '../test/support/tables';
import { openBrowser } from '../tools/browser';
import { exportTables } from '../tools/exportTables';
import { addSums, buildPage } from '../tools/page';
import { serveRelease } from '../tools/serveRelease';
import type { StartPage } from './start/page';
import '../server/handlers';

const FOLDER = '.build/start';
const RUNS = 3;
/**
 * Into the mansion: by the rules of the game the loading bar runs for 1.8 s, in which everything can be loaded; then the home
 * screen is built. A slow processor also has to paint what belongs to this player alone, more than a second of work at full speed.
 */
const GOALS: Conditions[] = [
  { name: '', login: 1.2, mansion: 3, windows: 1 },
  { name: ', processor at 1/6', rate: 6, login: 3, mansion: 6, windows: 4 },
  { name: ', 300 ms and 4 Mbit/s away', line: { latency: 300, bytes: 4e6 / 8 }, login: 2, mansion: 4, windows: 1.5 },
];
const WAYS = { login: 'to the login screen', mansion: 'from "enter" into the mansion', windows: 'layouts of twelve windows' };
const ACCOUNT = 'bench';

usePlatform(new ServerPlatform());
loadTables();
await exportTables();
const game = new LocalServer();
game.roles.add(ACCOUNT, 's1', samplePlayer(Date.now()));
const { port, close } = await listen(game, 0);
const settings = { serverUrl: `http://localhost:${port}/`, scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
useSettings(settings);

await buildPage(FOLDER, 'bench/start/page.ts');
addSums(FOLDER);
const { address, close: closePage } = await serveRelease(FOLDER, settings);
const browser = await openBrowser();

type Way = keyof typeof WAYS;

interface Conditions extends Record<Way, number> {
  name: string;
  /** The processor has so small a part of its speed. */
  rate?: number;
  /** Milliseconds to the server and back, and what comes in a second. */
  line?: { latency: number; bytes: number };
}

interface Spent {
  /** Seconds in which the page's thread has worked: a busy machine adds less to them than to those that have gone by. */
  worked: number;
  requests: number;
  bytes: number;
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

async function play({ rate = 1, line }: Conditions): Promise<Record<Way, Spent & { took: number }>> {
  const page = await browser.newPage({ viewport: { width: 375, height: 667 } });
  const client = await page.context().newCDPSession(page);
  const all: Spent = { worked: 0, requests: 0, bytes: 0 };
  /** Those that the page has made up itself, for its drawings, cross no line. */
  const asked = new Set<string>();
  client.on('Network.requestWillBeSent', ({ requestId, request }) => request.url.startsWith('http') && asked.add(requestId));
  client.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    if (!asked.has(requestId)) return;
    all.requests++;
    all.bytes += encodedDataLength;
  });
  await client.send('Network.enable');
  if (line) {
    const speed = { downloadThroughput: line.bytes, uploadThroughput: line.bytes };
    await client.send('Network.emulateNetworkConditions', { offline: false, latency: line.latency, ...speed });
  }
  await client.send('Performance.enable', { timeDomain: 'threadTicks' });
  await client.send('Emulation.setCPUThrottlingRate', { rate });
  let before = { ...all };
  /** Since the last call. */
  const spent = async (): Promise<Spent> => {
    const { worked, requests, bytes } = before;
    before = { ...all, worked: await workOf(client) };
    return { worked: before.worked - worked, requests: before.requests - requests, bytes: before.bytes - bytes };
  };
  await page.goto(address);
  const login = { took: (await when(page, 'shownAt')) / 1000, ...(await spent()) };

  // The player takes his time. How much has come until a hasty one enters, only an idle machine could tell.
  await page.waitForFunction(() => (globalThis as unknown as StartPage).isLoaded(), null, { timeout: 120_000 });
  await page.evaluate((account) => (globalThis as unknown as StartPage).fillIn(account), ACCOUNT);
  await tap(page, 'btn_game');
  await page.waitForFunction(() => (globalThis as unknown as StartPage).canEnter(), null, { timeout: 120_000 });
  await spent();
  await tap(page, 'btn_game');
  const enteredAt = await when(page, 'enteredAt');
  const mansion = { took: (enteredAt - (await when(page, 'tappedAt'))) / 1000, ...(await spent()) };
  const windows = { took: await page.evaluate(() => (globalThis as unknown as StartPage).loadWindows()), ...(await spent()) };
  await page.close();
  return { login, mansion, windows };
}

for (const conditions of GOALS) {
  const runs: Awaited<ReturnType<typeof play>>[] = [];
  for (let i = 0; i < RUNS; i++) runs.push(await play(conditions));
  for (const way of Object.keys(WAYS) as Way[]) {
    const { took, worked, requests, bytes } = runs.map((run) => run[way]).sort((a, b) => a.took - b.took)[RUNS >> 1];
    const goal = `${took <= conditions[way] ? 'within' : 'OVER'} ${conditions[way]} s`;
    const note = `${goal}; ${worked.toFixed(2)} s of work, ${requests} requests, ${Math.round(bytes / 1024)} KB`;
    console.log(`  ${(WAYS[way] + conditions.name).padEnd(58)} ${took.toFixed(2).padStart(6)} s  ${note}`);
  }
}
await browser.close();
closePage();
close();
game.stop();
