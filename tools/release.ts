import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { FolderFiles } from '../src/engine/assets/FolderFiles';
import type { FileList } from '../src/engine/assets/WebFiles';

/** Layouts that only developers see. */
const TOOLS = /^prefabs\/(?:editor|samples|ui\/gm_tool)\//;

/** What players get: the list of the game's files, and where to read them. */
export function releasedFiles(): { list: FileList; bytes: (file: string) => Uint8Array } {
  const source = new FolderFiles().open();
  const { files, art } = source.list();
  return {
    list: { files: Object.fromEntries(Object.entries(files).filter(([file]) => !TOOLS.test(file))), art },
    bytes: (file) => source.bytes(file),
  };
}

/** What the login screen shows and its scene names. It comes with the list of files. */
const FIRST = /^(?:(?:scenes|prefabs\/login|images\/uis\/login|images\/common\/(?:bg|btn|check))\/[^/]+\.(?:ui|svg)|project\.manifest)$/;
/** Layouts and data are needed soon, and shrink to little. */
const SOON = /\.(?:ui|json|bin)$/;
/** With each larger drawing, everybody would wait longer for all files. */
const SMALL_DRAWING = 16 << 10;
/** A text, by its name: that is what all web servers compress. */
export const SMALL_FILES = 'files/small.txt';

type Content = [file: string, bytes: Uint8Array];

export function firstFiles(contents: readonly Content[]): Record<string, string> {
  return Object.fromEntries(contents.filter(([file]) => FIRST.test(file)).map(([file, bytes]) => [file, Buffer.from(bytes).toString()]));
}

/** Small files in one, as `WebFiles` reads it. On a slow line, to ask for each takes ten times as long as to bring them all. */
export function smallFiles(contents: readonly Content[]): Uint8Array {
  // Sorted by what they hold, they take a tenth less when they are compressed.
  const small = contents
    .filter(([file, bytes]) => SOON.test(file) || (file.endsWith('.svg') && bytes.length <= SMALL_DRAWING))
    .sort(([, a], [, b]) => Buffer.compare(a, b));
  const names = JSON.stringify(small.map(([file, { length }]) => [file, length]));
  return Buffer.concat([Buffer.from(`${names}\n`), ...small.map(([, bytes]) => bytes)]);
}

export function write(file: string, content: string | Uint8Array): void {
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, content);
}

/** Paths of all files in a folder and below. */
export function filesIn(folder: string): string[] {
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => `${entry.parentPath}/${entry.name}`.slice(folder.length + 1))
    .sort();
}

export function empty(folder: string): void {
  rmSync(folder, { recursive: true, force: true });
}
