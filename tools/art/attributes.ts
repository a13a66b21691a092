// Signs of attributes and talents, 64 x 64: in colour on a disc, and white alone.
import { E_HeroAttrType, E_PlayerPropertyId, E_TalentSkill } from '../../src/shared/enums';
import { PAINTS, type PaintName, shape, svg } from './svg';

/** Paths within 64 x 64, drawn in white with an outline. */
export const SIGNS = {
  sword: 'M46 10l8-2-2 8-26 28-6-6zM14 36l14 14-4 4-5-4-7 7-5-5 7-7-4-5z',
  heart: 'M32 54Q8 36 10 22q4-12 14-10 6 1 8 8 2-7 8-8 10-2 14 10 2 14-22 32z',
  shield: 'M32 8l20 7v16q0 16-20 26-20-10-20-26V15z',
  burst: 'M32 6l6 15 15-7-7 15 12 7-14 5 3 15-13-8-11 10-1-16-16-3 13-9-8-14 16 4z',
  boot: 'M18 8h18v26q18 2 18 12v8H16V36z',
  bow: 'M14 50Q8 12 50 14l-4 6 8 8M14 50L46 18M10 54l8-8M14 50l36-36',
  clock: 'M32 8a24 24 0 1 0 .1 0zM32 18v15l11 6',
  face: 'M32 8a24 24 0 1 0 .1 0zM22 26v5M42 26v5M20 38q12 12 24 0',
  eye: 'M6 32Q32 6 58 32 32 58 6 32zM32 23a9 9 0 1 0 .1 0z',
  flame: 'M34 6q2 12 12 20 8 8 4 20-6 12-18 12T14 46q-4-12 6-22 2 8 8 8-4-14 6-26z',
  rock: 'M6 54l16-34 8 12 8-20 20 42z',
  bulb: 'M32 6a18 18 0 0 1 10 33v7H22v-7A18 18 0 0 1 32 6zM24 52h16v6H24z',
  people: 'M22 12a8 8 0 1 0 .1 0zM44 16a7 7 0 1 0 .1 0zM6 54q0-24 16-24 14 0 16 24zM42 54q0-12-5-20 3-2 7-2 14 0 14 22z',
  medal: 'M20 6l12 20L44 6h10L41 30a16 16 0 1 1-18 0L10 6z',
  star: 'M32 6l8 17 18 2-13 13 3 18-16-9-16 9 3-18L6 25l18-2z',
  house: 'M32 8l26 22h-7v26H38V40H26v16H13V30H6z',
  coin: 'M32 8a24 24 0 1 0 .1 0zM26 26h12v12H26z',
  book: 'M32 14Q22 8 8 10v40q14-2 24 4 10-6 24-4V10q-14-2-24 4zM32 14v40',
  battery: 'M24 6h16v6h6v46H18V12h6zM34 20L24 38h7l-2 12 11-17h-7z',
  fist: 'M14 26q0-14 12-14 4-4 9 0 5-3 9 1 8 0 8 14 0 14-8 18v11H22V44q-8-4-8-18zM24 14v14M34 12v16M44 14v14',
  tools: 'M12 52l22-22M10 20q0-10 10-12l-4 8 8 6 8-4q0 12-12 12l24 24q-2 6-8 6z',
  cards: 'M12 16l22-8 14 38-22 8zM40 14l14 6-8 30',
  drop: 'M32 6q18 22 18 34a18 18 0 0 1-36 0Q14 28 32 6z',
  ball: 'M32 6a26 26 0 1 0 .1 0zM6 32h52M32 6v52M14 14q16 18 0 36M50 14q-16 18 0 36',
  film: 'M8 12h48v40H8zM8 22h48M8 42h48M18 12v10M32 12v10M46 12v10M18 42v10M32 42v10M46 42v10',
  magnet: 'M10 12h14v22a8 8 0 0 0 16 0V12h14v22a22 22 0 0 1-44 0zM10 22h14M40 22h14',
} as const;
/**
 * Both halves are checked against their tables, so a misspelt sign or paint fails to compile.
 */
