// The framework's process-wide switches and its smallest helpers.
import { app, Camera, Color, type SceneNode } from '../../engine';

/** Render groups of nodes; each is drawn by the camera that lists it. */
export enum E_GameCameraType {
  Main,
  Battle,
  EnumCount,
}

/** Any function that is called later, whatever its parameters. */
export type Callback = (...args: never[]) => unknown;

const ids = new WeakMap<object, number>();
const PRE_RELEASES = ['alpha', 'beta', 'rc'];

export class ApiUtils {
  /** Whether the SDK of a platform or channel is in use. */
  static RELEASED = false;
  /** Whether text inputs replace sensitive words. */
  static CheckSensitiveWord = true;
  /** Stands before every key in the local storage. */
  static GameTitle = '_qv_wx_';
  static PackerUIVersion = '';
  static BigImgVersion = '';
  /** File of the configuration tables. */
  static ConfigVersion = 'excel.bin';
  /** Whether the engine batches across textures by itself, so that label caches need no clean-up. */
  static USE_BATCHING_KIT = false;
  static TARGET_GLOBAL_ID = 1;
  static METHOD_ID = 1;

  static readonly emptyFunc = (): void => {};

  /** The camera of this depth: an enabled one, else any below the canvas. */
  static getCamera(depth = -1, searchCanvas = true): Camera | null {
    const enabled = Camera.all.find((camera) => camera.depth === depth);
    if (enabled) return enabled;
    return searchCanvas && app.scene ? cameraBelow(app.scene.canvas, depth) : null;
  }

  /** The colour 0xAARRGGBB; an alpha of 0 means opaque, so that 0xRRGGBB will do. */
  static rgba(value: number): Color {
    return new Color((value >>> 16) & 255, (value >>> 8) & 255, value & 255, value >>> 24 || 255);
  }

  /** Whether an owner is gone. Engine objects are from the moment their destruction is asked for. */
  static isDestroyed(obj: object | null | undefined): boolean {
    if (!obj) return true;
    const { destroyed, isValid } = obj as { destroyed?: boolean; isValid?: boolean };
    return !!destroyed || isValid === false;
  }

  static getGID(): number {
    return ApiUtils.TARGET_GLOBAL_ID++;
  }

  static getMID(): number {
    return ApiUtils.METHOD_ID++;
  }

  /** The owner's number for life; 0 for nobody, and without `create` for an owner that has none yet. */
  static getCallerHandlerId(caller: object | null | undefined, create = true): number {
    return idOf(caller, create, ApiUtils.getGID);
  }

  static getMethodHandlerId(method: Callback | null | undefined, create = true): number {
    return idOf(method, create, () => ApiUtils.getMID() * 1_000_000);
  }

  /** Turns child positions counted from the top left corner, y down, into centred ones. A size of -1 leaves its axis alone. */
  static transformCoordinate(nodeOrList: SceneNode | readonly SceneNode[], width = 0, height = 0): void {
    const isList = Array.isArray(nodeOrList);
    const node = isList ? null : (nodeOrList as SceneNode);
    const children = node ? node.children : (nodeOrList as readonly SceneNode[]);
    const fullWidth = width || (node?.width ?? 0);
    const fullHeight = height || (node?.height ?? 0);
    for (const child of children) {
      if (fullWidth > 0) child.x -= fullWidth / 2;
      if (fullHeight > 0) child.y = fullHeight / 2 - child.y;
    }
  }

  static logError(message: string): void {
    console.error(message);
  }

  /** Above 0 when version `a` is newer, below 0 when `b` is; of equal numbers alpha comes before beta, rc and the release. */
  static compareVersion(a: string, b: string): number {
    const [left, right] = [versionParts(a), versionParts(b)];
    for (let i = 0; i < Math.max(left.length, right.length); i++) {
      const difference = (left[i] ?? 0) - (right[i] ?? 0);
      if (difference !== 0) return Math.sign(difference);
    }
    return releaseRank(a) - releaseRank(b);
  }
}

function idOf(object: object | null | undefined, create: boolean, next: () => number): number {
  if (!object) return 0;
  let id = ids.get(object) ?? 0;
  if (id === 0 && create) ids.set(object, (id = next()));
  return id;
}

function cameraBelow(node: SceneNode, depth: number): Camera | null {
  const camera = node.get(Camera);
  if (camera?.depth === depth) return camera;
  for (const child of node.children) {
    const found = cameraBelow(child, depth);
    if (found) return found;
  }
  return null;
}

const versionParts = (version: string): number[] => (/\d[\d.]*/.exec(version)?.[0] ?? '').split('.').map(Number);

function releaseRank(version: string): number {
  const word = /alpha|beta|rc/.exec(version)?.[0];
  return word ? PRE_RELEASES.indexOf(word) : PRE_RELEASES.length;
}
