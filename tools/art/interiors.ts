// The rooms of the street's shops, as their owner sees them from the door: the wall with what is sold there, and the floor up to
// his feet. Names, buttons and clocks lie on the upper part of the wall, so nothing that counts hangs there.
import { E_BIZStreetBuilding } from '../../src/shared/enums';
import { SIGNS } from './attributes';
import { STYLES } from './blocks';
import { PLANS } from './halls';
import { themeOf } from './rooms';
import { box, disc, halo, INK, lantern, oval, path, picture, repeat, stroke } from './scenery';
import { SHOPS } from './street';

/**
 * Only the part that narrow displays show. With a wing on either side the picture is 750 + 2 × 125
 * = 1000 wide, and x runs from -125 to 875 in everything drawn here until `room` shifts it.
 */
const [WIDTH, HEIGHT] = [750, 1700];
/** Wide displays show so much more of a shop or a hall on either side. */
const WING = 125;
/** Where the wall meets the floor, and the line on which the furniture stands. */
const [SKIRT, STAND] = [430, 466];
/**
 * Height of the panelling, measured up from the skirting: it covers the wall from 346 to 430.
 */
const DADO = 84;
/** Lines of the floor meet there. */
const VANISHING = -260;

/**
 * The rug's colour returns in the lambrequin below the ceiling and in the seal on the wall, so it
 * has to stand out against both.
 */
interface Room {
  readonly wall: string;
  readonly dado: string;
  readonly floor: string;
  readonly rug: string;
  /** Stand on their origins, 240 wide and 230 high at the most. */
  readonly left: string;
  readonly right: string;
  /**
   * Chequered tiles with lines across; without it the floor gets long boards with a few darker
   * pieces.
   */
  readonly tiled?: boolean;
}

/**
 * The scale stands after the shift, so a drawing grows around its own origin and its foot stays at
 * the given point.
 */
const at = (x: number, y: number, drawn: string, scale = 1): string =>
  `<g transform="translate(${x} ${y})${scale === 1 ? '' : ` scale(${scale})`}">${drawn}</g>`;
/**
 * A surface without an outline. The colour may also be a reference such as `url(#u)`, which is how
 * `room` lays its shadows.
 */
const plain = (d: string, colour: string, opacity = 1): string => `<path d="${d}" fill="${colour}" fill-opacity="${opacity}"/>`;
const BRIGHT = ['#f0664a', '#ffc63d', '#4fb0ea', '#7cc95a', '#c58cf0'];
/**
 * Starts over after five colours: `bright(7)` is the third. The number must not be negative, since
 * the remainder would be too and would find no colour.
 */
const bright = (i: number): string => BRIGHT[i % BRIGHT.length];

// ---- what stands on shelves, each on its origin and 40 wide ----

type Ware = (colour: string) => string;
/**
 * Wares stand with their foot on y = 0 and rise into negative y, so a shelf only needs to move
 * them to the height of its board. The given colour goes to the main part; labels and metal keep
 * theirs.
 */
const bottle: Ware = (c) =>
  path('M-10 0v-28q0-9 6-13v-11h8v11q6 4 6 13V0z', c, 3) + stroke('M-4-8v-18', '#fff', 3, 0.7) + box(-10, -20, 20, 10, '#fff3d6', 0, 2);
const volume: Ware = (c) =>
  box(-18, -44, 12, 44, c, 2, 3) + box(-6, -50, 12, 50, '#fff3d6', 2, 3) + box(6, -40, 12, 40, c, 2, 3) + stroke('M-1-38h2', c, 4);
const ball: Ware = (c) => disc(0, -18, 17, c, 3) + stroke('M-17-18h34M0-35v34M-11-30q10 12 0 24M11-30q-10 12 0 24', INK, 2);
const pot: Ware = (c) => path('M-14 0q-8-20 2-30h24q10 10 2 30z', c, 3) + box(-11, -37, 22, 8, '#fff3d6', 3, 3);
const helmet: Ware = (c) =>
  path('M0-34q-2-12 12-12-2 8-6 12z', c, 3) + path('M-15 0v-18q0-18 15-18t15 18V0H6v-13H-6V0z', '#cfd9e2', 3) + stroke('M0-34v14', c, 4);
