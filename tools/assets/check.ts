// `node tools/run.mjs tools/assets/check.ts`: mistakes in prefabs, and art that differs from what is declared.
import { FolderFiles } from '../../src/engine/assets/FolderFiles';
import { checkAssets } from './checkAssets';

const problems = checkAssets(new FolderFiles());
console.log([...problems, `${problems.length} problems in assets`].join('\n'));
process.exitCode = problems.length ? 1 : 0;
