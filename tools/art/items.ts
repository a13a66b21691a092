// Icons of resources and items, 100 x 100: a few shapes in many colours.
import { E_ResId } from '../../src/shared/enums';
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/**
 * Gets the colour of the outlines and returns shapes on a field of 100 × 100. The fills refer to
 * gradients that `svg` has to define around them, so the result is of no use by itself.
 */
type Draw = (line: string) => string;

/**
 * Closes the quote of its attribute and opens a second one, which is why its own quotes do not
 * match. Put between the quotes of a `fill`, it gives white at 55 percent.
 */
const SHINE = '#fff" fill-opacity=".55';

/** Each draws with the gradients `a` and, for details, `b`. */
const SHAPES = {
  // The plain circle 5 lower shows below the face as the thickness of the coin.
  coin: (line) =>
    `<circle cx="50" cy="54" r="37" fill="${line}"/><circle cx="50" cy="49" r="37" fill="url(#a)" stroke="${line}" stroke-width="4"/>
     <circle cx="50" cy="49" r="26" fill="none" stroke="${line}" stroke-opacity=".45" stroke-width="4"/><rect x="41" y="40" width="18" height="18" rx="3" fill="${line}" fill-opacity=".55"/><path d="M24 38a29 29 0 0 1 22-17" stroke="#fff" stroke-opacity=".7" stroke-width="6" fill="none" stroke-linecap="round"/>`,
  gem: (line) =>
    `${shape('url(#a)', line, 'M28 18h44l20 24-42 44L8 42z')}<path d="M28 18l10 24 12 44 12-44 10-24M8 42h84" stroke="#fff" stroke-opacity=".7" stroke-width="3" fill="none"/>`,
  // The two outer crystals come first, so the middle one stands in front of them.
  crystal: (line) =>
    shape('url(#a)', line, 'M14 84l-4-30 12-16 14 16v30z') +
    shape('url(#a)', line, 'M62 84V54l14-14 14 18-5 26z') +
    shape('url(#a)', line, 'M32 88l-4-50 21-28 20 28-4 50z') +
    `<path d="M49 12v74M30 40h37" stroke="#fff" stroke-opacity=".6" stroke-width="3"/>`,
  ore: (line) =>
    shape('url(#a)', line, 'M12 66l8-28 24-20 30 6 16 30-10 26-34 8z') +
    `<path d="M44 20l4 28-28 14M48 48l40 6M48 48l-4 38" stroke="${line}" stroke-opacity=".4" stroke-width="3" fill="none"/><path d="M28 42l14-14" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round"/>`,
  // The pages stick out from under the cover and stay cream in every paint.
  book: (line) =>
    shape('#fffaf0', line, 'M20 20h56q10 0 10 10v52H24q-10 0-10-10z') +
    shape('url(#a)', line, 'M14 22q0-10 10-10h50q8 0 8 8v52H24q-10 0-10 10z') +
    `<path d="M26 14v56" stroke="${line}" stroke-opacity=".5" stroke-width="4"/>`,
  // The arcs in the outline cut a half circle of radius 9 out of each short side. The whole ticket
  // turns around the middle of the field, so its details are drawn as if it lay straight.
  ticket: (line) =>
    `<g transform="rotate(-12 50 50)">${shape('url(#a)', line, 'M8 28h84v14a9 9 0 0 0 0 18v14H8V60a9 9 0 0 0 0-18z')}
     <path d="M28 30v42" stroke="${line}" stroke-opacity=".6" stroke-width="3" stroke-dasharray="5 5"/><path d="M36 34h48" stroke="${SHINE}" stroke-width="5"/></g>`,
  // The waves are drawn twice along the same path, 9 wide in the outline's colour and then 4.5
  // wide with the gradient, which leaves an edge of about 2. Whoever changes one path has to
  // change the other.
  beacon: (line) =>
    shape('url(#b)', line, 'M30 92l10-40h20l10 40z') +
    `<path d="M36 70h28" stroke="${line}" stroke-width="4"/><path d="M22 14q-14 20 0 40M78 14q14 20 0 40M33 21q-8 13 0 26M67 21q8 13 0 26" fill="none" stroke="${line}" stroke-width="9" stroke-linecap="round"/><path d="M22 14q-14 20 0 40M78 14q14 20 0 40M33 21q-8 13 0 26M67 21q8 13 0 26" fill="none" stroke="url(#a)" stroke-width="4.5" stroke-linecap="round"/><circle cx="50" cy="34" r="13" fill="url(#a)" stroke="${line}" stroke-width="4"/><circle cx="46" cy="30" r="4" fill="${SHINE}"/>`,
  map: (line) =>
    shape('url(#a)', line, 'M8 22l26-8 32 10 26-8v62l-26 8-32-10-26 8z') +
    `<path d="M34 14v62M66 24v62" stroke="${line}" stroke-opacity=".35" stroke-width="4"/><path d="M20 66q8-20 20-14t20-8" fill="none" stroke="#8f3f0c" stroke-width="5" stroke-dasharray="8 7" stroke-linecap="round"/><path d="M68 34l14 14M82 34L68 48" stroke="#d8392b" stroke-width="7" stroke-linecap="round"/>`,
  battery: (line) =>
    shape(line, line, 'M38 10h24v10H38z') +
    shape('url(#a)', line, 'M30 20h40q8 0 8 8v54q0 8-8 8H30q-8 0-8-8V28q0-8 8-8z') +
    shape('#fff6c8', line, 'M54 30L34 58h14l-4 22 22-30H51z', 3),
  bolt: (line) => shape('url(#a)', line, 'M58 6L18 56h24l-8 38 46-56H53z'),
  // The hole is a light circle, not an opening, so no background shows through.
  key: (line) =>
    `<circle cx="34" cy="34" r="24" fill="url(#a)" stroke="${line}" stroke-width="4"/><circle cx="34" cy="34" r="9" fill="#fff6e0" stroke="${line}" stroke-width="4"/>` +
    shape('url(#a)', line, 'M48 56l8-8 36 36-8 8-6-6-6 6-8-8 6-6z'),
  star: (line) => shape('url(#a)', line, 'M50 8l13 27 30 4-22 21 6 30-27-15-27 15 6-30L7 39l30-4z'),
  // The ribbons come first, and the disc covers their lower ends.
  medal: (line) =>
    shape('url(#b)', line, 'M26 6h20l14 32H38zM74 6H54L40 38h22z') +
    `<circle cx="50" cy="62" r="28" fill="url(#a)" stroke="${line}" stroke-width="4"/>` +
    shape('#fff6e0', line, 'M50 46l5 10 11 2-8 8 2 11-10-5-10 5 2-11-8-8 11-2z', 3),
  // Each side has an arc 22 across with radius 11, a half circle. At the top and on the right it
  // bulges outwards, at the bottom and on the left inwards; the second flag of the arc decides
  // which.
  piece: (line) =>
    shape('url(#a)', line, 'M14 30h20a11 11 0 1 1 22 0h22v20a11 11 0 1 1 0 22v16H56a11 11 0 1 0-22 0H14V66a11 11 0 1 0 0-20z') +
    `<path d="M20 38h10" stroke="#fff" stroke-opacity=".7" stroke-width="6" stroke-linecap="round"/>`,
  scroll: (line) =>
    shape('#fff3d8', line, 'M26 22h48v56H26z') +
    shape('url(#a)', line, 'M16 14h68q6 0 6 7t-6 7H16q-6 0-6-7t6-7zM16 72h68q6 0 6 7t-6 7H16q-6 0-6-7t6-7z') +
    `<path d="M36 42h28M36 54h28" stroke="${line}" stroke-opacity=".5" stroke-width="5" stroke-linecap="round"/>`,
  // Lid and body share the gradient `a`, but each runs through its own shape, so the lid stands
  // out from the body even though the paint is the same.
  chest: (line) =>
    shape('url(#a)', line, 'M10 48h80v32q0 6-6 6H16q-6 0-6-6z') +
    shape('url(#a)', line, 'M10 46q0-30 24-30h32q24 0 24 30z') +
    shape('url(#b)', line, 'M40 40h20v22H40z', 3) +
    `<circle cx="50" cy="49" r="4" fill="${line}"/><path d="M26 18v66M74 18v66" stroke="${line}" stroke-opacity=".5" stroke-width="5"/>`,
  dice: (line) =>
    `<g transform="rotate(-10 50 50)">${shape('url(#a)', line, 'M28 16h44q12 0 12 12v44q0 12-12 12H28q-12 0-12-12V28q0-12 12-12z')}
     ${[
       [34, 34],
       [66, 34],
       [50, 50],
       [34, 66],
       [66, 66],
     ]
       .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="6.5" fill="${line}"/>`)
       .join('')}</g>`,
  dart: (line) =>
    shape('url(#a)', line, 'M72 8l4 16 16 4-16 16-14-2-2-14z') +
    `<path d="M64 36L20 80" stroke="${line}" stroke-width="14" stroke-linecap="round"/><path d="M64 36L26 74" stroke="#dfe7ee" stroke-width="6" stroke-linecap="round"/><path d="M22 78l-12 12" stroke="${line}" stroke-width="5" stroke-linecap="round"/>`,
  pick: (line) =>
    shape('#c98a4e', line, 'M20 88l-8-8 50-50 8 8z') + shape('url(#a)', line, 'M30 18q34-10 52 0 10 18 0 52-2-26-16-36-10-14-36-16z'),
  // One sole drawn twice, turned to the left and then to the right; the higher and later one is
  // the step in front.
  steps: (line) =>
    [
      [32, 60, -14],
      [66, 40, 10],
    ]
      .map(
        ([x, y, turn]) =>
          `<g transform="translate(${x} ${y}) rotate(${turn})">${shape('url(#a)', line, 'M-14-10q0-22 14-22t14 22q0 10-4 18h-20q-4-8-4-18zM-9 14H9q2 16-9 16t-9-16z')}</g>`,
      )
      .join(''),
  stamp: (line) =>
    shape('url(#a)', line, 'M36 12h28q4 14-6 26v14h20v18H22V52h20V38q-10-12-6-26z') + shape('url(#b)', line, 'M16 74h68v14H16z'),
  note: (line) =>
    shape('#fffaf0', line, 'M22 12h46l14 14v62H22z') +
    shape('url(#a)', line, 'M22 12h14v76H22z') +
    `<path d="M46 36h24M46 50h24M46 64h16" stroke="${line}" stroke-opacity=".6" stroke-width="5" stroke-linecap="round"/>`,
  badge: (line) =>
    shape('url(#a)', line, 'M50 8l36 12v28q0 28-36 44-36-16-36-44V20z') +
    shape('url(#b)', line, 'M50 28l7 14 15 2-11 11 3 15-14-7-14 7 3-15-11-11 15-2z', 3),
  heart: (line) =>
    shape('url(#a)', line, 'M50 88Q6 56 10 34q4-20 22-20 12 0 18 12 6-12 18-12 18 0 22 20 4 22-40 54z') +
    `<path d="M24 30q4-8 12-6" stroke="#fff" stroke-opacity=".8" stroke-width="6" fill="none" stroke-linecap="round"/>`,
  person: (line) =>
    shape('url(#a)', line, 'M14 90q0-34 36-34t36 34z') +
    `<circle cx="50" cy="34" r="24" fill="url(#b)" stroke="${line}" stroke-width="4"/>`,
  // The handle is an open line whose ends disappear behind the cup, which therefore has to follow
  // it.
  cup: (line) =>
    `<path d="M70 40q20-2 20 14T68 70" fill="none" stroke="${line}" stroke-width="8"/>` +
    shape('url(#a)', line, 'M16 34h58l-6 46q-1 8-10 8H32q-9 0-10-8z') +
    `<path d="M34 24q-6-8 0-16M52 24q-6-8 0-16" stroke="${line}" stroke-opacity=".5" stroke-width="5" fill="none" stroke-linecap="round"/>`,
  // The blossoms take the main paint and the stalks the detail, so pink with green gives pink
  // flowers.
  flowers: (line) =>
    shape('url(#b)', line, 'M32 52h36l-10 40H42z') +
    [
      [30, 34],
      [52, 24],
      [72, 36],
      [48, 46],
    ]
      .map(
        ([x, y]) =>
          `<circle cx="${x}" cy="${y}" r="14" fill="url(#a)" stroke="${line}" stroke-width="4"/><circle cx="${x}" cy="${y}" r="5" fill="#ffe58f"/>`,
      )
      .join(''),
  glove: (line) =>
    shape('url(#a)', line, 'M22 60q-12-8-8-20 2-8 12-8 0-20 26-20 32 0 32 30 0 14-12 22v8H30z') +
    shape('#fffaf0', line, 'M28 72h46v18H28z'),
  box: (line) =>
    shape('url(#a)', line, 'M14 42h72v42q0 6-6 6H20q-6 0-6-6z') +
    shape('url(#a)', line, 'M8 26h84v18H8z') +
    shape('url(#b)', line, 'M42 26h16v64H42z') +
    shape('url(#b)', line, 'M50 26Q20 24 26 10q10-8 24 16 14-24 24-16 6 14-24 16z'),
  bag: (line) =>
    shape('url(#a)', line, 'M36 30q-26 18-26 40 0 20 26 20h28q26 0 26-20 0-22-26-40z') +
    shape('url(#a)', line, 'M34 8q16 8 32 0l-4 20H38z') +
    `<circle cx="50" cy="62" r="14" fill="url(#b)" stroke="${line}" stroke-width="3"/>`,
  // The glass keeps its colour. The paint goes to what is in the bottle and the detail to the
  // stopper.
  bottle: (line) =>
    shape('#e8f7ff', line, 'M40 10h20v22q22 14 22 36 0 22-32 22T18 68q0-22 22-36z') +
    shape('url(#a)', line, 'M21 60h58q6 28-29 28T21 60z', 3) +
    shape('url(#b)', line, 'M36 6h28v10H36z', 3),
} satisfies Record<string, Draw>;

/**
 * The shape must be a key of the table above, which `satisfies` leaves with its exact names, so a
 * misspelt shape does not compile. A mark without a detail needs `undefined` in between, as in the
 * books with a time on them.
 */
type Icon = readonly [shape: keyof typeof SHAPES, paint: PaintName, detail?: PaintName, mark?: string];

const points: Icon = ['star', 'gold'];
/**
 * Every name of the enum needs an icon, or this does not compile. Similar things share a shape and
 * differ in paint: the fourth and fifth piece are red and blue. For stocks that stand for a span
 * of time the mark carries the difference, since two of them can share the paint as well, like the
 * bags for 5 and 10 minutes.
 */
const RESOURCES: Record<keyof typeof E_ResId, Icon> = {
  VipExp: ['badge', 'purple', 'gold'],
  Famous: ['heart', 'red'],
  FeastHeroCoupon: ['beacon', 'red', 'silver'],
  FeastWeaponCoupon: ['key', 'purple'],
  HeroEquipCoupon: ['map', 'cream'],
  LuckyWheelCoupon: ['ticket', 'pink'],
  BingoGameArrow: ['dart', 'red'],
  StarSoul: ['star', 'blue'],
  DrawCoupon: ['beacon', 'green', 'silver'],
  DrawCouponSenior: ['beacon', 'gold', 'silver'],
  DrawWeapon: ['key', 'blue'],
  CommonPiece: ['piece', 'gold'],
  CommonCampPiece: ['piece', 'purple'],
  CampPiece1: ['piece', 'red'],
  CampPiece2: ['piece', 'blue'],
  CampPiece3: ['piece', 'green'],
  ActionValue: ['bottle', 'green', 'brown'],
  Diamond: ['gem', 'blue'],
  Coin: ['coin', 'gold'],
  Book: ['book', 'orange'],
  Vitality: ['heart', 'green'],
  EnergyShards: ['battery', 'green'],
  EnergyCrystals: ['crystal', 'blue'],
  MeteoricIron: ['ore', 'dark'],
  LoginPoints: points,
  AdCoupon: ['ticket', 'dark'],
  BreakthroughKey: ['key', 'gold'],
  FormationBook: ['book', 'blue'],
  Energy: ['bolt', 'gold'],
  EventPoint: ['note', 'orange'],
  Step2048: ['steps', 'blue'],
  SheepPoint: ['steps', 'pink'],
  Pickaxe: ['pick', 'silver'],
  ConnectGamePoint: ['steps', 'green'],
  SuperCrystal: ['crystal', 'purple'],
  DrawPoint: ['medal', 'gold', 'red'],
  Chest1: ['chest', 'brown', 'silver'],
  Chest2: ['chest', 'orange', 'silver'],
  Chest3: ['chest', 'silver', 'gold'],
  Chest4: ['chest', 'gold', 'red'],
  Chest5: ['chest', 'blue', 'gold'],
  Experience: ['badge', 'green', 'gold'],
  PassportToken: ['badge', 'orange', 'cream'],
  JobSkillCoin: ['coin', 'green'],
  BattleReborn: ['heart', 'gold'],
  PVPChallenge: ['ticket', 'orange'],
  MonsterInvade: ['badge', 'red', 'cream'],
  DominatorTest: ['badge', 'dark', 'gold'],
  ChickenPVPMatch: ['badge', 'teal', 'cream'],
  BattleKingMatch: ['badge', 'gold', 'red'],
  FightRoll: ['scroll', 'red'],
  ArenaCoin: ['coin', 'purple'],
  Dice: ['dice', 'cream'],
  NormalHeroLuckDrawPoint: points,
  LimitHeroLuckDrawPoint: ['star', 'red'],
  FeastDrawPoint: ['star', 'purple'],
  LuckyWheelPoint: ['star', 'pink'],
  NewHappyPoint: ['medal', 'pink', 'purple'],
  BusinessBadge: ['medal', 'gold', 'blue'],
  DeviceProjectLevelUp: ['note', 'blue'],
  GuildHelpStamp: ['stamp', 'brown', 'red'],
  GuildCoin: ['coin', 'blue'],
  CoinMin5: ['bag', 'brown', 'gold', "5'"],
  CoinMin10: ['bag', 'brown', 'gold', "10'"],
  OneHourCoins: ['bag', 'orange', 'gold', '1h'],
  EightHourCoins: ['bag', 'red', 'gold', '8h'],
  TwentyFourHourCoins: ['bag', 'purple', 'gold', '24h'],
  BookMin5: ['book', 'brown', undefined, "5'"],
  BookMin10: ['book', 'brown', undefined, "10'"],
  OneHourBook: ['book', 'orange', undefined, '1h'],
  EightHourBook: ['book', 'red', undefined, '8h'],
  TwentyFourHourBook: ['book', 'purple', undefined, '24h'],
  BatteryMin5: ['battery', 'silver', undefined, "5'"],
  BatteryMin10: ['battery', 'silver', undefined, "10'"],
  OneHourBattery: ['battery', 'green', undefined, '1h'],
  EightHourBattery: ['battery', 'blue', undefined, '8h'],
  TwentyFourHourBattery: ['battery', 'purple', undefined, '24h'],
  RecruitCustomer: ['person', 'green', 'cream'],
  CustomerHandbookExp: ['book', 'pink'],
  Point2048: ['coin', 'teal'],
  EnergyStone: ['ore', 'purple'],
};
/**
 * Given by number instead of by name, so the compiler cannot tell when one is missing. A number
 * that `E_ResId` also uses would replace the icon from the table above, because these are added
 * later.
 */
const OTHERS: Readonly<Record<number, Icon>> = {
  21001: ['cup', 'cream'],
  21002: ['flowers', 'pink', 'green'],
  21003: ['glove', 'red'],
  23001: ['box', 'blue', 'gold', '?'],
  23002: ['box', 'purple', 'gold'],
  23003: ['box', 'red', 'gold'],
};

/**
 * Without a detail, or with `undefined` in its place, the main paint serves for both gradients, so
 * a shape that uses `b` still gets a fill.
 */
const draw = ([name, paint, detail = paint, mark]: Icon): string => {
  // The third colour of the main paint draws the outlines, also around parts filled with the
  // detail.
  const line = PAINTS[paint][2];
  // The order of the two paints matters: the first becomes gradient `a`, the second `b`. The mark
  // is added last and lies over the shape, white with a dark edge, so that it can be read on any
  // paint.
  return svg(100, 100, [paint, detail], SHAPES[name](line) + (mark ? word(mark, 32, 30, 32, '#fff', '#291405', 7) : ''));
};

/** Pictures by path below the icon folder. */
export function itemIcons(): Record<string, string> {
  // Names are turned into numbers here, so both tables end up with the same kind of key. `as
  // const` keeps each pair a pair; without it the number and the icon would blur into one type for
  // both places.
  const icons = [
    ...Object.entries(RESOURCES).map(([name, icon]) => [E_ResId[name as keyof typeof E_ResId], icon] as const),
    ...Object.entries(OTHERS).map(([id, icon]) => [Number(id), icon] as const),
  ];
  // The cup, for example, gets the path `res/21001` and ends up as
  // `images/dynamic_icon/res/21001.svg` below the assets.
  return Object.fromEntries(icons.map(([id, icon]) => [`res/${id}`, draw(icon)]));
}

/** What is gained and paid in the halls rises from the floor with a picture of its own. */
export const floorPictures = (): Record<string, string> =>
  Object.fromEntries(
    (['Coin', 'Book', 'EnergyShards', 'Diamond'] as const).map((name) => [`images/common/res/${E_ResId[name]}`, draw(RESOURCES[name])]),
  );
