// What devices are put together from: blocks, tubes and balls that stand on the cells of a hall, in six styles.
import { INK } from './scenery';

/** A device stands on so many columns and rows; its picture shows them, and so much above them. */
export const FOOT = { cols: 4, rows: 3 };
export const HEADROOM = 150;
const [HALF_X, HALF_Y] = [36, 18];
export const WIDTH = (FOOT.cols + FOOT.rows) * HALF_X;
export const HEIGHT = (FOOT.cols + FOOT.rows) * HALF_Y + HEADROOM;
/** Mats lie on the floor: in a hall nothing stands above them, and what points at a device meets them. */
const MATS = ['meditation_mat', 'welcome_mat'];
export const heightOf = (name: string): number => HEIGHT - (MATS.includes(name) ? HEADROOM - 10 : 0);

export type Style = readonly [main: string, second: string, accent: string];
export const STYLES: readonly Style[] = [
  ['#d98a4e', '#f3d6a4', '#e4553d'],
  ['#b8443a', '#f0c060', '#3f7f86'],
  ['#5f87b8', '#e8edf3', '#f3a53c'],
  ['#7a58b8', '#3c3f63', '#43e0d0'],
  ['#3f6fb0', '#d5e6ff', '#c06bf0'],
  ['#d9a52e', '#fff1c4', '#a8323e'],
];

/** Columns run to the lower left, rows to the lower right, the third number up from the floor. */
export const spotAt = (u: number, v: number, z: number): [x: number, y: number] => [
  Math.round(FOOT.cols * HALF_X + (v - u) * HALF_X),
  Math.round(HEADROOM + (u + v) * HALF_Y - z),
];
export const at = (u: number, v: number, z: number): string => spotAt(u, v, z).join(' ');

export const face = (fill: string, shade: number, corners: readonly string[]): string => {
  const d = `M${corners.join('L')}z`;
  const dark = shade ? `<path d="${d}" fill="${INK}" fill-opacity="${shade}"/>` : '';
  return `<path d="${d}" fill="${fill}" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>${dark}`;
};

/** From a corner so many columns, rows and units large. */
export function block(u: number, v: number, z: number, w: number, d: number, h: number, fill: string): string {
  const [u2, v2, top] = [u + w, v + d, z + h];
  return (
    face(fill, 0.3, [at(u2, v, z), at(u2, v2, z), at(u2, v2, top), at(u2, v, top)]) +
    face(fill, 0.14, [at(u, v2, z), at(u2, v2, z), at(u2, v2, top), at(u, v2, top)]) +
    face(fill, 0, [at(u, v, top), at(u2, v, top), at(u2, v2, top), at(u, v2, top)])
  );
}

export function tube(u: number, v: number, z: number, radius: number, h: number, fill: string, opacity = 1): string {
  const [x, y] = spotAt(u, v, z);
  const side = `M${x - radius} ${y - h}v${h}a${radius} ${radius / 2} 0 0 0 ${2 * radius} 0v${-h}z`;
  return (
    `<g stroke="${INK}" stroke-width="3" fill="${fill}" fill-opacity="${opacity}"><path d="${side}"/>` +
    `<path d="${side}" fill="#fff" fill-opacity=".12" stroke="none"/><ellipse cx="${x}" cy="${y - h}" rx="${radius}" ry="${radius / 2}"/></g>`
  );
}

export function ball(u: number, v: number, z: number, radius: number, fill: string): string {
  const [x, y] = spotAt(u, v, z);
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" stroke="${INK}" stroke-width="3"/><circle cx="${x - radius / 3}" cy="${y - radius / 3}" r="${radius / 4}" fill="#fff" fill-opacity=".7"/>`;
}

export const WATER = '#7fd3ea';
export const METAL = '#aebfce';
export const DARK = '#4d566e';

export type Draw = (style: Style) => readonly string[];

export const flame = (u: number, v: number, z: number, outer: string, inner: string): string => {
  const [x, y] = spotAt(u, v, z);
  return `<path d="M${x} ${y}q-34-8-24-44 6 10 12 6-6-30 16-50 0 22 16 36 4-6 2-12 26 46-22 64z" fill="${outer}" stroke="${INK}" stroke-width="3"/><path d="M${x} ${y - 4}q-16-8-8-26 10-4 10-18 20 30-2 44z" fill="${inner}"/>`;
};
export const stripes = (count: number, line: (i: number) => string, colour: string, width = 4): string =>
  `<path d="${Array.from({ length: count }, (_, i) => line(i)).join('')}" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" fill="none"/>`;

export const table =
  (height: number, ...things: ((style: Style) => string)[]): Draw =>
  (style) => [
    ...[
      [0.6, 0.7],
      [0.6, 2.1],
      [3.1, 0.7],
      [3.1, 2.1],
    ].map(([u, v]) => block(u, v, 0, 0.25, 0.25, height, style[0])),
    block(0.4, 0.5, height, 3.2, 2.1, 9, style[1]),
    ...things.map((thing) => thing(style)),
  ];
/** A glass tube on a round foot. */
export const cabin =
  (glass: string): Draw =>
  ([main, second, accent]) => [
    tube(2, 1.5, 0, 74, 16, main),
    tube(2, 1.5, 16, 58, 92, glass, 0.55),
    `<path d="M${at(2.5, 1, 46)}v-50" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-opacity=".8"/>`,
    tube(2, 1.5, 108, 62, 14, second),
    ball(2, 1.5, 130, 9, accent),
  ];
export const platform =
  (...things: ((style: Style) => string)[]): Draw =>
  (style) => [tube(2, 1.5, 0, 88, 14, style[0]), tube(2, 1.5, 14, 66, 6, style[1]), ...things.map((thing) => thing(style))];
