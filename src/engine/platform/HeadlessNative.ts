/*
 * Notes native calls as four strings and gives a real `FileUpdater` a file system made of a map,
 * so a test can lay out files in `contents` beforehand and look there afterwards.
 */
import { FileUpdater } from './FileUpdater';
import type { FileTools, Native, UpdaterOptions } from './types';

/** The native app as a script: it notes calls, and keeps its files in memory. */
export class HeadlessNative implements Native {
  readonly calls: [cls: string, method: string, a: string, b: string][] = [];
  /**
   * Nothing in this class calls it: a test that wants a reply to a noted call gives it through
   * this function.
   */
  onAnswer: Native['onAnswer'] = null;
  readonly contents = new Map<string, Uint8Array<ArrayBuffer>>();
  readonly files: FileTools = {
    writablePath: '/data/',
    searchPaths: [],
    packagedSearchPaths: [],
    read: (path) => this.contents.get(path) ?? null,
    // The array itself is kept, not a copy, so later changes to it show in the stored file.
    write: (path, content) => void this.contents.set(path, content),
    move: (from, to) => {
      const content = this.contents.get(from);
      // An empty file is still an object and moves like any other; a missing source leaves the
      // target as it was.
      if (content) this.contents.set(to, content);
      this.contents.delete(from);
    },
  };

  call(...call: [cls: string, method: string, a: string, b: string]): void {
    this.calls.push(call);
  }

  updater(options: UpdaterOptions): FileUpdater {
    return new FileUpdater(options, this.files);
  }
}
