/*
 * Answers HTTP requests on this machine from a release folder, except for the settings, which come
 * from the caller's object; the caller gets the address and must call `close` when done.
 */
import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { gzipSync } from 'node:zlib';

const TYPES: Record<string, string> = { html: 'text/html', js: 'text/javascript', json: 'application/json' };
/** Under the same name in each release. */
const ASKED_ANEW = ['index.html', 'settings.json'];

/** Delivers a release with these settings, as a web server does that compresses everything and lets browsers keep what they can. */
export async function serveRelease(folder: string, settings: object): Promise<{ address: string; close: () => void }> {
  const server = createServer(({ url = '/' }, response) => {
    try {
      const path = decodeURIComponent(url.slice(1).split('?')[0]) || 'index.html';
      if (path.split('/').includes('..')) throw new Error('outside of the release');
      // Read before any head is sent, so that a missing file throws in time to become a 404.
      const content = path === 'settings.json' ? JSON.stringify(settings) : readFileSync(`${folder}/${path}`);
      // The greedy pattern drops all up to the last dot: "files/small.txt" gives "txt", which has
      // no entry and goes out as plain bytes.
      const type = TYPES[path.replace(/.*\./, '')] ?? 'application/octet-stream';
      const keeping = ASKED_ANEW.includes(path) ? 'no-cache' : 'max-age=31536000';
      const headers = { 'content-type': type, 'cache-control': keeping, 'content-encoding': 'gzip' };
      response.writeHead(200, headers).end(gzipSync(content));
    } catch {
      response.writeHead(404).end();
    }
  });
  // Port 0 lets the system pick a free one, known only once the server listens.
  await new Promise<void>((done) => server.listen(0, 'localhost', done));
  const close = (): void => {
    server.close();
    // Connections that browsers keep open would otherwise hold the process.
    server.closeAllConnections();
  };
  return { address: `http://localhost:${(server.address() as AddressInfo).port}/`, close };
}
