// What lives on and around the mansion: its sky, its animals, the desk, the lights of the night and the tools that build it.
import { box, disc, filesIn, halo, INK, lantern, oneBone, oval, path, picture, repeat, scatter, stroke } from './scenery';

/**
 * Goes to filesIn and also into the path by which the crawling skeleton finds its lizard, so both
 * follow when it changes.
 */
const FOLDER = 'images/business/mansion';
/**
 * These colours run through the sky, the animals and the things alike, so a change here shows in
 * all three groups.
 */
const GOLD = '#f3b545';
const RED = '#e4553d';
const GREEN = '#5fae54';
/**
 * Tints glow, floor_light, room_light and window_light; the two lights of the door have colours of
 * their own.
 */
const WARM = '#ffd27a';

/**
 * The eyes lie at x - apart and x + apart, so apart is half the distance between them: 10 puts
 * them 20 from each other.
 */
const eyes = (x: number, y: number, apart: number, r = 3.5): string => disc(x - apart, y, r, INK, 0) + disc(x + apart, y, r, INK, 0);
/**
 * What stands in more comes after the translation in the same list and so acts on the drawing
 * first. It scales or turns about the drawing's own 0, 0, and the result is then moved to x, y.
 */
const placed = (x: number, y: number, drawn: string, more = ''): string => `<g transform="translate(${x} ${y}) ${more}">${drawn}</g>`;
const blossom = (x: number, y: number, colour: string): string => disc(x, y, 8, colour, 3) + disc(x, y, 2.5, GOLD, 0);

// ---- the sky ----

const cloud = (k: number): string =>
  picture(340, 150, [
    `<g fill="#fff" opacity=".92"><rect x="${14 + 8 * k}" y="92" width="${310 - 14 * k}" height="50" rx="25"/>${repeat(3, (i) => `<circle cx="${100 + 68 * i}" cy="${92 - 8 * ((i + k) % 3)}" r="${36 + 9 * ((i + k) % 3)}"/>`)}</g>`,
    stroke('M70 128h90M190 128h50', '#d5e6fa', 9),
  ]);

/**
 * The order is that of painting: the darkness, which fades to nothing at the lower edge, then the
 * stars, and last the moon over its own halo. The gradient has to keep the id that the path after
 * it asks for.
 */
const stars = picture(700, 540, [
  '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#101a52" stop-opacity=".92"/><stop offset=".55" stop-color="#2a2a70" stop-opacity=".7"/><stop offset="1" stop-color="#4a3a80" stop-opacity="0"/></linearGradient><path d="M0 0h700v540H0z" fill="url(#a)"/>',
  repeat(110, (i) => `<circle cx="${scatter(i, 700)}" cy="${scatter(i, 421)}" r="${0.8 + scatter(i, 3) * 0.5}" fill="#fff"/>`),
  halo(200, 80, 60, 60, '#fff6c8', 0.7),
  '<path d="M206 54a27 27 0 1 0 18 40 22 22 0 0 1-18-40z" fill="#fffbe0"/>',
]);

/**
 * The four clouds differ by k alone. For k = 1 the base starts at 22 and is 296 wide, and the
 * puffs have radii of 45, 54 and 36. The pattern of the puffs repeats after three, so cloud 4 has
 * those of cloud 1 on a narrower base, 254 wide. The puffs end between 128 and 130, above the
 * lower edge of the base at 142, so the underside stays flat. The space and the brackets belong to
 * the names.
 */
