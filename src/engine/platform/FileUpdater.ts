// Stands in for the app's own asset manager: it compares two manifests, downloads what differs into a folder beside the
// storage, and moves it there when all of it is complete and sound.
import { platform } from './platform';
import type { FileTools, Updater, UpdaterAsset, UpdaterEvent, UpdaterEventKind, UpdaterOptions } from './types';
import { unzip } from './unzip';

interface Manifest {
  version: string;
  remoteManifestUrl: string;
  /** The address that the paths of the assets are added to. */
  packageUrl: string;
  searchPaths?: string[];
  assets: Record<string, Omit<UpdaterAsset, 'path'>>;
}

const STORED_MANIFEST = 'project.manifest';
const DOWNLOADS = 8;
/** It takes its place last: should the app end halfway, the old program still starts, and updates itself again. */
const PROGRAM = 'main.js';
/** A line that is cut without a word would keep the player waiting for ever. */
const PATIENCE_MS = 120_000;

export class FileUpdater implements Updater {
  onEvent: ((event: UpdaterEvent) => void) | null = null;
  private local: Manifest | null = null;
  private remote: Manifest | null = null;
  private wanted: UpdaterAsset[] = [];
  private done: UpdaterAsset[] = [];
  private failed: UpdaterAsset[] = [];
  /** Paths of what was downloaded, below the storage. */
  private readonly ready = new Set<string>();

  constructor(
    private readonly options: UpdaterOptions,
    private readonly files: FileTools,
  ) {}

  get isInitialized(): boolean {
    return this.local !== null;
  }

  get localManifest(): Updater['localManifest'] {
    const { storagePath } = this.options;
    return this.local && { isLoaded: true, searchPaths: ['', ...(this.local.searchPaths ?? [])].map((path) => `${storagePath}/${path}`) };
  }

  /** What an earlier update has brought counts, unless the package is newer. */
  loadLocalManifest(manifest: { url: string } | { text: string }): boolean {
    const { storagePath, compare } = this.options;
    const given = 'text' in manifest ? parse(manifest.text) : this.read(manifest.url);
    const stored = this.read(`${storagePath}/${STORED_MANIFEST}`);
    this.local = given && stored && compare(given.version, stored.version) <= 0 ? stored : given;
    return this.isInitialized;
  }

  private read(file: string): Manifest | null {
    const bytes = this.files.read(file);
    return bytes && parse(new TextDecoder().decode(bytes));
  }

  async check(): Promise<void> {
    if (!this.local) {
      this.tell('no-local-manifest');
      return;
    }
    let text: string;
    try {
      text = new TextDecoder().decode(await fetchSafely(fresh(this.local.remoteManifestUrl)));
    } catch (error) {
      this.tell('manifest-download-failed', { message: messageOf(error) });
      return;
    }
    this.remote = parse(text);
    if (!this.remote) this.tell('manifest-parse-error');
    else this.tell(this.options.compare(this.local.version, this.remote.version) < 0 ? 'new-version' : 'up-to-date');
  }

  update(): void {
    const { local, remote } = this;
    if (!local || !remote) {
      this.tell(local ? 'manifest-download-failed' : 'no-local-manifest');
      return;
    }
    this.wanted = Object.entries(remote.assets)
      .filter(([path, { md5 }]) => md5 !== local.assets[path]?.md5)
      .map(([path, asset]) => ({ path, ...asset }));
    this.done = [];
    this.download(this.wanted);
  }

  downloadFailedAssets(): void {
    this.download(this.failed, true);
  }

  private async download(assets: readonly UpdaterAsset[], isAgain = false): Promise<void> {
    const waiting = [...assets];
    this.failed = [];
    const work = async (): Promise<void> => {
      for (let asset = waiting.shift(); asset; asset = waiting.shift()) await this.fetch(asset, isAgain);
    };
    await Promise.all(Array.from({ length: this.options.maxDownloads ?? DOWNLOADS }, work));
    if (this.failed.length) this.tell('failed', { message: `${this.failed.length}` });
    else this.install();
  }

