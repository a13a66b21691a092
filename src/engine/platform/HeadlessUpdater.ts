import type { Updater, UpdaterEvent, UpdaterOptions } from './types';

const NOTHING: Omit<UpdaterEvent, 'kind'> = {
  byteProgress: 0,
  fileProgress: 0,
  downloadedBytes: 0,
  totalBytes: 0,
  downloadedFiles: 0,
  totalFiles: 0,
};

/** Notes what it is asked for; a test says what comes of it. */
export class HeadlessUpdater implements Updater {
  onEvent: ((event: UpdaterEvent) => void) | null = null;
  isInitialized = false;
  localManifest: Updater['localManifest'] = null;
  /** What `loadLocalManifest` finds; null when the file cannot be read. */
  manifestToLoad: Updater['localManifest'] = { isLoaded: true, searchPaths: [] };
  readonly asked: string[] = [];

  constructor(readonly options: UpdaterOptions) {}

  loadLocalManifest(): boolean {
    this.localManifest = this.manifestToLoad;
    this.isInitialized = this.localManifest !== null;
    return this.isInitialized;
  }

  check(): void {
    this.asked.push('check');
  }

  update(): void {
    this.asked.push('update');
  }

  downloadFailedAssets(): void {
    this.asked.push('downloadFailedAssets');
  }

  tell(event: Partial<UpdaterEvent> & Pick<UpdaterEvent, 'kind'>): void {
    this.onEvent?.({ ...NOTHING, ...event });
  }
}
