// The buttons over the mansion: a sign on a coloured tile; and small things of the same screen.
import { SIGNS } from './attributes';
import { box, disc, INK, path, picture } from './scenery';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** Paths within 64 x 64, beside those of the attributes. */
const OWN = {
  mail: 'M6 14h52v36H6zM6 16l26 20 26-20',
  bag: 'M14 24h36l6 32H8zM22 24q0-16 10-16t10 16M26 34h12v8H26z',
  calendar: 'M8 14h48v42H8zM8 26h48M20 6v14M44 6v14M22 40l7 8 14-16',
  chat: 'M8 10h48v32H32L18 56V42H8zM18 22h28M18 32h18',
  trophy: 'M18 8h28v14q0 16-14 18-14-2-14-18zM18 12H6q0 16 14 16M46 12h12q0 16-14 16M28 40h8v8h10v8H18v-8h10z',
  gift: 'M10 28h44v28H10zM6 16h52v12H6zM27 16h10v40H27zM32 16Q14 16 16 6q8-4 16 10 8-14 16-10 2 10-16 10z',
  crown: 'M8 50L4 18l16 12L32 8l12 22 16-12-4 32zM10 50h44v8H10z',
  ticket: 'M6 16h52v10a6 6 0 0 0 0 12v10H6V38a6 6 0 0 0 0-12zM40 18v30M16 26h16M16 36h12',
  pig: 'M14 26q6-12 22-12 8-8 14-6l-2 8q8 6 8 12h4v10h-6q-2 6-8 10v8h-8v-6H26v6h-8v-8Q8 40 14 26zM26 18h12M44 28v2',
  shop: 'M8 26V12h48v14M8 26h48v30H8zM8 26q6 10 12 0 6 10 12 0 6 10 12 0 6 10 12 0M26 56V40h12v16',
  scroll: 'M14 8h36q6 0 6 8H20v34q0 6-6 6t-6-6V14q0-6 6-6zM20 16v40h30V16M28 26h14M28 36h14M28 46h8',
  party: 'M8 56l14-36 22 22zM30 10l2 8M48 8l-6 10M56 28l-12 2M50 46l-6-6M40 6l2 4',
  compass: 'M32 6a26 26 0 1 0 .1 0zM44 20L36 36 20 44l8-16z',
  flag: 'M12 6v52M12 8h40l-10 12 10 12H12z',
  street: 'M6 30L32 8l26 22M12 28v28h16V40h8v16h16V28',
  shirt: 'M20 8l12 8 12-8 14 12-8 10-4-4v32H18V26l-4 4-8-10z',
  palace: 'M4 26q18-2 28-18 10 16 28 18l-6 8H10zM12 34h40v22H12zM28 56V42h8v14',
  controller: 'M16 18h32q12 4 12 28-10 8-18-6H22Q14 54 4 46 4 22 16 18zM18 26v10M13 31h10M42 28v.1M48 34v.1',
  heart_plus: 'M32 54Q8 36 10 22q4-12 14-10 6 1 8 8 2-7 8-8 10-2 14 10 2 14-22 32zM32 26v16M24 34h16',
  case: 'M12 10h40v48H12zM23 4h18v12H23zM20 26h24M20 36h24M20 46h14',
  gear: 'M28 4h8l2 8 8 4 8-4 6 8-6 6v8l6 6-6 8-8-4-8 4-2 8h-8l-2-8-8-4-8 4-6-8 6-6v-8l-6-6 6-8 8 4 8-4zM32 22a10 10 0 1 0 .1 0z',
} as const;
/**
 * Both sets are drawn in the same 64 by 64 space, so every sign can be swapped for another in the
 * tables below. OWN is spread last and wins if a key stands in both. The tables type their signs
 * as keys of this object: a misspelt sign fails to compile. Signs such as cards, people, star and
 * sword are not in OWN, so they have to stay in SIGNS.
 */
const ALL = { ...SIGNS, ...OWN };

/**
 * The name becomes the last part of a path below images/uis/main/entry, so it must match what the
 * screen asks for; it is a plain string, and a typo in it still compiles. Names must not repeat,
 * since a later row would silently replace the earlier picture. Signs may repeat, and then the
 * paint tells the buttons apart: gift is red for first_charge, purple for first_charge_2 and gold
 * for limit_gift. The order of rows has no effect on the pictures.
 */
