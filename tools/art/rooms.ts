// Floors and walls of the halls. Each is drawn flat and then laid into its plane.
import { E_BIZDeviceType, E_BIZVenueType } from '../../src/shared/enums';
import { FOOT, type Style } from './blocks';
import { CELL, PLANS, type Plan, potsOf, stepsOf } from './halls';
import { box, disc, halo, INK, lantern, path, picture, repeat, stroke } from './scenery';

/**
 * Draws the floor and the two walls of the halls as SVG and lists them by file name. Parts are
 * drawn flat as strings, a matrix lays them into the floor or a wall, and roomPicture gathers them
 * around one origin, the far corner of the floor. floorOf and wallsOf take measures from a plan,
 * and colours and furnishings from a Theme, which roomFiles looks up by venue and outside callers
 * can get from themeOf. Nothing is sorted by depth: what comes later in a string covers what comes
 * earlier, so the order of the parts matters throughout.
 */
const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
/** The edge of a cell in a plane. */
const UNIT = CELL.gridWidth / 2;
/**
 * The matrix of a wall leaves vertical lengths as they are, so this is also the height on the
 * screen. Above the dado remain 280 − 78 = 202.
 */
const WALL = 280;
const DADO = 78;
/**
 * The thickness of the floor. The lowest step lies 12 * 2 + 8 = 32 down, just within it.
 */
const SLAB = 34;
/** Around the pictures, for outlines, steps and pots. */
const PAD = 40;
/** A wall is divided by posts so far apart. */
const BAY = 4 * UNIT;

export interface Theme {
  readonly floor: string;
  /** Covers two cells by two. */
  readonly tile: string;
  readonly rug: string;
  readonly wall: string;
  readonly dado: string;
  readonly trim: string;
  /** What the bays of the walls show in turn, around the middle of their upper part. */
  readonly bays: readonly string[];
  /** Stands on the origin. */
  readonly pot: string;
}

const fill = (d: string, colour: string, opacity = 1): string => `<path d="${d}" fill="${colour}" fill-opacity="${opacity}"/>`;
/**
 * Gives path data and not an element, so that several rectangles can be joined into one fill. A
 * half-transparent colour is then no darker where they meet.
 */
const rect = (x: number, y: number, width: number, height: number): string => `M${x} ${y}h${width}v${height}h${-width}z`;
const at = (x: number, y: number, drawn: string): string => `<g transform="translate(${x} ${y})">${drawn}</g>`;

// ---- what rooms are furnished with ----

const planks = (line: string): string =>
  fill(rect(0, 0, 24, 72), '#fff', 0.1) +
  fill(rect(48, 0, 24, 72), line, 0.1) +
  stroke('M0 0v72M24 0v72M48 0v72M72 0v72M0 18h24M24 54h24M48 36h24', line, 1.5, 0.45);
/**
 * The two filled squares lie on the diagonal, which makes a chequerboard when the tile repeats.
 * Lines on the border are cut in half by the pattern, and the next tile adds the other half.
 */
const squares = (line: string): string =>
  fill(rect(0, 0, 36, 36) + rect(36, 36, 36, 36), line, 0.16) + stroke('M0 0h72v72H0zM36 0v72M0 36h72', line, 1.5, 0.5);
/**
 * Inset by 4 on every side, so that neighbouring plates lie 8 apart.
 */
const plates = (line: string): string =>
  `<rect x="4" y="4" width="64" height="64" rx="8" fill="#fff" fill-opacity=".07" stroke="${line}" stroke-opacity=".6" stroke-width="2"/>` +
  stroke('M13 13h.1M59 13h.1M13 59h.1M59 59h.1', line, 4, 0.8);

/**
 * The view is not clipped: it has to fit the glass, 84 by 100 around the origin. The bars come
 * last and so lie over it.
 */
const pane = (frame: string, view: string, bars = 'M0-52v104M-44 0h88'): string =>
  box(-50, -58, 100, 116, frame, 6, 3) + box(-42, -50, 84, 100, '#bfeaf4', 3, 2) + view + stroke(bars, frame, 5);
