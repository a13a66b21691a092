import { registerComponent, type SettingKind } from '../core/settings';
import { TextComponent, type TextLetter, type TextLine, textForm } from './TextComponent';
import { pieces } from './textFlow';
import { watched } from './watched';

const SMALLEST = 4;

/** A text in one style. */
export class TextLabel extends TextComponent {
  static override settings: Readonly<Record<string, SettingKind>> = { overflow: ['none', 'clamp', 'shrink', 'height'] };

  /**
   * 'none': the node takes the text's size; 'height': the text wraps and the node takes its height; 'clamp': what doesn't fit
   * into the node is left out; 'shrink': the text gets smaller until it fits.
   */
  declare overflow: 'none' | 'clamp' | 'shrink' | 'height';
  /** As they were last laid out, blanks that hang over an edge included. */
  private laidOut: readonly TextLetter[] = [];

  get string(): string {
    return this.text;
  }

  set string(text: string) {
    this.text = text;
  }

  protected override get keepsBox(): boolean {
    return this.overflow !== 'none';
  }

  protected override compose(): TextLine[] {
    const { node, overflow } = this;
    const rim = (this.outline?.width ?? 0) * 2;
    const room = overflow === 'none' ? Infinity : node.width - rim;
    if (overflow === 'shrink') return this.shrink(room, node.height - rim);
    // What is typed letter by letter stands in such boxes.
    const lines = this.flow(this.letters(this.size), room, this.ownLineHeight, overflow !== 'clamp');
    if (overflow === 'clamp') return lines.slice(0, Math.max(1, Math.floor(node.height / this.ownLineHeight)));
    const isEmpty = !this.text;
    if (overflow === 'none') node.width = isEmpty ? 0 : Math.max(...lines.map((line) => line.width)) + rim;
    node.height = isEmpty ? 0 : lines.length * this.ownLineHeight + rim;
    return lines;
  }

  /** The largest whole size at which all fits. */
  private shrink(room: number, height: number): TextLine[] {
    const at = (size: number): TextLine[] => this.flow(this.letters(size), room, (this.ownLineHeight * size) / this.size);
    const fits = (lines: TextLine[]): boolean =>
      lines.length * lines[0].height <= height + 0.01 && lines.every((line) => line.width <= room + 0.01);
    let lines = at(this.size);
    if (fits(lines)) return lines;
    let low = SMALLEST;
    let high = Math.ceil(this.size) - 1;
    while (low < high) {
      const middle = Math.ceil((low + high) / 2);
      if (fits(at(middle))) low = middle;
      else high = middle - 1;
    }
    lines = at(low);
    return lines;
  }

  private letters(size: number): TextLetter[] {
    const style = this.style({ size });
    this.laidOut = pieces(this.text).map((char) => ({ char, width: style.face.width(char, size), style }));
    return this.laidOut as TextLetter[];
  }

  /** For the text's setter. Clocks change in each frame, so other digits that are as wide take the places of the old ones. */
  changeText(): void {
    if (this.isAsLaidOut && fitsPlaces(this.text, this.laidOut)) {
      for (let i = 0; i < this.laidOut.length; i++) this.laidOut[i].char = this.text[i];
      this.redraw();
    } else this.change();
  }
}

const isDigit = (char: string): boolean => char >= '0' && char <= '9';

/** Whether the text differs from the letters in nothing but digits of the same width. */
function fitsPlaces(text: string, letters: readonly TextLetter[]): boolean {
  if (text.length !== letters.length) return false;
  for (let i = 0; i < text.length; i++) {
    const { char, style, width } = letters[i];
    if (text[i] !== char && !(isDigit(text[i]) && isDigit(char) && style.face.width(text[i], style.size) === width)) return false;
  }
  return true;
}

watched(TextLabel, { overflow: 'none' }, (label) => label.change());
watched(TextLabel, { text: '' }, (label) => label.changeText());
registerComponent('TextLabel', TextLabel, textForm('label'));
