// Clubs: their crests, the banner on which a crest hangs, the hall around it, and the two ways to take people in.
import { box, disc, halo, INK, lantern, path, picture, repeat, stroke } from './scenery';
import { gradient, PAINTS, shape, svg } from './svg';

// ---- crests: a field in a golden rim, and an emblem with a pale edge that keeps it apart from any colour ----

/** Light, field, and the cloth behind. */
const COLOURS = {
  301: ['#ff9477', '#d63a28', '#a82a22'],
  302: ['#8fd0ff', '#2f78cc', '#23549c'],
  303: ['#ffe58c', '#e8961c', '#c0700f'],
  304: ['#a5e786', '#38984a', '#276f3c'],
  305: ['#d2aaf7', '#7c48bd', '#5a3192'],
} as const;
/**
 * One of the five triples. It rests on `as const` above, which keeps them tuples that can be taken
 * apart by position.
 */
type Colour = (typeof COLOURS)[keyof typeof COLOURS];

/**
 * Drawn in a box of 120 x 128, which `field` doubles. The round one ends its arc 0.1 beside the
 * start, because SVG leaves out an arc whose two ends are the same point.
 */
const SHAPES: Readonly<Record<number, string>> = {
  101: 'M18 18Q40 26 60 12Q80 26 102 18V66Q102 104 60 122Q18 104 18 66z',
  102: 'M60 12a53 53 0 1 0 .1 0z',
  103: 'M20 12H100V114L60 94L20 114z',
  104: 'M60 5L82 31L115 45L98 76L94 112L60 103L26 112L22 76L5 45L38 31z',
};

/**
 * The same outline is drawn twice: whole in gold, then at 0.82 in the club's colour, and what
 * stays uncovered is the rim. The shifts by 60 and 64 keep the smaller one on the same middle. A
 * slanted band of light lies over the left part and is clipped to the outline, since its own shape
 * runs past it.
 */
const field = (outline: string, [light, base]: Colour): string =>
  picture(240, 256, [
    `<defs>${gradient('a', light, base)}${gradient('g', '#fff2b0', '#eda32a')}<clipPath id="k"><path d="${outline}"/></clipPath></defs><g transform="scale(2)">`,
    path(outline, 'url(#g)', 4),
    `<g transform="translate(60 64) scale(.82) translate(-60 -64)">${path(outline, 'url(#a)', 3.5)}<g clip-path="url(#k)"><path d="M0 0h60L34 128H0z" fill="#fff" opacity=".2"/></g></g></g>`,
  ]);

/**
 * `d` has to start with a capital M. `emblem` joins the outlines into one path, where a relative
 * start would be counted from the end of the piece before.
 */
type Piece = readonly [d: string, fill: string];
/**
 * Pieces are listed from back to front, as later ones cover earlier ones.
 */
interface Emblem {
  readonly pieces: readonly Piece[];
  /** Drawn over them, without a share in the edge. */
  readonly lines: string;
}
/**
 * The pupil sits one step right and down of the middle of the white, so both eyes of a face look
 * the same way.
 */
const eye = (x: number, y: number): string => disc(x, y, 7, '#fff', 3) + disc(x + 1, y + 1, 2.6, INK, 0);

