// `npm run build`: a release that any web server can deliver, in dist/. `npm run build app https://…/`: the same as the content of
// the app, which looks for newer files at that address. `npm run build mini-game https://…/`: dist/package for the mini-game
// platform, and dist/server with what that address has to deliver.
import { exportTables } from './exportTables';
import { buildMiniGame } from './miniGame';
import { addManifest, addSums, buildPage } from './page';
import { filesIn } from './release';

const [, , target = 'page', address = ''] = process.argv;
const needsAddress = target === 'app' || target === 'mini-game';
if (target !== 'page' && !(needsAddress && /^https:\/\/.+\/$/.test(address))) {
  console.error('usage: npm run build [app https://…/ | mini-game https://…/]');
  process.exit(2);
}
if (!(await exportTables())) process.exit(1);
if (target === 'mini-game') await buildMiniGame(address, 'dist');
else {
  await buildPage('dist');
  if (target === 'app') addManifest('dist', address);
  else addSums('dist');
  console.log(`dist: ${filesIn('dist').length} files`);
}
