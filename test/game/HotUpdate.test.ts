/*
 * Runs HotUpdate against a small web held in memory and a headless native file system. A test
 * publishes a release, calls `update`, and judges by the messages told, the addresses asked for
 * and the files left behind. Files survive between updates within one test, which is how
 * interrupted and half-installed releases are played through; the next test starts with an empty
 * device and web. A successful installation ends in a restart, not in a Complete message.
 */
import { createHash } from 'node:crypto';
import { beforeEach, expect, test, vi } from 'vitest';
import { LocalStorage } from '../../src/api/io/LocalStorage';
import { assign } from '../../src/api/utils/assign';
import { HeadlessNative } from '../../src/engine/platform/HeadlessNative';
import type { HttpAnswer } from '../../src/engine/platform/types';
import { startHeadless } from '../../src/engine/testing';
import { HotUpdate } from '../../src/game/HotUpdate';
import { E_HotUpdateStatus } from '../../src/shared/enums';
import '../../src/game/GameInterface';

vi.spyOn(console, 'log').mockImplementation(() => {});
const t = await startHeadless({ scene: 'game' });
await t.run(100);

/** Holds "hall/a.txt". */
const ARCHIVE =
  'UEsDBBQAAAAIAAAAIVhxVn5pCgAAAGQAAAAKAAAAaGFsbC9hLnR4dMtIzMlRyKAtAQBQSwECFAMUAAAACAAAACFYcVZ+aQoAAABkAAAACgAAAAAAAAAAAAAAgAEAAAAAaGFsbC9hLnR4dFBLBQYAAAAAAQABADgAAAAyAAAAAAA=';

const MANIFEST = 'https://cdn.example/manifest';
/** What lies on the web, by its address. */
const web = new Map<string, Uint8Array<ArrayBuffer>>();
const bytes = (text: string): Uint8Array<ArrayBuffer> => new Uint8Array(Buffer.from(text));
const digest = (content: Uint8Array): string => createHash('md5').update(content).digest('hex');
const archive = new Uint8Array(Buffer.from(ARCHIVE, 'base64'));

let native: HeadlessNative;
let told: string[];
const asked: string[] = [];

/**
 * Puts the files on the web together with a manifest of their sizes and MD5 digests. An entry in
 * `digests` replaces the computed one, and names ending in .zip are marked for unpacking.
 * Publishing again overwrites the manifest, while files of an earlier release stay unless they
 * share a path.
 */
function publish(version: string, files: Record<string, Uint8Array<ArrayBuffer>>, digests: Record<string, string> = {}): void {
  const assets = Object.entries(files).map(([path, content]) => {
    web.set(`https://cdn.example/${path}`, content);
    return [path, { size: content.length, md5: digests[path] ?? digest(content), compressed: path.endsWith('.zip') }];
  });
  const manifest = { version, remoteManifestUrl: MANIFEST, packageUrl: 'https://cdn.example/', assets: Object.fromEntries(assets) };
  web.set(MANIFEST, bytes(JSON.stringify(manifest)));
}

/**
 * Runs one start of the program and returns its messages as status and text. The manifest in the
 * assets is written anew as version 1.9 with old.js, as if the same program were installed, but
 * downloads of earlier runs are kept.
 */
async function update(remoteManifestUrl = MANIFEST): Promise<string[]> {
  const local = {
    version: '1.9',
    remoteManifestUrl,
    packageUrl: '',
    searchPaths: ['M'],
    assets: { 'old.js': { size: 3, md5: digest(bytes('old')) } },
  };
  native.contents.set('assets/project.manifest', bytes(JSON.stringify(local)));
  told = [];
  // Empty messages are dropped, so a status without text appears as the bare word, such as Check.
  HotUpdate.init((status, message) => void told.push([E_HotUpdateStatus[status], message].filter(Boolean).join(' ')));
  const { restarts } = t.platform;
  // The run ends with a restart or with a Complete or Failed message. Both have to be watched,
  // since a successful installation restarts without either.
  while (t.platform.restarts === restarts && !/^(?:Complete|Failed)/.test(told.at(-1) ?? '')) {
    await t.run(100);
    // Archives are unpacked beside the program.
    await new Promise((resolve) => setTimeout(resolve));
  }
  return told;
}

