// Weapons, equipment, skins, frames, titles and customers.
import { CUSTOMERS } from '../../assets/tables/customer';
import { HEROES } from '../../assets/tables/heroes';
import { E_BIZCustomerType, E_HeroEquipPart, E_HeroEquipQuality, E_WeaponType, getAllHeroEquipQuality } from '../../src/shared/enums';
import { type Head, head, headParts, type Look, ROBES } from './heads';
import { heroLook } from './heroes';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** From plain to the rarest. */
const QUALITIES: readonly PaintName[] = ['cream', 'green', 'blue', 'purple', 'orange', 'red', 'pink', 'teal', 'gold'];

/** The card behind a thing of some worth. */
const frame = (paint: PaintName): string =>
  svg(
    120,
    120,
    [paint],
    `<rect x="3" y="3" width="114" height="114" rx="20" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="5"/><rect x="10" y="10" width="100" height="100" rx="14" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="3"/>`,
  );

/** Some customer of that quality, whoever it will be. */
const guest = (paint: PaintName): string =>
  svg(
    96,
    96,
    [paint],
    shape('url(#a)', PAINTS[paint][2], 'M10 90q0-34 38-34t38 34zM48 8a24 24 0 1 0 .1 0z') + word('?', 48, 45, 36, '#fff', PAINTS[paint][2]),
  );

/**
 * Each drawing is filed under the number of its weapon type, which belongingIcons puts into the
 * path, as in weapon/ and then the number. A drawing with two paints uses the gradients a and b,
 * the one with a single paint only a, so the list of paints and the letters in the paths have to
 * change together.
 */
const WEAPONS: Record<number, string> = {
  [E_WeaponType.PoDao]: svg(
    120,
    120,
    ['silver', 'brown'],
    shape('url(#b)', '#55290f', 'M14 96l26-26 10 10-26 26q-14 2-10-10z') +
      shape('#f5ab2e', '#8f5210', 'M34 62l24 24-8 8-24-24z') +
      shape('url(#a)', '#4f6478', 'M46 66Q60 24 106 10q4 40-44 68z'),
  ),
  [E_WeaponType.HeiJingQuanBi]: svg(
    120,
    120,
    ['dark', 'purple'],
    shape('url(#a)', '#20263a', 'M14 84l24-24 24 22-22 26q-24-2-26-24z') +
      shape('url(#a)', '#20263a', 'M40 54q-6-26 14-36 30-14 48 8 14 24-6 44-18 14-36 6z') +
      '<path d="M62 26v18M76 22v18M90 26v16" stroke="#20263a" stroke-width="5" stroke-linecap="round"/>' +
      shape('url(#b)', '#5a2c8e', 'M60 52l12-8 12 8-12 14z', 3),
  ),
  [E_WeaponType.PaoPaoQiang]: svg(
    120,
    120,
    ['pink', 'blue'],
    shape('url(#a)', '#943055', 'M14 62l12-20h50l10 10v18H54l-8 34H24l8-34H14z') +
      [
        [98, 46, 13],
        [104, 20, 9],
        [82, 22, 7],
      ]
        .map(([x, y, r]) => `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#b)" fill-opacity=".8" stroke="#1d5596" stroke-width="3"/>`)
        .join(''),
  ),
  [E_WeaponType.HeiDongMoDaoShu]: svg(
    120,
    120,
    ['purple', 'dark'],
    shape('#fffaf0', '#5a2c8e', 'M28 20h62q10 0 10 10v72H32q-12 0-12-12z') +
      shape('url(#a)', '#5a2c8e', 'M20 26q0-14 12-14h56q10 0 10 10v68H32q-12 0-12 12z') +
      '<circle cx="60" cy="50" r="21" fill="url(#b)" stroke="#20263a" stroke-width="4"/><path d="M60 38q14 2 10 14-6 10-16 4-6-8 4-10" fill="none" stroke="#eed8ff" stroke-width="4" stroke-linecap="round"/>',
  ),
  [E_WeaponType.BingShuangZhiJian]: svg(
    120,
    120,
    ['blue', 'silver'],
    shape('url(#b)', '#4f6478', 'M14 98l22-22 10 10-22 22q-14 4-10-10z') +
      shape('url(#a)', '#1d5596', 'M24 60l14 2 20 20 2 14-10-2-24-24z') +
      shape('url(#a)', '#1d5596', 'M44 60l16-12 2-14 14-2 8-16 26-8-8 26-16 8-2 14-14 2-12 16z') +
      '<path d="M54 66l46-46" stroke="#fff" stroke-opacity=".8" stroke-width="5"/>',
  ),
  [E_WeaponType.MoYinQin]: svg(
    120,
    120,
    ['gold'],
    `<g transform="rotate(-32 60 60)"><ellipse cx="60" cy="60" rx="59" ry="31" fill="#4fe0c8" fill-opacity=".5"/>${shape('#7d1d18', '#3a0a06', 'M2 46q58-8 116 0v28q-58 8-116 0z')}<path d="M18 48q42-5 84 0" fill="none" stroke="#d8553f" stroke-width="3"/>${[0, 1, 2, 3, 4, 5, 6].map((i) => `<path d="M14 ${50 + i * 3.4}h92" stroke="#ffe9bd" stroke-width="1.2"/>`).join('')}${[0, 1, 2, 3].map((i) => shape('#fffaf0', '#3a0a06', `M${34 + i * 14} ${46 + i * 6}l5 8h-10z`, 1.8)).join('')}${shape('url(#a)', '#8f5210', 'M2 46l12-1.5v31l-12-1.5zM106 44.5l12 1.5v28l-12 1.5z', 3)}</g>`,
  ),
};

