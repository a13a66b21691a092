// The engines of the browsers that players have: each opens one page, and is touched and asked in the same way.
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Socket } from '../../src/engine';
import { openBrowser, programOnPath } from '../../tools/browser';
import { connectLoopback } from '../support/loopback';

/**
 * What a test may do with a browser, whichever driver is behind it. `open` comes first, as the
 * other methods work on the page it has loaded. Whoever starts an engine must call `close` and
 * wait for it, since that ends the browser and the programs started for it.
 */
export interface Engine {
  open(url: string): Promise<void>;
  /** The value of an expression on the page; a promise is waited for. */
  ask(expression: string): Promise<unknown>;
  /**
   * In pixels from the top left of the viewport. The WebDriver engines round them to whole
   * numbers.
   */
  tap(x: number, y: number): Promise<void>;
  /**
   * Goes to the element that has the focus, so tap a field first.
   */
  type(text: string): Promise<void>;
  /** The player types on a keyboard that holds the word back until he picks it, and has not picked it yet. */
  compose(word: string): Promise<void>;
  close(): Promise<void>;
}

/** Ends a program and waits for it, as its folder may go only then. */
async function end(program: ChildProcess): Promise<void> {
  // A program that is already gone sends no further exit event, and waiting for one would hang.
  // After a signal the exit code stays null, hence both questions.
  if (program.exitCode !== null || program.signalCode !== null) return;
  program.kill();
  await once(program, 'exit');
}

/** What the program writes, up to the part that matters. */
export async function told(program: ChildProcess, from: 'stdout' | 'stderr', pattern: RegExp): Promise<string> {
  let text = '';
  try {
    // Leaving the loop would normally destroy the stream, and the program would then fail on its
    // next write.
    for await (const chunk of program[from]?.iterator({ destroyOnReturn: false }) ?? []) {
      // The text is gathered, as a match may be spread over several chunks. The pattern needs one
      // group, whose content is the result.
      const found = pattern.exec((text += chunk));
      if (found) return found[1];
    }
  } finally {
    // A program stands still when nobody takes what it writes.
    for (const output of [program.stdout, program.stderr]) output?.resume();
  }
  // Reached when the output ends without a match; what was written until then usually tells why.
  throw new Error(`${program.spawnfile} ended: ${text}`);
}

async function openChromium(): Promise<Engine> {
  const browser = await openBrowser();
  const context = await browser.newContext({ viewport: { width: 375, height: 667 }, hasTouch: true, isMobile: true });
  const page = await context.newPage();
  // Playwright's keyboard can't hold a word in composition, so this goes through Chromium's own
  // protocol.
  const keyboard = await context.newCDPSession(page);
  return {
    open: async (url) => void (await page.goto(url)),
    ask: (expression) => page.evaluate(expression),
    tap: (x, y) => page.touchscreen.tap(x, y),
    type: (text) => page.keyboard.type(text),
    // The cursor is put behind the word. Nothing commits it here, so the composition stays open
    // until the page or a later action ends it.
    compose: async (text) =>
      void (await keyboard.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })),
    close: () => browser.close(),
  };
}

/** Drivers can't compose: this is what pages see of it until the field loses the keyboard. */
const composing = (word: string): string => `(() => {
  const field = document.activeElement;
  field.value += ${JSON.stringify(word)};
  field.dispatchEvent(new CompositionEvent('compositionupdate', { data: ${JSON.stringify(word)} }));
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
})()`;

