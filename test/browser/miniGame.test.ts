/*
 * Builds the mini game package, runs its main.js in a separate vm context against a recorded
 * phone, and plays from the login screen to the first words of the story. The local server opened
 * at the top gives the settings, which are put among the phone's kept files before the program
 * starts; Channel answers the sign-in. What the game shows is known from the characters the phone
 * has recorded, what fails from the words sent to console.error. The second test needs none of
 * this: it paints one small SVG and reads type and size back from the picture's header.
 */
import { readFileSync } from 'node:fs';
import vm from 'node:vm';
import { afterAll, expect, test } from 'vitest';
import { pictureHeader } from '../../src/engine/assets/pictureHeader';
import type { Answer, ChannelClass, ChannelSDK } from '../../src/sdk/brisal/SDK_BrisalWx';
import { exportTables } from '../../tools/exportTables';
import { buildMiniGame } from '../../tools/miniGame';
import { paint } from '../../tools/paint';
import { RecordedMiniGame } from '../support/RecordedMiniGame';
import { openServer } from './openServer';

const RELEASE = '.build/mini-game';
const FILES = 'https://files.example/';
/** What the language got after 2021. */
const NEWER = `
  for (const name of ['at', 'findLast', 'findLastIndex', 'toReversed', 'toSorted', 'toSpliced', 'with']) delete Array.prototype[name];
  for (const name of ['at', 'isWellFormed', 'toWellFormed']) delete String.prototype[name];
  delete Object.hasOwn; delete Object.groupBy; delete Map.groupBy;`;

type Callbacks = { complete(answer: Answer<never>): void };
/** The publisher's module lets everybody in. */
class Channel implements Partial<ChannelSDK> {
  /**
   * The answer comes in a later task, so the program gets it only after its own call has returned.
   */
  constructor({ complete }: Callbacks) {
    setTimeout(() => complete({ code: 0 }));
  }
  login(_options: object, { complete }: Callbacks): void {
    setTimeout(() => complete({ code: 0, data: { login_openid: 'open', openid: 'id' } as never }));
  }
  checkHasCompensatePayOrder(): undefined {}
  track(): void {}
}

const { server, settings, close } = await openServer();
afterAll(close);

test('the package starts where only the language, timers and the platform are, and signs in', async () => {
  await exportTables();
  // Nothing looks at the pictures here, and painting all of them takes minutes.
  await buildMiniGame(FILES, RELEASE, async (drawings) => new Map(drawings));

  const phone = new RecordedMiniGame(RELEASE, FILES);
  phone.kept.set('settings.json', new TextEncoder().encode(JSON.stringify(settings)).buffer);
  const errors: string[] = [];
  // Only console.error leads here; the other levels are dropped, so warnings do not fail the test.
  const note = (...words: unknown[]): void => void errors.push(words.map(String).join(' '));
  const quiet = (): void => {};
  const world = vm.createContext({
    wx: phone,
    GameGlobal: { channelSDK: Channel as unknown as ChannelClass },
    setTimeout,
    clearTimeout,
    setInterval,
    clearInterval,
    console: { log: quiet, info: quiet, debug: quiet, warn: quiet, error: note },
    requestAnimationFrame: (run: () => void) => setTimeout(run, 16),
    cancelAnimationFrame: clearTimeout,
  });
  // A vm context has built-in classes of its own, so these deletions leave the test's own arrays
  // and strings whole. They have to run before the program, which then fails at once where it uses
  // a newer method.
  vm.runInContext(NEWER, world);
  const program = readFileSync(`${RELEASE}/package/main.js`, 'utf8');
  expect(program, 'phones before 2023 cannot read patterns that look behind').not.toMatch(/\(\?<[=!]/);
  vm.runInContext(program, world, { filename: 'main.js' });

  // Waits until no character of the text is left that the phone has not recorded; order and place
  // on the screen do not count.
  const seen = (text: string): Promise<void> =>
    expect.poll(() => [...text].filter((char) => !phone.characters.has(char)), { timeout: 30_000, interval: 100 }).toEqual([]);
  await seen('进入游戏');
  expect(phone.kept.size, 'the login screen needs no downloads but the tables').toBeLessThan(20);
  await phone.tap(43, 558); // he agrees
  await phone.tap(187, 509);
  await seen('很久以前'); // the story begins when all is loaded
  expect([...server.sessions].filter(({ player }) => player)).toHaveLength(1);
  expect(phone.missing).toEqual([]);
  // Sounds may come later than the program.
  expect(errors.filter((text) => !text.includes('(audio)'))).toEqual([]);
}, 120_000);

test('drawings become pictures of the same size', async () => {
  const drawing = '<svg xmlns="http://www.w3.org/2000/svg" width="30" height="20"><rect width="30" height="20" fill="#f80"/></svg>';
  const pictures = await paint([['a.svg', new TextEncoder().encode(drawing)]]);
  expect(pictureHeader(new Uint8Array(pictures.get('a.svg') ?? []))).toMatchObject({ type: 'image/webp', width: 30, height: 20 });
});
