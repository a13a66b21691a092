// The devices of the halls in their six styles, put together from blocks and tubes that stand on the cells of the hall.
import sample from '../../assets/tables';
import { CDDevice, CDDeviceLevel, CDDeviceSuit } from '../../src/data/excel';
import { fillTables } from '../tables/rows';
import {
  at,
  ball,
  block,
  cabin,
  DARK,
  type Draw,
  face,
  flame,
  HEIGHT,
  heightOf,
  METAL,
  STYLES,
  type Style,
  stripes,
  table,
  tube,
  WATER,
  WIDTH,
} from './blocks';
import { PLANS } from './halls';
import { rigOf, wholeRigs } from './rigs';
import { floorOf, themeOf, wallsOf } from './rooms';
import { box, disc, INK, path, picture } from './scenery';

// ---- families ----

/** Things that lie on the boards, from the back to the front. */
const rack =
  (thing: (u: number, z: number, style: Style) => string): Draw =>
  (style) => [
    block(0.4, 0.5, 0, 3.2, 0.2, 118, style[0]),
    ...[14, 66].flatMap((z) => [block(0.4, 0.7, z, 3.2, 0.8, 7, style[1]), ...[0.8, 1.7, 2.6].map((u) => thing(u, z + 7, style))]),
  ];
/**
 * Each layer starts at the height where the one below ends: 0 to 5, 5 to 6, then 6 to 7. Two
 * devices share this drawing and differ only by name.
 */
const mat: Draw = ([main, second, accent]) => [
  block(0.2, 0.3, 0, 3.6, 2.4, 5, main),
  block(0.5, 0.6, 5, 3, 1.8, 1, second),
  block(1.5, 1.1, 6, 1, 0.8, 1, accent),
];
/**
 * The water lies at height 20, level with the top of the basin, and is inset by 0.4 on each side,
 * which leaves the rim visible. What is passed in `around` is painted last, over rim and water, in
 * the order given.
 */
const pool =
  (...around: ((style: Style) => string)[]): Draw =>
  (style) => [
    block(0.1, 0.1, 0, 3.8, 2.8, 20, style[0]),
    face(WATER, 0, [at(0.5, 0.5, 20), at(3.5, 0.5, 20), at(3.5, 2.5, 20), at(0.5, 2.5, 20)]),
    `<path d="M${at(1.2, 0.9, 20)}l-34 17M${at(2.2, 1.2, 20)}l-26 13M${at(1.4, 2, 20)}l-24 12" stroke="#fff" stroke-width="4" stroke-linecap="round"/>`,
    ...around.map((thing) => thing(style)),
  ];
/**
 * The screen is at depth 1 because the upper block ends there, 0.6 + 0.4. Its heights 72 to 104
 * stay inside that block, which runs from 66 to 110. Further things are painted after the buttons.
 */
const machine =
  (screen: string, ...things: ((style: Style) => string)[]): Draw =>
  (style) => [
    block(0.5, 0.5, 0, 3, 1.4, 66, style[0]),
    block(0.8, 0.6, 66, 2.4, 0.4, 44, style[1]),
    face(screen, 0, [at(1, 1, 72), at(3, 1, 72), at(3, 1, 104), at(1, 1, 104)]),
    ...[1, 1.6, 2.2].map((u, i) => ball(u + 0.2, 1.5, 68, 6, [style[2], '#ffe06a', '#5dbb43'][i])),
    ...things.map((thing) => thing(style)),
  ];

// ---- each device ----

