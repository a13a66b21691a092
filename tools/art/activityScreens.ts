// Pictures of the activities: presents, cards, banners, and what stands on their stages.
import { CUSTOMERS } from '../../assets/tables/customer';
import { SHOWCASE } from '../../assets/tables/shop';
import { E_LimitRankType, E_PushGoodsOperateType } from '../../src/shared/enums';
import { SIGNS } from './attributes';
import { embed, turntable } from './draws';
import { speakerPictures } from './speakers';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** Boxes of rewards: closed, shining, open. */
function chest(state: number): string {
  const paint: PaintName = state === 1 ? 'brown' : 'gold';
  const line = PAINTS[paint][2];
  const lid = state === 3 ? 'M12 30q4-22 28-22t28 22l-6 8H18z' : 'M12 44q0-24 28-24t28 24z';
  const glow = state === 2 ? '<circle cx="40" cy="42" r="38" fill="#fff3a0" opacity=".6"/>' : '';
  return svg(
    80,
    80,
    [paint, 'red'],
    `${glow}${shape('url(#a)', line, lid, 4)}${shape('url(#a)', line, 'M12 44h56v24q0 4-4 4H16q-4 0-4-4z', 4)}${shape('url(#b)', PAINTS.red[2], 'M34 42h12v14H34z', 3)}`,
  );
}

const day = (paint: PaintName): string =>
  svg(
    128,
    150,
    [paint],
    `<rect x="3" y="3" width="122" height="144" rx="18" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/>`,
  );

