/*
 * Tests loading, picture lookup, image sizes and stored settings through Loader. Files come from a
 * record in memory, and each request that reaches the source is noted in reads, so a test can tell
 * a repeated load from a shared one. The source answers immediately, but the callbacks wait until
 * nextFrame() delivers the results. Assets, files and notes are renewed before each test, while
 * the static state of Loader and LocalStorage carries over and is put right by the tests that
 * change it.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { E_Memory, Loader } from '../../../src/api/io/Loader';
import { LocalStorage } from '../../../src/api/io/LocalStorage';
import { Byte } from '../../../src/api/struct/Byte';
import { HashMap } from '../../../src/api/struct/HashMap';
import { type Asset, assets, type Kind, SpriteFrame } from '../../../src/engine';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>';
const device = new HeadlessPlatform();
usePlatform(device);

let files: Record<string, string | ArrayBuffer>;
let reads: string[];
const errors = vi.spyOn(console, 'error').mockImplementation(() => {});
const nextFrame = (): void => assets.deliver();

beforeEach(() => {
  assets.releaseAll();
  files = {};
  reads = [];
  errors.mockClear();
  assets.source = {
    kindOf: () => null,
    read: (path, kind, done) => {
      reads.push(`${path} ${kind}`);
      const content = files[path];
      // A path without content answers null, which stands for a failed load. Texts are encoded,
      // since the engine expects bytes.
      done(content === undefined ? null : typeof content === 'string' ? new TextEncoder().encode(content) : new Uint8Array(content));
    },
    url: (path) => path,
  };
});

describe('loading', () => {
  // A known ending is cut off and decides the kind. Without an ending the kind is 'any', and 'a.b'
  // keeps its unknown ending and is read as bytes.
  test.each<[path: string, name: string, kind: Kind]>([
    ['plist/hero.plist', 'plist/hero', 'atlas'],
    ['a/b.json', 'a/b', 'json'],
    ['a/b.png', 'a/b', 'any'],
    ['a/b.mp3', 'a/b', 'audio'],
    ['uis/imgsizes.bin', 'uis/imgsizes', 'bytes'],
    ['bg/hall', 'bg/hall', 'any'],
    ['a.b', 'a.b', 'bytes'],
    ['materials/glow.mtl', 'materials/glow', 'any'],
  ])('%s is %s of the kind %s', (path, name, kind) => {
    expect(Loader.getSimpleResType(path)).toEqual([name, kind]);
  });

  test('one load serves all who ask, in order and in a later frame, but nobody who is gone', () => {
    files['data/words'] = new Uint8Array([7, 8]).buffer;
    const answers: unknown[] = [];
    const gone = { destroyed: false };
    const take = (name: string) => (data: ArrayBuffer | null, ok: boolean) => answers.push([name, data?.byteLength, ok]);
    Loader.load('data/words.bin', take('first'));
    Loader.load('data/words.bin', take('gone'), null, gone);
    Loader.load('data/words.bin', take('second'), null, {});
    // The owner goes after asking but before delivery, so its callback has to be checked at
    // delivery time. A request without an owner is always answered.
    gone.destroyed = true;
    expect(answers).toEqual([]);
    nextFrame();
    expect([answers, reads]).toEqual([[['first', 2, true], ['second', 2, true]], ['data/words bytes']]); // biome-ignore format: answers
    // What is there already comes a frame later too, and not to a screen that was closed meanwhile.
    gone.destroyed = false;
    // The data is loaded by now, so no second read takes place. The answer is still deferred by a
    // frame, which gives the owner time to disappear.
    Loader.load('data/words.bin', take('gone'), null, gone);
    Loader.load('data/words.bin', take('third'), null, {});
    gone.destroyed = true;
    expect(answers).toHaveLength(2);
    nextFrame();
    expect([answers.slice(2), reads.length]).toEqual([[['third', 2, true]], 1]);
  });

  test('another kind of the same path is a load of its own', () => {
    files['a/b'] = SVG;
    const found: (Asset | null)[] = [];
    Loader.load('a/b.png', (asset) => found.push(asset));
    // The same path read as 'any' becomes a SpriteFrame, read as 'texture' a Texture. If the path
    // alone identified a load, the second caller would get the wrong type.
    Loader.load('a/b.png', (asset) => found.push(asset), 'texture');
    nextFrame();
    expect(found.map((asset) => asset?.constructor.name)).toEqual(['SpriteFrame', 'Texture']);
    expect([Loader.getRes('a/b.png'), Loader.getRes('a/b', 'texture'), Loader.getRes('a/c')]).toEqual([...found, null]);
  });

  test('lists go item by item; a failure does not stop them, the end of their owner does', () => {
    // two is left out on purpose, so the middle item fails.
    files['one'] = files['three'] = '1';
    const told: unknown[] = [];
    const owner = { destroyed: false };
    // The last argument is told of each item with its success, index and the total. The second
    // argument is called once at the end, with true even though an item failed.
    const load = (): void =>
      Loader.load(
        ['one.bin', 'two.bin', 'three.bin'],
        (_asset, ok) => told.push(ok),
        null,
        owner,
        (_asset, ...rest) => told.push(rest),
      );
    load();
    for (let i = 0; i < 4; i++) nextFrame();
    expect(told).toEqual([[true, 0, 3], [false, 1, 3], [true, 2, 3], true]); // biome-ignore format: calls
    load();
    nextFrame();
    // One item was reported in the frame before. Neither the remaining items nor the final call
    // may follow, so told grows from 4 to 5.
    owner.destroyed = true;
    for (let i = 0; i < 4; i++) nextFrame();
    expect(told).toHaveLength(5);
    const done = vi.fn();
    // No frame is needed here: an empty list is finished successfully at once, and the text
    // 'undefined' fails at once.
    Loader.load([], done);
    Loader.load('undefined', done);
    expect(done.mock.calls).toEqual([[null, true], [null, false]]); // biome-ignore format: calls
  });

  test('resource lists load their pictures', () => {
    files['a'] = files['c'] = SVG;
    const map = new HashMap<number, string[]>();
    // Five entries in all lead to two reads, so a repeated path is not read twice. done has to
    // wait for the second frame, when the last picture is there.
    for (const path of ['a.png', 'a.png', 'plist/x', 'c.png']) Loader.addLoadListRes(map, E_Memory.Image, path);
    Loader.addLoadListRes(map, E_Memory.Skeleton, 'hero');
    const [progress, done] = [vi.fn(), vi.fn()];
    Loader.loadResList(map, null, progress, done);
    nextFrame();
    expect(done).not.toHaveBeenCalled();
    nextFrame();
    expect([progress.mock.calls, done.mock.calls.length, reads.length]).toEqual([[[0, 0], [0, 2]], 1, 2]); // biome-ignore format: calls
  });
});

describe('sprite frames by path', () => {
  test('are found where they lie, or loaded for the next time', () => {
    files['hall/door'] = SVG;
    // The first lookup cannot wait, so it returns null and starts the load. The same call finds
    // the picture one frame later.
    expect(Loader.getTextureAsset('hall/door.png')).toBeNull();
    nextFrame();
    expect(Loader.getTextureAsset('hall/door.png')).toBe(assets.get('hall/door'));
    expect(errors).not.toHaveBeenCalled();

    // The picture's name is relative to the atlas, so sheet.svg is read as maps/sheet. A frame is
    // then found under the atlas name without its folder plus the frame name: street/tree/big, 10
    // wide.
    files['maps/street'] = JSON.stringify({ picture: 'sheet.svg', frames: { 'tree/big': [0, 0, 10, 12] } });
    files['maps/sheet'] = SVG;
    Loader.load('maps/street.plist');
    nextFrame();
    expect(Loader.getTextureAsset('street/tree/big')?.fullWidth).toBe(10);

    const stand = new SpriteFrame();
    // This hook is asked for pictures that are not found otherwise. False as third argument leaves
    // it out.
    Loader.findBigImage = (path) => (path === 'bg/castle' ? stand : null);
    expect([Loader.getTextureAsset('bg/castle'), Loader.getTextureAsset('bg/castle', true, false)]).toEqual([stand, null]);
    // The hook is static and would otherwise answer lookups in later tests.
    Loader.findBigImage = null;
  });

  test('an unknown name is reported, and a failure is not taken for a picture', () => {
    expect(Loader.getTextureAsset('nowhere')).toBeNull();
    // The logged text means "unknown resource path".
    expect(errors.mock.calls).toEqual([['未知的资源路径：nowhere']]);
    nextFrame();
    errors.mockClear();
    // After the failed load the lookup must give null and not some placeholder of the failure, and
    // it logs nothing.
    expect([Loader.getTextureAsset('nowhere', true), Loader.getRes('nowhere')]).toEqual([null, null]);
    expect(errors).not.toHaveBeenCalled();
  });

  test('sizes are known before the pictures', () => {
    const table = new Byte();
    for (const value of [1, 64, 32, 3]) table.writeUint16(value);
    // Both named pictures get the size 64 by 32, so several names can share one entry. 'door' is
    // stored without an ending and matches door.png, while hall.jpg keeps its own.
    for (const name of ['door', 'hall.jpg', '']) table.writeString(name);
    // Cut to the written length, as the buffer behind it may be larger.
    files['uis/imgsizes'] = table.__getBuffer().slice(0, table.length);
    const done = vi.fn();
    expect(Loader.getImageSize('a/door.png')).toBeNull();
    Loader.loadImageSizes(done);
    nextFrame();
    // The table is loaded already, so this call answers without another frame.
    Loader.loadImageSizes(done);
    expect(done.mock.calls).toEqual([[true], [true]]);
    // The folder plays no part in the search, and a bare 'door' finds nothing. The method is
    // passed to map on its own, so it must work without this.
    expect(['a/door.png', 'hall.jpg', 'door', ''].map(Loader.getImageSize)).toEqual([[64, 32], [64, 32], null, null]); // biome-ignore format: sizes
  });
});

describe('local storage', () => {
  const { storage } = device;

  test('is used under the game’s own keys', () => {
    // Before init() nothing reaches the device and nothing can be read back.
    Loader.setLocalStorage('early', '1');
    expect([storage.getItem('_qv_wx_early'), Loader.getLocalStorage('early')]).toEqual([null, null]);
    LocalStorage.init();
    Loader.setLocalStorage('agree', '0');
    // The second value goes in front of the key and the first behind it, giving s1_agree_p7.
    // Passing true when reading or clearing picks the plain key, so both values exist side by
    // side.
    Loader.initLocalStoragePrefixSuffix('p7', 's1');
    Loader.setLocalStorage('agree', '1');
    expect([storage.getItem('_qv_wx_agree'), storage.getItem('_qv_wx_s1_agree_p7')]).toEqual(['0', '1']);
    expect([Loader.getLocalStorage('agree'), Loader.getLocalStorage('agree', true)]).toEqual(['1', '0']);
    Loader.setLocalStorage('agree', '');
    Loader.clearLocalStorage('agree', true);
    expect([Loader.getLocalStorage('agree'), Loader.getLocalStorage('agree', true)]).toEqual([null, null]);
  });

  test('keeps what is full or forbidden does not take, until the game ends', () => {
    const change = (): (string | null)[] => {
      Loader.setLocalStorage('kept', '2');
      const changed = Loader.getLocalStorage('kept');
      Loader.clearLocalStorage('kept');
      return [changed, Loader.getLocalStorage('kept')];
    };
    LocalStorage.init();
    Loader.setLocalStorage('kept', '1');
    const full = vi.spyOn(storage, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    // The entries are evaluated from left to right, so the stored '1' is read before change()
    // runs. The device refuses '2', yet it can be read back, and clearing hides the old '1' as
    // well. One error is logged for the failure.
    expect([Loader.getLocalStorage('kept'), ...change(), errors.mock.calls.length]).toEqual(['1', '2', null, 1]);
    full.mockRestore();
    storage.isBroken = true;
    // Initialised while the device is broken, so the values live in memory from the start. The
    // error count is still 1, so this adds no report.
    LocalStorage.init();
    expect([...change(), errors.mock.calls.length]).toEqual(['2', null, 1]);
    storage.isBroken = false;
    // Connects to the working device again, so the broken state does not outlast this test.
    LocalStorage.init();
  });
});
