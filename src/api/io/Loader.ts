// The one door to art, data files and local storage. Code asks by path, with or without a file ending; an answer never
// comes within the call, and none comes to an owner that is gone.
import { type Asset, Atlas, assets, BytesAsset, type Kind, type SceneNode, SpriteFrame } from '../../engine';
import { E_GameClientConfig } from '../../shared/enums';
import { DynamicSprite, FILES_AGAIN_MS } from '../nodes/utils/DynamicSprite';
import { HashMap } from '../struct/HashMap';
import { ITimer } from '../timer/ITimer';
import { ApiUtils } from '../utils/ApiUtils';
import { type ImageSize, readImageSizes } from './imageSizes';
import { LocalStorage } from './LocalStorage';

/** Kinds of resource lists. */
export enum E_Memory {
  Image,
  AniImage,
  Skeleton,
  PlistImage,
  Count,
}

/** What a load delivers: raw files as their bytes, all else as the asset. */
export type Loaded = Asset | ArrayBuffer;
export type LoadDone<T extends Loaded = Asset> = (asset: T | null, ok: boolean) => void;

/** The first ending that fits decides the kind of a path. Pictures are asked for by "any", which gives their sprite frame. */
const ENDINGS: readonly [ending: string, kind: Kind][] = [
  ['.plist', 'atlas'],
  ['.json', 'json'],
  ['.png', 'any'],
  ['.jpg', 'any'],
  ['.mp3', 'audio'],
  ['.wav', 'audio'],
  ['.png', 'texture'],
  ['.jpg', 'texture'],
];

const isPicture = (path: string): boolean => path.endsWith('.png') || path.endsWith('.jpg');

export class Loader {
  /** Gives the frame of a big picture at once, to be filled later; set by the service for big pictures. */
  static findBigImage: ((path: string) => SpriteFrame | null) | null = null;

  /** What was found inside an atlas, or stands in for something that is still to come, by path. */
  private static readonly packerImageMap = new HashMap<string, Asset>();
  /** As loaded: its thousands of names are read when somebody asks for one. */
  private static imageSizeTable: ArrayBuffer | null = null;
  private static imageSizeMap: ReadonlyMap<string, ImageSize> | null = null;
  private static _localStoragePrefix = '';
  private static _localStorageSuffix = '';

  /** The engine's own load: one for all who ask for the same path and kind, answered in the order of asking. */
  static loadRes(
    path: string,
    kind: Kind | null | undefined,
    done?: ((error: Error | null, asset: Asset | null) => void) | null,
    progress?: (finished: number, total: number, item: string) => void,
  ): void {
    assets.load(path, kind ?? undefined, done ?? ApiUtils.emptyFunc, progress);
  }

  /** What its owner shows as long as he lives: a load that fails is told, and comes again until it succeeds. */
  static loadFor(owner: SceneNode, path: string, kind: Kind, done: (asset: Asset | null) => unknown): void {
    Loader.loadRes(path, kind, (_error, asset) => {
      if (!asset && owner.isValid) ITimer.once(FILES_AGAIN_MS, owner, () => Loader.loadFor(owner, path, kind, done));
      done(asset);
    });
  }

  static loadSimple<T extends Loaded = Asset>(path: string, done?: LoadDone<T> | null, kind?: Kind | null, owner?: object | null): void {
    if (!path || typeof path !== 'string' || path === 'undefined') {
      done?.(null, false);
      return;
    }
    const [name, type] = kind ? [withoutEnding(path, kind), kind] : Loader.getSimpleResType(path);
    Loader.loadRes(name, type, (_error, asset) => {
      if (owner && ApiUtils.isDestroyed(owner)) return;
      done?.((asset instanceof BytesAsset ? asset.bytes.buffer : asset) as T | null, !!asset);
    });
  }

  /**
   * Loads a path, or a list of paths one after another. A list reports each item to `progress` and ends with
   * `done(null, true)`, whatever became of its items; it stops when its owner is gone.
   */
  static load<T extends Loaded = Asset>(
    pathOrList: string | readonly string[],
    done?: LoadDone<T> | null,
    kind?: Kind | null,
    owner?: object | null,
    progress?: ((asset: T | null, ok: boolean, index: number, count: number) => void) | null,
  ): void {
    if (!Array.isArray(pathOrList)) {
      Loader.loadSimple(pathOrList as string, done, kind, owner);
      return;
    }
    const list: readonly string[] = pathOrList;
    const next = (index: number): void => {
      if (owner && ApiUtils.isDestroyed(owner)) return;
      if (index === list.length) {
        done?.(null, true);
        return;
      }
      const report: LoadDone<T> = (asset, ok) => {
        progress?.(asset, ok, index, list.length);
        next(index + 1);
      };
      Loader.loadSimple(list[index], report, kind, owner);
    };
    next(0);
  }