export const banner = (width: number, height: number, paint: PaintName, title: string, body = ''): string => {
  const [light, base, line] = PAINTS[paint];
  const rays = Array.from(
    { length: 14 },
    (_, i) => `<path d="M0 0l-30-900h60z" transform="translate(${width * 0.74} ${height * 0.6}) rotate(${i * 25.7})"/>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><linearGradient id="g"><stop stop-color="${base}"/><stop offset="1" stop-color="${light}"/></linearGradient><clipPath id="k"><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26"/></clipPath></defs><g clip-path="url(#k)"><rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".2">${rays.join('')}</g>${body}</g><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26" fill="none" stroke="${line}" stroke-width="7"/>${title && word(title, width * 0.28, height * 0.56, 54, '#fffbe6', line, 11)}</svg>\n`;
};

/** A white sign on a coloured disc. */
export const sign = (name: keyof typeof SIGNS, paint: PaintName, size = 76): string =>
  svg(
    size,
    size,
    [paint],
    `<circle cx="${size / 2}" cy="${size / 2}" r="${size / 2 - size / 36 - 1}" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="${size / 18}"/><g transform="translate(${size * 0.18} ${size * 0.18}) scale(${size / 100})">${shape('#fff', PAINTS[paint][2], SIGNS[name], 4)}</g>`,
  );

const T = E_LimitRankType;
const SPRINTS: readonly (readonly [type: E_LimitRankType, name: keyof typeof SIGNS, paint: PaintName])[] = [
  [T.Power, 'fist', 'red'],
  [T.Draw, 'star', 'orange'],
  [T.Book, 'book', 'brown'],
  [T.Battery, 'battery', 'green'],
  [T.Manager, 'people', 'orange'],
  [T.Chapter, 'rock', 'purple'],
  [T.IncomePerMinute, 'coin', 'gold'],
  [T.NormalDraw, 'star', 'green'],
  [T.WeaponDraw, 'sword', 'blue'],
  [T.Diamond, 'shield', 'teal'],
  [T.CustomerFavor, 'heart', 'pink'],
  [T.HeroStar, 'medal', 'gold'],
];

const pig = svg(
  260,
  210,
  ['pink', 'gold'],
  `${shape('url(#a)', PAINTS.pink[2], 'M60 150l-6 48h34l4-30h70l4 30h34l-4-44z', 6)}${shape('url(#a)', PAINTS.pink[2], 'M30 108q4-66 100-66 96 0 100 66-4 62-100 62-96 0-100-62z', 6)}${shape('url(#a)', PAINTS.pink[2], 'M52 62L44 26l36 20zM170 46l34-20-6 38z', 5)}<ellipse cx="58" cy="116" rx="26" ry="21" fill="#ff9dbd" stroke="${PAINTS.pink[2]}" stroke-width="5"/><path d="M50 110v12M66 110v12" stroke="${PAINTS.pink[2]}" stroke-width="6" stroke-linecap="round"/><circle cx="98" cy="88" r="7" fill="#3a1020"/><path d="M120 50h44" stroke="#5a1030" stroke-width="9" stroke-linecap="round"/><circle cx="142" cy="26" r="22" fill="url(#b)" stroke="${PAINTS.gold[2]}" stroke-width="5"/>`,
);

/** Water under the moon, with a carp in it. */
const pond = `<svg xmlns="http://www.w3.org/2000/svg" width="700" height="1080"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#173a78"/><stop offset=".55" stop-color="#2f86c8"/><stop offset="1" stop-color="#7fd0e8"/></linearGradient></defs><rect x="6" y="6" width="688" height="1068" rx="40" fill="url(#a)" stroke="#0e2450" stroke-width="10"/><circle cx="350" cy="330" r="190" fill="#fff6d0" opacity=".9"/><g fill="none" stroke="#fff" stroke-width="5" opacity=".35">${[0, 1, 2, 3].map((i) => `<path d="M30 ${560 + i * 60}q80-30 160 0t160 0 160 0 160 0"/>`).join('')}</g></svg>\n`;
const fish = svg(
  380,
  300,
  ['red', 'cream'],
  `${shape('url(#a)', PAINTS.red[2], 'M286 150q70-90 84-20-30 20 0 60-30 50-84-20z', 7)}${shape('url(#b)', PAINTS.red[2], 'M20 160Q70 50 190 70t110 80q-40 90-140 90T20 160z', 7)}${shape('url(#a)', PAINTS.red[2], 'M110 92q60-50 140 10-40 50-80 10-20 60-60-20z', 5)}${shape('url(#a)', PAINTS.red[2], 'M150 232q20 50 74 44-20-30-10-54z', 5)}<circle cx="76" cy="146" r="13" fill="#fff" stroke="${PAINTS.red[2]}" stroke-width="5"/><circle cx="74" cy="146" r="6" fill="#2a0a05"/><path d="M30 172q18 16 36 4" fill="none" stroke="${PAINTS.red[2]}" stroke-width="6" stroke-linecap="round"/>`,
);
const poem = svg(
  96,
  96,
  ['cream', 'red'],
  `${shape('url(#a)', PAINTS.cream[2], 'M20 16h56v64H20z', 4)}${shape('url(#b)', PAINTS.red[2], 'M12 8h72v14H12zM12 74h72v14H12z', 4)}<path d="M34 32v34M48 32v34M62 32v34" stroke="#5a2f2f" stroke-width="5" stroke-dasharray="7 5"/>`,
);

const SKIN = 'M0-46q36 0 36 40 0 32-30 46l6 10h-24l6-10q-30-14-30-46 0-40 36-40z';
const LIGHT = '<path d="M-20-16q4-14 17-17" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/>';
/** Balloons on strings that meet below: where each is, and its paint. */
const BUNCH = [
  [62, 92, 'd'],
  [376, 92, 'c'],
  [140, 62, 'b'],
  [298, 62, 'a'],
  [219, 50, 'c'],
  [96, 128, 'a'],
  [342, 128, 'd'],
  [178, 112, 'd'],
  [260, 112, 'b'],
] as const;
const bunch = svg(
  440,
  220,
  ['red', 'blue', 'green', 'gold'],
  BUNCH.map(
    ([x, y, paint]) =>
      `<path d="M${x} ${y + 48}Q${x} 190 220 216" fill="none" stroke="#fff3d6" stroke-width="3"/><g transform="translate(${x} ${y})">${shape(`url(#${paint})`, '#1d5596', SKIN, 4)}${LIGHT}</g>`,
  ).join(''),
);

const balloon = (paint: PaintName): string =>
  svg(
    84,
    92,
    [paint],
    `${shape('url(#a)', PAINTS[paint][2], 'M42 4q32 0 32 34 0 26-26 38l6 10H30l6-10Q10 64 10 38 10 4 42 4z', 4)}<path d="M24 26q4-12 16-13" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/>`,
  );
const burst = svg(
  110,
  110,
  [],
  '<path d="M55 4l10 32 32-16-18 30 28 12-32 4 12 32-28-20-14 30-6-34-32 10 22-24-24-18 32-2-8-32 20 24z" fill="#fff"/>',
);

const { HeroStartUp, WeaponStartUp, PassChapter, PlayerLevelUp } = E_PushGoodsOperateType;
const GIFTS = [
  [HeroStartUp, 'star', 'purple'],
  [WeaponStartUp, 'sword', 'blue'],
  [PassChapter, 'rock', 'green'],
  [PlayerLevelUp, 'medal', 'gold'],
] as const;

// ---- among the stars ----

const planet = (paint: PaintName, i: number): string => {
  const line = PAINTS[paint][2];
  const ring = `fill="none" stroke="${PAINTS.gold[1]}" stroke-width="10" transform="rotate(-18 80 80)"`;
  const craters = [0, 1, 2, 3].map(
    (n) => `<circle cx="${48 + ((n * 37 + i * 11) % 66)}" cy="${46 + n * 21}" r="${6 + ((n + i) % 3) * 3}"/>`,
  );
  return svg(
    160,
    160,
    [paint],
    `<ellipse cx="80" cy="80" rx="76" ry="20" ${ring}/><circle cx="80" cy="80" r="56" fill="url(#a)" stroke="${line}" stroke-width="6"/><g fill="${line}" opacity=".25">${craters.join('')}</g><path d="M4 80a76 20 0 0 0 152 0" ${ring}/>`,
  );
};
const PLANETS: readonly PaintName[] = ['blue', 'orange', 'green', 'pink', 'teal', 'gold', 'purple', 'red', 'blue'];
const stars = (width: number, height: number): string =>
  Array.from(
    { length: 90 },
    (_, i) =>
      `<circle cx="${(i * 173) % width}" cy="${(i * i * 31 + i * 97) % height}" r="${1.5 + (i % 4)}" opacity="${0.35 + (i % 5) / 8}"/>`,
  ).join('');
const space = (width: number, height: number, body = ''): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><radialGradient id="g" cy=".42" r=".8"><stop stop-color="#7a4fd0"/><stop offset=".5" stop-color="#3a2a8a"/><stop offset="1" stop-color="#140f40"/></radialGradient></defs><rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff">${stars(width, height)}</g>${body}</svg>\n`;
const aura = `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><defs><radialGradient id="a"><stop offset=".5" stop-color="#fff3a0" stop-opacity=".95"/><stop offset="1" stop-color="#ffd84a" stop-opacity="0"/></radialGradient></defs><circle cx="100" cy="100" r="100" fill="url(#a)"/></svg>\n`;

function treasurePictures(): [string, string][] {
  const final = planet('gold', 3);
  const orbit = [planet('purple', 1), final, planet('teal', 2)].map((one, i) =>
    embed(one, 'pqr'[i], 60 + i * 150, i % 2 ? 80 : 170, i % 2 ? 260 : 160),
  );
  return [
    ...PLANETS.map((paint, i): [string, string] => [`planet_${i + 1}`, planet(paint, i)]),
    ['final', final],
    ['light', aura],
    ['bg', space(750, 1334)],
    ['post', banner(600, 440, 'purple', '', embed(space(600, 440, orbit.join('')), 's', 0, 0, 600, 440))],
  ];
}

export const temple = svg(
  300,
  260,
  ['cream', 'brown', 'gold'],
  `${shape('url(#b)', PAINTS.brown[2], 'M10 226h280v28H10z', 6)}${[40, 100, 170, 230].map((x) => shape('url(#a)', PAINTS.cream[2], `M${x} 100h32v126h-32z`, 5)).join('')}${shape('url(#a)', PAINTS.cream[2], 'M150 10l130 70v24H20V80z', 6)}${shape('url(#c)', PAINTS.gold[2], 'M150 36l22 30-22 22-22-22z', 5)}`,
);

/** Wide entrances of the hub: who is drawn large stands at the right. */
const ENTRANCES: readonly (readonly [name: string, title: string, paint: PaintName, picture: string, width: number, height: number])[] = [
  ['btn_lucky', '锦鲤祈福', 'blue', fish, 200, 158],
  ['btn_recharge', '累计充值', 'gold', sign('coin', 'orange', 200), 150, 150],
  ['btn_permanent_gift', '永久特惠', 'purple', chest(2), 160, 160],
  ['btn_limit_task', '限时任务', 'green', sign('clock', 'green', 200), 150, 150],
  ['btn_game_bingo', '气球宾果', 'teal', balloon('red'), 150, 164],
  ['btn_turntable', '幸运转盘', 'orange', turntable, 170, 170],
  ['btn_time_treasure', '时空寻宝', 'purple', planet('gold', 3), 180, 180],
  ['btn_relic_goods', '遗迹秘宝', 'brown', temple, 190, 165],
  ['btn_mansion_skin', '武馆新装', 'red', '', 0, 0],
  ['hd_ymjkc', '', 'pink', '', 0, 0],
];

/** The customers' showcase: each on a stage, and the name as a sign. */
const showcases = (): [string, string][] =>
  SHOWCASE.flatMap(({ shopId, customer }) => {
    const figure = speakerPictures()[`images/dynamic_icon/customer/${customer}`];
    const name = CUSTOMERS.find(({ id }) => id === customer)?.name ?? '';
    return [
      [`images/dynamic_icon/customer_store/${shopId}_pic`, banner(320, 420, 'purple', '', embed(figure, 'c', 16, 50, 288, 360))],
      [`images/dynamic_icon/customer_store/${shopId}_name`, svg(300, 80, [], word(name, 150, 58, 54, '#ffe066', '#7a2d0c', 10))],
    ];
  });

export function activityPictures(): Record<string, string> {
  return Object.fromEntries([
    ...[1, 2, 3].map((state) => [`images/common/embellish/box_${state}`, chest(state)]),
    ...SPRINTS.flatMap(([type, name, paint]) => [
      [`images/uis/activity/challenge_top/btn_icon/rank_${type}`, sign(name, paint)],
      [`images/uis/activity/challenge_top/banner/rank_${type}`, sign(name, paint, 200)],
    ]),
    ...ENTRANCES.map(([name, title, paint, picture, width, height]) => [
      `images/uis/activity/entrance/${name}`,
      banner(700, 204, paint, title, picture && embed(picture, 'e', 660 - width, 102 - height / 2, width, height)),
    ]),
    ...GIFTS.map(([kind, name, paint]) => [`images/uis/main/limit_gift/a_${kind}`, sign(name, paint, 100)]),
    ...showcases(),
    ...treasurePictures().map(([name, picture]) => [`images/uis/time_treasure/${name}`, picture]),
    ['images/uis/first_charge/box', banner(640, 330, 'orange', '')],
    ['images/uis/first_charge/box_advance', banner(640, 330, 'purple', '')],
    ...(['star', 'medal'] as const).map((name, i) => [
      `images/uis/first_charge/section_icon/${i + 1}`,
      sign(name, i ? 'purple' : 'orange', 100),
    ]),
    ...(['people', 'heart'] as const).map((name, i) => [
      `images/uis/first_charge/cheap_icon/${i + 1}`,
      sign(name, i ? 'pink' : 'teal', 100),
    ]),
    ['images/uis/relic_goods/banner', banner(730, 220, 'brown', '遗迹秘宝', embed(temple, 't', 430, 20, 230, 200))],
    ['images/uis/relic_goods/post', banner(600, 440, 'brown', '', embed(temple, 't', 130, 80, 340, 295))],
    ['images/uis/piggy_bank/pig', pig],
    ...(['red', 'blue', 'green'] as const).map((paint, i) => [`images/uis/bingo/balloon_${i + 1}`, balloon(paint)]),
    ['images/uis/bingo/burst', burst],
    ['images/uis/bingo/bunch', bunch],
    ['images/uis/lottery/bg', pond],
    ['images/uis/lottery/fish', fish],
    ['images/uis/lottery/poem', poem],
    ...(['green', 'blue', 'gold'] as const).map((paint, i) => [`images/uis/lottery/tag_${i + 1}`, sign('star', paint, 50)]),
    ['images/common/embellish/icon_zongzhanli', sign('fist', 'red', 40)],
    ['images/common/embellish/icon_guanqia', sign('rock', 'purple', 40)],
    ['images/uis/main/icon_qinmi', sign('heart', 'pink', 40)],
    ['images/uis/daily_sign/day_normal', day('cream')],
    ['images/uis/daily_sign/day_today', day('gold')],
  ]);
}
