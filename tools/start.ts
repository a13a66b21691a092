// `npm start [port]`: the game on this machine. What is saved shows at once: pictures and the settings in layouts in the
// running page, everything else after it has started again.
import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { watch } from 'rolldown';
import { pageBundle } from './bundle';
import { exportTables } from './exportTables';
import { PageServer } from './PageServer';

const PROGRAM = '.build/page/main.js';
const port = Number(process.argv[2] ?? 8080);

/** The players' partner on this machine, a program of its own. */
function startGameServer(): void {
  if (!existsSync('server/index.ts')) return;
  const env = { NODE_ENV: 'development', ...process.env };
  const child = spawn(process.execPath, ['tools/run.mjs', 'server/index.ts'], { stdio: 'inherit', env });
  process.on('exit', () => child.kill());
}

/** Without an address there is nothing to stay for. */
function giveUp({ code, message }: NodeJS.ErrnoException): never {
  const wayOut = `port ${port} is taken: end the program that listens there, or name another port, such as npm start ${port + 10}`;
  console.error(code === 'EADDRINUSE' ? wayOut : message);
  process.exit(1);
}

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit());
await exportTables();
startGameServer();

const server = new PageServer(PROGRAM);
server.assets.watch(async (files) => {
  const isData = files.some((file) => file.startsWith('tables/'));
  if (isData) await exportTables();
  if (isData || files.some((file) => file.startsWith('art/'))) server.tell();
  else for (const file of files) server.tell(file);
});

let isOpen = false;
let hasNewTables = false;
watch(pageBundle(true, PROGRAM))
  .on('change', (file) => {
    hasNewTables ||= /src\/(?:data\/excel|shared\/enums)/.test(file);
  })
  .on('event', async (event) => {
    if (event.code !== 'BUNDLE_END' && event.code !== 'ERROR') return;
    event.result.close();
    server.fault = event.code === 'ERROR' ? event.error.message : '';
    console.log(event.code === 'ERROR' ? server.fault : `bundled in ${event.duration} ms`);
    if (hasNewTables) {
      hasNewTables = false;
      await exportTables();
    }
    server.tell();
    if (isOpen) return;
    isOpen = true;
    console.log(await server.listen(port).catch(giveUp));
  });
