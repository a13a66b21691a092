// Devices that are more than one picture: a node for each seat, and parts that move while they are used. The performances put
// customers at fixed offsets from a node's anchor, so each anchor lies where that brings them onto the seat.
import type { Point } from '../../src/engine';
import type { NodeData } from '../../src/wnds/business/data/BIZDeviceNodeData';
import { SCANNER_RINGS, UDPosUtils } from '../../src/wnds/business/using_device_effect/UDPosUtils';
import {
  at,
  ball,
  block,
  cabin,
  DARK,
  type Draw,
  face,
  flame,
  HEIGHT,
  METAL,
  platform,
  STYLES,
  type Style,
  spotAt,
  stripes,
  table,
  tube,
  WATER,
  WIDTH,
} from './blocks';
import { box, disc, halo, INK, oval, path, picture, repeat, stroke } from './scenery';

type Spot = readonly [x: number, y: number];

/** All measures are those of the whole device's picture. */
interface Piece {
  /**
   * Without one, toNode numbers the piece by its place in the tree, such as drinks_machine-1-1.
   * Putting a piece in front of others therefore changes their generated ids.
   */
  readonly id?: string;
  /**
   * May be empty: the node then has no picture and only holds its children together.
   */
  readonly draw: string;
  /** The part of that picture which it takes. */
  readonly frame?: readonly [x: number, y: number, width: number, height: number];
  /** Without one, the middle of its lower edge. */
  readonly anchor?: Spot;
  /** It is drawn from the corner of its frame, so that equal ones share a file. */
  readonly isLocal?: boolean;
  /**
   * The node starts inactive, and whole leaves it out together with its children.
   */
  readonly isHidden?: boolean;
  /**
   * Painted after their parent, and so over it. Their frames and anchors are still measured in the
   * whole picture; toNode works out the distance from the parent's anchor.
   */
  readonly children?: readonly Piece[];
}
/**
 * The level counts from 1 and must belong to the style, the one at STYLES[level - 1]. The single
 * pictures get the level back by looking up the style object itself, so a copy of a style would be
 * taken for level 0.
 */
type Rig = (style: Style, level: number) => readonly Piece[];

const WHOLE = [0, 0, WIDTH, HEIGHT] as const;
/**
 * The middle of the ground, which rigOf places at its x and y.
 */
const MIDDLE = spotAt(2, 1.5, 0);
/** The columns of two and of three seats. */
const [TWO, THREE] = [
  [1, 3],
  [0.6, 2, 3.4],
];

/**
 * Offsets count y upwards, the picture counts it downwards, hence the two signs. For a seat at
 * 200, 150 and an offset of -15, 77 the anchor is 215, 227; adding the offset to that leads back
 * to the seat.
 */
const anchorFor = ([x, y]: Spot, offset: Point): Spot => [x - offset.x, y + offset.y];
/**
 * A frame centred sideways on the spot, with the given part of its height beneath it. For the spot
 * 100, 200, a size of 80 by 170 and 22 below, it is 60, 52, 80, 170, so its lower edge is at 222.
 * Left out, that part is half the height and the spot is the centre.
 */
const around = ([x, y]: Spot, width: number, height: number, below = height / 2) =>
  [x - width / 2, y + below - height, width, height] as const;
/** Stands on the spot. */
const small = (spot: Spot, width: number, height: number, draw: string, id?: string): Piece => ({
  id,
  draw,
  isLocal: true,
  frame: around(spot, width, height, 0),
});
const moved = ([x, y]: Spot, draw: string): string => `<g transform="translate(${x} ${y})">${draw}</g>`;
const silhouette = (spot: Spot, colour: string): string =>
  moved(spot, `<path d="M-14 0v-22h-6q0-26 12-28a15 15 0 1 1 16 0q12 2 12 28h-6V0z" fill="${colour}" fill-opacity=".85"/>`);

