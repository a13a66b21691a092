// The devices of the halls in their six styles, put together from blocks and tubes that stand on the cells of the hall.
import sample from '../../assets/tables';
import { CDDevice, CDDeviceLevel, CDDeviceSuit } from '../../src/data/excel';
import { fillTables } from '../tables/rows';
import { box, disc, INK, path, picture } from './scenery';

/** A device stands on so many columns and rows; its picture shows them, and so much above them. */
export const FOOT = { cols: 4, rows: 3 };
export const HEADROOM = 150;
const [HALF_X, HALF_Y] = [36, 18];
export const WIDTH = (FOOT.cols + FOOT.rows) * HALF_X;
export const HEIGHT = (FOOT.cols + FOOT.rows) * HALF_Y + HEADROOM;

type Style = readonly [main: string, second: string, accent: string];
const STYLES: readonly Style[] = [
  ['#d98a4e', '#f3d6a4', '#e4553d'],
  ['#b8443a', '#f0c060', '#3f7f86'],
  ['#5f87b8', '#e8edf3', '#f3a53c'],
  ['#7a58b8', '#3c3f63', '#43e0d0'],
  ['#3f6fb0', '#d5e6ff', '#c06bf0'],
  ['#d9a52e', '#fff1c4', '#a8323e'],
];

/** Columns run to the lower left, rows to the lower right, the third number up from the floor. */
const at = (u: number, v: number, z: number): string =>
  `${Math.round(FOOT.cols * HALF_X + (v - u) * HALF_X)} ${Math.round(HEADROOM + (u + v) * HALF_Y - z)}`;

const face = (fill: string, shade: number, corners: readonly string[]): string => {
  const d = `M${corners.join('L')}z`;
  const dark = shade ? `<path d="${d}" fill="${INK}" fill-opacity="${shade}"/>` : '';
  return `<path d="${d}" fill="${fill}" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>${dark}`;
};

/** From a corner so many columns, rows and units large. */
function block(u: number, v: number, z: number, w: number, d: number, h: number, fill: string): string {
  const [u2, v2, top] = [u + w, v + d, z + h];
  return (
    face(fill, 0.3, [at(u2, v, z), at(u2, v2, z), at(u2, v2, top), at(u2, v, top)]) +
    face(fill, 0.14, [at(u, v2, z), at(u2, v2, z), at(u2, v2, top), at(u, v2, top)]) +
    face(fill, 0, [at(u, v, top), at(u2, v, top), at(u2, v2, top), at(u, v2, top)])
  );
}

function tube(u: number, v: number, z: number, radius: number, h: number, fill: string, opacity = 1): string {
  const [x, y] = at(u, v, z).split(' ').map(Number);
  const side = `M${x - radius} ${y - h}v${h}a${radius} ${radius / 2} 0 0 0 ${2 * radius} 0v${-h}z`;
  return (
    `<g stroke="${INK}" stroke-width="3" fill="${fill}" fill-opacity="${opacity}"><path d="${side}"/>` +
    `<path d="${side}" fill="#fff" fill-opacity=".12" stroke="none"/><ellipse cx="${x}" cy="${y - h}" rx="${radius}" ry="${radius / 2}"/></g>`
  );
}

function ball(u: number, v: number, z: number, radius: number, fill: string): string {
  const [x, y] = at(u, v, z).split(' ').map(Number);
  return `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" stroke="${INK}" stroke-width="3"/><circle cx="${x - radius / 3}" cy="${y - radius / 3}" r="${radius / 4}" fill="#fff" fill-opacity=".7"/>`;
}

const WATER = '#7fd3ea';
const METAL = '#aebfce';
const DARK = '#4d566e';

type Draw = (style: Style) => readonly string[];

// ---- families ----

