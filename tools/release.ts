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
