/*
 * Plays one login in each browser engine that the machine has, against a real build and a local
 * server. All setup happens once while the module loads: tables, page, checksums, game server,
 * then the page's server, which needs the settings of the game server. The tests then only open an
 * engine, ask the page questions and tap or type, and close the engine whatever happens.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { afterAll, expect, test } from 'vitest';
import { samplePlayer } from '../../src/samples/player';
import { exportTables } from '../../tools/exportTables';
import { addSums, buildPage } from '../../tools/page';
import { serveRelease } from '../../tools/serveRelease';
import { type Engine, engines, told } from './engines';
import { openServer } from './openServer';

const RELEASE = '.build/engines';

await exportTables();
await buildPage(RELEASE, 'test/browser/enginePage.ts');
// Comes after the build, as the sums are taken of the folder that it fills.
addSums(RELEASE);
const { server, settings, close } = await openServer();
const page = await serveRelease(RELEASE, settings);
afterAll(() => {
  page.close();
  close();
  server.stop();
});

test('a browser that has told what matters may say more than a pipe holds', async () => {
  // The child writes a million characters to both outputs after the word. If `told` stopped
  // draining them, the child would block and its exit would never come.
  const browser = spawn(process.execPath, ['-e', 'for (const word of ["ready", "x".repeat(1e6)]) console.log(word), console.error(word)']);
  expect(await told(browser, 'stderr', /(ready)/)).toBe('ready');
  expect(await once(browser, 'exit')).toEqual([0, null]);
}, 20_000);

/** Until the page says yes. */
async function when(engine: Engine, question: string): Promise<void> {
  const patience = { timeout: 60_000, interval: 200, message: question };
  // A question that throws, perhaps because the page is still loading, counts as no and is asked
  // again.
  await expect.poll(() => engine.ask(`!!(${question})`).catch(() => false), patience).toBe(true);
}

async function tap(engine: Engine, name: string): Promise<void> {
  const [x, y] = (await engine.ask(`placeOf('${name}')`)) as [number, number];
  await engine.tap(x, y);
}

for (const [name, start] of Object.entries(engines))
  test.skipIf(!start)(
    `${name}: a player writes his name and stands in the mansion, also after a step back`,
    async () => {
      // Each engine has its own account, as they all share one server.
      const account = `小明${name}`;
      server.roles.add(account, 's1', samplePlayer(Date.now()));
      const engine = await (start as () => Promise<Engine>)();
      try {
        await engine.open(page.address);
        await when(engine, 'globalThis.times?.shownAt');
        // A quarter of 255 is about 64. All four channels show it, so colour is multiplied by
        // alpha; otherwise white would read 255, 255, 255, 64.
        expect(await engine.ask('whitePixel()')).toEqual([64, 64, 64, 64]);

        await tap(engine, 'account');
        await when(engine, 'document.activeElement.value === ""');
        // Deletes as an edit by the browser, which the page hears of, and not by setting the
        // value.
        const wipe = '(document.activeElement.select(), document.execCommand("delete"))';
        await engine.compose('拼');
        await engine.ask(wipe);
        await engine.type('x');
        expect(await engine.ask('textIn("account")'), 'what follows a word that was taken out').toBe('x');
        await engine.ask(wipe);
        await engine.compose(account);
        // While the word is still being composed, the game must not take it. Emptying the box in
        // this state must not lose it either: once the tap on the password moves the focus, the
        // whole name has to arrive.
        expect(await engine.ask('textIn("account")')).toBe('');
        // As the chat does when a message is out.
        await engine.ask('empty("account")');
        await tap(engine, 'password');
        await when(engine, `textIn("account") === "${account}"`);
        await engine.type('geheim');
        await tap(engine, 'toggle');
        // The first press logs in; the second, once canEnter agrees, enters the game.
        await tap(engine, 'btn_game');
        await when(engine, 'canEnter()');
        await tap(engine, 'btn_game');
        await when(engine, 'times.enteredAt');
        expect(await engine.ask('errors')).toEqual([]);
        // The return still passes through finally, so the engine is closed.
        if (name === 'WebKit') return; // whose driver has no fingers
        await engine.ask('void history.back()');
        await when(engine, 'history.state === null');
        // A reload would have begun with new times, so this shows that the step back stayed within
        // the running page.
        expect(await engine.ask('times.enteredAt > 0')).toBe(true);
      } finally {
        await engine.close();
      }
    },
    240_000,
  );
