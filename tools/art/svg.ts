// How all generated pictures are drawn: soft gradients inside outlines of a darker shade of the same colour.

/** Lit from above: the light, the colour itself, and the outline. */
export type Paint = readonly [light: string, base: string, line: string];

export const PAINTS = {
  gold: ['#ffeaa0', '#f5ab2e', '#8f5210'],
  orange: ['#ffd9a0', '#f3842c', '#8f3f0c'],
  red: ['#ffc4b2', '#e4553d', '#87200f'],
  pink: ['#ffdcea', '#f2749f', '#943055'],
  purple: ['#eed8ff', '#a868e6', '#5a2c8e'],
  blue: ['#c2efff', '#3f9fe8', '#1d5596'],
  teal: ['#c9fbec', '#35b89c', '#146553'],
  green: ['#d7f7b2', '#5dbb43', '#2a671c'],
  brown: ['#ebbd8a', '#ab6c3d', '#55290f'],
  silver: ['#ffffff', '#aebfce', '#4f6478'],
  dark: ['#a3abc0', '#4d566e', '#20263a'],
  cream: ['#fffdf3', '#f3dcb0', '#8a6236'],
  // Hair and skin.
  ink: ['#7a6f8a', '#3a3047', '#17121f'],
  auburn: ['#d98a5a', '#98482a', '#4a1d0e'],
  fair: ['#fff0de', '#ffd2aa', '#6b3018'],
  tan: ['#fbd9ac', '#e6a76c', '#5f2d12'],
  dusky: ['#b98360', '#84512f', '#33190b'],
} satisfies Record<string, Paint>;
export type PaintName = keyof typeof PAINTS;

/** From the upper edge of what it fills to the lower one. */
export const gradient = (id: string, from: string, to: string): string =>
  `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;

/** A picture; its colours fill by `url(#a)`, `url(#b)` and so on. */
export function svg(width: number, height: number, paints: readonly PaintName[], body: string): string {
  const gradients = paints.map((name, i) => gradient('abcd'[i], PAINTS[name][0], PAINTS[name][1]));
  const defs = gradients.length ? `<defs>${gradients.join('')}</defs>` : '';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${defs}${body}</svg>\n`;
}

/** Outline and fill of a path: `a` is the first paint of the picture. */
export const shape = (fill: string, line: string, path: string, width = 4): string =>
  `<path d="${path}" fill="${fill}" stroke="${line}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"/>`;

export const word = (text: string, x: number, y: number, size: number, fill: string, line: string, width = 5): string =>
  `<text x="${x}" y="${y}" font-family="Arial, sans-serif" font-size="${size}" font-weight="900" text-anchor="middle" fill="${fill}" stroke="${line}" stroke-width="${width}" stroke-linejoin="round" paint-order="stroke">${text}</text>`;
