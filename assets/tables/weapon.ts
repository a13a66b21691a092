/*
 * Builds the rows of five weapon tables, nearly all of them out of the list in WEAPONS. Each call
 * of rows takes a table, its rows and the rules they have to keep, such as columns that run in
 * parallel or ids that refer to another table. Row ids are worked out from the weapon's id and a
 * level, step or star, so the factors in them must leave room for the highest of these. The star
 * that brings an effect comes from starOf alone: skill rows take it directly, while star steps and
 * the stars that a resonance needs end at lastStar. One more effect for a weapon therefore changes
 * several tables at once.
 */
import { CDPlayerProperty, CDPlayerWeapon, CDWeaponLevel, CDWeaponResonance, CDWeaponSkill, CDWeaponTopped } from '../../src/data/excel';
import { E_JumpType, E_PlayerPropertyId, E_ResId, E_WeaponType, E_WeaponUnlockType } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { starOf, WEAPONS, type WeaponData } from './weapons';

const { Attack, Health, CriticalHitValue, AttackRange, AttackSpeed } = E_PlayerPropertyId;
/**
 * Levels fill the last three digits of a row's id, so they must stay below 1000.
 */
const LEVELS = 60;
/**
 * Steps from one star to the next. The small star counts from 0 to 4 and starts again at 0 with
 * the next star.
 */
const SMALL_STARS = 5;
/**
 * Added to a weapon's id, it gives the id of the item that its star steps cost. An item has to
 * exist for every weapon in the list.
 */
const PIECE = 29200;
/** From level 15 on batteries decide how fast a weapon grows. With iron alone it would be finished within a week, and they good for nothing. */
const batteries = (level: number): number => Math.round(Math.max(10 * level ** 2, level ** 5 / 300));

/** It brings the last effect. */
const lastStar = ({ id, effects }: WeaponData): number => starOf(id, effects.length);

/** Ads to watch, or where the weapon is to be had. */
const wayTo: Record<E_WeaponUnlockType, number> = {
  [E_WeaponUnlockType.DiamondBuy]: E_JumpType.StoreDiamond,
  [E_WeaponUnlockType.CashBuy]: E_JumpType.DrawWeapon,
  [E_WeaponUnlockType.AdUnlock]: 7,
  [E_WeaponUnlockType.ActivityUnlock]: E_JumpType.FeastWeapon,
};

/**
 * Shared by the level and resonance tables, which spell these columns with a small letter. The
 * other two tables with such columns write PropertyType and PropertyNum and so state their own
 * rules.
 */
const properties = { refers: { propertyType: CDPlayerProperty }, parallel: [['propertyType', 'propertyNum']] } as const;

/**
 * In the weapon rows, what is taken out by name stays out of the spread. The range comes back as
 * attackDistance and again as the AttackRange property, and the skill texts go to the last table.
 * hitBulletNum goes by the place in WEAPONS, 1 and 2 in turn, so reordering that list changes it.
 */
