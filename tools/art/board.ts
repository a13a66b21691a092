// The dice board: tiles, what stands on them, its ground, dice, and the pictures of its windows.
import { E_MGChessboardType, E_MiniWorldCellType, E_MiniWorldEventType } from '../../src/shared/enums';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * Draws the body of a picture in a box of 100 by 100. The outline colour is handed in, so one body
 * suits whatever paint it is given.
 */
type Draw = (line: string) => string;
/**
 * The first paint also supplies the outline colour, through its third tone. Swapping the two
 * therefore changes the lines as well as the fills.
 */
type Icon = readonly [paints: readonly [PaintName, PaintName], draw: Draw];

/**
 * Only circles come out of here, never a path. The doubled reward in EVENTS counts on that when it
 * strips the path from a coin.
 */
const ball = (line: string, x: number, y: number, r: number, fill = 'url(#a)', width = 4): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="${width}"/>`;
/**
 * Bodies keep their box of 100 and are scaled as a whole, lines included. At size 48 the scale is
 * 0.48, so a line of 4 units ends up about 1.9 wide; fine detail is lost in small icons.
 */
const draw = ([paints, body]: Icon, size = 100): string =>
  svg(size, size, paints, `<g transform="scale(${size / 100})">${body(PAINTS[paints[0]][2])}</g>`);
/**
 * A disc, a ring at two thirds of the radius and a square hole in the middle, all in proportion to
 * r. With r = 19 the ring has a radius of 12.54 and the hole a side of 7.6. The disc uses gradient
 * a, so a coin in the second paint needs its letter replaced, as HappyFund does.
 */
const coin = (line: string, x: number, y: number, r: number): string =>
  ball(line, x, y, r) +
  ball(line, x, y, r * 0.66, 'none', 2) +
  `<path d="M${x - r * 0.2} ${y - r * 0.2}h${r * 0.4}v${r * 0.4}h-${r * 0.4}z" fill="${line}"/>`;

// ---- cells ----

const C = E_MiniWorldCellType;
/**
 * The record covers the whole enum, so a new cell type does not compile until it has an icon. Many
 * of these serve again as events, jail cards, scenes or the full shield, and a change shows there
 * too. Within a body later shapes cover earlier ones: the orbits of QuantumTax are stroked 9 wide
 * in the dark line and then 4 wide in the paint, which leaves an edge of 2.5 on either side.
 */
const CELLS: Readonly<Record<E_MiniWorldCellType, Icon>> = {
  [C.Start]: [
    ['red', 'cream'],
    (line) =>
      `<path d="M26 94V8" stroke="${line}" stroke-width="8" stroke-linecap="round"/>${shape('url(#a)', line, 'M28 10q22-8 34 2t28 0v40q-16 10-28 0t-34 2z')}${shape('url(#b)', line, 'M58 17l5 10 11 1-8 8 2 11-10-5-10 5 2-11-8-8 11-1z', 3)}`,
  ],
  [C.Prison]: [
    ['silver', 'dark'],
    (line) =>
      shape('url(#a)', line, 'M10 18L50 4l40 14v74H10z') +
      shape('url(#b)', line, 'M22 34h56v44H22z') +
      `<path d="M34 34v44M50 34v44M66 34v44" stroke="#dfe6f0" stroke-width="6"/>`,
  ],
  [C.Imprison]: [
    ['blue', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M8 46q2-34 42-36 40 2 42 36-14 10-42 10T8 46z') +
      shape(PAINTS.dark[1], line, 'M16 56q34 12 68 0l4 14q-38 16-76 0z') +
      shape('url(#b)', line, 'M50 18l5 11 12 1-9 8 3 12-11-7-11 7 3-12-9-8 12-1z', 3),
  ],
  [C.Park]: [
    ['green', 'brown'],
    (line) =>
      shape('url(#b)', line, 'M42 60h16v34H42z') +
      shape('url(#a)', line, 'M50 4q26 2 24 24 20 6 12 26-6 16-36 14-30 2-36-14-8-20 12-26Q24 6 50 4z'),
  ],
  [C.KickTheGuild]: [
    ['red', 'cream'],
    (line) =>
      shape('url(#b)', line, 'M30 70h42v24H30z') +
      shape('url(#a)', line, 'M22 34Q24 8 52 8q34 0 34 32 0 22-14 32H32Q18 56 22 34z') +
      shape('url(#a)', line, 'M22 36q-18 2-14 18 4 12 22 10l6-18z') +
      '<path d="M40 22q16-8 30 4" stroke="#fff" stroke-opacity=".6" stroke-width="6" fill="none" stroke-linecap="round"/>',
  ],
  [C.RandomEvent]: [
    ['purple', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M12 20l38-14 38 14v56L50 94 12 76z') +
      `<path d="M12 20l38 16 38-16M50 36v58" stroke="${line}" stroke-width="3" fill="none"/>${word('?', 50, 74, 50, '#ffe58f', line, 8)}`,
  ],
  [C.Defense]: [
    ['blue', 'cream'],
    (line) =>
      shape('url(#a)', line, 'M50 6l36 12v30q0 32-36 46-36-14-36-46V18z') +
      shape('url(#b)', line, 'M50 22l20 7v20q0 18-20 27-20-9-20-27V29z', 3),
  ],
  [C.Tax]: [
    ['brown', 'cream'],
    (line) =>
      shape('url(#a)', line, 'M34 20h32l-6 12q30 16 30 42 0 20-40 20T10 74q0-26 30-42z') +
      shape('url(#a)', line, 'M32 8q18 8 36 0l-4 14H36z') +
      word('税', 50, 78, 34, '#fff', line, 6),
  ],
  [C.QuantumTax]: [
    ['purple', 'teal'],
    (line) =>
      [0, 60, 120]
        .map(
          (turn) =>
            `<ellipse cx="50" cy="50" rx="44" ry="16" fill="none" stroke="${line}" stroke-width="9" transform="rotate(${turn} 50 50)"/><ellipse cx="50" cy="50" rx="44" ry="16" fill="none" stroke="url(#b)" stroke-width="4" transform="rotate(${turn} 50 50)"/>`,
        )
        .join('') + ball(line, 50, 50, 15),
  ],
  [C.HappyFund]: [
    ['pink', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M18 40q8-24 36-24 12 0 20 6l12-6-2 16q6 6 8 14l6 2v16l-10 4q-4 8-10 12v12H64v-8H42v8H28V80Q10 66 18 40z') +
      `<circle cx="72" cy="42" r="4" fill="${line}"/><path d="M36 26h20" stroke="${line}" stroke-width="6" stroke-linecap="round"/>` +
      coin(line, 46, 12, 11).replaceAll('url(#a)', 'url(#b)'),
  ],
  [C.DeviceArea]: [
    ['dark', 'red'],
    (line) =>
      `<g transform="rotate(-24 50 50)">${shape('url(#a)', line, 'M20 46h60v10H20z')}${shape('url(#b)', line, 'M16 26h12v50H16zM72 26h12v50H72z')}${shape('url(#a)', line, 'M6 34h10v34H6zM84 34h10v34H84z')}</g>`,
  ],
  [C.BlockParty]: [
    ['pink', 'gold'],
    (line) =>
      shape('url(#b)', line, 'M10 92L34 34l34 34z') +
      `<path d="M20 68l16 16M28 50l26 26" stroke="${line}" stroke-width="4"/>` +
      ball(line, 66, 20, 7) +
      ball(line, 86, 46, 6) +
      shape('url(#a)', line, 'M44 10l6 12 12-2-10 10zM76 66l14 4-12 8z', 3) +
      `<path d="M52 44q10-14 26-12" stroke="url(#a)" stroke-width="6" fill="none" stroke-linecap="round"/>`,
  ],
  [C.BlockBuilding]: [
    ['orange', 'cream'],
    (line) =>
      shape('url(#b)', line, 'M16 44h68v48H16z') +
      shape('url(#a)', line, 'M10 24h80l6 22H4z') +
      shape(PAINTS.blue[1], line, 'M26 58h20v18H26zM58 58h16v34H58z', 3),
  ],
  [C.Transportation]: [
    ['teal', 'cream'],
    (line) =>
      `<ellipse cx="50" cy="82" rx="42" ry="12" fill="${line}" opacity=".4"/>${ball(line, 50, 46, 40)}${ball(line, 50, 46, 29, PAINTS.dark[1])}<path d="M50 26a20 20 0 1 1-19 26M50 36a10 10 0 1 0 9 14" stroke="url(#b)" stroke-width="6" fill="none" stroke-linecap="round"/>`,
  ],
  [C.MassiveCoins]: [
    ['gold', 'orange'],
    (line) =>
      [
        [30, 76],
        [70, 76],
        [50, 82],
        [38, 54],
        [62, 54],
        [50, 30],
      ]
        .map(([x, y]) => coin(line, x, y, 19))
        .join(''),
  ],
  [C.ResCell]: [
    ['brown', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M12 24h76v64H12z') +
      `<path d="M12 46h76M12 66h76M32 24v64M68 24v64" stroke="${line}" stroke-width="4"/>` +
      shape('url(#b)', line, 'M40 44h20v20H40z', 3),
  ],
  [C.SpecialResCell]: [
    ['purple', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M14 42h72v50H14z') +
      shape('url(#a)', line, 'M8 28h84v18H8z') +
      shape('url(#b)', line, 'M42 28h16v64H42z', 3) +
      shape('url(#b)', line, 'M50 28Q26 26 28 12q12-8 22 16 10-24 22-16 2 14-22 16z'),
  ],
};

/** A slab seen from above at an angle; screens tint it. */
function tile(width: number, height: number, depth: number): string {
  // Half sizes, as the diamond is built from its middle. The tile of 200 by 114 has its middle at
  // 100, 57; depth is added below and does not move it.
  const [w, h] = [width / 2, height / 2];
  // Share of the half size that the inner diamond takes up. On the tile of 200 by 114 its right
  // corner lies at 100 + 86 = 186, leaving a rim of 14 there.
  const m = 0.86;
  const inner = `M${w} ${h - h * m}L${w + w * m} ${h}L${w} ${h + h * m}L${w - w * m} ${h}z`;
  // The two sides are shaded differently, the left one lighter, while the top stays white to take
  // a tint well. Corners keep 2 units away from the border because the outline is 3 wide and half
  // of it falls outside the path. The picture is height + depth tall, so 114 and 24 make 138.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height + depth}"><path d="M2 ${h}L${w} ${height - 2}V${height + depth - 2}L2 ${h + depth}z" fill="#c9bfae"/><path d="M${width - 2} ${h}L${w} ${height - 2}V${height + depth - 2}L${width - 2} ${h + depth}z" fill="#a3978a"/><path d="M${w} 2L${width - 2} ${h}L${w} ${height - 2}L2 ${h}z" fill="#fff"/><path d="${inner}" fill="#fff" stroke="#000" stroke-opacity=".14" stroke-width="3"/><path d="M${w} 2L${width - 2} ${h}V${h + depth}L${w} ${height + depth - 2}L2 ${h + depth}V${h}z" fill="none" stroke="#6b4423" stroke-width="3" stroke-linejoin="round"/></svg>\n`;
}