const shield: Ware = (c) => path('M-15-40q15 6 30 0v18Q14-6 0 0-14-6-15-22z', c, 3) + stroke('M0-34v26M-9-24H9', '#fff3d6', 4);

/**
 * Needs at least one ware. Boards lie at -150, -82 and -14, with five wares on each, 39 apart. The
 * first three are of one kind and the last two of the next, and every row starts one kind further
 * on: with bottle and pot the top row has three bottles and two pots, the middle one three pots
 * and two bottles. The colours move on by two per row, so the same one does not stand right above
 * itself. The board is drawn after its wares and covers their feet.
 */
const shelf = (wood: string, ...wares: readonly Ware[]): string =>
  plain('M-112 4h236v10h-236z', INK, 0.2) +
  box(-112, -226, 224, 228, wood, 8, 5) +
  plain('M-100-212h200v204h-200z', INK, 0.42) +
  repeat(
    3,
    (row) =>
      repeat(5, (i) => at(-78 + 39 * i, -150 + 68 * row, wares[(row + (i > 2 ? 1 : 0)) % wares.length](bright(i + 2 * row)), 0.98)) +
      box(-104, -150 + 68 * row, 208, 9, wood, 3, 3),
  ) +
  box(-120, -236, 240, 16, wood, 6, 4);

/**
 * Reaches 64 to either side of its origin, so the arcade can stand two of them side by side in the
 * place of one piece of furniture. The glow comes before the box of the screen and therefore shows
 * around it, not on it.
 */
const cabinet = (colour: string, screen: string): string =>
  path('M-54 0V-92l-10-18v-84q0-14 14-14H50q14 0 14 14v84l-10 18V0z', colour, 5) +
  box(-52, -198, 104, 24, '#ffe06a', 6, 3) +
  stroke('M-34-186h68', '#e4553d', 7) +
  halo(0, -134, 76, 56, screen, 0.7) +
  box(-46, -166, 92, 62, '#1b2147', 8, 4) +
  stroke('M-30-122h14v-14h14v-12h16M22-126h.1M30-150h.1M-30-152h.1', screen, 7) +
  path('M-62-96H62l-8 22H-54z', '#fff3d6', 4) +
  stroke('M-30-84v-16', INK, 5) +
  disc(-30, -102, 8, '#e4553d', 3) +
  disc(12, -85, 6, '#4fb0ea', 2) +
  disc(32, -85, 6, '#7cc95a', 2) +
  box(-22, -50, 44, 34, INK, 5, 0) +
  box(-14, -42, 28, 5, '#ffe06a', 2, 0);

/**
 * Both tongues are placed and scaled together, so the bright one stays inside the red one at any
 * size.
 */
const flame = (x: number, y: number, scale: number): string =>
  at(
    x,
    y,
    path('M0 0q-22-8-18-28 3-12 12-20 0 10 6 12 0-18 14-28-2 14 6 24 10 30-20 40z', '#f0664a', 3) +
      plain('M0-2q-11-5-9-17 4-8 10-13 2 12 8 14 3 12-9 16z', '#ffd35a'),
    scale,
  );

/** The tools of a trade on a board, and the bench below it. */
const bench =
  box(-112, -226, 224, 120, '#c98d4b', 8, 4) +
  repeat(24, (i) => disc(-92 + 26 * (i % 8), -206 + 36 * Math.floor(i / 8), 2.5, '#7a4a24', 0)) +
  at(-104, -224, `<g transform="scale(1.5)">${path(SIGNS.tools, '#cfd9e2', 2.4)}</g>`) +
  path('M20-206h52v16H54v62H38v-62H20z', '#cfd9e2', 4) +
  box(38, -170, 16, 48, '#e4553d', 4, 3) +
  path('M82-200h14v46l-7 24-7-24z', '#ffc63d', 3) +
  box(-100, -62, 18, 64, '#7a4a24', 0, 4) +
  box(82, -62, 18, 64, '#7a4a24', 0, 4) +
  box(-118, -78, 236, 22, '#b5743c', 6, 4) +
  at(-56, -78, ball('#aebfce')) +
  box(-8, -106, 74, 28, '#e4553d', 6, 4) +
  stroke('M14-106v-10h30v10', INK, 5);

