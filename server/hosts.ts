// Which names lead to this machine. A page of the web may point its own name here, and then its browser takes the two for one.
import { isIP } from 'node:net';
import { hostname } from 'node:os';

export const hostOf = (url: string): string => (URL.canParse(url) ? new URL(url).hostname : '');

const own = ['localhost', hostname(), `${hostname()}.local`, process.env['HOST'] ?? ''].map((name) => name.toLowerCase());

/** What a request gives as its host. Addresses are fine: no page can have one for its name. */
export function isOwnHost(host: string | undefined): boolean {
  const name = hostOf(`http://${host}`);
  return !!name && (own.includes(name) || isIP(name.replace(/[[\]]/g, '')) > 0);
}
