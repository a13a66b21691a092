// The text node of code that builds its nodes by hand: numbers, tips, names.
import { type Color, type SceneNode, TextLabel } from '../../../engine';
import { ApiUtils } from '../../utils/ApiUtils';
import { MyNode } from '../MyNode';
import { LabelUtils } from './LabelUtils';

/** 0xRRGGBB, or a colour that is there already. */
export type ColorLike = Color | number;

export const colorOf = (color: ColorLike): Color => (typeof color === 'number' ? ApiUtils.rgba(color) : color);

export class Label extends MyNode {
  static readonly DEFAULT_FONT = 'Arial';
  static readonly DEFAULT_SIZE = 26;
  /** The usual outline. */
  static readonly LabelStroke = 3;
  static readonly LabelStrokeColor = 0x5a2f2f;

  readonly sysLabel = this.add(TextLabel);
  /** Its cache mode was chosen for good: underlining leaves it alone. */
  cachedModeSetDone = false;

  constructor(
    text = '',
    color: ColorLike = 0xffffff,
    size = Label.DEFAULT_SIZE,
    strokeWidth = 0,
    strokeColor: ColorLike = Label.LabelStrokeColor,
    anchorX = 0.5,
    anchorY = 0.5,
  ) {
    super();
    this.anchorX = anchorX;
    this.anchorY = anchorY;
    this.color = colorOf(color);
    this.sysLabel.size = Math.floor(size) || Label.DEFAULT_SIZE;
    this.sysLabel.font = LabelUtils.DEFAULT_FONT;
    this.sysLabel.outline = outlineOf(strokeWidth, strokeColor);
    this.sysLabel.text = text;
    this.updateSize();
  }

  get text(): string {
    return this.sysLabel.text;
  }

  set text(text: string) {
    this.change('text', text);
  }

  /** Lines are 2 units higher. */
  get fontSize(): number {
    return this.sysLabel.size;
  }

  set fontSize(size: number) {
    if (!(size > 0) || size === this.fontSize) return;
    this.sysLabel.lineHeight = 0;
    this.change('size', size);
  }

  /** The name of a font of the device; it counts while the game brings none. */
  get font(): string {
    return this.sysLabel.family;
  }

  set font(family: string) {
    if (family) this.change('family', family);
  }

  get bold(): boolean {
    return this.sysLabel.bold;
  }

  set bold(on: boolean) {
    this.change('bold', on === true);
  }

  get italic(): boolean {
    return this.sysLabel.italic;
  }

  set italic(on: boolean) {
    this.sysLabel.italic = on === true;
  }

  get underline(): boolean {
    return this.sysLabel.underline;
  }

  set underline(on: boolean) {
    if (on !== this.underline) Label.setUnderLineEnable(this, on);
  }

  /** The outline's width; 0 without one. */
  get stroke(): number {
    return this.sysLabel.outline?.width ?? 0;
  }

  /** 0xRRGGBB; 0 without an outline. */
  get strokeColor(): number {
    const color = this.sysLabel.outline?.color;
    return color ? (color.r << 16) | (color.g << 8) | color.b : 0;
  }

  /** A width of 0 takes the outline away. */
  setStroke(width: number, color: ColorLike = Label.LabelStrokeColor): void {
    const before = this.stroke;
    this.sysLabel.outline = outlineOf(width, color);
    if (this.stroke !== before) this.updateSize();
  }

  setCacheMode(mode: TextLabel['cache'], lock = false): void {
    this.sysLabel.cache = mode;
    this.cachedModeSetDone ||= lock;
  }

  /** After every change that gives the text another size: for subclasses that lay themselves out. */
  protected updateSize(): void {}

  /** False when the target shows no label. */
  static setUnderLineEnable(target: SceneNode | TextLabel | null | undefined, enable: boolean): boolean {
    const label = target instanceof TextLabel ? target : target?.get(TextLabel);
    if (!label) return false;
    if (target instanceof Label) {
      if (!target.cachedModeSetDone) label.cache = enable ? 'bitmap' : 'char';
      target.change('underline', enable);
    } else label.underline = enable;
    return true;
  }

  private change<K extends 'text' | 'size' | 'family' | 'bold' | 'underline'>(key: K, value: TextLabel[K]): void {
    if (this.sysLabel[key] === value) return;
    this.sysLabel[key] = value;
    this.updateSize();
  }
}

function outlineOf(width: number, color: ColorLike): TextLabel['outline'] {
  return width ? { width, color: colorOf(color) } : null;
}
