import { afterAll, beforeAll, expect, test } from 'vitest';
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import { useSettings } from '../../src/api/net/settings';
import { usePlatform } from '../../src/engine/platform/platform';
import { exportTables } from '../../tools/exportTables';
import { loadTables } from '../support/tables';
import { type OpenGame, openGame } from './openGame';
import '../../server/handlers';

const settings = { serverUrl: '', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' };
const server = new LocalServer();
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
  opened = await openGame({ settings });
}, 60_000);
afterAll(async () => {
  await opened?.close();
  stopServer();
});

test('from the first page into the game', async () => {
  const { page, errors } = opened;
  const cdp = await page.context().newCDPSession(page);
  await cdp.send('Performance.enable', { timeDomain: 'threadTicks' });
  const time = async (): Promise<number> => (await cdp.send('Performance.getMetrics')).metrics.find((m) => m.name === 'ThreadTime')!.value * 1000;
  const log: any[] = [];
  await page.evaluate(() => {
    const proto = WebGL2RenderingContext.prototype as any;
    for (const k of ['texImage2D', 'texSubImage2D', 'drawElements', 'clear', 'bufferData', 'bufferSubData']) proto[k] = () => {};
  });
  await cdp.send('Profiler.enable'); await cdp.send('Profiler.setSamplingInterval', { interval: 200 }); await cdp.send('Profiler.start');
  for (let i = 0; i < 6; i++) { await page.evaluate(async () => { driver.step(); });  await page.evaluate(() => new Promise((r) => setTimeout(r))); }
  const { profile } = await cdp.send('Profiler.stop');
  (await import('node:fs')).writeFileSync('/tmp/p.json', JSON.stringify(profile));
  await page.screenshot({ path: '.build/login.png' });
  expect(errors).toEqual([]);
}, 60_000);