/**
 * One path for the won star and for its empty socket, so that a star laid on the row covers the
 * socket exactly. It is drawn for a box 36 wide.
 */
const STAR = 'M18 2l5 10 11 2-8 8 2 11-10-5-10 5 2-11-8-8 11-2z';
/**
 * The order gives the numbers: gold is star_1 with star_bg_1, purple is star_3 with star_bg_3.
 */
const STAR_PAINTS: readonly PaintName[] = ['gold', 'pink', 'purple'];
const star = (paint: PaintName): string => svg(36, 36, [paint], shape('url(#a)', PAINTS[paint][2], STAR, 2.5));
/**
 * Sockets start at 8, 44 and 80, one star's width of 36 apart, which leaves 8 units free at both
 * ends of the 124. Whoever lays stars on the row needs the same step and an offset of 5 from the
 * top.
 */
const starRow = (paint: PaintName): string =>
  svg(
    124,
    44,
    [],
    `<rect x="1" y="4" width="122" height="38" rx="19" fill="${PAINTS[paint][2]}"/><g fill="#000" opacity=".35">${[8, 44, 80].map((x) => `<path transform="translate(${x} 5)" d="${STAR}"/>`).join('')}</g>`,
  );

// ---- the ground ----

const LAWN = ['#bfe08a', '#a7cf73'];
/** Meadows with paths, under everything. */
function meadow(width: number, height: number, [light, dark]: readonly string[]): string {
  // Scattered by multiplication and remainder instead of chance, so each run yields the same
  // picture. On the meadow of 1759 by 1278, spot 5 lies at 1895 % 1759 = 136 and 2855 % 1278 =
  // 299.
  const spots = Array.from({ length: 90 }, (_, i) => {
    const x = (i * 379) % width;
    const y = (i * 571) % height;
    // A remainder of 1 or 2 gives a tuft of grass and 0 a flower, so 60 of the 90 spots are grass.
    // The night ground swaps this grass colour by its exact text in boardPictures; change it here
    // and it has to change there.
    return i % 3
      ? `<path d="M${x} ${y}q6-14 12 0M${x + 8} ${y}q6-12 12 2" stroke="#7fae52" stroke-width="4" fill="none" stroke-linecap="round"/>`
      : `<circle cx="${x}" cy="${y}" r="6" fill="#fff6d0"/><circle cx="${x}" cy="${y}" r="2.5" fill="#f2a732"/>`;
  }).join('');
  // The diamond touches all four edges of its pattern cell, so neighbouring cells join into an
  // unbroken chequer. The two tones come from the caller, which is how day and night share this
  // drawing.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"><defs><pattern id="p" width="240" height="138" patternUnits="userSpaceOnUse"><rect width="240" height="138" fill="${light}"/><path d="M120 0l120 69-120 69L0 69z" fill="${dark}" opacity=".55"/></pattern></defs><rect width="${width}" height="${height}" fill="url(#p)"/>${spots}</svg>\n`;
}