const sofa =
  (length: number): Draw =>
  ([main, second, accent]) => [
    block(0.3, 0.4, 0, length, 0.5, 62, main),
    block(0.3, 0.9, 0, length, 1.1, 28, second),
    block(0.3, 0.4, 0, 0.4, 1.7, 44, main),
    block(0.9, 0.95, 28, 0.7, 0.3, 22, accent),
    block(length - 0.1, 0.4, 0, 0.4, 1.7, 44, main),
  ];
/** Things that lie on the boards, from the back to the front. */
const rack =
  (thing: (u: number, z: number, style: Style) => string): Draw =>
  (style) => [
    block(0.4, 0.5, 0, 3.2, 0.2, 118, style[0]),
    ...[14, 66].flatMap((z) => [block(0.4, 0.7, z, 3.2, 0.8, 7, style[1]), ...[0.8, 1.7, 2.6].map((u) => thing(u, z + 7, style))]),
  ];
const table =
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
const mat: Draw = ([main, second, accent]) => [
  block(0.2, 0.3, 0, 3.6, 2.4, 5, main),
  block(0.5, 0.6, 5, 3, 1.8, 1, second),
  block(1.5, 1.1, 6, 1, 0.8, 1, accent),
];
const pool =
  (...around: ((style: Style) => string)[]): Draw =>
  (style) => [
    block(0.1, 0.1, 0, 3.8, 2.8, 20, style[0]),
    face(WATER, 0, [at(0.5, 0.5, 20), at(3.5, 0.5, 20), at(3.5, 2.5, 20), at(0.5, 2.5, 20)]),
    `<path d="M${at(1.2, 0.9, 20)}l-34 17M${at(2.2, 1.2, 20)}l-26 13M${at(1.4, 2, 20)}l-24 12" stroke="#fff" stroke-width="4" stroke-linecap="round"/>`,
    ...around.map((thing) => thing(style)),
  ];
const machine =
  (screen: string, ...things: ((style: Style) => string)[]): Draw =>
  (style) => [
    block(0.5, 0.5, 0, 3, 1.4, 66, style[0]),
    block(0.8, 0.6, 66, 2.4, 0.4, 44, style[1]),
    face(screen, 0, [at(1, 1, 72), at(3, 1, 72), at(3, 1, 104), at(1, 1, 104)]),
    ...[1, 1.6, 2.2].map((u, i) => ball(u + 0.2, 1.5, 68, 6, [style[2], '#ffe06a', '#5dbb43'][i])),
    ...things.map((thing) => thing(style)),
  ];
/** A glass tube on a round foot. */
const cabin =
  (glass: string): Draw =>
  ([main, second, accent]) => [
    tube(2, 1.5, 0, 74, 16, main),
    tube(2, 1.5, 16, 58, 92, glass, 0.55),
    `<path d="M${at(2.5, 1, 46)}v-50" stroke="#fff" stroke-width="8" stroke-linecap="round" stroke-opacity=".8"/>`,
    tube(2, 1.5, 108, 62, 14, second),
    ball(2, 1.5, 130, 9, accent),
  ];
const platform =
  (...things: ((style: Style) => string)[]): Draw =>
  (style) => [tube(2, 1.5, 0, 88, 14, style[0]), tube(2, 1.5, 14, 66, 6, style[1]), ...things.map((thing) => thing(style))];
const bed: Draw = ([main, second, accent]) => [
  block(0.4, 0.7, 0, 3.2, 1.6, 24, main),
  block(0.4, 0.7, 24, 3.2, 1.6, 12, '#fff'),
  block(1.3, 0.7, 36, 2.3, 1.6, 4, accent),
  block(0.5, 0.9, 36, 0.6, 1.2, 10, second),
];
const flame = (u: number, v: number, z: number, outer: string, inner: string): string => {
  const [x, y] = at(u, v, z).split(' ').map(Number);
  return `<path d="M${x} ${y}q-34-8-24-44 6 10 12 6-6-30 16-50 0 22 16 36 4-6 2-12 26 46-22 64z" fill="${outer}" stroke="${INK}" stroke-width="3"/><path d="M${x} ${y - 4}q-16-8-8-26 10-4 10-18 20 30-2 44z" fill="${inner}"/>`;
};
const stripes = (count: number, line: (i: number) => string, colour: string, width = 4): string =>
  `<path d="${Array.from({ length: count }, (_, i) => line(i)).join('')}" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" fill="none"/>`;

