import type { FontAsset } from '../assets/data';
import type { SpriteFrame } from '../assets/SpriteFrame';
import { Color } from '../core/Color';
import { call } from '../core/errors';
import { frameSteps } from '../core/frame';
import { hooks } from '../core/hooks';
import type { SettingKind, ShortForm } from '../core/settings';
import { display } from '../render/Display';
import type { Painter } from '../render/Painter';
import { RenderComponent } from '../render/RenderComponent';
import { glyphs } from './Glyphs';
import { place, shift, TextMesh } from './TextMesh';
import { Typeface } from './Typeface';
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

interface OwnStyle {
  size?: number;
  color?: Color | null;
  underline?: boolean;
  bold?: boolean;
  italic?: boolean;
  outline?: Outline | null | undefined;
}

export interface TextLetter extends Letter {
  style: LetterStyle;
  /** A picture that stands in the text. */
  frame?: SpriteFrame;
}

export interface TextLine {
  letters: TextLetter[];
  width: number;
  height: number;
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
    bold: 'flag',
    italic: 'flag',
    underline: 'flag',
    outline: 'text',
    alignX: ['left', 'center', 'right'],
    alignY: ['top', 'center', 'bottom'],
    cache: ['none', 'bitmap', 'char'],
  };

  declare text: string;
  declare size: number;
  /** 0 for the size and 2 units. */
  declare lineHeight: number;
  /** A loaded font; without one `family` names a font of the device. */
  declare font: FontAsset | null;
  declare family: string;
  declare bold: boolean;
  declare italic: boolean;
  declare underline: boolean;
  declare outline: Outline | null;
  declare alignX: 'left' | 'center' | 'right';
  declare alignY: 'top' | 'center' | 'bottom';
  /** What game code notes about the text. All texts share their characters, whatever stands here. */
  cache: 'none' | 'bitmap' | 'char' = 'char';

  /** A change has not been laid out yet. */
  waiting = true;
  private lines: TextLine[] = [];
  private readonly mesh = new TextMesh();
  private glyphVersion = -1;
  private boxWidth = 0;
  private boxHeight = 0;

  /** Breaks the text into lines and gives the node its size. */
  protected abstract compose(): TextLine[];

  /** Whether a new size of the node changes the lines. */
  protected abstract readonly keepsBox: boolean;

  /** As they were laid out: texts that shrink have smaller ones than `size`. */
  get letterSize(): number {
    return this.lines[0]?.letters[0]?.style.size ?? this.size;
  }

  /** Measures the text and sizes the node now instead of at the end of the frame. */
  layout(): void {
    hooks.textLayout.emit(this);
    this.arrange();
  }

  /** Draws the characters onto the shared sheet before anybody sees them. */
  prepare(): void {
    if (!this.waiting && this.glyphVersion !== glyphs.version) this.placeLetters();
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
    this.glyphVersion = -1;
    if (this.keepsBox && (width !== this.boxWidth || height !== this.boxHeight)) this.change();
  }

  change(): void {
    this.waiting = true;
    if (this.isShown) changed.add(this);
  }

  /** Everything has been laid out, and nobody has resized the node since. */
  protected get isAsLaidOut(): boolean {
    return !this.waiting && this.node.width === this.boxWidth && this.node.height === this.boxHeight;
  }

  /** The letters stand where they stood, but look different. */
  protected redraw(): void {
    this.glyphVersion = -1;
  }

  get ownLineHeight(): number {
    return this.lineHeight || this.size + 2;
  }

  /** The text's own style, but for what is given. */
  style({
    bold = this.bold,
    italic = this.italic,
    outline = this.outline,
    size = this.size,
    underline = this.underline,
    color = null,
  }: OwnStyle): LetterStyle {
    const face = Typeface.of(this.font?.family ?? this.family, bold, italic);
    return { size, underline, color, face, outline: outline?.width ? outline : null };
  }

  protected flow(letters: readonly TextLetter[], room = Infinity, lineHeight = this.ownLineHeight, isWhole = true): TextLine[] {
    return breakLines(letters, room, isWhole).map((line) => ({ letters: line, width: lineWidth(line), height: lineHeight }));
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
    const { a, b, c, d, tx, ty } = p.matrix;
    const { width, height, anchorX, anchorY } = p.stance;
    // Unscaled text starts on whole pixels, which keeps it sharp.
    const isPlain = a === 1 && b === 0 && c === 0 && d === 1;
    const left = tx - anchorX * width;
    const bottom = ty - anchorY * height;
    const { pixelRatio } = display;
    shift.x = isPlain ? Math.round(left * pixelRatio) / pixelRatio - left : 0;
    shift.y = isPlain ? Math.round(bottom * pixelRatio) / pixelRatio - bottom : 0;
    this.mesh.draw(p);
  }

  private placeLetters(): void {
    this.mesh.clear();
    // Underlines and outlines lie beneath all characters, so none covers its neighbour.
    this.eachLetter(addUnderline);
    this.eachLetter(addOutline);
    this.eachLetter(addBody);
    this.glyphVersion = glyphs.version;
  }

  private eachLetter(add: (mesh: TextMesh, letter: TextLetter) => void): void {
    const { node, lines, mesh } = this;
    const { width, height, anchorX, anchorY } = node;
    let used = 0;
    for (let i = 0; i < lines.length; i++) used += lines[i].height;
    let top = (1 - anchorY) * height - (height - used) * ALIGNED[this.alignY];
    for (let i = 0; i < lines.length; i++) {
      const { letters, width: used, height: lineHeight } = lines[i];
      pen.x = (width - used) * ALIGNED[this.alignX] - anchorX * width;
      pen.middle = top - lineHeight / 2;
      for (let k = 0; k < letters.length; k++) {
        add(mesh, letters[k]);
        pen.x += letters[k].width;
      }
      top -= lineHeight;
    }
  }

  /** For the frame: measures all texts that changed. */
  static arrangeChanged(): void {
    glyphs.followScreen();
    if (changed.size) for (const text of [...changed]) call(text, text.arrange);
  }
}