const ENTRIES: readonly (readonly [name: string, sign: keyof typeof ALL, paint: PaintName])[] = [
  ['kuanghuan', 'party', 'pink'],
  ['store', 'shop', 'orange'],
  ['first_charge', 'gift', 'red'],
  ['first_charge_2', 'gift', 'purple'],
  ['vip', 'crown', 'gold'],
  ['passport', 'ticket', 'purple'],
  ['piggy', 'pig', 'pink'],
  ['draw', 'cards', 'blue'],
  ['mansion_skin', 'palace', 'teal'],
  ['player_skin', 'shirt', 'teal'],
  ['party', 'party', 'orange'],
  ['welfare', 'heart_plus', 'green'],
  ['limit_gift', 'gift', 'gold'],
  ['seven_days', 'calendar', 'red'],
  ['game_zone', 'controller', 'blue'],
  ['invite', 'people', 'green'],
  ['collect', 'star', 'gold'],
  ['strategy', 'bulb', 'teal'],
  ['share', 'people', 'orange'],
  ['mail', 'mail', 'blue'],
  ['backpack', 'bag', 'brown'],
  ['message', 'chat', 'green'],
  ['sign', 'calendar', 'orange'],
  ['friend', 'people', 'pink'],
  ['rank', 'trophy', 'gold'],
  ['online', 'clock', 'teal'],
  ['preview', 'compass', 'purple'],
  ['setting', 'gear', 'silver'],
  ['book', 'book', 'orange'],
  ['activity', 'party', 'red'],
  ['challenge_top', 'trophy', 'red'],
  ['street', 'street', 'green'],
  ['events', 'case', 'brown'],
  ['player', 'medal', 'orange'],
  ['daily', 'scroll', 'teal'],
  ['hero', 'fist', 'red'],
  ['collection', 'face', 'pink'],
  ['modes', 'flag', 'purple'],
  ['guild', 'shield', 'blue'],
];

/**
 * The tile covers 4 to 80, and half of its 5 wide outline reaches out to 1.5, still inside the 84
 * wide picture. The sign shrinks from 64 to 56 (64 x .875) and is moved by 14, which centres it
 * across: 14 on either side. Downwards it is moved by 15, one more than the middle, away from the
 * white gloss at the top. The sign is always white; only its outline, the third value of the
 * paint, follows the tile.
 */
const entry = (sign: keyof typeof ALL, paint: PaintName): string => {
  const line = PAINTS[paint][2];
  return svg(
    84,
    84,
    [paint],
    `<rect x="4" y="4" width="76" height="76" rx="24" fill="url(#a)" stroke="${INK}" stroke-width="5"/><path d="M18 14q24-7 48 0" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round" fill="none"/><g transform="translate(14 15) scale(.875)">${shape('#fff', line, ALL[sign], 4.5)}</g>`,
  );
};

/** The way into the battles: larger than all others. */
const battle = svg(
  170,
  170,
  ['red', 'gold'],
  `<path d="M85 4l18 18 25-6 7 25 25 7-7 25 17 18-18 18 6 25-25 7-7 25-25-7-18 17-18-18-25 6-7-25-25-7 7-25L2 91l18-18-6-25 25-7 7-25 25 7z" fill="url(#b)" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/><circle cx="85" cy="86" r="56" fill="url(#a)" stroke="${INK}" stroke-width="6"/><path d="M50 58q34-24 70 0" stroke="#fff" stroke-opacity=".6" stroke-width="8" stroke-linecap="round" fill="none"/><g transform="translate(42 44) scale(1.35)">${shape('#fff', '#87200f', ALL.sword, 3.5)}</g><g transform="translate(128 44) scale(-1.35 1.35)">${shape('#fff', '#87200f', ALL.sword, 3.5)}</g>`,
);

/**
 * Takes a bare colour and not the name of a paint, so it writes its own svg element without
 * gradients. The ellipse reaches 32 plus half the stroke, 34 of the 35 available to each side, and
 * 14 of 15 upwards; a thicker stroke would be cut off at the border. The weak fill lets the ground
 * show through.
 */
