// `npm run build`: a release that any web server can deliver, in dist/.
import { copyFileSync, mkdirSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { build } from 'rolldown';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import { pageBundle } from './bundle';
import { exportTables } from './exportTables';

if (!(await exportTables())) process.exit(1);
rmSync('dist', { recursive: true, force: true });
const files = new FolderFiles().open();
const list = files.list();
for (const file of Object.keys(list.files)) write(`dist/files/${file}`, files.bytes(file));
write('dist/files/index.json', JSON.stringify(list));
copyFileSync('index.html', 'dist/index.html');
await build(pageBundle(false, 'dist/main.js'));
console.log(`dist: ${Object.keys(list.files).length} files`);

function write(file: string, content: string | Uint8Array): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}
