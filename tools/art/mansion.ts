// The mansion that the player lives in: a house of three floors with a curved roof, its halls, the garden around it and the road
// before it. Measures are those of the mansion's own space, so that the pieces fit where people walk.
import { box, disc, INK, lantern, path, picture, tiles, tree } from './scenery';

/**
 * The values of WALL, WOOD and ROOF are also search keys: `festive` recolours a finished drawing
 * by looking for these exact strings. A shade typed in another notation would keep its everyday
 * colour. None of its replacement colours is one of its search colours, so the order of the swaps
 * there does not matter.
 */
const WALL = '#f8e6c1';
const WOOD = '#c9472f';
const GOLD = '#f3b545';
const ROOF = '#3f7f86';
const STONE = '#d9cbb5';

/** Red, with a golden foot and a golden head. */
const pillar = (x: number, top: number, bottom: number, width = 26): string =>
  box(x - width / 2, top, width, bottom - top, WOOD) +
  `<path d="M${x - width / 4} ${top + 20}V${bottom - 20}" stroke="#fff" stroke-opacity=".3" stroke-width="4"/>` +
  box(x - width / 2 - 5, top, width + 10, 14, GOLD, 4) +
  box(x - width / 2 - 6, bottom - 18, width + 12, 18, STONE, 4);

/** A paper window in a wooden lattice, lit from inside. */
function lattice(x: number, y: number, width: number, height: number): string {
  // Three bars each way cut the pane into quarters: a width of 112 puts the upright ones at 28, 56
  // and 84 from the left edge. Each bar begins with an absolute M, so the pieces can be joined
  // without a separator.
  const lines = [1, 2, 3].map((i) => `M${x + (i * width) / 4} ${y}v${height}M${x} ${y + (i * height) / 4}h${width}`).join('');
  // The second box has no fill and comes last, so its outline covers the ends of the bars while
  // the pane stays visible.
  return `${box(x, y, width, height, '#ffe2a0', 6)}<path d="${lines}" stroke="#a5512c" stroke-width="5"/>${box(x, y, width, height, 'none', 6, 6)}`;
}

/** The glass lift that joins the floors. */
const lift = (x: number, top: number, bottom: number, floor: number): string =>
  box(x - 46, top, 92, bottom - top, '#5d6f80', 6) +
  box(x - 36, bottom - 186, 72, 186, '#bfeaf4', 4) +
  `<path d="M${x} ${bottom - 186}v186" stroke="${INK}" stroke-width="4"/><path d="M${x - 28} ${bottom - 40}l20-60M${x + 8} ${bottom - 70}l18-54" stroke="#fff" stroke-width="6" stroke-opacity=".8"/>` +
  disc(x, bottom - 214, 19, '#fff3d0') +
  path(
    ['M-1-8v17', 'M-6-5q7-6 11 0 2 5-11 14h13', 'M-6-6h11l-7 6q9-1 8 5-3 6-12 3'][floor - 1],
    'none',
    4,
    `translate(${x} ${bottom - 214})`,
  ) +
  path('M-10 4l10-10 10 10z', GOLD, 3, `translate(${x} ${bottom - 252})`);

/** The strip of tiles that shelters a floor, wider than the house and turned up at its ends. */
const eave = (middle: number, y: number, half: number): string =>
  tiles(
    `M${middle - half - 56} ${y + 4}q40 34 90 34h${2 * half - 68}q50 0 90-34l-34 62q-14 26-56 26H${middle - half + 34}q-42 0-56-26z`,
    middle - half - 56,
    middle + half + 56,
    y,
    y + 96,
    ROOF,
  );

/**
 * Floors and roof share this width and are built outwards from MIDDLE, so they line up when
 * stacked. The walls run from 160 to 1080, while the eaves reach 56 further on each side, from 104
 * to 1136, and still fit in the picture.
 */