const DEVICES: Record<string, Draw> = {
  ...wholeRigs,
  // Nothing here sorts by depth, so the ring is built in halves: what is behind goes into the list
  // first, what is in front last.
  boxing_ring: ([main, second, accent]) => {
    // The corners go round from the farthest one, 0, to the nearest one, 2; 1 and 3 are at the
    // sides. Height 26 is the top of the canvas, 24 + 2.
    const posts = [at(0.2, 0.2, 26), at(3.8, 0.2, 26), at(3.8, 2.8, 26), at(0.2, 2.8, 26)];
    // One call draws two sides of the ring at height `z`: `from` 0 goes round the far corner, 1
    // round the near one. Both halves end at the same side corners, so they join there.
    const rope = (z: number, from: number, colour: string): string => {
      const [a, b, c] = [
        [at(0.2, 2.8, z), at(0.2, 0.2, z), at(3.8, 0.2, z)],
        [at(0.2, 2.8, z), at(3.8, 2.8, z), at(3.8, 0.2, z)],
      ][from];
      // The same line is drawn twice, 7 wide in ink and 4 wide in colour, which leaves an edge of
      // 1.5 on either side.
      return `<path d="M${a}L${b}L${c}" fill="none" stroke="${INK}" stroke-width="7"/><path d="M${a}L${b}L${c}" fill="none" stroke="${colour}" stroke-width="4"/>`;
    };
    const post = (i: number): string => {
      // `at` gives the point as text, "x y", ready for a path; a rect needs the two numbers apart.
      const [x, y] = posts[i].split(' ').map(Number);
      return `<rect x="${x - 6}" y="${y - 58}" width="12" height="60" rx="5" fill="${second}" stroke="${INK}" stroke-width="3"/>`;
    };
    // The side posts 1 and 3 come after the far ropes and before the near ones, and post 2 closes
    // the list. With another order a rope would cross a post that stands in front of it.
    return [
      block(0, 0, 0, 4, 3, 24, main),
      block(0.3, 0.3, 24, 3.4, 2.4, 2, '#f8ecd2'),
      tube(2, 1.5, 26, 26, 1, accent),
      post(0),
      rope(46, 0, accent),
      rope(66, 0, '#fff'),
      post(1),
      post(3),
      rope(46, 1, accent),
      rope(66, 1, '#fff'),
      post(2),
    ];
  },
  // The arms leave the trunk at different heights, to the left at 58 and to the right at 84. All
  // ink is laid down before the colour, 15 under 9, for an edge of 3.
  wooden_dummy: ([main, second]) => [
    block(1, 0.6, 0, 2, 1.8, 12, second),
    tube(2, 1.5, 12, 21, 104, main),
    stripes(2, (i) => `M${at(2, 1.5, 58 + 26 * i)}l${i ? 46 : -46} 12`, INK, 15),
    stripes(2, (i) => `M${at(2, 1.5, 58 + 26 * i)}l${i ? 46 : -46} 12`, main, 9),
    ball(2, 1.5, 118, 16, second),
  ],
  // The left post is painted before the bags and the right one after them and after the bar. Each
  // bag fills heights 22 to 92, and its chain starts at 92.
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
  // The sign lies at depth 2, the front of the desk (0.6 + 1.4). What stands on the desk starts at
  // 58, where the top plate ends (50 + 8).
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
  // The weights share height 74 with the bar, which fills 70 to 77, and come last so that they
  // cover its ends.
  barbell: ([main, second, accent]) => [
    block(1, 1.1, 0, 2, 0.9, 30, main),
    block(0.9, 1, 30, 2.2, 1.1, 10, second),
    ...[0.6, 3.4].map((u) => block(u, 1, 0, 0.2, 0.2, 74, DARK)),
    block(0.1, 1, 70, 3.8, 0.12, 7, METAL),
    ...[0.2, 3.6].map((u) => ball(u, 1.1, 74, 25, accent) + ball(u, 1.1, 74, 9, METAL)),
  ],
  // This one hangs on the wall instead of standing on the floor. If it is moved, its entry in
  // `HUNG` has to follow, or its icon is no longer centred.
  lamp: ([main, second, accent]) => [
    block(0.3, 0, 62, 3.4, 0.2, 56, DARK),
    ...[0.7, 1.7, 2.7].map((u, i) => {
      // Height 90 is the middle of the board, 62 + 56 / 2, and depth 0.2 is its front. The text
      // from `at` is split because a circle takes its coordinates one by one.
      const [x, y] = at(u + 0.3, 0.2, 90)
        .split(' ')
        .map(Number);
      return `<circle cx="${x}" cy="${y}" r="14" fill="none" stroke="${[main, accent, second][i]}" stroke-width="7"/>`;
    }),
  ],
  // The screen hangs on the other wall, so its face keeps `u` at 0.2 and spreads along the depth.
  // The style's second colour is skipped on purpose by the empty place in the pattern. Its place
  // in `HUNG` depends on these numbers too.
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
  // Only the middle panel has `i % 2` equal to 1 and stands 0.3 nearer, which makes the fold. The
  // faces and knobs repeat the same shift plus the panel's thickness of 0.15, so all three have to
  // change together.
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

  cloth_change: ([main, second, accent]) => [
    block(0.4, 0.5, 0, 3.2, 1.6, 122, second),
    ...[0.5, 2.05].map((u, i) => {
      // Depth 2.1 is the front of the cabin, 0.5 + 1.6. The doors span 0.5 to 1.9 and 2.05 to
      // 3.45, inside the cabin's 0.4 to 3.6.
      const door = [at(u, 2.1, 4), at(u + 1.4, 2.1, 4), at(u + 1.4, 2.1, 112), at(u, 2.1, 112)];
      return face(i ? accent : main, 0, door) + ball(u + 1.15, 2.1, 54, 5, '#ffe06a');
    }),
  ],
  hot_spring_in: pool(([, second]) => block(0.3, 0.2, 20, 0.5, 0.5, 40, second)),
  hot_spring_out: pool(() => ball(0.4, 0.4, 32, 20, METAL) + ball(3.6, 0.3, 28, 14, METAL) + ball(0.3, 2.7, 26, 13, METAL)),
  // The water is a second, flatter tube of radius 70 painted over the tub of 82, so a ring of 12
  // remains as the rim.
  hot_spring_small: ([main]) => [tube(2, 1.5, 0, 82, 40, main), tube(2, 1.5, 38, 70, 1, WATER)],
  // Three streams fall from each head, moved sideways by -9, 0 and 9.
  stand_shower: ([main, second]) => [
    block(0.5, 0.5, 0, 3, 2, 8, second),
    block(0.5, 0.5, 8, 3, 0.15, 116, main),
    ...[1.2, 2.6].flatMap((u) => [tube(u, 0.9, 104, 15, 6, METAL), stripes(3, (i) => `M${at(u, 0.9, 98)}m${i * 9 - 9} 4v52`, WATER, 4)]),
  ],
  // The mirrors lie at depth 0.7, the front of the wall (0.4 + 0.3). For each place the stool and
  // the bowl follow the mirror, as they stand before it.
  sit_shower: ([main, second, accent]) => [
    block(0.4, 0.4, 0, 3.2, 0.3, 74, main),
    ...[1.1, 2.6].flatMap((u) => [
      face('#d5f2fa', 0, [at(u - 0.4, 0.7, 34), at(u + 0.4, 0.7, 34), at(u + 0.4, 0.7, 68), at(u - 0.4, 0.7, 68)]),
      tube(u, 1.8, 0, 19, 22, second),
      tube(u + 0.6, 1.3, 0, 11, 14, accent),
    ]),
  ],
  // The seams run across the whole front at heights 16 to 96; the door is painted after them and
  // covers the part behind it.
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

  supply_depot: rack((u, z, [main, , accent]) => block(u, 0.9, z, 0.6, 0.5, 28, z > 30 ? main : accent)),
};

