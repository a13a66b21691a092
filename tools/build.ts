// `npm run build`: a release that any web server can deliver, in dist/. `npm run build app https://…/`: the same as the content of
// the app, which looks for newer files at that address. `npm run build mini-game https://…/`: dist/package for the mini-game
// platform, and dist/server with what that address has to deliver.
import { exportTables } from './exportTables';
import { buildMiniGame } from './miniGame';
import { addManifest, addSums, buildPage } from './page';
import { empty, filesIn, write } from './release';

const [, , target = 'page', address = ''] = process.argv;
const needsAddress = target === 'app' || target === 'mini-game';
if (target !== 'page' && !(needsAddress && /^https:\/\/.+\/$/.test(address))) {
  console.error('usage: npm run build [app https://…/ | mini-game https://…/]');
  process.exit(2);
}
if (!(await exportTables())) process.exit(1);
const program = target === 'mini-game' ? await buildMiniGame(address, 'dist') : await buildPage('dist');
let name = `${target}-${VERSION}`;
// Renames the files, and with them the program that an error of a player names.
if (target === 'page') name = addSums('dist');
if (target === 'app') addManifest('dist', address);
if (target !== 'mini-game') console.log(`dist: ${filesIn('dist').length} files`);

// Players don't get them: they tell which line of the sources an error of theirs means.
const maps = `.build/maps/${name}`;
empty(maps);
for (const { fileName, map } of program) if (map) write(`${maps}/${fileName}.map`, map.toString());
