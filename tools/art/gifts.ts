// Gift packs: a parcel in the colours of its number, before a light in those of its quality.
import { E_PushGoodsOperateType } from '../../src/shared/enums';
import { SIGNS } from './attributes';
import { PAINTS, type PaintName, shape, svg } from './svg';

/**
 * The place in this list is the remainder of the pack's number by seven, so 4011 is red, 4010 is
 * pink, and 4012 and 1 are both blue. Another order or length recolours the packs.
 */
const BOXES: readonly PaintName[] = ['red', 'blue', 'purple', 'green', 'orange', 'teal', 'pink'];
/**
 * The place gives the file its number, counted from 1: cream becomes gift_bg/1 and red gift_bg/6.
 */
const QUALITIES: readonly PaintName[] = ['cream', 'green', 'blue', 'purple', 'orange', 'red'];
/** Packs of the welfare screen, and those from which the player chooses. */
const PACKS = [4010, 4011, 4012, 4013, 1, 2, 3];

function parcel(id: number): string {
  // Needs a whole number from 0 up: a negative one would leave a negative remainder, which finds
  // no paint.
  const box = BOXES[id % BOXES.length];
  const line = PAINTS[box][2];
  const bow = 'M75 46Q40 6 24 30q-6 22 51 16Q110 6 126 30q6 22-51 16z';
  // The lid comes second and reaches from 48 to 76, so it hides the upper edge of the box at 72.
  const body = shape('url(#a)', line, 'M24 72h102v58q0 8-8 8H32q-8 0-8-8z', 5) + shape('url(#a)', line, 'M14 48h122v28H14z', 5);
  // The order of the paints gives the gradients their letters: `a` is the box and `b` the gold.
  // The band runs from 48 to 138 over lid and box, and the bow comes last to cover its upper end.
  return svg(
    150,
    150,
    [box, 'gold'],
    `${body}${shape('url(#b)', PAINTS.gold[2], 'M63 48h24v90H63z', 4)}${shape('url(#b)', PAINTS.gold[2], bow, 5)}`,
  );
}

function light(quality: PaintName): string {
  const [bright, base, line] = PAINTS[quality];
  // Twelve rays, 30 degrees apart, make the full turn. Each goes 96 up from the centre, past the
  // clip's edge at 86, so the clip trims those that point straight at a side.
  const rays = Array.from(
    { length: 12 },
    (_, i) => `<path d="M90 90l-9-96h18z" fill="#fff" fill-opacity=".3" transform="rotate(${i * 30} 90 90)"/>`,
  );
  // The frame is drawn again outside the clipped group; inside it the clip would cut off the outer
  // half of its stroke. No gradients are asked for, as all fills here are plain colours.
  return svg(
    180,
    180,
    [],
    `<clipPath id="r"><rect x="4" y="4" width="172" height="172" rx="24"/></clipPath><g clip-path="url(#r)"><rect width="180" height="180" fill="${base}"/><circle cx="90" cy="90" r="80" fill="${bright}" fill-opacity=".6"/>${rays.join('')}</g><rect x="4" y="4" width="172" height="172" rx="24" fill="none" stroke="${line}" stroke-width="5"/>`,
  );
}

// ---- the gifts for a moment: an open chest, and a place that says what they are about ----

const SCENE = [640, 520] as const;
/**
 * All three stops have one colour and only the opacity falls, from 1 over .6 to 0, so the light
 * ends without a rim.
 */
const glow = (id: string, colour: string): string =>
  `<radialGradient id="${id}"><stop stop-color="${colour}"/><stop offset=".4" stop-color="${colour}" stop-opacity=".6"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>`;

