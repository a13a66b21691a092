import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { buildProgram } from './bundle';
import { empty, filesIn, releasedFiles, write } from './release';

const MANIFEST = 'files/project.manifest';

/** Writes what any web server can deliver: the page, its program and its files. */
export async function buildPage(folder: string): Promise<void> {
  empty(folder);
  const { list, bytes } = releasedFiles();
  for (const file of Object.keys(list.files)) write(`${folder}/files/${file}`, bytes(file));
  write(`${folder}/files/index.json`, JSON.stringify(list));
  await buildProgram(folder);
}

/**
 * Makes such a folder the content of the app. The same folder goes to the given address: apps that are older find the manifest
 * there, and in it what has changed. They look at its version, which grows with every release (assets/project.manifest).
 */
export function addManifest(folder: string, address: string): void {
  const { version } = JSON.parse(readFileSync(`${folder}/${MANIFEST}`, 'utf8')) as { version: string };
  const assets: Record<string, object> = {};
  for (const file of filesIn(folder)) {
    if (file === MANIFEST) continue;
    const content = readFileSync(`${folder}/${file}`);
    assets[file] = { size: content.length, md5: createHash('md5').update(content).digest('hex'), compressed: false };
  }
  write(
    `${folder}/${MANIFEST}`,
    JSON.stringify({ version, remoteManifestUrl: address + MANIFEST, packageUrl: address, searchPaths: [], assets }),
  );
}
