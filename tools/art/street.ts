// The street: its ground, its ten shops and where each stands. The tables, the cells that people walk on and the layout of the
// scene go by the same places.
import { E_BIZStreetBuilding } from '../../src/shared/enums';
import { SPOTS } from '../../src/wnds/business/street/shopSpots';
import { SIGNS } from './attributes';
import { box, disc, INK, lantern, path, picture, stroke, tree } from './scenery';

interface Shop {
  readonly id: E_BIZStreetBuilding;
  /** Begins the names of its pieces. */
  readonly prefix: string;
  /** The middle of its front, in the street's space. */
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** How far back people can't walk. */
  readonly depth: number;
  readonly wall: string;
  readonly roof: string;
  readonly sign: keyof typeof SIGNS;
}

const id = E_BIZStreetBuilding;
export const SHOPS: readonly Shop[] = [
  {
    id: id.TattooStore,
    prefix: 'wenshenguan',
    x: -135,
    y: -200,
    width: 300,
    height: 260,
    depth: 130,
    wall: '#cfd6e4',
    roof: '#4d566e',
    sign: 'star',
  },
  { id: id.Bar, prefix: 'jiuba', x: 255, y: 0, width: 320, height: 280, depth: 150, wall: '#ead5f6', roof: '#8d55c9', sign: 'drop' },
  {
    id: id.SkatePark,
    prefix: 'liubingchang',
    x: 680,
    y: -490,
    width: 400,
    height: 340,
    depth: 280,
    wall: '#bfe9df',
    roof: '#35a58c',
    sign: 'boot',
  },
  {
    id: id.EquipmentStore,
    prefix: 'zhuangbeidian',
    x: -640,
    y: -440,
    width: 310,
    height: 270,
    depth: 140,
    wall: '#f8dcc0',
    roof: '#d24a36',
    sign: 'sword',
  },
  {
    id: id.ArcadeHall,
    prefix: 'jiejiting',
    x: -300,
    y: 50,
    width: 320,
    height: 290,
    depth: 150,
    wall: '#fbdbe8',
    roof: '#e85f92',
    sign: 'cards',
  },
  {
    id: id.BasketballPark,
    prefix: 'lanqiuguan',
    x: 300,
    y: -630,
    width: 380,
    height: 290,
    depth: 230,
    wall: '#f3b27c',
    roof: '#e0702e',
    sign: 'ball',
  },
  {
    id: id.FixingStore,
    prefix: 'weixiuchang',
    x: -180,
    y: 530,
    width: 320,
    height: 260,
    depth: 130,
    wall: '#e2e8ee',
    roof: '#6f8296',
    sign: 'tools',
  },
  {
    id: id.Barbecue,
    prefix: 'shaokaotan',
    x: 735,
    y: 190,
    width: 310,
    height: 280,
    depth: 140,
    wall: '#f6dfb4',
    roof: '#a8602f',
    sign: 'flame',
  },
  {
    id: id.BookStore,
    prefix: 'cangshuguan',
    x: -700,
    y: 240,
    width: 310,
    height: 280,
    depth: 140,
    wall: '#d6e9f8',
    roof: '#3c86c9',
    sign: 'book',
  },
  {
    id: id.VideoStore,
    prefix: 'yingxiangguan',
    x: 320,
    y: 500,
    width: 320,
    height: 260,
    depth: 130,
    wall: '#dff2cf',
    roof: '#55a63f',
    sign: 'film',
  },
];

/** Diamonds that cover the street from above its upper edge on. */
export const STREET_GRID = { originX: 0, originY: 1405, gridWidth: 60, gridHeight: 30 };

/** The cell around a place. */
export function cellAt(x: number, y: number): [row: number, col: number] {
  const right = (x - STREET_GRID.originX) / STREET_GRID.gridWidth;
  const down = (STREET_GRID.originY - y) / STREET_GRID.gridHeight;
  return [Math.floor(down + right), Math.floor(down - right)];
}

