/*
 * Follows assets through the store: when loads are answered, when references free them, and what
 * happens to things whose pictures are missing. Each test gets a fresh store whose source records
 * its reads and answers at once, with the same svg for most paths. Tests about timing put in a
 * `read` of their own that queues the answers, so that something can happen between question and
 * answer. Answers to callers come with `store.deliver()`, and waiting for a missing picture goes
 * by the headless platform's clock, which the tests advance by hand.
 */
import { beforeEach, expect, test } from 'vitest';
import type { Asset } from '../../../src/engine/assets/Asset';
import type { AssetSource } from '../../../src/engine/assets/AssetStore';
import { AssetStore } from '../../../src/engine/assets/AssetStore';
import '../../../src/engine/assets/index';
import type { SkeletonData } from '../../../src/engine/animation/SkeletonData';
import type { BytesAsset } from '../../../src/engine/assets/data';
import type { Prefab } from '../../../src/engine/assets/Prefab';
import { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Texture } from '../../../src/engine/assets/Texture';
import '../../../src/engine/animation/SkeletonData';
import type { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { platform } from '../../../src/engine/platform/platform';
import '../../../src/engine/render/Sprite';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>';
let store: AssetStore;
let reads: string[];
let log: string[];

beforeEach(() => {
  store = new AssetStore();
  reads = [];
  log = [];
  store.source = {
    // Paths outside `data/` have no known kind, so a load without a kind falls back on a sprite
    // frame.
    kindOf: (path) => (path.startsWith('data/') ? 'bytes' : null),
    read: (path, kind, done) => {
      reads.push(`${path} ${kind}`);
      done(path.includes('none') ? null : new TextEncoder().encode(SVG));
    },
    url: (path) => path,
  } satisfies AssetSource;
});

const note =
  (name: string) =>
  (error: Error | null, asset: Asset | null): void => {
    log.push(`${name}: ${error?.message ?? asset?.constructor.name}`);
  };

test('loads are shared and answer in a later frame, also for what is cached', () => {
  store.load('a/b', undefined, note('first'));
  store.load('a/b.png', 'frame', () => {
    log.push('second');
    store.load('a/b', 'texture', note('from an answer'));
  });
  store.load('a/none', 'json', note('missing'));
  expect(log).toEqual([]);
  store.deliver();
  // All three are answered by one delivery. The load started from within an answer waits for the
  // next one, even though its texture is already there.
  expect(log).toEqual(['first: SpriteFrame', 'second', 'missing: missing asset: a/none (json)']);
  store.deliver();
  expect(log.at(-1)).toBe('from an answer: Texture');
  // The frame, its texture and the name with `.png` share a single read, made for the texture.
  expect(reads).toEqual(['a/b texture', 'a/none json']);
  const frame = store.get('a/b') as SpriteFrame;
  expect([frame.fullWidth, frame.fullHeight, store.byId(frame.id)]).toEqual([30, 20, frame]);
  store.load('data/x', 'any', note('bytes'));
  store.deliver();
  expect((store.get('data/x', 'bytes') as BytesAsset).bytes).toHaveLength(SVG.length);
});

test('the last reference frees an asset and what it named', () => {
  store.load('a/b', 'frame', note('frame'));
  store.deliver();
  const frame = store.get('a/b') as SpriteFrame;
  const texture = frame.texture as Texture;
  frame.retain();
  // `drop(false)` lowers the count without freeing: the frame stays valid at 0 references and goes
  // on holding its texture.
  frame.drop(false);
  expect([frame.isValid, frame.refs, texture.refs]).toEqual([true, 0, 1]);
  const own = new SpriteFrame(texture);
  // Freeing `own` gives back just its own hold on the texture, which `frame` still keeps alive.
  store.release(own);
  expect([own.isValid, texture.isValid]).toEqual([false, true]);
  // This answer is still outstanding when the frame is freed just below. The caller must not be
  // handed the dead frame, so the file is read a second time, which makes the two reads counted at
  // the end.
  store.load('a/b', 'frame', (_error, asset) => expect(asset?.isValid).toBe(true));
  frame.retain();
  frame.drop();
  expect([frame.isValid, texture.isValid, store.get('a/b')]).toEqual([false, false, null]);
  store.deliver();
  store.deliver();
  expect(store.get('a/b')).toBeInstanceOf(SpriteFrame);
  expect(reads).toHaveLength(2);
});

test('a frame shows a part of its texture, which may lie turned, and keeps a size set before', () => {
  const texture = new Texture();
  texture.setPicture(100, 200);
  const frame = new SpriteFrame();
  frame.fullWidth = 50;
  frame.texture = texture;
  // The width set beforehand stays at 50; the height was not set and comes from the picture.
  expect([frame.fullWidth, frame.fullHeight]).toEqual([50, 200]);
  expect([...frame.uv]).toEqual([0, 1, 1, 1, 0, 0, 1, 0]);
  frame.rect = Object.assign(frame.rect, { x: 50, y: 100, width: 100, height: 25 });
  frame.rotated = true;
  // The corners go bottom left, bottom right, top left, top right, with v counted from the top. A
  // turned part of 100 x 25 covers 25 x 100 in the texture: u from 50/100 to 75/100, v from
  // 100/200 to 200/200.
  expect([...frame.uv]).toEqual([0.5, 0.5, 0.5, 1, 0.75, 0.5, 0.75, 1]);
});

test('a layout opens without pictures that stay away, and has them once they can be read', () => {
  const { clock } = platform as HeadlessPlatform;
  const layouts: Record<string, string> = {
    'prefabs/window': 'window\n  arrow use=button\n  map sprite:images/map',
    'prefabs/button': 'button sprite:images/arrow',
  };
  const away = new Set(['images/map', 'images/arrow']);
  const answers: (() => void)[] = [];
  store.source.read = (path, _kind, done) => {
    reads.push(path);
    answers.push(() => done(away.has(path) ? null : new TextEncoder().encode(layouts[path] ?? SVG)));
  };
  const answer = (): void => {
    // An answer can put new questions into the queue, as a layout asks for its pictures once it is
    // read, so this goes on until the queue is empty.
    while (answers.length) answers.shift()?.();
  };
  /** Which parts have their picture when the window opens. */
  const open = (): string[] | null => {
    let shown: string[] | null = null;
    store.load('prefabs/window', 'prefab', (_error, asset) => {
      const { children } = (asset as Prefab).root;
      shown = children.filter(({ components }) => components[0].settings['frame']).map(({ name }) => name);
    });
    store.deliver();
    return shown;
  };
  // After the pause the first opening is what asks for the missing pictures again. Its result is
  // ignored, and the second opening shows what has come.
  const openLater = (): string[] | null => {
    clock.advance(30_000);
    open();
    answer();
    return open();
  };
  open();
  answer();
  expect(open(), 'nobody waits').toEqual([]);
  answer();
  reads = [];
  expect([open(), reads], 'those that may be missing for good are not asked for each time').toEqual([[], []]);
  away.delete('images/arrow');
  expect(openLater()).toEqual(['arrow']);
  away.clear();
  expect(openLater()).toEqual(['arrow', 'map']);
  store.release('prefabs/window', 'prefab');
  expect([...store.all()], 'nothing holds the old ones').toEqual([]);
});

test('a layout keeps a picture that has come also for another one, which went meanwhile', () => {
  const { clock } = platform as HeadlessPlatform;
  let isThere = false;
  const answers: (() => void)[] = [];
  store.source.read = (path, _kind, done) => {
    const text = path.startsWith('prefabs/') ? 'window sprite:images/map' : isThere && SVG;
    answers.push(() => done(text ? new TextEncoder().encode(text) : null));
  };
  const openBoth = (): void => {
    for (const name of ['a', 'b']) store.load(`prefabs/${name}`, 'prefab', () => {});
  };
  const answer = (): void => {
    while (answers.length) answers.shift()?.();
  };
  openBoth();
  answer();
  isThere = true;
  clock.advance(30_000);
  openBoth();
  // Both layouts wait for the same picture at this moment. Letting go of `a` must not take the
  // picture away from `b` when it arrives.
  store.release('prefabs/a', 'prefab');
  answer();
  const { root } = store.get('prefabs/b', 'prefab') as Prefab;
  expect((root.components[0].settings as { frame: SpriteFrame }).frame.isValid).toBe(true);
});

test('a figure comes without a picture that is missing, and gets it when it can be read', () => {
  const { clock } = platform as HeadlessPlatform;
  const figure = `{ "size": [1, 1], "bones": { "a": {} }, "slots": [["head", "a"], ["arm", "a"]], "actions": {},
    "skins": { "a": { "head": { "picture": "head" }, "arm": { "picture": "arm" } } } }`;
  let isThere = false;
  store.source.read = (path, _kind, done) =>
    done(path === 'head' && !isThere ? null : new TextEncoder().encode(path === 'file' ? figure : SVG));
  store.load('file', 'skeleton', () => {});
  // No delivery is needed before this: the source answers synchronously and the figure is in the
  // store without its head.
  const data = store.get('file', 'skeleton') as SkeletonData;
  const shown = (): string[] => Object.entries(data.skins.get('a') ?? {}).flatMap(([slot, { frame }]) => (frame?.isValid ? slot : []));
  const wait = (): void => {
    clock.advance(5000);
    store.deliver();
  };
  // Nobody loads the figure again. Moving the clock by 5 s is enough for the missing picture to be
  // asked for, and the same `data` object gets it.
  wait();
  expect(shown()).toEqual(['arm']);
  isThere = true;
  wait();
  expect(shown()).toEqual(['head', 'arm']);
  data.free();
  expect([...store.all()], 'it lets go of both').toEqual([]);
});

test('a broken figure leaves its clothes to others who wait for them', () => {
  // The action has a track named by the argument: `none` is no bone or slot and breaks the figure,
  // `a` is valid. Both name the picture `arm`.
  const figure = (
    arm: string,
  ): string => `{ "size": [1, 1], "bones": { "a": {} }, "slots": [["a", "a"]], "actions": { "b": { "seconds": 1, ${arm} } },
    "skins": { "a": { "a": { "picture": "arm" } } } }`;
  const files: Record<string, string> = { one: figure('"none": {}'), two: figure('"a": {}') };
  const answers = new Map<string, () => void>();
  store.source.read = (path, _kind, done) => answers.set(path, () => done(new TextEncoder().encode(files[path] ?? SVG)));
  for (const name of ['one', 'two']) store.load(name, 'skeleton', note(name));
  // The order matters: the broken figure fails while `arm` is still on its way, and the second one
  // must still receive it.
  for (const path of ['one', 'two', 'arm']) answers.get(path)?.();
  store.deliver();
  expect([log, store.get('arm')?.isValid]).toEqual([['one: one (skeleton): no bone or slot none', 'two: SkeletonData'], true]);
});

// Unlike a layout or a figure, an atlas fails as a whole, even if just one of its pictures is
// missing. The error names the atlas and not the picture.
test.each([
  ['atlas', '{ "picture": "none", "frames": {} }'],
  ['atlas', '{ "pictures": { "a": "a", "b": "none" } }'],
] as const)('%s %s fails without its picture, so that it is read again', (kind, text) => {
  store.source.read = (path, _kind, done) => done(path === 'none' ? null : new TextEncoder().encode(path === 'file' ? text : SVG));
  store.load('file', kind, note(kind));
  store.deliver();
  expect(log).toEqual([`${kind}: missing asset: file (${kind})`]);
});
