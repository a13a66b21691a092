import { pictureHeader } from '../assets/pictureHeader';
import { paint } from './drawings';
import { openTextInput, openWebFrame } from './overlays';
import type { Overlay, Picture, PointerInput, Surface, TextField, TextInputOptions } from './types';
import { WebSound } from './WebSound';

/** On a desktop, and on a phone that lies on its side, the game stays upright: at most so wide for its height. */
const WIDEST = 3 / 4;
/** More pixels cost drawing time that no eye can tell. */
const FINEST = 2;
/** A notch of a mouse's wheel is more than that, or some lines, in all browsers; a trackpad tells each small part of a swipe. */
const TURN_PIXELS = 60;
const STEP = 'a step within the game';

/**
 * Phones go back when a finger comes in from the edge, as it does to move the map. With one more entry in the page's history the
 * first step back stays in the game. A page that is loaded anew finds the entry by its mark.
 */
function stayForOneStep(): void {
  if (history.state !== STEP) history.pushState(STEP, '');
}

/** The page's canvas with what belongs to it. */
export class BrowserSurface implements Surface {
  readonly canvas: HTMLCanvasElement;
  readonly sound = new WebSound();
  private readonly resized: (() => void)[] = [];
  /** The last one that was opened. */
  private field: ReturnType<typeof openTextInput> | null = null;

  constructor() {
    this.canvas = document.querySelector('canvas') ?? document.body.appendChild(document.createElement('canvas'));
    this.canvas.style.touchAction = 'none';
    this.canvas.addEventListener('contextmenu', (event) => event.preventDefault());
    window.addEventListener('resize', () => {
      this.fit();
      for (const tell of this.resized) tell();
    });
    this.fit();
  }

  get pixelWidth(): number {
    return this.canvas.width;
  }

  get pixelHeight(): number {
    return this.canvas.height;
  }

  get pixelRatio(): number {
    return Math.min(window.devicePixelRatio || 1, FINEST);
  }

  onResize(fn: () => void): void {
    this.resized.push(fn);
  }

  onPointer(fn: (input: PointerInput) => void): void {
    const { canvas } = this;
    const listen = (type: 'pointerdown' | 'pointermove' | 'pointerup' | 'pointercancel', kind: PointerInput['kind']): void =>
      canvas.addEventListener(type, (event) => {
        // A finger or a held button stays ours, even beyond the canvas.
        if (kind === 'down') canvas.setPointerCapture(event.pointerId);
        // The browser takes the keyboard away after the tap, which must find the whole text, also a word still being composed.
        if (kind === 'up') this.field?.leave();
        fn(this.input(event, kind, 0));
        if (kind === 'up' && event.pointerType !== 'mouse') stayForOneStep();
      });
    listen('pointerdown', 'down');
    // Beside the picture, too: what closes by a tap outside does so.
    window.addEventListener('pointerdown', (event) => {
      if (event.target !== document.body && event.target !== document.documentElement) return;
      canvas.setPointerCapture(event.pointerId);
      fn(this.input(event, 'down', 0));
    });
    listen('pointermove', 'move');
    listen('pointerup', 'up');
    listen('pointercancel', 'cancel');
    canvas.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault();
        const { deltaMode, deltaX, deltaY } = event;
        const turns = deltaMode === WheelEvent.DOM_DELTA_PIXEL ? deltaY / TURN_PIXELS : deltaY;
        if (Math.abs(deltaX) < Math.abs(deltaY)) fn(this.input(event, 'wheel', Math.max(-1, Math.min(-turns, 1))));
      },
      { passive: false },
    );
  }

  async decodePicture(bytes: Uint8Array<ArrayBuffer>, width?: number, height?: number): Promise<Picture | null> {
    const header = pictureHeader(bytes);
    if (header?.type === 'image/svg+xml') {
      const size = { pixelWidth: width ?? header.width, pixelHeight: height ?? header.height };
      return paint({ text: new TextDecoder().decode(bytes), ...header, ...size });
    }
    const size = width && height ? ({ resizeWidth: width, resizeHeight: height, resizeQuality: 'high' } as const) : {};
    try {
      return await createImageBitmap(new Blob([bytes]), { premultiplyAlpha: 'premultiply', ...size });
    } catch {
      return null;
    }
  }

  sheet(width: number, height: number): CanvasRenderingContext2D | null {
    const canvas = document.createElement('canvas');
    canvas.width = width;
    canvas.height = height;
    return canvas.getContext('2d', { willReadFrequently: false });
  }

  async loadFont(family: string, bytes: Uint8Array<ArrayBuffer>): Promise<boolean> {
    try {
      document.fonts.add(await new FontFace(family, bytes).load());
      return true;
    } catch {
      return false;
    }
  }

  textInput(options: TextInputOptions): TextField {
    this.field = openTextInput(this.canvas, options);
    return this.field;
  }

  webFrame(url: string, onLoad: () => void): Overlay {
    return openWebFrame(this.canvas, url, onLoad);
  }

  refuse(reason: string): void {
    const told = document.createElement('p');
    const again = document.createElement('button');
    again.textContent = '重试';
    again.onclick = window.ononline = () => location.reload();
    told.append(reason, document.createElement('br'), again);
    document.body.replaceChildren(told);
  }

  private fit(): void {
    const { innerWidth, innerHeight } = window;
    const width = Math.min(innerWidth, Math.floor(innerHeight * WIDEST));
    const { canvas, pixelRatio } = this;
    canvas.width = Math.round(width * pixelRatio);
    canvas.height = Math.round(innerHeight * pixelRatio);
    Object.assign(canvas.style, { position: 'fixed', top: '0', width: `${width}px`, height: `${innerHeight}px` });
    canvas.style.left = `${Math.floor((innerWidth - width) / 2)}px`;
  }

  private input(event: MouseEvent & { pointerId?: number; pointerType?: string }, kind: PointerInput['kind'], delta: number): PointerInput {
    const box = this.canvas.getBoundingClientRect();
    const isMouse = event.pointerType === undefined || event.pointerType === 'mouse';
    return {
      kind,
      id: isMouse ? 0 : (event.pointerId ?? 0),
      x: ((event.clientX - box.left) * this.canvas.width) / box.width,
      y: ((event.clientY - box.top) * this.canvas.height) / box.height,
      isMouse,
      button: Math.max(event.button, 0),
      delta,
      time: event.timeStamp,
    };
  }
}
