// What appears while devices are used, and what floats through the halls.
import { STYLES } from './blocks';
import { bolt, DUST, GOLD, ICE, moved, n, PINK, rising, round, smoke, spot, spread, star, strip, THUNDER } from './brushes';
import { atlasFiles, type Strip } from './monsters';
import { MALLET } from './rigs';
import { box, disc, filesIn, halo, INK, oneBone, oval, path, picture, repeat, stroke } from './scenery';

/**
 * Phases in this file are counted in whole turns, so 1 stands for a full circle. This factor turns
 * them into radians for Math.sin.
 */
const TURN = 2 * Math.PI;
/**
 * A sine that repeats after 1 instead of after 2π: wave(0.25) is 1, wave(0.75) is -1, and wave(t +
 * 1) equals wave(t). A drawing that adds whole turns to its phase therefore ends as it began, and
 * its loop shows no jump.
 */
const wave = (turn: number): number => Math.sin(TURN * turn);
/**
 * Item i starts i/count ahead of the others, and % 1 sends it back to the start when it passes the
 * end: cycle(0.9, 1, 4) is 1.15 % 1 = 0.15. The remainder keeps the sign in JavaScript, so turn
 * and i must not be negative if the result is to stay from 0 up to 1.
 */
const cycle = (turn: number, i: number, count: number): number => (turn + i / count) % 1;
const bubble = (size: number): string => spot(0, 0, 9 * size, '#fff', ' fill-opacity=".8" stroke="#7fd3ea" stroke-width="2"');

/**
 * The hem is one q curve followed by two t curves, which mirror the control point before them.
 * Thus a single number, between 4 and 16, moves all three scallops: the first and third bow down
 * by as much as the middle one bows up. The face is drawn last, inside the same group, and fades
 * with the cloth.
 */
const sheet = (turn: number, fill: string, face: string): string =>
  `<g opacity=".75">${path(`M-28 30V-12a28 30 0 0 1 56 0V30q-9 ${n(10 + 6 * wave(turn))}-19 0t-18 0-19 0z`, fill, 3)}${face}</g>`;

/**
 * Seven rungs stand 13 apart, from -39 to 39, each a seventh of a turn ahead of the one above. The
 * two beads of a rung mirror each other, so their strands cross where the sine is 0. There the
 * second colour covers the first, because it is drawn later.
 */
const helix = (first: string, second: string): Strip =>
  strip([60, 90], (turn) =>
    repeat(7, (i) => {
      // At turn 0 the top rung has x = 0 and both beads meet. At turn 0.25 it has x = 36, its
      // widest, with the second bead at -36.
      const [x, y] = [36 * wave(turn + i / 7), 13 * i - 39];
      return stroke(`M${n(x)} ${y}H${n(-x)}`, '#fff', 3) + spot(x, y, 6, first) + spot(-x, y, 6, second);
    }),
  );

/**
 * Five chevrons climb from (-36, 32) to (36, -32). The phase is turn / 5, so in one loop a chevron
 * covers a fifth of the way and stops where its neighbour began: the first goes from (-36, 32) to
 * (-21.6, 19.2). That closes the loop; the two fives and the number of chevrons must change
 * together.
 */
const belt = (colour: string): Strip =>
  strip(
    [160, 90],
    (turn) =>
      repeat(5, (i) =>
        moved(36 * (2 * cycle(turn / 5, i, 5) - 1), -32 * (2 * cycle(turn / 5, i, 5) - 1), stroke('M-8-8l16 14', colour, 5)),
      ),
    4,
  );

/**
 * The keys are paths that performanceFiles puts below plist/. In xizao the phase takes i * 3 of 7
 * rather than i, so neighbouring streaks start at 0, 3/7, 6/7, 2/7 and so on and do not fall in a
 * visible row. The lvdai entries are numbered from 1 by the order of STYLES, so moving a style
 * there renames its belt.
 */