/**
 * The keys decide which boards get a platform and, above 0, a banner. Each key needs a row in
 * RINGS as well, otherwise platform fails when it takes the sizes apart.
 */
const HALL_FLOORS: Readonly<Record<number, readonly [slab: string, floor: string, line: string]>> = {
  [E_MGChessboardType.Street_Chessboard]: ['#7b8aa5', '#c5d3e8', '#3d4a63'],
  [E_MGChessboardType.FightHall_Chessboard]: ['#c98a52', '#f6dba6', '#6b3a16'],
  [E_MGChessboardType.GravityChamber_Chessboard]: ['#5f8ea8', '#bfe3ee', '#28506a'],
  [E_MGChessboardType.AbilityChamber_Chessboard]: ['#8d74bd', '#dccdf5', '#46306f'],
  [E_MGChessboardType.Bathroom_Chessboard]: ['#57a598', '#c9f1e3', '#1f5c53'],
  [E_MGChessboardType.TherapyRoom_Chessboard]: ['#cc7a9c', '#fbd5e2', '#7a3350'],
};
/** Half the size of what the ring of each board covers. */
const RINGS: Readonly<Record<number, readonly [number, number]>> = {
  0: [750, 431],
  1: [850, 545],
  2: [750, 431],
  3: [850, 488],
  4: [950, 545],
  5: [1050, 602],
};

/**
 * The board's number picks both the colours and the ring. The result is as large as the ring with
 * a margin, so it changes whenever RINGS does.
 */
