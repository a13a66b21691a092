// Pictures of single screens that are members of a family.
import { readFileSync } from 'node:fs';
import { E_BIZVenueType, E_HeroEquipPart, E_PlayerPropertyId, E_ResId, EquipPartDefName } from '../../src/shared/enums';
import { SIGNS } from './attributes';
import { equipmentOutline } from './belongings';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * The position decides the number in the file names, so a new order would recolour existing names.
 * Agents take the list from purple on and count from 5, so gold becomes 10; the corners take green
 * to red and count from 2.
 */
const QUALITIES: readonly PaintName[] = ['cream', 'green', 'blue', 'purple', 'orange', 'red', 'pink', 'teal', 'gold'];

/** White things to drift over coloured walls, 96 x 96. */
const MARKS = [
  'M10 38h10v-8h12v14h32V30h12v8h10v20H76v8H64V52H32v14H20v-8H10z',
  'M24 54q-12-8-8-20 2-8 12-8 0-16 24-16 30 0 30 28 0 14-12 20v10H32zM32 72h38v14H32z',
  'M48 8l12 25 28 4-20 19 5 28-25-13-25 13 5-28L8 37l28-4z',
  'M36 8h24v14l-6 4v10q14 8 14 24v26H28V60q0-16 14-24V26l-6-4z',
  'M48 84Q10 58 12 34q4-20 20-18 10 0 16 12 6-12 16-12 16-2 20 18 2 24-36 50z',
  'M54 6L20 54h20l-8 36 44-50H54z',
  'M20 14h50q8 0 8 8v60H28q-8 0-8-8zM30 26h36v8H30zM30 42h36v8H30z',
  'M48 10a38 38 0 1 0 .1 0zM48 24a24 24 0 1 1-.1 0zM42 40h12v16H42z',
  'M14 30h60v26q0 22-22 22H36q-22 0-22-22zM74 38h8q8 0 8 8t-8 10h-8zM30 10h6v14h-6zM50 10h6v14h-6z',
  'M18 66q0-46 30-54 30 8 30 54l-10 8H28zM36 78h24v8H36z',
];

/**
 * The id becomes part of the file name, followed by _3; the paint colours the banner and the edge
 * of its words.
 */
const DIMENSIONS: readonly (readonly [E_PlayerPropertyId, string, PaintName])[] = [
  [E_PlayerPropertyId.Charm, '魅力提升', 'pink'],
  [E_PlayerPropertyId.Alert, '机敏提升', 'blue'],
  [E_PlayerPropertyId.Courage, '勇气提升', 'red'],
  [E_PlayerPropertyId.Tenacity, '坚韧提升', 'green'],
  [E_PlayerPropertyId.Iq, '智力提升', 'purple'],
];
/**
 * The ribbon with its notched ends is drawn first, and the plate covers its middle, so just the
 * tails from 8 to 50 and from 370 to 412 stay in view.
 */
const banner = (text: string, paint: PaintName): string => {
  // A paint is a triple of light, base and line colour, so index 2 is the outline and index 1 the
  // flat base. The gradient url(#a) goes with the first paint handed to svg, url(#b) with the
  // second.
  const line = PAINTS[paint][2];
  return svg(
    420,
    110,
    [paint],
    `${shape(PAINTS[paint][1], line, 'M8 40h404l-22 28 22 28H8l22-28z')}<rect x="50" y="10" width="320" height="76" rx="26" fill="url(#a)" stroke="${line}" stroke-width="5"/><rect x="66" y="18" width="288" height="20" rx="10" fill="#fff" opacity=".35"/>${word(text, 210, 66, 50, '#fff', line, 9)}`,
  );
};

/** Rays behind heroes who have just come. */
const stage = (light: string, dark: string): string => {
  // Twelve wedges, 30 degrees apart, close the circle. Each is 1340 long, while the farthest
  // corner of the sheet is about 789 from their common point, so their outer ends stay out of
  // sight.
  const rays = Array.from({ length: 12 }, (_, i) => `<path d="M375 640L315-700h120z" transform="rotate(${i * 30} 375 640)"/>`).join('');
  // The gradient's centre at .48 of 1334 is about 640, where the rays meet; both have to move
  // together. The opacity sits on the group, so the rays do not add up to a bright spot where they
  // overlap in the middle.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="750" height="1334"><defs><radialGradient id="a" cy=".48" r=".75"><stop stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></radialGradient></defs><rect width="750" height="1334" fill="url(#a)"/><g fill="#fff" opacity=".1">${rays}</g></svg>\n`;
};