const STRIPS: Readonly<Record<string, Strip>> = {
  'device/xizao': strip(
    [130, 170],
    (turn) => repeat(7, (i) => stroke(`M${12 * i - 36} ${n(-50 + 76 * cycle(turn, i * 3, 7))}v14`, '#7fd3ea', 4)) + rising(bubble)(turn),
  ),
  'device/paowenquan': strip(
    [60, 70],
    rising((size) => stroke(`M0 14q${-10 * size}-8 0-16t0-16`, '#fff', 6, 0.8), 3),
    4,
  ),
  'device/luanma': strip(
    70,
    (turn) =>
      oval(0, 0, 46, 38, '#fff', 3) +
      stroke(
        `M0 0${repeat(9, (i) => `Q${n(34 * wave(turn + i * 0.37))} ${n(28 * wave(i * 0.61 - turn))} ${n(20 * wave(i * 0.23 + turn))} ${n(18 * wave(i * 0.83))}`)}`,
        INK,
        3,
      ),
    4,
  ),
  'device/flash_light': strip(
    [90, 150],
    (turn) =>
      `<g opacity="${n(1 - turn)}">${halo(0, -20, 40 - 26 * turn, 30, '#d8b0ff', 1)}${moved(0, -16, `<path d="${star(4, 34, 5)}" fill="#fff"/>`)}</g>`,
    6,
  ),
  'device/bian_shen': strip(
    [70, 100],
    (turn) =>
      halo(0, 0, 46, 46, turn < 0.5 ? PINK[1] : GOLD[1], 1) +
      round(4, (angle) =>
        moved(26 * Math.cos(angle + 3 * turn), 28 * Math.sin(angle + 3 * turn), `<path d="${star(4, 10, 3)}" fill="#fff"/>`),
      ),
    4,
  ),
  'device/electric_shock': strip([200, 240], (turn) => moved(-8, 24, bolt(GOLD, 9 * turn), 38, 0.56), 6),
  'device/wind': strip(
    [340, 200],
    (turn) =>
      repeat(4, (i) =>
        moved(-6 - 34 * cycle(turn, i, 4), 12 * (i % 3) - 12 + 30 * cycle(turn, i, 4), stroke('M4-4q-4 8-11 9', '#fff', 1.8, 0.9)),
      ),
    6,
  ),
  'device/action_dna': helix('#43e0d0', '#f2749f'),
  'device/action_zhusi': helix('#fff', '#c8b6ff'),
  'device/qiu': strip(80, spread(ICE)),
  'device/texiao_1': strip(
    [130, 150],
    rising((size) => spot(0, 0, 6 * size, THUNDER[1]), 7),
  ),
  ...Object.fromEntries(STYLES.map(([, second], i) => [`device/lvdai_${i + 1}`, belt(second)])),
  'business/smoke': strip(
    [380, 260],
    (turn) =>
      round(9, (angle, i) =>
        spot(
          27 * Math.cos(angle),
          22 * Math.sin(angle),
          15 + 3 * wave(turn + i / 3),
          DUST[i % 2],
          ` stroke="${DUST[2]}" stroke-width="1.2"`,
        ),
      ) +
      spot(0, 0, 26, DUST[0]) +
      smoke(DUST, 28)(turn),
    6,
  ),
  'business/venue_mood/ability_no_face': strip([90, 120], (turn) => sheet(turn, '#4d3f7a', oval(6, -12, 14, 18, '#f4f0ff', 2))),
  'business/venue_mood/ability_ghost': strip(100, (turn) =>
    sheet(turn, '#f4f0ff', spot(-9, -12, 4, INK) + spot(11, -12, 4, INK) + oval(1, 3, 5, 6, INK, 0)),
  ),
  'business/venue_mood/ability_shout': strip(
    110,
    (turn) =>
      `<g opacity=".8">${path(star(9, 44 + 3 * wave(turn), 28), '#fff3b0', 3)}${stroke('M-8-16v18M8-16v18M-8 14v1M8 14v1', '#e4553d', 7)}</g>`,
    4,
  ),
};

/**
 * Called with k from 1 to 3, which puts the pictures a third of a turn apart; after the third, the
 * first follows on evenly. The halos stand 60 apart but are given 88 for their reach, so they run
 * together into one bank.
 */
const steam = (k: number): string =>
  picture(420, 200, [repeat(5, (i) => halo(90 + 60 * i, 100 + 22 * wave(k / 3 + i * 0.4), 88, 70, '#ffffff', 0.55))]);

