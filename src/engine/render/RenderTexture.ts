import { Texture } from '../assets/Texture';
import { display } from './Display';

/**
 * A texture that a camera draws into, sized in design units. Its lowest row comes first, so a sprite shows it upright with a
 * `scaleY` of -1.
 */
export class RenderTexture extends Texture {
  constructor(width: number, height: number) {
    super();
    const { pixelRatio } = display;
    this.setPicture(width, height, null, Math.max(1, Math.round(width * pixelRatio)), Math.max(1, Math.round(height * pixelRatio)));
  }
}
