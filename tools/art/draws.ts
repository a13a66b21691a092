// Lights, plates and pictures of the screens where heroes and weapons are drawn.

import drawTables from '../../assets/tables/draw';
import { HEROES } from '../../assets/tables/heroes';
import { CDLuckyDraw } from '../../src/data/excel';
import { E_HeroConfigId, E_ResId } from '../../src/shared/enums';
import { belongingIcons } from './belongings';
import { itemIcons } from './items';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** Puts a picture into another one; the key keeps their colours apart. */
export const embed = (picture: string, key: string, x: number, y: number, width: number, height = width): string =>
  picture
    .trim()
    .replace(/id="(\w)"/g, `id="${key}$1"`)
    .replace(/url\(#(\w)\)/g, `url(#${key}$1)`)
    .replace(/<svg [^>]*?width="(\d+)" height="(\d+)"/, `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 0 $1 $2"`);

/**
 * A radial gradient is measured by the box it fills, so on a picture that is not square the light
 * becomes an ellipse. Offset 1 is reached in the middle of each side, and the corners keep the
 * colour of the last stop.
 */
const glow = (width: number, height: number, stops: string, body = ''): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><radialGradient id="a">${stops}</radialGradient></defs><rect width="${width}" height="${height}" fill="url(#a)"/>${body}</svg>\n`;
/**
 * `at` runs from 0 in the middle to 1 at the edge. The stops have to be joined in rising order, as
 * SVG raises an offset that is smaller than the one before it.
 */
const stop = (at: number, colour: string, opacity: number): string =>
  `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`;

/** Across the whole screen, fading towards both ends. */
const ribbon = `<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="170"><defs><linearGradient id="a"><stop stop-color="#fff" stop-opacity=".1"/><stop offset=".3" stop-color="#d9d2f2" stop-opacity=".75"/><stop offset=".7" stop-color="#d9d2f2" stop-opacity=".75"/><stop offset="1" stop-color="#fff" stop-opacity=".1"/></linearGradient></defs><path d="M0 10h1000v150H0z" fill="url(#a)"/><path d="M0 10h1000M0 160h1000" stroke="#fff" stroke-opacity=".8" stroke-width="4"/></svg>\n`;

/**
 * The third colour of a paint is its outline. The number in the file name comes from the order of
 * the paints in `drawPictures`, green 1 to orange 4, so reordering them there changes which plate
 * a name shows.
 */
const plate = (paint: PaintName): string => {
  const line = PAINTS[paint][2];
  return svg(
    400,
    110,
    [paint],
    `${shape('url(#a)', line, 'M6 14h388l-34 82H6z', 6)}<path d="M14 24h362" stroke="#fff" stroke-opacity=".6" stroke-width="6"/>`,
  );
};

/**
 * The place in the list of paints gives the gradient its letter: silver is `a`, orange is `b`.
 * Swapping the two names would swap the fills but not the outlines, which are chosen by name.
 */
const beacon = svg(
  200,
  200,
  ['silver', 'orange'],
  `${shape('url(#a)', PAINTS.silver[2], 'M84 96h32l26 88H58z', 6)}${shape('url(#b)', PAINTS.orange[2], 'M40 30q60 90 120 0-8 74-60 74T40 30z', 6)}<circle cx="100" cy="56" r="16" fill="#fff3b0" stroke="${PAINTS.orange[2]}" stroke-width="5"/>`,
);
const matrix = svg(
  220,
  220,
  ['blue', 'gold'],
  `${shape('url(#a)', PAINTS.blue[2], 'M110 10l86 50v100l-86 50-86-50V60z', 7)}${shape('url(#b)', PAINTS.gold[2], 'M100 50h20v86h20v16h-20v22h-20v-22H80v-16h20z', 5)}`,
);
/**
 * The roof comes after the wall and reaches down to 48, so it covers the wall's upper edge at 46.
 */
const school = svg(
  100,
  100,
  ['cream', 'red'],
  `${shape('url(#a)', PAINTS.cream[2], 'M16 46h68v42H16z', 5)}${shape('url(#b)', PAINTS.red[2], 'M6 48l44-36 44 36z', 5)}${shape('#7a4320', '#3c1c0a', 'M42 88V62h16v26z', 4)}`,
);
const choice = svg(
  96,
  96,
  ['gold', 'red'],
  `${shape('url(#a)', PAINTS.gold[2], 'M48 6l12 26 28 4-20 20 5 28-25-14-25 14 5-28L8 36l28-4z', 5)}${shape('url(#b)', PAINTS.red[2], 'M40 44l7 8 14-16 6 6-20 22-14-13z', 3)}`,
);
/** A present in front of what it holds. */
const offer = (thing: string): string =>
  svg(
    96,
    96,
    ['red', 'gold'],
    `${embed(thing, 'x', 16, 0, 64)}${shape('url(#a)', PAINTS.red[2], 'M12 54h72v34H12z', 4)}${shape('url(#b)', PAINTS.gold[2], 'M42 54h12v34H42z', 3)}`,
  );

// ---- the parties ----

interface Party {
  /**
   * Becomes part of three file names: `bg_`, `title_` and `pic_` followed by a 1.
   */
  readonly key: string;
  readonly title: string;
  readonly paint: PaintName;
  /**
   * Picks the rows of `up` by their `raffleGrop` and names the banner. The value 401 also decides
   * that rewards are heroes; with any other they are looked up as weapons.
   */
  readonly pool: number;
}
const PARTIES: readonly Party[] = [
  { key: 'gdsy', title: '格斗盛宴', paint: 'red', pool: 401 },
  { key: 'wqsy', title: '武器盛宴', paint: 'blue', pool: 451 },
];
/**
 * Rows of all entries for this table are joined in their order, which matters because the adverts
 * show only the first few. The cast is not checked by the compiler, so a renamed column would show
 * up here only as an empty list.
 */
const up = drawTables
  .filter(({ table }) => table === CDLuckyDraw)
  .flatMap(({ rows }) => rows as unknown as readonly { raffleGrop: number; isUp: number; rewardId: number }[])
  .filter(({ isUp }) => isUp > 0);

/** Festive lights above a stage. */
function hall(paint: PaintName): string {
  const [light, base, line] = PAINTS[paint];
  // All four beams start from one point 80 above the picture and are turned around it, so their
  // common tip stays out of sight.
  const beams = [-34, -12, 12, 34].map((angle) => `<path d="M375-80l-120 1300h240z" transform="rotate(${angle} 375 -80)"/>`).join('');
  const bulbs = Array.from({ length: 16 }, (_, i) => {
    // The bulbs follow the cord, which is drawn apart as a curve from 130 with its control point
    // 120 lower. Such a curve sinks by half of that in the middle, to 190, and the sine also
    // reaches 130 + 60. If one is changed, the other has to follow.
    const y = 130 + Math.sin((i / 15) * Math.PI) * 60;
    return `<circle cx="${i * 50}" cy="${y}" r="11" fill="${i % 2 ? '#ffe27a' : '#fff'}" stroke="${line}" stroke-width="4"/>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="${line}"/><stop offset=".6" stop-color="${base}"/><stop offset="1" stop-color="${line}"/></linearGradient></defs><rect width="750" height="1334" fill="url(#a)"/><g fill="${light}" opacity=".16">${beams}</g><path d="M0 130q375 120 750 0" fill="none" stroke="${line}" stroke-width="5"/>${bulbs.join('')}<ellipse cx="375" cy="930" rx="420" ry="120" fill="${light}" opacity=".28"/></svg>\n`;
}
const partyTitle = ({ title, paint }: Party): string => svg(420, 110, [], word(title, 210, 82, 76, '#fff6d0', PAINTS[paint][2], 14));
const partyTip = ({ paint }: Party): string =>
  svg(
    300,
    64,
    [paint],
    `${shape('url(#a)', PAINTS[paint][2], 'M4 8h292l-20 24 20 24H4l20-24z', 4)}${word('限时概率提升', 150, 42, 28, '#fff', PAINTS[paint][2], 6)}`,
  );

/** What lies behind a figure and looks out around it, so that it stands off from any ground. */
const edged = (figure: string): string =>
  figure
    .replaceAll('<svg ', '<svg overflow="visible" ')
    .replace(/(fill|stroke)="(?!none)[^"]*"/g, '$1="#fff3d6"')
    .replace(/stroke-width="([\d.]+)"/g, (_, width: string) => `stroke-width="${Number(width) + 14}"`);

/** Wide entrance in the hall of activities, and the poster over the mansion. */
function advert(width: number, height: number, paint: PaintName, title: string, things: readonly string[]): string {
  const [light, base, line] = PAINTS[paint];
  // Things are limited by the height and by their share of the width, whichever is smaller. The
  // banner of 700 by 204 with a title and three things gives min(183.6, 144.7) × 0.75, about
  // 108.5. `Math.max` avoids dividing by zero when there is nothing to show.
  const size = Math.min(height * 0.9, (width * (title ? 0.62 : 0.96)) / Math.max(things.length, 1)) * (title ? 0.75 : 1);
  // With a title the row ends at 98% of the width, leaving the left side to the words; without one
  // it is centred. Two things on the poster 600 wide measure 288 each and start at 12.
  const left = title ? width * 0.98 - size * things.length : (width - size * things.length) / 2;
  // Each thing needs its own letter, or the gradients of one would colour another. There are three
  // letters, so callers pass at most three things. The box is 1.1 times as high as wide and ends
  // at the bottom edge.
  const shown = things.map((thing, i) => embed(thing, 'pqr'[i], left + i * size, height - size * 1.1, size, size * 1.1));
  // Sixteen rays at 22.5 degrees close the full circle. Their centre moves to the right with the
  // things when there is a title.
  const rays = Array.from(
    { length: 16 },
    (_, i) => `<path d="M0 0l-40-900h80z" transform="translate(${width * (title ? 0.66 : 0.5)} ${height * 0.6}) rotate(${i * 22.5})"/>`,
  );
  // The frame is drawn outside the clipped group, as the clip would cut off the outer half of its
  // line. An empty title yields an empty string, so nothing is written.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><linearGradient id="g"><stop stop-color="${base}"/><stop offset="1" stop-color="${light}"/></linearGradient><clipPath id="k"><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26"/></clipPath></defs><g clip-path="url(#k)"><rect width="${width}" height="${height}" fill="url(#g)"/><g fill="#fff" opacity=".18">${rays.join('')}</g>${shown.join('')}</g><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="26" fill="none" stroke="${line}" stroke-width="7"/>${title && word(title, width * 0.28, height * 0.56, 54, '#fffbe6', line, 11)}</svg>\n`;
}

// ---- the wheel ----

const wheel = (size: number): string => {
  const half = size / 2;
  // The right corner of the sector that points straight up, half of 45 degrees from the vertical,
  // on a circle 8 inside the edge. For a size of 580 it is about (397.9, 29.5).
  const [x, y] = [half + (half - 8) * Math.sin(Math.PI / 8), half - (half - 8) * Math.cos(Math.PI / 8)];
  // The left corner is the right one mirrored, `size - x`, about 182.1 for 580.
  const sector = `M${half} ${half}L${size - x} ${y}A${half - 8} ${half - 8} 0 0 1 ${x} ${y}z`;
  // Sector 0 is centred at the top, not beginning there, and the others follow clockwise. Two
  // colours can alternate all the way round because eight is even.
  const sectors = Array.from(
    { length: 8 },
    (_, i) =>
      `<path d="${sector}" fill="${i % 2 ? '#fff1cf' : '#ffc861'}" stroke="#8f5210" stroke-width="4" transform="rotate(${i * 45} ${half} ${half})"/>`,
  );
  return svg(
    size,
    size,
    [],
    `${sectors.join('')}<circle cx="${half}" cy="${half}" r="${half - 8}" fill="none" stroke="#8f5210" stroke-width="8"/>`,
  );
};
/**
 * The seven sockets are one circle turned by steps of 360 / 7, about 51.4 degrees. Their distance
 * of 312 from the middle lies halfway between the inner disc, 292, and the rim, 332.
 */
const ring = svg(
  680,
  680,
  ['red'],
  `<circle cx="340" cy="340" r="332" fill="url(#a)" stroke="${PAINTS.red[2]}" stroke-width="10"/><circle cx="340" cy="340" r="292" fill="#7a2d0c"/>${[0, 1, 2, 3, 4, 5, 6].map((i) => `<circle cx="340" cy="28" r="13" fill="#c98a4a" stroke="${PAINTS.red[2]}" stroke-width="4" transform="rotate(${(i * 360) / 7} 340 340)"/>`).join('')}`,
);
/**
 * The bright core has the same radius, 13, as a socket of `ring`, so at equal scale it fills one
 * exactly while the glow reaches beyond it.
 */
const light = svg(
  44,
  44,
  [],
  '<circle cx="22" cy="22" r="21" fill="#ffe27a" opacity=".45"/><circle cx="22" cy="22" r="13" fill="#fffbe0"/>',
);
/**
 * The hub is at (60, 92), not in the middle of the picture, which matters wherever this is placed
 * or turned. In `turntable` it is shrunk to 56 by 70, which puts the hub at about (100, 93).
 */
const pointer = svg(
  120,
  150,
  ['red', 'gold'],
  `${shape('url(#a)', PAINTS.red[2], 'M60 4l30 60H30z', 6)}<circle cx="60" cy="92" r="50" fill="url(#a)" stroke="${PAINTS.red[2]}" stroke-width="6"/><circle cx="60" cy="92" r="32" fill="url(#b)" stroke="${PAINTS.gold[2]}" stroke-width="5"/>`,
);

/** All of it, small. */
export const turntable = svg(
  200,
  200,
  [],
  embed(ring, 'r', 4, 4, 192) + embed(wheel(580), 'w', 22, 22, 156) + embed(pointer, 'p', 72, 50, 56, 70),
);

/**
 * Collects pairs of a path and a picture. Only the first list goes through the `map` that adds the
 * `draw_card` folder; the lists given to `concat` bring their full paths. A path that occurs twice
 * would keep the later picture.
 */
export function drawPictures(): Record<string, string> {
  const things = belongingIcons();
  const items = itemIcons();
  // An id without a picture gives undefined despite the declared type, and `embed` then throws on
  // `trim`.
  const hero = (id: number): string => things[`hero_drawing/${id}`];
  const weapon = (id: number): string => things[`weapon/${id}`];
  // Used for the fixed pairs at the end. Their number starts at 2, so they do not replace
  // `pic_hero_1`, the poster made from pool 401.
  const H = E_HeroConfigId;
  return Object.fromEntries(
    [
      ...Object.entries({ ribbon, beacon, matrix, school, choice }),
      ['flash', glow(750, 1334, stop(0, '#fff', 1) + stop(0.5, '#fff7d6', 0.85) + stop(1, '#ffd86a', 0.5))],
      ['ground_light', glow(420, 110, stop(0, '#fff', 0.95) + stop(0.5, '#ffe9a0', 0.55) + stop(1, '#ffd86a', 0))],
      ['wave', glow(520, 520, stop(0, '#fff', 0) + stop(0.72, '#fff', 0.1) + stop(0.86, '#fff', 0.85) + stop(1, '#fff', 0))],
      ...(['green', 'blue', 'purple', 'orange'] as const).map((paint, i) => [`plate_name_${i + 1}`, plate(paint)]),
    ]
      .map(([name, drawn]) => [`images/uis/draw_card/${name}`, drawn])
      .concat(
        [E_ResId.DrawCoupon, E_ResId.DrawWeapon, E_ResId.Coin, E_ResId.Book, E_ResId.EnergyShards].map((id) => [
          `images/uis/main/limit_gift/a_${id}`,
          offer(items[`res/${id}`]),
        ]),
        Object.keys(things).flatMap((name) => {
          // Keeps the keys made of `weapon/` and digits alone, and gives undefined for the rest,
          // such as those of heroes, which then add no entry.
          const id = /^weapon\/(\d+)$/.exec(name)?.[1];
          return id ? [[`images/dynamic_icon/weapon_show/${id}`, svg(480, 480, [], embed(weapon(Number(id)), 'w', 0, 0, 480))]] : [];
        }),
        Object.entries({ wheel: wheel(580), ring, light, pointer }).map(([name, drawn]) => [`images/uis/turntable/${name}`, drawn]),
        PARTIES.flatMap((party) => [
          [`images/uis/draw_party/bg_${party.key}`, hall(party.paint)],
          [`images/uis/draw_party/title_${party.key}`, partyTitle(party)],
          [`images/uis/draw_party/pic_${party.key}1`, partyTip(party)],
        ]),
        PARTIES.flatMap(({ pool, paint, title }) => {
          // The same `rewardId` column holds hero ids in one pool and weapon ids in the other, so
          // this has to choose the lookup.
          const isHero = pool === 401;
          // Table order decides who is seen: the banner takes the first three and the poster the
          // first two. A pool without raised rows still gets both, only without figures.
          const shown = up.filter(({ raffleGrop }) => raffleGrop === pool).map(({ rewardId }) => (isHero ? hero : weapon)(rewardId));
          return [
            [`images/dynamic_icon/draw_party/${pool}`, advert(700, 204, paint, title, shown.slice(0, 3))],
            // The poster of all guests who have none of their own.
            [`images/uis/draw_party/pic_${isHero ? 'hero' : 'weapon'}_1`, advert(600, 440, isHero ? 'red' : 'blue', '', shown.slice(0, 2))],
          ];
        }),
        HEROES.flatMap(({ id, name }) => [
          [
            `images/dynamic_icon/draw_party_hero/${id}`,
            // Its edge needs room on all sides.
            svg(320, 400, [], edged(embed(hero(id), 'g', 12, 30, 296, 370)) + embed(hero(id), 'h', 12, 30, 296, 370)),
          ],
          [
            `images/dynamic_icon/draw_party_hero/${id}_name`,
            svg(
              200,
              60,
              ['red'],
              `${shape('url(#a)', PAINTS.red[2], 'M4 6h192l-12 24 12 24H4l12-24z', 4)}${word(name, 100, 41, 30, '#fff', PAINTS.red[2], 6)}`,
            ),
          ],
        ]),
        [
          [H.NvWa, H.FuXi],
          [H.YaDianNa, H.SunWuKong],
        ].map((pair, i) => [`images/uis/draw_party/pic_hero_${i + 2}`, advert(600, 440, 'red', '', pair.map(hero))]),
      ),
  );
}