function platform(board: number): string {
  const [slab, floor, line] = HALL_FLOORS[board];
  const [rw, rh] = RINGS[board];
  // The margin is added to half sizes, so it applies on each side. Board 0 with 750 and 431 gets w
  // = 810 and h = 467, a picture of 1620 by 984 with the depth of 50.
  const [w, h, depth] = [rw + 60, rh + 36, 50];
  // Diamonds around one middle, where k is the share of the full half size: 1 would touch the
  // edges of the top and 0 would be a point. Changing k keeps the slope, so the rings stay
  // parallel.
  const diamond = (k: number): string => `M${w} ${h - k * h}L${w + k * w} ${h}L${w} ${h + k * h}L${w - k * w} ${h}z`;
  const width = 2 * w;
  // The side is drawn first and the slab covers all of it but the lower rim. The slab stops at
  // 0.996 because its outline of 6 needs room: for board 0 that leaves 3.24 units left and right,
  // against half a line of 3. Floor, dashes and the faint inner diamonds follow, each further in
  // than the last.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${2 * h + depth}"><path d="M3 ${h}v${depth}L${w} ${2 * h + depth - 3}L${width - 3} ${h + depth}v-${depth}L${w} ${2 * h - 3}z" fill="${line}"/><path d="${diamond(0.996)}" fill="${slab}" stroke="${line}" stroke-width="6" stroke-linejoin="round"/><path d="${diamond(0.58)}" fill="${floor}" stroke="${line}" stroke-width="5" stroke-linejoin="round"/><path d="${diamond(0.52)}" fill="none" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-dasharray="26 18"/><g stroke="${line}" stroke-opacity=".14" stroke-width="4">${[0.2, 0.36].map((k) => `<path d="${diamond(k)}" fill="none"/>`).join('')}</g></svg>\n`;
}

/**
 * Shadow, wall, joints and crane are laid down in that order. The mast ends at 120, where the wall
 * begins, and the rope from 22 to 70 ends at the top of the load, so these numbers have to move
 * together.
 */
const buildingSite = svg(
  300,
  260,
  ['brown', 'gold'],
  `<ellipse cx="150" cy="226" rx="140" ry="28" fill="#8a6a4a" opacity=".5"/>${shape('url(#a)', '#55290f', 'M40 120h220v100H40z')}<path d="M40 150h220M40 185h220M90 120v100M150 120v100M210 120v100" stroke="#55290f" stroke-width="5"/>${shape('url(#b)', '#8f5210', 'M100 10h14v110h-14zM60 10h190v12H60z')}<path d="M230 22v48" stroke="#55290f" stroke-width="4"/>${shape('url(#b)', '#8f5210', 'M212 70h36v26h-36z')}`,
);
/**
 * All are half transparent, so the ground shows through wherever they are strewn. The file number
 * is the place in the list plus one.
 */
const decorations: readonly string[] = [
  svg(
    180,
    180,
    ['cream'],
    '<g opacity=".5"><circle cx="90" cy="90" r="60" fill="url(#a)"/><circle cx="90" cy="90" r="34" fill="none" stroke="#fff" stroke-width="10"/></g>',
  ),
  svg(180, 180, ['cream'], '<path d="M90 20l20 46 50 4-38 34 12 50-44-26-44 26 12-50-38-34 50-4z" fill="url(#a)" opacity=".5"/>'),
  svg(
    180,
    180,
    ['cream'],
    '<rect x="40" y="40" width="100" height="100" rx="24" fill="url(#a)" opacity=".5" transform="rotate(20 90 90)"/>',
  ),
  svg(180, 180, ['cream'], '<path d="M30 110q0-40 40-36 16-36 50-16 40 0 36 44 0 24-30 24H56q-26 0-26-16z" fill="url(#a)" opacity=".5"/>'),
];

// ---- dice ----

const PIPS: Readonly<Record<number, readonly (readonly [number, number])[]>> = {
  1: [[0, 0]],
  2: [
    [-1, -1],
    [1, 1],
  ],
  3: [
    [-1, -1],
    [0, 0],
    [1, 1],
  ],
  4: [
    [-1, -1],
    [1, -1],
    [-1, 1],
    [1, 1],
  ],
  5: [
    [-1, -1],
    [1, -1],
    [0, 0],
    [-1, 1],
    [1, 1],
  ],
  6: [
    [-1, -1],
    [1, -1],
    [-1, 0],
    [1, 0],
    [-1, 1],
    [1, 1],
  ],
};
/**
 * The value must be from 1 to 6, since PIPS has no entry for others and the lookup would fail. The
 * jail changes only colours, so both kinds have the same shape and can replace each other in the
 * middle of a roll.
 */
function die(value: number, inJail: boolean): string {
  const [body, line, pip] = inJail ? ['#cfd8e6', '#3d4a63', '#3d4a63'] : ['#fffdf3', '#8f3f0c', '#e4553d'];
  // Positions of -1, 0 and 1 become steps of 26 around 60, 56. A six thus has columns at 34 and 86
  // and rows at 30, 56 and 82. The single pip of a one gets a radius of 16 instead of 10.
  const dots = PIPS[value]
    .map(([x, y]) => `<circle cx="${60 + 26 * x}" cy="${56 + 26 * y}" r="${value === 1 ? 16 : 10}" fill="${pip}"/>`)
    .join('');
  // The dark square reaches down to 120 and the bright one over it only to 110. The strip left
  // between them makes the die look thick.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="124"><rect x="6" y="12" width="108" height="108" rx="24" fill="${line}"/><rect x="6" y="4" width="108" height="106" rx="24" fill="${body}" stroke="${line}" stroke-width="5"/><path d="M24 18h60" stroke="#fff" stroke-width="8" stroke-linecap="round"/>${dots}</svg>\n`;
}
/**
 * Both dice are drawn by hand and not with die, showing a three and a one. Each is turned about a
 * point near its own middle, and its pips sit in the same group so that they turn with it.
 */
