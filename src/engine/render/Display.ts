import { Texture } from '../assets/Texture';
import { Signal } from '../core/Signal';
import type { Point, Vector2 } from '../core/Vector2';

/** Differences in shape up to this part are stretched away; larger ones leave bars beside the picture. */
const STRETCH = 0.01;

/** Drawings are not painted finer than this; nobody would see it. */
const FINEST = 2;

/** The screen: how many design units fit onto how many pixels of the canvas. */
export class Display {
  /** The canvas. */
  pixelWidth = 750;
  pixelHeight = 1334;
  /** The size that the screens were drawn for. */
  design = { width: 750, height: 1334 };
  /** What is visible, in design units. */
  width = 750;
  height = 1334;
  /** Where in the canvas it is shown, in pixels from the lower left. */
  readonly frame = { x: 0, y: 0, width: 750, height: 1334 };
  /** The canvas has another size. Who listens fits the design to it. */
  readonly onResize = new Signal();
  /** The graphics process has ended and begins anew. Phones do that to programs in the background. What lay there is empty. */
  readonly onRestart = new Signal();

  /** Pixels of a design unit. */
  get pixelRatio(): number {
    return this.frame.width / this.width;
  }

  /** Makes `width` by `height` units the visible area. */
  setDesign(width: number, height: number): void {
    if (!(width > 0 && height > 0)) return;
    this.width = width;
    this.height = height;
    this.fit();
  }

  /** For the app: the canvas has this size now. One that shows nothing (the window is rolled up) changes nothing. */
  resize(pixelWidth: number, pixelHeight: number): void {
    if (!(pixelWidth > 0 && pixelHeight > 0)) return;
    if (pixelWidth === this.pixelWidth && pixelHeight === this.pixelHeight) return;
    this.pixelWidth = pixelWidth;
    this.pixelHeight = pixelHeight;
    this.fit();
    this.onResize.emit();
  }

  /** From pixels of the canvas, counted from its upper left corner, to the world. */
  toWorld({ x, y }: Point, out: Vector2): Vector2 {
    const { frame } = this;
    return out.set(((x - frame.x) * this.width) / frame.width, ((this.pixelHeight - y - frame.y) * this.height) / frame.height);
  }

  private fit(): void {
    const { pixelWidth, pixelHeight, width, height, frame } = this;
    const across = pixelWidth / width;
    const up = pixelHeight / height;
    const isClose = Math.abs(across / up - 1) < STRETCH;
    const ratio = Math.min(across, up);
    frame.width = isClose ? pixelWidth : Math.round(width * ratio);
    frame.height = isClose ? pixelHeight : Math.round(height * ratio);
    frame.x = Math.floor((pixelWidth - frame.width) / 2);
    frame.y = Math.floor((pixelHeight - frame.height) / 2);
    Texture.density = Math.min(Math.max(this.pixelRatio, 1), FINEST);
  }
}

export const display = new Display();