export default [
  rows(
    CDPlayerWeapon,
    WEAPONS.map(({ skillName, effects, improvedSkill, range, ...weapon }, i) => ({
      ...weapon,
      attackDistance: range,
      hitBulletNum: 1 + (i % 2),
      PropertyType: [Attack, Health, AttackRange, AttackSpeed],
      PropertyNum: [10 + weapon.score * 10, 100 + weapon.score * 100, range, weapon.attackSpeed],
      param: [wayTo[weapon.activeCondition]],
    })),
    {
      needs: WEAPONS.map(({ id }) => id),
      known: E_WeaponType,
      refers: { PropertyType: CDPlayerProperty },
      parallel: [['PropertyType', 'PropertyNum']],
    },
  ),
  rows(
    CDWeaponLevel,
    WEAPONS.flatMap(({ id: weaponId, name: weaponName, score }) =>
      gapless(LEVELS, (level) => {
        // True for levels 11, 21, 31, 41 and 51. Level 1 has the same remainder but is where a
        // weapon starts, and it costs nothing.
        const breaks = level % 10 === 1 && level > 1;
        // The two expend lists must stay equally long, hence the same condition in both. Level 14
        // costs 1960 batteries by the square; at 15 the fifth power overtakes it with 2531. Level
        // 11 costs 1210, with 11 iron and 11 crystals. The properties depend on the score and are
        // the same at every level.
        return {
          id: weaponId * 1000 + level,
          level,
          weaponId,
          weaponName,
          expendId: [E_ResId.EnergyShards, E_ResId.MeteoricIron, ...(breaks ? [E_ResId.EnergyCrystals] : [])],
          expendNum: level === 1 ? [0, 0] : [batteries(level), level, ...(breaks ? [level] : [])],
          propertyType: [Attack, Health],
          propertyNum: [score * 3, score * 30],
        };
      }),
    ),
    {
      gapless: ['level:weaponId'],
      refers: { ...properties.refers, weaponId: CDPlayerWeapon },
      parallel: properties.parallel,
      rewards: [[null, 'expendId', 'expendNum']],
      places: { expendId: 3 },
    },
  ),
  rows(
    CDWeaponTopped,
    WEAPONS.flatMap((weapon) =>
      gapless((lastStar(weapon) - 1) * SMALL_STARS + 1, (step) => {
        // The last star has only its first step. A weapon with four effects, other than the fists,
        // ends at star 3 and so has (3 - 1) * 5 + 1 = 11 steps.
        const { id: weaponId, name, score } = weapon;
        // Steps 1 to 5 belong to star 1, and step 6 opens star 2 with small star 0.
        const topperd = 1 + Math.floor((step - 1) / SMALL_STARS);
        // Step 8 is star 2 with small star 2 and costs 20 pieces. Price and properties go by the
        // star, so they are equal for all steps of one star, except that the very first step is
        // free.
        return {
          id: weaponId * 100 + step,
          name,
          weaponId,
          topperd,
          subTopperd: (step - 1) % SMALL_STARS,
          expendId: [weaponId + PIECE],
          expendNum: [step === 1 ? 0 : topperd * 10],
          PropertyType: [Attack, CriticalHitValue],
          PropertyNum: [topperd * score * 10, topperd * 20],
        };
      }),
    ),
    {
      refers: { weaponId: CDPlayerWeapon, PropertyType: CDPlayerProperty },
      parallel: [['PropertyType', 'PropertyNum']],
      rewards: [[null, 'expendId', 'expendNum']],
      check: ({ topperd, subTopperd }, all) =>
        subTopperd > 0 &&
        !all.some((one) => one.topperd === topperd && one.subTopperd === subTopperd - 1) &&
        'a step is missing before this one',
    },
  ),
  rows(
    CDWeaponResonance,
    [
      { name: '刀剑合鸣', weaponId: [E_WeaponType.PoDao, E_WeaponType.BingShuangZhiJian] },
      { name: '黑域共振', weaponId: [E_WeaponType.HeiJingQuanBi, E_WeaponType.HeiDongMoDaoShu] },
      { name: '声光泡影', weaponId: [E_WeaponType.PaoPaoQiang, E_WeaponType.MoYinQin] },
    ].flatMap((group, i) =>
      gapless(10, (resonanceLevel) => ({
        ...group,
        id: (i + 1) * 100 + resonanceLevel,
        type: i + 1,
        resonanceLevel,
        needLevel: resonanceLevel * 5,
        // Some weapons end early.
        needStar: Math.min(Math.ceil(resonanceLevel / 2), ...WEAPONS.filter(({ id }) => group.weaponId.includes(id)).map(lastStar)),
        propertyType: [Attack, Health],
        propertyNum: [resonanceLevel * 20, resonanceLevel * 200],
      })),
    ),
    { gapless: ['resonanceLevel:type'], refers: { ...properties.refers, weaponId: CDPlayerWeapon }, parallel: properties.parallel },
  ),
  rows(
    CDWeaponSkill,
    WEAPONS.flatMap(({ id: weaponId, name, skillName, effects, improvedSkill }) => {
      // The last digit tells the kind of effect.
      const row = (star: number, kind: number, [text, ...param]: (typeof effects)[number]) => ({
        id: weaponId * 100 + star * 10 + kind,
        name,
        weaponId,
        star,
        text,
        param,
      });
      // An improved skill keeps kind 2 but gets star 2, so its id ends in 22 beside the 12 of the
      // active skill. The third effect ends in 23, or 33 for the fists, and does not collide.
      // Kinds have one digit, which allows nine effects.
      return [
        ...effects.map((effect, i) => ({ ...row(starOf(weaponId, i + 1), i + 1, effect), ...(i === 1 ? { type: 1, skillName } : {}) })),
        ...(improvedSkill ? [row(2, 2, improvedSkill)] : []),
      ];
    }),
    {
      refers: { weaponId: CDPlayerWeapon },
      // False lets a row pass, and a text is the complaint. An improved skill passes at star 2
      // because its row has no type.
      check: ({ type, star }) => type === 1 && star > 1 && 'every weapon comes with its active skill',
    },
  ),
];
