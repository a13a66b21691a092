// What lies over a battle: buttons, bars and marks, and the icons of skills, props and bonuses.
import { E_MapPropType } from '../../src/shared/enums';
import { SIGNS } from './attributes';
import { disc, INK, path, picture } from './scenery';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** Paths within 64 x 64, beside those of the attributes. */
const OWN = {
  hammer: 'M10 12h32l8 8v12H10zM24 32h10v26H24z',
  weight: 'M4 24h8v16H4zM12 18h8v28h-8zM20 28h24v8H20zM44 18h8v28h-8zM52 24h8v16h-8z',
  ray: 'M6 50L46 10l8 8L14 58zM44 6l14 14M6 34l10-10M30 58l10-10',
  cross: 'M8 14L14 8l18 18L50 8l6 6-18 18 18 18-6 6-18-18-18 18-6-6 18-18z',
  bolt: 'M38 4L12 36h16l-6 24 30-34H36z',
  waves: 'M32 26a6 6 0 1 0 .1 0zM20 20a17 17 0 0 0 0 24M44 20a17 17 0 0 1 0 24M12 12a28 28 0 0 0 0 40M52 12a28 28 0 0 1 0 40',
  steps: 'M18 8q10 0 8 14t-8 14-8-14 8-14zM46 26q10 0 8 14t-8 14-8-14 8-14z',
  lighter: 'M18 28h28v28H18zM22 28V16h12v12M38 20q-6-8 2-14 0 6 6 8 2 8-6 10z',
  arrows: 'M6 46L46 6M46 6H32M46 6v14M18 58l40-40M58 18v12M58 18H46',
  pot: 'M8 26h48v8q0 20-24 20T8 34zM4 26h56M24 18q4-6 0-12M38 18q4-6 0-12',
  blade: 'M32 4q20 8 18 28L32 32 14 50Q4 30 32 4zM32 32l22 20-10 6z',
  rope: 'M8 12a6 6 0 1 0 .1 0zM56 40a6 6 0 1 0 .1 0zM14 20q36 4 16 14t20 12',
  spring: 'M32 6a14 14 0 1 0 .1 0zM12 56q4-16 12-14t8 12 10-8 10 10',
  statue: 'M24 8a8 8 0 1 1 16 0v8h6v20H18V16h6zM14 56h36v-8H14zM22 36h20v12H22z',
  cycle:
    'M32 8a24 24 0 0 1 22 16l6-2-8 14-12-10 6-2A16 16 0 0 0 16 32H8A24 24 0 0 1 32 8zM8 40l12 8-6 3a18 18 0 0 0 34-11h8a25 25 0 0 1-48 14l-5 2z',
  bomb: 'M28 20a20 20 0 1 0 .1 0zM36 20l8-10q6-6 12 0M28 28q-10 2-12 12',
  leg: 'M34 8q20 2 20 18 0 18-20 18l-14 8q2 8-6 8-4-2-4-6-6 0-6-6 2-6 8-4l6-14Q14 10 34 8z',
  box: 'M8 22l24-12 24 12v26L32 58 8 48zM8 22l24 12 24-12M32 34v24',
  wheel: 'M32 6a26 26 0 1 0 .1 0zM32 6v52M6 32h52M14 14l36 36M50 14L14 50M32 26a6 6 0 1 0 .1 0z',
  wind: 'M6 22h34q10 0 10-8t-8-8M6 34h46q8 0 8 8t-8 8M6 46h22q8 0 8 6t-6 6',
  push: 'M6 24h28V12l24 20-24 20V40H6z',
  cloud: 'M14 46q-12-2-10-14 2-10 12-10Q20 8 34 10q12 0 14 12 12 0 12 12t-12 12z',
  chain: 'M10 20h18q8 0 8 8t-8 8H14q-8 0-8-8M54 44H36q-8 0-8-8t8-8h14q8 0 8 8',
  ears: 'M16 60V38Q8 10 18 6q8 0 8 24h12Q38 6 46 6q10 4 2 32v22zM26 44v4M38 44v4',
  sweep: 'M8 46Q24 4 58 10 34 18 30 52zM12 58h32',
  swirl: 'M32 32q4-8 10-2t-4 16-24-2 2-30 34 2 6 34',
  skate: 'M14 8h16v18q20 0 22 14v6H14zM18 52h30M22 46v8M42 46v8',
  kit: 'M8 18h48v36H8zM22 18v-8h20v8M32 26v20M22 36h20',
} as const;
/**
 * The signs of this file come second, so one named like a sign of the attributes would replace it
 * here while the attributes kept their own. At present no name occurs in both.
 */
