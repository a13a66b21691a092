// What moves in the street, and its lights at night.
import { FIRE, flame, ICE, n, rising, spot, strip } from './brushes';
import { atlasFiles } from './monsters';
import { box, disc, filesIn, halo, INK, oval, path, picture, repeat, stroke } from './scenery';
import { SHOPS, SHOWS } from './street';

const SKIN = '#ffd2aa';
const RED = '#e4553d';
const METAL = '#aebfce';
/** The overlays of the night lie so far above the middle of the street. */
const MASK_Y = 125;

/** Somebody of 60 × 90. */
const person = (shirt: string, hat: string): string =>
  box(17, 66, 11, 21, '#3a4a6a', 3, 3) +
  box(32, 66, 11, 21, '#3a4a6a', 3, 3) +
  box(13, 38, 34, 34, shirt, 10, 3) +
  disc(30, 24, 18, SKIN, 3) +
  disc(25, 27, 2, INK, 0) +
  disc(37, 27, 2, INK, 0) +
  path('M11 20a19 17 0 0 1 38 0z', hat, 3);

const craft = (turn: number): string =>
  picture(340, 280, [
    `<g transform="translate(170 140) rotate(${turn})">${path('M-40-20l-70-78h40l100 78zM-40 20l-70 78h40L30 20z', '#5f87b8')}${path('M-120-24H70q70 8 84 24-14 16-84 24h-190z', '#f4f7fb')}${oval(76, 0, 34, 13, '#7fd3ea')}${stroke('M-100 0h120', RED, 9)}${box(-130, -100, 60, 24, METAL, 10)}${box(-130, 76, 60, 24, METAL, 10)}</g>`,
  ]);