/**
 * Eight teeth, one every 45 degrees. They run from 0.75 to 1.25 of the radius and the disc comes
 * after them, so their inner halves are hidden and no seam shows. With a radius of 40 a tooth is
 * 16 wide and sticks out by 10.
 */
const gear = (x: number, y: number, radius: number, colour: string): string =>
  at(
    x,
    y,
    repeat(
      8,
      (i) => `<g transform="rotate(${45 * i})">${box(-radius * 0.2, -radius * 1.25, radius * 0.4, radius * 0.5, colour, 3, 3)}</g>`,
    ) +
      disc(0, 0, radius, colour, 4) +
      disc(0, 0, radius * 0.4, '#39424f', 3),
  );
/**
 * The teeth of the two wheels reach 50 and 35 from their centres, which lie about 83 apart, so
 * they just mesh. A change of place or radius has to keep that sum.
 */
const engine =
  box(-100, -150, 200, 150, '#7f93a6', 14, 5) +
  stroke('M-86-136H40', '#fff', 6, 0.5) +
  gear(-44, -80, 40, '#ffc63d') +
  gear(36, -56, 28, '#f0664a') +
  path('M-80-150v-38h34v38M40-150v-60h34v60', '#5b6d7f', 5) +
  box(20, -132, 62, 36, '#1b2147', 6, 3) +
  stroke('M28-112h10l6-12 10 18 6-8h14', '#43e0d0', 4) +
  oval(57, -222, 24, 12, '#fff', 0, 0.6) +
  oval(72, -236, 16, 9, '#fff', 0, 0.4);

/**
 * Each turns around its own origin at (0, -100), a point on its blade, and so the two cross there.
 */
const swords = [-30, 30]
  .map(
    (turn) =>
      `<g transform="translate(0 -100) rotate(${turn})">${path('M-9 40V-84L0-104 9-84V40z', '#e6eef4', 4) + box(-26, 36, 52, 12, '#f5ab2e', 5, 4) + box(-7, 46, 14, 40, '#8a4f2a', 4, 4)}</g>`,
  )
  .join('');
const rack =
  path('M-78-170q78-40 156 0v74q-14 66-78 92-64-26-78-92z', '#b8402e', 5) +
  path('M-60-158q60-28 120 0v58q-10 50-60 74-50-24-60-74z', '#f0664a', 0) +
  swords;

/**
 * The net comes before the ring, which covers its upper ends. The ring is one line drawn twice:
 * dark and 14 wide, then orange and 8 wide, which leaves a border of 3.
 */
const hoop =
  box(-8, -170, 16, 172, '#5b6d7f', 0, 4) +
  box(-56, -8, 112, 14, '#39424f', 5, 4) +
  box(-92, -232, 184, 122, '#fff', 8, 5) +
  stroke('M-34-134v-52h68v52', '#e4553d', 7) +
  stroke('M-32-122l12 48M32-122l-12 48M-12-122l6 50M12-122l-6 50M-28-104h56M-24-86h48', '#fff', 4) +
  stroke('M-36-122h72', INK, 14) +
  stroke('M-36-122h72', '#f3842c', 8);
const ramp =
  path('M-116 0v-168h34q18 118 196 136V0z', '#e8b878', 5) +
  path('M-116-168h34q18 118 196 136v-14Q-48-66-66-180h-50z', '#35a58c', 4) +
  `<g transform="translate(8 -104) rotate(28)">${box(-54, -10, 108, 14, '#f0664a', 7, 4)}${disc(-30, 12, 9, '#ffe06a', 4)}${disc(30, 12, 9, '#ffe06a', 4)}</g>` +
  stroke('M-92-30l20-26 10 26 22-40 14 40', '#fff', 7, 0.75);
/**
 * 48 wide and 68 apart, so a gap of 20 remains between them.
 */
const boards = repeat(3, (i) =>
  at(
    -68 + 68 * i,
    -112,
    box(-24, -104, 48, 208, bright(i), 24, 5) +
      stroke('M-6-80v50M6 20v50', '#fff', 6, 0.6) +
      `<g transform="translate(-19 -19) scale(.6)">${path(SIGNS.star, '#fff3d6', 4)}</g>`,
  ),
);

