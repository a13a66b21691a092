/*
 * Generates the tables for hero equipment: the pieces, their suits, levels and skills, and the
 * costs and odds of improving them. Nearly everything is derived from QUALITIES, whose numbers
 * serve both as part of the ids and as factors for amounts and prices. From purple on pieces
 * belong to suits and have skills, and there color - 2 is the step by which values grow, 1 for
 * purple. A new quality therefore extends most tables by itself.
 */
import {
  CDEquipBasic,
  CDEquipLevel,
  CDEquipPoint,
  CDEquipQuality,
  CDEquipQuench,
  CDEquipRandomSkill,
  CDRecastExpend,
  CDRecastRate,
  CDSuitPro,
  CDSynthesis,
  CDVicePro,
} from '../../src/data/excel';
import {
  E_AttrAddType,
  E_HeroAttrType,
  E_HeroCamp,
  E_HeroEquipPart,
  E_HeroEquipQuality,
  E_PlayerPropertyId,
  E_ResId,
  E_WeaponType,
  EquipPartDefName,
  getAllHeroEquipQuality,
  HeroEquipQualityDesc,
  SKILL_GROWTH,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { REWARDS, rewards } from './rewards';

const { Weapon, Ornament, Coat, Pants } = E_HeroEquipPart;
/**
 * The order assigns the skills, as kind i goes to PARTS[i % 4]; moving a part here moves its
 * skills.
 */
const PARTS = [Weapon, Ornament, Coat, Pants];
const { Hero } = E_AttrAddType;
const { Attack, Hp, CritDamage, DamageReductionValue, HpRate, AttackRate } = E_HeroAttrType;
const QUALITIES = getAllHeroEquipQuality();

/** Whom the main attribute of a part benefits, which one it is, and its amount for each step of quality. */
const MAIN = {
  [Weapon]: [Hero, Attack, 20],
  [Ornament]: [Hero, CritDamage, 30],
  [Coat]: [Hero, Hp, 200],
  [Pants]: [Hero, DamageReductionValue, 30],
} as const;

/** From purple on each camp has suits of its own. */
const SUITS = [
  { camp: E_HeroCamp.Fighter, name: '铁血', addType: Hero, proId: [Attack, AttackRate], proNum: [200, 1000] },
  { camp: E_HeroCamp.Exorcist, name: '清风', addType: Hero, proId: [CritDamage, AttackRate], proNum: [300, 800] },
  { camp: E_HeroCamp.Magician, name: '星辰', addType: Hero, proId: [Hp, HpRate], proNum: [2000, 1000] },
];

/**
 * Quality 3 and camp 2 give 32. Both the pieces and CDSuitPro call this, which keeps the reference
 * between them intact; camps have to stay below 10.
 */
const suitId = (color: number, camp: number): number => color * 10 + camp;

/**
 * Below purple there is one plain set of four pieces for each quality, with camp 0; from purple on
 * there are twelve, four for each suit.
 */
const equipment = QUALITIES.flatMap((color) =>
  (color < E_HeroEquipQuality.Purple ? [{ camp: 0, name: '武馆' }] : SUITS).flatMap(({ camp, name }) =>
    PARTS.map((part) => {
      // A part that is added to PARTS needs an entry in MAIN as well: the cast hides a missing one
      // from the compiler, and taking undefined apart would throw.
      const [proType, proId, base] = MAIN[part as keyof typeof MAIN];
      // One digit each for camp and part: quality 3, camp 2, part 4 is 324. The plain set of the
      // lowest quality comes to 101 to 104, which the table demands below.
      const id = color * 100 + camp * 10 + part;
      // Camp 0 makes suit 0 as well, so plain pieces have none. A weapon of quality 3 gets 20 * 3
      // = 60 attack, three words and one skill; words stop at four, while skills go on growing by
      // one for each quality.
      return {
        id,
        color,
        part,
        camp,
        suit: camp && suitId(color, camp),
        icon: id,
        name: `${name}${EquipPartDefName[part]}`,
        proType,
        proId,
        proNum: base * color,
        wordsNum: Math.min(color, 4),
        skillNum: Math.max(0, color - 2),
        text: `${HeroEquipQualityDesc[color]}色${EquipPartDefName[part]}，${camp ? `${name}套装的一件` : '结实耐用'}。`,
      };
    }),
  ),
);

/** The kinds of passive skills in order: what they say, and their parameters in purple. What grows with the quality is marked. */
const grows = (amount: number) => (step: number) => amount * step;
/**
 * The position decides the kind, the part and the id, so new skills belong at the end; one in
 * between would no longer match SKILL_GROWTH. A number between & signs in the text is the index of
 * a parameter, counted from 0. Shares are parts of 10000: the energy skill starts with 1500 + 500
 * = 2000, which is 20 percent. With grows(200), step 2 gives 400, while plain numbers stay the
 * same in all qualities.
 */
const SKILLS: readonly (readonly [name: string, text: string, ...param: (number | ((step: number) => number))[]])[] = [
  ['馆长之力', '馆长攻击提高&1&%，全队共最多&3&%', E_PlayerPropertyId.AttackPercentage, grows(200), 20, grows(1000)],
  ['刀法精通', '使用朴刀时，馆长攻击提高&1&%', E_WeaponType.PoDao, grows(500), 50],
  ['拳劲延伸', '使用黑晶拳臂时，攻击距离提高&1&%，全队共最多&3&%', E_WeaponType.HeiJingQuanBi, grows(500), 50, grows(2000)],
  ['强攻', '攻击提高&0&%', grows(500), 50],
  // Heroes gain energy in tens, and those who fight close need 50: less than a fifth would save them no attack.
  ['蓄势', '技能所需能量降低&0&%，累计最多80%', (step) => 1500 + 500 * step, 30],
  ['长臂', '攻击范围提高&0&%', grows(500), 50],
  ['回春', '治疗效果提高&0&%', grows(500), 50],
  ['越战越勇', '每击败&0&名敌人，攻击提高&1&%，最多&3&%', 10, grows(100), 10, grows(1000)],
  ['饮血', '每击败&0&名敌人，为馆长恢复&1&%生命', 20, grows(100), 1000, 10],
  ['破绽', '每击败&0&名敌人，暴击率提高&1&%，最多&3&%', 10, grows(50), 5, grows(500)],
  ['威慑', '释放技能时，附近敌人攻击降低&1&%', 400, grows(1000), 3000, 100],
  ['迟缓', '释放技能时，附近敌人攻击速度降低&1&%', 400, grows(500), 3000, 50],
  ['鼓舞', '释放技能时，为一名格斗家补充&0&点能量', grows(5), 10000, 1],
  ['怒火', '每损失&0&%生命，攻击提高&1&%', 1000, grows(200), 20],
  ['绝境', '每损失&0&%生命，暴击率提高&1&%', 1000, grows(100), 10],
];

/** Attributes that are drawn at random, with the highest value. */
const RANDOM = [
  [Hero, Attack, 100],
  [Hero, Hp, 1000],
  [Hero, CritDamage, 200],
  [Hero, DamageReductionValue, 200],
] as const;

/**
 * A quality has ten times its number in levels, and level 1 is free and adds nothing. Level 4 in
 * quality 3 costs 4 * 3 * 500 = 6000 coins and 12 iron. The chance of quenching falls from 10000
 * by 500 a level and stays at 2000 from level 17 on. Recasting costs 10, 20, 40 or 80 iron for 0
 * to 3 locks. Synthesis leaves out the lowest quality and starts with a rate of 8000 for quality
 * 2.
 */
export default [
  rows(CDEquipBasic, equipment, { needs: [101, 102, 103, 104], refers: { color: CDEquipQuality, suit: CDSuitPro } }),
  rows(
    CDEquipQuality,
    QUALITIES.map((id) => ({ id, name: HeroEquipQualityDesc[id] })),
    { needs: QUALITIES },
  ),
  rows(
    CDSuitPro,
    QUALITIES.filter((color) => color >= E_HeroEquipQuality.Purple).flatMap((color) =>
      SUITS.map(({ camp, name, addType, proId, proNum }) => ({
        id: suitId(color, camp),
        name: `${name}套装`,
        equipNum: [2, 4],
        addType: [addType, addType],
        proId,
        proNum: proNum.map((num) => num * (color - 2)),
      })),
    ),
    { parallel: [['equipNum', 'addType', 'proId', 'proNum']] },
  ),
  rows(
    CDEquipLevel,
    QUALITIES.flatMap((color) =>
      gapless(color * 10, (level) => ({
        id: color * 1000 + level,
        level,
        color,
        addNum: level === 1 ? 0 : 500,
        expendItem: [E_ResId.Coin, E_ResId.MeteoricIron],
        expendNum: level === 1 ? [0, 0] : [level * color * 500, level * color],
      })),
    ),
    { gapless: ['level:color'], rewards: [[null, 'expendItem', 'expendNum']], refers: { color: CDEquipQuality } },
  ),
  rows(
    CDEquipQuench,
    gapless(20, (level) => ({
      level,
      expendItem: [E_ResId.EnergyCrystals],
      expendNum: [level * 5],
      successRate: Math.max(2000, 10500 - level * 500),
    })),
    { gapless: ['level'], rewards: [[null, 'expendItem', 'expendNum']] },
  ),
  rows(
    CDEquipRandomSkill,
    QUALITIES.filter((color) => color >= E_HeroEquipQuality.Purple).flatMap((color) =>
      SKILLS.map(([name, text, ...param], i) => ({
        id: color * 100 + i + 1,
        part: PARTS[i % 4],
        skillType: i + 1,
        weight: 100,
        name,
        text,
        color,
        param: param.map((one) => (typeof one === 'function' ? one(color - 2) : one)),
      })),
    ),
    {
      check({ skillType, param }) {
        // Holds indexes of parameters, some of them empty. The highest has to lie within param, so
        // an index of 3 asks for four parameters; empty ones count as 0, which still asks for one.
        const growth = SKILL_GROWTH[skillType];
        // Catches a skill added to SKILLS without its growth, before the spread below would fail
        // on undefined.
        if (!growth) return `no skill of kind ${skillType}`;
        // Two of the kinds hand their cap on to the battle without growing against it.
        return Math.max(...growth.map((one) => one ?? 0), [1, 3].includes(skillType) ? 3 : 0) >= param.length && 'too few parameters';
      },
    },
  ),
  rows(
    CDEquipPoint,
    gapless(5, (id) => ({ id, point: id * id * 100, ...rewards([E_ResId.HeroEquipCoupon, id], [E_ResId.Diamond, id * 50]) })),
    {
      rewards: [REWARDS],
      // all[id - 2] is the row before, which relies on the ids starting at 1 in order; the first
      // row has none and is left out. The points are 100, 400, 900, 1600 and 2500, and equal
      // neighbours would be refused too.
      check: ({ id, point }, all) =>
        id > 5 ? 'the sixth would lie outside of the screen' : id > 1 && all[id - 2].point >= point && 'the points must rise',
    },
  ),
  rows(
    CDVicePro,
    PARTS.flatMap((part) =>
      RANDOM.map(([addType, proType, proNum], i) => ({ id: part * 100 + i + 1, part, addType, proType, proNum: proNum * 2, weight: 100 })),
    ),
  ),
  rows(
    CDRecastRate,
    ['D', 'C', 'B', 'A', 'S'].map((label, i) => ({ level: i + 1, proNum: i * 2000 + (i && 1000), weight: 50 - i * 10, label })),
    { needs: [1], gapless: ['level'] },
  ),
  rows(
    CDRecastExpend,
    Array.from({ length: 4 }, (_, lockNum) => ({ lockNum, expendItem: [E_ResId.MeteoricIron], expendNum: [10 * 2 ** lockNum] })),
    { needs: [0], rewards: [[null, 'expendItem', 'expendNum']], places: { expendItem: 1 } },
  ),
  rows(
    CDSynthesis,
    QUALITIES.slice(1).map((color) => ({ color, expendNum: 4, successRate: 12000 - color * 2000, failDestroyNum: 2, failAddRate: 500 })),
    { refers: { color: CDEquipQuality } },
  ),
];