const PATTERN =
  '<pattern id="p" width="120" height="60" patternUnits="userSpaceOnUse"><path d="M0 30L60 0l60 30-60 30z" fill="#f0dcb4" stroke="#e0c693" stroke-width="3"/></pattern>';

/** Above the venue, where the view ends at the top. */
const SKY = 125;
const [WIDTH, HEIGHT] = [1875, 1874 + SKY];
const toPicture = (x: number, y: number): [number, number] => [x + WIDTH / 2, HEIGHT - 937 - y];

export const plateOf = (shop: number): readonly [x: number, y: number] => SPOTS[shop].level;

const LAWNS = [
  [-660, -100, 150, 56],
  [480, -130, 130, 46],
  [-860, -760, 190, 110],
  [-180, -760, 210, 80],
  [840, -820, 170, 90],
  [30, 340, 76, 36],
  [-470, 480, 90, 50],
  [560, 780, 110, 60],
  [-640, 760, 260, 100],
] as const;

/** Paved ways from gate to gate and past the doors: x and y of their bends. */
const WAYS = [
  [-980, -540, -480, -540, -300, -300, 120, -300, 120, -110, -20, -40, -500, -40, -500, 150, -980, 150],
  [110, -170, 200, -90, 380, -80, 560, 40, 560, 100, 980, 100],
  [600, 100, 520, 200, 520, 400, 160, 420, -20, 450, -400, 430, -500, 200, -500, 60],
  [-150, -305, -30, -420, -30, -640, 120, -730, 560, -730, 620, -590, 980, -590],
];

function ways(): string {
  const d = WAYS.map((bends) => {
    const points = Array.from({ length: bends.length / 2 }, (_, i) => toPicture(bends[2 * i], bends[2 * i + 1]));
    const curves = points.slice(1, -1).map(([x, y], i) => `Q${x} ${y} ${(x + points[i + 2][0]) / 2} ${(y + points[i + 2][1]) / 2}`);
    return `M${points[0].join(' ')}${curves.join('')}L${points[points.length - 1].join(' ')}`;
  }).join('');
  const cobbles =
    '<pattern id="c" width="56" height="36" patternUnits="userSpaceOnUse"><path d="M0 0h56v36H0z" fill="#cdbfb4"/><path d="M2 2h24v14H2zM30 2h24v14H30zM16 20h24v14H16zM-12 20h24v14h-24zM44 20h24v14H44z" fill="#ddd2c8"/></pattern>';
  return cobbles + stroke(d, '#a9824f', 112) + stroke(d, '#fff4dc', 106) + stroke(d, 'url(#c)', 92);
}

