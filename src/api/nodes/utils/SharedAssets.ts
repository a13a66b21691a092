// Pictures, atlases and skeletons that many nodes show at a time. Whatever is loaded here is held by one reference for each
// path, until a clean-up finds that nobody needs it any more.
import { type Asset, assets, type Kind, type SceneNode, type Texture } from '../../../engine';
import { E_GameClientConfig, E_SyncEvent } from '../../../shared/enums';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';

export interface SharedAsset<T> {
  asset: T;
  /** The living nodes that were entered with `use`. */
  readonly users: Set<SceneNode>;
  /** Frame time of the load, or of the last time that a node came or went. */
  lastUse: number;
}

/** Memory is counted in pixels. */
export const pixelsOf = (texture: Texture | null | undefined): number => (texture ? texture.pixelWidth * texture.pixelHeight : 0);
export const megabytes = (pixels: number): string => `${((pixels * 4) / 2 ** 20).toFixed(2)} M`;

/** For developers who watch the memory: what a clean-up let go of, and what is left. */
export function logRelease(isWatched: number, what: string, paths: readonly string[], store: string, pixels: number): void {
  if (!E_GameClientConfig.LogResMemorySize || !isWatched) return;
  for (const path of paths) console.log(`del ${what}: ${path}.`);
  console.log(`${store} memory = ${megabytes(pixels)}`);
}

export class SharedAssets<T extends Asset> {
  private readonly held = new Map<string, SharedAsset<T>>();
  private readonly waiting = new Map<string, ((asset: T | null) => unknown)[]>();

  /** A load that takes longer than `patienceMs` counts as failed for those who wait, and is kept when it comes after all. */
  constructor(
    private readonly kind: Kind,
    private readonly measure: (asset: T) => number,
    private readonly patienceMs = 0,
  ) {}

  /** The pixels of all that is held. */
  get pixels(): number {
    let sum = 0;
    for (const { asset } of this.held.values()) if (asset.isValid) sum += this.measure(asset);
    return sum;
  }

  /** What is loaded already, whoever asked for it. */
  get(path: string): T | null {
    const asset = this.held.get(path)?.asset;
    if (asset?.isValid) return asset;
    const loaded = assets.get(path, this.kind) as T | null;
    if (loaded) this.hold(path, loaded);
    return loaded;
  }

  /** Answers at the end of a frame, never within the call; null when the load failed. */
  load(path: string, done: (asset: T | null) => unknown): void {
    const asset = this.get(path);
    const others = this.waiting.get(path);
    if (asset) ITimer.callLater(this, done, [asset]);
    else if (others) others.push(done);
    else this.start(path, [done]);
  }

  private start(path: string, waiting: ((asset: T | null) => unknown)[]): void {
    this.waiting.set(path, waiting);
    const answer = (asset: T | null): void => {
      if (this.waiting.get(path) !== waiting) return;
      this.waiting.delete(path);
      ITimer.clearAll(waiting);
      for (const done of waiting) ITimer.callLater(this, done, [asset]);
    };
    const giveUp = (): void => {
      console.error(`${this.kind === 'atlas' ? 'ani' : this.kind} ${path} load timeout, maybe fail.`);
      answer(null);
    };
    if (this.patienceMs) ITimer.once(this.patienceMs, waiting, giveUp);
    assets.load(path, this.kind, () => answer(this.get(path)));
  }

  private hold(path: string, asset: T): void {
    const known = this.held.get(path);
    asset.retain();
    if (known) known.asset = asset;
    else this.held.set(path, { asset, users: new Set(), lastUse: ITimer.getFrameTime() });
    ISync.dispatch(E_SyncEvent.AddImageRes);
  }

  /** The node needs what is loaded for the path, for as long as it lives. */
  use(path: string, node: SceneNode): void {
    const held = this.held.get(path);
    if (!held || held.users.has(node)) return;
    held.users.add(node);
    held.lastUse = ITimer.getFrameTime();
    node.once(E_SyncEvent.NodeDestroy, () => {
      held.users.delete(node);
      held.lastUse = ITimer.getFrameTime();
    });
  }

  /** Lets go of all that passes the test. Gives the paths. */
  release(isUnused: (one: SharedAsset<T>) => boolean): string[] {
    const paths: string[] = [];
    for (const [path, one] of this.held) {
      if (!isUnused(one)) continue;
      this.held.delete(path);
      one.asset.drop();
      paths.push(path);
    }
    return paths;
  }

  /** Lets go of what no node uses and none has used since that time; 0 for any time. What is `shown` stays too. */
  releaseUnused(since = 0, shown: readonly unknown[] = []): string[] {
    // The login may have set the clock back since the last use.
    const now = ITimer.getFrameTime();
    const isOld = (time: number): boolean => since <= 0 || time <= since || time > now;
    return this.release(({ asset, users, lastUse }) => users.size === 0 && isOld(lastUse) && !shown.includes(asset));
  }
}
