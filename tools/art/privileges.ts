// What cards and ranks grant, each with a picture of its own; the cards themselves, the badge of a rank, and the halls that they hang in.
import { E_FundType, E_ResId, E_VipPrivilegeType, E_VipType } from '../../src/shared/enums';
import { banner } from './activityScreens';
import { SIGNS } from './attributes';
import { embed } from './draws';
import { itemIcons } from './items';
import { lantern, stroke as line, repeat } from './scenery';
import { gradient, PAINTS, type PaintName, shape, word } from './svg';

/** A path in a paint; the picture around it brings the gradients that its parts name. */
const part = (paint: PaintName, d: string, width = 5): string => shape(`url(#${paint})`, PAINTS[paint][2], d, width);
/**
 * The gradient goes by the paint's own name, which resolves only inside drawn. In a picture made
 * in another way the fill would point at nothing.
 */
const disc = (paint: PaintName, x: number, y: number, r: number, width = 5): string =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="url(#${paint})" stroke="${PAINTS[paint][2]}" stroke-width="${width}"/>`;
/**
 * SVG applies these from right to left: the body is scaled, then turned, then moved. Scale and
 * turn both work around the body's own origin, not around its middle. With at(10, 0, 2, body, 90),
 * the point (5, 0) goes to (10, 0), then to (0, 10), and ends at (10, 10). Strokes grow and shrink
 * with the scale too.
 */
const at = (x: number, y: number, scale: number, body: string, turn = 0): string =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${body}</g>`;

function drawn(width: number, height: number, body: string, scale = 1): string {
  // The finished body is searched for the names it uses, so a picture carries just the gradients
  // it needs and no caller has to list them. The closing bracket is part of the search; without it
  // a name would also match a longer one that begins with it. Other ids, like the k of a clip,
  // have to be defined in the body itself.
  const gradients = (Object.keys(PAINTS) as PaintName[])
    .filter((name) => body.includes(`url(#${name})`))
    .map((name) => gradient(name, PAINTS[name][0], PAINTS[name][1]));
  // The scale enlarges the width and height but not the viewBox. Callers keep drawing in their own
  // units: 120 with a scale of 1.5 gives a picture of 180 that still counts to 120.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}"><defs>${gradients.join('')}</defs>${body}</svg>\n`;
}

// ---- the rights: a thing that says it, standing out of a disc; all within 120 x 120 ----

const coin = (x: number, y: number, r = 17): string =>
  disc('gold', x, y, r, 4) +
  `<rect x="${x - r / 4}" y="${y - r / 4}" width="${r / 2}" height="${r / 2}" fill="#8f5210"/>` +
  line(`M${x - r * 0.6} ${y - r * 0.1}q${r * 0.1}-${r * 0.4} ${r * 0.45}-${r * 0.5}`, '#fff', 3, 0.8);
/**
 * Drawn around the origin, 42 to either side, so that at can put it anywhere by its middle. The
 * white facets start and end on corners of the outline; whoever changes the one path has to change
 * the other.
 */
const gem = (x: number, y: number, scale: number): string =>
  at(x, y, scale, part('blue', 'M-22-32h44l20 24L0 36l-42-44z') + line('M-22-32l10 24L0 36 12-8l10-24M-42-8h84', '#fff', 3, 0.75));
/**
 * Plain white instead of a paint, so it needs no gradient. That lets fund use it in a banner,
 * which drawn does not make.
 */
const spark = (x: number, y: number, scale: number): string =>
  at(x, y, scale, '<path d="M0-12q2 10 12 12-10 2-12 12-2-10-12-12 10-2 12-12z" fill="#fff"/>');
/** In the lower right corner: more of it, at once, or one more time. */
const more = part('green', 'M91 62l25 27H103v24H79V89H66z');
/**
 * Like the other marks here, it has fixed places in the square of 120 and is joined after the main
 * thing, so that it lies on top of it.
 */
const atOnce = part('gold', 'M98 56L72 90h16l-6 26 32-38H97z', 4);
/**
 * A cross of bars 16 thick, from (69, 66) to (115, 112). What stands in that corner of the main
 * thing is hidden by it.
 */
const oneMore = part('green', 'M84 66h16v15h15v16h-15v15H84V97H69V81h15z');
const quick = part('green', 'M58 72l24 20-24 20V72zM84 72l26 20-26 20z');

/**
 * Shared by both rights for events, which differ just in the mark laid over its corner. The clip
 * comes after the board because it overlaps the board's upper edge. The text lines are on the
 * right, so a mark hides more of the second row than of the first.
 */