/** A soft wheel of light to turn behind something precious. */
const rays = `<svg xmlns="http://www.w3.org/2000/svg" width="600" height="600"><defs><radialGradient id="a" gradientUnits="userSpaceOnUse" cx="300" cy="300" r="300"><stop stop-color="#fff3b0" stop-opacity=".95"/><stop offset=".5" stop-color="#ffd35a" stop-opacity=".45"/><stop offset="1" stop-color="#ffb13b" stop-opacity="0"/></radialGradient></defs><circle cx="300" cy="300" r="220" fill="url(#a)" opacity=".6"/><g fill="url(#a)">${Array.from(
  { length: 14 },
  (_, i) => `<path d="M300 300L270 0h60z" transform="rotate(${(i * 360) / 14} 300 300)"/>`,
).join('')}</g></svg>\n`;

/**
 * The dark field at the bottom shares its edges with the inner frame: both are 194 wide from x 13,
 * and 226 + 91 = 13 + 304 = 317. A change of the card's size has to keep these sums.
 */
const card = (paint: PaintName): string => {
  const line = PAINTS[paint][2];
  return svg(
    220,
    330,
    [paint],
    `<rect x="4" y="4" width="212" height="322" rx="24" fill="url(#a)" stroke="${line}" stroke-width="6"/><rect x="13" y="13" width="194" height="304" rx="17" fill="none" stroke="#fff" stroke-opacity=".6" stroke-width="3"/><rect x="13" y="226" width="194" height="91" rx="17" fill="${line}" fill-opacity=".75"/>`,
  );
};

/**
 * Flat like the other card but without the dark field. The insets of 4 and 12 on either side are
 * written out in the widths: 4 + 192 + 4 and 12 + 176 + 12 both make 200.
 */
const agentCard = (paint: PaintName): string => {
  const line = PAINTS[paint][2];
  return svg(
    200,
    280,
    [paint],
    `<rect x="4" y="4" width="192" height="272" rx="22" fill="url(#a)" stroke="${line}" stroke-width="5"/><rect x="12" y="12" width="176" height="256" rx="15" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="3"/>`,
  );
};
/**
 * The inset of 2 is half the line of 4, so the outline lies wholly inside the sheet. At 160 x 40
 * the rectangle is 156 x 36.
 */
const plate = (paint: PaintName, width: number, height: number): string =>
  svg(
    width,
    height,
    [paint],
    `<rect x="2" y="2" width="${width - 4}" height="${height - 4}" rx="12" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/>`,
  );

/**
 * Rounded at the upper left and bounded by one wide curve from the upper right to the lower left,
 * so it fits into the upper left corner of a frame.
 */
const corner = (paint: PaintName): string => svg(40, 40, [paint], shape('url(#a)', PAINTS[paint][2], 'M3 16Q3 3 16 3h21Q37 37 3 37z', 3));

/**
 * The order gives the file names: the first has no number, the next two end in 2 and 3. The
 * circle's arc stops .1 beside its start, because SVG leaves out an arc whose two ends coincide.
 */
const EARNINGS: readonly (readonly [PaintName, string])[] = [
  ['gold', 'M24 8a16 16 0 1 0 .1 0zM19 19h10v10H19z'],
  ['orange', 'M24 12Q17 8 8 9v27q9-1 16 3 7-4 16-3V9q-9-1-16 3z'],
  ['green', 'M19 6h10v4h5v30H14V10h5zM25 16l-7 12h5l-1 8 8-12h-5z'],
];

/**
 * The first entry is the file name under images/common/icon; the paths are drawn on a sheet of 64
 * x 64.
 */
