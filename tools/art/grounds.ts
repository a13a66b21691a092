// The ground of battles: for each theme an atlas with a pattern, patches or blocks, and small things that lie about. All of it stays
// close to the colour of the theme, so that fighters stand out.
import { E_MapSurfaceType as surface } from '../../src/shared/enums';
import { getSurfaceColor, THEMES } from '../../src/wnds/battle/layers/surfaces';

/** Draws within 96 x 96 on a ground of this colour. */
type Draw = (shade: (light: number) => string, ink: string) => string;

/**
 * Red is not masked, so the colour must fit into 24 bits: 0x336699 gives 51, 102 and 153.
 */
const rgb = (colour: number): number[] => [colour >> 16, (colour >> 8) & 255, colour & 255];
/** Above 0 lighter, below darker. */
const shadeOf =
  (colour: number) =>
  (light: number): string =>
    `rgb(${rgb(colour)
      .map((part) => Math.round(light > 0 ? part + (255 - part) * light : part * (1 + light)))
      .join()})`;
/**
 * Parts without an outline pass 'none' and a width of 0; open lines pass 'none' as the fill and
 * their colour as the ink.
 */
const form = (d: string, fill: string, ink: string, width = 4): string =>
  `<path d="${d}" fill="${fill}" stroke="${ink}" stroke-width="${width}" stroke-linejoin="round" stroke-linecap="round"/>`;

/**
 * The second form is the lit face: lighter than the stone and without an outline, so that both
 * read as one body.
 */
const rock: Draw = (shade, ink) =>
  form('M16 70l10-30 22-14 22 10 12 34z', shade(0.18), ink) + form('M30 44l18-12 10 16z', shade(0.36), 'none', 0);
/**
 * Three closed outlines share one path, and with it one fill and one stroke.
 */
const pebbles: Draw = (shade, ink) => form('M18 66q0-16 16-16t16 16zM54 72q0-10 12-10t12 10zM46 42q0-8 9-8t9 8z', shade(0.2), ink);
const grass: Draw = (shade, ink) => form('M20 74q0-24-10-34 18 8 20 30 0-30 8-44 4 18 0 44 6-24 22-32-10 14-12 36z', shade(0.25), ink, 3);
/**
 * The petals turn about the heart at 48, 42 and not about their own middle, which spreads one
 * ellipse into five at steps of 72 degrees. The heart comes last and covers their inner ends.
 */
const flower: Draw = (_, ink) =>
  `<path d="M48 80V50" stroke="${ink}" stroke-width="5"/>${[0, 72, 144, 216, 288].map((turn) => `<ellipse cx="48" cy="30" rx="8" ry="11" transform="rotate(${turn} 48 42)" fill="#ffe9f2" stroke="${ink}" stroke-width="3"/>`).join('')}<circle cx="48" cy="42" r="7" fill="#ffd35a" stroke="${ink}" stroke-width="3"/>`;
/**
 * The second form is only a highlight: an open line whose light shade goes in where the ink is
 * expected.
 */
const bush: Draw = (shade, ink) =>
  form('M14 72q-8-22 12-28 4-22 26-18 22-2 24 20 18 8 8 26z', shade(0.14), ink) + form('M34 44q6-8 16-6', 'none', shade(0.4), 5);
const crystal: Draw = (_, ink) => form('M30 76l-8-30 14-24 12 22-4 32zM50 76l2-22 12-12 12 16-6 18z', '#9fd8e8', ink);
const snowPile: Draw = (_, ink) => form('M10 72q6-26 26-24 12-16 28 0 20 0 22 24z', '#eaf8ff', ink, 3);
/**
 * The tree takes a darker shade of the ground, while its snow keeps a fixed colour on each theme.
 */
const pine: Draw = (shade, ink) =>
  form('M44 78h8V64h-8zM48 14l18 24h-8l14 18H24l14-18h-8z', shade(-0.25), ink) + form('M40 30l8-12 8 12z', '#eaf8ff', 'none', 0);
const cactus: Draw = (_, ink) =>
  form('M40 80V28q0-10 9-10t9 10v18q8 0 8-10 12 0 10 12-4 14-18 14v18zM40 60q-16 0-18-14 0-10 10-8 0 8 8 8z', '#7fa65a', ink);