const hills = fill('M-41 49V20q20-30 40-4 22-26 42 4v29z', '#8fd06a') + fill('M-30-24q2-14 16-10 12-10 18 4 12 2 6 10z', '#fff');
const scroll = (colour: string, sign: string): string =>
  box(-28, -62, 56, 124, colour, 2, 3) + fill(rect(-20, -48, 40, 96), '#fffaf0') + box(-34, 58, 68, 8, '#8a4f2a', 4, 2) + sign;
const porthole =
  disc(0, 0, 56, '#aebfce', 3) +
  disc(0, 0, 45, '#1b2147', 3) +
  disc(12, 10, 17, '#f3a53c', 2) +
  stroke('M-14 18q26 2 52-18', '#ffe9a8', 4) +
  stroke('M-24-18h.1M4-30h.1M26-20h.1M-28 12h.1M-8 32h.1M-6-10h.1', '#fff', 4);
const monitor =
  box(-50, -40, 100, 76, '#232846', 8, 3) +
  stroke('M-40 4h16l8-26 14 46 10-32 6 12h26', '#43e0d0', 4) +
  repeat(3, (i) => disc(-24 + 24 * i, 54, 6, ['#e4553d', '#ffe06a', '#5dbb43'][i], 2));
const arch =
  path('M-42 60V-20q0-36 42-48 42 12 42 48v80z', '#2c2350', 4) +
  fill('M10-40a22 22 0 1 0 14 34 18 18 0 0 1-14-34z', '#ffe9a8') +
  stroke('M-22 10h.1M-8 36h.1M22 28h.1M-24-24h.1', '#fff', 4) +
  box(-50, 56, 100, 10, '#d9b8f5', 3, 3);
/**
 * An arc whose ends coincide is not drawn, so the circle is one large arc that ends .1 beside its
 * start.
 */
const rune =
  halo(0, 0, 66, 66, '#f5b0ff', 0.7) + stroke('M0-42a42 42 0 1 0 .1 0M0-32q4 28 32 32-28 4-32 32-4-28-32-32 28-4 32-32z', '#fff1c4', 3);
const mountain =
  box(-60, -56, 120, 112, '#a8dcf0', 4, 3) +
  disc(32, -28, 13, '#f0664a', 0) +
  fill('M-58 54L-14-26h22l50 80z', '#5f87b8') +
  fill('M-28 0l14-26h22L24 0 10-8-2 2-14-8z', '#fff') +
  fill('M-58 54V38q14-12 29 0t29 0 29 0 29 0v16z', '#3f9fe8');
/**
 * The cloths are 34 wide and 34 apart, so they hang without a gap from −51 to 51.
 */
const curtain =
  repeat(3, (i) => box(-51 + 34 * i, -56, 34, 96, '#3c5f9e', 2, 2)) +
  box(-58, -62, 116, 9, '#c98d4b', 4, 2) +
  stroke('M-24 6q24 28 48 0M-13 0q-8-10 0-18t0-18M0 2q-8-10 0-20t0-20M13 0q-8-10 0-18t0-18', '#fff', 4);
const leafSign = disc(0, 0, 44, '#fff', 3) + fill('M-10-30h20v20h20v20H10v20h-20V10h-20v-20h20z', '#4fbf8a');

const tub = (colour: string): string => path('M-20-32h40L14 4q-14 7-28 0z', colour, 3) + box(-23, -38, 46, 9, colour, 4, 3);
/**
 * The leaves turn around a point in the mouth of the tub. The outer ones come first and are darker
 * (42² = 1764 is above 900, 18² = 324 is not), the inner ones cover them, and the tub hides the
 * lower ends.
 */
const plant = (colour: string): string =>
  [-42, 42, -18, 18]
    .map((angle) => path('M0 0q-24-44 0-84 24 40 0 84z', angle ** 2 > 900 ? '#4f9f4a' : '#6fc05e', 3, `translate(0 -32) rotate(${angle})`))
    .join('') + tub(colour);
/**
 * An angle of 0 counts as false and so picks the tall, light crystal. It is last in the list to
 * stand before the two leaning ones.
 */
