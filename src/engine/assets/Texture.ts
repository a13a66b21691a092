import { Asset } from './Asset';

/** The pixels of a picture. Sizes are in design units; a drawing (SVG) may have more pixels than that. */
export class Texture extends Asset {
  width = 0;
  height = 0;
  pixelWidth = 0;
  pixelHeight = 0;
  /** What the platform decoded, for the renderer to upload. Null without a display. */
  image: unknown = null;
  /** Goes up when the picture is exchanged, so that the renderer uploads it again. */
  version = 0;

  setPicture(width: number, height: number, image: unknown = null, pixelWidth = width, pixelHeight = height): void {
    this.width = width;
    this.height = height;
    this.pixelWidth = pixelWidth;
    this.pixelHeight = pixelHeight;
    this.image = image;
    this.version++;
  }

  override free(): void {
    super.free();
    this.image = null;
  }
}
