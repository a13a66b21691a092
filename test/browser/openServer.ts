/*
 * Starts the server inside the test's own process, so that a test can look into its sessions
 * directly.
 */
import { listen } from '../../server/front';
import { LocalServer } from '../../server/LocalServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import { type settings, useSettings } from '../../src/api/net/settings';
import { usePlatform } from '../../src/engine/platform/platform';
import { loadTables } from '../support/tables';
import '../../server/handlers';

/** The local server on a port of its own, and the settings of released builds that play there. */
export async function openServer(): Promise<{ server: LocalServer; settings: typeof settings; close: () => void }> {
  usePlatform(new ServerPlatform());
  loadTables();
  const server = new LocalServer();
  // Port 0 lets the system choose a free port, so the address can be put together only once the
  // server listens.
  const { port, close } = await listen(server, 0);
  const own = {
    testServers: [],
    serverUrl: `http://localhost:${port}/`,
    scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz',
    productCodes: { publisher: 'code', publisherAndroid: 'code' },
  };
  // This process and the caller's game get the same object, so both sides work with the same
  // scramblerKey.
  useSettings(own);
  return { server, settings: own, close };
}
