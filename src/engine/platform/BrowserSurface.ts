import { openTextInput, openWebFrame } from './overlays';
import type { Overlay, Picture, PointerInput, Surface, TextField, TextInputOptions } from './types';
import { WebSound } from './WebSound';

/** On a desktop, and on a phone that lies on its side, the game stays upright: at most so wide for its height. */
const WIDEST = 3 / 4;
/** More pixels cost drawing time that no eye can tell. */
const FINEST = 2;

const PREMULTIPLIED = { premultiplyAlpha: 'premultiply' } as const;

/** The page's canvas with what belongs to it. */
export class BrowserSurface implements Surface {
  readonly canvas: HTMLCanvasElement;
  readonly sound = new WebSound();
  private readonly resized: (() => void)[] = [];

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
        fn(this.input(event, kind, 0));
      });
    listen('pointerdown', 'down');
    listen('pointermove', 'move');
    listen('pointerup', 'up');
    listen('pointercancel', 'cancel');
    canvas.addEventListener(
      'wheel',
      (event) => {
        event.preventDefault();
        fn(this.input(event, 'wheel', -Math.sign(event.deltaY)));
      },
      { passive: false },
    );
  }

  async decodePicture(bytes: Uint8Array<ArrayBuffer>, width?: number, height?: number): Promise<Picture | null> {
    const start = new TextDecoder().decode(bytes.subarray(0, 200)).trimStart();
    const isDrawing = start.startsWith('<');
    const blob = new Blob([bytes], isDrawing ? { type: 'image/svg+xml' } : {});
    const size = width && height ? ({ resizeWidth: width, resizeHeight: height, resizeQuality: 'high' } as const) : {};
    try {
      return await (isDrawing ? drawn(blob, width, height) : createImageBitmap(blob, { ...PREMULTIPLIED, ...size }));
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
    return openTextInput(this.canvas, options);
  }

  webFrame(url: string, onLoad: () => void): Overlay {
    return openWebFrame(this.canvas, url, onLoad);
  }

  refuse(reason: string): void {
    const told = document.createElement('p');
    told.textContent = reason;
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
    };
  }
}

/** A drawing (SVG) painted in the wanted size. */
async function drawn(blob: Blob, width?: number, height?: number): Promise<ImageBitmap> {
  const image = new Image();
  image.src = URL.createObjectURL(blob);
  try {
    await image.decode();
    // Phones before 2023 have canvases on the page alone, whose pictures must be copied.
    const canvas = globalThis.OffscreenCanvas ? new OffscreenCanvas(1, 1) : document.createElement('canvas');
    canvas.width = width ?? image.width;
    canvas.height = height ?? image.height;
    const pen = canvas.getContext('2d') as CanvasRenderingContext2D | null;
    pen?.drawImage(image, 0, 0, canvas.width, canvas.height);
    // Laying a large drawing out and filling in its pixels take long each: a frame may come between them.
    await new Promise((resolve) => setTimeout(resolve));
    return 'transferToImageBitmap' in canvas ? canvas.transferToImageBitmap() : await createImageBitmap(canvas, PREMULTIPLIED);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
