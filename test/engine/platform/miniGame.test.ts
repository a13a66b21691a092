/*
 * Checks the mini game platform against a recorded device: its own text coders, files fetched from
 * a server and kept, cutting of music loops, keyboard and sound. The package and the server are
 * folders in one temporary directory, so tests that write the same path, such as `files.json`,
 * replace what an earlier one left. Node's built-in coders serve as the measure for the platform's
 * own.
 */
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import * as lacking from '../../../src/engine/platform/lacking';
import { MiniGamePlatform } from '../../../src/engine/platform/MiniGamePlatform';
import { mp3Length } from '../../../src/engine/platform/mp3Length';
import { write } from '../../../tools/release';
import { RecordedMiniGame } from '../../support/RecordedMiniGame';

const folder = mkdtempSync(join(tmpdir(), 'mini-game-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('what the platform lacks does the same as elsewhere', () => {
  // Includes a byte order mark, a zero character, half of a surrogate pair and a text of 18,000
  // characters, where simple coders tend to differ.
  const texts = ['', 'a', 'ab', 'é中文', '\ufeff😀\0', '\ud83d half', '武馆'.repeat(9000)];
  for (const text of texts) {
    const bytes = new TextEncoder().encode(text);
    expect(new lacking.TextEncoder().encode(text)).toEqual(bytes);
    expect(new lacking.TextDecoder().decode(bytes)).toBe(new TextDecoder().decode(bytes));
  }
  const edges = [0x00, 0x7f, 0x80, 0x8f, 0x90, 0x9f, 0xa0, 0xbf, 0xc0, 0xc2, 0xdf, 0xe0, 0xed, 0xef, 0xf0, 0xf4, 0xf5];
  for (let i = 0; i < 5000; i++) {
    // Takes 0 to 5 random bytes, so most sequences are no valid text. The bytes are used as the
    // message, since a failing run could not be repeated otherwise.
    const damaged = Uint8Array.from({ length: i % 6 }, () => edges[Math.floor(Math.random() * edges.length)]);
    expect(new lacking.TextDecoder().decode(damaged), `${damaged}`).toBe(new TextDecoder().decode(damaged));
    // One character for each byte, because `btoa` refuses characters above 255.
    const text = String.fromCharCode(...damaged);
    expect(lacking.btoa(text)).toBe(btoa(text));
    expect(lacking.atob(btoa(text))).toBe(text);
  }
});

test('files outside the package are downloaded once, and those of older versions go', async () => {
  // The name on the server ends in the size in bytes: `one-3.txt` holds one character of 3 bytes,
  // while `two-9` will be found too short.
  const names = { 'files/a b.txt': 'one-3.txt', 'files/cut.txt': 'two-9', 'files/none.txt': 'three-5' };
  write(`${folder}/package/files/first.json`, '{"a":1}');
  write(`${folder}/package/files/first.ui.bin`, 'first');
  write(`${folder}/package/files.json`, JSON.stringify({ server: 'https://files.example/', files: names }));
  write(`${folder}/server/one-3.txt`, '你');
  write(`${folder}/server/two-9`, 'half');
  const device = new RecordedMiniGame(folder, 'https://files.example/');
  // Nothing in the list leads to this name, so it must be gone once files are read.
  device.kept.set('wxfile://usr/files/old-2', new ArrayBuffer(2));
  // The player left while it was written.
  device.kept.set('wxfile://usr/files/one-3.txt', new ArrayBuffer(1));
  const platform = new MiniGamePlatform(device);
  const read = async (url: string): Promise<unknown> => (await platform.request({ url, answer: 'text' })).body;

  expect(await platform.request({ url: 'files/first.json', answer: 'json' })).toEqual({ status: 200, body: { a: 1 } });
  // The package holds this as `first.ui.bin`, but it is asked for without the ending.
  expect(await read('files/first.ui')).toBe('first');
  // The address is encoded, the list is not: `%20` has to become a space before the lookup.
  expect(await read('files/a%20b.txt')).toBe('你');
  expect([...device.kept.keys()]).toEqual(['wxfile://usr/files/one-3.txt']);
  // With the server's file gone, the second read can only succeed from the kept one.
  rmSync(`${folder}/server/one-3.txt`);
  expect(await read('files/a%20b.txt')).toBe('你');
  // One is listed but not on the server, the other is not listed at all. Both count as missing.
  for (const url of ['files/none.txt', 'files/unknown.txt']) expect((await platform.request({ url, answer: 'bytes' })).status).toBe(404);
  await expect(read('files/cut.txt'), 'who asks again may get it whole').rejects.toThrow('4 of 9 bytes');
});

