// What the screens of heroes, weapons and equipment show beside the things themselves.
import { HEROES } from '../../assets/tables/heroes';
import { WEAPONS } from '../../assets/tables/weapons';
import { SIGNS } from './attributes';
import { belongingIcons } from './belongings';
import { embed } from './draws';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * Taken from the keys of SIGNS, so a sign that doesn't exist there fails to compile.
 */
type Sign = keyof typeof SIGNS;

/** From five stars on. */
const STARS: readonly PaintName[] = ['purple', 'orange', 'red', 'pink', 'teal', 'gold'];
/**
 * The order matters: the place in this list, counted from 1, becomes the end of the icon's number.
 * Inserting a sign in the middle changes the picture of all later skills.
 */
const SKILLS: readonly Sign[] = ['fist', 'burst', 'sword', 'flame', 'shield', 'star'];
/**
 * A hero's camp counts from 1 and is looked up here as camp - 1, so the order must fit the hero
 * table, and a camp beyond the list would make heroScreenIcons throw. The paint colours both the
 * camp's ribbon and the skill tiles of its heroes.
 */
const CAMPS: readonly (readonly [name: string, paint: PaintName, mark: string])[] = [
  ['格斗系', 'red', 'M10 38h10v-8h12v14h32V30h12v8h10v20H76v8H64V52H32v14H20v-8H10z'],
  ['驱魔系', 'blue', 'M48 8l32 13v24q0 24-32 42-32-18-32-42V21z'],
  ['魔法系', 'purple', 'M48 4l12 32 32 12-32 12-12 32-12-32L4 48l32-12z'],
];
/**
 * The file is named by position, counted from 1, so add new tags at the end.
 */
const TAGS: readonly (readonly [text: string, paint: PaintName])[] = [
  ['伤害', 'red'],
  ['生存', 'green'],
  ['控制', 'purple'],
  ['召唤', 'blue'],
  ['增益', 'orange'],
];
/**
 * The small letter becomes part of the file name and its capital is written on the ribbon.
 */
const GRADES: readonly (readonly [grade: string, paint: PaintName])[] = [
  ['d', 'silver'],
  ['c', 'green'],
  ['b', 'blue'],
  ['a', 'purple'],
  ['s', 'orange'],
];

/** A rounded tile with something on it. */
function plate(paint: PaintName, content: string, size = 96): string {
  // The third entry of a paint serves as the outline colour throughout these helpers.
  const line = PAINTS[paint][2];
  // Content is always laid out for a tile of 96 and scaled with it, outline included: a size of 48
  // gives a factor of 0.5. The fill url(#a) refers to the first paint in the list passed to svg.
  return svg(
    size,
    size,
    [paint],
    `<g transform="scale(${size / 96})"><rect x="4" y="4" width="88" height="88" rx="22" fill="url(#a)" stroke="${line}" stroke-width="6"/>${content}</g>`,
  );
}

/**
 * Scaling by .9 and moving by 19 puts the point 32 32 of a sign at 47.8, almost exactly the middle
 * of the tile. Without a size, plate uses 96.
 */
const tile = (sign: Sign, paint: PaintName, size?: number): string =>
  plate(paint, `<g transform="translate(19 19) scale(.9)">${shape('#fff', PAINTS[paint][2], SIGNS[sign], 4)}</g>`, size);

/**
 * SVG places text by its baseline, so 0.36 of the letter size is added to bring the letters to the
 * middle. For a camp name, 42 high with letters of 24, that is 21 + 8.64 = 29.64. The inset of 2
 * leaves room for the outer half of the outline.
 */
const ribbon = (text: string, paint: PaintName, width: number, height: number, size: number): string =>
  svg(
    width,
    height,
    [paint],
    `<rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="${height / 2.6}" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="3"/>` +
      word(text, width / 2, height / 2 + size * 0.36, size, '#fff', PAINTS[paint][2], 4),
  );