/** Within 144 x 136. */
const EMBLEMS: Readonly<Record<number, Emblem>> = {
  // A fist.
  201: {
    pieces: [
      ['M48 100h50l4 24q-29 8-58 0z', '#e4553d'],
      ['M30 60q0-10 10-10h64q12 2 12 16v12q0 26-24 28H54q-24-4-24-30z', '#ffcf9e'],
      ...[32, 53, 74, 95].map((x, i): Piece => [`M${x} ${i % 3 ? 24 : 30}q0-10 10-10t11 10v36q-2 9-11 9t-10-9z`, '#ffdcb4']),
      ['M28 74q0-12 13-12h36q12 1 12 12t-12 12H62q-4 14-18 12-16-4-16-24z', '#ffcf9e'],
    ],
    lines: stroke('M39 26v8M60 20v8M81 20v8M102 26v8M42 70h26', '#fff', 5, 0.8) + stroke('M50 112q24 5 46 0', '#ffd35a', 5),
  },
  // A dragon's head.
  202: {
    pieces: [
      ['M52 30L22 22l10 18-26 4 18 16-20 14 22 8-12 18 26 2 4 18 34-16z', '#ff8a3a'],
      ['M60 36Q40 18 52 4q6 16 26 20l4 14zM84 34Q72 16 86 6q0 14 16 22z', '#ffd35a'],
      ['M40 104Q20 62 50 42q26-16 50-2l28 14q12 8 6 20l-36 6 26 6q-4 16-28 16-14 20-36 18-14-4-20-16z', '#6fce5a'],
    ],
    lines:
      `<path d="M98 80l6 8 5-9 6 7 5-9" fill="#fff" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>` +
      eye(82, 56) +
      stroke('M70 46l20 3', INK, 5) +
      disc(122, 60, 3, INK, 0) +
      stroke('M50 64q8 6 6 16M46 84q10 4 10 14', '#2f8a3a', 5),
  },
  // A flame.
  203: {
    pieces: [['M76 4q4 26 28 44 20 18 16 44-6 36-48 38-42-2-48-38-2-22 14-40 4 18 14 18-4-36 24-66z', '#f2502e']],
    lines:
      '<path d="M76 42q2 20 16 32 12 14 4 32-6 14-24 14t-26-16q-4-14 8-26 2 12 12 10-4-24 10-46z" fill="#ffa52e"/><path d="M74 80q14 12 10 24-4 10-13 10t-13-10q-2-12 16-24z" fill="#fff0a0"/>' +
      stroke('M34 76q-4 16 4 28', '#ffc07a', 5, 0.8),
  },
  // A tiger's face.
  204: {
    pieces: [
      ['M26 44Q14 12 34 12q16 2 22 18zM118 44q12-32-8-32-16 2-22 18z', '#f09a2e'],
      ['M72 20q42 0 50 40l10 14-12 6 6 14-16 2q-14 28-38 28T34 96l-16-2 6-14-12-6 10-14q8-40 50-40z', '#ffb347'],
    ],
    lines:
      `<path d="M72 80q26-4 26 16-4 20-26 20T46 96q0-20 26-16z" fill="#fffaf0"/>${stroke('M60 32h24M60 43h24M60 54h24M72 32v22', INK, 5)}` +
      stroke('M24 66l16 2M28 82l12-2M120 66l-16 2M116 82l-12-2', INK, 6) +
      eye(52, 68) +
      eye(92, 68) +
      stroke('M42 57l18 5M102 57l-18 5', INK, 5) +
      path('M63 82h18l-9 10z', '#e4553d', 3.5) +
      stroke('M72 94v6q-8 8-14 1M72 100q8 8 14 1', INK, 4),
  },
  // A lotus.
  205: {
    pieces: [
      ['M14 104q58-20 116 0-18 24-58 24t-58-24z', '#5fbf58'],
      ['M72 108Q14 112 6 58q34 0 52 26zM72 108q58 4 66-50-34 0-52 26z', '#ff8fb8'],
      ['M72 110Q22 84 32 30q30 12 40 40zM72 110q50-26 40-80-30 12-40 40z', '#ffb0d0'],
      ['M72 112Q34 66 72 10q38 56 0 102z', '#ffd6e6'],
    ],
    lines: stroke('M72 34q-12 30 0 58M42 48q2 18 12 30M102 48q-2 18-12 30', '#f0709f', 4, 0.7) + stroke('M50 118h44', '#c9f2a0', 5, 0.8),
  },
};

/**
 * All outlines together are first drawn in cream with a stroke of 15, which sticks out 7.5 around
 * the emblem. The coloured pieces then cover its inside, so the edge shows around the whole and
 * not between the parts. The scale of 0.93 and the shift by 5 make room for it within the picture.
 */
