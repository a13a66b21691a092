// From opening the page of a release to its login screen, at full speed and with the processor at a sixth of it.
import { once } from 'node:events';
import { readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { localSettings } from '../server/localSettings';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { openBrowser } from '../tools/browser';
import { buildProgram } from '../tools/bundle';

const FOLDER = '.build/start';
const RUNS = 3;
const GOALS = [
  { rate: 1, goal: 1.2 },
  { rate: 6, goal: 3 },
];

rmSync(FOLDER, { recursive: true, force: true });
await buildProgram(FOLDER, 'bench/start/page.ts');
const files = new FolderFiles().open();
const list = JSON.stringify(files.list());
const contents = new Map<string, Uint8Array | string>();

function read(path: string): Uint8Array | string {
  if (path === 'files/index.json') return list;
  if (path === 'settings.json') return JSON.stringify(localSettings());
  return path.startsWith('files/') ? files.bytes(path.slice(6)) : readFileSync(`${FOLDER}/${path || 'index.html'}`);
}

const server = createServer(({ url = '/' }, response) => {
  const path = decodeURIComponent(url.slice(1));
  try {
    const content = contents.get(path) ?? read(path);
    contents.set(path, content);
    const type = { '': 'text/html', js: 'text/javascript' }[path.replace(/.*\./, '')] ?? 'application/octet-stream';
    response.writeHead(200, { 'content-type': type }).end(content);
  } catch {
    response.writeHead(404).end();
  }
}).listen(0, 'localhost');
await once(server, 'listening');
const address = `http://localhost:${(server.address() as AddressInfo).port}/`;
const browser = await openBrowser();

/** Seconds to the login screen, and those in which the page's thread has worked: a busy machine adds less to them. */
async function start(rate: number): Promise<{ shown: number; worked: number }> {
  const page = await browser.newPage({ viewport: { width: 375, height: 667 } });
  const client = await page.context().newCDPSession(page);
  await client.send('Performance.enable', { timeDomain: 'threadTicks' });
  await client.send('Emulation.setCPUThrottlingRate', { rate });
  await page.goto(address);
  await page.waitForFunction('globalThis.shownAt', null, { timeout: 120_000 });
  const { metrics } = await client.send('Performance.getMetrics');
  const shown = (await page.evaluate<number>('globalThis.shownAt')) / 1000;
  await page.close();
  return { shown, worked: metrics.find(({ name }) => name === 'TaskDuration')?.value ?? 0 };
}

for (const { rate, goal } of GOALS) {
  const runs = [];
  for (let i = 0; i < RUNS; i++) runs.push(await start(rate));
  const { shown, worked } = runs.sort((a, b) => a.shown - b.shown)[RUNS >> 1];
  const name = `to the login screen${rate > 1 ? `, processor at 1/${rate}` : ''}`;
  const note = `${shown <= goal ? 'within' : 'OVER'} ${goal} s; ${worked.toFixed(2)} s of work in the page's thread`;
  console.log(`  ${name.padEnd(52)} ${shown.toFixed(2).padStart(12)} s  ${note}`);
}
await browser.close();
server.close();