/**
 * The top of the counter is at -106, and the three things on it have their origins there. If the
 * counter changes its height, they have to follow.
 */
const bar =
  box(-116, -92, 232, 94, '#6a3c8e', 8, 5) +
  repeat(3, (i) => box(-102 + 70 * i, -74, 60, 60, '#8d55c9', 6, 3)) +
  box(-124, -106, 248, 20, '#ffc63d', 8, 4) +
  at(-70, -106, path('M-15-48h30l-5 36H-10z', '#ffd35a', 4) + box(-13, -12, 26, 12, '#fff', 3, 3) + oval(0, -48, 17, 8, '#fff', 3)) +
  at(-12, -106, path('M-22-46h44L0-20zM0-20V0M-13 0h26', '#f29ab4', 4)) +
  at(
    56,
    -106,
    box(-26, -70, 52, 70, '#c98d4b', 12, 4) + stroke('M-26-52h52M-26-18h52', '#5b6d7f', 6) + path('M-6-30H6v14H-6z', '#f5ab2e', 3),
  );
/**
 * The flames have their feet at -74, a little below the upper edge of the tray at -78. The tray is
 * drawn later and hides them, so the fire seems to come out of it.
 */
const grill =
  path('M-100-150L-46-226h92l54 76z', '#5b6d7f', 5) +
  stroke('M-62-162l34-50', '#fff', 6, 0.4) +
  [-70, -24, 24, 70].map((x) => flame(x, -74, 0.9)).join('') +
  stroke('M-108-88h216', '#39424f', 9) +
  repeat(4, (i) =>
    at(
      -78 + 52 * i,
      -96,
      stroke('M-26 0h54', '#e8b878', 5) +
        [-14, 0, 14].map((x, j) => box(x - 7, -9, 14, 17, ['#a8602f', '#7cc95a', '#c8402c'][j], 5, 3)).join(''),
    ),
  ) +
  box(-112, -78, 224, 50, '#4a3434', 8, 5) +
  repeat(6, (i) => disc(-85 + 34 * i, -53, 6, '#f3842c', 2)) +
  box(-96, -28, 18, 30, '#39424f', 0, 4) +
  box(78, -28, 18, 30, '#39424f', 0, 4);

const couch =
  box(-10, -38, 20, 38, '#5b6d7f', 0, 4) +
  box(-52, -8, 104, 12, '#39424f', 5, 4) +
  path('M-112-66q0-14 14-14H44l42-88q10-16 26-8 10 8 4 22L74-46q-4 8-14 8H-98q-14 0-14-14z', '#b5476a', 5) +
  stroke('M-94-66H46l46-90', '#fff', 6, 0.45) +
  stroke('M-70-150v-60h60', INK, 9) +
  path('M-30-222h44l12 32h-68z', '#ffe06a', 4) +
  halo(-8, -150, 60, 60, '#ffe9a8', 0.7);
const cinema =
  box(-116, -222, 232, 140, '#2b2438', 8, 5) +
  box(-102, -208, 204, 112, '#bfeaf4', 3, 3) +
  plain('M-100-98v-30q40-50 76-14 40-60 122 20v24z', '#7cc95a') +
  disc(50, -178, 16, '#ffd35a', 0) +
  path('M-16-180l40 26-40 26z', '#fff', 5) +
  repeat(3, (i) => path(`M${-106 + 76 * i} 2v-48q0-18 16-18h28q16 0 16 18v48z`, '#e4553d', 4));
/**
 * `oval` cannot be turned, so the mouth of the horn gets its rotation by a change in the finished
 * text. This relies on the text containing `<ellipse`; otherwise nothing is replaced and the mouth
 * stays upright. The rotation repeats the oval's centre, and the two have to be changed together.
 */
const gramophone =
  box(-66, -64, 132, 66, '#a8602f', 8, 5) +
  stroke('M-50-22h100', '#f5ab2e', 6) +
  oval(0, -66, 58, 13, '#2b2438', 4) +
  stroke('M34-70q26-40-8-66', '#f5ab2e', 12) +
  path('M30-128q-40 10-84-42-10-46 38-58 66 20 58 84z', '#ffc63d', 5) +
  oval(-34, -200, 28, 44, '#d9691a', 4).replace('<ellipse', '<ellipse transform="rotate(42 -34 -200)"') +
  stroke('M66-170v-34l24-8v32M66-166h-.1M90-176h-.1', '#fff', 7);