export const BATTLE_SIGNS = { ...SIGNS, ...OWN };
/**
 * Wider than the type of the same name beside the attributes: it also admits the signs added here.
 */
type Sign = keyof typeof BATTLE_SIGNS;

/** A sign on a soft square. */
const icon = (sign: Sign, paint: PaintName, size = 96): string => {
  // The third colour of a paint is the one used for outlines.
  const line = PAINTS[paint][2];
  // The sign fills 70 percent and the offset below is 15 percent, so it sits in the middle at any
  // size: for 96 it is scaled by 1.05 and moved by 14.4, for 64 by .7 and 9.6.
  const scale = (size * 0.7) / 64;
  // The frame keeps its inset and stroke of 4 at every size, whereas the outline of the sign is
  // scaled along with it, so small icons have a relatively heavier frame.
  return svg(
    size,
    size,
    [paint],
    `<rect x="4" y="4" width="${size - 8}" height="${size - 8}" rx="${size / 4}" fill="url(#a)" stroke="${line}" stroke-width="4"/><g transform="translate(${size * 0.15} ${size * 0.15}) scale(${scale.toFixed(3)})">${shape('#fff', line, BATTLE_SIGNS[sign], 4)}</g>`,
  );
};
/** The sign alone, as it lies on the ground. */
const thing = (sign: Sign, paint: PaintName): string =>
  svg(
    72,
    72,
    [paint],
    `<ellipse cx="36" cy="65" rx="24" ry="6" fill="#1d1030" fill-opacity=".3"/><g transform="translate(4 0)">${shape('url(#a)', PAINTS[paint][2], BATTLE_SIGNS[sign], 4)}</g>`,
  );

/** Families of battle skills. */
const SKILLS: readonly (readonly [family: number, sign: Sign, paint: PaintName])[] = [
  [10000, 'heart', 'green'],
  [20000, 'cycle', 'teal'],
  [30000, 'fist', 'red'],
  [40000, 'weight', 'dark'],
  [50000, 'ray', 'blue'],
  [60000, 'cross', 'purple'],
  [70000, 'bolt', 'gold'],
  [80000, 'waves', 'orange'],
  [90000, 'steps', 'red'],
  [100000, 'hammer', 'blue'],
  [110000, 'lighter', 'orange'],
  [120000, 'arrows', 'green'],
  [130000, 'heart', 'red'],
  [140000, 'boot', 'teal'],
  [150000, 'clock', 'purple'],
  [160000, 'sword', 'red'],
  [170000, 'shield', 'blue'],
  [180000, 'book', 'green'],
  [190000, 'eye', 'gold'],
  [200000, 'burst', 'red'],
  [210000, 'people', 'orange'],
  [220000, 'battery', 'blue'],
  [230000, 'drop', 'red'],
  [240000, 'star', 'blue'],
  [250000, 'pot', 'brown'],
  [260000, 'blade', 'silver'],
  [270000, 'rope', 'pink'],
  [280000, 'spring', 'green'],
  [290000, 'statue', 'silver'],
  [300000, 'bomb', 'dark'],
  ...(['sword', 'bow', 'ball', 'swirl', 'star', 'waves'] as const).map((sign, i) => [1_000_000 + i * 100_000, sign, 'purple'] as const),
];

/**
 * A short name for the rows below. The word is reserved in TypeScript only in certain positions,
 * so it may name a constant.
 */
const type = E_MapPropType;
/**
 * The id ends up in the name of the file, so the order of rows is free. Nothing checks that the
 * enum is covered: a prop without a row simply gets no picture, and of two rows with one id the
 * later wins.
 */
