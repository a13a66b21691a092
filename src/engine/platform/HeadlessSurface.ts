import type { ManualClock } from './ManualClock';
import { SilentSound } from './SilentSound';
import type { Overlay, Picture, Surface, TextField, TextInputOptions } from './types';

/** A screen that shows nothing and a sound output that keeps silent, but whose time runs. */
export class HeadlessSurface implements Surface {
  readonly canvas = null;
  pixelWidth = 750;
  pixelHeight = 1334;
  pixelRatio = 1;
  readonly sound: SilentSound;
  /** The text field that has the keyboard. */
  input: TextInputOptions | null = null;
  private readonly resized: (() => void)[] = [];

  constructor(private readonly clock: ManualClock) {
    this.sound = new SilentSound(clock);
  }

  /** Turns the device, or changes the window. */
  resize(width: number, height: number): void {
    this.pixelWidth = width;
    this.pixelHeight = height;
    for (const tell of this.resized) tell();
  }

  onResize(fn: () => void): void {
    this.resized.push(fn);
  }

  /** Tests touch through the driver, in world space. */
  onPointer(): void {}

  async decodePicture(): Promise<Picture | null> {
    return null;
  }

  sheet(): CanvasRenderingContext2D | null {
    return null;
  }

  async loadFont(): Promise<boolean> {
    return true;
  }

  textInput(options: TextInputOptions): TextField {
    this.input = options;
    const close = (): void => {
      if (this.input === options) this.input = null;
    };
    return { text: options.text, isOverBox: true, place: () => {}, close };
  }

  refuse(): void {}

  webFrame(_url: string, onLoad: () => void): Overlay {
    this.clock.after(1, onLoad);
    return { place: () => {}, close: () => {} };
  }
}