  /** What is loaded already. */
  static getRes(path: string | null | undefined, kind?: Kind | null): Asset | null {
    if (!path) return null;
    const recorded = Loader.packerImageMap.get(path);
    if (recorded?.isValid) return recorded;
    if (recorded) Loader.packerImageMap.remove(path);
    const [name, type] = kind ? [path, kind] : Loader.getSimpleResType(path);
    const [shorter] = Loader.getSimpleResType(name);
    return assets.get(name, type) ?? assets.get(shorter, type) ?? assets.get(shorter);
  }

  static addLoadedRes(path: string, asset: Asset): void {
    Loader.packerImageMap.put(path, asset);
  }

  /** The sprite frame of a picture, wherever it lies. When there is none yet, null, and a load is on its way. */
  static getTextureAsset(path: string | null | undefined, quiet = false, tryBig = true): SpriteFrame | null {
    if (!path) return null;
    const loaded = Loader.getRes(path);
    if (loaded instanceof SpriteFrame) return loaded;
    if (isPicture(path)) return Loader.getTextureAsset(path.slice(0, -4), true, tryBig);
    const found = frameInPackedUI(path) ?? (tryBig ? Loader.findBigImage?.(path) : null) ?? frameInMap(path);
    if (found) return found;
    Loader.loadRes(path, null, (error, asset) => {
      if (asset) Loader.addLoadedRes(path, asset);
      else if (!ApiUtils.RELEASED) console.error(error);
    });
    if (!quiet && !path.includes('/')) console.error(`未知的资源路径：${path}`);
    return null;
  }

  /** Shows the picture at a path in the node's sprite. See there. */
  static loadDynamicSprite(...args: Parameters<typeof DynamicSprite.loadDynamicSprite>): void {
    DynamicSprite.loadDynamicSprite(...args);
  }

  /** Shows a single frame of an animation's atlas. See there. */
  static loadAtlasSprite(...args: Parameters<typeof DynamicSprite.loadAtlasSprite>): void {
    DynamicSprite.loadAtlasSprite(...args);
  }

  static releaseRes(assetOrPath: Asset | string, kind?: Kind): void {
    assets.release(assetOrPath, kind);
  }

  static releaseAll(): void {
    assets.releaseAll();
  }

  /** The path without its ending, and the kind that the ending stands for. */
  static getSimpleResType(path: string): [path: string, kind: Kind] {
    const known = ENDINGS.find(([ending]) => path.endsWith(ending));
    if (known) return [path.slice(0, -known[0].length), known[1]];
    const isAny = path.includes(`${ApiUtils.BigImgVersion}bg/`) || path.includes('.mtl');
    const point = path.lastIndexOf('.');
    return [point >= 2 ? path.slice(0, point) : path, isAny ? 'any' : 'bytes'];
  }

  /** Loads the table of picture sizes, once. */
  static loadImageSizes(done?: ((ok: boolean) => void) | null, file = 'uis/imgsizes.bin'): void {
    if (Loader.imageSizeTable) {
      done?.(true);
      return;
    }
    Loader.load(file, (data: ArrayBuffer | null) => {
      Loader.imageSizeTable = data;
      done?.(!!data);
    });
  }

  /** Size of a picture by its file name with ending, whatever folder it is asked for in. */
  static getImageSize(path: string | null | undefined): ImageSize | null {
    if (!path || !Loader.imageSizeTable) return null;
    Loader.imageSizeMap ??= sizesByName(Loader.imageSizeTable);
    return Loader.imageSizeMap.get(path.slice(path.lastIndexOf('/') + 1)) ?? null;
  }

  static addLoadListRes(map: HashMap<number, string[]> | null | undefined, kind: E_Memory, path: string): void {
    if (!map) return;
    const list = map.get(kind);
    if (!list) map.put(kind, [path]);
    else if (!list.includes(path)) list.push(path);
  }

