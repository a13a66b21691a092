/*
 * Checks how art is described, measured, replaced and packed, without a graphics device. `folder`
 * writes a small asset tree to disk and opens it, which also fills the shared `art` table that the
 * first test reads. Later tests take the answered bytes through `pictureHeader` into a `Texture`
 * that has a size but no pixels, and cut or pack atlases from such textures. A folder must
 * therefore be opened before `art` is asked, and a texture needs its size before an atlas uses it.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, test } from 'vitest';
import { art } from '../../../src/engine/assets/Art';
import { Atlas } from '../../../src/engine/assets/Atlas';
import { FolderFiles } from '../../../src/engine/assets/FolderFiles';
import { pictureHeader } from '../../../src/engine/assets/pictureHeader';
import type { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Texture } from '../../../src/engine/assets/Texture';
import type { Rect } from '../../../src/engine/core/Rect';

const svg = (width: number, height: number): string => `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"/>`;

/**
 * Gives every call a directory of its own, so files of one test cannot turn up in another. The
 * parent folders are made first, since writing a file does not create them; `recursive` also
 * accepts those that exist already.
 */
function folder(files: Record<string, string>): FolderFiles {
  const root = mkdtempSync(join(tmpdir(), 'assets-'));
  for (const [file, content] of Object.entries(files)) {
    mkdirSync(dirname(join(root, file)), { recursive: true });
    writeFileSync(join(root, file), content);
  }
  return new FolderFiles([root]).open();
}

test('art is declared by pattern, field by field, and measured where nothing is declared', () => {
  const files = folder({
    'art/heros.json': '{ "heros/*": { "size": [220, 300], "actionsMs": { "Run": 600 } }, "heros/li_bai": { "size": [200, 310] } }',
    'art/plist.json': '{ "plist/monster/*": { "size": [96, 96], "frames": { "*": 8 } } }',
    'heros/li_bai.svg': svg(5, 5),
    'bg/city.svg': svg(750, 1334),
    'images/star (1).svg': svg(40, 30),
    'plist/dice.svg': svg(300, 60),
    'plist/dice.atlas.json': '{ "picture": "dice.svg", "runs": { "roll": { "at": [0, 0], "size": [50, 60], "count": 6 } } }',
  });
  // `li_bai` takes its size from the exact entry and `actionsMs` from the pattern, and its 5 x 5
  // file is not measured. `du_fu` has no file and lives on the pattern alone. The star is asked
  // for as png and measured from its svg. For `plist/dice` the size is that of one cell, 50 x 60,
  // not the sheet's 300 x 60.
  const cases: [string, unknown][] = [
    ['heros/li_bai', { size: [200, 310], actionsMs: { Run: 600 } }],
    ['heros/du_fu', { size: [220, 300], actionsMs: { Run: 600 } }],
    ['images/star (1).png', { size: [40, 30] }],
    ['plist/dice', { size: [50, 60], frames: { roll: 6 } }],
    ['images/none', null],
  ];
  for (const [path, expected] of cases) expect(art.get(path), path).toEqual(expected);
  const table = Buffer.from(files.answer('bg/imgsizes', 'bytes')?.bytes ?? []);
  // Five little-endian 16-bit numbers fill bytes 0 to 9, so the name starts at byte 10. It says
  // png although the file on disk is an svg.
  expect([0, 2, 4, 6, 8].map((at) => table.readInt16LE(at))).toEqual([1, 750, 1334, 1, 8]);
  expect(table.toString('utf8', 10)).toBe('city.png');
});

test('missing art is answered with placeholders of the declared size, data is not', () => {
  const files = folder({ 'art/a.json': '{ "plist/monster/*": { "size": [96, 80], "frames": { "*": 12, "die": 3 } } }' });
  const text = (path: string, kind: 'frame' | 'atlas' | 'skeleton' | 'prefab'): string =>
    new TextDecoder().decode(files.answer(path, kind)?.bytes);
  // The placeholder is svg text with the path written in it, so a `<` in a path has to be escaped
  // or the markup breaks.
  expect(text('images/a<b/c', 'frame')).toContain('a&lt;b');
  expect(files.answer('prefabs/x', 'prefab')).toBeNull();
  const data = JSON.parse(text('plist/monster/1001', 'atlas'));
  const sheet = new Texture();
  const header = pictureHeader(new TextEncoder().encode(text(`plist/monster/${data.picture}`, 'frame')));
  sheet.setPicture(header?.width ?? 0, header?.height ?? 0);
  const atlas = new Atlas();
  atlas.cut(sheet, data);
  // 480 is five cells of 96 side by side. The `*` run goes by the last part of the path, `1001`.
  expect([sheet.width, atlas.runs]).toEqual([480, ['1001', 'die']]);
  // Frames are searched by counting up until one is missing.
  const count = (name: (n: number) => string): number => {
    let n = 0;
    while (atlas.frame(name(n))) n++;
    return n;
  };
  // `walk` is not declared and still has nine frames, numbered in both ways of writing; the 12 of
  // `*` does not apply to it.
  expect([count((n) => `1001${n}`), count((n) => `die${n}`), count((n) => `walk${n}`), count((n) => `walk (${n})`)]).toEqual([12, 3, 9, 9]);
  files.placeholders = false;
  expect(files.answer('images/a', 'frame')).toBeNull();
});