const WIDTH = 1240;
const MIDDLE = WIDTH / 2;
const HALF = 460;
/** Middles of the lifts, and of the pillars beside them and beside the gate. */
const [LIFT, OUTER, INNER, GATE] = [385, 448, 322, 157];

/**
 * Middle of a ground floor window. At 620 - 240 = 380, a lattice 112 wide spans 324 to 436, which
 * leaves 13 to the shaft of the inner pillar (ending at 311) and 14 to that of the gate pillar
 * (starting at 450).
 */
const WINDOW = 240;

/**
 * The boards are drawn around their own origin, so they turn in place before being moved to x and
 * y. With side as -1 or 1 the tilt becomes -12 or 12 degrees, which makes the two windows mirror
 * each other.
 */
const planks = (x: number, y: number, side: number): string =>
  path('M-70-10H70V10H-70zM-70 44H70v20H-70z', '#b98a55', 4, `translate(${x} ${y}) rotate(${side * 12})`);

/**
 * Being open changes the colours of wall and gateway and leaves out the planks; the measures are
 * the same in both states, so one picture can replace the other without anything shifting.
 */
function groundFloor(isOpen: boolean): string {
  const [top, bottom] = [6, 462];
  const wall = isOpen ? WALL : '#d8c3a0';
  // Later entries lie over earlier ones. The lift, 92 wide, leaves 4 to the shaft of the pillar on
  // either side, but the wider pillar feet overlap it by 2, so the pillars must follow it. The
  // gateway of 288 runs from 476 to 764, exactly between the shafts of the two gate pillars.
  return picture(WIDTH, 470, [
    box(MIDDLE - HALF, top, 2 * HALF, bottom - top, wall),
    `<path d="M${MIDDLE - HALF} ${top}h${2 * HALF}v54h${-2 * HALF}z" fill="#7a4320" fill-opacity=".35"/>`,
    box(MIDDLE - HALF - 14, bottom - 34, 2 * HALF + 28, 34, STONE, 6),
    ...[-1, 1].flatMap((side) => [
      lattice(MIDDLE + side * WINDOW - 56, 130, 112, 190),
      lift(MIDDLE + side * LIFT, 40, bottom, 1),
      pillar(MIDDLE + side * OUTER, top, bottom),
      pillar(MIDDLE + side * INNER, top, bottom),
      pillar(MIDDLE + side * GATE, top, bottom),
      isOpen ? '' : planks(MIDDLE + side * WINDOW, 220, side),
    ]),
    box(MIDDLE - 144, 96, 288, bottom - 96, isOpen ? '#6b3320' : '#5a4a40'),
  ]);
}

/** Upper floors hold two halls, whose fronts are pictures of their own. */
function upperFloor(floor: number, isOpen: boolean): string {
  // The wall ends at 500 although the picture is 620 high: the rest is room for the floor slab,
  // which ends at 534, and for the eave, whose tiles reach down to 614. Moving `bottom` alone
  // would pull the slab away from the eave, which has its own fixed height.
  const [top, bottom] = [6, 500];
  const wall = isOpen ? WALL : '#d8c3a0';
  // The pillar in the middle parts the two halls, and between its shaft and that of an inner
  // pillar 296 stays free, the width of FRONT. The slab comes after the eave so that it covers the
  // upturned tips of the tiles where they meet.
  return picture(WIDTH, 620, [
    box(MIDDLE - HALF, top, 2 * HALF, bottom - top, wall),
    `<path d="M${MIDDLE - HALF} ${top}h${2 * HALF}v50h${-2 * HALF}z" fill="#7a4320" fill-opacity=".35"/>`,
    ...[-1, 1].flatMap((side) => [
      lift(MIDDLE + side * LIFT, 40, bottom, floor),
      pillar(MIDDLE + side * OUTER, top, bottom),
      pillar(MIDDLE + side * INNER, top, bottom),
    ]),
    pillar(MIDDLE, top, bottom),
    eave(MIDDLE, 522, HALF),
    box(MIDDLE - HALF - 40, bottom - 8, 2 * HALF + 80, 42, '#c98b52', 8),
    `<path d="M${MIDDLE - HALF - 30} ${bottom + 8}h${2 * HALF + 60}" stroke="#fff" stroke-opacity=".35" stroke-width="5"/>`,
  ]);
}

