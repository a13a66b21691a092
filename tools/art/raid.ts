// The stage on which raids begin: a board of cards with lamps, and the opponent behind the curtain.
import { halo, picture, repeat, stroke } from './scenery';
import { gradient, PAINTS, shape, svg, word } from './svg';

const GOLD = PAINTS.gold[2];
/**
 * The halo is added first so that the bulb is painted over it. Its radii are 3.4 times the bulb's,
 * about 37 for the default 11. An unlit lamp has no halo but keeps the gold rim.
 */
const lamp = (x: number, y: number, isLit: boolean, radius = 11): string =>
  (isLit ? halo(x, y, radius * 3.4, radius * 3.4, '#ffe06a', 0.9) : '') +
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${isLit ? '#fffbe0' : '#b98a5a'}" stroke="${GOLD}" stroke-width="4"/>`;

/** Planks under a curtain, and a round dais in the light. */
const stage = (): string => {
  // The folds start 62 apart, from -20 to 724, so thirteen of them cover the width of 750 and hang
  // over a little on both sides.
  const fold = (i: number): string => `<path d="M${i * 62 - 20} 0h62q-14 420 4 930h-66q16-500 0-930z" fill="url(#${i % 2 ? 'a' : 'b'})"/>`;
  // Later entries paint over earlier ones, so the curtain comes first and the lamps last. The
  // seams between the planks are 62 apart at the back and 190 apart at the lower edge, which gives
  // the floor its depth.
  return picture(750, 1666, [
    `<defs>${gradient('a', '#5a2a78', '#8c3f8f')}${gradient('b', '#4a2168', '#74337e')}${gradient('c', '#d99a5e', '#8a4f2c')}${gradient('d', '#ffe3a8', '#eab06a')}</defs>`,
    `<rect width="750" height="1666" fill="#4a2168"/>${repeat(13, fold)}`,
    `<path d="M0 900h750v766H0z" fill="url(#c)"/>${stroke('M0 900h750', '#5c2f18', 10)}`,
    repeat(13, (i) => stroke(`M${375 + (i - 6) * 62} 904L${375 + (i - 6) * 190} 1666`, '#5c2f18', 5, 0.35)),
    '<path d="M290 0h170l270 1240H20z" fill="#fff3c0" opacity=".13"/>',
    `<ellipse cx="375" cy="1350" rx="352" ry="196" fill="#4a2413" opacity=".45"/><path d="M29 1290v34a346 186 0 0 0 692 0v-34z" fill="#a8572c" stroke="#4a2413" stroke-width="7"/><ellipse cx="375" cy="1290" rx="346" ry="186" fill="url(#d)" stroke="#4a2413" stroke-width="7"/><ellipse cx="375" cy="1290" rx="300" ry="156" fill="none" stroke="#fff6d8" stroke-width="7" stroke-opacity=".8"/>`,
    repeat(11, (i) => {
      // Steps of 15 degrees from 15 to 165. As y points down, the sine puts the lamps on the front
      // edge; the sixth, at 90 degrees, stands at 375 and 1494.
      const angle = (Math.PI * (i + 1)) / 12;
      return lamp(375 + 346 * Math.cos(angle), 1308 + 186 * Math.sin(angle), true, 9);
    }),
  ]);
};

const board = (): string => {
  // The rows end short of the rounded corners. Lit and unlit alternate by index over the whole
  // list, and as 13 and 7 are odd, facing rows start with opposite states.
  const lamps = [
    ...Array.from({ length: 13 }, (_, i) => [56 + i * 49.8, 21] as const),
    ...Array.from({ length: 13 }, (_, i) => [56 + i * 49.8, 409] as const),
    ...Array.from({ length: 7 }, (_, i) => [21, 62 + i * 51] as const),
    ...Array.from({ length: 7 }, (_, i) => [689, 62 + i * 51] as const),
  ];
  return svg(
    710,
    430,
    ['red', 'orange'],
    `<rect x="4" y="4" width="702" height="422" rx="62" fill="url(#b)" stroke="${PAINTS.red[2]}" stroke-width="8"/><rect x="38" y="38" width="634" height="354" rx="34" fill="#6e1d2c" stroke="${PAINTS.red[2]}" stroke-width="6"/>${lamps.map(([x, y], i) => lamp(x, y, i % 2 === 0, 8)).join('')}`,
  );
};

const card = svg(
  150,
  180,
  ['cream'],
  `<rect x="4" y="4" width="142" height="172" rx="22" fill="url(#a)" stroke="#8a6236" stroke-width="6"/><rect x="12" y="122" width="126" height="48" rx="14" fill="#6b3a1e"/>${lamp(75, 10, false, 8)}`,
);
/**
 * It is 20 larger than a card on each side. Centred over one, the orange frame runs along the
 * card's edge and the lit lamp covers most of the unlit one.
 */
const chosen = svg(
  190,
  220,
  [],
  `<rect x="12" y="12" width="166" height="196" rx="32" fill="none" stroke="#ffe06a" stroke-opacity=".45" stroke-width="20"/><rect x="22" y="22" width="146" height="176" rx="24" fill="none" stroke="#ff8a1f" stroke-width="11"/>${lamp(95, 26, true)}`,
);

/** Nobody knows yet who it will be. */
const riddle = (): string => {
  // The feet are at the origin, so a figure grows upwards from x and y. Smaller figures are drawn
  // first, and the largest overlaps them.
  const man = (x: number, y: number, size: number): string =>
    `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-34 0q-6-40-22-62 8-44 36-46h40q28 2 36 46-16 22-22 62z" fill="#2c1440"/><circle cy="-146" r="48" fill="#2c1440"/><path d="M-40-168a47 47 0 0 1 80 0" fill="none" stroke="#c48be0" stroke-width="6" stroke-linecap="round"/></g>`;
  return picture(520, 230, [
    '<ellipse cx="260" cy="212" rx="240" ry="16" fill="#1d1030" opacity=".35"/>',
    man(80, 206, 0.8) + man(440, 206, 0.8) + man(170, 212, 0.9) + man(350, 212, 0.9) + man(260, 218, 1.08),
    word('?', 260, 122, 130, '#ffe27a', '#7a2d0c', 16),
  ]);
};

const versus = svg(
  190,
  130,
  ['gold'],
  shape('#e4553d', '#87200f', 'M95 4l20 26 34-16-4 32 40 6-28 20 20 28-38-2-8 28-36-18-36 18-8-28-38 2 20-28L5 52l40-6-4-32 34 16z', 5) +
    word('VS', 95, 88, 62, '#fff6d8', '#87200f', 12),
);

/**
 * The card, the frame and the badge are drawn once, when the module loads; the other pictures are
 * drawn anew at each call.
 */
export const raidPictures = (): Record<string, string> =>
  Object.fromEntries(
    Object.entries({
      stage: stage(),
      board: board(),
      card,
      chosen,
      riddle: riddle(),
      versus,
      shadow: picture(150, 44, ['<ellipse cx="75" cy="22" rx="72" ry="20" fill="#2a0f05" opacity=".35"/>']),
    }).map(([name, drawn]) => [`images/uis/monopoly/raid/${name}`, drawn]),
  );
