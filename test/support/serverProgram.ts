// The local server as a program of its own: whatever it changes or remembers stays out of the client under test.

import { LocalServer } from '../../server/LocalServer';
import { type Clock, ServerPlatform } from '../../server/ServerPlatform';
import { useSettings } from '../../src/api/net/settings';
import { usePlatform } from '../../src/engine/platform/platform';
import { loadTables } from './tables';
import '../../server/handlers';

export function start(time: Clock, settings: Parameters<typeof useSettings>[0]): LocalServer {
  usePlatform(new ServerPlatform(time));
  useSettings(settings);
  loadTables();
  return new LocalServer();
}
