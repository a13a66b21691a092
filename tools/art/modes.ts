// Arena, tower, dominators and relics: their stages, badges and buttons.
import { banner, sign, temple } from './activityScreens';
import { embed } from './draws';
import { monsterPictures } from './monsters';
import { box, disc, path, picture } from './scenery';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * Drawn around zero and 44 wide, so `room` can scale it and then move it by its middle.
 */
const STAR = 'M0-22l7 14 15 2-11 11 3 15L0 13l-14 7 3-15-11-11 15-2z';
/**
 * The order is the rank: the index plus one is both the number in the file name and the count of
 * stars, so brown is room_1 with one star and purple room_4 with four.
 */
const PLACES: readonly PaintName[] = ['brown', 'silver', 'gold', 'purple'];

/** A shield with as many stars as the division's number; the higher ones have wings. */
function room(paint: PaintName, place: number): string {
  const line = PAINTS[paint][2];
  const wing = shape('url(#b)', PAINTS.gold[2], 'M50 56Q18 50 6 30q-2 30 14 42-8 2-12 0 8 26 42 34z');
  // The matrix maps x to 180 - x, the width of the badge, so the left wing's root at 50 lands at
  // 130. The first division gets no wings.
  const wings = place > 1 ? `${wing}<g transform="matrix(-1 0 0 1 180 0)">${wing}</g>` : '';
  const stars = Array.from({ length: place }, (_, i) => {
    // Centres the row on 90 for any count: one star stands at 90, four at 45, 75, 105 and 135. At
    // .7 a star is about 31 wide, so neighbours just touch and a sixth would pass the edge.
    const x = 90 + (i - (place - 1) / 2) * 30;
    return `<g transform="translate(${x} 158) scale(.7)">${shape('url(#b)', PAINTS.gold[2], STAR)}</g>`;
  });
  const shield = shape('url(#a)', line, 'M90 10l52 18v52q0 46-52 68-52-22-52-68V28z', 6);
  const swords = shape('#fff', line, 'M62 44l14 2 38 46 6-4 5 6-18 15-5-6 5-4-41-42zM118 44l-14 2-38 46-6-4-5 6 18 15 5-6-5-4 41-42z', 3);
  return svg(180, 180, [paint, 'gold'], wings + shield + swords + stars.join(''));
}

function button(paint: PaintName): string {
  const line = PAINTS[paint][2];
  const face = `<rect x="3" y="3" width="154" height="58" rx="24" fill="url(#a)" stroke="${line}" stroke-width="4"/>`;
  // The dark plate lies under the face and reaches 71 while the face ends at 61; the strip of 10
  // left showing gives the button its thickness.
  return svg(160, 72, [paint], `<rect x="1" y="8" width="158" height="63" rx="26" fill="${line}"/>${face}`);
}

/**
 * Covers the whole 750 by 1334, so it has to be the first layer. The gradient's id is fixed, which
 * allows one such sky per picture.
 */
const sky = (top: string, bottom: string): string =>
  `<linearGradient id="s" x2="0" y2="1"><stop stop-color="${top}"/><stop offset="1" stop-color="${bottom}"/></linearGradient><rect width="750" height="1334" fill="url(#s)"/>`;

/**
 * Positions follow from the index, so each run gives the same sky; star 1 has x 317. The remainder
 * keeps y below `height`, which lets `stadium` hold its stars to the top 420.
 */
const stars = (count: number, height: number): string[] =>
  Array.from(
    { length: count },
    (_, i) =>
      `<circle cx="${(i * 277 + 40) % 750}" cy="${(i * i * 53 + i * 131) % height}" r="${1.5 + (i % 3)}" fill="#fff" opacity=".7"/>`,
  );

const space = (): string =>
  picture(750, 1334, [
    sky('#171545', '#5b3a96'),
    ...stars(70, 1334),
    disc(96, 290, 54, '#f3a85c', 0),
    '<ellipse cx="96" cy="290" rx="92" ry="16" fill="none" stroke="#ffe3b0" stroke-width="7" transform="rotate(-18 96 290)"/>',
    disc(700, 1180, 130, '#3f6fd0', 0),
  ]);

/**
 * Each tier runs down to the lower edge, so the translucent layers add up: where three overlap,
 * about 63 percent of the sky's colour is covered, and the stands darken downwards.
 */