/**
 * The keys become file names. In minxiang the two inner arcs have radius 15, half of the disc's
 * 30, so they meet at its centre (55, 55); the dots at 40 and 70 sit in the middles of these arcs.
 * The bullets are numbered like the belts, but take the third colour of a style.
 */
const EXTRAS = {
  minxiang: picture(110, 110, [
    halo(55, 55, 55, 55, '#ffe06a', 1),
    disc(55, 55, 30, '#fff', 3),
    path('M55 25a30 30 0 0 1 0 60 15 15 0 0 1 0-30 15 15 0 0 0 0-30z', INK, 0),
    disc(55, 40, 4, INK, 0),
    disc(55, 70, 4, '#fff', 0),
  ]),
  paowenquan_1: picture(70, 34, [stroke('M16 3q-14 10 25 12 34-2 24-12', '#fff', 3, 0.9), stroke('M6 10q4 12 34 13', '#fff', 2, 0.6)]),
  dianji_1: picture(150, 150, [halo(75, 75, 75, 75, '#ffe06a', 0.8)]),
  dianji_2: picture(170, 150, [stroke('M30 20l22 26-20 8 24 30M150 16l-20 30 20 6-22 34M70 110l20 10-8 20', '#fff6c8', 7)]),
  ...Object.fromEntries(
    STYLES.map(([, , accent], i) => [
      `bullet_${i + 1}`,
      picture(40, 22, [stroke('M20 7h16M22 15h12', '#fff', 3, 0.8), disc(11, 11, 8, accent, 3)]),
    ]),
  ),
};

/**
 * performanceFiles writes this one drawing under three names, so a change here shows in all of
 * them.
 */
const drop = picture(26, 34, [path('M13 3Q26 22 20 28q-7 6-14 0Q0 22 13 3z', '#9fe4ff', 3)]);

/**
 * Each part is drawn in a picture of its own, with its own origin. Where it goes on the body
 * stands in JOINTS, and what covers what is decided by SPIRITS.
 */
const SPIRIT = {
  shenti: picture(80, 100, [path('M40 4q34 4 32 50l4 40-18-10-18 12-18-12-18 10 4-40Q6 8 40 4z', '#4d4470', 4)]),
  tou: picture(50, 50, [
    oval(25, 25, 20, 21, '#f4f0e6', 3),
    disc(17, 23, 5, INK, 0),
    disc(32, 23, 5, INK, 0),
    stroke('M19 38v-4M25 39v-5M31 38v-4', INK, 2),
  ]),
  shou: picture(26, 44, [path('M6 3h14l3 26H3z', '#4d4470', 3), disc(13, 34, 7, '#f4f0e6', 3)]),
  dao: picture(80, 110, [box(62, 8, 7, 98, '#9a6238', 3, 3), path('M68 10Q24-4 4 36q30-18 64-10z', '#dfe8f0', 3)]),
  shetou: picture(14, 26, [path('M2 2h10v16q-5 10-10 0z', '#f2749f', 2)]),
  weiba: picture(50, 30, [stroke('M4 6q20 26 38 6', INK, 6), path('M36 6l12-3-2 14z', '#e4553d', 2)]),
  fei: picture(60, 44, [path('M4 40Q10 2 56 4q-12 10-4 20-14-2-18 10-14-6-30 6z', '#7a58b8', 3)]),
  feng: picture(70, 30, [stroke('M4 8h44q14 0 10-5M14 20h50', '#fff', 4, 0.7)]),
};

/** Its parts by number, from the back to the front. */
const SPIRITS: Readonly<Record<number, readonly string[]>> = {
  2: ['weiba', 'dao', 'shenti', 'tou', 'shetou'],
  3: ['dao', 'shenti', 'tou'],
  4: ['feng', 'fei', 'dao', 'zuoshou', 'shenti', 'tou', 'youshou'],
  5: ['zuoshou', 'shenti', 'tou', 'youshou'],
  6: ['zuoshou', 'shenti', 'tou', 'youshou'],
};
/**
 * Each name that SPIRITS lists needs an entry here. The index type is string, so a missing one may
 * pass the type check and would put the word undefined into the layout. Both hands have entries,
 * although they share one picture.
 */
