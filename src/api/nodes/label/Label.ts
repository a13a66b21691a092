// The text node of code that builds its nodes by hand: numbers, tips, names.
import { type Color, TextLabel } from '../../../engine';
import { ApiUtils } from '../../utils/ApiUtils';
import { MyNode } from '../MyNode';
import { LabelUtils } from './LabelUtils';

/** 0xRRGGBB, or a colour that is there already. */
export type ColorLike = Color | number;

const colorOf = (color: ColorLike): Color => (typeof color === 'number' ? ApiUtils.rgba(color) : color);

export class Label extends MyNode {
  static readonly DEFAULT_FONT = 'Arial';
  static readonly DEFAULT_SIZE = 26;
  /** The usual outline. */
  static readonly LabelStroke = 3;
  static readonly LabelStrokeColor = 0x5a2f2f;

  readonly sysLabel = this.add(TextLabel);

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
    this.setStroke(strokeWidth, strokeColor);
    this.text = text;
  }

  get text(): string {
    return this.sysLabel.text;
  }

  set text(text: string) {
    this.sysLabel.text = text;
  }

  /** A width of 0 takes the outline away. */
  setStroke(width: number, color: ColorLike = Label.LabelStrokeColor): void {
    this.sysLabel.outline = width ? { width, color: colorOf(color) } : null;
  }
}