const globe =
  box(-112, -76, 224, 20, '#a8602f', 6, 4) +
  box(-98, -58, 18, 60, '#7a4a24', 0, 4) +
  box(80, -58, 18, 60, '#7a4a24', 0, 4) +
  at(
    -56,
    -76,
    stroke('M-26 0h52M0 0v-16', '#f5ab2e', 9) +
      disc(0, -60, 44, '#4fb0ea', 5) +
      path('M-28-84q22-18 34-2-2 18-20 16-4 16-16 8zM6-50q20-14 28 0-4 22-18 24-12-8-10-24z', '#7cc95a', 3),
  ) +
  at(
    54,
    -76,
    path('M0-8q-26-18-56-6v-36q30-12 56 6 26-18 56-6v36Q26-26 0-8z', '#fffaf0', 5) +
      stroke('M0-8v-36M-42-32q16-4 30 4M-42-22q16-4 30 4M42-32q-16-4-30 4M42-22q-16-4-30 4', '#c9a878', 4),
  );

const id = E_BIZStreetBuilding;
/**
 * Every shop in `SHOPS` needs a room here. The keys are plain numbers to the compiler, so it does
 * not notice a missing one; `interior` would fail when it takes the room apart.
 */
const ROOMS: Readonly<Record<number, Room>> = {
  [id.TattooStore]: {
    wall: '#a9708f',
    dado: '#6d3f5c',
    floor: '#b98a72',
    rug: '#d8537c',
    left: couch,
    right: shelf('#8a4f2a', bottle, pot),
  },
  [id.Bar]: { wall: '#7a5bb0', dado: '#4b3480', floor: '#a87a5a', rug: '#8d55c9', left: shelf('#8a4f2a', bottle), right: bar },
  [id.SkatePark]: { wall: '#8fd8c8', dado: '#35a58c', floor: '#d6dbe0', rug: '#ffc63d', left: ramp, right: boards, tiled: true },
  [id.EquipmentStore]: {
    wall: '#efb57c',
    dado: '#a8472f',
    floor: '#c98d5b',
    rug: '#d24a36',
    left: shelf('#8a4f2a', helmet, shield),
    right: rack,
  },
  [id.ArcadeHall]: {
    wall: '#5a4aa0',
    dado: '#372b6e',
    floor: '#7464b4',
    rug: '#e85f92',
    tiled: true,
    left: at(-58, 0, cabinet('#e85f92', '#43e0d0')) + at(62, 0, cabinet('#3f9fe8', '#ffe06a')),
    right: at(-58, 0, cabinet('#7cc95a', '#ff9ac0')) + at(62, 0, cabinet('#f3842c', '#a5f5ea')),
  },
  [id.BasketballPark]: { wall: '#f3c08a', dado: '#c8602e', floor: '#e8ae6c', rug: '#e0702e', left: hoop, right: shelf('#a8602f', ball) },
  [id.FixingStore]: { wall: '#a9c0d0', dado: '#5b7488', floor: '#a8b4be', rug: '#3f86b8', left: bench, right: engine, tiled: true },
  [id.Barbecue]: { wall: '#e9a766', dado: '#8f4a28', floor: '#b5794a', rug: '#c8402c', left: grill, right: shelf('#7a4a24', pot, bottle) },
  [id.BookStore]: { wall: '#9cc4de', dado: '#3a6a98', floor: '#c0895a', rug: '#3c86c9', left: shelf('#8a4f2a', volume), right: globe },
  [id.VideoStore]: { wall: '#a9d690', dado: '#4a8a3c', floor: '#c79a68', rug: '#55a63f', left: cinema, right: gramophone },
};

