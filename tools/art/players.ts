// Signs on the player's own screens and on those that he shares with others.
import { E_ResId } from '../../src/shared/enums';
import { sign } from './activityScreens';
import { SIGNS as ATTRIBUTES } from './attributes';
import { MANSIONS, mansion } from './belongings';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** 64 x 64. */
const SIGNS: Readonly<Record<string, readonly [paint: PaintName, path: string]>> = {
  'common/icon/edit': ['green', 'M8 56l4-16L42 10l12 12-30 30zM36 16l12 12M12 40l12 12'],
  'uis/friend/chat': ['green', 'M6 8h52v36H30L16 58V44H6zM18 26h2M31 26h2M44 26h2'],
  'uis/mail/closed': ['gold', 'M4 14h56v38H4zM4 14l28 22 28-22'],
  'uis/mail/open': ['silver', 'M4 28L32 6l28 22v28H4zM4 28l28 20 28-20'],
  'uis/player/change': ['pink', 'M22 8q10 10 20 0l16 12-8 12-6-4v28H20V28l-6 4L6 20z'],
  'uis/player/stroll': ['green', 'M18 8h18v26q18 2 18 12v10H16V36zM6 56h52'],
  'uis/player/skills': [
    'purple',
    'M32 4l7 14 15-5-5 15 14 7-14 7 5 15-15-5-7 14-7-14-15 5 5-15L1 35l14-7-5-15 15 5zM32 24a11 11 0 1 0 .1 0z',
  ],
  'uis/player/resonance': ['blue', 'M8 56l24-24 8 8-24 24zM56 8L32 32l-6-6L44 6zM8 8l12-2 18 20-6 6L10 20z'],
  'uis/setting/server': ['blue', 'M10 8h44v14H10zM10 26h44v14H10zM10 44h44v14H10zM18 15h2M18 33h2M18 51h2'],
  'uis/setting/circle': ['pink', 'M6 10h38v26H24L12 46V36H6zM48 20h10v26h-6v10L42 46H26v-6h18z'],
  'uis/setting/bell': ['gold', 'M32 6q4 0 4 6 14 4 14 20v10l6 8H8l6-8V32q0-16 14-20 0-6 4-6zM24 52q8 12 16 0'],
  'uis/wechat/dots': ['silver', 'M4 16h56v32H4zM18 31a3 3 0 1 0 .1 0zM32 31a3 3 0 1 0 .1 0zM46 31a3 3 0 1 0 .1 0z'],
  'uis/wechat/add': ['green', 'M8 8h48v48H8zM32 18v28M18 32h28'],
  'uis/wechat/pull': ['blue', 'M20 6h24v26h14L32 58 6 32h14z'],
  'uis/wechat/enter': ['orange', 'M10 10h44v44H10zM26 20l16 12-16 12z'],
  'uis/wechat/group': [
    'green',
    'M22 12a8 8 0 1 0 .1 0zM44 16a7 7 0 1 0 .1 0zM6 54q0-24 16-24 14 0 16 24zM42 54q0-12-5-20 3-2 7-2 14 0 14 22z',
  ],
  'uis/setting/service': ['orange', 'M10 34a22 22 0 0 1 44 0M6 32h10v18H6zM48 32h10v18H48zM54 50q0 8-16 8'],
};

/** A switch with its knob on one side. */
const toggle = (paint: PaintName, x: number, text: string, textX: number): string =>
  svg(
    92,
    46,
    [paint, 'cream'],
    `<rect x="3" y="3" width="86" height="40" rx="20" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/><circle cx="${x}" cy="23" r="15" fill="url(#b)" stroke="${PAINTS[paint][2]}" stroke-width="3"/>${word(text, textX, 32, 24, '#fff', PAINTS[paint][2], 4)}`,
  );

/** The day's work in the game's guide, by its number. */
const WORK: readonly (readonly [paint: PaintName, sign: keyof typeof ATTRIBUTES])[] = [
  ['red', 'fist'],
  ['blue', 'book'],
  ['gold', 'medal'],
  ['green', 'house'],
];
/**
 * The shift of 18 leaves 100 - 2 * 18 = 64 in the middle, the size of the box that this file's
 * signs use too. Inside this function, sign is the key into ATTRIBUTES and hides the imported
 * function of that name, which playerPictures calls. The place in WORK plus one becomes the file
 * name, so medal, the third, is work/3; a new entry belongs at the end unless the numbers should
 * move.
 */
const onDisc = ([paint, sign]: (typeof WORK)[number]): string =>
  svg(
    100,
    100,
    [paint],
    `<circle cx="50" cy="50" r="45" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="5"/><g transform="translate(18 18)">${shape('#fff', PAINTS[paint][2], ATTRIBUTES[sign], 3)}</g>`,
  );

/**
 * The size is that of the whole picture, rim included. Whatever is passed as more lies over the
 * disc and counts from the picture's upper left corner, not from its centre: the gleam of lamp_on
 * at (11, 10) is up and left of the middle of a disc of 30.
 */