const SKY = {
  'back/star': stars,
  ...Object.fromEntries([1, 2, 3, 4].map((k) => [`back/back_cloud (${k})`, cloud(k)])),
  'back/back_plane': picture(300, 100, [
    stroke('M190 56h100M200 68h60', '#fff', 7, 0.6),
    path('M8 58q20-24 60-24h84l22-26h18l-8 40q0 24-40 26H40Q10 74 8 58z', '#fff', 4),
    path('M76 58h44l22 36h-22z', RED, 4),
    repeat(4, (i) => disc(48 + 22 * i, 48, 5, '#8fd0f0', 2)),
  ]),
  'back/back_meteorite': picture(220, 220, [
    path('M6 6l190 124-66 66z', '#ffb02e', 0),
    path('M60 60l124 84-40 40z', '#fff3b0', 0),
    disc(168, 168, 42, '#8a6a5a'),
    disc(156, 160, 9, '#6a4a40', 0),
    disc(182, 184, 7, '#6a4a40', 0),
  ]),
  'skin/def/back_fly_car': picture(200, 100, [
    halo(30, 66, 30, 16, '#7fe0ff', 1),
    path('M70 46q8-36 44-36t42 36z', '#bfeaf4', 4),
    disc(112, 34, 12, '#ffd2aa', 3),
    path('M36 46h130q28 4 28 22t-30 18H56Q36 84 36 46z', RED, 4),
    disc(180, 64, 6, '#ffe9a8', 3),
  ]),
  'skin/dragon_boat/back_fly_boat': picture(240, 110, [
    repeat(3, (i) => disc(70 + 42 * i, 52, 13, '#ffd2aa', 3)),
    path('M8 30q14 34 50 34h120q14-4 14-40l40 6-6 20-14 2q0 46-40 46H60Q14 94 8 30z', GREEN, 4),
    disc(212, 34, 3, INK, 0),
    stroke('M56 80h120', GOLD, 6),
  ]),
};

// ---- animals and plants ----

const CAT = [
  oval(55, 128, 48, 9, RED),
  path('M20 124q-10-50 14-62h42q24 12 14 62z', '#fffaf0', 4),
  path('M18 40l2-32 24 14h22L90 8l2 32q4 34-37 34T18 40z', '#fffaf0', 4),
  path('M25 18l10 7-10 6zM85 18l-10 7 10 6z', '#ffb0b8', 0),
  stroke('M32 46q7-8 14 0M64 46q7-8 14 0M47 57q4 5 8 0 4 5 8 0M10 52l14 2M100 52l-14 2', INK, 3),
  stroke('M32 72q23 12 46 0', RED, 7) + disc(55, 82, 6, GOLD, 3),
  oval(46, 106, 14, 18, GOLD, 3) + box(41, 101, 10, 10, '#fff3b0', 1, 2),
];

/**
 * Drawn around 0, 0, from 52 above to 44 below, so that the scale leaves the middle where it was
 * put. In LIFE it stands at 66 with a scale of 1.1 and reaches from about 9 to 114 in a picture
 * 120 high.
 */
const dumpling = (x: number, y: number, scale: number): string =>
  placed(
    x,
    y,
    path('M0-52q10 0 44 74 4 22-44 22t-44-22Q-10-52 0-52z', '#fffaf0', 4) +
      path('M-38 8L30 42q-76 8-74-20zM38 8L-20 43q66 4 64-21z', GREEN, 4) +
      eyes(0, -8, 10) +
      stroke('M-4 2q4 4 8 0', INK, 3),
    `scale(${scale})`,
  );

/**
 * The legs come first, so that the body, which reaches down to 54, covers their upper ends at 52.
 * The colour is all that differs between the birds of the two skins.
 */
const bird = (colour: string): string =>
  picture(70, 64, [
    stroke('M30 52v10M40 52v10', INK, 3),
    path('M4 22l16 8q2-24 24-24t16 26q-2 22-26 22Q12 52 4 22z', colour, 4),
    path('M59 20l10 4-10 5z', GOLD, 2),
    disc(49, 20, 3, INK, 0),
    stroke('M22 36q10 12 22 0', INK, 3),
  ]);

/**
 * Place and length of the stems do not depend on isInBloom, so the open and the locked picture
 * match stem for stem and can replace each other. The numbers 2 and 3 in the names in LIFE do not
 * enter the drawing either.
 */
const vine = (isInBloom: boolean): string =>
  picture(1020, 110, [
    repeat(12, (i) => {
      // Six stems stand on the left, from 20 to 170, and six on the right, from 850 to 1000; the
      // middle stays free. The blossom hangs at length + 6 with a radius of 8, so a length above
      // 96 would push it out of the 110 of the picture.
      const [x, length] = [i < 6 ? 20 + 30 * i : 670 + 30 * i, 34 + scatter(i, 56)];
      // Leaves alternate left, right, left. A length of 60 puts them at 14, 34 and 54, above the
      // end of the stem at 64, so they follow when the stem is longer or shorter.
      const leaves = repeat(3, (k) => oval(x + (k % 2 ? 8 : -8), 14 + (k * length) / 3, 11, 7, isInBloom ? GREEN : '#a89a5a', 2));
      return (
        stroke(`M${x} 4v${length}`, INK, 3) + leaves + (isInBloom ? blossom(x, length + 6, ['#ff8fa8', '#c08ff0', '#fff'][i % 3]) : '')
      );
    }),
  ]);