const diceButton = svg(
  190,
  170,
  ['orange', 'cream'],
  `<ellipse cx="95" cy="92" rx="92" ry="72" fill="#8f3f0c"/><ellipse cx="95" cy="82" rx="92" ry="74" fill="url(#a)" stroke="#8f3f0c" stroke-width="5"/><ellipse cx="95" cy="44" rx="64" ry="22" fill="#fff" opacity=".3"/><g transform="rotate(-12 70 78)"><rect x="36" y="40" width="66" height="66" rx="15" fill="url(#b)" stroke="#8f3f0c" stroke-width="4"/><circle cx="53" cy="57" r="7" fill="#e4553d"/><circle cx="85" cy="89" r="7" fill="#e4553d"/><circle cx="69" cy="73" r="7" fill="#e4553d"/></g><g transform="rotate(14 118 72)"><rect x="88" y="38" width="62" height="62" rx="14" fill="url(#b)" stroke="#8f3f0c" stroke-width="4"/><circle cx="119" cy="69" r="11" fill="#e4553d"/></g>`,
);

// ---- windows ----

const T = E_MiniWorldEventType;
/**
 * Each row yields three pictures in boardPictures: a scene, an icon of 80 and a buff of 120. As
 * this is a list and not a full record, an event type without a row compiles and simply gets no
 * picture. The doubled reward cuts the hole out of its coin, the first and only path there, to
 * make room for the writing.
 */
const EVENTS: readonly (readonly [E_MiniWorldEventType, Icon])[] = [
  [T.GetRes, CELLS[C.MassiveCoins]],
  [T.LoseRes, CELLS[C.Tax]],
  [T.Forward, [['green', 'cream'], (line) => shape('url(#a)', line, 'M8 34h44V12l40 38-40 38V66H8z')]],
  [T.Backward, [['red', 'cream'], (line) => shape('url(#a)', line, 'M92 34H48V12L8 50l40 38V66h44z')]],
  [T.ForwardToType, CELLS[C.Transportation]],
  [
    T.TimeLimitTask,
    [
      ['gold', 'cream'],
      (line) =>
        shape('url(#b)', line, 'M20 14h60v78H20z') +
        shape('url(#a)', line, 'M34 6h32v16H34z') +
        `<path d="M32 42l6 7 12-14M32 66l6 7 12-14M58 46h14M58 70h14" stroke="${line}" stroke-width="5" fill="none"/>`,
    ],
  ],
  [T.TimeLimitCellReward, CELLS[C.DeviceArea]],
  [
    T.TimeLimitDoubleReward,
    [['orange', 'gold'], (line) => coin(line, 50, 50, 44).replace(/<path[^>]*>/, '') + word('×2', 50, 66, 46, '#fff', line, 8)],
  ],
  [T.TimeLimitExtraRentPlayer, CELLS[C.BlockBuilding]],
];
/**
 * Sets the same body that draw uses on a wide card. It therefore accepts whatever fits an Icon, be
 * it a cell, an event or a treasure.
 */
const scene = (icon: Icon): string => {
  const [paints, body] = icon;
  // The rays reach 290 from the middle, further than the 264 to a corner, and the picture's border
  // cuts them off. They would also run over the card's rim, which is why the rim is drawn a second
  // time without a fill. At 1.8 the icon is 180 large, and moved by 140 and 40 it is centred on
  // 230, 130.
  return svg(
    460,
    260,
    paints,
    `<rect x="3" y="3" width="454" height="254" rx="26" fill="#fff3d6" stroke="#c98a52" stroke-width="6"/><g stroke="#f4dca8" stroke-width="26">${[0, 40, 80, 120, 160].map((turn) => `<path d="M230 130L-60 130" transform="rotate(${turn} 230 130)"/><path d="M230 130L520 130" transform="rotate(${turn} 230 130)"/>`).join('')}</g><rect x="3" y="3" width="454" height="254" rx="26" fill="none" stroke="#c98a52" stroke-width="6"/><g transform="translate(140 40) scale(1.8)">${body(PAINTS[paints[0]][2])}</g>`,
  );
};

/**
 * The place gives the number, so the chest is treasure_1. The first entry also fills the scene
 * under xunbao, and putting another in front would change both.
 */