// ---- in windows ----

const embed = (drawn: string, x: number, y: number, width: number): string =>
  drawn.trim().replace(/width="(\d+)" height="(\d+)"/, (_, w: string, h: string) => {
    // The height follows from the picture's own proportions: 500 by 320 set to a width of 620
    // gives 396.8, rounded to 397. The pattern has no `g` flag, so only the first pair of sizes,
    // that of the outermost svg, is changed; pictures nested inside keep theirs.
    const height = Math.round((width * Number(h)) / Number(w));
    return `x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}"`;
  });

/** A small room without its furniture. */
const CORNER = { name: '', size: 8, originY: 0, pile: [3.5, 3.5], devices: {} } as const;
/**
 * A name found here is drawn as a part of the whole room; any other has to be in `DEVICES`.
 */
const ROOM_PARTS: Partial<Record<string, typeof floorOf>> = { floor: floorOf, wall: wallsOf };

/** A corner of the hall with some of its devices. */
function suitPicture(venue: number, level: number): string {
  // Levels count from 1, styles from 0. The level has to have a style, as there is no check here
  // like the one in `devicePictures`.
  const style = STYLES[level - 1];
  // The plan's own devices are emptied and its size is set to 12, while the rest of the plan is
  // kept.
  const [room, theme] = [{ ...PLANS[venue], devices: {}, size: 12 }, themeOf(venue, style, level)];
  // Rows of the venue without any `usePos` are left out. The first three names in table order fill
  // the three places, so a venue needs at least three, each with an entry in `DEVICES`; later ones
  // are not shown.
  const names = CDDevice.dataMap
    .getValues()
    .flatMap(({ venueId, resName, usePos }) => (venueId === venue && usePos.length ? [resName] : []));
  // The farther place comes first, since the two nearer devices are painted over it where they
  // overlap.
  const places = [
    [170, 50],
    [50, 110],
    [290, 110],
  ];
  // Everything is laid out on 500 by 320 and enlarged as a whole afterwards by 1.24, so a device
  // set 160 wide ends up about 198 wide.
  const drawn = picture(500, 320, [
    `<rect width="500" height="320" fill="${style[1]}"/>`,
    embed(floorOf(room, theme).drawn, -50, 107, 600),
    embed(wallsOf(room, theme).drawn, -50, -78, 600),
    ...places.map(([x, y], i) => embed(picture(WIDTH, HEIGHT, DEVICES[names[i]](style)), x, y, 160)),
  ]);
  return picture(620, 398, [embed(drawn, 0, 0, 620)]);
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

/** Closes the cabin in the picture of a training. */
const cabinDoor = ([, , accent]: Style): string =>
  picture(120, 130, [
    `<rect x="8" y="26" width="104" height="100" rx="22" fill="#bfeaf4" fill-opacity=".3" stroke="${accent}" stroke-width="5"/>`,
  ]);

/** The middle of what hangs on a wall, small and off the middle of its picture. */
const HUNG: Partial<Record<string, readonly [number, number]>> = { lamp: [75, 97], tv: [194, 86] };
/**
 * Applies only to the names in `HUNG`, whose points are measured in the picture before it is
 * enlarged.
 */
const ICON_SCALE = 1.5;

/** In a window such things stand in the middle, and larger. */
function iconOf(name: string, drawn: string): string {
  // Names without an entry keep their picture unchanged.
  const middle = HUNG[name];
  if (!middle) return drawn;
  // The enlarged point must land on the middle of the picture, so its scaled distance is taken
  // from half the side. For the lamp, 75 across becomes 112.5, and x is half of `WIDTH` less that,
  // rounded. `at` here is the coordinate and hides the imported function.
  const [x, y] = middle.map((at, axis) => Math.round([WIDTH, HEIGHT][axis] / 2 - at * ICON_SCALE));
  return picture(WIDTH, HEIGHT, [embed(drawn, x, y, WIDTH * ICON_SCALE)]);
}

/** In a hall, without the room above that it does not fill. */
const cut = (name: string, drawn: string): string =>
  heightOf(name) < HEIGHT ? picture(WIDTH, heightOf(name), [embed(drawn, 0, heightOf(name) - HEIGHT, WIDTH)]) : drawn;

/** For the scenes and for the windows about them. */
export function devicePictures(): Record<string, string> {
  // Has to run before everything below: the loops and `suitPicture` read their rows from these
  // tables.
  fillTables(sample);
  const pictures: Record<string, string> = {};
  for (const { venueId, deviceLevel } of CDDeviceSuit.dataMap.getValues())
    pictures[`images/dynamic_icon/device_suit/${venueId}_${deviceLevel}`] = suitPicture(venueId, deviceLevel);
  for (const [name, content] of Object.entries(GIVEN)) pictures[`images/dynamic_icon/customer_skill/${name}`] = picture(64, 64, [content]);
  // Each row gives an icon for the windows and one or more pictures for the scene, stored under
  // the same venue and level folder.
  for (const { deviceId, level } of CDDeviceLevel.dataMap.getValues()) {
    const row = CDDevice.getData(deviceId);
    const style = STYLES[level - 1];
    // Passes over levels whose device has no row and levels that have no style; a level of 0 also
    // finds none, as its index is -1.
    if (!row || !style) continue;
    const { resName, venueId } = row;
    const folder = `device/venue-${venueId}/level-${level}`;
    const drawRoom = ROOM_PARTS[resName];
    // The scene gets the full room of the venue, the icon only the small `CORNER`, moved down by
    // 60. The `continue` matters: these names would otherwise go on to the check of `DEVICES`.
    if (drawRoom) {
      const theme = themeOf(venueId, style, level);
      pictures[`images/business/${folder}/${resName}`] = drawRoom(PLANS[venueId], theme).drawn;
      pictures[`images/dynamic_icon/${folder}/${resName}`] = picture(WIDTH, HEIGHT, [embed(drawRoom(CORNER, theme).drawn, 0, 60, WIDTH)]);
      continue;
    }
    // Stops the whole run, so that a new device in the tables cannot pass without a drawing.
    if (!DEVICES[resName]) throw new Error(`nobody draws ${resName}`);
    const drawn = picture(WIDTH, HEIGHT, DEVICES[resName](style));
    pictures[`images/dynamic_icon/${folder}/${resName}`] = iconOf(resName, drawn);
    // A device with a rig is stored as the separate pictures of that rig, under their own names.
    // Without one, a single cut picture takes the name of the device. The icon above shows the
    // whole drawing in both cases.
    for (const [name, part] of rigOf(resName, level)?.pictures ?? [[resName, cut(resName, drawn)]])
      pictures[`images/business/${folder}/${name}`] = part;
    // An additional picture beside those just stored; it depends on the style only through the
    // accent colour.
    if (resName === 'simulator_cabin') pictures[`images/business/${folder}/men`] = cabinDoor(style);
  }
  return pictures;
}