const PROPS: readonly (readonly [E_MapPropType, Sign, PaintName])[] = [
  [type.WindEye, 'wind', 'teal'],
  [type.Laser, 'ray', 'pink'],
  [type.JiTui, 'leg', 'brown'],
  [type.Magnet, 'magnet', 'red'],
  [type.Boom, 'bomb', 'dark'],
  [type.PushingRod, 'push', 'blue'],
  [type.SupplyBoxA, 'box', 'brown'],
  [type.Turntable, 'wheel', 'gold'],
  [type.ShadowMist, 'cloud', 'purple'],
  [type.ImprisoningShackles, 'chain', 'silver'],
  [type.MagicallyChange, 'ears', 'pink'],
  [type.Thunderbolt, 'bolt', 'gold'],
  [type.SweepingAcross, 'sweep', 'teal'],
  [type.Disorientation, 'swirl', 'purple'],
  [type.SkatingShoes, 'skate', 'blue'],
  [type.BoxingGlove, 'fist', 'red'],
  [type.ProtectionCover, 'shield', 'green'],
  [type.MedicalPackage, 'kit', 'red'],
];

/** Bonuses of a battle, by their number; the first two are effects of the map. */
const BUFFS: readonly (readonly [number, Sign, PaintName])[] = [
  [-1, 'flame', 'red'],
  [-2, 'cloud', 'green'],
  [1, 'eye', 'orange'],
  [2, 'burst', 'red'],
  [3, 'clock', 'purple'],
  [4, 'people', 'orange'],
  [5, 'boot', 'teal'],
  [6, 'shield', 'blue'],
  [7, 'heart', 'red'],
  [8, 'cycle', 'green'],
  [9, 'heart', 'green'],
  [10, 'battery', 'blue'],
  [11, 'ears', 'pink'],
  [12, 'flame', 'orange'],
  [13, 'swirl', 'dark'],
  [101, 'star', 'blue'],
  [102, 'swirl', 'gold'],
  [103, 'drop', 'red'],
  [104, 'rock', 'brown'],
  [201, 'sword', 'purple'],
  [202, 'shield', 'purple'],
];

/**
 * A stroke lies half inside and half outside its edge, so the shape is moved in by half the stroke
 * to stay within the picture. The radius is half the remaining height, which rounds the ends
 * fully: 26 x 14 with a stroke of 2 gives a shape of 24 x 12 at 1,1 with radius 6.
 */
const round = (fill: string, width: number, height: number, line = INK, stroke = 3): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><rect x="${stroke / 2}" y="${stroke / 2}" width="${width - stroke}" height="${height - stroke}" rx="${(height - stroke) / 2}" fill="${fill}" stroke="${line}" stroke-width="${stroke}"/></svg>\n`;
/**
 * A gradient runs from left to right by default; x2 of 0 and y2 of 1 turn it downwards, so the top
 * colour lies along the upper edge and stretching the strip in width leaves the shading alone.
 */
const strip = (top: string, bottom: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="24" height="8"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient></defs><rect width="24" height="8" rx="3" fill="url(#a)"/></svg>\n`;

/** A card of the pick: a coloured band on top, cream below. */
const card = (paint: PaintName): string => {
  // The lightest colour isn't needed by name, as the fill takes it from the gradient. The base
  // colour draws just the seam at y 72, where the band meets the cream part.
  const [, base, line] = PAINTS[paint];
  return svg(
    140,
    200,
    [paint, 'cream'],
    `<rect x="4" y="4" width="132" height="192" rx="30" fill="url(#a)" stroke="${line}" stroke-width="7"/><path d="M14 72h112v82q0 26-26 26H40q-26 0-26-26z" fill="#fff6e2"/><path d="M32 18h76" stroke="#fff" stroke-opacity=".6" stroke-width="7" stroke-linecap="round"/><path d="M14 72h112" stroke="${base}" stroke-width="4"/>`,
  );
};
/**
 * Holds no sign. The pictures of the skills are made apart, at 96 and without a ground of their
 * own, so one frame of 120 serves any skill of its kind.
 */
const skillFrame = (paint: PaintName): string =>
  svg(
    120,
    120,
    [paint],
    `<rect x="5" y="5" width="110" height="110" rx="30" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="6"/><path d="M30 18q30-8 60 0" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round" fill="none"/>`,
  );

/**
 * The ribbon and its text in one picture, with the text placed at 230, half of the width. It makes
 * ui/win and ui/lose; the wider ones named won and lost come from outcome.
 */