const ring = (colour: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="70" height="30"><ellipse cx="35" cy="15" rx="32" ry="12" fill="${colour}" fill-opacity=".35" stroke="${colour}" stroke-width="4"/></svg>\n`;

/**
 * The gradient stretches with the ellipse it fills. It holds .7 from the centre out to .3 of the
 * radius, then fades evenly to nothing at the rim: at .65, half of that way, it is .35. So the
 * outer ellipse shows no hard edge, and the last stop must stay at opacity 0 to keep it so. The
 * dashed white line lies well inside, where there is still colour beneath it.
 */
const halo = (colour: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="260" height="110"><defs><radialGradient id="a"><stop offset=".3" stop-color="${colour}" stop-opacity=".7"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient></defs><ellipse cx="130" cy="55" rx="128" ry="53" fill="url(#a)"/><ellipse cx="130" cy="55" rx="100" ry="38" fill="none" stroke="#fff" stroke-opacity=".8" stroke-width="5" stroke-dasharray="26 16"/></svg>\n`;

/** A bubble with its tip below. */
const bubble = (fill: string): string =>
  picture(92, 96, [
    path('M46 92L34 74q-28-4-28-34Q8 6 46 6t40 34q0 30-28 34z', fill, 5),
    '<path d="M22 24q14-12 34-8" stroke="#fff" stroke-width="6" stroke-linecap="round" fill="none" stroke-opacity=".8"/>',
  ]);

/**
 * The corner radius is half the height of the box, which makes the ends round. For 120 by 44 the
 * box is 114 by 38 with a radius of 19. The gloss starts at half the height, 22, and runs for
 * width less height, 76, so it ends at 98, as far from the right edge as it began from the left.
 * The width must therefore be greater than the height; otherwise the gloss would have no length or
 * run backwards.
 */
const plate = (fill: string, width: number, height: number): string =>
  picture(width, height, [
    box(3, 3, width - 6, height - 6, fill, (height - 6) / 2, 4),
    `<path d="M${height / 2} 10h${width - height}" stroke="#fff" stroke-opacity=".3" stroke-width="5" stroke-linecap="round"/>`,
  ]);

/**
 * Here the sign has no tile: the gradient fills the sign itself, and the paint's third value draws
 * its outline. The picture is 64 by 64, the very space of the paths, so nothing is moved or
 * scaled, and a sign that touches the border of that space has no margin for its outline.
 */
const chip = (sign: keyof typeof ALL, paint: PaintName): string => svg(64, 64, [paint], shape('url(#a)', PAINTS[paint][2], ALL[sign], 5));

/** The board of a notice: only its middle grows. */
const board = (paint: PaintName): string =>
  svg(
    260,
    68,
    [paint],
    `<path d="M40 9h204l-18 25 18 25H40z" fill="${PAINTS[paint][2]}" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/><rect x="34" y="6" width="182" height="56" rx="14" fill="url(#a)" stroke="${INK}" stroke-width="3"/><circle cx="36" cy="34" r="31" fill="#ffc04d" stroke="${INK}" stroke-width="3"/><g transform="translate(15 13) scale(.66)">${shape('#fff6e0', INK, ALL.sword, 5)}</g>`,
  );

/**
 * Keys are paths below images/ without an ending, values are finished svg texts, all made once
 * when the module loads. The place of a colour in the first list gives the number in its path,
 * circle_customer_0 to circle_customer_3, so reordering the colours swaps the pictures. Some
 * drawings stand under two paths, such as the star of spark and star_blink or the pale bubble of
 * pop_yx and uis/main/bubble. Each is written out separately, so a change to one has to be
 * repeated for the other if they are to stay alike.
 */
const SMALL: Readonly<Record<string, string>> = {
  ...Object.fromEntries(['#5dbb43', '#3f9fe8', '#a868e6', '#f5ab2e'].map((colour, i) => [`uis/main/circle_customer_${i}`, ring(colour)])),
  'business/npc/aml_halo': halo('#ff8fd0'),
  'business/npc/hcz_halo': halo('#7fb8ff'),
  'uis/main/battle': battle,
  'uis/main/pill': plate('#5a3420', 120, 44),
  'uis/main/tag_vip': plate('#f3a53c', 120, 44),
  'uis/main/popularity': chip('people', 'orange'),
  'uis/main/prosperous': chip('house', 'orange'),
  'uis/main/power': chip('sword', 'red'),
  'uis/main/expand': picture(84, 84, [
    disc(42, 42, 38, '#3f9fe8', 5),
    '<path d="M20 28q8-12 24-13" stroke="#fff" stroke-opacity=".6" stroke-width="6" stroke-linecap="round" fill="none"/>',
    '<path d="M24 36l18 19 18-19" stroke="#fff" stroke-width="11" stroke-linecap="round" stroke-linejoin="round" fill="none"/>',
  ]),
  'common/btn/pop_yx': bubble('#fff6e2'),
  'common/btn/pop_yx_full': bubble('#ffd35a'),
  'uis/main/progress_ring': picture(96, 96, [disc(48, 48, 43, '#5dbb43', 5)]),
  'uis/main/spark': picture(40, 40, [path('M20 2l5 13 13 5-13 5-5 13-5-13L2 20l13-5z', '#fff6a8', 2)]),
  'uis/rank/star_blink': picture(40, 40, [path('M20 2l5 13 13 5-13 5-5 13-5-13L2 20l13-5z', '#fff6a8', 2)]),
  'uis/main/bubble': bubble('#fff6e2'),
  'uis/main/icon_guest_full': chip('people', 'orange'),
  'uis/main/tongzhi_win': board('green'),
  'uis/main/tongzhi_lose': board('blue'),
  'common/embellish/tongzhi_win2': chip('trophy', 'gold'),
  'common/embellish/tongzhi_lose2': chip('flag', 'silver'),
  'dynamic_icon/device_extra/yupao': picture(44, 44, [
    disc(18, 24, 13, '#dff6ff', 3),
    disc(32, 15, 8, '#dff6ff', 3),
    disc(33, 33, 6, '#dff6ff', 3),
    '<path d="M10 22q2-7 8-8M28 13q1-3 4-4" stroke="#fff" stroke-width="3" stroke-linecap="round" fill="none"/>',
  ]),
};

/**
 * Names go to images/dynamic_icon/interact_event. They are strings even where they look like
 * numbers, because words such as guest_angry stand among them. These are drawn like a chip,
 * without a tile, but leave the outline at the default width of shape instead of 5. Two rows share
 * the chat sign, so only orange and blue tell guest_quest from 250.
 */
const EVENTS: readonly (readonly [name: string, sign: keyof typeof ALL, paint: PaintName])[] = [
  ['guest_quest', 'chat', 'orange'],
  ['250', 'chat', 'blue'],
  ['1', 'heart', 'pink'],
  ['251', 'scroll', 'purple'],
  ['252', 'trophy', 'gold'],
  ['guest_angry', 'flame', 'red'],
];

/** Over customers, below images/dynamic_icon: the skill that leads them, and who has sent them. */
const MARKS: readonly (readonly [name: string, sign: keyof typeof ALL, paint: PaintName])[] = [
  ['customer_skill/1', 'coin', 'gold'],
  ['customer_skill/6', 'gift', 'orange'],
  ['customer_skill/7', 'street', 'green'],
  ['customer_skill/9', 'people', 'blue'],
  ['customer_skill/10', 'flag', 'red'],
  ['customer_skill/15', 'house', 'teal'],
  ['customer_skill/16', 'shop', 'green'],
  ['customer_skill/hero_18', 'coin', 'purple'],
  ['customer_special_show_icon/xuanchuan_aimeili', 'heart', 'pink'],
  ['customer_special_show_icon/xuanchuan_jiequ', 'street', 'teal'],
  ['customer_special_show_icon/xuanchuan_jingying', 'shop', 'orange'],
  ['customer_special_show_icon/xuanchuan_xiaoli', 'fist', 'pink'],
  ['customer_special_show_icon/xuanchuan_xitong', 'medal', 'blue'],
  ['customer_special_show_icon/xuanchuan_zhaomu', 'cards', 'purple'],
  ['customer_special_show_icon/xuanchuan_youxi', 'controller', 'green'],
];
/**
 * The disc with its outline reaches 19.5 of the 20 units from the centre. The sign shrinks to 25.6
 * (64 x .4) and sits from 7 to 32.6, close to the middle; its outline of 5 comes out as 2. The
 * names in MARKS carry their folder with them. The folder customer_skill is also filled by
 * games.ts with the numbers from 101 to 106, so new marks there must keep clear of those.
 */
const mark = (sign: keyof typeof ALL, paint: PaintName): string =>
  svg(
    40,
    40,
    [paint],
    `<circle cx="20" cy="20" r="18" fill="url(#a)" stroke="${INK}" stroke-width="3"/><g transform="translate(7 7) scale(.4)">${shape('#fff', PAINTS[paint][2], ALL[sign], 5)}</g>`,
  );

/** Signs of the time, by the numbers that all these kinds share. */
const TIMES: readonly (readonly [id: number, paint: PaintName, body: string])[] = [
  ...['一', '二', '三', '四', '五', '六', '日'].map(
    (day, i) =>
      [
        (i + 1) * 10_000 + 1,
        i > 4 ? 'red' : 'cream',
        `<path d="M9 18h46" stroke="${INK}" stroke-width="5"/>${word(day, 32, 48, 28, '#5a2f2f', '#fff', 0)}`,
      ] as const,
  ),
  [
    1,
    'orange',
    shape('#ffe06a', INK, 'M32 18a14 14 0 1 0 .1 0zM32 6v6M32 52v6M6 32h6M52 32h6M14 14l4 4M46 46l4 4M50 14l-4 4M18 46l-4 4', 4),
  ],
  [2, 'dark', shape('#ffe9a8', INK, 'M40 12a20 20 0 1 0 10 30 18 18 0 0 1-10-30z', 4)],
  [1001, 'blue', shape('#ffe06a', INK, 'M32 16a16 16 0 1 0 .1 0z', 4)],
  [
    2001,
    'blue',
    `${shape('#fff', INK, 'M14 34q-4-14 10-14 6-12 18-4 12 0 10 18z', 4)}<path d="M20 42l-4 10M32 42l-4 10M44 42l-4 10" stroke="#fff" stroke-width="5" stroke-linecap="round"/>`,
  ],
  [3001, 'blue', shape('#fff', INK, 'M12 44q-6-16 10-18 6-14 20-6 14 0 12 24z', 4)],
  [
    4001,
    'dark',
    shape('#fff', INK, 'M14 30q-4-14 10-14 6-12 18-4 12 0 10 18z', 4) + shape('#ffe06a', INK, 'M34 30L24 46h8l-4 12 16-18h-8l4-10z', 3),
  ],
  [
    5001,
    'teal',
    '<path d="M10 24h28q8 0 8-7t-8-6M10 34h38q8 0 8 8t-9 8M10 44h20q6 0 6 5t-6 5" fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"/>',
  ],
  [6001, 'blue', '<path d="M32 10v44M13 21l38 22M51 21L13 43" stroke="#fff" stroke-width="6" stroke-linecap="round"/>'],
  ...(['M20 36q12 14 24 0', 'M22 40h20', 'M20 44q12-14 24 0'] as const).map(
    (mouth, i) =>
      [
        (i + 1) * 100 + 1,
        (['gold', 'green', 'blue'] as const)[i],
        `<path d="M24 24v5M40 24v5${mouth}" fill="none" stroke="${INK}" stroke-width="5" stroke-linecap="round"/>`,
      ] as const,
  ),
];
/**
 * The body is markup ready to use, not a path, and is laid over the tile in the same 64 by 64
 * space without scaling. Ids become file names below images/dynamic_icon/date, so they must differ
 * across all kinds. The days get theirs from their place: the first is 10001 on cream, the sixth
 * 60001 and the seventh 70001, both on red because i is above 4. The three faces get 101, 201 and
 * 301 in gold, green and blue.
 */
const time = (paint: PaintName, body: string): string =>
  svg(64, 64, [paint], `<rect x="4" y="4" width="56" height="56" rx="18" fill="url(#a)" stroke="${INK}" stroke-width="4"/>${body}`);

/** By path below images/. */
export const entryPictures = (): Record<string, string> =>
  Object.fromEntries([
    ...ENTRIES.map(([name, sign, paint]) => [`images/uis/main/entry/${name}`, entry(sign, paint)]),
    ...EVENTS.map(([name, sign, paint]) => [
      `images/dynamic_icon/interact_event/${name}`,
      svg(64, 64, [paint], shape('url(#a)', PAINTS[paint][2], ALL[sign])),
    ]),
    ...MARKS.map(([name, sign, paint]) => [`images/dynamic_icon/${name}`, mark(sign, paint)]),
    ...TIMES.map(([id, paint, body]) => [`images/dynamic_icon/date/${id}`, time(paint, body)]),
    ...Object.entries(SMALL).map(([name, content]) => [`images/${name}`, content]),
  ]);