/** Drawn larger than its cell, which scales it. */
const EQUIPMENT: Partial<Record<E_HeroEquipPart, string>> = {
  [E_HeroEquipPart.Weapon]: 'M30 92l14-14-10-10 10-10 52-40 16-4-4 16-40 52-10 10-10-10-14 14z',
  [E_HeroEquipPart.Ornament]: 'M68 42a36 36 0 1 0 .1 0zM68 58a20 20 0 1 1-.1 0zM54 14h28l10 16-24 20-24-20z',
  [E_HeroEquipPart.Coat]: 'M46 18q22 16 44 0l30 18-12 26-12-6v64H42V56l-12 6-12-26z',
  [E_HeroEquipPart.Pants]: 'M36 18h66l12 102H80L69 62 58 120H24z',
};
/** Clothes show the colour of their suit. */
const SUITS: readonly PaintName[] = ['brown', 'red', 'blue', 'green'];
/**
 * The outline comes from the part and the paint from part and suit. Quality has no say here, so
 * belongingIcons files the same picture under several numbers, and whoever shows it must mark the
 * quality by other means. A coat of suit 1 is red at whatever quality.
 */
function equipment(part: E_HeroEquipPart, suit: number): string {
  // Weapons stay silver and ornaments gold in each suit; only clothes look into SUITS, where 0 is
  // brown and 3 is green. A suit above 3 would find no paint for clothes, and the lookup in PAINTS
  // on the next line would throw.
  const paint = part === E_HeroEquipPart.Weapon ? 'silver' : part === E_HeroEquipPart.Ornament ? 'gold' : SUITS[suit];
  // The box of 138 is the same as in equipmentOutline, so a piece put into its empty seat covers
  // the outline exactly. A part without a path falls back to an empty one rather than to the word
  // undefined inside the picture.
  return svg(138, 138, [paint], shape('url(#a)', PAINTS[paint][2], EQUIPMENT[part] ?? '', 5));
}

/** What belongs into an empty seat. */
export const equipmentOutline = (part: E_HeroEquipPart): string => svg(138, 138, [], shape('#fff8e6', '#c9a878', EQUIPMENT[part] ?? '', 9));

/**
 * The rounded square is a clip around the whole drawing, set outside the shrinking of the head.
 * Its corners therefore keep their radius of 18, and hats or hair that reach past the square are
 * cut off.
 */
const avatar = (look: Head, paint: PaintName): string => {
  const { paints, body } = headParts(look);
  // The ground is the flat first tone of the paint, not a gradient, so the paint need not be added
  // to the list that headParts returns for the head. Scaling by .75 and moving by 5 and 8 puts the
  // point 60, 60 of the head at 50, 53, just below the middle.
  return svg(
    100,
    100,
    paints,
    `<clipPath id="r"><rect width="100" height="100" rx="18"/></clipPath><g clip-path="url(#r)"><rect width="100" height="100" fill="${PAINTS[paint][0]}"/><g transform="translate(5 8) scale(.75)">${body}</g></g>`,
  );
};