beforeEach(() => {
  // A new device for every test; within a test it keeps its contents from one update to the next.
  native = new HeadlessNative();
  native.files.searchPaths = ['A', 'B'];
  assign(t.platform, { native, os: 'android' });
  t.platform.onRequest = ({ url: address }) => {
    // Addresses are looked up and noted without their query, so `asked` can be compared with plain
    // addresses whatever the client appends.
    const [url] = address.split('?');
    asked.push(url);
    return { status: web.has(url) ? 200 : 404, body: web.get(url) ?? new Uint8Array() };
  };
  web.clear();
  asked.length = 0;
});

test('new files are checked, unpacked and put in their places, and the program starts again with them', async () => {
  // 1.10 is newer than the installed 1.9 because 10 is more than 9. The digest of big.js is given
  // in capitals, which must not make the file count as damaged.
  publish(
    '1.10',
    { 'new.js': bytes('new'), 'pack.zip': archive, 'big.js': bytes('big') },
    { 'big.js': digest(bytes('big')).toUpperCase() },
  );
  // The first attempts find a damaged file.
  web.set('https://cdn.example/new.js', bytes('damaged'));
  // The earlier handler is passed in as `answer`, because the property is being overwritten here.
  // It notes the address after this check, so requests one and two get the damaged file and the
  // third finds two entries and gets the good one.
  t.platform.onRequest = ((answer) => (request) => {
    if (asked.filter((url) => url.endsWith('new.js')).length === 2) web.set('https://cdn.example/new.js', bytes('new'));
    return answer?.(request) ?? { status: 404, body: '' };
  })(t.platform.onRequest);
  await update();
  expect(told.slice(0, 2)).toEqual(['Check', 'Start 发现新版本，正尝试更新']);
  expect(told).toContain('Doing 资源更新出错:  new.js, the file is damaged');
  expect(asked.filter((url) => url.endsWith('new.js')).length).toBe(3);
  const placed = [...native.contents].map(([path, content]) => [path, Buffer.from(content).toString().slice(0, 5)]);
  expect(Object.fromEntries(placed)).toMatchObject({
    '/data/remote-asset/new.js': 'new',
    '/data/remote-asset/big.js': 'big',
    '/data/remote-asset/hall/a.txt': 'hall ',
  });
  // Three files are counted: the archive is one, whatever it holds.
  expect([HotUpdate.downloadedFiles, HotUpdate.totalFiles, t.platform.restarts]).toEqual([3, 3, 1]);
  expect(JSON.parse(LocalStorage.getItem('HotUpdateSearchPaths') ?? '')).toEqual(native.files.searchPaths);

  // The next start finds itself up to date.
  expect((await update()).at(-1)).toBe('Complete 当前已是最新版本');
});

