/*
 * Holds the art against what uses it: the repository's own prefabs must pass checkAssets, and
 * picture names in the sources must match files. The last test feeds checkAssets a small faulty
 * prefab in a temporary folder, to see that it does complain.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { checkAssets } from '../tools/assets/checkAssets';

test('prefabs have no mistakes, and art is as large and as long as declared', () => {
  expect(checkAssets(new FolderFiles())).toEqual([]);
});

test('pictures that the program names are there', () => {
  const filesIn = (folder: string): string[] => readdirSync(folder, { recursive: true, encoding: 'utf8' });
  const art = filesIn('assets/images').map((file) => `images/${file}`);
  // Some names go on with a number; what is asked of a folder stands in tables.
  const isThere = (name: string): boolean => art.some((file) => file.startsWith(name.replace(/\.png$/, '')));
  const programs = filesIn('src').filter((file) => /\.ts$/.test(file) && !/samples|\/editor\//.test(file));
  // A match ends before a ${, so a name that goes on with a number is cut to its beginning; this
  // is why isThere compares beginnings only.
  const named = programs.flatMap((file) => readFileSync(`src/${file}`, 'utf8').match(/(?<=['`])images\/[\w./]+/g) ?? []);
  // Names that end in a slash are folders and can't be looked up as a picture.
  expect([...new Set(named)].filter((name) => !name.endsWith('/') && !isThere(name))).toEqual([]);
});

test('a picture has one slice in all prefabs, and bars reach the edges', () => {
  const folder = mkdtempSync(join(tmpdir(), 'assets-'));
  writeFileSync(
    join(folder, 'a.ui'),
    'a 90x20 sprite:images/bar slice=6\n  b sprite:images/bar slice=6\n  c sprite:images/bar slice=9\n  d 750x90 align bottom=0 centerX=0 sprite:images/bar slice=6\n',
  );
  // The whole list is compared, so the second line, which repeats slice 6, must raise nothing.
  expect(checkAssets(new FolderFiles([folder]))).toEqual([
    expect.stringMatching(/a\.ui:3: images\/bar has the slice 9 here and 6 in .*a\.ui:1$/),
    expect.stringMatching(/a\.ui:4: the bar ends before the edges/),
  ]);
  rmSync(folder, { recursive: true });
});
