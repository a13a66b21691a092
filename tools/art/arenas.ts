// Grounds with onlookers: the five of the campaign and the two of the arena, with the people around them.
import { disc, INK, path, picture } from './scenery';

const FLOORS = [
  ['#c98d5a', '#b57a49', '#f6d9a8'],
  ['#7aa386', '#6a9377', '#e7f5d8'],
  ['#8a7fb8', '#796ea8', '#ece4ff'],
  ['#b8745f', '#a5634f', '#ffe0cf'],
  ['#6f8fb0', '#5f7fa0', '#dff1ff'],
] as const;
const HALF_WIDTH = 800;
const HALF_HEIGHT = 1200;
const LOOKS = 6;
const SHIRTS = ['#e4553d', '#3f9fe8', '#f5ab2e', '#5dbb43', '#a868e6', '#35b89c'];
const HAIRS = ['#3a3047', '#98482a', '#e8c36a', '#4a1d0e', '#7a6f8a', '#2c2340'];

/** Planks around a ring, at half size. */
function floor([base, dark, line]: (typeof FLOORS)[number]): string {
  const planks = Array.from(
    { length: 24 },
    (_, i) => `M0 ${i * 50}h800M${(i % 2) * 130 + 60} ${i * 50}v50M${(i % 2) * 90 + 420} ${i * 50}v50`,
  );
  return picture(HALF_WIDTH, HALF_HEIGHT, [
    `<path d="M0 0h800v1200H0z" fill="${base}"/><path d="${planks.join('')}" stroke="${dark}" stroke-width="4" fill="none"/>`,
    `<circle cx="400" cy="600" r="330" fill="none" stroke="${line}" stroke-opacity=".5" stroke-width="10"/><path d="M70 600h660" stroke="${line}" stroke-opacity=".35" stroke-width="8"/><circle cx="400" cy="600" r="70" fill="none" stroke="${line}" stroke-opacity=".5" stroke-width="8"/>`,
  ]);
}

const fan = (i: number): string =>
  picture(90, 120, [
    path(`M12 118q0-48 33-48t33 48z`, SHIRTS[i]),
    path(i % 2 ? 'M14 84L4 44M76 84L86 44' : 'M16 88l-8 24M74 88l8 24', 'none', 12),
    disc(45, 42, 28, '#ffd2aa'),
    path('M17 40Q16 10 45 10t28 30q-14-14-28-14T17 40z', HAIRS[i]),
    disc(36, 44, 3, INK, 0),
    disc(55, 44, 3, INK, 0),
    path('M38 55q8 8 15 0', i % 2 ? '#e4553d' : 'none', 3),
  ]);

const bubble = (body: string): string =>
  picture(90, 64, [path('M10 6h70q6 0 6 6v26q0 6-6 6H50L40 58l-4-14H10q-6 0-6-6V12q0-6 6-6z', '#fffdf3', 4), body]);
const note = (i: number): string => picture(40, 44, [path('M14 34V10l18-6v24M14 34a6 5 0 1 1-.1-.1M32 28a6 5 0 1 1-.1-.1', SHIRTS[i], 4)]);

export const arenaPictures = (): Record<string, string> => {
  const at = (name: string): string => `images/battle/map/${name}`;
  return Object.fromEntries([
    ...FLOORS.map((colours, i) => [at(`big_bg/${i + 1}`), floor(colours)]),
    ...Array.from({ length: LOOKS }, (_, i) => [at(`onlooker/fan_man_${i + 1}`), fan(i)]),
    ...Array.from({ length: 5 }, (_, i) => [at(`atmosphere/music (${i + 1})`), note(i)]),
    [
      at('atmosphere/call_out'),
      bubble(`<path d="M30 14v14M45 14v14M60 14v14M30 36v1M45 36v1M60 36v1" stroke="#e4553d" stroke-width="6" stroke-linecap="round"/>`),
    ],
    [at('atmosphere/cheer'), picture(90, 70, [path('M66 66V4', 'none', 6), path('M66 6L8 16l18 12L8 42l58-4z', '#f5ab2e', 4)])],
    [
      at('deco/car'),
      picture(190, 120, [
        path('M16 70q0-40 40-40h76q42 0 44 40z', '#e4553d'),
        path('M58 36h30v30H36q4-26 22-30zM98 36h30q20 6 24 30H98z', '#c2efff'),
        path('M10 70h172q0 26-20 26H30Q10 96 10 70z', '#f5ab2e'),
        path('M40 104h36M110 104h40', 'none', 8),
      ]),
    ],
    [
      at('deco/light'),
      `<svg xmlns="http://www.w3.org/2000/svg" width="220" height="700"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#fff3b0" stop-opacity=".6"/><stop offset="1" stop-color="#fff3b0" stop-opacity="0"/></linearGradient></defs><path d="M96 0h28l96 700H0z" fill="url(#a)"/></svg>\n`,
    ],
  ]);
};