const PIECES = {
  glow: picture(200, 200, [halo(100, 100, 100, 100, '#ffffff', 0.6)]),
  flash: picture(150, 150, [halo(75, 75, 75, 75, '#fffbe0', 1), path('M75 15l9 51 51 9-51 9-9 51-9-51-51-9 51-9z', '#fff', 0)]),
  shadow: picture(70, 24, [oval(35, 12, 33, 10, INK, 0, 0.4)]),
  dish: picture(64, 70, [
    box(28, 36, 8, 32, METAL, 2, 3),
    path('M8 10q-6 40 46 34z', '#f4f7fb', 4),
    stroke('M30 28l16-16', INK, 3),
    disc(47, 11, 4, RED, 2),
  ]),
  pod: picture(60, 56, [stroke('M30 20V4', INK, 3), path('M6 52a24 32 0 0 1 48 0z', METAL, 4), disc(30, 38, 8, '#7fd3ea', 3)]),
  wave: picture(44, 18, [stroke('M4 14q18-18 36 0', '#43e0d0', 4)]),
  car: picture(130, 66, [
    path('M34 28q6-24 32-24t32 24z', '#bfeaf4', 4),
    path('M6 40q0-14 24-14h72q22 2 22 16t-20 16H24Q6 58 6 40z', '#f3b545', 4),
  ]),
  mechanic: picture(60, 90, [person('#5f87b8', '#f3b545')]),
  visor: picture(38, 24, [box(2, 2, 34, 20, '#4d566e', 6, 3), box(9, 8, 20, 7, '#7fd3ea', 2, 0)]),
  torch: picture(44, 14, [box(2, 4, 22, 6, METAL, 2, 2), box(20, 2, 22, 10, '#5f87b8', 5, 2)]),
  cook: picture(60, 90, [person('#fffaf0', '#fffaf0')]),
  fan: picture(34, 46, [stroke('M26 44L18 24', INK, 4), disc(16, 16, 13, '#ffd35a', 3)]),
  grill: picture(110, 54, [
    stroke('M20 26l-8 26M90 26l8 26', INK, 5),
    box(4, 8, 102, 22, '#4d566e', 6, 4),
    stroke('M14 12h82', '#ff7a3c', 6),
  ]),
  tongs: picture(40, 14, [stroke('M6 7l30-4M6 7l30 4', METAL, 3), disc(6, 7, 5, SKIN, 2)]),
  skewer: picture(18, 50, [
    stroke('M9 2v46', '#9a6238', 3),
    repeat(3, (i) => box(3, 5 + 11 * i, 12, 10, i % 2 ? '#5dbb43' : '#b5502a', 4, 2)),
  ]),
  cocktail: picture(60, 76, [stroke('M30 36v32M16 70h28', INK, 5), path('M4 8h52L30 40z', '#ff9ae0', 4), disc(46, 9, 7, '#ffe06a', 3)]),
  ribbon: picture(120, 26, [
    '<path d="M0 0h120v26H0z" fill="#3a3047"/>',
    repeat(
      4,
      (i) =>
        `<path d="${i % 2 ? 'M0-9l3 6 7 1-5 4 1 7-6-3-6 3 1-7-5-4 7-1z' : 'M0 9q-14-10-7-16 4-3 7 2 3-5 7-2 7 6-7 16z'}" transform="translate(${15 + 30 * i} 13)" fill="${i % 2 ? '#ffe06a' : '#ff8fa8'}"/>`,
    ),
  ]),
  sleeper: picture(70, 40, [
    oval(30, 24, 26, 13, '#f3a53c', 3),
    path('M42 14l2-11 8 7 10-6 2 12q4 18-12 18T42 14z', '#f3a53c', 3),
    stroke('M47 22h5M57 22h5', INK, 2),
  ]),
  z: picture(24, 24, [stroke('M5 5h14L5 19h14', '#3c86c9', 4)]),
  drinks: picture(64, 104, [
    // It hovers.
    repeat(2, (i) => path(`M${12 + 25 * i} 90h15l-4 8-3.500 6-3.500-6z`, '#7fe0ff', 2) + box(11 + 25 * i, 84, 17, 9, '#4d566e', 3, 3)),
    box(6, 4, 52, 80, RED, 8, 4),
    box(13, 12, 38, 46, '#bfeaf4', 4, 3),
    repeat(3, (i) => box(17 + 11 * i, 26, 8, 20, ['#ffe06a', '#5dbb43', '#fff'][i], 2, 2)),
    box(18, 68, 28, 10, '#4d566e', 3, 2),
  ]),
  robot: picture(70, 80, [
    disc(30, 68, 9, '#4d566e', 3),
    box(14, 34, 32, 30, METAL, 8, 3),
    box(10, 8, 40, 28, '#f4f7fb', 10, 3),
    disc(28, 22, 3, '#3c86c9', 0),
    disc(40, 22, 3, '#3c86c9', 0),
    repeat(3, (i) => box(42, 50 - 8 * i, 24, 8, [RED, '#5dbb43', '#ffe06a'][i], 2, 2)),
  ]),
  train: picture(340, 120, [
    halo(170, 102, 160, 16, '#7fe0ff', 0.9),
    path('M8 30q0-18 20-18h220q70 8 84 60-4 22-30 22H28Q8 94 8 76z', '#f4f7fb'),
    stroke('M14 74h308', RED, 9),
    repeat(4, (i) => box(28 + 54 * i, 28, 40, 28, '#7fd3ea', 7, 3)),
    path('M250 28q42 6 56 30h-56z', '#7fd3ea', 3),
  ]),
  player: picture(120, 180, [`<g transform="scale(2)">${person('#f08a35', '#3a3047')}</g>`]),
  player_hand: picture(24, 64, [box(3, 3, 18, 58, SKIN, 9, 5)]),
  ball: picture(48, 48, [disc(24, 24, 20, '#f08a35'), stroke('M5 22q19 10 38 0M24 4v40', INK, 3)]),
  hole: picture(70, 130, [
    halo(35, 65, 35, 65, '#c06bf0', 0.9),
    oval(35, 65, 20, 48, '#2a2350', 0),
    stroke('M35 30q16 30 0 56-10-16 0-30', '#c8b6ff', 4),
  ]),
  boy: picture(60, 90, [person('#35b89c', RED)]),
  board: picture(80, 26, [path('M4 6q6 8 16 8h40q10 0 16-8', 'none', 7), disc(24, 20, 4, '#fff', 2), disc(56, 20, 4, '#fff', 2)]),
  beam: picture(240, 300, [
    '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#9fe4ff" stop-opacity="0"/><stop offset="1" stop-color="#9fe4ff" stop-opacity=".7"/></linearGradient><path d="M0 0h240L132 300h-24z" fill="url(#a)"/>',
  ]),
  spot: picture(110, 260, [
    '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff" stop-opacity=".75"/></linearGradient><path d="M0 0h110L60 260H50z" fill="url(#a)"/>',
  ]),
  aircraft_1: craft(-29),
  aircraft_2: craft(151),
  aircraft_shadow: picture(240, 200, [
    `<path d="M-110-22l60 2-40-66h36l80 66q90 6 110 20-20 14-110 20l-80 66h-36l40-66-60 2z" transform="translate(110 100) rotate(-29) scale(.8)" fill="${INK}" fill-opacity=".2"/>`,
  ]),
};