type Sign = readonly [sign: keyof typeof SIGNS, paint: PaintName];

const player = E_PlayerPropertyId;
/**
 * The value of the enum becomes the name of the file. Many entries share a sign and differ by
 * colour alone, so their white versions look the same: Attack and AttackPercentage both give a
 * white sword.
 */
const PLAYER: Readonly<Record<number, Sign>> = {
  [player.Charm]: ['face', 'pink'],
  [player.Alert]: ['eye', 'blue'],
  [player.Courage]: ['flame', 'red'],
  [player.Tenacity]: ['rock', 'green'],
  [player.Iq]: ['bulb', 'purple'],
  [player.Popularity]: ['people', 'orange'],
  [player.Reputation]: ['medal', 'gold'],
  [player.HonorValue]: ['star', 'gold'],
  [player.Satisfaction]: ['face', 'green'],
  [player.Prosperous]: ['house', 'orange'],
  [player.Attack]: ['sword', 'red'],
  [player.Health]: ['heart', 'green'],
  [player.DamageReduction]: ['shield', 'blue'],
  [player.CriticalChance]: ['burst', 'orange'],
  [player.CriticalDamage]: ['burst', 'red'],
  [player.AttackPercentage]: ['sword', 'orange'],
  [player.HealthPercentage]: ['heart', 'teal'],
  [player.DamageReductionValue]: ['shield', 'blue'],
  [player.CriticalHitValue]: ['burst', 'orange'],
  [player.MovementSpeed]: ['boot', 'teal'],
  [player.AttackRange]: ['bow', 'brown'],
  [player.AttackSpeed]: ['clock', 'purple'],
  [player.CoinPerMin]: ['coin', 'gold'],
  [player.BookPerMin]: ['book', 'orange'],
  [player.BatteryPerMin]: ['battery', 'green'],
};

const hero = E_HeroAttrType;
/**
 * Ids of heroes are a numbering of their own; the separate folder keeps them from overwriting
 * those of the player.
 */
const HERO: Readonly<Record<number, Sign>> = {
  [hero.Sensibility]: ['heart', 'pink'],
  [hero.Wise]: ['bulb', 'purple'],
  [hero.Power]: ['fist', 'red'],
  [hero.Enthusiasm]: ['flame', 'orange'],
  [hero.Affinity]: ['face', 'green'],
  [hero.ServiceMoveSpeed]: ['boot', 'teal'],
  [hero.ServiceSpeed]: ['clock', 'blue'],
  [hero.Hp]: ['heart', 'green'],
  [hero.Attack]: ['sword', 'red'],
  [hero.CritDamage]: ['burst', 'orange'],
  [hero.MoveSpeed]: ['boot', 'teal'],
  [hero.DamageReductionValue]: ['shield', 'blue'],
  [hero.HpRate]: ['heart', 'teal'],
  [hero.AttackRate]: ['sword', 'orange'],
  [hero.CritRate]: ['burst', 'gold'],
  [hero.CritDamageRate]: ['burst', 'red'],
  [hero.AttackSpeed]: ['clock', 'purple'],
  [hero.DamageReductionRate]: ['shield', 'teal'],
  [hero.Manage]: ['coin', 'gold'],
  [hero.Accredit]: ['house', 'orange'],
};
/**
 * These get a small third picture besides the two that every entry of HERO has. Each must have a
 * row in HERO, since the sign is looked up there and the type of that table, keyed by any number,
 * won't report a gap.
 */
const WORK = [hero.Sensibility, hero.Wise, hero.Power, hero.Enthusiasm, hero.Affinity];

const talent = E_TalentSkill;
/**
 * Talents get the coloured disc and no white version, so here entries with the same sign depend on
 * their paint to be told apart.
 */