function ground(): string {
  const lawns = LAWNS.map(([x, y, width, height]) => {
    const [cx, cy] = toPicture(x, y);
    const blades = [-0.5, 0, 0.45].map(
      (at, i) => `M${cx + at * width} ${cy + (i - 1) * height * 0.4}q4-16 0-22m0 22q12-12 14-18m-14 18q-10-12-14-16`,
    );
    return `<ellipse cx="${cx}" cy="${cy + 8}" rx="${width + 10}" ry="${height + 8}" fill="#c9a878"/><ellipse cx="${cx}" cy="${cy}" rx="${width + 8}" ry="${height + 6}" fill="#fff4dc" stroke="#a9824f" stroke-width="4"/><ellipse cx="${cx}" cy="${cy}" rx="${width}" ry="${height}" fill="#9fd06a"/><ellipse cx="${cx}" cy="${cy - height * 0.15}" rx="${width * 0.86}" ry="${height * 0.75}" fill="#b2de7c"/><path d="${blades.join('')}" fill="none" stroke="#6da53e" stroke-width="4" stroke-linecap="round"/>`;
  });
  // The plate with the level stands on the same ground as its shop.
  const lots = SHOPS.map(({ id: shop, x, y, width, depth }) => {
    const [left, bottom] = toPicture(x - width / 2 - 14, y - 22);
    const [plateX, plateY] = toPicture(...plateOf(shop));
    const middle = Math.min(Math.max(plateX, left + 60), left + width - 32);
    const high = Math.min(plateY - 62, bottom - 80);
    const ground = (drop: number, look: string): string =>
      `<g ${look}><rect x="${left}" y="${bottom - depth - 60 + drop}" width="${width + 28}" height="${depth + 56}" rx="34"/><rect x="${Math.min(plateX, middle) - 60}" y="${high + drop}" width="${Math.abs(plateX - middle) + 120}" height="${plateY + 22 - high}" rx="34"/></g>`;
    return ground(10, 'fill="#b99667"') + ground(0, 'fill="#e3cba0" stroke="#a9824f" stroke-width="8"') + ground(0, 'fill="#e3cba0"');
  });
  const roofs = Array.from({ length: 13 }, (_, i) => {
    const [left, height] = [i * 150 - 20, 60 + ((i * 37) % 60)];
    const colour = ['#8fb7d6', '#a7c4dd', '#9ab0cf'][i % 3];
    return `<path d="M${left} 170v-${height}h140v${height}z" fill="${colour}"/><path d="M${left + 24} ${186 - height}h20v18h-20zm46 0h20v18h-20z" fill="#e9f5fb"/>`;
  });
  return picture(WIDTH, HEIGHT, [
    `<defs>${PATTERN}</defs><path d="M0 0h${WIDTH}v${HEIGHT}H0z" fill="#bfe6f7"/>${roofs.join('')}`,
    `<path d="M0 150q60-50 130-14 70-46 150-6 90-50 180 4 70-50 160-4 90-44 170 4 80-50 170-4 80-44 160 2 90-46 180 2 80-44 170-2 80-40 160 4 60-36 115-6 80-40 130 10v90H0z" fill="#7fbb55"/>`,
    `<path d="M0 180h${WIDTH}v${HEIGHT - 180}H0z" fill="#e9cf9f"/><path d="M0 180h${WIDTH}v${HEIGHT - 180}H0z" fill="url(#p)"/><path d="M0 180h${WIDTH}v16H0z" fill="#a9824f"/>`,
    ways(),
    ...lawns,
    ...lots,
  ]);
}

const emblem = (sign: keyof typeof SIGNS, x: number, y: number, radius: number, colour: string): string =>
  `${disc(x, y, radius, '#fffaf0', 6)}<g transform="translate(${x - radius * 0.68} ${y - radius * 0.68}) scale(${(radius * 1.36) / 64})">${path(SIGNS[sign], colour, 4)}</g>`;

function awning(x: number, y: number, width: number, colour: string): string {
  const count = 8;
  const step = width / count;
  return Array.from({ length: count }, (_, i) =>
    path(`M${x + i * step} ${y}h${step}v34q-${step / 2} 20-${step} 0z`, i % 2 ? '#fffaf0' : colour, 4),
  ).join('');
}

/** A house with a shop window, an awning, and on its roof a sign of what is sold. */
function house({ width: w, height: h, wall, roof, sign }: Shop): string {
  const top = h * 0.36;
  const eave = h * 0.54;
  return picture(w, h, [
    `<ellipse cx="${w / 2}" cy="${h - 8}" rx="${w / 2 - 6}" ry="8" fill="#000" fill-opacity=".18"/>`,
    path(`M34 ${top}L58 ${top - 54}H${w - 58}L${w - 34} ${top}z`, roof, 6),
    `<path d="M66 ${top - 42}H${w - 66}" stroke="#fff" stroke-opacity=".35" stroke-width="8" stroke-linecap="round"/>`,
    box(30, top, w - 60, h - top - 8, wall, 4, 6),
    box(18, top - 8, w - 36, 18, '#fff4dc', 8),
    `<path d="M34 ${eave + 34}h${w - 68}v22h${68 - w}z" fill="#000" fill-opacity=".12"/>`,
    box(50, eave + 40, w * 0.42, h - eave - 78, '#bfeaf4', 8),
    `<path d="M64 ${h - 52}l26-44M92 ${h - 50}l20-34" stroke="#fff" stroke-width="7" stroke-opacity=".85" stroke-linecap="round"/>`,
    box(w * 0.6, eave + 34, w * 0.22, h - eave - 44, '#8a4f2a', 8),
    disc(w * 0.6 + 14, h - 44, 4, '#f3b545', 2),
    awning(24, eave - 8, w - 48, roof),
    // The arcade has its screen on the left.
    emblem(sign, w / 2 + (sign === 'cards' ? 112 : -88), top - 30, 38, roof),
    path(`M${w - 52} ${h - 10}v-22h30v22z`, '#d2743f', 4),
    path(`M${w - 37} ${h - 32}q-26-4-18-24 4-16 18-12 16-6 18 12 8 20-18 24z`, '#5fae54', 4),
  ]);
}

