import { watch } from 'node:fs';
import type { Kind } from '../../src/engine/assets/FileIndex';
import { kindOfFile } from '../../src/engine/assets/FileIndex';
import { FolderFiles } from '../../src/engine/assets/FolderFiles';

const TYPES: Record<string, string> = { svg: 'image/svg+xml', json: 'application/json', ui: 'text/plain; charset=utf-8' };

const SETTLED_MS = 80;

export interface Answer {
  type: string;
  body: string | Uint8Array;
}

/** Answers the page's requests for game files and remembers which art it had to make up. */
export class AssetServer {
  private files: FolderFiles;
  private readonly missing = new Map<string, number>();

  constructor(private readonly folders = ['assets', '.build/assets']) {
    this.files = new FolderFiles(folders).open();
  }

  /** Calls back with the files that were saved, once nothing more changes: editors write in several steps, a change of branch all at once. */
  watch(changed: (files: readonly string[]) => void): void {
    const waiting = new Set<string>();
    let settled: NodeJS.Timeout | undefined;
    watch(this.folders[0], { recursive: true }, (_event, file) => {
      if (!file) return;
      waiting.add(file);
      clearTimeout(settled);
      settled = setTimeout(() => {
        this.files = new FolderFiles(this.folders).open();
        const saved = [...waiting];
        waiting.clear();
        changed(saved);
      }, SETTLED_MS);
    });
  }

  /** `path` is a file, or a path without ending whose kind is given. */
  answer(path: string, kind: Kind | null): Answer | null {
    if (path === 'index.json') return { type: TYPES['json'], body: JSON.stringify(this.files.list()) };
    const found = this.files.answer(path, kind ?? kindOfFile(path));
    if (!found) return null;
    if (!found.file) this.note(path, kind ?? 'any');
    const ending = found.file?.replace(/.*\./, '') ?? (kind === 'frame' || kind === 'texture' ? 'svg' : '');
    return { type: TYPES[ending] ?? 'application/octet-stream', body: found.bytes };
  }

  /** The shopping list for art: what was asked for and is not there, most wanted first. */
  missingPage(): string {
    const rows = [...this.missing].sort((a, b) => b[1] - a[1]).map(([name, count]) => `<tr><td>${count}<td>${html(name)}`);
    return `<!doctype html><meta charset="utf-8"><title>Missing art</title><h1>${rows.length} missing</h1><table>${rows.join('\n')}</table>`;
  }

  private note(path: string, kind: Kind): void {
    const name = `${path} (${kind})`;
    const count = this.missing.get(name) ?? 0;
    this.missing.set(name, count + 1);
    if (!count) console.log(`no art yet: ${name}`);
  }
}

function html(text: string): string {
  return text.replace(/&/g, '&amp;').replace(/</g, '&lt;');
}
