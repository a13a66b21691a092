import { readFileSync, writeFileSync } from 'node:fs';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { text } from 'node:stream/consumers';
import { isOwnHost } from '../server/hosts';
import { localSettings } from '../server/localSettings';
import type { Kind } from '../src/engine/assets/FileIndex';
import { type Answer, AssetServer } from './assets/AssetServer';

/** What a page does when something is saved: it shows the new file where it is, or starts again. */
const FOLLOW = `<script type="module">
  new EventSource('changes').onmessage = async ({ data }) => (data && (await window.game?.assets.renew(data))) || location.reload();
</script>`;

/** All that the editor may write: the cells and the devices of the venues. */
const EDITED = /^\/save\/(map\/(?:walk\/walk|device\/device)-(?:[0-5]|50))$/;

/** Serves the game to pages on this machine: the program, its files, its settings, and the news of what was saved. */
export class PageServer {
  /** Why the program cannot be built, shown in its place. */
  fault = '';
  private readonly pages = new Set<ServerResponse>();
  /** What the editor has written, by file. */
  private readonly edited = new Map<string, string>();
  private readonly server = createServer((request, response) => this.serve(request, response));

  constructor(
    private readonly program: string,
    readonly assets = new AssetServer(),
    /** Where the editor's files go. */
    private readonly sources = 'assets',
  ) {}

  /** Gives the address; port 0 takes any free one. */
  listen(port = 0): Promise<string> {
    return new Promise((resolve, reject) => {
      this.server.once('error', reject);
      this.server.listen(port, process.env['HOST'] ?? 'localhost', () => {
        resolve(`http://localhost:${(this.server.address() as AddressInfo).port}/`);
      });
    });
  }

  close(): void {
    this.server.close();
    this.server.closeAllConnections();
  }

  /** Without a file, the pages start again. */
  tell(file = ''): void {
    // The editor would start again with each cell that it saves.
    if (this.edited.has(file) && this.edited.get(file) === readFileSync(`${this.sources}/${file}`, 'utf8')) return;
    for (const page of this.pages) page.write(`data: ${file}\n\n`);
  }

  private serve(request: IncomingMessage, response: ServerResponse): void {
    if (!isOwnHost(request.headers.host)) {
      response.writeHead(403).end('not the name of this machine');
      return;
    }
    try {
      const url = new URL(request.url ?? '/', 'http://localhost');
      if (url.pathname === '/changes') {
        this.follow(response);
        return;
      }
      if (request.method === 'PUT') {
        void this.save(url.pathname, request).then((status) => response.writeHead(status).end());
        return;
      }
      if (url.pathname === '/view') {
        response.writeHead(302, { location: `/?view=${encodeURIComponent(url.searchParams.get('prefab') ?? '')}` }).end();
        return;
      }
      const found = this.answer(decodeURIComponent(url.pathname), url.searchParams.get('kind') as Kind | null);
      if (found) response.writeHead(200, { 'content-type': found.type, 'cache-control': 'no-store' }).end(found.body);
      else response.writeHead(404).end('not found');
    } catch (error) {
      console.error(error);
      response.writeHead(500).end(String(error));
    }
  }

  /** Pages of other sites can't PUT: the browser asks first, and gets no leave. */
  private async save(path: string, request: IncomingMessage): Promise<number> {
    const [, name] = EDITED.exec(path) ?? [];
    if (!name) return 403;
    try {
      const content = `${await text(request)}\n`;
      JSON.parse(content);
      writeFileSync(`${this.sources}/${name}.json`, content);
      this.edited.set(`${name}.json`, content);
      return 200;
    } catch (error) {
      console.error(error);
      return 400;
    }
  }

  private follow(response: ServerResponse): void {
    response.writeHead(200, { 'content-type': 'text/event-stream', 'cache-control': 'no-store' }).flushHeaders();
    this.pages.add(response);
    response.on('close', () => this.pages.delete(response));
  }

  private answer(path: string, kind: Kind | null): Answer | null {
    if (path.startsWith('/files/')) return this.assets.answer(path.slice(7), kind);
    switch (path) {
      case '/':
        return { type: 'text/html', body: readFileSync('index.html', 'utf8').replace('</head>', `${FOLLOW}</head>`) };
      case '/main.js':
        return { type: 'text/javascript', body: this.fault ? showing(this.fault) : readFileSync(this.program) };
      case '/main.js.map':
        return { type: 'application/json', body: readFileSync(`${this.program}.map`) };
      case '/settings.json':
        return { type: 'application/json', body: JSON.stringify(localSettings()) };
      case '/missing':
        return { type: 'text/html', body: this.assets.missingPage() };
      default:
        return null;
    }
  }
}

const showing = (fault: string): string =>
  `Object.assign(document.body.style, { color: 'white', whiteSpace: 'pre-wrap' }); document.body.innerText = ${JSON.stringify(fault)};`;