const JOINTS: Readonly<Record<string, string>> = {
  shenti: '@0,0',
  tou: '@-4,22',
  shetou: '@-4,6 anchor=0.5,1',
  weiba: '@26,-26 anchor=0,0.8',
  dao: '@-36,-10 anchor=0.8,0.3',
  fei: '@18,0 anchor=0,0.1',
  feng: '@74,-10',
  zuoshou: '@-32,4 anchor=0.5,1',
  youshou: '@24,2 anchor=0.5,1',
};

/**
 * The lines keep the order of parts, and so carry the order from back to front into the layout.
 * The empty last element ends the text with a line break.
 */
function spiritLayout(number: string, parts: readonly string[]): string {
  // zuoshou and youshou both end in shou and get that single picture, while shetou ends in tou and
  // keeps its own. A new part whose name ends in shou would get the hand as well.
  const lines = parts.map((part) => `    ${part} ${JOINTS[part]} sprite:images/business/gravity/${part.endsWith('shou') ? 'shou' : part}`);
  return [
    '// A spirit of the gravity chamber. tools/art/performances.ts writes it.',
    `gravity_si_shen_${number} 80x70`,
    '  body scale=0.7',
    ...lines,
    '',
  ].join('\n');
}

export function performanceFiles(): Record<string, string> {
  // Keys are time, value and easing. The lift from 8 to 20 takes 0.3, the blow down to -24 half as
  // long, and the return ends at 8 again so that a repeat has no jump. The last time, 0.8, matches
  // the 0.8 handed to oneBone below; change both together.
  const blow = {
    angle: [
      [0, 8],
      [0.3, 20, 'sineOut'],
      [0.45, -24, 'quadIn'],
      [0.8, 8, 'sineInOut'],
    ],
  };
  // scaleY runs from 1 through 0 to -1 and back, which folds the rope flat and turns it over. The
  // two equal keys hold y at 170 meanwhile. Here the last time matches the 0.5 given to oneBone.
  const skip = {
    scaleY: [
      [0, 1],
      [0.25, -1, 'sineInOut'],
      [0.5, 1, 'sineInOut'],
    ],
    y: [
      [0, 170],
      [0.5, 170],
    ],
  };
  // Everything is spread into one object by path, so of two equal paths the later silently wins.
  // The first argument of oneBone is the path of a drawing without .svg; mallet.svg and rope.svg
  // are written beside their skeletons under those names. Both Chui files share the mallet and its
  // movement.
  return {
    ...Object.fromEntries(Object.entries(STRIPS).flatMap(([group, frames]) => atlasFiles(`plist/${group}`, frames))),
    ...filesIn('images/dynamic_icon/device_extra', EXTRAS),
    ...filesIn('images/dynamic_icon/emoji', { liuhan_1: drop, liuhan_2: drop, liuhan_3: drop }),
    ...filesIn('images/business/venue/bath_room', Object.fromEntries([1, 2, 3].map((k) => [`wenquan_wuqi_${k}`, steam(k)]))),
    ...filesIn('images/battle/com', { shadow: picture(400, 150, [oval(200, 75, 196, 72, INK, 0)]) }),
    ...filesIn('images/business/gravity', SPIRIT),
    ...Object.fromEntries(
      Object.entries(SPIRITS).map(([number, parts]) => [
        `prefabs/business/gravity/gravity_si_shen_${number}.ui`,
        spiritLayout(number, parts),
      ]),
    ),
    'device/duantiji/mallet.svg': picture(60, 200, [moved(30, 100, MALLET)]),
    ...Object.fromEntries(
      [1, 2].map((k) => [`device/duantiji/Chui_0${k}.skel.json`, oneBone('device/duantiji/mallet', [60, 100], '04_Duanti', 0.8, blow)]),
    ),
    'customer/Tiaoshen/rope.svg': picture(300, 300, [stroke('M20 296Q-10 10 150 10t130 286', '#e4553d', 11)]),
    'customer/Tiaoshen/Tiaosheng.skel.json': oneBone('customer/Tiaoshen/rope', [300, 440], '24_Tiaosheng', 0.5, skip, [0, 130]),
  };
}