test('a large file may take its time on a slow line, and a server that fails for a moment is no missing file', async () => {
  const sizes = { small: 160_000, large: 640_000 };
  const files = Object.fromEntries(Object.entries(sizes).map(([file, size]) => [`files/${file}`, `${file}-${size}`]));
  write(`${folder}/package/files.json`, JSON.stringify({ server: 'https://files.example/', files }));
  for (const [file, size] of Object.entries(sizes)) write(`${folder}/server/${file}-${size}`, new Uint8Array(size));
  const device = new RecordedMiniGame(folder, 'https://files.example/');
  const platform = new MiniGamePlatform(device);
  // Gives the length on success and the error as text on failure, so both can be compared in one
  // list.
  const read = (url: string) => platform.request({ url, answer: 'bytes' }).then(({ body }) => body.length, String);
  // Only the next download fails. The error must not be remembered as a missing file, so that the
  // second read succeeds.
  device.failures.push(502);
  expect([await read('files/small'), await read('files/small')]).toEqual([expect.stringContaining('status 502'), sizes.small]);

  vi.useFakeTimers();
  // Both files have to come over the line again, or the speeds below would have no effect.
  device.kept.clear();
  // The speed is in bytes per millisecond: 640,000 / 12 gives 53,333 ms, within the 60,000 that
  // pass below.
  device.speed = 12; // the large one comes in 53 seconds
  const large = read('files/large');
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await large).toBe(sizes.large);
  // At one byte a second the small file makes almost no progress and has to be given up within 26
  // seconds.
  device.speed = 1 / 1000; // the line is dead
  const small = read('files/small');
  await vi.advanceTimersByTimeAsync(26_000);
  expect(await small).toContain('timeout');
  vi.useRealTimers();
});

test('a loop is cut out of the silence that decoders leave around it, whatever rate they give', () => {
  const file = new Uint8Array(readFileSync('assets/music/monopoly_main.mp3'));
  const seconds = 24;
  // All that lies in the file: each frame of 576 samples takes 144 bytes.
  const frames = file.length / 144 - 1;
  for (const rate of [24_000, 44_100, 48_000]) {
    // The file has 24,000 samples a second, but a decoder may give another rate. At 48,000 each
    // frame becomes 1152 samples.
    const all = Math.round((frames * 576 * rate) / 24_000);
    // Only 3 samples longer than the loop itself, so there is no silence to cut and the result is
    // null.
    expect(mp3Length(file, seconds * rate + 3, rate)).toBeNull();
    // Some decoders also give out the first frame, which `frames` leaves out. Both lengths must
    // lead to a loop of exactly 24 seconds.
    const [part, withFirst] = [all, all + Math.round((576 * rate) / 24_000)].map((decoded) => mp3Length(file, decoded, rate));
    expect([part?.length, withFirst?.length]).toEqual([seconds * rate, seconds * rate]);
    // With the first frame included the loop starts one frame later, give or take 5 samples.
    expect((withFirst?.start ?? 0) - (part?.start ?? 0)).toBeCloseTo((576 * rate) / 24_000, -1);
  }
});

test("the platform's keyboard writes into the box, which goes on showing the text", async () => {
  const device = new RecordedMiniGame(folder, '');
  const { surface } = new MiniGamePlatform(device);
  const looks = { password: false, sensitive: false, kept: '', capitals: 'none', inputMode: 'text', tabIndex: 0, font: '' } as const;
  // Opens a field with fresh mocks, so that calls can be told apart by field.
  const open = (text: string) => {
    const heard = { onChange: vi.fn(), onEnd: vi.fn() };
    const options = { text, maxLength: 0, multiLine: false, ...looks, fontSize: 0.5, lineHeight: 1, color: '#000', align: 'left' } as const;
    return { field: surface.textInput({ ...options, ...heard }), ...heard };
  };
  const first = open('馆');
  device.type('馆长');
  // The text arrives in the field and is reported once. `isOverBox` is false, so the box has to
  // draw the text itself.
  expect([first.field.isOverBox, first.field.text, first.onChange.mock.calls]).toEqual([false, '馆长', [['馆长']]]);
  first.field.close();
  const second = open('');
  device.endTyping('馆长'); // the first one's end, which comes late
  device.type('你好');
  // The late end belongs to a closed field: it must neither change the first one again nor end the
  // second.
  expect([first.onChange.mock.calls.length, second.onChange.mock.calls, second.onEnd.mock.calls]).toEqual([1, [['你好']], []]);

  // If the keyboard cannot be shown, the field must end by itself, or the box would wait for
  // typing that cannot come.
  device.answers['showKeyboard'] = new Error();
  const { onEnd } = open('');
  await vi.waitFor(() => expect(onEnd).toHaveBeenCalled());
});

test('after a call the sound goes on, unless the game is hidden', () => {
  const context = { suspend: vi.fn(), resume: vi.fn() };
  const device = Object.assign(new RecordedMiniGame(folder, ''), { createWebAudioContext: () => context as unknown as AudioContext });
  const { sound } = new MiniGamePlatform(device).surface;
  device.endCall();
  expect(context.resume).toHaveBeenCalledTimes(1);
  sound.pause(true);
  // The count stays at 1: the end of a call must not wake the sound while it is paused.
  device.endCall();
  expect(context.resume).toHaveBeenCalledTimes(1);
});