/**
 * The outline of 5 reaches 2.5 beyond the rectangle, so the inset of 3 keeps it from being cut
 * off. Insets and corners are fixed, so cards of different sizes have the same border.
 */
const card = (paint: PaintName, width: number, height: number): string =>
  svg(
    width,
    height,
    [paint],
    `<rect x="3" y="3" width="${width - 6}" height="${height - 6}" rx="18" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="5"/><rect x="10" y="10" width="${width - 20}" height="${height - 20}" rx="12" fill="none" stroke="#fff" stroke-opacity=".5" stroke-width="3"/>`,
  );

const CHEST = 'M12 46h72v34q0 6-6 6H18q-6 0-6-6z';
/**
 * Its lower edge lies at 46, where the body begins, so that the closed chest has no gap.
 */
const LID = 'M10 46q0-28 24-28h28q24 0 24 28z';
/**
 * Painted from back to front: rays, body, lid, lock. When open, the rays are added behind, and a
 * flatter lid ends at 40, leaving a gap of 6 above the body. The lock is last since it covers the
 * seam. Here url(#a) is orange and url(#b) gold, after the order of the list.
 */
const chest = (isOpen: boolean): string =>
  svg(
    96,
    96,
    ['orange', 'gold'],
    (isOpen ? shape('#fff3b0', '#8f5210', 'M16 46L8 14l24 12L48 4l16 22 24-12-8 32z', 3) : '') +
      shape('url(#a)', '#8f3f0c', CHEST) +
      (isOpen ? shape('url(#a)', '#8f3f0c', 'M10 40q0-12 14-12h48q14 0 14 12z') : shape('url(#a)', '#8f3f0c', LID)) +
      shape('url(#b)', '#8f5210', 'M40 42h16v18q-8 8-16 0z', 3),
  );

export function heroScreenIcons(): Record<string, string> {
  // Fetched once and used for each weapon, whose own icon is set into a golden plate. It needs an
  // entry weapon/<id> for every row of the weapon table.
  const things = belongingIcons();
  // Names are built from ids and positions: a hero with id 12 gets 120001 to 120006. Stars give
  // weapon_quality 1 to 6, and the added blue is the seventh, which has no card in quality_bg. If
  // two entries had the same name, the later would win.
  return Object.fromEntries([
    ...HEROES.flatMap(({ id, camp }) => SKILLS.map((sign, i) => [`hero_skill/${id * 10000 + i + 1}`, tile(sign, CAMPS[camp - 1][1])])),
    ...WEAPONS.map(({ id }) => [`weapon_skill/${id}_b`, plate('gold', embed(things[`weapon/${id}`], 'w', 12, 12, 72))]),
    ...[...STARS, 'blue' as const].map((paint, i) => [`weapon_quality/${i + 1}_skill`, tile('star', paint)]),
    ...STARS.flatMap((paint, i) => [
      [`quality_bg/huaming_${i + 1}`, card(paint, 220, 300)],
      [`quality_bg/shouxi_${i + 1}`, card(paint, 110, 220)],
    ]),
    ...CAMPS.flatMap(([name, paint, mark], i) => [
      [`camp/${i + 1}_name`, ribbon(name, paint, 116, 42, 24)],
      [`camp/${i + 1}_big`, svg(96, 96, [], `<path d="${mark}" fill="#fff"/>`)],
    ]),
    ...TAGS.map(([text, paint], i) => [`hero_tag/${i + 1}`, ribbon(text, paint, 62, 30, 18)]),
  ]);
}