watched(
  TextComponent,
  {
    text: '',
    size: 26,
    lineHeight: 0,
    font: null,
    family: 'Arial',
    bold: false,
    italic: false,
    underline: false,
    outline: null,
    alignX: 'center',
    alignY: 'center',
  },
  (text) => text.change(),
);
frameSteps.text = TextComponent.arrangeChanged;

/** The middle of the line, and where its next letter begins. As arguments, both would become objects for each letter. */
const pen = { middle: 0, x: 0 };

function addUnderline(mesh: TextMesh, { style, width }: TextLetter): void {
  if (!style.underline) return;
  place.top = pen.middle - style.size * (BASELINE + 0.12);
  place.bottom = place.top - Math.max(1, style.size / 16);
  place.left = pen.x;
  place.right = pen.x + width;
  mesh.add(null, style.color, FILLED);
}

function addOutline(mesh: TextMesh, letter: TextLetter): void {
  const { outline } = letter.style;
  if (outline) addGlyph(mesh, letter, outline.color, true);
}

function addBody(mesh: TextMesh, letter: TextLetter): void {
  const { frame, width, style } = letter;
  if (!frame) {
    addGlyph(mesh, letter, style.color, false);
    return;
  }
  const half = ((width / frame.fullWidth) * frame.fullHeight) / 2;
  place.left = pen.x;
  place.right = pen.x + width;
  place.bottom = pen.middle - half;
  place.top = pen.middle + half;
  mesh.add(frame.texture, Color.WHITE, frame.uv);
}

function addGlyph(mesh: TextMesh, { char, style, frame }: TextLetter, color: Color | null, isOutline: boolean): void {
  if (char === ' ' || frame) return;
  const { texture, left, bottom, width, height, uv } = glyphs.find(char, style, isOutline);
  place.left = pen.x + left;
  place.right = place.left + width;
  place.bottom = pen.middle - style.size * BASELINE + bottom;
  place.top = place.bottom + height;
  mesh.add(texture, color, uv);
}

const readOutline = (text: string): Outline | null => {
  const [width, color = '000000'] = text.split(',');
  const parsed = Color.parse(color);
  return Number(width) >= 0 && parsed ? { width: Number(width), color: parsed } : null;
};

/** How prefabs write texts: `label:text outline=2,#291405`. */
export const textForm = (word: string): ShortForm => ({ word, main: 'text', read: { outline: readOutline } });
