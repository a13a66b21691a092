// `npm start [port]`: the game on this machine. Pages start again when code or layouts are saved; pictures change in place.
import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { watch } from 'rolldown';
import type { Kind } from '../src/engine/assets/FileIndex';
import type { Answer } from './assets/AssetServer';
import { AssetServer } from './assets/AssetServer';
import { pageBundle } from './bundle';

const PROGRAM = '.build/page/main.js';
/** Of this machine alone; git ignores the file. */
const SETTINGS = 'settings.local.json';
/** What the page does when the server tells of a change. */
const FOLLOW = `<script type="module">
  new EventSource('/changes').onmessage = ({ data }) => data ? window.game?.assets.renew(data) : location.reload();
</script>`;

const port = Number(process.argv[2] ?? 8080);
const assets = new AssetServer();
const pages = new Set<ServerResponse>();
/** Stands in for the program while it cannot be built. */
let broken = '';

/** Without a picture's path, the pages start again. */
function tell(picture = ''): void {
  for (const page of pages) page.write(`data: ${picture}\n\n`);
}

function answer(url: URL): Answer | null {
  const path = decodeURIComponent(url.pathname);
  if (path.startsWith('/files/')) return assets.answer(path.slice(7), url.searchParams.get('kind') as Kind | null);
  switch (path) {
    case '/':
      return { type: 'text/html', body: readFileSync('index.html', 'utf8').replace('</head>', `${FOLLOW}</head>`) };
    case '/main.js':
      return { type: 'text/javascript', body: broken || readFileSync(PROGRAM) };
    case '/main.js.map':
      return { type: 'application/json', body: readFileSync(`${PROGRAM}.map`) };
    case '/settings.json':
      return { type: 'application/json', body: settings() };
    case '/missing':
      return { type: 'text/html', body: assets.missingPage() };
    default:
      return null;
  }
}

function settings(): string {
  if (!existsSync(SETTINGS)) writeFileSync(SETTINGS, JSON.stringify({ scramblerKey: randomBytes(18).toString('hex') }, null, 2));
  return readFileSync(SETTINGS, 'utf8');
}

function serve(request: IncomingMessage, response: ServerResponse): void {
  const url = new URL(request.url ?? '/', 'http://localhost');
  if (url.pathname === '/changes') {
    response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' }).flushHeaders();
    pages.add(response);
    response.on('close', () => pages.delete(response));
    return;
  }
  if (url.pathname === '/view') {
    response.writeHead(302, { location: `/?view=${encodeURIComponent(url.searchParams.get('prefab') ?? '')}` }).end();
    return;
  }
  const found = answer(url);
  if (found) response.writeHead(200, { 'content-type': found.type, 'cache-control': 'no-store' }).end(found.body);
  else response.writeHead(404).end('not found');
}

/** The players' partner on this machine, a program of its own. */
function startGameServer(): void {
  if (!existsSync('server/index.ts')) return;
  const child = spawn(process.execPath, ['tools/run.mjs', 'server/index.ts'], { stdio: 'inherit' });
  process.on('exit', () => child.kill());
}

const server = createServer((request, response) => {
  try {
    serve(request, response);
  } catch (error) {
    console.error(error);
    response.writeHead(500).end(String(error));
  }
});

function listen(): void {
  if (server.listening) return;
  server.listen(port, process.env['HOST'] ?? 'localhost', () => {
    console.log(`http://localhost:${(server.address() as AddressInfo).port}`);
  });
}

for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit());
startGameServer();
assets.watch((file, isPicture) => tell(isPicture ? file : ''));
watch(pageBundle(true, PROGRAM)).on('event', (event) => {
  if (event.code !== 'BUNDLE_END' && event.code !== 'ERROR') return;
  event.result.close();
  broken =
    event.code === 'ERROR' ? `document.body.style.color = 'white'; document.body.innerText = ${JSON.stringify(event.error.message)};` : '';
  console.log(event.code === 'ERROR' ? event.error.message : `bundled in ${event.duration} ms`);
  tell();
  listen();
});
