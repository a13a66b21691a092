import { toBase64 } from './base64';
import { MiniGameSound } from './MiniGameSound';
import type { MiniGameDevice, MiniGameTouches } from './miniGameDevice';
import type { Overlay, Picture, PointerInput, Surface, TextField, TextInputOptions } from './types';

/** More pixels cost drawing time that no eye can tell. */
const FINEST = 2;
/** A keyboard that the game closes tells of its end up to so much later, when the next one may be open. */
const LATE_END_MS = 500;

/** The platform's screen. */
export class MiniGameSurface implements Surface {
  readonly canvas: HTMLCanvasElement;
  readonly sound: MiniGameSound;
  readonly pixelRatio: number;
  private keyboardClosed = -Infinity;

  constructor(private readonly device: MiniGameDevice) {
    const { windowWidth, windowHeight, pixelRatio } = device.getSystemInfoSync();
    this.pixelRatio = Math.min(pixelRatio, FINEST);
    this.canvas = device.createCanvas();
    this.canvas.width = Math.round(windowWidth * this.pixelRatio);
    this.canvas.height = Math.round(windowHeight * this.pixelRatio);
    this.sound = new MiniGameSound(device);
  }

  get pixelWidth(): number {
    return this.canvas.width;
  }

  get pixelHeight(): number {
    return this.canvas.height;
  }

  /** The game stays upright, as game.json says. */
  onResize(): void {}

  onPointer(fn: (input: PointerInput) => void): void {
    const { device, pixelRatio } = this;
    const hear =
      (kind: PointerInput['kind']) =>
      ({ changedTouches, timeStamp: time }: MiniGameTouches): void => {
        for (const { identifier, clientX, clientY } of changedTouches)
          fn({ kind, id: identifier, x: clientX * pixelRatio, y: clientY * pixelRatio, isMouse: false, button: 0, delta: 0, time });
      };
    device.onTouchStart(hear('down'));
    device.onTouchMove(hear('move'));
    device.onTouchEnd(hear('up') as Parameters<MiniGameDevice['onTouchEnd']>[0]);
    device.onTouchCancel(hear('cancel'));
  }

  /** In its own size: the build has painted all drawings already. */
  decodePicture(bytes: Uint8Array<ArrayBuffer>): Promise<Picture | null> {
    return new Promise((resolve) => {
      const image = this.device.createImage();
      image.onload = () => resolve(image as unknown as Picture);
      image.onerror = () => resolve(null);
      const type = bytes[0] === 0x89 ? 'png' : bytes[0] === 0xff ? 'jpeg' : 'webp';
      image.src = `data:image/${type};base64,${toBase64(bytes)}`;
    });
  }

  sheet(width: number, height: number): CanvasRenderingContext2D | null {
    const canvas = this.device.createCanvas();
    canvas.width = width;
    canvas.height = height;
    return canvas.getContext('2d');
  }

  /** Fonts are known by the name that they bring along: files must be named like their family. */
  async loadFont(): Promise<boolean> {
    return false;
  }

  /** The platform's keyboard brings its own line to type in; the game's box shows the text as well. */
  textInput({ text, maxLength, multiLine, onChange, onEnd }: TextInputOptions): TextField {
    const { device } = this;
    let value = text;
    const type = (typed: { value: string }): void => onChange((value = typed.value));
    const end = (typed: { value: string }): void => {
      if (Date.now() < this.keyboardClosed + LATE_END_MS) return;
      if (typed.value !== value) type(typed);
      onEnd();
    };
    device.onKeyboardInput(type);
    device.onKeyboardComplete(end);
    // Without a limit of its own it allows 100 characters.
    const asked = { defaultValue: text, maxLength: maxLength || 1000, multiple: multiLine, confirmHold: false, confirmType: 'done' };
    device.showKeyboard({ ...asked, fail: () => onEnd() });
    return {
      isOverBox: false,
      place: () => {},
      close: () => {
        this.keyboardClosed = Date.now();
        device.offKeyboardInput(type);
        device.offKeyboardComplete(end);
        device.hideKeyboard();
      },
      get text() {
        return value;
      },
      set text(given) {
        value = given;
        device.updateKeyboard?.({ value: given });
      },
    };
  }

  refuse(content: string): void {
    this.device.showModal?.({ title: '提示', content, showCancel: false });
  }

  /** Pages cannot be shown there. */
  webFrame(): Overlay {
    return { place: () => {}, close: () => {} };
  }
}