const shell: Draw = (_, ink) => form('M48 74Q18 66 20 40q28-30 56 0 2 26-28 34zM48 74V26M48 74L32 32M48 74l16-42', '#ffe0c8', ink, 3);
const starfish: Draw = (_, ink) => form('M48 18l8 20 22 2-16 14 6 22-20-12-20 12 6-22-16-14 22-2z', '#f39a6a', ink);
const bones: Draw = (_, ink) => form('M20 40q-8-10 4-12 2-8 10-2l34 30q10-4 10 6 8 4 0 10-6 8-12-2L32 42q-6 4-12-2z', '#efe6d4', ink, 3);
/**
 * A crack has no body to outline, so it leaves out the ink and uses one darker shade of the
 * ground.
 */
const crack: Draw = (shade) =>
  `<path d="M10 30l20 14 10-8 16 22 18-6 12 22" fill="none" stroke="${shade(-0.35)}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`;
/**
 * One line is drawn twice, 9 wide and then 3 wide, which leaves a glowing core with 3 of orange on
 * either side. It takes nothing from the theme.
 */
const ember: Draw = () =>
  '<path d="M10 40l24 10 10-14 18 26 24-4" fill="none" stroke="#ff7a2c" stroke-width="9" stroke-linecap="round" stroke-linejoin="round"/><path d="M10 40l24 10 10-14 18 26 24-4" fill="none" stroke="#ffd35a" stroke-width="3" stroke-linecap="round"/>';
const lid: Draw = (shade, ink) =>
  `<circle cx="48" cy="48" r="30" fill="${shade(-0.12)}" stroke="${ink}" stroke-width="5"/><path d="M28 38h40M24 48h48M28 58h40" stroke="${ink}" stroke-width="4"/>`;
const cone: Draw = (_, ink) =>
  form('M18 76h60l-4-8H22zM30 66l14-44h8l14 44z', '#f3842c', ink) + form('M37 48h22l3 9H34z', '#fff', 'none', 0);
const crate: Draw = (shade, ink) =>
  form('M18 34h60v42H18zM18 34l10-12h60l-10 12M78 34l10-12v42L78 76zM18 34l60 42M78 34L18 76', shade(0.16), ink);
const vent: Draw = (shade, ink) =>
  `${form('M14 26h68v44H14z', shade(-0.15), ink)}<path d="M24 36h48M24 48h48M24 60h48" stroke="${ink}" stroke-width="5"/>`;
/**
 * The ink goes below at 11 wide and the colour above at 5, so an outline of 3 remains on both
 * sides. Both paths must stay the same.
 */
const cable: Draw = (_, ink) =>
  `<path d="M8 62q20-40 40-14t40-18" fill="none" stroke="${ink}" stroke-width="11" stroke-linecap="round"/><path d="M8 62q20-40 40-14t40-18" fill="none" stroke="#e4a03d" stroke-width="5" stroke-linecap="round"/>`;
const barrel: Draw = (_, ink) => form('M28 26h40v50H28zM24 36h48M24 64h48', '#7fb06a', ink) + form('M48 42l8 14H40z', '#ffd35a', ink, 3);
/**
 * The hub is a darker circle laid over the wheel, not a hole in it, so the ground does not show
 * through.
 */
const gear: Draw = (shade, ink) =>
  `${form(
    'M42 14h12l3 10 10 5 9-5 8 10-6 9 2 10 10 3-2 12-11 1-6 8 3 10-11 6-8-7H45l-8 7-11-6 3-10-6-8-11-1-2-12 10-3 2-10-6-9 8-10 9 5 10-5z',
    shade(0.14),
    ink,
  )}<circle cx="48" cy="50" r="11" fill="${shade(-0.2)}" stroke="${ink}" stroke-width="4"/>`;
const pumpkin: Draw = (_, ink) =>
  form('M48 30q30-8 32 18-2 28-32 26-30 2-32-26 2-26 32-18zM48 30q-2-10 6-14', '#e8822c', ink) +
  form('M34 46l8 6h-10zM62 46l-8 6h10zM34 60q14 10 28 0', '#2b1609', '#2b1609', 2);
const grave: Draw = (shade, ink) => form('M26 78V40q0-20 22-20t22 20v38zM48 36v22M38 44h20', shade(0.3), ink);
const rail: Draw = (_, ink) => form('M16 20h10v58H16zM70 20h10v58H70zM8 32h80v8H8zM8 56h80v8H8z', '#9a7a5a', ink, 3);
const balloon: Draw = (_, ink) => form('M48 14q24 0 24 26T48 66 24 40t24-26zM48 66l-6 8h12zM48 74q-6 8 2 14', '#f2749f', ink, 3);
const lantern: Draw = (_, ink) => form('M48 22q28 0 28 22T48 66 20 44t28-22zM38 18h20v6H38zM38 64h20v6H38zM48 70v14', '#e4553d', ink);

