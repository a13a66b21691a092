// Faces in one style, 120 x 120, put together from hair, beards and what people wear on their heads.
import { readFileSync } from 'node:fs';
import { PAINTS, type PaintName, shape, svg } from './svg';

/** Fills are `a` for the skin, `b` for the hair, `c` and `d` for what is worn. */
type Part = (line: string) => string;
const circles = (fill: string, line: string, list: readonly (readonly [x: number, y: number, r: number])[]): string =>
  list.map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="4"/>`).join('');

/**
 * Symmetric about x = 60, from 26 to 94 and from 28 down to 104. Hair, beards and hats are drawn
 * to fit these edges.
 */
const FACE = 'M26 62q0-34 34-34t34 34q0 42-34 42T26 62z';

/** What of the hair lies behind the face. */
const BACKS = {
  // An empty string lets `headParts` call whatever is chosen without asking whether there is any.
  none: () => '',
  // Drawn as one full shape; the face covers its middle, so just the rim and the ends are seen.
  long: (line) => shape('url(#b)', line, 'M22 60Q16 14 60 14t38 46q2 34 8 50-46 10-92 0 6-16 8-50z'),
  bob: (line) => shape('url(#b)', line, 'M22 60Q16 14 60 14t38 46l4 30q-42 12-84 0z'),
  tail: (line) => shape('url(#b)', line, 'M78 26q36-10 32 30 0 20-14 30 4-30-22-44z'),
  curls: (line) =>
    circles('url(#b)', line, [
      [20, 56, 13],
      [18, 78, 13],
      [24, 98, 12],
      [100, 56, 13],
      [102, 78, 13],
      [96, 98, 12],
    ]),
} satisfies Record<string, Part>;

/**
 * Drawn after eyes and mouth, so a fringe may fall over the brows. `satisfies` checks each entry
 * and still keeps the names, from which `Head` takes its choices.
 */
const HAIR = {
  none: () => '',
  short: (line) => shape('url(#b)', line, 'M23 62Q18 16 60 16t37 46q-4-16-16-22-18 8-38-2-14 8-20 24z'),
  part: (line) => shape('url(#b)', line, 'M23 66Q16 16 60 16t37 50q-2-22-37-34-35 12-37 34z'),
  bangs: (line) => shape('url(#b)', line, 'M23 64Q16 16 60 16t37 48l-9-15-11 5-10-8-10 8-10-8-11 7-9-4z'),
  spiky: (line) => shape('url(#b)', line, 'M22 62l-8-22 16-2-2-18 18 8L58 8l12 18 18-8-2 18 18 2-8 24q-8-18-36-18T22 62z'),
  swept: (line) => shape('url(#b)', line, 'M23 64Q14 14 66 15q34 3 31 49-4-22-24-30-16 22-50 30z'),
  // Two separate tufts leave the crown bare.
  sides: (line) => shape('url(#b)', line, 'M26 46q-14 4-10 32 8 2 12-8zM94 46q14 4 10 32-8 2-12-8z'),
  // The curls have gaps between them on the forehead; the broad line in the same gradient closes
  // these and has no outline of its own.
  curly: (line) =>
    `${circles('url(#b)', line, [
      [28, 44, 12],
      [92, 44, 12],
      [40, 28, 13],
      [80, 28, 13],
      [60, 22, 14],
    ])}<path d="M32 40q28-18 56 0" fill="none" stroke="url(#b)" stroke-width="14"/>`,
} satisfies Record<string, Part>;

/**
 * Drawn before the mouth, which therefore stays visible on the fullest beard.
 */
const BEARDS = {
  none: () => '',
  goatee: (line) => shape('url(#b)', line, 'M52 96h16q2 18-8 24-10-6-8-24z', 3),
  long: (line) => shape('url(#b)', line, 'M34 82q12 6 18 4h16q6 2 18-4 4 30-26 38-30-8-26-38z', 3),
  full: (line) => shape('url(#b)', line, 'M25 66q8 14 22 14 13-6 26 0 14 0 22-14 6 48-35 50-41-2-35-50z', 3),
  moustache: (line) => shape('url(#b)', line, 'M60 84q-8-8-18-2-6 4-12 2 8 12 22 8 6-1 8-4 2 3 8 4 14 4 22-8-6 2-12-2-10-6-18 2z', 3),
  bristles: (line) => shape('url(#b)', line, 'M26 68q8 12 20 10h28q12 2 20-10 4 38-34 40-38-2-34-40z', 3),
} satisfies Record<string, Part>;

/**
 * `c` is the first of the head's own paints and `d` the second. A thing filled with `d` needs two
 * paints, even the crescent, which leaves `c` unused; glasses and bandage need none.
 */
const WORN = {
  circlet: (line) =>
    shape('url(#c)', line, 'M24 46q36-18 72 0l-2 10q-34-16-68 0z') +
    `<circle cx="60" cy="43" r="7" fill="#ff6a4d" stroke="${line}" stroke-width="3"/>`,
  band: (line) => shape('url(#c)', line, 'M24 46q36-16 72 0l-1 12q-35-16-70 0zM94 50l18 4-6 8 6 10-16-8z'),
  crown: (line) =>
    `${shape('url(#c)', line, 'M30 36L24 8l18 14L60 2l18 20L96 8l-6 28q-30-8-60 0z')}<circle cx="60" cy="24" r="5" fill="#ff6a4d"/>`,
  // Dashes of 1 with round ends look like beads when the line is 5 wide. One starts every 9, so a
  // string of 26 carries three.
  beads: (line) =>
    shape('url(#c)', line, 'M8 14h104v12H8zM32 26h56v14q-28-10-56 0z') +
    [16, 28, 92, 104]
      .map((x) => `<path d="M${x} 28v26" stroke="#fff2c4" stroke-width="5" stroke-dasharray="1 8" stroke-linecap="round"/>`)
      .join(''),
  official: (line) => shape('url(#c)', line, 'M2 36h24v10H2zM94 36h24v10H94zM26 48V28l10-4V8h48v16l10 4v20q-34-14-68 0z'),
  // Leaves come in mirrored pairs whose x add up to 120. They rise and straighten towards the top:
  // the first pair stands at 26 and 94, turned by 50 degrees, the last at 47 and 73, turned by 8.
  laurel: (line) =>
    [0, 1, 2, 3]
      .flatMap((i) => [
        [26 + i * 7, 44 - i * 8, -50 + i * 14],
        [94 - i * 7, 44 - i * 8, 50 - i * 14],
      ])
      .map(
        ([x, y, turn]) =>
          `<ellipse cx="${x}" cy="${y}" rx="6" ry="11" transform="rotate(${turn} ${x} ${y})" fill="url(#c)" stroke="${line}" stroke-width="3"/>`,
      )
      .join(''),
  // The crest goes first, so that the bowl overlaps its lower edge.
  helmet: (line) =>
    shape('url(#d)', line, 'M52 2h16q26 4 30 30l-14 2Q74 18 60 18T36 34l-14-2Q26 6 52 2z') +
    shape('url(#c)', line, 'M20 66Q14 18 60 18t40 48l-10 12-4-24q-14-10-20-8l-6 16-6-16q-6-2-20 8l-4 24z'),
  wings: (line) =>
    shape('url(#d)', line, 'M20 44Q0 38 4 8q12 6 18 18zM100 44q20-6 16-36-12 6-18 18z') +
    shape('url(#c)', line, 'M20 52Q18 14 60 14t40 38q-40-16-80 0z'),
  // The same line twice, 11 wide in the outline's colour and 6 wide in the paint, leaves a border
  // of 2.5 on each side.
  feathers: (line) =>
    `<path d="M46 20Q30-2 4 6M74 20Q90-2 116 6" fill="none" stroke="${line}" stroke-width="11" stroke-linecap="round"/><path d="M46 20Q30-2 4 6M74 20Q90-2 116 6" fill="none" stroke="url(#d)" stroke-width="6" stroke-linecap="round"/>` +
    shape('url(#c)', line, 'M36 38l-4-18 14 6 14-14 14 14 14-6-4 18q-24-8-48 0z'),
  deerstalker: (line) =>
    shape('url(#c)', line, 'M16 48q4-36 44-36t44 36q-6 8-16 4-28-12-56 0-10 4-16-4z') + shape('url(#d)', line, 'M50 8h20v10H50z', 3),
  straw: (line) =>
    shape('url(#c)', line, 'M4 46q24-14 28-16 4-22 28-22t28 22q4 2 28 16-28 10-56 8T4 46z') +
    shape('url(#d)', line, 'M32 30q28 10 56 0l2 8q-30 10-60 0z', 3),
  // The outer ears take the gradient of the hair and so follow its colour; only the inside needs a
  // paint.
  ears: (line) =>
    shape('url(#b)', line, 'M24 40L16 4l30 20zM96 40l8-36-30 20z') + shape('url(#c)', line, 'M27 30l-4-14 12 9zM93 30l4-14-12 9z', 2),
  cap: (line) =>
    shape('url(#c)', line, 'M22 52Q18 12 60 10t38 42q-38-18-76 0z') +
    `<circle cx="60" cy="36" r="6" fill="#fff2c4" stroke="${line}" stroke-width="3"/>`,
  scholar: (line) =>
    shape('url(#c)', line, 'M30 38L36 4q24-8 48 0l6 34q-30-10-60 0z') +
    `<path d="M36 22q24-6 48 0" stroke="${line}" stroke-opacity=".5" stroke-width="3" fill="none"/>`,
  // The knot is of the hair's own colour, and just its tie takes a paint.
  knot: (line) =>
    `<circle cx="60" cy="12" r="11" fill="url(#b)" stroke="${line}" stroke-width="4"/>${shape('url(#c)', line, 'M46 18h28v8H46z', 3)}`,
  buns: (line) =>
    circles('url(#b)', line, [
      [24, 24, 13],
      [96, 24, 13],
    ]) + shape('url(#c)', line, 'M18 34q8 6 16-2l4 8q-10 8-22 2zM102 34q-8 6-16-2l-4 8q10 8 22 2z', 3),
  flower: (line) =>
    `${[0, 72, 144, 216, 288]
      .map(
        (turn) =>
          `<ellipse cx="92" cy="20" rx="7" ry="10" transform="rotate(${turn} 92 30)" fill="url(#c)" stroke="${line}" stroke-width="3"/>`,
      )
      .join('')}<circle cx="92" cy="30" r="6" fill="#ffe58f" stroke="${line}" stroke-width="3"/>`,
  moon: (line) => shape('url(#c)', line, 'M46 4q-4 20 16 22 12 0 16-8 0 20-20 20Q34 34 46 4z', 3),
  leaves: (line) => shape('url(#c)', line, 'M22 44q4-22 14-26 0 12 6 14 4-18 18-24 14 6 18 24 6-2 6-14 10 4 14 26-38-14-76 0z'),
  horns: (line) => shape('url(#c)', line, 'M30 34Q6 30 10 4q8 16 30 16zM90 34q24-4 20-30-8 16-30 16z'),
  // The eyes are drawn earlier and show through, because the lenses are only .35 opaque. Their
  // centres share the x of open eyes, 44 and 76.
  glasses: (line) =>
    `<g fill="#fff" fill-opacity=".35" stroke="${line}" stroke-width="4"><circle cx="44" cy="66" r="13"/><circle cx="76" cy="66" r="13"/><path d="M57 64q3-3 6 0" fill="none"/></g>`,
  crescent: (line) => `<path d="M62 36a9 9 0 1 0 6 14 8 8 0 0 1-6-14z" fill="url(#d)" stroke="${line}" stroke-width="2"/>`,
  bandage: (line) => shape('#fffaf0', line, 'M15 58h18v26H15z', 3),
} satisfies Record<string, Part>;

/**
 * Each field may be left out: an empty head gets fair skin, short hair in ink, open eyes and a
 * smile.
 */
export interface Head {
  skin?: 'fair' | 'tan' | 'dusky';
  /**
   * Without a third entry nothing hangs behind the face.
   */
  hair?: readonly [front: keyof typeof HAIR, paint: PaintName, back?: keyof typeof BACKS];
  beard?: keyof typeof BEARDS;
  /** The last paints are those of the last thing that needs them. */
  worn?: readonly (keyof typeof WORN)[];
  /**
   * The first one also gives the outline of everything worn, not just of the thing that it fills.
   */
  paints?: readonly PaintName[];
  eyes?: keyof typeof EYES;
  mouth?: keyof typeof MOUTHS;
  /** The file of a head that was drawn by hand. */
  drawn?: string;
}

/** The colours in which people are dressed … */
export const ROBES = ['red', 'blue', 'green', 'purple', 'teal', 'brown', 'dark'] as const satisfies readonly PaintName[];
/** … and in which there are clothes for figures on bones: the last one is the player's own. */
export const DYES = [...ROBES, 'orange'] as const;
/**
 * Follows the list, so a colour added there is allowed here at once.
 */
export type Robe = (typeof DYES)[number];
/** All that tells one person from another. */
export interface Look extends Head {
  /**
   * Not used for the head itself: `head` draws the same face whatever the robe.
   */
  robe: Robe;
}

/**
 * The glint sits 2 to the right and 3 above the middle in both eyes, so the light comes from one
 * side.
 */
const eye = (x: number, y = 68): string =>
  `<ellipse cx="${x}" cy="${y}" rx="5.5" ry="8" fill="#2b1609"/><circle cx="${x + 2}" cy="${y - 3}" r="2.4" fill="#fff"/>`;
/**
 * Above 0 the inner ends sink towards the nose, below 0 they rise. A tilt of 4 runs from 51 down
 * to 59, one of -1 from 56 up to 54.
 */
const brows = (tilt: number, width = 4): string =>
  `<path d="M36 ${55 - tilt}l16 ${tilt * 2}M84 ${55 - tilt}l-16 ${tilt * 2}" stroke="#2b1609" stroke-width="${width}" stroke-linecap="round"/>`;
/**
 * Built while the module loads, so `eye` and `brows` have to be defined above it. The fierce eyes
 * stand 1 closer to the nose on each side.
 */
const EYES = {
  open: brows(0) + eye(44) + eye(76),
  soft: `${eye(44)}${eye(76)}<path d="M34 62q8-8 18-2M86 62q-8-8-18-2" fill="none" stroke="#2b1609" stroke-width="4" stroke-linecap="round"/>`,
  fierce: brows(4, 6) + eye(45) + eye(75),
  happy: `<path d="M36 70q8-11 16 0M68 70q8-11 16 0" fill="none" stroke="#2b1609" stroke-width="5" stroke-linecap="round"/>`,
  calm: `${brows(-1)}<path d="M36 68h16M68 68h16" stroke="#2b1609" stroke-width="5" stroke-linecap="round"/>`,
};
const MOUTHS = {
  smile: '<path d="M50 86q10 9 20 0" fill="none" stroke="#2b1609" stroke-width="4" stroke-linecap="round"/>',
  grin: '<path d="M46 84h28q-2 13-14 13T46 84z" fill="#fff" stroke="#2b1609" stroke-width="3.5" stroke-linejoin="round"/>',
  small: '<path d="M55 88q5 4 10 0" fill="none" stroke="#a3261b" stroke-width="5" stroke-linecap="round"/>',
  flat: '<path d="M51 89h18" stroke="#2b1609" stroke-width="4" stroke-linecap="round"/>',
};

/** The drawing alone, and the paints that it needs. */
export function headParts({ skin = 'fair', hair = ['short', 'ink'], beard = 'none', worn = [], paints = [], ...face }: Head): {
  /**
   * In the order of the letters. Whoever places the body must define the gradients from this list
   * as it stands, or the fills get the wrong colours.
   */
  paints: PaintName[];
  body: string;
} {
  // A drawn head replaces all the rest: hair, beard and what is worn are ignored, and no gradients
  // are needed.
  if (face.drawn) {
    // The picture is nested as it is, with its size changed to 114 x 102 and centred in 120 x 120.
    // Only the first width directly followed by a height, both in whole numbers, is replaced;
    // other text passes unchanged. A file that cannot be read throws.
    const body = readFileSync(face.drawn, 'utf8').replace(/width="\d+" height="\d+"/, 'x="3" y="9" width="114" height="102"');
    return { paints: [], body };
  }
  const [front, hairPaint, back = 'none'] = hair;
  const line = PAINTS[skin][2];
  const hairLine = PAINTS[hairPaint][2];
  // Things that need no paint, such as glasses, take the dark of the hair when the list is empty.
  const wornLine = PAINTS[paints[0] ?? hairPaint][2];
  // The order is that of the layers. The ears come before the face, which hides their inner
  // halves, and things worn go on top in the order of their list, so a later one covers an earlier
  // one.
  const body = [
    BACKS[back](hairLine),
    circles('url(#a)', line, [
      [25, 72, 8],
      [95, 72, 8],
    ]),
    shape('url(#a)', line, FACE),
    '<g fill="#ff8f70" fill-opacity=".45"><ellipse cx="35" cy="82" rx="8" ry="5"/><ellipse cx="85" cy="82" rx="8" ry="5"/></g>',
    BEARDS[beard](hairLine),
    EYES[face.eyes ?? 'open'],
    MOUTHS[face.mouth ?? 'smile'],
    HAIR[front](hairLine),
    ...worn.map((name) => WORN[name](wornLine)),
  ].join('');
  // Skin and hair must come first to become `a` and `b`. A paint that occurs twice has to stay
  // twice, or the letters after it would shift.
  return { paints: [skin, hairPaint, ...paints], body };
}

export function head(look: Head): string {
  const { paints, body } = headParts(look);
  return svg(120, 120, paints, body);
}
