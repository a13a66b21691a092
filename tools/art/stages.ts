// Where somebody or something stands that is about to rise: a hero among his stars, the chiefs, the curator, a shop.
import { sign as plate } from './activityScreens';
import { SIGNS } from './attributes';
import { box, disc, halo, lantern, oval, path, picture, repeat, scatter, stroke, tree } from './scenery';
import { PAINTS, type PaintName } from './svg';

/**
 * Triples of light, base and line colour; below, index 0 is the light and index 1 the base.
 */
const { gold, red } = PAINTS;
/**
 * Works just inside a picture that defines a gradient with the id o: stage does so, and nextStar
 * brings its own.
 */
const GOLD = 'url(#o)';

/** Framed like the posters; the light comes from behind the one it is about. */
function stage(width: number, height: number, paint: PaintName, [x, y]: readonly [number, number], place: string): string {
  // The sky runs from the base colour at the top to the light one at the bottom.
  const [light, base, line] = PAINTS[paint];
  // Sixteen rays at 22.5 degrees close the circle. They start at 0 0 and are moved to the light by
  // their group; 900 is longer than the diagonal of the largest stage here, about 721, so their
  // ends stay outside.
  const ray = (i: number): string => `<path d="M0 0l-28-900h56z" transform="rotate(${i * 22.5})"/>`;
  // The clip lets the parts of a place run past the edges, as many do from x -10. The frame is
  // drawn after the clipped group, so its line keeps its full width and covers the cut.
  return picture(width, height, [
    `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="${base}"/><stop offset="1" stop-color="${light}"/></linearGradient><linearGradient id="o" x2="0" y2="1"><stop stop-color="${gold[0]}"/><stop offset="1" stop-color="${gold[1]}"/></linearGradient><clipPath id="k"><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="22"/></clipPath></defs>`,
    `<g clip-path="url(#k)"><rect width="${width}" height="${height}" fill="url(#s)"/><g fill="#fff" opacity=".16" transform="translate(${x} ${y})">${repeat(16, ray)}</g>${place}</g>`,
    `<rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="22" fill="none" stroke="${line}" stroke-width="6"/>`,
  ]);
}

const sparkles = (count: number, width: number, height: number): string =>
  repeat(count, (i) => {
    // The 50 added for y keeps it from following x. The positions repeat from run to run, so the
    // files stay the same. Sizes go round through 0.6, 0.9, 1.3 and 1.6.
    const [x, y, size] = [scatter(i, width), 12 + scatter(i + 50, height), 0.6 + (i % 4) / 3];
    return `<path d="M0-9q2 7 9 9-7 2-9 9-2-7-9-9 7-2 9-9z" transform="translate(${x} ${y}) scale(${size.toFixed(1)})" fill="#fff" opacity="${0.5 + (i % 3) / 6}"/>`;
  });
/**
 * Takes 32 32 as the middle of a sign and puts it at x y: the fist at 280 86 with size 1.15 is
 * moved by 243.2 and 49.2. The line grows with the size as well.
 */
const sign = (name: keyof typeof SIGNS, x: number, y: number, size: number, fill: string, line = 4): string =>
  path(SIGNS[name], fill, line, `translate(${x - 32 * size} ${y - 32 * size}) scale(${size})`);

/** The hero stands at the left on a disc of stone; beside him there is room for what he can do. */
const stars = (): string =>
  stage(
    630,
    350,
    'purple',
    [140, 160],
    sparkles(18, 280, 270) +
      halo(140, 170, 190, 190, '#fff3b0', 0.8) +
      path('M-10 292h650v70H-10z', '#6a3a9a') +
      '<path d="M0 295h630v14H0z" fill="#fff" opacity=".22"/>' +
      oval(140, 322, 122, 24, '#4a2478', 0, 0.5) +
      path('M34 288v22q0 26 106 26t106-26v-22z', GOLD) +
      oval(140, 288, 106, 25, '#fff3c4') +
      `<ellipse cx="140" cy="288" rx="80" ry="17" fill="none" stroke="${gold[1]}" stroke-width="5"/>`,
  );

/** Six chiefs stand on the ring of their formation, before the sign of the house. */
const CHIEFS = [60, 148, 236, 324, 412, 500] as const;
const power = (): string => {
  // The height of the near half of the ring at x, from the same centre 280 212 and radii 262 and
  // 52 as the ellipse drawn below; change them together. At 60 it gives about 240, at 236 about
  // 263. Beyond 18 to 542 the root is of a negative number and gives NaN.
  const ring = (x: number): number => 212 + 52 * Math.sqrt(1 - ((x - 280) / 262) ** 2);
  // The rod comes last and covers the upper edge of the cloth, which starts at 22 while the rod
  // reaches down to 26.
  const flag = (x: number): string =>
    path(`M${x - 34} 22h68v122l-34-22-34 22z`, red[1]) +
    stroke(`M${x - 22} 34v82M${x + 22} 34v82`, gold[1], 4) +
    sign('fist', x, 72, 0.62, '#ffe9a8', 5) +
    box(x - 42, 14, 84, 12, GOLD, 5, 4);
  // The floor follows the flags and the medal, so it covers the lower part of the light behind
  // them. The second halo lies on the floor under the ring, and the places of the chiefs come last
  // so that the lines of the formation run beneath them.
  return stage(
    560,
    300,
    'orange',
    [280, 92],
    halo(280, 96, 230, 150, '#fff3b0', 0.9) +
      [62, 498].map(flag).join('') +
      disc(280, 84, 68, GOLD, 6) +
      disc(280, 84, 52, red[1], 4) +
      sign('fist', 280, 86, 1.15, '#fff6dc') +
      path('M-10 176h580v140H-10z', '#9a4f2a') +
      stroke('M0 206h560M0 240h560M0 276h560M90 180l-40 120M200 180l-20 120M360 180l20 120M470 180l40 120', '#7a3a1c', 4, 0.5) +
      halo(280, 220, 300, 80, '#ffd35a', 0.9) +
      `<g fill="none" stroke="#fff3b0"><ellipse cx="280" cy="212" rx="262" ry="52" stroke-width="7"/><ellipse cx="280" cy="212" rx="226" ry="38" stroke-width="4" opacity=".7"/><path d="M142 256L280 174l138 82M50 237l368-57M510 237L142 180" stroke-width="4" opacity=".6"/></g>` +
      CHIEFS.map((x) => oval(x, ring(x), 38, 10, '#fff3b0', 3)).join(''),
  );
};