/** Head and shoulders. */
export function portrait(look: Look, width = 120, height = 120): string {
  const { paints, body } = headParts(look);
  // The bust is fitted into 120 by 136 units and the tighter side decides. The default of 120 by
  // 120 gives min(1, 0.88) = 0.88, while 240 by 300 gives min(2, 2.2) = 2, so nothing is
  // stretched.
  const scale = Math.min(width / 120, height / 136);
  // The robe is painted with flat tones because the paints from headParts belong to the head. With
  // a gradient here, the robe's paint would have to join that list too.
  const [light, base, line] = PAINTS[look.robe];
  const chest = shape(base, line, 'M8 132q4-36 34-40h36q30 4 34 40z') + shape(light, line, 'M44 90l16 20 16-20 8 4-24 28-24-28z', 3);
  // The middle, x = 60, lands on half the width, and y = 126 lands on the lower edge. The chest
  // reaches down to 132, so its last 6 units are cut away and no gap shows beneath it. The head
  // comes after the chest to lie over the collar; at .9 it is moved by 6 so that its middle stays
  // at 60.
  return svg(
    width,
    height,
    paints,
    `<g transform="translate(${width / 2 - 60 * scale} ${height - 126 * scale}) scale(${scale})">${chest}<g transform="translate(6 -6) scale(.9)">${body}</g></g>`,
  );
}

/**
 * Spread into each of the player's looks, so hair and mouth stay the same whatever he wears. A
 * change here alters the skins, the skin packs and the player's heads at once.
 */
const CURATOR: Head = { hair: ['short', 'ink'], mouth: 'grin' };
/** The player in his skins; first as the comic of the first day shows him. */
export const PLAYER_LOOKS: readonly Look[] = [
  { ...CURATOR, robe: 'orange', worn: ['band', 'knot'], paints: ['red'] },
  { ...CURATOR, robe: 'red', worn: ['band'], paints: ['gold'] },
  { ...CURATOR, robe: 'blue', worn: ['glasses'], paints: ['dark'] },
  { ...CURATOR, robe: 'purple', worn: ['crown'], paints: ['gold'] },
  { ...CURATOR, robe: 'brown', worn: ['ears'], paints: ['orange'] },
  { ...CURATOR, robe: 'dark', worn: ['crown'], paints: ['silver'] },
];

/**
 * The key becomes the file number under mansion_skin. The order within a pair matters, as mansion
 * takes the wall first and the roof second.
 */
export const MANSIONS: Record<number, readonly [wall: PaintName, roof: PaintName]> = {
  1: ['cream', 'brown'],
  101: ['teal', 'green'],
  201: ['orange', 'purple'],
};
/** Two storeys under swept roofs, with lanterns at the eaves. */
export function mansion(wall: PaintName, roof: PaintName): string {
  const walls = (outline: string): string => shape('url(#a)', PAINTS[wall][2], outline, 2);
  // The ribs are stroked over the finished roof in its own line tone, faintly, so they read as
  // tiles and not as further outlines.
  const eaves = (outline: string, ribs: string): string =>
    `${shape('url(#b)', PAINTS[roof][2], outline, 2)}<path d="${ribs}" stroke="${PAINTS[roof][2]}" stroke-opacity=".45"/>`;
  // Ribs start 6 apart and fan out from the middle one. With left 27 and count 12 they start at x
  // = 27 to 93; the first leans 4.4 to the left, the last 4.4 to the right. To keep the fan
  // centred on 60, left must be 60 - 3 * (count - 1).
  const ribs = (left: number, count: number, top: number): string =>
    Array.from({ length: count }, (_, i) => `M${left + i * 6} ${top}l${(i - (count - 1) / 2) * 0.8} 11`).join('');
  const pane = (x: number, y: number): string => shape('#fff3b8', '#5a2f14', `M${x} ${y}h12v12h-12zm6 0v12m-6-6h12`, 1.2);
  // One closed path: the cord, the left half, the tassel down and up again, then the right half.
  // Going back up by 5 brings the pen to the foot of the lantern, without which the right half
  // would be drawn too low.
  const lantern = (x: number): string => shape('#f0553a', '#87200f', `M${x} 68v4c-7 0-7 10 0 10v5v-5c7 0 7-10 0-10`, 1.2);
  // Painted from back to front, so the order counts. The lower eaves cover the gap between the
  // upper wall, which ends at 56, and the lower one, which starts at 64. They also hide the tops
  // of the pillars, and the lanterns come last to hang in front of them.
  const parts = [
    shape('#cfc6b4', '#5c5142', 'M10 108h100v7H10z', 2),
    walls('M20 64h80v44H20zM32 30h56v26H32z'),
    ...[20, 42, 74, 96].map((x) => shape('#c8402c', '#6a1a0c', `M${x} 66h4v42h-4z`, 1.2)),
    pane(27, 80),
    pane(81, 80),
    pane(37, 37),
    pane(54, 37),
    pane(71, 37),
    shape('#8a3a1e', '#3c1c0a', 'M49 82h22v26H49zm11 0v26', 1.5),
    eaves('M3 61q14 3 23-7h68q9 10 23 7-3 8-12 8H15q-9 0-12-8z', ribs(27, 12, 56)),
    eaves('M16 24q14 2 22-10h44q8 12 22 10-3 8-11 8H27q-8 0-11-8z', ribs(39, 8, 18)),
    shape('#f3b545', '#8f5210', 'M34 8l5 3h42l5-3-2 7H36zM48 71h24v8H48z', 1.5),
    ...[12, 108].map(lantern),
  ];
  // The helpers above fill walls from gradient a and roofs from b, so wall has to stay first in
  // this list.
  return svg(120, 120, [wall, roof], parts.join(''));
}

