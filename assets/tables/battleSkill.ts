import {
  CDBattleBuff,
  CDBattleEnergy,
  CDBattleLevelup,
  CDBattleSkill,
  CDBattleSkillUnlock,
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
import { smallLevel } from './chapter';

/** The families that fight by themselves. */
const isActive = (belong: number): boolean => (belong >= 30000 && belong <= 120000) || belong >= 250000;

/** A family of skills: the parameters of its levels from 1 on. The sixth is the breakthrough, which another family has to join. */
function family(belong: number, skillName: string, skillDesc: string, levels: number[][], partner = 0) {
  return levels.map((param, i) => ({
    ...{
      id: belong + i + 1,
      skillName,
      skillDesc,
      param,
      effectType: isActive(belong) ? E_BattleSkillEffectType.Active : E_BattleSkillEffectType.Passive,
    },
    prevSkill: i >= 5 ? [belong + 5, partner + 5] : [],
    promoteRate: i >= 5 ? 10000 : 0,
  }));
}

/** An active family grows evenly: each step up to the fifth brings one more of its objects, and power. */
const active = (belong: number, name: string, desc: string, partner: number, first: number[], top: number[]) =>
  family(belong, name, desc, [first, [1, 2000], [1, 2000], [1, 2000], [1, 3000], top], partner);

/** A passive family: one number that grows with the level. */
const passive = (belong: number, name: string, desc: string, step: number) =>
  family(
    belong,
    name,
    desc,
    [step, step * 2, step * 3, step * 4, step * 5].map((value) => [value]),
  );

/** The family that only the owner of a weapon is offered. */
const ofWeapon = (weapon: E_WeaponType, name: string, desc: string, levels: number[][]) =>
  family(100000 * (10 + (weapon % 1000)), name, desc, levels).map((row) => ({ ...row, prevWeapon: weapon }));

const support = (belong: number, name: string, desc: string, param: (level: number) => number[]) =>
  family(belong, name, desc, gapless(5, param));

const skills = [
  support(10000, '自我恢复', '馆长定时恢复生命', (level) => [100 + level * 50]),
  {
    ...{ id: 10301, skillName: '圣光降临', skillDesc: '雅典娜获得治疗同伴、灼烧敌人的圣光', param: [600, 500, 100] },
    ...{ effectType: E_BattleSkillEffectType.Passive, prevSkill: [10005], exclusiveHero: E_HeroConfigId.YaDianNa },
  },
  family(20000, '连绵不绝', '格斗家每释放几次特技，便可免费再释放一次', [[5, 1], [4, 1], [4, 2], [3, 1], [3, 2], []], 10000),
  active(30000, '连环拳套', '朝前方打出一排拳套', 160000, [2000, 2, 500, 600, 8000], [8000, 200, 200]),
  active(40000, '天降杠铃', '杠铃从天而降，砸向敌人', 130000, [2500, 2, 120, 120, 10000], [8000, 240, 240]),
  active(50000, '寒冰射线', '射线贯穿最近的敌人', 190000, [2500, 1, 700, 9000], [8000, 1500]),
  family(60000, '十字斩', '斩出十字，劈向最近的敌人', [[2800, 200, 50, 8000], ...gapless(4, () => [2500]), [6000, 200]], 170000),
  active(70000, '闪电锁链', '闪电在敌人之间跳跃', 200000, [3000, 1, 3, 9000], [8000, 4]),
  family(
    80000,
    '灼热光环',
    '光环灼烧身边的敌人',
    [[0, 130, 1000, 3000], ...gapless(4, (step) => [0, 130 + step * 15, 1000]), [0, 240, 10000]],
    140000,
  ),
  family(90000, '火焰足迹', '走过的地方燃起火焰', [[2000, 2000], ...gapless(4, (step) => [700, 2000 + step * 300]), [2000, 4000]], 220000),
  family(
    100000,
    '雷神之锤',
    '巨锤在战场上旋转弹跳',
    [[130, 130, 12000, 180], ...gapless(4, () => [1500, 1000]), [4000, 6, 8000, 2000, 180, 600, 160]],
    180000,
  ),
  family(
    110000,
    '燃烧的打火机',
    '扔出打火机，点燃四周的地面',
    [
      [4000, 0, 120, 2, 5000, 3000],
      ...gapless(4, (step) => [4000 - step * 200, 2 + Math.ceil(step / 2), 120 + step * 10]),
      [3000, 6, 9000, 200],
    ],
    210000,
  ),
  family(
    120000,
    '多重射击',
    '朝前方射出一排穿透敌人的箭',
    [[2500, 3, 500, 10000, 450], ...gapless(4, (step) => [2500 - step * 100, 3 + step, 1500]), [1800, 12, 5000]],
    150000,
  ),
  passive(130000, '强健体魄', '馆长的生命上限提高', 1000),
  passive(140000, '轻盈步伐', '馆长的移动速度提高', 600),
  passive(150000, '快枪手', '馆长的攻击速度提高', 1000),
  passive(160000, '全力以赴', '馆长和格斗家的攻击力提高', 800),
  passive(170000, '铜皮铁骨', '馆长受到的伤害降低', 500),
  passive(180000, '勤学苦练', '获得的能量增加', 1000),
  passive(190000, '鹰眼', '馆长和格斗家的暴击率提高', 400),
  passive(200000, '致命一击', '馆长和格斗家的暴击伤害提高', 2000),
  passive(210000, '并肩作战', '格斗家的攻击速度提高', 1000),
  family(
    220000,
    '气息调匀',
    '格斗家定时恢复能量',
    gapless(5, (level) => [6000 - level * 600, level + 1]),
  ),
  support(230000, '撕裂伤口', '普通攻击有机会让敌人流血', (level) => [1000 + level * 300, 2500 + level * 500, 1000, 3000]),
  support(240000, '冰冻之触', '普通攻击有机会冻住敌人', (level) => [400 + level * 100, 800 + level * 200]),
  family(
    250000,
    '聚怪火锅',
    '火锅把敌人吸到一起，然后爆开',
    [
      [6000, 600, 1, 120, 320, 2500, 15000, 200, 120],
      [2, 18000, 120],
      [2, 21000, 120],
      [3, 24000, 120],
      [4, 30000, 120],
      [6, 90, 6000, 400],
    ],
    230000,
  ),
  active(260000, '飞旋刀刃', '刀刃绕着馆长旋转', 20000, [6000, 120, 2, 26, 4000, 180, 720, 8000], [8000, 3]),
  active(270000, '激光绳索', '走过的路上拉起激光', 190000, [700, 3, 2500, 500, 24, 4000], [4000, 2]),
  family(
    280000,
    '弹弹球',
    '弹球在敌人之间跳跃，并减慢他们',
    [
      [3000, 1, 300, 3000, 2000, 9000, 600, 6000, 5000],
      ...gapless(4, (step) => [3000 - step * 150, 1 + Math.ceil(step / 2), 9000 + step * 1500]),
      [900, 20000],
    ],
    240000,
  ),
  active(290000, '神秘石像', '攻击石像，它会朝四周投掷石块', 160000, [9000, 7000, 3, 360, 9000], [9000, 4]),
  family(
    300000,
    '炸弹人',
    '炸弹人守在身边，敌人靠近就爆炸',
    [
      [8000, 1, 200, 15000],
      [1, 20000, 500],
      [2, 21000],
      [2, 24000],
      [3, 27000],
      [320, 40000],
    ],
    170000,
  ),
  ofWeapon(E_WeaponType.HeiJingQuanBi, '黑晶乱舞', '攻击后朝四周追加拳劲', [
    [2, 120],
    [2000, 3, 1, 100],
    [2000],
    [2400, 4, 1, 80],
    [2, 5, 2000],
  ]),
  ofWeapon(E_WeaponType.PaoPaoQiang, '泡泡连射', '每次射出更多泡泡', [
    [1, 20],
    [2000, 3, 1, 20],
    [2100],
    [2500, 4, 1, 20],
    [250, 1, 5, 3000],
  ]),
  ofWeapon(E_WeaponType.HeiDongMoDaoShu, '黑洞连环', '攻击后追加小黑洞', [
    [1, 300],
    [2000, 3, 1, 250],
    [2100],
    [2500, 4, 1, 200],
    [1, 180, 5, 800],
  ]),
  ofWeapon(E_WeaponType.BingShuangZhiJian, '寒霜剑舞', '剑更大，旋转更久', [[1500], [300, 3, 200], [1500], [300, 4, 300], [2000, 5, 3000]]),
  ofWeapon(E_WeaponType.MoYinQin, '魔音合奏', '弹出更多、更强的音符', [[2000], [2, 3, 1], [2500], [2, 4, 2], [800, 5, 1]]),
].flat();

export default [
  rows(CDBattleSkill, skills, {
    refers: { prevSkill: CDBattleSkill },
    check: ({ id }, all) => id % 10000 > 1 && id % 10000 < 7 && !all.some((row) => row.id === id - 1) && 'the level before is missing',
  }),
  rows(
    CDBattleSkillUnlock,
    [
      { id: 1, needChapterId: smallLevel(1, 1), unlockSkill: [30001, 40001, 130001, 150001, 160001, 190001] },
      { id: 2, needChapterId: smallLevel(1, 3), unlockSkill: [50001, 170001, 200001] },
      { id: 3, needChapterId: smallLevel(1, 5), unlockSkill: [70001, 140001, 180001, 210001, 220001] },
      { id: 4, needChapterId: smallLevel(1, 7), unlockSkill: [10001, 80001, 120001, 230001] },
      { id: 5, needChapterId: smallLevel(1, 9), unlockSkill: [20001, 90001, 110001, 240001] },
      { id: 6, needChapterId: smallLevel(2, 1), unlockSkill: [60001, 100001, 250001, 260001, 270001, 280001, 290001, 300001] },
    ],
    { refers: { unlockSkill: CDBattleSkill } },
  ),
  rows(
    CDBattleLevelup,
    gapless(60, (level) => ({ level, exp: 20 + level * level * 5, activeWeight: 100, passivityWeight: level < 3 ? 50 : 100 })),
    { gapless: ['level'] },
  ),
  rows(
    CDBattleEnergy,
    [
      { type: 1, exp: 1 },
      { type: 2, exp: 5 },
      { type: 3, exp: 20 },
      { type: 4, exp: 100 },
      { type: 99, exp: 1000 },
    ],
    {
      needs: [1, 2, 3],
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
  rows(CDBattleBuff, [{ battleType: E_BattleType.Arena }]),
  rows(CDHeroRandPro, [
    { id: 1, addHeroPro: E_HeroAttrType.AttackRate, addHeroNum: 1000, weight: 100 },
    { id: 2, addHeroPro: E_HeroAttrType.HpRate, addHeroNum: 1500, weight: 100 },
    { id: 3, addHeroPro: E_HeroAttrType.CritRate, addHeroNum: 500, weight: 50 },
  ]),
  rows(CDRandPlayerPro, [
    { id: 1, addPlayerPro: E_PlayerPropertyId.AttackPercentage, addPlayerNum: 1000, weight: 100 },
    { id: 2, addPlayerPro: E_PlayerPropertyId.HealthPercentage, addPlayerNum: 1500, weight: 100 },
  ]),
];
