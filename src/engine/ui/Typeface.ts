import { platform } from '../platform/platform';

/** Where devices have Chinese characters. Named here, the browser need not search all fonts anew for each character. */
const CHINESE = ['PingFang SC', 'Microsoft YaHei', 'Noto Sans SC', 'Noto Sans CJK SC', 'WenQuanYi Micro Hei'];

let sheet: CanvasRenderingContext2D | null | undefined;

/** One weight and slant of a font family. Widths are measured once, at 100 units, and grow with the size. */
export class Typeface {
  /** By family: plain, bold, italic, both. */
  private static readonly all = new Map<string, Typeface[]>();
  private readonly name: string;
  private readonly widths = new Map<string, number>();

  private constructor(family: string, bold: boolean, italic: boolean) {
    this.name = `${italic ? 'italic ' : ''}${bold ? 'bold ' : ''}#${[family, ...CHINESE].map((one) => `"${one}"`)}, sans-serif`;
  }

  static of(family: string, bold = false, italic = false): Typeface {
    let faces = Typeface.all.get(family);
    if (!faces) Typeface.all.set(family, (faces = []));
    return (faces[(bold ? 1 : 0) + (italic ? 2 : 0)] ??= new Typeface(family, bold, italic));
  }

  /** As canvases want it. */
  css(size: number): string {
    return this.name.replace('#', `${size}px `);
  }

  width(char: string, size: number): number {
    // Chinese characters are as wide as each other.
    const alike = char >= '\u4e00' && char <= '\u9fff' ? '中' : char;
    let width = this.widths.get(alike);
    if (width === undefined) this.widths.set(alike, (width = this.measure(alike)));
    return width * size;
  }

  private measure(char: string): number {
    if (char === '\n') return 0;
    sheet ??= platform.surface.sheet(1, 1);
    // Without a display a wide character is as wide as high and any other half of that.
    if (!sheet) return char >= '\u2e80' ? 1 : 0.5;
    sheet.font = this.css(100);
    return sheet.measureText(char).width / 100;
  }
}
