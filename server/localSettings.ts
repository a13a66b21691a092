import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import type { settings } from '../src/api/net/settings';

/** Of this machine alone; git ignores the file. */
const FILE = 'settings.local.json';

/** Where the local server listens. An address with "localhost" instead lets the client speak as released builds do. */
export const SERVER_PORT = 8081;

/** The settings that page and server share; made at first use. */
export function localSettings(): Partial<typeof settings> {
  const found = existsSync(FILE) ? (JSON.parse(readFileSync(FILE, 'utf8')) as Partial<typeof settings>) : {};
  if (found.serverUrl && found.scramblerKey) return found;
  const made = { serverUrl: `http://127.0.0.1:${SERVER_PORT}/`, scramblerKey: randomBytes(18).toString('hex'), ...found };
  // Page and server may start at the same moment.
  const mine = `settings.${process.pid}.local.json`;
  writeFileSync(mine, JSON.stringify(made, null, 2));
  renameSync(mine, FILE);
  return made;
}
