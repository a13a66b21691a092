// Grounds with onlookers: the five of the campaign and the two of the arena, with the people around them.
import { CUSTOMERS } from '../../assets/tables/customer';
import { SIGNS } from './attributes';
import { customerLook, portrait } from './belongings';
import { box, INK, path, picture, repeat } from './scenery';
import { gradient, PAINTS, type PaintName } from './svg';

/**
 * Each row holds the ground colour, the lines between the planks and the markings. Its index plus
 * one is the number both of the picture big_bg/N and of the layout map_N, so a new row yields
 * both, and a changed order renumbers both.
 */
const FLOORS = [
  ['#c98d5a', '#b57a49', '#f6d9a8'],
  ['#7aa386', '#6a9377', '#e7f5d8'],
  ['#8a7fb8', '#796ea8', '#ece4ff'],
  ['#b8745f', '#a5634f', '#ffe0cf'],
  ['#6f8fb0', '#5f7fa0', '#dff1ff'],
] as const;
/**
 * With HALF_HEIGHT this serves two ends: as half the extent of a ground whose origin is its
 * centre, and as the full size of its picture, which is therefore drawn at half scale. The shapes
 * in floor have 800 and 1200 written out, so they don't follow a change here.
 */
const HALF_WIDTH = 800;
const HALF_HEIGHT = 1200;
/** Of the arena's hall: desktops see more of it than the 800 that the ring takes. */
const HALL_WIDTH = 1040;
/**
 * Comes to 120. The ring is drawn in x from 0 to 800 and moved right by this much, so inside that
 * group the hall runs from -120 to 920.
 */
const BESIDE = (HALL_WIDTH - 800) / 2;
/**
 * How many fan_man pictures are drawn, and also the modulus wherever a layout picks one, which
 * keeps the sprite names within 1 to 6. As fan takes every third customer, the table must reach at
 * least index 15.
 */
const LOOKS = 6;
/**
 * Picks the colour of a music note by its index, so it needs an entry for each note that is drawn.
 */
const SHIRTS = ['#e4553d', '#3f9fe8', '#f5ab2e', '#5dbb43', '#a868e6', '#35b89c'];

/** Planks around a ring, at half size. */
function floor([base, dark, line]: (typeof FLOORS)[number]): string {
  // Rows of 50 fill the height of 1200. Each draws its upper edge and two joints, and odd rows
  // move the joints so that they don't line up: 60 and 420 in even rows, 190 and 510 in odd ones.
  const planks = Array.from(
    { length: 24 },
    (_, i) => `M0 ${i * 50}h800M${(i % 2) * 130 + 60} ${i * 50}v50M${(i % 2) * 90 + 420} ${i * 50}v50`,
  );
  return picture(HALF_WIDTH, HALF_HEIGHT, [
    `<path d="M0 0h800v1200H0z" fill="${base}"/><path d="${planks.join('')}" stroke="${dark}" stroke-width="4" fill="none"/>`,
    `<circle cx="400" cy="600" r="330" fill="none" stroke="${line}" stroke-opacity=".5" stroke-width="10"/><path d="M70 600h660" stroke="${line}" stroke-opacity=".35" stroke-width="8"/><circle cx="400" cy="600" r="70" fill="none" stroke="${line}" stroke-opacity=".5" stroke-width="8"/>`,
  ]);
}

/** A customer of the hall; every other one waves. */
const fan = (i: number): string => {
  const look = customerLook(CUSTOMERS[i * 3].id);
  const [, base, line] = PAINTS[look.robe];
  // Both arms start at shoulder height, y 104. For an odd index they end at y 58, which is up,
  // since y grows downwards in SVG; for an even one they hang to 118.
  const arms = `M20 104L${i % 2 ? '8 58M70 104L82 58' : '10 118M70 104L80 118'}`;
  // The same path is stroked twice, 16 wide in the outline colour and then 10 wide in the robe's,
  // which leaves an outline of 3 on either side. The wide one has to come first or it would cover
  // the other.
  const drawn = ['16', '10'].map(
    (width, j) => `<path d="${arms}" stroke="${j ? base : line}" stroke-width="${width}" stroke-linecap="round"/>`,
  );
  // SVG paints in document order, so arms put right after the definitions lie behind what follows.
  // This relies on the portrait containing a closing defs tag: without one, replace changes
  // nothing and the arms are missing.
  return portrait(look, 90, 120).replace('</defs>', `</defs>${drawn.join('')}`);
};

