// For the windows about shops, customers and trainings.
import { readdirSync, readFileSync } from 'node:fs';
import { banner } from './activityScreens';
import { box, INK, lantern, path, picture, tiles } from './scenery';
import { SHOPS, streetPictures } from './street';
import { PAINTS } from './svg';

const ICONS = 'images/dynamic_icon';
/**
 * The path is relative to the working directory, and a missing file throws.
 */
const read = (name: string): string => readFileSync(`assets/${name}.svg`, 'utf8').trim();
/**
 * Cuts the four characters of ".svg" and keeps what is a number: 12.svg gives 12. Other names
 * become NaN and 0.svg becomes 0; both are falsy, so the empty array takes their place and flatMap
 * drops them.
 */
const idsIn = (folder: string): number[] => readdirSync(`assets/${ICONS}/${folder}`).flatMap((file) => Number(file.slice(0, -4)) || []);

/** Another picture, as large as fits into a square, standing on its lower edge. */
function fitted(inner: string, size: number, x = 0, y = 0): string {
  // The first pair of width and height in the text counts, written as whole numbers in this order.
  // The leading hole skips the whole match. Without a pair the picture is taken to be as large as
  // the square, which gives a scale of 1.
  const [, width, height] = /width="(\d+)" height="(\d+)"/.exec(inner)?.map(Number) ?? [0, size, size];
  // The longer side decides. In a square of 300, a picture of 400 x 200 gets 0.75 and becomes 300
  // x 150, moved down by 150 to stand on the lower edge; one of 200 x 400 becomes 150 x 300, moved
  // right by 75.
  const scale = size / Math.max(width, height);
  return `<g transform="translate(${x + (size - width * scale) / 2} ${y + size - height * scale}) scale(${scale})">${inner.trim()}</g>`;
}

const square = (inner: string, size: number): string => picture(size, size, [fitted(inner, size)]);

/** The frame of a hero's task, with a tab for its quality. */
function taskFrame([light, base, line]: readonly string[]): string {
  // The tab reaches down to 84, 30 below the upper edge of the body, which is drawn after it and
  // hides the overlap.
  return picture(320, 180, [
    `<path d="M4 84V24Q4 4 24 4h170q14 0 20 14l12 36v30z" fill="${base}" stroke="${line}" stroke-width="5"/>`,
    `<path d="M22 14h166" stroke="${light}" stroke-width="5" stroke-linecap="round"/>`,
    `<rect x="4" y="54" width="312" height="122" rx="24" fill="${base}" stroke="${line}" stroke-width="5"/>`,
    '<rect x="13" y="63" width="294" height="104" rx="17" fill="#f9ecd0"/>',
  ]);
}

/**
 * Added to a project's id to get the id of its book: project 12 becomes 60012.
 */
const BOOKS = 60000;
/**
 * The pages lie first and a little lower to the right, so the cover leaves a strip of 6 at the
 * side and 8 below. The project's own icon fills a square of 56 to the right of the spine at x 30.
 */
const book = (projectId: number): string =>
  picture(120, 120, [
    box(22, 16, 84, 98, '#fffaf0', 8, 4),
    box(14, 6, 86, 100, '#3c6fb0', 8, 4),
    `<path d="M30 8v96M16 26h14M16 56h14M16 86h14" stroke="${INK}" stroke-width="3"/>`,
    fitted(read(`${ICONS}/device_project/${projectId}`), 56, 37, 28),
  ]);

const HORN_FRAMES = 4;
/** A horn that calls louder from frame to frame. */
function hornFrames(): string {
  // A frame has as many waves as its index: none in the first, three in the last.
  const frames = Array.from({ length: HORN_FRAMES }, (_, frame) => {
    // Each wave starts 9 higher and is 18 longer than the one before, so they stay centred on y
    // 50: 36 to 64, 27 to 73, 18 to 82.
    const waves = Array.from({ length: frame }, (_, i) => `M${86 + i * 10} ${36 - i * 9}q${8 + i * 4} ${14 + i * 9} 0 ${28 + i * 18}`);
    const horn =
      path('M22 62h14l4 26H27z', '#ab6c3d', 4) + path('M10 38h22l42-22v68L32 62H10z', '#f0664a', 4) + box(70, 12, 10, 76, '#ffd35a', 5, 4);
    // Odd frames sit 3 lower, so the horn shakes when the frames are played in turn. The 124
    // between frames has to match the width of the sheet below.
    return `<g transform="translate(${frame * 124} ${(frame % 2) * 3})">${horn}<path d="${waves.join('')}" fill="none" stroke="#f3842c" stroke-width="5" stroke-linecap="round"/></g>`;
  });
  return picture(HORN_FRAMES * 124, 100, frames);
}