/** Along the rows, its back to the upper right, as long as its two seats are apart. */
function sofa([main, second, accent]: Style, u: number, seats: readonly Point[]): Piece {
  // Every 36 between the seats adds one unit to the 1.5 that the sofa has at least. Seats 36 apart
  // give 2.5; from 90 on it stays at 4. Half the length is then taken off 1.5, which keeps the
  // sofa centred on the ground.
  const length = Math.min(Math.abs(seats[0].x - seats[1].x) / 36 + 1.5, 4);
  const v = 1.5 - length / 2;
  const arm = (from: number): string => block(u, from, 0, 1.5, 0.3, 40, main);
  // The order is that of painting: far arm, back, seat, cushion, near arm. The near arm has to
  // come last to cover the end of the seat.
  const draw =
    arm(v) +
    block(u, v + 0.3, 0, 0.4, length - 0.6, 60, main) +
    block(u + 0.4, v + 0.3, 0, 1.1, length - 0.6, 24, second) +
    block(u + 0.4, 1.25, 24, 0.2, 0.5, 20, accent) +
    arm(v + length - 0.3);
  // The anchor is fitted to the point halfway between the two seats, so both customers sit equally
  // far from the sofa's middle.
  const middle = { x: (seats[0].x + seats[1].x) / 2, y: (seats[0].y + seats[1].y) / 2 };
  return { draw, frame: [-20, 60, 300, 240], anchor: anchorFor(spotAt(u + 1, 1.5, 12), middle) };
}

/**
 * The parts stand on one another: the base ends at 12, where the glass starts, and the glass ends
 * at 104, where the lid starts. A change to one height must be carried on to those above it.
 */
const pod = (u: number, [main, second, accent]: Style, glass: string): string =>
  tube(u, 1.5, 0, 35, 12, main) +
  tube(u, 1.5, 12, 29, 92, glass, 0.55) +
  stroke(`M${at(u + 0.25, 1.25, 40)}v-46`, '#fff', 5, 0.8) +
  tube(u, 1.5, 104, 32, 10, second) +
  ball(u, 1.5, 120, 6, accent);
const podFrame = (u: number) => around(spotAt(u, 1.5, 0), 80, 170, 22);

/** A track from the upper right to the lower left, with the middle of the way on it at that offset. */
const lane = (draw: string, height: number, middle: Point, top = 135): Piece => ({
  draw,
  frame: [26, top, 200, 140],
  anchor: anchorFor(spotAt(2, 1.5, height), middle),
});

/** A round plate; whoever uses it stands at half its height. */
const plate = (u: number, v: number, radius: number, [main, second]: Style, height = radius + 36): Piece => ({
  draw: tube(u, v, 0, radius, 10, main) + tube(u, v, 10, radius * 0.72, 2, second),
  frame: around(spotAt(u, v, 12), 2 * radius + 8, height),
});

/**
 * The back comes first, then the base, then the cushion on top of it at 20, each centred on u.
 */
const chair = (u: number, [main, second]: Style): string =>
  block(u - 0.55, 0.9, 0, 1.1, 0.3, 84, main) +
  block(u - 0.55, 1.2, 0, 1.1, 0.9, 20, main) +
  block(u - 0.45, 1.2, 20, 0.9, 0.85, 6, second);

/** From its pivot. */
export const MALLET =
  path('M-4 0v-62h8V0z', '#c98d4b', 3) +
  box(-22, -88, 46, 28, '#e4553d', 8, 3) +
  box(14, -91, 12, 34, '#ffe06a', 4, 3) +
  disc(0, 0, 7, METAL, 3);

/**
 * Keyed by the device's resource name. Within a rig, the order of the pieces is the order of
 * painting, and it also decides their generated ids.
 */