/** A ring seen from one side: ropes around a mat whose halves belong to the two teams, and tiers of seats behind it. */
function ring([top, bottom]: readonly [string, string], apron: PaintName, lamp: string): string {
  const [light, base, line] = PAINTS[apron];
  // Foot of each post and its scale, in the order far left, far right, near left, near right. Both
  // the ropes and the team colours go by these indices.
  const corners = [
    [84, 560, 0.8],
    [716, 560, 0.8],
    [58, 1400, 1.15],
    [742, 1400, 1.15],
  ] as const;
  // The index decides the team: 0 and 1 are red, 2 and 3 green. That is why the near posts are
  // passed their index by hand further down; mapping over a slice of them would count from 0 again
  // and paint them red.
  const post = ([x, y, size]: (typeof corners)[number], i: number): string => {
    const [pad, , edge] = PAINTS[i < 2 ? 'red' : 'green'];
    // Drawn around its foot at 0,0, so that scaling keeps the foot in place. The fills r, g and o
    // are gradients from the definitions of the whole ring.
    return `<g transform="translate(${x} ${y}) scale(${size})"><ellipse cy="8" rx="34" ry="11" fill="#1d1030" fill-opacity=".35"/><rect x="-20" y="-122" width="40" height="130" rx="14" fill="url(#${i < 2 ? 'r' : 'g'})" stroke="${edge}" stroke-width="5"/><path d="M-9-108V-8" stroke="${pad}" stroke-width="7" stroke-linecap="round"/><circle cy="-126" r="17" fill="url(#o)" stroke="#8f5210" stroke-width="5"/></g>`;
  };
  const rope = (from: number, to: number): string =>
    [0, 1, 2]
      .map((i) => {
        const [[x, y, near], [u, v, far]] = [corners[from], corners[to]];
        // Heights above the foot grow with the scale of the post, so ropes widen towards the
        // viewer. The control point sits lower than the ends, which makes the rope sag: for the
        // lowest one between the far posts the ends are at 560 - 28 * 0.8 = 537.6, the control
        // point at 542.4, and the middle of the curve at 540.
        const d = `M${x} ${y - (28 + 34 * i) * near}Q${(x + u) / 2} ${(y + v) / 2 - (22 + 34 * i) * ((near + far) / 2)} ${u} ${v - (28 + 34 * i) * far}`;
        return `<path d="${d}" stroke="${INK}" stroke-opacity=".75" stroke-width="13"/><path d="${d}" stroke="${['#fff6e0', '#ffd35a', '#fff6e0'][i]}" stroke-width="7"/>`;
      })
      .join('');
  // The tops are 100 apart but each shade is 400 deep, so they overlap and the lower tiers come
  // out darker.
  const tier = (i: number): string =>
    `<path d="M${-BESIDE} ${150 + i * 100}q${HALL_WIDTH / 2} ${40 + i * 8} ${HALL_WIDTH} 0v400H${-BESIDE}z" fill="#000" fill-opacity=".16"/><path d="M${-BESIDE} ${150 + i * 100}q${HALL_WIDTH / 2} ${40 + i * 8} ${HALL_WIDTH} 0" fill="none" stroke="${lamp}" stroke-opacity=".28" stroke-width="5"/>`;
  // Starts 28 wide at the lamp, ends 300 wide, and leans half the way to the middle at 400: the
  // beam from x 90 ends between 109 and 409.
  const beam = (x: number): string => `<path d="M${x - 14} 0h28l${(400 - x) * 0.5 + 150} 1000h-300z" fill="${lamp}" fill-opacity=".1"/>`;
  const star = (i: number): string =>
    `<path d="${SIGNS.star}" transform="translate(${106 + i * 76} 1448)" fill="#fff6d8" fill-opacity=".85"/>`;
  // The pieces are listed from back to front, as later ones cover earlier ones. The group opened
  // in the second piece is closed in the last, so neither can be moved or dropped alone. The near
  // ropes and posts follow the heads in front and thus lie over them.
  return picture(HALL_WIDTH, 1900, [
    `<defs>${gradient('a', top, bottom)}${gradient('b', '#f9d9cb', '#f2b7a5')}${gradient('c', '#e4f0c6', '#b9d995')}${gradient('d', light, base)}${gradient('r', PAINTS.red[0], PAINTS.red[1])}${gradient('g', PAINTS.green[0], PAINTS.green[1])}${gradient('o', PAINTS.gold[0], PAINTS.gold[1])}</defs>`,
    `<g transform="translate(${BESIDE})"><rect x="${-BESIDE}" width="${HALL_WIDTH}" height="1900" fill="url(#a)"/>${repeat(4, tier)}${[90, 300, 500, 710].map(beam).join('')}`,
    `<rect x="${-BESIDE}" y="440" width="${HALL_WIDTH}" height="100" fill="${line}"/><rect x="${-BESIDE}" y="440" width="${HALL_WIDTH}" height="18" fill="#000" fill-opacity=".3"/>`,
    // The ring stands on a skirt with stars.
    `<ellipse cx="400" cy="1570" rx="460" ry="70" fill="#000" fill-opacity=".3"/>`,
    path('M62 528h676l54 900v130H8v-130z', base, 8),
    path('M8 1428h784v130H8z', 'url(#d)', 8),
    repeat(8, star),
    path('M70 536h660l50 886H20z', '#fff3da', 6),
    `<path d="M92 556h616l18 374H74z" fill="url(#b)"/><path d="M74 930h652l26 470H48z" fill="url(#c)"/>`,
    `<g fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="4">${repeat(5, (i) => `<path d="M${200 + i * 100} 556L${166 + i * 117} 1400"/>`)}</g>`,
    `<path d="M74 930h652" stroke="#fff8e8" stroke-width="12"/><ellipse cx="400" cy="930" rx="168" ry="128" fill="#fff3da" stroke="${line}" stroke-opacity=".55" stroke-width="9"/><ellipse cx="400" cy="930" rx="140" ry="104" fill="none" stroke="${base}" stroke-opacity=".6" stroke-width="5"/>`,
    `<path d="${SIGNS.fist}" transform="translate(304 850) scale(3 2.5)" fill="${base}" fill-opacity=".5" stroke="${line}" stroke-opacity=".45" stroke-width="3" stroke-linejoin="round"/>`,
    // Those in front are seen from behind.
    repeat(
      11,
      (i) =>
        path(`M${i * 100 - 164} 1910v-60q0-92 64-92t64 92v60z`, line, 6) +
        path(`M${i * 100 - 142} 1730a42 44 0 1 1 84 0q0 46-42 46t-42-46z`, '#2c1c33', 6),
    ),
    `<g fill="none" stroke-linecap="round">${rope(0, 1)}</g>${corners.slice(0, 2).map(post).join('')}`,
    `<g fill="none" stroke-linecap="round">${rope(0, 2)}${rope(1, 3)}${rope(2, 3)}</g>${post(corners[2], 2)}${post(corners[3], 3)}</g>`,
  ]);
}

