import { report } from '../core/errors';
import { frameSteps } from '../core/frame';
import { platform } from '../platform/platform';
import type { Asset } from './Asset';
import { AGAIN_MS, AssetEntry } from './AssetEntry';
import type { Kind } from './FileIndex';
import { kindOfFile, pathOfFile, withoutPictureEnding } from './FileIndex';
import type { Texture } from './Texture';

/** So often at most a layout is read anew that lacks a picture: it may be missing for good. */
const RENEWAL_MS = 30_000;

export type LoadDone = (error: Error | null, asset: Asset | null) => void;
export type LoadProgress = (finished: number, total: number, item: string) => void;

/** Where files come from. */
export interface AssetSource {
  /** What lies at a path that is asked for without a kind; null for nothing. */
  kindOf(path: string): Kind | null;
  /** Gives the content, or null when it is missing. May answer within the call. */
  read(path: string, kind: Kind, done: (bytes: Uint8Array<ArrayBuffer> | null) => void): void;
  /** The address of a file; without one, of the path itself. */
  url(path: string): string;
  /** Where each file costs a request: brings the small ones together. Until then, and when they are lost, they come one by one. */
  gather?(): Promise<void>;
}

/** Loads assets by path and kind, once for all who ask at the same time, and keeps them until they are released. */
export class AssetStore {
  source: AssetSource = { kindOf: () => null, read: (_path, _kind, done) => done(null), url: (path) => path };
  private readonly entries = new Map<string, AssetEntry>();
  private readonly ids = new Map<string, Asset>();
  private answers: (() => void)[] = [];

  /** `done` is called in a later frame, never within this call. */
  load(path: string, kind: Kind | undefined, done: LoadDone, progress?: LoadProgress): void {
    const entry = this.entry(path, kind ?? 'any');
    if (progress && entry.isDone) this.answer(() => progress(1, 1, entry.path));
    else if (progress) entry.progress.push(progress);
    entry.whenDone(() =>
      this.answer(() => {
        // Whoever was answered before may have released it.
        if (entry.asset?.isValid === false) this.load(path, kind, done);
        else done(entry.error, entry.asset);
      }),
    );
  }

  /** An asset that is loaded already. */
  get(path: string, kind: Kind = 'any'): Asset | null {
    const entry = this.entries.get(this.key(path, kind));
    return entry?.isDone ? entry.asset : null;
  }

  byId(id: string): Asset | null {
    return this.ids.get(id) ?? null;
  }

  /** All that is loaded. */
  all(): Iterable<Asset> {
    return this.ids.values();
  }

  /** The real address of a raw file. */
  url(path: string): string {
    return this.source.url(path);
  }

  /** Frees an asset at once, whoever refers to it. */
  release(asset: Asset | string | null, kind?: Kind): void {
    (typeof asset === 'string' ? this.get(asset, kind) : asset)?.free();
  }

  releaseAll(): void {
    for (const asset of [...this.ids.values()]) asset.free();
  }

  /** Frees everything that nobody refers to. */
  releaseUnused(): void {
    for (const asset of [...this.ids.values()]) if (asset.refs === 0) asset.free();
  }

  /** For development: shows the new content of a file wherever it is in use. False when the program must start again for that. */
  async renew(file: string): Promise<boolean> {
    const kind = kindOfFile(file) === 'frame' ? 'texture' : kindOfFile(file);
    const asset = this.get(pathOfFile(file), kind);
    return !asset || this.renewAsset(asset, kind);
  }

  /** For the renderer: brings a picture back that was let go, and is to be drawn after the graphics card has lost it. */
  async readAgain(texture: Texture): Promise<void> {
    if (!texture.id || !texture.isValid || (await this.renewAsset(texture, 'texture'))) return;
    // It is asked for again if it is still to be drawn then.
    platform.after(AGAIN_MS, () => texture.version++);
  }

  private async renewAsset(asset: Asset, kind: Kind): Promise<boolean> {
    const entry = this.own(asset.path, kind);
    await new Promise<void>((done) => entry.whenDone(done));
    // It may have been freed meanwhile.
    if (!entry.asset || !asset.isValid || !asset.takeOver(entry.asset)) {
      entry.asset?.free();
      return false;
    }
    if (kind !== 'prefab') return true;
    asset.hold(entry.asset);
    const users = [...this.ids.values()].filter((one) => one.holds(asset));
    return (await Promise.all(users.map((one) => this.renewAsset(one, kind)))).every(Boolean);
  }

  /** For loads: the entry of a path and kind, started when it is new. */
  entry(path: string, kind: Kind): AssetEntry {
    const key = this.key(path, kind);
    const known = this.entries.get(key);
    if (known) {
      if (known.isDone && known.lacks && !known.renewal) this.complete(known);
      return known;
    }
    const [name, real] = key.split('|') as [string, Kind];
    const entry = new AssetEntry(this, name, real);
    this.entries.set(key, entry);
    entry.start();
    return entry;
  }

  /** A layout without some of its pictures serves as it is. Beside that it is read anew: whoever asks later has what came. */
  private complete(entry: AssetEntry): void {
    const { asset, path, kind } = entry;
    const renewal = new AssetEntry(this, path, kind, true);
    entry.renewal = renewal;
    platform.after(RENEWAL_MS, () => (entry.renewal = null));
    renewal.whenDone(() => {
      if (renewal.asset && asset?.isValid && renewal.lacks < entry.lacks) {
        entry.lacks = renewal.lacks;
        asset.takeOver(renewal.asset);
        asset.hold(renewal.asset);
      } else renewal.asset?.free();
    });
    renewal.start();
  }

  /** An entry that nobody else gets. */
  own(path: string, kind: Kind): AssetEntry {
    const entry = new AssetEntry(this, path, kind);
    entry.start();
    return entry;
  }

  /** For loads: queues an answer for the next frame. */
  answer(run: () => void): void {
    this.answers.push(run);
  }

  /** For loads: enters a finished asset; a failed one is forgotten, so that the next request tries again. */
  settle(entry: AssetEntry): void {
    const key = `${entry.path}|${entry.kind}`;
    const { asset } = entry;
    if (asset) Object.assign(asset, { path: entry.path, id: key });
    if (this.entries.get(key) !== entry) return;
    if (!asset) {
      this.entries.delete(key);
      return;
    }
    this.ids.set(key, asset);
    asset.onFree.push(() => {
      this.ids.delete(key);
      this.entries.delete(key);
    });
  }

  /** What answers ask for is answered in a later frame. */
  deliver(): void {
    const { answers } = this;
    if (!answers.length) return;
    this.answers = [];
    for (const run of answers) {
      try {
        run();
      } catch (error) {
        report(error);
      }
    }
  }

  private key(path: string, kind: Kind): string {
    const name = withoutPictureEnding(path);
    return `${name}|${kind === 'any' ? this.kindOf(name) : kind}`;
  }

  private kindOf(path: string): Kind {
    if (path.startsWith('materials/')) return 'material';
    return this.source.kindOf(path) ?? 'frame';
  }
}

export const assets = new AssetStore();
frameSteps.answers = () => assets.deliver();