const clipboard =
  part('brown', 'M24 20h66q6 0 6 6v74q0 6-6 6H24q-6 0-6-6V26q0-6 6-6z') +
  '<path d="M28 32h58v64H28z" fill="#fffdf3"/>' +
  part('silver', 'M42 12h30v16H42z', 4) +
  line('M38 48l6 6 10-12M38 72l6 6 10-12', '#3f9a2c', 6) +
  line('M62 50h16M62 74h12', '#c9a67a', 5);
/**
 * The frame comes last: its bars reach 2 units over the glass at top and bottom, from 22 to 24 and
 * from 96 to 98, and so cover its flat ends.
 */
const hourglass =
  '<path d="M34 22h52q0 26-20 38 20 12 20 38H34q0-26 20-38-20-12-20-38z" fill="#e8f7ff" stroke="#1d5596" stroke-width="5" stroke-linejoin="round"/><path d="M43 36h34q-4 12-17 20-13-8-17-20zM39 93q2-16 21-21 19 5 21 21z" fill="#f5ab2e"/>' +
  part('orange', 'M28 10h64v14H28zM28 96h64v14H28z', 4);
/**
 * The palm fills the left and the middle; both rights that use it add their own sign at the lower
 * right.
 */
const hand =
  part('gold', 'M44 108V82L26 64q-7-9 2-15 7-4 14 4l6 7V22q0-11 10-11t10 11v26q20 0 31 8 7 5 7 15 0 22-16 37z') +
  line('M68 52v14M82 54v13', '#8f5210', 4) +
  line('M54 24v30', '#fff', 4, 0.7) +
  spark(34, 22, 1.1) +
  spark(84, 26, 1.4);
/**
 * Both halves mirror each other around x = 60, from the notch at (60, 38) to the tip at (60, 104).
 * The paint is a parameter because one right wants it green and another red.
 */
const heart = (paint: PaintName): string =>
  part(paint, 'M60 104Q14 72 20 44q5-18 23-18 12 0 17 12 5-12 17-12 18 0 23 18 6 28-40 60z') + line('M32 46q3-9 11-9', '#fff', 6, 0.8);
/**
 * The card reaches 76 up and 10 down from its origin, which lies near its foot at (60, 96).
 * Turning it there spreads several cards like a fan held from below. The sign of 64 units shrinks
 * to about 40 and starts at -20, which centres it on the card.
 */
const card = (turn: number, paint: PaintName, sign: keyof typeof SIGNS): string =>
  at(
    60,
    96,
    1,
    `${part(paint, 'M-24-76h48q6 0 6 6V4q0 6-6 6h-48q-6 0-6-6v-74q0-6 6-6z')}${at(-20, -53, 0.62, shape('#fff', PAINTS[paint][2], SIGNS[sign], 4))}`,
    turn,
  );
/**
 * The upright card comes last and lies over the two leaning ones. In another order a side card
 * would cover its sign.
 */
const hand3 = card(-22, 'blue', 'shield') + card(20, 'purple', 'star') + card(-1, 'red', 'fist');
/**
 * It stands upright on x = 60, and at turns it around the corner of the square, not around itself.
 * That is why the crossed pair in AllHeroAttrAdd has such unlike shifts: (-26, 18) at -36 degrees
 * and (49, -52) at 36 degrees both bring its middle (60, 60) close to (60, 32).
 */
const sword =
  part('silver', 'M60 4l13 18v54H47V22z') +
  line('M60 20v50', '#4f6478', 3, 0.5) +
  part('gold', 'M30 74h60v13H30z') +
  part('brown', 'M52 87h16v24H52z');
/**
 * The aerial is drawn first and its foot at y = 36 disappears behind the case, which begins at 34.
 * The lower right is where the rights lay their mark.
 */
const television =
  line('M42 14l18 22 20-24', '#5a2c8e', 6) +
  part('purple', 'M20 34h80q10 0 10 10v46q0 10-10 10H20q-10 0-10-10V44q0-10 10-10z') +
  '<rect x="21" y="45" width="68" height="44" rx="9" fill="#fff6d8" stroke="#5a2c8e" stroke-width="4"/><path d="M44 54v26l24-13z" fill="#f3842c"/>';

const T = E_VipPrivilegeType;
/**
 * The type asks for an entry for each value of the enum, so a new privilege does not compile until
 * it has a picture. A pair holds the paint of the ground and the thing in front of it. The parts
 * of a thing are joined from back to front, so moving a term of a sum changes what covers what.
 */