function basketball({ width: w, height: h, wall, roof }: Shop): string {
  const fence = Array.from({ length: 12 }, (_, i) => `M${30 + i * 29} 62v66`).join('');
  const hoop = (x: number, turn: number): string =>
    `${box(x - 4, 60, 9, 118, '#7d8996', 3, 4)}<g transform="translate(${x} 36) scale(${turn} 1)">${box(-8, -30, 56, 48, '#fffaf0', 5)}${box(10, -12, 22, 18, 'none', 0, 3)}<path d="M8 20h30l-6 26H14z" fill="#fff" stroke="${INK}" stroke-width="3"/><path d="M4 20h38" stroke="#e4553d" stroke-width="7" stroke-linecap="round"/></g>`;
  return picture(w, h, [
    `<path d="${fence}M24 70h${w - 48}M24 98h${w - 48}" stroke="#6d9a68" stroke-width="5" fill="none"/>`,
    path(`M36 124H${w - 36}L${w - 6} ${h - 8}H6z`, wall, 6),
    `<g fill="none" stroke="#fffaf0" stroke-width="6"><path d="M54 138H${w - 54}L${w - 30} ${h - 22}H30zM${w / 2} 138V${h - 22}"/><ellipse cx="${w / 2}" cy="${h * 0.7}" rx="44" ry="26"/><path d="M44 ${h * 0.58}h54l-6 60H32M${w - 44} ${h * 0.58}h-54l6 60h60"/></g>`,
    hoop(62, 1),
    hoop(w - 62, -1),
    emblem('ball', w / 2, 100, 28, roof),
    disc(w / 2 + 70, h - 50, 15, '#f08a35', 4),
    `<path d="M${w / 2 + 56} ${h - 52}q14 8 28 0M${w / 2 + 70} ${h - 64}v28" stroke="${INK}" stroke-width="3" fill="none"/>`,
  ]);
}

function skating({ width: w, height: h, wall, roof }: Shop): string {
  const ramp = (mirror: string): string =>
    `<g transform="${mirror}">${path(`M24 ${h - 60}V120h60q4 ${h - 230} 96 ${h - 190}z`, roof, 6)}${path('M14 104h80v18H14z', '#fff4dc')}<path d="M24 102V72h58v30" fill="none" stroke="#7d8996" stroke-width="6"/><path d="M40 150q10 60 40 92" stroke="#fff" stroke-width="8" stroke-opacity=".4" fill="none" stroke-linecap="round"/></g>`;
  return picture(w, h, [
    path(`M40 130H${w - 40}L${w - 6} ${h - 8}H6z`, wall, 6),
    `<path d="M110 ${h - 34}q90-40 180 0M130 170h${w - 260}" stroke="#fff" stroke-opacity=".7" stroke-width="7" fill="none" stroke-linecap="round"/>`,
    ramp(''),
    ramp(`translate(${w} 0) scale(-1 1)`),
    path(`M${w / 2 - 50} ${h - 62}l16-40h68l16 40z`, '#f3b545', 6),
    box(w / 2 - 5, 92, 10, 70, '#7d8996', 2, 4),
    emblem('boot', w / 2, 56, 46, roof),
    path(`M${w / 2 - 44} ${h - 116}q6 8 16 8h56q10 0 16-8`, 'none', 7),
    disc(w / 2 - 20, h - 100, 6, '#fff', 3) + disc(w / 2 + 20, h - 100, 6, '#fff', 3),
  ]);
}