const RIGS: Readonly<Record<string, Rig>> = {
  sofa: (style, level) =>
    [0, 1].map((i) =>
      sofa(
        style,
        0.2 + 2.1 * i,
        [0, 1].map((seat) => UDPosUtils.getFHSofaPos(level, 2 * i + seat)),
      ),
    ),
  vip_sofa: (style, level) => [
    sofa(
      style,
      1.2,
      [0, 1].map((seat) => UDPosUtils.getFHVipSofa(level, seat)),
    ),
  ],
  running_machine: ([main, second, accent]) => [
    {
      draw: repeat(2, (i) => {
        const v = 0.15 + 1.55 * i;
        const posts = block(0.6, v, 15, 0.15, 0.15, 56, METAL) + block(0.6, v + 1.05, 15, 0.15, 0.15, 56, METAL);
        return (
          block(0.5, v, 0, 3, 1.2, 15, main) +
          block(0.9, v + 0.15, 15, 2.5, 0.9, 2, DARK) +
          stripes(4, (k) => `M${at(1.3 + k * 0.55, v + 0.2, 17)}l28 14`, '#8a93a8', 3) +
          posts +
          block(0.5, v, 68, 0.3, 1.2, 18, second) +
          ball(0.8, v + 0.6, 77, 5, accent)
        );
      }),
    },
  ],
  bicycle: ([main, second, accent]) => [
    {
      draw: repeat(2, (i) => {
        const v = 0.75 + 1.55 * i;
        // Stroked twice, 12 wide in ink and then 6 wide in colour, which leaves an outline of 3 on
        // both sides.
        const bar = `M${at(1.4, v, 28)}L${at(2.7, v, 22)}`;
        return (
          block(0.8, v - 0.2, 0, 2.4, 0.4, 6, DARK) +
          tube(1.2, v, 6, 4, 66, METAL) +
          block(1.1, v - 0.45, 70, 0.2, 0.9, 6, accent) +
          ball(1.4, v, 28, 21, main) +
          ball(1.4, v, 28, 10, second) +
          stroke(bar, INK, 12) +
          stroke(bar, accent, 6) +
          tube(2.7, v, 6, 4, 46, METAL) +
          block(2.4, v - 0.2, 52, 0.6, 0.4, 7, DARK)
        );
      }),
    },
  ],
  strengthen_machine: ([main, second]) =>
    TWO.flatMap((u, i) => {
      const [x, y] = spotAt(u, 1.9, 0);
      // The post belongs to the first node and the mallet is a node of its own, so the mallet can
      // move while the post stands still. Its pivot, 41 to the left and 57 up, is on the post's
      // middle line near the top.
      const post = box(x - 48, y - 60, 14, 58, main, 3, 3);
      return [
        {
          id: `duantiji${i + 1}-1`,
          draw: post + tube(u, 1.9, 0, 34, 12, DARK) + tube(u, 1.9, 12, 26, 4, second),
          frame: around([x, y], 110, 110, 22),
          anchor: [x, y],
        },
        { id: `duantiji${i + 1}-2`, draw: moved([x - 41, y - 57], MALLET), frame: around([x - 41, y - 57], 60, 106, 10) },
      ];
    }),
  drinks_machine: ([main, second, accent], level) => {
    // Two shelves of three, coloured by column. They are children of the window, which is a child
    // of the machine, so they are painted over the glass.
    const goods = [84, 50].flatMap((z) =>
      [1.45, 2, 2.55].map(
        (u, i): Piece => ({ draw: tube(u, 2.1, z, 6, 18, [accent, '#5dbb43', second][i]), frame: around(spotAt(u, 2.1, z), 18, 30, 6) }),
      ),
    );
    const window = face('#bfeaf4', 0, [at(1.2, 2.1, 40), at(2.8, 2.1, 40), at(2.8, 2.1, 114), at(1.2, 2.1, 114)]);
    const slot = face(DARK, 0, [at(1.4, 2.1, 12), at(2.6, 2.1, 12), at(2.6, 2.1, 30), at(1.4, 2.1, 30)]);
    const machine = { draw: block(1, 0.7, 0, 2, 1.4, 124, main) + slot, children: [{ draw: window, children: goods }] };
    // The mat of level 6 has to be listed first to lie under the machine. This makes the machine
    // the second node there, with the generated id drinks_machine-2.
    return level === 6 ? [{ draw: block(0.6, 0.4, 0, 2.8, 2.2, 3, accent) }, machine] : [machine];
  },
  snacks_table: (style) => [
    {
      draw: table(36)(style).join(''),
      children: [
        [1.1, 1.1],
        [1.2, 2],
        [2.6, 1.1],
        [2.8, 2],
      ].map(([u, v], i) => ({
        draw: tube(u, v, 45, 16, 4, '#fff') + ball(u, v, 55, 9, [style[2], '#ffe06a', '#5dbb43', '#f2749f'][i]),
        frame: around(spotAt(u, v, 45), 40, 36, 12),
      })),
    },
  ],

  energy_cabin: (style) =>
    THREE.map((u) => {
      // The glow starts at 12, on top of the pod's base, while the pod itself is anchored on the
      // ground.
      const foot = spotAt(u, 1.5, 12);
      return {
        draw: pod(u, style, '#a5f0b4'),
        frame: podFrame(u),
        anchor: spotAt(u, 1.5, 0),
        children: [{ draw: halo(foot[0], foot[1] - 40, 24, 42, '#f0ffb0', 1), frame: around(foot, 60, 84, 0) }],
      };
    }),
  exercise_area: (style) => [
    {
      draw:
        [0.3, 2.3].map((v) => block(0.2, v, 0, 0.25, 0.25, 70, style[0])).join('') +
        block(0.25, 0, 62, 0.12, 2.9, 6, METAL) +
        ball(0.3, 0.15, 66, 17, style[2]) +
        ball(0.3, 2.75, 66, 17, style[2]),
    },
    { ...plate(2.2, 1.5, 78, style), frame: around(spotAt(2.2, 1.5, 12), 170, 130, 55) },
  ],
  balance_wood: ([main, second]) => [
    lane(
      [0.6, 3].map((u) => block(u, 1.1, 0, 0.4, 0.8, 34, second)).join('') + block(0.1, 1.25, 34, 3.8, 0.5, 12, main),
      46,
      { x: -15, y: 77 },
      112,
    ),
  ],
  chasing_area: ([main, , accent]) => [
    lane(
      block(0, 0.9, 0, 4, 1.2, 12, main) +
        block(0.15, 1.05, 12, 3.7, 0.9, 1, DARK) +
        stripes(5, (i) => `M${at(0.5 + 0.7 * i, 1.15, 13)}L${at(0.8 + 0.7 * i, 1.5, 13)}L${at(0.5 + 0.7 * i, 1.85, 13)}`, accent, 3),
      12,
      { x: -3, y: 71 },
    ),
  ],
  wind_area: ([main, second, accent], level) => {
    // Numbers 0 to 6 form the row at v 1 and 7 to 12 the row at v 2, one on each side of the
    // strip. The ids count from 1, so the second row starts with 8.
    const spike = (k: number): Piece =>
      small(
        k < 7 ? spotAt(0.5 + 0.53 * k, 1, 12) : spotAt(0.7 + 0.6 * (k - 7), 2, 12),
        14,
        24,
        path('M2 22L7 2l5 20z', METAL, 2),
        `ci${level}-${k + 1}`,
      );
    const fan =
      box(26, 50, 8, 32, DARK, 2, 3) +
      disc(30, 30, 27, second, 3) +
      repeat(3, (i) => path('M0 0q-14-18 0-22 12 6 0 22z', accent, 2, `translate(30 30) rotate(${120 * i})`));
    return [
      {
        ...lane(block(0, 0.9, 0, 4, 1.2, 12, main) + block(0.15, 1.2, 12, 3.7, 0.6, 1, second), 12, { x: -15, y: 68 }),
        id: `fengchang${level}-1`,
        children: [small(spotAt(0, 1.5, 12), 60, 84, fan, 'fengchang-wind'), ...Array.from({ length: 13 }, (_, k) => spike(k))],
      },
    ];
  },
  launcher: (style) => {
    const anchor = spotAt(0.5, 2.2, 0);
    const barrel =
      box(-64, -66, 76, 28, style[0], 8, 3) +
      box(-70, -70, 14, 36, style[2], 5, 3) +
      disc(4, -52, 20, style[1], 3) +
      disc(4, -52, 7, style[2], 3);
    return [
      {
        draw: tube(0.5, 2.2, 0, 32, 10, DARK) + tube(0.5, 2.2, 10, 10, 30, METAL) + moved(anchor, barrel),
        frame: around(anchor, 150, 110, 20),
        anchor,
      },
      plate(3.1, 1.1, 44, style),
    ];
  },

  power_strengthen: (style, level) =>
    THREE.map((u) => {
      // The customer is brought to this spot at seat height, whatever offset the level has. The
      // helmet is a child, so it moves with the chair but can also be moved alone.
      const [x, y] = spotAt(u, 1.7, 12);
      const helmet = `<path d="M${x - 26} ${y - 70}a26 28 0 0 1 52 0z" fill="#f0b0ff" fill-opacity=".6" stroke="${INK}" stroke-width="3"/>${disc(x, y - 102, 6, style[2], 3)}`;
      return {
        draw: chair(u, style),
        anchor: anchorFor([x, y], UDPosUtils.getPowerStrengthenPos(level)),
        children: [{ draw: helmet, frame: around([x, y - 88], 60, 48) }],
      };
    }),
  // The second piece draws nothing itself; it gives the four floating things one common parent.
  // Balls and blocks take turns.
  spirit_practice: (style) => [
    plate(2, 1.5, 84, style),
    {
      draw: '',
      children: [
        [0.7, 2.4],
        [3.2, 0.5],
        [2.4, 2.9],
        [3.5, 1.7],
      ].map(([u, v], i) => ({
        draw: i % 2 ? block(u - 0.2, v - 0.2, 10, 0.45, 0.45, 18, style[0]) : ball(u, v, 24, 13, style[2]),
        frame: around(spotAt(u, v, 22), 44, 48),
      })),
    },
  ],
  flash_move: (style, level) =>
    [
      [3.6, 0.6],
      [3, 2.2],
      [2, 0.7],
      [1.4, 2.4],
      [0.4, 1.9],
    ].map(([u, v]) => {
      // With a frame height of 54, the default anchor lies 27 below the pad's top. Level 1
      // replaces it by an anchor that suits an offset of 5, 64.
      const pad = plate(u, v, 25, [style[0], '#d8b0ff', style[2]], 54);
      return level === 1 ? { ...pad, anchor: anchorFor(spotAt(u, v, 12), { x: 5, y: 64 }) } : pad;
    }),
  // The rings sit 22 apart, from 50 to 116, and shrink from 20 to 14. The post ends at 144, inside
  // the lower edge of the ball.
  electricity_tool: (style) => [
    {
      draw:
        tube(0.4, 2, 0, 28, 14, DARK) +
        tube(0.4, 2, 14, 8, 130, METAL) +
        repeat(4, (i) => tube(0.4, 2, 50 + 22 * i, 20 - 2 * i, 5, style[2])) +
        ball(0.4, 2, 162, 21, METAL),
    },
    plate(2.4, 1.5, 60, style, 100),
  ],
  flame_practice: (style, level) => {
    // Starts hidden, so it is missing from the single picture too. Its frame begins at -40, above
    // the device's own picture, which works because each node gets a picture of its own.
    const devil = `<g transform="translate(-40 -56) scale(1.6)">${flame(2, 1.5, 118, '#e9502b', '#ffe06a')}</g>${moved([162, 60], `${disc(-10, 0, 5, '#fff', 2)}${disc(8, 0, 5, '#fff', 2)}${stroke('M-18-10l12 5M16-10l-12 5', INK, 3)}`)}`;
    const stove = tube(1, 1.6, 18, 30, 30, DARK) + flame(1, 1.6, 50, '#f3842c', '#ffe06a');
    return [
      {
        draw: platform(() => stove)(style).join(''),
        anchor: anchorFor(spotAt(2.9, 1.4, 20), UDPosUtils.getFlamePracticePos(level)),
        children: [{ draw: devil, frame: [100, -40, 130, 150], isHidden: true }],
      },
    ];
  },
  ice_practice: (style, level) => {
    const ice =
      block(1.3, 0.8, 20, 1.4, 1.4, 34, '#9fdcf5') +
      block(2.8, 1.4, 20, 0.6, 0.6, 24, '#c9efff') +
      block(1.3, 2.3, 20, 0.5, 0.5, 18, '#c9efff');
    // The spot is the middle of the big block's top: the block starts at 20 and is 34 high, which
    // makes 54.
    return [{ draw: platform(() => ice)(style).join(''), anchor: anchorFor(spotAt(2, 1.5, 54), UDPosUtils.getIcePracticePos(level)) }];
  },
  // The spot at 58 is halfway up the glass, which reaches from 12 to 104.
  transform_cabin: (style, level) =>
    THREE.map((u) => ({
      draw: pod(u, style, '#ffc0e0'),
      frame: podFrame(u),
      anchor: anchorFor(spotAt(u, 1.5, 58), UDPosUtils.getTransformGlowPos(level)),
    })),

  scanner: ([main, second, accent]) =>
    THREE.map((u) => {
      const [x, y] = spotAt(u, 1.5, 8);
      // This puts the anchor 70 to the left of the foot and 15 above it.
      const anchor = anchorFor([x, y], { x: 70, y: -15 });
      // Called through map, so isNear is the index in SCANNER_RINGS: 0 draws the far half of the
      // ring and 1 the near half. A third entry would give an invalid arc flag. The anchor turns
      // the height into the node's y above its parent's anchor, with x at 70, while the picture
      // still rests 92 above the foot.
      const ring = (height: number, isNear: number): Piece => {
        const arc = `M${x - 32} ${y - 92}a32 12 0 0 ${1 - isNear} 64 0`;
        return {
          draw: stroke(arc, INK, 9) + stroke(arc, '#7ff0b4', 5),
          frame: around([x, y - 92], 76, 40),
          anchor: [x, anchor[1] - height],
        };
      };
      // The pole and the head come before the rings, which have to pass in front of them.
      const children = [
        { draw: box(x - 6, y - 128, 12, 116, main, 4, 3), frame: around([x, y - 70], 20, 124) },
        { draw: box(x - 18, y - 142, 36, 22, second, 6, 3) + disc(x, y - 131, 5, accent, 2), frame: around([x, y - 131], 44, 30) },
        ...SCANNER_RINGS.map(ring),
      ];
      return { draw: tube(u, 1.5, 0, 33, 8, main) + tube(u, 1.5, 8, 24, 1, '#a5f0b4'), frame: podFrame(u), anchor, children };
    }),
  acupuncture_bed: ([main, second, accent], level) => {
    const tip = spotAt(1.9, 1, 118);
    const arm = block(1.8, 0.4, 0, 0.2, 0.2, 118, METAL) + block(1.8, 0.4, 114, 0.2, 0.7, 7, main);
    // Anchored at its upper end, where it hangs from the arm. As the arm's child, it goes along
    // with every movement of the arm.
    const needle = {
      draw: moved(tip, stroke('M0 0v52', INK, 5) + stroke('M0 0v52', '#fff', 2) + box(-5, 0, 10, 20, accent, 3, 2)),
      frame: around(tip, 20, 64, 58),
      anchor: tip,
    };
    const children = [
      { draw: block(1.3, 0.7, 36, 2.3, 1.6, 4, accent) },
      { draw: block(0.5, 0.9, 36, 0.6, 1.2, 10, second) },
      { draw: arm, children: [needle] },
    ];
    return [
      {
        draw: block(0.4, 0.7, 0, 3.2, 1.6, 24, main) + block(0.4, 0.7, 24, 3.2, 1.6, 12, '#fff'),
        anchor: anchorFor(spotAt(3.2, 1.5, 54), UDPosUtils.getAcupuncturePos(level)),
        children,
      },
    ];
  },
  // One armrest is painted before the chair and the other after it, so that the chair lies between
  // them. The second child needs its own anchor, since the default would be the lower edge of the
  // whole picture.
  massage_chair: (style, level) =>
    TWO.map((u) => ({
      draw: tube(u, 1.5, 0, 40, 4, DARK),
      anchor: anchorFor(spotAt(u, 1.7, 14), UDPosUtils.getMassageChairPos(level, HEIGHT)),
      children: [
        { draw: block(u - 0.75, 1, 4, 0.2, 1.1, 36, style[2]) },
        { draw: chair(u, style) + block(u + 0.55, 1, 4, 0.2, 1.1, 36, style[2]), anchor: spotAt(u, 1.5, 0) },
      ],
    })),
  // The anchor is 32 beneath the floor, so a customer at a fixed offset from it comes out lower
  // than at a device anchored on the floor.
  wash_pool: ([main, second]) =>
    TWO.map((u) => ({
      draw: tube(u, 1.5, 0, 42, 28, main) + tube(u, 1.5, 10, 43, 5, second, 0) + tube(u, 1.5, 27, 34, 1, WATER),
      anchor: spotAt(u, 1.5, -32),
    })),
  // The figure with its door frame and the red light are both hidden at first, and the windows
  // show the cabin without them.
  recovery_cabin: (style) => [
    {
      draw: cabin('#b4f0e0')(style).join(''),
      anchor: MIDDLE,
      children: [
        { draw: silhouette(spotAt(2, 1.5, 10), '#2a8a70') + box(MIDDLE[0] - 32, MIDDLE[1] - 84, 64, 92, 'none', 16, 3), isHidden: true },
        {
          id: 'nengliangcangdeng',
          draw: halo(...spotAt(2, 1.5, 130), 34, 34, '#ff6a5a', 1),
          frame: around(spotAt(2, 1.5, 130), 70, 70),
          isHidden: true,
        },
      ],
    },
  ],
  phototherapy_equipment: ([main, second, accent]) => {
    const [x, y] = MIDDLE;
    const door = (opacity: number): string =>
      `<rect x="${x - 40}" y="${y - 122}" width="80" height="128" rx="30" fill="#fff6c8" fill-opacity="${opacity}" stroke="${INK}" stroke-width="3"/>`;
    // The seat and the shine on the glass are there from the start; the glow and the closed door
    // with a figure behind it have to be switched on.
    const children = [
      { draw: oval(x, y - 12, 34, 13, accent, 3), frame: around([x, y], 76, 150, 4) },
      { draw: stroke(`M${x - 22} ${y - 100}v50`, '#fff', 6, 0.7) },
      { draw: halo(x, y - 64, 66, 90, '#ffe06a', 0.7), isHidden: true },
      { draw: silhouette([x, y - 12], '#b8862a') + door(0.25), isHidden: true },
    ];
    return [
      {
        draw: tube(2, 1.5, 0, 66, 12, main) + box(x - 48, y - 140, 96, 140, second, 38, 3) + box(x - 38, y - 126, 76, 120, DARK, 30, 3),
        anchor: MIDDLE,
        children,
      },
    ];
  },
};

