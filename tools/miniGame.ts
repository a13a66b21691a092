import { createHash } from 'node:crypto';
import { statSync } from 'node:fs';
import type { OutputChunk } from 'rolldown';
import { MOST_PATIENCE_MS, nameInPackage } from '../src/engine/platform/MiniGameFileStore';
import { buildReleased, miniGameBundle } from './bundle';
import { paint } from './paint';
import { empty, filesIn, releasedFiles, SMALL_FILES, smallFiles, write } from './release';

/** What the login screen shows lies in the package, so that it comes up without waiting. The rest is downloaded when needed. */
const FIRST =
  /^(?:scenes|bg|uis|prefabs\/login|prefabs\/ui\/com|images\/uis\/login|images\/common\/(?:bg|btn|check|icon))\/|^project\.manifest$/;
/** The platform takes no larger packages. */
const MOST_BYTES = 4 << 20;
const MB = 1 << 20;

const GAME = {
  deviceOrientation: 'portrait',
  showStatusBar: false,
  networkTimeout: { request: MOST_PATIENCE_MS, connectSocket: 15_000 },
};

/**
 * Writes the package for the mini-game platform into `package`, and into `server` what the given address has to deliver. Whoever
 * publishes it adds "settings.json" to the package, and the publisher's module in a first line of game.js:
 * `GameGlobal.channelSDK = require('./channelSDK.js');`
 */
export async function buildMiniGame(address: string, folder: string, painted = paint): Promise<OutputChunk[]> {
  empty(folder);
  const { list, bytes } = releasedFiles();
  const files = Object.keys(list.files);
  const pictures = await painted(files.filter((file) => file.endsWith('.svg')).map((file) => [file, bytes(file)]));

  const index: typeof list.files = {};
  const names: Record<string, string> = {};
  const served: [string, Uint8Array][] = [];
  /** Named by its content: what did not change is not downloaded again after an update. */
  const serve = (path: string, content: Uint8Array, ending = ''): void => {
    const name = `${createHash('md5').update(content).digest('hex').slice(0, 12)}-${content.length}${ending}`;
    names[path] = name;
    write(`${folder}/server/${name}`, content);
  };
  for (const file of files) {
    const picture = pictures.get(file);
    const path = picture ? file.replace(/svg$/, 'webp') : file;
    const content = picture ?? bytes(file);
    index[path] = list.files[file];
    if (FIRST.test(path)) write(`${folder}/package/${nameInPackage(`files/${path}`)}`, content);
    else {
      serve(`files/${path}`, content);
      served.push([path, content]);
    }
  }
  serve(SMALL_FILES, smallFiles(served), '.txt');
  write(`${folder}/package/files/index.json`, JSON.stringify({ files: index, art: list.art, small: SMALL_FILES }));
  write(`${folder}/package/files.json`, JSON.stringify({ server: address, files: names }));
  write(`${folder}/package/game.json`, JSON.stringify(GAME));
  write(`${folder}/package/game.js`, "require('./main.js');\n");
  const program = await buildReleased(`${folder}/package`, miniGameBundle());

  const size = filesIn(`${folder}/package`).reduce((sum, file) => sum + statSync(`${folder}/package/${file}`).size, 0);
  const left = MOST_BYTES - size;
  console.log(`${folder}/server: ${filesIn(`${folder}/server`).length} files, ${folder}/package: ${(size / MB).toFixed(2)} MB`);
  if (left < 0) throw new Error(`the platform takes packages up to ${MOST_BYTES / MB} MB`);
  console.log(`settings.json and the publisher's module may take ${Math.floor(left / 1024)} KB more`);
  return program;
}