/** What an empty lot looks like. */
function lot(): string {
  const fence = Array.from({ length: 9 }, (_, i) => path(`M${22 + i * 31} 50V18l8-9 8 9v32z`, '#fff4dc', 3)).join('');
  return picture(310, 170, [
    path('M14 30h282v50H14z', '#d9b27c', 0),
    `<path d="M16 40h278" stroke="${INK}" stroke-width="12"/><path d="M16 40h278" stroke="#f3dcb0" stroke-width="6"/>`,
    fence,
    path('M18 58q130-14 274 0 14 40 6 92-140 20-286 0-8-52 6-92z', '#c99f68', 5),
    '<path d="M44 84q40-10 60 4M170 128q50-10 80 2M200 82q20-6 44 0M60 132q26-8 50 2" stroke="#a97f4a" stroke-width="6" fill="none" stroke-linecap="round"/>',
    path('M250 150q-20-2-14-16 14-18 34-8 18 14 4 24zM34 104q-14-2-10-14 12-12 26-4 10 12 0 18z', '#b8bdc4', 4),
    '<path d="M130 100q2-14-4-22m4 22q10-8 14-20m-14 20q-8-6-16-8M86 150q2-14-4-22m4 22q10-8 14-20" stroke="#5f9a36" stroke-width="5" fill="none" stroke-linecap="round"/>',
  ]);
}

const board = (): string =>
  picture(230, 200, [
    box(42, 120, 14, 76, '#9a6238', 2),
    box(174, 120, 14, 76, '#9a6238', 2),
    box(6, 8, 218, 128, '#d9985a', 16, 6),
    box(18, 52, 194, 72, '#fff4dc', 12, 4),
    '<path d="M24 22h60M140 26h50" stroke="#fff" stroke-opacity=".35" stroke-width="6" stroke-linecap="round"/>',
  ]);

/** Before the celebration: the shop is a parcel. */
const parcel = (): string =>
  picture(220, 220, [
    '<ellipse cx="110" cy="208" rx="96" ry="11" fill="#000" fill-opacity=".2"/>',
    box(26, 84, 168, 122, '#f0664a', 12, 6),
    box(14, 58, 192, 44, '#ff8a63', 12, 6),
    path('M92 58h36v148H92z', '#ffd35a', 5),
    path('M110 58Q40 66 40 30q8-34 70 28zM110 58q70 8 70-28-8-34-70 28z', '#ffd35a', 6),
    disc(110, 54, 14, '#f5ab2e'),
  ]);

const hammer = (): string =>
  picture(80, 80, [path('M62 74L26 30l10-8 36 44z', '#c98d4b'), path('M6 34L40 6l14 14-10 8 6 8-12 8-8-8-12 10z', '#aebfce')]);

const star = picture(40, 40, [path('M20 3l5 12 12 5-12 5-5 12-5-12-12-5 12-5z', '#ffe37a', 3)]);
const badge = (colour: string, inner: string): string =>
  picture(92, 92, [path('M46 4q38 0 38 36T56 76L46 88 36 76Q8 76 8 40T46 4z', colour, 5), disc(46, 40, 27, '#fffaf0', 4), inner]);
const timer = (x: number, y: number): string =>
  path('M-9-13H9q0 9-7 13 7 4 7 13H-9q0-9 7-13-7-4-7-13z', '#f3b545', 3, `translate(${x} ${y})`);
