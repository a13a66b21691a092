import { registerComponent, type SettingKind } from '../core/settings';
import { type LetterStyle, TextComponent, type TextLetter, type TextLine, textForm } from './TextComponent';
import { characters } from './textFlow';
import { watched } from './watched';

const SMALLEST = 4;
/** Letters of longer texts are made anew. */
const SHORT = 16;

/** A text in one style. */
export class TextLabel extends TextComponent {
  static override settings: Readonly<Record<string, SettingKind>> = { overflow: ['none', 'clamp', 'shrink', 'height'] };

  /**
   * 'none': the node takes the text's size; 'height': the text wraps and the node takes its height; 'clamp': what doesn't fit
   * into the node is left out; 'shrink': the text gets smaller until it fits.
   */
  declare overflow: 'none' | 'clamp' | 'shrink' | 'height';
  private lastLetters: readonly TextLetter[] = [];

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
    const lines = this.flow(this.letters(this.size), room);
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
    let style = this.style({ size });
    const before = this.lastLetters;
    // A counter shows the same few characters again and again.
    const hasSameStyle = before.length > 0 && before.length <= SHORT && isSameStyle(before[0].style, style);
    if (hasSameStyle) ({ style } = before[0]);
    const letters: TextLetter[] = [];
    for (const char of characters(this.text)) {
      const known = hasSameStyle && before.find((one) => one.char === char);
      letters.push(known || { char, width: style.face.width(char, size), style });
    }
    this.lastLetters = letters;
    return letters;
  }
}

const isSameStyle = (a: LetterStyle, b: LetterStyle): boolean =>
  a.face === b.face && a.size === b.size && a.outline === b.outline && a.underline === b.underline && a.color === b.color;

watched(TextLabel, { overflow: 'none' }, (label) => label.change());
registerComponent('TextLabel', TextLabel, textForm('label'));