const stadium = (): string =>
  picture(750, 1334, [
    sky('#2a1c52', '#b2452c'),
    ...stars(30, 420),
    ...[90, 375, 660].map((x) => `<path d="M${x} 0L${x / 2 + 60} 640h260z" fill="#fff3c0" opacity=".12"/>`),
    ...[0, 1, 2].map((tier) => `<path d="M0 ${400 + tier * 70}q375 90 750 0v934H0z" fill="#3a1a30" opacity=".28"/>`),
  ]);

const pedestal = (paint: PaintName): string =>
  svg(
    220,
    150,
    [paint],
    shape('url(#a)', PAINTS[paint][2], 'M12 22h196v124H12z') + shape(PAINTS[paint][0], PAINTS[paint][2], 'M3 3h214v20H3z'),
  );

const airship = (): string =>
  picture(220, 130, [
    path('M168 40l44-28-8 46 8 40-44-20z', '#e4553d'),
    path('M6 60Q20 14 110 14t84 46q-4 40-84 42T6 60z', '#e8f0f8'),
    path('M10 68q100 22 180 0-14 32-80 34T10 68z', '#3f9fe8'),
    ...[62, 100, 138].map((x) => disc(x, 48, 11, '#ffe27a', 4)),
    box(76, 100, 70, 22, '#4d566e', 10),
  ]);

const crown = (): string =>
  svg(
    150,
    150,
    ['gold'],
    shape('url(#a)', PAINTS.gold[2], 'M22 112L10 44l36 26 29-46 29 46 36-26-12 68zM22 112h106v18H22z', 6) +
      [10, 75, 140].map((x) => disc(x, x === 75 ? 22 : 42, 8, '#fff3b0', 3)).join('') +
      disc(75, 90, 11, '#e4553d', 3),
  );

/** The ways into the modes: a sign, and the name beside it. */
function entrances(): [string, string][] {
  // Builds the complete set of monsters for each lookup. An id absent from that set gives
  // undefined despite the declared string.
  const monster = (id: number): string => monsterPictures()[`images/dynamic_icon/monster/${id}`];
  const modes: (readonly [name: string, title: string, paint: PaintName, emblem: string])[] = [
    ['yzslc', '宇宙试炼场', 'purple', airship()],
    ['jjc', '竞技场', 'orange', room('gold', 3)],
    ['phzrq', '徘徊者入侵', 'green', monster(70111)],
    ['zzzky', '主宰者考验', 'pink', monster(71602)],
    ['skjx', '极限挑战', 'blue', sign('clock', 'blue', 150)],
    ['skyj', '时空遗迹', 'teal', temple],
    ['gdwdj', '王者之战', 'gold', crown()],
  ];
  return modes.map(([name, title, paint, emblem]) => {
    // The x grows by 20 per character, half the letter size of 40, so a centred title begins near
    // 178 whatever its length: three characters give 238, five give 278. This counts on full-width
    // characters.
    const caption = word(title, 178 + 20 * title.length, 66, 40, '#fffbe6', PAINTS[paint][2], 9);
    return [`images/uis/battle/battle_entrance/e-${name}`, banner(690, 180, paint, '', embed(emblem, 'e', 20, 18, 144) + caption)];
  });
}

export function modePictures(): Record<string, string> {
  const buttons = { yellow: 'gold', blue: 'blue', orange: 'orange' } as const;
  // Pedestals are numbered from the best down, gold being pedestal_1, whereas the badges count
  // upwards from brown.
  return {
    ...Object.fromEntries(PLACES.map((paint, i) => [`images/dynamic_icon/arena/level_icon/room_${i + 1}`, room(paint, i + 1)])),
    ...Object.fromEntries(Object.entries(buttons).map(([name, paint]) => [`images/common/btn/btn_${name}`, button(paint)])),
    ...Object.fromEntries(
      (['gold', 'silver', 'brown'] as const).map((paint, i) => [`images/uis/arena/pedestal_${i + 1}`, pedestal(paint)]),
    ),
    ...Object.fromEntries(entrances()),
    'images/uis/arena/stadium': stadium(),
    'images/uis/dungeon/space': space(),
    'images/uis/dungeon/air_plane': airship(),
    'images/uis/dungeon/air_plane_gas': picture(50, 50, [disc(25, 25, 22, '#e6dcff', 0)]),
    'images/uis/dungeon/air_plane_light': picture(160, 110, ['<path d="M56 0h48l56 110H0z" fill="#fff3a0" opacity=".4"/>']),
    'images/uis/dungeon/sword': picture(24, 60, [
      path('M12 2l6 10v30H6V12z', '#e8f0f8', 3),
      path('M2 42h20v6h-7v10H9V48H2z', '#f5ab2e', 3),
    ]),
  };
}