const TREASURES: readonly Icon[] = [
  [
    ['red', 'gold'],
    (line) =>
      shape('url(#a)', line, 'M8 40q0-26 26-26h32q26 0 26 26v6H8z') +
      shape('url(#a)', line, 'M8 46h84v42H8z') +
      shape('url(#b)', line, 'M40 38h20v24H40z', 3) +
      shape('url(#b)', line, 'M8 44h32v8H8zM60 44h32v8H60z', 2),
  ],
  [
    ['blue', 'cream'],
    (line) =>
      shape('url(#a)', line, 'M50 92L8 40l18-28h48l18 28z') +
      `<path d="M8 40h84M26 12l14 28 10 52 10-52 14-28M40 40l10-28 10 28" stroke="${line}" stroke-width="3" fill="none"/>`,
  ],
  [['gold', 'orange'], (line) => coin(line, 34, 60, 26) + coin(line, 64, 44, 28)],
];

/**
 * The outline is that of the Defense cell, and both are drawn at 48, so the empty and the full
 * shield can change places without a jump. The type asks for two paints, though the body uses only
 * the line and a thin white.
 */
const EMPTY_SHIELD: Icon = [
  ['dark', 'dark'],
  (line) => `<path d="M50 6l36 12v30q0 32-36 46-36-14-36-46V18z" fill="#fff" fill-opacity=".16" stroke="${line}" stroke-width="5"/>`,
];

/**
 * Outline shared by the pieces of a shop, put straight into their tags. It holds no fill, so each
 * piece must bring its own.
 */
const FRONT = 'stroke="#55290f" stroke-width="3" stroke-linejoin="round"';

/** A shop with flats above it, 100 wide, on the pavement. */
function shopFront(x: number, floors: number, wall: string, roof: string): string {
  // Floors are stacked upwards from 560, at 52 each: two floors start at 456, three at 404, four
  // at 352. The ground floor below stays the same, so all shops meet the pavement at 650.
  const top = 560 - floors * 52;
  const windows = Array.from({ length: floors * 2 }, (_, i) => {
    // Two windows to a floor, at x = 16 and 56; i = 3 is the right one of the second row. The
    // lowest row ends at 554 for any number of floors, clear of the awning at 566.
    const place = `x="${16 + (i % 2) * 40}" y="${top + 14 + Math.floor(i / 2) * 52}"`;
    // Every third window is blue and the others are lit. Adding the number of floors shifts the
    // pattern: with three floors windows 0 and 3 are blue, with two floors it is window 1.
    return `<rect ${place} width="28" height="32" rx="5" fill="${(i + floors) % 3 ? '#ffe58f' : '#8fd3f4'}" ${FRONT}/>`;
  });
  // Five strips of 20 fill the width of 100. Being an odd number, they begin and end with the
  // roof's colour.
  const awning = [0, 1, 2, 3, 4].map(
    (i) => `<path d="M${i * 20} 566h20v16a10 10 0 0 1-20 0z" fill="${i % 2 ? '#fff6e0' : roof}" ${FRONT}/>`,
  );
  // The roof juts out 4 units on both sides. Shops stand 100 apart, so the one drawn later covers
  // its neighbour's edge, and the order of the calls in houses settles who is in front. Only x is
  // moved, as heights are those of the whole street.
  return `<g transform="translate(${x} 0)"><rect y="${top}" width="100" height="${650 - top}" fill="${wall}" ${FRONT}/><path d="M-4 ${top}l18-34h72l18 34z" fill="${roof}" ${FRONT}/>${windows.join('')}<rect x="12" y="600" width="40" height="32" rx="4" fill="#8fd3f4" ${FRONT}/><rect x="62" y="600" width="26" height="50" rx="4" fill="#a5623a" ${FRONT}/>${awning.join('')}</g>`;
}

/**
 * The point given is the lower left end of the cloud. Three arcs lead 66 units to the right, and
 * closing the path makes the flat base.
 */
const puff = (x: number, y: number): string =>
  `<path transform="translate(${x} ${y})" d="M0 0a16 16 0 0 1 6-31a24 24 0 0 1 45-6a19 19 0 0 1 15 37z" fill="#fff" opacity=".85"/>`;

/** Half a street, which covers half a screen. */
const houses = `<svg xmlns="http://www.w3.org/2000/svg" width="380" height="950"><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#58b4f0"/><stop offset=".7" stop-color="#dff4ff"/></linearGradient><rect width="380" height="950" fill="url(#sky)"/>${[
  puff(40, 190),
  puff(210, 120),
  puff(250, 225),
  '<rect y="650" width="380" height="46" fill="#d9cdb8"/><rect y="696" width="380" height="254" fill="#6b7390"/><path d="M0 696h380" stroke="#55290f" stroke-width="4"/>',
  '<path d="M20 780h360" stroke="#fff6e0" stroke-width="7" stroke-dasharray="50 40"/>',
  shopFront(30, 3, '#fbd5e2', '#a868e6'),
  shopFront(230, 3, '#bfe3ee', '#3f9fe8'),
  shopFront(130, 4, '#f6dba6', '#e4553d'),
  shopFront(330, 2, '#d5efc0', '#4cae4f'),
].join('')}</svg>\n`;

/** The wall behind windows that fill the screen. */
const room = `<svg xmlns="http://www.w3.org/2000/svg" width="375" height="833"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#8d74bd"/><stop offset="1" stop-color="#4a3a78"/></linearGradient><pattern id="p" width="90" height="90" patternUnits="userSpaceOnUse"><path d="M45 8l37 37-37 37L8 45z" fill="#fff" opacity=".05"/></pattern></defs><rect width="375" height="833" fill="url(#a)"/><rect width="375" height="833" fill="url(#p)"/></svg>\n`;
/**
 * The dark disc sits 4 units lower than the bright one and shows as a rim beneath it. The sheet
 * and its lines are centred on the upper disc.
 */