/**
 * The body is one curve drawn three times: a dark line of 36, a red one of 27 that leaves 4.5 of
 * it on each side, and a stripe of 7. The three paths have to stay the same. The curve ends at 430
 * and the head, painted later, begins at 420 and covers the end.
 */
const dragon = picture(520, 130, [
  stroke('M20 70q60-70 120 0t120 0 120 0q20-20 50-20', INK, 36) +
    stroke('M20 70q60-70 120 0t120 0 120 0q20-20 50-20', RED, 27) +
    stroke('M20 70q60-70 120 0t120 0 120 0q20-20 50-20', GOLD, 7),
  path('M436 30l-14-24 30 16z', GOLD, 3) +
    path('M420 40q24-26 56-8l36 12-4 18-30 2 22 14q-70 18-80-38z', RED, 4) +
    disc(462, 42, 7, '#fff', 3),
]);

/**
 * The name lizard is also used by the crawling skeleton in ornamentFiles, so the two have to
 * change together. The lizard is drawn lying along x and then tilted by 36 degrees about its
 * middle. The three dragons share one picture.
 */
const LIFE = {
  chomper: picture(130, 170, [
    stroke('M64 166q-14-44 2-84', INK, 15) + stroke('M64 166q-14-44 2-84', GREEN, 8),
    path('M60 140q-40 4-52-28 38-8 52 28zM62 128q22-32 56-18-16 30-56 18z', GREEN, 4),
    path('M72 52l46-26Q96-6 54 8 16 26 26 66q16 38 62 26 26-8 32-26z', '#c0508f', 4),
    path('M84 45l8 9 4-16 8 8 4-14M86 56l4-4 6 7 6-5 6 8', '#fff', 2) + disc(50, 34, 7, '#ffd0e8', 0) + disc(46, 62, 5, '#ffd0e8', 0),
  ]),
  flower_pot: picture(90, 60, [path('M12 16h66l-9 40H21z', '#c9703f', 4), box(5, 4, 80, 16, '#e08a4a', 5, 4)]),
  fly: picture(26, 22, [oval(8, 7, 6, 5, '#e6f4ff', 2), oval(18, 7, 6, 5, '#e6f4ff', 2), oval(13, 14, 7, 5, INK, 0)]),
  lizard: picture(100, 80, [
    placed(
      50,
      40,
      stroke('M-16-14l8 14-8 14M20-14l-8 14 8 14', INK, 8) +
        stroke('M-16-14l8 14-8 14M20-14l-8 14 8 14', '#8fcf5a', 4) +
        path('M-52 8q20-20 36-15 20-4 40 0 20-6 22 7-2 13-22 7-20 4-40 0-16-8-36 1z', '#8fcf5a', 3) +
        disc(36, -4, 2, INK, 0) +
        disc(36, 4, 2, INK, 0),
      'rotate(-36)',
    ),
  ]),
  cat: picture(110, 140, CAT),
  cat_hand: picture(30, 54, [box(4, 3, 22, 48, '#fffaf0', 11, 4), disc(15, 16, 5, '#ffb0b8', 0)]),
  dumpling: picture(110, 120, [dumpling(55, 66, 1.1)]),
  'skin/def/bird': bird('#6fb8f0'),
  'skin/dragon_boat/bird': bird('#fffaf0'),
  'skin/dragon_boat/bg/watermelon': picture(220, 110, [
    oval(60, 60, 54, 44, GREEN),
    stroke('M36 24q-16 36 0 72M62 18v84M86 24q16 36 0 72', '#2f7a45', 7),
    path('M116 56h98a49 49 0 0 1-98 0z', GREEN, 4),
    path('M124 56h82a41 39 0 0 1-82 0z', '#ff6a6a', 0),
    repeat(3, (i) => disc(146 + 19 * i, 70 + 6 * (i % 2), 2.5, INK, 0)),
  ]),
  ...Object.fromEntries(
    [2, 3].flatMap((k) => [true, false].map((isOpen) => [`mansion/skin_def/vegetation_${k}_${isOpen ? 'open' : 'lock'}`, vine(isOpen)])),
  ),
  ...Object.fromEntries([1, 2, 3].map((k) => [`mansion/skin_dragon_boat/dragon_${k}_open`, dragon])),
};

// ---- things ----