// The 1 in the message is the number of files that failed. main.js had arrived in the first run,
// so the second asks for the manifest and two.js alone. Map keys keep the order of insertion, so
// the last check shows the order of placing: main.js comes last although it was published first.
test('an update that was left halfway goes on where it was, and the program itself comes last', async () => {
  publish('3.0', { 'main.js': bytes('one'), 'two.js': bytes('two') });
  web.delete('https://cdn.example/two.js');
  expect((await update()).at(-1)).toBe('Failed 更新失败，1');
  web.set('https://cdn.example/two.js', bytes('two'));
  asked.length = 0;
  await update();
  expect(asked).toEqual([MANIFEST, 'https://cdn.example/two.js']);
  const placed = [...native.contents.keys()].filter((path) => path.startsWith('/data/remote-asset/'));
  expect(placed.map((path) => path.replace(/.*\//, ''))).toEqual(['project.manifest', 'two.js', 'main.js']);
});

test('the next update comes too, past a cache that keeps all it has seen and met the release half copied', async () => {
  // The cache goes by the whole address with its query and also keeps failures. New content gets
  // through only under an address that has not been asked for before.
  const cache = new Map<string, HttpAnswer>();
  const { onRequest } = t.platform;
  t.platform.onRequest = (request) => {
    const answer = cache.get(request.url) ?? (onRequest?.(request) as HttpAnswer);
    cache.set(request.url, answer);
    return answer;
  };
  const installed = (): string => String(Buffer.from(native.contents.get('/data/remote-asset/main.js') ?? []));
  publish('2.0', { 'main.js': bytes('one') });
  await update();
  expect(installed()).toBe('one');
  publish('3.0', { 'main.js': bytes('two') });
  // The manifest already names the digest of the new main.js while the web still serves the old
  // one. The cache now remembers that wrong answer too, and the update after it must get past it.
  web.set('https://cdn.example/main.js', bytes('one'));
  expect((await update()).at(-1)).toBe('Failed 更新失败，1');
  web.set('https://cdn.example/main.js', bytes('two'));
  await update();
  expect(installed()).toBe('two');
});

test('an update that fails at its last step says so, and the next one goes on from there', async () => {
  publish('2.0', { 'a.js': bytes('a'), 'main.js': bytes('main') });
  const { move } = native.files;
  // Everything can be moved but main.js, so the failure comes when the downloads are complete and
  // the other file is already in place.
  native.files.move = (from, to) => {
    if (from.endsWith('main.js')) throw new Error('the device is full');
    move(from, to);
  };
  expect((await update()).at(-1)).toBe('Failed 更新失败，the device is full');
  native.files.move = move;
  asked.length = 0;
  const { restarts } = t.platform;
  await update();
  // Asking for the manifest alone proves that the finished downloads were used again; one more
  // restart proves that the installation was completed.
  expect([asked, t.platform.restarts]).toEqual([[MANIFEST], restarts + 1]);
});

test('the release after one that was installed by halves gets back the files that it has as before', async () => {
  publish('2.0', { 'old.js': bytes('new'), 'main.js': bytes('one') });
  const { move } = native.files;
  native.files.move = (from, to) => {
    if (from.endsWith('main.js')) throw new Error('the device is full');
    move(from, to);
  };
  await update();
  native.files.move = move;
  // old.js returns to the content that the manifest of the installed program lists, while the
  // halted 2.0 has already put its own over it. Comparing with that manifest alone would find
  // nothing to do and leave the content of 2.0 in place.
  publish('3.0', { 'old.js': bytes('old'), 'main.js': bytes('two') });
  await update();
  expect(String(Buffer.from(native.contents.get('/data/remote-asset/old.js') ?? []))).toBe('old');
});

test('what cannot be had safely ends in a message', async () => {
  const { contents } = native;
  // The path leads out of the download folder. It counts as one failed file, and it is neither
  // asked for nor written.
  publish('2.0', { '../evil.js': bytes('evil') });
  expect((await update()).at(-1)).toBe('Failed 更新失败，1');
  expect([...contents.keys()].filter((path) => path.includes('evil'))).toEqual([]);
  expect(asked.filter((url) => url.includes('evil'))).toEqual([]);

  // The digest is taken from the shortened archive, so that check passes and the failure comes
  // from unpacking.
  publish('2.0', { 'pack.zip': archive.slice(0, -30) });
  expect((await update()).at(-1)).toBe('Failed 更新失败，1');
  expect(await update('http://cdn.example/manifest')).toEqual(['Check', 'Failed 网络连接错误，请检查后重试']);
  // An answer that is not JSON has a message of its own, apart from the one for a failed
  // connection.
  web.set(MANIFEST, bytes('<html>'));
  expect((await update()).at(-1)).toBe('Failed 解析配置文件错误');
  // Without a native side there is nothing to update, and the start completes without even a
  // Check. This comes last because it takes the device away.
  t.platform.native = null;
  expect(await update()).toEqual(['Complete']);
});

test('a longer version is newer, and parts compare as numbers', () => {
  const compare = ([a, b]: string[]): number => HotUpdate.versionCompareHandle(a, b);
  // A shorter version is older where the parts agree, so 1.0 comes before 1.0.0. Otherwise the
  // first differing part decides: 10 is more than 9, and 126 is less than 127.
  const pairs = [
    ['1.0', '1.0.0'],
    ['1.0.0', '1.0'],
    ['1.10', '1.9'],
    ['1.30.0.126', '1.30.0.127'],
  ];
  expect(pairs.map(compare)).toEqual([-1, 0, 1, -1]);
});