const emblem = ({ pieces, lines }: Emblem): string =>
  picture(144, 136, [
    '<g transform="translate(5 5) scale(.93)">',
    `<path d="${pieces.map(([d]) => d).join('')}" fill="#fff8e2" stroke="#fff8e2" stroke-width="15" stroke-linejoin="round"/>`,
    ...pieces.map(([d, fill]) => path(d, fill, 5)),
    `${lines}</g>`,
  ]);

// ---- the banner: a crest hangs before its sun ----

const [BANNER_WIDTH, BANNER_HEIGHT] = [420, 440];
/**
 * Draws the cloth with its rays, folds and shadow, then the trim, the golden disc with the pale
 * sun in it, and the rod on top. The crest is not part of it: only its place is, around 210, 206.
 */
function banner([light, base, dark]: Colour): string {
  // Its three points lie at x 100, 210 and 320, with the middle one lowest. The trim and the beads
  // repeat these places in numbers of their own, so a change here has to be made there too.
  const cloth = 'M44 40h332v330l-56 34-54-26-56 48-56-48-54 26-56-34z';
  // Runs 16 inside the sides of the cloth and is left open at the top, where the rod covers its
  // ends.
  const edge = 'M60 40v320l42 26 54-28 54 46 54-46 54 28 42-26V40';
  // Sixteen rays at 22.5 degrees fill the circle. Doubled in size they are 300 long and run past
  // the cloth, which is why they are drawn inside the clip.
  const ray = (i: number): string => `<path d="M0 0l-13-150h26z" transform="rotate(${i * 22.5})"/>`;
  return picture(BANNER_WIDTH, BANNER_HEIGHT, [
    `<defs>${gradient('a', base, dark)}${gradient('g', '#fff2b0', '#eda32a')}<radialGradient id="s"><stop stop-color="#fffdf0"/><stop offset=".7" stop-color="#ffefc4"/><stop offset="1" stop-color="#ffdc8e"/></radialGradient><clipPath id="k"><path d="${cloth}"/></clipPath></defs>`,
    path(cloth, 'url(#a)', 7),
    '<g clip-path="url(#k)">',
    `<g fill="${light}" opacity=".38" transform="translate(210 206) scale(2)">${repeat(16, ray)}</g>`,
    // Folds of the cloth, and the shadow of its rod.
    repeat(4, (i) => `<path d="M${74 + 84 * i} 40q18 190-6 390h34q14-200-4-390z" fill="#000" opacity=".1"/>`),
    '<path d="M44 40h332v22H44z" fill="#000" opacity=".28"/></g>',
    stroke(edge, '#ffd35a', 6),
    disc(210, 206, 138, 'url(#g)', 6),
    disc(210, 206, 124, 'url(#s)', 4),
    ...[96, 324].map((x) => box(x - 9, 5, 18, 40, '#6f5a52', 5, 5)),
    box(16, 20, 388, 26, '#a8652f', 13, 6),
    stroke('M40 28h340', '#e0a060', 5),
    ...[16, 404].map((x) => disc(x, 33, 14, 'url(#g)', 5)),
    // Beads at the three points.
    ...[100, 210, 320].map((x, i) => disc(x, i === 1 ? 422 : 398, 8, 'url(#g)', 4)),
  ]);
}

// ---- the hall ----