test('picture sizes are read from the first bytes', () => {
  const bytes = (...parts: (string | number[])[]): Uint8Array =>
    new Uint8Array(parts.flatMap((part) => (typeof part === 'string' ? [...Buffer.from(part)] : part)));
  const pad = Array(40).fill(0);
  // Each header says 256 x 80 in its own way. JPEG puts the height first, with the high byte
  // leading: 0, 80, then 1, 0. Lossy WebP has the low byte first: 0, 1 is 256. Extended WebP
  // stores each side less one, 255 and 79. Lossless WebP does so too, in 14 bits each: the bytes
  // ff c0 13 00 make 0x13c0ff, whose low 14 bits are 255 and the next 14 are 79. In the last svg,
  // `stroke-width` must not be taken for `width`.
  const cases: [string, Uint8Array, [number, number] | null][] = [
    ['png', bytes([0x89], 'PNG\r\n\x1a\n', [0, 0, 0, 13], 'IHDR', [0, 0, 1, 0, 0, 0, 0, 80]), [256, 80]],
    ['jpeg', bytes([0xff, 0xd8, 0xff, 0xe0, 0, 4, 1, 1, 0xff, 0xc0, 0, 17, 8, 0, 80, 1, 0], pad), [256, 80]],
    ['webp, lossy', bytes('RIFF', [0, 0, 0, 0], 'WEBPVP8 ', [0, 0, 0, 0, 0, 0, 0, 0x9d, 1, 0x2a, 0, 1, 80, 0], pad), [256, 80]],
    ['webp, lossless', bytes('RIFF', [0, 0, 0, 0], 'WEBPVP8L', [0, 0, 0, 0, 0x2f, 0xff, 0xc0, 0x13, 0], pad), [256, 80]],
    ['webp, extended', bytes('RIFF', [0, 0, 0, 0], 'WEBPVP8X', [0, 0, 0, 0, 0, 0, 0, 0, 255, 0, 0, 79, 0, 0], pad), [256, 80]],
    ['svg by its box', bytes('<?xml version="1.0"?>\n<svg width="100%" viewBox="0 0 256 80">'), [256, 80]],
    ['svg in pixels', bytes("<svg stroke-width='3' width='256px' height='80'>"), [256, 80]],
    ['something else', bytes('{ "no": "picture at all" }'), null],
  ];
  for (const [name, content, size] of cases) {
    const header = pictureHeader(content);
    expect(header && [header.width, header.height], name).toEqual(size);
  }
});

test('single pictures of an atlas share one texture', () => {
  const picture = (width: number, height: number): Texture => {
    const texture = new Texture();
    texture.setPicture(width, height);
    return texture;
  };
  const atlas = new Atlas();
  // From 30 x 90 to 163 x 14, so that tall and flat pictures have to share the space.
  const sizes = Array.from({ length: 20 }, (_, i): [number, number] => [30 + i * 7, 90 - i * 4]);
  atlas.pack(new Map(sizes.map((size, i) => [`part-${i}`, picture(...size)])));
  const frames = sizes.map((_, i) => atlas.frame(`part-${i}`) as SpriteFrame);
  expect(frames.map(({ rect }) => [rect.width, rect.height])).toEqual(sizes);
  expect(new Set(frames.map(({ texture }) => texture))).toEqual(new Set([atlas.texture]));
  // The comparisons are strict: two frames that merely touch count as not apart, so the packing
  // has to leave a gap between neighbours.
  const apart = (a: Rect, b: Rect): boolean => a.x + a.width < b.x || b.x + b.width < a.x || a.y + a.height < b.y || b.y + b.height < a.y;
  for (const one of frames) for (const other of frames) expect(one === other || apart(one.rect, other.rect)).toBe(true);
  // Too large for any device: they stay as they are.
  atlas.pack(
    new Map([
      ['a', picture(3000, 3000)],
      ['b', picture(3000, 3000)],
    ]),
  );
  expect(atlas.frame('a')?.texture).not.toBe(atlas.frame('b')?.texture);
});