/** What both W3C protocols for drivers call a tap and a word. */
const tapAt = (x: number, y: number, pointerType: string): object => ({
  type: 'pointer',
  id: pointerType,
  parameters: { pointerType },
  actions: [
    { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
    { type: 'pointerDown', button: 0 },
    { type: 'pause', duration: 50 },
    { type: 'pointerUp', button: 0 },
  ],
});
/**
 * The text is split by code points, so a character that takes two UTF-16 units is still one key.
 */
const typed = (text: string): object => ({
  type: 'key',
  id: 'keyboard',
  actions: [...text].flatMap((value) => [
    { type: 'keyDown', value },
    { type: 'keyUp', value },
  ]),
});

/** A display that nobody sees, for browsers that draw the game on no other. */
async function openDisplay(): Promise<{ env: NodeJS.ProcessEnv; close: () => Promise<void> }> {
  // With -displayfd the server picks a free display number itself and writes it to the given
  // descriptor, here its standard output. `told` waits for the line break, so that half a number
  // is never taken for the whole.
  const display = spawn('Xvfb', ['-displayfd', '1', '-screen', '0', '800x1000x24', '-nolisten', 'tcp']);
  return { env: { ...process.env, DISPLAY: `:${await told(display, 'stdout', /(\d+)\n/)}` }, close: () => end(display) };
}

/** Over WebDriver BiDi. */
async function openFirefox(): Promise<Engine> {
  // A new profile for each start, so nothing is carried over from an earlier run; `close` removes
  // it.
  const profile = mkdtempSync(join(tmpdir(), 'firefox-'));
  const display = await openDisplay();
  // Port 0 lets the browser choose a free one. It announces the address on stderr, from where the
  // next step reads it.
  const browser = spawn('firefox-esr', ['--headless', '--remote-debugging-port=0', '--profile', profile, 'about:blank'], {
    env: display.env,
  });
  const socket: Socket = connectLoopback(`${await told(browser, 'stderr', /BiDi listening on (\S+)/)}/session`, []);
  // Nothing may be sent before the connection is open. An error before that rejects, so the test
  // fails at once and doesn't wait for its time limit.
  await new Promise<void>((done, fail) => Object.assign(socket, { onOpen: done, onError: () => fail(new Error('no session')) }));
  // Commands under way, by their id. Answers are matched by it and not by order, so several
  // commands may overlap.
  const waiting = new Map<number, (answer: Answer) => void>();
  interface Answer {
    id: number;
    result?: { value?: string; contexts?: { context: string }[]; exceptionDetails?: { text: string }; result?: { value: string } };
    message?: string;
  }
  socket.onMessage = (data) => {
    const answer: Answer = JSON.parse(String(data));
    // Messages without a known id, such as events, find nobody waiting and are dropped.
    waiting.get(answer.id)?.(answer);
  };
  let count = 0;
  const send = async (method: string, params: object): Promise<NonNullable<Answer['result']>> => {
    const id = count++;
    const answer = await new Promise<Answer>((done) => {
      // Registered before the command is sent, so the answer can't come too early.
      waiting.set(id, done);
      socket.send(JSON.stringify({ id, method, params }));
    });
    // An expression that throws on the page still comes back as a result, with exceptionDetails.
    // Both kinds of failure become an Error here.
    if (!answer.result || answer.result.exceptionDetails)
      throw new Error(`${method}: ${answer.message ?? answer.result?.exceptionDetails?.text}`);
    return answer.result;
  };
  // The protocol wants a session before other commands; the first tab then gives the context that
  // all later ones name.
  await send('session.new', { capabilities: {} });
  const context = (await send('browsingContext.getTree', {})).contexts?.[0].context;
  await send('browsingContext.setViewport', { context, viewport: { width: 375, height: 667 } });
  const ask = async (expression: string): Promise<unknown> => {
    // BiDi describes values in a typed form of its own, so the page sends JSON text instead: [1,
    // 2] travels as '[1,2]' and is parsed below. Undefined has no JSON and arrives as null. The
    // async wrapper also waits for promises.
    const asked = `(async () => JSON.stringify(await (${expression})) ?? 'null')()`;
    const { result } = await send('script.evaluate', { expression: asked, target: { context }, awaitPromise: true });
    return JSON.parse(result?.value ?? 'null');
  };
  const act = async (action: object): Promise<void> => void (await send('input.performActions', { context, actions: [action] }));
  return {
    open: async (url) => void (await send('browsingContext.navigate', { context, url, wait: 'complete' })),
    ask,
    tap: (x, y) => act(tapAt(x, y, 'touch')),
    type: (text) => act(typed(text)),
    compose: async (word) => void (await ask(composing(word))),
    async close() {
      // The browser goes first, as it still uses the display and writes to its profile until it
      // has ended.
      await end(browser);
      await display.close();
      rmSync(profile, { recursive: true, force: true });
    },
  };
}

/** The engine of every browser on iPhones, over the classic WebDriver. */
async function openWebKit(): Promise<Engine> {
  const display = await openDisplay();
  // Somewhere from 8000 to 57999, so that drivers running side by side rarely meet.
  const port = 8000 + Math.floor(Math.random() * 50_000);
  // The output is ignored, so no pipe can fill up and block the driver.
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], { env: display.env, stdio: 'ignore' });
  const call = async (method: string, path: string, body?: object): Promise<unknown> => {
    const response = await fetch(`http://127.0.0.1:${port}${path}`, { method, body: body && JSON.stringify(body) });
    const { value } = (await response.json()) as { value: { error?: string; message?: string } | null };
    // Classic WebDriver wraps results and errors alike in `value`; an error is known by its
    // `error` field.
    if (value?.error) throw new Error(`${path}: ${value.message}`);
    return value;
  };
  // The driver needs a moment before it listens. Until then the request fails, and the timer
  // yields its third argument, false, after 100 ms, which starts another round.
  for (let isReady = false; !isReady; )
    isReady = await call('GET', '/status').then(Boolean, () => new Promise((done) => setTimeout(done, 100, false)));
  const { sessionId } = (await call('POST', '/session', { capabilities: {} })) as { sessionId: string };
  const send = (path: string, body: object): Promise<unknown> => call('POST', `/session/${sessionId}/${path}`, body);
  // Sets the outer window and not the viewport, so it is larger than the 375 by 667 of the other
  // engines.
  await send('window/rect', { x: 0, y: 0, width: 450, height: 800 });
  // The script is the body of a function, so the expression needs a `return`. The driver waits if
  // it gives a promise.
  const ask = (expression: string): Promise<unknown> => send('execute/sync', { script: `return ${expression}`, args: [] });
  return {
    open: async (url) => void (await send('url', { url })),
    ask,
    // A mouse here, where Firefox gets a touch.
    tap: async (x, y) => void (await send('actions', { actions: [tapAt(x, y, 'mouse')] })),
    type: async (text) => void (await send('actions', { actions: [typed(text)] })),
    compose: async (word) => void (await ask(composing(word))),
    async close() {
      // Ending the session closes the browser, while the driver is still there to do it; only then
      // may the driver and the display go.
      await call('DELETE', `/session/${sessionId}`);
      await end(driver);
      await display.close();
    },
  };
}

/** Null where the machine lacks one of the programs. */
const engine = (start: () => Promise<Engine>, ...programs: readonly string[]): (() => Promise<Engine>) | null =>
  programs.every(programOnPath) ? start : null;

/**
 * The names serve as test titles and as part of the account names, and the login test treats
 * WebKit apart by its name.
 */
export const engines = {
  Chromium: engine(openChromium, 'chromium'),
  Firefox: engine(openFirefox, 'firefox-esr', 'Xvfb'),
  WebKit: engine(openWebKit, 'WebKitWebDriver', 'Xvfb'),
};