/** Seen whole on tall phones; others see its middle. */
function hall(): string {
  // `x` is the middle of the column. The two stand at 172 and 828, equally far from the middle of
  // the hall.
  const column = (x: number): string =>
    `${box(x - 34, 120, 68, 1190, 'url(#c)', 4, 7)}${stroke(`M${x - 16} 150v1120`, '#ffb08a', 8, 0.45)}${box(x - 46, 1270, 92, 50, '#8a7a70', 8, 7)}${box(x - 44, 130, 88, 34, '#e8a23a', 6, 6)}`;
  // Here `x` is the left side. At -30 and 880 each window loses 30 of its 150 beyond the picture's
  // edge. Six bars, 74 apart from 404 on, divide it into seven rows.
  const lattice = (x: number): string =>
    `${box(x, 330, 150, 520, '#ffd98a', 6, 7)}${stroke(`M${x + 50} 330v520M${x + 100} 330v520${repeat(6, (i) => `M${x} ${404 + 74 * i}h150`)}`, '#4a2216', 8)}`;
  // Number 8 is the middle one and runs straight down. Gaps of 66 at the wall widen to 190 at the
  // front, so the lines seem to come from one point near y 1130, behind the wall. Seventeen of
  // them reach from -28 to 1028 at the wall and so cover its whole width.
  const plank = (i: number): string => stroke(`M${500 + (i - 8) * 66} 1316L${500 + (i - 8) * 190} 1666`, '#3c1a10', 5, 0.5);
  // The order is from back to front: wall, windows, light, floor, columns, beam, lanterns. The
  // columns come after the floor because their feet reach down to 1320, past its edge at 1316; the
  // beam comes after them and hides their tops.
  return picture(1000, 1666, [
    `<defs>${gradient('w', '#54262a', '#8a4632')}${gradient('f', '#b8703e', '#6e3a22')}${gradient('c', '#a23c2c', '#64221c')}${gradient('l', '#fff0b8', '#ffb85a')}</defs>`,
    '<rect width="1000" height="1666" fill="url(#w)"/>',
    repeat(10, (i) => stroke(`M${50 + 100 * i} 120v1200`, '#3c1a18', 6, 0.35)),
    lattice(-30) + lattice(880),
    halo(500, 560, 560, 620, '#ffc46a', 0.75),
    // Light falls from the roof upon the banner.
    '<path d="M400 100h200l250 1230H150z" fill="url(#l)" opacity=".24"/><path d="M450 100h100l130 1230H320z" fill="#fff6d0" opacity=".16"/>',
    `<path d="M0 1316h1000v350H0z" fill="url(#f)"/>${stroke('M0 1316h1000', INK, 8)}${repeat(17, plank)}${halo(500, 1430, 430, 110, '#ffdc96', 0.7)}`,
    column(172) + column(828),
    `${box(-20, 40, 1040, 96, '#7a3524', 0, 8)}${stroke('M0 60h1000', '#b8643f', 8)}${repeat(11, (i) => disc(100 * i, 96, 17, '#f3b545', 5))}`,
    // Beside the banner; where lists stand in its place they cover them whole.
    ...[190, 810].map((x) => stroke(`M${x} 136v376`, INK, 6) + halo(x, 566, 170, 170, '#ffa24a', 0.75) + lantern(x, 536, 1.4)),
  ]);
}

/** A piece of the hall's wall, for the window in which the crest is chosen. */
const stage = picture(616, 408, [
  `<defs>${gradient('w', '#54262a', '#a25a3c')}<clipPath id="k"><rect x="4" y="4" width="608" height="400" rx="24"/></clipPath></defs><g clip-path="url(#k)"><rect width="616" height="408" fill="url(#w)"/>`,
  repeat(8, (i) => stroke(`M${36 + 78 * i} 0v408`, '#3c1a18', 6, 0.3)),
  halo(308, 200, 330, 260, '#ffc46a', 0.8),
  '<path d="M258 0h100l150 408H108z" fill="#fff0b8" opacity=".25"/>',
  ...[64, 552].map((x) => stroke(`M${x} 0v100`, INK, 6) + halo(x, 150, 110, 110, '#ffa24a', 0.7) + lantern(x, 126, 1.3)),
  `</g><rect x="4" y="4" width="608" height="400" rx="24" fill="none" stroke="${INK}" stroke-width="6"/>`,
]);

// ---- who may come in ----

