/*
 * Builds two tables from two short lists: what a talent level adds to an attribute and costs, and
 * the skills that appear along the same levels. The list of skills sets the length of both, so one
 * skill more also lengthens the ladder of each attribute. The skill table goes through the whole
 * list once for each skill level, multiplies the parameters by that level and writes the shown
 * text from the results, so that text and effect stay in step.
 */
import { CDItemType, CDPlayerProperty, CDTalentLevel, CDTalentSkill } from '../../src/data/excel';
import { E_PlayerPropertyId, E_ResId, E_TalentSkill } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';

const { Attack, Health, CriticalDamage, DamageReductionValue, CriticalHitValue } = E_PlayerPropertyId;
/** Talent levels from one skill to the next: the three lights before it come on one by one. */
const STEP = 3;
/**
 * Rounds through the whole list: each skill reaches level 1 before the first one reaches level 2.
 */
const SKILL_LEVELS = 3;

/**
 * What a level adds stays the same all the way up; only the price rises, by one key every five
 * levels: 1 at level 5, 2 at level 6, 31 at level 153. Row ids are the attribute * 1000 + level,
 * so the levels must stay below 1000.
 */
const TALENTS: readonly (readonly [talent: E_PlayerPropertyId, name: string, perLevel: number])[] = [
  [Attack, '强攻', 10],
  [Health, '强体', 200],
  [CriticalDamage, '爆发', 100],
  [DamageReductionValue, '坚守', 20],
  [CriticalHitValue, '锐眼', 20],
];

/** What the skill gives at its first level; where `grows` is left out, all of it grows with the level, else this one alone. */
interface Skill {
  readonly kind: E_TalentSkill;
  readonly name: string;
  /**
   * Called with the whole of `param` in its order, after the level has been multiplied in.
   */
  readonly text: (...param: number[]) => string;
  /**
   * Values at skill level 1. A 0 would stay 0 at each level, and the check of the table rejects
   * it.
   */
  readonly param: readonly number[];
  /**
   * A position in `param`, not an amount; 0 is the first parameter and differs from leaving it
   * out.
   */
  readonly grows?: number;
}
/**
 * Rates count in ten-thousandths: 300 gives 3%, 10000 would give 100%.
 */
const percent = (rate: number): string => `${rate / 100}%`;
const seconds = (ms: number): string => `${ms / 1000}秒`;

const SKILLS: readonly Skill[] = [
  { kind: E_TalentSkill.KTQX, name: '开台抢先', param: [1], text: (n) => `战斗开始时获得${n}次技能选择` },
  { kind: E_TalentSkill.SDBF, name: '速度爆发', param: [10], text: (n) => `移动速度+${n}` },
  { kind: E_TalentSkill.CXEC, name: '重选技能', param: [1], text: (n) => `选择技能时可以刷新${n}次` },
  { kind: E_TalentSkill.SMKC, name: '生命快充', param: [1000], text: (n) => `道具的治疗效果提高${percent(n)}` },
  { kind: E_TalentSkill.BLSH, name: '暴力伤害', param: [100], text: (n) => `暴击值+${n}` },
  { kind: E_TalentSkill.SMZQ, name: '生命增强', param: [500], text: (n) => `生命提高${percent(n)}` },
  { kind: E_TalentSkill.JYZX, name: '教育之心', param: [500], text: (n) => `格斗家造成的伤害提高${percent(n)}` },
  { kind: E_TalentSkill.SSHZ, name: '神圣护罩', param: [30, 1], grows: 1, text: (n, hits) => `每${n}秒获得一层护罩，可抵挡${hits}次伤害` },
  {
    kind: E_TalentSkill.LCNY,
    name: '来串鸟翼',
    param: [30, 1],
    grows: 1,
    text: (n, max) => `击败${n}名敌人后，接下来的${max}名会掉落鸡腿`,
  },
  { kind: E_TalentSkill.SSYJ, name: '杀神一击', param: [300, 2], grows: 0, text: (n, by) => `有${percent(n)}的机会造成${by}倍伤害` },
  { kind: E_TalentSkill.WYYY, name: '万有引源', param: [1000], text: (n) => `拾取范围扩大${percent(n)}` },
  { kind: E_TalentSkill.JZSC, name: '加注收成', param: [500], text: (n) => `能量球的经验提高${percent(n)}` },
  { kind: E_TalentSkill.SY, name: '圣愈', param: [200], text: (n) => `每次升级恢复${percent(n)}生命` },
  {
    kind: E_TalentSkill.GFSG,
    name: '功夫神功',
    param: [500, 2],
    grows: 0,
    text: (n, by) => `格斗家普攻有${percent(n)}的机会造成${by}倍伤害`,
  },
  { kind: E_TalentSkill.YXQH, name: '英雄强化', param: [50], text: (n) => `战斗中每升一级，格斗家攻击提高${percent(n)}` },
  {
    kind: E_TalentSkill.SMYQ,
    name: '生命源泉',
    param: [10000, 200],
    grows: 1,
    text: (ms, n) => `每${seconds(ms)}为最虚弱的格斗家恢复${percent(n)}生命`,
  },
  {
    kind: E_TalentSkill.FLJJ,
    name: '法力聚集',
    param: [10000, 1, 10],
    grows: 2,
    // `_heroes` only holds the place of the second parameter. The text says "one" in words, which
    // is true while that parameter is 1 and `grows` points elsewhere.
    text: (ms, _heroes, mp) => `每${seconds(ms)}为一名格斗家补充${mp}点能量`,
  },
];

/**
 * 3 * 3 * 17 = 153, so the last skill of the last round falls exactly on the last talent level.
 */
const LEVELS = STEP * SKILL_LEVELS * SKILLS.length;

export default [
  rows(
    CDTalentLevel,
    TALENTS.flatMap(([propertyType, name, propertyNum]) =>
      gapless(LEVELS, (level) => ({
        id: propertyType * 1000 + level,
        level,
        propertyType,
        propertyNum,
        name,
        text: `每级提升馆长的${name}能力`,
        expendId: E_ResId.BreakthroughKey,
        expendNum: Math.ceil(level / 5),
      })),
    ),
    { gapless: ['level:propertyType'], refers: { propertyType: CDPlayerProperty, expendId: CDItemType } },
  ),
  rows(
    CDTalentSkill,
    gapless(SKILL_LEVELS, (skillLevel) =>
      SKILLS.map(({ kind, name, text, param, grows }, i) => {
        // Counts on through the rounds from 1: the first skill has step 1 in the first round and
        // 17 + 0 + 1 = 18 in the second, where it comes at talent level 54.
        const step = (skillLevel - 1) * SKILLS.length + i + 1;
        // Compared with undefined because 0 is a valid position: [300, 2] with `grows` 0 becomes
        // [900, 2] at level 3, a chance of 9% for double damage instead of a chance of 9% for
        // sixfold.
        const values = param.map((value, at) => (grows === undefined || grows === at ? value * skillLevel : value));
        return {
          id: step,
          level: STEP * step,
          smallType: kind,
          skillLevel,
          param: values,
          itemId: [E_ResId.BreakthroughKey],
          itemNum: [5 * skillLevel],
          unlockSkill: name,
          effectShow: text(...values),
        };
      }),
    ).flat(),
    {
      gapless: ['id', 'skillLevel:smallType'],
      rewards: [[null, 'itemId', 'itemNum']],
      check: ({ param }) => param.includes(0) && 'a parameter of 0 switches the skill off',
    },
  ),
];