/** Stands on its origin, 300 wide; the goods fly out of its light. What is given lies on the lock. */
function openChest(paint: PaintName, badge: string): string {
  // The picture around the chest must define the gradients `a` for the chest, `b` for gold and `l`
  // for the light; `scene` does so.
  const [light, base, line] = PAINTS[paint];
  // The coins stand 19 apart but are 34 wide, so they overlap into a heap. They follow half a sine
  // wave, with each odd one 9 higher: the first lies at -116, the second at -129 and the middle
  // one at -132.
  const coins = Array.from({ length: 13 }, (_, i) => {
    const [x, y] = [-114 + 19 * i, -116 - 16 * Math.sin((i / 12) * Math.PI) - (i % 2) * 9];
    return `<circle cx="${x}" cy="${Math.round(y)}" r="17" fill="#ffd35a" stroke="#8f5210" stroke-width="4"/><path d="M${x - 6} ${Math.round(y) - 5}v10" stroke="#fff6c8" stroke-width="4" stroke-linecap="round"/>`;
  });
  const bands = [-112, 84].map((x) => shape('url(#b)', PAINTS.gold[2], `M${x} -100h28V0h-28z`, 4));
  // Painted from back to front: lid, its inside, light, coins, then the front and its rim, which
  // cover the feet of the outer coins. The lock and its badge must stay last.
  return [
    '<ellipse cy="4" rx="186" ry="22" fill="#291405" fill-opacity=".3"/>',
    shape(base, line, 'M-146-104q-16-90 40-104H106q56 14 40 104z', 7),
    shape('#5a2418', line, 'M-126-106q-10-64 32-76H94q42 12 32 76z', 5),
    '<ellipse cy="-130" rx="250" ry="170" fill="url(#l)"/>',
    ...coins,
    shape('url(#a)', line, 'M-150-104h300l-12 92q-2 12-14 12h-248q-12 0-14-12z', 7),
    `<path d="M-128-84h256" stroke="${light}" stroke-width="7" stroke-linecap="round" opacity=".7"/>`,
    ...bands,
    shape('url(#b)', PAINTS.gold[2], 'M-158-118h316v24h-316z', 5),
    shape('url(#b)', PAINTS.gold[2], 'M-36-112h72v44q0 26-36 32-36-6-36-32z', 5),
    `<g transform="translate(-25 -106) scale(.78)">${badge}</g>`,
  ].join('');
}

interface Scene {
  readonly sky: PaintName;
  readonly chest: PaintName;
  readonly badge: keyof typeof SIGNS;
  /** Behind the chest. */
  readonly place: string;
}
const ink = '#291405';
/**
 * Remainders scatter the stars, so each run draws the same sky. Star 4 lies at 52, 48 with a scale
 * of 0.6; none is centred below 329, well above the floor at 424.
 */
const STARS = Array.from(
  { length: 26 },
  (_, i) =>
    `<path d="M0-9q2 7 9 9-7 2-9 9-2-7-9-9 7-2 9-9z" transform="translate(${(i * 173) % 640} ${(i * i * 29 + i * 61) % 330}) scale(${0.6 + (i % 4) / 3})" fill="#fff" opacity="${0.5 + (i % 3) / 6}"/>`,
).join('');
const hills =
  shape('#6fb55a', ink, 'M-10 400q80-90 190-50t210-20 260 40v160H-10z', 5) +
  shape('#8fd06a', ink, 'M-10 440q150-60 320-20t340-10v130H-10z', 5);
const floor = (colour: string): string =>
  `${shape(colour, ink, 'M-10 424h660v110H-10z', 5)}<path d="M0 424h640v18H0z" fill="#fff" opacity=".3"/>`;
/**
 * The inner columns leave the middle free for the chest, which spans 170 to 470. Their feet reach
 * 430, so the floor, added after them, covers the last 6.
 */
const columns = [16, 96, 484, 564]
  .map(
    (x) =>
      shape('#fff3d6', ink, `M${x} 90h60v340h-60z`, 5) +
      shape('#f5ab2e', ink, `M${x - 10} 72h80v24h-80z`, 5) +
      `<path d="M${x + 18} 108v300M${x + 40} 108v300" stroke="#8a6236" stroke-opacity=".35" stroke-width="5"/>`,
  )
  .join('');
const rack = [56, 584]
  .map(
    (x, i) =>
      `<g transform="translate(${x} 260) rotate(${i % 2 ? 12 : -12})">${shape('#e6eef4', ink, 'M-10 60V-100L0-122l10 22V60z', 5)}${shape('#f5ab2e', ink, 'M-30 58h60v16h-60zM-8 74H8v50H-8z', 5)}</g>`,
  )
  .join('');
/**
 * Place and size of each crate. The last two end at 330, just where the outer ones begin, and so
 * stand on them: 244 + 86 and 248 + 82.
 */