const BADGES: readonly (readonly [name: string, paint: PaintName, path: string])[] = [
  ['video', 'red', 'M10 14h44q6 0 6 6v24q0 6-6 6H10q-6 0-6-6V20q0-6 6-6zM26 22v20l18-10z'],
  ['share', 'green', 'M36 8l22 20-22 20V36Q16 34 6 52 8 22 36 20z'],
  ['way_1', 'red', 'M8 28h48v26H8zM4 16h56v12H4zM26 16h12v38H26zM32 16Q14 16 16 6q8-4 16 10 8-14 16-10 2 10-16 10z'],
  ['way_2', 'blue', 'M8 10h20v20H8zM36 10h20v20H36zM8 36h20v20H8zM46 34l4 8 9 1-6 7 1 8-8-4-8 4 1-8-6-7 9-1z'],
  ['vip', 'gold', 'M8 48L4 18l16 12L32 8l12 22 16-12-4 30zM10 52h44v6H10z'],
];

/** Houses with a sign of what goes on inside. */
const place = (wall: PaintName, roof: PaintName, sign: string): string =>
  svg(
    120,
    120,
    [wall, roof],
    `${shape('url(#a)', PAINTS[wall][2], 'M16 50h88v60H16z')}${shape('url(#b)', PAINTS[roof][2], 'M6 52l16-28h76l16 28z')}${shape('#7a4320', '#3c1c0a', 'M22 110V82h20v28z', 3)}<circle cx="74" cy="78" r="23" fill="#fffaf0" stroke="${PAINTS[wall][2]}" stroke-width="4"/><g transform="translate(58 62) scale(.5)">${shape(PAINTS[roof][1], PAINTS[roof][2], sign, 4)}</g>`,
  );
const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;
/**
 * Wall paint, roof paint and the sign on the round board. The type ties the last entry to the keys
 * of SIGNS, so a misspelt sign fails to compile. The venue's id goes into the file name, so its
 * enum value has to stay in step with the files.
 */
const VENUES: readonly (readonly [E_BIZVenueType, PaintName, PaintName, keyof typeof SIGNS])[] = [
  [Mansion, 'cream', 'brown', 'house'],
  [FightHall, 'cream', 'red', 'fist'],
  [GravityChamber, 'silver', 'blue', 'magnet'],
  [AbilityChamber, 'purple', 'dark', 'bulb'],
  [Bathroom, 'blue', 'orange', 'drop'],
  [TherapyRoom, 'pink', 'teal', 'heart'],
  [Street, 'gold', 'green', 'people'],
];

/** Offers for what runs short. */
const OFFERS: readonly (readonly [E_ResId, PaintName])[] = [
  [E_ResId.Coin, 'gold'],
  [E_ResId.Book, 'orange'],
  [E_ResId.EnergyShards, 'green'],
  [E_ResId.Diamond, 'blue'],
  [E_ResId.Vitality, 'pink'],
  [E_ResId.Energy, 'purple'],
  [E_ResId.DrawCoupon, 'silver'],
  [E_ResId.DrawCouponSenior, 'red'],
  [E_ResId.DrawWeapon, 'teal'],
];
/**
 * The paint fills body and lid as url(#a), while cream fills ribbon and bow as url(#b). The
 * outline of the paint runs around both, which ties the two colours together.
 */
const offer = (paint: PaintName): string => {
  const line = PAINTS[paint][2];
  // Later parts lie over earlier ones: the body, then the lid, 10 wider on either side, then the
  // ribbon. The ribbon runs from 42 down 104 to 146, where the body ends too.
  const box =
    shape('url(#a)', line, 'M22 66h116v72q0 8-8 8H30q-8 0-8-8z', 5) +
    shape('url(#a)', line, 'M12 42h136v28H12z', 5) +
    shape('url(#b)', line, 'M68 42h24v104H68z');
  // The bow comes last, with its knot at 80 42, the middle of the lid's upper edge, so nothing
  // cuts through its loops.
  return svg(160, 160, [paint, 'cream'], box + shape('url(#b)', line, 'M80 42Q30 40 38 18q16-14 42 24 26-38 42-24 8 22-42 24z'));
};

