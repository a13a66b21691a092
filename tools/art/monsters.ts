// Monsters: frame animations in which they walk to the right, each in an atlas of its own.

import { INK } from './scenery';
import { gradient, PAINTS, type PaintName, shape } from './svg';

/** A turn of the walk, from 0 to 1. */
type Draw = (turn: number) => string;

export interface Strip {
  readonly width: number;
  readonly height: number;
  readonly count: number;
  /**
   * The order counts: the first paint becomes the gradient a, the second b and so on, and the
   * drawings ask for them by these letters. A relative in other colours is the same drawing with
   * another list.
   */
  readonly paints: readonly PaintName[];
  readonly draw: Draw;
}

/**
 * One full sine over a turn, so turn 1 gives the same as turn 0 and the loop closes without a
 * jump. The shift counts in turns too: 0.5 is the opposite side of the swing. A factor before
 * turn, as in wave(2 * turn), has to be whole or the loop no longer closes.
 */
const wave = (turn: number, shift = 0): number => Math.sin((turn + shift) * 2 * Math.PI);
/**
 * Turns the inner drawing about its own origin and then moves that origin to x, y, so joints are
 * drawn around 0, 0. Here turn is in degrees, clockwise, and not the share of the walk; at 0 the
 * rotation is left out.
 */
const at = (x: number, y: number, inner: string, turn = 0): string =>
  `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)})${turn ? ` rotate(${turn.toFixed(1)})` : ''}">${inner}</g>`;
const round = (x: number, y: number, r: number, fill: string, width = 4, line = INK): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="${width}"/>`;
const form = (d: string, fill: string, width = 4): string => shape(fill, INK, d, width);
const shadow = (x: number, y: number, rx: number): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${rx / 4}" fill="#1d1030" fill-opacity=".3"/>`;
/**
 * The pupils sit 1.5 to the right of the middle of the whites, -4.5 against -6 and 9.5 against 8,
 * so the figure looks where it walks.
 */
const angry = (x: number, y: number, size = 1): string =>
  `<g transform="translate(${x} ${y}) scale(${size})"><path d="M-12-9l9 5M14-9l-9 5" stroke="${INK}" stroke-width="4" stroke-linecap="round"/><circle cx="-6" cy="2" r="4.5" fill="#fff"/><circle cx="8" cy="2" r="4.5" fill="#fff"/><circle cx="-4.500" cy="2" r="2.400" fill="${INK}"/><circle cx="9.500" cy="2" r="2.400" fill="${INK}"/></g>`;