const RIGHTS: Readonly<Record<E_VipPrivilegeType, readonly [PaintName, string]>> = {
  [T.JustGetRes]: ['cream', gem(60, 62, 1.1) + spark(24, 26, 1.3) + spark(100, 34, 1)],
  [T.DailyGetRes]: [
    'orange',
    part('cream', 'M18 22h84v80H18z') + part('red', 'M18 18h84v22H18z') + line('M38 10v16M82 10v16', '#4f6478', 7) + gem(60, 72, 0.72),
  ],
  [T.SkipAd]: [
    'gold',
    television +
      '<circle cx="90" cy="86" r="22" fill="#fff" stroke="#d8392b" stroke-width="9"/><path d="M76 72l28 28" stroke="#d8392b" stroke-width="9"/>',
  ],
  [T.OfflineIncome]: [
    'dark',
    part('gold', 'M70 8a50 50 0 1 0 40 72 42 42 0 0 1-40-72z') +
      line('M30 60q6 6 13 0M40 80q7 5 14-1', '#8f5210', 5) +
      spark(92, 28, 1.2) +
      coin(76, 98) +
      coin(101, 94) +
      coin(89, 76),
  ],
  [T.AFKIncome]: [
    'blue',
    part('brown', 'M14 52q-4-36 24-36h44q28 0 24 36z') +
      coin(34, 54) +
      coin(60, 48) +
      coin(86, 54) +
      part('red', 'M12 58h96v40q0 8-8 8H20q-8 0-8-8z') +
      part('gold', 'M8 54h104v14H8zM48 58h24v26H48z', 4) +
      line('M60 68v7', '#8f5210', 6),
  ],
  [T.EventCountLimit]: ['teal', clipboard + oneMore],
  [T.EventFastComplete]: ['teal', clipboard + atOnce],
  [T.FastAFKCountLimit]: ['cream', hourglass + gem(92, 90, 0.6)],
  [T.FastPassMiniBoos]: [
    'green',
    part('red', 'M46 14h34v42q28 6 30 30v12H40q-7 0-6-8 12-20 12-40z') +
      part('cream', 'M34 96h78v13H34z', 4) +
      part('silver', 'M54 60Q16 62 4 28q0-6 8-2 10 8 18 8-8-8-8-14 2-6 8-1 16 14 30 17z', 4),
  ],
  [T.HeroTaskCountLimit]: [
    'red',
    part('cream', 'M28 24h64v72H28z') +
      part('orange', 'M18 12h84v16H18zM18 92h84v16H18z') +
      line('M42 46h36M42 62h24', '#8a6236', 6) +
      oneMore,
  ],
  [T.UnlockCustomer]: [
    'pink',
    part('green', 'M16 108q0-40 40-40t40 40z') +
      disc('fair', 56, 44, 30) +
      line('M46 42v5M66 42v5M46 56q10 8 20 0', '#6b3018', 5) +
      oneMore,
  ],
  [T.FreeFastAFKCount]: ['blue', hourglass + quick],
  [T.SkipAdCount]: ['gold', television + oneMore],
  [T.BattleSpeedUp]: [
    'red',
    part('silver', 'M48 4h24v14H48zM92 22l12 12-9 8-11-12z') + disc('cream', 60, 64, 44) + word('×2', 60, 81, 46, '#f3592c', '#7a2d0c', 4),
  ],
  [T.GoldClickIncomeAdd]: ['purple', hand + more],
  [T.AutoConsumeVitality]: ['cream', heart('green') + atOnce],
  [T.GoldClickCount]: ['teal', hand + coin(92, 94, 20)],
  [T.AdResurrectionCount]: [
    'blue',
    part('silver', 'M28 66Q-2 58 4 26q24 2 32 22zM92 66q30-8 24-40-24 2-32 22z', 4) +
      heart('red') +
      '<ellipse cx="60" cy="16" rx="26" ry="8" fill="none" stroke="#8f5210" stroke-width="11"/><ellipse cx="60" cy="16" rx="26" ry="8" fill="none" stroke="#ffd35a" stroke-width="5"/>',
  ],
  [T.OneClickPickup]: [
    'cream',
    part('red', 'M16 40h26v26q0 18 18 18t18-18V40h26v26q0 44-44 44T16 66z') +
      part('silver', 'M16 38h26v16H16zM78 38h26v16H78z', 4) +
      coin(60, 50, 16) +
      coin(32, 18, 14) +
      coin(86, 16, 15),
  ],
  [T.OneClickRepair]: [
    'orange',
    part('brown', 'M86 40l10 10-56 60-14-14z') +
      part('dark', 'M60 28l18-18 36 36-18 18-10-4-20-20z') +
      part('silver', 'M22 14q20-8 32 8 6 10 3 20l48 46q7 9-2 17t-17 0L40 58q-12 3-22-5Q6 40 12 24l16 16 14-4 2-14z'),
  ],
  [T.SkipTimeSpaceRelics]: [
    'teal',
    '<path d="M32 106V58q0-24 28-24t28 24v48z" fill="#7a5cff"/>' +
      line('M60 100q-22-8-18-32 6-20 24-14 14 8 8 22-8 12-18 2', '#d9ccff', 6) +
      part('cream', 'M12 108V58q0-48 48-48t48 48v50H86V60q0-26-26-26T34 60v48z') +
      line('M14 66h18M88 66h18M18 38l16 10M102 38L86 48M60 12v20', '#8a6236', 4, 0.6),
  ],
  [T.HeroAutoReleaseSkill]: [
    'purple',
    part('red', 'M64 2q4 22 24 36 24 20 12 48-12 26-42 26T14 84Q8 58 30 40q2 14 12 16-4-30 22-54z') +
      '<path d="M62 36q4 16 18 26 12 14 6 28-8 16-28 16t-28-18q-2-16 12-26 2 8 10 8-4-18 10-34z" fill="#ffd35a"/>' +
      at(28, 44, 1, shape('#fffdf3', '#7a2d0c', SIGNS.fist, 5)),
  ],
  [T.ExchangeHeroDrawReward]: ['gold', card(-14, 'purple', 'star') + card(14, 'green', 'star')],
  [T.PlayerAttrAdd]: ['orange', at(14, -10, 1, sword, 12) + more],
  [T.AllHeroAttrAdd]: [
    'cream',
    at(-26, 18, 1, sword, -36) +
      at(49, -52, 1, sword, 36) +
      part('red', 'M60 36l30 10v26q0 24-30 38-30-14-30-38V46z') +
      at(38, 48, 0.7, shape('#fff', PAINTS.red[2], SIGNS.star, 4)),
  ],
  [T.GameStart]: ['gold', hand3],
  [T.BattleAutoForward]: [
    'blue',
    part('green', 'M6 108q20-34 54-34t54 34z') +
      part('brown', 'M30 8h10v88H30z', 4) +
      part('red', 'M40 12q22-8 36 0t32 0v46q-18 8-32 0t-36 0z') +
      line('M56 24l12 11-12 11M76 25l12 11-12 11', '#fff', 7),
  ],
  [T.AutoRecruitCustomer]: [
    'green',
    part('brown', 'M36 74h18l8 32H44z') +
      part('red', 'M14 42h26l46-28v78L40 72H14q-6 0-6-6V48q0-6 6-6z') +
      part('gold', 'M82 10h12v86H82z', 4) +
      line('M104 38q8 14 0 30', '#fff', 7),
  ],
};

