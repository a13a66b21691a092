// The two royales: their stages, the badges of their levels, and what lies over their battles.
import { picture } from './scenery';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

const SHIELD = 'M80 8l60 20v52q0 50-60 72Q20 130 20 80V28z';
const CROWN = 'M46 104l-6-48 24 18 16-30 16 30 24-18-6 48z';
const HOURGLASS = 'M54 42h52q0 26-18 36 18 10 18 36H54q0-26 18-36-18-10-18-36z';
const SWORDS = 'M48 42l14 2 50 60-8 8-54-56zM112 42l-14 2-50 60 8 8 54-56z';
const WINGS = 'M22 40L2 30q-2 50 24 74zM138 40l20-10q2 50-24 74z';
const METALS: readonly PaintName[] = ['brown', 'silver', 'gold'];

/** The higher ones have wings. */
function badge(metal: PaintName, field: PaintName, sign: string): string {
  const line = PAINTS[metal][2];
  const inner = `<g transform="translate(14 14) scale(.825)">${shape('url(#b)', line, SHIELD)}</g>`;
  const wings = metal === METALS[0] ? '' : shape('url(#a)', line, WINGS);
  return svg(160, 160, [metal, field], wings + shape('url(#a)', line, SHIELD, 5) + inner + shape('url(#a)', line, sign));
}

const times = (count: number, part: (i: number) => string): string => Array.from({ length: count }, (_, i) => part(i)).join('');
/** Evenly strewn, and the same at every run. */
const strewn = (i: number, size: number, pace: number): number => Math.round(((i * pace) % 1) * size);

/** A round stage under a night sky, with a crowd at its far edge. */
function stage(sky: readonly [string, string], floor: readonly [string, string], glow: string): string {
  const gradient = (id: string, [from, to]: readonly [string, string]): string =>
    `<linearGradient id="${id}" x2="0" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`;
  const ring = (rx: number, more: string): string => `<ellipse cx="375" cy="1010" rx="${rx}" ry="${Math.round(rx * 0.66)}" ${more}/>`;
  const fan = (i: number): string => {
    const [x, y] = [(i % 19) * 42 + (i < 19 ? 0 : -20), (i < 19 ? 612 : 644) + strewn(i, 12, 0.618)];
    return `<g fill="#120c2c" opacity="${i < 19 ? 0.45 : 0.7}"><circle cx="${x}" cy="${y}" r="14"/><rect x="${x - 20}" y="${y + 12}" width="40" height="60" rx="16"/></g>`;
  };
  return picture(750, 1666, [
    `<defs>${gradient('a', sky)}${gradient('b', floor)}</defs><rect width="750" height="1666" fill="${sky[0]}"/><rect width="750" height="720" fill="url(#a)"/>`,
    times(60, (i) => `<circle cx="${strewn(i, 750, 0.618)}" cy="${strewn(i, 580, 0.271)}" r="${1 + (i % 3)}" fill="#fff" opacity=".5"/>`),
    `<path d="M40 0h70l380 1000H160zM710 0h-70L260 1000h330z" fill="${glow}" opacity=".1"/>`,
    times(38, fan),
    `<rect y="680" width="750" height="986" fill="url(#b)"/><rect y="672" width="750" height="16" fill="${glow}" opacity=".8"/>`,
    ring(440, `fill="#fff" fill-opacity=".12" stroke="${glow}" stroke-width="10" stroke-opacity=".7"`),
    ring(300, `fill="none" stroke="${glow}" stroke-width="4" stroke-opacity=".4" stroke-dasharray="26 18"`),
    ring(140, `fill="${glow}" opacity=".14"`),
  ]);
}

const ring = (width: number): string =>
  picture(96, 96, [`<circle cx="48" cy="48" r="${48 - width / 2}" fill="none" stroke="#fff" stroke-width="${width}"/>`]);

const CUP = 'M18 6h28v18q0 14-11 17v8h9v9H20v-9h9v-8q-11-3-11-17zM18 12H6q0 18 14 20M46 12h12q0 18-14 20';
const SKULL = 'M32 6q24 0 24 24 0 10-10 15v11H18V45Q8 40 8 30 8 6 32 6zM23 25a6 6 0 1 0 .1 0zM41 25a6 6 0 1 0 .1 0z';

export function royalePictures(): Record<string, string> {
  const levels = METALS.flatMap((metal, i) => [
    [`battle_king/level_${i + 1}`, badge(metal, 'red', CROWN)],
    [`time_extreme/level_${i + 1}`, badge(metal, 'blue', HOURGLASS)],
  ]);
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
    'royale/cup': svg(64, 64, ['gold'], shape('url(#a)', PAINTS.gold[2], CUP, 3)),
    'royale/shield': badge('silver', 'dark', SWORDS),
  };
  return Object.fromEntries(Object.entries<string>(pictures).map(([path, content]) => [`images/uis/${path}`, content]));
}
