import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import type { settings } from '../src/api/net/settings';

/** Of this machine alone; git ignores the file. */
const FILE = 'settings.local.json';

/** Where the local server listens. With "localhost" instead, the client speaks as released builds do. */
const SERVER_URL = 'http://127.0.0.1:8081/';

/** What the login server knows the publisher's builds by. */
const CHANNELS = { publisher: 'pxle', publisherAndroid: 'tbwq002' };

/** The settings that page and server share; made at first use. */
export function localSettings(): Partial<typeof settings> {
  const found = existsSync(FILE) ? (JSON.parse(readFileSync(FILE, 'utf8')) as Partial<typeof settings>) : {};
  if (found.serverUrl && found.scramblerKey) return found;
  const made = { serverUrl: SERVER_URL, scramblerKey: randomBytes(18).toString('hex'), productCodes: CHANNELS, ...found };
  // Page and server may start at the same moment.
  const mine = `settings.${process.pid}.local.json`;
  writeFileSync(mine, JSON.stringify(made, null, 2));
  renameSync(mine, FILE);
  return made;
}