/** The great roof, with a small observatory on its ridge. */
function roof(): string {
  // The dome is drawn before the tiles because its foot reaches 260, below the roof's upper edge
  // at 236; the tiles then hide that part. Its pieces hang on MIDDLE and on 152, the height at
  // which the cupola sits on the walls.
  const dome =
    box(MIDDLE - 70, 150, 140, 110, WALL) +
    lattice(MIDDLE - 34, 184, 68, 52) +
    path('M-84 0q0-92 84-92t84 92z', '#7b5bb0', 6, `translate(${MIDDLE} 152)`) +
    path('M-16-92q34 40 40 92h30Q50-60-4-92z', '#2a2350', 5, `translate(${MIDDLE} 152)`) +
    path('M0 0l66-58 18 20L18 22z', GOLD, 5, `translate(${MIDDLE + 14} 104)`);
  // An outline in fixed numbers, symmetric about MIDDLE: it starts at 54 and its far corner is at
  // 1186, which is 1240 - 54. A change of WIDTH would move the pieces measured from it but not
  // this shape.
  const slope = 'M54 470q130-30 210-130 50-66 60-104h592q10 38 60 104 80 100 210 130l-40 60q-30 20-90 20H184q-60 0-90-20z';
  // The golden bar runs from 218 to 248 and so covers the upper edge of the tiles at 236. The
  // ornaments at its ends are one shape, flipped by scale(-1 1) on the left.
  return picture(WIDTH, 560, [
    dome,
    tiles(slope, 54, WIDTH - 54, 230, 560, ROOF),
    box(300, 218, WIDTH - 600, 30, GOLD, 14),
    ...[-1, 1].map((side) =>
      path('M0 0q34-10 40-46 22 30 2 62-16 20-42 12z', GOLD, 5, `translate(${MIDDLE + side * 318} 232) scale(${side} 1)`),
    ),
    ...[-1, 1].map((side) => lantern(MIDDLE + side * 470, 520, 0.9)),
  ]);
}

/**
 * The width is what the pillars of an upper floor leave free: 322 between the middles of two
 * neighbours, less half a shaft of 13 at each, gives 296. A change to INNER or to the pillar width
 * has to be followed here.
 */
const FRONT = { width: 296, height: 440 };
const CENTRE = FRONT.width / 2;

/** A hall of the upper floors: its door, what can be seen inside, and a canopy in its colour. */
function front(colour: string, dark: string, inside: string): string {
  const { width, height } = FRONT;
  // The order gives the depth: dark room, things inside, door, canopy. The things have their
  // origin at 148, 230, so the strips beside the door, 10 to 92 and 204 to 286, lie around -98 and
  // 98 as `sides` expects. Five scallops of 54 run from 13 to 283 and start at 100, just above the
  // canopy's lower edge at 102.
  return picture(width, height, [
    box(10, 70, width - 20, height - 72, dark, 10),
    `<g transform="translate(${CENTRE} 230)">${inside}</g>`,
    box(CENTRE - 56, 266, 112, 172, '#fff3d0', 8),
    box(CENTRE - 46, 276, 44, 160, colour, 4) + box(CENTRE + 2, 276, 44, 160, colour, 4),
    `<path d="M${CENTRE - 36} 290v46M${CENTRE + 12} 290v46" stroke="#fff" stroke-opacity=".6" stroke-width="8"/>`,
    disc(CENTRE - 8, 356, 5, GOLD, 3) + disc(CENTRE + 8, 356, 5, GOLD, 3),
    path(`M4 58q0-24 20-36h${width - 48}q20 12 20 36l-10 44H14z`, colour, 6),
    ...[0, 1, 2, 3, 4].map((i) => path(`M${13 + i * 54} 100h54q0 30-27 30t-27-30z`, i % 2 ? '#fff6e2' : colour, 5)),
  ]);
}

