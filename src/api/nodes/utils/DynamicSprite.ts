// Shows pictures that are loaded when somebody asks for them. All who show a path share its frame; a clean-up lets go of it
// when no sprite shows it any more.
import { app, hooks, type SceneNode, Sprite, type SpriteFrame } from '../../../engine';
import { E_AsyncEvent, E_GameClientConfig } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';
import { atlases, atlasPath } from '../ani/atlases';
import { componentsBelow } from './componentsBelow';
import { logRelease, pixelsOf, SharedAssets } from './SharedAssets';

/** So often the files that failed are asked for again: they may stay away while the game's own line holds. */
export const FILES_AGAIN_MS = 5000;
/** Raised before unused pictures go, with all sprites whose pictures stay; whoever keeps others in reserve adds them. */
export const EVENT_CLEAN_SPRITE_DynamicSprite = 'EVENT_CLEAN_SPRITE_DynamicSprite';

declare module '../../event/events' {
  interface GameEvents {
    EVENT_CLEAN_SPRITE_DynamicSprite: [sprites: Sprite[]];
  }
}

type Done = ((ok: boolean) => unknown) | null;

/** A picture that a node asked for. */
interface Wish {
  readonly node: SceneNode;
  readonly path: string;
  readonly beforeSet: (() => unknown) | null | undefined;
  answer(ok: boolean): void;
}

const frames = new SharedAssets<SpriteFrame>('frame', ({ texture }) => pixelsOf(texture));
/** The sprites that were given a picture here, also those that wait outside the scene. */
const sprites = new Set<Sprite>();
/** What each node asked for last. Answers to earlier wishes come too late. */
const latest = new WeakMap<SceneNode, string>();
/** Wishes that another picture stands in for. */
const missed = new Set<Wish>();
/** What stands in for the pictures that could not be loaded. */
const fallbacks = new Map<string, string | null>();
let findFallback: ((path: string) => string | null) | null = null;

export class DynamicSprite {
  static init(): void {
    hooks.spriteEnd.add((sprite) => sprites.delete(sprite as Sprite));
  }

  static get allDynamicImageSize(): number {
    return DynamicSprite.calculateSpriteFrameImageSize();
  }

  /** The rule that names a picture to stand in for one that cannot be loaded. */
  static setDynamicSpriteResCallback(rule: (path: string) => string | null): void {
    findFallback = rule;
    fallbacks.clear();
  }

  /**
   * Shows the picture in the node's sprite, within the call when it is there already; a node's latest wish wins. `done` comes at
   * the end of a frame, and of failures it hears only without `ignoreFail`. That another picture stands in is no failure.
   */
  static loadDynamicSprite(
    node: SceneNode | null | undefined,
    path: string | null | undefined,
    done?: Done,
    beforeSet?: (() => unknown) | null,
    ignoreFail = true,
  ): void {
    const answer = (ok: boolean): void => {
      if (done && (ok || !ignoreFail)) ITimer.callLater(DynamicSprite, done, [ok]);
    };
    // Where a table names no picture, the one shows that stands in for missing ones.
    const wish = path ?? 'undefined';
    if (!node || !wish.trim()) {
      answer(false);
      return;
    }
    latest.set(node, wish);
    show({ node, path: wish, beforeSet, answer }, wish);
  }

  /**
   * Shows one frame of an animation's atlas, which stays loaded as long as the node lives. A request that a newer one has
   * overtaken is answered only without `ignoreStale`.
   */
  static loadAtlasSprite(node: SceneNode, group: string, frameName: string, done?: Done, ignoreStale = true): void {
    const path = atlasPath(group);
    const wish = `${path}/${frameName}`;
    latest.set(node, wish);
    atlases.load(path, (atlas) => {
      const isLatest = node.isValid && latest.get(node) === wish;
      const frame = isLatest ? atlas?.frame(frameName) : null;
      if (frame) {
        (node.get(Sprite) ?? node.add(Sprite)).frame = frame;
        atlases.use(path, node);
      } else if (isLatest && atlas) console.warn(`atlas ${group} not contain ${frameName}.`);
      if (isLatest || !ignoreStale) done?.(!!frame);
    });
  }