const right = ([paint, thing]: readonly [PaintName, string]): string => {
  const [light] = PAINTS[paint];
  // The inner circle takes the lightest tone at less than half strength. It brightens the ground
  // behind the thing and leaves a darker ring of the paint around it.
  const ground = `${disc(paint, 60, 60, 55, 4)}<circle cx="60" cy="60" r="43" fill="${light}" fill-opacity=".45"/>`;
  // The thing shrinks to 0.84 and moves by 9.6 = 60 * (1 - 0.84), so its centre stays put: 9.6 +
  // 0.84 * 60 = 60. It then spans 9.6 to 110.4. If one number changes, the other must follow, or
  // the things slip off the middle of their discs.
  return drawn(120, 120, ground + at(9.6, 9.6, 0.84, thing), 1.5);
};

// ---- the cards ----

const CARDS = [
  [E_VipType.WeekVip, 'green', 'clock'],
  [E_VipType.MonthVip, 'blue', 'star'],
  [E_VipType.LifetimeVip, 'gold', 'medal'],
  [E_VipType.FreeVip, 'pink', 'heart'],
] as const;
/**
 * It starts at the lower left of its flat foot, then goes 78 to the right and 43 up. A position
 * given to at is therefore that corner, not the middle of the cloud.
 */
const CLOUD = 'M0 0h64q14 0 14-13t-14-13q-3-17-21-17-16 0-20 13-21-3-23 13-16 0-16 9t16 8z';