const recordButton = svg(
  72,
  72,
  ['blue', 'cream'],
  `<circle cx="36" cy="38" r="32" fill="#1d5596"/><circle cx="36" cy="34" r="32" fill="url(#a)" stroke="#1d5596" stroke-width="3"/>${shape('url(#b)', '#1d5596', 'M20 18h28q5 0 5 5v28H25q-5 0-5-5z', 3)}<path d="M28 28h17M28 36h17M28 44h11" stroke="#1d5596" stroke-width="3.5" stroke-linecap="round"/>`,
);

/**
 * The bars are stroked twice at the same places, 12 wide in dark and 5 wide in light, so both
 * lists of x must stay alike. Roof and floor come last and lie over the ends of the bars. Nothing
 * fills the gaps, so whatever is behind the cage remains visible.
 */
const cage = svg(
  150,
  200,
  ['silver'],
  `<ellipse cx="75" cy="186" rx="68" ry="12" fill="#20263a" opacity=".4"/><g stroke="#4f6478" stroke-width="12" stroke-linecap="round">${[16, 45, 75, 105, 134].map((x) => `<path d="M${x} 40v140"/>`).join('')}</g><g stroke="#dfe6f0" stroke-width="5" stroke-linecap="round">${[16, 45, 75, 105, 134].map((x) => `<path d="M${x} 40v140"/>`).join('')}</g>${shape('url(#a)', '#4f6478', 'M6 44Q75-14 144 44v14H6zM6 174h138v16H6z')}`,
);

/**
 * The three jail pictures go through here, which keeps them at one size of 140.
 */
const policeCard = (icon: Icon): string => draw(icon, 140);
/**
 * Built from the ground up: shadow, base, body, face, hair, headband and eyes, each covering part
 * of the one before. It needs three gradients, c for the base, a for the body and b for the face;
 * ball is told b outright because it would otherwise take a.
 */
const piece = svg(
  110,
  150,
  ['red', 'fair', 'gold'],
  `<ellipse cx="55" cy="136" rx="46" ry="13" fill="#20110a" opacity=".35"/>${shape('url(#c)', '#8f5210', 'M14 118q0-12 41-12t41 12v10q0 12-41 12t-41-12z')}${shape('url(#a)', '#87200f', 'M26 114q0-52 29-52t29 52q-29 12-58 0z')}<path d="M55 66v46M30 92h50" stroke="#ffe58f" stroke-width="7"/>${ball('#6b3018', 55, 38, 29, 'url(#b)')}<path d="M27 32q4-26 28-26t28 26q-28-12-56 0z" fill="#3a3047" stroke="#17121f" stroke-width="4" stroke-linejoin="round"/><path d="M26 32h58" stroke="#e4553d" stroke-width="8"/><circle cx="46" cy="44" r="4" fill="#17121f"/><circle cx="65" cy="44" r="4" fill="#17121f"/><path d="M48 54q7 6 14 0" stroke="#6b3018" stroke-width="4" fill="none" stroke-linecap="round"/>`,
);

/**
 * Takes its colours from the same row as the platform, so a board's banner and its hall match.
 */
const banner = (board: number): string => {
  const [slab, floor, line] = HALL_FLOORS[board];
  // Five slabs go up and down in turn. The remainder of -1 by 2 is -1, which counts as true, so
  // the slabs -1, 1 and 3 sit 14 lower and 0 and 2 sit 14 higher. They start 76 apart but are 120
  // wide, so each overlaps the one before.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="150"><rect x="3" y="3" width="594" height="144" rx="22" fill="${floor}" stroke="${line}" stroke-width="5"/><g transform="translate(160 75)">${[-1, 0, 1, 2, 3].map((i) => `<path d="M${i * 76} ${i % 2 ? 14 : -14}l60-34 60 34-60 34z" fill="${slab}" stroke="${line}" stroke-width="3"/>`).join('')}</g></svg>\n`;
};
/**
 * The place is only written on the crown; the paint is chosen by the caller, which pairs gold,
 * silver and orange with 1, 2 and 3.
 */
const rankMedal = (place: number, paint: PaintName): string =>
  svg(
    72,
    72,
    [paint],
    shape('url(#a)', PAINTS[paint][2], 'M8 12l14 14L36 6l14 20 14-14-4 44H12z') +
      word(String(place), 36, 54, 30, '#fff', PAINTS[paint][2], 6),
  );