/**
 * The place in the list plus one is the number of the frame, so a new one belongs at the end. An
 * empty path means a frame without ornament; the last three, numbers 5 to 7, share one crown in
 * three paints.
 */
const FRAMES: readonly (readonly [PaintName, string])[] = [
  ['brown', ''],
  ['green', 'M60 2l5 10 11 1-8 8 2 11-10-6-10 6 2-11-8-8 11-1z'],
  ['gold', 'M36 26L32 4l16 10L60 0l12 14L88 4l-4 22q-24-8-48 0z'],
  ['red', 'M60 0q18 14 14 30H46Q42 14 60 0z'],
  ...(['gold', 'silver', 'orange'] as const).map((paint) => [paint, 'M60 1l10 12 18-5-8 20H40L32 8l18 5z'] as const),
];
const avatarFrame = ([paint, mark]: (typeof FRAMES)[number]): string => {
  const [light, base, line] = PAINTS[paint];
  // Strokes of 15, 9 and 3 lie on one another: 3 units of the dark one show on either side of the
  // middle one, and the light one runs near the outer edge. The inside stays unfilled so that the
  // head beneath can be seen. An empty mark is itself the empty string, so it adds nothing.
  return svg(
    120,
    120,
    [paint],
    `<rect x="9" y="9" width="102" height="102" rx="22" fill="none" stroke="${line}" stroke-width="15"/><rect x="9" y="9" width="102" height="102" rx="22" fill="none" stroke="${base}" stroke-width="9"/><rect x="7" y="7" width="106" height="106" rx="24" fill="none" stroke="${light}" stroke-width="3"/>` +
      (mark && shape('url(#a)', line, mark, 3)),
  );
};

/**
 * Numbering starts at 2, because player_title/1 is an empty picture of the same size. The first
 * entry is thus title 2.
 */
const TITLES: readonly (readonly [string, PaintName])[] = [
  ['街区红人', 'red'],
  ['拳王', 'gold'],
];
/**
 * The ribbon is drawn first and the plate covers its middle, leaving only the notched ends. The
 * plate is 136 wide and the size of the writing fixed, so a much longer text would not fit by
 * itself.
 */
const title = ([text, paint]: (typeof TITLES)[number]): string =>
  svg(
    180,
    56,
    [paint],
    shape(PAINTS[paint][2], PAINTS[paint][2], 'M4 16h172l-10 14 10 16H4l10-16z', 2) +
      `<rect x="22" y="4" width="136" height="44" rx="14" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/>` +
      word(text, 90, 36, 27, '#fff', PAINTS[paint][2]),
  );

/** The bull king's wish is about his horns. */
const BULL: Head = {
  skin: 'dusky',
  hair: ['spiky', 'ink'],
  beard: 'bristles',
  worn: ['horns'],
  paints: ['cream'],
  eyes: 'fierce',
  mouth: 'grin',
};
/**
 * Whoever is missing here, apart from the bull king, is dressed by manLook. Eyes and mouth may be
 * left out, since customerLook fills them in.
 */
const WOMEN: Partial<Record<E_BIZCustomerType, Head>> = {
  [E_BIZCustomerType.Zixiaxianzi]: { hair: ['part', 'ink', 'long'], worn: ['flower'], paints: ['purple'] },
  [E_BIZCustomerType.XiaoHongMao]: { hair: ['bangs', 'gold', 'bob'], worn: ['cap'], paints: ['red'] },
  [E_BIZCustomerType.Zhuliye]: { hair: ['swept', 'auburn', 'long'], worn: ['flower'], paints: ['red'] },
  [E_BIZCustomerType.Mengnalisha]: { hair: ['part', 'brown', 'long'] },
};

/** Customers are many: they are dressed by their numbers. */
const pick = <T>(list: readonly T[], seed: number): T => list[Math.floor(Math.abs(Math.sin(seed) * 1e4)) % list.length];
/**
 * The same number gives the same look on each call, so a customer's head and the player's head
 * made from it match. manLook is a constant set further down, hence this must not be called while
 * the module is still loading.
 */