/**
 * Built once on loading, because this same string is used for the locked state of all the rooms in
 * ROOMS. It takes no colour, so a locked hall doesn't show which one it will be.
 */
const CLOSED = (() => {
  const { width, height } = FRONT;
  // Twelve slats, 28 apart, run from 92 to 400 and so stay inside the boarded front, which spans
  // 70 to 438.
  const slats = Array.from({ length: 12 }, (_, i) => `M16 ${92 + i * 28}h${width - 32}`).join('');
  return picture(width, height, [
    box(10, 70, width - 20, height - 72, '#9a8f86', 10),
    `<path d="${slats}" stroke="${INK}" stroke-opacity=".35" stroke-width="5"/>`,
    path('M-132-14h264v28h-264z', '#b98a55', 5, `translate(${CENTRE} 220) rotate(18)`) +
      path('M-132-14h264v28h-264z', '#c99a63', 5, `translate(${CENTRE} 220) rotate(-18)`),
    path(`M4 58q0-24 20-36h${width - 48}q20 12 20 36l-10 34H14z`, '#b5a590', 6),
  ]);
})();

/** What stands to both sides of the doors, 98 from the middle of the front. */
const sides = (left: string, right: string): string =>
  `<g transform="translate(-98 0)">${left}</g><g transform="translate(98 0)">${right}</g>`;
/**
 * Each wisp is two curves: the t command mirrors the bend of the first, which gives the S shape
 * from 20 up to -56. That ends above the rim of the tub at 56, so steam and tub share one origin
 * without touching.
 */
const steam =
  '<path d="M-16 20q-14-20 0-38t0-38M16 20q-14-20 0-38t0-38" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round"/>';
const tub = path('M-34 56h68v84h-68z', '#c98b52', 5) + path('M-34 62q17-14 34 0t34 0v22h-68z', '#7fd3ea', 4);
/**
 * Each half is drawn around its own zero and then moved by `sides`. A strip beside the door is 82
 * wide, so shapes should keep within about 40 of zero; anything wider slips behind the door, which
 * is drawn later.
 */
const GRAVITY = sides(
  `<g fill="#fff"><circle cx="-20" cy="-76" r="4"/><circle cx="22" cy="-40" r="3"/></g>${disc(0, 20, 24, '#f0a35a')}${path('M-34 32q34-6 68-28', 'none', 6)}${path('M-30 90h60v50h-60z', '#4f7db8')}`,
  `<g fill="#fff"><circle cx="18" cy="-80" r="4"/><circle cx="-20" cy="30" r="3"/></g>${disc(0, -28, 20, '#8fe0e8')}${path('M-28 70h56v70h-56z', '#4f7db8')}${path('M-16 84h32v22h-32z', '#8fe0e8', 4)}`,
);
const BOLT = path('M4-84l-30 76h24l-14 66 44-88H2l20-54z', '#ffe06a');
/**
 * The bolt ends at 58 and the orb, centred on 108 with a radius of 24, begins at 84, so they stay
 * apart. Just the colour of the orb tells left from right.
 */
const ABILITY = sides(BOLT + disc(0, 108, 24, '#f58fd8'), BOLT + disc(0, 108, 24, '#8fe0ff'));
const BATH = sides(steam + tub, steam + tub);
const THERAPY = sides(
  `${path('M-14-70h28v24h24v28H14V6h-28v-24h-24v-28h24z', '#fff')}${path('M-32 80h64v60h-64z', '#8fd3b0')}`,
  `${path('M0-54q16-24 30-4 8 20-30 42-38-22-30-42 14-20 30 4z', '#ff8fa8')}${path('M-32 60h64v80h-64zM-32 100h64', '#fff3d0')}`,
);