const disc = (size: number, paint: PaintName, rim: number, more = ''): string => {
  // Half is the centre on both axes and also the farthest that the disc may reach. A stroke
  // spreads to both sides of its circle, so the radius below gives up half of the rim. For size
  // 190 and rim 10 that is 95 - 5 = 90, and the rim covers 85 to 95, ending exactly at the edge.
  // With the full half as radius, the picture would cut the rim on its four sides.
  const half = size / 2;
  return svg(
    size,
    size,
    [paint],
    `<circle cx="${half}" cy="${half}" r="${half - rim / 2}" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="${rim}"/>${more}`,
  );
};
/** What joins the talents to the skill in their middle. */
const wheel = svg(
  560,
  560,
  [],
  `<g fill="none" stroke="#7a4a24"><circle cx="280" cy="280" r="235" stroke-width="22" stroke-opacity=".55"/><circle cx="280" cy="280" r="235" stroke="#f5ab2e" stroke-width="10"/><path d="${[
    0, 1, 2, 3, 4,
  ]
    .map((i) => {
      const angle = ((90 - 72 * i) * Math.PI) / 180;
      return `M280 280L${(280 + 235 * Math.cos(angle)).toFixed(0)} ${(280 - 235 * Math.sin(angle)).toFixed(0)}`;
    })
    .join('')}" stroke-width="12" stroke-opacity=".5"/></g>`,
);

/**
 * The order is the numbering: playerPictures names each picture by its place plus one, so the
 * purple entry, fourth here, becomes skin_quality/4. Putting a new one in the middle would give
 * all after it another number and leave users of the old numbers with the wrong label. The text is
 * painted into the picture, so another language needs other pictures.
 */
const QUALITIES: readonly (readonly [paint: PaintName, text: string])[] = [
  ['silver', '普通'],
  ['green', '精良'],
  ['blue', '稀有'],
  ['purple', '史诗'],
  ['orange', '传说'],
  ['red', '神话'],
];
/**
 * The corner radius of 24 is half of the height of 48, which turns the short sides into half
 * circles. With its stroke of 4 the plate spans 2 to 118 across and 4 to 56 down, so nothing of it
 * is cut at 120 by 60. The text is placed at x = 60, the middle; its size of 32 is fixed and suits
 * two characters, and a longer word would not shrink to fit.
 */
const quality = ([paint, text]: (typeof QUALITIES)[number]): string =>
  svg(
    120,
    60,
    [paint],
    `<rect x="4" y="6" width="112" height="48" rx="24" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/>${word(text, 60, 41, 32, '#fff', PAINTS[paint][2])}`,
  );

/** Another size of an icon. */
const enlarged = (icon: string, size: number): string =>
  icon.replace(/width="(\d+)" height="(\d+)"/, `width="${size}" height="${size}" viewBox="0 0 $1 $2"`);

/** By path below the folder of assets. */
export const playerPictures = (): Record<string, string> => ({
  ...Object.fromEntries(
    Object.entries(SIGNS).map(([name, [paint, path]]) => [
      `images/${name}`,
      svg(64, 64, [paint], shape('url(#a)', PAINTS[paint][2], path)),
    ]),
  ),
  ...Object.fromEntries(WORK.map((one, i) => [`images/dynamic_icon/work/${i + 1}`, onDisc(one)])),
  ...Object.fromEntries(QUALITIES.map((one, i) => [`images/dynamic_icon/skin_quality/${i + 1}`, quality(one)])),
  ...Object.fromEntries(
    Object.entries(MANSIONS).flatMap(([id, colours]) => [
      [`images/uis/business/mansion_skin/${id}/btn_zlpf_${id}`, enlarged(mansion(...colours), 420)],
      [`images/uis/business/mansion_skin/${id}/main_btn`, enlarged(mansion(...colours), 100)],
      [`images/dynamic_icon/mansion_banner/${id}`, enlarged(mansion(...colours), 180)],
    ]),
  ),
  [`images/dynamic_icon/earn_speed/${E_ResId.Coin}`]: sign('coin', 'gold', 40),
  [`images/dynamic_icon/earn_speed/${E_ResId.Book}`]: sign('book', 'orange', 40),
  [`images/dynamic_icon/earn_speed/${E_ResId.EnergyShards}`]: sign('battery', 'green', 40),
  'images/common/embellish/icon_fanrong': sign('house', 'orange', 40),
  'images/uis/player/wheel': wheel,
  'images/uis/player/core': disc(190, 'gold', 10),
  'images/uis/player/slot': disc(130, 'cream', 8),
  'images/uis/player/slot_light': `${svg(146, 146, [], '<circle cx="73" cy="73" r="67" fill="none" stroke="#ffb13b" stroke-width="10"/>')}`,
  'images/uis/player/lamp_off': disc(30, 'dark', 4),
  'images/uis/player/lamp_on': disc(30, 'green', 4, '<circle cx="11" cy="10" r="4" fill="#fff" fill-opacity=".8"/>'),
  'images/uis/setting/toggle_on': toggle('green', 67, '开', 31),
  'images/uis/setting/toggle_off': toggle('silver', 25, '关', 61),
});
