// A sprite that tells which of its batch's textures it is drawn from: for finding out where the batches of a screen break.
import { type Painter, registerComponent, type SettingKind, Sprite } from '../../../engine';
import { MathUtils } from '../../math/MathUtils';
import { MultiTextureManager } from './MultiTextureManager';

export class MultiSprite extends Sprite {
  static override settings: Readonly<Record<string, SettingKind>> = { textureIdx: 'number' };

  private _textureIdx = 0;

  /** The texture slot that its vertices name. Batches are formed anew in each frame, and drawing brings it up to date. */
  get textureIdx(): number {
    return this._textureIdx;
  }

  set textureIdx(slot: number) {
    this._textureIdx = MathUtils.clamp(Math.floor(slot), 0, MultiTextureManager.MAX_TEXTURE_NUM - 1);
  }

  override onLoad(): void {
    super.onLoad();
    MultiTextureManager.addSprite(this);
  }

  override onEnd(): void {
    super.onEnd();
    MultiTextureManager.removeSprite(this);
  }

  protected override draw(p: Painter): void {
    super.draw(p);
    const texture = this.frame?.texture;
    if (texture) this.textureIdx = texture.slot;
  }
}

registerComponent('MultiSprite', MultiSprite, { main: 'frame' });