/** A rosette in the card's colour, around the origin. */
function seal(paint: PaintName, sign: keyof typeof SIGNS): string {
  const [light, base, dark] = PAINTS[paint];
  // Ribbons first, so that the gold disc hides their upper ends. The 16 beads are 22.5 degrees
  // apart, which makes exactly 360, and at 58 they lie between the inner disc of 47 and the rim of
  // 66. The ribbons hang down to 106, so the seal needs more room below than above: placed at (70,
  // 70) it still fits into a picture 180 high.
  return [
    part('red', 'M-28 34l-22 58 24-6 12 20L4 54zM28 34l22 58-24-6-12 20L-4 54z', 4),
    disc('gold', 0, 0, 66),
    repeat(16, (i) => `<circle cy="-58" r="4" fill="#fff6c8" transform="rotate(${i * 22.5})"/>`),
    `<circle r="47" fill="${base}" stroke="${dark}" stroke-width="5"/><path d="M-36-12q6-22 28-26" fill="none" stroke="${light}" stroke-width="7" stroke-linecap="round"/>`,
    at(-38, -38, 1.18, shape('#fff', dark, SIGNS[sign], 4)),
  ].join('');
}

/** Of lacquer with a golden edge; at its left a seal, at its right room for its name. */
function cardOf(paint: PaintName, sign: keyof typeof SIGNS): string {
  const dark = PAINTS[paint][2];
  // Each row is x, y and scale. The last two have their feet at 262 and 268, below the card's
  // lower edge at 260, so the clip leaves only their tops, rising from behind the edge.
  const clouds = [
    [210, 74, 1.1],
    [330, 96, 0.8],
    [22, 66, 0.8],
    [250, 262, 1.3],
    [40, 268, 1],
  ]
    .map(([x, y, scale]) => at(x, y, scale, line(CLOUD, '#fff', 4, 0.34)))
    .join('');
  // The outline runs 10 past both sides and far below the card. The clip trims it, so no end of
  // the roof shows.
  const roof = 'M-10 250q90-8 130-54h180q40 46 130 54v40H-10z';
  // The dark plate behind ends at 272 and the card at 260, which makes the lower edge look thick.
  // Ground, roof, clouds and gleam are inside the clip; the frames come after it, since a stroke
  // on the clip's own edge would lose its outer half. The seal is last and may cover the frame.
  return drawn(
    420,
    276,
    [
      `<clipPath id="k"><rect x="10" y="8" width="400" height="252" rx="30"/></clipPath>`,
      `<rect x="6" y="12" width="408" height="260" rx="36" fill="${dark}"/>`,
      `<g clip-path="url(#k)"><rect width="420" height="276" fill="url(#${paint})"/><path d="${roof}" fill="${dark}" fill-opacity=".2"/>${clouds}`,
      `<path d="M250-10h70L200 290h-70zM350-10h22L252 290h-22z" fill="#fff" fill-opacity=".22"/></g>`,
      `<rect x="10" y="8" width="400" height="252" rx="30" fill="none" stroke="${dark}" stroke-width="7"/>`,
      '<rect x="20" y="18" width="380" height="232" rx="22" fill="none" stroke="#8f5210" stroke-width="8"/><rect x="20" y="18" width="380" height="232" rx="22" fill="none" stroke="#ffe27a" stroke-width="4"/>',
      at(112, 138, 1, seal(paint, sign)),
    ].join(''),
  );
}

/** A round stage under what hangs in the light. */
const stand = drawn(
  560,
  130,
  '<ellipse cx="280" cy="86" rx="276" ry="42" fill="#1c0a18" fill-opacity=".35"/><path d="M44 52h472v22q0 42-236 42T44 74z" fill="url(#red)" stroke="#5a1420" stroke-width="6"/><ellipse cx="280" cy="52" rx="236" ry="40" fill="url(#gold)" stroke="#8f5210" stroke-width="6"/><ellipse cx="280" cy="49" rx="196" ry="29" fill="#fff6c8" fill-opacity=".85"/>' +
    repeat(
      9,
      (i) =>
        `<circle cx="${280 + 212 * Math.sin(((i - 4) * Math.PI) / 9.5)}" cy="${56 + 44 * Math.cos(((i - 4) * Math.PI) / 9.5)}" r="7" fill="#ffe27a" stroke="#8f5210" stroke-width="3"/>`,
    ),
);

// ---- the funds: what they pay out grows from step to step ----