// ---- each device ----

const DEVICES: Record<string, Draw> = {
  boxing_ring: ([main, second, accent]) => {
    const posts = [at(0.2, 0.2, 26), at(3.8, 0.2, 26), at(3.8, 2.8, 26), at(0.2, 2.8, 26)];
    const rope = (z: number, from: number, colour: string): string => {
      const [a, b, c] = [
        [at(0.2, 2.8, z), at(0.2, 0.2, z), at(3.8, 0.2, z)],
        [at(0.2, 2.8, z), at(3.8, 2.8, z), at(3.8, 0.2, z)],
      ][from];
      return `<path d="M${a}L${b}L${c}" fill="none" stroke="${INK}" stroke-width="7"/><path d="M${a}L${b}L${c}" fill="none" stroke="${colour}" stroke-width="4"/>`;
    };
    const post = (i: number): string => {
      const [x, y] = posts[i].split(' ').map(Number);
      return `<rect x="${x - 6}" y="${y - 58}" width="12" height="60" rx="5" fill="${second}" stroke="${INK}" stroke-width="3"/>`;
    };
    return [
      block(0, 0, 0, 4, 3, 24, main),
      block(0.3, 0.3, 24, 3.4, 2.4, 2, '#f8ecd2'),
      tube(2, 1.5, 26, 26, 1, accent),
      ...[post(0), rope(46, 0, accent), rope(66, 0, '#fff'), post(1), post(3), rope(46, 1, accent), rope(66, 1, '#fff'), post(2)],
    ];
  },
  wooden_dummy: ([main, second]) => [
    block(1, 0.6, 0, 2, 1.8, 12, second),
    tube(2, 1.5, 12, 21, 104, main),
    stripes(2, (i) => `M${at(2, 1.5, 58 + 26 * i)}l${i ? 46 : -46} 12`, INK, 15),
    stripes(2, (i) => `M${at(2, 1.5, 58 + 26 * i)}l${i ? 46 : -46} 12`, main, 9),
    ball(2, 1.5, 118, 16, second),
  ],
  sandbag: ([main, second, accent]) => [
    block(0.4, 0.9, 0, 3.2, 1.2, 8, main),
    block(0.5, 1.3, 8, 0.25, 0.25, 124, METAL),
    ...[1.4, 2.9].flatMap((u) => [
      tube(u, 1.4, 22, 19, 70, accent),
      tube(u, 1.4, 48, 20, 9, second),
      stripes(1, () => `M${at(u, 1.4, 92)}v-28`, INK),
    ]),
    block(0.5, 1.3, 126, 3, 0.25, 9, METAL),
    block(3.3, 1.3, 8, 0.25, 0.25, 124, METAL),
  ],
  welcome_desk: ([main, second, accent]) => [
    block(0.2, 0.6, 0, 3.6, 1.4, 50, main),
    block(0.1, 0.5, 50, 3.8, 1.6, 8, second),
    face(accent, 0, [at(0.8, 2, 14), at(3.2, 2, 14), at(3.2, 2, 38), at(0.8, 2, 38)]),
    block(0.7, 0.9, 58, 0.9, 0.2, 30, DARK),
    tube(3.1, 1.2, 58, 11, 12, '#fff'),
    flame(3.1, 1.2, 70, '#5dbb43', '#a5dd7a'),
  ],
  welcome_mat: mat,
  meditation_mat: mat,
  barbell: ([main, second, accent]) => [
    block(1, 1.1, 0, 2, 0.9, 30, main),
    block(0.9, 1, 30, 2.2, 1.1, 10, second),
    ...[0.6, 3.4].map((u) => block(u, 1, 0, 0.2, 0.2, 74, DARK)),
    block(0.1, 1, 70, 3.8, 0.12, 7, METAL),
    ...[0.2, 3.6].map((u) => ball(u, 1.1, 74, 25, accent) + ball(u, 1.1, 74, 9, METAL)),
  ],
  sofa: sofa(3.2),
  vip_sofa: sofa(3.2),
  drinks_machine: ([main, second, accent]) => [
    block(1, 0.7, 0, 2, 1.4, 124, main),
    face('#bfeaf4', 0, [at(1.2, 2.1, 40), at(2.8, 2.1, 40), at(2.8, 2.1, 114), at(1.2, 2.1, 114)]),
    ...[50, 84].flatMap((z) => [1.45, 2, 2.55].map((u, i) => tube(u, 2.1, z, 6, 18, [accent, '#5dbb43', second][i]))),
    face(DARK, 0, [at(1.4, 2.1, 12), at(2.6, 2.1, 12), at(2.6, 2.1, 30), at(1.4, 2.1, 30)]),
  ],
  snacks_table: table(
    36,
    ([, , accent]) => tube(1.1, 1.5, 45, 22, 5, '#fff') + ball(1.1, 1.5, 56, 11, accent),
    () => tube(2.2, 1.3, 45, 18, 5, '#fff') + ball(2.2, 1.3, 55, 9, '#ffe06a'),
    () => tube(3, 2, 45, 13, 20, '#d98a4e'),
  ),
  running_machine: ([main, second, accent]) => [
    block(0.4, 0.7, 0, 3.2, 1.6, 15, main),
    block(0.8, 0.9, 15, 2.8, 1.2, 2, DARK),
    stripes(4, (i) => `M${at(1.2 + i * 0.6, 1, 17)}l36 18`, '#8a93a8', 3),
    block(0.5, 0.8, 15, 0.18, 0.18, 76, METAL) + block(0.5, 2, 15, 0.18, 0.18, 76, METAL),
    block(0.4, 0.7, 88, 0.35, 1.6, 22, second) + ball(0.7, 1.5, 100, 7, accent),
  ],
  bicycle: ([main, second, accent]) => [
    block(0.5, 1.2, 0, 3, 0.5, 8, DARK),
    tube(1, 1.4, 8, 5, 82, METAL),
    ball(1.2, 1.5, 34, 28, main) + ball(1.2, 1.5, 34, 14, second),
    stripes(1, () => `M${at(1.2, 1.5, 36)}L${at(2.9, 1.5, 30)}`, INK, 14),
    stripes(1, () => `M${at(1.2, 1.5, 36)}L${at(2.9, 1.5, 30)}`, accent, 8),
    tube(2.8, 1.5, 8, 5, 58, METAL) + block(2.4, 1.2, 66, 0.8, 0.5, 9, DARK),
    block(0.8, 0.8, 88, 0.3, 1.2, 8, accent),
  ],
  strengthen_machine: ([main, second, accent]) => [
    block(0.5, 0.5, 0, 0.4, 2, 120, main),
    ...[0, 1, 2, 3].map((i) => block(0.9, 0.9, 10 + i * 14, 0.6, 1.1, 10, i % 2 ? DARK : METAL)),
    block(0.5, 0.5, 112, 2.4, 0.4, 10, main),
    block(2, 1, 0, 1.5, 1, 30, DARK) + block(1.9, 0.9, 30, 1.7, 1.2, 9, accent),
    block(1.9, 0.9, 39, 0.3, 1.2, 46, second),
  ],
  lamp: ([main, second, accent]) => [
    block(0.3, 0, 62, 3.4, 0.2, 56, DARK),
    ...[0.7, 1.7, 2.7].map((u, i) => {
      const [x, y] = at(u + 0.3, 0.2, 90)
        .split(' ')
        .map(Number);
      return `<circle cx="${x}" cy="${y}" r="14" fill="none" stroke="${[main, accent, second][i]}" stroke-width="7"/>`;
    }),
  ],
  tv: ([main, , accent]) => [
    block(0, 0.1, 56, 0.2, 2.8, 74, DARK),
    face('#8fe0ff', 0, [at(0.2, 0.3, 64), at(0.2, 2.7, 64), at(0.2, 2.7, 122), at(0.2, 0.3, 122)]),
    ball(0.2, 1.1, 92, 12, main) + ball(0.2, 2, 92, 12, accent),
  ],
  statue: ([main, second, accent]) => [
    block(1, 0.6, 0, 2, 1.8, 30, second),
    tube(2, 1.5, 30, 24, 46, main),
    ball(2.5, 1.2, 82, 11, main) + ball(1.4, 1.9, 92, 11, main),
    ball(2, 1.5, 98, 21, main) + block(1.7, 1.2, 114, 0.6, 0.6, 8, accent),
  ],
  meditation_table: table(24, ([main]) => tube(2, 1.5, 33, 20, 20, main) + flame(2, 1.5, 54, '#e8edf3', '#ffffff')),
  folding_screen: ([main, second, accent]) =>
    [0, 1, 2].flatMap((i) => [
      block(0.4 + i * 1.1, 1 + (i % 2) * 0.3, 0, 1, 0.15, 106, main),
      face(second, 0, [
        at(0.55 + i * 1.1, 1.15 + (i % 2) * 0.3, 12),
        at(1.25 + i * 1.1, 1.15 + (i % 2) * 0.3, 12),
        at(1.25 + i * 1.1, 1.15 + (i % 2) * 0.3, 94),
        at(0.55 + i * 1.1, 1.15 + (i % 2) * 0.3, 94),
      ]),
      ball(0.9 + i * 1.1, 1.15 + (i % 2) * 0.3, 64, 8, accent),
    ]),
  weapon_rack: rack((u, z, [, , accent]) => block(u, 1, z, 0.14, 0.14, 38, METAL) + block(u - 0.1, 0.95, z, 0.35, 0.25, 9, accent)),
  equipment_rack: rack((u, z, [main]) => ball(u + 0.2, 1.2, z + 15, 15, main)),
  boxing_rack: rack((u, z, [, , accent]) => ball(u + 0.2, 1.2, z + 15, 14, accent) + block(u, 1.1, z, 0.5, 0.3, 9, '#fff')),
  honor_rack: rack((u, z) => block(u, 1.1, z, 0.45, 0.35, 7, DARK) + tube(u + 0.2, 1.25, z + 7, 10, 20, '#f5ab2e')),
  vip_table: table(28, ([, , accent]) => tube(1.5, 1.5, 37, 9, 28, accent) + tube(2.5, 1.7, 37, 8, 14, '#ffe9a8')),

  control_table: machine('#8fe0ff'),
  simulator_cabin: cabin('#8fe0ff'),
  wind_area: platform(([, , accent]) => stripes(3, (i) => `M${at(3.1, 0.6, 34 + i * 26)}q40-26 74 0t70-4`, accent, 8)),
  exercise_area: platform(
    ([, , accent]) => block(1, 1.3, 30, 2, 0.2, 10, METAL) + ball(1, 1.4, 36, 24, accent) + ball(3, 1.4, 36, 24, accent),
  ),
  chasing_area: platform(
    ([main, , accent]) => ball(2.6, 1, 60, 15, accent) + ball(1.6, 1.2, 92, 11, '#ffe06a') + ball(1.8, 2, 44, 13, main),
  ),
  balance_wood: ([main, second]) => [...[0.7, 2.9].map((u) => block(u, 1, 0, 0.4, 1, 34, second)), block(0.1, 1.2, 34, 3.8, 0.6, 12, main)],
  launcher: platform(
    ([, second, accent]) => tube(2, 1.5, 20, 34, 44, DARK) + tube(2, 1.5, 64, 42, 14, accent) + tube(2, 1.5, 78, 26, 2, second),
  ),
  energy_cabin: cabin('#a5f0b4'),

  power_strengthen: machine('#f0b0ff', ([, , accent]) => ball(2, 1.4, 124, 14, accent)),
  spirit_practice: platform(
    ([main, second, accent]) => ball(2, 1.5, 74, 34, accent) + ball(3.2, 0.9, 50, 10, main) + ball(0.9, 2, 96, 9, second),
  ),
  flash_move: cabin('#d8b0ff'),
  electricity_tool: platform(
    ([main]) => tube(2, 1.5, 20, 12, 66, main) + ball(2, 1.5, 100, 23, METAL),
    () => stripes(2, (i) => `M${at(2, 1.5, 102)}l${i ? 36 : -36} 12l${i ? -8 : 8} 14l${i ? 30 : -30} 18`, '#ffe06a', 6),
  ),
  flame_practice: platform(([main]) => tube(2, 1.5, 20, 42, 26, main) + flame(2, 1.5, 48, '#f3842c', '#ffe06a')),
  ice_practice: platform(
    () =>
      block(1.4, 0.9, 20, 1.2, 1.2, 58, '#9fdcf5') +
      block(2.4, 1.6, 20, 0.8, 0.8, 34, '#c9efff') +
      block(1, 1.8, 20, 0.6, 0.6, 24, '#c9efff'),
  ),
  transform_cabin: cabin('#ffc0e0'),

  cloth_change: ([main, second, accent]) => [
    block(0.4, 0.5, 0, 3.2, 1.6, 122, second),
    ...[0.5, 2.05].map((u, i) => {
      const door = [at(u, 2.1, 4), at(u + 1.4, 2.1, 4), at(u + 1.4, 2.1, 112), at(u, 2.1, 112)];
      return face(i ? accent : main, 0, door) + ball(u + 1.15, 2.1, 54, 5, '#ffe06a');
    }),
  ],
  hot_spring_in: pool(([, second]) => block(0.3, 0.2, 20, 0.5, 0.5, 40, second)),
  hot_spring_out: pool(() => ball(0.4, 0.4, 32, 20, METAL) + ball(3.6, 0.3, 28, 14, METAL) + ball(0.3, 2.7, 26, 13, METAL)),
  hot_spring_small: ([main]) => [tube(2, 1.5, 0, 82, 40, main), tube(2, 1.5, 38, 70, 1, WATER)],
  stand_shower: ([main, second]) => [
    block(0.5, 0.5, 0, 3, 2, 8, second),
    block(0.5, 0.5, 8, 3, 0.15, 116, main),
    ...[1.2, 2.6].flatMap((u) => [tube(u, 0.9, 104, 15, 6, METAL), stripes(3, (i) => `M${at(u, 0.9, 98)}m${i * 9 - 9} 4v52`, WATER, 4)]),
  ],
  sit_shower: ([main, second, accent]) => [
    block(0.4, 0.4, 0, 3.2, 0.3, 74, main),
    ...[1.1, 2.6].flatMap((u) => [
      face('#d5f2fa', 0, [at(u - 0.4, 0.7, 34), at(u + 0.4, 0.7, 34), at(u + 0.4, 0.7, 68), at(u - 0.4, 0.7, 68)]),
      tube(u, 1.8, 0, 19, 22, second),
      tube(u + 0.6, 1.3, 0, 11, 14, accent),
    ]),
  ],
  sauna: ([main, second]) => [
    block(0.3, 0.3, 0, 3.4, 2, 110, main),
    stripes(5, (i) => `M${at(0.4, 2.3, 16 + i * 20)}L${at(3.6, 2.3, 16 + i * 20)}`, INK, 2),
    face(second, 0, [at(1.4, 2.3, 3), at(2.7, 2.3, 3), at(2.7, 2.3, 88), at(1.4, 2.3, 88)]),
    ball(2.1, 2.3, 62, 12, '#ffb35a'),
  ],
  dresser: table(
    34,
    ([main]) => block(1, 0.7, 43, 2, 0.15, 66, main),
    () => face('#d5f2fa', 0, [at(1.15, 0.85, 50), at(2.85, 0.85, 50), at(2.85, 0.85, 102), at(1.15, 0.85, 102)]),
    ([, , accent]) => tube(1.2, 1.8, 43, 7, 16, accent) + tube(2.7, 1.7, 43, 9, 10, '#fff'),
  ),

  scanner: machine('#a5f0b4'),
  acupuncture_bed: bed,
  massage_chair: ([main, second, accent]) => [
    block(0.9, 0.7, 0, 0.7, 1.6, 92, main),
    block(1.6, 0.7, 0, 1.5, 1.6, 34, main) + block(1.6, 0.95, 34, 1.4, 1.1, 8, second),
    block(1.4, 2.1, 34, 1.5, 0.3, 20, accent),
  ],
  wash_pool: ([main, second]) => [
    ...sofa(3.2)([main, second, WATER]),
    ...[1.2, 2.7].map((u) => tube(u, 2.6, 0, 22, 16, main) + tube(u, 2.6, 15, 17, 1, WATER)),
  ],
  recovery_cabin: cabin('#b4f0e0'),
  phototherapy_equipment: (style) => [
    ...bed(style),
    block(0.1, 1.3, 0, 0.25, 0.25, 118, METAL),
    block(0.1, 1.2, 112, 2.4, 0.5, 10, style[0]) + tube(2.1, 1.5, 92, 22, 20, '#ffe06a'),
  ],
  supply_depot: rack((u, z, [main, , accent]) => block(u, 0.9, z, 0.6, 0.5, 28, z > 30 ? main : accent)),
};