/** What is seen through the open gate of the fighting hall. */
const INSIDE = picture(250, 262, [
  '<path d="M0 0h250v262H0z" fill="#ffcf7a"/><path d="M0 262l60-90h130l60 90z" fill="#e08a4a"/><path d="M0 0l60 40v132L0 262zM250 0l-60 40v132l60 90z" fill="#f2b460"/>',
  path('M76 150V56h98v94z', '#fff1d0', 4) + path('M125 70l11 22 24 3-18 16 5 24-22-12-22 12 5-24-18-16 24-3z', '#e4553d', 4),
  path('M100 172h50l30 90H70z', '#d8503a', 0),
]);

/** The left one of its two sliding doors. */
const DOOR = picture(125, 262, [
  box(2, 2, 121, 258, WOOD, 4),
  lattice(16, 22, 93, 128),
  box(16, 186, 93, 56, '#a8371f', 6, 4),
  ...[36, 62, 88].map((x) => disc(x, 214, 6, GOLD, 3)),
  path('M123 140a28 28 0 0 0 0 56z', GOLD, 4),
]);

/**
 * Kept as a list and not as a finished picture, so that the night version can add BULBS behind the
 * same pieces. The posts leave an opening from 40 to 290 and from 116 to 378: 250 by 262, the size
 * of INSIDE and of two DOOR pictures side by side.
 */
const FRAME = [
  path('M12 20h306v358h-28V116H40v262H12z', '#8a4a2c'),
  path('M10 40h310l10 40q-20 50-60 52-16-20-40-20t-65 24q-42-24-65-24t-40 20Q20 130 0 80z', '#2f5f9a', 6),
  `<path d="M30 86q20 26 50 18M300 86q-20 26-50 18M120 88q45 34 90 0" fill="none" stroke="${GOLD}" stroke-width="5" stroke-linecap="round"/>`,
  path('M10 26h310v28H10z', GOLD, 5),
];
/**
 * Ten bulbs, five on each post. The posts span 12 to 40 and 290 to 318, so 26 and 304 are their
 * middles and must move with them.
 */
const BULBS = [150, 200, 250, 300, 350].flatMap((y) =>
  [26, 304].map((x) => `<circle cx="${x}" cy="${y}" r="17" fill="#ffe9a8" fill-opacity=".35"/>${disc(x, y, 8, '#fff6c8', 3)}`),
);

/** Before the hall is built. */
const SHUT_GATE = picture(330, 380, [
  box(12, 20, 306, 358, '#7d6a58', 8),
  ...[40, 165].map((x) => box(x, 60, 125, 318, '#a08a70', 4) + box(x + 16, 84, 93, 110, '#5a4a40', 4)),
  path('M-150-14h300v28h-300z', '#b98a55', 5, 'translate(165 250) rotate(16)'),
  path('M-150-14h300v28h-300z', '#c99a63', 5, 'translate(165 250) rotate(-14)'),
]);

// ---- around the house ----

const SKY = { width: 700, height: 822 };