/** Stands in for a picture that cannot be loaded. */
const unknown = (outline: string): string =>
  svg(120, 120, ['cream'], shape('url(#a)', PAINTS.cream[2], outline, 5) + word('?', 60, 78, 52, '#fff', PAINTS.cream[2], 8));

/**
 * Gives pairs of path and picture, ready to be spread into Object.fromEntries. The number is the
 * position plus first and reaches the path function as text, so that it can be padded: the marks
 * become mark_01 to mark_10.
 */
const numbered = <T>(list: readonly T[], path: (number: string) => string, draw: (item: T) => string, first = 1): [string, string][] =>
  list.map((item, i) => [path(`${first + i}`), draw(item)]);

/** A ring of sparks that flies apart around an arrow, eight frames side by side. */
export function levelUpFrames(): string {
  // The drawing inside a frame is laid out around 100 100, so another size would move the frames
  // apart without enlarging what they show.
  const size = 200;
  const frame = (i: number): string => {
    // Runs from 0 in the first frame to 1 in the last. The 7 is one less than the number of frames
    // made at the end and has to change with it.
    const part = i / 7;
    // The root makes the ring leap out and then slow down, from 30 to 90; the cube keeps it bright
    // for long. In frame 4 the radius is about 75 and the opacity still 0.81, while the last frame
    // is fully transparent. At 90 the ring and its sparks still keep within their own frame of
    // 200.
    const [radius, fade] = [30 + 60 * Math.sqrt(part), 1 - part ** 3];
    const sparks = Array.from({ length: 10 }, (_, n) => {
      const angle = (n / 10) * 2 * Math.PI;
      // Shrinks from 8.4 to 1.4. Because 1.2 is more than the greatest part, the radius cannot
      // fall to zero or below. Rounding to one digit keeps the text short.
      return `<circle cx="${(100 + radius * Math.cos(angle)).toFixed(1)}" cy="${(100 + radius * Math.sin(angle)).toFixed(1)}" r="${(7 * (1.2 - part)).toFixed(1)}" fill="#fff3b0"/>`;
    }).join('');
    // The arrow rises in two ways that add up to 30: 20 inside the path and 10 by the transform.
    // The tip and the absolute V need the same shift, or the head would come apart from the shaft.
    const arrow = `<path d="M100 ${60 - 20 * part}l34 36h-18v40H84V${96 - 20 * part}H66z" transform="translate(0 ${-10 * part})" fill="url(#a)" stroke="#2a671c" stroke-width="5" stroke-linejoin="round"/>`;
    // The opacity belongs to the whole group, so ring, sparks and arrow fade as one. The ring's
    // width falls from 13.2 to 1.2.
    return `<g transform="translate(${i * size} 0)" opacity="${fade.toFixed(2)}"><circle cx="100" cy="100" r="${radius.toFixed(1)}" fill="none" stroke="#ffd35a" stroke-width="${(12 * (1.1 - part)).toFixed(1)}"/>${sparks}${arrow}</g>`;
  };
  // The sheet is 1600 x 200, and the frames share one green gradient.
  return svg(8 * size, size, ['green'], Array.from({ length: 8 }, (_, i) => frame(i)).join(''));
}

