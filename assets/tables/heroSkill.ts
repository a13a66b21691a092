import { CDHeroSkill } from '../../src/data/excel';
import { E_HeroAttrType, E_HeroConfigId } from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';

/** What a level is about, by the words that tell of it: damage, survival, control, summoned helpers, support. */
const TAGS: readonly (readonly [words: RegExp, tag: number])[] = [
  [/伤害|攻击|重击/, 1],
  [/生命|恢复|护盾|复活/, 2],
  [/冻|晕|睡|减速|吸引/, 3],
  [/召唤/, 4],
  [/全体|能量/, 5],
];

/**
 * The six levels of a hero's special skill: what a level brings, with s1, s2 … for its parameters. Numbers from 1000 on
 * are shown as percentages, so times are written out. Some levels raise an attribute of the hero by their parameter instead of
 * changing the skill.
 */
const hero = (
  heroId: E_HeroConfigId,
  skillName: string,
  levels: [skillDescription: string, ...param: number[]][],
  raises: Readonly<Record<number, E_HeroAttrType>> = {},
) =>
  levels.map(([skillDescription, ...param], i) => ({
    propertyType: raises[i + 1] ?? 0,
    id: heroId * 10000 + i + 1,
    heroId,
    name: skillName,
    skillName,
    skillDescription,
    skillTag: [...TAGS.flatMap(([words, tag]) => (words.test(skillDescription) ? tag : [])), 0],
    param,
  }));

export default [
  rows(
    CDHeroSkill,
    [
      hero(E_HeroConfigId.SunWuKong, '棍扫乾坤', [
        ['挥出长棍重击前方敌人，越打越远', 260, 90, 500, 20, 500, 500],
        ['多挥出s1道棍影', 1],
        ['攻击速度提高s1', 2000],
        ['棍影伤害提高s1', 3000],
        ['挥棍不再消耗生命'],
        ['生命上限提高s1', 3000],
      ]),
      hero(E_HeroConfigId.CaoCao, '震地铁拳', [
        ['重击地面，对周围敌人造成s2的伤害', 220, 25000],
        ['每损失s1生命，铁拳伤害提高s2', 1000, 1000],
        ['铁拳伤害提高s1', 3000],
        ['外围的震荡波造成铁拳s2的伤害', 360, 5000],
        ['铁拳更加沉稳'],
        ['馆长生命低于s1时，每20秒可立即出拳一次', 3000, 20000],
      ]),
      hero(E_HeroConfigId.ChangE, '玉兔来助', [
        ['召唤格斗兔，拥有s1生命和s2攻击', 5000, 5000],
        ['多召唤s1只格斗兔', 1],
        ['格斗兔更加机灵'],
        ['格斗兔倒下时爆炸，造成s2的伤害', 160, 15000],
        ['攻击速度提高s1', 2000],
        ['多召唤s1只格斗兔', 1],
      ]),
      hero(
        E_HeroConfigId.NeZha,
        '风火龙卷',
        [
          ['放出s1道龙卷风，经过的地面持续燃烧', 1, 120, 160, 260, 12000, 0, 80, 500, 2500, 2000],
          ['攻击速度提高s1', 2000],
          ['多放出s1道龙卷风', 1],
          ['攻击力提高s1', 1000],
          ['火焰多燃烧0.5秒', 500],
          ['多放出s1道龙卷风', 1],
        ],
        { 4: E_HeroAttrType.AttackRate },
      ),
    ].flat(),
    { check: ({ heroId }, all) => all.filter((row) => row.heroId === heroId).length !== 6 && 'a hero has six levels' },
  ),
];
