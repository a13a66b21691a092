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
  /** What the platform decoded, for the renderer to upload. Null without a display, and when it was let go. */
  image: unknown = null;
  /** Goes up when the picture is exchanged, so that the renderer uploads it again. */
  version = 0;
  /** Of a sheet that is drawn on bit by bit: all that is drawn, and what is new since the last upload. */
  drawn: PixelBox | null = null;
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

  /** The graphics card has the picture now. Memory needs no second one that its file can bring back. */
  letGo(): void {
    if (this.id) this.close();
  }

  private close(): void {
    (this.image as Partial<ImageBitmap> | null)?.close?.();
    this.image = null;
  }

  /** A part of the sheet was drawn on. */
  change(left: number, top: number, width: number, height: number): void {
    this.drawn = around(this.drawn, left, top, left + width, top + height);
    this.changed = around(this.changed, left, top, left + width, top + height);
  }

  /** The sheet is empty again. */
  wipe(): void {
    this.drawn = this.changed = null;
    this.version++;
  }

  override takeOver(fresh: Asset): boolean {
    if (!(fresh instanceof Texture) || fresh.width !== this.width || fresh.height !== this.height) return false;
    this.setPicture(fresh.width, fresh.height, fresh.image, fresh.pixelWidth, fresh.pixelHeight);
    fresh.image = null;
    return true;
  }

  override free(): void {
    super.free();
    // Pictures are large: they go now, not when memory runs short.
    this.close();
  }
}

function around(box: PixelBox | null, left: number, top: number, right: number, bottom: number): PixelBox {
  if (!box) return { left, top, right, bottom };
  return {
    left: Math.min(box.left, left),
    top: Math.min(box.top, top),
    right: Math.max(box.right, right),
    bottom: Math.max(box.bottom, bottom),
  };
}
