// Shows pictures that are loaded when somebody asks for them. All who show a path share its frame; a clean-up lets go of it
// when no sprite shows it any more.
import { app, hooks, type SceneNode, Sprite, type SpriteFrame } from '../../../engine';
import { E_AsyncEvent, E_GameClientConfig } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';
import { atlases, atlasPath } from '../ani/atlases';
import { megabytes, pixelsOf, SharedAssets } from './SharedAssets';

/** Raised before unused pictures go, with the sprites whose pictures stay; whoever keeps others back adds them. */
export const EVENT_CLEAN_SPRITE_DynamicSprite = 'EVENT_CLEAN_SPRITE_DynamicSprite';

declare module '../../event/events' {
  interface GameEvents {
    EVENT_CLEAN_SPRITE_DynamicSprite: [sprites: Sprite[]];
  }
}

type Done = ((ok: boolean) => unknown) | null;

const frames = new SharedAssets<SpriteFrame>('frame', ({ texture }) => pixelsOf(texture));
/** Every sprite that was ever shown, as long as it lives. */
const sprites = new Set<Sprite>();
/** What each node asked for last. Answers to earlier wishes come too late. */
const wishes = new WeakMap<SceneNode, string>();
/** What stands in for pictures that could not be loaded. */
const fallbacks = new Map<string, string | null>();

export class DynamicSprite {
  private static findFallback: ((path: string) => string | null) | null = null;

  static init(): void {
    hooks.spriteStart.add((sprite) => sprites.add(sprite as Sprite));
    hooks.spriteEnd.add((sprite) => sprites.delete(sprite as Sprite));
  }

  /** Says which picture stands in for one that cannot be loaded. */
  static setDynamicSpriteResCallback(findFallback: (path: string) => string | null): void {
    DynamicSprite.findFallback = findFallback;
  }

  /** Pixels of all pictures that are kept here. */
  static get allDynamicImageSize(): number {
    return frames.pixels;
  }

  /**
   * Shows the picture at the path, now if it is there already; of several wishes the last one counts. `done` comes at the end of
   * a frame, of failures it hears only without `ignoreFail`. A picture that stands in for a missing one is no failure.
   */
  static loadDynamicSprite(node: SceneNode, path: string | null | undefined, done?: Done, beforeSet?: (() => void) | null, ignoreFail = true) {
    const answer = (ok: boolean): void => {
      if (done && (ok || !ignoreFail)) ITimer.callLater(DynamicSprite, done, [ok]);
    };
    const wish = path ?? 'undefined';
    const show = (shown: string): void => {
      const sprite = node.get(Sprite);
      if (node.isValid && !sprite) ApiUtils.logError(`no sprite on ${node.name} for ${shown}`);
      if (!sprite) {
        answer(false);
        return;
      }
      const frame = frames.get(shown);
      if (frame) {
        beforeSet?.();
        sprite.frame = frame;
        answer(true);
        return;
      }
      frames.load(shown, (loaded) => {
        if (loaded) renew(loaded);
        IAsync.dispatch(E_AsyncEvent.DynamicSpriteLoaded, ...((loaded ? [shown] : [shown, false]) as [string]));
        const next = loaded ? shown : fallbackFor(shown);
        if (wishes.get(node) !== wish) answer(false);
        else if (next) show(next);
        else {
          if (sprite.isValid) sprite.frame = null;
          answer(false);
        }
      });
    };
    if (!wish.trim()) answer(false);
    else {
      wishes.set(node, wish);
      show(wish);
    }
  }
}