  private async fetch(asset: UpdaterAsset, isAgain: boolean): Promise<void> {
    const { files, options, remote } = this;
    const { path, md5 } = asset;
    try {
      const file = this.place(path);
      // An update that ended while it was installed has moved it already.
      if (!options.verify(`${options.storagePath}/${path}`, asset)) {
        // It may have come already when the player left an update halfway.
        let bytes = files.read(file);
        if (!bytes || !options.verify(file, asset)) {
          const url = `${remote?.packageUrl}${path}`;
          // While a release is being copied, caches may get an old file under its new sum.
          bytes = await fetchSafely(isAgain ? fresh(url) : `${url}?${md5}`);
          files.write(file, bytes);
          if (!options.verify(file, asset)) throw new Error('the file is damaged');
        }
        if (asset.compressed) await this.unpack(path, bytes);
        else this.ready.add(path);
      }
      this.done.push(asset);
      this.tell('progress', { message: path });
    } catch (error) {
      this.failed.push(asset);
      this.tell('asset-error', { assetId: path, message: messageOf(error) });
    }
  }

  private async unpack(path: string, archive: Uint8Array<ArrayBuffer>): Promise<void> {
    const folder = path.slice(0, path.lastIndexOf('/') + 1);
    try {
      for (const [name, content] of await unzip(archive)) {
        this.files.write(this.place(folder + name), content);
        this.ready.add(folder + name);
      }
    } catch (error) {
      this.tell('decompress-error', { message: messageOf(error) });
      throw error;
    }
  }

  /** Where a download waits. Manifests and archives come from outside: their paths must stay in the folder. */
  private place(path: string): string {
    if (!path || /^\/|[\\:]|(?:^|\/)\.\.?(?:\/|$)/.test(path)) throw new Error(`not a path of the storage: ${path}`);
    return `${this.options.storagePath}_new/${path}`;
  }

  private install(): void {
    const { files, options, local, remote } = this;
    const isSame = ([path, { md5 }]: [string, { md5?: string }]): boolean => md5 === remote?.assets[path]?.md5;
    const paths = [...this.ready].sort((a, b) => Number(a === PROGRAM) - Number(b === PROGRAM));
    try {
      // Should it end halfway, nobody knows which files are the old ones: the next release may want those back.
      this.store({ ...local, assets: Object.fromEntries(Object.entries(local?.assets ?? {}).filter(isSame)) });
      for (const path of paths) {
        files.move(this.place(path), `${options.storagePath}/${path}`);
        this.ready.delete(path);
      }
      this.store(remote);
    } catch (error) {
      this.tell('failed', { message: messageOf(error) });
      return;
    }
    this.local = remote;
    this.tell('finished', { message: remote?.version });
  }

  private store(manifest: Partial<Manifest> | null): void {
    const file = this.place(STORED_MANIFEST);
    this.files.write(file, new TextEncoder().encode(JSON.stringify(manifest)));
    this.files.move(file, `${this.options.storagePath}/${STORED_MANIFEST}`);
  }

  private tell(kind: UpdaterEventKind, more: Partial<UpdaterEvent> = {}): void {
    const { wanted, done } = this;
    const [downloadedBytes, totalBytes] = [bytesOf(done), bytesOf(wanted)];
    this.onEvent?.({
      kind,
      byteProgress: (100 * downloadedBytes) / (totalBytes || 1),
      fileProgress: (100 * done.length) / (wanted.length || 1),
      downloadedBytes,
      totalBytes,
      downloadedFiles: done.length,
      totalFiles: wanted.length,
      ...more,
    });
  }
}

const bytesOf = (assets: readonly UpdaterAsset[]): number => assets.reduce((sum, { size }) => sum + size, 0);
const messageOf = (error: unknown): string => (error instanceof Error ? error.message : String(error));

/** Null for what is no manifest. */
function parse(text: string): Manifest | null {
  try {
    const manifest = JSON.parse(text) as Manifest;
    return typeof manifest.version === 'string' && typeof manifest.assets === 'object' ? manifest : null;
  } catch {
    return null;
  }
}

/** An address that no cache knows. */
const fresh = (url: string): string => `${url}?${platform.now()}`;

async function fetchSafely(url: string): Promise<Uint8Array<ArrayBuffer>> {
  if (!url.startsWith('https://')) throw new Error(`not a safe address: ${url}`);
  const { status, body } = await platform.request({ url, answer: 'bytes', timeoutMs: PATIENCE_MS });
  if (status !== 200) throw new Error(`HTTP ${status}: ${url}`);
  return body;
}