/** By path below the folder of assets. */
export function screenPictures(): Record<string, string> {
  // Without the leading assets folder, since the keys are relative to it; the reading of the camp
  // pictures below adds it.
  const icons = 'images/dynamic_icon';
  // Keys carry no file extension. If two entries had the same path, the later one would silently
  // replace the earlier. The camp pictures are copied from files, so the program has to run where
  // assets is a subfolder, and a missing file makes the whole call throw. Each camp's ka and mark
  // get the same content.
  return Object.fromEntries([
    ...numbered(
      MARKS,
      (n) => `images/common/bg/venue/mark_${n.padStart(2, '0')}`,
      (mark) => svg(96, 96, [], `<path d="${mark}" fill="#fff" fill-rule="evenodd"/>`),
    ),
    ...numbered(
      EARNINGS,
      (n) => `images/common/embellish/icon_shouyi${n === '1' ? '' : n}`,
      ([paint, sign]) => svg(48, 48, [paint], shape('url(#a)', PAINTS[paint][2], sign, 3)),
    ),
    ...DIMENSIONS.map(([id, text, paint]) => [`${icons}/player_attr/${id}_3`, banner(text, paint)]),
    [
      'images/common/icon/title',
      svg(
        100,
        70,
        ['red'],
        shape(PAINTS.red[1], PAINTS.red[2], 'M4 22h92l-10 14 10 16H4l10-16z', 3) +
          shape('url(#a)', PAINTS.red[2], 'M22 10h56v42H22z') +
          word('号', 50, 42, 32, '#fff', PAINTS.red[2]),
      ),
    ],
    ['images/common/effect/rays', rays],
    [
      'images/common/bg/tag',
      svg(48, 36, ['red'], `<rect x="2" y="2" width="44" height="32" rx="12" fill="url(#a)" stroke="${PAINTS.red[2]}" stroke-width="3"/>`),
    ],
    ...BADGES.map(([name, paint, path]) => [`images/common/icon/${name}`, svg(64, 64, [paint], shape('url(#a)', PAINTS[paint][2], path))]),
    [
      'images/common/icon/new',
      svg(
        72,
        42,
        ['red'],
        `<rect x="3" y="3" width="66" height="36" rx="18" fill="url(#a)" stroke="#fff" stroke-width="4"/>${word('新', 36, 31, 26, '#fff', PAINTS.red[2], 3)}`,
      ),
    ],
    ['images/uis/draw_card/ck_bg', stage('#7d6bd8', '#241a4d')],
    ['images/uis/draw_card/bg_limit', stage('#f08a4b', '#5a1420')],
    ['images/uis/draw_card/ka_hero', card('purple')],
    ['images/uis/draw_card/ka_hero2', card('gold')],
    ...numbered(QUALITIES.slice(3), (n) => `${icons}/agent/${n}_1`, agentCard, 5),
    ...numbered(
      QUALITIES.slice(3),
      (n) => `${icons}/agent/${n}_2`,
      (paint) => plate(paint, 160, 40),
      5,
    ),
    [`${icons}/agent_tag/0`, plate('silver', 120, 34)],
    [`${icons}/agent_tag/1`, plate('orange', 120, 34)],
    ...numbered(QUALITIES.slice(1, 6), (n) => `images/uis/equipment/subscript/corner_${n}`, corner, 2),
    ...[E_HeroEquipPart.Weapon, E_HeroEquipPart.Ornament, E_HeroEquipPart.Coat, E_HeroEquipPart.Pants].map((part) => [
      `images/uis/equipment/part_icon_${part}`,
      svg(24, 24, [], word(EquipPartDefName[part][0], 12, 19, 18, '#fff', '#291405', 3)),
    ]),
    ...[E_HeroEquipPart.Weapon, E_HeroEquipPart.Ornament, E_HeroEquipPart.Coat, E_HeroEquipPart.Pants].map((part) => [
      `images/uis/equipment/part_${part}`,
      equipmentOutline(part),
    ]),
    ...[1, 2, 3].flatMap((camp) =>
      ['ka', 'mark'].map((form) => [`${icons}/camp/${camp}_${form}`, readFileSync(`assets/${icons}/camp/${camp}.svg`, 'utf8')]),
    ),
    [`${icons}/com_res_def_icon`, unknown('M22 34q0-12 12-12h52q12 0 12 12v52q0 12-12 12H34q-12 0-12-12z')],
    [
      `${icons}/battle_skill/def_icon`,
      unknown('M60 10l12 22 26-10-10 26 22 12-22 12 10 26-26-10-12 22-12-22-26 10 10-26-22-12 22-12-10-26 26 10z'),
    ],
    [`${icons}/player_skin/skin_text_com`, svg(160, 60, [], word('新装', 80, 44, 40, '#ffe066', '#7a2d0c', 8))],
    ...VENUES.map(([id, wall, roof, sign]) => [`${icons}/venue/${id}_icon`, place(wall, roof, SIGNS[sign])]),
    ...OFFERS.map(([id, paint]) => [`${icons}/res_gift/${id}`, offer(paint)]),
  ]);
}
