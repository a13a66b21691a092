import { Rect } from '../core/Rect';
import { Asset } from './Asset';
import type { Texture } from './Texture';

/**
 * A picture to be drawn: a part of a texture, the size it had before its transparent border was cut off, and the border that
 * keeps its width when the picture is stretched. All sprites with this frame share these values.
 */
export class SpriteFrame extends Asset {
  /** Texture coordinates of the corners: lower left, lower right, upper left, upper right. v grows downwards. */
  readonly uv = new Float32Array(8);
  /** From the middle of the whole picture to the middle of the part, y up. */
  offsetX = 0;
  offsetY = 0;
  /** The size with the transparent border. */
  fullWidth = 0;
  fullHeight = 0;
  insetTop = 0;
  insetBottom = 0;
  insetLeft = 0;
  insetRight = 0;
  private source: Texture | null = null;
  private part = new Rect();
  private turned = false;

  constructor(texture: Texture | null = null) {
    super();
    this.texture = texture;
  }

  get texture(): Texture | null {
    return this.source;
  }

  /** A new texture is shown whole. A full size that was set before stays, so that what was laid out does not jump. */
  set texture(texture: Texture | null) {
    this.source = texture;
    if (!texture) return;
    this.fullWidth ||= texture.width;
    this.fullHeight ||= texture.height;
    this.turned = false;
    this.rect = new Rect(0, 0, texture.width, texture.height);
  }

  /** The part of the texture, upright, measured from its upper left corner. Assign a rectangle, don't change this one. */
  get rect(): Rect {
    return this.part;
  }

  set rect(rect: Rect) {
    this.part = rect;
    this.fit();
  }

  /** The part lies in the texture turned clockwise by a quarter. */
  get rotated(): boolean {
    return this.turned;
  }

  set rotated(rotated: boolean) {
    this.turned = rotated;
    this.fit();
  }

  private fit(): void {
    if (!this.source?.width || !this.source.height) return;
    const { x, y, width, height } = this.part;
    const left = x / this.source.width;
    const top = y / this.source.height;
    const right = (x + (this.turned ? height : width)) / this.source.width;
    const bottom = (y + (this.turned ? width : height)) / this.source.height;
    if (this.turned) this.uv.set([left, top, left, bottom, right, top, right, bottom]);
    else this.uv.set([left, bottom, right, bottom, left, top, right, top]);
  }
}