const frame = (light: string, line: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="120"><rect x="3" y="3" width="114" height="114" rx="18" fill="${light}" stroke="${line}" stroke-width="5"/></svg>\n`;
/**
 * The path is stroked and not filled, so it may consist of open lines: a tick is one line, a cross
 * two. It has to fit the disc of radius 17 around 20, 20.
 */
const mark = (paint: PaintName, path: string): string =>
  svg(
    40,
    40,
    [paint],
    ball(PAINTS[paint][2], 20, 20, 17, 'url(#a)', 3) +
      `<path d="${path}" stroke="#fff" stroke-width="5" fill="none" stroke-linecap="round" stroke-linejoin="round"/>`,
  );

/**
 * As large as cardFace, with the same rim, so a card can be turned over without changing its
 * outline.
 */
const cardBack = svg(
  156,
  190,
  ['brown', 'gold'],
  `<rect x="3" y="3" width="150" height="184" rx="18" fill="url(#a)" stroke="#55290f" stroke-width="5"/><rect x="16" y="16" width="124" height="158" rx="10" fill="none" stroke="url(#b)" stroke-width="4"/>${word('?', 78, 122, 76, '#ffe58f', '#55290f', 10)}`,
);
/**
 * Used for the face and also for back_0, which differ in nothing but the fill.
 */
const cardFace = (light: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="156" height="190"><rect x="3" y="3" width="150" height="184" rx="18" fill="${light}" stroke="#55290f" stroke-width="5"/></svg>\n`;

/** Pictures by path below the folder of assets. */
export function boardPictures(): Record<string, string> {
  const own = 'images/uis/monopoly';
  const icons = 'images/dynamic_icon';
  // Keys of an object come as text, and the numbers are needed for the lookup types and for the
  // test that leaves out board 0.
  const boards = Object.keys(HALL_FLOORS).map(Number);
  // Paths have no ending; whoever writes the files has to add it. Board 0 gets a platform but no
  // banner. The night ground is a meadow in other tones whose grass is recoloured afterwards,
  // while its flowers keep their daytime colours. Dice in jail share the folder of the others and
  // differ by the prefix dice2_.
  return Object.fromEntries([
    ...Object.entries(CELLS).map(([kind, icon]) => [`${icons}/board_item/${kind}`, draw(icon)]),
    ...EVENTS.flatMap(([type, icon]) => [
      [`${icons}/board_random/${type}`, scene(icon)],
      [`${icons}/board_event/${type}`, draw(icon, 80)],
      [`${icons}/board_event/${type}_buff`, draw(icon, 120)],
    ]),
    ...boards.filter((board) => board > 0).map((board) => [`${icons}/board_banner/${board}`, banner(board)]),
    ...boards.map((board) => [`${own}/ground/platform_${board}`, platform(board)]),
    [`${own}/ground/meadow`, meadow(1759, 1278, LAWN)],
    [`${own}/ground/night`, meadow(1113, 1014, ['#6f86b8', '#5f75a6']).replaceAll('#7fae52', '#8fa3cf')],
    [`${own}/ground/site`, buildingSite],
    [`${own}/ground/room`, room],
    [`${own}/main_ui/btn_record`, recordButton],
    [`${own}/tile`, tile(200, 114, 24)],
    [`${own}/tile_corner`, tile(400, 232, 30)],
    ...STAR_PAINTS.flatMap((paint, i) => [
      [`${own}/star_${i + 1}`, star(paint)],
      [`${own}/star_bg_${i + 1}`, starRow(paint)],
    ]),
    ...decorations.map((picture, i) => [`${own}/deco/street_deco_${i + 1}`, picture]),
    [`${own}/piece`, piece],
    [`${own}/prison_spr`, cage],
    [`${own}/main_ui/btn_dice`, diceButton],
    [`${own}/main_ui/shield_1`, draw(CELLS[C.Defense], 48)],
    [`${own}/main_ui/shield_0`, draw(EMPTY_SHIELD, 48)],
    [`${own}/ground/curtain`, houses],
    [
      `${own}/main_ui/icon_jifen`,
      draw(
        [
          ['orange', 'gold'],
          (line) => ball(line, 50, 50, 44) + shape('url(#b)', line, 'M50 18l9 22 24 2-18 15 6 24-21-13-21 13 6-24-18-15 24-2z', 3),
        ],
        48,
      ),
    ],
    [`${own}/main_ui/jail_pic_1`, policeCard(CELLS[C.Prison])],
    [`${own}/main_ui/jail_pic_2`, policeCard(CELLS[C.Tax])],
    [`${own}/main_ui/jail_pic_3`, policeCard(CELLS[C.Park])],
    ...TREASURES.map((icon, i) => [`${own}/hunt_treasure/treasure_${i + 1}`, draw(icon)]),
    [`${own}/hunt_treasure/back`, cardBack],
    [`${own}/hunt_treasure/face`, cardFace('#fff3d6')],
    [`${own}/hunt_treasure/back_0`, cardFace('#d9c7a6')],
    [`${own}/world_view/frame_0`, frame('#d8cbb6', '#a08a6c')],
    [`${own}/world_view/frame_1`, frame('#fff3d6', '#c98a52')],
    ...[1, 2, 3, 4, 5, 6].flatMap((value) => [
      [`move_animation/dice/${value}`, die(value, false)],
      [`move_animation/dice/dice2_${value}`, die(value, true)],
    ]),
    ['move_animation/effect/shijian/xunbao', scene(TREASURES[0])],
    ['move_animation/effect/shijian/tiguan', scene(CELLS[C.KickTheGuild])],
    ...(['gold', 'silver', 'orange'] as const).map((paint, i) => [`images/uis/rank/icon_rank_${i + 1}`, rankMedal(i + 1, paint)]),
    ['images/common/embellish/mark_xy1', mark('green', 'M12 21l6 6 11-13')],
    ['images/common/embellish/mark_xy0', mark('red', 'M13 13l14 14M27 13L13 27')],
  ]);
}