const desk = (wood: string): string =>
  picture(170, 190, [
    box(18, 40, 9, 100, '#8a4a2c', 2, 4) + box(143, 40, 9, 100, '#8a4a2c', 2, 4),
    repeat(5, (i) => path(`M${5 + 32 * i} 36h32v12q-16 20-32 0z`, i % 2 ? '#fff6e2' : wood, 4)),
    path('M5 38L28 6h114l23 32z', wood, 4),
    box(12, 126, 146, 58, wood, 6) + box(4, 116, 162, 16, GOLD, 6, 4) + box(40, 140, 90, 36, '#7a2d0c', 8, 3),
    path('M124 115a11 13 0 0 1 22 0z', '#ffe06a', 3),
  ]);

/**
 * The trough is painted last and starts at 38, so it hides the lower edge of the bush at 40. The
 * lower blossoms, at 30 with a radius of 8, just reach its rim.
 */
const planter = picture(130, 70, [
  path('M12 40q-6-26 20-26 12-14 32-6 22-8 34 6 26 0 20 26z', GREEN, 4),
  repeat(5, (i) => blossom(24 + 21 * i, 22 + 8 * (i % 2), ['#ff8fa8', '#ffd35a', '#fff'][i % 3])),
  box(6, 38, 118, 28, '#d9cbb5', 6, 4),
]);

/**
 * The string starts at 72, right below the oval, which ends at 38 + 33 = 71.
 */
const balloon = (colour: string): string =>
  picture(64, 140, [stroke('M32 72q-10 30 2 64', INK, 2), oval(32, 38, 27, 33, colour), stroke('M18 30q2-12 12-16', '#fff', 5, 0.7)]);

/**
 * Some shapes rest on sums that have to stay in step. Each tooth of the saw goes 12 to the left
 * and 1 down, so nine lead from 146 to 38, where the handle, painted later, hides the end. On
 * die_floor each tile is 31 wide above and 36 below, and the slant grows by 5 from tile to tile,
 * so neighbours meet along the whole edge: the first ends below at 43, where the second begins.
 * The petals of the ribbon are 1.047 apart, a sixth of a circle in radians.
 */
const THINGS = {
  'skin/def/desk': desk('#c9472f'),
  'skin/dragon_boat/desk': desk('#3f9a5a'),
  clerk: picture(64, 70, [
    stroke('M32 16V6', INK, 3),
    disc(32, 6, 4, RED, 2),
    box(14, 50, 36, 20, '#aebfce', 8, 4),
    box(6, 14, 52, 40, '#e8edf3', 15, 4),
    box(13, 22, 38, 22, '#2a3a5a', 9, 0),
    stroke('M20 36q4-8 8 0M36 36q4-8 8 0', '#7ff0ff', 3),
  ]),
  planter,
  mosaic: picture(620, 150, [
    `<ellipse cx="310" cy="75" rx="300" ry="68" fill="#f8ebcb" stroke="#d4b684" stroke-width="7"/><ellipse cx="310" cy="75" rx="236" ry="48" fill="none" stroke="#e3b87a" stroke-width="12" stroke-dasharray="26 14"/>`,
  ]),
  hanging_lantern: picture(64, 96, [lantern(32, 22, 0.9)]),
  pipe: picture(90, 1400, [
    stroke('M6 14h50v1350l24 24', INK, 24),
    stroke('M6 14h50v1350l24 24', '#8fa3b8', 15),
    repeat(7, (i) => box(40, 90 + 190 * i, 32, 14, '#5d6f80', 4, 4)),
  ]),
  die: picture(110, 110, [
    box(10, 10, 90, 90, '#fffaf0', 20),
    disc(55, 55, 10, RED, 0),
    repeat(4, (i) => disc(32 + 46 * (i % 2), 32 + 46 * (i >> 1), 8, '#2f5f9a', 0)),
  ]),
  die_foot: picture(150, 70, [path('M14 22h122l8 42H6z', '#7b5bb0'), oval(75, 22, 61, 15, '#c8b6ff')]),
  die_floor: picture(230, 50, [
    repeat(6, (i) => path(`M${22 + 31 * i} 6h31l${(i - 2) * 5} 38h-36z`, [RED, GOLD, GREEN, '#4f9fd8'][i % 4], 3)),
  ]),
  ribbon: picture(280, 200, [
    box(4, 80, 272, 40, RED, 6),
    path('M140 100l-46 90 30-8 16 12 16-12 30 8z', '#c9372f'),
    repeat(6, (i) => disc(Math.round(140 + 30 * Math.cos(i * 1.047)), Math.round(100 + 30 * Math.sin(i * 1.047)), 24, '#f0664a', 4)),
    disc(140, 100, 20, GOLD, 4),
  ]),
  balloon_1: balloon('#ff8fa8'),
  balloon_2: balloon('#ffd35a'),
  balloon_3: balloon('#7fd3ea'),
  up_arrow: picture(50, 56, [path('M25 4l21 24H35v24H15V28H4z', '#7fdb53', 4)]),
  saw: picture(150, 60, [
    path(`M40 10L146 22v14${'l-6 10-6-9'.repeat(9)}z`, '#dfe8f0', 4),
    box(4, 6, 40, 46, '#c98d4b', 12, 4),
    box(15, 18, 14, 22, '#7a4a2a', 6, 3),
  ]),
  blade: picture(120, 44, [path('M44 18l72 2q-24 14-72 8z', '#dfe8f0', 4), oval(24, 22, 20, 14, RED), oval(24, 22, 9, 5, '#fff', 3)]),
  clock: picture(48, 48, [disc(24, 24, 20, '#fffaf0', 5)]),
  clock_hand: picture(8, 18, [stroke('M4 3v13', RED, 4)]),
  line_0: picture(50, 20, [box(3, 4, 44, 12, '#c98d4b', 2, 3)]),
  line_1: picture(36, 36, [path('M18 3l4 11 11 4-11 4-4 11-4-11-11-4 11-4z', '#ffe37a', 3)]),
  line_2: picture(36, 24, [box(3, 3, 30, 18, '#d2743f', 3, 3)]),
};