const review = svg(
  110,
  104,
  ['cream', 'red'],
  `${shape('url(#a)', PAINTS.cream[2], 'M18 12h58q8 0 8 8v72H26q-8 0-8-8z', 5)}<path d="M30 30h40M30 44h40M30 58h24" stroke="#b98a52" stroke-width="6" stroke-linecap="round"/>` +
    shape('url(#b)', PAINTS.red[2], 'M66 92h38v-12l-10-6q-4-8 0-16 4-14-9-15-13 1-9 15 4 8 0 16l-10 6z', 5),
);
/**
 * Two wings stand open on either side of a bright doorway, under a golden roof. Red is used as
 * `#a` and gold as `#b`, the order in which the paints are listed, so the list and the urls have
 * to change together.
 */
const open = svg(
  110,
  104,
  ['red', 'gold'],
  `<path d="M28 26h54v68H28z" fill="#fff3b0"/><path d="M40 94l15-50 15 50z" fill="#fff" opacity=".8"/>${shape('url(#a)', PAINTS.red[2], 'M28 28v66L8 100V34zM82 28v66l20 6V34z', 5)}<circle cx="22" cy="66" r="4" fill="#ffd35a"/><circle cx="88" cy="66" r="4" fill="#ffd35a"/>${shape('url(#b)', PAINTS.gold[2], 'M4 26q14 0 22-16h58q8 16 22 16l-6 8H10z', 5)}`,
);

/** For a tag that lies on its middle. */
const sticker = picture(100, 66, [
  '<rect x="4" y="7" width="92" height="56" rx="22" fill="#5b2f14" opacity=".3"/><rect x="3" y="3" width="94" height="56" rx="22" fill="#fff" stroke="#c9a878" stroke-width="3"/>',
]);
/**
 * An empty place, dashed, as high as the sticker and with the same round corners, but about twice
 * as wide.
 */
const stickerPlace = picture(204, 66, [
  '<rect x="4" y="4" width="196" height="56" rx="22" fill="#fff8e6" stroke="#b98a52" stroke-width="4" stroke-dasharray="12 9"/>',
]);
/**
 * The dark plate lies lower than the brown one and shows beneath it as a shadow. The pale line
 * keeps a distance of 9 from the plate's edge on all four sides.
 */
const plaque = svg(
  200,
  100,
  ['brown'],
  `<rect x="4" y="8" width="192" height="90" rx="22" fill="#3c1a10" opacity=".45"/><rect x="4" y="4" width="192" height="88" rx="22" fill="url(#a)" stroke="${INK}" stroke-width="6"/><rect x="13" y="13" width="174" height="70" rx="14" fill="none" stroke="#ffe0a8" stroke-width="4"/>`,
);

/**
 * Gives pairs instead of an object, so that several folders can be spread into one list. Names
 * carry no file ending.
 */
const named = (folder: string, pictures: Readonly<Record<string, string>>): [string, string][] =>
  Object.entries(pictures).map(([name, drawn]) => [`images/${folder}/${name}`, drawn]);

/**
 * Returns 37 pictures by path: 20 fields, 5 emblems, 5 banners and 7 for the hall and its windows.
 * Fields and emblems stay apart, so 25 pictures are enough for 100 different crests. Ids become
 * names, such as `101_301` for a shape in a colour, `201` for an emblem and `banner_301`;
 * renumbering a table therefore renames its pictures.
 */
export function clubPictures(): Record<string, string> {
  // Keys come out as strings, ready for the names, each with its triple of colours.
  const colours = Object.entries(COLOURS);
  return Object.fromEntries([
    ...named('dynamic_icon/guild_flag', {
      ...Object.fromEntries(
        Object.entries(SHAPES).flatMap(([id, outline]) => colours.map(([colour, paints]) => [`${id}_${colour}`, field(outline, paints)])),
      ),
      ...Object.fromEntries(Object.entries(EMBLEMS).map(([id, drawn]) => [id, emblem(drawn)])),
      ...Object.fromEntries(colours.map(([colour, paints]) => [`banner_${colour}`, banner(paints)])),
    }),
    ...named('uis/guild', { hall: hall(), stage, review, open, sticker, sticker_place: stickerPlace, plaque }),
  ]);
}