/** Across the floor, the wider the nearer; ends at the height. */
function bands(): number[] {
  const found = [SKIRT];
  // The edges begin 430, 456, 487.2, 524.6. After thirteen steps they are at about 1691, still
  // short of 1700, so a fourteenth follows and ends near 1969. The last band thus runs past the
  // lower edge and leaves no bare strip.
  for (let step = 26; found[found.length - 1] < HEIGHT; step *= 1.2) found.push(found[found.length - 1] + step);
  return found;
}
/** On the floor: so far from the middle, where the wall begins, and how far that is at a height. */
const along = (x: number, y: number): number => Math.round(WIDTH / 2 + (x * (y - VANISHING)) / (SKIRT - VANISHING));

/**
 * Columns are counted from the middle of the room and measured at the wall; `along` spreads them
 * towards the viewer. The edge 62 right of the middle is at x = 437 where the wall ends and at 551
 * at the bottom of the picture.
 */
function boardsOf(tiled: boolean): string {
  const rows = bands();
  const side = 62;
  // Half the width with its wing is 500, which takes nine columns of 62. That fills the floor at
  // the wall, where it is tightest; further down the columns only get wider.
  const half = Math.ceil((WIDTH / 2 + WING) / side);
  // The first edge is cut off, so `low` is the lower edge of a band while `rows[row]`, with the
  // same index, is its upper one.
  const cells = rows.slice(1).flatMap((low, row) =>
    Array.from({ length: 2 * half }, (_, i) => i - half).flatMap((i) => {
      // Tiles keep every second cell. Boards keep one in four, a column further right with each
      // band: columns -8, -4, 0, 4 and 8 in the first, -7, -3, 1 and 5 in the second. Negative
      // columns do no harm, since only a remainder of zero matters.
      if (tiled ? (row + i) % 2 : (row * 3 + i * 5) % 4) return [];
      const [high, from, to] = [rows[row], i * side, (i + 1) * side];
      return `M${along(from, high)} ${Math.round(high)}H${along(to, high)}L${along(to, low)} ${Math.round(low)}H${along(from, low)}z`;
    }),
  );
  // One line more than there are columns, to close the last one.
  const lines = Array.from(
    { length: 2 * half + 1 },
    (_, i) => `M${along((i - half) * side, SKIRT)} ${SKIRT}L${along((i - half) * side, HEIGHT)} ${HEIGHT}`,
  );
  const across = rows.map((y) => `M${-WING} ${Math.round(y)}h${WIDTH + 2 * WING}`);
  // All cells form one path with one fill. The lines across are for tiles only; boards run through
  // from the wall to the front.
  return (
    plain(cells.join(''), tiled ? '#fff' : INK, tiled ? 0.3 : 0.07) + stroke([...lines, ...(tiled ? across : [])].join(''), INK, 3, 0.2)
  );
}

function rugOf(colour: string, sign: keyof typeof SIGNS): string {
  const [top, low] = [520, 1560];
  // Half widths are meant at the wall and grow with `along` like the floor, so the rug lies flat
  // on it. The main mat of 150 runs from 205 to 545 at its far end and from -21 to 771 at the near
  // one, past both edges of a narrow display.
  const mat = (half: number, from: number, to: number): string =>
    `M${along(-half, from)} ${from}H${along(half, from)}L${along(half, to)} ${to}H${along(-half, to)}z`;
  const lozenge = (y: number, tall: number): string =>
    `M${WIDTH / 2} ${y - tall}L${along(66, y)} ${y}L${WIDTH / 2} ${y + tall}L${along(-66, y)} ${y}z`;
  // From the shadow upwards. The cream mat is 8 wider on each side than the one above it, and what
  // remains visible is the border. The second pattern is taller than the first because it lies
  // nearer. The sign is scaled less in height than in width, as on a floor seen at an angle.
  return (
    plain(mat(154, top + 12, low + 22), INK, 0.22) +
    path(mat(150, top, low), colour, 5) +
    plain(mat(136, top + 18, low - 40), '#ffe9a8') +
    plain(mat(128, top + 28, low - 60), colour) +
    plain(mat(128, top + 28, low - 60), INK, 0.16) +
    [640, 1270].map((y, i) => path(lozenge(y, 62 + 50 * i), colour, 0) + stroke(lozenge(y, 62 + 50 * i), '#ffe9a8', 6)).join('') +
    `<ellipse cx="375" cy="930" rx="170" ry="130" fill="${colour}" stroke="#ffe9a8" stroke-width="8"/>` +
    `<g transform="translate(285 852) scale(2.8 2.4)"><path d="${SIGNS[sign]}" fill="#ffe9a8" stroke="${colour}" stroke-width="2" stroke-linejoin="round"/></g>`
  );
}