const banner = (text: string, paint: PaintName): string =>
  svg(
    460,
    150,
    [paint],
    `<path d="M30 60q200-50 400 0l24 44-60-8 6 30Q230 96 60 126l6-30-60 8z" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="7" stroke-linejoin="round"/>${word(text, 230, 100, 72, '#fff', PAINTS[paint][2], 14)}`,
  );
/**
 * The inner part is pasted in last and so lies over the gloss. It is given in the coordinates of
 * the button, whose centre is 38,38, and has to bring its own fill and stroke.
 */
const button = (paint: PaintName, inner: string): string =>
  svg(
    76,
    76,
    [paint],
    `<circle cx="38" cy="38" r="33" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="6"/><path d="M20 24q18-14 36 0" stroke="#fff" stroke-opacity=".7" stroke-width="5" stroke-linecap="round" fill="none"/>${inner}`,
  );
/**
 * The picture is the outer diameter plus 2 to spare on every side: radius 40 and width 9 give 93,
 * with the centre at 46.5. An empty dash yields an empty string, so the attribute is left out and
 * the ring is unbroken.
 */
const ring = (radius: number, width: number, colour: string, dash = ''): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${2 * radius + width + 4}" height="${2 * radius + width + 4}"><circle cx="${radius + width / 2 + 2}" cy="${radius + width / 2 + 2}" r="${radius}" fill="none" stroke="${colour}" stroke-width="${width}"${dash && ` stroke-dasharray="${dash}"`}/></svg>\n`;
/**
 * Up to the share inner of the radius the colour stays at its full .9, then it fades to nothing at
 * the rim. For a size of 148 and .55 the even part reaches about 41 of 74, while the default keeps
 * a small core and a long fade.
 */
const glow = (size: number, colour: string, inner = 0.2): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><defs><radialGradient id="a"><stop offset="${inner}" stop-color="${colour}" stop-opacity=".9"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient></defs><circle cx="${size / 2}" cy="${size / 2}" r="${size / 2}" fill="url(#a)"/></svg>\n`;

/** On the ground, under somebody's feet. */
const footRing = (colour: string, width = 78, height = 34): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><ellipse cx="${width / 2}" cy="${height / 2}" rx="${width / 2 - 5}" ry="${height / 2 - 5}" fill="${colour}" fill-opacity=".25" stroke="${colour}" stroke-width="5"/></svg>\n`;

/**
 * Finished pictures by their path below images/battle. They are built while the module loads, so
 * the arrow functions used here must stand above this table. In the ones made by svg, the fills a
 * and b stand for the first and second paint of the list, so swapping the paints swaps the
 * colours. The two marks share one outline and differ in colour alone, so one can replace the
 * other without a shift.
 */
