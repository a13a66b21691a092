/*
 * Checks how files come over the network: packed into one download, asked for again after a broken
 * line, and held back for a while after a 404. One headless device serves the tests; each puts in
 * its own `onRequest`, opens a `WebFiles` from the index and counts the requests. Time passes only
 * through `run`, so a promise that depends on a timer has to go through `after` or be awaited once
 * the clock has moved.
 */
import { expect, test } from 'vitest';
import { WebFiles } from '../../../src/engine/assets/WebFiles';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';
import { settle } from '../../../src/engine/platform/settle';
import type { HttpAnswer } from '../../../src/engine/platform/types';
import { smallFiles } from '../../../tools/release';

const device = new HeadlessPlatform();
usePlatform(device);
async function run(ms: number): Promise<void> {
  // Small steps with a `settle` after each let promises go on and set new timers, which a single
  // long advance would pass over.
  for (let at = 0; at < ms; at += 100) {
    device.clock.advance(100);
    await settle();
  }
}

/** What a promise gives, that waits for the clock. */
async function after<T>(promise: Promise<T>): Promise<T> {
  await run(200);
  return promise;
}

test('small files come in one, and single ones serve until it is there', async () => {
  const contents = { 'first.ui': '门', 'a (1).svg': '<svg>饭</svg>', 'b.json': '{\n}', 'c.mp3': 'gong' };
  const bytes = (text: string): Uint8Array<ArrayBuffer> => new TextEncoder().encode(text);
  const small = smallFiles(Object.entries(contents).map(([file, text]) => [file, bytes(text)]));
  const asked: string[] = [];
  let answer: HttpAnswer | Promise<HttpAnswer> = { status: 404, body: null };
  // The index carries the content of `first.ui` itself, so that file is there from the start and
  // is not requested in any of the rounds below.
  device.onRequest = ({ url }) => {
    if (url === 'files/index.json')
      return { status: 200, body: { files: contents, art: {}, first: { 'first.ui': contents['first.ui'] }, small: 'files/small.bin' } };
    asked.push(url);
    if (url === 'files/small.bin') return answer;
    return { status: 200, body: bytes('single') };
  };
  const files = await after(new WebFiles().open());
  const read = async (): Promise<string[]> => {
    asked.length = 0;
    const texts: string[] = [];
    for (const [path, kind] of [
      ['first', 'prefab'],
      ['a (1)', 'frame'],
      ['b', 'json'],
      ['c', 'audio'],
    ] as const)
      files.read(path, kind, (content) => texts.push(new TextDecoder().decode(content ?? undefined)));
    await run(200);
    return texts;
  };
  // Three answers that must not be used: the 404 from above, a web page sent with status 200, and
  // a pack that lacks its last byte. After each of them the files are fetched singly.
  for (const body of [null, bytes('<!doctype html>\n<p>Welcome to our guests'), new Uint8Array(small).slice(0, -1)]) {
    if (body) answer = { status: 200, body };
    await after(files.gather());
    expect(await read()).toEqual(['门', 'single', 'single', 'single']);
  }
  let arrive = (_answer: HttpAnswer): void => {};
  answer = new Promise((done) => (arrive = done));
  const waited = files.gather();
  // `gather` stops waiting within these 15 s although no answer has come, so a slow pack does not
  // hold up the start.
  await run(15_000);
  await waited;
  expect(await read()).toEqual(['门', 'single', 'single', 'single']);
  // The late pack is still taken in. From then on just the sound file, which the pack does not
  // serve, needs a request.
  arrive({ status: 200, body: new Uint8Array(small) });
  await run(200);
  expect(await read()).toEqual(['门', '<svg>饭</svg>', '{\n}', 'single']);
  expect(asked).toEqual(['files/c.mp3']);
});

test('a file that a broken line has lost is asked for again, one that is not there is not', async () => {
  const asked: string[] = [];
  const answers = new Map([
    ['files/lost.json', [0, 503, 200]],
    ['files/none.json', [404]],
    ['files/dead.json', [0, 0, 0, 0]],
  ]);
  device.onRequest = ({ url }) => {
    if (url === 'files/index.json') return { status: 200, body: { files: { 'lost.json': 0, 'none.json': 0, 'dead.json': 0 }, art: {} } };
    asked.push(url);
    const status = answers.get(url)?.shift();
    // Status 0 stands for a line that breaks, and so does an exhausted list: a fifth request for
    // `dead.json` would fail too, but would show in `asked`.
    if (!status) throw new Error('the line is broken');
    return { status, body: new Uint8Array([1]) };
  };
  const files = await after(new WebFiles().open());
  const read: string[] = [];
  for (const name of ['lost', 'none', 'dead']) files.read(name, 'json', (bytes) => read.push(`${name}: ${bytes?.length ?? 'missing'}`));
  await run(4000);
  expect(read).toEqual(['none: missing', 'lost: 1']);
  await run(6000);
  expect(read).toEqual(['none: missing', 'lost: 1', 'dead: missing']);
  // `lost` succeeds at the third try, after a break and a 503. A 404 is final at once. `dead` is
  // given up after four tries, and this takes longer than the first 4 s.
  expect(asked).toHaveLength(3 + 1 + 4);
});

test('a picture that has gone from the server is asked for once a minute, however often it is wanted', async () => {
  let [status, asked] = [404, 0];
  device.onRequest = ({ url }) => {
    if (url === 'files/index.json') return { status: 200, body: { files: { 'hat.svg': 0 }, art: {} } };
    asked++;
    return { status, body: new Uint8Array([1]) };
  };
  const files = await after(new WebFiles().open());
  const read: (number | undefined)[] = [];
  const want = async (times: number): Promise<void> => {
    for (let i = 0; i < times; i++) {
      files.read('hat', 'texture', (bytes) => read.push(bytes?.length));
      await run(5000);
    }
  };
  // The wishes come 5 s apart, from 0 to 50 s. The first one gets the 404, and the other ten are
  // answered as missing without a request.
  await want(11);
  expect([asked, read]).toEqual([1, Array(11).fill(undefined)]);
  status = 200;
  // These come at about 55, 60 and 65 s. The minute runs out among them, so one more request goes
  // out and brings the picture's single byte.
  await want(3);
  expect([asked, read.at(-1)]).toEqual([2, 1]);
});