/** Drawn small: the map enlarges it. */
const sky = (): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${SKY.width}" height="${SKY.height}"><defs><linearGradient id="a" x2="0" y2="1"><stop stop-color="#5a86d8"/><stop offset=".35" stop-color="#8fc4f0"/><stop offset=".62" stop-color="#ffe9c4"/><stop offset="1" stop-color="#ffd6a0"/></linearGradient></defs><rect width="700" height="822" fill="url(#a)"/><circle cx="560" cy="120" r="62" fill="#ffdcae"/><path d="M500 108q60 18 120-8M504 140q56 16 112-8" fill="none" stroke="#f6b983" stroke-width="9"/><ellipse cx="560" cy="124" rx="104" ry="16" fill="none" stroke="#fff3df" stroke-width="7" transform="rotate(-18 560 124)"/><circle cx="122" cy="92" r="24" fill="#e6efff"/><circle cx="114" cy="86" r="6" fill="#c3d4f4"/><circle cx="130" cy="100" r="4" fill="#c3d4f4"/><g fill="#fff" opacity=".75">${[
    [70, 250, 1],
    [300, 190, 0.8],
    [520, 290, 1.1],
    [640, 400, 0.8],
    [40, 420, 0.9],
  ]
    .map(
      ([x, y, scale]) =>
        `<path d="M-60 20q-14-30 20-32 10-26 40-14 34-10 38 18 30 4 18 28z" transform="translate(${x} ${y}) scale(${scale})"/>`,
    )
    .join('')}</g><path d="M0 822V640q60-40 130-10t130-20 140 15 120-30 180 45v182z" fill="#a9c9d8"/><g fill="#8fb4c6">${[
    [65, 125, 3],
    [165, 95, 2],
    [540, 120, 3],
    [635, 90, 2],
  ]
    .map(([x, height, roofs]) => tower(x, 690, height, roofs))
    .join('')}</g><path d="M0 822V668q100-30 210-5t210-5 280 10v154z" fill="#8cbfa0"/></svg>\n`;

/**
 * Sets no fill, so it takes the colour of the group around it in `sky`. Roof i has its base at
 * foot + 5 - height + 35i: for a foot of 690, a height of 95 and two roofs, at 600 and 635. `sky`
 * stands above this constant but runs later, when the value is set.
 */
const tower = (x: number, foot: number, height: number, roofs: number): string =>
  `<path d="M${x - 17} ${foot}v${-height}h34v${height}z"/>${Array.from({ length: roofs }, (_, i) => `<path d="M${x - 33} ${foot + 5 - height + i * 35}q20-4 33-20 13 16 33 20z"/>`).join('')}`;

/** The garden wall with what grows behind it, up to the house on the right. */
const garden = (blossom: string): string =>
  picture(1000, 620, [
    tree(40, 450, 1.1, '#79c05f'),
    tree(190, 440, 1.25, '#5fae54'),
    tree(450, 430, 1.05, '#79c05f'),
    tree(760, 440, 1.35, '#5fae54'),
    tree(330, 470, 0.8, blossom),
    tree(610, 480, 0.75, blossom),
    tree(920, 470, 0.85, '#79c05f'),
    box(-10, 460, 1020, 158, '#fbf0d8'),
    box(-10, 580, 1020, 40, STONE),
    tiles('M-20 430h1040v26q0 18-20 18H0q-20 0-20-18z', 0, 1000, 428, 474, ROOF),
    ...[110, 330, 550, 770, 960].map(
      (x) => `${disc(x, 526, 32, '#8fc9a0')}<path d="M${x - 26} 526h52M${x} 500v52" stroke="${INK}" stroke-width="5"/>`,
    ),
  ]);

/** From the foot of the house down: the plaza, the kerb, the road and the flower beds before it. It repeats. */
function ground(): string {
  const [width, height] = [700, 744];
  // Kerbs and edges run the full width in a straight line, so they meet when the picture is laid
  // side by side with itself.
  const across = (y: number, colour: string, line: number): string =>
    `<path d="M0 ${y}h${width}" stroke="${colour}" stroke-width="${line}"/>`;
  // Joints stand 140 apart, and five of them make up the 700 of the width, so the pattern goes on
  // evenly over the seam. Every second row is shifted by half a slab, 70.
  const slabs = [0, 1, 2].map((row) => [0, 1, 2, 3, 4].map((i) => `M${i * 140 + (row % 2) * 70 + 35} ${row * 60}v60`).join('')).join('');
  const flowers = Array.from({ length: 26 }, (_, i) => {
    // The scatter is reckoned from the index, not drawn at random, so each run gives the same
    // picture. Flower 1 lands at 409, 639. The remainder keeps x between 12 and 687, so a blossom
    // of radius 11 is not cut at the seam.
    const [x, y] = [12 + ((i * 397) % 676), 612 + ((i * i * 61) % 34)];
    return disc(x, y, 11, ['#ff8fa8', '#ffd35a', '#fff', '#c08ff0'][i % 4], 3) + disc(x, y, 3, '#f3b545', 0);
  });
  // The bands overlap a little, as the kerb at 176 does over the plaza that ends at 180, so no gap
  // shows. The road marks are 350 apart, half the width, and ten scallops of 70 fill the grass
  // edge; both therefore repeat without a break.
  return picture(width, height, [
    `<rect width="${width}" height="180" fill="#f0dcb4"/><path d="${slabs}M0 60h${width}M0 120h${width}" stroke="#d4b684" stroke-width="4"/>`,
    `<rect y="176" width="${width}" height="30" fill="#fff4dc"/>${across(176, INK, 4)}${across(206, INK, 5)}`,
    `<rect y="208" width="${width}" height="344" fill="#8d93a8"/>${across(218, '#7a8096', 16)}`,
    `<path d="M30 372h150l14 16H16zM380 372h150l14 16H366z" fill="#fff" fill-opacity=".75"/>`,
    `${across(552, INK, 5)}<rect y="554" width="${width}" height="30" fill="#fff4dc"/>${across(584, INK, 4)}`,
    `<rect y="586" width="${width}" height="160" fill="#5fae54"/><path d="M0 586h${width}v22${'q-35 26-70 0'.repeat(10)}z" fill="#79c05f"/>`,
    ...flowers,
  ]);
}

/** Leads from the gate to the road. */
const carpet = (): string =>
  picture(220, 180, [path('M40 2h140l36 176H4z', '#d8503a', 0), '<path d="M54 2L22 178M166 2l32 176" stroke="#f3b545" stroke-width="8"/>']);

/** The board over the gate. */
const sign = (): string =>
  picture(250, 78, [
    box(5, 9, 240, 60, '#8a4a2c', 12, 6),
    box(16, 19, 218, 40, '#e08a4a', 8, 0),
    ...[26, 224].map((x) => disc(x, 39, 6, GOLD, 3)),
  ]);

/** Leads over the road to the gate. */
const crossing = (): string =>
  picture(
    330,
    330,
    Array.from({ length: 6 }, (_, i) => `<path d="M${6 + i * 55} 4h34l${(i - 2.5) * 5} 322h-34z" fill="#fff" fill-opacity=".8"/>`),
  );

const lamp = (): string =>
  picture(120, 330, [
    box(54, 90, 12, 232, '#4f5a72', 4),
    box(40, 306, 40, 18, '#4f5a72', 5),
    path('M30 96q0-40 30-52 30 12 30 52z', '#ffe9a8') + path('M24 96h72l-10 12H34z', '#4f5a72') + path('M52 44h16l-8-20z', GOLD, 4),
  ]);

/** An arch that leads to the street of shops. */
const arch = (): string =>
  picture(360, 420, [
    pillar(60, 90, 416, 30),
    pillar(300, 90, 416, 30),
    box(30, 150, 300, 34, WOOD) + box(90, 184, 180, 60, '#2f5f9a', 8),
    tiles('M6 110q50-14 70-50h208q20 36 70 50l-20 40H26z', 6, 354, 56, 152, ROOF),
    lantern(96, 262, 0.7) + lantern(264, 262, 0.7),
  ]);

/**
 * Gives two pairs per storey, such as mansion/mansion_1_open and mansion/mansion_1_lock.
 * `mansionPictures` picks the festive ones by the ending "open", so a new ending here must be
 * matched there.
 */
const floors = (name: string, draw: (isOpen: boolean) => string): [string, string][] =>
  [true, false].map((isOpen) => [`mansion/${name}_${isOpen ? 'open' : 'lock'}`, draw(isOpen)]);

/** For the feast of the dragon boats the woodwork is green as bamboo and the roofs are red. */
const festive = (drawn: string): string =>
  drawn
    .replaceAll(WOOD, '#3f9a5a')
    .replaceAll('#a8371f', '#2f7a45')
    .replaceAll(WALL, '#f2f3cf')
    .replaceAll(ROOF, '#c9553a')
    .replaceAll('#2f5f9a', '#d8503a');

/**
 * Names lack their state, which `mansionPictures` appends. `calamus` puts its leaves before the
 * first closing svg tag, so the things inside a front must not contain an svg of their own.
 */
const ROOMS = [
  ['gravity/gravity_room', front('#4f9fd8', '#1f2f5a', GRAVITY)],
  ['ability/ability_room', front('#9a6ad8', '#3a2060', ABILITY)],
  ['bathroom/bathroom', front('#f0913f', '#7a4a2a', BATH)],
  ['therapy/therapy_room', front('#4fb88f', '#2a5a50', THERAPY)],
];
/** Leaves of calamus hang beside each door. */
const calamus = (drawn: string): string =>
  drawn.replace(
    '</svg>',
    `${[74, 222].map((x) => path('M0 0q-20 50-12 96Q0 60 0 30q0 30 12 66Q20 50 0 0z', '#5fae54', 4, `translate(${x} 150)`) + disc(x, 152, 7, '#e4553d', 3)).join('')}</svg>`,
  );

/** By path below images/business/mansion. */
export function mansionPictures(): Record<string, string> {
  // The arrow functions fix the storey, which changes nothing but the numeral above the lifts.
  // That numeral is taken from a list of three by floor - 1, so a fourth storey needs a fourth
  // shape.
  const house = [
    ...floors('mansion_1', groundFloor),
    ...floors('mansion_2', (isOpen) => upperFloor(2, isOpen)),
    ...floors('mansion_3', (isOpen) => upperFloor(3, isOpen)),
  ];
  // Each entry is issued twice, as drawn and recoloured: bg/bg_1 becomes skin/def/bg/bg_1 and
  // skin/dragon_boat/bg/bg_1. The sky contains none of the colours that `festive` swaps, so its
  // two versions are equal.
  const skinned = Object.entries({
    'bg/bg_1': sky(),
    'bg/bg_2': garden('#f39ab5'),
    'bg/bg_3': garden('#f7b55a'),
    'bg/bg_4': ground(),
    door: DOOR,
    door_frame_day: picture(330, 380, FRAME),
    door_frame_night: picture(330, 380, [...FRAME, ...BULBS]),
  });
  // Replacing the first slash turns mansion/mansion_1_open into
  // mansion/skin_dragon_boat/mansion_1_open. Locked floors and rooms get no festive version. If
  // two entries shared a name, the later would silently win.
  return Object.fromEntries(
    [
      ...house,
      ...house.filter(([name]) => name.endsWith('open')).map(([name, drawn]) => [name.replace('/', '/skin_dragon_boat/'), festive(drawn)]),
      ...skinned.flatMap(([name, drawn]) => [
        [`skin/def/${name}`, drawn],
        [`skin/dragon_boat/${name}`, festive(drawn)],
      ]),
      ...ROOMS.flatMap(([name, drawn]) => [
        [`${name}_open`, drawn],
        [`${name}_open_dragon_boat`, calamus(drawn)],
        [`${name}_lock`, CLOSED],
      ]),
      ['mansion/roof', roof()],
      ['fighting_hall/inside', INSIDE],
      ['fighting_hall/gate_lock', SHUT_GATE],
      ['street_arch', arch()],
      ['carpet', carpet()],
      ['sign', sign()],
      ['crossing', crossing()],
      ['lamp', lamp()],
    ].map(([name, content]) => [`images/business/mansion/${name}`, content]),
  );
}