const mark = (d: string, colour: string): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/>`;

export function streetPictures(): Record<string, string> {
  const paint = (shop: Shop): string =>
    shop.id === id.BasketballPark ? basketball(shop) : shop.id === id.SkatePark ? skating(shop) : house(shop);
  const folder = 'images/business/street';
  return {
    ...Object.fromEntries(SHOPS.map((shop) => [`${folder}/${housePiece(shop).picture}`, paint(shop)])),
    [`${folder}/ground`]: ground(),
    [`${folder}/lot`]: lot(),
    [`${folder}/board`]: board(),
    [`${folder}/parcel`]: parcel(),
    [`${folder}/star`]: star,
    [`${folder}/hammer`]: hammer(),
    [`${folder}/confetti_1`]: picture(18, 30, ['<path d="M2 4l12-3 3 24-12 4z" fill="#fff"/>']),
    [`${folder}/confetti_2`]: picture(24, 24, ['<path d="M12 1l4 7 7 4-7 4-4 7-4-7-7-4 7-4z" fill="#fff"/>']),
    [`${folder}/sand_glass`]: picture(30, 34, [timer(15, 17)]),
    [`${folder}/tree`]: picture(230, 260, [tree(118, 254, 0.74, '#6fb85a')]),
    [`${folder}/lamp`]: picture(70, 190, [
      box(31, 50, 8, 134, '#6d4a33', 2, 4),
      path('M20 188l6-14h18l6 14z', '#6d4a33', 4),
      lantern(35, 34, 0.85),
    ]),
    'images/uis/main/xingxing': picture(48, 48, [path('M24 4l6 13 14 2-10 10 2 15-12-7-12 7 2-15L4 19l14-2z', '#ffd35a', 4)]),
    'images/uis/main/icon_jiesuo': picture(48, 48, [
      path('M17 23v-9q0-9 9-9t10 9', 'none', 5),
      box(8, 22, 30, 22, '#5dbb43', 5, 4),
      disc(23, 33, 3, INK, 0),
    ]),
    'images/uis/main/JQ_pop_add': badge('#5dbb43', mark('M46 26v28M32 40h28', '#3f9a2c')),
    'images/uis/main/JQ_pop_normal': badge('#3f9fe8', ''),
    'images/uis/main/JQ_pop_complete': badge('#f5ab2e', ''),
    ...Object.fromEntries(
      [
        ['', '#f3842c', ''],
        ['2', '#5dbb43', mark('M62 62l8 8 14-16', '#3f9a2c')],
        ['3', '#3f9fe8', ''],
      ].map(([n, colour, extra]) => [`images/uis/main/btn_hero_mission${n}`, badge(colour, extra)]),
    ),
  };
}

const SCENERY: readonly (readonly [kind: 'tree' | 'lamp', x: number, y: number])[] = [
  ...(
    [
      [-720, -90],
      [-610, -120],
      [500, -150],
      [-900, -800],
      [-780, -740],
      [-260, -790],
      [-90, -760],
      [820, -860],
      [30, 330],
      [-470, 470],
      [560, 760],
      [-820, 730],
      [-560, 740],
      [-690, 790],
    ] as const
  ).map(([x, y]) => ['tree', x, y] as const),
  ...(
    [
      [-410, -330],
      [178, -338],
      [-90, 130],
      [490, 190],
      [70, 640],
      [540, -330],
      [560, 470],
    ] as const
  ).map(([x, y]) => ['lamp', x, y] as const),
];

export const SHOWS = 'images/business/street/show';

/** What moves on the shops. The shows find some of it by its order. */
const PARTS: Readonly<Record<string, readonly string[]>> = {
  zhuangbeidian: [
    'dish @44,206 anchor=0.5,0 sprite:dish',
    'zhuangbeidian_hangkongcang @100,214 sprite:pod',
    '  radar_wave',
    '    wave_{1-3} @0,36 opacity=0 sprite:wave',
  ],
  yingxiangguan: ['flash @0,208 opacity=0 sprite:flash'],
  weixiuchang: [
    'weixiuchang_chedi @-214,20 sprite:car',
    '  chedi_light @0,-24 scale=0.9,0.35 color=#7fe0ff sprite:glow',
    'weixiuchang_laoban @-136,36 sprite:mechanic',
    '  visor @0,40 sprite:visor',
    '  arm @-12,0 anchor=1,0.5 sprite:torch',
    '  sparks @-56,0 opacity=0 scale=0.4 sprite:flash',
  ],
  shaokaotan: [
    'cook @-112,62 sprite:cook',
    'fan @-136,52 anchor=0.8,0 sprite:fan',
    'grill @-56,24 sprite:grill',
    'hand @-92,56 anchor=0,0.5 sprite:tongs',
    'skewer_{1-3} @-70,36 step=24,0 anchor=0.5,0 sprite:skewer',
  ],
  lanqiuguan: ['lanqiuguan_light_{1-2} @-110,130 step=220,0 sprite:glow'],
  liubingchang: ['liubingchang_light @0,130 scale=2,1.2 color=#9ff5e0 sprite:glow'],
  jiuba: ['jiuba_zhaopai @112,236 sprite:cocktail', '  bar_light scale=0.9 color=#ff9ae0 sprite:glow'],
  wenshenguan: [
    'mask 120x26 @-37,52 mask',
    '  show_node_1 120x26 sprite:ribbon',
    '  show_node_2 120x26 @-120,0 sprite:ribbon',
    'sleeper @96,208 sprite:sleeper',
    'sleep_z @120,230',
    '  z_{1-3} opacity=0 sprite:z',
  ],
};

/** What stands or moves beside them. */
const LOOSE = [
  'lanqiuguan_yinliaojiyingzi @60,-548 sprite:shadow',
  'lanqiuguan_yinliaoji @60,-545 anchor=0.5,0 sprite:drinks',
  '  yinliaoji_light @0,50 scale=0.8 color=#9fe4ff sprite:glow',
  'cangshuguan_robot @-880,130 anchor=0.5,0 opacity=0 sprite:robot',
  'huoche @-1150,-60 off sprite:train',
];

/** What stands on the middle of its lower edge, with a footprint that reaches so far to each side. */
export interface Standing {
  readonly name: string;
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  readonly reach: number;
  readonly picture: string;
}

const housePiece = ({ prefix, x, y, width, height }: Shop): Standing => ({
  name: `${prefix}_node`,
  x,
  y,
  width,
  height,
  reach: width / 2,
  picture: `building/${prefix}/${prefix}_node`,
});
export const PROPS = SCENERY.map(([kind, x, y], i): Standing => {
  const [width, height] = kind === 'tree' ? [230, 260] : [70, 190];
  return { name: `${kind}_${i + 1}`, x, y, width, height, reach: width / 4, picture: kind };
});
export const STANDING = [...SHOPS.map(housePiece), ...PROPS];

/** As the component for footprints takes it. */
export function footprintOf({ reach }: Standing): number[] {
  const side = Math.round(reach / Math.cos(Math.PI / 6));
  return [0, 0, side, side];
}

const lineOf = (piece: Standing): string =>
  `    ${piece.name} ${piece.width}x${piece.height} @${piece.x},${piece.y} anchor=0.5,0 sprite:images/business/street/${piece.picture} ItemZIndexComp collision_rect=${footprintOf(piece)}`;

export function streetLayouts(): Record<string, string> {
  const shops = SHOPS.flatMap((shop) => {
    const { prefix, x, y } = shop;
    return [
      `    ${prefix}_daikaifa 310x170 @${x},${y + 60} sprite:images/business/street/lot`,
      lineOf(housePiece(shop)),
      ...(PARTS[prefix] ?? []).map((line) => `      ${line.replace('sprite:', `sprite:${SHOWS}/`)}`),
      `    ${prefix}_build use=business/street/sign @${x},${y + 24}`,
    ];
  });
  const lines = [
    '// The street. tools/art/street.ts writes it.',
    `street ${WIDTH}x1874`,
    '  pieces',
    `    shudizuo ${WIDTH}x${HEIGHT} @0,${SKY / 2} sprite:images/business/street/ground`,
    ...shops,
    ...PROPS.map(lineOf),
    ...LOOSE.map((line) => `    ${line.replace('sprite:', `sprite:${SHOWS}/`)}`),
  ];
  return { 'prefabs/business/venue/street.ui': `${lines.join('\n')}\n` };
}