/** A corner of the hall with all that one trains with; it shows below short lists. */
const gear = (): string => {
  const [wood, dark, pale, line] = ['#c9733c', '#a9562a', '#f0b47c', '#7d3c1c'];
  // Takes the path first, unlike shape, and fixes the outline colour for the whole room.
  const part = (d: string, fill: string, width = 6): string => shape(fill, line, d, width);
  // Four poles, 38 apart, with two kinds of heads in turn. They are joined into the picture before
  // the frame of the rack, so its bars lie in front of them.
  const rack = [0, 1, 2, 3].map((i) => {
    const x = 52 + i * 38;
    return (
      part(`M${x - 5} 70h10v230h-10z`, pale, 5) +
      part(i % 2 ? `M${x} 24l15 30-15 22-15-22z` : `M${x - 4} 74V30q26 4 26 30l-12 14z`, i % 2 ? wood : pale, 5)
    );
  });
  // x is the left end and y the middle. The bar of 56 fits exactly between the two plates of 22,
  // so a dumbbell is 100 long. At y = 276 the plates reach down to 300, just onto the floor at
  // 298.
  const bell = (x: number, y: number): string =>
    part(`M${x + 22} ${y - 7}h56v14h-56z`, pale, 5) + [0, 78].map((at) => part(`M${x + at} ${y - 24}h22v48h-22z`, dark, 5)).join('');
  // Phones show what lies between the outer dumbbells.
  return svg(
    1000,
    330,
    [],
    `<path d="M0 298h1000v32H0z" fill="${dark}"/><path d="M0 298h1000" stroke="${line}" stroke-width="6"/><g transform="translate(125 0)">` +
      `${rack.join('')}${part('M22 128h180v16H22zM22 232h180v16H22zM22 110h14v190H22zM188 110h14v190h-14z', wood)}` +
      `${part('M262 300l26-70h174l26 70h-26l-16-44H304l-16 44z', wood)}<circle cx="375" cy="158" r="104" fill="${wood}" stroke="${line}" stroke-width="7"/><circle cx="375" cy="158" r="80" fill="${pale}" stroke="${line}" stroke-width="6"/><g transform="translate(327 106) scale(1.5)">${shape(wood, line, SIGNS.fist, 3)}</g>` +
      `${part('M560 300V40h14v260zM560 40h118v14H560z', wood)}${part('M652 54v36', 'none', 7)}${part('M624 92q28-14 56 0v130q-28 16-56 0z', dark)}${part('M624 126q28 14 56 0v18q-28 14-56 0z', pale, 5)}` +
      [-112, 512, 628, 762].map((x) => bell(x, 276)).join('') +
      '</g>',
  );
};

/** Chiefs stand on it; their level is written on its front. */
const pedestal = svg(
  112,
  88,
  ['gold', 'orange'],
  `${shape('url(#b)', PAINTS.orange[2], 'M8 20h96l4 64H4z')}<path d="M12 30h88l2 48H10z" fill="#6b3a1e" fill-opacity=".85"/><ellipse cx="56" cy="19" rx="52" ry="16" fill="url(#a)" stroke="${PAINTS.orange[2]}" stroke-width="4"/><ellipse cx="56" cy="18" rx="34" ry="8" fill="#fff" fill-opacity=".5"/>`,
);

export function heroScreenPictures(): Record<string, string> {
  // Keys are paths without an ending. The number after baoxiang tells the state of the chest: 0 is
  // closed, 1 is open.
  return {
    'images/uis/hero/pedestal': pedestal,
    'images/uis/hero/gear': gear(),
    'images/uis/hero/hero_share_level/collect_point': svg(
      56,
      56,
      ['gold'],
      `<circle cx="28" cy="28" r="24" fill="url(#a)" stroke="#8f5210" stroke-width="5"/><g transform="translate(11 11) scale(.53)">${shape('#fff', '#8f5210', SIGNS.star, 4)}</g>`,
    ),
    'images/common/embellish/baoxiang0': chest(false),
    'images/common/embellish/baoxiang1': chest(true),
    ...Object.fromEntries(
      GRADES.map(([grade, paint]) => [`images/uis/equipment/attr_${grade}`, ribbon(grade.toUpperCase(), paint, 44, 40, 26)]),
    ),
  };
}
