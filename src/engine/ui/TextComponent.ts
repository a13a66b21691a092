import type { FontAsset } from '../assets/data';
import type { SpriteFrame } from '../assets/SpriteFrame';
import type { Texture } from '../assets/Texture';
import { Color } from '../core/Color';
import { call } from '../core/errors';
import { frameSteps } from '../core/frame';
import { hooks } from '../core/hooks';
import type { SettingKind, ShortForm } from '../core/settings';
import { display } from '../render/Display';
import type { Painter } from '../render/Painter';
import { RenderComponent } from '../render/RenderComponent';
import { glyphs } from './Glyphs';
import type { Typeface } from './Typeface';
import { breakLines, type Letter, lineWidth } from './textFlow';
import { watched } from './watched';

export interface Outline {
  width: number;
  color: Color;
}

export interface LetterStyle {
  face: Typeface;
  size: number;
  /** Null for the node's colour. */
  color: Color | null;
  outline: Outline | null;
  underline: boolean;
}

export interface TextLetter extends Letter {
  style: LetterStyle;
  /** A picture that stands in the text. */
  frame?: SpriteFrame;
}

interface Line {
  letters: TextLetter[];
  width: number;
  height: number;
}

/** A rectangle to draw, measured from the lower left corner of the text's box. Without a texture it is filled. */
interface Quad {
  texture: Texture | null;
  left: number;
  bottom: number;
  right: number;
  top: number;
  uv: Float32Array;
  color: Color | null;
}

const changed = new Set<TextComponent>();
const FILLED = new Float32Array(8);
/** Puts capitals and Chinese characters into the middle of their line, as a part of the size. */
const BASELINE = 0.37;
const ALIGNED = { left: 0, top: 0, center: 0.5, right: 1, bottom: 1 };

/** What labels and rich texts share: they are measured once after a change and drawn from the shared characters. */
export abstract class TextComponent extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = {
    text: 'text',
    size: 'number',
    lineHeight: 'number',
    font: 'font',
    family: 'text',
    alignX: 'text',
    alignY: 'text',
    cache: 'text',
  };

  declare text: string;
  declare size: number;
  /** 0 for the size and 2 units. */
  declare lineHeight: number;
  /** A loaded font; without one `family` names a font of the device. */
  declare font: FontAsset | null;
  declare family: string;
  declare alignX: 'left' | 'center' | 'right';
  declare alignY: 'top' | 'center' | 'bottom';
  /** What game code notes about the text. All texts share their characters, whatever stands here. */
  cache: 'none' | 'bitmap' | 'char' = 'char';

  /** A change has not been laid out yet. */
  waiting = true;
  private lines: Line[] = [];
  private quads: Quad[] = [];
  private glyphVersion = -1;
  private boxWidth = 0;
  private boxHeight = 0;

  /** Breaks the text into lines and gives the node its size. */
  protected abstract compose(): Line[];

  /** Whether a new size of the node changes the lines. */
  protected abstract readonly keepsBox: boolean;

  /** Measures the text and sizes the node now instead of at the end of the frame. */
  layout(): void {
    hooks.textLayout.emit(this);
    this.arrange();
  }

  override onLoad(): void {
    hooks.textStart.emit(this);
  }

  override onShow(): void {
    if (this.waiting) changed.add(this);
    hooks.textShow.emit(this);
  }

  override onHide(): void {
    changed.delete(this);
    hooks.textHide.emit(this);
  }

  override onEnd(): void {
    hooks.textEnd.emit(this);
  }

  override onBoxChange(): void {
    const { width, height } = this.node;
    if (this.keepsBox && (width !== this.boxWidth || height !== this.boxHeight)) this.change();
  }

  change(): void {
    this.waiting = true;
    if (this.isShown) changed.add(this);
  }

  protected get ownLineHeight(): number {
    return this.lineHeight || this.size + 2;
  }

  protected flow(letters: readonly TextLetter[], room = Infinity, lineHeight = this.ownLineHeight): Line[] {
    return breakLines(letters, room).map((line) => ({ letters: line, width: lineWidth(line), height: lineHeight }));
  }

  private arrange(): void {
    // What follows sizes the node, which must not count as a change.
    this.waiting = true;
    changed.delete(this);
    this.boxWidth = this.node.width;
    this.boxHeight = this.node.height;
    this.lines = this.compose();
    this.boxWidth = this.node.width;
    this.boxHeight = this.node.height;
    changed.delete(this);
    this.waiting = false;
    this.glyphVersion = -1;
  }

  // ---- drawing ----

  protected override draw(p: Painter): void {
    if (this.glyphVersion !== glyphs.version) this.placeLetters();
    const { node, quads } = this;
    const { matrix } = p;
    let shiftX = -node.anchorX * node.width;
    let shiftY = -node.anchorY * node.height;
    if (matrix.a === 1 && matrix.b === 0 && matrix.c === 0 && matrix.d === 1) {
      // Unscaled text starts on whole pixels, which keeps it sharp.
      shiftX = toPixel(matrix.tx + shiftX) - matrix.tx;
      shiftY = toPixel(matrix.ty + shiftY) - matrix.ty;
    }
    let tint: number | undefined;
    for (let from = 0, to = 0; from < quads.length; from = to) {
      const { texture } = quads[from];
      while (to < quads.length && quads[to].texture === texture) to++;
      const span = p.reserve(texture, (to - from) * 4, (to - from) * 6);
      for (let i = from; i < to; i++) {
        const { left, bottom, right, top, uv, color } = quads[i];
        if (i === from || color !== quads[i - 1].color) tint = color ? p.tint(color) : undefined;
        span.vertex(left + shiftX, bottom + shiftY, uv[0], uv[1], tint);
        span.vertex(right + shiftX, bottom + shiftY, uv[2], uv[3], tint);
        span.vertex(left + shiftX, top + shiftY, uv[4], uv[5], tint);
        span.vertex(right + shiftX, top + shiftY, uv[6], uv[7], tint);
        span.quad();
      }
    }
  }

  /** Underlines and outlines lie beneath all characters, so none covers its neighbour. */
  private placeLetters(): void {
    const { node, lines } = this;
    const underlines: Quad[] = [];
    const outlines: Quad[] = [];
    const bodies: Quad[] = [];
    const height = lines.reduce((sum, line) => sum + line.height, 0);
    let top = node.height - (node.height - height) * ALIGNED[this.alignY];
    for (const line of lines) {
      let x = (node.width - line.width) * ALIGNED[this.alignX];
      const middle = top - line.height / 2;
      for (const letter of line.letters) {
        const { style, char, width } = letter;
        const y = middle - style.size * BASELINE;
        if (letter.frame) bodies.push(pictureQuad(letter.frame, x, middle, width));
        else if (char !== ' ') {
          if (style.outline) outlines.push(glyphQuad(letter, x, y, style.outline));
          bodies.push(glyphQuad(letter, x, y, null));
        }
        if (style.underline) underline(underlines, style, x, y, width);
        x += width;
      }
      top -= line.height;
    }
    this.quads = [...underlines, ...outlines, ...bodies];
    this.glyphVersion = glyphs.version;
  }

  /** For the frame: measures all texts that changed. */
  static arrangeChanged(): void {
    glyphs.followScreen();
    if (changed.size) for (const text of [...changed]) call(text, text.arrange);
  }
}