const FUNDS: readonly (readonly [E_FundType, PaintName, E_ResId])[] = [
  [E_FundType.BreakStone, 'purple', E_ResId.MeteoricIron],
  [E_FundType.PowerRes, 'teal', E_ResId.OneHourBattery],
  [E_FundType.Book, 'orange', E_ResId.OneHourBook],
  [E_FundType.Exercise, 'red', E_ResId.DrawCoupon],
  [E_FundType.Diamond, 'blue', E_ResId.Diamond],
];
const fund = (paint: PaintName, item: string): string => {
  // This name hides the imported drawing function of the same name. Inside fund it is a colour,
  // and strokes have to be made with shape.
  const line = PAINTS[paint][2];
  // Each copy of the item is given a letter of its own from the string. A fifth step would read
  // past its end and pass undefined, so the string must be as long as the count.
  const steps = repeat(4, (i) => {
    // The steps start at x = 292, 380, 468 and 556, their tops rise from 168 to 96, and the items
    // grow from 46 to 91. The last block ends at 644 of 670.
    const [x, top, size] = [292 + 88 * i, 168 - 24 * i, 46 + 15 * i];
    // The block goes down to 240 although the banner is 210 high, which keeps its lower outline
    // out of the picture. The tread juts out by 3 on both sides.
    const block = shape('#fff3da', line, `M${x} ${top}h88V240h-88z`, 5) + shape('#ffd35a', line, `M${x - 3} ${top}h94v13h-94z`, 4);
    // Half the block's width less half the item's centres it, and the added 4 sinks it a little
    // into the tread so that it does not hover. For the last step that gives x = 556 + 44 - 45.5 =
    // 554.5 and y = 96 - 91 + 4 = 9, still inside the banner.
    return block + embed(item, 'abcd'[i], x + 44 - size / 2, top - size + 4, size);
  });
  return banner(670, 210, paint, '', steps + spark(330, 56, 1.4) + spark(420, 34, 1) + spark(508, 24, 1.5));
};

// ---- the halls ----

interface Hall {
  /** From the light in its depth outwards. */
  readonly air: readonly [string, string, string];
  /**
   * Gives the shaft its two tones. Capitals and feet are gold whatever is chosen here.
   */
  readonly columns: PaintName;
  /**
   * Only the middle tone of this paint is used; the borders and the woven emblem are gold in any
   * hall.
   */
  readonly carpet: PaintName;
  /** Between the columns. */
  readonly hung: string;
  /** How far the capitals stand below the curtain, which hides them at 0. */
  readonly capitals: number;
}

/** Woven into the carpet, seen from the side. */
const emblem = `<g transform="scale(1 .5)" opacity=".55"><circle r="150" fill="none" stroke="#ffd35a" stroke-width="14"/><circle r="122" fill="none" stroke="#ffd35a" stroke-width="5"/>${at(-96, -94, 3, `<path d="${SIGNS.star}" fill="#ffd35a" fill-opacity=".5" stroke="#ffd35a" stroke-width="3"/>`)}</g>`;

