/*
 * Plays the native side of the app for a page in a browser. The page's requests are caught before
 * they reach a network: most are answered with files, those to /shell with the result of a shell
 * method. A script put into the page offers these methods as gameShell, and each call there
 * becomes one such request. Files, search paths and noted calls stay in this object, so a reload
 * of the page finds them as they were.
 */
import { existsSync, readFileSync } from 'node:fs';
import type { Page, Request } from 'playwright-core';
import type { Shell } from '../../src/engine/platform/ShellNative';

/**
 * Stands for the folder of the packed app. The slash at the end is needed, as paths are joined by
 * mere concatenation.
 */
const APP = '/app/';
const TYPES: Record<string, string> = { html: 'text/html', js: 'text/javascript' };

/** The app's shell as a script around a page in a real browser. What it keeps outlives the page's restarts. */
export class ScriptedShell {
  static readonly page = 'http://localhost/';
  /**
   * One line per call, as class, command and parameter, for tests to compare; opened addresses and
   * exits are noted in the same list.
   */
  readonly calls: string[] = [];
  /** What native classes answer, by command: result and extra. */
  readonly answers: Record<string, [result: string, extra?: string]> = {};
  /** The device's files in Base64, by path. */
  readonly files = new Map<string, string>();
  /**
   * At first only the packed app. The page may put other folders in front, whose files then win
   * over packed ones of the same name.
   */
  private searchPaths = [APP];

  private readonly shell: Shell = {
    call: (cls, _method, command, parameter) => void this.calls.push(`${cls} ${command} ${parameter}`.trim()),
    paths: () => JSON.stringify({ writablePath: '/data/', searchPaths: this.searchPaths, packagedSearchPaths: [APP] }),
    setSearchPaths: (paths) => {
      this.searchPaths = JSON.parse(paths);
    },
    // An absolute path is looked up as it is, a relative one in each search folder in order, and
    // the first hit counts. The content is Base64, or undefined if no place has the file.
    readFile: (path) => {
      const places = path.startsWith('/') ? [path] : this.searchPaths.map((folder) => folder + path);
      return places.map((place) => this.fileAt(place)).find((content) => content !== undefined);
    },
    writeFile: (path, content) => void this.files.set(path, content),
    moveFile: (from, to) => {
      this.files.set(to, this.files.get(from) ?? '');
      this.files.delete(from);
    },
    openUrl: (url) => void this.calls.push(`open ${url}`),
    exit: () => void this.calls.push('exit'),
  };

  /** `release`: the folder that the app was packed with. */
  constructor(private readonly release: string) {}

  /** Before the page opens. */
  async surround(page: Page): Promise<void> {
    // Must be in place before the page is opened, as its very first request is answered here too.
    await page.route(`${ScriptedShell.page}**`, (route) => {
      const path = decodeURIComponent(new URL(route.request().url()).pathname.slice(1)) || 'index.html';
      if (path === 'shell') return route.fulfill({ json: this.answer(route.request()) });
      const content = this.shell.readFile(path);
      const contentType = TYPES[path.replace(/.*\./, '')] ?? 'application/octet-stream';
      return typeof content === 'string'
        ? route.fulfill({ contentType, body: Buffer.from(content, 'base64') })
        : route.fulfill({ status: 404 });
    });
    await page.addInitScript(() => {
      // As in the app, the page stands still until the shell has answered.
      const ask =
        (name: string) =>
        (...args: string[]): unknown => {
          const request = new XMLHttpRequest();
          // The false makes the request synchronous, so that a shell method can return its value
          // like a native one.
          request.open('POST', '/shell', false);
          request.send(JSON.stringify([name, ...args]));
          const { answer, later } = JSON.parse(request.responseText);
          // The timer lets the call return first, and only then does the answer arrive. args[2] is
          // the command, which tells the page what is being answered.
          if (later) setTimeout(() => globalThis.onShellAnswer?.(args[2], later[0], later[1] ?? ''));
          return answer;
        };
      // Has to name the methods of Shell: one left out here would be undefined on the page.
      const names = ['call', 'paths', 'setSearchPaths', 'readFile', 'writeFile', 'moveFile', 'openUrl', 'exit'];
      globalThis.gameShell = Object.fromEntries(names.map((name) => [name, ask(name)])) as unknown as Shell;
    });
  }

  private answer(request: Request): object {
    const [name, ...args] = request.postDataJSON() as [keyof Shell, ...string[]];
    const answer = (this.shell[name] as (...args: string[]) => unknown)(...args);
    // Only `call` has answers that come later. With answers.login = ['ok'], a call with the
    // command login makes the page hear login, 'ok' and an empty extra.
    return { answer, later: name === 'call' ? this.answers[args[2]] : undefined };
  }

  private fileAt(path: string): string | undefined {
    // A written file hides the packed one. /app/index.html is read from index.html in the release
    // folder; a path outside the app gives an empty name, which never exists.
    const packed = path.startsWith(APP) ? `${this.release}/${path.slice(APP.length)}` : '';
    return this.files.get(path) ?? (existsSync(packed) ? readFileSync(packed, 'base64') : undefined);
  }
}
