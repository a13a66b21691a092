import { beforeEach, expect, test } from 'vitest';
import type { Asset } from '../../../src/engine/assets/Asset';
import type { AssetSource } from '../../../src/engine/assets/AssetStore';
import { AssetStore } from '../../../src/engine/assets/AssetStore';
import '../../../src/engine/assets/index';
import type { BytesAsset } from '../../../src/engine/assets/data';
import { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Texture } from '../../../src/engine/assets/Texture';

const SVG = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 20"/>';
let store: AssetStore;
let reads: string[];
let log: string[];

beforeEach(() => {
  store = new AssetStore();
  reads = [];
  log = [];
  store.source = {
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
  expect(log).toEqual(['first: SpriteFrame', 'second', 'missing: missing asset: a/none (json)']);
  store.deliver();
  expect(log.at(-1)).toBe('from an answer: Texture');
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
  frame.drop(false);
  expect([frame.isValid, frame.refs, texture.refs]).toEqual([true, 0, 1]);
  const own = new SpriteFrame(texture);
  store.release(own);
  expect([own.isValid, texture.isValid]).toEqual([false, true]);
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
  expect([frame.fullWidth, frame.fullHeight]).toEqual([50, 200]);
  expect([...frame.uv]).toEqual([0, 1, 1, 1, 0, 0, 1, 0]);
  frame.rect = Object.assign(frame.rect, { x: 50, y: 100, width: 100, height: 25 });
  frame.rotated = true;
  expect([...frame.uv]).toEqual([0.5, 0.5, 0.5, 1, 0.75, 0.5, 0.75, 1]);
});