const UI: Readonly<Record<string, string>> = {
  'bar/back': round('#2a1a12', 26, 14, INK, 2),
  'bar/green': strip('#c8f56a', '#4fb52c'),
  'bar/blue': strip('#9fe6ff', '#2f8fe0'),
  'bar/ready': round('none', 34, 20, '#ffe06a', 4),
  'bar/return_back': disc2(56, '#2a1a12', '#1a0f0a'),
  'bar/return': disc2(56, '#5dbb43', '#2a671c'),
  'bar/heart': svg(28, 28, ['red'], `<g transform="scale(.44)">${shape('url(#a)', '#87200f', SIGNS.heart, 6)}</g>`),
  'hero/player/hp_bar_2': strip('#ff9a84', '#d8392b'),
  'joystick/joystick_bg': `<svg xmlns="http://www.w3.org/2000/svg" width="190" height="190"><circle cx="95" cy="95" r="90" fill="#1d1030" fill-opacity=".25" stroke="#fff" stroke-opacity=".65" stroke-width="6"/><path d="M95 14l12 16H83zM95 176l12-16H83zM14 95l16-12v24zM176 95l-16-12v24z" fill="#fff" fill-opacity=".7"/></svg>\n`,
  'joystick/joystick_bar': svg(
    84,
    84,
    ['orange'],
    `<circle cx="42" cy="42" r="38" fill="url(#a)" stroke="#fff" stroke-width="5"/><path d="M24 26q18-12 36 0" stroke="#fff" stroke-opacity=".8" stroke-width="6" stroke-linecap="round" fill="none"/>`,
  ),
  'player/battle_dir_arrow': svg(44, 40, ['gold'], shape('url(#a)', '#8f5210', 'M4 6l34 14L4 34l8-14z', 4)),
  'player/own_mark': svg(34, 30, ['gold'], shape('url(#a)', '#8f5210', 'M3 4h28L17 27z', 4)),
  'player/ring_own': footRing('#ffd83d'),
  'player/ring_team': footRing('#7dff5a'),
  'player/ring_rival': footRing('#ff4a3a'),
  'player/talent_skill_shield': `<svg xmlns="http://www.w3.org/2000/svg" width="130" height="140"><ellipse cx="65" cy="70" rx="60" ry="65" fill="#7fd8ff" fill-opacity=".22" stroke="#c2efff" stroke-width="5"/><path d="M26 44q14-26 40-26" stroke="#fff" stroke-width="7" stroke-linecap="round" fill="none"/></svg>\n`,
  'play_type/defense_mode/circle_3': footRing('#7fd8ff', 110, 48),
  'play_type/light_formation/tag_shoutong': svg(
    74,
    34,
    ['red'],
    `<path d="M3 3h60l8 14-8 14H3z" fill="url(#a)" stroke="#87200f" stroke-width="4" stroke-linejoin="round"/>${word('首通', 33, 24, 20, '#fff', '#87200f', 3)}`,
  ),
  'ui/pause': button('orange', '<path d="M28 24h7v28h-7zM42 24h7v28h-7z" fill="#fff" stroke="#8f3f0c" stroke-width="3"/>'),
  'ui/boss': svg(
    58,
    58,
    ['red', 'cream'],
    `${disc(29, 29, 25, '#e4553d', 5)}<path d="M14 26q0-14 15-14t15 14q0 8-6 11v8H20v-8q-6-3-6-11z" fill="url(#b)" stroke="${INK}" stroke-width="4"/><circle cx="23" cy="27" r="4.500" fill="${INK}"/><circle cx="35" cy="27" r="4.500" fill="${INK}"/>`,
  ),
  'ui/mark': picture(26, 40, [path('M4 4h18v24l-9 9-9-9z', '#8a6a4a', 4)]),
  'ui/mark_reached': picture(26, 40, [path('M4 4h18v24l-9 9-9-9z', '#ffd35a', 4)]),
  'ui/skill_back': disc2(128, '#3a2417', INK),
  'ui/skill_mana': svg(120, 120, ['blue'], '<circle cx="60" cy="60" r="57" fill="url(#a)"/>'),
  'ui/skill_light': glow(148, '#ffe06a', 0.55),
  'ui/auto_ring': ring(40, 9, '#ffd35a', '34 10'),
  'ui/hand': svg(
    60,
    60,
    ['cream'],
    `<g transform="scale(.94)">${shape('url(#a)', INK, 'M22 34V12q0-6 5-6t5 6v14q12 0 18 4 6 4 4 16l-4 14H28L14 40q-2-6 4-7z', 4)}</g>`,
  ),
  'ui/auto': svg(60, 60, ['green'], `<g transform="scale(.94)">${shape('url(#a)', '#2a671c', OWN.cycle, 4)}</g>`),
  'ui/mvp': svg(
    54,
    26,
    ['gold'],
    `<rect x="2" y="2" width="50" height="22" rx="8" fill="url(#a)" stroke="#8f5210" stroke-width="3"/>${word('MVP', 27, 19, 16, '#fff', '#8f5210', 4)}`,
  ),
  'ui/win': banner('胜 利', 'orange'),
  'ui/lose': banner('失 败', 'dark'),
  'ui/way_gift': icon('box', 'red', 76),
  'ui/way_hero': icon('fist', 'orange', 76),
  'ui/way_weapon': icon('sword', 'purple', 76),
  'ui/way_player': icon('weight', 'teal', 76),
  'pick/hero': card('orange'),
  'pick/totop': card('gold'),
  'pick/active': card('purple'),
  'pick/passive': card('teal'),
  'pick/star_passive': svg(32, 32, ['teal'], `<g transform="scale(.5)">${shape('url(#a)', '#146553', SIGNS.star, 5)}</g>`),
  reborn_clock: svg(
    190,
    190,
    ['red', 'cream'],
    `<circle cx="95" cy="95" r="88" fill="url(#a)" stroke="#87200f" stroke-width="8"/><circle cx="95" cy="95" r="66" fill="url(#b)" stroke="#87200f" stroke-width="5"/>`,
  ),
};