  /** Asks once more for the pictures that could not be loaded, for sprites that still want them. */
  static loadMissed(): void {
    const wishes = [...missed].filter(isWanted);
    missed.clear();
    for (const wish of wishes) show({ ...wish, answer: () => {} }, wish.path);
  }

  /** Lets go of the pictures that no sprite shows. */
  static cleanUnUseDynamicSprite(): void {
    DynamicSprite.cleanInvalidUseSpriteFrame();
    const shown = componentsBelow(app.scene?.root, Sprite, [...sprites]);
    ISync.dispatch(EVENT_CLEAN_SPRITE_DynamicSprite, shown);
    const textures = new Set(shown.map(({ frame }) => frame?.texture));
    const released = frames.release(({ asset }) => !textures.has(asset.texture));
    logRelease(E_GameClientConfig.LogDynamicImageSize, 'dynamic icon', released, 'dynamic image', frames.pixels);
  }

  /** Forgets destroyed sprites: those that never came into the scene go without a word. */
  static cleanInvalidUseSpriteFrame(): void {
    for (const sprite of sprites) if (!sprite.isValid) sprites.delete(sprite);
    for (const wish of missed) if (!isWanted(wish)) missed.delete(wish);
  }

  /** Counts the pixels of all pictures that are kept here. */
  static calculateSpriteFrameImageSize(): number {
    return frames.pixels;
  }
}

const isWanted = ({ node, path }: Wish): boolean => node.isValid && latest.get(node) === path;

/** Shows the picture at the path, which is the one that was wished for or stands in for it. */
function show(wish: Wish, path: string): void {
  const { node, beforeSet, answer } = wish;
  const sprite = node.get(Sprite);
  const frame = frames.get(path);
  if (!sprite) {
    if (node.isValid) ApiUtils.logError(`${node.name} has no sprite to show ${path}`);
    answer(false);
  } else if (frame) {
    beforeSet?.();
    sprite.frame = frame;
    sprites.add(sprite);
    answer(true);
  } else frames.load(path, (loaded) => take(wish, path, loaded));
}

function take(wish: Wish, path: string, loaded: SpriteFrame | null): void {
  const { node, answer } = wish;
  if (loaded) {
    renew(loaded);
    IAsync.dispatch(E_AsyncEvent.DynamicSpriteLoaded, path);
  } else IAsync.dispatch(E_AsyncEvent.DynamicSpriteLoaded, path, false);
  const next = loaded ? path : fallbackFor(path);
  if (!loaded && path === wish.path) {
    if (!missed.size) ITimer.once(FILES_AGAIN_MS, DynamicSprite, DynamicSprite.loadMissed);
    missed.add(wish);
  }
  if (latest.get(node) !== wish.path) answer(false);
  else if (next) show(wish, next);
  else {
    const sprite = node.get(Sprite);
    if (sprite) sprite.frame = null;
    answer(false);
  }
}

/** Sprites whose picture was released under them get it back. */
function renew(frame: SpriteFrame): void {
  for (const sprite of sprites) if (sprite.frame && !sprite.frame.isValid && sprite.frame.path === frame.path) sprite.frame = frame;
}

function fallbackFor(path: string): string | null {
  const known = fallbacks.get(path);
  if (known !== undefined) return known;
  console.warn(`can not load res: ${path}`);
  let fallback = findFallback?.(path) ?? null;
  if (fallback === path) {
    ApiUtils.logError(`dynamic sprite default icon error. url ${path}`);
    fallback = null;
  } else if (fallback) console.log(`载入动态图片资源失败: ${path}`);
  fallbacks.set(path, fallback);
  return fallback;
}
