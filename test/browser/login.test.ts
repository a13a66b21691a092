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
    (window as any).gl = 0;
    for (const k of ['texImage2D', 'texSubImage2D', 'getShaderParameter', 'getProgramParameter', 'bufferData', 'useProgram', 'linkProgram', 'drawElements', 'clear']) {
      const f = proto[k];
      proto[k] = function (...a: unknown[]) { const t = performance.now(); const r = f.apply(this, a); (window as any).gl += performance.now() - t; return r; };
    }
  });
  for (let n = 0; n < 200; n++) {
    const a = await time();
    const gl = await page.evaluate(() => { (window as any).gl = 0; driver.step(); return (window as any).gl; });
    const b = await time();
    await page.evaluate(() => new Promise((r) => setTimeout(r)));
    const c = await time();
    if (b - a > 12 || c - b > 12) log.push([n, Math.round(b - a), Math.round(gl), Math.round(c - b)]);
  }
  console.log(JSON.stringify(log));
  await page.screenshot({ path: '.build/login.png' });
  expect(errors).toEqual([]);
}, 60_000);