// ---- after dark ----

const LIGHTS = {
  glow: picture(200, 200, [halo(100, 100, 100, 100, WARM, 0.75)]),
  floor_light: picture(320, 90, [halo(160, 45, 160, 45, WARM, 0.55)]),
  door_light: picture(112, 172, [`<rect x="4" y="4" width="104" height="166" rx="8" fill="none" stroke="#fff6c8" stroke-width="5"/>`]),
  door_lamp: picture(60, 30, [halo(30, 15, 30, 15, '#7fff9a', 1), box(18, 10, 24, 10, '#b8ffc4', 5, 2)]),
  room_light: picture(296, 440, [halo(148, 290, 148, 170, WARM, 0.6), repeat(5, (i) => halo(40 + 54 * i, 132, 20, 20, '#fff6c8', 1))]),
  window_light: picture(200, 280, [halo(100, 140, 100, 140, WARM, 0.7)]),
};

/**
 * The groups are merged into one object, so a name used in two of them would keep only the later
 * picture. What is added after them stands outside FOLDER and spells out its whole path and
 * ending. The crawl starts and ends at -7 degrees, so it can repeat without a jerk. The glove
 * grows from a tenth to 1.1 within 0.12 seconds, settles at 1, holds until 1.2 and is gone at 1.6.
 */
export const ornamentFiles = (): Record<string, string> => ({
  ...filesIn(FOLDER, { ...SKY, ...LIFE, ...THINGS, ...LIGHTS }),
  'mansion/bi_hu/Bihu.skel.json': oneBone(`${FOLDER}/lizard`, [70, 40], 'crawl', 0.24, {
    angle: [
      [0, -7],
      [0.12, 7],
      [0.24, -7],
    ],
  }),
  // A boxing glove on the roof sends meteors back.
  'mansion/quan_tao/glove.svg': picture(150, 220, [
    stroke('M75 216l-22-16 44-18-44-18 44-18-22-14', '#8fa3b8', 9),
    box(46, 104, 58, 30, '#fffaf0', 8),
    path('M40 108Q10 90 22 44 40 2 88 8q46 12 38 60 14 26-16 40z', RED),
    stroke('M42 48q10-20 36-22', '#fff', 7, 0.6),
  ]),
  'mansion/quan_tao/Quantao_01.skel.json': oneBone(
    'mansion/quan_tao/glove',
    [150, 220],
    'punch',
    1.6,
    {
      scaleY: [
        [0, 0.1],
        [0.12, 1.1, 'quadOut'],
        [0.3, 1],
        [1.2, 1],
        [1.6, 0],
      ],
    },
    [0, 110],
  ),
});