/**
 * The keys also decide which grounds are drawn at all, since `groundFiles` goes through them. The
 * place in a list gives the name, so the first thing is `deco (1)`. Up to six fit beside each
 * other: the sixth ends at 856 of 870, a seventh would be cut off.
 */
const DECOS: Readonly<Record<number, readonly Draw[]>> = {
  [surface.Street]: [lid, crack, cone, pebbles],
  [surface.Lab]: [vent, cable, lid, barrel],
  [surface.Cave]: [rock, crystal, bones, pebbles],
  [surface.Forest]: [grass, flower, bush, pebbles],
  [surface.Snow]: [snowPile, pine, rock, pebbles],
  [surface.SkyShip]: [vent, cable, crate, lid],
  [surface.Volcano]: [rock, ember, bones, pebbles],
  [surface.Wild]: [rock, grass, bones, pebbles],
  [surface.Desert]: [cactus, rock, bones, pebbles],
  [surface.Beach]: [shell, starfish, pebbles, rock],
  [surface.SpringFestival]: [lantern, lid, flower, pebbles],
  [surface.AbandonedFactories]: [gear, barrel, crate, crack],
  [surface.MarsBase]: [rock, vent, cable, pebbles],
  [surface.Shoal]: [starfish, shell, pebbles, grass],
  [surface.AncientRuins]: [rock, grass, crack, grave],
  [surface.Railway]: [rail, pebbles, crate, crack],
  [surface.Hangar]: [crate, cable, vent, barrel],
  [surface.Halloween]: [pumpkin, grave, bones, grass],
  [surface.AmusementPark]: [balloon, flower, lid, crate],
  [surface.Steampunk]: [gear, vent, barrel, lid],
  [surface.PoisonGasLab]: [barrel, vent, cable, crack],
  [surface.Lava]: [ember, rock, bones, pebbles],
};

/** Patterns of 256 x 256 that go on at their edges. */
const TILES: Readonly<Record<'lab' | 'street' | 'forest', Draw>> = {
  // Four plates of 128 make the tile. The rivets sit 14 inside the edges of each plate, hence 14,
  // 114, 142 and 242 both ways.
  lab: (shade) =>
    `<path d="M0 0h256M0 128h256M0 0v256M128 0v256" stroke="${shade(-0.16)}" stroke-width="5"/><path d="M0 5h256M0 133h256M5 0v256M133 0v256" stroke="${shade(0.08)}" stroke-width="3"/>${[14, 114, 142, 242].flatMap((x) => [14, 114, 142, 242].map((y) => `<circle cx="${x}" cy="${y}" r="3.500" fill="${shade(-0.14)}"/>`)).join('')}`,
  // The dark ground shows as joints 4 wide, because stones of 124 x 60 stand at steps of 128 x 64.
  // Odd rows move left by 64: their first stone starts at -62 and their third at 194, so each edge
  // cuts one in half. In even rows the third starts at 258 and is not seen.
  street: (shade) =>
    `<rect width="256" height="256" fill="${shade(-0.13)}"/>${[0, 1, 2, 3]
      .flatMap((row) =>
        [0, 1, 2].map((i) => {
          const [x, y] = [i * 128 - (row % 2) * 64 + 2, row * 64 + 2];
          // The two halves of a stone at the edges are one.
          const light = [0, 0.035, -0.03, 0.015, -0.045][(row * 3 + (i % 2) * 2) % 5];
          return `<rect x="${x}" y="${y}" width="124" height="60" rx="9" fill="${shade(light)}"/><path d="M${x + 10} ${y + 3}h104" stroke="${shade(light + 0.07)}" stroke-width="3" stroke-linecap="round"/>`;
        }),
      )
      .join(
        '',
      )}<path d="M30 30l12 5 8-4M170 158l10-6 12 4M96 226h14" fill="none" stroke="${shade(-0.11)}" stroke-width="3" stroke-linecap="round"/>`,
  // Patches and small marks all keep clear of the edges, so nothing is cut where two tiles meet.
  forest: (shade) =>
    [
      [60, 70, 52],
      [190, 180, 58],
      [200, 40, 30],
      [50, 200, 34],
    ]
      .map(([x, y, r], i) => `<ellipse cx="${x}" cy="${y}" rx="${r * 0.9}" ry="${r / 2}" fill="${shade(i % 2 ? 0.028 : -0.03)}"/>`)
      .join('') +
    Array.from({ length: 14 }, (_, i) => {
      // Remainders spread the marks the same way on each run. x stays within 12 to 237 and y
      // within 14 to 241, which leaves room for a tuft 13 wide. Mark 3 lands at 77, 224.
      const [x, y] = [12 + ((i * 97) % 226), 14 + ((i * i * 31 + i * 53) % 228)];
      // Each third mark, from the first on, is a tuft of grass; the others are flat spots, 3 to 6
      // in half width.
      return i % 3
        ? `<ellipse cx="${x}" cy="${y}" rx="${3 + (i % 4)}" ry="2.500" fill="${shade(i % 2 ? 0.1 : -0.1)}"/>`
        : `<path d="M${x} ${y}l3 6 3-9 3 9 4-6" fill="none" stroke="${shade(-0.11)}" stroke-width="2.500" stroke-linecap="round" stroke-linejoin="round"/>`;
    }).join(''),
};