/** Columns on both sides lead to a light; below it a carpet comes out of the depth. Its middle 750 are always seen. */
function hall({ air, columns, carpet, hung, capitals }: Hall): string {
  // The same three tones light the whole room. They make the glow on the wall, the middle and dark
  // ones shade the floor, and the middle one is also the haze over distant columns, so that these
  // sink into the air around them.
  const [glow, middle, dark] = air;
  const [, base, edge] = PAINTS[columns];
  // x is the middle of the column. The shade is the opacity of the haze over it: 0.5 for the
  // farthest, 0.25 for the next and 0 for the nearest.
  const column = (x: number, width: number, top: number, bottom: number, shade: number): string => {
    const body = `M${x - width / 2} ${top}h${width}V${bottom}h-${width}z`;
    // Two plates in one path, the capital and the foot. All sizes come from the width, so a
    // distant column is a smaller copy in its details. At a width of 50 the plates are 72 wide and
    // jut out by 11; the capital is 15 high, and the foot begins 15 above the bottom and ends 6
    // below it.
    const cap = `M${x - width * 0.72} ${top}h${width * 1.44}v${width * 0.3}h-${width * 1.44}zM${x - width * 0.72} ${bottom - width * 0.3}h${width * 1.44}v${width * 0.42}h-${width * 1.44}z`;
    // The haze is laid over last and uses the outlines of shaft and plates again, so it dims the
    // gold and the strips of light and shadow as well as the stone, but nothing beside the column.
    return `${shape(base, edge, body, 5)}<path d="M${x - width * 0.3} ${top}h${width * 0.2}V${bottom}h-${width * 0.2}z" fill="#fff" fill-opacity=".25"/><path d="M${x + width * 0.18} ${top}h${width * 0.32}V${bottom}h-${width * 0.32}z" fill="#000" fill-opacity=".14"/>${part('gold', cap, 5)}<path d="${body}${cap}" fill="${middle}" fill-opacity="${shade}"/>`;
  };
  // From far to near, so that a nearer column covers what is behind it. What hangs there is put at
  // 265, halfway between the columns at 326 and 204. The capitals value counts 1.4 times for the
  // farthest and 0.6 for the nearest: at 76 their tops are at 156.4, 116 and 75.6, which slopes
  // towards the depth.
  const side = [
    column(326, 36, 50 + 1.4 * capitals, 640, 0.5),
    at(265, 214, 0.78, hung),
    column(204, 54, 40 + capitals, 700, 0.25),
    column(30, 84, 30 + 0.6 * capitals, 800, 0),
  ].join('');
  // Eighteen narrow wedges, 20 degrees apart, close the circle. Those that point down are covered
  // later by the floor.
  const rays = repeat(18, (i) => `<path d="M0 0l-36-1300h72z" transform="rotate(${i * 20})"/>`);
  // Wall and rays come first, then the floor over them, the carpet, and last the columns. Depth
  // comes from growing steps: floor lines go from 62 apart at the horizon to 420 at the front, and
  // the emblems from 0.34 to 1.15. The right side is the left one mirrored by x to 1000 - x, so
  // the column at 326 returns at 674. The ids g and f are defined here because they are not
  // paints.
  return drawn(
    1000,
    1666,
    [
      `<radialGradient id="g" gradientUnits="userSpaceOnUse" cx="500" cy="340" r="900"><stop stop-color="${glow}"/><stop offset=".32" stop-color="${middle}"/><stop offset="1" stop-color="${dark}"/></radialGradient>`,
      `<linearGradient id="f" x2="0" y2="1"><stop stop-color="${middle}"/><stop offset="1" stop-color="${dark}"/></linearGradient>`,
      '<rect width="1000" height="1666" fill="url(#g)"/>',
      `<g fill="#fff" fill-opacity=".09" transform="translate(500 340)">${rays}</g>`,
      `<path d="M0 640h1000v1026H0z" fill="url(#f)"/>${repeat(11, (i) => line(`M${500 + (i - 5) * 62} 640L${500 + (i - 5) * 420} 1666`, dark, 5, 0.35))}${[690, 770, 900, 1110, 1400].map((y) => line(`M0 ${y}h1000`, dark, 5, 0.35)).join('')}`,
      `<path d="M420 640h160l250 1026H170z" fill="${PAINTS[carpet][1]}" fill-opacity=".9"/><path d="M420 640h14L206 1666h-36zM580 640h-14l228 1026h36z" fill="#ffd35a"/>`,
      ...[
        [764, 0.34],
        [884, 0.52],
        [1068, 0.78],
        [1350, 1.15],
      ].map(([y, scale]) => at(500, y, scale, emblem)),
      '<ellipse cx="500" cy="650" rx="420" ry="90" fill="#fff3b0" fill-opacity=".2"/>',
      side,
      `<g transform="matrix(-1 0 0 1 1000 0)">${side}</g>`,
    ].join(''),
  );
}

/** Over the title's edge of a hall. */
const curtain = (paint: PaintName): string => {
  const [, base, edge] = PAINTS[paint];
  // Seventeen scallops of 62 make 1054, more than the width of 1000. Starting at 1027 and going
  // left they end at -27, so both ends of the hem lie outside the picture. A quadratic curve
  // reaches half as far as its control point, so they hang 18 deep, down to 100.
  const hem = 'q-31 36-62 0'.repeat(17);
  // The folds repeat at the same 62 as the hem, so each falls at the same place of its scallop. A
  // change of that number has to be made in both.
  const folds = repeat(17, (i) => `<path d="M${i * 62 - 20} 0h22v96h-22z" fill="${edge}" fill-opacity=".13"/>`);
  // Cloth and folds are cut to the hem by the clip, and the borders are drawn after it, since it
  // would halve them. The dark one is wider and 3 lower, and shows as an edge under the gold one.
  // Its lowest point is 84 + 18 + 6.5 = 108.5, which just fits into 112.
  return drawn(
    1000,
    112,
    `<clipPath id="k"><path d="M1027 82${hem}V-10h1070V82z"/></clipPath><g clip-path="url(#k)"><path d="M0 0h1000v112H0z" fill="${base}"/>${folds}</g>${line(`M1027 84${hem}`, edge, 13)}${line(`M1027 81${hem}`, '#ffd35a', 7)}`,
  );
};

/**
 * Hung from a rod 30 above the origin, which is the point that hall places. The notch rises from
 * 116 to 92 in the middle, and the sign is shrunk to 38 and shifted by -19 to centre it above
 * that.
 */