watched(TextComponent, { text: '', size: 26, lineHeight: 0, font: null, family: 'Arial', alignX: 'center', alignY: 'center' }, (text) =>
  text.change(),
);
frameSteps.text = TextComponent.arrangeChanged;

function toPixel(units: number): number {
  const { pixelRatio } = display;
  return Math.round(units * pixelRatio) / pixelRatio;
}

function glyphQuad({ char, style }: TextLetter, x: number, y: number, outline: Outline | null): Quad {
  const { texture, left, bottom, width, height, uv } = glyphs.find(char, style.face, style.size, outline?.width);
  const quad = { texture, left: x + left, bottom: y + bottom, right: x + left + width, top: y + bottom + height, uv, color: style.color };
  if (outline) quad.color = outline.color;
  return quad;
}

/** Goes on with the line under the letter before, if it is the same one. */
function underline(lines: Quad[], { size, color }: LetterStyle, x: number, y: number, width: number): void {
  const bottom = y - size * 0.12;
  const last = lines.at(-1);
  if (last?.bottom === bottom && last.color === color) last.right = x + width;
  else lines.push({ texture: null, left: x, bottom, right: x + width, top: bottom + Math.max(1, size / 16), uv: FILLED, color });
}

function pictureQuad(frame: SpriteFrame, x: number, middle: number, width: number): Quad {
  const half = ((width / frame.fullWidth) * frame.fullHeight) / 2;
  return { texture: frame.texture, left: x, bottom: middle - half, right: x + width, top: middle + half, uv: frame.uv, color: Color.WHITE };
}

const readOutline = (text: string): Outline | null => {
  const [width, color = '000000'] = text.split(',');
  const parsed = Color.parse(color);
  return Number(width) >= 0 && parsed ? { width: Number(width), color: parsed } : null;
};

/** How prefabs write texts: `label:text outline=2,#291405`. */
export const textForm = (word: string): ShortForm => ({ word, main: 'text', read: { outline: readOutline } });