export function customerLook(id: E_BIZCustomerType): Look {
  const woman = WOMEN[id];
  const man = id === E_BIZCustomerType.Niumowang ? BULL : manLook(id);
  // Robes go round by number, so id has to be a whole number from zero up. The soft eyes and small
  // mouth stand before the spread, which lets an entry in WOMEN override them.
  return { robe: ROBES[id % ROBES.length], ...(woman ? { eyes: 'soft', mouth: 'small', ...woman } : man) };
}
/**
 * Each trait multiplies the number by a factor of its own, so that hair, beard and clothes do not
 * change in step. For id 1 the cut is floor(0.84147 * 10000) = 8414, and 8414 % 5 = 4 gives curly.
 * Values listed twice or more come up more often. Adding to a list or reordering it dresses
 * existing customers anew.
 */
const manLook = (id: number): Head => ({
  skin: pick(['fair', 'fair', 'tan', 'dusky'] as const, id * 3),
  hair: [
    pick(['short', 'part', 'spiky', 'swept', 'curly'] as const, id),
    pick(['ink', 'auburn', 'gold', 'silver', 'orange', 'teal'] as const, id * 5),
    pick(['none', 'none', 'none', 'bob'] as const, id * 7),
  ],
  beard: pick(['none', 'none', 'none', 'goatee', 'moustache', 'full'] as const, id * 11),
  eyes: pick(['open', 'soft', 'happy', 'calm'] as const, id * 13),
  mouth: pick(['smile', 'grin', 'small'] as const, id * 17),
  worn: pick([[], [], ['glasses'], ['band'], ['knot'], ['cap']] as const, id * 19),
  paints: [pick(['red', 'blue', 'green', 'gold', 'purple'] as const, id * 23)],
});

/**
 * File numbers come from the place in the list. QUALITIES.slice(2) with the default start makes
 * weapon_quality/1 blue and weapon_quality/7 gold, so an entry put in the middle shifts the names
 * of those after it.
 */
const many = <T>(list: readonly T[], path: string, draw: (item: T) => string, first = 1): [string, string][] =>
  list.map((item, i) => [`${path}/${first + i}`, draw(item)]);

/**
 * Of two pairs with the same path the later one wins without a word. Three groups share
 * player_head: the first two looks as 1 and 2, heroes by id, and customers by id plus 1000. Their
 * numbers must therefore not meet.
 */
export function belongingIcons(): Record<string, string> {
  // An equipment number is quality * 100 + camp * 10 + part, so quality 4, camp 2 and part 1 make
  // 421. Below purple there is just camp 0. Heroes take their ground from QUALITIES one place
  // beyond their score, so a score of 1 gives blue.
  return Object.fromEntries([
    ...Object.entries(WEAPONS).map(([id, picture]) => [`weapon/${id}`, picture]),
    ...many(QUALITIES.slice(2), 'weapon_quality', frame),
    ...many(QUALITIES.slice(1, 6), 'customer_frame', frame),
    ...many(QUALITIES.slice(1, 6), 'customer_frame', guest).map(([path, picture]) => [`${path}_guest`, picture]),
    ...getAllHeroEquipQuality().flatMap((color) =>
      (color < E_HeroEquipQuality.Purple ? [0] : [1, 2, 3]).flatMap((camp) =>
        Object.keys(EQUIPMENT).map((part) => [`equipment/${color * 100 + camp * 10 + Number(part)}`, equipment(Number(part), camp)]),
      ),
    ),
    ...CUSTOMERS.map(({ id }) => [`customer_head/${id}`, head(customerLook(id))]),
    ...many(FRAMES, 'player_frame', avatarFrame),
    ['player_title/1', svg(180, 56, [], '')],
    ...many(TITLES, 'player_title', title, 2),
    ...many(PLAYER_LOOKS.slice(0, 2), 'player_head', (look) => avatar(look, look.robe)),
    ...HEROES.map(({ id, score }) => [`player_head/${id}`, avatar(heroLook(id), QUALITIES[score + 1])]),
    ...CUSTOMERS.map(({ id }) => [`player_head/${id + 1000}`, avatar(customerLook(id), 'cream')]),
    ...['player_skin', 'skin_pack'].flatMap((path) => many(PLAYER_LOOKS, path, (look) => portrait(look))),
    ...Object.entries(MANSIONS).map(([id, [wall, roof]]) => [`mansion_skin/${id}`, mansion(wall, roof)]),
    ...HEROES.map(({ id }) => [`hero_picture/${id}`, portrait(heroLook(id))]),
    ...HEROES.map(({ id }) => [`hero_drawing/${id}`, portrait(heroLook(id), 240, 300)]),
  ]);
}
