// What differs between installations: where the servers are, and what must not stand in the program. It comes from
// "settings.json" beside the page, before the program starts.
import { askAgain } from '../../engine';

export const settings = {
  /** The login server's address. */
  serverUrl: '',
  /** Parts of addresses by which test servers are known. */
  testServers: [] as string[],
  /** 36 bytes that client and servers share. */
  scramblerKey: '',
  /** What publishers and analytics know this game by. */
  productCodes: {} as Record<string, string>,
};

const KEY_SIZE = 36;
const LOCAL_SERVERS = ['192.168', '127.0.0'];

/** A build for developers: calls travel as JSON and are logged. */
export function isDev(): boolean {
  return [...LOCAL_SERVERS, ...settings.testServers].some((part) => settings.serverUrl.includes(part));
}

/** The login server stands on this machine or in a private network. */
export const isLocal = (): boolean => LOCAL_SERVERS.some((part) => settings.serverUrl.includes(part));

export async function loadSettings(): Promise<void> {
  const { status, body } = await askAgain({ url: 'settings.json', answer: 'json' });
  if (status !== 200 || !body) throw new Error('settings.json is missing or not JSON');
  useSettings(body);
}

/** Refuses what leads to no server, and what would send passwords and players' data in the clear. */
export function useSettings(given: Partial<typeof settings>): void {
  Object.assign(settings, given);
  if (!/^(https?:\/)?\//.test(settings.serverUrl)) throw new Error('settings.json: serverUrl must be an address, https://…');
  if (!isDev() && new TextEncoder().encode(settings.scramblerKey).length !== KEY_SIZE)
    throw new Error(`settings.json: scramblerKey must have ${KEY_SIZE} bytes`);
}
