// A block of text, pictures and animations in rows, from markup that code puts together with the functions below.
import { Label } from '../label/Label';
import { MyImage } from '../MyImage';
import { HtmlLayout } from './HtmlLayout';
import { NEW_ROW_FLAG, TAGS, wrapped } from './markup';

export type HtmlAlign = 'left' | 'center' | 'right';
export type HtmlValign = 'top' | 'center' | 'bottom';

type Maybe<T> = T | null | undefined;

export class Html extends MyImage {
  static readonly NEW_ROW_FLAG = NEW_ROW_FLAG;
  /** All that is not plain text. An end tag has the index of its start tag. */
  static readonly START_FLAGS: readonly string[] = [...TAGS.map((tag) => `<${tag}>`), NEW_ROW_FLAG];
  static readonly END_FLAGS: readonly string[] = TAGS.map((tag) => `</${tag}>`);

  readonly htmlFontSize: number;
  /** 0xRRGGBB or 0xAARRGGBB. */
  readonly htmlColor: number;
  readonly htmlLimitWidth: number;
  readonly htmlRowSpace: number;

  /** What is left out or 0 takes the usual value; without a limit the rows are as long as they are. */
  constructor(
    html?: Maybe<string>,
    color?: Maybe<number>,
    fontSize?: Maybe<number>,
    limitWidth?: Maybe<number>,
    readonly htmlAlign: HtmlAlign = 'left',
    readonly htmlValign: HtmlValign = 'center',
    rowSpace?: Maybe<number>,
  ) {
    super();
    this.htmlColor = color || 0xffffff;
    this.htmlFontSize = Math.floor(fontSize ?? 0) || Label.DEFAULT_SIZE;
    this.htmlLimitWidth = Math.floor(limitWidth ?? 0) || Infinity;
    this.htmlRowSpace = Math.ceil(rowSpace ?? 0) || 3;
    this.anchorX = this.anchorY = 0;
    if (html) this.html = html;
  }

  /** Replaces all that the node shows. The block begins at x = 0, and its middle lies at y = 0. */
  set html(html: string) {
    this.clearChildren();
    Html.parseHtml(html, this);
  }

  /** Lays the text out as children of the node, which takes its size. Each layout has a state of its own, so they may nest. */
  static parseHtml(text: string, html: Html): void {
    new HtmlLayout(html).run(text);
  }

  // ---- writing markup ----

  static setColor(text: string, color: number | string): string {
    return wrapped('color', color, text);
  }

  static setFontSize(text: string, size: number): string {
    return wrapped('fontSize', size, text);
  }

  static setColorAndFontSize(text: string, color: number | string, size: number): string {
    return Html.setColor(Html.setFontSize(text, size), color);
  }

  static setBold(text: string, on: boolean): string {
    return wrapped('bold', on, text);
  }

  static setItalic(text: string, on: boolean): string {
    return wrapped('italic', on, text);
  }

  static setUnderline(text: string, on: boolean): string {
    return wrapped('underline', on, text);
  }

  static setStroke(text: string, width?: Maybe<number>, color?: Maybe<number>): string {
    return wrapped('stroke', `${width || Label.LabelStroke},${color || Label.LabelStrokeColor}`, text);
  }

  /** Clicks on the pictures and animations in the text raise `HtmlItemClick` with this name. */
  static setClick(text: string, click: string): string {
    return wrapped('click', click, text);
  }

  static setAlign(text: string, align: HtmlAlign): string {
    return wrapped('align', align, text);
  }

  static setValign(text: string, valign: HtmlValign): string {
    return wrapped('valign', valign, text);
  }

  static setFont(text: string, font: string): string {
    return wrapped('font', font, text);
  }

  static setString(
    text: string,
    color?: Maybe<number | string>,
    size?: Maybe<number>,
    strokeWidth?: Maybe<number>,
    strokeColor?: Maybe<number>,
    bold?: Maybe<boolean>,
    italic?: Maybe<boolean>,
    click?: Maybe<string>,
  ): string {
    let html = text;
    if (color) html = Html.setColor(html, color);
    if (size) html = Html.setFontSize(html, size);
    if (click) html = Html.setClick(html, click);
    if (strokeWidth || typeof strokeColor === 'number') html = Html.setStroke(html, strokeWidth, strokeColor);
    if (typeof bold === 'boolean') html = Html.setBold(html, bold);
    if (typeof italic === 'boolean') html = Html.setItalic(html, italic);
    return html;
  }

  static newRow(text: string): string {
    return text + NEW_ROW_FLAG;
  }

  /** A picture that is loaded already. `sel` replaces it while the player presses it. */
  static getImage(
    src: string,
    w?: Maybe<number>,
    h?: Maybe<number>,
    sel?: Maybe<string>,
    click?: Maybe<string>,
    name?: Maybe<string>,
  ): string {
    return wrapped('image', attributes({ src, w, h, name, click, sel }));
  }

  static getSkeleton(group: string, action: string, w?: Maybe<number>, h?: Maybe<number>, name?: Maybe<string>): string {
    return wrapped('animation', attributes({ skeleton: 'true', group, action, w, h, name }));
  }

  static getAnimation(group: string, action: string, w?: Maybe<number>, h?: Maybe<number>, name?: Maybe<string>): string {
    return wrapped('animation', attributes({ skeleton: 'false', group, action, w, h, name }));
  }
}

function attributes(values: Record<string, Maybe<string | number>>): string {
  const given = Object.entries(values).filter(([, value]) => value);
  return given.map(([key, value]) => `${key}=${value}`).join(',');
}