const pennant = (paint: PaintName): string =>
  line('M-44-30h88', '#8f5210', 9) +
  part(paint, 'M-34-28h68V116L0 92l-34 24z') +
  line('M-22-14v100M22-14v100', '#ffe27a', 4) +
  at(-19, 8, 0.6, shape('#ffe27a', PAINTS[paint][2], SIGNS.fist, 4));

/** The badge of the association; the rank's number stands on it. */
const leaf = 'M0 0q-22-10-20-38 22 8 20 38z';
const branch = repeat(7, (i) => {
  // Radians, counted from straight below and going up the left side: 0.35 for the first leaf and
  // 2.33 for the seventh.
  const angle = 0.35 + i * 0.33;
  // Sine and cosine are swapped against the usual form because the angle starts at the bottom. The
  // first leaf lands near (121, 292) and the last near (67, 77), on an ellipse around (170, 168).
  const [x, y] = [170 - 142 * Math.sin(angle), 168 + 132 * Math.cos(angle)];
  // The leaves turn along with the curve. Less 62 degrees, the first leans by -42 and the last by
  // 71, so they keep the same slant to the stem all the way up.
  return at(Math.round(x), Math.round(y), 1.15, part('gold', leaf, 4), Math.round((angle * 180) / Math.PI) - 62);
});
/**
 * The right branch is the left one mirrored by x to 340 - x, which is why 340 must stay the width
 * of the picture. Shield and crown cover the inner leaves. The two red bands come last: the longer
 * one hides the feet of both stems, and the shorter one in front makes the plate.
 */
const badge = drawn(
  340,
  330,
  [
    line('M150 300Q34 270 30 150', '#8f5210', 9),
    branch,
    `<g transform="matrix(-1 0 0 1 340 0)">${line('M150 300Q34 270 30 150', '#8f5210', 9)}${branch}</g>`,
    part('gold', 'M170 20l96 34v84q0 92-96 142-96-50-96-142V54z', 8),
    shape('#7a3fc0', '#3f1f6a', 'M170 48l72 26v66q0 70-72 110-72-40-72-110V74z', 6),
    '<path d="M170 52l68 24v64q0 10-2 20Q170 120 104 160q-2-10-2-20V76z" fill="#fff" fill-opacity=".2"/>',
    at(134, 4, 1.12, shape('url(#gold)', PAINTS.gold[2], 'M8 50L4 18l16 12L32 8l12 22 16-12-4 32z', 5)),
    part('red', 'M60 262h220l-16 22 16 24H60l16-24z', 6),
    part('red', 'M92 250h156v48H92z', 6),
  ].join(''),
);

export function privilegePictures(): Record<string, string> {
  // Fetched once and shared by all the funds. Each of these needs an entry named res/ and the
  // number of its item.
  const items = itemIcons();
  // File names come from the numbers of the enums, so renumbering an enum renames the pictures.
  // The seals are taken by position with slice(0, 3), so the free card has to stay last in CARDS.
  // Both halls come from one function: the first keeps its capitals at 0, the second lowers them
  // by 76.
  return Object.fromEntries([
    ...Object.entries(RIGHTS).map(([type, look]) => [`images/dynamic_icon/privilege/${type}`, right(look)]),
    ...CARDS.map(([type, paint, sign]) => [`images/uis/privilege/card_${type}`, cardOf(paint, sign)]),
    // The free card does not count among those that give one thing more together.
    ...CARDS.slice(0, 3).map(([type, paint, sign]) => [
      `images/uis/privilege/seal_${type}`,
      drawn(140, 180, at(70, 70, 1, seal(paint, sign))),
    ]),
    ...FUNDS.map(([type, paint, res]) => [`images/uis/privilege/pic_jijin_0${type}`, fund(paint, items[`res/${res}`])]),
    ['images/uis/privilege/stand', stand],
    [
      'images/uis/privilege/hall',
      hall({
        air: ['#ffe08a', '#b8432f', '#4a1024'],
        columns: 'red',
        carpet: 'red',
        hung: line('M-135-190V-20', '#4a1024', 4) + lantern(-135, -13, 0.7),
        capitals: 0,
      }),
    ],
    [
      'images/uis/vip/hall',
      hall({ air: ['#ffe0b0', '#6a45b8', '#221450'], columns: 'cream', carpet: 'purple', hung: pennant('purple'), capitals: 76 }),
    ],
    ['images/uis/privilege/curtain', curtain('red')],
    ['images/uis/vip/curtain', curtain('purple')],
    ['images/uis/vip/badge', badge],
  ]);
}