/**
 * The outer leaves come first and the upright one last, in front of them. All grow from a point 62
 * above the ground, which the pot then covers.
 */
const plant = (leaves: string): string =>
  oval(0, 2, 70, 14, INK, 0, 0.2) +
  [-58, 58, -30, 30, 0]
    .map(
      (turn) =>
        `<g transform="translate(0 -62) rotate(${turn})">${path('M0 0q-34-60 0-132 34 72 0 132z', leaves, 5)}${stroke('M0-16v-76', '#fff', 4, 0.35)}</g>`,
    )
    .join('') +
  path('M-44-78h88L32-4q-32 12-64 0z', '#e0703c', 5) +
  box(-50, -90, 100, 20, '#f39a5a', 8, 5);

/**
 * Runs from top to bottom of whatever is filled with it. The name must be unique within one
 * picture.
 */
const shade = (name: string, from: number, to: number): string =>
  `<linearGradient id="${name}" x2="0" y2="1"><stop stop-color="${INK}" stop-opacity="${from}"/><stop offset="1" stop-color="${INK}" stop-opacity="${to}"/></linearGradient>`;

/** Wall, ceiling and floor, and what stands there. */
function room({ wall, dado, floor, rug, tiled = false }: Omit<Room, 'left' | 'right'>, parts: readonly string[]): string {
  const [start, breadth] = [-WING, WIDTH + 2 * WING];
  // Continues a pattern into the wings without moving it in the middle: numbers 0 to count - 1
  // stay where they were and more are added on both sides. For stripes 80 apart two are enough per
  // wing, so ten become fourteen, numbered -2 to 11.
  const row = (count: number, step: number, draw: (i: number) => string): string => {
    const more = Math.ceil(WING / step);
    return repeat(count + 2 * more, (i) => draw(i - more));
  };
  // The order is the depth. The parts come after wall, floor and skirting and so stand in front of
  // them, while the last shadow lies over the parts as well and darkens the foreground from 700
  // down.
  const inside = [
    `<defs>${shade('u', 0.42, 0)}${shade('f', 0, 0.45)}</defs>`,
    plain(`M${start} 0h${breadth}v${SKIRT}H${start}z`, wall),
    plain(
      row(10, 80, (i) => `M${i * 80 - 5} 0h40v${SKIRT}h-40z`),
      '#fff',
      0.1,
    ),
    box(start - 10, SKIRT - DADO, breadth + 20, DADO, dado, 0, 5),
    row(
      9,
      86,
      (i) => `<rect x="${i * 86 - 8}" y="${SKIRT - DADO + 20}" width="70" height="${DADO - 34}" rx="8" fill="#fff" fill-opacity=".13"/>`,
    ),
    // The ceiling has a beam and a lambrequin.
    box(start - 10, -12, breadth + 20, 40, dado, 0, 5),
    row(13, 60, (i) => path(`M${i * 60 - 15} 28h60v18q0 24-30 24t-30-24z`, i % 2 ? '#fff3d6' : rug, 4)),
    plain(`M${start} 0h${breadth}v230H${start}z`, 'url(#u)'),
    plain(`M${start} ${SKIRT}h${breadth}V${HEIGHT}H${start}z`, floor),
    boardsOf(tiled),
    plain(`M${start} ${SKIRT}h${breadth}v26H${start}z`, INK, 0.18),
    stroke(`M${start} ${SKIRT}h${breadth}`, INK, 6),
    ...parts,
    plain(`M${start} 700h${breadth}V${HEIGHT}H${start}z`, 'url(#f)'),
  ];
  // Moves x = -125 to the left edge of the picture.
  return picture(breadth, HEIGHT, [at(WING, 0, inside.join(''))]);
}

