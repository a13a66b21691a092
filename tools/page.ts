import { createHash } from 'node:crypto';
import { mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import type { OutputChunk } from 'rolldown';
import { FILE_LIST, type FileList, SUM_LENGTH, withSum } from '../src/engine/assets/WebFiles';
import { buildProgram } from './bundle';
import { empty, filesIn, firstFiles, releasedFiles, SMALL_FILES, smallFiles, write } from './release';

const MANIFEST = 'files/project.manifest';

const md5 = (content: Uint8Array): string => createHash('md5').update(content).digest('hex');

/** Writes what any web server can deliver: the page, its program and its files. */
export async function buildPage(folder: string, program?: string): Promise<OutputChunk[]> {
  empty(folder);
  const { list, bytes } = releasedFiles();
  for (const file of Object.keys(list.files)) write(`${folder}/files/${file}`, bytes(file));
  write(`${folder}/${FILE_LIST}`, JSON.stringify(list));
  return buildProgram(folder, program);
}

/**
 * For the web, where each request takes its time: the small files also come in one. And every address but those of the page and its
 * settings changes with the content: browsers may keep it all for ever, they load only what is new, and a page that is open goes on
 * with its own files when the next release lies beside them. Gives the name of the program.
 */
export function addSums(folder: string): string {
  const names = new Map<string, string>();
  const move = (file: string, name: string): void => {
    names.set(file, name);
    renameSync(`${folder}/${file}`, `${folder}/${name}`);
  };
  const sumOf = (...files: string[]): string =>
    md5(Buffer.concat(files.map((file) => readFileSync(`${folder}/${file}`)))).slice(0, SUM_LENGTH);
  const seal = (file: string, name = file): string => {
    const sum = sumOf(file);
    move(file, withSum(name, sum));
    return sum;
  };
  const list = JSON.parse(readFileSync(`${folder}/${FILE_LIST}`, 'utf8')) as FileList;
  const contents = Object.keys(list.files).map((file): [string, Uint8Array] => [file, readFileSync(`${folder}/files/${file}`)]);
  list.first = firstFiles(contents);
  write(`${folder}/${SMALL_FILES}`, smallFiles(contents));
  list.small = withSum(SMALL_FILES, seal(SMALL_FILES));
  list.sums = Object.keys(list.files)
    .map((file) => seal(`files/${file}`))
    .join('');
  write(`${folder}/${FILE_LIST}`, JSON.stringify(list));
  // Not every web server compresses JSON.
  seal(FILE_LIST, 'files/index.txt');

  // Scripts import each other by name, so they move together.
  const scripts = readdirSync(folder).filter((file) => file.endsWith('.js'));
  const program = `program-${sumOf(...scripts)}`;
  mkdirSync(`${folder}/${program}`);
  for (const file of scripts) move(file, `${program}/${file}`);

  const page = readFileSync(`${folder}/index.html`, 'utf8')
    .replace('<html', `<html data-files="${names.get(FILE_LIST)}"`)
    .replace(/(?<= (?:href|src)=")[^"]+/g, (file) => names.get(file) ?? file);
  writeFileSync(`${folder}/index.html`, page);
  return program;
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
    assets[file] = { size: content.length, md5: md5(content), compressed: false };
  }
  write(
    `${folder}/${MANIFEST}`,
    JSON.stringify({ version, remoteManifestUrl: address + MANIFEST, packageUrl: address, searchPaths: [], assets }),
  );
}