  /**
   * Loads the pictures of a resource list. The kinds run side by side, each path after path; what is not loaded here is
   * passed over. `done` comes when all are through, never after `shouldStop` said so.
   */
  static loadResList(
    map: HashMap<number, string[]>,
    shouldStop?: (() => boolean) | null,
    progress?: ((kind: E_Memory, index: number) => void) | null,
    done?: (() => void) | null,
  ): void {
    const kinds = [...map.getKeys()];
    let running = kinds.length;
    const walk = (kind: number, paths: readonly string[], from: number): void => {
      for (let i = from; i < paths.length; i++) {
        if (shouldStop?.()) return;
        if (!isLoadedFromList(kind, paths[i])) continue;
        Loader.load(paths[i], (_asset, ok) => {
          if (ok) progress?.(kind, i);
          walk(kind, paths, i + 1);
        });
        return;
      }
      if (--running === 0) done?.();
    };
    for (const kind of kinds) walk(kind, map.get(kind) ?? [], 0);
    if (kinds.length === 0) done?.();
  }

  /** Text that is put around all keys from now on, those asked for raw excepted. */
  static initLocalStoragePrefixSuffix(suffix?: string | null, prefix?: string | null): void {
    Loader._localStorageSuffix = suffix || '';
    Loader._localStoragePrefix = prefix || '';
  }

  /** An empty value removes the key. */
  static setLocalStorage(key: string, value: string | null | undefined, raw = false): void {
    if (!LocalStorage.support) return;
    if (value) LocalStorage.setItem(Loader.storageKey(key, raw), value);
    else LocalStorage.removeItem(Loader.storageKey(key, raw));
  }

  static getLocalStorage(key: string, raw = false): string | null {
    return LocalStorage.support ? LocalStorage.getItem(Loader.storageKey(key, raw)) : null;
  }

  static clearLocalStorage(key: string | null | undefined, raw = false): void {
    if (key && LocalStorage.support) LocalStorage.removeItem(Loader.storageKey(key, raw));
  }

  private static storageKey(key: string, raw: boolean): string {
    const prefix = !raw && Loader._localStoragePrefix ? `${Loader._localStoragePrefix}_` : '';
    const suffix = !raw && Loader._localStorageSuffix ? `_${Loader._localStorageSuffix}` : '';
    return ApiUtils.GameTitle + prefix + key + suffix;
  }
}

/** Of a damaged table, those before the damage. */
function sizesByName(data: ArrayBuffer): ReadonlyMap<string, ImageSize> {
  const sizes = new Map<string, ImageSize>();
  try {
    readImageSizes(data, (name, size) => sizes.set(isPicture(name) ? name : `${name}.png`, size));
  } catch (error) {
    console.error(error);
  }
  return sizes;
}

function withoutEnding(path: string, kind: Kind): string {
  const known = ENDINGS.find(([ending, one]) => one === kind && path.endsWith(ending));
  return known ? path.slice(0, -known[0].length) : path;
}

function frameIn(atlasPath: string, frameName: string, path: string): SpriteFrame | null {
  const atlas = assets.get(atlasPath, 'atlas');
  const frame = atlas instanceof Atlas ? atlas.frame(frameName) : null;
  if (frame) Loader.addLoadedRes(path, frame);
  return frame;
}

function frameInPackedUI(path: string): SpriteFrame | null {
  if (!E_GameClientConfig.UseUIPacker) return null;
  for (let n = 1; n <= E_GameClientConfig.UIPacketSize; n++) {
    const frame = frameIn(`${ApiUtils.PackerUIVersion}packer/ui${n === 1 ? '' : n}`, path, path);
    if (frame) return frame;
  }
  return null;
}

/** The pictures of a map lie in the atlas that is named like their first folder. */
function frameInMap(path: string): SpriteFrame | null {
  const slash = path.indexOf('/');
  return slash < 0 ? null : frameIn(`maps/${path.slice(0, slash)}`, path.slice(slash + 1), path);
}

function isLoadedFromList(kind: E_Memory, path: string): boolean {
  if (kind === E_Memory.Image) return !path.includes('plist/');
  if (kind !== E_Memory.AniImage && kind !== E_Memory.Skeleton) console.error(`unknown memory type res:${kind}`);
  return false;
}