// ---- the room: half as large as it is shown ----

const ROOM = { width: 1080, wall: 150 };

function floor([main, second]: Style): string {
  const [w, h] = [ROOM.width, ROOM.width / 2];
  const edge = `M${w / 2} 0L${w} ${h / 2}L${w / 2} ${h}L0 ${h / 2}z`;
  const lines = [1, 2, 3, 4, 5, 6, 7, 8, 9].map((i) => {
    const [dx, dy] = [(i * w) / 20, (i * h) / 20];
    return `M${w / 2 + dx} ${dy}L${dx} ${h / 2 + dy}M${w / 2 - dx} ${dy}L${w - dx} ${h / 2 + dy}`;
  });
  return picture(w, h, [
    `<path d="${edge}" fill="${second}"/><path d="${edge}" fill="${main}" fill-opacity=".28"/>`,
    `<path d="${lines.join('')}" stroke="${main}" stroke-opacity=".55" stroke-width="2"/>`,
    `<path d="${edge}" fill="none" stroke="${INK}" stroke-width="4" stroke-linejoin="round"/>`,
  ]);
}

function wall([main, second, accent]: Style): string {
  const { width: w, wall: high } = ROOM;
  const side = (x: number, shade: number): string => {
    const strip = (from: number, to: number, fill: string): string =>
      `<path d="M${w / 2} ${from}L${x} ${w / 4 + from}V${w / 4 + to}L${w / 2} ${to}z" fill="${fill}" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>`;
    const all = `M${w / 2} 0L${x} ${w / 4}V${w / 4 + high}L${w / 2} ${high}z`;
    const bricks = [1, 2, 3, 4, 5, 6, 7, 8, 9].map((i) => `M${w / 2 + ((x - w / 2) * i) / 10} ${(w / 40) * i + 16}v${high - 60}`);
    return `${strip(0, high, second)}${strip(high - 44, high, main)}${strip(0, 14, accent)}<path d="${bricks.join('')}" stroke="${main}" stroke-opacity=".4" stroke-width="3"/><path d="${all}" fill="${INK}" fill-opacity="${shade}"/>`;
  };
  return picture(w, w / 4 + high, [side(0, 0.04), side(w, 0.14)]);
}