const HOLOGRAMS = [
  'M50 30v40l-22 40M50 70l26 16 4 26M14 36l36 10 40-18',
  'M50 30v44l-8 38M50 70l44-18M20 60l30-16 22 14',
  'M50 30v42L18 96h64L50 72M16 20l34 28 34-28',
].map((limbs) =>
  picture(100, 120, [halo(50, 60, 50, 60, '#7fe0ff', 0.6), stroke(limbs, '#e6fbff', 9), '<circle cx="50" cy="17" r="13" fill="#e6fbff"/>']),
);

function nightMask(): string {
  const fronts = SHOPS.flatMap(({ id, x, y }) => [
    `  lock_${id} @${x},${y + 70 - MASK_Y} off sprite`,
    `  unlock_${id} @${x},${y + 110 - MASK_Y} off sprite`,
  ]);
  const dark = '  dark 1900x2400 color=#081268 opacity=145 sprite:images/business/weather/veil';
  return ['// The night over the street. tools/art/streetShows.ts writes it.', 'night_mask', dark, ...fronts, ''].join('\n');
}

export function streetShowFiles(): Record<string, string> {
  const fronts = SHOPS.flatMap(({ id, width, height, roof }) => [
    [
      `unlock_${id}`,
      picture(width + 120, height + 120, [
        halo(width / 2 + 60, height / 2 + 110, width / 2 + 60, height / 2, '#ffd27a', 0.6),
        halo(width / 2 + 60, 90, 80, 80, roof, 0.6),
      ]),
    ],
    [`lock_${id}`, picture(width, 200, [halo(width / 2, 100, width / 2, 100, '#10164a', 0.4)])],
  ]);
  const arcade = strip(
    [70, 40],
    (turn) =>
      box(-46, -42, 92, 84, '#2a2350', 14, 6) +
      repeat(4, (i) => spot(20 * i - 30, 16 * Math.sin(2 * Math.PI * (turn + i / 4)), 9, ['#ffe06a', '#43e0d0', '#ff8fa8', '#fff'][i])),
    4,
  );
  const fire = strip(110, (turn) => flame(0, 0, 1.3 + 0.3 * Math.sin(2 * Math.PI * turn), 0, ICE).replace('rotate(0)', 'rotate(-119)'), 4);
  const fumes = strip(
    [180, 220],
    (turn) =>
      rising((size) => spot(0, 0, 16 * size, '#fff', ' fill-opacity=".7"'), 4)(turn) +
      `<g opacity="${n(0.6 + 0.4 * turn)}">${flame(0, 36, 0.7, 6 * turn, FIRE)}</g>`,
  );
  return {
    ...filesIn(SHOWS, PIECES),
    ...filesIn('images/business/night_effect', Object.fromEntries(fronts)),
    ...filesIn('images/dynamic_icon/bookstore_show', Object.fromEntries(HOLOGRAMS.map((drawn, i) => [`action_${i + 1}`, drawn]))),
    ...Object.fromEntries([
      ...atlasFiles('plist/building/arcade_anime', arcade),
      ...atlasFiles('plist/building/shao_kao', fumes),
      ...atlasFiles('plist/street_prop/aircraft_fire', fire),
    ]),
    'prefabs/business/street/night_mask.ui': nightMask(),
  };
}