/** Two legs that swing against each other, from the hips down. */
const legs = (x: number, y: number, apart: number, length: number, fill: string, turn: number, width = 11): string =>
  [0.5, 0]
    .map((shift, i) => {
      const foot = wave(turn, shift) * length * 0.55;
      // Being a quarter turn ahead of the swing, this is above 0 just while the foot moves to the
      // right: it is raised on its way forward and stays down on its way back. For a length of 14
      // the foot goes 7.7 to either side and lifts by 3.5.
      const lift = Math.max(0, wave(turn, shift + 0.25)) * length * 0.25;
      const from = x + (i ? apart : -apart) / 2;
      // The same line twice: a stroke has no outline of its own, so a dark one, 6 wider, lies
      // beneath and shows 3 on each side.
      return `<path d="M${from} ${y}L${(from + foot).toFixed(1)} ${(y + length - lift).toFixed(1)}h${width * 0.6}" fill="none" stroke="${INK}" stroke-width="${width + 6}" stroke-linecap="round" stroke-linejoin="round"/><path d="M${from} ${y}L${(from + foot).toFixed(1)} ${(y + length - lift).toFixed(1)}h${width * 0.6}" fill="none" stroke="${fill}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
    })
    .join('');

/** Drawn a little smaller, from the feet up: what is worn on the head has to stay inside the frame. */
const smaller =
  (x: number, y: number, draw: Draw, share = 0.9): Draw =>
  (turn) =>
    `<g transform="translate(${(x * (1 - share)).toFixed(1)} ${(y * (1 - share)).toFixed(1)}) scale(${share})">${draw(turn)}</g>`;

/**
 * The point 30, 70 keeps its place while the rest is pulled towards it: the drawing moves by 3 and
 * 7, and 3 + 0.9 * 30 is 30 again.
 */
const soldier: Draw = smaller(30, 70, (turn) => {
  const up = Math.abs(wave(turn)) * -3;
  // Painted from back to front. Shadow and legs stay outside the rising group, so the feet keep to
  // the ground. The lower edge of the body is at 52, or 49 when fully raised, and still covers the
  // hips at 48.
  return (
    shadow(36, 66, 20) +
    legs(34, 48, 14, 14, '#4d566e', turn, 7) +
    at(
      0,
      up,
      form('M30 6q2-6 10-4 6 4 4 10z', 'url(#b)', 3) +
        form('M18 30q0-20 18-20t18 20z', 'url(#a)') +
        form('M16 30h40v6H16z', 'url(#b)', 3) +
        form('M20 36h32l-3 16H23z', 'url(#a)') +
        angry(38, 27, 0.8) +
        at(54, 42, form('M-3-2L4-24l5 1-3 24z', '#e8edf3', 3) + round(0, 2, 5, 'url(#a)', 3), 20 + wave(turn) * 12),
    )
  );
});

const beetle: Draw = (turn) => {
  const up = wave(2 * turn) * -2;
  // With i / 2 as the shift, neighbouring feet swing against each other, while the first goes with
  // the third and the second with the fourth.
  const feet = [14, 26, 38, 50]
    .map(
      (x, i) => `<path d="M${x} 48l${(wave(turn, i / 2) * 6 - 2).toFixed(1)} 14" stroke="${INK}" stroke-width="5" stroke-linecap="round"/>`,
    )
    .join('');
  // In degrees. The upper half gets -jaw and the lower one jaw, so they mirror each other: each
  // opens by 8 in the frame at turn 1/8 and closes past the middle at 3/8.
  const jaw = wave(2 * turn) * 8;
  return (
    shadow(34, 63, 24) +
    feet +
    at(
      0,
      up,
      at(58, 40, form('M0-2q12-8 12 2-4 0-10 4z', 'url(#b)', 3), -jaw) +
        at(58, 44, form('M0 2q12 8 12-2-4 0-10-4z', 'url(#b)', 3), jaw) +
        round(52, 38, 11, 'url(#b)') +
        form('M6 46Q4 16 28 14t26 32z', 'url(#a)') +
        `<path d="M28 15q4 14 2 31" stroke="${INK}" stroke-width="3" fill="none"/><path d="M14 28q4-8 10-9" stroke="#fff" stroke-opacity=".7" stroke-width="4" stroke-linecap="round" fill="none"/>` +
        angry(53, 38, 0.6),
    )
  );
};

const barrel: Draw = smaller(36, 70, (turn) => {
  const lean = wave(turn) * 7;
  // Over eight frames the radius goes back and forth between 3 and 5 from one frame to the next,
  // so the spark flickers.
  const spark = 3 + 2 * Math.abs(wave(2 * turn));
  return (
    shadow(36, 66, 20) +
    legs(36, 50, 16, 13, '#8a4a24', turn, 7) +
    at(
      36,
      52,
      `<path d="M6-40q2-10 10-9" fill="none" stroke="${INK}" stroke-width="4" stroke-linecap="round"/>${round(17, -49, spark, '#ffd35a', 2, '#f3842c')}` +
        form('M-18-38h36q8 18 0 38h-36q-8-20 0-38z', 'url(#a)') +
        form('M-21-31h42v6h-42zM-21-12h42v6h-42z', 'url(#b)', 2.5) +
        angry(4, -19, 0.85),
      lean,
    )
  );
});

const guard: Draw = smaller(50, 98, (turn) => {
  const up = Math.abs(wave(turn)) * -3;
  return (
    shadow(50, 93, 30) +
    legs(44, 66, 20, 20, '#4d566e', turn, 11) +
    at(
      0,
      up,
      form('M24 36q2-28 26-28t26 28l-4 36H28z', 'url(#a)') +
        form('M50 8l-6-6h14zM28 34h46v10H28z', 'url(#b)', 3) +
        angry(56, 40, 0.9) +
        at(
          72,
          58,
          form('M-14-26q14-8 28 0v26q0 16-14 24-14-8-14-24z', 'url(#c)', 4.5) + form('M0-18v32M-9-4H9', 'none', 5),
          wave(turn) * 4,
        ),
    )
  );
});

/**
 * The pair on the right walks a quarter turn ahead of the pair on the left. As the legs of a pair
 * are half a turn apart, the four feet follow each other at even quarters.
 */
const ram: Draw = (turn) => {
  const up = Math.abs(wave(turn)) * -6;
  return (
    shadow(92, 148, 64) +
    legs(52, 108, 18, 34, '#7d431f', turn, 16) +
    legs(112, 108, 18, 34, '#7d431f', turn + 0.25, 16) +
    at(
      0,
      up,
      `<path d="M22 74q-16 2-14 ${(20 + wave(turn) * 8).toFixed(1)}" fill="none" stroke="${INK}" stroke-width="7" stroke-linecap="round"/>` +
        form('M20 84q0-40 44-44 44-8 74 14 12 22 2 50-16 18-60 16-58 0-60-36z', 'url(#a)', 6) +
        form('M36 46q20-10 48-6l-8 24-40 2z', 'url(#b)', 5) +
        at(
          142,
          72,
          form('M-22-20q8-20 30-14 18 8 20 30-2 24-24 26-26 0-30-18z', 'url(#a)', 6) +
            form('M-10-26q-20-30 12-34 26 2 22 26-10-12-18-6-8 4 0 14z', 'url(#c)', 5) +
            angry(10, -6, 1.3) +
            `<path d="M20 12h10" stroke="${INK}" stroke-width="5" stroke-linecap="round"/>`,
          wave(turn) * 4,
        ),
    )
  );
};

/** The bosses on two legs: a body, what they wear on their head, and what they hold. */
const giant =
  (height: number, size: number, body: string, head: string, held: Draw, leg: string): Draw =>
  (turn) => {
    const up = Math.abs(wave(turn)) * -6;
    // The figures are drawn for a height of 184, and the shift puts that line on the lower edge of
    // the frame: for the alchemist 180 - 184 * 0.85 leaves 23.6 above. Head and held thing are
    // inside the raised group, so they go up with the body.
    return `<g transform="translate(0 ${(height - 184 * size).toFixed(1)}) scale(${size})">${shadow(80, 178, 44)}${legs(74, 134, 34, 34, leg, turn, 19)}${at(0, up, body + at(84, 52, head, wave(turn) * 3) + held(turn))}</g>`;
  };

/**
 * The first number has to match the height of the strip in MONSTERS, or the feet leave the lower
 * edge.
 */
const alchemist = giant(
  180,
  0.85,
  form('M36 140q-6-60 20-78h44q26 18 22 78z', 'url(#a)', 6) + form('M44 104h72l2 12H42z', 'url(#b)', 4),
  round(0, 0, 30, '#d9f2c0', 6) +
    form('M-40-8q40-20 80 0-14-10-22-16L4-66l-26 42q-8 8-18 16z', 'url(#a)', 6) +
    angry(6, 4, 1.4) +
    form('M-8 18q10 8 24-2', 'none', 4),
  (turn) =>
    at(
      122,
      96,
      form('M-6-8v-14h12v14q16 6 14 22-2 10-20 10T-20 14q0-16 14-22z', 'url(#c)', 5) +
        round(-4, 8, 4, '#fff', 0) +
        round(6, 14, 3, '#fff', 0),
      wave(turn) * 14,
    ),
  '#5a2c8e',
);
/**
 * The sails advance by 90 degrees in a turn and not by 360: as the four are alike, a quarter
 * brings each to the place of the next and the loop closes. Eight frames make steps of 11.25
 * degrees.
 */
const windmill = giant(
  220,
  1.18,
  form('M40 138l8-74h64l10 74z', 'url(#a)', 6) + form('M60 138v-24q20-14 40 0v24z', 'url(#b)', 4),
  form('M-34 6Q-30-34 4-34t36 40z', 'url(#c)', 6) + angry(8, -4, 1.4),
  (turn) =>
    at(
      80,
      92,
      [0, 90, 180, 270].map((angle) => at(0, 0, form('M-4 0L-13-62h24L4 0z', '#ffb3d0', 4), angle + turn * 90)).join('') +
        round(0, 0, 10, 'url(#b)', 5),
    ),
  '#8a6236',
);
/**
 * The head of the hammer is filled from the gradient d, so a strip with this drawing needs four
 * paints.
 */
const smith = giant(
  190,
  1.01,
  form('M30 138q-8-50 24-74h54q34 24 22 74z', 'url(#a)', 6) + form('M50 78h62l8 60H44z', 'url(#b)', 5),
  round(0, 2, 30, '#e6a76c', 6) +
    form('M-26 8q-2 34 28 36t32-36q-16 10-32 4-14 6-28-4z', 'url(#c)', 5) +
    form('M-30-6Q-24-32 4-30t30 24z', 'url(#b)', 5) +
    angry(6, 2, 1.3),
  (turn) => at(126, 98, form('M-5 26v-70h10v70z', '#ab6c3d', 4) + form('M-24-62h48v26h-48z', 'url(#d)', 6), 18 + wave(turn) * 18),
  '#55290f',
);
const lancer = giant(
  190,
  0.94,
  form('M38 138q-4-56 18-74h48q24 18 18 74z', 'url(#a)', 6) + form('M32 62q24-16 98 0l-8 22q-40-14-82 0z', 'url(#b)', 5),
  form('M-32 18q-6-52 34-52t34 52l-16 12H-18z', 'url(#a)', 6) +
    form('M-30-10h66v14h-66z', INK, 3) +
    form('M-4-34q-24-26-46 4 20-8 40 12z', 'url(#b)', 5) +
    angry(10, -2, 1),
  (turn) => at(98, 102, form('M-60-5h96l40 5-40 5h-96z', 'url(#c)', 5) + form('M-4-16q12 16 0 32z', 'url(#b)', 4), -14 + wave(turn) * 5),
  '#4d566e',
);
/**
 * The tip of the crown is the highest point: 52 - 62 - 6 at full rise is -16, and scaled by 1.09
 * and shifted by 29.4 it ends 12 below the top edge.
 */
const tyrant = giant(
  230,
  1.09,
  form('M26 138q-8-56 26-78h58q36 22 26 78z', 'url(#a)', 6) +
    form('M81 78l5 10 11-4-2 11 11 4-9 7 6 10-12 0-3 11-9-7-9 7-3-11-12 0 6-10-9-7 11-4-2-11 11 4z', 'url(#c)', 4) +
    round(81, 103, 7, INK, 0),
  form('M-34 22q-8-58 38-58t38 58q-38 16-76 0z', 'url(#b)', 6) +
    form('M-30-28l-12-24 22 12L4-62l20 22 24-12-12 24z', 'url(#c)', 5) +
    angry(8, 0, 1.6) +
    form('M-12 20h34', 'none', 5),
  (turn) => at(132, 96, round(0, 0, 21, 'url(#a)', 6) + round(0, 0, 8, 'url(#c)', 4), wave(turn) * 10),
  '#20263a',
);

const strip = (width: number, height: number, paints: readonly PaintName[], draw: Draw, count = 8): Strip => ({
  width,
  height,
  count,
  paints,
  draw,
});

/** By id. */
const MONSTERS: Readonly<Record<number, Strip>> = {
  70101: strip(72, 72, ['silver', 'red'], soldier),
  70201: strip(72, 72, ['purple', 'dark'], beetle),
  70301: strip(72, 72, ['brown', 'silver'], barrel),
  70401: strip(100, 100, ['silver', 'dark', 'blue'], guard),
  70203: strip(190, 160, ['brown', 'red', 'cream'], ram),
  70302: strip(150, 180, ['purple', 'gold', 'green'], alchemist),
  70306: strip(190, 220, ['cream', 'brown', 'red'], windmill),
  70501: strip(190, 190, ['red', 'brown', 'ink', 'dark'], smith),
  70502: strip(170, 190, ['silver', 'purple', 'gold'], lancer),
  70602: strip(220, 230, ['dark', 'silver', 'gold'], tyrant),
  // Their relatives in other colours.
  70111: strip(72, 72, ['red', 'gold'], soldier),
  70121: strip(72, 72, ['blue', 'gold'], soldier),
  70131: strip(72, 72, ['teal', 'dark'], soldier),
  70211: strip(72, 72, ['gold', 'brown'], beetle),
  70221: strip(72, 72, ['pink', 'purple'], beetle),
  70311: strip(72, 72, ['green', 'purple'], barrel),
  71203: strip(190, 160, ['ink', 'orange', 'gold'], ram),
  70312: strip(150, 180, ['teal', 'red', 'pink'], alchemist),
  70511: strip(190, 190, ['blue', 'dark', 'silver', 'gold'], smith),
  70512: strip(170, 190, ['gold', 'red', 'silver'], lancer),
  71602: strip(220, 230, ['purple', 'dark', 'blue'], tyrant),
};

/**
 * One letter for each paint, so a strip can have four at most; a fifth would get undefined as its
 * id.
 */
const ids = 'abcd';
/** The picture of an atlas and the file that tells where its frames lie. */
export function atlasFiles(
  path: string,
  { width, height, count, paints, draw }: Strip,
  alsoNamed: readonly string[] = [],
): [string, string][] {
  // Without a slash lastIndexOf gives -1 and the slice starts at 0, so a bare id, as
  // monsterPictures passes it, stays whole.
  const name = path.slice(path.lastIndexOf('/') + 1);
  const gradients = paints.map((paint, i) => gradient(ids[i], PAINTS[paint][0], PAINTS[paint][1]));
  // A frame keeps to its own part of the picture.
  const frames = Array.from(
    { length: count },
    (_, i) => `<svg x="${i * width}" width="${width}" height="${height}" overflow="hidden">${draw(i / count)}</svg>`,
  );
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width * count}" height="${height}"><defs>${gradients.join('')}</defs>${frames.join('')}</svg>\n`;
  // A single run from the upper left corner. The other names point to it as well, so they add no
  // frames to the picture.
  const run = { at: [0, 0], size: [width, height], count };
  const atlas = { picture: `${name}.svg`, runs: Object.fromEntries([name, ...alsoNamed].map((one) => [one, run])) };
  // The picture has to stay first, because monsterPictures takes it by its position.
  return [
    [`${path}.svg`, picture],
    [`${path}.atlas.json`, `${JSON.stringify(atlas)}\n`],
  ];
}

/** By path. In the air they go on walking. */
export const monsterFiles = (): Record<string, string> =>
  Object.fromEntries(Object.entries(MONSTERS).flatMap(([id, one]) => atlasFiles(`plist/monster/${id}`, one, [`${id}_jump_up`])));

/** The first frame of each, for lists. */
export const monsterPictures = (): Record<string, string> =>
  Object.fromEntries(
    Object.entries(MONSTERS).map(([id, one]) => [`images/dynamic_icon/monster/${id}`, atlasFiles(id, { ...one, count: 1 })[0][1]]),
  );
