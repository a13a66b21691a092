// The players' partner on this machine: `node tools/run.mjs server/index.ts`, started by `npm start`. Players live in memory,
// or in the file that PLAYERS names. With NODE_ENV=development it obeys developers' commands.
import { readFileSync } from 'node:fs';
import { settings, useSettings } from '../src/api/net/settings';
import * as excel from '../src/data/excel';
import { type AnyTable, readExcel } from '../src/data/excelFile';
import { usePlatform } from '../src/engine/platform/platform';
import { CEExcel } from '../src/shared/excel_extend/CEExcel';
import { MADE_FILES } from '../tools/exportTables';
import { listen } from './front';
import { LocalServer } from './LocalServer';
import { localSettings } from './localSettings';
import { Roles } from './Roles';
import { ServerPlatform } from './ServerPlatform';
import './handlers';

const TABLES = `${MADE_FILES}/excel.bin`;

function loadTables(): void {
  // Keyed by each table's own name, because the file names its tables the same way; a name that is
  // not known here is skipped. The inner loop has no work of its own, it only drives `loading` to
  // its end.
  const tables = new Map(Object.values<AnyTable>(excel).map((table) => [table.table, table]));
  for (const { table, from } of readExcel(new Uint8Array(readFileSync(TABLES)).buffer))
    for (const _ of tables.get(table)?.loading(from) ?? []);
  // Comes last, when the loop has gone through the whole file.
  CEExcel.init();
}

usePlatform(new ServerPlatform());
// Has to precede the port below, which is read from settings.serverUrl.
useSettings(localSettings());
loadTables();
const port = Number(new URL(settings.serverUrl).port);
try {
  const server = new LocalServer(new Roles(process.env['PLAYERS'], Date.now().toString(36)));
  server.isDevelopment = process.env['NODE_ENV'] === 'development';
  for (const signal of ['SIGINT', 'SIGTERM'] as const)
    process.on(signal, () => {
      // process.exit does not wait for pending work, so the server is stopped first.
      server.stop();
      process.exit();
    });
  await listen(server, port);
  console.log(`local server: ${settings.serverUrl}`);
} catch (error) {
  // Only a taken port gets advice on the way out; other failures show their own message. Both end
  // with exit code 1.
  const { code, message } = error as NodeJS.ErrnoException;
  const wayOut = `port ${port} is taken: end the program that listens there, or give "serverUrl" in settings.local.json another port`;
  console.error(`local server: ${code === 'EADDRINUSE' ? wayOut : message}`);
  process.exit(1);
}