/**
 * Must stay a function declaration: the table above calls it while the module loads, which works
 * because declarations are hoisted, whereas a constant would not be initialised yet. Unlike the
 * imported disc, which is placed inside a larger drawing, it gives a complete picture.
 */
function disc2(size: number, fill: string, line: string): string {
  // The radius is 3 less than half the size and the stroke adds 2.5, so the rim ends half a unit
  // inside the picture: for 56 the radius is 25 and the rim reaches 27.5 of 28.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><circle cx="${size / 2}" cy="${size / 2}" r="${size / 2 - 3}" fill="${fill}" stroke="${line}" stroke-width="5"/></svg>\n`;
}

/** By path below the folder of assets. */
/** Across the screen, with room for a hero at its left end. */
function outcome(text: string, paint: PaintName, isWin: boolean): string {
  const [light, base, line] = PAINTS[paint];
  // One tail of the ribbon, with the dark fold where it goes behind the band. It is drawn for the
  // left side and used again for the right by the matrix below, which turns x into 720 - x, so 6
  // becomes 714.
  const end = `<path d="M6 66l96-14v86L6 152l34-42z" fill="${base}" stroke="${line}" stroke-width="8" stroke-linejoin="round"/><path d="M62 128l40-6v34z" fill="${line}"/>`;
  // A win has stars in a fixed pale yellow; a defeat has bursts in the light colour of its own
  // paint. The place given is the upper left corner of the sign, not its middle.
  const sign = (x: number, y: number, size: number): string =>
    `<g transform="translate(${x} ${y}) scale(${size})">${shape(isWin ? '#fff3b0' : light, line, SIGNS[isWin ? 'star' : 'burst'], 4)}</g>`;
  // The tails come first so that the band covers their inner ends. The text is at 440 rather than
  // at the middle, 360, to leave the left end to the hero. The signs are about 58 wide at this
  // scale, so they span 238 to 640 and have their middle at 439, level with the text; the three
  // have to be moved together.
  return svg(
    720,
    170,
    [paint],
    `${end}<g transform="matrix(-1 0 0 1 720 0)">${end}</g>${shape('url(#a)', line, 'M62 30q298-26 596 0v98q-298-26-596 0z', 8)}<path d="M78 46q282-24 564 0" fill="none" stroke="#fff" stroke-opacity=".65" stroke-width="7" stroke-linecap="round"/>${sign(238, 38, 0.9)}${sign(582, 38, 0.9)}${word(text, 440, 102, 80, '#fff', line, 16)}`,
  );
}

/**
 * Each list turns its ids into file names: families give battle_skill/10000 and so on, the last
 * six running from 1000000 to 1500000, and the effects of the map give chapter_buff/-1 and -2.
 * Skills are drawn in colour with no ground, scaled by 1.13 to about 72 and moved by 12, which
 * centres them in 96. Entries are merged in order, so a path that occurs twice keeps the later
 * picture.
 */
export const battleScreenPictures = (): Record<string, string> =>
  Object.fromEntries([
    ...Object.entries(UI).map(([name, content]) => [`images/battle/${name}`, content]),
    ...SKILLS.map(([family, sign, paint]) => [
      `images/dynamic_icon/battle_skill/${family}`,
      svg(96, 96, [paint], `<g transform="translate(12 12) scale(1.13)">${shape('url(#a)', PAINTS[paint][2], BATTLE_SIGNS[sign], 4)}</g>`),
    ]),
    ['images/battle/ui/won', outcome('胜 利', 'orange', true)],
    ['images/battle/ui/lost', outcome('失 败', 'silver', false)],
    ['images/dynamic_icon/battle_skill/skill_beidong', skillFrame('cream')],
    ['images/dynamic_icon/battle_skill/skill_zhudong', skillFrame('silver')],
    ['images/dynamic_icon/battle_skill/skill_tupo', skillFrame('gold')],
    ...PROPS.map(([id, sign, paint]) => [`images/dynamic_icon/map_drop/${id}`, thing(sign, paint)]),
    ...BUFFS.map(([id, sign, paint]) => [`images/dynamic_icon/chapter_buff/${id}`, icon(sign, paint, 64)]),
  ]);