type Person = readonly [x: number, y: number];
/** Rows of people on one side, the nearer ones in front; some of them do something. */
function people(side: string, places: readonly Person[], shift = 0): string {
  const habit = ['call_out', 'cheer', 'music'];
  const row = places.map(([x, y], i) => {
    const name = i % 4 === 2 ? habit[((i >> 2) + shift) % habit.length] : 'fan';
    return `    ${name} 90x120 @${x},${y} sprite:images/battle/map/onlooker/fan_man_${1 + ((i * 5 + shift) % LOOKS)}`;
  });
  return `  ${side}\n${row.join('\n')}`;
}
const along = (count: number, place: (share: number, i: number) => Person): Person[] =>
  Array.from({ length: count }, (_, i) => place(i / (count - 1), i));

function ground(number: number): string {
  const edge = HALF_WIDTH + 30;
  const across = (y: number) => along(18, (share, i) => [Math.round((share - 0.5) * 2 * HALF_WIDTH), y + (i % 2) * 34]);
  const up = (x: number) => along(20, (share, i) => [x + (i % 2) * 40 * Math.sign(x), Math.round((0.5 - share) * 2 * (HALF_HEIGHT - 80))]);
  const groups = [
    people('right', up(edge), number),
    people('left', up(-edge), number + 1),
    people('down', across(-HALF_HEIGHT - 40), number + 2),
    people('up', across(HALF_HEIGHT + 40), number + 3),
  ];
  return `// Made by tools/art/arenas.ts.\nmap_${number} ${2 * HALF_WIDTH}x${2 * HALF_HEIGHT}\n  bg ${2 * HALF_WIDTH}x${2 * HALF_HEIGHT} sprite\n${groups.join('\n')}\n`;
}

const HALL = `// The hall of the arena: its crowd moves past. Made by tools/art/arenas.ts.
pvp_map_1 750x1334 fill
  floor 860x1900 sprite:images/battle/map/big_bg/1
  scroll_layer 3200x160 @-800,560
${along(36, (share, i) => [Math.round((share - 0.5) * 3200), (i % 2) * 30])
  .map(([x, y], i) => `    fan 90x120 @${x},${y} sprite:images/battle/map/onlooker/fan_man_${1 + (i % LOOKS)}`)
  .join('\n')}
  mask_bg
  cover
`;
const STAGE = `// The stage for the best: lights swing over it. Made by tools/art/arenas.ts.
pvp_map_2 750x1334 fill
  floor 860x1900 sprite:images/battle/map/big_bg/3
  hand_light_bg
${[-280, -140, 0, 140, 280].map((x) => `    spot 60x60 @${x},-600\n      glow 90x90 sprite:images/battle/ui/skill_light`).join('\n')}
  light_bg
${[-260, -90, 90, 260].map((x) => `    light 220x700 @${x},700 anchor=0.5,1 sprite:images/battle/map/deco/light`).join('\n')}
`;
const CAR = `// Floats past behind the onlookers.
deco_float_car 190x120
  float_car 190x120 sprite:images/battle/map/deco/car
`;

/** Layouts, by path below the folder of assets. */
export const arenaLayouts = (): Record<string, string> => ({
  ...Object.fromEntries(FLOORS.map((_, i) => [`prefabs/battle/map/fight/map_${i + 1}.ui`, ground(i + 1)])),
  'prefabs/battle/map/pvp_map_1.ui': HALL,
  'prefabs/battle/map/pvp_map_2.ui': STAGE,
  'prefabs/battle/map/deco/deco_float_car.ui': CAR,
});
