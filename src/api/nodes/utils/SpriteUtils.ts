// Remembers how pictures are sliced, so that a screen can put that back after it changed the frame that all share.
import { SceneNode, Sprite, type SpriteFrame } from '../../../engine';

type Sliced = Sprite | SceneNode | SpriteFrame | null | undefined;
type Insets = Pick<SpriteFrame, 'insetTop' | 'insetBottom' | 'insetLeft' | 'insetRight'>;

const saved = new Map<string, Insets>();

function frameOf(target: Sliced): SpriteFrame | null | undefined {
  const sprite = target instanceof SceneNode ? target.get(Sprite) : target;
  return sprite instanceof Sprite ? sprite.frame : sprite;
}

export class SpriteUtils {
  /** The first insets that are saved under a key stay. */
  static saveSpriteInsert(key: string, target: Sliced): void {
    const frame = frameOf(target);
    if (!key || !frame || saved.has(key)) return;
    const { insetTop, insetBottom, insetLeft, insetRight } = frame;
    saved.set(key, { insetTop, insetBottom, insetLeft, insetRight });
  }

  static applySpriteInsert(key: string, target: Sliced): void {
    const frame = frameOf(target);
    if (frame) Object.assign(frame, saved.get(key));
  }
}