/** Size of floor and wall, as shares of the width of the room. */
export const ROOM_SHARES = { floor: 0.5, wall: (ROOM.width / 4 + ROOM.wall) / ROOM.width };

const embed = (drawn: string, x: number, y: number, width: number): string =>
  drawn.trim().replace(/width="(\d+)" height="(\d+)"/, (_, w: string, h: string) => {
    const height = Math.round((width * Number(h)) / Number(w));
    return `x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}"`;
  });

/** A corner of the hall with some of its devices. */
function suitPicture(venue: number, style: Style): string {
  const names = CDDevice.dataMap.getValues().flatMap(({ venueId, resName }) => (venueId === venue && DEVICES[resName] ? [resName] : []));
  const places = [
    [170, 36],
    [60, 92],
    [280, 92],
  ];
  return picture(500, 320, [
    `<rect width="500" height="320" fill="${style[1]}"/>`,
    embed(wall(style), -50, -40, 600),
    embed(floor(style), -50, 43, 600),
    ...places.map(([x, y], i) => embed(picture(WIDTH, HEIGHT, DEVICES[names[i]](style)), x, y, 160)),
  ]);
}

/** What a level gives, in the windows about it. */
const GIVEN: Record<string, string> = {
  ss_02:
    disc(24, 26, 10, '#ffd2aa', 4) +
    disc(42, 26, 10, '#ffd2aa', 4) +
    path('M10 54q2-18 14-18t16 18zM30 54q2-18 13-18t13 18z', '#f3842c', 4),
  ss_03: disc(32, 34, 21, '#fff6e2', 4) + path('M32 20v14l10 6', 'none', 5) + box(27, 4, 10, 9, '#3f9fe8', 2, 4),
  ss_04: disc(32, 32, 23, '#f5ab2e', 4) + box(25, 25, 14, 14, '#ffeaa0', 2, 4),
  ss_05: path('M10 14q12-6 22 2 10-8 22-2v38q-12-6-22 2-10-8-22-2z', '#3f9fe8', 4) + path('M32 18v34', 'none', 4),
  ss_07: disc(24, 38, 17, '#f5ab2e', 4) + disc(42, 24, 15, '#ffd35a', 4),
  ss_08: path('M12 18q10-5 18 2 8-7 18-2v34q-10-5-18 2-8-7-18-2z', '#a868e6', 4) + disc(48, 16, 10, '#ffd35a', 4),
};

