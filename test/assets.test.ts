import { expect, test } from 'vitest';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { checkAssets } from '../tools/assets/checkAssets';

test('prefabs have no mistakes, and art is as large and as long as declared', () => {
  expect(checkAssets(new FolderFiles())).toEqual([]);
});
