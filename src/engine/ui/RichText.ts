import type { Atlas } from '../assets/Atlas';
import { Color } from '../core/Color';
import { registerComponent, type SettingKind } from '../core/settings';
import { parseRichText, type RichPiece } from './richMarkup';
import { TextComponent, type TextLetter, type TextLine, textForm } from './TextComponent';
import { PICTURE, pieces } from './textFlow';
import { watched } from './watched';

/** A text whose tags change colour, size, outline and weight, and bring pictures. */
export class RichText extends TextComponent {
  static override settings: Readonly<Record<string, SettingKind>> = { maxWidth: 'number', hugs: 'flag', images: 'atlas' };

  /** Lines wrap at this width, which is then the node's; 0 for no wrapping. */
  declare maxWidth: number;
  /** The node is as wide as its longest line instead, for bubbles around short texts. */
  declare hugs: boolean;
  /** Where the pictures of the text come from. */
  declare images: Atlas | null;

  protected override readonly keepsBox = false;

  protected override compose(): TextLine[] {
    const lines = this.flow(
      parseRichText(this.text).flatMap((piece) => this.letters(piece)),
      this.maxWidth || Infinity,
    );
    for (const line of lines) {
      const largest = Math.max(0, ...line.letters.map((letter) => letter.style.size));
      line.height = Math.max(line.height, largest + 2);
    }
    this.node.width = (!this.hugs && this.maxWidth) || Math.max(...lines.map((line) => line.width));
    this.node.height = this.text ? lines.reduce((sum, line) => sum + line.height, 0) : 0;
    return lines;
  }

  private letters({ text, style, image }: RichPiece): TextLetter[] {
    const { color, outlineWidth, outlineColor = '', ...own } = style;
    const look = this.style({
      ...own,
      color: color ? Color.parse(color) : null,
      outline: outlineWidth === undefined ? undefined : { width: outlineWidth, color: Color.parse(outlineColor) ?? Color.BLACK },
    });
    const { face, size } = look;
    if (image === undefined) return pieces(text).map((char) => ({ char, width: face.width(char, size), style: look }));
    const frame = this.images?.frame(image);
    if (!frame) return [];
    // A picture is no higher than its line.
    const scale = Math.min(1, this.ownLineHeight / frame.fullHeight);
    return [{ char: PICTURE, width: frame.fullWidth * scale, style: look, frame }];
  }
}

watched(RichText, { alignX: 'left', maxWidth: 0, hugs: false, images: null }, (text) => text.change());
registerComponent('RichText', RichText, {
  ...textForm('rich'),
  built: (text: RichText) => {
    text.maxWidth ||= text.node.width;
  },
});