const crystals =
  halo(0, -56, 54, 60, '#f5b0ff', 0.8) +
  [-26, 26, 0]
    .map((angle) =>
      path(`M-10 0v${angle ? -38 : -58}l10-16 10 16V0z`, angle ? '#a868e6' : '#d9a0ff', 3, `translate(0 -32) rotate(${angle})`),
    )
    .join('') +
  tub('#4d566e');
const beacon = halo(0, -70, 46, 56, '#43e0d0', 0.7) + box(-12, -106, 24, 74, '#a5f5ea', 11, 3) + tub('#6f8296');

/** The fighting hall changes with the style of its floor and its walls. */
const dojo = ([main, second, accent]: Style, level: number): Theme => ({
  floor: second,
  tile: fill(rect(0, 0, 72, 72), main, 0.22) + [planks, squares, plates][Math.floor((level - 1) / 2)](main),
  rug: accent,
  wall: second,
  dado: main,
  trim: accent,
  pot: plant(main),
  bays: [
    scroll(accent, stroke('M-10-30h20M-12-14h24M2-38q0 34 12 44M-10-4v14M-14 12l16-4M-10 26h20M0 22v18', INK, 3)),
    pane(main, hills),
    '',
    pane(main, hills),
    stroke('M0-84v40', INK, 3) + halo(0, 0, 62, 62, '#ffd35a', 0.6) + lantern(0, -22, 1),
  ],
});

/**
 * FightHall has no entry, which is what sends themeOf to dojo. Any other venue in PLANS needs one,
 * because roomFiles reads it without a fallback and the drawing functions take it apart at once.
 */
const THEMES: Readonly<Record<number, Theme>> = {
  [GravityChamber]: {
    floor: '#7686a8',
    tile: plates('#4a5678'),
    rug: '#43e0d0',
    wall: '#55628a',
    dado: '#39426a',
    trim: '#43e0d0',
    bays: [monitor, porthole],
    pot: beacon,
  },
  [AbilityChamber]: {
    floor: '#b9a4dc',
    tile: squares('#7a58b8'),
    rug: '#6a48a8',
    wall: '#8068b8',
    dado: '#54408c',
    trim: '#f0c060',
    bays: [rune, arch],
    pot: crystals,
  },
  [Bathroom]: {
    floor: '#e4f1ec',
    tile: squares('#6fb4c4'),
    rug: '#c98d4b',
    wall: '#f3dcb0',
    dado: '#7fc0cc',
    trim: '#a8602f',
    bays: [curtain, mountain],
    pot: plant('#8a93a8'),
  },
  [TherapyRoom]: {
    floor: '#fbeedd',
    tile: planks('#d9b08a'),
    rug: '#5fc4a0',
    wall: '#e2f5ea',
    dado: '#8fd4b8',
    trim: '#f29ab4',
    bays: [leafSign, pane('#fff', hills)],
    pot: plant('#f29ab4'),
  },
};

// ---- the room ----

export interface RoomPicture {
  readonly drawn: string;
  readonly width: number;
  readonly height: number;
  /** Of its lower edge, in the hall. */
  readonly y: number;
}

/** The far corner of the floor is the origin of its parts; it reaches so far above and below that. */
function roomPicture({ size, originY }: Plan, above: number, below: number, parts: readonly string[]): RoomPicture {
  // Half the width is the edge of the floor plus PAD, so the origin is in the middle and the side
  // corners lie PAD away from the borders.
  const [width, height] = [2 * (size * UNIT + PAD), above + below];
  // The hall counts y upwards and the picture downwards, hence the minus: with originY 300 and 500
  // below the origin, the lower edge is at −200.
  return { width, height, y: originY - below, drawn: picture(width, height, [at(width / 2, above, parts.join(''))]) };
}

/** Rows are x and columns y. */
const onFloor = (drawn: string, down = 0): string => `<g transform="matrix(1 .5 -1 .5 0 ${down})">${drawn}</g>`;
/** From the corner along the left (−1) or the right wall, and downwards from a height. */
const upright = (side: number, x: number, y: number, drawn: string): string =>
  `<g transform="matrix(${side} .5 0 1 ${x} ${y})">${drawn}</g>`;

