import { Texture } from '../assets/Texture';
import { platform } from '../platform/platform';
import { display } from '../render/Display';
import type { Typeface } from './Typeface';

/** A drawn character: where its picture lies beside the point at which the pen starts, and in the sheet. */
export interface Glyph {
  texture: Texture;
  left: number;
  bottom: number;
  width: number;
  height: number;
  /** Lower left, lower right, upper left, upper right. */
  uv: Float32Array;
}

/** What decides how a character looks. */
interface GlyphStyle {
  readonly face: Typeface;
  readonly size: number;
  readonly outline: { readonly width: number } | null;
}

interface Sheet {
  texture: Texture;
  pen: CanvasRenderingContext2D | null;
  x: number;
  y: number;
  rowHeight: number;
}

const WIDTH = 2048;
/** Browsers take long to make a large canvas, at the start of the program most of all. */
const HEIGHT = 512;
/** Keeps neighbours apart when the sheet is read between its pixels. */
const GAP = 2;
/** So long after the device refused a sheet it is asked again. */
const AGAIN_MS = 1000;
/** Thin strokes drown in their outline: inside one they gain this share of the size on either side. */
const WEIGHT = 1 / 64;

/**
 * The characters of all texts, drawn white on one shared sheet, so that texts of any colour join one batch. An outline is a
 * picture of its own beneath the character. When the sheet is full the next ones go onto a further one.
 */
class Glyphs {
  /** So many rows of pixels are a good deal: game code clears everything before they are full. */
  readonly height = 4 * HEIGHT;
  /** Goes up when all characters are lost: texts then look them up again. */
  version = 0;
  private sheets: Sheet[] = [];
  /** By face, size, outline and character. */
  private readonly known = new Map<Typeface, Map<number, Map<number, Map<string, Glyph>>>>();
  private pixelRatio = 0;
  /** The last characters that were asked for: those of a text follow each other. */
  private lastStyle: GlyphStyle | null = null;
  private isLastOutline = false;
  private lastRim = 0;
  private lastAlike = new Map<string, Glyph>();

  /** The first row without characters, over all sheets. */
  get nextRow(): number {
    return this.sheets.reduce((rows, { y, rowHeight }) => rows + y + rowHeight, 0);
  }

  /** The first sheet stays, as to make one takes long, unless it is lost. */
  clear(isLost = false): void {
    for (const { texture, pen } of this.sheets.splice(isLost || !this.sheets[0]?.pen ? 0 : 1)) {
      texture.free();
      if (pen) pen.canvas.width = 0;
    }
    const first = this.sheets[0];
    if (first) {
      first.pen?.clearRect(0, 0, WIDTH, HEIGHT);
      first.texture.wipe();
      first.x = first.y = first.rowHeight = 0;
    }
    this.known.clear();
    this.lastStyle = null;
    this.version++;
  }

  /** Follows the screen: characters are drawn as sharp as it shows them, within reason. */
  followScreen(): void {
    const ratio = Math.min(display.pixelRatio, 2);
    if (ratio === this.pixelRatio) return;
    this.pixelRatio = ratio;
    this.clear();
  }

  /** The character, or the shape that lies beneath it as its outline. */
  find(char: string, style: GlyphStyle, isOutline: boolean): Glyph {
    if (style !== this.lastStyle || isOutline !== this.isLastOutline) {
      const { face, size, outline } = style;
      this.lastRim = !outline ? 0 : isOutline ? outline.width : size * WEIGHT;
      this.lastAlike = inner(inner(inner(this.known, face), size), this.lastRim);
      this.lastStyle = style;
      this.isLastOutline = isOutline;
    }
    let glyph = this.lastAlike.get(char);
    if (!glyph) this.lastAlike.set(char, (glyph = this.draw(char, style.face, style.size, this.lastRim)));
    return glyph;
  }

  private draw(char: string, face: Typeface, size: number, outline: number): Glyph {
    const ratio = this.pixelRatio || 1;
    const font = face.css(size * ratio);
    const box = this.measure(char, face, size * ratio, font);
    const rim = Math.ceil(outline * ratio);
    const left = Math.ceil(box.left) + rim;
    const up = Math.ceil(box.up) + rim;
    const width = Math.min(left + Math.ceil(box.right) + rim, WIDTH);
    const height = Math.min(up + Math.ceil(box.down) + rim, HEIGHT);
    const sheet = this.reserve(width, height);
    const { x, y, texture, pen } = sheet;
    sheet.x += width + GAP;
    if (pen) {
      pen.font = font;
      pen.fillText(char, x + left, y + up);
      if (outline) {
        pen.lineWidth = outline * ratio * 2;
        pen.strokeText(char, x + left, y + up);
      }
      texture.change(x, y, width, height);
    }
    const u0 = x / WIDTH;
    const u1 = (x + width) / WIDTH;
    const v0 = y / HEIGHT;
    const v1 = (y + height) / HEIGHT;
    return {
      texture,
      left: -left / ratio,
      bottom: (up - height) / ratio,
      width: width / ratio,
      height: height / ratio,
      uv: Float32Array.of(u0, v1, u1, v1, u0, v0, u1, v0),
    };
  }

  /** How far the character reaches from the pen, in pixels. */
  private measure(char: string, face: Typeface, size: number, font: string): { left: number; right: number; up: number; down: number } {
    const pen = this.lastSheet().pen;
    if (!pen) return { left: 0, right: face.width(char, size), up: size * 0.87, down: size * 0.13 };
    pen.font = font;
    const box = pen.measureText(char);
    return {
      left: box.actualBoundingBoxLeft + 1,
      right: box.actualBoundingBoxRight + 1,
      up: box.actualBoundingBoxAscent + 1,
      down: box.actualBoundingBoxDescent + 1,
    };
  }

  /** A sheet whose x and y have room for the given size. */
  private reserve(width: number, height: number): Sheet {
    const sheet = this.lastSheet();
    if (sheet.x + width > WIDTH) {
      sheet.x = 0;
      sheet.y += sheet.rowHeight;
      sheet.rowHeight = 0;
    }
    if (sheet.y + height > HEIGHT) {
      this.addSheet();
      return this.reserve(width, height);
    }
    sheet.rowHeight = Math.max(sheet.rowHeight, height + GAP);
    return sheet;
  }

  private lastSheet(): Sheet {
    return this.sheets[this.sheets.length - 1] ?? this.addSheet();
  }

  private addSheet(): Sheet {
    const pen = platform.surface.sheet(WIDTH, HEIGHT);
    if (pen) {
      pen.fillStyle = pen.strokeStyle = '#fff';
      pen.lineJoin = 'round';
    }
    // A phone's memory for canvases may be used up for a moment.
    else if (platform.surface.canvas) platform.after(AGAIN_MS, () => this.clear());
    const texture = new Texture();
    texture.path = 'glyphs';
    texture.setPicture(WIDTH, HEIGHT, pen?.canvas ?? null);
    const sheet = { texture, pen, x: 0, y: 0, rowHeight: 0 };
    this.sheets.push(sheet);
    return sheet;
  }
}

function inner<K, A, B>(outer: Map<K, Map<A, B>>, key: K): Map<A, B> {
  let map = outer.get(key);
  if (!map) outer.set(key, (map = new Map()));
  return map;
}

export const glyphs = new Glyphs();
display.onRestart.add(() => glyphs.clear(true));