/** The gate under whose roof the sign of the house's rating hangs. */
const ratingStage = (): string =>
  banner(
    620,
    330,
    'blue',
    '',
    box(96, 100, 428, 240, '#f7e3b8') +
      [84, 504].map((x) => box(x, 100, 32, 240, '#c8402c')).join('') +
      tiles('M20 112Q90 96 120 30h380q30 66 100 82z', 20, 600, 30, 112, '#2f8a86') +
      box(108, 18, 404, 18, '#f3b545', 8) +
      [46, 574].map((x) => lantern(x, 136, 0.9)).join(''),
  );

/** Some shops of the street in a row, and the pavement before them. Phones show the middle, wide displays a shop more on either side. */
function promenade(street: Readonly<Record<string, string>>): string {
  // Six squares of 204 at steps of 190, from -77 to 1077, so the outer two are cut by 77 each. A
  // name missing from the street makes fitted throw.
  const houses = ['wenshenguan', 'jiejiting', 'cangshuguan', 'zhuangbeidian', 'jiuba', 'shaokaotan'].map((name, i) =>
    fitted(street[`images/business/street/building/${name}/${name}_node`], 204, -77 + 190 * i, 54),
  );
  // Painted from far to near: sky, hills, pavement, then houses, trees and lamps, and the shade
  // from y 600 down over them. The ids p and f share one document with those of the fitted
  // pictures and must differ from them.
  return picture(1000, 1700, [
    '<defs><pattern id="p" x="5" width="120" height="60" patternUnits="userSpaceOnUse"><path d="M0 30L60 0l60 30-60 30z" fill="#f0dcb4" stroke="#e0c693" stroke-width="3"/></pattern><linearGradient id="f" x2="0" y2="1"><stop stop-color="#7a4a24" stop-opacity="0"/><stop offset="1" stop-color="#7a4a24" stop-opacity=".35"/></linearGradient></defs>',
    '<path d="M0 0h1000v240H0z" fill="#a9dcf2"/><path d="M185 60q4-26 30-20 16-24 44-6 28-6 28 26zM685 44q4-20 24-16 14-20 36-4 22-4 22 20z" fill="#fff"/>',
    path(
      'M-10 250v-70q60-50 125-20 50-46 110-10 60-50 130-6 70-50 150 0 80-46 140 4 70-44 130 0 60-36 110 6 70-40 125 16v80z',
      '#8fd06a',
      4,
    ),
    '<path d="M0 240h1000v1460H0z" fill="#e9cf9f"/><path d="M0 240h1000v1460H0z" fill="url(#p)"/><path d="M0 240h1000v22H0z" fill="#a9824f"/>',
    ...houses,
    ...[330, 665, 1000].flatMap((y, i) =>
      [62, 938].map((x) => fitted(street[`images/business/street/${i % 2 ? 'lamp' : 'tree'}`], 170, x - 85, y)),
    ),
    '<path d="M0 600h1000v1100H0z" fill="url(#f)"/>',
  ]);
}

export function shopScreenPictures(): Record<string, string> {
  // Drawn once, then used for both the shop icons and the promenade.
  const street = streetPictures();
  // The order of the array below, not this one, numbers the frames: rw_1 is green, rw_5 red.
  const { green, blue, purple, orange, red } = PAINTS;
  return Object.fromEntries([
    ...SHOPS.map(({ id, prefix }) => [
      `${ICONS}/building/${id}`,
      square(street[`images/business/street/building/${prefix}/${prefix}_node`], 300),
    ]),
    ...idsIn('device_project').map((id) => [`${ICONS}/res/${BOOKS + id}`, book(id)]),
    ...[green, blue, purple, orange, red].map((paint, i) => [`images/uis/street/street_building_inside/rw_${i + 1}`, taskFrame(paint)]),
    ['images/uis/customer/arrow_add', square(read('images/common/icon/up'), 24)],
    ['images/uis/street/business', promenade(street)],
    ['images/uis/business/rating_stage', ratingStage()],
    ['plist/ui/xuanchuan', hornFrames()],
  ]);
}