const crates = [
  [14, 330, 100],
  [96, 350, 80],
  [470, 350, 80],
  [536, 330, 100],
  [30, 244, 86],
  [546, 248, 82],
]
  .map(
    ([x, y, size]) =>
      shape('#c98d4b', ink, `M${x} ${y}h${size}v${size}h-${size}z`, 5) +
      `<path d="M${x + 8} ${y + 8}l${size - 16} ${size - 16}M${x + 8} ${y + size - 8}l${size - 16} ${16 - size}" stroke="#7a4a24" stroke-width="7"/>`,
  )
  .join('');
const moons =
  '<g stroke="#291405" stroke-width="5"><circle cx="66" cy="312" r="44" fill="#f39a5a"/><circle cx="584" cy="340" r="34" fill="#7fd0e8"/></g><path d="M4 330q66 14 124-34" fill="none" stroke="#ffe9a8" stroke-width="10" stroke-linecap="round"/><g fill="#291405" opacity=".2"><circle cx="50" cy="298" r="9"/><circle cx="80" cy="326" r="7"/><circle cx="578" cy="328" r="7"/></g>';

/**
 * The names are paths below `images/`. Within a place the floor follows what stands on it, to hide
 * the feet.
 */
const SCENES: Readonly<Record<string, Scene>> = {
  'uis/activity/gifts/hero': { sky: 'purple', chest: 'red', badge: 'fist', place: STARS + floor('#7a4a8e') },
  'uis/activity/gifts/weapon': { sky: 'blue', chest: 'dark', badge: 'sword', place: rack + floor('#4f6f9e') },
  'uis/activity/gifts/chapter': { sky: 'dark', chest: 'teal', badge: 'rock', place: STARS + moons + floor('#6a5aa0') },
  'uis/activity/gifts/level': { sky: 'orange', chest: 'red', badge: 'star', place: columns + floor('#c8793c') },
  'uis/activity/gifts/level_hero': { sky: 'purple', chest: 'blue', badge: 'fist', place: columns + floor('#7a4a8e') },
  [`dynamic_icon/res_gift_banner/${E_PushGoodsOperateType.ResNotEnough}`]: {
    sky: 'teal',
    chest: 'brown',
    badge: 'coin',
    place: hills + crates,
  },
};

/** Hangs over the edge of the scene, with the discount on it. */
const ribbon = svg(
  116,
  84,
  ['red'],
  shape('url(#a)', PAINTS.red[2], 'M6 6h104v72L58 62 6 78z', 5) +
    '<path d="M16 16h84" stroke="#fff" stroke-width="4" stroke-linecap="round" opacity=".6"/>',
);

function scene({ sky, chest, badge, place }: Scene): string {
  const [width, height] = SCENE;
  const [light, base, line] = PAINTS[sky];
  // Steps of 180/7 degrees bring 14 rays round the full circle. At 800 long they pass the farthest
  // corner, about 489 away, so no end shows.
  const rays = Array.from({ length: 14 }, (_, i) => `<path d="M0 0l-46-800h92z" transform="rotate(${(i * 180) / 7})"/>`);
  // These ids must differ from `a` and `b`, which belong to the paints of the picture.
  const defs = `<defs><linearGradient id="s" x2="0" y2="1"><stop stop-color="${base}"/><stop offset="1" stop-color="${light}"/></linearGradient>${glow('l', '#fff3b0')}<clipPath id="k"><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="24"/></clipPath></defs>`;
  return svg(
    width,
    height,
    [chest, 'gold'],
    `${defs}<g clip-path="url(#k)"><rect width="${width}" height="${height}" fill="url(#s)"/><g fill="#fff" opacity=".16" transform="translate(320 370)">${rays.join('')}</g>${place}<g transform="translate(320 496)">${openChest(chest, shape('#fff', PAINTS.gold[2], SIGNS[badge], 4))}</g></g><rect x="4" y="4" width="${width - 8}" height="${height - 8}" rx="24" fill="none" stroke="${line}" stroke-width="7"/>`,
  );
}

/**
 * Names carry no extension. Should two entries share a name, the later one wins.
 */
export const giftPictures = (): Record<string, string> =>
  Object.fromEntries([
    ...PACKS.map((id) => [`images/dynamic_icon/gift/${id}`, parcel(id)]),
    ...QUALITIES.map((paint, i) => [`images/dynamic_icon/gift_bg/${i + 1}`, light(paint)]),
    ['images/uis/activity/gifts/ribbon', ribbon],
    ...Object.entries(SCENES).map(([name, place]) => [`images/${name}`, scene(place)]),
  ]);
