/*
 * Builds the rows for the skills a player picks up in battle, the order in which they are offered,
 * and the small tables of levels, energy and random bonuses that go with them. A skill's id is its
 * family's base number plus its level, and family() turns a list of levels into such rows;
 * passive() and ofWeapon() wrap it for their own kinds of family. Everything is computed once on
 * import, so the constants and arrow helpers have to stand above the skill list that calls them.
 * The unlock list serves twice: it is a table itself, and the skill table's check reads it through
 * isOffered().
 */
import {
  CDBattleBuff,
  CDBattleEnergy,
  CDBattleLevelup,
  CDBattleSkill,
  CDBattleSkillUnlock,
  CDChapterAuto,
  CDExpCreate,
  CDHeroRandPro,
  CDRandPlayerPro,
} from '../../src/data/excel';
import {
  E_BattleSkillEffectType,
  E_BattleType,
  E_HeroAttrType,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_WeaponType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { bossOf, smallLevel } from './chapter';

/** The families that fight by themselves. */
const isActive = (belong: number): boolean => (belong >= 30000 && belong <= 120000) || (belong >= 250000 && belong <= 300000);

/** What a card says of a level, and the level's parameters. */
type Level = readonly [skillDesc: string, ...param: number[]];
/** The sixth level has a name of its own, and another family has to be complete, too. */
type Breakthrough = readonly [skillName: string, partner: number, ...Level];

/** Three lines of a card. */
const LONGEST_DESC = 26;

/**
 * Shares are counted in ten-thousandths, so 10000 is the whole: 2000 gives 20% and 150 gives 1.5%.
 */
const percent = (share: number): string => `${share / 100}%`;
/**
 * Takes milliseconds and keeps fractions: 3000 gives 3秒, 2800 gives 2.8秒.
 */
const seconds = (ms: number): string => `${ms / 1000}秒`;

/**
 * The place in the list decides the level, so inserting or swapping entries changes the ids that
 * other families, the unlock list and prevSkill point to. A family with a top entry needs exactly
 * five levels before it, because the sixth takes a fixed place and asks for the fifth.
 */
function family(belong: number, skillName: string, levels: readonly Level[], top?: Breakthrough) {
  // One type holds for the whole family, its sixth level included. The base number alone decides
  // it: 120000 is still active, 130000 is passive, and the weapon families from 1000000 on are
  // passive, too.
  const effectType = isActive(belong) ? E_BattleSkillEffectType.Active : E_BattleSkillEffectType.Passive;
  // The index counts from zero and the ids from one: the third entry of family 30000 becomes
  // 30003. Whatever follows the text in a level becomes param, in the same order, so the places of
  // the numbers matter.
  const row = ([skillDesc, ...param]: Level, i: number) => ({ id: belong + i + 1, skillName, skillDesc, param, effectType });
  // Without a breakthrough the family simply ends with its last listed level, as those of
  // passive() and ofWeapon() do.
  if (!top) return levels.map(row);
  // What remains after the name and the partner has the shape of an ordinary level, so row() can
  // take it as it is.
  const [name, partner, ...level] = top;
  // Index 5 makes the id end in 6. The new name must come after the spread, or the family's name
  // would win. For family 30000 with partner 160000 this gives row 30006, which asks for 30005 and
  // 160005; so the partner needs a fifth level as well.
  return [...levels.map(row), { ...row(level, 5), skillName: name, prevSkill: [belong + 5, partner + 5], promoteRate: 10000 }];
}

/** Each step up to the fifth brings one more of the family's objects, and power. */
const oneMore = (things: string): Level[] =>
  [2000, 2000, 2000, 3000].map((power) => [`${things}+1，伤害+${percent(power)}攻击力`, 1, power]);

/**
 * The text and param share the same two numbers: freeReleases(3, 1) promises one free release
 * after three and stores [3, 1].
 */
const freeReleases = (needed: number, free: number): Level => [`格斗家每施放${needed}次技能，免费再放${free}次`, needed, free];

/** One number that grows with the level. */
const passive = (belong: number, name: string, desc: string, step: number) =>
  family(
    belong,
    name,
    gapless(5, (level) => [`${desc}${percent(step * level)}`, step * level]),
  );

/** The family that only the owner of a weapon is offered. What stands behind a star comes only with that star of the weapon. */
const ofWeapon = (weapon: E_WeaponType, name: string, levels: readonly Level[]) =>
  family(100000 * (10 + (weapon % 1000)), name, levels).map((row) => ({ ...row, prevWeapon: weapon }));

/**
 * The list mixes whole families with one single row, 10301, and flat() makes one level of both.
 * That row stands outside the count of its family's levels: it hangs on 10005 through prevSkill
 * and belongs to one hero. In family 20000 likewise only the sixth level is bound to a hero; the
 * first five carry 0.
 */
const skills = [
  family(
    10000,
    '自我恢复',
    gapless(5, (level) => [`馆长每5秒恢复${percent(100 + level * 50)}生命`, 100 + level * 50]),
  ),
  {
    id: 10301,
    skillName: '圣光降临',
    skillDesc: '雅典娜获得治疗同伴、灼烧敌人的圣光',
    param: [600, 500, 100],
    effectType: E_BattleSkillEffectType.Passive,
    prevSkill: [10005],
    exclusiveHero: E_HeroConfigId.YaDianNa,
  },
  family(
    20000,
    '连绵不绝',
    [freeReleases(3, 1), freeReleases(2, 1), freeReleases(2, 2), freeReleases(1, 1), freeReleases(1, 2)],
    ['横扫千军', 10000, '孙悟空的长棍横扫四周'],
  ).map((row) => ({ ...row, exclusiveHero: row.id === 20006 ? E_HeroConfigId.SunWuKong : 0 })),
  family(
    30000,
    '连环拳套',
    [['朝前方打出一排拳套', 2000, 2, 500, 600, 12000], ...oneMore('拳套')],
    ['爆裂拳套', 160000, '拳套会爆炸，伤害+30%攻击力', 3000, 200, 200],
  ),
  family(
    40000,
    '天降杠铃',
    [['杠铃从天而降，砸向敌人', 2500, 2, 120, 120, 10000], ...oneMore('杠铃')],
    ['泰山压顶', 130000, '杠铃变得巨大，伤害+80%攻击力', 8000, 240, 240],
  ),
  family(
    50000,
    '寒冰射线',
    [['射线贯穿最近的敌人', 2500, 1, 700, 9000], ...oneMore('射线')],
    ['绝对零度', 190000, '射线冻住敌人1.5秒，伤害+80%攻击力', 8000, 1500],
  ),
  family(
    60000,
    '十字斩',
    [['馆长和格斗家各斩向最近的敌人', 2800, 200, 50, 8000], ...gapless(4, (): Level => ['伤害+25%攻击力', 2500])],
    ['十字爆斩', 170000, '十字中心爆开，伤害+60%攻击力', 6000, 200],
  ),
  family(
    70000,
    '闪电锁链',
    [['闪电在敌人之间跳跃', 3000, 1, 3, 9000], ...oneMore('闪电')],
    ['雷霆万钧', 200000, '闪电多跳跃4次，伤害+80%攻击力', 8000, 4],
  ),
  family(
    80000,
    '灼热光环',
    [['光环灼烧身边的敌人', 0, 130, 1000, 3000], ...gapless(4, (step): Level => ['光环扩大，伤害+10%攻击力', 0, 130 + step * 15, 1000])],
    ['烈日光环', 140000, '光环大幅扩大，伤害+30%攻击力', 0, 240, 10000],
  ),
  family(
    90000,
    '火焰足迹',
    [['走过的地方燃起火焰', 3000, 2000], ...gapless(4, (step): Level => ['火焰更持久，伤害+10%攻击力', 1000, 2000 + step * 300])],
    ['燎原之火', 220000, '火焰燃烧4秒，伤害+30%攻击力', 3000, 4000],
  ),
  family(
    100000,
    '雷神之锤',
    [['巨锤在战场上旋转弹跳', 160, 160, 12000, 180], ...gapless(4, (): Level => ['巨锤变大20%，加快10%', 2000, 1000])],
    ['雷神之怒', 180000, '巨锤不断甩出会爆炸的雷球', 1500, 6, 12000, 2000, 180, 600, 160],
  ),
  family(
    110000,
    '燃烧的打火机',
    [
      ['扔出打火机，点燃四周的地面', 4000, 0, 180, 2, 5000, 3000],
      ...gapless(4, (step): Level => {
        // Rounding up adds one at every other step: steps 1 to 4 give 3, 3, 4 and 4.
        const count = 2 + Math.ceil(step / 2);
        // The interval shrinks at each step, from 3800 ms at the first to 3200 at the fourth, so
        // the steps that add no object still bring something. Text and param repeat the same
        // formula and have to be changed together.
        return [`每${seconds(4000 - step * 200)}扔出${count}个，火焰扩大`, 4000 - step * 200, count, 180 + step * 15];
      }),
    ],
    ['一片火海', 210000, '每3秒扔出6个，伤害+40%攻击力', 3000, 6, 9000, 280],
  ),
  family(
    120000,
    '多重射击',
    [
      ['朝前方射出一排穿透敌人的箭', 2500, 3, 500, 10000, 450],
      ...gapless(4, (step): Level => ['箭+1，射得更快，伤害+15%攻击力', 2500 - step * 100, 3 + step, 1500]),
    ],
    ['万箭齐发', 150000, '一次射出12支箭，伤害+50%攻击力', 1800, 12, 5000],
  ),
  passive(130000, '强健体魄', '馆长的生命上限提高', 1000),
  passive(140000, '轻盈步伐', '馆长的移动速度提高', 600),
  passive(150000, '快枪手', '馆长的攻击速度提高', 1000),
  passive(160000, '全力以赴', '馆长和格斗家的攻击力提高', 800),
  passive(170000, '铜皮铁骨', '馆长受到的伤害降低', 500),
  passive(180000, '勤学苦练', '能量球的经验增加', 1000),
  passive(190000, '鹰眼', '馆长和格斗家的暴击率提高', 400),
  passive(200000, '致命一击', '馆长和格斗家的暴击伤害提高', 2000),
  passive(210000, '并肩作战', '格斗家的攻击速度提高', 1000),
  family(
    220000,
    '气息调匀',
    // Heroes gain energy in tens: less saves them no attack.
    [30, 18, 11, 7, 5].map((time): Level => [`格斗家每${time}秒恢复10点能量`, time * 1000, 10]),
  ),
  family(
    230000,
    '撕裂伤口',
    gapless(5, (level) => {
      // Runs from 1300 and 3000 ms at level 1 to 2500 and 5000 ms at level 5.
      const [chance, time] = [1000 + level * 300, 2500 + level * 500];
      // Both values go into the text and into param, so the card cannot promise anything else than
      // the row holds: level 1 reads 13% and 3秒.
      return [`普通攻击有${percent(chance)}的机会让敌人流血${seconds(time)}`, chance, time, 1000, 3000];
    }),
  ),
  family(
    240000,
    '冰冻之触',
    gapless(5, (level) => {
      // Level 1 has 500 and 1000 ms, shown as 5% and 1秒; level 5 has 900 and 1800 ms, shown as 9%
      // and 1.8秒.
      const [chance, time] = [400 + level * 100, 800 + level * 200];
      return [`普通攻击有${percent(chance)}的机会冻住敌人${seconds(time)}`, chance, time];
    }),
  ),
  family(
    250000,
    '聚怪火锅',
    [
      ['火锅把敌人吸到一起，然后爆开', 6000, 600, 1, 120, 320, 2500, 15000, 200, 120],
      ['吸引范围变为2倍，伤害+30%攻击力', 2, 18000, 120],
      ['火锅+1，伤害+30%攻击力', 2, 21000, 120],
      ['吸引范围变为3倍，伤害+30%攻击力', 3, 24000, 120],
      ['吸引范围变为4倍，伤害+60%攻击力', 4, 30000, 120],
    ],
    ['麻辣火锅', 230000, '火锅爆开时溅出6团火球', 6, 90, 6000, 400],
  ),
  family(
    260000,
    '飞旋刀刃',
    [['刀刃绕着馆长旋转', 6000, 120, 2, 26, 4000, 180, 720, 6000], ...oneMore('刀刃')],
    ['刀刃风暴', 20000, '刀刃+3，伤害+40%攻击力', 4000, 3],
  ),
  family(
    270000,
    '激光绳索',
    [['走过的路上拉起激光', 700, 3, 2500, 500, 24, 4000], ...oneMore('激光')],
    ['激光罗网', 190000, '激光+2，伤害+40%攻击力', 4000, 2],
  ),
  family(
    280000,
    '弹弹球',
    [
      ['弹球在敌人之间跳跃，并减慢他们', 3000, 1, 300, 3000, 2000, 9000, 600, 6000, 5000],
      ...gapless(4, (step): Level => {
        // Gives 2, 2, 3 and 3 for the four steps, while the interval falls from 2850 to 2400 ms.
        const count = 1 + Math.ceil(step / 2);
        // The last number is a running total on the first level's 9000, 10500 at step 1 and 15000
        // at step 4, unlike oneMore(), whose levels list just what they add.
        return [`每次抛出${count}个，抛得更勤，伤害+15%攻击力`, 3000 - step * 150, count, 9000 + step * 1500];
      }),
    ],
    ['超级弹力球', 240000, '弹球跳得更快，伤害+50%攻击力', 900, 20000],
  ),
  family(
    290000,
    '神秘石像',
    [['攻击石像，它会朝四周投掷石块', 9000, 7000, 3, 360, 9000], ...oneMore('石块')],
    ['远古石像', 160000, '石块+4，伤害+90%攻击力', 9000, 4],
  ),
  family(
    300000,
    '炸弹人',
    [
      ['炸弹人守在身边，敌人靠近就爆炸', 8000, 1, 200, 15000],
      ['伤害+50%攻击力', 1, 20000, 500],
      ['每次来2批，伤害+10%攻击力', 2, 21000],
      ['伤害+30%攻击力', 2, 24000],
      ['每次来3批，伤害+30%攻击力', 3, 27000],
    ],
    ['超级炸弹人', 170000, '爆炸范围扩大，伤害+130%攻击力', 320, 40000],
  ),
  ofWeapon(E_WeaponType.HeiJingQuanBi, '黑晶乱舞', [
    ['攻击后朝四周追加2道拳劲', 2, 120],
    ['拳劲扩大20%；7星：再追加1道', 2000, 3, 1, 100],
    ['拳劲伤害+20%', 3200],
    ['拳劲扩大24%；8星：再追加1道', 2400, 4, 1, 80],
    ['再追加2道拳劲；9星：扩大20%', 2, 5, 2000],
  ]),
  ofWeapon(E_WeaponType.PaoPaoQiang, '泡泡连射', [
    ['每次多射出1个泡泡', 1, 20],
    ['泡泡伤害+20%；7星：泡泡+1', 2000, 3, 1, 20],
    ['爆开的范围扩大21%', 2100],
    ['爆开的范围扩大25%；8星：泡泡+1', 2500, 4, 1, 20],
    ['每次攻击多射一轮；9星：伤害+30%', 250, 1, 5, 3000],
  ]),
  ofWeapon(E_WeaponType.HeiDongMoDaoShu, '黑洞连环', [
    ['攻击后追加1个小黑洞', 1, 300],
    ['黑洞伤害+20%；7星：再追加1个', 2000, 3, 1, 250],
    ['黑洞扩大21%', 2100],
    ['黑洞伤害+25%；8星：再追加1个', 2500, 4, 1, 200],
    ['再追加1个黑洞；9星：攻击更快', 1, 180, 5, 1000],
  ]),
  ofWeapon(E_WeaponType.BingShuangZhiJian, '寒霜剑舞', [
    ['剑加长15%', 1500],
    ['多旋转0.1秒；7星：再多0.1秒', 100, 3, 100],
    ['剑加长15%', 1500],
    ['多旋转0.1秒；8星：再多0.1秒', 100, 4, 100],
    ['剑加长20%；9星：伤害+30%', 2000, 5, 3000],
  ]),
  ofWeapon(E_WeaponType.MoYinQin, '魔音合奏', [
    ['音符排成整齐的一圈，伤害+20%', 2000],
    ['音符+2；7星：再+1', 2, 3, 1],
    ['音符伤害+25%', 2500],
    ['音符+2；8星：再+2', 2, 4, 2],
    ['弹得更快；9星：音符多穿透1个敌人', 800, 5, 1],
  ]),
].flat();

/**
 * Takes the family's short number, not its base: 3 stands for 30000 and gives 30001.
 */
const firstLevel = (family: number): number => family * 10_000 + 1;

/**
 * Which families are offered from the start, and which ones join when a chapter's boss is beaten: only that victory has a page to tell
 * of them, with places for eleven. Behind the last row all are offered. Those of weapons come with the weapon.
 */
const UNLOCKS = [
  { id: 1, needChapterId: smallLevel(1, 1), unlockSkill: [3, 4, 5, 13, 15, 16, 17, 19, 20].map(firstLevel) },
  { id: 2, needChapterId: bossOf(1), unlockSkill: [1, 7, 8, 9, 10, 12, 14, 18, 21, 22, 23].map(firstLevel) },
  { id: 3, needChapterId: bossOf(2), unlockSkill: [2, 6, 11, 24, 25, 26, 27, 28, 29, 30].map(firstLevel) },
];
/**
 * Meant for first levels, as the unlock list names no others; a higher level of an ordinary family
 * would come out as false. Weapon families lie above a million and pass without being listed.
 */
const isOffered = (id: number): boolean => id > 1_000_000 || UNLOCKS.some(({ unlockSkill }) => unlockSkill.includes(id));

/**
 * Some rules here live in the numbers alone. The experience for a level is 40 + 5 * level * (level
 * + 3), so 60 at level 1 and 90 at level 2; passive skills weigh half as much as active ones on
 * those two levels and the same from the third on. In each row of CDExpCreate the chances add up
 * to 10000, which no check here enforces, so raising one means lowering another.
 */
export default [
  rows(CDBattleSkill, skills, {
    refers: { prevSkill: CDBattleSkill },
    // Yields a message for a bad row and false for a good one; the first rule broken is the one
    // reported.
    check({ id, skillDesc }, all) {
      // Digits, signs and punctuation count like any other character; a text of exactly 26 still
      // passes.
      if (skillDesc.length > LONGEST_DESC) return 'the text is too long for a card';
      // Only ids ending in 0001 are tested, so a new family without a weapon has to be entered in
      // UNLOCKS as well.
      if (id % 10000 === 1 && !isOffered(id)) return 'no stage offers this family';
      // Looks at levels 2 to 6: 30004 needs 30003, and a sixth level needs its own fifth. Row
      // 10301 leaves 301 here and is therefore exempt. The partner's level is covered by the
      // reference on prevSkill instead.
      return id % 10000 > 1 && id % 10000 < 7 && !all.some((row) => row.id === id - 1) && 'the level before is missing';
    },
  }),
  rows(CDBattleSkillUnlock, UNLOCKS, { refers: { needChapterId: CDChapterAuto, unlockSkill: CDBattleSkill } }),
  rows(
    CDBattleLevelup,
    gapless(60, (level) => ({ level, exp: 40 + level * (level + 3) * 5, activeWeight: 100, passivityWeight: level < 3 ? 50 : 100 })),
    { gapless: ['level'] },
  ),
  rows(
    CDBattleEnergy,
    [
      { type: 1, exp: 10 },
      { type: 2, exp: 50 },
      { type: 3, exp: 200 },
      { type: 4, exp: 1000 },
      { type: 99, exp: 10000 },
    ],
    {
      needs: [1, 2, 3],
      // Compares with every lower type, not just the neighbour, so the jump from 4 to 99 and the
      // order of the rows do not matter. Equal values fail, too.
      check: ({ type, exp }, all) => all.some((row) => row.type < type && row.exp >= exp) && 'not worth more than a lower type',
    },
  ),
  rows(
    CDExpCreate,
    [
      { id: 1, time: 4000, warLevel: 5, exp1Prob: 10000 },
      { id: 2, time: 5000, warLevel: 15, exp1Prob: 7000, exp2Prob: 3000 },
      { id: 3, time: 6000, warLevel: 255, exp1Prob: 4000, exp2Prob: 4500, exp3Prob: 1500 },
    ],
    { gapless: ['id'] },
  ),
  rows(
    CDBattleBuff,
    [E_BattleType.Arena, E_BattleType.TimeExtreme, E_BattleType.BattleKing].map((battleType) => ({
      battleType,
      randWeapon: 2,
      randHero: 4,
    })),
  ),
  rows(CDHeroRandPro, [
    { id: 1, addHeroPro: E_HeroAttrType.AttackRate, addHeroNum: 1000, weight: 100 },
    { id: 2, addHeroPro: E_HeroAttrType.AttackRate, addHeroNum: 1500, weight: 100 },
    { id: 3, addHeroPro: E_HeroAttrType.AttackRate, addHeroNum: 2000, weight: 50 },
  ]),
  rows(CDRandPlayerPro, [
    { id: 1, addPlayerPro: E_PlayerPropertyId.AttackPercentage, addPlayerNum: 1000, weight: 100 },
    { id: 2, addPlayerPro: E_PlayerPropertyId.HealthPercentage, addPlayerNum: 1500, weight: 100 },
  ]),
];