const TALENTS: Readonly<Record<number, Sign>> = {
  [talent.KTQX]: ['cards', 'gold'],
  [talent.CXEC]: ['cards', 'blue'],
  [talent.SDBF]: ['boot', 'teal'],
  [talent.SMKC]: ['battery', 'green'],
  [talent.BLSH]: ['burst', 'red'],
  [talent.SMZQ]: ['heart', 'green'],
  [talent.JYZX]: ['book', 'orange'],
  [talent.SSHZ]: ['shield', 'gold'],
  [talent.LCNY]: ['flame', 'orange'],
  [talent.SSYJ]: ['fist', 'purple'],
  [talent.WYYY]: ['magnet', 'red'],
  [talent.JZSC]: ['star', 'gold'],
  [talent.SY]: ['heart', 'pink'],
  [talent.GFSG]: ['sword', 'purple'],
  [talent.YXQH]: ['people', 'red'],
  [talent.SMYQ]: ['heart', 'teal'],
  [talent.FLJJ]: ['battery', 'blue'],
};
/** By the effect of the work skill, from the first one on. */
const JOBS: readonly Sign[] = [
  ['coin', 'gold'],
  ['star', 'purple'],
  ['house', 'orange'],
  ['people', 'pink'],
  ['magnet', 'red'],
  ['tools', 'teal'],
  ['coin', 'orange'],
  ['people', 'green'],
  ['fist', 'red'],
  ['heart', 'green'],
  ['cards', 'purple'],
  ['star', 'gold'],
  ['medal', 'gold'],
  ['star', 'orange'],
  ['boot', 'teal'],
  ['clock', 'blue'],
  ['coin', 'blue'],
  ['coin', 'green'],
  ['house', 'purple'],
  ['people', 'teal'],
  ['book', 'orange'],
  ['house', 'gold'],
  ['house', 'green'],
];

/**
 * The paint is ignored and no gradient is needed. The outline of 3 at full size comes close to
 * that on a disc, where 5 is scaled by .625 to 3.125.
 */
const alone = ([sign]: Sign): string => svg(64, 64, [], shape('#fff', '#5a2f2f', SIGNS[sign], 3));

/** On a disc of its colour. */
function disc([sign, paint]: Sign, size = 64): string {
  const line = PAINTS[paint][2];
  // At .625 the sign takes 40 of the 64, and moving it by 12 leaves the same margin on each side.
  // The fill refers to the gradient of the paint that is handed to svg below.
  const body = `<circle cx="32" cy="32" r="29" fill="url(#a)" stroke="${line}" stroke-width="4"/><g transform="translate(12 12) scale(.625)">${shape('#fff', line, SIGNS[sign], 5)}</g>`;
  // The body is always laid out in units of 64 and scaled as a whole, outlines included: by .75
  // for 48, 1.5 for 96 and 1.875 for 120. At 64 the extra group is left out.
  return svg(size, size, [paint], size === 64 ? body : `<g transform="scale(${size / 64})">${body}</g>`);
}

/**
 * Gathers the pictures of all tables into one record, keyed by folder and name without an
 * extension. A key that occurs twice would silently keep the later picture.
 */
export function attributeIcons(): Record<string, string> {
  const found: Record<string, string> = {};
  // The const assertion keeps each pair a tuple, so folder is typed as a string and signs as a
  // table rather than both as either.
  for (const [folder, signs] of [
    ['player_attr', PLAYER],
    ['hero_attr', HERO],
  ] as const)
    for (const [id, sign] of Object.entries(signs)) {
      found[`${folder}/${id}`] = disc(sign);
      found[`${folder}/${id}_white`] = alone(sign);
    }
  // Drawn from the same row as the larger disc, so a change of sign or colour in HERO reaches
  // both.
  for (const id of WORK) found[`job_attr/${id}_icon`] = disc(HERO[id], 48);
  for (const [id, sign] of Object.entries(TALENTS)) found[`talent/${id}`] = disc(sign, 120);
  // Numbers come from the position, starting at 1: the gold coin is job_1 and the green house
  // job_23. A row put in the middle would renumber all after it. The disc is made once and stored
  // under both folders.
  for (const [i, sign] of JOBS.entries()) found[`job_skill/job_${i + 1}`] = found[`customer_skill/job_${i + 1}`] = disc(sign, 96);
  return found;
}
