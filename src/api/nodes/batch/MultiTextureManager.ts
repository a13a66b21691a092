// Knows the living multi-texture sprites. The grouping is the engine's: it gives the textures of a frame their slots in drawing
// order, and begins another batch when those are taken.
import { TEXTURES_PER_BATCH, type Texture } from '../../../engine';
import type { MultiSprite } from './MultiSprite';

const sprites = new Set<MultiSprite>();

export class MultiTextureManager {
  static readonly MAX_TEXTURE_NUM = TEXTURES_PER_BATCH;

  static addSprite(sprite: MultiSprite): void {
    sprites.add(sprite);
  }

  static removeSprite(sprite: MultiSprite): void {
    sprites.delete(sprite);
  }

  /** The slot that the texture had when it was drawn last; -1 when none of these sprites shows it. */
  static getIdx(texture: Texture | null | undefined): number {
    for (const sprite of sprites) if (texture && sprite.isShown && sprite.frame?.texture === texture) return sprite.textureIdx;
    return -1;
  }
}