/** For the scenes and for the windows about them. */
export function devicePictures(): Record<string, string> {
  fillTables(sample);
  const pictures: Record<string, string> = { 'images/business/mansion/desk': picture(WIDTH, HEIGHT, DEVICES['welcome_desk'](STYLES[1])) };
  for (const { venueId, deviceLevel } of CDDeviceSuit.dataMap.getValues())
    pictures[`images/dynamic_icon/device_suit/${venueId}_${deviceLevel}`] = suitPicture(venueId, STYLES[deviceLevel - 1]);
  for (const [name, content] of Object.entries(GIVEN)) pictures[`images/dynamic_icon/customer_skill/${name}`] = picture(64, 64, [content]);
  for (const { deviceId, level } of CDDeviceLevel.dataMap.getValues()) {
    const row = CDDevice.getData(deviceId);
    const style = STYLES[level - 1];
    if (!row || !style) continue;
    const { resName, venueId } = row;
    const draw = DEVICES[resName];
    if (!draw && resName !== 'floor' && resName !== 'wall') throw new Error(`nobody draws ${resName}`);
    const drawn = draw ? picture(WIDTH, HEIGHT, draw(style)) : resName === 'floor' ? floor(style) : wall(style);
    for (const folder of ['business', 'dynamic_icon'])
      pictures[`images/${folder}/device/venue-${venueId}/level-${level}/${resName}`] = drawn;
  }
  return pictures;
}
