import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { checkAssets } from '../tools/assets/checkAssets';

test('prefabs have no mistakes, and art is as large and as long as declared', () => {
  expect(checkAssets(new FolderFiles())).toEqual([]);
});

test('a picture has one slice in all prefabs', () => {
  const folder = mkdtempSync(join(tmpdir(), 'assets-'));
  writeFileSync(join(folder, 'a.ui'), 'a 90x20 sprite:images/bar slice=6\n  b sprite:images/bar slice=6\n  c sprite:images/bar slice=9\n');
  expect(checkAssets(new FolderFiles([folder]))).toEqual([
    expect.stringMatching(/a\.ui:3: images\/bar has the slice 9 here and 6 in .*a\.ui:1$/),
  ]);
  rmSync(folder, { recursive: true });
});