/**
 * Paints from the bottom up: shadow, front sides, steps, then the surface with all that lies on
 * it. onFloor takes (x, y) to (x − y, (x + y) / 2), so the near corner (edge, edge) comes to (0,
 * edge) and the floor is twice as wide as it is high.
 */
export function floorOf(plan: Plan, { floor, tile, rug, dado, trim }: Theme): RoomPicture {
  const edge = plan.size * UNIT;
  const { from, width } = stepsOf(plan);
  const [start, wide] = [from * UNIT, width * UNIT];
  // Object.entries gives the keys as strings, so they become numbers before they are compared with
  // the enum. Lamps and TVs get no mat.
  const places = Object.entries(plan.devices).filter(([type]) => ![E_BIZDeviceType.Lamp, E_BIZDeviceType.TV].includes(Number(type)));
  // A mat is one row longer than the foot of its device and so shows in front of it. The 4 taken
  // off the width makes up for the shifted start, and the mat still ends on the border of a cell.
  const mats = places.map(
    ([, [row, col]]) =>
      `<rect x="${row * UNIT + 4}" y="${col * UNIT}" width="${(FOOT.rows + 1) * UNIT - 4}" height="${FOOT.cols * UNIT}" rx="14" fill="${rug}" fill-opacity=".16" stroke="${rug}" stroke-opacity=".45" stroke-width="3"/>`,
  );
  const medallion = at(
    (plan.pile[0] + 0.5) * UNIT,
    (plan.pile[1] + 0.5) * UNIT,
    `<circle r="70" fill="${rug}" fill-opacity=".3"/>${stroke('M0-70a70 70 0 1 0 .1 0M0-56a56 56 0 1 0 .1 0M-38-38h76v76h-76zM0-54L54 0 0 54-54 0z', rug, 3, 0.8)}`,
  );
  // Drawn pointing to −x, which at the right front edge leads into the hall. Turned by −90 degrees
  // it points to +y, which at the left front edge leads out.
  const arrow = (turn: string): string => `<g transform="${turn}">${fill('M-26 0L0-24v14h24v20H0v14z', '#fff', 0.9)}</g>`;
  const runners =
    box(edge - 2 * UNIT, start, 2 * UNIT, wide, trim, 0, 2) +
    at(edge - UNIT, start + wide / 2, arrow('rotate(0)')) +
    box(start, edge - 2 * UNIT, wide, 2 * UNIT, trim, 0, 2) +
    at(start + wide / 2, edge - UNIT, arrow('rotate(-90)'));
  // The lower step comes first, and of each step first the copy 8 further down, in the colour of
  // the dado. The copy above leaves only a rim of it, which looks like the riser.
  const steps = [2, 1].flatMap((step) =>
    [8, 0].map((thick) => {
      // The lower step reaches 36 beyond the edge, so PAD has to stay larger than that.
      const [deep, colour] = [18 * step, thick ? dado : floor];
      return onFloor(box(edge, start, deep, wide, colour, 0, 2) + box(start, edge, wide, deep, colour, 0, 2), 12 * step + thick);
    }),
  );
  // Starts at the left corner for turn 1 and at the right one for −1. Both sides run down to the
  // near corner (0, edge).
  const side = (turn: number, shade: number): string =>
    upright(turn, -turn * edge, edge / 2, box(0, 0, edge, SLAB, dado, 0, 3) + fill(rect(0, 0, edge, SLAB), INK, shade));
  // The shadow reaches down to edge + 14 + 42, which the room below the origin, edge + 74, still
  // holds.
  return roomPicture(plan, 4, edge + SLAB + PAD, [
    `<pattern id="t" width="72" height="72" patternUnits="userSpaceOnUse">${tile}</pattern>`,
    onFloor(fill(rect(0, 0, edge + 14, edge + 14), INK, 0.16), SLAB + 8),
    side(1, 0.3) + side(-1, 0.14),
    ...steps,
    onFloor(
      [
        fill(rect(0, 0, edge, edge), floor) + fill(rect(0, 0, edge, edge), 'url(#t)'),
        ...mats,
        medallion,
        fill(rect(0, 0, edge, 22) + rect(0, 22, 22, edge - 22), INK, 0.12),
        fill(rect(edge - 10, 0, 10, edge) + rect(0, edge - 10, edge - 10, 10), dado),
        runners,
        box(0, 0, edge, edge, 'none', 0, 3),
      ].join(''),
    ),
  ]);
}