const bubble = (body: string): string =>
  picture(90, 64, [path('M10 6h70q6 0 6 6v26q0 6-6 6H50L40 58l-4-14H10q-6 0-6-6V12q0-6 6-6z', '#fffdf3', 4), body]);
/**
 * The heads are arcs that stop a tenth short of their start, because SVG leaves out an arc whose
 * ends coincide.
 */
const note = (i: number): string => picture(40, 44, [path('M14 34V10l18-6v24M14 34a6 5 0 1 1-.1-.1M32 28a6 5 0 1 1-.1-.1', SHIRTS[i], 4)]);

/**
 * Content of each picture by its path without an extension. The layouts below spell out the same
 * paths as sprites, so a key and its uses have to change together.
 */
export const arenaPictures = (): Record<string, string> => {
  const at = (name: string): string => `images/battle/map/${name}`;
  return Object.fromEntries([
    ...FLOORS.map((colours, i) => [at(`big_bg/${i + 1}`), floor(colours)]),
    [at('ring_1'), ring(['#2b1a3c', '#54304a'], 'orange', '#ffe2a0')],
    [at('ring_2'), ring(['#17143f', '#45308a'], 'purple', '#bfe4ff')],
    [
      at('rail'),
      picture(800, 40, [box(-6, 4, 812, 32, '#8d5f86', 0), '<path d="M0 12h800" stroke="#fff" stroke-opacity=".4" stroke-width="5"/>']),
    ],
    [
      at('board'),
      picture(96, 44, [box(3, 3, 90, 38, '#8d5f86', 8), '<path d="M12 13h72" stroke="#fff" stroke-opacity=".4" stroke-width="5"/>']),
    ],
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
/** Rows of people on one side, the nearer ones in front; some of them do something. Calls lie over everything, unlike who calls. */
function people(side: string, places: readonly Person[], shift = 0): string {
  // The first entry is the one treated as calling, so the order matters beyond the rotation.
  const habit = ['call_out', 'cheer', 'music'];
  const row = places.map(([x, y], i) => {
    // Every fourth person, from index 2 on, has a habit, and shift turns the sequence so that the
    // sides differ. With shift 1, index 2 cheers, 6 makes music and 10 calls.
    const name = i % 4 === 2 ? habit[((i >> 2) + shift) % habit.length] : 'fan';
    const isCalling = name === habit[0];
    // A caller stays an ordinary fan; the call is an entry of its own at the same indentation, 50
    // higher. It brings its own line break, so nothing is left behind when there is no call.
    const call = isCalling ? `\n    ${name} 90x60 @${x},${y + 50}` : '';
    // Steps of 5 through 6 looks visit all of them before one returns, so neighbours differ. With
    // shift 1 the row begins with looks 2, 1, 6. A number of looks divisible by 5 would spoil
    // this.
    return `    ${isCalling ? 'fan' : name} 90x120 @${x},${y} sprite:images/battle/map/onlooker/fan_man_${1 + ((i * 5 + shift) % LOOKS)}${call}`;
  });
  return `  ${side}\n${row.join('\n')}`;
}
/**
 * The share runs from 0 to 1 with both ends included, so count must be at least 2; a count of 1
 * would divide zero by zero.
 */
const along = (count: number, place: (share: number, i: number) => Person): Person[] =>
  Array.from({ length: count }, (_, i) => place(i / (count - 1), i));

function ground(number: number): string {
  const edge = HALF_WIDTH + 30;
  // 18 people from -800 to 800, about 94 apart for pictures 90 wide, with every other one 34
  // higher.
  const across = (y: number) => along(18, (share, i) => [Math.round((share - 0.5) * 2 * HALF_WIDTH), y + (i % 2) * 34]);
  // From the top, 1120, down to -1120, about 118 apart. The sign pushes odd ones 40 outwards on
  // either side, to 870 or -870, which leaves the even ones nearer the ground; boards picks the
  // same even indices.
  const up = (x: number) => along(20, (share, i) => [x + (i % 2) * 40 * Math.sign(x), Math.round((0.5 - share) * 2 * (HALF_HEIGHT - 80))]);
  // Their pictures end at the chest: a rail hides that at the far edge, and a board before each of those at the sides who are in view.
  const boards = (x: number) =>
    up(x)
      .filter((_, i) => i % 2 === 0)
      .map(([x, y]) => `\n    board 96x44 @${x},${y - 40} sprite:images/battle/map/board`)
      .join('');
  // Each board begins with a line break, so it can be appended to its side directly. The rail
  // comes last because it belongs with the people of the group up, right above it.
  const groups = [
    people('right', up(edge), number) + boards(edge),
    people('left', up(-edge), number + 1) + boards(-edge),
    people('down', across(-HALF_HEIGHT - 40), number + 2),
    people('up', across(HALF_HEIGHT + 64), number + 3),
    `    rail ${2 * HALF_WIDTH + 80}x40 @0,${HALF_HEIGHT + 20} sprite:images/battle/map/rail`,
  ];
  return `// Made by tools/art/arenas.ts.\nmap_${number} ${2 * HALF_WIDTH}x${2 * HALF_HEIGHT}\n  bg ${2 * HALF_WIDTH}x${2 * HALF_HEIGHT} sprite\n${groups.join('\n')}\n`;
}

/** Two rows in the dark, as wide as four screens; after half of that they repeat. */
const CROWD = [0, 1]
  .flatMap((row) =>
    Array.from({ length: 36 }, (_, i) => {
      // Dividing by 36 leaves the last one a step short of the right end, so no one is doubled
      // where the crowd repeats. The person 18 places on stands exactly 1600 further with the same
      // look and height, because 18 is a multiple of both 6 and 2; another count has to keep that.
      const [x, y] = [Math.round(((i + row / 2) / 36 - 0.5) * 3200), (1 - row) * 84 + (i % 2) * 16];
      // The row listed first stands higher and is darker, so it reads as the one behind.
      const shade = row ? '#c9b6cf' : '#84709a';
      return `    fan 90x120 @${x},${y} sprite:images/battle/map/onlooker/fan_man_${1 + ((i + 2 * row) % LOOKS)} color=${shade}`;
    }),
  )
  .join('\n');
/**
 * The offset of -800 is half of the 1600 after which CROWD repeats, so the layer shows the same
 * people at -800 and at 800. CROWD already carries the indentation of children of that layer.
 */
const HALL = `// The hall of the arena: its crowd moves past. Made by tools/art/arenas.ts.
pvp_map_1 750x1334 fill
  floor ${HALL_WIDTH}x1900 sprite:images/battle/map/ring_1
  scroll_layer 3200x240 @-800,560
${CROWD}
  rail ${HALL_WIDTH}x40 @0,520 sprite:images/battle/map/rail
  mask_bg
  cover
`;
/**
 * Here the crowd is centred at 0 instead of starting to one side. Each glow is indented below its
 * spot and so belongs to it, and the lights are anchored at the narrow end of their cone.
 */
const STAGE = `// The stage for the best: lights swing over it. Made by tools/art/arenas.ts.
pvp_map_2 750x1334 fill
  floor ${HALL_WIDTH}x1900 sprite:images/battle/map/ring_2
  crowd 3200x240 @0,560
${CROWD}
  rail ${HALL_WIDTH}x40 @0,520 sprite:images/battle/map/rail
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
