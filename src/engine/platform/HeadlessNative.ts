import { HeadlessUpdater } from './HeadlessUpdater';
import type { Native, UpdaterOptions } from './types';

/** The native app as a script: it notes calls, and keeps its files in memory. */
export class HeadlessNative implements Native {
  readonly calls: [cls: string, method: string, a: string, b: string][] = [];
  readonly contents = new Map<string, Uint8Array<ArrayBuffer>>();
  readonly files = {
    writablePath: '/data/',
    searchPaths: [] as readonly string[],
    packagedSearchPaths: [] as readonly string[],
    read: (path: string): Uint8Array<ArrayBuffer> | null => this.contents.get(path) ?? null,
  };
  /** In order of making. */
  readonly updaters: HeadlessUpdater[] = [];

  call(...call: [cls: string, method: string, a: string, b: string]): void {
    this.calls.push(call);
  }

  updater(options: UpdaterOptions): HeadlessUpdater {
    const updater = new HeadlessUpdater(options);
    this.updaters.push(updater);
    return updater;
  }
}