/**
 * The foot of a wall ends at edge / 2, and PAD below that leaves room for the pots. The top of the
 * walls is an L in the plane of the floor, raised by WALL; its corner (−12, −12) comes to −292,
 * within the 296 above the origin.
 */
export function wallsOf(plan: Plan, { wall, dado, trim, bays, pot }: Theme): RoomPicture {
  const edge = plan.size * UNIT;
  // This is plan.size / 4, so the size has to be a multiple of 4 for the bays to come out whole.
  const count = edge / BAY;
  // Both walls count their bays from the far corner. A turn of −1 mirrors the left one with
  // everything on it. The shade comes last to darken pictures, posts and trim alike.
  const side = (turn: number, shade: number): string =>
    upright(
      turn,
      0,
      -WALL,
      [
        box(0, 0, edge, WALL, wall, 0, 3),
        box(0, WALL - DADO, edge, DADO, dado, 0, 3),
        repeat(
          2 * count,
          (i) => `<path d="${rect((i * BAY) / 2 + 14, WALL - DADO + 20, BAY / 2 - 28, DADO - 36)}" fill="#fff" fill-opacity=".14"/>`,
        ),
        repeat(count, (i) => at((i + 0.5) * BAY, 112, bays[i % bays.length])),
        repeat(count + 1, (i) => box(Math.min(Math.max(i * BAY - 6, 0), edge - 12), 0, 12, WALL, dado, 0, 2)),
        box(0, WALL - DADO - 4, edge, 10, trim, 0, 2),
        box(0, 0, edge, 24, trim, 0, 3),
        fill(rect(0, 0, edge, WALL), INK, shade),
      ].join(''),
    );
  // The same projection as onFloor, worked out by hand for the middle of a cell, because pots
  // stand upright and must not be skewed. Row 0, column 3 gives x = −3 UNIT and y = 2 UNIT + 4.
  // Pots far from the walls would fall below the picture.
  const pots = potsOf(plan).map(([row, col]) => at((row - col) * UNIT, ((row + col + 1) * UNIT) / 2 + 4, pot));
  return roomPicture(plan, WALL + 16, edge / 2 + PAD, [
    side(-1, 0.02) + side(1, 0.13),
    onFloor(path(`M-12-12H${edge}V0H0V${edge}h-12z`, '#fff4dc', 2), -WALL),
    ...pots,
  ]);
}

/** Floor and walls of the fighting hall are devices of the player; the other halls have theirs in their layouts. */
export function roomFiles(): Record<string, string> {
  const files: Record<string, string> = {};
  // The fighting hall gets a layout too, but with the two opening lines alone.
  for (const [venue, plan] of Object.entries(PLANS)) {
    const lines = ['// The room of a hall. tools/art/rooms.ts writes it.', plan.name];
    if (Number(venue) !== FightHall)
      for (const [name, draw] of Object.entries({ floor: floorOf, wall: wallsOf })) {
        const { drawn, width, height, y } = draw(plan, THEMES[Number(venue)]);
        const image = `images/business/venue/${plan.name}/${name}`;
        files[`${image}.svg`] = drawn;
        // The anchor is the middle of the lower edge, which is why roomPicture gives y for that
        // edge and x is 0.
        lines.push(`  ${name} ${width}x${height} @0,${y} anchor=0.5,0 sprite:${image}`);
      }
    files[`prefabs/business/venue/${plan.name}.ui`] = `${lines.join('\n')}\n`;
  }
  return files;
}

/**
 * The style and the level count only where THEMES has no entry. There the level has to be 1 to 6:
 * 1 and 2 give planks, 3 and 4 squares, 5 and 6 plates, and beyond that dojo finds no tile to
 * call.
 */
export const themeOf = (venue: number, style: Style, level: number): Theme => THEMES[venue] ?? dojo(style, level);
