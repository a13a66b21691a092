/** A colour, each part from 0 to 255. Nodes share colours: assign a new one, never change one in place. */
export class Color {
  static readonly WHITE = new Color();
  static readonly BLACK = new Color(0, 0, 0);

  constructor(
    readonly r = 255,
    readonly g = 255,
    readonly b = 255,
    readonly a = 255,
  ) {}

  /** Reads "#rgb", "#rrggbb" or "#rrggbbaa", with or without "#"; null for anything else. */
  static parse(text: string): Color | null {
    const hex = /^#?([\da-f]{3}|[\da-f]{6}|[\da-f]{8})$/i.exec(text.trim())?.[1];
    if (!hex) return null;
    const full = hex.length === 3 ? hex.replace(/./g, '$&$&') : hex;
    const part = (at: number): number => Number.parseInt(full.slice(at, at + 2), 16);
    return new Color(part(0), part(2), part(4), full.length === 8 ? part(6) : 255);
  }

  /** "#rrggbb", or "#rrggbbaa" when not opaque. */
  toString(): string {
    const parts = this.a === 255 ? [this.r, this.g, this.b] : [this.r, this.g, this.b, this.a];
    return `#${parts.map((part) => Math.round(part).toString(16).padStart(2, '0')).join('')}`;
  }
}