/** Two steps before the gate: on the lower one stands the curator, on the upper one what he wants to reach. */
const steps = (): string => {
  // Runs down to 350, below the sheet of 330, so no lower outline shows. The golden edge is drawn
  // last and juts out by 10 on either side, over the top of the carpet.
  const step = (x: number, top: number, width: number): string =>
    path(`M${x} ${top}h${width}V350H${x}z`, '#d9693c') +
    path(`M${x + 26} ${top}h${width - 52}V350h-${width - 52}z`, red[1], 0) +
    stroke(`M${x + 30} ${top + 20}V350M${x + width - 30} ${top + 20}V350`, gold[1], 5) +
    box(x - 10, top - 8, width + 20, 24, GOLD, 8);
  // The shaft also ends below the sheet, and the capital stands out by 8 on each side. At 14 and
  // 502 the columns are equally far from the edges: 502 + 44 + 14 = 560.
  const column = (x: number): string =>
    box(x, 34, 44, 320, '#fff3d6') + stroke(`M${x + 15} 60v270M${x + 30} 60v270`, '#8a6236', 4, 0.35) + box(x - 8, 22, 60, 22, GOLD, 5);
  // The floor comes after the columns and hides their feet. The upper step, from 290 to 506,
  // precedes the lower one, which ends at 290, so the lower one's edge lies over the joint. Rays
  // and halo share the point 404 116, above the upper step.
  return stage(
    560,
    330,
    'orange',
    [404, 116],
    halo(404, 116, 220, 190, '#fff3b0', 0.9) +
      sparkles(12, 560, 180) +
      [14, 502].map(column).join('') +
      path('M-10 304h580v40H-10z', '#a9562a') +
      step(290, 200, 216) +
      step(62, 250, 228),
  );
};

/** The number of the next level is written on it. */
const nextStar = picture(160, 160, [
  `<defs><linearGradient id="o" x2="0" y2="1"><stop stop-color="${gold[0]}"/><stop offset="1" stop-color="${gold[1]}"/></linearGradient></defs>`,
  path('M80 10l21 44 48 7-35 34 9 49-43-23-43 23 9-49L11 61l48-7z', GOLD, 7),
  stroke('M68 48l-10 16-26 5M80 28l6 13', '#fff', 7, 0.7),
]);

/** A plot of the street on a fine day. */
const plot = (): string =>
  stage(
    580,
    340,
    'blue',
    [290, 190],
    '<path d="M40 92q4-26 30-20 16-24 44-6 28-6 28 26zM440 70q4-20 24-16 14-20 36-4 22-4 22 20z" fill="#fff"/>' +
      path('M-10 290v-96q50-46 110-10 60-50 130-6 70-50 150 0 60-46 110 4 50-40 100-4v112z', '#8fd06a', 4) +
      tree(58, 292, 0.66, '#6fb85a') +
      tree(524, 292, 0.58, '#7cc464') +
      path('M-10 280h600v70H-10z', '#f0dcb4') +
      stroke('M0 306h580M60 284l-34 60M170 284l-18 60M290 284v60M410 284l18 60M520 284l34 60', '#d9bd88', 4) +
      '<path d="M0 283h580v9H0z" fill="#fff" opacity=".6"/>' +
      [106, 474]
        .map((x) => box(x - 4, 178, 8, 120, '#6d4a33', 2, 4) + path(`M${x - 14} 302l6-14h16l6 14z`, '#6d4a33', 4) + lantern(x, 160, 0.8))
        .join(''),
  );

/** What a level raises besides the attributes, which have signs of their own. */
const RAISED: readonly (readonly [name: string, sign: keyof typeof SIGNS, paint: PaintName])[] = [
  ['player/devices', 'tools', 'teal'],
  ['player/hero_level', 'fist', 'red'],
  ['street/gains/level', 'house', 'orange'],
  ['street/gains/coin', 'coin', 'gold'],
  ['street/gains/book', 'book', 'orange'],
  ['street/gains/battery', 'battery', 'green'],
  ['street/gains/soul', 'star', 'blue'],
  ['street/gains/drops', 'star', 'purple'],
  ['street/gains/chance', 'cards', 'pink'],
  ['street/gains/seats', 'people', 'blue'],
  ['street/gains/hours', 'clock', 'purple'],
];

/**
 * Four stages are drawn anew at each call, while the star is made once when the module loads. The
 * names in RAISED are paths below images/uis, and their signs are plates of 64.
 */
export const stagePictures = (): Record<string, string> => ({
  'images/uis/hero/star_stage': stars(),
  'images/uis/hero/power_stage': power(),
  'images/uis/player/level_stage': steps(),
  'images/uis/player/next_star': nextStar,
  'images/uis/street/shop_stage': plot(),
  ...Object.fromEntries(RAISED.map(([name, drawn, paint]) => [`images/uis/${name}`, plate(drawn, paint, 64)])),
});
