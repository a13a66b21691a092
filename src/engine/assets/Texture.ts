import { Asset } from './Asset';

/** Counted from the upper left. */
export interface PixelBox {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** The pixels of a picture. Sizes are in design units; a drawing (SVG) may have more pixels than that. */
export class Texture extends Asset {
  /** Pixels for each unit in which drawings are painted; follows the screen. */
  static density = 1;
  width = 0;
  height = 0;
  pixelWidth = 0;
  pixelHeight = 0;
  /** What the platform decoded, for the renderer to upload. Null without a display. */
  image: unknown = null;
  /** Goes up when the picture is exchanged, so that the renderer uploads it again. */
  version = 0;
  /** What was drawn on the image since the last upload. */
  changed: PixelBox | null = null;
  /** For the renderer: the batch that draws it, and its slot there. */
  batch = 0;
  slot = 0;

  setPicture(width: number, height: number, image: unknown = null, pixelWidth = width, pixelHeight = height): void {
    this.width = width;
    this.height = height;
    this.pixelWidth = pixelWidth;
    this.pixelHeight = pixelHeight;
    this.image = image;
    this.version++;
  }

  /** A part of the image was drawn anew. */
  change(left: number, top: number, width: number, height: number): void {
    this.changed ??= { left, top, right: left, bottom: top };
    const { changed } = this;
    changed.left = Math.min(changed.left, left);
    changed.top = Math.min(changed.top, top);
    changed.right = Math.max(changed.right, left + width);
    changed.bottom = Math.max(changed.bottom, top + height);
  }

  override takeOver(fresh: Asset): boolean {
    if (!(fresh instanceof Texture) || fresh.width !== this.width || fresh.height !== this.height) return false;
    this.setPicture(fresh.width, fresh.height, fresh.image, fresh.pixelWidth, fresh.pixelHeight);
    return true;
  }

  override free(): void {
    super.free();
    // Pictures are large: they go now, not when memory runs short.
    (this.image as Partial<ImageBitmap> | null)?.close?.();
    this.image = null;
  }
}