function interior(sign: keyof typeof SIGNS, shop: Room): string {
  const { dado, rug, left, right } = shop;
  // The shift of 42 is about 32 × 1.32 and brings the point (32, 32) of the sign to the middle of
  // the seal. A new scale needs a new shift.
  const seal =
    halo(0, 0, 150, 130, '#ffe9a8', 0.8) +
    disc(0, 0, 68, dado, 5) +
    disc(0, 0, 56, '#fff3d6', 4) +
    `<g transform="translate(-42 -42) scale(1.32)">${path(SIGNS[sign], rug, 2.6)}</g>`;
  // The lanterns hang at -62 and 812, in the wings, where a narrow display does not show them. The
  // plants stand lower than the furniture and are drawn after it, so they may overlap it.
  const inside = [
    rugOf(rug, sign),
    at(WIDTH / 2, 300, seal),
    ...[-62, WIDTH + 62].map((x) => stroke(`M${x} 70v120`, INK, 5) + halo(x, 232, 110, 120, '#ffe9a8', 0.6) + lantern(x, 190, 1.1)),
    at(134, STAND, left),
    at(616, STAND, right),
    at(36, 700, plant('#5fae52')),
    at(716, 700, plant('#5fae52')),
    halo(375, 700, 420, 380, '#fff1c4', 0.35),
  ];
  return room(shop, inside);
}

/** By the numbers of the halls. */
const HALL_SIGNS = ['fist', 'magnet', 'star', 'drop', 'heart'] as const;

/** A hall with a lit stage in its middle, on which the windows show a device. */
function stage(venue: number): string {
  const { wall, dado, floor, trim, rug, bays, pot } = themeOf(venue, STYLES[0], 1);
  // Empty bays are dropped. At least one must remain for the two places at the wall; if it is the
  // only one, it hangs in both.
  const shown = bays.filter(Boolean);
  // The light comes before its lamp, which hides the place where it starts.
  const beam = (x: number, foot: number): string =>
    `<path d="M${x - 16} 60h32L${foot + 150} 500H${foot - 150}z" fill="#fff6c8" fill-opacity=".2"/>` +
    path(`M${x - 24} 34h48l-8 40h-32z`, '#4d566e', 4) +
    oval(x, 74, 17, 6, '#fff6c8', 3);
  // The side follows the lower rim from left to right and returns along the height; the oval then
  // closes the top over it.
  const disk = (y: number, rx: number, ry: number, tall: number, side: string, top: string): string =>
    path(`M${375 - rx} ${y}v${tall}a${rx} ${ry} 0 0 0 ${2 * rx} 0v${-tall}z`, side, 5) + oval(375, y, rx, ry, top, 5);
  // Halls count from 1 and signs from 0. The large disk comes before the small one that stands on
  // it. The eleven lamps follow the front rim: the middle one is at y = 589, the outermost about
  // 287 to either side at y = 547.
  const parts = [
    rugOf(rug, HALL_SIGNS[venue - 1]),
    ...[90, 660].map((x, i) => at(x, 250, shown[i % shown.length], 1.35)),
    oval(375, 566, 330, 50, INK, 0, 0.22),
    disk(520, 300, 56, 30, trim, dado),
    disk(492, 246, 46, 24, dado, '#fff3d6'),
    repeat(11, (i) => disc(375 + 294 * Math.sin((i - 5) * 0.27), 535 + 54 * Math.cos((i - 5) * 0.27), 7, '#ffe06a', 3)),
    `<ellipse cx="375" cy="492" rx="206" ry="34" fill="${rug}" fill-opacity=".35"/>`,
    halo(375, 440, 330, 230, '#fff6c8', 0.6),
    beam(150, 330),
    beam(600, 420),
    ...[-62, WIDTH + 62].map((x) => at(x, 590, pot, 1.7)),
  ];
  // The rug is already among the parts, so the colour passed as `rug` reaches only the lambrequin,
  // which takes the trim here.
  return room({ wall, dado, floor, rug: trim, tiled: true }, parts);
}

export const interiorPictures = (): Record<string, string> =>
  Object.fromEntries([
    ...SHOPS.map(({ id: shop, sign }) => [`images/dynamic_icon/building_inside/${shop}`, interior(sign, ROOMS[shop])]),
    ...Object.keys(PLANS).map((venue) => [`images/dynamic_icon/venue/${venue}_stage`, stage(Number(venue))]),
  ]);