/**
 * Pieces share the coordinates of the whole picture, so they can simply be joined. Only a local
 * one must first be moved to the corner of its frame. Anchors play no part here.
 */
const whole = ({ draw, frame = WHOLE, isLocal, isHidden, children = [] }: Piece): string =>
  isHidden ? '' : (isLocal ? moved([frame[0], frame[1]], draw) : draw) + children.map(whole).join('');

/** Each as one picture, for the windows about it. */
export const wholeRigs: Record<string, Draw> = Object.fromEntries(
  Object.entries(RIGS).map(([name, rig]) => [name, (style: Style) => rig(style, STYLES.indexOf(style) + 1).map(whole)]),
);

/** The nodes of a device the middle of whose ground lies at x and y, how near each of them is, and their pictures by name. */
export function rigOf(
  resName: string,
  level: number,
  x = 0,
  y = 0,
): { nodes: NodeData[]; depths: number[]; pictures: [string, string][] } | null {
  // A name without a rig gives null, which tells the caller that the device has no separate nodes.
  const pieces = RIGS[resName]?.(STYLES[level - 1], level);
  if (!pieces) return null;
  const names = new Map<string, string>();
  // Calls itself for the children and hands them its anchor as their origin. The id passed on is
  // the generated one, even where the piece has an id of its own.
  const toNode = (piece: Piece, id: string, [fromX, fromY]: Spot): NodeData => {
    const [left, top, width, height] = piece.frame ?? WHOLE;
    const anchor = piece.anchor ?? [left + width / 2, top + height];
    // Shifts the frame's corner to 0, 0. A local drawing starts there already, so equal pieces
    // such as the spikes give exactly the same text wherever they stand.
    const drawn = picture(width, height, [piece.isLocal ? piece.draw : moved([-left, -top], piece.draw)]);
    // The drawing itself is the key, so equal ones get one name and one file. Numbers follow the
    // first appearance, parents before children: the second different picture ends in _2.
    if (piece.draw && !names.has(drawn)) names.set(drawn, `${resName}_${names.size + 1}`);
    // Three decimals are enough for the layout, and the plus turns the text back into a number.
    const short = (value: number): number => +value.toFixed(3);
    return {
      id: piece.id ?? id,
      spriteFrame: names.get(drawn) ?? '',
      width,
      height,
      scale: 1,
      active: !piece.isHidden,
      x: short(anchor[0] - fromX),
      y: short(fromY - anchor[1]),
      anchorX: short((anchor[0] - left) / width),
      anchorY: short((top + height - anchor[1]) / height),
      children: (piece.children ?? []).map((child, i) => toNode(child, `${id}-${i + 1}`, anchor)),
    };
  };
  // Subtracting x but adding y makes up for the y axis being turned over in toNode: a piece
  // anchored at MIDDLE ends up exactly at x, y.
  const nodes = pieces.map((piece, i) => toNode(piece, `${resName}-${i + 1}`, [MIDDLE[0] - x, MIDDLE[1] + y]));
  // The pads are numbered from the front.
  const depths = nodes.map((_, i) => (resName === 'flash_move' ? nodes.length - 1 - i : i));
  // One depth for each top node, in the same order; five pads get 4, 3, 2, 1, 0. The map is turned
  // round here, from drawing and name to name and drawing.
  return { nodes, depths, pictures: [...names].map(([drawn, name]) => [name, drawn]) };
}
