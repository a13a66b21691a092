// The two royales: their stages, the badges of their levels, and what lies over their battles.
import { picture } from './scenery';
import { gradient, PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * Draws the pictures of two battle modes as SVG strings and returns them by path. Signs are kept
 * as path data, which badge combines with a metal and a field, while stage builds both backgrounds
 * from the same crowd, masts and rings in other colours. royalePictures is the one entry: it
 * gathers everything under short names and puts the common folder before them at the end. Nothing
 * is random, so the same code gives the same pictures.
 */
const SHIELD = 'M80 8l60 20v52q0 50-60 72Q20 130 20 80V28z';
const CROWN = 'M46 104l-6-48 24 18 16-30 16 30 24-18-6 48z';
const HOURGLASS = 'M54 42h52q0 26-18 36 18 10 18 36H54q0-26 18-36-18-10-18-36z';
const SWORDS = 'M48 42l14 2 50 60-8 8-54-56zM112 42l-14 2-50 60 8 8 54-56z';
const WINGS = 'M22 40L2 30q-2 50 24 74zM138 40l20-10q2 50-24 74z';
const METALS: readonly PaintName[] = ['brown', 'silver', 'gold'];

/** The higher ones have wings. */
function badge(metal: PaintName, field: PaintName, sign: string): string {
  // The third colour of a paint serves as the outline here, the same for wings, shield and sign.
  const line = PAINTS[metal][2];
  // The shield once more, smaller and in the colour of the field, which leaves a rim of metal. The
  // shift keeps it centred: 14 + .825 * 80 = 80.
  const inner = `<g transform="translate(14 14) scale(.825)">${shape('url(#b)', line, SHIELD)}</g>`;
  // Brown, the first metal, goes without. The wings are put before the shield in the string, so
  // their inner ends vanish behind it.
  const wings = metal === METALS[0] ? '' : shape('url(#a)', line, WINGS);
  return svg(160, 160, [metal, field], wings + shape('url(#a)', line, SHIELD, 5) + inner + shape('url(#a)', line, sign));
}

const times = (count: number, part: (i: number) => string): string => Array.from({ length: count }, (_, i) => part(i)).join('');
/** Evenly strewn, and the same at every run. */
const strewn = (i: number, size: number, pace: number): number => Math.round(((i * pace) % 1) * size);

/**
 * Drawn around the origin, unlike the signs above, so that it can be scaled before it is moved
 * into place.
 */
const STAR = 'M0-22l7 14 15 2-11 11 3 15L0 13l-14 7 3-15-11-11 15-2z';

/** A round stage under a night sky, with a crowd and floodlights at its far edge. */
function stage(sky: readonly [string, string], floor: readonly [string, string], glow: string): string {
  // Circles on the floor are seen at a slant, so their height is .66 of their width: 440 gives
  // 290. The widest ones run 65 past the picture on both sides. The star is flattened nearly
  // alike, 4.6 to 7.
  const ring = (rx: number, more: string, y = 1010): string =>
    `<ellipse cx="375" cy="${y}" rx="${rx}" ry="${Math.round(rx * 0.66)}" ${more}/>`;
  const fan = (i: number): string => {
    // Thirteen to a row, so the 39 fans fill three rows, each nearer one lower, less transparent
    // and painted over the one behind.
    const [row, place] = [Math.floor(i / 13), i % 13];
    // Odd rows are shifted by half a place to fill the gaps, and strewn lowers each head by 0 to
    // 16. Fan 14 is in row 1 at place 1: x = 62 + 31 − 8 = 85 and y = 560 + 46 + 10 = 616.
    const [x, y] = [place * 62 + (row % 2) * 31 - 8, 560 + row * 46 + strewn(i, 16, 0.618)];
    const arms =
      i % 4
        ? ''
        : `<path d="M${x - 24} ${y + 44}l-8-52M${x + 24} ${y + 44}l8-52" stroke="#120c2c" stroke-width="11" stroke-linecap="round"/>`;
    // The light catches the upper rim of the head only, as an arc from side to side.
    const lit = `<path d="M${x - 17} ${y - 8}a19 19 0 0 1 34 0" fill="none" stroke="${glow}" stroke-width="4" stroke-linecap="round" opacity=".55"/>`;
    return `<g opacity="${0.5 + 0.2 * row}">${arms}<circle cx="${x}" cy="${y}" r="21" fill="#120c2c"/><rect x="${x - 30}" y="${y + 18}" width="60" height="90" rx="24" fill="#120c2c"/>${lit}</g>`;
  };
  const mast = (x: number): string =>
    `<path d="M${x} 700V330" stroke="#120c2c" stroke-width="14"/><rect x="${x - 62}" y="250" width="124" height="92" rx="12" fill="#120c2c"/>` +
    times(6, (i) => {
      // Two rows of three lamps, 38 and 44 apart, around the middle of the box at y 296.
      const [cx, cy] = [x - 38 + (i % 3) * 38, 274 + Math.floor(i / 3) * 44];
      return `<circle cx="${cx}" cy="${cy}" r="30" fill="${glow}" opacity=".16"/><circle cx="${cx}" cy="${cy}" r="14" fill="#fffbe0"/>`;
    });
  const plank = (i: number): string => `<path d="M${375 + (i - 8) * 46} 688L${375 + (i - 8) * 230} 1666"/>`;
  // Painted from far to near: sky, stars, masts, crowd, floor, rings. The floor has to follow the
  // crowd, because it hides the feet of the masts, which reach down to 700, and the bodies below
  // 680. The first ring is the shadow of the stage, 34 lower than the rest.
  return picture(750, 1666, [
    `<defs>${gradient('a', ...sky)}${gradient('b', ...floor)}</defs><rect width="750" height="1666" fill="${sky[0]}"/><rect width="750" height="720" fill="url(#a)"/>`,
    times(60, (i) => `<circle cx="${strewn(i, 750, 0.618)}" cy="${strewn(i, 580, 0.271)}" r="${1 + (i % 3)}" fill="#fff" opacity=".5"/>`),
    mast(70) + mast(680),
    times(39, fan),
    `<rect y="680" width="750" height="986" fill="url(#b)"/><g stroke="#000" stroke-opacity=".12" stroke-width="5">${times(17, plank)}</g><rect y="672" width="750" height="16" fill="${glow}" opacity=".8"/>`,
    ring(440, 'fill="#000" fill-opacity=".3"', 1044),
    ring(440, `fill="${floor[0]}" stroke="${glow}" stroke-width="12"`),
    ring(404, `fill="#fff" fill-opacity=".13" stroke="${glow}" stroke-width="4" stroke-opacity=".5"`),
    ring(300, `fill="none" stroke="${glow}" stroke-width="5" stroke-opacity=".5" stroke-dasharray="26 18"`),
    `<path d="${STAR}" transform="translate(375 1010) scale(7 4.6)" fill="${glow}" opacity=".28"/>`,
  ]);
}

/** Light from above, and the bright spot where it meets the floor. */
const spotlight = `<svg xmlns="http://www.w3.org/2000/svg" width="420" height="1000"><defs><linearGradient id="a" x2="0" y2="1"><stop offset=".05" stop-color="#fff8d8" stop-opacity="0"/><stop offset="1" stop-color="#fff3c0" stop-opacity=".5"/></linearGradient><radialGradient id="b"><stop stop-color="#fffbe6" stop-opacity=".95"/><stop offset=".7" stop-color="#ffe9a0" stop-opacity=".6"/><stop offset="1" stop-color="#ffe9a0" stop-opacity=".15"/></radialGradient></defs><path d="M180 0h60l170 900a200 72 0 0 1-400 0z" fill="url(#a)"/><ellipse cx="210" cy="905" rx="200" ry="76" fill="url(#b)"/></svg>\n`;

/** The face of a stop watch, for the seconds that have passed. */
const watch = svg(
  200,
  220,
  ['gold', 'dark'],
  shape('url(#a)', PAINTS.gold[2], 'M82 4h36v26H82zM158 34l16 16-12 12-16-16z', 5) +
    `<circle cx="100" cy="120" r="95" fill="url(#a)" stroke="${PAINTS.gold[2]}" stroke-width="6"/><circle cx="100" cy="120" r="78" fill="#2a2146" stroke="${PAINTS.gold[2]}" stroke-width="5"/>` +
    times(
      12,
      (i) =>
        `<path d="M100 50v${i % 3 ? 8 : 14}" stroke="#ffe9a8" stroke-width="5" stroke-linecap="round" transform="rotate(${i * 30} 100 120)"/>`,
    ) +
    '<path d="M34 92a72 72 0 0 1 40-40" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="7" stroke-linecap="round"/>',
);

/**
 * The radius gives way to the line so that the outer edge stays at 48. A width of 9 gives radius
 * 43.5, and a width of 48 gives radius 24 and closes the hole, which makes the full disc. The
 * function of the same name in stage is a different one.
 */
const ring = (width: number): string =>
  picture(96, 96, [`<circle cx="48" cy="48" r="${48 - width / 2}" fill="none" stroke="#fff" stroke-width="${width}"/>`]);

const CUP = 'M18 6h28v18q0 14-11 17v8h9v9H20v-9h9v-8q-11-3-11-17zM18 12H6q0 18 14 20M46 12h12q0 18-14 20';
/**
 * The two eyes are subpaths of their own, which the evenodd fill of the poison picture cuts out.
 */
const SKULL = 'M32 6q24 0 24 24 0 10-10 15v11H18V45Q8 40 8 30 8 6 32 6zM23 25a6 6 0 1 0 .1 0zM41 25a6 6 0 1 0 .1 0z';

export function royalePictures(): Record<string, string> {
  // The place in METALS sets the level, so brown is level_1 and gold level_3. Reordering the list
  // would rename the badges and also change which metal lacks wings.
  const levels = METALS.flatMap((metal, i) => [
    [`battle_king/level_${i + 1}`, badge(metal, 'red', CROWN)],
    [`time_extreme/level_${i + 1}`, badge(metal, 'blue', HOURGLASS)],
  ]);
  // The twelve beams of the lines are 30 degrees apart and each about 10 wide, so gaps remain
  // between them. The shadow is clear up to .55 of its radius and black from .86 on.
  const pictures = {
    ...Object.fromEntries(levels),
    'battle_king/bg': stage(['#2a1040', '#8a2f4e'], ['#b4553f', '#4a1a2c'], '#ffd36b'),
    'battle_king/lines': picture(700, 700, [
      times(12, (i) => `<path d="M350 350L318 2h64z" fill="#ffd36b" opacity=".12" transform="rotate(${i * 30} 350 350)"/>`),
    ]),
    'battle_king/slot': svg(
      100,
      100,
      ['dark'],
      shape('url(#a)', '#20263a', 'M50 4a46 46 0 1 0 .1 0z') + word('?', 50, 72, 62, '#ffeaa0', '#20263a'),
    ),
    'battle_king/poison': picture(64, 64, [`<path d="${SKULL}" fill="#e6b8ff" fill-rule="evenodd" opacity=".45"/>`]),
    'battle_king/poison_fill': picture(8, 8, ['<rect width="8" height="8" fill="#60208c" opacity=".5"/>']),
    'time_extreme/bg': stage(['#0c1440', '#2c5aa0'], ['#3d6fae', '#141c48'], '#8ff0ff'),
    'time_extreme/shadow': picture(250, 250, [
      '<radialGradient id="a"><stop offset=".55" stop-opacity="0"/><stop offset=".86"/></radialGradient><circle cx="125" cy="125" r="125" fill="url(#a)"/>',
    ]),
    'time_extreme/ring': ring(9),
    'time_extreme/disc': ring(48),
    'royale/spotlight': spotlight,
    'royale/watch': watch,
    'royale/cup': svg(64, 64, ['gold'], shape('url(#a)', PAINTS.gold[2], CUP, 3)),
    'royale/shield': badge('silver', 'dark', SWORDS),
  };
  // The names get their folder here but no file extension.
  return Object.fromEntries(Object.entries<string>(pictures).map(([path, content]) => [`images/uis/${path}`, content]));
}
