// What the small games are played with: materials, chips, components, foods.
import { E_BIZVenueType, E_ResId } from '../../src/shared/enums';
import { itemIcons } from './items';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * The first paint fills what refers to #a and also gives the outline; the second fills what refers
 * to #b. Where a drawing uses only #a, the second paint has no effect, and the tables often just
 * repeat the first.
 */
type Icon = readonly [paints: readonly [PaintName, PaintName], draw: (line: string) => string];

const draw = ([paints, body]: Icon): string => svg(100, 100, paints, body(PAINTS[paints[0]][2]));
/**
 * Without a fill the ball takes the first paint. Callers pass url(#b) or a fixed colour for what
 * lies on top of something else.
 */
const ball = (line: string, x: number, y: number, r: number, fill = 'url(#a)'): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="4"/>`;

/**
 * The pins are six lines right across the picture, from 8 to 92. The body from 18 to 82 is drawn
 * after them and hides their middles, so only stubs are left on each side.
 */
const chip = (line: string): string =>
  `<path d="M28 8v84M50 8v84M72 8v84M8 28h84M8 50h84M8 72h84" stroke="${line}" stroke-width="7" stroke-linecap="round"/><rect x="18" y="18" width="64" height="64" rx="12" fill="url(#a)" stroke="${line}" stroke-width="4"/><rect x="34" y="34" width="32" height="32" rx="6" fill="url(#b)" stroke="${line}" stroke-width="3"/>`;
/**
 * One ellipse is stroked twice, 20 wide in the line colour and then 12 wide in the paint, which
 * leaves an outline of 4 on both the inner and the outer edge.
 */
const ring = (line: string): string =>
  `<ellipse cx="50" cy="50" rx="37" ry="24" fill="none" stroke="${line}" stroke-width="20"/><ellipse cx="50" cy="50" rx="37" ry="24" fill="none" stroke="url(#a)" stroke-width="12"/>${ball(line, 50, 50, 12, 'url(#b)')}`;
const core = (line: string): string => ball(line, 50, 50, 38) + shape('url(#b)', line, 'M50 22l8 20 20 8-20 8-8 20-8-20-20-8 20-8z', 3);
const shard = (line: string): string =>
  shape('url(#a)', line, 'M50 6l26 30-8 44-18 14-18-14-8-44z') +
  `<path d="M50 6v88M24 36h52" stroke="#fff" stroke-opacity=".6" stroke-width="3"/>`;
/**
 * The band runs from 20 to 80, just inside the ball, which reaches from about 16 to 84 at that
 * height. A longer band would stick out, as nothing clips it.
 */
const bathBall = (line: string): string =>
  ball(line, 50, 54, 34) +
  `<path d="M20 50q30 16 60 0" stroke="url(#b)" stroke-width="12" fill="none"/><circle cx="38" cy="38" r="6" fill="#fff" fill-opacity=".8"/>`;
/**
 * The handle comes first, so that the body covers its lower ends.
 */
const bucket = (line: string): string =>
  `<path d="M24 34q26-40 52 0" fill="none" stroke="${line}" stroke-width="6"/>` +
  shape('url(#a)', line, 'M16 34h68l-8 52q-26 10-52 0z') +
  `<path d="M19 52h62M22 72h56" stroke="url(#b)" stroke-width="6"/>`;
/**
 * The hole is a pale disc and not an opening: on a background of another colour it stays pale.
 */
const jade = (line: string): string => ball(line, 50, 50, 38) + ball(line, 50, 50, 13, '#fffaf0');
/**
 * The same needle is drawn three times, turned about its foot at 50, 84 by -24, 0 and 24 degrees.
 * The holder comes last and hides the point where they meet.
 */
const needles = (line: string): string =>
  [-24, 0, 24]
    .map(
      (turn) =>
        `<g transform="rotate(${turn} 50 84)"><path d="M50 84V24" stroke="${line}" stroke-width="7" stroke-linecap="round"/><path d="M50 80V26" stroke="#eef4f8" stroke-width="3"/>${ball(line, 50, 18, 8, 'url(#b)')}</g>`,
    )
    .join('') + shape('url(#a)', line, 'M28 66h44l-6 26H34z');
/**
 * The roll is drawn lying flat and then turned as a whole, which lifts its tip to about 83, 27.
 * The smoke stands outside the group, so it has to be moved by hand if the angle changes.
 */
const moxa = (line: string): string =>
  `<g transform="rotate(-35 50 50)">${shape('url(#a)', line, 'M10 38h66v24H10z')}${shape('url(#b)', line, 'M76 38h14v24H76z')}<path d="M26 38v24M44 38v24" stroke="${line}" stroke-opacity=".5" stroke-width="4"/></g><path d="M80 20q-8-8 0-14" stroke="#9aa4ad" stroke-width="5" fill="none" stroke-linecap="round"/>`;
const gel = (line: string): string =>
  shape('url(#b)', line, 'M38 8h24v14H38z') +
  shape('url(#a)', line, 'M28 24h44q10 6 10 18v40q0 10-10 10H28q-10 0-10-10V42q0-12 10-18z') +
  shape('#fff', line, 'M44 46h12v10h10v12H56v10H44V68H34V56h10z', 3);

/**
 * Keys are the numbers of resources and become file names. The type accepts any number as an
 * index, so asking for one that is not listed compiles but fails in draw. The last three are also
 * looked up by number in gamePictures and must not be removed alone.
 */
const MATERIALS: Readonly<Record<number, Icon>> = {
  91002: [['teal', 'cream'], chip],
  91003: [['blue', 'gold'], ring],
  91004: [['purple', 'gold'], core],
  93002: [['red', 'red'], shard],
  93003: [['blue', 'blue'], shard],
  93004: [['gold', 'gold'], shard],
  94002: [['pink', 'cream'], bathBall],
  94003: [['brown', 'gold'], bucket],
  94004: [['green', 'green'], jade],
  95002: [['cream', 'red'], needles],
  95003: [['cream', 'orange'], moxa],
  95004: [['teal', 'cream'], gel],
};

/** What is a symbol and no resource. */
const SYMBOLS = {
  customers: [
    ['orange', 'fair'],
    (line) =>
      shape('url(#a)', line, 'M8 92q0-30 28-30t28 30zM46 92q2-26 24-26 22 0 22 26z') +
      ball(line, 70, 46, 15, 'url(#b)') +
      ball(line, 36, 38, 20, 'url(#b)'),
  ],
  clock: [
    ['blue', 'cream'],
    (line) =>
      ball(line, 50, 54, 36) +
      ball(line, 50, 54, 26, 'url(#b)') +
      `<path d="M50 36v18l12 10M50 6v10M38 8h24" stroke="${line}" stroke-width="7" fill="none" stroke-linecap="round"/>`,
  ],
  surprise: [
    ['purple', 'gold'],
    (line) => shape('url(#a)', line, 'M14 40h72v44q0 6-6 6H20q-6 0-6-6zM8 24h84v18H8z') + word('?', 50, 82, 52, '#ffe58f', line, 8),
  ],
  mystery: [
    ['gold', 'gold'],
    (line) => shape('url(#a)', line, 'M50 6l14 27 30 5-21 22 4 31-27-14-27 14 4-31L6 38l30-5z') + word('?', 50, 70, 44, '#fff', line, 7),
  ],
} as const satisfies Record<string, Icon>;

/** The higher the number on a chip, the warmer its colour. */
const CHIPS: readonly PaintName[] = ['cream', 'silver', 'green', 'teal', 'blue', 'purple', 'pink', 'orange', 'red', 'gold', 'dark'];
/**
 * The index starts at 0, so the chip shows 2 to the power of i + 1: the first of the eleven paints
 * gets 2, the last 2048. The file is named after the exponent, 1 to 11, not after the number
 * shown.
 */
const numberedChip = (paint: PaintName, i: number): string => {
  const line = PAINTS[paint][2];
  const text = String(2 ** (i + 1));
  // The darker block lies lower and shows below the face as the thickness of the chip. The digits
  // shrink as they grow in number: one digit has size 56 with its base at 82.5, four digits have
  // size 38 at 78, so that 1024 still fits and stays near the middle.
  return svg(
    140,
    140,
    [paint],
    `<rect x="4" y="8" width="132" height="130" rx="26" fill="${line}"/><rect x="4" y="2" width="132" height="128" rx="26" fill="url(#a)" stroke="${line}" stroke-width="4"/><path d="M18 40V30q0-12 12-12h14M96 18h14q12 0 12 12v10M18 92v10q0 12 12 12h14M96 114h14q12 0 12-12V92" stroke="${line}" stroke-opacity=".45" stroke-width="5" fill="none"/><path d="M24 24h92" stroke="#fff" stroke-opacity=".55" stroke-width="6" stroke-linecap="round"/>${word(text, 70, 84 - text.length * 1.5, 62 - text.length * 6, '#fff', line, 9)}`,
  );
};

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
/**
 * The place of a sign in its list gives the number in its file name, from 1 on, after the number
 * of the hall. Reordering the signs therefore swaps the components' pictures. The paths are drawn
 * in 120 by 120, unlike the 100 by 100 of the icons.
 */
const HALLS: readonly (readonly [E_BIZVenueType, PaintName, readonly string[]])[] = [
  [
    GravityChamber,
    'blue',
    [
      'M30 22h14v32a16 16 0 0 0 32 0V22h14v32a30 30 0 0 1-60 0z',
      'M60 56q-6-34 18-34 10 18-12 32 34-6 34 18-18 10-32-12 6 34-18 34-10-18 12-32-34 6-34-18 18-10 32 12z',
      'M60 16l28 34-28 14-28-14zM60 68v34M44 102h32',
    ],
  ],
  [
    AbilityChamber,
    'purple',
    [
      'M66 14L34 64h22l-8 42 40-54H64z',
      'M60 20q30 0 30 28 0 16-14 24v12H44V72Q30 64 30 48q0-28 30-28zM46 92h28v8H46z',
      'M60 16q26 26 26 50 0 28-26 34-26-6-26-34 0-14 12-24 2 12 8 14-4-22 6-40z',
    ],
  ],
  [
    Bathroom,
    'teal',
    [
      'M60 16q30 36 30 56a30 30 0 0 1-60 0q0-20 30-56z',
      'M30 62h60v34H30zM42 54q-10-12 0-22 8-8 0-18M62 54q-10-12 0-22 8-8 0-18M82 54q-10-12 0-22 8-8 0-18',
      'M60 60q-34-6-26-30 24 0 26 30 2-30 26-30 8 24-26 30 28 6 20 28-20 2-20-28 0 30-20 28-8-22 20-28z',
    ],
  ],
  [
    TherapyRoom,
    'pink',
    [
      'M28 100l-8-8 46-50 12 12zM72 36l16-18 14 14-18 16z',
      'M30 60V36h12v18h6V26h12v28h6V28h12v30h8V44h10v32q-4 24-32 24T30 76z',
      'M42 24h36v18L66 56v10l12 14v18H42V80l12-14V56L42 42z',
    ],
  ],
];
/**
 * The sign is scaled by .8 to 96 and moved by 12, so the middle of its space, 60, stays at 60 (60
 * x .8 + 12). That keeps it clear of the cut corners of the plate.
 */
const component = (paint: PaintName, sign: string): string => {
  const line = PAINTS[paint][2];
  return svg(
    120,
    120,
    [paint, 'cream'],
    `${shape('url(#a)', line, 'M34 6h52l28 28v52l-28 28H34L6 86V34z', 5)}<path d="M38 15h44l22 22" stroke="#fff" stroke-opacity=".6" stroke-width="5" fill="none"/><g transform="translate(12 12) scale(.8)">${shape('url(#b)', line, sign, 5)}</g>`,
  );
};

/** The gains of a component, in the order of their numbers from 101 on. */
const GAINS: readonly Icon[] = [
  [['gold', 'cream'], (line) => ball(line, 50, 50, 34) + shape('url(#b)', line, 'M42 42h16v16H42z', 3)],
  [['orange', 'cream'], (line) => shape('url(#a)', line, 'M50 26Q34 16 12 20v58q22-4 38 6 16-10 38-6V20q-22-4-38 6zM50 26v58')],
  [['green', 'gold'], (line) => ball(line, 40, 56, 28, 'url(#b)') + shape('url(#a)', line, 'M70 10l22 26H78v30H62V36H48z')],
  [['pink', 'cream'], (line) => shape('url(#a)', line, 'M50 86Q8 58 12 34q6-20 24-18 10 0 14 12 4-12 14-12 18-2 24 18 4 24-38 52z')],
  [['blue', 'cream'], (line) => shape('url(#a)', line, 'M14 50h34V22l38 34-38 34V62H14z')],
  [
    ['purple', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M50 6l34 12v30q0 30-34 46-34-16-34-46V18z') + shape('url(#b)', line, 'M50 26l20 22H58v22H42V48H30z', 3),
  ],
];

/** In the order of the recipes' columns. */
const FOODS: readonly Icon[] = [
  [
    ['red', 'cream'],
    (line) =>
      shape('url(#a)', line, 'M14 44q6-30 42-26 34 4 30 34-4 32-36 32T14 44z') +
      shape('url(#b)', line, 'M44 42q10-8 20 0 4 12-8 16-16 0-12-16z', 3) +
      `<path d="M24 40q6-12 20-13M70 66q6-6 7-16" stroke="#fff" stroke-opacity=".7" stroke-width="5" fill="none" stroke-linecap="round"/>`,
  ],
  [
    ['orange', 'cream'],
    (line) =>
      shape('url(#b)', line, 'M58 56l22 20q12-2 12 8 0 6-8 6 0 8-8 6-6-4-2-10L50 66z') +
      shape('url(#a)', line, 'M14 40Q14 14 42 12q28 0 28 28 0 14-14 28-12 6-26-2Q14 58 14 40z'),
  ],
  [
    ['blue', 'cream'],
    (line) =>
      shape('url(#a)', line, 'M66 50l26-20v40z') +
      shape('url(#a)', line, 'M8 50Q28 20 52 24q20 4 24 26-4 22-24 26Q28 80 8 50z') +
      `<circle cx="28" cy="46" r="5" fill="${line}"/><path d="M44 34q8 16 0 32" stroke="${line}" stroke-width="4" fill="none"/>`,
  ],
  [
    ['green', 'red'],
    (line) =>
      shape('url(#b)', line, 'M50 28q30-14 36 14 0 40-22 46-14 0-14-8 0 8-14 8-22-6-22-46 6-28 36-14z') +
      shape('url(#a)', line, 'M42 30q4-10 2-20h12q-2 10 4 20-10 6-18 0z'),
  ],
  [
    ['pink', 'gold'],
    (line) =>
      `<g transform="rotate(-30 50 50)">${shape('url(#a)', line, 'M6 50q14-28 44-28t44 28q-14 28-44 28T6 50z')}<path d="M28 44h8M50 60h10M62 40h8" stroke="${line}" stroke-opacity=".6" stroke-width="4" stroke-linecap="round"/></g>`,
  ],
  [
    ['gold', 'green'],
    (line) =>
      shape('url(#a)', line, 'M50 6q24 14 20 52-4 28-20 32-16-4-20-32Q26 20 50 6z') +
      `<path d="M50 14v70M38 20q-2 30 4 60M62 20q2 30-4 60M32 36h36M30 54h40M34 70h32" stroke="${line}" stroke-opacity=".4" stroke-width="3" fill="none"/>` +
      shape('url(#b)', line, 'M50 94Q20 90 22 46q22 12 28 48 6-36 28-48 2 44-28 48z'),
  ],
  [
    ['brown', 'cream'],
    (line) =>
      shape('url(#b)', line, 'M38 50h24l4 36q-16 8-32 0z') +
      shape('url(#a)', line, 'M8 54q4-40 42-40t42 40q-42 14-84 0z') +
      ball(line, 36, 34, 6, '#fffaf0') +
      ball(line, 62, 36, 5, '#fffaf0'),
  ],
  [
    ['red', 'green'],
    (line) =>
      shape('url(#b)', line, 'M40 6h20v16H40z') +
      shape('url(#a)', line, 'M38 22h24q16 14 16 30v34q0 8-8 8H30q-8 0-8-8V52q0-16 16-30z') +
      shape('#fff6e0', line, 'M22 52h56v26H22z', 3) +
      shape('url(#a)', line, 'M36 62q14-8 28 2-12 12-28-2z', 3),
  ],
  [
    ['cream', 'blue'],
    (line) =>
      shape('url(#b)', line, 'M38 6h24v14H38z') +
      shape('url(#a)', line, 'M36 20h28q12 14 12 32v34q0 8-8 8H32q-8 0-8-8V52q0-18 12-32z') +
      shape('url(#b)', line, 'M24 54q13 10 26 0t26 0v22H24z', 3),
  ],
];

/** Pictures by path below the folder of assets. */
export function gamePictures(): Record<string, string> {
  const icons = 'images/dynamic_icon';
  const resources = itemIcons();
  // These three are not drawn again but taken from the icons of items, so they look the same in
  // the game as elsewhere. The key must have the form res/ and the number; another form would give
  // undefined instead of a picture.
  const linked = [E_ResId.CoinMin5, E_ResId.BookMin5, E_ResId.Diamond].map((id) => [`${icons}/game_connect/${id}`, resources[`res/${id}`]]);
  const { customers, clock, surprise, mystery } = SYMBOLS;
  // Paths carry no ending, and a path given twice would keep the later picture. The symbols have
  // no resource number, so in game_connect they use -1 to -3, which cannot meet a positive one.
  // The customers are written to two places. Gains count from 101 and foods from 1 by their order
  // in the lists, so new ones belong at the end.
  return Object.fromEntries([
    ...Object.entries(MATERIALS).map(([id, icon]) => [`${icons}/res/${id}`, draw(icon)]),
    ...[95002, 95003, 95004].map((id) => [`${icons}/game_connect/${id}`, draw(MATERIALS[id])]),
    ...linked,
    [`${icons}/game_connect/-1`, draw(surprise)],
    [`${icons}/game_connect/-2`, draw(clock)],
    [`${icons}/game_connect/-3`, draw(customers)],
    ['small_game/sheep/guest_wq', draw(customers)],
    ['small_game/sheep/star_quest', draw(mystery)],
    ...CHIPS.map((paint, i) => [`${icons}/game2048/${i + 1}`, numberedChip(paint, i)]),
    ...HALLS.flatMap(([hall, paint, signs]) =>
      signs.map((sign, i) => [`${icons}/venue_component/${hall}_${i + 1}`, component(paint, sign)]),
    ),
    ...GAINS.map((icon, i) => [`${icons}/customer_skill/${101 + i}`, draw(icon)]),
    ...FOODS.map((icon, i) => [`images/small_game/barbecue/food_${i + 1}`, draw(icon)]),
  ]);
}