/**
 * Odd kinds are lighter than the ground and even ones darker. The plate of a lab is opaque and
 * lies 10 inside its 300 x 200, while the blot elsewhere lets most of the ground through.
 */
const patch = (kind: number, shade: (light: number) => string, isLab: boolean): string =>
  isLab
    ? `<path d="M10 10h280v180H10z" fill="${shade(kind % 2 ? 0.07 : -0.08)}" stroke="${shade(-0.2)}" stroke-width="6"/><path d="M24 24h252M24 176h252" stroke="${shade(0.16)}" stroke-width="4" stroke-dasharray="20 12"/>`
    : `<path d="M20 110Q0 50 70 40 110 0 170 24q70-10 100 40 34 50-20 90-60 40-120 22-90 18-110-66z" fill="${shade(kind % 2 ? 0.3 : -0.4)}" fill-opacity=".22"/>`;

/**
 * In pixels of the atlas. The frames are written to JSON as these four numbers in this order.
 */
type Rect = readonly [x: number, y: number, width: number, height: number];

function ground(type: surface): [string, string][] {
  const colour = getSurfaceColor(type);
  // A type without a theme is paved like a street. The kind must be a key of `TILES`.
  const { kind } = THEMES[type] ?? { kind: 'street' };
  const shade = shadeOf(colour);
  const ink = shade(-0.5);
  // Goes into the names of the frames, so labs offer `block (1)` where others have `floor (1)`.
  const stem = kind === 'lab' ? 'block' : 'floor';
  // Both the picture and the table of frames come from this list, so a place is changed here
  // alone. Gaps of 4 keep neighbours apart: the tile ends at 256 and the patches begin at 260, the
  // patches end at 200 and the small things begin at 204.
  const parts: [string, Rect, string][] = [
    ['tile', [0, 0, 256, 256], `<rect width="256" height="256" fill="${shade(0)}"/>${TILES[kind](shade, ink)}`],
    ...[1, 2].map((n): [string, Rect, string] => [`${stem} (${n})`, [260 + (n - 1) * 304, 0, 300, 200], patch(n, shade, kind === 'lab')]),
    ...(DECOS[type] ?? []).map((draw, i): [string, Rect, string] => [`deco (${i + 1})`, [260 + i * 100, 204, 96, 96], draw(shade, ink)]),
    ['line_1', [0, 304, 240, 22], `<rect width="240" height="22" rx="6" fill="${shade(0.45)}"/>`],
  ];
  // A nested picture gives each part its own origin and cuts off what sticks out, such as the half
  // stones of the street, before it reaches a neighbour.
  const drawn = parts.map(
    ([, [x, y, width, height], body]) => `<svg x="${x}" y="${y}" width="${width}" height="${height}" overflow="hidden">${body}</svg>`,
  );
  // Must hold each rectangle: the second patch ends at 864 and the line at 326. A larger part
  // needs a larger sheet.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="870" height="328">${drawn.join('')}</svg>\n`;
  const frames = Object.fromEntries(parts.map(([name, rect]) => [name, rect]));
  const path = `plist/battle_map/${type}`;
  // The atlas names its picture without a folder, as the two files lie side by side.
  return [
    [`${path}.svg`, picture],
    [`${path}.atlas.json`, `${JSON.stringify({ picture: `${type}.svg`, frames })}\n`],
  ];
}

/** By path below the folder of assets. */
export const groundFiles = (): Record<string, string> => Object.fromEntries(Object.keys(DECOS).flatMap((type) => ground(Number(type))));
